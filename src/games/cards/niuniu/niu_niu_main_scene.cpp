/*
 * Runs the bull-poker table: it joins on the server, follows the phases of a deal, sends and books
 * the player's bets and plays the cards, the flying chips and the result. Messages feed the
 * betting round, and everySecond() asks that round whether the phase changes, stays or has lost
 * touch; changeState() then starts what the new phase shows. A bet is booked when the server has
 * answered it, not when it is sent. After a lost connection retry() asks to enter again, and the
 * answer restores bets that were missed. Timers are known by their keys, and some are checked to
 * learn what is still awaited.
 */
#include "games/cards/niuniu/niu_niu_main_scene.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/settings.h"
#include "engine/timers.h"
#include "games/cards/frame/game_toast.h"
#include "ui/base_scene.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kButton[] = "niu_btn.ogg", kNeverBet[] = "nn_no_history_bet", kWaitDots[] = "updateWaitDot",
               kAutoBet[] = "actionAutoBet", kAnswerIsDue[] = "sendNiuNiuRefresh";

// 0 to 3; −1 for any other widget.
int areaOf(const std::string& widget) {
  // "Panel_bet_pool_03" gives '3' - '1' = 2, while the bare prefix counts as no area. Digits above
  // 4 pass through here; touchArea() turns them away.
  constexpr std::string_view kAreas = "Panel_bet_pool_0";
  return widget.starts_with(kAreas) && widget.size() > kAreas.size() ? widget[kAreas.size()] - '1' : -1;
}

}  // namespace

std::shared_ptr<RunningScene> NiuNiuMainScene::createScene() {
  return BaseScene::create(engine::make<NiuNiuMainScene>());
}

NiuNiuMainScene::NiuNiuMainScene()
    : SideGameView({.row = sideGame(kBullPoker),
                    .screen = {.layout = "NiuNiuMain.csb", .stateCode = 7, .sheets = "brnnsprite"},
                    .music = "brnn_bg.ogg",
                    .retries = 10}),
      texts_(Util::parseConfigFile("message.conf")) {
  constexpr double kPatience = 3;
  hands_.won = [this](int area) { areas_.updateBetPanelFrame(area, true); };
  // Three seconds after construction the scene is left again if loading hasn't begun by then.
  engine::once(*this, "isEnterSuccess", kPatience, [this] { isEnterSuccess(); });
  // Subscribed here and not in listen(), which waits for start(), so a result that comes during
  // loading still reaches the player's gold.
  onPush<mtPtclNNResult_broadcast>([this](const auto& deal) { dealPtclCardAndResult(NiuDeal(deal)); });
}

void NiuNiuMainScene::excuTask(LoadingLayer& layer) {
  hasLoadingBegun_ = true;
  SideGameView::excuTask(layer);
}

// The player must not be left before an empty screen.
void NiuNiuMainScene::isEnterSuccess() {
  if (!hasLoadingBegun_) leave();
}

void NiuNiuMainScene::start() {
  if (engine::Timeline* const timeline = engine::Timeline::of(layout())) timeline->play(true);
  addButtons();
  // The handlers have to be in place before retry() below sends the request they answer.
  listen();
  areas_.initBetPanel();
  hands_.initNodeAnchorChild();
  engine::setText(layout(), "Text_other_online", getTipsString("online_num1"));
  widgets::setLine(layout(), "Text_user_nick", UserData::getInstance().nickname);
  widgets::setPicture(layout(), "Image_menu_music",
                      isSoundOn() ? "niuniu_music_1.png" : "niuniu_music_0.png");
  widgets::setPicture(layout(), "Image_play_state", "brnn_word_wait.png");
  updateUserInfo();
  engine::every(*this, kWaitDots, 0.8, [this](double) { updateWaitDot(); }, engine::kForEver, 0.1);
  retry();
  notices_.judgeUseOfficalNotice();
}

