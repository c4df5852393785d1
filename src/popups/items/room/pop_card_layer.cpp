// The draw from the award pool: six cards are shown, turned over and shuffled, and the player picks one. The
// server has decided before what it holds.
#include <algorithm>
#include <array>
#include <string>
#include <utility>

#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "engine/timers.h"
#include "engine/touch.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/room.h"
#include "popups/items/room/bonus_game.h"
#include "popups/items/room/card_order.h"
#include "popups/items/room/pool_rules.h"
#include "ui/kit/card_sprite.h"
#include "ui/kit/effects.h"
#include "ui/kit/window.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Runs the draw as a chain of timed steps: dealing, turning over, shuffling, picking, the answer,
// and the win. The preparation is requested when the window opens, so it goes on during the show;
// a touch or the end of the countdown then sends the draw itself, and drawn() takes the answer.
// choice_ says whether that request is out, refused or settled, and decides which answers count
// and what a restore does. The goods are laid on the cards anew only after the answer, so that the
// picked card holds what was won, whichever it is.
constexpr int kCards = pool_rules::kLevels;
constexpr const char *kTimer = "card_timer_num", *kCardFront = "awardfish_card.png";

// Places on the table.
constexpr float kRow = 325;
constexpr Vec2 kStart{-240, kRow}, kCentre{568, kRow};
// Cards i and 5 - i have places that mirror each other around the centre at 568: 524 and 612, 436
// and 700, 348 and 788.
constexpr float kShuffled[kCards] = {524, 436, 348, 788, 700, 612};
// Runs from 173 for card 0 to 963 for card 5, evenly around the centre at 568.
constexpr Vec2 slot(int card) {
  return {173 + 158 * static_cast<float>(card), kRow};
}
constexpr Vec2 shufflePlace(int card) {
  return {kShuffled[card], kRow};
}

class PopCardLayer : public Window {
 public:
  PopCardLayer() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;

 private:
  bool showCardItems();
  void brushCardItems();
  void startClickCard();
  bool isCovered() const;
  void countDown();
  void stopTimer();
  void touched(Vec2 point);
  void sendDeskLottery(int card);
  void restored();

  void drawn(const mtDeskCRLottery& draw);
  void onClickCard(int won);
  void onOpenOtherCards(const mtGoodsVal& won);

  // Until the cards are open: then the room may show the next draw.
  std::unique_ptr<windows::OpenMark> open_ = std::make_unique<windows::OpenMark>(windows::kPopCardLayer);
  std::array<mtGoodsVal, kCards> goods_{};
  std::array<std::shared_ptr<CardSprite>, kCards> cards_;
  Choice choice_ = Choice::answered;
  // mayPick_ holds from the end of the show until a final answer. hasPicked_ stays set after the
  // first request, isDrawn_ after a successful draw.
  bool mayPick_ = false, hasPicked_ = false, isDrawn_ = false;
  int selected_ = 0, secondsLeft_ = 0, secondsCovered_ = 0;
};

bool PopCardLayer::init() {
  const mtDeskCRLotteryCfg pool = UserData::getInstance().getLotteryCfg();
  // Has to come before showCardItems(), which makes the faces of the cards from goods_.
  std::ranges::copy(pool.kItem[pool_rules::reachedLevel(pool)].kGoods, goods_.begin());
  if (!Window::init() || !setLayout("PopCard.csb") || !showCardItems()) return false;
  engine::blockTouches(*this, {.began = [this](const engine::Touch& touch) {
    touched(touch.position);
    return true;
  }});
  onReply<mtDeskCRLottery>([this](const auto& draw) { drawn(draw); });
  windows::listen<RoomRestored>(*this, windows::kPopCardLayer, [this](const auto&) { restored(); });
  engine::setVisible(layout(), "AtlasLabel_timer_num", false);
  MusicMgr::getInstance().playSoundEffet("lottery_result.ogg");
  desk::send(E_CMD_FL_DESK_LOTTERY_PRE);
  return true;
}

// The show: dealt, turned over, shuffled. Each card ends where it began.

bool PopCardLayer::showCardItems() {
  constexpr double kTurn = 1, kPause = 0.1, kUntilShuffled = 1.6;
  for (int i = 0; i < kCards; ++i) {
    const auto card = CardSprite::create(kCardFront, "awardfish_card_bg.png", kTurn, true);
    if (!card) return false;
    card->setCardContent(createCardItem(goods_[i].usType, static_cast<int>(goods_[i].uiNum)));
    card->setPosition(kStart);
    // All start together, but card 0 takes 0.6 seconds and card 5 only 0.1. They have arrived well
    // before the shuffle begins after 1.6 seconds.
    card->run(act::moveTo((kCards - i) * kPause, slot(i)));
    add(card);
    cards_[i] = card;
  }
  engine::once(*this, "shuffle", kUntilShuffled, [this] { brushCardItems(); });
  return true;
}

