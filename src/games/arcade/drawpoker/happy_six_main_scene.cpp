/*
 * Plays rounds of draw poker against the server, with round_ as the one place that knows how the
 * round stands. A press goes through ask(), which notes in round_.waits what answer is due; the
 * listener takes only that answer, puts it into round_, and starts a show of cards or counting
 * numbers. showing() and count() keep round_.isShowing set while they run. Nearly every path ends
 * in showState(), which redraws the buttons from round_ and, in automatic play, sets the timer for
 * the next press. After a lost connection or an unexpected answer the server is asked for the
 * whole round, and restored() draws it without the shows.
 */
#include "games/arcade/drawpoker/happy_six_main_scene.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "ui/base_scene.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// kAuto, kShow, kCount and kHold name timers, so that each can be cancelled without touching the
// others; the remaining two are sounds.
constexpr char kAuto[] = "autoPlayCallback", kShow[] = "showing", kCount[] = "count",
               kCounts[] = "cjdh_add_money.ogg", kShakes[] = "cjdh_shake_card.ogg",
               kHold[] = "longPressCallback";
// The five stand at 99, 291, 483, 675 and 867. The sixth at 790 lies between the last two of these
// places, so the five must move aside before it is shown.
constexpr float kFirstX = 99, kNextX = 192, kSixthX = 790;

Vec2 placeOf(int card, const engine::Node& layer) {
  return {kFirstX + kNextX * static_cast<float>(card), layer.size().height / 2};
}

void setClickable(engine::Node* layout, const char* button, bool on) {
  engine::setEnabled(layout, button, on);
  if (engine::Node* const node = engine::find(layout, button)) setBright(*node, on);
}

}  // namespace

std::shared_ptr<RunningScene> HappySixMainScene::createScene() {
  return BaseScene::create(engine::make<HappySixMainScene>());
}

HappySixMainScene::HappySixMainScene()
    : SideGameView({.row = sideGame(kDrawPoker),
                    .screen = {.layout = "HappySixLayer.csb", .loadingLayout = ""},
                    .music = "cjdh_bgm0.ogg",
                    .retries = 5,
                    .outdated = Outdated::requests,
                    .lostText = "SC_NETERROR"}) {
  setPressStyle({.pause = 0, .sounds = kSoundHappySix});  // the round knows what may be pressed
  engine::pictures::addSheet("sc_table.plist");
}

// The order matters: initCards() gives the cards the names to which addButtons() ties its actions,
// and listen() has to be there before the login is sent. The login's answer is taken only while
// round_.waits is enter.
void HappySixMainScene::start() {
  initCards();
  addButtons();
  listen();
  prizes_.build(*layout());
  shine();
  showCompare(false);
  showState();
  request(MessageKey(E_CMD_FL_SC_LOGIN));
}

void HappySixMainScene::initCards() {
  const engine::Node* const pattern = engine::find(layout(), "imgCardBg");
  engine::Node* const table = engine::find(layout(), "layerCards");
  engine::Node* const guesses = engine::find(layout(), "LayerCompOpe");
  if (!pattern || !table || !guesses) return layoutMissing("HappySixLayer.csb");
  for (int i = 0; i < static_cast<int>(cards_.size()); ++i) {
    cards_[static_cast<std::size_t>(i)] = SixCardView(*pattern, *table, placeOf(i, *table));
    cards_[static_cast<std::size_t>(i)].node().setName(formatText("card %d", i + 1));
  }
  sixth_ = SixCardView(*pattern, *table, {kSixthX, table->size().height / 2});
  sixth_.node().setName("sixth card");
  widgets::setPicture(&sixth_.node(), "img_card_buy.png");  // its back tells what it costs
  guess_ = SixCardView(*pattern, *guesses, {guesses->size().width / 2, guesses->size().height / 2});
  guess_.node().setName("guess card");
}

