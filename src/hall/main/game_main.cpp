#include "hall/main/game_main.h"

#include <algorithm>

#include "core/host/java_bridge.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/session.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/layout.h"
#include "engine/name_list.h"
#include "engine/settings.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"
#include "engine/timers.h"
#include "net/transport/msg_queue.h"
#include "ui/base_scene.h"
#include "ui/loading_layer.h"

namespace {

enum : int { kLoadingLayout = 3, kMainLayout = 139, kMiddleLayout = 140, kBackground = 142 };  // resource ids

constexpr char kIdleTimer[] = "schedule_startScheduleDisconnect";

// Another layout of the hall brings its room cards along.
bool hasOwnCards() {
  return CppCallJava::getUiTag() == 4;
}

std::vector<std::string> skeletonsToLoad() {
  std::vector<std::string> files{"xingxing_a.ExportJson", "Shuiguoji1.ExportJson"};
  if (hasOwnCards()) return files;
  for (const char letter : {'a', 'b', 'c', 'd', 'e'})
    files.push_back(std::string("dating_") + letter + ".ExportJson");
  return files;
}

// The volume that was put aside when the music was turned down.
void judgeSetBgmVolume() {
  if (engine::settings::getInt("music_back_volume_ctrl") != 1) return;
  engine::settings::setInt("music_back_volume_ctrl", 0);
  MusicMgr::getInstance().setBackgroundMusicVolume(engine::settings::getFloat("music_back_volume_bak"));
}

}  // namespace

std::shared_ptr<RunningScene> GameMain::createScene() {
  return BaseScene::create(engine::make<GameMain>());
}

GameMain* GameMain::current() {
  return dynamic_cast<GameMain*>(SceneMgr::getInstance().getCurView());
}

GameMain::GameMain()
    : Arrival(*this),
      RoomStrip(*this),
      HallDoors(*this),
      HallButtons(*this),
      HallTips(*this),
      HallMessages(*this) {}

bool GameMain::init() {
  if (!BaseView::init()) return false;
  engine::listenKeys(*this, [this](engine::Key key, bool pressed) {
    if (pressed) onKeyPressed(key);
  });
  judgeSetBgmVolume();
  buttons({{"Image_1", "", [] {}, true}, {"Panel_hall_compete", "", [] {}, true}});  // they keep their size
  return true;
}

void GameMain::onEnter() {
  BaseView::onEnter();
  if (std::exchange(firstEnter_, false)) showLoadingLayer();
  windows::onClosed(*this, windows::kPopTimedReward, [this] { startCheckTimedReward(); });
  UserData::getInstance().initBtnTips(UserData::getInstance().userId);
  if (SceneMgr::getInstance().getlastSceneType() != kLoginScene)
    MusicMgr::getInstance().playBackMusic("bgm_lobby.ogg");
}

void GameMain::showLoadingLayer() {
  const auto layer = showLoading(this, ResourceMgr::getInstance().getResCsbName(kLoadingLayout));
  if (SceneMgr::getInstance().getlastSceneType() != kFishingRoom) return;
  session().g_iNeedShowNewGuide = 0;
  if (layer) layer->hideLoadbar();
}

void GameMain::excuTask(LoadingLayer&) {
  engine::pictures::dropUnusedFrames();
  engine::pictures::dropUnusedPictures();
  loading_.start(engine::nameList("load.plist", "gamehall"), skeletonsToLoad(),
                 [this] { loadArmatureEnd(); });
}

int GameMain::onProgress(LoadingLayer& layer) {
  layer.setLoadDesc(texts::get("LOAD_LOADING"));
  return loading_.percent();
}

void GameMain::loadArmatureEnd() {
  reInit();
  const int lastScene = SceneMgr::getInstance().getlastSceneType();
  if (lastScene != kLoginScene) dealHallRefreshInfo();
  sendHallRefresh(lastScene);
  sendGetGoods(0, 200);
  judgeUseOfficalNotice();
  CppCallJava::saveBreakPoint(37);
}

