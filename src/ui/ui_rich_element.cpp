/*
 * Turns the elements of a rich text into nodes and puts them into the lines that RichLines
 * collects. A text goes in as one label where there is one row. Otherwise it is divided at its
 * newlines, and each piece is measured, cut and put down label by label, with a line break
 * wherever the room ends. Pictures and custom nodes are never divided and share one way in. The
 * elements stay unchanged by this, so the same ones can be laid out again.
 */
#include "ui/ui_rich_element.h"

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/characters.h"
#include "engine/sprite.h"
#include "engine/text.h"

namespace {

// Byte offsets into the text; `end` is the first byte behind the word.
struct Word {
  size_t start, end;
};

// Around a place in the text: what no line may divide.
Word wordAt(std::string_view text, size_t place) {
  // Without any break in the text, all of it is one word.
  Word word{0, text.size()};
  char32_t before = 0;
  for (size_t at = 0; at < text.size();) {
    const size_t length = engine::headLength(text.substr(at));
    const char32_t character = engine::characters(text.substr(at, length)).front();
    if (at > 0 && (character == ' ' || engine::isBreakable(before, character))) {
      // A break exactly at `place` ends the word there, so `place` then counts as the end of the
      // word before and not as inside the next one.
      if (at >= place) return {word.start, at};
      word.start = at;
    }
    before = character;
    at += length;
  }
  return word;
}

bool endsWithBlank(const RichLines::Line& line) {
  // The cast gives null for a picture or another node, which therefore does not count as a blank.
  const auto* const last = line.empty() ? nullptr : dynamic_cast<const engine::Text*>(line.back().get());
  return last && last->text().ends_with(' ');
}

}  // namespace

void UIRichElement::putNode(RichLines& lines, std::shared_ptr<engine::Node> node) const {
  // A custom element may have been created without a node; it then adds nothing.
  if (!node) return;
  if (lines.isOneRow()) {
    node->setColor(color());
    node->setOpacity(opacity());
  }
  lines.putWhereItFits(std::move(node));
}

std::shared_ptr<UIRichElementText> UIRichElementText::create(int tag, engine::Color color, int opacity,
                                                             const std::string& text,
                                                             const std::string& fontName, float fontSize) {
  // The inherited constructor is protected, so std::make_shared could not call it.
  const std::shared_ptr<UIRichElementText> element(new UIRichElementText(tag, color, opacity));
  element->text_ = engine::wholeCharacters(text);
  element->fontName_ = fontName;
  element->fontSize_ = fontSize;
  return element;
}

void UIRichElementText::layOut(RichLines& lines) const {
  if (lines.isOneRow()) return lines.put(label(text_));
  std::string_view rest = text_;
  // Each newline ends a piece, and what follows the last one is wrapped below without a break.
  // "a\n\nb" wraps "a", "" and "b" with two breaks between them.
  for (size_t end; (end = rest.find('\n')) != std::string_view::npos; rest.remove_prefix(end + 1)) {
    wrap(std::string(rest.substr(0, end)), lines);
    lines.breakLine();
  }
  wrap(std::string(rest), lines);
}

// An empty line takes its height too.
void UIRichElementText::wrap(std::string line, RichLines& lines) const {
  while (!line.empty() && widthOf(line) > lines.spaceLeft()) {
    size_t head = cut(line, lines);
    // Nothing fits behind what is already here, so the same text is tried again on a new line.
    if (head == 0 && !lines.isLineEmpty()) {
      lines.breakLine();
      continue;
    }
    // At least one character must go in each round here, or the loop would never end on a very
    // narrow line.
    if (head == 0) head = engine::headLength(line);  // wider than any line
    lines.put(label(line.substr(0, head)));
    line.erase(0, head);
    // The cut takes the whole text when only blanks at its end were too wide. No break follows
    // then, so the next element can go on in this line.
    if (line.empty()) return;
    lines.breakLine();
  }
  lines.put(label(line));
}

// How many bytes go on this line: what fits, but no half word unless the word is longer than any line. A blank
// at the end needs no room.
size_t UIRichElementText::cut(const std::string& text, const RichLines& lines) const {
  const size_t head = headWithin(text, lines.spaceLeft());
  const Word word = wordAt(text, head);
  const bool isInside = word.start < head && head < word.end;
  // A word can move to the next line if something in this text stands before it, or if the line so
  // far ends with a blank. Otherwise it may continue a word that the element before it began, and
  // moving it would not keep that word whole.
  const bool canMove = word.start > 0 || endsWithBlank(lines.lines().back());
  const auto isTooLong = [&] {
    return widthOf(text.substr(word.start, word.end - word.start)) > lines.width();
  };
  // This may be 0, which makes `wrap` break the line before it puts anything.
  if (isInside && canMove && !isTooLong()) return word.start;
  // Blanks after the cut stay on this line: for "ab  cd" cut at 2 the result is 4. With nothing
  // but blanks left, the search gives npos, and the minimum turns that into the whole size.
  return std::min(text.find_first_not_of(' ', head), text.size());
}

// How many bytes of the text, in whole characters, are no wider than that.
size_t UIRichElementText::headWithin(const std::string& text, float width) const {
  std::vector<size_t> ends;
  for (size_t end = 0; end < text.size(); ends.push_back(end))
    end += engine::headLength(std::string_view(text).substr(end));
  // A binary search, which relies on a longer head never being narrower. It measures about 7 heads
  // for 100 characters instead of up to 100.
  const auto tooWide = std::partition_point(
      ends.begin(), ends.end(), [&](size_t end) { return widthOf(text.substr(0, end)) <= width; });
  return tooWide == ends.begin() ? 0 : tooWide[-1];
}

float UIRichElementText::widthOf(const std::string& text) const {
  // Must use the same font and size as `label`, or lines would be cut at the wrong places.
  return engine::measureText(text, fontName_, fontSize_).width;
}

std::shared_ptr<engine::Node> UIRichElementText::label(const std::string& text) const {
  auto label = engine::make<engine::Text>(text, fontSize_, fontName_);
  label->setTextColor(color());
  label->setOpacity(opacity());
  return label;
}

std::shared_ptr<UIRichElementImage> UIRichElementImage::create(int tag, engine::Color color, int opacity,
                                                               const std::string& picture) {
  const std::shared_ptr<UIRichElementImage> element(new UIRichElementImage(tag, color, opacity));
  element->picture_ = picture;
  return element;
}

void UIRichElementImage::layOut(RichLines& lines) const {
  putNode(lines, engine::make<engine::Sprite>(picture_));
}

std::shared_ptr<UIRichElementCustomNode> UIRichElementCustomNode::create(int tag, engine::Color color,
                                                                         int opacity,
                                                                         std::shared_ptr<engine::Node> node) {
  const std::shared_ptr<UIRichElementCustomNode> element(new UIRichElementCustomNode(tag, color, opacity));
  element->node_ = std::move(node);
  return element;
}

void UIRichElementCustomNode::layOut(RichLines& lines) const {
  putNode(lines, node_);
}

std::shared_ptr<UIRichElementNewLine> UIRichElementNewLine::create(int tag, engine::Color color,
                                                                   int opacity) {
  return std::shared_ptr<UIRichElementNewLine>(new UIRichElementNewLine(tag, color, opacity));
}