void NiuNiuMainScene::addButtons() {
  buttons({
      {"Image_btn_menu", kButton, [this] { openMenu(); }},
      {"Image_menu_close", kButton,
       [this] {
         engine::setVisible(layout(), "Image_btn_menu", true);
         engine::setVisible(layout(), "Node_menu", false);
       }},
      {"Image_menu_music", kButton, [this] { toggleMusic(); }},
      {"Image_menu_quit", kButton, [this] { askToQuit(); }},
      {"Image_card_type", kButton, [this] { dialogs_.initCardTypeUI(); }},
      {"Image_rule_help", kButton, [this] { dialogs_.initRuleUI(); }},
      {"Image_btn_last_result", kButton, [this] { dialogs_.initLastResultUI(); }},
      {"Image_charge", kButton, [] { SceneMgr::getInstance().popBaseViewBuy(); }},
      {"Image_btn_auto", kButton, [this] { toggleAutoBet(); }},
      {"Image_tips_cancel", kButton, [this] { quit_.close(); }},
      {"Image_tips_confirm", kButton,
       [this] {
         constexpr double kWaitsForAnswer = 3;
         quit_.close();
         request(mtPtclNNLeave_invoke{});
         // The player gets out even without an answer. A reply of OK leaves earlier, through the
         // handler in listen().
         engine::once(*this, "leave", kWaitsForAnswer, leave);
       }},
  });
}

// The server.

void NiuNiuMainScene::onHandle(const FishMsg& message) {
  // Once endPlay() has set this status, later messages must not start the table again.
  if (round_.status != PlayStatus::leave) SideGameView::onHandle(message);
}

void NiuNiuMainScene::listen() {
  onReply<mtPtclNNEnter_resp>([this](const auto& table) { dealNiuNiuRefresh(table); });
  onReply<mtPtclNNAddMoney_resp>([this](const auto& bet) { dealPtclAddMoney(bet); });
  onReply<mtPtclNNLeave_resp>(
      [this](const auto& reply) { reply.sResult == OK ? leave() : refuse(reply.sResult); });
  onPush<mtPtclNNMoney_broadcast>([this](const auto& money) { dealPtclBroadcast(money); });
}

void NiuNiuMainScene::retry() {
  constexpr double kPatience = 20;  // longer than a connection without a word stands
  // The callback is empty on purpose: the timer serves as a flag, and isScheduled() tells others
  // whether an answer is still awaited.
  engine::once(*this, kAnswerIsDue, kPatience, [] {});
  // Lets dealNiuNiuRefresh() tell the answer to a repeated request from the first one.
  isRetrying_ = hasStarted();
  round_.connectionLost();
  SceneMgr::getInstance().send(mtPtclNNEnter_invoke{});
}

void NiuNiuMainScene::dealNiuNiuRefresh(const mtPtclNNEnter_resp& table) {
  engine::cancel(*this, kAnswerIsDue);
  if (table.sResult != OK) return endPlay(table.sResult);
  showOnline(table.iPlayerCnt);
  // Read and cleared in one step, so the mark holds for this answer alone.
  const bool isRetry = std::exchange(isRetrying_, false);
  const bool showsTotals = round_.status == PlayStatus::bet || round_.status == PlayStatus::wait;
  if (isRetry && showsTotals) std::ranges::copy(table.iMoneys, round_.totals.begin());
  if (isLate_) round_.toldHowLong(table);
  // Just the first answer sets up the table. Later ones bring back the player's own bets and leave
  // history, limit and phase as they are.
  if (std::exchange(hasJoined_, true)) return restoreOwnBets(table);
  // Has to come before showLateDeal(), which takes the latest entry to choose its cards.
  history_.syncSeverHistory(table.pcWinHistory, table.sWinHistoryCnt);
  tableLimit_ = table.iMoneyMaxPerTable;
  const bool showsBets = round_.join(table);
  showCountdown();
  for (int area = 0; area < kNiuAreas; ++area)
    areas_.showOwn(area, round_.ownBets()[static_cast<std::size_t>(area)]);
  showsBets ? chipInActionAtTimer() : showLateDeal(table);
}

