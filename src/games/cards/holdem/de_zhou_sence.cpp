/*
 * Plays the hold'em table against its server. The login reply rebuilds the table in whatever phase
 * it is; after that the pushes change the seats in round_, and convertGameState opens the menus,
 * starts the clocks and deals the cards that belong to the new phase. What the player presses, or
 * his clock running out, becomes a request, and the server's answer closes the menu. Raises and
 * results that arrive while cards are being dealt wait in a queue. The gold won or lost is booked
 * at once but shown only after the chips have moved.
 */
#include "games/cards/holdem/de_zhou_sence.h"

#include <algorithm>
#include <cstring>
#include <utility>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "games/cards/holdem/table_places.h"
#include "net/transport/fish_msg.h"
#include "net/transport/msg_queue.h"
#include "ui/base_scene.h"
#include "ui/kit/effects.h"

using engine::Vec2;
using table_places::at;
using table_places::turnOf;

namespace {

constexpr int kOwn = HoldemRound::kOwn, kSeats = HoldemRound::kSeats, kBanker = HoldemRound::kBanker;
constexpr int kBetweenRounds = 4;  // a phase of the server
constexpr char kButton[] = "btn_click.ogg", kLeaving[] = "scheduleLeave";

std::shared_ptr<engine::Text> addText(engine::Node& bar, float x, const std::string& words) {
  constexpr float kFont = 20, kMiddle = 21;
  auto text = engine::make<engine::Text>(words, kFont);
  text->setBold();
  text->setAnchor(0, 0.5f);
  text->setPosition(x, kMiddle);
  bar.add(text);
  return text;
}

}  // namespace

std::shared_ptr<RunningScene> DeZhouSence::createScene() {
  return BaseScene::create(engine::make<DeZhouSence>());
}

DeZhouSence::DeZhouSence()
    : SideGameView({.row = sideGame(kHoldem),
                    .screen = {.stateCode = 9, .sheets = "dzpksprite", .skeletons = {"caijin.ExportJson"}},
                    .music = "lob_bg.ogg",
                    .retries = 5,
                    .outdated = Outdated::messages}) {
  people_.timeOut = [this](bool own) { clockTimeOut(own); };
}

// The nodes are made first, because the later steps work on them, and the handlers are in place
// before retry() sends the login.
void DeZhouSence::start() {
  initData();
  addButtons();
  listen();
  retry();
  notices_.judgeUseOfficalNotice();
}

void DeZhouSence::initData() {
  // From back to front: desk, notices, information bar, cards, and above them the chart of card
  // types.
  constexpr int kTable = 2, kNotices = 3, kBar = 4, kCards = 5, kAbove = 10;
  engine::Node& table = *layout();
  effects::addPicture(table, {568, 320}, "dz_desk_bg.jpg")->setZ(kTable);
  const auto bar = effects::addPicture(table, {568, 25}, "dz_info_bg.png");
  bar->setZ(kBar);
  effects::addPicture(*bar, {32, 21}, "dz_icon_user.png");
  effects::addPicture(*bar, {350, 21}, "dz_wager.png");
  effects::addPicture(*bar, {680, 21}, "dz_bet_label.png");
  const auto name = addText(*bar, 68, "");
  // The name begins at 68 and has 250 to fill, so it ends at 318, short of the wager icon placed
  // at 350.
  name->setBox({250, 0});
  widgets::setLine(*name, UserData::getInstance().nickname);
  gold_ = addText(*bar, 400, std::to_string(ownGold()));
  gold_->setName("gold");
  bet_ = addText(*bar, 748, "0");
  bet_->setName("bet");
  menu_.create(table, [this](int button) { gameMenuCallback(button); });
  table.add(cards_.layer(), kCards);
  cards_.createCardSprite();
  const auto chart = effects::addPicture(table, {0, 640}, "dz_card_type_small.png");
  chart->setAnchor(0, 1);
  chart->setZ(kAbove);
  const auto notice = effects::addPicture(table, {586, 450}, "nine_broadcast_bg-2.png");
  notice->setName("Image_broad");
  notice->setNineSlice(true);
  notice->setSize({660, 40});
  notice->setVisible(false);
  notice->setZ(kNotices);  // they run on and on, and the banker's hand lies there
  corner_.initUiMenu(table, [this](int button) { menuCallback(button); });
  people_.createManSprite(layout()->shared_from_this());
  bubbles_ = std::make_unique<TableBubbles>(table);
}

