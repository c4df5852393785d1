#include "hall/login/fish_login.h"

#include <utility>

#include "core/host/java_bridge.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/named_nodes.h"
#include "engine/picture.h"
#include "engine/settings.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "ui/base_scene.h"
#include "ui/kit/player_page.h"
#include "ui/kit/question.h"
#include "ui/kit/widget_values.h"
#include "ui/stretched_picture.h"

namespace settings = engine::settings;

namespace {

// "LOGIN_BREAK_POINT"
enum Mark { kMade = 7, kLoading = 8, kBuilding = 20, kBuilt = 21 };

int testFlag() {
  return FishData::getInstance().getAppConfig("test").integer();
}

void leaveGame() {
  if (CppCallJava::isGameForThird() == 1) CppCallJava::exitGameForThird();
  CppCallJava::exitGame();
}

// Tells through which channel the game was sold, by the host's payment version; null when it has none.
std::shared_ptr<engine::Node> channelBadge() {
  constexpr float kFontSize = 22, kHeight = 46, kBorder = 15;
  const int channel = integerOf(CppCallJava::getChargeVer());
  if (channel <= 0) return nullptr;
  const std::string key = "CHANNEL_" + std::to_string(channel);
  const auto label = engine::make<engine::Text>(
      Util::converString(Util::parseConfigFile("channel.conf").find(key).text()), kFontSize);
  label->setAnchor(0, 0.5f);
  label->setPosition(kBorder, kHeight / 2);
  auto badge = stretchedPicture("channel_bg.png", {label->size().width + 2 * kBorder, kHeight});
  badge->add(label);
  return badge;
}

}  // namespace

std::shared_ptr<RunningScene> FishLogin::createScene() {
  return BaseScene::create(engine::make<FishLogin>());
}

FishLogin::FishLogin()
    : SceneView({.layout = "FishLogin.csb", .stateCode = 3, .resGroup = kRoomsRes}),
      firstStart_(SceneMgr::getInstance().getCurSceneType() == kNoScene),
      login_(*this, [this] { loadAccountUI(); }),
      dialogs_(*this, login_) {
  setPressStyle({.scale = 0.9f});
  buttons({{"game_exit", "", CppCallJava::thirdAccountSwitch},
           {"qq_login", kPressSound, CppCallJava::qqLogin},
           {"wx_login", kPressSound, CppCallJava::wxLogin},
           {"third_account_login", kPressSound, CppCallJava::thirdAccountSwitch},
           {"quick_login", kPressSound, CppCallJava::thirdAccountLogin},
           {"Panel_miss_password", kPressSound,
            [] { player_page::open("URL_FORGET", "ANY_FORGETPWD", "word_webview_reser_pwd.png"); }},
           {"help_server", kPressSound, [this] { showHelp(); }}});
}

bool FishLogin::init() {
  if (!SceneView::init()) return false;
  UserData::getInstance().clearUsreLoginInfo();
  login_.useSavedAccount();
  CppCallJava::saveBreakPoint(kMade);
  hostSignals().accountsBrought.connect(*this, [this] {
    if (SceneMgr::getInstance().getCurSceneType() == kLoginScene) login_.reloadCurrentAccount();
  });
  ResourceMgr::getInstance().exhausted.connect(*this, [this] { removeLoading(); });
  SceneMgr::getInstance().setNotificationNode(nullptr);
  return true;
}

void FishLogin::onEnter() {
  MusicMgr::getInstance().playBackMusic("bgm_lobby.ogg");  // while the game is brought up to date, too
  SceneView::onEnter();
}

// After another scene the screen stands at once, under the loading layer when the rooms have changed.
void FishLogin::showLoadingLayer() {
  ServerAddress::urlForLoginWithOutAccounts();
  firstStart_ ? CppCallJava::saveBreakPoint(kLoading) : showLayout();
  if (!firstStart_ && !UserData::getInstance().reloadRooms) return;
  const std::string file = "LoadingLayer.csb";
  if (!showLoading(this, ResourceMgr::getInstance().getCsbName(file))) layoutMissing(file);
}

void FishLogin::excuTask(LoadingLayer& layer) {
  if (!firstStart_) return SceneView::excuTask(layer);
  engine::pictures::dropUnusedFrames();
  engine::pictures::dropUnusedPictures();
  update_ = std::make_unique<LoginUpdate>(layer, login_.currentAccount().userId,
                                          settings::getInt("GANE_STATE_CODE", 1), [this] { showLayout(); });
  update_->startUpdate();
}

int FishLogin::onProgress(LoadingLayer& layer) {
  return update_ ? update_->onProgress() : SceneView::onProgress(layer);
}

// The rooms are up to date, and the screen stands already.
void FishLogin::load() {
  UserData::getInstance().reloadRooms = false;
  FishData::getInstance().loadFishConfig();
}

