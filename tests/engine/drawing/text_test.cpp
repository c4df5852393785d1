// Texts: their sizes are right at once, and what is drawn lies within.
#include "engine/text.h"

#include <cmath>
#include <map>
#include <string>

#include "tests/engine/drawing/drawing_test.h"

using namespace engine;

namespace {

// Checks how texts are measured, wrapped and drawn. Measuring is tested without a window, against
// widths counted in columns. The drawing tests put labels into the offscreen window, draw frames
// and then look at the pixels: where they lie, how often a colour occurs, or how bright they are
// together. A label must be changed before stage.frames() for the change to be seen in the window,
// whereas its size can be asked at once.
std::string lines(int count) {
  std::string text;
  for (int i = 0; i < count; ++i) text += i == 0 ? "x" : "\nx";
  return text;
}

}  // namespace

class TextByRule : public StageTest {};

TEST_F(TextByRule, IsMeasuredAtOnce) {
  struct Case {
    std::string text;
    float width;  // to wrap at
    float columns;
    int lines;
  };
  // A closing line break begins another line, and a space where a line wraps isn't counted. Words
  // too long for the width are cut: 11 letters at 5 a line give 3 lines. An opening bracket may
  // not end a line, so "金币（金）金！" breaks into 金币, （金） and 金！. A line takes at least one character,
  // however narrow, and broken bytes take no room.
  const Case cases[] = {{"", 0, 0, 1},
                        {"abc", 0, 3, 1},
                        {"金币 12", 0, 7, 1},
                        {"ab\ncde\n", 0, 3, 3},
                        {"a\r\nb", 0, 1, 2},
                        {"one two three", 70, 7, 2},
                        {"one  two", 40, 3, 2},
                        {"unbreakable", 50, 5, 3},
                        {"金币金币金", 45, 4, 3},
                        {"ab金币", 45, 4, 2},
                        {"金币（金）金！", 65, 6, 3},
                        {"x", 1, 1, 1},
                        {"金\xE5\xB8", 0, 2, 1},
                        {"a\xFF\x80\xC0\xAF"
                         "b",
                         0, 2, 1}};
  for (const Case& one : cases) {
    const Size size = measureText(one.text, "", 20, one.width);
    EXPECT_EQ(size, (Size{one.columns * 10, static_cast<float>(one.lines) * 24})) << one.text;
    auto label = make<Text>("before");
    label->setText(one.text);
    label->setBox({one.width, 0});
    // A box width of 0 means as wide as the text; otherwise the label takes the width of its box.
    // The height of 0 is left to the text.
    EXPECT_EQ(label->size(), (Size{one.width > 0 ? one.width : size.width, size.height})) << one.text;
    EXPECT_EQ(label->text(), one.text);
  }
  EXPECT_EQ(wholeCharacters("a金\xE5\xB8"), "a金");
  // The fish is whole and stays. The three bytes after it encode half of a surrogate pair, which
  // is no character in UTF-8, so they go while the "!" behind them is kept.
  EXPECT_EQ(wholeCharacters("\xF0\x9F\x90\x9F\xED\xA0\x80!"), "\xF0\x9F\x90\x9F!");
}

class TextDrawing : public DrawingTest {
 protected:
  // The rows and columns of the window in which something is drawn.
  Rect shownArea(const Rect& around) {
    // Starts inside out, so that the first pixel found sets both corners. If nothing is drawn, the
    // sizes come out negative.
    Rect shown{1e9f, 1e9f, 0, 0};
    Vec2 end{-1e9f, -1e9f};
    for (float y = around.y; y < around.y + around.height; ++y)
      for (float x = around.x; x < around.x + around.width; ++x) {
        if (colorAt({x, y}) == "0 0 0") continue;
        shown.x = std::min(shown.x, x);
        shown.y = std::min(shown.y, y);
        // One past the last pixel, so that a single pixel has a width of 1.
        end = {std::max(end.x, x + 1), std::max(end.y, y + 1)};
      }
    shown.width = end.x - shown.x;
    shown.height = end.y - shown.y;
    return shown;
  }
};

TEST_F(TextDrawing, FillsItsBoxFromTheSideAskedFor) {
  auto label = add(make<Text>("鱼H", 30.0f), {100, 100});
  label->setAnchor(0, 0);
  EXPECT_NEAR(label->size().width, 52, 6);
  EXPECT_EQ(label->size().height, 36);
  stage.frames();
  const Rect small = shownArea({90, 90, 80, 60});
  EXPECT_GE(small.x, 100);
  EXPECT_LE(small.x + small.width, 100 + label->size().width);
  // This also fails when nothing was drawn at all.
  EXPECT_GT(small.height, 20);

  label->setBox({120, 80});
  label->setAlign(Align::end, Align::end);
  stage.frames();
  const Rect right = shownArea({90, 90, 140, 100});
  // The right edge moves from the text's own width to 120, so the letters move by the difference.
  // They stay at the same height because the lower side was asked for, where they stood before.
  EXPECT_NEAR(right.x, small.x + 120 - measureText("鱼H", "", 30).width, 1);
  EXPECT_EQ(right.y, small.y);

  label->setFontSize(10);
  label->setText(lines(20));  // twelve points a line: the last ones have no room
  label->setAlign(Align::start);
  stage.frames();
  // 20 lines of 12 need 240 and the box has 80, so lines below its lower edge at y = 100 must be
  // left out. The scan begins at 40 to catch them.
  EXPECT_GE(shownArea({90, 40, 140, 150}).y, 98);
}

