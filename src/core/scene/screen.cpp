#include "core/scene/screen.h"

#include "core/scene/fishing_room.h"
#include "engine/stage.h"
#include "net/transport/net_state.h"

void Screen::show(int tag, std::shared_ptr<RunningScene> scene) {
  last_ = tag_;
  tag_ = tag;
  scene_ = scene;
  net::currentScene = tag;
  engine::stage::replaceScene(std::move(scene));
}

RunningView* Screen::view() const {
  const RunningScene* running = scene();
  return running ? running->view() : nullptr;
}

std::shared_ptr<FishingRoom> Screen::fishingRoom() const {
  return tag_ == kFishingRoom ? room_.lock() : nullptr;
}

void Screen::showWaitCharge(bool show) {
  if (RunningScene* running = scene()) running->showaitCharge(show);
}

void Screen::showNotice(const std::string& text, RunningView::Answer confirmed) {
  if (RunningView* shown = view()) shown->showNotice(text, std::move(confirmed));
}

void Screen::showFailure(int result, RunningView::Answer confirmed) {
  if (RunningView* shown = view()) shown->showFailure(result, std::move(confirmed));
}