void FishLogin::layoutMissing(const std::string&) {
  SceneMgr::end();
}

void FishLogin::reInit() {
  CppCallJava::saveBreakPoint(kBuilding);
  settings::setText("GANE_STATE_OUT_TIME", "0");
  showLoginButtons();
  showVersion();
  login_.useSavedAccount();
  showChannel();
  popResExceptionTips();
  engine::once(*this, "SCHEDULE_POP_LOGIN_NOTICE", 0.2, [this] { popLoginNotice(); });
  engine::once(*this, "auto login", 0, [this] { login_.autoRegisterLogin(); });
  CppCallJava::saveBreakPoint(kBuilt);
}

// Those that the host offers and wants to be seen.
void FishLogin::showLoginButtons() {
  constexpr float kMiddle = 568;
  const int hidden = UserData::getInstance().interfaceWord;
  const bool tencent = CppCallJava::isTencentLogin() >= 1;
  engine::setVisible(layout(), "qq_login", tencent);
  engine::setVisible(layout(), "wx_login", tencent);
  engine::setVisible(layout(), "nickname_login", !(hidden & kHideNicknameLogin));
  engine::setVisible(layout(), "create_accout", !(hidden & kHideAccountCreation));
  engine::setVisible(layout(), "third_account_login", CppCallJava::isNeedThirdAccountLogin() >= 1);
  const engine::Node* outside = layout()->find("third_account_login");
  engine::Node* quick = layout()->find("quick_login");
  if (quick && !(outside && outside->isVisible())) quick->setPosition(kMiddle, quick->position().y);
}

void FishLogin::showVersion() {
  const int version = CppCallJava::getVersionCode();
  if (version < 1) showNotice(formatText("VERSION IS ERROR %d", version));
  std::string text =
      formatText("%s.%d", CppCallJava::getVersionName(), UserData::getInstance().getVersion(kHallRes));
  if (testFlag() == 1) text += ".TEST";
  engine::setText(layout(), "Text_version", text);
}

void FishLogin::loadAccountUI() {
  if (!layout()) return;
  const UserData& user = UserData::getInstance();
  const bool shown = !(user.interfaceWord & kHideAccounts) && !user.getAccouts().empty();
  for (const char* widget : {"account_bg", "accout_text", "change_accout"})
    engine::setVisible(layout(), widget, shown);
  widgets::setLine(layout(), "accout_text", login_.currentAccount().name);
  const bool hasNotice = layout()->find("Node_notice/Text_info");
  engine::setVisible(layout(), "Node_notice", hasNotice);
  engine::setText(layout(), "Node_notice/Text_info",
                  texts::get("EDITION_" + std::to_string(CppCallJava::getEdition())));
}

// In the lower right corner.
void FishLogin::showChannel() {
  const auto badge = channelBadge();
  if (!badge) return;
  badge->setPosition(engine::kDesign.width - badge->size().width / 2 - 30, badge->size().height / 2);
  add(badge);
}

// The game has come back here for want of resources.
void FishLogin::popResExceptionTips() {
  const ResourceMgr& resources = ResourceMgr::getInstance();
  if (!resources.hasFailed()) return;
  showNotice(texts::get("LEAVE_LOGIN_EXCEPTION", login_.currentAccount().name, resources.lastFailureId()),
             CppCallJava::reStartPkg);
}

void FishLogin::popLoginNotice() {
  if (SceneMgr::getInstance().getCurView() != this) return;  // a new player has just been let in
  const bool registers = settings::getInt("FS_AUTO_REGISTER") != 0;
  if (firstStart_ && !registers && !getNowHasPops() && UserData::getInstance().isHasNoticeInfo())
    windows::open(windows::kPopLoginNotice);
}

// When missing resources have sent the player back here, nobody else ends his wait.
void FishLogin::onHandle(const FishMsg& message) {
  if (message.kind == MsgKind::network && ResourceMgr::getInstance().hasFailed())
    SceneMgr::getInstance().showWait(false);
  SceneView::onHandle(message);
}

void FishLogin::onNetStateChange(int state) {
  if (state < 0) login_.useSavedAccount();
}

void FishLogin::onBackKey() {
  if (!layout()) return;
  const auto tips = showTips(texts::get("LEAVE_LOGIN_TIP"), PopTips::kConfirmClose);
  tips->closeCallback = closing({});
  tips->confirmCallback = closing(leaveGame);
}

void FishLogin::showHelp() {
  const std::string page = FishData::getInstance().getUrlByKey("URL_SERVER", testFlag());
  ask(*this, {.text = "Please contact our customer service:\n" + page,
              .confirmed = [page] { CppCallJava::openBrowser(page); },
              .confirmWord = "service_btn_w_goto.png",
              .cancelWord = "service_btn_w_close.png",
              .cancelButton = "btn_yellow_bg.png"});
}
