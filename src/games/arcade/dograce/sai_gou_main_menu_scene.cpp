#include "games/arcade/dograce/sai_gou_main_menu_scene.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "games/arcade/dograce/race_pops.h"
#include "net/transport/net_state.h"
#include "ui/base_scene.h"

using engine::Vec2;

namespace {

constexpr char kMusic[] = "sound_bg_01.mp3", kOut[] = "forceOutRoom";

int bonusOf(const mtCmdDRSIOver& result) {
  return std::max(result.iUserGetBonus, 0);
}

}  // namespace

std::shared_ptr<RunningScene> SaiGouMainMenuScene::createScene() {
  return BaseScene::create(engine::make<SaiGouMainMenuScene>());
}

SaiGouMainMenuScene::SaiGouMainMenuScene()
    : SideGameView({.row = sideGame(kDogRace),
                    .screen = {.stateCode = 11, .sheets = "sgsprite"},
                    .music = kMusic,
                    .isQuietWhileLoading = false,
                    .retries = 5,
                    .outdated = Outdated::requests,
                    .lostText = "SAIGOU_NETERROR",
                    .notice = {.at = {583, 165}, .width = 200}}) {}

void SaiGouMainMenuScene::start() {
  betLayer_ = engine::make<BetLayer>(BetLayer::Actions{
      .back = [this] { onBackKey(); },
      .sound = [this] { setVoice(); },
      .shop = [] { SceneMgr::getInstance().popBaseViewBuy(); },
      .repeat = [this] { reBet(); },
      .history = [this] { showChart(); },
      .bark = [this](int dog) { playVoice(formatText("sound_dog_0%d.mp3", dog)); },
      .bet = [this](int pair) { tabCallback(pair); },
      .chip = [this] { playVoice("sound_bt_02.mp3"); },
  });
  raceLayer_ = engine::make<RaceLayer>([this](const char* sound) { playVoice(sound); });
  raceLayer_->showGameEndPop = [this] { showGameEndPop(); };
  raceLayer_->setVisible(false);
  layout()->add(betLayer_);
  layout()->add(raceLayer_);
  betLayer_->showSound(isVoiceOn_);
  listen();
  convertToBetLayer();
}

void SaiGouMainMenuScene::onBackKey() {
  askToLeave("DDZ_EXITNOTICE", [] { SceneMgr::getInstance().send(E_CMD_FL_DR_LEAVE); });
}

// The server.

void SaiGouMainMenuScene::listen() {
  onReply<mtCmdDRCRLogin>(E_CMD_FL_DR_LOGIN, [this](const auto& table) { dealLoginPtcl(table); });
  onReply<mtCmdDRCRBet>(E_CMD_FL_DR_BET, [this](const auto& bet) { dealBetPtcl(bet); });
  onPush<mtCmdDRSIBetDetail>([this](const auto& stakes) { dealRegularBetInfoPtcl(stakes); });
  onPush<mtCmdDRSIOver>([this](const auto& result) { dealGameEndPtcl(result); });
}

void SaiGouMainMenuScene::onHandle(const FishMsg& message) {
  if (!hasStarted()) return;
  if (isFromServer(message)) answered();
  SideGameView::onHandle(message);
}

void SaiGouMainMenuScene::sendLoginPtcl() {
  if (raceSeconds_ < 0) startClock(kUnknownTime);
  namesNoTime_ = false;
  askTable();
}

void SaiGouMainMenuScene::askTable() {
  SceneMgr::getInstance().send(E_CMD_FL_DR_LOGIN);
  netNotice().watch();
}

bool SaiGouMainMenuScene::onLinkError() {
  bets_.connectionLost();
  return SideGameView::onLinkError();
}

// The race may have been run without him, and nobody tells what he has won.
void SaiGouMainMenuScene::retry() {
  goodsOutdated();
  sendLoginPtcl();
}

