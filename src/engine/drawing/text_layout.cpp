/*
 * Turns a string into lines and later into placed glyphs. arrange() splits at line breaks and
 * hands each paragraph on to be broken by width; keepEnd() may then shorten the result. Widths
 * come from the font's advances and not from the shown scale, so findGlyphs() can run again for
 * another scale or border without new line breaks.
 */
#include "engine/drawing/text_layout.h"

#include <algorithm>

#include "engine/characters.h"

namespace engine {
namespace {

// Slack for sums of floats, so that a text still fits a box of exactly its own width.
constexpr float kRounding = 0.01f;

float widthOf(std::u32string_view line, Font& font) {
  float width = 0;
  for (const char32_t character : line) width += font.advance(character);
  return width;
}

// How much of the text the first line takes.
size_t fit(std::u32string_view text, Font& font, float width) {
  float reached = 0;
  size_t lastBreak = 0;
  for (size_t i = 0; i < text.size(); ++i) {
    if (i > 0 && isBreakable(text[i - 1], text[i])) lastBreak = i;
    reached += font.advance(text[i]);
    // A space may pass the edge, as it is trimmed there. At least one character is taken, else
    // addParagraph() would not end. With advances of 10 and a width of 50, "ab cdef" overflows at
    // the e and goes back to the break before the c.
    if (reached > width + kRounding && text[i] != ' ' && i > 0) return lastBreak > 0 ? lastBreak : i;
  }
  return text.size();
}

void addLine(TextLayout& layout, std::u32string_view line, Font& font) {
  layout.lines.push_back({std::u32string(line), widthOf(line, font), {}, {}});
  layout.size.width = std::max(layout.size.width, layout.lines.back().width);
}

// The spaces at which a line was broken are seen on neither side.
std::u32string_view trimmed(std::u32string_view line) {
  // For a line of nothing but spaces the search gives npos, and adding 1 wraps to 0: the line
  // becomes empty.
  return line.substr(0, line.find_last_not_of(U' ') + 1);
}

void addParagraph(TextLayout& layout, std::u32string_view text, Font& font, float width) {
  while (width > 0) {
    const size_t length = fit(text, font, width);
    if (length == text.size()) break;
    addLine(layout, trimmed(text.substr(0, length)), font);
    text.remove_prefix(length);
  }
  // The rest, also when it is empty: a blank paragraph takes up a line.
  addLine(layout, text, font);
}

std::vector<Glyph> place(const std::u32string& characters, Font& font, int border, Vec2 scale) {
  std::vector<Glyph> glyphs;
  float pen = 0;
  for (const char32_t character : characters) {
    Glyph glyph = font.glyph(character, border, scale);
    // The pen itself stays unrounded, so rounding errors do not add up along the line.
    glyph.box.x += fonts::onPixel({pen, 0}, scale).x;
    pen += font.advance(character);
    // Characters without a picture leave no glyph but have moved the pen.
    if (glyph.page) glyphs.push_back(std::move(glyph));
  }
  return glyphs;
}

}  // namespace

TextLayout arrange(const std::string& text, Font& font, float width) {
  TextLayout layout;
  std::u32string all = characters(text);
  // Leaves a bare line feed of each Windows line break.
  std::erase(all, U'\r');
  std::replace(all.begin(), all.end(), U'\t', U' ');
  std::u32string_view rest = all;
  for (size_t end = rest.find(U'\n'); end != rest.npos; end = rest.find(U'\n')) {
    addParagraph(layout, rest.substr(0, end), font, width);
    rest.remove_prefix(end + 1);
  }
  // What follows the last line break, even if nothing does: "a\n" makes two lines. So there is at
  // least one.
  addParagraph(layout, rest, font, width);
  layout.size.height = font.lineHeight() * static_cast<float>(layout.lines.size());
  return layout;
}

size_t linesIn(float height, const Font& font) {
  // With lines of 20, a height of 59.995 still holds three.
  return static_cast<size_t>(std::max((height + kRounding) / font.lineHeight(), 1.0f));
}

void TextLayout::keepEnd(Font& font, Size box) {
  const size_t room = linesIn(box.height, font);
  if (box.height > 0 && lines.size() > room)
    lines.erase(lines.begin(), lines.end() - static_cast<ptrdiff_t>(room));
  size.height = font.lineHeight() * static_cast<float>(lines.size());
  // Only where a single line fits is the text cut within the line.
  if (box.width <= 0 || room > 1) return;
  TextLine& only = lines.front();
  size_t start = 0;
  // Eight characters of 10 in a box of 50 lose their first three.
  for (; only.width > box.width + kRounding && start < only.characters.size(); ++start)
    only.width -= font.advance(only.characters[start]);
  only.characters.erase(0, start);
}

void TextLayout::findGlyphs(Font& font, int borderWidth, Vec2 shownScale) {
  // The pages may begin anew under the first glyphs; a second round then finds them all.
  const auto isDone = [&] {
    return edition == fonts::edition() && border == borderWidth && scale == shownScale;
  };
  for (int round = 0; round < 2 && !isDone(); ++round) {
    // Noted before the glyphs are made: if the pages begin anew meanwhile, the numbers differ and
    // the second round runs. Two rounds are the limit, so a text that keeps filling the pages
    // cannot loop for ever.
    edition = fonts::edition();
    border = borderWidth;
    scale = shownScale;
    for (TextLine& line : lines) {
      line.glyphs = place(line.characters, font, 0, scale);
      line.borders =
          borderWidth > 0 ? place(line.characters, font, borderWidth, scale) : std::vector<Glyph>{};
    }
  }
}

}  // namespace engine