// The answers to some may have been lost with the connection, and others wait for the new one.
void NiuNiuMainScene::restoreOwnBets(const mtPtclNNEnter_resp& table) {
  if (round_.status != PlayStatus::bet && round_.status != PlayStatus::stop) return;
  for (int area = 0; area < kNiuAreas; ++area) {
    // Only the difference is booked: if the server knows 500 on an area and 300 are booked here,
    // 200 are added. Negative amounts count as zero.
    const int missing = std::max(table.iMyMoneys[area], 0) - round_.ownBets()[static_cast<std::size_t>(area)];
    if (missing > 0) book(area, missing);
  }
  // A timer still running will place the repeated bets itself; otherwise its moment may have
  // passed while there was no connection.
  if (!engine::isScheduled(*this, kAutoBet)) actionAutoBet();
}

void NiuNiuMainScene::dealPtclBroadcast(const mtPtclNNMoney_broadcast& money) {
  answered();
  // Any word from the table shows that it goes on, so everySecond() starts again with its full
  // patience.
  isRetrying_ = isLate_ = false;
  showOnline(money.iPlayerCnt);
  if (hasJoined_) return round_.moneyCame(money);
  // The player's bets are still unknown. If the table goes on for long without an answer, that is lost.
  round_.waitAnew();
  if (!engine::isScheduled(*this, kAnswerIsDue)) retry();
}

// Who has just come, perhaps back to his bets, isn't shown the deal.
void NiuNiuMainScene::dealPtclCardAndResult(const NiuDeal& deal) {
  isLate_ = false;
  // While waiting to join, the player's gold is brought up to date, but no cards are played.
  if (round_.status == PlayStatus::wait) return setGold(deal.gold);
  // Booked now but not yet shown, or the figure would give away the result before the cards do.
  // showUnseen() follows in initCurResult() and again in showBetting(), should the next deal begin
  // first.
  bookUnseen(deal.gold);
  round_.cardsCame(deal);
}

void NiuNiuMainScene::showOnline(int players) {
  const std::string text = getTipsString("online_num");
  // The text comes from a configuration file and serves as a format, so it is used only if it has
  // a place for the number.
  if (text.find("%d") != std::string::npos)
    engine::setText(layout(), "Text_other_online", formatText(text, players));
}

// A hand can lose fivefold, so the server sets five times the bet aside.
void NiuNiuMainScene::dealPtclAddMoney(const mtPtclNNAddMoney_resp& bet) {
  constexpr int kSetAside = 5, kManyChips = 500'000;
  // Any answer ends the wait, a refusal too, so the sign of a slow line doesn't appear.
  engine::cancel(*this, "net_slow_node");
  engine::settings::setBool(kNeverBet, false);
  if (bet.sResult != OK) {
    // A refusal that comes after betting has closed is passed over in silence.
    if (!round_.takesBets()) return;
    if (bet.sResult == FAIL_WINLOSE_LIMIT) return endPlay(bet.sResult);
    if (bet.sResult == FAIL_GOLD_NOT_ENOUGH) {
      // Switched off, or the same bets would be tried again in the next deal and refused again.
      round_.switchAutoBet(false);
      showAutoBet();
      return initTipsUI("yazhu_failed_11", getTipsString("yazhu_failed_11"));
    }
    return refuse(bet.sResult);
  }
  // The area comes from the server and is used as an index below, so one out of range only
  // refreshes the display.
  if (bet.ucPos >= kNiuAreas) return updateUserInfo();
  playSound("niu_fly_icon_singer.ogg");
  areas_.actionChipIn(BetAreas::kPlayer, bet.iGold < kManyChips, bet.ucPos);
  // The answer names the amount set aside: 1000 there is a bet of 200, and that is what the player
  // sees booked and taken from his gold.
  book(bet.ucPos, bet.iGold / kSetAside);
}

