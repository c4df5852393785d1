/*
 * Packs small pictures onto shared square textures. A page is divided into rows from top to
 * bottom, and each row into stretches from left to right, both managed by the same kind of free
 * list. place() tries the living pages of the current context before it makes a new one. Each part
 * handed out owns its page, while the list of pages holds weak pointers; when a part dies, its
 * stretch returns to the page, and the last part takes the page along.
 */
#include "engine/drawing/texture_pages.h"

#include <algorithm>

#include "engine/lasting.h"

namespace engine {
namespace {

// The heights of rows; a page has room for several of each.
// The last is that of the largest picture that shares.
constexpr int kRowHeights[] = {8, 12, 16, 24, 32, 48, 64, 96, 128, 192, 256};
// Around each picture its outermost pixels are repeated, as far as a stretched or turned one may reach: so
// nothing of its neighbours is seen at its edges.
constexpr int kBorder = 2;

// A picture of 4 by 3 becomes 8 by 7. It must have at least one pixel, as rows and columns outside
// are clamped to the nearest one inside.
Pixels bordered(const Pixels& pixels) {
  Pixels result{pixels.width + 2 * kBorder, pixels.height + 2 * kBorder, {}};
  result.rgba.reserve(static_cast<size_t>(result.width) * static_cast<size_t>(result.height) * 4);
  for (int y = -kBorder; y < pixels.height + kBorder; ++y) {
    const auto row = static_cast<size_t>(std::clamp(y, 0, pixels.height - 1) * pixels.width) * 4;
    const size_t last = row + static_cast<size_t>(pixels.width - 1) * 4;
    for (int i = 0; i < kBorder; ++i) result.rgba.append(pixels.rgba, row, 4);
    result.rgba.append(pixels.rgba, row, static_cast<size_t>(pixels.width) * 4);
    for (int i = 0; i < kBorder; ++i) result.rgba.append(pixels.rgba, last, 4);
  }
  return result;
}

}  // namespace

// Takes the first stretch that is long enough and leaves its end free: of 100 from 0, a request
// for 30 gets 0, and 70 from 30 remain.
int FreeStretches::take(int length) {
  for (auto free = byStart_.begin(); free != byStart_.end(); ++free) {
    // A copy, since the entry is erased before its values are used.
    const auto [start, room] = *free;
    if (room < length) continue;
    byStart_.erase(free);
    if (room > length) byStart_[start + length] = room - length;
    return start;
  }
  return -1;
}

// Joins the stretch after it first, then the one before. With 10 free from 0 and 5 from 30, giving
// back 20 from 10 leaves one stretch of 35 from 0. What is given back must not overlap a free
// stretch.
void FreeStretches::give(int start, int length) {
  auto next = byStart_.lower_bound(start);
  if (next != byStart_.end() && start + length == next->first) {
    length += next->second;
    next = byStart_.erase(next);
  }
  if (next != byStart_.begin())
    if (const auto before = std::prev(next); before->first + before->second == start) {
      before->second += length;
      return;
    }
  byStart_[start] = length;
}

struct TexturePage::Part : TexturePart {
  Part(std::shared_ptr<TexturePage> on, const Place& at, const Pixels& pixels)
      : page(std::move(on)), place(at) {
    // The borders stay outside the part: at the page's left edge, a picture 100 wide begins at
    // 2/2048 and is 100/2048 wide.
    const auto share = [](int pixel) { return static_cast<float>(pixel) / kSide; };
    texture = page->texture_;
    left = share(place.left + kBorder);
    top = share(place.top + kBorder);
    width = share(pixels.width);
    height = share(pixels.height);
  }
  // A copy would give the same place back twice.
  Part(const Part&) = delete;
  Part& operator=(const Part&) = delete;
  ~Part() { page->give(place); }

  std::shared_ptr<TexturePage> page;
  Place place;
};

TexturePage::TexturePage() : texture_(Texture::make(kSide, kSide, nullptr)) {}

bool TexturePage::isFor(const Pixels& pixels) {
  return std::max(pixels.width, pixels.height) <= *std::rbegin(kRowHeights);
}

std::shared_ptr<const TexturePart> TexturePage::place(const Pixels& pixels) {
  auto& pages = lasting<std::vector<std::weak_ptr<TexturePage>>>();
  // Pages whose pictures are all gone are dropped from the list here.
  std::erase_if(pages, [](const auto& page) { return page.expired(); });
  for (const auto& known : pages)
    if (const auto page = known.lock(); page->texture_->context == gl::context())
      if (auto part = page->add(pixels)) return part;
  const auto page = std::make_shared<TexturePage>();
  pages.push_back(page);
  // An empty page has room for any picture that isFor() accepts, as that needs at most 260 by 260
  // with its borders.
  return page->add(pixels);
}

std::shared_ptr<const TexturePart> TexturePage::add(const Pixels& pixels) {
  Place place{};
  // The width includes the borders, the height does not: take() chooses the row by the bare height
  // and adds them itself.
  if (!take(pixels.width + 2 * kBorder, pixels.height, place)) return nullptr;
  texture_->change(place.left, place.top, bordered(pixels));
  return std::make_shared<Part>(shared_from_this(), place, pixels);
}

// In a row for its height, else in a new one, else in any that is higher.
bool TexturePage::take(int width, int height, Place& place) {
  // A height of 20 goes into a row for 24, which is 28 high with borders. The height must not
  // exceed the largest in the table, else the search ends past it; isFor() checks this.
  const int rowHeight =
      *std::lower_bound(std::begin(kRowHeights), std::end(kRowHeights), height) + 2 * kBorder;
  const auto takeFrom = [&](auto fits) {
    for (auto& [top, row] : rows_) {
      const int left = fits(row.height) ? row.free.take(width) : -1;
      if (left < 0) continue;
      ++row.pictures;
      // The row's top is also its key, by which give() finds it again.
      place = {left, top, width};
      return true;
    }
    return false;
  };
  const auto isSame = [=](int other) { return other == rowHeight; };
  if (takeFrom(isSame)) return true;
  // The new row is empty, so the second try finds room in it.
  if (const int top = free_.take(rowHeight); top >= 0) {
    rows_.emplace(top, Row{rowHeight, 0, FreeStretches(kSide)});
    return takeFrom(isSame);
  }
  // Wastes some height, but fills this page before another is made.
  return takeFrom([=](int other) { return other > rowHeight; });
}

void TexturePage::give(const Place& place) {
  const auto row = rows_.find(place.top);
  row->second.free.give(place.left, place.width);
  // An emptied row is dissolved, and its height can then serve rows of other heights.
  if (--row->second.pictures > 0) return;
  free_.give(place.top, row->second.height);
  rows_.erase(row);
}

}  // namespace engine
