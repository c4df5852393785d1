#include "ui/wait_layer.h"

#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "net/transport/msg_queue.h"
#include "ui/base_view.h"
#include "ui/stretched_picture.h"

namespace act = engine::act;

namespace {

constexpr const char* kBack = "nine_tsk0.png";
constexpr engine::Vec2 kMiddle{568, 320};
constexpr int kDim = 160;
constexpr double kHidden = 1.5, kPatience = 60;  // of a request, in seconds
constexpr double kChargePatience = 90, kChargePing = 45;

// The connection counts as lost. Who is led to the login reads why.
void giveUp() {
  auto& manager = SceneMgr::getInstance();
  MsgQueue::getInstance().clear();
  manager.disconnect(manager.getServerType());
  manager.showWait(false);
  manager.clearNetOff();
  if (manager.getCurSceneType() == kLoginScene) return;
  manager.UISwitchTo(kLoginScene);
  if (auto* const login = manager.getCurView()) login->showNotice(texts::get("WARN_NET_RETRY"));
}

bool isPlayerHeldUp() {
  const auto* view = dynamic_cast<const BaseView*>(SceneMgr::getInstance().getCurView());
  return view && view->isHeldUp();
}

}  // namespace

std::shared_ptr<engine::NumberLabel> addCountdownBox(engine::Node& layer, const std::string& text,
                                                     int seconds) {
  const auto label = engine::make<engine::Text>(text, 22.0f);
  label->setAnchor(0, 0.5f);
  label->setPosition(15, 28);
  const float width = label->size().width;
  const auto digits = std::make_shared<engine::NumberLabel>();
  digits->setPicture(ResourceMgr::getInstance().getTexSprName("num_value.png"), {17, 22}, '0');
  digits->setPosition(width + 34, 28);
  digits->setText(std::to_string(seconds));
  const auto box = stretchedPicture(kBack, {width + 70, 56});
  box->setPosition(kMiddle);
  box->add(label);
  box->add(digits);
  layer.add(box);
  return digits;
}

std::shared_ptr<WaitLayer> WaitLayer::create(int mode, const std::string& text) {
  const auto layer = std::make_shared<WaitLayer>();
  layer->init({0, 0, 0}, 0);
  layer->holdTouchesBack();
  if (mode > 0)
    layer->waitForCharge();
  else
    layer->waitForNetwork(text);
  return layer;
}

// What he has to answer already holds them back from all else: his tap on "OK" may fall into any moment.
void WaitLayer::holdTouchesBack() {
  if (isPlayerHeldUp())
    engine::once(*this, "hold touches back", 0, [this] { holdTouchesBack(); });
  else
    engine::blockTouches(*this);
}

void WaitLayer::waitForNetwork(const std::string& text) {
  const auto box = std::make_shared<engine::Node>();
  box->setPosition(kMiddle);
  box->setVisible(false);
  box->add(stretchedPicture(kBack, {240, 56}));
  const auto label = std::make_shared<engine::Text>();
  label->setAnchor(0, 0.5f);
  label->setPosition(-100, 0);
  const auto next = [this, label = label.get(), text] { showNextText(*label, text); };
  label->run(act::forever(act::sequence({act::call(next), act::wait(0.3)})));
  box->add(label);
  add(box);

  run(act::sequence({act::wait(kHidden), act::fadeTo(0.01, kDim)}));
  box->run(act::sequence({act::wait(kHidden), act::show()}));
  beginPatience();
}

void WaitLayer::beginPatience() {
  engine::once(*this, "patience", kHidden + kPatience, giveUp);
}

void WaitLayer::showNextText(engine::Text& label, const std::string& text) {
  const int step = step_++ % 4;
  label.setText(text.empty() ? texts::get("WARN_NET_LOAD_" + std::to_string(step))
                             : text + std::string(step, '.'));
}

void WaitLayer::waitForCharge() {
  const auto digits =
      addCountdownBox(*this, texts::get("NEW_CHARGE_TIPS_6"), static_cast<int>(kChargePatience));
  run(act::fadeTo(0.01, kDim));
  remaining_ = kChargePatience;
  elapsed_.restart();
  engine::every(*digits, "CHARGE_NET_TIPS", 0.5, [this, digits = digits.get()](double) { tick(*digits); });
}

void WaitLayer::tick(engine::NumberLabel& digits) {
  const double passed = elapsed_.seconds();
  if (remaining_ == 0) {
    removeSelf();
    return;
  }
  remaining_ -= passed;
  if (!pinged_ && remaining_ <= kChargePing) {
    pinged_ = true;
    SceneMgr::getInstance().sendPingWithCharge();
  }
  if (remaining_ <= 0) {
    procTimer();
    remaining_ = 0;
  }
  digits.setText(std::to_string(static_cast<int>(remaining_)));
}

void WaitLayer::procTimer() {
  if (auto* view = SceneMgr::getInstance().getCurView()) view->showNotice(texts::get("NEW_CHARGE_TIPS_7"));
}
