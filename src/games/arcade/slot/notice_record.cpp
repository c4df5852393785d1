/*
 * Keeps every notice as text and builds the widgets for it when needed. `push` stores a notice and
 * puts it into the box, where it replaces the one before; the list is filled from the stored texts
 * each time it is opened. `take` has to come before the list is shown or hidden, since both work
 * on the panel. The panel is only pointed to, so it must outlive its use here.
 */
#include "games/arcade/slot/notice_record.h"

#include <algorithm>

#include "engine/named_nodes.h"
#include "engine/scrolling.h"
#include "ui/ui_rich_text.h"

namespace act = engine::act;

namespace {

constexpr int kFont = 24;

std::shared_ptr<UIRichText> richText(const std::string& text) {
  auto shown = UIRichText::create();
  shown->pushElements(text, kFont);
  return shown;
}

}  // namespace

void NoticeRecord::take(engine::Node& panel) {
  panel_ = &panel;
  if (auto* const list = panel.find<engine::List>("CHAT_RECORD_LIST"); list && list->item(0)) {
    // The pattern is cloned before the list is emptied. Without a first row there is no pattern,
    // and `addRow` then adds nothing.
    row_ = list->item(0)->clone();
    list->removeAll();
  }
  hideChatRecord();
}

void NoticeRecord::push(const std::string& text) {
  texts_.push_back(text);
  // A notice that comes before the panel is kept, and appears once the list is opened.
  if (!panel_) return;
  showChatMessage(text);
  const engine::Node* const record = panel_->find("CHAT_RECORD");
  if (record && record->isVisible()) addRow(text);  // whoever reads the older ones goes on reading
}

// What is too wide moves to its end, and again.
void NoticeRecord::showChatMessage(const std::string& text) const {
  constexpr float kSpeed = 50;
  constexpr double kStays = 2;
  static constexpr engine::Vec2 kStart{0, 20};
  engine::Node* const box = panel_->find("CHAT_BOX_PANEL");
  if (!box) return;
  // The old text goes together with its endless movement.
  box->removeChildren();
  const auto shown = richText(text);
  shown->setAnchor(0, 0.5f);
  shown->setPosition(kStart);
  box->add(shown);
  const float beyond = shown->size().width - box->size().width;
  if (beyond <= 0) return;
  // A text 500 wide in a box of 300 moves 200 to the left in 4 seconds, rests for 2, jumps back to
  // the start and sets off again.
  shown->run(act::forever(
      act::sequence({act::moveBy(beyond / kSpeed, {-beyond, 0}), act::wait(kStays), act::place(kStart)})));
}

void NoticeRecord::showChatRecord() {
  engine::setVisible(panel_, "BTN_SHOW_CHAT", false);
  engine::setVisible(panel_, "BTN_HIDE_CHAT", true);
  engine::setVisible(panel_, "CHAT_RECORD", true);
  engine::setVisible(panel_, "CHAT_RECORD/Text_none", texts_.empty());
  auto* const list = panel_->find<engine::List>("CHAT_RECORD_LIST");
  if (!list) return;
  // Rows from the last opening are still there, and would appear twice.
  list->removeAll();
  for (const std::string& text : texts_) addRow(text);
  list->jumpToEnd();  // the newest
}

// It is as high as its text.
void NoticeRecord::addRow(const std::string& text) const {
  constexpr float kWidth = 300, kLeast = 45, kLeft = 29.75f, kMargin = 13;
  auto* const list = panel_->find<engine::List>("CHAT_RECORD_LIST");
  if (!list || !row_) return;
  engine::setVisible(panel_, "CHAT_RECORD/Text_none", false);
  const auto row = row_->clone();
  // Only the clone loses its sample text; `row_` stays as it was for the next row.
  if (engine::Node* const pattern = row->find("CHAT_TEXT")) pattern->removeSelf();
  const auto shown = richText(text);
  // The width is fixed first, so that the needed height is that of the wrapped text. If 30 is
  // needed the text gets the least height of 45 and the row 58; with 80 the row is 93 high.
  shown->setSize({kWidth, 0});
  shown->ignoreContentAdaptWithSize(false);
  const float height = std::max(kLeast, shown->neededHeight());
  shown->setSize({kWidth, height});
  shown->setAnchor(0, 1);
  shown->setPosition(kLeft, height);
  row->setSize({row->size().width, height + kMargin});
  row->add(shown);
  list->push(row);
}

void NoticeRecord::hideChatRecord() {
  engine::setVisible(panel_, "BTN_SHOW_CHAT", true);
  engine::setVisible(panel_, "BTN_HIDE_CHAT", false);
  engine::setVisible(panel_, "CHAT_RECORD", false);
}
