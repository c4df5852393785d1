/*
 * Keeps one question in four states: want marks it, ask sends it once, and a page that arrives
 * settles it. Missed or dropped answers and a negative net state come in as events and decide
 * whether it must be sent again.
 */
#include "games/cards/frame/goods_question.h"

#include "core/scene/events.h"
#include "core/scene/scene_mgr.h"
#include "net/transport/net_state.h"
#include "ui/base_view.h"
#include "ui/kit/bag_page.h"

GoodsQuestion::GoodsQuestion(BaseView& game) {
  engine::subscribe(*this, events::kAnswerMissed, [this](const engine::Event&) { want(); });
  engine::subscribe(*this, events::kAnswersDropped, [this](const engine::Event&) { lose(); });
  engine::subscribe(*this, events::kNetState, [this](const engine::Event& event) {
    if (const auto* state = event.as<int>(); state && *state < 0) lose();
  });
  game.overhear<mtPtclGetPackage_resp>([this](const auto& page) { takeOver(page); });
}

void GoodsQuestion::ask() {
  // A lost question waits for an open socket; a wanted one goes out without that test.
  const bool isConnectedAgain = state_ == State::lost && ServerSocket > 0;
  if (state_ != State::wanted && !isConnectedAgain) return;
  state_ = State::asked;
  SceneMgr::getInstance().send(kAllGoods);
}

void GoodsQuestion::lose() {
  // Only a question already sent can be lost; one still wanted stays wanted.
  if (state_ == State::asked) state_ = State::lost;
}

// Also those that a window over the table has asked for.
void GoodsQuestion::takeOver(const mtPtclGetPackage_resp& page) {
  if (page.sResult != OK || bag_page::takeOver(page)) return;
  if (state_ == State::asked) state_ = State::idle;  // else something has happened since
  engine::send(events::kUserInfo);
}