void DeZhouSence::addButtons() {
  // Both pop-ups are closed before the action runs, so an action may open a new one. An empty
  // action only closes them.
  const auto closesAnd = [this](std::function<void()> f) {
    return [this, f = std::move(f)] {
      popUp_.close();
      details_.close();
      if (f) f();
    };
  };
  buttons({
      {"Image_tips_confirm", kButton, closesAnd([] {
         SceneMgr::getInstance().send(E_CMD_DZ_DESK_LEAVE);
         leave();
       })},
      {"Image_tips_cancel", kButton, closesAnd({})},
      {"DZ_SystemError", kButton, closesAnd([this] {
         // He leaves now, so the timer that convertGameState started for GAME_STATE_LEAVE must not
         // lead him out a second time.
         engine::cancel(*this, kLeaving);
         leave();
       })},
      {"DZ_RES_Continue", kButton, closesAnd([this] { sendReadyPtcl(); })},
      {"DZ_RES_SwitchDesk", kButton, closesAnd([this] { changeDesk(); })},
      {"Image_rule_close", kButton, closesAnd({})},
      {"Image_cardType_close", kButton, closesAnd({})},
      {"Image_OnlyOne_confirm", kButton, closesAnd({})},
      {"Image_NoOperation_confirm", kButton, closesAnd(leave)},
      {"chat_click_bg", kButton, [this] { phrases_.close(); }, kStill},
  });
  for (int phrase = 1; phrase <= 5; ++phrase)
    buttons({{formatText("Panel_list_%d", phrase), kButton, [this, phrase] { say(phrase); }, kStill}});
}

// The server.

void DeZhouSence::listen() {
  onReply<mtDzCRReady>([this](const auto& reply) {
    // Tested before isDone, which would only show an error, while this result ends the game for
    // the player.
    if (reply.sResult == FAIL_WINLOSE_LIMIT) return processUserWinlossOutOfRange();
    if (isDone(reply.sResult)) return menu_.hide();
    // Remembered so that the next GAME_STATE_READY offers the menu instead of sending the same
    // request again by itself.
    ready_ = Ready::refused;
  });
  onReply<mtDzCRWager>([this](const auto& reply) {
    if (isDone(reply.sResult)) menu_.hide();
  });
  onReply<mtDzCRAddWager>([this](const auto& reply) {
    if (!isDone(reply.sResult)) return;
    menu_.hide();
    if (reply.ucMultiple == 0) playSound("foldpai.ogg");
  });
  onReply<mtDzCRLogin>([this](const auto& table) { dealPtclLoginResp(table); });
  onReply<mtDzCRLeave>([this](const auto& reply) { dealPtclLeaveResp(reply.sResult); });
  onPush<mtDzSIReady>([this](const auto& ready) { dealPtclReadyBroadcast(ready); });
  onPush<mtDzSIWager>([this](const auto& wager) { dealPtclWagerBroadcast(wager); });
  // The push is copied into the closure, since it may run long after this handler has returned.
  onPush<mtDzSIAddWager>(
      [this](const auto& added) { whenDealt([=, this] { dealPtclAddWagerBroadcast(added); }); });
  onPush<mtDzSIUserAdd>([this](const auto& added) { dealPtclUserEnterBroadcast(added); });
  onPush<mtDzSIRemove>([this](const auto& removed) { dealPtclUserExitBroadcast(removed); });
  onPush<mtDzSIResult>([this](const auto& result) {
    // The server's arrays are ordered by its own seat numbers, hence the conversion. The gold is
    // booked here, before the queue, so the purse is right even if the result is never shown
    // because the table is reset first.
    const DezhouUserInfo& own = result.kNewGameUserInfo[round_.cvtSeatIdCli2Ser(kOwn)];
    if (own.uiIsExist) bookUnseen(own.uiUserGold);
    whenDealt([=, this] { dealPtclGameEndBroadcast(result); });
  });
  onPush<mtDzSIVoice>([this](const auto& voice) { dealPtclVoiceBroadcast(voice); });
}

// After leaving has begun, and before the layout is there, nothing is handled. While the state is
// GAME_STATE_LOADING only the login reply gets through: other messages would speak of seats that
// aren't filled yet. Those dropped don't count as an answer either.
void DeZhouSence::onHandle(const FishMsg& message) {
  if (round_.state == GAME_STATE_LEAVE || !hasStarted()) return;
  if (isFromServer(message)) {
    const Message arrived = message.network.message();
    const bool isLogin = arrived.id() == keyOf<mtDzCRLogin>().going(MessageKey::kReply).id &&
                         commandOf(arrived) == E_CMD_DZ_DESK_LOGIN;
    if (round_.state == GAME_STATE_LOADING && !isLogin) return;
    answered();
  }
  SideGameView::onHandle(message);
}

void DeZhouSence::retry() {
  if (round_.state != GAME_STATE_LEAVE) request(E_CMD_DZ_DESK_LOGIN);
}

// Instead of going straight to the hall the player gets a warning and a few seconds to read it.
void DeZhouSence::giveUp() {
  if (round_.state != GAME_STATE_LEAVE) leaveSoon("TIPS_NET_ERROR");
}

// One request for each state: the first call notes the state and returns true, further calls
// return false until the state changes or resetData sets askedIn_ to -1. So a press followed by
// the clock running out doesn't send two choices.
bool DeZhouSence::mayAsk() {
  return std::exchange(askedIn_, round_.state) != round_.state;
}

void DeZhouSence::sendReadyPtcl() {
  if (!mayAsk()) return;
  ready_ = Ready::said;
  request(E_CMD_DZ_DESK_READY);
}

void DeZhouSence::sendWagerPtcl(std::uint32_t gold) {
  if (mayAsk()) request(mtDzCIWager{.uiWagerGold = gold});
}

