// The ground that scenes stand on. When the player enters, a loading layer covers the scene while its
// resources are brought up to date and loaded; then its layout is shown. A whole scene:
//
//   class GoldDiamdHall final : public SceneView {
//    public:
//     static std::shared_ptr<RunningScene> createScene() {
//       return BaseScene::create(engine::make<GoldDiamdHall>());
//     }
//     GoldDiamdHall()
//         : SceneView({.layout = "GoldDiamdHall.csb", .stateCode = 32, .music = "bgm_gdh.ogg"}) {}
//
//     void updateUserInfo() override {
//       widgets::setNumber(layout(), "HallGdNum", UserData::getInstance().getPropNum(kChips));
//     }
//
//    private:
//     void reInit() override {
//       buttons({{"Image_BackHall", kCloseSound, [] { SceneMgr::getInstance().UISwitchTo(kMainHall); }}});
//       request(kAllGoods);  // any list that comes is booked, and updateUserInfo called
//     }
//   };
//
// Its tag is a `scenetag`; `scenes::isHall` tells the halls from the games. The program makes the scene by it
// (app/tables.cpp), and SceneMgr::UISwitchTo leads there:
//
//   scenes::add(kGoldDiamondHall, GoldDiamdHall::createScene);
//
// What a scene does in another way it overrides; the steps can be called one by one.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/res_versions.h"
#include "ui/base_view.h"
#include "ui/kit/loading_chain.h"
#include "ui/kit/widget_values.h"
#include "ui/loading_delegate.h"

class UpdateDownLoad;

class SceneView : public BaseView, public LoadingDelegate {
 public:
  ~SceneView() override;
  bool init() override;

  // Null until all is loaded; whoever hears a message before that has nothing to show it on.
  engine::Node* layout() const { return layout_.get(); }

  void excuTask(LoadingLayer& layer) override;
  int onProgress(LoadingLayer& layer) override;

 protected:
  struct Screen {
    std::string layout;  // its file; empty: the scene builds what it shows
    int stateCode = 0;   // "GANE_STATE_CODE" as long as the player is here; 0: stays as it is
    std::string music;   // empty: what plays goes on
    std::string loadingLayout = "LoadingLayer.csb";  // empty: nothing has to be loaded
    std::string loadingText = "LOAD_LOADING";        // key of a text
    int resGroup = 0;    // a ResModule, brought up to date first; it chooses the logo, too. 0: none
    std::string sheets;  // key of a list in "load.plist"
    std::vector<std::string> skeletons;
  };
  explicit SceneView(Screen screen);

  // The layout is there: fill it, and ask the server for what it shows.
  virtual void reInit() = 0;
  // The player cannot stay: the layout is missing, or has nothing on it that could be pressed. He is sent
  // back to the login and told.
  virtual void layoutMissing(const std::string& file);
  virtual void onBackKey() {}  // only while no pop-up is open and nobody waits

  // The steps, in their order.
  virtual void showLoadingLayer();
  virtual bool needsUpdate() const { return screen_.resGroup != 0; }
  virtual void load();  // sheets and skeletons
  virtual void showLayout();

  bool isUpdating() const { return isUpdating_; }

  void onEnter() override;

 private:
  void update(LoadingLayer& layer);

  Screen screen_;
  std::shared_ptr<engine::Node> layout_;
  std::unique_ptr<UpdateDownLoad> updater_;
  LoadingChain loading_;
  bool firstEnter_ = true, isUpdating_ = false;
};
