// One wheel of the lottery, inside the window that has two of them. The server draws; the wheel turns until
// it stands on what was won, and the player takes it.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "net/protocol/gifts.h"
#include "popups/items/shop/wheel_spin.h"
#include "ui/kit/question.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

class PopLottery : public BaseView {
 public:
  enum _type : int { kGoldWheel = 1, kBillWheel = 2 };
  enum Command : std::uint8_t { kConfiguration = 0, kDraw = 1 };

  // Dialogs lie on the window, which outlives the wheel. Null when the layout is missing.
  static std::shared_ptr<PopLottery> create(BaseView& owner, const mtPtclLottery_resp& reply, _type type);
  PopLottery(BaseView& owner, const mtPtclLottery_resp& reply, _type type);
  ~PopLottery() override;
  bool init() override;

  // Only the one in front of the player draws.
  void setDisplayed(bool displayed) { displayed_ = displayed; }
  bool isRunning() const { return draw_.isOut() || isTurning_ || result_.isOpen(); }
  void whenLost(std::function<void()> f) { draw_.whenLost(std::move(f)); }
  void onGetResultGoods();  // the player takes what he has won

 private:
  const mtGoodsVal& nextPrice() const { return reply_.kRewards[9]; }
  const mtGoodsVal& won() const { return reply_.kRewards[reply_.ucRewardIdx]; }
  std::string words() const;  // the VIP level and the draws that are left

  void showAll();
  void initCirclrItem();
  void showPrice();
  void runLightAction();
  void startLottery();
  std::string priceInWords() const;
  Question confirmation() const;
  void sendLotteryPtcl();
  void drawn(const mtPtclLottery_resp& reply);
  void book() const;
  void radiuBroad(double seconds);
  void radiuToIdx(double seconds);
  void showGetLottery();
  void showLotteryResult();

  BaseView& owner_;
  mtPtclLottery_resp reply_;  // the last one
  const _type type_;
  std::shared_ptr<engine::Node> layout_;
  engine::Node* broad_ = nullptr;  // what turns; in the layout
  bool displayed_ = false, isTurning_ = false;
  WheelSpin spin_;
  SubDialog result_;
  SingleRequest<mtPtclLottery_invoke> draw_{*this};
};
