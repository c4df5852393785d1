// Gold for players who are there at certain hours, once a day.
#include <algorithm>

#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "hall/main/timed_reward.h"
#include "net/protocol/gifts.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

// 9999 itself still has full size; from 10000 on showReward() scales the number down to 0.8.
constexpr int kWidestNumber = 9999;  // at full size

// No layout is loaded in init(): it comes with the first reply to askForData(), so until then
// there is no button to press.
class PopTimedReward : public Window {
 public:
  PopTimedReward() : Window({.openingSound = "", .pressPause = 0}) {}
  bool init() override;

 private:
  // These are compared with ucState of the reply. Any other value leaves the button locked and
  // hides both the picture and the hours.
  enum State : int { kNotYet = 0, kReady = 1, kTaken = 2 };

  void askForData() override;
  void showReward(const mtPtclTimedAwardsCfg_resp& reward);
  void setBtnState(int state);
  void receive(const mtPtclTimedAwards_resp& award);

  // While it is open the hall leaves the replies about this gold to it.
  windows::OpenMark open_{windows::kPopTimedReward};
  SingleRequest<int> claim_{*this};  // nothing has to be kept
};

bool PopTimedReward::init() {
  if (!Window::init()) return false;
  buttons({
      {"TimedRw_BtnX", "btn1.ogg", [this] { close(); }},
      {"TimedRw_BtnGet", "btn2.ogg", [this] { claim_.sendFor(0, Request::timedAwards); }},
  });
  onReply<mtPtclTimedAwardsCfg_resp>([this](const auto& reward) { showReward(reward); });
  claim_.onSuccess<mtPtclTimedAwards_resp>([this](const auto& award, int) { receive(award); });
  // Without an answer the client cannot tell whether the gold was paid, so receive() is not called
  // and the button keeps its state.
  claim_.whenLost([this] { goodsOutdated(); });
  return true;
}

void PopTimedReward::askForData() {
  request(Request::timedAwardsCfg);
}

void PopTimedReward::showReward(const mtPtclTimedAwardsCfg_resp& reward) {
  dataArrived();
  // A second reply finds the layout in place and only refreshes it. If loading fails, nothing
  // below may run, as it all works on layout().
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
  const auto& [noon, evening] = kGoldHours;
  engine::setText(layout(), "Text_Hours",
                  texts::get("TIMED_REWARD_HOURS", noon.from, noon.to, evening.from, evening.to));
  engine::setVisible(layout(), "Text_Hours", state == kNotYet);
}

void PopTimedReward::receive(const mtPtclTimedAwards_resp& award) {
  // A negative value counts as 0. Cast directly, -1 would become 4294967295 gold.
  const mtGoodsVal gold{kGold, static_cast<std::uint32_t>(std::max(award.iAwardValue, 0))};
  received_goods::show(*this, {&gold, 1});
  // The claim's own reply locks the button; the offer is not requested again.
  setBtnState(kTaken);
}

}  // namespace

std::shared_ptr<engine::Node> makePopTimedReward() {
  return engine::make<PopTimedReward>();
}