void HappySixMainScene::addButtons() {
  for (int i = 0; i < static_cast<int>(cards_.size()); ++i)
    buttons({{formatText("card %d", i + 1), "", [this, i] {
                // In automatic play the player can't change the choice. The mark is drawn from
                // round_ after the toggle, so the picture can't drift from the mask that will be
                // sent.
                if (isAuto_ || !round_.may(GameStatus::keep)) return;
                round_.toggleKeep(i);
                cards_[static_cast<std::size_t>(i)].setKeep(round_.keepFlag & keepBit(i));
              }}});
  // These names are tied before the items exist: refreshBetBarUI() makes them when the login has
  // brought the levels, and has to use the same "bet 0" to "bet 5".
  for (int i = 0; i < 6; ++i)
    buttons({{formatText("bet %d", i), "", [this, i] {
                // An item can be pressed only while the list is open, so the toggle that follows
                // closes it.
                if (round_.may(GameStatus::bet))
                  round_.setBottomBet(round_.levels()[static_cast<std::size_t>(i)]);
                btnSelectBetCallback();
                showState();
              }}});
  buttons({
      {"btnStart", "", [this] { pressStart(); }},
      {"sixth card", "",
       [this] {
         // The sixth card itself is the button for buying it; declining is done with btnStart,
         // which pressStart() turns into buyOrNot(false).
         if (!isAuto_) buyOrNot(true);
       }},
      {"btnCompare", "", [this] { changetoCompareUI(); }},
      {"btnSmall", "", [this] { guess(false); }},
      {"btnLarge", "", [this] { guess(true); }},
      {"btnAdd", "", [this] { raise(true, false); }},
      {"btnMinus", "", [this] { raise(false, false); }},
      {"btnSelectBet", "", [this] { btnSelectBetCallback(); }},
      {"btnAutoPlay", "", [this] { btnAutoPlayCallback(); }},
      {"btnCharge", "", [] { SceneMgr::getInstance().popBaseViewBuy(); }},
      {"btnExit", "", [this] { onBackKey(); }},
      {"btnSound", "",
       [this] {
         switchSound(!isSoundOn());
         showState();
       }},
  });
}

void HappySixMainScene::onBackKey() {
  askToLeave("HS_EXITNOTICE", [] { SceneMgr::getInstance().send(E_CMD_FL_SC_LEAVE); });
}

// The server.

void HappySixMainScene::listen() {
  onReply<mtCmdSCCRLogin>(E_CMD_FL_SC_LOGIN, [this](const auto& table) {
    answered();
    if (round_.waits != SixRound::Waits::enter) return;  // a second one would end the round
    if (!round_.enter(table)) return turnOut(table.sResult);
    bookGold(round_.gold());
    refreshBetBarUI();
    refreshRecordCardsUI();
    backToBet(false);
  });
  onReply<mtCmdSCCRBet>(E_CMD_FL_SC_BET, [this](const auto& deal) {
    if (round_.waits != SixRound::Waits::deal) return askUnlessWaiting();
    if (!round_.deal(deal)) {
      // Too little gold is a plain refusal, and the round stays where it is. Any other refusal is
      // kept in refusal_ until the restore has told whether a round is still open;
      // dealRestorePtcl() then shows it or drops it.
      if (deal.sResult == FAIL_GOLD_NOT_ENOUGH) return refused(deal.sResult);
      refusal_ = deal.sResult;  // perhaps a round still lies there, from before he has left
      return askHowItStands();
    }
    bookGold(round_.gold());
    dealt();
  });
  onReply<mtCmdSCCRChange>([this](const auto& cards) {
    if (round_.waits != SixRound::Waits::change) return askUnlessWaiting();
    round_.change(cards);
    changed();
  });
  onReply<mtCmdSCCRAppendBuy>([this](const auto& card) {
    if (round_.waits != SixRound::Waits::sixth) return askUnlessWaiting();
    round_.addSixth(card);
    bookGold(round_.gold());
    sixthCame();
  });
  onReply<mtCmdSCCRCompare>([this](const auto& card) {
    if (round_.waits != SixRound::Waits::guess) return askUnlessWaiting();
    // Read before round_.guess() can change it: guessed() counts from this stake to the new prize.
    const std::int64_t staked = round_.stake();
    round_.guess(card);
    bookGold(round_.gold());
    guessed(staked);
  });
  onReply<mtCmdSCCRRestore>([this](const auto& table) { dealRestorePtcl(table); });
}

void HappySixMainScene::dealRestorePtcl(const mtCmdSCCRRestore& table) {
  answered();
  if (round_.waits == SixRound::Waits::none && round_.isAsTold(table)) return;  // he was told twice
  if (round_.waits != SixRound::Waits::restore) return askUnlessWaiting();
  // Taken out at once, so that a later restore can't show it again. If a bet was refused and the
  // restore finds cards waiting to be kept, the round simply goes on and the refusal is dropped.
  // If it finds the table at the bet, the player is told why his bet failed and stays, even when
  // the restore itself brought nothing usable.
  const int refusal = std::exchange(refusal_, OK);
  const bool isKnown = round_.restore(table);
  if (isKnown) {
    bookGold(round_.gold());
    restored();
  }
  if (refusal != OK && round_.status == GameStatus::bet) return refused(refusal);
  if (!isKnown) turnOut(table.sResult);
}

// An answer has come that isn't awaited. While he waits for another, that will settle it. But when he waits for none, one
// older than his last press was taken for the last word on the round.
void HappySixMainScene::askUnlessWaiting() {
  if (round_.waits == SixRound::Waits::none) askHowItStands();
}

