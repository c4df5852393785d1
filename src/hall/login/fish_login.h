// The login scene. At the start of the program it brings the game up to date behind a loading layer; then the
// player chooses how to log in. Every failure that needs a fresh start comes back here.
#pragma once

#include <memory>

#include "core/scene/scenes.h"
#include "hall/login/account_dialogs.h"
#include "hall/login/account_login.h"
#include "hall/update/login_update.h"
#include "ui/kit/scene_view.h"

class FishLogin final : public SceneView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  FishLogin();
  bool init() override;

  AccountLogin& login() { return login_; }

  void excuTask(LoadingLayer& layer) override;
  int onProgress(LoadingLayer& layer) override;
  void onHandle(const FishMsg& message) override;
  void onNetStateChange(int state) override;

 protected:
  void onEnter() override;
  void showLoadingLayer() override;
  void load() override;
  void reInit() override;
  void layoutMissing(const std::string& file) override;
  void onBackKey() override;

 private:
  void showLoginButtons();
  void showVersion();
  void loadAccountUI();
  void showChannel();
  void popResExceptionTips();
  void popLoginNotice();
  void showHelp();

  const bool firstStart_;  // no other scene has run yet
  AccountLogin login_;
  AccountDialogs dialogs_;
  std::unique_ptr<LoginUpdate> update_;
};