void DeZhouSence::sendAddWagerPtcl(int multiple) {
  if (mayAsk()) request(mtDzCIAddWager{.ucMultiple = static_cast<std::uint8_t>(multiple)});
}

// The server and the table may have lost each other: then it is asked how it stands, as after a lost connection.
bool DeZhouSence::isDone(int result) {
  constexpr Result kLost[] = {FAIL_USER_NOT_RECORD, FAIL_DZ_STATE, FAIL_DZ_CI_LIMIT};
  if (result == OK) return true;
  // A lost table goes the way of a lost connection. Other failures are shown to the player, and
  // the caller stops in both cases.
  std::ranges::count(kLost, result) > 0 ? static_cast<void>(onLinkError()) : popSystemError(result);
  return false;
}

// Serves the first login, a reconnection and a change of desk alike, so whatever is left of an
// earlier round is cleared first.
void DeZhouSence::dealPtclLoginResp(const mtDzCRLogin& table) {
  resetData();
  round_.state = GAME_STATE_LOADING;
  isChangingDesk_ = false;
  if (table.sResult == FAIL_WINLOSE_LIMIT) return processUserWinlossOutOfRange();
  if (table.sResult != OK || !round_.setUserSeatInfo(table.kDezhouSeatInfo, UserData::getInstance().userId)) {
    // Set directly, not by convertGameState, so no timer starts and the player leaves by the
    // button of the dialog. If the result is OK but the seats couldn't be taken over,
    // popSystemError keeps the layout's own words.
    round_.state = GAME_STATE_LEAVE;
    stopTrying();
    return popSystemError(table.sResult);
  }
  std::ranges::copy(table.kBaseCardInfo, round_.baseCards);
  std::ranges::copy(table.kSelfCardInfo, round_.ownCards);
  if (table.ucCurGameStase >= kBetweenRounds) {
    // Otherwise goldBesideTable would take the stakes off a second time: a wager of 1000 that
    // wasn't raised would hide 2000 of his gold.
    round_.own().wager = 0;           // it is paid already
    round_.own().isAudience = false;  // who has looked on is asked again, too
  }
  setGold(round_.own().gold);
  people_.showFigure(kBanker, true);
  for (int i = 0; i < kSeats; ++i) people_.showFigure(i, seat(i).exists);
  people_.setClock(table.ucClockTotalTime, table.ucClockLeftTime);
  people_.setClockStartAuto();  // when it has run out the server decides, not this table
  // All clocks have been started together; those of seats with nothing to decide are stopped
  // again.
  for (int i = 0; i < kSeats; ++i)
    if (!seat(i).hasToDecide) people_.setClockStop(i);
  dealPtclLoginResp_processCurState(table);
}

void DeZhouSence::dealPtclLoginResp_processCurState(const mtDzCRLogin& table) {
  constexpr int kLongPause = 10;
  const bool mayDecide = round_.own().hasToDecide;
  const int phase = table.ucCurGameStase;
  // Phase 0 is the wager and phases 1 to 3 are the rounds of raising. Phase 2 gives
  // GAME_STATE_ADDWAGER_1 + 1, so the three raising states must follow one another in the enum.
  if (phase < kBetweenRounds) {
    ready_ = Ready::unsaid;
    round_.state = phase == 0 ? GAME_STATE_WAGER : static_cast<GameState>(GAME_STATE_ADDWAGER_1 + phase - 1);
    showRestoredRound(phase);
    if (!mayDecide) return;
    if (phase == 0) return menu_.createStateWagerMenu(ownGold());
    // In phase 3 the server's word that he has to decide is enough. In phases 1 and 2 he must also
    // not have raised yet.
    if (phase == 3 || round_.own().multiple == 0) menu_.createStateAddWagerMenu(phase);
    return;
  }
  // It must differ from GAME_STATE_READY, or convertGameState below would see no change and do
  // nothing.
  round_.state = GAME_STATE_RESULT;
  if (phase > kBetweenRounds) return;  // whatever it is, the next round will be announced
  const auto decides = [](const DezhouSeat& each) { return each.exists && each.hasToDecide; };
  const bool isLong = table.ucClockLeftTime > kLongPause, mayBeAwaited = mayDecide || ready_ == Ready::unsaid;
  // Some tables tell of nobody in the pause that he still has to decide.
  const bool isNobodyNamed = std::ranges::none_of(round_.seats, decides);
  if (isNobodyNamed && ready_ == Ready::refused) people_.setClockStartAuto();  // his time runs all the same
  // With 15 seconds left and his decision open, the usual way into the ready state is taken, which
  // may send the request by itself. With 8 seconds left and somebody named as still deciding, the
  // state is only set below and the menu leaves the choice to him.
  if (isNobodyNamed || (isLong && mayBeAwaited)) return convertGameState(GAME_STATE_READY);
  round_.state = GAME_STATE_READY;
  for (int i = 0; i < kSeats; ++i) people_.showReady(i, seat(i).exists && !seat(i).hasToDecide);
  if (mayDecide) menu_.createStateReadyMenu(false);  // the last round is forgotten
}