void SaiGouMainMenuScene::sendBetPtcl(int pair, int stake) {
  bets_.sent(pair, stake);
  SceneMgr::getInstance().send(E_CMD_FL_DR_BET,
                               mtCmdDRCIBet{.ucBetNum = static_cast<std::uint8_t>(pair),
                                            .iBetGoldNum = static_cast<std::int32_t>(stake)});
  netNotice().watch();
}

void SaiGouMainMenuScene::showChart() {
  playVoice("sound_bt_01.mp3");
  showPop(makeChartPop(!results_.empty(), isVoiceOn_), false);
  netNotice().watch();
}

void SaiGouMainMenuScene::dealLoginPtcl(const mtCmdDRCRLogin& table) {
  constexpr int kIdle = 89, kReserve = 3;
  if (table.sResult != OK) {
    isRefused_ = true;
    betLayer_->showTime(-1);
    if (table.sResult != FAIL_GOLD_NOT_ENOUGH) return turnAway(table.sResult);
    return SceneMgr::getInstance().sendAway(texts::get("SAIGOU_GOLD_NOT_ENOUGH"));
  }
  if (idleSeconds_ > kIdle && !std::exchange(isIdleTold_, true)) showOutRoomPop();
  if (raceSeconds_ < 0 && !results_.empty()) convertToStartRunLayer();  // the table has gone on without him
  betLayer_->refreshChooseBetNum(table.iOptionalNum);
  betLayer_->refreshFirstPlaceAndSecondPlace(table.ucLastGameDogNum);
  shownTotal_ = pushedTotal_ = table.iTotalBetNum;
  bookGold(ownGold() - bets_.settle(table));
  if (boardSum_ < 0) boardSum_ = table.iTotalBetNum;
  if (raceSeconds_ < 0) {
    const bool knewNoTime = std::exchange(namesNoTime_, table.sLeftSec <= 0);
    if (!namesNoTime_) startClock(table.sLeftSec + kReserve);
    if (namesNoTime_ && !knewNoTime) startClock(kUnknownTime);
    betLayer_->showTime(secondsLeft());
  }
  showBets();
}

void SaiGouMainMenuScene::dealBetPtcl(const mtCmdDRCRBet& bet) {
  if (bet.ucBetNum >= kDogPairs) return;
  if (bet.sResult != OK) {
    bets_.refused(bet.ucBetNum);
    return tellRefusal(bet.sResult);
  }
  idleSeconds_ = 0;
  const int cost = bets_.confirmed(bet.ucBetNum);
  if (cost == 0) {  // taken for lost, and then sent all the same
    goodsOutdated();
    if (raceSeconds_ < 0 && results_.empty()) sendLoginPtcl();  // the table knows what lies there
  }
  bookGold(ownGold() - cost);
  if (namesNoTime_) sendLoginPtcl();  // bets are taken again; what lay there was for the last race
  showBets();
}

// Between two pushes some more is made up, so that the table looks busy.
void SaiGouMainMenuScene::dealRegularBetInfoPtcl(const mtCmdDRSIBetDetail& stakes) {
  constexpr int kMost = 4, kAmounts = 1000, kUnit = 100;
  RaceBets::Stakes extra{};
  for (int i = random_.below(kMost); i >= 0; --i)
    extra[static_cast<std::size_t>(random_.below(kDogPairs))] += (random_.below(kAmounts) + 1) * kUnit;
  const std::int64_t pushed =
      std::accumulate(std::begin(stakes.iBetGoldNum), std::end(stakes.iBetGoldNum), std::int64_t{0});
  // The board is cleared for the next race, perhaps long before it: then the first bet tells. The clock goes on, so
  // nobody waits longer than without these questions.
  const std::int64_t before = std::exchange(boardSum_, pushed);
  if (namesNoTime_ && (pushed < before || (before == 0 && pushed > 0))) askTable();
  shownTotal_ += RaceBets::sumOf(extra) + pushed - std::exchange(pushedTotal_, pushed);
  for (int pair = 0; pair < kDogPairs; ++pair)
    if (extra[static_cast<std::size_t>(pair)] > 0)
      betLayer_->addBetInfoAnim(pair, extra[static_cast<std::size_t>(pair)]);
  shownTotal_ = std::max<std::int64_t>(shownTotal_, 0);  // the last push may be from before a lost connection
  betLayer_->showTotals(shownTotal_, bets_.ownTotal());
}

