#include "core/scene/goods_question.h"

#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kLateNews[] = "what a room hears last";

}  // namespace

GoodsQuestion::GoodsQuestion(const Screen& screen, Requests& requests)
    : screen_(screen), requests_(requests) {
  engine::subscribe(*this, events::kAnswerMissed, [this](const engine::Event&) { outdated(); });
  engine::subscribe(*this, events::kAnswersDropped, [this](const engine::Event&) { lose(); });
  engine::subscribe(*this, events::kNetState, [this](const engine::Event& event) {
    lose();  // a new connection may come without that news
    if (const auto* const state = event.as<int>(); state && *state == 1 && mayAsk()) ask();
  });
}

void GoodsQuestion::outdated() {
  state_ = State::wanted;
  if (ServerSocket > 0 && mayAsk()) ask();
}

// A room that is entered or restored later asks by itself.
bool GoodsQuestion::mayAsk() const {
  const auto room = screen_.fishingRoom();
  return room ? room->hasEntered() && room->ifNeedRestore() : scenes::isHall(screen_.tag());
}

void GoodsQuestion::askInSideGame() {
  if (state_ == State::wanted || ServerSocket > 0) ask();
}

void GoodsQuestion::ask() {
  if (state_ != State::wanted && state_ != State::lost) return;
  state_ = State::asked;
  requests_.send(kAllGoods);
}

void GoodsQuestion::lose() {
  if (state_ == State::asked) state_ = State::lost;
}

void GoodsQuestion::gameLeft() {
  constexpr double kPause = 3;  // seconds
  constexpr int kTimes = 5;
  lose();
  engine::every(
      *this, kLateNews, kPause,
      [this](double) {
        scenes::isHall(screen_.tag()) ? engine::send(events::kAnswerMissed)
                                      : engine::cancel(*this, kLateNews);
      },
      kTimes - 1);
}

void GoodsQuestion::dealGetPackage(const mtPtclGetPackage_resp& page) {
  if (page.sResult != OK) return;
  if (!isLast(page)) {
    const auto next = static_cast<std::uint16_t>(page.usIdxBeg + page.usNumGoods);
    return requests_.send(mtPtclGetPackage_body{next, page.usTotal});
  }
  if (state_ == State::asked) state_ = State::idle;  // else something has happened since
}