void HappySixMainScene::askHowItStands() {
  round_.waits = SixRound::Waits::restore;
  request(MessageKey(E_CMD_FL_SC_RESTORE));
}

// Without an awaited answer nothing can have been missed that the round depends on, so the table
// is left as it is.
void HappySixMainScene::backInForeground() {
  if (hasStarted() && round_.waits != SixRound::Waits::none) retry();
}

// He may want to wait some more.
void HappySixMainScene::giveUp() {
  constexpr int kTriesUsed = 3;
  SceneMgr::getInstance().showWait(false);
  showQuestion(
      texts::get("HS_NET_DISCONNECT_TIP"),
      [this] {
        hopeAgain(kTriesUsed);
        SceneMgr::getInstance().showWait(true);
      },
      leave);
}

// A new connection: where does the round stand?
void HappySixMainScene::retry() {
  // Without a bottom bet, or with a settled round, there is nothing to restore. The table is then
  // entered anew, and the login's answer leads to backToBet().
  if (round_.bottomBet() > 0 && !round_.isSettled()) return askHowItStands();
  round_.waits = SixRound::Waits::enter;
  request(MessageKey(E_CMD_FL_SC_LOGIN));
}

// Who isn't let in, or finds nothing that could go on, goes to the hall.
void HappySixMainScene::turnOut(int result) {
  // Switching automatic play off also cancels its timer, so no press follows on the way out. A
  // result of OK can come here too, when the answer was good but round_ could not use it; then
  // there is no failure to name, and the text speaks of the connection.
  if (isAuto_) btnAutoPlayCallback();
  SceneMgr::getInstance().sendAway(result == OK ? texts::get("SC_NETERROR") : texts::failure(result), result);
}

void HappySixMainScene::refused(int result) {
  // Automatic play has to stop first. Otherwise showState() would set its timer again, and the
  // same refused request could go out every second.
  if (isAuto_) btnAutoPlayCallback();
  showFailure(result);
  showState();
}

template <class Record>
void HappySixMainScene::ask(SixRound::Waits waits, mteCmdSCId command, const Record& record) {
  // A press of automatic play that is still due would come on top of this request. waits is set
  // before showState(), so that the buttons are drawn for a round that is waiting.
  engine::cancel(*this, kAuto);
  round_.waits = waits;
  showState();
  request(MessageKey(command), record);
}

// Bulbs beside the prizes that light up in turns, and the bet that can be chosen.
void HappySixMainScene::shine() {
  constexpr double kHalf = 0.5;
  const auto inTurns = [](const engine::Action& one, const engine::Action& other) {
    return act::forever(act::sequence({one, other}));
  };
  const engine::Action in = act::fadeIn(kHalf), out = act::fadeOut(kHalf);
  // A second picture lies on each light and starts invisible. One fades in while the other fades
  // out, half a second each way, so the pair changes over without both being dark.
  for (const char* const name : {"imgLightL", "imgLightR"})
    if (engine::Node* const light = engine::find(layout(), name)) {
      const auto other = effects::addPicture(*light->parent(), light->position(), "img_light_1.png");
      other->setOpacity(0);
      other->run(inTurns(in, out));
      light->run(inTurns(out, in));
    }
  if (engine::Node* const bet = engine::find(layout(), "imgSelectBet"))
    bet->run(inTurns(act::scaleTo(kHalf, 1.1f), act::scaleTo(kHalf, 1)));
}

// Presses.

void HappySixMainScene::pressStart() {
  switch (round_.status) {
    case GameStatus::bet:
      return btnStartCallback();
    case GameStatus::keep:
      return btnChangeCardCallback();
    case GameStatus::offer:
      return buyOrNot(false);
    case GameStatus::prize:
    case GameStatus::compare:
      return btnGetScoreCallback();
  }
}

void HappySixMainScene::btnStartCallback() {
  if (!round_.may(GameStatus::bet)) return;
  playSound("cjdh_start.ogg");
  // When the gold doesn't suffice, automatic play is switched off before the shop is offered, or
  // it would run into the same offer again a second later.
  if (round_.gold() < round_.bottomBet()) {
    if (isAuto_) btnAutoPlayCallback();
    return offerGold();
  }
  engine::setVisible(layout(), "imgBg", false);
  prizes_.stopLamps();
  // The bet travels in 16 bits, so no level may be above 32767.
  ask(SixRound::Waits::deal, E_CMD_FL_SC_BET,
      mtCmdSCCIBet{.sBet = static_cast<std::int16_t>(round_.bottomBet())});
}

