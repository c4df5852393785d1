#include "hall/main/game_main.h"

#include <algorithm>
#include <utility>

#include "core/host/java_bridge.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/session.h"
#include "engine/settings.h"
#include "engine/skeleton.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"
#include "ui/base_scene.h"
#include "ui/kit/text_input.h"
#include "ui/loading_layer.h"

namespace {

constexpr const char *kLoadingLayout = "LoadingLayer.csb", *kUnknown = "UNKNOWN";

std::vector<std::string> skeletonsToLoad() {
  const bool layoutBringsCards = CppCallJava::getUiTag() == 4;
  std::vector<std::string> files{"xingxing_a.ExportJson", "Shuiguoji1.ExportJson"};
  if (layoutBringsCards) return files;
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
    : SceneView({.layout = "GameMain.csb",
                 .stateCode = 4,
                 .loadingLayout = kLoadingLayout,
                 .sheets = "gamehall",
                 .skeletons = skeletonsToLoad()}) {
  setPressStyle({.scale = 0.9f});
  overhear<mtPtclGetPackage_resp>([this](const auto& page) {
    const bool isRefused = page.sResult != OK;
    if (!std::exchange(areGoodsRefused_, isRefused) && isRefused) showFailure(page.sResult);
    missesNews_ = false;
    buttons_.setFsMeltBtnTipsVisible(HallButtons::judgeFsMeltBtnTipsVisible());
  });
}

bool GameMain::init() {
  judgeSetBgmVolume();
  return SceneView::init();
}

void GameMain::onEnter() {
  SceneView::onEnter();
  UserData::getInstance().initBtnTips(UserData::getInstance().userId);
  engine::subscribe(*this, events::kAnswerMissed, [this](const engine::Event&) {
    if (layout()) refresh_.startQuietRefresh();  // else it is about to ask
  });
  if (SceneMgr::getInstance().getlastSceneType() != kLoginScene)
    MusicMgr::getInstance().playBackMusic("bgm_lobby.ogg");
}

void GameMain::showLoadingLayer() {
  if (SceneMgr::getInstance().getlastSceneType() != kFishingRoom) return SceneView::showLoadingLayer();
  session().g_iNeedShowNewGuide = 0;
  const auto layer = showLoading(this, ResourceMgr::getInstance().getCsbName(kLoadingLayout));
  layer ? layer->hideLoadbar() : layoutMissing(kLoadingLayout);
}

void GameMain::showLayout() {
  CppCallJava::saveBreakPoint(36);
  engine::pictures::addSheet("hall_items.plist");
  SceneView::showLayout();
}

void GameMain::reInit() {
  addSea();
  rooms_.initRoomItems();
  tips_.initTips();
  buttons_.initButtons();
  relief_.resetGivenGoldUI();
  updateUserInfo();
  askServer();
  CppCallJava::saveBreakPoint(37);
}

void GameMain::addSea() {
  const auto addBehind = [this](const std::shared_ptr<engine::Node>& node) {
    if (!node) return;
    node->setPosition(568, 320);
    add(node, -1);
  };
  addBehind(engine::make<engine::Sprite>(ResourceMgr::getInstance().getTexSprName("MainUIBg.jpg")));
  const auto life = engine::make<engine::Skeleton>("beijin");
  life->play("Animation1");
  addBehind(life);
}

void GameMain::askServer() {
  const int lastScene = SceneMgr::getInstance().getlastSceneType();
  lastScene == kLoginScene ? awaitPlayer() : dealHallRefreshInfo();
  refresh_.sendHallRefresh(lastScene);
  SceneMgr::getInstance().goodsOutdated();
  notices_.judgeUseOfficalNotice();
}

// Who has just logged in sees the loading screen until the hall knows what is his, unless that takes long.
void GameMain::awaitPlayer() {
  constexpr double kLongest = 5;
  engine::once(*this, kUnknown, kLongest, [] {});
}

int GameMain::onProgress(LoadingLayer& layer) {
  constexpr int kAlmost = 99;
  const int percent = SceneView::onProgress(layer);
  return engine::isScheduled(*this, kUnknown) ? std::min(percent, kAlmost) : percent;
}

// As the player state knows it, before the server has answered.
void GameMain::dealHallRefreshInfo() {
  showPlayer();
  places_.arrange();
  if (!UserData::getInstance().iosReview) {
    if (!tips_.isShowingTip()) tips_.showNextBtnTips();
    if (UserData::getInstance().officialNotice) notices_.startOfficalNotice();
  }
  engine::send(events::kUserInfo);
  afterHallInitWillShow();
}

void GameMain::showPlayer() {
  buttons_.dealHallButtons();
  rooms_.brushRoomItems();
}

// A server that hangs up on him says this with each new connection. What the hall asks for then would connect again at
// once, or be waited for in vain.
void GameMain::refreshed(const mtPtclHallRefresh_resp& reply) {
  const bool hasHungUp = LoginStatus == 1;
  if (hasHungUp && !refresh_.isFirst()) return refreshedQuietly(reply);
  showPlayer();
  engine::cancel(*this, kUnknown);
  onceLoaded([this, reply, isFirst = refresh_.isFirstAfterLogin()] {
    activities_.HallRefresh_Pop_Activity(reply,
                                         [this, reply, isFirst] { arrival_.dealShowPop(reply, isFirst); });
  });
  engine::send(events::kUserInfo);
  places_.arrange();
  tips_.HallRefresh_HallTips(reply);
  if (refresh_.isFirst()) SceneMgr::getInstance().checkChargeNote();  // each report uses up a repeat
  guild_.createGuildButton();
  wayOut_.startScheduleDisconnect();
  timedReward_.startCheckTimedReward();
}

void GameMain::refreshedQuietly(const mtPtclHallRefresh_resp& reply) {
  showPlayer();
  engine::send(events::kUserInfo);
  places_.arrange();
  arrival_.offerReliefGold(reply);
}

// Nothing opens over the loading layer: its end brings what has come before.
void GameMain::onceLoaded(std::function<void()> greeting) {
  isLoaded_ ? greeting() : greetings_.push_back(std::move(greeting));
}

void GameMain::compeletTask() {
  isLoaded_ = true;
  for (const auto& greeting : std::exchange(greetings_, {})) greeting();
}

// Rooms and games say what the player has come back for.
void GameMain::afterHallInitWillShow() {
  enum { kToPrix = 3, kToSideGames = 4, kToChallenges = 6 };
  switch (UserData::getInstance().returnTarget) {
    case kToPrix:
      openUnderLoad(windows::kPopPrix);
      break;
    case kToSideGames:
      if (HallDoors::isOpenMiniGame() && openUnderLoad(windows::kPopMiniGame))
        doors_.setMainCcsNodeVisible(false);
      break;
    case kToChallenges:
      doors_.showCompScene(true);
      openUnderLoad(windows::kPopTzsInfo);
      break;
  }
}

// Below the loading layer, where the window waits until that closes.
bool GameMain::openUnderLoad(windows::Name<> window) {
  underLoad_ = true;
  const bool opened = windows::open(window);
  underLoad_ = false;
  return opened;
}

void GameMain::showPop(const Pop& pop, bool popIn, bool dim, int opacity) {
  constexpr int kDim = 150;
  underLoad_ ? showUnderLoadPop(pop, false, false, kDim) : SceneView::showPop(pop, popIn, dim, opacity);
}

void GameMain::onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  SceneView::onEvent(sender, event);
  text_input::typed(sender, event);
}

// What was asked for is asked for again. Who only sits there can wait: all have lost their connection in this moment.
void GameMain::onNetStateChange(int state) {
  missesNews_ = true;
  if (state == 1) return connected();
  if (refresh_.answersLost()) SceneMgr::getInstance().goodsOutdated();
}

// Perhaps by what he does in a window. A list of his goods that has been asked for may be on its way.
void GameMain::connected() {
  constexpr double kOnItsWay = 3;  // seconds
  wayOut_.startScheduleDisconnect();
  engine::once(*this, "connected", kOnItsWay, [this] {
    const bool mayAsk = ServerSocket > 0 && !areGoodsRefused_;
    if (missesNews_ && mayAsk) SceneMgr::getInstance().goodsOutdated();
  });
}

void GameMain::onPress(engine::Widget& button) {
  tips_.tipPressed(button);
  catchUp();
}

// What he does comes first: it may lead him away, or connect by what it asks for. After a return to the game the news
// of a loss comes first, too.
void GameMain::catchUp() {
  engine::once(*this, "he is there", 0, [this] {
    if (!layout()) return;  // it is about to ask
    refresh_.catchUp();
    if (missesNews_ || ServerSocket == 0) SceneMgr::getInstance().goodsOutdated();
    missesNews_ = false;
  });
}

void GameMain::updateUserInfo() {
  if (!layout()) return;
  topBar_.updateTopBar();
  buttons_.dealOffers();
  places_.setLeftBtnPos();
  if (UserData::getInstance().getPropNum(kGold) > 0 && !relief_.isReliefClaimable())
    relief_.resetGivenGoldUI();
  rooms_.updateLimits();
  rooms_.updateRoom28LastTime();
}
