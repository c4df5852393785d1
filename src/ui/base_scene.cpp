/*
 * Gives a scene four holder nodes, which lie over one another in the order init adds them, and
 * puts the view and the two wait layers into theirs. Whether a wait is shown is kept nowhere but
 * in its holder: the layer's name is looked up there, and emptying the holder ends the wait. init
 * has to run first, as the other methods use the holders unchecked.
 */
#include "ui/base_scene.h"

#include <utility>

#include "engine/text_field.h"
#include "ui/notification_node.h"
#include "ui/wait_layer.h"

namespace {

constexpr const char* kWait = "waitLayer";
constexpr const char* kWaitCharge = "waitCharge";
constexpr int kChargeMode = 90;

std::shared_ptr<engine::Node> addHolder(engine::Node& scene) {
  auto holder = std::make_shared<engine::Node>();
  scene.add(holder);
  return holder;
}

// A null child is ignored, so a wait layer that could not be made leaves the wait counted as not
// shown.
void addNamed(engine::Node& holder, std::shared_ptr<engine::Node> child, const std::string& name) {
  if (!child) return;
  child->setName(name);
  holder.add(std::move(child));
}

}  // namespace

std::shared_ptr<BaseScene> BaseScene::create() {
  return engine::make<BaseScene>();
}

std::shared_ptr<BaseScene> BaseScene::create(std::shared_ptr<RunningView> view) {
  auto scene = view ? create() : nullptr;
  if (scene) scene->addMainLayer(std::move(view));
  return scene;
}

bool BaseScene::init() {
  setSize(engine::kDesign);
  main_ = addHolder(*this);
  notification_ = addHolder(*this);
  wait_ = addHolder(*this);
  waitCharge_ = addHolder(*this);
  engine::listenKeys(*this, [](engine::Key key, bool pressed) {
    if (pressed && key == engine::Key::tab)
      engine::TextField::passKeyboard(engine::isHeld(engine::Key::shift));
  });
  return true;
}

// A view added under another name than the default is drawn as usual, but view() doesn't find it.
void BaseScene::addMainLayer(std::shared_ptr<engine::Node> view, int zOrder, const std::string& name) {
  if (view) view->setZ(zOrder);
  addNamed(*main_, std::move(view), name);
}

RunningView* BaseScene::view() const {
  return main_->child<RunningView>(kViewName);
}

std::shared_ptr<engine::Node> BaseScene::createNotificationNode(const std::string& picture) {
  return NotificationNode::create(picture);
}

void BaseScene::showait(bool show, const std::string& text) {
  show ? addWaitLayer(text) : removeWaitLayer();
}

// While a wait is shown a further call changes nothing, so the first text stays.
void BaseScene::addWaitLayer(const std::string& text) {
  if (!isShowWait()) addNamed(*wait_, WaitLayer::create(0, text), kWait);
}

void BaseScene::removeWaitLayer() {
  wait_->removeChildren();
}

bool BaseScene::isShowWait() const {
  return wait_->child(kWait);
}

void BaseScene::waitAnew() {
  if (auto* const layer = wait_->child<WaitLayer>(kWait)) layer->beginPatience();
}

void BaseScene::showaitCharge(bool show) {
  show ? addWaitCharge() : removeWaitCharge();
}

void BaseScene::addWaitCharge() {
  if (!isShowWaitCharge()) addNamed(*waitCharge_, WaitLayer::create(kChargeMode), kWaitCharge);
}

void BaseScene::removeWaitCharge() {
  waitCharge_->removeChildren();
}

bool BaseScene::isShowWaitCharge() const {
  return waitCharge_->child(kWaitCharge);
}
