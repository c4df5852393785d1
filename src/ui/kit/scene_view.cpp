#include "ui/kit/scene_view.h"

#include <utility>

#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "engine/name_list.h"
#include "engine/picture.h"
#include "engine/settings.h"
#include "ui/kit/bag_page.h"
#include "ui/loading_layer.h"
#include "ui/update/update_down_load.h"

namespace {

// For a reply or a payment.
bool isWaiting() {
  const RunningScene* scene = SceneMgr::getInstance().getCurScene();
  return scene && (scene->isShowWait() || scene->isShowWaitCharge());
}

}  // namespace

SceneView::SceneView(Screen screen) : screen_(std::move(screen)) {
  overhear<mtPtclGetPackage_resp>([](const auto& page) {
    if (page.sResult != OK) return;
    bag_page::takeOver(page);
    engine::send(events::kUserInfo);
  });
}

SceneView::~SceneView() = default;

bool SceneView::init() {
  if (!BaseView::init()) return false;
  engine::listenKeys(*this, [this](engine::Key key, bool pressed) {
    const bool isBack = pressed && key == engine::Key::back;
    if (isBack && canKeyback() && !isWaiting()) onBackKey();
  });
  return true;
}

void SceneView::onEnter() {
  BaseView::onEnter();
  if (!std::exchange(firstEnter_, false)) return;
  screen_.loadingLayout.empty() ? showLayout() : showLoadingLayer();
}

void SceneView::showLoadingLayer() {
  const std::string file = ResourceMgr::getInstance().getCsbName(screen_.loadingLayout);
  if (!showLoading(this, file, screen_.resGroup)) layoutMissing(screen_.loadingLayout);
}

void SceneView::excuTask(LoadingLayer& layer) {
  engine::pictures::dropUnusedFrames();
  engine::pictures::dropUnusedPictures();
  needsUpdate() ? update(layer) : load();
}

void SceneView::update(LoadingLayer& layer) {
  layer.setLoadDesc(texts::get("LOAD_EXTEND_LOAD"));
  isUpdating_ = true;
  updater_ = std::make_unique<UpdateDownLoad>(screen_.resGroup, layer);
  updater_->endCallback = [this] {
    isUpdating_ = false;
    load();
  };
  updater_->checkUpdate();
}

int SceneView::onProgress(LoadingLayer& layer) {
  if (isUpdating_) return updater_->getPrecent();
  layer.setLoadDesc(texts::get(screen_.loadingText));
  const bool hasSheetsOnly = screen_.skeletons.empty() && loading_.sheets() > 0;
  return hasSheetsOnly ? static_cast<int>(loading_.loadedSheets() * 100 / loading_.sheets())
                       : loading_.percent();
}

void SceneView::load() {
  auto sheets =
      screen_.sheets.empty() ? std::vector<std::string>() : engine::nameList("load.plist", screen_.sheets);
  loading_.start(std::move(sheets), screen_.skeletons, [this] { showLayout(); });
}

void SceneView::showLayout() {
  if (layout_) layout_->removeSelf();
  const bool isBuiltInCode = screen_.layout.empty();
  layout_ = isBuiltInCode ? engine::make<engine::Layer>()
                          : engine::layouts::load(ResourceMgr::getInstance().getCsbName(screen_.layout));
  if (!layout_ || (layout_->children().empty() && !isBuiltInCode)) {
    layout_ = nullptr;
    return layoutMissing(screen_.layout);
  }
  add(layout_);
  if (screen_.stateCode != 0) engine::settings::setInt("GANE_STATE_CODE", screen_.stateCode);
  if (!screen_.music.empty()) MusicMgr::getInstance().playBackMusic(screen_.music);
  loadAhead(*this, screen_.sheets);
  reInit();
}

void SceneView::layoutMissing(const std::string& file) {
  ResourceMgr::getInstance().procResException("resource_loading", 0, file);
}
