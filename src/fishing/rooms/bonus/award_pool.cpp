/*
 * Keeps the bonus pool of a room on show and lets the player go on to draw from it. What the
 * server sends is stored in UserData first, and the panel, its rolling number and the glow are
 * then brought up to date from there. An sResult of 0 in the stored reply counts as not answered
 * yet, OK as known and a negative one as refused. isOut_, isGlowing_ and shown_ remember what the
 * panel was last told to show, so that updates neither restart animations nor count from the wrong
 * number.
 */
#include "fishing/rooms/bonus/award_pool.h"

#include <algorithm>
#include <iterator>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/windows.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "engine/animation.h"
#include "engine/timers.h"
#include "engine/widgets.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "ui/kit/card_sprite.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

constexpr int kGuide = 3, kPoolTicket = 13, kHighest = 5;
constexpr float kOutOfSight = -285;
constexpr double kSlide = 0.35;

}  // namespace

int reachedPoolLevel(const mtDeskCRLotteryCfg& pool) {
  // From the top down, so the first match is the highest. With 500 for level 2, 900 for level 3
  // and more above that, a pool of 700 gives 2.
  for (int level = kHighest; level >= 0; --level)
    if (pool.kItem[level].uiBonus <= pool.uiBonusCur) return level;
  return -1;
}