void GameMain::reInit() {
  CppCallJava::saveBreakPoint(36);
  engine::pictures::addSheet("hall_items.plist");
  addSea();
  middleLayout_ = addLayout(kMiddleLayout);
  mainLayout_ = addLayout(kMainLayout);
  engine::settings::setInt("GANE_STATE_CODE", 4);
  initButtons();
  initRoomItems();
  updateUserInfo();
}

void GameMain::addSea() {
  const auto add = [this](const std::shared_ptr<engine::Node>& node) {
    if (node) node->setPosition(568, 320);
    BaseView::add(node);
  };
  add(engine::make<engine::Sprite>(ResourceMgr::getInstance().getResPicName(kBackground)));
  const auto life = engine::make<engine::Skeleton>("beijin");
  life->play("Animation1");
  add(life);
}

// A damaged file gives an empty one: missing widgets do no harm.
std::shared_ptr<engine::Node> GameMain::addLayout(int resourceId) {
  auto layout = engine::layouts::load(ResourceMgr::getInstance().getResCsbName(resourceId));
  if (!layout) layout = engine::make<engine::Node>();
  add(layout);
  return layout;
}

void GameMain::setMainCcsNodeVisible(bool visible) {
  for (const auto& layout : {mainLayout_, middleLayout_})
    if (layout) layout->setVisible(visible);
}

bool GameMain::openUnderLoad(windows::Name<> window) {
  underLoad_ = true;
  const bool opened = windows::open(window);
  underLoad_ = false;
  return opened;
}

void GameMain::showPop(const Pop& pop, bool popIn, bool dim, int opacity) {
  constexpr int kDim = 150;
  underLoad_ ? showUnderLoadPop(pop, false, false, kDim) : BaseView::showPop(pop, popIn, dim, opacity);
}

void GameMain::startScheduleDisconnect() {
  idleSince_ = Util::getTime();
  if (!engine::isScheduled(*this, kIdleTimer))
    engine::every(*this, kIdleTimer, 5, [this](double) { checkIdle(); });
}

void GameMain::checkIdle() {
  constexpr int64_t kPatience = 301'000'000;  // microseconds
  if (Util::getTime() - std::max(idleSince_, lastRequestTime) < kPatience) return;
  giveUpConnection();
  engine::cancel(*this, kIdleTimer);
}

// The next request connects again by itself.
void GameMain::giveUpConnection() {
  SceneMgr::getInstance().clearNetOff();
  MsgQueue::getInstance().clear();
  SceneMgr::getInstance().disconnect();
}

void GameMain::onNetStateChange(int state) {
  state == 1 ? startScheduleDisconnect() : connectionLost();
}

void GameMain::onKeyPressed(engine::Key key) {
  if (key == engine::Key::back && canKeyback() && !SceneMgr::getInstance().isShowWait()) showMainBackLogin();
}

void GameMain::showMainBackLogin() {
  const UserData& user = UserData::getInstance();
  if (!user.newJoyButton || !user.newJoyDot) {
    const bool hasCard = user.monthCardDays > 0 && user.monthGiftState == 1;
    return showQuestion(texts::get(hasCard ? "LEAVE_GAME_TIP_0" : "LEAVE_GAME_TIP_1"),
                        [this] { backToLogin(); });
  }
  const auto tips = showTips(texts::get("LEAVE_THE_FISH_ROOM_4"), PopTips::kConfirmCancle);
  tips->setConfirmBtnWord("word_signin_get.png");
  tips->setCancleBtnWord("word_confirm.png");
  tips->confirmCallback = [](PopTips& box) {
    runPopOutAction(box);
    windows::open(windows::kPopNew7Joy);
  };
  tips->cancelCallback = [this](PopTips& box) {
    runPopOutAction(box);
    backToLogin();
  };
}

void GameMain::backToLogin() {
  giveUpConnection();
  SceneMgr::getInstance().UISwitchTo(kLoginScene);
}

void GameMain::onHandle(const FishMsg& message) {
  if (message.kind == MsgKind::network) dealPtcl(message.network.message());
}

void GameMain::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  BaseView::onTouch(sender, event);
  pressed(sender, event);
}

void GameMain::updateUserInfo() {
  if (!mainLayout_) return;
  updateTopBar();
  updateRoom28LastTime();
}
