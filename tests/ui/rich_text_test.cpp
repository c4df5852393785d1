/*
 * Checks how markup is cut into pieces and how the pieces are laid out in lines. Two helpers turn
 * a rich text into plain values, its elements into pieces and its children into strings of text
 * and position, so that tables of cases can be compared whole. Lines wrap once the text has a
 * fixed size; otherwise all stands in one row. Heights count from the bottom, so in a box 100 high
 * the first line stands at 76 and the next at 52.
 */
#include <gmock/gmock.h>

#include <ostream>

#include "engine/text.h"
#include "ui/ui_rich_text.h"

using ::testing::ElementsAre;
using ::testing::ElementsAreArray;

namespace {

// The defaults are what a piece gets when its markup leaves a value out, so a case names just what
// differs.
struct Piece {
  std::string text;
  engine::Color color{255, 255, 255};
  int opacity = 255;
  float size = 24;
  friend bool operator==(const Piece&, const Piece&) = default;
  friend std::ostream& operator<<(std::ostream& out, const Piece& piece) {
    // Without int{} a byte-sized channel would be printed as a character.
    return out << '"' << piece.text << "\" " << int{piece.color.r} << ',' << int{piece.color.g} << ','
               << int{piece.color.b} << ' ' << piece.opacity << ' ' << piece.size;
  }
};

std::vector<Piece> piecesOf(const UIRichText& text) {
  std::vector<Piece> pieces;
  for (const auto& element : text.elements()) {
    // The cast to a reference throws std::bad_cast if an element is of another type, which fails
    // the test.
    const auto& piece = dynamic_cast<const UIRichElementText&>(*element);
    pieces.push_back({piece.text(), piece.color(), piece.opacity(), piece.fontSize()});
  }
  return pieces;
}

// What stands where: "text@x,y", in the order of the text.
std::vector<std::string> places(const UIRichText& text) {
  std::vector<std::string> places;
  for (const auto& child : text.children()) {
    const auto* label = dynamic_cast<const engine::Text*>(child.get());
    places.push_back((label ? label->text() : "*") + "@" +
                     std::to_string(static_cast<int>(child->position().x)) + "," +
                     std::to_string(static_cast<int>(child->position().y)));
  }
  return places;
}

// Characters are 10 wide and lines 24 high.
std::shared_ptr<UIRichText> wrapped(const std::string& markup, float width, float height) {
  auto text = UIRichText::create();
  text->ignoreContentAdaptWithSize(false);
  text->setSize({width, height});
  text->pushElements(markup, 20);
  return text;
}

}  // namespace

TEST(RichText, MarkupBecomesPiecesWithTheUsualValuesForWhatIsMissing) {
  // An empty field is skipped, not read as zero, and fields behind the text are dropped. Colours
  // wrap at 256, so 300 becomes 44 and -1 becomes 255, while sizes such as 0 and 999 fall back to
  // 24. The last case would reach 4096 bytes; its two-byte letter is dropped whole, not cut in
  // half.
  const struct {
    std::string markup;
    std::vector<Piece> pieces;
  } cases[] = {
      {"", {}},
      {"plain", {{"plain"}}},
      {"[255|215|0|200|30|Gold]x2", {{"Gold", {255, 215, 0}, 200, 30}, {"x2"}}},
      {"[255|0|0]", {{"", {255, 0, 0}}}},
      {"[255||0|7|9|20|a]", {{"a", {255, 0, 7}, 9, 20}}},
      {"[1|2|3|4|5|a|b]", {{"a", {1, 2, 3}, 4, 5}}},
      {"[300|-1|x|256|0|a]", {{"a", {44, 255, 0}, 0, 24}}},
      {"[0|0|0|0|999|a]", {{"a", {0, 0, 0}, 0, 24}}},
      {"[[a]][]b", {{"a"}, {"b"}}},
      {"Tom|Jo won [1|2|3|4|5|9] | ha!", {{"Tom|Jo won "}, {"9", {1, 2, 3}, 4, 5}, {" | ha!"}}},
      {std::string(4094, 'a') + "\xC3\xA9", {{std::string(4094, 'a')}}},
  };
  const auto text = UIRichText::create();
  for (const auto& one : cases) {
    // The same text serves all cases, so a push has to replace the earlier pieces.
    text->pushElements(one.markup);
    EXPECT_THAT(piecesOf(*text), ElementsAreArray(one.pieces)) << one.markup;
  }
}