void HappySixMainScene::btnChangeCardCallback() {
  if (round_.may(GameStatus::keep))
    ask(SixRound::Waits::change, E_CMD_FL_SC_CHANGE,
        mtCmdSCCIChange{.ucKeepMask = static_cast<std::uint8_t>(round_.keepFlag)});
}

// Both choices are sent, as the sixth card is shown to the player who declines it too. It costs
// one more bottom bet. hasBought is kept here, before the answer, because sixthCame() and
// putSixthAside() choose the mark and the place of the card by it.
void HappySixMainScene::buyOrNot(bool buys) {
  if (!round_.may(GameStatus::offer)) return;
  if (buys && round_.gold() < round_.bottomBet()) return offerGold();
  sixth_.rest();
  if (buys) playSound("cjdh_add.ogg");
  round_.hasBought = buys;
  ask(SixRound::Waits::sixth, E_CMD_FL_SC_APPEND_BUY, mtCmdSCCIAppendBuy{.ucIsBuy = buys});
}

// Nothing is sent here: the server hears of the doubling with the first guess. Until then only
// round_ and the picture have changed. prizes_.hide() and showCompare() clear the table for the
// single card that is to be guessed.
void HappySixMainScene::changetoCompareUI() {
  if (isAuto_ || !round_.may(GameStatus::prize)) return;
  round_.startCompare();
  prizes_.hide();
  showCompare(true);
  guess_.setFrontVisible(false);
  guess_.setActive(true);
  guess_.shake(kShakes);
  refreshRecordCardsUI();
  showState();
}

// The stake goes out together with the guess. raise() has changed it only in round_, so the steps
// in between cost no messages.
void HappySixMainScene::guess(bool big) {
  if (!round_.may(GameStatus::compare)) return;
  guess_.rest();
  ask(SixRound::Waits::guess, E_CMD_FL_SC_COMPARE,
      mtCmdSCCICompare{.ucGuessBig = big, .iGuessGold = static_cast<std::int32_t>(round_.stake())});
}

void HappySixMainScene::raise(bool up, bool longPress) {
  if (round_.may(GameStatus::compare) && round_.setCompareGoldsNum(up, longPress))
    showGolds(round_.stake(), round_.shownGold());
}

// A long press moves the stake all the time, and is no click.
void HappySixMainScene::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  const bool isUp = sender.name() == "btnAdd";
  if (isUp || sender.name() == "btnMinus") {
    if (event == engine::kBegan) holdStake(isUp, true);
    if (event == engine::kEnded || event == engine::kCancelled) holdStake(isUp, false);
    // holdStake() clears isLongPress_ at the touch's start and its timer sets it after 0.2
    // seconds. A tap of 0.1 seconds therefore ends as a click and raises once; after half a second
    // the timer has already moved the stake, and the end is passed on as cancelled, so that no
    // click is added to it.
    if (event == engine::kEnded && isLongPress_) event = engine::kCancelled;
  }
  SideGameView::onTouch(sender, event);
}

void HappySixMainScene::holdStake(bool up, bool isHeld) {
  constexpr double kLong = 0.2;
  if (!isHeld) return engine::cancel(*this, kHold);
  isLongPress_ = false;
  const auto raises = [this, up](double) {
    isLongPress_ = true;
    raise(up, true);
  };
  // An interval of 0 with a delay of 0.2 seconds: nothing happens during a short tap, then the
  // stake moves with every call until the touch ends or is cancelled.
  engine::every(*this, kHold, 0, raises, engine::kForEver, kLong);
}

// Collecting sends the leave command and waits for no answer. The round is settled here at once,
// and only the numbers take their time.
void HappySixMainScene::btnGetScoreCallback() {
  if (!round_.may(GameStatus::prize) && !round_.may(GameStatus::compare)) return;
  engine::cancel(*this, kAuto);
  SceneMgr::getInstance().send(E_CMD_FL_SC_LEAVE);
  engine::setVisible(layout(), "btnCompare", false);
  // The shown gold is read before collect() changes the round, as the counting has to start from
  // what the player sees now.
  const std::int64_t gold = round_.shownGold(), coins = round_.collect();
  bookGold(round_.gold());
  count({coins, gold}, {0, round_.gold()}, [this] { backToBet(true); });
  showState();
}

void HappySixMainScene::btnSelectBetCallback() {
  constexpr float kEach = 48;
  engine::Node* const list = engine::find(layout(), "imgBg");
  if (!list || !round_.may(GameStatus::bet)) return;
  list->setVisible(!list->isVisible());
  if (!list->isVisible()) return;
  float place = 0;
  for (const auto& item : list->childrenNow()) {
    // An item may still be moving from the last opening. It is stopped and put back at the bottom,
    // or the new move would start from halfway and end too high.
    item->stopActions();
    item->setPosition(list->size().width / 2, 26);
    // The items fan out upwards, 48 apart, and the farther ones take longer: 0.04 seconds for the
    // first, 0.07 for the second, 0.16 for the third.
    item->run(act::backOut(act::moveBy(0.04 + 0.03 * place * place, {0, kEach * place})));
    ++place;
  }
}

