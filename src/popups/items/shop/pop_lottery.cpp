/*
 * Runs one wheel from the tap on its button until the player takes the prize. startLottery()
 * settles the price and sends the draw; drawn() stores the reply, books prize and price at once
 * and starts the turning. radiuBroad() speeds the wheel up, one full round follows, and
 * radiuToIdx() slows it down towards the drawn segment, after which two delayed steps lead to the
 * result dialog. The stages share reply_, so a new draw is held back while isRunning() is true,
 * which covers the open request, the turning and the open dialog.
 */
#include "popups/items/shop/pop_lottery.h"

#include <algorithm>
#include <string>

#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "ui/kit/effects.h"
#include "ui/kit/payment.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

// Names of the two repeating timers. Each phase cancels its timer by name before the next one
// starts, so the two don't set the rotation at the same time.
constexpr const char *kFaster = "radiuBroad", *kSlower = "radiuToIdx";
constexpr double kFrame = 0;  // once in each

// Gives a reference, so confirmation() can also write the tick through it. It lies in UserData and
// therefore outlasts the wheel.
bool& asksNoMore(int type) {
  return UserData::getInstance().drawWithoutAsking[type == PopLottery::kGoldWheel ? 0 : 1];
}

// Two lamps that shine in turn; either may be missing.
void blink(engine::Node* layout, const char* first, const char* second, double seconds) {
  // Builds an action and switches nothing yet. With 0.5 seconds each lamp shines for half of a
  // one-second cycle.
  const auto shine = [layout, first, second](bool isFirst) {
    return act::call([=] {
      engine::setVisible(layout, first, isFirst);
      engine::setVisible(layout, second, !isFirst);
    });
  };
  layout->run(
      act::forever(act::sequence({shine(true), act::wait(seconds), shine(false), act::wait(seconds)})));
}

std::string pictureOf(const mtGoodsVal& goods) {
  return FishData::getInstance().getPropPngName(goods.usType);
}

}  // namespace

std::shared_ptr<PopLottery> PopLottery::create(BaseView& owner, const mtPtclLottery_resp& reply, _type type) {
  // The wheel is made first and initialised after, and a failed init() turns into null here, so
  // callers don't get a half-built wheel.
  const auto wheel = std::make_shared<PopLottery>(owner, reply, type);
  return wheel->init() ? wheel : nullptr;
}

// reply_ is a copy that later draws overwrite. The result dialog is tied to the owner and not to
// the wheel, which moves about in the window.
PopLottery::PopLottery(BaseView& owner, const mtPtclLottery_resp& reply, _type type)
    : owner_(owner), reply_(reply), type_(type), result_(owner) {
  setPressStyle({.scale = 0.9f, .pause = 0});
}

// What was won and not taken yet shows now, too.
PopLottery::~PopLottery() {
  // book() changes the numbers without telling the screen. If the wheel goes before
  // onGetResultGoods(), this event makes up for it.
  engine::send(events::kUserInfo);
}

bool PopLottery::init() {
  if (!BaseView::init()) return false;
  layout_ = centredLayout(type_ == kGoldWheel ? "PopLotteryVip.csb" : "PopLotteryBill.csb");
  broad_ = engine::find(layout_.get(), "broad_bg");
  // Each step of the turning sets the rotation of broad_, so a layout without it is refused here.
  if (!broad_) return false;
  layout_->setPosition(0, 0);
  add(layout_);
  buttons({
      {"start_btn", kPressSound, [this] { startLottery(); }},
      {"btn_close", kCloseSound,
       [this] {
         // While a draw is out, the wheel turns or the result is open, the button does nothing.
         if (!isRunning()) runPopOutAction(*this);
       }},
  });
  // A refusal may not say what it is for: nothing else is asked meanwhile.
  const auto isMine = [](const auto& reply, const auto& sent) {
    // A success has to match in type and command: the reply to a kConfiguration request isn't
    // taken for a draw, nor is one for the other wheel.
    return reply.sResult != OK || (reply.ucType == sent.ucType && reply.ucCMDID == sent.ucCMDID);
  };
  draw_.onReply<mtPtclLottery_resp>([this](const auto& reply, const auto&) { drawn(reply); }, isMine);
  runLightAction();
  showAll();
  return true;
}

// Runs at the start, after a refusal and when the wheel has come to rest. Between drawn() and that
// moment the old segments and price stay on view, though reply_ is already the new one.
void PopLottery::showAll() {
  initCirclrItem();
  engine::setText(layout_.get(), "Lottery_tips_bg/lottery_text", words());
}

