/*
 * Parses the markup into elements and arranges what they show. Each change of the elements, the
 * size, the spacing or the mode ends in `formatText`, which drops the old nodes, lets the elements
 * fill a fresh RichLines and places its lines. In one row the widget takes the size of that row;
 * wrapped, it keeps the size that was set, and the lines run down from its top.
 */
#include "ui/ui_rich_text.h"

#include <algorithm>
#include <cassert>
#include <string_view>
#include <utility>

#include "core/tables/config_value.h"
#include "core/tokens.h"

namespace {

// In bytes; what lies behind them is not parsed.
constexpr size_t kLongestMarkup = 4095;
constexpr int kLargestFont = 200;

struct Style {
  int red, green, blue, opacity, fontSize;
};

uint8_t lowByte(int value) {
  // Keeps the lowest eight bits, so 300 becomes 44 and -1 becomes 255.
  return static_cast<uint8_t>(value);
}

std::shared_ptr<UIRichElementText> makeElement(int tag, Style style, std::string_view text) {
  return UIRichElementText::create(tag, {lowByte(style.red), lowByte(style.green), lowByte(style.blue)},
                                   lowByte(style.opacity), std::string(text), "",
                                   static_cast<float>(style.fontSize));
}

bool isNumber(std::string_view text) {
  // At least one digit, and nothing but digits, signs and blanks: "+12 " passes, "-" and "12a" do
  // not.
  constexpr std::string_view kDigits = "0123456789", kWhole = "0123456789+- ";
  return text.find_first_of(kDigits) != text.npos && text.find_first_not_of(kWhole) == text.npos;
}

// One piece between brackets: plain text, or fields of which the last ones may be missing. They begin with a number:
// the bar in a player's name is no markup.
std::shared_ptr<UIRichElementText> parseElement(int tag, const Style& usual, std::string_view segment) {
  const auto fields = tokens(segment, "|");
  const bool hasFields = segment.find('|') != segment.npos && !fields.empty() && isNumber(fields.front());
  if (!hasFields) return makeElement(tag, usual, segment);
  Style style = usual;
  // In the order of the markup's fields; the text comes right after them, at index 5.
  int* const numbers[] = {&style.red, &style.green, &style.blue, &style.opacity, &style.fontSize};
  constexpr size_t kText = std::size(numbers);
  // Fields that are missing keep the usual values: "255|0" sets red and green alone.
  for (size_t i = 0; i < std::min(fields.size(), kText); ++i) *numbers[i] = integerOf(fields[i]);
  if (style.fontSize < 1 || style.fontSize > kLargestFont) style.fontSize = usual.fontSize;
  return makeElement(tag, style, fields.size() > kText ? fields[kText] : "");
}

}  // namespace

std::shared_ptr<UIRichText> UIRichText::create() {
  return engine::make<UIRichText>();
}

UIRichText::UIRichText() {
  setAnchor(0.5f, 0.5f);
}

void UIRichText::pushElements(const std::string& text, int fontSize, int red, int green, int blue,
                              int opacity) {
  elements_.clear();
  const Style usual{red, green, blue, opacity, fontSize};
  int tag = 0;
  // Both brackets only divide here: "a[255|0|0|255|24|b]c" gives three segments with the tags 1, 2
  // and 3.
  for (const std::string_view segment : tokens(std::string_view(text).substr(0, kLongestMarkup), "[]"))
    elements_.push_back(parseElement(++tag, usual, segment));
  formatText();
}

void UIRichText::pushBackElement(Element element) {
  insertElement(std::move(element), elements_.size());
}

void UIRichText::insertElement(Element element, size_t index) {
  // The index may equal the size, which appends. A null element would break `formatText`, which
  // calls each one.
  assert(element && index <= elements_.size());
  elements_.insert(elements_.begin() + static_cast<std::ptrdiff_t>(index), std::move(element));
  formatText();
}

void UIRichText::removeElement(size_t index) {
  assert(index < elements_.size());
  elements_.erase(elements_.begin() + static_cast<std::ptrdiff_t>(index));
  formatText();
}

void UIRichText::removeElement(const UIRichElement& element) {
  // Compares addresses, so an equal but different element stays, and one that was added twice goes
  // twice.
  std::erase_if(elements_, [&](const Element& one) { return one.get() == &element; });
  formatText();
}

void UIRichText::removeAllElement() {
  elements_.clear();
  formatText();
}

void UIRichText::ignoreContentAdaptWithSize(bool ignore) {
  if (std::exchange(isOneRow_, ignore) != ignore) formatText();
}

void UIRichText::setSize(engine::Size size) {
  if (size == customSize_) return;
  customSize_ = size;
  formatText();
}

void UIRichText::setVerticalSpace(float space) {
  if (std::exchange(verticalSpace_, space) != space) formatText();
}

void UIRichText::formatText() {
  // Must come before the new layout, as a custom node is put in again and may not still be a child
  // from the last time.
  for (const auto& renderer : std::exchange(renderers_, {})) removeChild(*renderer);
  RichLines lines(isOneRow_ ? RichLines::kOneRow : customSize_.width);
  for (const Element& element : elements_) element->layOut(lines);
  // The base class's method, because the own `setSize` would store this as the wanted size and
  // start another layout.
  if (isOneRow_) return Widget::setSize(placeLine(lines.lines().front(), 0));

  Widget::setSize(customSize_);
  float y = customSize_.height;
  for (const auto& line : lines.lines()) {
    float height = 0;
    for (const auto& renderer : line) height = std::max(height, renderer->size().height);
    // The space is added below the last line too. With height 100, space 4 and two lines of 24, y
    // goes to 72 and then 44, so the needed height is 56.
    y -= height + verticalSpace_;
    placeLine(line, y);
  }
  neededHeight_ = customSize_.height - y;
}

engine::Size UIRichText::placeLine(const RichLines::Line& line, float y) {
  engine::Size size;
  for (const auto& renderer : line) {
    renderer->setAnchor(0, 0);
    // The width so far is the next x: nodes 30 and 20 wide stand at 0 and 30 and make a row of 50.
    renderer->setPosition(size.width, y);
    add(renderer, 1);
    renderers_.push_back(renderer);
    size = {size.width + renderer->size().width, std::max(size.height, renderer->size().height)};
  }
  return size;
}
