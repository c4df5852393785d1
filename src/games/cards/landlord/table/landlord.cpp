/*
 * Leads the player through a visit to the Landlord: choosing a stake, waiting for a deal, playing,
 * and coming back to a game after a break. step_ holds where he is, and go changes it together
 * with what is shown. Answers of the server drive the steps, and they can come late or cross each
 * other; restoresOut_, olderRestores_, hasNoGame_ and isTakenElsewhere_ tell which still matter.
 * initCardPlay replaces table_, which is null after removeTable, so code that uses it must make
 * sure that there is one.
 */
#include "games/cards/landlord/table/landlord.h"

#include <algorithm>
#include <utility>

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/touch.h"
#include "games/cards/landlord/table/table_button.h"
#include "ui/base_scene.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Drawing order within the layout: the wait for others covers everything, and auto play covers the
// choice and the card counter.
enum Level : int { kFrame = 0, kTable = 8, kChoice = 11, kCardCounter = 20, kAutoPlay = 100, kWaiting = 128 };

}  // namespace

std::shared_ptr<RunningScene> Landlord::createScene() {
  return BaseScene::create(engine::make<Landlord>());
}

Landlord::Landlord()
    : SideGameView({.row = sideGame(kLandlord),
                    .screen = {.stateCode = 10, .sheets = "ddzsprite"},
                    .music = "ddz_background.ogg",
                    .isQuietWhileLoading = false,
                    .retries = 5,
                    .outdated = Outdated::messages,
                    .lostText = "DDZ_NETERROR",
                    .limitText = "DDZ_WIN_UP_LIMIT"}) {}

void Landlord::start() {
  frame_ = engine::make<TableFrame>(TableFrame::Actions{
      .leave = [this] { onBackKey(); },
      .autoPlay = [this] { setAutoPlay(true); },
      .sound = [this] { setVoiceEffect(); },
      .cardCounter = [this] { setRemindState(); },
  });
  layout()->add(frame_, kFrame);
  frame_->addCardCounter(*layout(), kCardCounter);
  choice_ = engine::make<StakeChoice>(StakeChoice::Actions{
      .start = [this] { sendLoginRoomPtcl(); },
      .rules = [this] { initDDZRuleUI(); },
      .shop = [] { SceneMgr::getInstance().popBaseViewBuy(); },
  });
  layout()->add(choice_, kChoice);
  frame_->showSound(isSoundOn());
  updateUserInfo();
  // Frame and choice exist by now, as the handlers use them. The first question goes out only
  // after they are set.
  listen();
  sendRoomInfoPtcl();
}

void Landlord::listen() {
  onReply<mtCmdDDZCRLoginRoom>([this](const auto& reply) { dealLoginRoomPtcl(reply); });
  onReply<mtCmdDDZCRRestore>([this](const auto& reply) { dealRestorePtcl(reply); });
  onPush<mtCmdDDZSICardDeal>([this](const auto&) {
    if (!table_) sendRestorePtcl();  // the answer that would have brought one is lost
  });
  cardCounter_.onReply<mtCmdDDZCRRemCard>([this](const auto& reply, int) { dealRemCardPtcl(reply); });
  // When the answer is lost nobody knows whether the diamonds were spent, so the goods are fetched
  // anew.
  cardCounter_.whenLost([] { goodsOutdated(); });
  onReply<mtCmdDDZCRRoom>([this](const auto& rooms) { dealRoomInfoPtcl(rooms); });
  buttons({{"Image_rule_close", kCloseSound, [this] { rules_.close(); }}});
}

void Landlord::go(Step step) {
  step_ = step;
  // The stakes are to be seen in this one step and hidden in the others.
  choice_->setVisible(step == Step::choosing);
  show_wait_game(looksForOthers());
}

void Landlord::updateUserInfo() {
  // There is no frame before start.
  if (frame_) frame_->showGold(ownGold());
}

// Choosing the stakes, and a table.

