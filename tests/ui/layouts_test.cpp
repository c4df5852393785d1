// What the game writes into the numbers and texts of a layout keeps its place: "widest" in the layout sees to it.
#include <algorithm>
#include <filesystem>
#include <map>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/layout.h"
#include "engine/picture.h"
#include "engine/text_field.h"
#include "tests/ui/ui_test.h"

using engine::Node;
using engine::Rect;

namespace {

// What widgets with one of these words in their name hold at the most; all others get ten digits or thirty letters.
struct Kind {
  const char* longest;
  std::vector<std::string_view> words;
};
const std::vector<Kind>& kinds() {
  static const std::vector<Kind> all = {
      // Grow with their frame, give way to coloured lines, or are never seen.
      {"",
       {"Text_Content", "Text_chatinfo", "Text_Desc", "textdesc", "CHAT_TEXT", "title_text", "RewardT",
        "exp_num"}},
      {"9",
       {"VIP", "Vip", "vip_", "rank_", "place", "AtlasLabel_timer", "WaveTimer", "l_1_", "l_2_", "l_3_",
        "l_4_"}},
      {"99",
       {"Level", "level", "Lv", "Day", "remind", "BoxNum", "countnum", "cnt", "Pokernum", "Zd", "guess",
        "MULI", "Critical"}},
      {"999", {"desk", "Desk", "usernum", "PlayerNum", "ullet", "CDValue", "mulit"}},
      {"9999", {"ank", "oomNo", "roomno", "coinnum", "diamondnum"}},
      {"10000", {"LEVEL", "pao", "Pao", "curnum", "melt_num", "propnum"}},
      {"99999", {"goods_num"}},  // the game itself writes larger ones smaller
      {"999999", {"NumCoin"}},
      {"599:59", {"imer", "Time"}},
  };
  return all;
}

const char* longest(const Node& widget, const char* otherwise) {
  for (const Kind& kind : kinds())
    for (const std::string_view word : kind.words)
      if (widget.name().find(word) != std::string::npos) return kind.longest;
  return otherwise;
}

// Writes into a number, or into a text without words of its own; false for all else. It has a name, by which the
// game finds it.
bool write(Node& widget, bool isLong) {
  auto* const number = dynamic_cast<engine::NumberLabel*>(&widget);
  auto* const text = dynamic_cast<engine::Text*>(&widget);
  const std::string before = text ? text->text() : "";
  if ((!number && !text) || widget.name().empty() || dynamic_cast<engine::TextField*>(&widget)) return false;
  if (before.find_first_not_of("0123456789") != std::string::npos) return false;
  const char* words =
      longest(widget, text && before.empty() ? "Captain Wilhelmina of the Seas" : "1234567890");
  if (!*words) return false;
  if (!isLong) words = "1";
  number ? number->setText(words) : text->setText(words);
  return true;
}

Rect joined(const Rect& one, const Rect& other) {
  if (one.width <= 0) return other;
  if (other.width <= 0) return one;
  const float left = std::min(one.x, other.x), low = std::min(one.y, other.y);
  return {left, low, std::max(one.x + one.width, other.x + other.width) - left,
          std::max(one.y + one.height, other.y + other.height) - low};
}

// In design space: a number with its unit, a node without a size of its own with all that it holds.
Rect seenBox(const Node& node) {
  const bool isWritten =
      dynamic_cast<const engine::Text*>(&node) || dynamic_cast<const engine::NumberLabel*>(&node);
  Rect box = node.toDesign().bounds({0, 0, node.size().width, node.size().height});
  if (node.size().width > 0 && !isWritten) return box;
  for (const auto& child : node.children())
    if (child->isVisible()) box = joined(box, seenBox(*child));
  return box;
}

bool isBeside(const Rect& one, const Rect& other) {
  constexpr float kTouch = 1;
  return one.x + one.width <= other.x + kTouch || other.x + other.width <= one.x + kTouch ||
         one.y + one.height <= other.y + kTouch || other.y + other.height <= one.y + kTouch;
}

bool isWithin(const Rect& box, const Rect& frame) {
  constexpr float kEdge = 1, kIcon = 90;  // a count may lie on the edge of an icon
  return frame.width >= kIcon && box.x >= frame.x - kEdge && box.y >= frame.y - kEdge &&
         box.x + box.width <= frame.x + frame.width + kEdge &&
         box.y + box.height <= frame.y + frame.height + kEdge;
}

// What lies beside a widget, and last the frame around them all.
std::vector<const Node*> neighbours(const Node& widget) {
  std::vector<const Node*> found;
  const Node* at = &widget;
  do {
    const Node* const inside = std::exchange(at, at->parent());
    for (const auto& child : at->children())
      if (child.get() != inside) found.push_back(child.get());
  } while (at->size().width <= 0 && at->parent());
  found.push_back(at);
  return found;
}

std::vector<Node*> all(const Node& root) {
  std::vector<Node*> found;
  for (const auto& child : root.children()) {
    found.push_back(child.get());
    std::ranges::copy(all(*child), std::back_inserter(found));
  }
  return found;
}

// Whom a widget troubles with its longest words, and didn't with a single digit: a neighbour, or the smallest
// frame around it.
std::string whomItTroubles(const Node& usual, const Node& full) {
  const auto beside = neighbours(usual), besideFull = neighbours(full);
  const Rect box = seenBox(usual), grown = seenBox(full);
  const Node* frame = nullptr;
  bool isLeft = false;
  float smallest = 1e9f;
  for (size_t i = 0; i < beside.size(); ++i) {
    const Rect other = seenBox(*beside[i]), otherGrown = seenBox(*besideFull[i]);
    const bool isAlternative = beside[i]->isVisible() != usual.isVisible();
    if (other.width <= 0) continue;
    if (!isAlternative && isBeside(box, other) && !isBeside(grown, otherGrown))
      return beside[i]->name() + " beside it";
    if (!isWithin(box, other) || other.width * other.height >= smallest) continue;
    smallest = other.width * other.height;
    frame = beside[i];
    isLeft = !isWithin(grown, otherGrown);
  }
  return isLeft ? frame->name() + " around it" : "";
}

class LayoutTexts : public UiTest {
 protected:
  LayoutTexts() {
    namespace fs = std::filesystem;
    std::vector<std::string> folders{""};
    for (const auto& entry : fs::recursive_directory_iterator(inSource("pack"))) {
      if (entry.is_directory()) folders.push_back(entry.path());
      if (entry.path().extension() == ".csb") layouts.push_back(entry.path().filename());
    }
    engine::files::setSearchPaths(folders);
    for (const auto& entry : fs::recursive_directory_iterator(inSource("pack")))
      if (entry.path().extension() == ".plist" &&
          engine::files::read(entry.path()).find("<key>frames</key>") != std::string::npos)
        engine::pictures::addSheet(entry.path());
    std::ranges::sort(layouts);
  }

  std::vector<std::string> layouts;
};

}  // namespace

TEST_F(LayoutTexts, StayInTheirFramesAndLeaveTheirNeighboursAlone) {
  for (const std::string& file : layouts) {
    const auto usual = engine::layouts::load(file), full = engine::layouts::load(file);
    ASSERT_TRUE(usual && full) << file;
    const auto before = all(*usual), after = all(*full);
    std::vector<size_t> written;
    for (size_t i = 0; i < before.size(); ++i)
      if (write(*before[i], false) && write(*after[i], true)) written.push_back(i);
    for (const size_t i : written)
      EXPECT_EQ(whomItTroubles(*before[i], *after[i]), "") << file << ": " << before[i]->name();
  }
}