TEST(RichText, OneRowIsAsLargeAsItsPieces) {
  const auto text = UIRichText::create();
  // Size 40 doubles the 10 by 24 of size 20: 2 * 20 + 2 * 10 = 60 wide, and the taller piece sets
  // the height.
  text->pushElements("[0|0|0|255|40|ab]cd", 20);
  EXPECT_THAT(places(*text), ElementsAre("ab@0,0", "cd@40,0"));
  EXPECT_EQ(text->size(), (engine::Size{60, 48}));
  text->insertElement(UIRichElementNewLine::create(0, {}, 255), 1);
  EXPECT_THAT(places(*text), ElementsAre("ab@0,0")) << "a row has no second line";
}

struct WrappedCase {
  const char* what;
  std::string markup;
  float width;
  std::vector<std::string> places;
};

TEST(RichText, WrapsAtTheLastCharacterThatFits) {
  // Chinese characters are 20 wide. One that is wider than the line still gets a line of its own,
  // or the layout could never go on. Pieces without text keep a label of no width at the place
  // they have reached.
  const WrappedCase cases[] = {
      {"one piece", "abcdefgh", 35, {"abc@0,76", "def@0,52", "gh@0,28"}},
      {"the next piece goes on in the line", "ab[0|0|0]cde", 35, {"ab@0,76", "@20,76", "c@20,76", "de@0,52"}},
      {"a full line has no room for a character", "abc[x]de", 30, {"abc@0,76", "x@0,52", "de@10,52"}},
      {"characters wider than the line", "\u4e00\u4e8c", 15, {"\u4e00@0,76", "\u4e8c@0,52"}},
      {"nothing behind an overfull line", "\u4e00[0|0|0]", 15, {"\u4e00@0,76", "@20,76"}},
      {"line breaks", "a\n\nb[c]\nd", 99, {"a@0,76", "@0,52", "b@0,28", "c@10,28", "@20,28", "d@0,4"}},
  };
  for (const auto& one : cases)
    EXPECT_THAT(places(*wrapped(one.markup, one.width, 100)), ElementsAreArray(one.places)) << one.what;
}

TEST(RichText, EndsALineBeforeAWordThatHasNoRoom) {
  // A blank may hang over the edge, as at width 90, where "the whale" fills the line. A word
  // longer than a whole line is cut instead of moved, and so is one whose beginning already stands
  // in an earlier piece. The closing mark may not begin a line, so it takes the character before
  // it along.
  const WrappedCase cases[] = {
      {"words", "the whale with me", 120, {"the whale @0,76", "with me@0,52"}},
      {"a word that just fits", "the whale with me", 90, {"the whale @0,76", "with me@0,52"}},
      {"letters of two bytes", "ab d\u00e9j\u00e0", 50, {"ab @0,76", "d\u00e9j\u00e0@0,52"}},
      {"a word longer than a line", "ab abcdefgh", 50, {"ab ab@0,76", "cdefg@0,52", "h@0,28"}},
      {"Chinese", "a \u4e00\u4e8c\u4e09", 50, {"a \u4e00@0,76", "\u4e8c\u4e09@0,52"}},
      {"the end of a phrase", "\u4e00\u4e8c\uff01", 50, {"\u4e00@0,76", "\u4e8c\uff01@0,52"}},
      {"a word behind Chinese", "\u4e00\u4e8cabc", 60, {"\u4e00\u4e8c@0,76", "abc@0,52"}},
      {"a piece behind a blank", "won [1|2|3|255|20|1,000]!", 60, {"won @0,76", "1,000@0,52", "!@50,52"}},
      {"a piece that begins with a blank",
       "Anna:[1|2|3|255|20| hello]",
       80,
       {"Anna:@0,76", " @50,76", "hello@0,52"}},
      {"a word of two pieces", "ab [c]defg", 50, {"ab @0,76", "c@30,76", "d@40,76", "efg@0,52"}},
  };
  for (const auto& one : cases) {
    const auto text = wrapped(one.markup, one.width, 100);
    EXPECT_THAT(places(*text), ElementsAreArray(one.places)) << one.what;
    // The last child stands on the lowest line: at 52 the text needs 48, two lines of 24.
    EXPECT_EQ(text->neededHeight(), 100 - text->children().back()->position().y) << one.what;
  }
}

TEST(RichText, HoldsNodesBesideTexts) {
  const auto text = wrapped("abc", 50, 100);
  const auto node = std::make_shared<engine::Node>();
  node->setSize({30, 60});
  text->pushBackElement(UIRichElementCustomNode::create(0, {}, 255, node));
  // 30 + 30 is more than 50, so the node takes the next line, at 76 - 60 = 16. At width 60 both
  // share a line as high as the node, at 100 - 60 = 40.
  EXPECT_THAT(places(*text), ElementsAre("abc@0,76", "*@0,16"));
  text->setSize({60, 100});
  EXPECT_THAT(places(*text), ElementsAre("abc@0,40", "*@30,40"));
  text->removeElement(size_t{1});
  EXPECT_EQ(node->parent(), nullptr);
}