void Landlord::sendRoomInfoPtcl() {
  SceneMgr::getInstance().send(E_CMD_FL_DDZ_ROOM);
  netNotice().watch();
}

void Landlord::dealRoomInfoPtcl(const mtCmdDDZCRRoom& rooms) {
  answered();
  if (rooms.ucNum == 0) {  // he is in a game already
    if (step_ == Step::choosing) go(Step::unknown);
    // No rooms means a game to restore. But if a restore has just found none, the two answers
    // contradict each other, and asking again would go round in circles.
    return hasNoGame_ ? turnAway(FAIL_NOT_ON_DESK) : sendRestorePtcl();
  }
  hasNoGame_ = false;
  restoresOut_ = 0;
  choice_->setRooms(rooms);
  // Rooms offered to one who waits for a deal mean that the server no longer holds a place for
  // him.
  if (step_ != Step::waiting) return;
  go(Step::choosing);  // the deal won't come
  goodsOutdated();     // or has come, and the game was played without him
}

void Landlord::sendRestorePtcl() {
  // Counts questions still without an answer. dealRestorePtcl takes one off for each answer, and
  // an offer of rooms sets it back to zero.
  ++restoresOut_;
  SceneMgr::getInstance().send(E_CMD_FL_DDZ_RESTORE);
}

void Landlord::sendLoginRoomPtcl() {
  removeTable();  // the reply brings a new one
  SceneMgr::getInstance().send(mtCmdDDZCILoginRoom{.ucRoomId = static_cast<std::uint8_t>(choice_->roomId())});
  frame_->showStake(choice_->stake());
  // Answers to restores asked before this point say nothing about the table he now wishes for, so
  // their number is kept.
  olderRestores_ = restoresOut_;
  go(Step::asking);
}

void Landlord::dealLoginRoomPtcl(const mtCmdDDZCRLoginRoom& reply) {
  if (reply.sResult == OK) {
    // Choosing: the answer to an older question has led him back there meanwhile.
    if (step_ != Step::asking && step_ != Step::choosing) return;  // it comes late
    hasNoGame_ = false;
    // The table must stand before the deal arrives, or the push would ask for a restore.
    initCardPlay();
    return go(Step::waiting);
  }
  if (reply.sResult == FAIL_ENTER_ROOM_ALREADY) {
    // Kept until the restore is answered: only if that finds no game is the failure shown.
    isTakenElsewhere_ = true;  // unless there is a game to restore
    return sendRestorePtcl();
  }
  go(Step::unknown);
  turnAway(reply.sResult);
}

void Landlord::removeTable() {
  if (table_) table_->removeSelf();
  table_ = nullptr;
}

void Landlord::initCardPlay() {
  removeTable();
  table_ = NetworkPlay::create(*frame_,
                               NetworkPlay::Actions{
                                   .dealt = [this] { go(Step::playing); },
                                   .setGold = setGold,
                                   .showNetError = [this](auto notice) { netNotice().showNetError(notice); },
                                   .isAutoPlay = [this] { return isAutoPlay(); },
                                   .setAutoPlay = [this](bool on) { setAutoPlay(on); },
                                   .ended = [this] { backToRoomChoice(); },
                               });
  layout()->add(table_, kTable);
}

void Landlord::restartNewPlay() {
  // The frame is reset here, so waitForDeal and restoreGame write the stake and the multiple only
  // afterwards.
  initCardPlay();
  frame_->reset();
}

void Landlord::backToRoomChoice() {
  restartNewPlay();
  // The choice opens at once, with the rooms known so far; the answer brings fresh ones.
  go(Step::choosing);
  sendRoomInfoPtcl();
}