void HappySixMainScene::refreshBetBarUI() {
  engine::Node* const list = engine::find(layout(), "imgBg");
  const engine::Node* const pattern = engine::find(layout(), "btnItemBg");
  if (!list || !pattern) return;
  list->removeChildren();
  for (int i = 0; i < 6; ++i) {
    const int level = round_.levels()[static_cast<std::size_t>(i)];
    // A level of 0 gets no item, but the others keep their index in the name. With levels 0 and 2
    // in use the items are "bet 0" and "bet 2", and a press still finds its own level.
    if (level == 0) continue;
    const auto item = pattern->clone();
    item->setName(formatText("bet %d", i));
    item->setVisible(true);
    engine::setNumber(item.get(), "num", level);
    list->add(item);
  }
  list->setSize({list->size().width, 51 * static_cast<float>(list->children().size())});
  list->setVisible(false);
}

// Automatic play. It never doubles.

void HappySixMainScene::btnAutoPlayCallback() {
  // It can't be switched on while a guess is open, as it has no move for that. Switching it off is
  // possible there. Once it is on, showState() sets the timer for the first press if the round is
  // free.
  if (!isAuto_ && round_.status == GameStatus::compare) return;
  isAuto_ = !isAuto_;
  engine::setVisible(layout(), "imgBg", false);
  if (!isAuto_) engine::cancel(*this, kAuto);
  showState();
}

void HappySixMainScene::autoPlayCallback() {
  // The gold is checked here already: buyOrNot(true) without enough of it only offers the shop and
  // sends nothing, and automatic play would get no further. In the other states it presses start,
  // and so keeps the cards that round_.keepFlag names.
  if (round_.may(GameStatus::offer))
    return buyOrNot(judgeAppendBuy(round_.hand) && round_.gold() >= round_.bottomBet());
  pressStart();
}

// The shows.

void HappySixMainScene::showing(double seconds, std::function<void()> ended) {
  round_.isShowing = true;
  showState();
  engine::once(*this, kShow, seconds, [this, ended = std::move(ended)] {
    // Cleared before ended() runs, because ended() may begin the next show and set it again.
    // showState() comes last, so that it sees whatever ended() has started.
    round_.isShowing = false;
    ended();
    showState();
  });
}

void HappySixMainScene::dealt() {
  constexpr double kEach = 0.1, kFlies = 0.2, kTurns = 0.2;
  engine::Node* const table = engine::find(layout(), "layerCards");
  engine::setVisible(layout(), "baseLayout", false);
  table->setVisible(true);
  sixth_.node().setVisible(false);
  showGolds(0, round_.gold());
  // Only the first deal lets the cards fly in; later backToBet() has already brought them. The
  // fifth leaves at once and the first after 0.4 seconds, so all have arrived at 0.6. They then
  // turn over one by one every 0.2 seconds, and the show lasts 1.6 seconds, or 1.0 without the
  // flight.
  const double arrived = std::exchange(isFirstDeal_, false) ? kFlies + 4 * kEach : 0;
  for (int i = 0; i < 5; ++i) {
    const SixCardView& card = cards_[static_cast<std::size_t>(i)];
    card.rest();
    card.setFrontVisible(false);
    card.setKeep(false);
    card.setCardInfo(round_.hand.cards[static_cast<std::size_t>(i)]);
    if (arrived > 0) {
      card.node().setPosition(-card.node().size().width, table->size().height / 2);
      card.move(placeOf(i, *table), kFlies, kEach * (4 - i));
    }
    card.turnOver(true, arrived + kTurns * i);
  }
  showing(arrived + 5 * kTurns, [this] {
    // The prize and the cards proposed for keeping would give the hand away, so they wait until
    // all five are open.
    prizes_.blink(round_.hand.type);
    for (int i = 0; i < 5; ++i) cards_[static_cast<std::size_t>(i)].setKeep(round_.keepFlag & keepBit(i));
  });
}

// Close together; the sixth card stands a little apart.
Vec2 HappySixMainScene::asideOf(int card) const {
  constexpr int kSixth = 5;
  constexpr float kApart = 5;
  const engine::Node& pattern = cards_[0].node();
  // The 5 is part of the step and so counts five times. With a card 150 wide the five stand 60
  // apart, and the sixth at 5 * 65 = 325 from the first, 25 more than its turn would give.
  const float step = std::floor(pattern.size().width / 3) + 10 + (card == kSixth ? kApart : 0);
  return placeOf(0, *pattern.parent()) + Vec2{step * static_cast<float>(card), 0};
}

