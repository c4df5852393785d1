/*
 * Watches the own stock of bullets from the moment the last one is shot, or from a seat taken with
 * none. A watch stops automatic fire and then looks again on a named timer. The look that finds a
 * bullet ends the watch, closes the notice and lets it be told anew next time.
 */
#include "fishing/rooms/contest/empty_stock.h"

#include <utility>

#include "core/music_mgr.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "fishing/world/room.h"

namespace {

constexpr char kCheck[] = "CHECK_COMP_BULLET";

}  // namespace

EmptyStock::EmptyStock(RoomFrame& frame, Seats& seats, SeatScores& scores, Notice notice)
    : RoomPart(frame), seats_(seats), scores_(scores), look_(notice) {
  scores_.ranOut = [this](int seat) { watch(seat); };
}

// Who comes back without a bullet is told, too.
void EmptyStock::seated(const mtDeskSIUserInfo& user) {
  const SeatScores::Score& score = scores_.of(user.ucSeatId);
  if (score.isIn && score.bullets == 0 && !engine::isScheduled(view(), kCheck)) watch(user.ucSeatId);
}

void EmptyStock::watch(int seat) {
  if (!seats_.isOwn(seat)) return;
  room().onCancelledShootForAuto();
  watchStock(view(), kCheck, [this] { check(); });
}

void EmptyStock::stop() {
  engine::cancel(view(), kCheck);
  notice_.close();
  isTold_ = false;
}

void EmptyStock::check() {
  if (scores_.own().bullets > 0) return stop();
  // An open window only puts the notice off: isTold_ stays false, so the next look tries again.
  if (!isTold_ && !view().getNowHasPops()) show();
}

void EmptyStock::show() {
  // Set before the layout is opened, so later looks do not open it again.
  isTold_ = true;
  engine::Node* const notice = notice_.open(look_.layout, {.popIn = look_.popIn});
  if (engine::Timeline* const timeline = engine::Timeline::of(notice)) timeline->play(false);
  if (*look_.sound) MusicMgr::getInstance().playSoundEffet(look_.sound);
}

void watchStock(BaseView& view, const std::string& timer, std::function<void()> look) {
  constexpr double kFirst = 3;
  engine::every(view, timer, 1, [look = std::move(look)](double) { look(); }, engine::kForEver, kFirst);
}