// Three dots light up one after the other.
void Landlord::show_wait_game(bool waits) {
  // go calls this at each step, and a wait already shown must not start over.
  if (waits == (waiting_ != nullptr)) return;
  if (!waits) return std::exchange(waiting_, nullptr)->removeSelf();
  constexpr float kDots[] = {757, 783, 811};
  constexpr double kStep = 0.3, kRound = 1.2;
  waiting_ = std::make_shared<engine::Node>();
  layout()->add(waiting_, kWaiting);
  effects::addPicture(*waiting_, {568, 320}, "wait_match.png");
  double dark = 0;
  for (const float x : kDots) {
    const auto dot = effects::addPicture(*waiting_, {x, 290}, "match_loading.png");
    dot->setVisible(false);
    // The dots light up after 0.3, 0.6 and 0.9 seconds. Each round lasts 1.2 in all, so they stay
    // in step and go dark together.
    dark += kStep;
    dot->run(
        act::forever(act::sequence({act::wait(dark), act::show(), act::wait(kRound - dark), act::hide()})));
  }
}

// Coming back to a game.

// The deal that he waits for may have come and gone: then the server offers him rooms. And who chooses may look for a
// table before he is told that there is no game to restore.
void Landlord::retry() {
  step_ == Step::waiting || step_ == Step::choosing ? sendRoomInfoPtcl() : sendRestorePtcl();
}

void Landlord::dealRestorePtcl(const mtCmdDDZCRRestore& reply) {
  // Read before anything below can replace the table.
  const DDZGameState state = getGameState();
  const bool isSeated = reply.sResult == OK;
  setAutoPlay(false);
  answered();
  // An offer of rooms may have set the count to zero while answers were still under way, so it
  // must not fall below.
  restoresOut_ = std::max(restoresOut_ - 1, 0);
  // With two restores out when he asked for a table, the next two answers are older and the third
  // is not.
  const bool isOlder = olderRestores_-- > 0;  // than his wish for a table
  hasNoGame_ = !isSeated && step_ != Step::waiting;
  if (hasNoGame_) goodsOutdated();  // one may have ended without him
  // This answer was given before his wish reached the server, so it is asked once more.
  if (hasNoGame_ && step_ == Step::asking && isOlder) return sendRestorePtcl();
  const bool isElsewhere = std::exchange(isTakenElsewhere_, false);
  if (isSeated && reply.ucDeskStatus != kDdzNotDealt) return restoreGame(reply);
  if (step_ == Step::waiting) return;  // the deal is still to come
  // He has a seat but no cards yet. That fits only as long as his own table hasn't got beyond the
  // calling.
  if (isSeated && step_ != Step::choosing && state <= DDZGameState::call) return waitForDeal(reply.iScore);
  // He was in no game here, so nothing is lost and he may simply choose again.
  if (state == DDZGameState::newTable || state == DDZGameState::end) {
    if (isElsewhere) showFailure(FAIL_ENTER_ROOM_ALREADY);
    return backToRoomChoice();
  }
  // He was in the midst of a game that the server no longer has, so he is told before he chooses.
  restartNewPlay();
  go(Step::missed);
  showNotice(texts::get("DDZ_RESTOREFAULT"), [this] {
    // Another answer may have led him on while the notice was open.
    if (step_ == Step::missed) backToRoomChoice();
  });
}

// Unless the server has forgotten him: then it offers him rooms.
void Landlord::waitForDeal(int stake) {
  restartNewPlay();
  frame_->showStake(stake);
  go(Step::waiting);
  sendRoomInfoPtcl();
}

void Landlord::restoreGame(const mtCmdDDZCRRestore& game) {
  go(Step::playing);
  restartNewPlay();
  frame_->showStake(game.iScore);
  frame_->setMultiple(game.iTimes);
  // False when the table can't be set up from this answer. Then he leaves, once he has read the
  // notice.
  if (table_->restore(game)) return;
  stopTrying();  // no other answer would seat him
  showNotice(texts::get("DDZ_NETDATA_ERROR"), [] {
    SceneMgr::getInstance().send(E_CMD_FL_DDZ_LEAVE);
    leave();
  });
}

