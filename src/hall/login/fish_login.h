// The login scene. At the start of the program it brings the game up to date behind a loading layer; then the
// player chooses how to log in. Every failure that needs a fresh start comes back here.
#pragma once

#include <memory>
#include <string_view>

#include "core/scene/scenes.h"
#include "engine/touch.h"
#include "hall/login/account_login.h"
#include "hall/update/login_update.h"
#include "ui/base_view.h"
#include "ui/loading_delegate.h"
#include "ui/update/update_down_load.h"

class FishLogin final : public BaseView, public LoadingDelegate, public AccountLogin {
 public:
  static std::shared_ptr<RunningScene> createScene();
  FishLogin();
  bool init() override;

  bool isBuilt() const { return layout_ != nullptr; }
  void loadAccountUI();  // the current account, as far as the host wants accounts to be seen
  void showSwithAccout();
  void showNickNameLogin();
  void showCreatAccout();
  void removeAllPops();  // at once

  void excuTask(LoadingLayer& layer) override;
  int onProgress(LoadingLayer& layer) override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void onHandle(const FishMsg& message) override;
  void onNetStateChange(int state) override;

 protected:
  void onEnter() override;

 private:
  void startUpdateRoomCfg(LoadingLayer& layer);
  void updateRoomCfgEnd();

  void reInit();
  void showLoginButtons();
  void showVersion();
  void showChannel();
  void popResExceptionTips();
  void popLoginNotice();

  void press(std::string_view button);
  void onKeyPressed(engine::Key key);
  void showExitTips();
  void showHelp();
  template <class Dialog>
  void openDialog();

  const bool firstStart_;  // no other scene has run yet
  bool firstEnter_ = true;
  std::unique_ptr<LoginUpdate> update_;
  std::unique_ptr<UpdateDownLoad> roomUpdate_;
  std::shared_ptr<engine::Node> layout_;  // null until the screen is built
  std::weak_ptr<engine::Node> dialog_;
};
