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
#include "engine/layout.h"
#include "engine/picture.h"
#include "engine/settings.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "hall/login/channel_badge.h"
#include "hall/login/create_accout.h"
#include "hall/login/nickname_login.h"
#include "hall/login/switch_accout.h"
#include "ui/base_scene.h"
#include "ui/kit/player_page.h"
#include "ui/kit/question.h"
#include "ui/loading_layer.h"

namespace settings = engine::settings;

namespace {

enum : int { kLoadingLayout = 3, kLoginLayout = 121 };  // resource ids
constexpr int kRoomConfiguration = 10;                  // group of resources

constexpr char kStateCode[] = "GANE_STATE_CODE";
constexpr int kLoginState = 3;

// "LOGIN_BREAK_POINT"
enum Mark { kMade = 7, kLoading = 8, kBuilding = 20, kBuilt = 21 };

int testFlag() {
  return FishData::getInstance().getAppConfig("test").integer();
}

void leaveGame() {
  if (CppCallJava::isGameForThird() == 1) CppCallJava::exitGameForThird();
  CppCallJava::exitGame();
}

}  // namespace

std::shared_ptr<RunningScene> FishLogin::createScene() {
  return BaseScene::create(engine::make<FishLogin>());
}

FishLogin::FishLogin()
    : AccountLogin(*this), firstStart_(SceneMgr::getInstance().getCurSceneType() == kNoScene) {}

bool FishLogin::init() {
  if (!BaseView::init()) return false;
  UserData::getInstance().clearUsreLoginInfo();
  useSavedAccount();
  CppCallJava::saveBreakPoint(kMade);
  hostSignals().accountsBrought.connect(*this, [this] {
    if (SceneMgr::getInstance().getCurSceneType() == kLoginScene) reloadCurrentAccount();
  });
  ResourceMgr::getInstance().exhausted.connect(*this, [this] { removeLoading(); });
  if (!firstStart_) reInit();
  SceneMgr::getInstance().setNotificationNode(nullptr);
  return true;
}

void FishLogin::onEnter() {
  BaseView::onEnter();
  MusicMgr::getInstance().playBackMusic("bgm_lobby.ogg");
  if (!std::exchange(firstEnter_, false)) return;
  ServerAddress::urlForLoginWithOutAccounts();
  if (firstStart_) CppCallJava::saveBreakPoint(kLoading);
  if (firstStart_ || UserData::getInstance().reloadRooms)
    showLoading(this, ResourceMgr::getInstance().getResCsbName(kLoadingLayout));
}

void FishLogin::excuTask(LoadingLayer& layer) {
  if (UserData::getInstance().reloadRooms) return startUpdateRoomCfg(layer);
  engine::pictures::dropUnusedFrames();
  engine::pictures::dropUnusedPictures();
  update_ = std::make_unique<LoginUpdate>(layer, currentAccount().userId, settings::getInt(kStateCode, 1),
                                          [this] { reInit(); });
  update_->startUpdate();
}

int FishLogin::onProgress(LoadingLayer&) {
  if (roomUpdate_ && UserData::getInstance().reloadRooms) return roomUpdate_->getPrecent();
  return update_ ? update_->onProgress() : 100;
}

void FishLogin::startUpdateRoomCfg(LoadingLayer& layer) {
  roomUpdate_ = std::make_unique<UpdateDownLoad>(kRoomConfiguration, layer);
  roomUpdate_->endCallback = [this] { updateRoomCfgEnd(); };
  roomUpdate_->checkUpdate();
}

void FishLogin::updateRoomCfgEnd() {
  UserData::getInstance().reloadRooms = false;
  FishData::getInstance().loadFishConfig();
}

void FishLogin::reInit() {
  CppCallJava::saveBreakPoint(kBuilding);
  settings::setInt(kStateCode, kLoginState);
  settings::setText("GANE_STATE_OUT_TIME", "0");
  layout_ = engine::layouts::load(ResourceMgr::getInstance().getResCsbName(kLoginLayout));
  if (!layout_) return SceneMgr::end();
  add(layout_);
  engine::listenKeys(*this, [this](engine::Key key, bool pressed) {
    if (pressed) onKeyPressed(key);
  });
  showLoginButtons();
  showVersion();
  useSavedAccount();
  showChannel();
  popResExceptionTips();
  engine::once(*this, "SCHEDULE_POP_LOGIN_NOTICE", 0.2, [this] { popLoginNotice(); });
  engine::once(*this, "auto login", 0, [this] { autoRegisterLogin(); });  // the wait layer needs this scene
  CppCallJava::saveBreakPoint(kBuilt);
}

// Those that the host offers and wants to be seen.
void FishLogin::showLoginButtons() {
  constexpr float kMiddle = 568;
  const int hidden = UserData::getInstance().interfaceWord;
  const bool tencent = CppCallJava::isTencentLogin() >= 1;
  engine::setVisible(layout_.get(), "qq_login", tencent);
  engine::setVisible(layout_.get(), "wx_login", tencent);
  engine::setVisible(layout_.get(), "nickname_login", !(hidden & kHideNicknameLogin));
  engine::setVisible(layout_.get(), "create_accout", !(hidden & kHideAccountCreation));
  engine::setVisible(layout_.get(), "third_account_login", CppCallJava::isNeedThirdAccountLogin() >= 1);
  const engine::Node* outside = layout_->find("third_account_login");
  engine::Node* quick = layout_->find("quick_login");
  if (quick && !(outside && outside->isVisible())) quick->setPosition(kMiddle, quick->position().y);
}