// Keeps three things in step: the round's own bets, the figure on the area and the player's gold.
// Both a fresh answer and restored bets pass through here.
void NiuNiuMainScene::book(int area, std::int32_t amount) {
  const auto at = static_cast<std::size_t>(area);
  round_.book(at, amount);
  areas_.showOwn(area, round_.ownBets()[at]);
  // A negative amount must not raise the gold.
  setGold(ownGold() - std::max(amount, 0));
}

// There is no seat for the player, or he has won or lost all that he may today.
void NiuNiuMainScene::endPlay(int result) {
  // Set before anything else, since onHandle() drops messages from here on.
  round_.enter(PlayStatus::leave);
  if (result == FAIL_WINLOSE_LIMIT) return turnAway(result);
  SceneMgr::getInstance().sendAway(whyRefused(result).text, result);
}

void NiuNiuMainScene::refuse(int result) {
  const Refusal refusal = whyRefused(result);
  initTipsUI(refusal.key, refusal.text);
}

NiuNiuMainScene::Refusal NiuNiuMainScene::whyRefused(int result) const {
  constexpr std::pair<Result, const char*> kOwn[] = {{FAIL_NN_NOT_AT_ROOM, "not_in_room"},
                                                     {FAIL_NN_ADD_MONEY_TOO_MUCH, "yazhu_failed_10"},
                                                     {FAIL_NN_ADD_MONEY, "yazhu_failed_11"},
                                                     {FAIL_ROOM_FULL, "get_room_info_error"}};
  // The limit is handed to each of these texts; one without a place for a number simply doesn't
  // use it.
  for (const auto& [own, key] : kOwn)
    if (own == result) return {key, formatText(getTipsString(key), tableLimit_)};
  // A protocol failure is reported as a system failure. The key is built without the sign, so -7
  // and 7 would both end in "_7".
  const int known = result == FAIL_PROTOCOL ? FAIL_SYSTEM : result;
  return {"E_RESULT_FAIL_" + std::to_string(std::abs(known)), texts::failure(known)};
}

void NiuNiuMainScene::giveUp() {
  // Only in these phases is a stake still open, and the player is then told so in a text of its
  // own.
  const bool hasBet =
      round_.ownPhaseBet() > 0 && (round_.status == PlayStatus::bet || round_.status == PlayStatus::stop);
  SideGameView::giveUp(getTipsString(hasBet ? "net_error_bet" : "net_error"));
}

// The course.

void NiuNiuMainScene::everySecond() {
  // Nobody can hear the server until there is a new connection, for which there is a patience of its own. The old
  // one may have died in the background, which shows only when the table hasn't answered for long.
  if (isReconnecting() || SceneMgr::getInstance().isKept(mtPtclNNEnter_invoke::kId) ||
      engine::isScheduled(*this, kAnswerIsDue))
    round_.waitAnew();
  // The round counts on by one second and says what follows from it. The countdown is redrawn in
  // each case except when hope is given up.
  switch (round_.tick()) {
    case BettingRound::Tick::changes:
      changeState();
      break;
    case BettingRound::Tick::lost:
      // The first loss marks the table as late and asks the server; a second one, with no
      // broadcast in between to clear the mark, ends the attempt. Who has never joined isn't given
      // that second chance.
      if (!hasJoined_ || std::exchange(isLate_, true)) return stopHoping();
      askWhetherItGoesOn();
      break;
    case BettingRound::Tick::stays:
      if (round_.status == PlayStatus::bet) chipInActionAtTimer();
      break;
  }
  showCountdown();
}

// Its word may only be late, on a phone's line by seconds.
void NiuNiuMainScene::askWhetherItGoesOn() {
  constexpr double kPatience = 8;
  retry();
  // Has to follow retry(), which sets its own twenty seconds under the same key; here eight are
  // enough.
  engine::once(*this, kAnswerIsDue, kPatience, [] {});
}