void Landlord::backInForeground() {
  // Before the start there is nothing to restore, and after giving up nothing more is asked.
  if (!hasStarted() || hasGivenUp()) return;
  if (table_) table_->rest();
  retry();
}

void Landlord::giveUp() {
  // Ends the picture of waiting before the base class takes over.
  if (looksForOthers()) go(Step::unknown);
  SideGameView::giveUp();
}

void Landlord::onBackKey() {
  askToLeave("DDZ_EXITNOTICE", [] { SceneMgr::getInstance().send(E_CMD_FL_DDZ_LEAVE); });
}

// The other two play on, and so does the server for him.
void Landlord::onExit() {
  // The time is noted unless he was only choosing, when he leaves no game behind.
  if (step_ != Step::choosing) session().leftGame = Util::getTime();
  SideGameView::onExit();
}

bool Landlord::isPlaying() const {
  // The calling counts as playing too.
  return getGameState() == DDZGameState::call || getGameState() == DDZGameState::play;
}

// Somebody plays for the player until he takes over again.
void Landlord::setAutoPlay(bool on) {
  constexpr int kShade = 50;
  // It can begin only during a game, and the call on table_ at the end relies on that. Ending it
  // is allowed in any state.
  if (on == isAutoPlay() || (on && !isPlaying())) return;
  if (!on) {
    autoLayer_->removeSelf();
    autoLayer_ = nullptr;
    return;
  }
  autoLayer_ = engine::make<engine::ColorLayer>(engine::Color{0, 0, 0}, kShade);
  // His cards can't be touched meanwhile. The two pictures added to this layer are buttons, and
  // either gives him the game back.
  engine::blockTouches(*autoLayer_);
  layout()->add(autoLayer_, kAutoPlay);
  const std::pair<const char*, Vec2> buttons[] = {{"ddz_auto_btn1.png", {170, 120}},
                                                  {"ddz_auto_pnotice1.png", {90, 207}}};
  for (const auto& [picture, at] : buttons)
    autoLayer_->add(tableButton("end auto play", picture, at, [this] { setAutoPlay(false); }));
  // Told last, when the layer is in place, because the table can ask back through isAutoPlay and
  // setAutoPlay.
  table_->setAutoPlay();
}

// The counter of the cards still out is bought once for each game.

void Landlord::setRemindState() {
  if (!isPlaying()) return;
  // Already bought for this game: a press only shows or hides it.
  if (table_->round().hasCardCounter) return frame_->toggleUnseen();
  const auto diamonds = static_cast<int>(UserData::getInstance().getPropNum(kDiamond));
  showQuestion(texts::get("DDZ_REMINDCARD", diamonds), [this] {
    // begin comes before the sending, so that the purchase is being followed when its answer
    // arrives.
    if (cardCounter_.begin(0, MessageKey(E_CMD_FL_DDZ_REM_CARD)))
      SceneMgr::getInstance().send(E_CMD_FL_DDZ_REM_CARD);
  });
}

void Landlord::dealRemCardPtcl(const mtCmdDDZCRRemCard& reply) {
  constexpr int kPrice = 2;
  if (reply.sResult != OK) return showNotice(texts::get("DDZ_CHARGEDEFAULT"));
  // Taken off before looking for a table: the server has agreed, so the diamonds are gone even if
  // the table is.
  UserData::getInstance().spendProp(kDiamond, kPrice);
  if (!table_) return;
  table_->setRemindState(true);
  frame_->setRemindCardNum(table_->round().unseen);
  // The answer may come after the game has ended, and then the counter stays as it is.
  if (isPlaying()) frame_->toggleUnseen();
}

void Landlord::setVoiceEffect() {
  switchSound(!isSoundOn());
  frame_->showSound(isSoundOn());
}

void Landlord::initDDZRuleUI() {
  // Closed again by the button that listen has set up.
  rules_.open("DoudizhuRulePop.csb");
}
