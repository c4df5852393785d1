/*
 * Drives a delegate's work from a loading screen. The first frame starts the task; each frame asks
 * for the progress, moves the bar and, at 100, completes the task and takes the layer off. The
 * delegate is held weakly and looked up anew, as it may vanish or take the layer away in one of
 * its own calls. A separate timer changes the tips.
 */
#include "ui/loading_layer.h"

#include "core/random.h"
#include "core/res_versions.h"
#include "core/resource_mgr.h"
#include "core/side_games.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/layout.h"
#include "engine/named_nodes.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "engine/widgets.h"

namespace {

std::string logoOf(int resGroup) {
  // A side game brings its own logo; among the other groups only kDragonRes has one, the rest
  // share the default.
  const SideGame* const game = findSideGame(&SideGame::resGroup, resGroup);
  const std::string_view others = resGroup == kDragonRes ? "gamenamelogo_icon.png" : "default.png";
  return ResourceMgr::getInstance().getTexSprName(std::string(game ? game->logo : others));
}

int tipsNumber(const char* key) {
  return integerOf(FishData::getInstance().getLoadingTipsString(key));
}

void moveUp(engine::Node* node, float points) {
  if (node) node->setPosition(node->position() + engine::Vec2{0, points});
}

}  // namespace

std::shared_ptr<LoadingLayer> LoadingLayer::create(const std::string& layoutFile, int resGroup) {
  return engine::make<LoadingLayer>(layoutFile, resGroup);
}

bool LoadingLayer::init(const std::string& layoutFile, int resGroup) {
  layout_ = engine::layouts::load(layoutFile);
  if (!layout_ || !BaseView::init()) return false;
  add(layout_);
  if (auto* timeline = engine::Timeline::of(layout_.get())) timeline->play(true);
  engine::blockTouches(*this);
  setPressStyle({.scale = 0.9f});
  showLogo(resGroup);
  showEdition(resGroup);
  // Keeps the screen up for at least half a second: a delegate that is done earlier goes on being
  // asked until then.
  engine::once(*this, "guard", 0.5, [this] { guardPassed_ = true; });
  return true;
}

void LoadingLayer::showLogo(int resGroup) {
  auto* logo = layout_->find<engine::Sprite>("Sprite_2");
  // Group 0 keeps the picture and scale that the layout gives.
  if (!logo || resGroup == 0) return;
  logo->setPicture(logoOf(resGroup));
  logo->setScale(0.85f);
}

void LoadingLayer::showEdition(int resGroup) {
  const bool hasEdition = resGroup == kLandlordRes;
  engine::setText(layout_.get(), "Panel_2/Text_info", texts::get("HGT_INFO"));
  auto* edition = layout_->find<engine::Text>("edition_info");
  if (!edition) return;
  edition->setVisible(hasEdition);
  if (hasEdition) edition->setText(texts::get("EDITION_X" + std::to_string(resGroup)));
  if (auto* info = layout_->find("Panel_2/Text_info")) info->setPosition(568, hasEdition ? 60 : 10);
}

void LoadingLayer::setDelegate(LoadingDelegate* delegate) {
  delegate_.reset();
  // The delegate owns self_, so this pointer expires with it and no dangling address is left.
  if (delegate) delegate_ = delegate->self_;
}

LoadingDelegate* LoadingLayer::delegate() const {
  const auto delegate = delegate_.lock();
  return delegate ? *delegate : nullptr;
}

void LoadingLayer::onEnter() {
  BaseView::onEnter();
  engine::everyFrame(*this, 0, [this](double) { update(); });
  setLoadDescInfo();
  engine::every(*this, "setLoadDescInfo", tipsNumber("duration"), [this](double) { setLoadDescInfo(); });
}

void LoadingLayer::onExit() {
  BaseView::onExit();
  engine::cancelEveryFrame(*this);
  if (auto* driven = delegate()) driven->stopTask(*this);
  // Let go only after stopTask; update() also takes the missing delegate as the sign that the
  // layer has left.
  delegate_.reset();
}

void LoadingLayer::update() {
  if (!started_) startTask();
  auto* driven = delegate();
  if (!driven) return;
  const int percent = driven->onProgress(*this);
  showProgress(percent);
  const bool stopped = !delegate();  // a failed load may have taken this layer off
  if (percent != 100 || !guardPassed_ || stopped) return;
  driven->compeletTask();
  removeSelf();
}

void LoadingLayer::startTask() {
  // Set even without a delegate, so one that is set after the first frame gets onProgress but
  // never excuTask.
  started_ = true;
  auto* driven = delegate();
  if (!driven) return;
  driven->excuTask(*this);
  for (const char* sheet : {"loadingfish.plist", "default_s.plist", "shLoad.plist"})
    engine::pictures::addSheet(sheet);
}

void LoadingLayer::showProgress(int percent) {
  auto* bar = layout_->find<engine::LoadingBar>("LoadingBar_2");
  if (!bar) return;
  bar->setPercentage(static_cast<float>(percent));
  const float width = bar->size().width;
  // Counted from the middle of the bar: at width 400 and 25 percent it is 100 - 200 = -100, a
  // hundred points to the left.
  const float way = width * static_cast<float>(percent) / 100 - width / 2;
  if (auto* marker = layout_->find("fish_ant")) marker->setPosition(bar->position() + engine::Vec2{way, 0});
}

void LoadingLayer::setLoadDesc(const std::string& text) {
  engine::setText(layout_.get(), "Panel_2/load_desc", text);
}

void LoadingLayer::setLoadDescInfo() {
  const int count = tipsNumber("tips_num");
  if (count <= 0) return;
  // Tips are numbered from 1: a count of 5 gives tips_1 to tips_5.
  const int chosen = Random().below(count) + 1;
  engine::setText(layout_.get(), "Panel_2/load_desc_info",
                  FishData::getInstance().getLoadingTipsString("tips_" + std::to_string(chosen)));
}

void LoadingLayer::hideLoadbar() {
  for (const char* part : {"LoadingBar_2", "Sprite_4", "fish_ant", "Panel_2/load_desc"})
    engine::setVisible(layout_.get(), part, false);
  // moveUp passes over null, so parts that this layout lacks do no harm.
  moveUp(layout_->find("Panel_2/load_desc_info"), 115);
  moveUp(layout_->find("Panel_2/Text_info"), 115);
  moveUp(layout_->child("load_desc_info"), 50);
}
