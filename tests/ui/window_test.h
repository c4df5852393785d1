// The fixture for windows: shows one on the plain view and answers its requests.
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "core/scene/events.h"
#include "engine/scrolling.h"
#include "net/transport/net_state.h"
#include "tests/ui/ui_test.h"
#include "ui/kit/window.h"

class WindowTest : public UiTest {
 protected:
  WindowTest() { LoginStatus = 2; }  // what is sent is kept; nothing connects
  ~WindowTest() override { LoginStatus = 1; }

  template <class T>
  std::weak_ptr<T> open() {
    const auto window = engine::make<T>();
    EXPECT_TRUE(window);
    view().showPop(window);
    stage.seconds(0.6);
    return window;
  }

  // By its name, as the game does.
  std::weak_ptr<Window> open(windows::Name<> name) {
    EXPECT_TRUE(windows::open(name));
    stage.seconds(0.6);
    return engine::weak<Window>(windowBelow(view()));
  }

  // As the pump hands it to every view.
  template <HasId Record>
  void answer(const Record& record) {
    answer(Record::kId, record);
  }
  template <class Record>
  void answer(int id, const Record& record) {
    const std::vector<char> message = messageOf(id, record);
    const auto msg = std::make_unique<FishMsg>();
    msg->kind = MsgKind::network;
    msg->network.status = 1;
    std::copy(message.begin(), message.end(), msg->network.packet);
    engine::send(events::kMessage, *msg);
    stage.frames();
  }
  void reconnect() {
    engine::send(events::kNetState, -1);
    engine::send(events::kNetState, 1);
    stage.frames();
  }

  static Window* windowBelow(engine::Node& node) {
    for (const auto& child : node.children()) {
      if (auto* window = dynamic_cast<Window*>(child.get())) return window;
      if (auto* window = windowBelow(*child)) return window;
    }
    return nullptr;
  }

  // Of the notice or question that lies on top.
  static std::string dialog(engine::Node& node) {
    auto* scroll = node.find<engine::ScrollView>("Text_ScrollView");
    return scroll ? dynamic_cast<engine::Text&>(*scroll->inner().children().front()).text() : "";
  }
  static std::string text(engine::Node& node, const std::string& path) {
    const engine::Node* found = node.find(path);
    if (const auto* label = dynamic_cast<const engine::Text*>(found)) return label->text();
    if (const auto* number = dynamic_cast<const engine::NumberLabel*>(found)) return number->text();
    return "(missing)";
  }
};
