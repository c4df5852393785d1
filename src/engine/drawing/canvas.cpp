/*
 * Turns drawing calls into a list of corners and a list of batches, which submit hands to the
 * renderer. Quads and triangles are cut by the innermost clip region, then join the last batch or
 * begin a new one. Clips form a stack whose regions are already cut by those around them. What a
 * convex region cannot express, an inverted or picture-shaped clip, also puts a mask batch into
 * the list, and popClip ends it with an unmask batch.
 */
#include "engine/drawing/canvas.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/drawing/canvas_lists.h"
#include "engine/drawing/frame_painter.h"
#include "engine/drawing/renderer.h"
#include "engine/lasting.h"

namespace engine {
namespace {

constexpr uint32_t kOpaque = 0xFF000000;
constexpr Rect kWholeArea{0, 0, kDesign.width, kDesign.height};

// Joins what is drawn like the last draw call to it, else begins the next.
Batch& batchFor(Canvas::Lists& lists, const std::shared_ptr<const Texture>& texture, const DrawMode& mode) {
  // Only the last batch is tried, since joining an earlier one would change what covers what. A
  // mask or unmask batch matches neither kind, so nothing is joined across it.
  const Batch::Kind kind = mode.grey ? Batch::Kind::grey : Batch::Kind::plain;
  if (!lists.batches.empty()) {
    Batch& last = lists.batches.back();
    if (last.texture == texture && last.kind == kind && (!mode.grey || last.weights == mode.weights))
      return last;
  }
  return lists.batches.emplace_back(Batch{kind, texture, mode.weights, 0, false, lists.quads(), 0});
}

const TexturePart& texturePart(const std::shared_ptr<const Picture>& picture) {
  static const TexturePart plain;
  return picture ? Textures::part(*picture) : plain;
}

// From places in the picture to those on its texture.
void moveSpots(std::span<Corner> corners, const TexturePart& part) {
  if (part.width == 1 && part.height == 1) return;
  for (Corner& corner : corners) {
    corner.u = part.left + corner.u * part.width;
    corner.v = part.top + corner.v * part.height;
  }
}

// Colours are multiplied by their alpha: what covers nothing is added to what lies behind. So both blend
// modes share a draw call.
void append(Canvas::Lists& lists, const std::shared_ptr<const Picture>& picture, const Corner* corners,
            size_t quads, const DrawMode& mode) {
  const TexturePart& part = texturePart(picture);
  // Must come before the corners are added: a new batch takes the present number of quads as its
  // start.
  Batch& batch = batchFor(lists, part.texture, mode);
  // An index rather than an iterator, because the insertion may move the storage.
  const size_t first = lists.corners.size();
  lists.corners.insert(lists.corners.end(), corners, corners + quads * 4);
  batch.count += quads;
  moveSpots({lists.corners.begin() + static_cast<ptrdiff_t>(first), lists.corners.end()}, part);
  if (mode.blend == Blend::additive)
    for (size_t i = first; i < lists.corners.size(); ++i) lists.corners[i].color &= ~kOpaque;
}

// A convex shape as quads that share its first corner; of an odd triangle the last two corners coincide.
template <class F>
void forEachQuad(const std::vector<Corner>& shape, F f) {
  // Five corners give the quads 1, 0, 2, 3 and 3, 0, 4, 4, the second being a triangle. Fewer than
  // three corners give none.
  for (size_t i = 1; i + 1 < shape.size(); i += 2) {
    const Corner quad[] = {shape[i], shape[0], shape[i + 1], shape[std::min(i + 2, shape.size() - 1)]};
    f(quad);
  }
}

void appendShape(Canvas::Lists& lists, const std::shared_ptr<const Picture>& picture,
                 const std::vector<Corner>& shape, const DrawMode& mode) {
  forEachQuad(shape, [&](const Corner* quad) { append(lists, picture, quad, 1, mode); });
}

std::vector<Vec2> boxCorners(const Transform& place, const Rect& area) {
  const float right = area.x + area.width, top = area.y + area.height;
  // In order round the outline, as regions and shapes need it, not in the row order of
  // Canvas::quad.
  return {place({area.x, area.y}), place({right, area.y}), place({right, top}), place({area.x, top})};
}

std::vector<Vec2> circleCorners(const Transform& place, Vec2 centre, float radius) {
  constexpr int kCorners = 96;
  std::vector<Vec2> corners;
  for (int i = 0; i < kCorners; ++i) {
    const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kCorners;
    // Each point is transformed by itself, so a stretched node gets an ellipse.
    corners.push_back(place(centre + Vec2{std::cos(angle), std::sin(angle)} * radius));
  }
  return corners;
}

void pushRegion(Canvas::Lists& lists, const std::vector<Vec2>& corners, bool masks) {
  ClipRegion region(corners);
  // Cutting by the top region is enough, as that one was cut by its own surroundings when it was
  // pushed.
  if (!lists.clips.empty()) region.cut(lists.clips.back().region);
  lists.clips.push_back({std::move(region), masks});
}

void appendMask(Canvas::Lists& lists, const std::shared_ptr<const Picture>& picture,
                const std::vector<Corner>& shape, float threshold, bool isInverted) {
  const TexturePart& part = texturePart(picture);
  // A mask gets its own batch even when its shape is empty, so the later unmask always has a
  // partner. Its quads are counted after they are added.
  Batch mask{Batch::Kind::mask, part.texture, {}, threshold, isInverted, lists.quads(), 0};
  forEachQuad(shape, [&](const Corner* quad) { lists.corners.insert(lists.corners.end(), quad, quad + 4); });
  mask.count = lists.quads() - mask.first;
  moveSpots({lists.corners.begin() + static_cast<ptrdiff_t>(mask.first * 4), lists.corners.end()}, part);
  lists.batches.push_back(std::move(mask));
}

}  // namespace

uint32_t packColor(Color color, int opacity) {
  const auto alpha = static_cast<uint32_t>(std::clamp(opacity, 0, 255));
  // Adding 127 rounds to the nearest: 200 at alpha 128 is 25727 / 255, which gives 100.
  const auto part = [alpha](uint32_t value) { return alpha == 255 ? value : (value * alpha + 127) / 255; };
  return part(color.r) | part(color.g) << 8 | part(color.b) << 16 | alpha << 24;
}

Canvas::Canvas() : lists_(std::make_unique<Lists>()) {
  begin();
}

Canvas::~Canvas() = default;

void Canvas::begin() {
  lists_->batches.clear();
  // Clips left over from the last frame must not cut this one.
  lists_->clips.clear();
  // The quad at index 0, which unmask batches draw to reach the whole area. v runs down, so the
  // lower corners have 1.
  const Corner whole[] = {{{0, 0}, 0, 1, kOpaque},
                          {{kDesign.width, 0}, 1, 1, kOpaque},
                          {{0, kDesign.height}, 0, 0, kOpaque},
                          {{kDesign.width, kDesign.height}, 1, 0, kOpaque}};
  lists_->corners.assign(std::begin(whole), std::end(whole));
}

void Canvas::submit() {
  // The number is kept because the batches are cleared below; clearing them also releases their
  // textures.
  lists_->drawCalls = lists_->batches.size();
  lasting<Renderer>().draw(*lists_);
  lists_->batches.clear();
}

size_t Canvas::drawCalls() const {
  // While a frame is being collected this is its count so far, afterwards that of the last one
  // submitted.
  return lists_->batches.empty() ? lists_->drawCalls : lists_->batches.size();
}

void Canvas::quad(const std::shared_ptr<const Picture>& picture, const Corner (&corners)[4],
                  const Mode& mode) {
  if (lists_->clips.empty())
    append(*lists_, picture, corners, 1, mode);
  else
    clippedQuad(picture, corners, mode);
}

void Canvas::clippedQuad(const std::shared_ptr<const Picture>& picture, const Corner* corners,
                         const Mode& mode) {
  const ClipRegion& region = lists_->clips.back().region;
  // Most of the cost lies in cutting, so quads wholly inside or outside are settled by their
  // bounds first.
  const ClipRegion::Part part = region.shownPart(corners, 4);
  if (part == ClipRegion::Part::none) return;
  if (part == ClipRegion::Part::all) return append(*lists_, picture, corners, 1, mode);
  // Kept between calls to spare allocations, so two threads must not draw at once.
  static std::vector<Corner> shape;
  // The last two corners change places: from rows to the order round the outline.
  shape.assign({corners[0], corners[1], corners[3], corners[2]});
  region.clip(shape);
  appendShape(*lists_, picture, shape, mode);
}

void Canvas::triangles(const std::shared_ptr<const Picture>& picture, std::span<const Corner> corners,
                       const Mode& mode) {
  std::vector<Corner> shape;
  // Corners left over after the last full triangle are ignored: seven make two triangles.
  for (size_t i = 0; i + 3 <= corners.size(); i += 3) {
    shape.assign(corners.data() + i, corners.data() + i + 3);
    if (!lists_->clips.empty()) lists_->clips.back().region.clip(shape);
    appendShape(*lists_, picture, shape, mode);
  }
}

void Canvas::pushClip(const Transform& place, const Rect& area) {
  pushRegion(*lists_, boxCorners(place, area), false);
}

void Canvas::pushCircle(const Transform& place, Vec2 centre, float radius, bool inverted) {
  // A negative radius counts as 0. All corners then coincide, so a normal circle shows nothing and
  // an inverted one hides nothing.
  const std::vector<Vec2> corners = circleCorners(place, centre, std::max(radius, 0.0f));
  if (!inverted) return pushRegion(*lists_, corners, false);
  std::vector<Corner> shape;
  for (const Vec2 corner : corners) shape.push_back({corner, 0, 0, kOpaque});
  appendMask(*lists_, nullptr, shape, 0, true);
  // What lies outside a circle is not convex, so the mask does the cutting and the region only
  // keeps the surrounding clips in force.
  pushRegion(*lists_, boxCorners({}, kWholeArea), true);
}

void Canvas::pushStencil(const Transform& place, const FramePtr& frame, const Rect& area, float threshold,
                         bool inverted) {
  // A plain area needs no mask, which spares two draw calls.
  if (!frame && !inverted) return pushClip(place, area);
  std::vector<Corner> shape;
  Corner quad[4];
  // Moves the origin to the area's lower left corner, so that the painter can work from 0, 0.
  const Transform moved = place * Transform{1, 0, 0, 1, area.x, area.y};
  if (!frame) {
    for (const Vec2 corner : boxCorners(place, area)) shape.push_back({corner, 0, 0, kOpaque});
  } else if (const FramePainter painter(frame, moved, kOpaque, {area.width, area.height}); painter.corners(
                 {0, 0, frame->size.width, frame->size.height}, {0, 0, area.width, area.height}, quad)) {
    shape = {quad[0], quad[1], quad[3], quad[2]};
  }
  // If the painter gave no corners, the shape is empty: a normal stencil then shows nothing, an
  // inverted one everything. Without a frame the threshold is 0, which the opaque corners exceed.
  appendMask(*lists_, frame ? frame->picture : nullptr, shape, frame ? threshold : 0, inverted);
  pushRegion(*lists_, boxCorners(inverted ? Transform{} : place, inverted ? kWholeArea : area), true);
}

void Canvas::popClip() {
  if (lists_->clips.empty()) return;
  // The unmask has to follow all batches drawn under the mask, hence here and not at the push.
  if (lists_->clips.back().masks)
    lists_->batches.push_back({Batch::Kind::unmask, nullptr, {}, 0, false, 0, 1});
  lists_->clips.pop_back();
}

}  // namespace engine