void PopCardLayer::brushCardItems() {
  constexpr double kLook = 1, kMove = 0.2;
  constexpr int kRounds = 6;
  for (int i = 0; i < kCards; ++i) {
    // In each half of a round a card changes places with its opposite: card 0 goes to 524 while
    // card 5 goes to 612, then the other way round.
    const engine::Action round = act::sequence(
        {act::moveTo(kMove, shufflePlace(i)), act::moveTo(kMove, shufflePlace(kCards - 1 - i))});
    cards_[i]->closeCard();
    // The steps add up to 1 + 0.2 + 6 * 0.4 + 0.2 + 0.2 + 0.2 = 4.2 seconds.
    cards_[i]->run(act::sequence({act::wait(kLook), act::moveTo(kMove, kCentre), act::repeat(round, kRounds),
                                  act::moveTo(kMove, kCentre), act::moveTo(kMove, slot(i)), act::wait(kMove),
                                  act::call([this, i] {
                                    // The sequences of all cards are equally long, so the first
                                    // one speaks for all, and the picking starts once.
                                    if (i == 0) startClickCard();
                                  })}));
  }
}

// The player picks; when he takes too long, the first card is his.

void PopCardLayer::startClickCard() {
  constexpr int kSeconds = 9;
  // Also reached after an answer that the draw isn't prepared, and after a restore; the player
  // then has the full time again.
  mayPick_ = true;
  secondsLeft_ = kSeconds;
  engine::setNumber(layout(), "AtlasLabel_timer_num", secondsLeft_);
  engine::setVisible(layout(), "AtlasLabel_timer_num", true);
  engine::every(*this, kTimer, 1, [this](double) { countDown(); });
}

// By the lucky wheel, or by a reward that waits for the player.
bool PopCardLayer::isCovered() const {
  Room* const room = FishMgr::getInstance().room();
  return !isVisible() || (room && room->view().isHeldUp());
}

// Whoever can't see the cards has time, but not for ever: what is never drawn is lost with the room.
void PopCardLayer::countDown() {
  constexpr int kLongest = 60;
  // Only covered seconds are counted, and they add up over several interruptions. The first 60
  // don't touch the countdown; after that it goes on even while the cards are covered.
  if (isCovered() && ++secondsCovered_ <= kLongest) return;
  // Nine ticks bring the number from 9 to 0, and the tenth picks card 0.
  if (secondsLeft_ > 0) return engine::setNumber(layout(), "AtlasLabel_timer_num", --secondsLeft_);
  engine::cancel(*this, kTimer);
  sendDeskLottery(0);
}

void PopCardLayer::stopTimer() {
  engine::cancel(*this, kTimer);
  engine::setVisible(layout(), "AtlasLabel_timer_num", false);
}

void PopCardLayer::touched(Vec2 point) {
  if (!mayPick_) return;
  for (int i = 0; i < kCards; ++i)
    if (cards_[i]->getCardRect().contains(point)) return sendDeskLottery(i);
}

void PopCardLayer::sendDeskLottery(int card) {
  // mayPick_ stays true while the answer is awaited, so this check is what keeps a second touch or
  // the countdown from sending the draw twice.
  if (choice_ == Choice::sent) return;
  choice_ = Choice::sent;
  // The command doesn't carry the card; the number is kept here until the answer comes and the
  // goods are laid out.
  selected_ = card;
  desk::send(E_CMD_FL_DESK_LOTTERY);
  // exchange() returns the old value, so the limit starts with the first request only. Later tries
  // don't prolong it.
  if (!std::exchange(hasPicked_, true))  // the server may prepare the draw for ever
    limitWaiting(*this, [this] { return !isDrawn_; }, [this] { close(); });
}

// The gap may have taken along that he draws, without which no card is given.
void PopCardLayer::restored() {
  if (choice_ != Choice::answered) return removeSelf();
  // The win is booked by now, and the rest of the show needs no more answers.
  if (isDrawn_) return;
  desk::send(E_CMD_FL_DESK_LOTTERY_PRE);
  // If the show is still running, its end starts the picking.
  if (mayPick_) startClickCard();
}

