/*
 * Asks the server whether relief gold is to be had, shows the answer as a claimable button or a
 * countdown, and sends the claim when the button is pressed. Question and claim share one reply
 * type, so a reply is first matched to its request, then stored, and last turned into the look of
 * the button. When the countdown has run out the question goes out again, and the circle starts
 * anew.
 */
#include "hall/main/relief_gold.h"

#include <utility>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr const char* kTimer = "updateGiveGold";
constexpr const char* kButton = "Node_left/Image_alms";
constexpr const char* kDot = "Node_left/Image_alms/Image_tips";
constexpr const char* kLabel = "Node_left/Image_alms/AtlasLabel_alms";

enum Type { kAsk = 0, kClaim = 1 };
}  // namespace

ReliefGold::ReliefGold(SceneView& view, HallRefresh& refresh, ButtonPlaces& places)
    : view_(view), refresh_(refresh), places_(places) {
  view.buttons({{"Image_alms", BaseView::kPressSound, [this] { obtainGiveGold(); }}});
  view.onReply<mtPtclGiveGold_resp>([this](const auto& reply) { dealPtclPtclGiveGold(reply); });
  // Without an answer it is unknown here whether the claim was granted: the button may be pressed
  // again, and the goods count as outdated.
  whenLost([this] {
    mayTryAgain();
    SceneMgr::getInstance().goodsOutdated();
  });
}

void ReliefGold::sendDayGivenGold(int type) {
  if (type == kClaim) return SceneMgr::getInstance().send(mtPtclGiveGold_body{kClaim});
  if (hasGold_) return;
  isAsked_ = true;
  SceneMgr::getInstance().ask(mtPtclGiveGold_body{kAsk});
}

// The flag drops before the claim is sent, so a second press does nothing until a reply or a loss
// raises it again.
void ReliefGold::obtainGiveGold() {
  if (!reliefClaimable_ || !goOut(mtPtclGiveGold_body::kId)) return;
  reliefClaimable_ = false;
  sendDayGivenGold(kClaim);
}

void ReliefGold::mayTryAgain() {
  const engine::Node* const button = engine::find(view_.layout(), kButton);
  reliefClaimable_ = button && button->isVisible();
}

// A refusal may not say which of the two it is for.
int ReliefGold::typeOf(const mtPtclGiveGold_resp& reply) const {
  // With a claim out and no question pending, a refusal can only be the claim's, whatever ucType
  // says. With both pending, ucType decides.
  if (reply.sResult != OK && !isAsked_ && isOut()) return kClaim;
  return reply.ucType;
}

void ReliefGold::dealPtclPtclGiveGold(const mtPtclGiveGold_resp& reply) {
  const int type = typeOf(reply);
  if (type == kClaim && !comeBack()) return;
  if (type == kAsk) isAsked_ = false;
  const mtGoodsVal gold{kGold, reply.uiGold};
  UserData& user = UserData::getInstance();
  switch (reply.sResult) {
    case OK:
      user.reliefClaimsLeft = reply.ucTimesLast;
      reliefWait_.start(reply.usTimeNeed);
      if (type == kClaim) received_goods::show(view_, {&gold, 1});
      break;
    case FAIL_GIVE_GOLD_NO_TIMES:
      user.reliefClaimsLeft = 0;
      reliefWait_.stop();
      break;
    case FAIL_GIVE_GOLD_CD:
      reliefWait_.start(reply.usTimeNeed);
      break;
    case FAIL_GOLD_TOO_MUCH:
      hasGold_ = true;
      refresh_.startHallRefresh();
      break;
    default:
      if (type == kClaim) mayTryAgain();
      // The claim is tested first, so its failures are shown each time and don't use up the single
      // notice of the question.
      if (type == kClaim || !std::exchange(isRefusalTold_, true)) view_.showFailure(reply.sResult);
  }
  showGiveGoldPrompt(type, reply.sResult);
  places_.setLeftBtnPos();
}

// OK means two things: to the question, that gold is ready or a wait is running; to the claim,
// that it was paid, so the button goes. Other failures leave the button as it is.
void ReliefGold::showGiveGoldPrompt(int type, int result) {
  const bool isKnown = type == kAsk && result == OK;
  if (reliefWait_.running() && (isKnown || result == FAIL_GIVE_GOLD_CD)) {
    startCounting();
  } else if (isKnown) {
    showButton(true, true, false);
  } else if (result == OK || result == FAIL_GIVE_GOLD_NO_TIMES || result == FAIL_GOLD_TOO_MUCH) {
    showButton(false, false, false);
  }
}

void ReliefGold::showButton(bool visible, bool claimable, bool counting) {
  engine::Node* layout = view_.layout();
  reliefClaimable_ = claimable;
  engine::setVisible(layout, kButton, visible);
  widgets::setTouchable(layout, kButton, claimable);
  engine::setVisible(layout, kDot, claimable);
  engine::setVisible(layout, kLabel, counting);
}

void ReliefGold::startCounting() {
  showButton(true, false, true);
  showWait();
  // A new wait only changes reliefWait_; a timer that is already running goes on with it.
  if (!engine::isScheduled(view_, kTimer))
    engine::every(view_, kTimer, 0.5, [this](double) { updateGiveGold(); });
}

// "00/00" stands for one step before the server is asked whether the gold is there.
void ReliefGold::updateGiveGold() {
  if (reliefWait_.running()) {
    reliefWait_.tick();
    return showWait();
  }
  engine::cancel(view_, kTimer);
  sendDayGivenGold(kAsk);
}

void ReliefGold::showWait() {
  engine::setText(view_.layout(), kLabel, time2Str(reliefWait_.seconds()));
}

void ReliefGold::resetGivenGoldUI() {
  hasGold_ = false;
  showButton(false, false, false);
}
