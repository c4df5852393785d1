/*
 * Tells the player that his bullets have run out. The scores call back when a seat is empty; for
 * the own seat automatic fire stops and a timer begins to look. The notice opens once nothing else
 * is popped up, and the timer goes on after that, so that new bullets close the notice and end the
 * watch.
 */
#include "fishing/rooms/empty_stock.h"

#include <utility>

#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "fishing/world/room.h"

namespace {

constexpr char kCheck[] = "CHECK_COMP_BULLET";

}  // namespace

EmptyStock::EmptyStock(RoomFrame& frame, Seats& seats, SeatScores& scores, Notice notice)
    : RoomPart(frame), scores_(scores), look_(notice) {
  scores_.ranOut = [this, &seats](int seat) {
    if (!seats.isOwn(seat)) return;
    room().onCancelledShootForAuto();
    watchStock(view(), kCheck, [this] { check(); });
  };
}

void EmptyStock::stop() {
  engine::cancel(view(), kCheck);
  notice_.close();
  isTold_ = false;
}

void EmptyStock::check() {
  if (scores_.own().bullets > 0) return stop();
  // An open popup merely delays it: isTold_ stays false and the next look tries again.
  if (!isTold_ && !view().getNowHasPops()) show();
}

void EmptyStock::show() {
  isTold_ = true;
  engine::Node* const notice =
      notice_.open(ResourceMgr::getInstance().getResCsbName(look_.layout), {.popIn = look_.popIn});
  if (engine::Timeline* const timeline = engine::Timeline::of(notice)) timeline->play(false);
  if (*look_.sound) MusicMgr::getInstance().playSoundEffet(look_.sound);
}

void watchStock(BaseView& view, const std::string& timer, std::function<void()> look) {
  // The first look comes after 3 seconds, the next ones a second apart; bullets refilled before
  // then cause no notice.
  constexpr double kFirst = 3;
  engine::every(
      view, timer, 1, [look = std::move(look)](double) { look(); }, engine::kForEver, kFirst);
}