// Puts the table together without the dealing animations. The steps add up: 1 shows the hands, 2
// also the first base cards, 3 also the rest and the hands thrown away.
void DeZhouSence::showRestoredRound(int openRounds) {
  for (int i = 0; i < kSeats; ++i) {
    if (!seat(i).exists) continue;
    people_.setUserAudience(i, seat(i).isAudience);
    if (seat(i).wager > 0) chips_.recoverUserWager(i);
  }
  if (round_.own().wager > 0) bet_->setText(std::to_string(round_.own().wager));
  if (openRounds >= 1) cards_.playHandoutCard_noBankerAction();
  if (openRounds >= 2) cards_.playShowBaseCardFirst();
  if (openRounds < 3) return;
  cards_.playShowBaseCardSecond();
  // Only here, with all cards open, is a multiple of 0 on a seat that needn't decide taken as a
  // hand thrown away.
  for (int i = 0; i < kSeats; ++i)
    if (seat(i).plays() && seat(i).multiple == 0 && !seat(i).hasToDecide) cards_.throwAway(i);
}

void DeZhouSence::dealPtclLeaveResp(int result) {
  if (result == OK) {
    popUp_.close();
    details_.close();
    // The second half of changeDesk: the old table is left, so the login asks for a new one. The
    // flag is cleared with it, lest a further leave reply log in again.
    if (std::exchange(isChangingDesk_, false)) retry();
  } else if (result == FAIL_NO_OPERATION_LONG_TIME) {
    // After a round in which everyone looked on, the reproach for doing nothing is skipped once.
    if (!std::exchange(hasEveryoneLookedOn_, false)) popUp("DeZhouNoOpreationTips.csb");
  } else if (isChangingDesk_) {
    // Unless he is changing desks, other failures to leave are passed over in silence.
    popSystemError(result);
  }
}

// Pushes. What they say of a seat that there isn't is skipped.

void DeZhouSence::dealPtclReadyBroadcast(const mtDzSIReady& ready) {
  // kBanker stands here for a seat that is no player's. Such a push can still carry the news that
  // all are ready.
  const int who = round_.cvtSeatIdSer2Cli(ready.ucSeatId);
  // While the state is GAME_STATE_RESULT, a seat with a stake keeps its result on show and gets no
  // ready mark. The news that all are ready is still heeded below.
  const bool showsChips = who != kBanker && round_.state == GAME_STATE_RESULT && seat(who).wager > 0;
  if (who != kBanker && seat(who).exists && !showsChips) {
    people_.setClockStop(who);
    people_.showReady(who, true);
    people_.setUserAudience(who, false);
    people_.showResult(who, false);
    people_.playMp3Sound(TablePeople::Voice::ready, who);
    if (who == kOwn) menu_.hide();
  }
  if (ready.ucIsAllReady != 1) return;
  ready_ = Ready::unsaid;
  resetData();
  startClock(ready.iTime);
  round_.state = GAME_STATE_READY;  // also after a round in which everybody looked on
  // If nobody played, the state was still GAME_STATE_WAGER. Without the step through
  // GAME_STATE_READY this call would find no change, and no new round would begin.
  convertGameState(GAME_STATE_WAGER);
}

void DeZhouSence::dealPtclWagerBroadcast(const mtDzSIWager& wager) {
  const int who = round_.cvtSeatIdSer2Cli(wager.ucSeatId);
  if (who != kBanker) {
    if (!seat(who).exists) return;
    if (who == kOwn) menu_.hide();
    people_.setClockStop(who);
    seat(who).wager = wager.uiWagerGold;
    // A wager of 0 means that the seat looks on in this round.
    seat(who).isAudience = wager.uiWagerGold == 0;
    if (wager.uiWagerGold > 0) {
      chips_.setUserWager(who, wager.uiWagerGold);
      if (who == kOwn) {
        bet_->setText(std::to_string(wager.uiWagerGold));
        updateUserInfo();
      }
    } else {
      people_.setUserAudience(who, true);
    }
  }
  if (wager.ucIsAllReady != 1) return;
  // Then no cards come and the state stays as it is until the next push that all are ready. The
  // flag is read when the server answers with a failure for long inactivity.
  hasEveryoneLookedOn_ = round_.everyoneLooksOn();
  if (hasEveryoneLookedOn_) return;
  // The hands lie one after another by the server's seat number, two cards each: seat 3 has the
  // cards 6 and 7.
  std::copy_n(wager.kCardInfo + 2 * round_.cvtSeatIdCli2Ser(kOwn), 2, round_.ownCards);
  std::ranges::copy(wager.kBaseCardInfo, round_.baseCards);
  people_.stopAllClocks();
  startClock(wager.iTime);
  convertGameState(GAME_STATE_DEALCARD);
}

