/*
 * Gives the rest of the game one object to call and passes nearly every call on to the part that
 * does the work, with all parts held in one SceneParts. The constructor and reset() build a fresh
 * set of them and put the scene and background values in net back to their start. Little is
 * decided here; end() is the main exception, as its steps have an order. References handed out
 * lead into the parts, so they do not outlast a reset().
 */
#include "core/scene/scene_mgr.h"

#include "core/host/java_bridge.h"
#include "core/host/leave_marks.h"
#include "core/player/user_data.h"
#include "core/scene/fishing_room.h"
#include "core/scene/parts.h"
#include "engine/lasting.h"
#include "engine/stage.h"
#include "engine/timers.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"

SceneMgr& SceneMgr::getInstance() {
  return engine::lasting<SceneMgr>();
}

SceneMgr::SceneMgr() {
  reset();
}

// Defined here and not in the header, because unique_ptr can delete SceneParts only where that
// type is complete.
SceneMgr::~SceneMgr() = default;

void SceneMgr::reset() {
  // The new parts are built before the assignment destroys the old ones, so for a moment both sets
  // exist.
  parts_ = std::make_unique<SceneParts>();
  net::currentScene = kNoScene;
  net::inBackground = false;
}

void SceneMgr::UISwitchTo(int tag, std::shared_ptr<RunningScene> scene) {
  parts_->switching.UISwitchTo(tag, std::move(scene));
}

// A borrowed pointer: Screen holds the scene only weakly, so this is null once the scene is gone
// and must not be stored beyond its life.
RunningScene* SceneMgr::getCurScene() const {
  return parts_->screen.scene();
}

RunningView* SceneMgr::getCurView() const {
  return parts_->screen.view();
}

int SceneMgr::getCurSceneType() const {
  return parts_->screen.tag();
}

// Showing the same tag twice in a row makes this equal to getCurSceneType().
int SceneMgr::getlastSceneType() const {
  return parts_->screen.last();
}

void SceneMgr::enterRoom(int roomId, int deskId, int number) {
  parts_->servers.enterRoom(roomId, deskId, number);
}

void SceneMgr::enterGame(int serverType) {
  parts_->servers.enterGame(serverType);
}

// Held weakly, so this does not keep the room alive; whoever owns it must.
void SceneMgr::setFishingRoom(std::weak_ptr<FishingRoom> room) {
  parts_->screen.setFishingRoom(std::move(room));
}

// Null whenever the current tag is not kFishingRoom, even if the room that was set still lives.
// The caller shares ownership while he holds the result.
std::shared_ptr<FishingRoom> SceneMgr::fishingRoom() const {
  return parts_->screen.fishingRoom();
}

void SceneMgr::update() {
  parts_->update();
}

void SceneMgr::enterBackGroud() {
  parts_->background.enterBackGroud();
}

void SceneMgr::enterForeGroud() {
  parts_->background.enterForeGroud();
}

bool SceneMgr::bEnterBack() const {
  return parts_->background.entered();
}

// What has to outlast the game is stored first. Then the parts' calls for every frame are
// cancelled and the queue is cleared, and the stage ends last. Being static, it reaches the parts
// through getInstance().
void SceneMgr::end() {
  leave_marks::storeEnd();
  UserData::getInstance().writeUnsaved();
  engine::cancelEveryFrame(*getInstance().parts_);
  MsgQueue::getInstance().clearAtEndOfGame();
  engine::stage::end();
}

// The templates in the header go through this call, since SceneParts is only declared there and
// its members cannot be reached.
Requests& SceneMgr::requests() {
  return parts_->requests;
}

OpenQuestions& SceneMgr::questions() {
  return parts_->questions;
}

void SceneMgr::send_withhead(int id, const void* body, int length) {
  parts_->requests.send_withhead(id, body, length);
}

void SceneMgr::send_SendQue(const void* packet, int length) {
  parts_->requests.send_SendQue(packet, length);
}

void SceneMgr::clearNetOff() {
  parts_->requests.clearNetOff();
}

bool SceneMgr::isKept(int id) const {
  return parts_->requests.isKept(id);
}

// The text counts only when a wait begins. False ends all waits, not just the one begun by an
// earlier true.
void SceneMgr::showWait(bool show, const std::string& text) {
  show ? parts_->waits.beginForAny(text) : parts_->waits.endAll();
}

bool SceneMgr::isShowWait() const {
  return parts_->waits.isShown();
}

Waits& SceneMgr::waits() {
  return parts_->waits;
}

ContestFarewell& SceneMgr::contestFarewell() {
  return parts_->farewell;
}

// Without a running scene this does nothing, and once the player is sent away Screen turns true
// into false.
void SceneMgr::showWaitCharge(bool show) {
  parts_->screen.showWaitCharge(show);
}

void SceneMgr::disconnect(int tag) {
  Connection::disconnect(tag);
}

