#include "games/cards/frame/side_game_view.h"

#include <utility>

#include "core/host/host_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "net/transport/fish_msg.h"
#include "net/transport/msg_queue.h"

SideGameView::SideGameView(Game game)
    : SceneView([&] {
        Screen screen = game.screen;
        if (!screen.loadingLayout.empty()) screen.loadingLayout = "LoadingExtend.csb";
        screen.loadingText = "LOAD_EXTEND_LOAD";
        screen.resGroup = game.row.resGroup;
        return screen;
      }()),
      game_(std::move(game)) {
  setPressStyle({.sounds = game_.row.sounds});
}

int SideGameView::serverType() const {
  return game_.row.serverType;
}

void SideGameView::onEnter() {
  if (game_.isQuietWhileLoading) MusicMgr::getInstance().stopBackMusic();
  SceneView::onEnter();
}

void SideGameView::onExit() {
  SceneView::onExit();
  MusicMgr::getInstance().stopAllEffet();
}

void SideGameView::reInit() {
  constexpr char kEverySecond[] = "TimerCallback";
  if (!game_.music.empty()) switchSound(isSoundOn());
  start();
  hasStarted_ = true;
  if (game_.retries == 0) askForGoods();  // before he can play
  engine::every(*this, kEverySecond, 1, [this](double) {
    if (hasGivenUp_) return;
    everySecond();
    checkReLink();
    askForGoods();
  });
}

// After the game's own question, which tells how the round stands. A server may hang up on this one: what else was asked
// for would be lost, and a game without a way back would send the player away.
void SideGameView::askForGoods() const {
  if (!isLinkLost_ && !isAsking()) SceneMgr::getInstance().askForGoods();
}

// The connection.

bool SideGameView::isFromServer(const FishMsg& message) {
  return message.kind == MsgKind::network && message.network.status == 1;
}

void SideGameView::onHandle(const FishMsg& message) {
  if (isFromServer(message)) netNotice_.arrived();
  SceneView::onHandle(message);
}

bool SideGameView::onLinkError() {
  if (game_.retries == 0) return tellLoss();
  if (!isUpdating()) isLinkLost_ = true;
  return true;
}

// Whoever takes the wait layer away tells the player. But it also goes with a new connection, before the
// request that was kept for it goes out.
bool SideGameView::tellLoss() {
  if (!isAsking() || SceneMgr::getInstance().isShowWait()) return false;
  stopHoping();
  return true;
}

void SideGameView::checkReLink() {
  if (!isLinkLost_ || hasGivenUp_) return;
  if (tries_++ >= game_.retries) return stopHoping();
  isLinkLost_ = false;
  retry();
}

// The game's own question still has to go out when somebody else has brought the new connection.
void SideGameView::answered() {
  tries_ = 0;
}

void SideGameView::hopeAgain(int triesUsed) {
  hasGivenUp_ = false;
  isLinkLost_ = true;
  tries_ = triesUsed;
}

void SideGameView::stopHoping() {
  if (!std::exchange(hasGivenUp_, true)) giveUp();
}

void SideGameView::giveUp() {
  giveUp(texts::get(game_.lostText));
}

void SideGameView::giveUp(const std::string& text) {
  SceneMgr::getInstance().clearNetOff();
  MsgQueue::getInstance().clear();
  SceneMgr::getInstance().sendAway(text);
}

// What the player owns.

std::int64_t SideGameView::ownGold() {
  return UserData::getInstance().getPropNum(kGold);
}

void SideGameView::bookGold(std::int64_t gold) {
  UserData::getInstance().earnProp(kGold, gold - ownGold());
}

void SideGameView::setGold(std::int64_t gold) {
  bookGold(gold);
  engine::send(events::kUserInfo);
}

void SideGameView::bookUnseen(std::int64_t gold) {
  const std::int64_t before = ownGold();
  bookGold(gold);
  holdBack(ownGold() - before);
}

void SideGameView::showUnseen() {
  unseen_ = 0;
  engine::send(events::kUserInfo);
}

void SideGameView::goodsOutdated() {
  SceneMgr::getInstance().goodsOutdated();
}

void SideGameView::offerGold() {
  if (hostBridge().hasShop()) return SceneMgr::getInstance().popBaseViewBuy();
  showFailure(FAIL_GOLD_NOT_ENOUGH);
}

// The way out.

void SideGameView::leave() {
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}

void SideGameView::turnAway(int result) {
  SceneMgr::getInstance().sendAway(whyTurnedAway(result), result);
}

std::string SideGameView::whyTurnedAway(int result) const {
  switch (result) {
    case FAIL_WINLOSE_LIMIT:
      return texts::get(game_.limitText);
    case FAIL_GOLD_NOT_ENOUGH:
      return texts::get("DDZ_GOLD_NOT_ENOUGH");
    case FAIL_SYSTEM:
    case FAIL_USER_NOT_RECORD:  // in general words there is no such account
      return texts::get(game_.lostText);
    default:
      return texts::failure(result);
  }
}

void SideGameView::askToLeave(const std::string& textKey, std::function<void()> left) {
  showQuestion(texts::get(textKey), [left = std::move(left)] {
    if (left) left();
    leave();
  });
}

// Sounds.

void SideGameView::playSound(const std::string& file, bool loop, bool force) const {
  MusicMgr::getInstance().playSoundEffet(file, loop, game_.row.sounds, force);
}

void SideGameView::stopSound(const std::string& file) const {
  MusicMgr::getInstance().stopSoundEffet(file, game_.row.sounds);
}

bool SideGameView::isSoundOn() const {
  return MusicMgr::getInstance().isEffectOn(game_.row.sounds);
}

void SideGameView::switchSound(bool on) {
  MusicMgr& music = MusicMgr::getInstance();
  if (on != isSoundOn()) music.setEffectOn(game_.row.sounds, on);
  if (game_.music.empty()) return;
  on ? music.playBackMusic(game_.music) : music.stopBackMusic();
}