void DeZhouSence::dealPtclAddWagerBroadcast(const mtDzSIAddWager& added) {
  const int who = round_.cvtSeatIdSer2Cli(added.ucSeatId);
  if (who != kBanker && seat(who).exists) {
    people_.setClockStop(who);
    if (who == kOwn) menu_.hide();
    chips_.setUserAddWager(who, added.ucMultiple);
    // The stored multiple ends at 4, the highest that the menu offers; goldBesideTable reckons
    // with it.
    seat(who).multiple = std::min<std::uint32_t>(added.ucMultiple, 4);
    people_.playMp3Sound(TablePeople::Voice::addWager, who, added.ucMultiple);
    if (who == kOwn) updateUserInfo();
  }
  if (added.ucIsAllReady != 1) return;
  startClock(added.iTime);
  people_.stopAllClocks();
  // Any other value leaves the state alone; the result push then ends the round.
  if (added.ucAddWagerState == 2) convertGameState(GAME_STATE_ADDWAGER_2);
  if (added.ucAddWagerState == 3) convertGameState(GAME_STATE_ADDWAGER_3);
}

void DeZhouSence::dealPtclUserEnterBroadcast(const mtDzSIUserAdd& added) {
  const int who = round_.cvtSeatIdSer2Cli(added.ucSeatId);
  // The player's own seat is filled by the login reply, not by this push.
  if (who == kBanker || who == kOwn) return;
  seat(who).take(added.kUserInfo);
  seat(who).exists = true;
  people_.setUserAudience(who, seat(who).isAudience);
  people_.showFigure(who, true);
}

void DeZhouSence::dealPtclUserExitBroadcast(const mtDzSIRemove& removed) {
  const int who = round_.cvtSeatIdSer2Cli(removed.ucSeatId);
  if (who == kBanker) return;
  people_.setClockStop(who);
  if (who == kOwn) {
    // Only these two reasons lead the player out. With any other his clock is stopped and nothing
    // more happens.
    if (removed.sResult == FAIL_DZ_SI_THREE_WATCH) leaveSoon("TIPS_THREE_CIRCLE_NO_ACTION");
    if (removed.sResult == FAIL_DZ_SI_ALL_WATCH) leaveSoon("TIPS_ROOM_CLOSE");
    return;
  }
  people_.setUserAudience(who, false);
  people_.showReady(who, false);
  people_.showResult(who, false);
  people_.replaceFigure(who);
  seat(who) = {};
}

void DeZhouSence::dealPtclVoiceBroadcast(const mtDzSIVoice& voice) {
  constexpr int kPhrases = 5, kLongPhrases = 3;
  const int who = round_.cvtSeatIdSer2Cli(voice.ucSeatId);
  // The number picks both the text and the sound, so one outside 1 to 5 is dropped.
  if (voice.ucTypeId < 1 || voice.ucTypeId > kPhrases) return;
  bubbles_->showVoiceTips(at(table_places::kMarks, who), turnOf(who),
                          texts::get(formatText("DZ_CHAT_%d", voice.ucTypeId)),
                          voice.ucTypeId <= kLongPhrases);
  people_.playMp3Sound(TablePeople::Voice::chat, who, voice.ucTypeId);
}

// Every such push goes through the queue, even when it can run at once, so none overtakes an
// earlier one.
void DeZhouSence::whenDealt(std::function<void()> push) {
  waiting_.push_back(std::move(push));
  goOn();
}

void DeZhouSence::goOn() {
  // The flag is tested again before each push, as a push may itself start a deal. If the last
  // raise opens GAME_STATE_ADDWAGER_2, a result behind it waits until endDeal calls goOn again.
  while (!waiting_.empty() && !isDealing_) {
    // Taken out of the queue before it runs, so that a nested goOn can't run it twice.
    const auto push = std::move(waiting_.front());
    waiting_.pop_front();
    push();
  }
}

// The round.

void DeZhouSence::startClock(int seconds) {
  people_.setClock(seconds, seconds);
}

// Enters a state and does what belongs to it, once: the same state again is ignored, and nothing
// leads out of GAME_STATE_LEAVE. Places that assign round_.state themselves do so to pass over
// these effects.
void DeZhouSence::convertGameState(GameState state) {
  constexpr double kStarts = 2;
  constexpr float kBanner = 350;
  if (round_.state == GAME_STATE_LEAVE || std::exchange(round_.state, state) == state) return;
  switch (state) {
    case GAME_STATE_READY:
      // After a round he has played, or a refusal, the player chooses for himself. Otherwise he is
      // reported ready without being asked.
      if (round_.hasPlayed || ready_ == Ready::refused) return menu_.createStateReadyMenu(round_.hasPlayed);
      sendReadyPtcl();
      return people_.setClockStop(kOwn);
    case GAME_STATE_WAGER:
      people_.setClockStartAuto();
      cards_.showBanner("dz_start.png", kBanner, 0.5,
                        [this] { people_.playMp3Sound(TablePeople::Voice::startWager); });
      // In these two seconds the round may have moved on or his wager may have arrived, so both
      // are looked at again before the menu opens.
      return cards_.after(kStarts, [this] {
        const DezhouSeat& own = round_.own();
        if (round_.state == GAME_STATE_WAGER && own.plays() && own.wager == 0)
          menu_.createStateWagerMenu(ownGold());
      });
    case GAME_STATE_DEALCARD:
      return dealCards();
    case GAME_STATE_ADDWAGER_1:
      people_.setClockStartAuto();
      if (round_.mayAdd()) menu_.createStateAddWagerMenu(1);
      return;
    case GAME_STATE_ADDWAGER_2:
      people_.setClockStartAuto();
      // Set before the animation starts, so that raises and results arriving meanwhile are queued
      // until endDeal.
      isDealing_ = true;
      return cards_.playHandoutBaseCard_1([this] { endDeal(2); });
    case GAME_STATE_ADDWAGER_3:
      people_.setClockStartAuto();
      isDealing_ = true;
      return cards_.playHandoutBaseCard_2([this] { endDeal(3); });
    case GAME_STATE_LEAVE:
      SceneMgr::getInstance().showWait(false);
      // The warning stays readable for five seconds. The button of the error dialog cancels this
      // timer and leaves earlier.
      return engine::once(*this, kLeaving, 5, [] {
        SceneMgr::getInstance().send(E_CMD_DZ_DESK_LEAVE);
        leave();
      });
    default:
      return;
  }
}

