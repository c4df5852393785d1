#include "core/scene/goods_question.h"

#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/open_questions.h"
#include "core/scene/screen.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kLateNews[] = "what a room hears last";

}  // namespace

GoodsQuestion::GoodsQuestion(const Screen& screen, OpenQuestions& questions)
    : screen_(screen), questions_(questions) {
  engine::subscribe(*this, events::kAnswerMissed, [this](const engine::Event&) { outdated(); });
}

// A room that is entered or restored later asks by itself.
void GoodsQuestion::outdated() {
  isOutdated_ = true;
  const auto room = screen_.fishingRoom();
  const bool mayAsk =
      room ? ServerSocket > 0 && room->hasEntered() && room->ifNeedRestore() : scenes::isHall(screen_.tag());
  if (mayAsk) ask();
}

void GoodsQuestion::askInSideGame() {
  if (isOutdated_) ask();
}

void GoodsQuestion::ask() {
  isOutdated_ = false;
  questions_.ask(kAllGoods);
}

void GoodsQuestion::gameLeft() {
  constexpr double kPause = 3;  // seconds
  lateNews_ = 4;
  engine::every(*this, kLateNews, kPause, [this](double) { hearLateNews(); });
}

// As often as it can be heard: what the hall itself asks connects again.
void GoodsQuestion::hearLateNews() {
  const bool isInHall = scenes::isHall(screen_.tag());
  if (isInHall && ServerSocket == 0) return;
  if (!isInHall || --lateNews_ == 0) engine::cancel(*this, kLateNews);
  if (isInHall) engine::send(events::kAnswerMissed);
}

// Who is refused once is refused again.
void GoodsQuestion::dealGetPackage(const mtPtclGetPackage_resp& page) {
  if (page.sResult != OK) return engine::cancel(*this, kLateNews);
  if (isLast(page)) return;
  const auto next = static_cast<std::uint16_t>(page.usIdxBeg + page.usNumGoods);
  questions_.ask(mtPtclGetPackage_body{next, page.usTotal});
}
