/*
 * Turns the text of a notice into a widget of fixed width. formOf() estimates the lines and looks
 * for brackets in one pass; make() then picks the plain or the rich builder and passes the
 * estimate on as the least height. Both builders grow beyond it when the measured text needs more.
 */
#include "popups/items/pages/notice_text.h"

#include <algorithm>

#include "engine/text.h"
#include "ui/ui_rich_text.h"

namespace notice_text {
namespace {

constexpr float kWidth = 570, kLineHeight = 30;
constexpr int kFontSize = 24;

std::shared_ptr<engine::Widget> plain(const std::string& content, float height) {
  const float needed = engine::measureText(content, "", kFontSize, kWidth).height;
  auto text = engine::make<engine::Text>(content, kFontSize);
  text->setBox({kWidth, std::max(height, needed)});
  return text;
}

std::shared_ptr<engine::Widget> rich(const std::string& content, float height) {
  auto text = UIRichText::create();
  text->ignoreContentAdaptWithSize(false);
  // The width has to be set before the elements are pushed and measured; the final height follows
  // from neededHeight().
  text->setSize({kWidth, height});
  text->pushElements(content, kFontSize);
  text->setSize({kWidth, std::max(height, text->neededHeight())});
  return text;
}

}  // namespace

Form formOf(const std::string& content) {
  constexpr int kSpareLines = 3, kBytesInLine = 120;
  // Counting starts at the spare lines: an empty text gets 3 lines, so a height of 90, and one
  // with a single line break gets 4, so 120.
  Form form{kSpareLines, false};
  int inLine = 0, brackets = 0;
  for (const char byte : content) {
    if (byte == '\n' || inLine == kBytesInLine) {
      ++form.lines;
      inLine = 0;
    } else {
      ++inLine;
      if (byte == '[' || byte == ']') ++brackets;
    }
  }
  // An odd number of brackets, such as a single "[" in a sentence, leaves the text plain.
  form.isRich = brackets > 0 && brackets % 2 == 0;
  return form;
}

std::shared_ptr<engine::Widget> make(const std::string& content) {
  const Form form = formOf(content);
  const float height = kLineHeight * static_cast<float>(form.lines);
  return form.isRich ? rich(content, height) : plain(content, height);
}

}  // namespace notice_text