void NiuNiuMainScene::showCountdown() {
  if (hasJoined_) engine::setNumber(layout(), "nn_clock/AtlasLabel_Timer", round_.countdown);
}

void NiuNiuMainScene::changeState() {
  constexpr int kFaint = 90;
  constexpr std::pair<PlayStatus, const char*> kWords[] = {{PlayStatus::bet, "brnn_word_paytime.png"},
                                                           {PlayStatus::deal, "brnn_word_cardtime.png"},
                                                           {PlayStatus::result, "brnn_word_result.png"}};
  // A phase without a word of its own, such as stop, keeps the picture of the one before.
  for (const auto& [status, word] : kWords)
    if (status == round_.status) widgets::setPicture(layout(), "Image_play_state", word);
  if (engine::Node* const word = engine::find(layout(), "Image_play_state"))
    word->setOpacity(round_.status == PlayStatus::stop ? kFaint : 255);  // it still asks for bets
  switch (round_.status) {
    case PlayStatus::bet:
      return showBetting();
    case PlayStatus::stop:
      actionBetStartEnd(false);
      showAutoBet();
      return updateUserInfo();
    case PlayStatus::deal:
      return showDeal();
    case PlayStatus::result:
      return showResult();
    default:
      return;
  }
}

void NiuNiuMainScene::showBetting() {
  constexpr double kThinks = 3;
  // Called at once, not left to the timer, so the waiting sign is gone when betting opens.
  updateWaitDot();
  // Areas and cards are cleared of the last deal before the banner calls for new bets.
  areas_.initBetPanel();
  hands_.initNodeAnchorChild();
  actionBetStartEnd(true);
  showUnseen();
  // The key matters: restoreOwnBets() looks for it, so that bets are not repeated twice.
  engine::once(*this, kAutoBet, kThinks, [this] { actionAutoBet(); });
}

void NiuNiuMainScene::showDeal() {
  for (int area = 0; area < kNiuAreas; ++area)  // some bets came too late to be told of
    areas_.showTotal(area, round_.deal.tableBets[static_cast<std::size_t>(area)], false);
  // Recorded now but not yet visible: history_.show() follows with the result, so the grid of last
  // deals doesn't reveal the outcome while the cards are still being dealt.
  history_.record(patternOf(round_.deal.rates));
  hands_.updateAllCard(round_.deal);
  hands_.actionShuffleCard();
}

// The player comes in the middle of a deal: the last one's result lies on the table.
void NiuNiuMainScene::showLateDeal(const mtPtclNNEnter_resp& table) {
  // The history knows who won but not the cards. With an entry of 101, the hands laid out are a
  // stock deal in which areas 1 and 3 win.
  const NiuExample& example = exampleOf(history_.entry(0));
  NiuDeal deal;
  deal.hands = example.hands;
  std::ranges::copy(example.types, deal.types.begin());
  std::ranges::copy(table.iMyMoneys, deal.bets.begin());
  for (int area = 0; area < kNiuAreas; ++area) areas_.showLatePile(area);
  hands_.updateAllCard(deal);
  hands_.showAll();
}

void NiuNiuMainScene::chipInActionAtTimer() {
  constexpr int kFirstShown = 19, kRests = 16;  // one time in so many nobody seems to bet
  // Totals grow from 19 seconds left down to 1; outside that range nothing moves.
  if (round_.countdown < 1 || round_.countdown > kFirstShown) return;
  const float fraction = round_.revealFraction();
  for (int area = 0; area < kNiuAreas; ++area) {
    const auto at = static_cast<std::size_t>(area);
    // An area may pause for a second, but not one the player has bet on, and not once the fraction
    // has reached 1, so the last step isn't skipped by chance.
    const bool rests = round_.ownBets()[at] == 0 && fraction < 1 && random_.below(kRests) == 0;
    if (round_.totals[at] > 0 && !rests) areas_.showTotal(area, round_.shownTotal(at, fraction), true);
  }
}