// The new cards turn over, then all make room for the sixth one.
void HappySixMainScene::changed() {
  constexpr double kTurns = 0.2, kMoves = 0.3;
  double pause = 0;
  for (int i = 0; i < 5; ++i) {
    const SixCardView& card = cards_[static_cast<std::size_t>(i)];
    // Kept cards stay open and take no time. If three are changed they turn at 0, 0.2 and 0.4; all
    // five move aside at 0.8 and are there at 1.1, when the show ends and the sixth card appears.
    if (round_.keepFlag & keepBit(i)) continue;
    card.setFrontVisible(false);
    card.setCardInfo(round_.hand.cards[static_cast<std::size_t>(i)]);
    card.turnOver(true, pause);
    pause += kTurns;
  }
  showing(pause + kTurns + kMoves, [this] {
    sixth_.node().setVisible(true);
    sixth_.node().setPosition(kSixthX, cards_[0].node().position().y);
    sixth_.setFrontVisible(false);
    sixth_.setMark(nullptr);
    sixth_.setActive(true);
    sixth_.shake();
    prizes_.blink(round_.hand.type);
  });
  for (int i = 0; i < 5; ++i) {
    cards_[static_cast<std::size_t>(i)].setKeep(false);
    cards_[static_cast<std::size_t>(i)].move(asideOf(i), kMoves, pause + kTurns);
  }
}

void HappySixMainScene::sixthCame() {
  constexpr double kTurns = 0.4, kLost = 1;
  static constexpr Vec2 kBesideHand{640, 255};
  // Turns a hand type into the number of its sound, which counts from the best pay down: type 11,
  // which pays 800, has sound 1, type 18 with 400 has sound 2, and type 1 has sound 18. A type
  // outside the table gets sound 0.
  static constexpr int kVoices[] = {0, 18, 17, 16, 15, 13, 12, 8, 6, 5, 3, 1, 14, 11, 10, 9, 7, 4, 2};
  sixth_.rest();
  sixth_.setCardInfo(round_.sixth);
  sixth_.setMark(round_.hasBought ? "img_card_add.png" : "img_card_no_add.png");
  sixth_.setActive(round_.hasBought);
  sixth_.turnOver(isSixCard(round_.sixth), 0);
  showGolds(0, round_.gold());
  if (round_.prize() == 0) {
    // One show inside another: 0.4 seconds for the card to turn, then one second for the tip, and
    // only then is the table cleared for the next bet.
    return showing(kTurns, [this] {
      showSmallTips("no prize", texts::get("SC_NO_PRIZE"), kBesideHand, kLost);
      showing(kLost, [this] { backToBet(true); });
    });
  }
  showing(kTurns, [this] {
    const int type = round_.hand.type;
    playSound(formatText("cjdh_prize_%d.ogg", 0 <= type && type < std::ssize(kVoices) ? kVoices[type] : 0));
    if (type == 7 || type == 16) playSound("cjdh_celebrate.ogg");
    if (type == 8 || type == 9) playSound("cjdh_celebrate_1.ogg");
    if (type == 10 || type == 17) playSound("cjdh_celebrate_2.ogg");
    if (type == 11 || type == 18) playSound("cjdh_celebrate_3.ogg");
    prizes_.blink(type);
    // Only the prize counts up. The gold stays the same at both ends, since the prize is not the
    // player's until he collects it.
    count({0, round_.gold()}, {round_.prize(), round_.gold()}, [this] { putSixthAside(); });
  });
}

// Next to the five, if it has been bought.
void HappySixMainScene::putSixthAside() {
  constexpr double kMoves = 0.3;
  sixth_.node().setVisible(round_.hasBought);
  if (round_.hasBought) sixth_.move(asideOf(5), kMoves, 0);
}

void HappySixMainScene::guessed(std::int64_t staked) {
  constexpr double kTurns = 0.7;
  const bool hasWon = round_.prize() > 0;
  guess_.setCardInfo(round_.guessed);
  guess_.setActive(hasWon);
  guess_.turnOver(true, 0);
  playSound("cjdh_bs_flip_card.ogg");
  showing(kTurns, [this, hasWon, staked] {
    playSound(hasWon ? "cjdh_bs_win.ogg" : "cjdh_bs_no_win.ogg");
    refreshRecordCardsUI();
    // A lost guess counts the stake down to 0 and ends the round. After a win the number climbs to
    // the new prize, the card turns its back again and shakes, and the player can guess once more
    // or collect.
    count({staked, round_.gold()}, {round_.prize(), round_.gold()}, [this, hasWon] {
      if (!hasWon) return backToBet(true);
      guess_.turnOver(false, 0);
      guess_.shake(kShakes);
    });
  });
}

