/*
 * Keeps track of the scene before the player and sees to it that two kinds of text reach him:
 * receipts and a last word. show() records the new scene, replaces the old one, and then repeats
 * or drops the last word. Receipts wait in a queue whose front is shown, tried again by a timer,
 * and removed when its OK runs receiptRead(). While a last word stands, canRead() holds them back.
 */
#include "core/scene/screen.h"

#include "core/scene/fishing_room.h"
#include "engine/stage.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

void Screen::show(int tag, std::shared_ptr<RunningScene> scene) {
  last_ = tag_;
  tag_ = tag;
  scene_ = scene;
  net::currentScene = tag;
  engine::stage::replaceScene(std::move(scene));
  // A word with untilLogin is told again in each new scene until the login scene comes; any other
  // ends with the first switch.
  if (!lastWord_) return;
  if (lastWord_->untilLogin && tag != kLoginScene)
    tellLastWord();
  else
    lastWord_.reset();
}

RunningView* Screen::view() const {
  const RunningScene* running = scene();
  return running ? running->view() : nullptr;
}

std::shared_ptr<FishingRoom> Screen::fishingRoom() const {
  return tag_ == kFishingRoom ? room_.lock() : nullptr;
}

void Screen::showWaitCharge(bool show) {
  if (RunningScene* running = scene()) running->showaitCharge(show && !isSentAway());
}

void Screen::showNotice(const std::string& text, RunningView::Answer confirmed) {
  if (RunningView* shown = view()) shown->showNotice(text, std::move(confirmed));
}

void Screen::showFailure(int result, RunningView::Answer confirmed) {
  if (RunningView* shown = view()) shown->showFailure(result, std::move(confirmed));
}

void Screen::showReceipt(const std::string& text, RunningView::Answer confirmed) {
  receipts_.push_back({text, std::move(confirmed)});
  showNextReceipt();
}

void Screen::showNextReceipt() {
  constexpr double kPause = 0.5;  // seconds
  if (receipts_.empty()) return;
  // Set before the checks, so a receipt that can't be shown now, or whose notice vanishes unread,
  // gets another try half a second later.
  engine::once(*this, "unread receipts", kPause, [this] { showNextReceipt(); });
  if (!notice_.expired() || !canRead()) return;
  // After this method only the OK callback holds the flag. When the view discards the callback,
  // notice_ expires, and that is how an unread notice is noticed.
  const auto open = std::make_shared<bool>();
  notice_ = open;
  showNotice(receipts_.front().text, [this, open] { receiptRead(); });
}

bool Screen::canRead() const {
  const auto room = fishingRoom();
  const RunningView* const shown = room ? &room->roomView() : view();
  return shown && shown->isRunning() && !shown->isLoading() && !isSentAway();
}

// The next one comes after a pause: a second tap on this "OK" would close it unread.
void Screen::receiptRead() {
  // Taken out of the queue before the callback runs, so a callback that calls showReceipt() finds
  // only unread ones.
  const RunningView::Answer confirmed = std::move(receipts_.front().confirmed);
  receipts_.pop_front();
  if (confirmed) confirmed();
  showNextReceipt();
}

// The first counts, unless the way that it offers is closed, too.
void Screen::sendAway(LastWord word) {
  if (lastWord_ && (lastWord_->untilLogin || !word.untilLogin)) return;
  lastWord_ = std::move(word);
  showWaitCharge(false);
  tellLastWord();
}

// A scene that has not been entered may still lack what would show it.
void Screen::tellLastWord() {
  RunningView* const shown = view();
  if (!shown || !lastWord_) return;
  if (!shown->isRunning()) return engine::once(*this, "last word", 0, [this] { tellLastWord(); });
  if (const auto room = fishingRoom()) room->beSentAway();
  shown->stopTrying();
  shown->showLastWord(lastWord_->text, lastWord_->leave);
}