void NiuNiuMainScene::actionBetStartEnd(bool start) {
  engine::Node* const banner = engine::find(layout(), "Image_bet_start_stop");
  playSound("niu_tips_move.ogg");
  if (start) playSound("start_bet_0.ogg");
  playSound(start ? "start_bet.ogg" : "stop_bet.ogg");
  // The guide appears until the player's first bet has been answered; a missing setting counts as
  // never having bet.
  engine::setVisible(layout(), "Node_guide", start && engine::settings::getBool(kNeverBet, true));
  if (!banner) return;
  engine::setVisible(banner, "Image_start_icon", start);
  engine::setVisible(banner, "Image_stop_icon", !start);
  banner->setZ(10);
  // A banner still on its way from the last call is stopped before it starts again from the left
  // edge.
  banner->stopActions();
  banner->setPosition(0, 300);
  banner->setVisible(true);
  // It overshoots to 583, settles at 568, rests and leaves on the right, 1.3 seconds in all.
  banner->run(act::sequence({act::moveTo(0.3, {583, 300}), act::moveTo(0.1, {568, 300}), act::wait(0.6),
                             act::moveTo(0.3, {1136, 300}), act::hide(),
                             act::call([this] { playSound("niu_tips_move.ogg"); })}));
}

// Three dots, until the player can take part.
void NiuNiuMainScene::updateWaitDot() {
  engine::Node* const waiting = engine::find(layout(), "Image_wait_next");
  if (!round_.isFirstPending) {
    // The sign cancels its own timer; calls from showBetting() end here as well.
    engine::cancel(*this, kWaitDots);
    if (waiting) waiting->setVisible(false);
    return;
  }
  if (!waiting) return;
  waiting->setZ(3);
  waiting->setVisible(true);
  for (int dot = 1; dot <= 3; ++dot)
    engine::setVisible(waiting, formatText("brnn_wait_next_tip_%d", dot), waitDots_ >= dot);
  // Runs through 0, 1, 2, 3 and back, so a moment without dots precedes the first.
  waitDots_ = (waitDots_ + 1) % 4;
}

// The end of a deal.

void NiuNiuMainScene::showResult() {
  // Longer than the last step of actionGameEndOfGold(), which starts after 2 seconds, so the board
  // doesn't cover the chips at once.
  constexpr double kChipsFly = 3.5;
  hands_.stop();
  actionGameEndOfGold();
  engine::once(*this, "initCurResult", kChipsFly, [this] { initCurResult(); });
}

// First the players pay what exceeds their bets, then the banker takes, then he pays.
void NiuNiuMainScene::actionGameEndOfGold() {
  constexpr int kManyChips = 100'000, kMostChips = 100;
  constexpr std::int64_t kSmallestChip = 200;
  const NiuDeal& deal = round_.deal;
  std::int64_t beyond = 0;
  // Visits the areas that won or those that lost; a rate of zero belongs to neither. It reads the
  // deal through this object, because copies of it run in timers after the method has returned.
  const auto forEach = [this](bool isWon, auto f) {
    for (int area = 0; area < kNiuAreas; ++area) {
      const std::int32_t rate = round_.deal.rates[static_cast<std::size_t>(area)];
      if (isWon ? rate > 0 : rate < 0)
        f(area, std::int64_t{rate}, std::int64_t{round_.deal.bets[static_cast<std::size_t>(area)]});
    }
  };
  forEach(false, [&](int area, std::int64_t rate, std::int64_t bet) {
    beyond += deal.beyondStake(static_cast<std::size_t>(area));
    // One stake lies on the area already, so a rate of -3 sends two more throws of chips. Without
    // a bet there are none, and the cap keeps a high rate from flooding the table.
    for (std::int64_t i = std::min<std::int64_t>(-rate - 1, kMostChips); i > 0 && bet > 0; --i)
      areas_.actionChipIn(BetAreas::kPlayer, bet < kManyChips, area);
  });
  holdBack(beyond);
  updateUserInfo();
  const auto step = [this](const char* key, double seconds, auto f) { engine::once(*this, key, seconds, f); };
  step("banker takes", 0.5, [this, forEach] {
    forEach(false, [this](int area, auto, auto) { areas_.actionRollBackMoney(BetAreas::kBanker, area); });
  });
  step("banker pays", 1.3, [this, forEach] {
    forEach(true,
            [this](int area, auto, auto) { areas_.actionBankerRollBackGold(area, areas_.chips(area)); });
  });
  step("players take", 2.0, [this, forEach] {
    forEach(true, [this](int area, std::int64_t rate, std::int64_t bet) {
      // One chip for each 200 won: a bet of 1000 at rate 2 sends 10. The product is formed in 64
      // bits.
      if (bet > 0) areas_.actionMoneyToMe(area, rate * bet / kSmallestChip);
      areas_.actionRollBackMoney(BetAreas::kOthers, area);
    });
  });
}