// At once, as the server has it.
void HappySixMainScene::restored() {
  // A show that was broken off must not end later: its last step would move cards or clear the
  // table on top of the restored round. As that step will never run now, the looping sound and
  // isShowing have to be reset by hand.
  engine::cancel(*this, kShow);
  engine::cancel(*this, kCount);
  stopSound(kCounts);
  round_.isShowing = false;
  const bool isGuessing = round_.status == GameStatus::compare;
  if (round_.status == GameStatus::bet) return backToBet(false);
  const engine::Node* const table = engine::find(layout(), "layerCards");
  // Only while cards are being chosen do the five stand in their wide places; in every later
  // status changed() would have moved them aside.
  const bool isAside = round_.status != GameStatus::keep;
  isFirstDeal_ = false;
  engine::setVisible(layout(), "baseLayout", false);
  showCompare(isGuessing);
  for (int i = 0; i < 5; ++i) {
    const SixCardView& card = cards_[static_cast<std::size_t>(i)];
    card.rest();
    card.node().setPosition(isAside ? asideOf(i) : placeOf(i, *table));
    card.setCardInfo(round_.hand.cards[static_cast<std::size_t>(i)]);
    card.setFrontVisible(true);
    card.setKeep(!isAside && round_.keepFlag & keepBit(i));
  }
  sixth_.rest();
  sixth_.setFrontVisible(isSixCard(round_.sixth));
  sixth_.setCardInfo(round_.sixth);
  // The sixth card came and won nothing, but the player hasn't seen it. The table is drawn as if
  // the card were still on offer, and at the end sixthCame() turns it over, shows the tip and goes
  // on to the next bet.
  const bool hasNoPrize = round_.status == GameStatus::prize && round_.prize() == 0;
  const bool isOffer = round_.status == GameStatus::offer || hasNoPrize;
  sixth_.node().setVisible(isOffer || (isAside && round_.hasBought));
  sixth_.node().setPosition(isOffer ? Vec2{kSixthX, table->size().height / 2} : asideOf(5));
  isGuessing ? prizes_.hide() : prizes_.show(round_.hand.type);
  sixth_.setMark(isOffer ? nullptr : round_.hasBought ? "img_card_add.png" : "img_card_no_add.png");
  sixth_.setActive(isOffer || round_.hasBought);
  if (isOffer) sixth_.shake();
  guess_.rest();
  guess_.setActive(true);
  guess_.setFrontVisible(false);
  if (isGuessing) guess_.shake(kShakes);
  refreshRecordCardsUI();
  showGolds(round_.stake(), round_.shownGold());
  hasNoPrize ? sixthCame() : showState();
}

void HappySixMainScene::backToBet(bool fliesBack) {
  constexpr double kFlies = 0.2, kEach = 0.1;
  const engine::Node* const table = engine::find(layout(), "layerCards");
  // Only a round that has been played to its end is reset. After a login or a restore round_ has
  // just been filled by the server, and the cards are put in their places without flying.
  if (fliesBack) round_.reset();
  showCompare(false);
  prizes_.hide();
  sixth_.rest();
  sixth_.node().setVisible(false);
  for (int i = 0; i < 5; ++i) {
    const SixCardView& card = cards_[static_cast<std::size_t>(i)];
    card.rest();
    card.setFrontVisible(false);
    card.setKeep(false);
    card.node().setPosition(fliesBack ? Vec2{-card.node().size().width, table->size().height / 2}
                                      : placeOf(i, *table));
    if (fliesBack) card.move(placeOf(i, *table), kFlies, kEach * (4 - i));
  }
  showGolds(0, round_.gold());
  // This has to follow showCompare(false), which makes the cards visible. Before the first deal
  // they stay hidden, and dealt() brings them out.
  engine::setVisible(layout(), "layerCards", !isFirstDeal_);
  showing(fliesBack ? kFlies + 4 * kEach : 0, [] {});
}

// What the player sees.

void HappySixMainScene::changeStartBtn() {
  constexpr const char* kPictures[] = {"img_start_btn_0.png", "img_change_btn_0.png", "img_no_add_btn_0.png"};
  const int role = static_cast<int>(round_.status);
  // Relies on bet, keep and offer being 0, 1 and 2 in GameStatus. Every later status shows the
  // picture for collecting.
  widgets::setPicture(layout(), "btnStart", role < 3 ? kPictures[role] : "img_get_btn_0.png");
}

