/*
 * Leads the player back to the login scene after a question, and drops the connection of one who
 * has been idle in the hall. Both ways clear the waiting messages before they disconnect; only the
 * first changes the scene.
 */
#include "hall/main/way_out.h"

#include <algorithm>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/timers.h"
#include "net/transport/msg_queue.h"
#include "ui/kit/question.h"

namespace {

constexpr const char* kIdleTimer = "schedule_startScheduleDisconnect";

void giveUpConnection() {
  SceneMgr::getInstance().clearNetOff();
  MsgQueue::getInstance().clear();
  SceneMgr::getInstance().disconnect();
}

}  // namespace

WayOut::WayOut(BaseView& view) : view_(view) {
  view.buttons({{"Image_backlogin", BaseView::kPressSound, [this] { showMainBackLogin(); }}});
}

void WayOut::showMainBackLogin() {
  const UserData& user = UserData::getInstance();
  if (user.newJoyButton && user.newJoyDot) {
    // The roles are turned round here: confirming opens the gift window and keeps him in the game,
    // while cancelling leaves.
    ask(view_, {.text = texts::get("LEAVE_THE_FISH_ROOM_4"),
                .confirmed = [] { windows::open(windows::kPopNew7Joy); },
                .cancelled = [this] { backToLogin(); },
                .confirmWord = "word_signin_get.png",
                .cancelWord = "word_confirm.png"});
    return;
  }
  const bool hasCard = user.monthCardDays > 0 && user.monthGiftState == 1;
  view_.showQuestion(texts::get(hasCard ? "LEAVE_GAME_TIP_0" : "LEAVE_GAME_TIP_1"),
                     [this] { backToLogin(); });
}

void WayOut::backToLogin() {
  giveUpConnection();
  SceneMgr::getInstance().UISwitchTo(kLoginScene);
}

// A further call only starts the idle time anew, as the timer may already be running.
void WayOut::startScheduleDisconnect() {
  idleSince_ = Util::getTime();
  if (!engine::isScheduled(view_, kIdleTimer))
    engine::every(view_, kIdleTimer, 5, [this](double) { checkIdle(); });
}

void WayOut::checkIdle() {
  // That is 301 seconds since the later of the start and the last request. With a look every 5
  // seconds, the connection ends up to about 5 seconds after that.
  constexpr std::int64_t kPatience = 301'000'000;  // microseconds
  if (Util::getTime() - std::max(idleSince_, view_.lastRequestTime) < kPatience) return;
  giveUpConnection();
  engine::cancel(view_, kIdleTimer);
}