void NiuNiuMainScene::initCurResult() {
  const NiuDeal& deal = round_.deal;
  const std::int64_t net = deal.net();
  std::int64_t bet = 0;
  for (const std::int32_t each : deal.bets) bet += each;
  // The deal enters the visible history before the board opens, so the grid is right when
  // closeResult() redraws it.
  history_.show();
  playSound(net > 0 ? "niu_win.ogg" : net < 0 ? "niu_lose.ogg" : "niu_ping.ogg");
  showUnseen();
  dialogs_.initCurResult(deal, bet, round_.countdown);
}

// Bets.

void NiuNiuMainScene::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  const int area = areaOf(sender.name());
  // Widgets that are no area go on to the base class, after a chip has been picked on release. An
  // area bets as soon as it is touched, and other events merely take its frame away.
  if (area < 0) {
    if (event == engine::kBegan && round_.takesBets() && sender.name().starts_with("Panel_btn_wager_"))
      engine::setVisible(layout(), "Node_guide", false);
    if (const int chip = event == engine::kEnded ? chips_.chipOf(sender.name()) : 0) {
      round_.pick(chip, ownGold());
      chips_.update();
    }
    return SideGameView::onTouch(sender, event);
  }
  if (event == engine::kBegan)
    touchArea(area);
  else
    areas_.updateBetPanelFrame(area, false);
}

void NiuNiuMainScene::touchArea(int area) {
  if (!round_.takesBets() || area >= kNiuAreas) return;
  // Without a chip the player can pay for, he gets the text for a failed bet and nothing is sent.
  if (round_.activeChip() == 0) return refuse(FAIL_NN_ADD_MONEY);
  // A bet by hand ends automatic betting; otherwise the next deal would repeat bets he no longer
  // follows.
  if (round_.isAutoBet()) toggleAutoBet();
  engine::setVisible(layout(), "Node_guide", false);
  areas_.updateBetPanelFrame(area, true);
  onPen(area, round_.activeChip());
}

void NiuNiuMainScene::onPen(int area, int amount) {
  constexpr double kSlow = 3;
  // Nothing is sent or booked here; the next broadcast of the table's money is awaited first.
  if (!mayBet()) return waitFor(mtPtclNNMoney_broadcast::kId);
  SceneMgr::getInstance().send(mtPtclNNAddMoney_invoke{amount, static_cast<std::uint8_t>(area)});
  // The wait runs from the earliest unanswered bet; quick further touches must not keep pushing it
  // back.
  if (engine::isScheduled(*this, "net_slow_node")) return;
  engine::once(*this, "net_slow_node", kSlow, [this] {
    effects::addPicture(*layout(), {930, 600}, "weak_net_icon.png")
        ->run(act::sequence({act::blink(1, 4), act::wait(1), act::removeSelf()}));
  });
}