// The bonus is the player's at once, but he sees it after the race.
void SaiGouMainMenuScene::dealGameEndPtcl(const mtCmdDRSIOver& result) {
  if (result.sResult != OK || !isOrder(result.ucDogNum)) return;
  const auto said = [](const mtCmdDRSIOver& over) { return requestOf(keyOf<mtCmdDRSIOver>(), over); };
  if (!results_.empty() && said(results_.back()) == said(result)) return;  // twice, and paid once
  const std::size_t shown = raceSeconds_ < 0 ? 0 : 1;
  if (results_.size() > shown) {  // nobody will see that race any more
    holdBack(-bonusOf(results_.back()));
    results_.pop_back();
  }
  results_.push_back(result);
  if (raceSeconds_ < 0) {
    bets_.raceIsDecided();
    if (namesNoTime_) startClock(0);  // the dogs are at the start
  }
  bookGold(ownGold() + bonusOf(result));
  holdBack(bonusOf(result));
  updateUserInfo();
}

// Betting.

void SaiGouMainMenuScene::tabCallback(int pair) {
  playVoice("sound_mortgage_02.mp3");
  const int chip = betLayer_->chosenChip();
  if (chip <= 0) return;  // the server has not named them yet
  if (!mayBet()) return tip(texts::get("SAIGOU_LESS_THAN_THREE_SEC"));
  if (seenGold() < chip) return offerGold();
  sendBetPtcl(pair, chip);
}

// What was sent in the last second may have arrived too late.
void SaiGouMainMenuScene::tellRefusal(int result) {
  if (result == FAIL_GOLD_NOT_ENOUGH) return offerGold();
  const bool isLate = namesNoTime_ || secondsLeft() <= kLastSeconds + 1;
  tip(isLate ? texts::get("SAIGOU_LESS_THAN_THREE_SEC") : texts::failure(result));
}

void SaiGouMainMenuScene::reBet() {
  playVoice("sound_bt_01.mp3");
  if (!mayBet()) return tip(texts::get("SAIGOU_LESS_THAN_THREE_SEC"));
  if (bets_.repeat() == RaceBets::Repeat::nothing) return tip(texts::get("SAIGOU_NO_RECORD"));
  if (bets_.repeat() == RaceBets::Repeat::hasBet) return tip(texts::get("SAIGOU_ALREADY_BET"));
  if (seenGold() < RaceBets::sumOf(bets_.last())) return offerGold();
  const RaceBets::Stakes again = bets_.takeRepeat();
  for (int pair = 0; pair < kDogPairs; ++pair)
    if (const auto stake = static_cast<int>(again[static_cast<std::size_t>(pair)]); stake > 0)
      sendBetPtcl(pair, stake);
}

void SaiGouMainMenuScene::everySecond() {
  if (isRefused_) return;
  raceSeconds_ < 0 ? updateBetLayerClockTime() : updateRunLayerClockTime();
}

void SaiGouMainMenuScene::updateBetLayerClockTime() {
  ++idleSeconds_;
  if (isReconnecting()) return;  // the answer brings the right time
  const bool isTooLate = clock_.tick();
  if (isTooLate || (clock_.left() <= kPatience && !results_.empty())) return convertToStartRunLayer();
  const int left = secondsLeft();
  if (left <= 0 && namesNoTime_) return sendLoginPtcl();  // by now bets are taken on the next one
  betLayer_->showTime(std::max(left, 0));
  if (left < 0 || left > kLastSeconds) return;
  playVoice("sound_time_01.mp3");
  if (results_.empty()) netNotice().watch();  // it is due
}

// The race.

void SaiGouMainMenuScene::convertToStartRunLayer() {
  MusicMgr::getInstance().stopBackMusic();
  betLayer_->showTime(-1);
  if (results_.empty()) return stopHoping();
  playVoice("sound_prepare.mp3");
  raceSeconds_ = 0;
  betLayer_->setVisible(false);
  raceLayer_->setVisible(true);
  raceLayer_->prepare(bets_.own());
  playVoice("sound_time_02.mp3");
}