// As long as the server prepares the draw the player may pick again; the answer may come before he does.
void PopCardLayer::drawn(const mtDeskCRLottery& draw) {
  const bool isPrepared = draw.sResult != FAIL_LOTTERY_PREPARE, wasSent = choice_ == Choice::sent;
  const bool picksAgain = choice_ == Choice::refused && mayPick_;
  // Without a request that is out, an answer counts only if the player was told to pick again and
  // the draw is prepared by now. It then applies to the card he picked last.
  if (!wasSent && !(picksAgain && isPrepared)) return;
  // Set before the result is looked at: the failing ways out below leave it so, and only a
  // successful draw changes it to answered.
  choice_ = Choice::refused;
  if (!isPrepared) return startClickCard();
  stopTimer();
  mayPick_ = false;
  if (draw.sResult != OK) return giveUp(draw.sResult);
  choice_ = Choice::answered;
  isDrawn_ = true;
  const int won = draw.ucIdxReward;
  // Has to stay before won is used as an index. The window goes without showing a win.
  if (won >= kCards) return removeSelf();
  // The goods from the answer replace those copied at the opening, so the card shows what is
  // really booked.
  goods_[won] = draw.kGoods[won];
  // The only place where the win is booked; land() later just brings the counters up to date.
  UserData::getInstance().earnProp(goods_[won].usType, goods_[won].uiNum);
  onClickCard(won);
  desk::send(E_CMD_FL_DESK_LOTTERY_CFG);
}

// The win.

void PopCardLayer::onClickCard(int won) {
  constexpr double kUntilOthers = 1;
  Random chance;
  // The faces are exchanged while the cards still lie closed. order[selected_] is won, so the
  // picked card opens with the win on it.
  const CardOrder order = orderAfterDraw(chance, won, selected_);
  for (int i = 0; i < kCards; ++i) {
    const mtGoodsVal& goods = goods_[order[i]];
    cards_[i]->removeCardContent();
    cards_[i]->setCardContent(createCardItem(goods.usType, static_cast<int>(goods.uiNum)));
  }
  cards_[selected_]->openCard();
  engine::once(*this, "others", kUntilOthers, [this, goods = goods_[won]] { onOpenOtherCards(goods); });
}

// In the room, where the counters are: the player has it now.
void land(const mtGoodsVal& goods) {
  // Runs at the end of the flight, when the room may have gone, so it is asked for again.
  Room* const room = FishMgr::getInstance().room();
  EffectLayer* const effects = FishMgr::getInstance().effectLayer();
  if (!room) return;
  room->view().updateUserInfo();
  if (goods.usType == kDiamond) room->popPaoTips();
  if (goods.usType == kGold && effects)
    effects->gold.addGoldValueNumAtUser(0, 0, room->seats().own(), static_cast<int>(goods.uiNum));
}

// The card shines, and flies to the player's cannon.
void onCardEnd(Room& room, Vec2 place, const mtGoodsVal& goods) {
  constexpr int kAboveWindows = 300, kPale = 80, kPulses = 50;
  constexpr double kPulse = 0.42, kShown = 3, kSecondsPerPoint = 1.2 / 1000;
  // The card belongs to the view of the room and not to this window, which starts to close about
  // when the flight begins.
  const auto card = effects::addPicture(room.view(), place, kCardFront);
  card->setZ(kAboveWindows);
  const auto content = createCardItem(goods.usType, static_cast<int>(goods.uiNum));
  content->setPosition(card->size().width / 2, card->size().height / 2);
  card->add(content);
  const auto light = effects::addPicture(*content, {}, "awardfish_card_light.png");
  light->setZ(-1);
  // 50 pulses of 0.84 seconds last 42 seconds, longer than the wait and an ordinary flight; the
  // light goes together with its card.
  light->run(act::repeat(act::sequence({act::fadeTo(kPulse, 255), act::fadeTo(kPulse, kPale)}), kPulses));

  const Vec2 cannon = room.getPaoPosBySeatID(room.seats().own());
  // The time grows with the distance: 500 points take 0.6 seconds, 1000 points 1.2.
  const double flight = (cannon - place).length() * kSecondsPerPoint;
  card->run(
      act::sequence({act::wait(kShown),
                     act::together({act::scaleTo(flight, 0.1f), act::sineIn(act::moveTo(flight, cannon))}),
                     act::call([goods] { land(goods); }), act::removeSelf()}));
}

void PopCardLayer::onOpenOtherCards(const mtGoodsVal& won) {
  constexpr int kDim = 140;
  constexpr double kDimming = 0.5, kStays = 3;
  for (int i = 0; i < kCards; ++i)
    if (i != selected_) cards_[i]->openCard();
  const auto shade = engine::make<engine::ColorLayer>(engine::Color{0, 0, 0}, 0);
  shade->run(act::fadeTo(kDimming, kDim));
  add(shade);
  // The shuffle has brought each card back to its slot, so the flying card starts exactly over the
  // picked one.
  if (Room* const room = FishMgr::getInstance().room()) onCardEnd(*room, slot(selected_), won);
  open_.reset();
  engine::once(*this, "gone", kStays, [this] { close(); });
}

}  // namespace

std::shared_ptr<engine::Node> makePopCardLayer() {
  return engine::make<PopCardLayer>();
}