// seats_ is declared ahead of tips_, whose initializer in the class already uses it; that order
// has to stay.
AwardPool::AwardPool(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {
  view().buttons({
      {"Panel_BtnLottery", BaseView::kPressSound, [this] { showAwardFishTips(false); }},
      {"Image_TipsLottery", BaseView::kPressSound, [this] { showPopAwardPool(); }},
  });
  view().onSuccess<mtDeskCRLotteryCfg>([this](const auto& pool) { dealDeskCRLotteryCfg(pool); },
                                       [this](int result) { refused(result); });
  view().onPush<mtDeskSIBonusInfo>([this](const auto& pool) { dealDeskSIBonusInfo(pool); });
  view().onPush<mtDeskSILotteryPre>([this](const auto& draw) { tips_.show(draw.ucSeatId); });
  view().onPush<mtDeskSILottery>([this](const auto& drawn) { dealDeskSILottery(drawn); });
}

void AwardPool::reset() {
  UserData::getInstance().setLotteryCfg({});  // each room has a pool of its own
  isOut_ = isGlowing_ = false;
  shown_ = 0;
}

void AwardPool::build(engine::Node& layout) {
  constexpr engine::Vec2 kAway{-200, 0};
  button_.take(layout.find("Panel_BtnLottery"), kAway);
  widgets::setPicture(&layout, "Panel_BtnLottery/SpriteIco",
                      FishData::getInstance().getPropPngName(kPoolTicket));
}

void AwardPool::brush() {
  constexpr double kAfter = 0.7;
  button_.slide(true, kAfter, [this] {
    // A player without gold gets the panel by itself, and it stays out instead of sliding back
    // after its time.
    if (UserData::getInstance().getPropNum(kGold) == 0) showAwardFishTips(true);
  });
}

// Not before the server has said how many that are.
bool AwardPool::awardFishIsClicked() {
  const UserData& user = UserData::getInstance();
  // Without the test of sResult, 0 caught of 0 needed would pass as ready.
  return user.getLotteryCfg().sResult == OK && user.getNumKilled() >= user.getNumNeedKilled();
}

// The panel beside the button.

void AwardPool::showAwardFishTips(bool keep) {
  // popAwardFishTips() toggles, so the flag is cleared first: with `keep` the panel goes out even
  // if it was out already.
  if (keep) isOut_ = false;
  popAwardFishTips(keep);
}

void AwardPool::popAwardFishTips(bool keep) {
  constexpr double kStays = 4;
  engine::Node* const tips = engine::find(layout(), "Node_TipsLottery");
  if (!tips || FishMgr::isDragonNestState()) return;
  const float y = tips->position().y;
  const engine::Action in = act::moveTo(kSlide, {0, y}), out = act::moveTo(kSlide, {kOutOfSight, y});
  const engine::Action gone = act::call([this] {
    // Only now are the panel's parts hidden, so that they stay visible while it slides away.
    isOut_ = false;
    updateAwardFishTipsInfo();
  });
  isOut_ = !isOut_;
  // This also drops the return that an earlier showing still has ahead of it; its last step would
  // otherwise clear isOut_ under the new one.
  tips->stopActions();
  if (!isOut_) return tips->run(act::sequence({out, gone}));
  // On entering nobody asks while the store reviews the game.
  if (UserData::getInstance().getLotteryCfg().sResult == 0) desk::send(E_CMD_FL_DESK_LOTTERY_CFG);
  updateAwardFishTipsInfo();
  tips->run(keep ? in : act::sequence({in, act::wait(kStays), out, gone}));
}

void AwardPool::updateAwardFishTipsInfo() {
  engine::Node* const tips = engine::find(layout(), "Node_TipsLottery");
  if (!tips) return;
  const bool isReady = awardFishIsClicked();
  engine::setVisible(tips, "Node_b", isOut_);
  engine::setVisible(tips, "Node_v", isOut_ && !isReady);
  engine::setVisible(tips, "Sprite_LotteryTip", isOut_ && isReady);
  rollUp();
  showProgress();
  // Only on a change: showReady() starts its loops from the beginning, and every update would make
  // them jump.
  if (isReady != isGlowing_) showReady(isReady);
}

void AwardPool::rollUp() {
  constexpr int kSteps = 10, kWide = 1'000'000;
  constexpr double kInterval = 0.1;
  constexpr char kTimer[] = "update_coin_pool";
  auto* const number = engine::find<engine::NumberLabel>(layout(), "Node_TipsLottery/Node_b/NumCoin");
  if (!number) return;
  const int from = shown_, pool = UserData::getInstance().getBonusCur();
  // The target is noted at once, not the number in view. If a roll from 100 to 200 is interrupted
  // by 300, the next one starts at 200.
  shown_ = pool;
  number->setScale(pool < kWide ? 1 : 0.8f);
  // An update with the same pool lets a running roll finish instead of jumping to its end.
  if (from == pool && engine::isScheduled(*number, kTimer)) return;
  engine::cancel(*number, kTimer);
  // An unchanged or smaller pool is set directly; only growth is rolled.
  if (from >= pool) return number->setText(std::to_string(pool));
  engine::every(
      *number, kTimer, kInterval,
      [number, from, pool, step = 0](double) mutable {
        ++step;
        // From 1000 to 1250, step 3 shows 1075 and step 10 exactly 1250. The product needs 64
        // bits: a difference of 300,000,000 times 10 no longer fits an int.
        number->setText(std::to_string(from + (std::int64_t{pool} - from) * step / kSteps));
      },
      kSteps - 1);
}

void AwardPool::showProgress() const {
  const UserData& user = UserData::getInstance();
  const int caught = user.getNumKilled(), needed = user.getNumNeedKilled();
  engine::Node* const progress = engine::find(layout(), "Node_TipsLottery/Node_v");
  engine::setText(progress, "NumFish", formatText("%d/%d", caught, needed));
  if (auto* const bar = engine::find<engine::LoadingBar>(progress, "BarLotter"))
    bar->setPercentage(
        needed > 0 ? std::min(100.0f, static_cast<float>(caught) * 100 / static_cast<float>(needed)) : 0);
}

void AwardPool::showReady(bool on) {
  isGlowing_ = on;
  engine::Node* const tips = engine::find(layout(), "Node_TipsLottery");
  auto* const glow = engine::find<engine::Sprite>(tips, "SpriteLight1");
  auto* const rays = engine::find<engine::Sprite>(tips, "SpriteLight2");
  for (engine::Sprite* const light : {glow, rays}) {
    if (!light) continue;
    light->stopActions();
    light->setVisible(on);
    light->setBlend(engine::Blend::additive);
    light->setOpacity(light == glow ? 102 : 191);
  }
  if (on && rays) rays->run(act::forever(act::animate(engine::makeAnimation("ray_%02d.png", 0, 18, 0.1))));
  if (engine::Node* const icon = engine::find(button_.node(), "SpriteIco")) {
    // The loop may be stopped in mid-swing, so the angle and size of rest are restored before it
    // starts again or stays off.
    icon->stopActions();
    icon->setRotation(0);
    icon->setScale(0.75f);
    if (on)
      icon->run(act::forever(
          act::sequence({act::rotateTo(0.25, 5), act::rotateTo(0.2333, -5), act::rotateTo(0.1667, 5),
                         act::rotateTo(0.2333, 0), act::wait(0.9167)})));
  }
  if (engine::Node* const word = engine::find(button_.node(), "SpriteTip")) {
    word->stopActions();
    word->setRotation(0);
    word->setScale(1);
    // Both loops take about 1.8 seconds a round, pauses included, so the word and the icon stay in
    // step. Whoever changes one duration has to balance it within its loop.
    if (on)
      word->run(
          act::forever(act::sequence({act::scaleTo(0.3667, 1.1f), act::scaleTo(0.4333, 1),
                                      act::scaleTo(0.4, 1.1f), act::scaleTo(0.4333, 1), act::wait(0.1667)})));
  }
}

void AwardPool::updateFeeNum() const {
  // −1 stands for two cases here, too few fish or a pool below its lowest threshold; both show the
  // fee picture.
  const int level = awardFishIsClicked() ? reachedPoolLevel(UserData::getInstance().getLotteryCfg()) : -1;
  widgets::setPicture(button_.node(), "SpriteTip",
                      level < 0 ? "tips_lottery_w_fee.png" : formatText("tips_lottery_w_%d.png", level));
}

// What the server says of the pool.

void AwardPool::dealDeskCRLotteryCfg(const mtDeskCRLotteryCfg& pool) {
  UserData::getInstance().setLotteryCfg(pool);
  // Set before the update, so that rollUp() finds no difference and the first number stands there
  // at once instead of counting up from 0.
  shown_ = UserData::getInstance().getBonusCur();
  updateAwardFishTipsInfo();
  updateFeeNum();
}

// Whoever has seen a pool here still has one, which only can't be told now.
void AwardPool::refused(int result) {
  UserData& user = UserData::getInstance();
  // A stored refusal is no longer 0, so the panel stops asking, and a negative one is shown again
  // when the player tries to open the pool.
  if (user.getLotteryCfg().sResult != OK) user.setLotteryCfg({.sResult = static_cast<std::int16_t>(result)});
  view().showFailure(result);
}

// The count is a byte: it stays at its largest value.
void AwardPool::dealDeskSIBonusInfo(const mtDeskSIBonusInfo& pool) {
  UserData& user = UserData::getInstance();
  user.setBonusCur(static_cast<int>(pool.uiBonusCur));
  user.setNumKilled(std::min(user.getNumKilled() + 1, 255));
  // The panel is to come out with each catch; if it were still out, the toggle would send it back.
  isOut_ = false;
  // Judged after the count has grown, so the very catch that completes the number brings the
  // guide, and the panel then stays out.
  const bool guides = session().g_iNeedShowNewGuide == 1 && awardFishIsClicked();
  showAwardFishTips(guides);
  if (guides) room().setNewGuideEnable(kGuide, 1);
}

// Drawing.

void AwardPool::showPopAwardPool() {
  if (windows::isOpen(windows::kPopAwardPool)) return;
  const int result = UserData::getInstance().getLotteryCfg().sResult;
  if (result < 0) return view().showFailure(result);
  if (result != OK) return;  // the panel that leads here has asked
  // For a panel that is out, this toggle is the way back.
  showAwardFishTips(false);
  room().setNewGuideEnable(kGuide, 0);
  windows::open(windows::kPopAwardPool);
}

void AwardPool::showPopCardLayer() {
  const auto draw = [] {
    if (!windows::isOpen(windows::kPopCardLayer)) windows::open(windows::kPopCardLayer);
    windows::hand(windows::kPopAwardPool, CardsDealt{});
  };
  const mtDeskCRLotteryCfg pool = UserData::getInstance().getLotteryCfg();
  // Levels −1 and 0 both lead to 1, and 5 leads past the highest, where the draw goes ahead
  // without a question. The next threshold always lies above the pool, or reachedPoolLevel() would
  // have returned it, so the difference below can't wrap: 1000 against 700 tells the player that
  // 300 are missing.
  const int next = std::max(reachedPoolLevel(pool), 0) + 1;
  if (next > kHighest) return draw();
  const std::string name = texts::get("LOTTERY_NAME_" + std::to_string(next));
  view().showQuestion(texts::get("LOTTERY_TIPS_0", pool.kItem[next].uiBonus - pool.uiBonusCur, name), draw);
}

// Another player: his card turns over and flies to him.
void AwardPool::dealDeskSILottery(const mtDeskSILottery& drawn) {
  const int seat = drawn.ucSeatId;
  if (seats_.isOwn(seat) || seat >= kSeats) return;
  // Before the test for a cannon, so that the tip goes even when there is no place to show a card.
  tips_.remove(seat);
  if (!seats_.cannon(seat)) return;
  const auto card = CardSprite::create("awardfish_card.png", "awardfish_card_bg.png", 1, false);
  if (!card) return;
  card->setScale(0.6f);
  card->setPosition(besideCannon(seats_, seat, 160));
  card->setCardContent(createCardItem(drawn.kGoods.usType, static_cast<int>(drawn.kGoods.uiNum)));
  view().add(card);
  // Face down for 1.5 seconds, open for 1.5 and in flight for 0.5. The goal is the cannon's
  // position at this moment, so the flight doesn't depend on the cannon still being there later.
  card->run(act::sequence(
      {act::wait(1.5), act::callWith([](engine::Node& node) { static_cast<CardSprite&>(node).openCard(); }),
       act::wait(1.5), act::moveTo(0.5, seats_.cannon(seat)->position()), act::removeSelf()}));
}