std::string PopLottery::words() const {
  return texts::get("SIGN_DISK_VIP_TIPS2", UserData::getInstance().vipLevel(), reply_.ucLastTimes);
}

// The first kSegments entries of kRewards are the segments; entry 8 is what was paid and entry 9
// the next price. Hiding lottery_select here also clears the mark of the previous draw.
void PopLottery::initCirclrItem() {
  for (int i = 0; i < WheelSpin::kSegments; ++i) {
    engine::Node* const segment = layout_->find("PropBg" + std::to_string(i));
    widgets::setPicture(segment, "prop", pictureOf(reply_.kRewards[i]));
    engine::setNumber(segment, "propnum", reply_.kRewards[i].uiNum);
    engine::setVisible(segment, "lottery_select", false);
  }
  showPrice();
}

// The button counts gold in thousands. Any other price stands there in full, if the layout's "K" can be hidden.
void PopLottery::showPrice() {
  constexpr int kThousand = 1000;
  engine::Node* const start = layout_->find("lottery_up_bg/start_btn");
  engine::Node* const unit = engine::find(start, "need_unit");
  const std::uint32_t price = nextPrice().uiNum;
  // On the gold wheel 20000 becomes 20 with the unit shown, and 1500 stays 1500 with the unit
  // hidden. The bill wheel shows its price undivided.
  const bool inThousands = type_ == kGoldWheel && (price % kThousand == 0 || !unit);
  if (unit) unit->setVisible(inThousands);
  engine::setNumber(start, "need_num", inThousands ? price / kThousand : price);
  widgets::setPicture(start, "cost_prop", pictureOf(nextPrice()));
}

void PopLottery::runLightAction() {
  blink(layout_.get(), "lottery_light_red", "lottery_light_yellow", 0.5);
  if (engine::Node* const vip = layout_->find("lottery_start_bg_vip"))
    blink(vip, "light_effect_cirlce_1", "light_effect_cirlce_2", 0.3);
}

void PopLottery::startLottery() {
  // The wheel that waits at the side and one that is still busy ignore the tap.
  if (!displayed_ || isRunning()) return;
  // Asked before pay(), so that nobody confirms a price for a draw that isn't left.
  if (reply_.ucLastTimes == 0) return owner_.showNotice(texts::get("SIGN_DISK_NO_TIMES"));
  // Without a question pay() has nothing to confirm. The question belongs to the owner, which can
  // outlive the wheel, so the callback is bound to the wheel.
  pay(owner_,
      {.price = {nextPrice().usType, nextPrice().uiNum},
       .tooLittle = texts::get(type_ == kGoldWheel ? "SIGN_DISK_NO_GOLD" : "SIGN_DISK_NO_BILL"),
       .shop = ShopPop::kGold,
       .question = asksNoMore(type_) ? std::nullopt : std::optional(confirmation())},
      engine::bound(*this, std::function<void()>([this] { sendLotteryPtcl(); })));
}

// The usual text for gold counts in ten thousands.
std::string PopLottery::priceInWords() const {
  constexpr int kTenThousand = 10000;
  const std::uint32_t price = nextPrice().uiNum;
  if (type_ == kBillWheel) return texts::get("SIGN_DISK_CONFIRM_1", price);
  // 20000 is worded as 2 ten thousands, while 15000 is given in full. 0 would pass the division
  // test too, hence the check for more than 0.
  return price > 0 && price % kTenThousand == 0 ? texts::get("SIGN_DISK_CONFIRM", price / kTenThousand)
                                                : texts::get("SIGN_DISK_CONFIRM_GOLD", price);
}

// The callback copies the type and doesn't hold the wheel, so the tick can be stored whatever has
// become of the wheel.
Question PopLottery::confirmation() const {
  return {.text = priceInWords(),
          .buttons = PopTips::kConfirmClose,
          .nextTips = "SIGN_NEXT_TIPS",
          .nextTipsTicked = [type = type_](bool isTicked) { asksNoMore(type) = isTicked; }};
}

void PopLottery::sendLotteryPtcl() {
  // Asked again, because time may have passed between the tap and the confirmation.
  if (!isRunning()) draw_.send({static_cast<std::uint8_t>(type_), kDraw});
}