// Each letter has the same pixels wherever it stands, so they meet those of the window.
TEST_F(TextDrawing, IsSharpAtEverySizeInEveryWindow) {
  const auto colors = [] {
    std::map<std::string, int> count;
    // Reads window pixels directly, since colorAt reckons with a window 640 high and these differ.
    for (int y = 0; y < 50; ++y)
      for (int x = 0; x < 150; ++x) ++count[window::pixel(x, y)];
    count.erase("0 0 0");
    return count;
  };
  // The place is off the pixel grid on purpose, so sharp letters need to be moved onto it.
  const auto label = add(make<Text>("", 14.6f), {1.3f, 638.3f});
  label->setAnchor(0, 1);
  label->setOutline({255, 0, 0}, 1);
  for (const auto& [size, scale] :
       {std::pair{kDesign, 1.0f}, {Size{1420, 800}, 1.0f}, {Size{800, 640}, 0.8f}}) {
    label->setScale(scale);
    ASSERT_TRUE(window::open("test", static_cast<int>(size.width), static_cast<int>(size.height),
                             window::Kind::offscreen));
    label->setText("鱼");
    stage.frames(2);  // while its scale changes it isn't sharp
    auto once = colors();
    label->setText("鱼 鱼\n鱼 鱼 鱼");
    stage.frames();
    // The second text has five fish for the first one's one. Counts match exactly just when each
    // copy has the same pixels; one blurred copy would bring in other colours.
    for (auto& [color, count] : once) count *= 5;
    EXPECT_FALSE(once.empty());
    EXPECT_EQ(colors(), once) << size.width;
  }
}

// It would be bright in the frames in which its letters meet whole pixels, and grey in all others.
TEST_F(TextDrawing, GrowsAndShrinksWithoutFlicker) {
  const auto label = add(make<Text>("First offer", 16.0f), {100, 100});
  label->setOutline(kDarkEdge, 1);
  const auto brightness = [&](float scale) {
    label->setScale(scale);
    stage.frames();
    double sum = 0;
    for (int y = 526; y < 554; ++y)
      for (int x = 40; x < 160; ++x) sum += std::pow(std::stod(window::pixel(x, y)), 2);
    // The area of the letters grows with the square of the scale, 1.21 times at 1.1, and is
    // divided out to compare sizes.
    return sum / (scale * scale);
  };
  const double resting = brightness(1);
  // The scale goes up and down and returns to 1, so changes in both directions are tried on the
  // same label.
  for (const float scale : {1.01f, 1.1f, 1.2f, 1.1f, 1.0f, 0.9f, 1.0f, 1.05f})
    EXPECT_NEAR(brightness(scale) / resting, 1, 0.08) << scale;
}

TEST_F(TextDrawing, ShowsTheEmojiInPlayersNames) {
  const auto label = add(make<Text>("", 30.0f), {100, 100});
  const auto drawn = [&](const std::string& text) {
    label->setText(text);
    stage.frames();
    std::string colors;
    for (float y = 80; y < 120; ++y)
      for (float x = 80; x < 120; ++x) colors += colorAt({x, y});
    return colors;
  };
  // U+0378 is not assigned, so it shows what an unknown character looks like; the fish must not
  // look like that.
  const std::string unknown = drawn("\u0378"), fish = drawn("🐟"), thumb = drawn("👍");
  EXPECT_NE(fish, unknown);
  EXPECT_NE(fish, thumb);
  EXPECT_EQ(drawn("👍🏽"), thumb) << "of any skin";
  // Joiner and variation selector must take no room either: the label is placed by its middle, so
  // any width would shift the fish.
  EXPECT_EQ(drawn("\u200D🐟\uFE0F"), fish);
}

TEST_F(TextDrawing, SharesOneDrawCallWhateverTheFont) {
  write("cut.ttf", "no font");
  // A font that is missing, damaged or unknown must still give readable text, not an empty label.
  for (const std::string font : {"", "none.ttf", "cut.ttf", "No Such Family", "DejaVu Sans"}) {
    const auto label = add(make<Text>("金币 12", 20.0f, font), {200, 100});
    EXPECT_GT(label->size().width, 40) << font;
    label->setOutline({255, 0, 0}, 2);
    label->setShadow({0, 0, 255}, {2, -2});
  }
  stage.frames();
  // Outlines and shadows are included, so five labels with both still go in a single call.
  EXPECT_EQ(window::drawCalls(), 1u);
}

TEST_F(TextDrawing, TakesNumbersFromAStrip) {
  // Digit d has the red 20 × d + 20, so 7 reads as 160 and 0 as 20.
  write("digits.png", pngBytes(100, 10, [](int x, int) -> Rgba { return {x / 10 * 20 + 20, 0, 0, 255}; }));
  const auto number = add(make<NumberLabel>("3", "digits.png", Size{10, 10}, '0'), {100, 100});
  number->setAnchor(0, 0);
  // The comma and 金 are not on the strip. Each leaves an empty cell of full width, so the 0 stands
  // in the fourth, from x = 130.
  number->setText("7,金0");
  EXPECT_EQ(number->size(), (Size{40, 10}));
  // The failed change must leave strip, cell size and first character as they were, which the
  // pixels below confirm.
  EXPECT_FALSE(number->setPicture("none.png", {5, 5}, 'a'));
  stage.frames();
  EXPECT_EQ(colorAt({105, 105}), "160 0 0");
  EXPECT_EQ(colorAt({115, 105}), "0 0 0");
  EXPECT_EQ(colorAt({125, 105}), "0 0 0");
  EXPECT_EQ(colorAt({135, 105}), "20 0 0");
}
