#include "core/scene/goods_question.h"

#include <array>
#include <utility>

#include "core/scene/events.h"
#include "core/scene/fishing_room.h"
#include "core/scene/open_questions.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kLateNews[] = "what a room hears last", kJustLeft[] = "a game is being settled";
constexpr double kSettling = 60;  // seconds

// When a hall asks after a game. First most is known, then whatever the hall tells; last a card table may be
// through, whose gold the hall tells, too: the list of goods may lack it.
struct News {
  double pause;  // seconds since the time before
  bool isEverything = false, isOfSideGame = false;
};
constexpr std::array kNews = {News{3}, News{9, true}, News{33, true, true}};

}  // namespace

GoodsQuestion::GoodsQuestion(const Screen& screen, OpenQuestions& questions, Requests& requests)
    : screen_(screen), questions_(questions), requests_(requests) {
  engine::subscribe(*this, events::kAnswerMissed, [this](const engine::Event&) { outdated(); });
  engine::subscribe(*this, events::kNetState, [this](const engine::Event& event) {
    const auto* const state = event.as<int>();
    const bool isLost = state && *state < 0;
    if (isLost && std::exchange(isAsked_, false)) isOutdated_ = true;  // the answer may have gone with it
  });
}

// A room that is entered or restored later asks by itself.
void GoodsQuestion::outdated() {
  isOutdated_ = true;
  const auto room = screen_.fishingRoom();
  const bool mayAsk =
      room ? ServerSocket > 0 && room->hasEntered() && room->ifNeedRestore() : scenes::isHall(screen_.tag());
  if (mayAsk) ask();
}

// Only the first try connects: the others would be spent while the server can't be reached, or let it hang up again.
void GoodsQuestion::askInSideGame() {
  constexpr int kMostTries = 3;
  if (!isOutdated_) return;
  int& tries = tries_[screen_.tag()];
  if (tries > 0 && (ServerSocket == 0 || tries == kMostTries)) return;
  ++tries;
  isOutdated_ = false;
  isAsked_ = true;
  requests_.send(kAllGoods);
}

void GoodsQuestion::ask() {
  isOutdated_ = false;
  questions_.ask(kAllGoods);
}

void GoodsQuestion::sceneSwitched(int from, int to) {
  isAsked_ = false;
  if (!scenes::isHall(to)) engine::cancel(*this, kLateNews);
  const bool isUnknown =
      questions_.isOpen(mtPtclGetPackage_body::kId) || engine::isScheduled(*this, kJustLeft);
  // Who comes back to the app begins some games anew, without the hall.
  if (scenes::isGame(to) && (isUnknown || scenes::isGame(from))) isOutdated_ = true;
  if (!scenes::isGame(from) || !scenes::isHall(to)) return;
  isFromSideGame_ = from != kFishingRoom;
  engine::once(*this, kJustLeft, kSettling, [this] {
    if (isFromSideGame_ && scenes::isSideGame(screen_.tag()))
      isOutdated_ = true;  // what he has left behind is settled by now
  });
  hearLateNews(0);
}

void GoodsQuestion::hearLateNews(std::size_t number) {
  if (number == kNews.size() || (kNews[number].isOfSideGame && !isFromSideGame_)) return;
  engine::once(*this, kLateNews, kNews[number].pause, [this, number] {
    hearLateNews(number + 1);
    if (ServerSocket == 0) return;  // the hall is told what it has missed when somebody is there
    kNews[number].isEverything ? engine::send(events::kAnswerMissed) : outdated();
  });
}

// Who is refused once is refused again. What a side game has paid the hall tells, too.
void GoodsQuestion::dealGetPackage(const mtPtclGetPackage_resp& page) {
  if (page.sResult != OK) {
    if (!isFromSideGame_) engine::cancel(*this, kLateNews);
    return;
  }
  isAsked_ = false;
  tries_.erase(screen_.tag());
  if (isLast(page)) return;
  const auto next = static_cast<std::uint16_t>(page.usIdxBeg + page.usNumGoods);
  questions_.ask(mtPtclGetPackage_body{next, page.usTotal});
}