void PopLottery::drawn(const mtPtclLottery_resp& reply) {
  int result = reply.sResult;
  // An index beyond the segments would make won() read an entry that is no prize, so it counts as
  // a failure and nothing is booked.
  if (result == OK && reply.ucRewardIdx >= WheelSpin::kSegments) result = FAIL_SYSTEM;
  if (result != OK) {
    if (reply.ucType == type_) reply_.ucLastTimes = reply.ucLastTimes;  // else it says nothing of it
    showAll();
    return owner_.showFailure(result);
  }
  // The reply has to be stored before book(), which reads prize and price from it. isTurning_ then
  // keeps the wheel busy after the request is over, and the spin starts from the present angle so
  // that the wheel doesn't jump.
  reply_ = reply;
  book();
  isTurning_ = true;
  spin_ = WheelSpin(broad_->rotation());
  engine::every(*this, kFaster, kFrame, [this](double seconds) { radiuBroad(seconds); });
}

// The screen learns of it when the player takes what he has won.
void PopLottery::book() const {
  const mtGoodsVal& paid = reply_.kRewards[8];
  UserData& user = UserData::getInstance();
  // A prize of 100 with ucLotteryFlag 3 earns 300; flags 0 and 1 both earn it once. The product is
  // made in 64 bits so that a large prize doesn't overflow.
  user.earnProp(won().usType, std::int64_t{won().uiNum} * std::max<int>(reply_.ucLotteryFlag, 1));
  user.spendProp(paid.usType, paid.uiNum);
}

void PopLottery::radiuBroad(double seconds) {
  constexpr float kRound = 360;
  // True while the wheel still gains speed; the angle is set in either case, so the last step
  // isn't lost.
  const bool isQuickening = spin_.quicken(static_cast<float>(seconds));
  broad_->setRotation(spin_.rotation());
  if (isQuickening) return;
  engine::cancel(*this, kFaster);
  // The round takes the time it needs at full speed, so the wheel keeps its pace. spin_ doesn't
  // count it, but after 360 degrees the wheel looks the same, and slowing down can go on from the
  // angle spin_ holds.
  broad_->run(act::sequence({act::rotateBy(kRound / WheelSpin::kFullSpeed, kRound), act::call([this] {
                               spin_.aimAt(reply_.ucRewardIdx);
                               engine::every(*this, kSlower, kFrame,
                                             [this](double time) { radiuToIdx(time); });
                             })}));
}

void PopLottery::radiuToIdx(double seconds) {
  const bool isSlowing = spin_.slowDown(static_cast<float>(seconds));
  broad_->setRotation(spin_.rotation());
  if (isSlowing) return;
  engine::cancel(*this, kSlower);
  // Sets the mark on every segment, so exactly the drawn one is lit.
  for (int i = 0; i < WheelSpin::kSegments; ++i)
    engine::setVisible(layout_.get(), "PropBg" + std::to_string(i) + "/lottery_select",
                       i == reply_.ucRewardIdx);
  // Half a second on the marked segment, then one more second of particles in showGetLottery():
  // the dialog comes 1.5 seconds after the wheel stops.
  engine::once(*this, "SHOW_RESULT", 0.5, [this] { showGetLottery(); });
}

void PopLottery::showGetLottery() {
  if (const auto rain = effects::playParticles(owner_, {568, 320}, "Partical/siwang.plist")) rain->setZ(1);
  engine::once(*this, "SHOW_RESULT", 1, [this] { showLotteryResult(); });
}

void PopLottery::showLotteryResult() {
  // Brings the new price and number of draws and takes the mark off again.
  showAll();
  isTurning_ = false;
  engine::Node* const dialog = result_.open("LotteryResult.csb");
  // Without the dialog there is no button to take the prize with, so it counts as taken and the
  // screen learns of it.
  if (!dialog) return onGetResultGoods();
  engine::setText(dialog, "Lottery_tips_bg/lottery_text", words());
  widgets::setPicture(dialog, "Image_prop", pictureOf(won()));
  engine::setNumber(dialog, "prop_num", won().uiNum);
  engine::setNumber(dialog, "vip_num", reply_.ucLotteryFlag, "/");
  // The number beside it is the prize before multiplication; the factor appears from 2 on.
  engine::setVisible(dialog, "vip_num", reply_.ucLotteryFlag > 1);
}

// Closing the dialog ends isRunning(), which frees the wheel for the next draw, for turning away
// and for closing.
void PopLottery::onGetResultGoods() {
  result_.close();
  engine::send(events::kUserInfo);
}
