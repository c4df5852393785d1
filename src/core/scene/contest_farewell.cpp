#include "core/scene/contest_farewell.h"

#include <utility>

#include "core/scene/goods_question.h"
#include "core/scene/open_questions.h"
#include "core/scene/screen.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kTell[] = "tell of the contest";

}  // namespace

void ContestFarewell::leave(int roomId, int customNumber) {
  customNumber_ = customNumber;
  farewell_ = requestOf(kRequest, mtPtclCompJoin_invoke{1, static_cast<std::uint8_t>(roomId), 0});
  questions_.insist(farewell_, OpenQuestions::Reach::halls);
}

// Without a connection both may be lost, and the old contest would begin without him.
void ContestFarewell::joinAnew() {
  questions_.sayAgain();
  if (ServerSocket > 0) questions_.takeBack(farewell_);
}

void ContestFarewell::logOut() {
  engine::cancel(*this, kTell);
}

bool ContestFarewell::isUnheard() const {
  return questions_.isOpen(kRequest);
}

// Said twice, it finds him outside already. It may come so late that all is over, and he has paid.
void ContestFarewell::dealReply(const mtPtclCompJoin_resp& reply) {
  if (reply.sResult == OK || reply.sResult == FAIL_COMP_NOT_JOINED) return goods_.outdated();
  if (reply.sResult == FAIL_LEAVE_COMP) return hasBegun(customNumber_);
  news_ = texts::failure(reply.sResult);
  tell();
}

void ContestFarewell::hasBegun(int customNumber) {
  news_ = customNumber != 0 ? texts::get("GDH_CUSTOM_JOIN_REPEAT", customNumber)
                            : texts::failure(FAIL_LEAVE_COMP);
  goods_.outdated();
  tell();
}

void ContestFarewell::tell() {
  constexpr double kPause = 0.5;  // seconds
  if (news_.empty()) return;      // told with newer news
  const RunningView* const view = screen_.view();
  const bool canRead = scenes::isHall(screen_.tag()) && view && view->parent() && !view->isLoading();
  if (!canRead) return engine::once(*this, kTell, kPause, [this] { tell(); });
  screen_.showNotice(std::exchange(news_, ""));
}