// May be called at any time, as it only draws what round_ says. While the round isn't free, the
// gold and the start button's picture are left alone, so a running count isn't overwritten by its
// final numbers.
void HappySixMainScene::showState() {
  constexpr double kThinks = 1;
  const bool isFree = round_.isFree(), isOwn = isFree && !isAuto_;
  if (isFree) changeStartBtn();
  setClickable(layout(), "btnStart", isOwn);
  setClickable(layout(), "btnAutoPlay", round_.status != GameStatus::compare);
  setClickable(layout(), "btnSelectBet", isOwn && round_.status == GameStatus::bet);
  engine::setVisible(layout(), "btnCompare", isOwn && round_.status == GameStatus::prize);
  for (const char* const button : {"btnSmall", "btnLarge", "btnAdd", "btnMinus"})
    setClickable(layout(), button, isOwn && round_.status == GameStatus::compare);
  engine::setVisible(layout(), "imgAutoOn", isAuto_);
  widgets::setPicture(layout(), "btnSound", isSoundOn() ? "sc_sound_on.png" : "sc_sound_off.png");
  engine::setNumber(layout(), "textBetNum", round_.bottomBet());
  if (isFree) showGolds(round_.stake(), round_.shownGold());
  if (isFree && isAuto_) engine::once(*this, kAuto, kThinks, [this] { autoPlayCallback(); });
}

void HappySixMainScene::showGolds(std::int64_t prize, std::int64_t gold) {
  engine::setNumber(layout(), "textPrizeGoldNum", std::max<std::int64_t>(prize, 0));
  engine::setNumber(layout(), "textMyGoldNum", std::max<std::int64_t>(gold, 0));
}

// Moves both numbers in half a second. From a prize of 500 and gold of 1000 to 0 and 1500, the
// player sees 250 and 1250 after a quarter of a second. The part is capped at 1, so that a late
// frame ends on the exact numbers.
void HappySixMainScene::count(Golds from, Golds to, std::function<void()> ended) {
  constexpr double kSeconds = 0.5;
  round_.isShowing = true;
  playSound(kCounts, true);
  engine::every(*this, kCount, 0, [=, this, passed = 0.0](double seconds) mutable {
    passed += seconds;
    const double part = std::min(passed / kSeconds, 1.0);
    const auto between = [part](std::int64_t start, std::int64_t end) {
      return start + static_cast<std::int64_t>(static_cast<double>(end - start) * part);
    };
    showGolds(between(from.prize, to.prize), between(from.gold, to.gold));
    if (part < 1) return;
    // The timer's function holds ended, so a copy is taken before the timer is cancelled.
    // isShowing is cleared before the copy runs, as that may begin another show.
    const auto then = ended;
    engine::cancel(*this, kCount);
    stopSound(kCounts);
    playSound("cjdh_add_money_end.ogg");
    round_.isShowing = false;
    if (then) then();
    showState();
  });
}

// The table has two faces that are never shown together. Anyone who wants layerCards hidden with
// doubling off must do it after this call.
void HappySixMainScene::showCompare(bool on) {
  for (const char* const part : {"layerCompCards", "imgCompRule", "LayerCompOpe", "wordStake"})
    engine::setVisible(layout(), part, on);
  for (const char* const part :
       {"imgFiveCardsPrize", "imgSixCardsPrize", "imgJPNormal", "layerCards", "wordPrize"})
    engine::setVisible(layout(), part, !on);
}

void HappySixMainScene::refreshRecordCardsUI() {
  constexpr float kScale = 0.8f, kFirst = 70, kNext = 53.555557f;
  const engine::Node* const pattern = engine::find(layout(), "imgCardBg");
  engine::Node* const strip = engine::find(layout(), "layerCompCards");
  if (!pattern || !strip) return;
  for (const SixCardView& card : record_) card.remove();
  record_.clear();
  for (const mtSCCard& card : round_.record) {
    // The number of cards already placed gives the next position: 70 for the first, about 123.6
    // for the second. It must be read before the new view is added.
    const float x = kFirst + kNext * static_cast<float>(record_.size());
    const SixCardView& view = record_.emplace_back(*pattern, *strip, Vec2{x, strip->size().height / 2 - 2});
    view.node().setScale(kScale);
    view.setCardInfo(card);
    view.setFrontVisible(true);
  }
}

// He has bought or won some elsewhere. Who has named his gold may not have known of the prize that he has just
// collected.
void HappySixMainScene::updateUserInfo() {
  // Before the login has brought a bet there is no round whose gold could be set.
  if (!hasStarted() || round_.bottomBet() == 0) return;
  round_.setGold(ownGold());
  showState();
  if (round_.isCollecting) retry();
}