// Ends the wagers with a banner, a voice at 0.8 seconds and the deal at 1.5. From the first moment
// to the end of the deal, raises and results are held in the queue.
void DeZhouSence::dealCards() {
  constexpr double kBannerComes = 0.6, kVoice = 0.8, kDeals = 1.5;
  constexpr float kBanner = 350;
  isDealing_ = true;
  cards_.showBanner("dz_stop.png", kBanner, kBannerComes, {});
  cards_.after(kVoice, [this] { people_.playMp3Sound(TablePeople::Voice::stopWager); });
  cards_.after(kDeals, [this] {
    cards_.playHandoutCard([this] {
      people_.showFigure(kBanker, true);
      // The order counts: goOn runs nothing while the flag is set, and GAME_STATE_ADDWAGER_1 must
      // be entered before the queued raises, which may already lead on to the next state.
      isDealing_ = false;
      convertGameState(GAME_STATE_ADDWAGER_1);
      goOn();
    });
  });
}

void DeZhouSence::endDeal(int menu) {
  isDealing_ = false;
  // Before goOn, because a queued raise of the player's own has to find the menu in order to hide
  // it.
  if (round_.mayAdd()) menu_.createStateAddWagerMenu(menu);
  goOn();
}

// The player's own choice is made for him; the server knows what the others have done.
void DeZhouSence::clockTimeOut(bool own) {
  menu_.hide();
  if (!own) return;
  // His defaults are to be ready, to look on and not to raise. If he has already chosen in this
  // state, mayAsk lets nothing more out.
  if (round_.state == GAME_STATE_READY) sendReadyPtcl();
  if (round_.state == GAME_STATE_WAGER) sendWagerPtcl(0);
  // In the first round of raising 0 is sent whatever he has; in the later ones only if he hasn't
  // raised yet.
  if (round_.state == GAME_STATE_ADDWAGER_1 || (isAddWagerState(round_.state) && round_.own().multiple == 0))
    sendAddWagerPtcl(0);
}

void DeZhouSence::dealPtclGameEndBroadcast(const mtDzSIResult& result) {
  convertGameState(GAME_STATE_RESULT);
  cards_.setHands(result);
  round_.takeResult(result);
  for (int i = 0; i < kSeats; ++i)
    if (seat(i).plays()) people_.setResult(i, result.kiUserWinGold[round_.cvtSeatIdCli2Ser(i)]);
  showResults(result);
}

void DeZhouSence::showResults(const mtDzSIResult& result) {
  // Gives each hand its turn in the showing. With three players' hands they get 0, 1 and 2, the
  // banker gets 3, and the chips are told that 4 were shown.
  int shown = 0;
  for (int i = 0; i < kSeats; ++i) {
    const CardGroupInfo& group = result.kCardGroupInfo[round_.cvtSeatIdCli2Ser(i)];
    // Hands that were thrown away or came without cards are left out and take up no turn.
    if (seat(i).plays() && seat(i).multiple > 0 && group.sGroupType >= 0 && group.kCardInfo[0].ucValue != 0)
      cards_.playUserShowCard(i, shown++, group);
  }
  cards_.playUserShowCard(kBanker, shown++, result.kCardGroupInfo[kBanker]);
  chips_.dealResultMoneyAction(result, shown, [this] { dealResultEnd(); });
}

void DeZhouSence::dealResultEnd() {
  constexpr std::int64_t kLeastGold = 6000;
  cards_.createCardSprite();
  chips_.forget();
  isChangingDesk_ = false;
  // Done even when the player is on his way out, so that the gold on the screen is right.
  settle();
  if (round_.state == GAME_STATE_LEAVE) return;
  people_.setClockStartAuto();
  for (int i = 0; i < kSeats; ++i)
    if (seat(i).plays()) people_.showResult(i, true);
  // Exactly 6000 is too little as well.
  if (ownGold() <= kLeastGold) return leaveSoon("TIPS_GOLD_LESS");
  convertGameState(GAME_STATE_READY);
}

// The player may know what the round has brought.
void DeZhouSence::settle() {
  // The wager goes first: the booked gold already contains the result, and goldBesideTable would
  // take the stakes off it once more.
  round_.own().wager = 0;
  bet_->setText("0");
  showUnseen();
}