void SaiGouMainMenuScene::updateRunLayerClockTime() {
  constexpr int kGo = 3, kEnd = 18;
  if (results_.empty()) return;
  ++raceSeconds_;
  if (raceSeconds_ <= kGo) raceLayer_->countDown(raceSeconds_);
  if (raceSeconds_ == kGo) {
    DogOrder order;
    std::ranges::copy(results_.front().ucDogNum, order.begin());
    raceLayer_->start(order);
    if (isVoiceOn_) MusicMgr::getInstance().playBackMusic("sound_bg_02.mp3");
  }
  if (raceSeconds_ < kEnd) return;
  results_.clear();  // also that of a race that was run meanwhile: nobody will see it
  showUnseen();
  convertToBetLayer();
}

void SaiGouMainMenuScene::showGameEndPop() {
  MusicMgr::getInstance().stopBackMusic();
  playVoice("sound_end.mp3");
  if (!results_.empty()) showPop(makeSaiGouGameEndPop(results_.front(), isVoiceOn_));
}

void SaiGouMainMenuScene::convertToBetLayer() {
  raceSeconds_ = -1;
  raceLayer_->setVisible(false);
  betLayer_->setVisible(true);
  removeAllFirstPop(true);
  isIdleTold_ = false;
  bets_.nextRound();
  shownTotal_ = pushedTotal_ = 0;
  showBets();
  if (isVoiceOn_ && (hasStarted() || isSoundOn())) MusicMgr::getInstance().playBackMusic(kMusic);
  sendLoginPtcl();
}

// First comes what the server has said meanwhile. Asked after a result it would open the next round, and
// nobody would see the race.
void SaiGouMainMenuScene::backInForeground() {
  constexpr double kReads = 0.1;
  if (ServerSocket == 0) bets_.connectionLost();  // those that waited for the next one have been dropped
  if (!hasStarted() || raceSeconds_ >= 0 || isRefused_) return;
  startClock(kUnknownTime);
  engine::once(*this, "backInForeground", kReads, [this] {
    if (raceSeconds_ < 0) results_.empty() ? sendLoginPtcl() : convertToStartRunLayer();
  });
}

// The player who doesn't bet.

void SaiGouMainMenuScene::showOutRoomPop() {
  constexpr double kPatience = 5;
  const auto leaves = [] {
    SceneMgr::getInstance().send(E_CMD_FL_DR_LEAVE);
    leave();
  };
  engine::once(*this, kOut, kPatience, leaves);
  showQuestion(texts::get("SAUGOU_NO_BET"), leaves, [this] { engine::cancel(*this, kOut); });
}

// What the player sees and hears.

void SaiGouMainMenuScene::showBets() {
  betLayer_->showStakes(bets_);
  betLayer_->showTotals(shownTotal_, bets_.ownTotal());
  updateUserInfo();
}

void SaiGouMainMenuScene::updateUserInfo() {
  if (!betLayer_) return;
  const UserData& user = UserData::getInstance();
  betLayer_->showPlayer(user.nickname.empty() ? std::to_string(user.userId) : user.nickname,
                        std::max<std::int64_t>(seenGold(), 0), user.vipLevel());
}

void SaiGouMainMenuScene::setVoice() {
  isVoiceOn_ = !isVoiceOn_;
  betLayer_->showSound(isVoiceOn_);
  isVoiceOn_ ? MusicMgr::getInstance().playBackMusic(kMusic) : MusicMgr::getInstance().stopBackMusic();
}

void SaiGouMainMenuScene::playVoice(const std::string& sound) const {
  if (isVoiceOn_) MusicMgr::getInstance().playSoundEffet(sound);
}

void SaiGouMainMenuScene::tip(const std::string& text) {
  constexpr double kStays = 3.5;
  showSmallTips(text, text, {568, 320}, kStays);
}