void FishLogin::showVersion() {
  const int version = CppCallJava::getVersionCode();
  if (version < 1) showNotice(formatText("VERSION IS ERROR %d", version));
  std::string text =
      formatText("%s.%d", CppCallJava::getVersionName(), UserData::getInstance().getVersion(kHallRes));
  if (testFlag() == 1) text += ".TEST";
  engine::setText(layout_.get(), "Text_version", text);
}

void FishLogin::loadAccountUI() {
  if (!layout_) return;
  const UserData& user = UserData::getInstance();
  const bool shown = !(user.interfaceWord & kHideAccounts) && !user.getAccouts().empty();
  for (const char* widget : {"account_bg", "accout_text", "change_accout"})
    engine::setVisible(layout_.get(), widget, shown);
  engine::setText(layout_.get(), "accout_text", currentAccount().name);
  const bool hasNotice = layout_->find("Node_notice/Text_info");
  engine::setVisible(layout_.get(), "Node_notice", hasNotice);
  engine::setText(layout_.get(), "Node_notice/Text_info",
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
  showNotice(texts::get("LEAVE_LOGIN_EXCEPTION", currentAccount().name, resources.lastFailureId()),
             CppCallJava::reStartPkg);
}

void FishLogin::popLoginNotice() {
  const bool registers = settings::getInt("FS_AUTO_REGISTER") != 0;
  if (firstStart_ && !registers && !getNowHasPops() && UserData::getInstance().isHasNoticeInfo())
    windows::open(windows::kPopLoginNotice);
}

void FishLogin::onHandle(const FishMsg& message) {
  if (message.kind == MsgKind::network) dealPtcl(message.network.message());
}

void FishLogin::onNetStateChange(int state) {
  if (state < 0) useSavedAccount();
}

void FishLogin::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  BaseView::onTouch(sender, event);
  sender.setScale(event == engine::kBegan || event == engine::kMoved ? 0.9f : 1);
  if (event != engine::kEnded || !acceptsPress()) return;
  press(sender.name());
}

void FishLogin::press(std::string_view button) {
  struct Button {
    std::string_view name;
    void (*act)(FishLogin& login);
    const char* sound = "btn1.ogg";
  };
  static constexpr Button kButtons[] = {
      {"game_exit", [](FishLogin&) { CppCallJava::thirdAccountSwitch(); }, nullptr},
      {"qq_login", [](FishLogin&) { CppCallJava::qqLogin(); }},
      {"wx_login", [](FishLogin&) { CppCallJava::wxLogin(); }},
      {"third_account_login", [](FishLogin&) { CppCallJava::thirdAccountSwitch(); }},
      {"quick_login", [](FishLogin&) { CppCallJava::thirdAccountLogin(); }},
      {"Panel_miss_password",
       [](FishLogin&) { player_page::open("URL_FORGET", "ANY_FORGETPWD", "word_webview_reser_pwd.png"); }},
      {"help_server", [](FishLogin& login) { login.showHelp(); }},
      {"create_accout", [](FishLogin& login) { login.showCreatAccout(); }},
      {"change_accout", [](FishLogin& login) { login.showSwithAccout(); }},
      {"nickname_login", [](FishLogin& login) { login.showNickNameLogin(); }},
  };
  for (const Button& known : kButtons) {
    if (known.name != button) continue;
    if (known.sound) MusicMgr::getInstance().playSoundEffet(known.sound);
    return known.act(*this);
  }
}

void FishLogin::onKeyPressed(engine::Key key) {
  if (key == engine::Key::back && canKeyback() && !SceneMgr::getInstance().isShowWait()) showExitTips();
}

void FishLogin::showExitTips() {
  const auto tips = showTips(texts::get("LEAVE_LOGIN_TIP"), PopTips::kConfirmClose);
  tips->closeCallback = [](PopTips& box) { runPopOutAction(box); };
  tips->confirmCallback = [](PopTips& box) {
    runPopOutAction(box);
    leaveGame();
  };
}

void FishLogin::showHelp() {
  const std::string page = FishData::getInstance().getUrlByKey("URL_SERVER", testFlag());
  ask(*this, {.text = "Please contact our customer service:\n" + page,
              .confirmed = [page] { CppCallJava::openBrowser(page); },
              .confirmWord = "service_btn_w_goto.png",
              .cancelWord = "service_btn_w_close.png",
              .cancelButton = "btn_yellow_bg.png"});
}

void FishLogin::removeAllPops() {
  removeAllFirstPop(false);
  removeAllSecondPop(false);
}

// One at a time.
template <class Dialog>
void FishLogin::openDialog() {
  if (const auto before = dialog_.lock()) before->removeSelf();
  const auto dialog = std::make_shared<Dialog>(*this);
  if (!dialog->init()) return;
  dialog_ = dialog;
  showPop(dialog);
}

void FishLogin::showSwithAccout() {
  openDialog<SwitchAccout>();
}

void FishLogin::showNickNameLogin() {
  openDialog<NicknameLogin>();
}

void FishLogin::showCreatAccout() {
  openDialog<CreateAccout>();
}
