#include "popups/items/daily/pop_timed_reward.h"

#include <algorithm>

#include "core/player/user_data.h"
#include "hall/main/game_main.h"
#include "ui/kit/received_goods.h"

namespace {

constexpr int kAskForReward = 153, kTakeReward = 154;
constexpr int kWidestNumber = 9999;  // at full size

}  // namespace

bool PopTimedReward::init() {
  if (!Window::init()) return false;
  buttons({
      {"TimedRw_BtnX", "btn1.ogg", [this] { close(); }},
      {"TimedRw_BtnGet", "btn2.ogg", [this] { request(kTakeReward); }},
  });
  onReply<mtPtclTimedAwardsCfg_resp>(0x8099, [this](const auto& reward) { showReward(reward); });
  onSuccess<mtPtclTimedAwards_resp>(0x809A, [this](const auto& award) { receive(award); });
  return true;
}

PopTimedReward::~PopTimedReward() {
  open_.reset();
  if (GameMain* hall = GameMain::current()) hall->startCheckTimedReward();
}

void PopTimedReward::askForData() {
  request(kAskForReward);
}

void PopTimedReward::showReward(const mtPtclTimedAwardsCfg_resp& reward) {
  dataArrived();
  if (!layout() && !setLayout("PopTimedReward.csb")) return;
  widgets::setNumber(layout(), "NumGoldRw", reward.iGoldNum);
  if (auto* number = layout()->find("NumGoldRw"))
    number->setScale(reward.iGoldNum > kWidestNumber ? 0.8f : 1);
  setBtnState(reward.ucState);
}

void PopTimedReward::setBtnState(int state) {
  widgets::setTouchable(layout(), "TimedRw_BtnGet", state == kReady);
  widgets::setEnabled(layout(), "TimedRw_BtnGet", state == kReady);
  engine::setVisible(layout(), "Image_HasGetRw", state == kTaken);
}

void PopTimedReward::receive(const mtPtclTimedAwards_resp& award) {
  const mtGoodsVal gold{kGold, static_cast<std::uint32_t>(std::max(award.iAwardValue, 0))};
  received_goods::show(*this, {&gold, 1});
  setBtnState(kTaken);
}