// Goes to the failures part and not directly to Requests::giveUpConnection(), which bears the same
// name but needs a tag.
void SceneMgr::giveUpConnection() {
  parts_->failures.giveUpConnection();
}

void SceneMgr::goodsOutdated() {
  parts_->goods.outdated();
}

void SceneMgr::askForGoods() {
  parts_->goods.askInSideGame();
}

// The type that send_SendQue() puts on what it queues over an open socket. The server that
// connectAgain() picks comes from getServerTypeByScene() instead.
int SceneMgr::getServerType() const {
  return parts_->connection.serverType();
}

void SceneMgr::setConnectInfo(int serverType, const std::string& address, const std::string& secondAddress,
                              std::uint16_t port) {
  parts_->connection.setConnectInfo(serverType, address, secondAddress, port);
}

std::string SceneMgr::getGameHallIp() const {
  return parts_->connection.address(0);
}

void SceneMgr::setReconnectHall(int on) {
  parts_->connection.setReconnectHall(on);
}

// Looked up in a fixed table of room ranges: room 12 gives 2 and room 24 gives 16. A room in no
// range, such as 0 or 68, gives 0, which is also the hall's type.
int SceneMgr::getServerTypeByRoomId(int roomId) {
  return server_types::ofRoom(roomId);
}

int SceneMgr::getServerTypeByScene() const {
  return parts_->connection.getServerTypeByScene();
}

void SceneMgr::setUISwitchToServerType(int serverType) {
  parts_->servers.setUISwitchToServerType(serverType);
}

int SceneMgr::getUISwitchToServerType() const {
  return parts_->servers.getUISwitchToServerType();
}

void SceneMgr::sendGetGameAddr(int serverType, int roomId, int deskId) {
  parts_->servers.sendGetGameAddr(serverType, roomId, deskId);
}

void SceneMgr::sendAway(const std::string& why, int result) {
  parts_->servers.sendAway(why, result);
}

void SceneMgr::charge(int payPoint, int amount, int entrance) {
  parts_->payments.charge(payPoint, amount, entrance);
}

// The host's shop opens where it always does.
void SceneMgr::popBaseViewBuy(ShopPop::ShopType /*type*/, bool /*flag*/) {
  CppCallJava::startThirdCharge();
}

// The type makes no difference to what opens, as popBaseViewBuy() ignores it.
void SceneMgr::offerShop(ShopPop::ShopType type) {
  if (hostBridge().hasShop()) popBaseViewBuy(type);
}

void SceneMgr::sendPingWithCharge() {
  parts_->payments.sendPingWithCharge();
}

void SceneMgr::checkChargeNote() {
  parts_->payments.checkChargeNote();
}

void SceneMgr::sendGetTimedGift() {
  parts_->gifts.sendGetTimedGift();
}

void SceneMgr::sendTimedGiftOpen(int giftId) {
  parts_->gifts.sendTimedGiftOpen(giftId);
}

// A copy: it does not follow later changes of the gift, so ask again for the current state.
mtPtclTimedGift SceneMgr::getTimeGiftInfo() const {
  return parts_->gifts.getTimeGiftInfo();
}

float SceneMgr::getTimeGiftLeft() const {
  return parts_->gifts.timeGiftLeft();
}

void SceneMgr::setFirstToTimedGift(bool on) {
  parts_->gifts.setFirstToTimedGift(on);
}

void SceneMgr::popTimeGift() {
  parts_->gifts.popTimeGift();
}

void SceneMgr::getMonthCardGift(bool offersVip) {
  parts_->monthCard.getGift(offersVip);
}

void SceneMgr::sendDailyGiftList() {
  parts_->gifts.sendDailyGiftList();
}

mtDailyGiftInfo SceneMgr::getDailyGiftInfoRoom28() const {
  return parts_->gifts.getDailyGiftInfoRoom28();
}

void SceneMgr::setNotificationNode(std::shared_ptr<engine::Node> node) {
  parts_->guild.setNotificationNode(std::move(node));
}

// The caller gets no share in the node's ownership, unlike what setNotificationNode() takes.
engine::Node* SceneMgr::getNotificationNode() const {
  return parts_->guild.getNotificationNode();
}

void SceneMgr::setNotificationNodeVisible(bool visible) {
  parts_->guild.setNotificationNodeVisible(visible);
}

void SceneMgr::setGuildIconPosition(engine::Vec2 position) {
  parts_->guild.setGuildIconPosition(position);
}

engine::Vec2 SceneMgr::getGuildIconPosition() const {
  return parts_->guild.getGuildIconPosition();
}

void SceneMgr::setGuildIconTips(int value, int kind) {
  parts_->guild.setGuildIconTips(value, kind);
}

int SceneMgr::isGuildIconTips(int kind) const {
  return parts_->guild.isGuildIconTips(kind);
}

void SceneMgr::showGuildPop() {
  parts_->guild.showGuildPop();
}