void NiuNiuMainScene::actionAutoBet() {
  if (!mayBet()) return;  // the new connection will ask again
  // Taken only after the check above, so the amounts are not fetched when they can't be sent.
  const BettingRound::Amounts again = round_.takeAutoBets();
  for (int area = 0; area < kNiuAreas; ++area)
    if (const int amount = again[static_cast<std::size_t>(area)]; amount > 0) onPen(area, amount);
}

void NiuNiuMainScene::toggleAutoBet() {
  constexpr char kHint[] = "Image_no_bet_tips_clone";
  constexpr double kFades = 4;
  // If the round doesn't accept the switch, the hint below appears in place of the mark.
  if (round_.switchAutoBet(!round_.isAutoBet())) return showAutoBet();
  engine::Node* const hint = engine::find(layout(), "Image_no_bet_tips");
  // One hint at a time: the copy is found by its name until it has faded and removed itself, while
  // the original stays for the next use.
  if (!hint || layout()->child(kHint)) return;
  const auto shown = hint->clone();
  shown->setName(kHint);
  shown->setVisible(true);
  shown->run(act::sequence(
      {act::together({act::fadeOut(kFades), act::moveBy(kFades, {0, 20})}), act::removeSelf()}));
  layout()->add(shown, 11);
}

void NiuNiuMainScene::showAutoBet() {
  engine::setVisible(layout(), "Image_btn_auto/Image_sel", round_.isAutoBet());
}

void NiuNiuMainScene::updateUserInfo() {
  // Gold can change before the layout exists, as results are heard from the constructor on.
  if (!layout()) return;
  // The player sees the gold the table has shown so far, never below zero, while the betting
  // limits go by what he really owns. The two differ while a result is still unseen.
  engine::setNumber(layout(), "AtlasLabel_gold", std::max<std::int64_t>(seenGold(), 0));
  round_.updateCurAndMaxBet(ownGold());
  chips_.update();
}

// The menu, and the way out.

void NiuNiuMainScene::openMenu() {
  constexpr const char* kItems[] = {"Image_menu_close", "Image_menu_music", "Image_card_type",
                                    "Image_rule_help", "Image_menu_quit"};
  engine::Node* const menu = engine::find(layout(), "Node_menu");
  if (!menu) return;
  menu->setVisible(true);
  engine::setVisible(layout(), "Image_btn_menu", false);
  float place = 0;
  // The order of the names is the order on screen: the fourth item slides 195 down in 0.9 seconds.
  // A missing item still takes up its place.
  for (const char* const name : kItems) {
    if (engine::Node* const item = menu->find(name)) {
      item->setPosition(0, 0);
      item->run(act::elasticOut(act::moveTo(0.3 * place, {0, -65 * place})));
    }
    ++place;
  }
}

void NiuNiuMainScene::toggleMusic() {
  switchSound(!isSoundOn());
  widgets::setPicture(layout(), "Image_menu_music",
                      isSoundOn() ? "niuniu_music_1.png" : "niuniu_music_0.png");
}

void NiuNiuMainScene::askToQuit() {
  // The handler of the cancel button closes this dialog; the confirm button closes it too and then
  // asks the server to let the player go.
  if (engine::Node* const dialog = quit_.open("NiuNiuExit.csb"))
    engine::setText(dialog, "Image_tips_main/Text_info", getTipsString("quit_game"));
}

// What a deal has brought is booked already, whether the table has shown it or not; now it is built anew.
void NiuNiuMainScene::updateLastGold() {
  if (hasStarted()) SceneMgr::getInstance().UISwitchTo(kBullPoker);
}

std::string NiuNiuMainScene::getTipsString(const std::string& key) const {
  return Util::converString(texts_.find(key).text());
}

void NiuNiuMainScene::initTipsUI(const std::string& key, const std::string& text) {
  game_toast::show(*this, key, text, "nn_sudoku_bg_3.png");
}