// Clears the table for a new round or a new login. Gold still held back is shown by settle, so
// resetting in the middle of a result loses nothing of it.
void DeZhouSence::resetData() {
  round_.forgetRound();
  settle();
  // Matches no state, so the next request is allowed even if the state is the same as before.
  askedIn_ = -1;
  isDealing_ = false;
  // These pushes belong to the round that is being forgotten and mustn't touch the next one.
  waiting_.clear();
  menu_.hide();
  details_.close();
  people_.rest();
  cards_.createCardSprite();
  chips_.forget();
}

void DeZhouSence::restore() {
  if (!hasStarted() || round_.state == GAME_STATE_LEAVE) return;
  // From here on onHandle lets only the login reply through, and that reply fills the table and
  // the gold again.
  round_.state = GAME_STATE_LOADING;
  isChangingDesk_ = false;
  resetData();
  gold_->setText("0");
  retry();
}

// Only the first half: the old desk is left here, and dealPtclLeaveResp logs in anew when the
// server agrees. With too little gold he is led out instead.
void DeZhouSence::changeDesk() {
  resetData();
  ready_ = Ready::unsaid;
  if (ownGold() <= UserData::getInstance().sideGameLeastGold[kHoldem])
    return leaveSoon("TIPS_GOLD_LESS_FOR_CHANGE");
  for (int i = 0; i < kSeats; ++i) people_.replaceFigure(i);
  // Set before the request, since the reply is judged by it.
  isChangingDesk_ = true;
  SceneMgr::getInstance().send(E_CMD_DZ_DESK_LEAVE);
}

void DeZhouSence::dealWagerLook() {
  // Alone at the table he can't look on. Nothing is sent and the menu stays open, so he can still
  // place a wager.
  if (round_.players() <= 1) return static_cast<void>(popUp("DeZhouOnlyOneUser.csb"));
  sendWagerPtcl(0);
  menu_.hide();
}

// From the change of state on, onHandle drops whatever the server sends. A second call only
// changes the text and doesn't start the five seconds anew.
void DeZhouSence::leaveSoon(const char* textKey) {
  popSystemWarning(texts::get(textKey));
  convertGameState(GAME_STATE_LEAVE);
}

void DeZhouSence::processUserWinlossOutOfRange() {
  // Assigned directly, as turnAway tells the player and leads him out itself; the timer of
  // convertGameState would do it twice.
  round_.state = GAME_STATE_LEAVE;
  people_.stopAllClocks();
  turnAway(FAIL_WINLOSE_LIMIT);
}

// What the player presses.

void DeZhouSence::gameMenuCallback(int button) {
  playSound(kButton);
  // Handled before the menu is hidden, because dealWagerLook may have to leave it open.
  if (button == BTN_WAGER_0) return dealWagerLook();
  menu_.hide();
  // The chip buttons must stand in the enum in the order of kWagerChips: the first of them takes
  // entry 0.
  if (BTN_WAGER_1k <= button && button <= BTN_WAGER_50w)
    return sendWagerPtcl(kWagerChips[static_cast<std::size_t>(button - BTN_WAGER_1k)]);
  // BTN_MULTIPLE_1 sends 1 and BTN_MULTIPLE_4 sends 4; 0 is kept for passing.
  if (BTN_MULTIPLE_1 <= button && button <= BTN_MULTIPLE_4)
    return sendAddWagerPtcl(button - BTN_MULTIPLE_1 + 1);
  if (button == BTN_PASS) return sendAddWagerPtcl(0);
  if (button == BTN_CONTIUNE) return sendReadyPtcl();
  if (button == BTN_CHANGEROOM) return changeDesk();
  if (button == BTN_RESULT_DETAIL) popResultDetail();
}

void DeZhouSence::menuCallback(int button) {
  playSound(kButton);
  if (BTN_FIRST_SEAT <= button && button <= BTN_LAST_SEAT) return showPlayer(button - BTN_FIRST_SEAT);
  switch (button) {
    case BTN_CHARGE:
      return SceneMgr::getInstance().popBaseViewBuy();
    case BTN_MENU_OPEN:
      return corner_.openSetMemu(isSoundOn());
    case BTN_MENU_CLOSE:
      return corner_.close();
    case BTN_SOUND_ON:
    case BTN_SOUND_OFF:
      // The buttons stand for the present state: pressing the one for "off" switches the sound on.
      return setSound(button == BTN_SOUND_OFF);
    case BTN_CARD_TYPES:
      return static_cast<void>(popUp("DeZhouCardType.csb"));
    case BTN_RULES:
      return static_cast<void>(popUp("DeZhouRule.csb"));
    case BTN_QUIT:
      return onBackKey();
    case BTN_CHAT:
      if (engine::Node* const list = phrases_.open("DeZhouChatListPop.csb")) {
        list->setAnchor(1, 0);
        // Anchored by its lower right corner to that of the table, which is 1136 wide.
        list->setPosition(1136, 0);
      }
      return;
    default:
      return;
  }
}

