#include "ui/kit/window.h"

#include <algorithm>

#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/timers.h"
#include "ui/kit/text_input.h"

namespace {

constexpr double kTimeToRead = 0.5;  // seconds between a failure and the end of its window

void playSound(const std::string& file) {
  if (!file.empty()) MusicMgr::getInstance().playSoundEffet(file);
}

}  // namespace

bool Window::init() {
  if (!BaseView::init()) return false;
  engine::TouchListener empty;
  empty.began = [](const engine::Touch&) { return true; };
  empty.ended = [this](const engine::Touch&) {
    if (!layout_ || layout_->children().empty()) close();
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
  playSound(style_.openingSound);
  if (!hasData_) askForData();
}

void Window::onExit() {
  endWait();
  BaseView::onExit();
}

void Window::onNetStateChange(int state) {
  if (state < 0) isWaiting_ = false;  // the wait layer went with the connection
  if (state == 1 && !hasData_ && !isClosing_) askForData();
}

// Nobody else takes the wait layer off when the answer comes after the window has gone. That of another scene
// is not ours.
void Window::endWait() {
  if (!std::exchange(isWaiting_, false)) return;
  for (engine::Node* node = parent(); node; node = node->parent())
    if (auto* scene = dynamic_cast<RunningScene*>(node)) scene->showait(false, "");
}

engine::Node* Window::setLayout(int resourceId) {
  return show(centredLayout(resourceId));
}

engine::Node* Window::setLayout(const std::string& file) {
  return show(centredLayout(file));
}

engine::Node* Window::show(std::shared_ptr<engine::Node> layout) {
  if (!layout) return nullptr;
  if (layout_) layout_->removeSelf();
  layout_ = std::move(layout);
  add(layout_);
  return layout_.get();
}

void Window::buttons(std::vector<Button> buttons) {
  for (auto& button : buttons) {
    std::string name = button.name;
    buttons_.insert_or_assign(std::move(name), std::move(button));
  }
}

const Window::Button* Window::button(const std::string& name) const {
  const auto found = buttons_.find(name);
  return found == buttons_.end() ? nullptr : &found->second;
}

void Window::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  BaseView::onTouch(sender, event);
  if (event == engine::kMoved) return;
  itemCard_.remove();
  if (itemPictures_.contains(sender.name())) {
    if (event == engine::kBegan) itemCard_.show(*this, sender, sender.tag());
    return;
  }
  scale(sender, event);
  if (event == engine::kEnded) press(sender);
}

void Window::scale(engine::Widget& sender, engine::TouchEvent event) {
  const auto isSender = [&](const Pressed& pressed) { return pressed.widget.lock().get() == &sender; };
  const auto found = std::find_if(pressed_.begin(), pressed_.end(), isSender);
  if (event != engine::kBegan) {
    if (found == pressed_.end()) return;
    sender.setScale(found->scaleX, found->scaleY);
    pressed_.erase(found);
  } else if (const Button* known = button(sender.name());
             found == pressed_.end() && !(known && known->isStill)) {
    pressed_.push_back({engine::weak<engine::Node>(&sender), sender.scaleX(), sender.scaleY()});
    sender.setScale(sender.scaleX() * style_.pressScale, sender.scaleY() * style_.pressScale);
  }
}

void Window::press(engine::Widget& sender) {
  const Button* known = button(sender.name());
  if (!known || !acceptsPress(style_.pressPause)) return;
  playSound(known->sound);
  const Action action = known->action;  // it may change the table
  action(sender);
}

void Window::onEvent(engine::Widget& sender, const engine::WidgetEvent& event) {
  BaseView::onEvent(sender, event);
  text_input::typed(sender, event);
}

void Window::onHandle(const FishMsg& message) {
  if (message.kind != MsgKind::network || message.network.status != 1) return;
  const Message received = message.network.message();
  const auto found = replies_.find(received.id());
  if (found == replies_.end()) return;
  const Reply reply = found->second;
  if (reply.endsWait) {
    isWaiting_ = false;
    SceneMgr::getInstance().showWait(false);
  }
  reply.deal(received);
}
