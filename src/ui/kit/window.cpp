#include "ui/kit/window.h"

#include <utility>

#include "core/music_mgr.h"
#include "engine/timers.h"
#include "net/transport/net_state.h"
#include "ui/kit/text_input.h"
#include "ui/pop_layer.h"

namespace {

constexpr double kTimeToRead = 0.5;  // seconds between a failure and the end of its window

}  // namespace

Window::Window(Style style) : openingSound_(std::move(style.openingSound)), sounds_(style.sounds) {
  setPressStyle({style.pressScale, style.pressPause, style.sounds});
}

bool Window::init() {
  if (!BaseView::init()) return false;
  engine::TouchListener empty;
  empty.began = [](const engine::Touch&) { return true; };
  empty.ended = [this](const engine::Touch&) {
    if (isEmpty()) close();
  };
  engine::blockTouches(*this, std::move(empty));
  return true;
}

void Window::close() {
  if (!std::exchange(isClosing_, true)) runPopOutAction(*this);
}

void Window::giveUp(int result) {
  showFailure(result, [this] { engine::once(*this, "give up", kTimeToRead, [this] { close(); }); });
}

void Window::onEnter() {
  BaseView::onEnter();
  engine::subscribe(*this, events::kAnswersDropped, [this](const engine::Event&) { askAgain(); });
  if (!openingSound_.empty()) MusicMgr::getInstance().playSoundEffet(openingSound_, false, sounds_);
  if (!hasData_) askServer();
}

// Without a connection the request waits for the next one.
void Window::askServer() {
  isKept_ = ServerSocket == 0;
  askForData();
}

void Window::onNetStateChange(int state) {
  isCutOff_ = state != 1;
  const bool isOnItsWay = std::exchange(isKept_, false);
  if (!isCutOff_) return isOnItsWay ? void() : askAgain();
  // What it has asked for may be lost. A hall whose player has nothing open stays without a connection.
  SceneMgr& manager = SceneMgr::getInstance();
  if (!hasData_ && !isClosing_ && scenes::isHall(manager.getCurSceneType())) manager.goodsOutdated();
}

// The servers of rooms and games take the player back without that news. Whatever they say tells as much.
void Window::onHandle(const FishMsg& message) {
  BaseView::onHandle(message);
  const bool isHeard = message.kind == MsgKind::network && message.network.status == 1;
  if (isHeard && std::exchange(isCutOff_, false)) askAgain();
}

void Window::askAgain() {
  if (!hasData_ && !isClosing_) askServer();
}

void Window::bringUpToDate() {
  dataOutdated();
  askServer();
}

void Window::goodsOutdated() {
  dataOutdated();
  SceneMgr::getInstance().goodsOutdated();
}

engine::Node* Window::setLayout(const std::string& file) {
  return show(centredLayout(file));
}

engine::Node* Window::show(std::shared_ptr<engine::Node> layout) {
  if (!layout) return nullptr;
  if (layout_) layout_->removeSelf();
  layout_ = std::move(layout);
  add(layout_);
  if (auto* const level = dynamic_cast<PopLayer*>(parent())) level->showTopmost();
  return layout_.get();
}

void Window::onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  BaseView::onEvent(sender, event);
  text_input::typed(sender, event);
}