void DeZhouSence::setSound(bool on) {
  switchSound(on);
  corner_.showSound(on);
}

void DeZhouSence::showPlayer(int index) {
  constexpr float kRaised[] = {50, 40, 30, 40, 50};
  // The player sees his own gold less his stakes; for the others it is what the server last said
  // of their seat.
  if (seat(index).exists)
    bubbles_->showUserInfoTips(at(table_places::kFigures, index) + Vec2{0, kRaised[index]}, seat(index).name,
                               index == kOwn ? goldBesideTable() : seat(index).gold);
}

void DeZhouSence::say(int phrase) {
  constexpr double kPause = 5;
  phrases_.close();
  SceneMgr::getInstance().send(mtDzCIVoice{.ucTypeId = static_cast<std::uint8_t>(phrase)});
  corner_.setChatEnabled(false);
  // Until this timer fires the chat button is off, so he can speak once in five seconds.
  engine::once(*this, "scheduleDisableVoiceButton", kPause, [this] { corner_.setChatEnabled(true); });
}

void DeZhouSence::updateUserInfo() {
  // May be called before initData has made the text.
  if (!gold_) return;
  gold_->setText(std::to_string(goldBesideTable()));
  // An open wager menu is built again, as it depends on the gold he has.
  if (menu_.offers(BTN_WAGER_0)) menu_.createStateWagerMenu(ownGold());
}

// The server books the stakes with the result: twice the wager, and what it was raised by.
std::int64_t DeZhouSence::goldBesideTable() const {
  // With 50000 in the purse, a wager of 1000 and a multiple of 3, the stakes are 1000 * 5 and
  // 45000 is shown. The 64-bit product can't overflow with a 32-bit wager, and the result never
  // falls below 0.
  const std::int64_t stakes = std::int64_t{round_.own().wager} * (round_.own().multiple + 2);
  return std::max<std::int64_t>(seenGold() - stakes, 0);
}

// Pop-ups.

engine::Node* DeZhouSence::popUp(const char* layout) {
  // The details have a holder of their own, so each way of opening closes the other and only one
  // dialog stands at a time.
  details_.close();
  return popUp_.open(layout);
}

void DeZhouSence::popSystemWarning(const std::string& text) {
  engine::Node* const warning = popUp("DeZhouSystemError.csb");
  // An empty text leaves the words that the layout brings along.
  if (!text.empty()) engine::setText(warning, "Text_info", text);
}

// The layout has words for what nobody can explain: the general ones for these would speak of accounts and turns.
void DeZhouSence::popSystemError(int result) {
  constexpr Result kUnexplained[] = {OK, FAIL_SYSTEM, FAIL_USER_NOT_RECORD, FAIL_DZ_STATE};
  popSystemWarning(std::ranges::count(kUnexplained, result) > 0 ? "" : texts::failure(result));
}

void DeZhouSence::popResultDetail() {
  constexpr int kReserve = 2;
  constexpr float kWide = 0.9f, kHigh = 3.3f;
  popUp_.close();
  engine::Node* const dialog = details_.open("DeZhouResult.csb");
  engine::Node* const page = engine::find(dialog, "ResualtBackgrand_1");
  if (!page) return;
  const HoldemSummary& summary = round_.summary;
  const auto showCards = [page](const char* panel, const CardInfo(&cards)[5]) {
    for (int i = 0; i < 5; ++i)
      if (auto* const card =
              engine::find<engine::Sprite>(engine::find(page, panel), formatText("Sprite_%d", i + 1))) {
        card->setPicture(ResourceMgr::getInstance().getTexSprName(DeZhouCard::getCardName(cards[i])));
        card->setScale(kWide, kHigh);
      }
  };
  showCards("CardOfGamer", summary.ownBest);
  showCards("CardOfBanker", summary.bankerBest);
  engine::setText(page, "result_WinOrLose", std::to_string(summary.bet));
  engine::setText(page, "result_Handsel", std::to_string(summary.handsel));
  engine::setText(page, "result_ToTal_", std::to_string(summary.total));
  engine::setText(page, "result_player", texts::get(getCardTypeString(summary.ownType)));
  engine::setVisible(page, "result_folded", summary.hasFolded);
  engine::setText(page, "result_Banker", texts::get(getCardTypeString(summary.bankerType)));
  engine::setVisible(dialog, "WinOrLose/Win_1", summary.total > 0);
  engine::setVisible(dialog, "WinOrLose/Lose_2", summary.total < 0);  // 0: he has his stake again

  // Counts ahead of the table's clock by two seconds: with 12 left it starts at 10, and it closes
  // at 1, when the clock has about 3 left. With 2 or less no countdown is shown and the dialog
  // doesn't close by itself.
  int left = people_.getClockLeftTime() - kReserve;
  engine::setText(page, "TimerClock", left > 0 ? std::to_string(left) : "");
  if (left > 0)
    engine::every(*dialog, "updateResultTimer", 1, [this, left](double) mutable {
      // Returns at once after closing, as there is no number left to write.
      if (--left <= 1) return details_.close();
      engine::setText(details_.node(), "TimerClock", std::to_string(left));
    });
}
