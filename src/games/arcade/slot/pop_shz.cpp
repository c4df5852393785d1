/*
 * Builds the slot machine's pop-ups and hands them to the machine to show. Messages and questions
 * share one window class, and a flag picks the layout with one button or with two. The callback
 * travels by move from the caller into the handler of the confirming button; the cancelling one
 * just closes the window.
 */
#include "games/arcade/slot/pop_shz.h"

#include <memory>
#include <utility>

#include "core/music_mgr.h"
#include "ui/kit/window.h"

namespace {

// The answer acts before the box leaves.
class PopShzTips : public Window {
 public:
  PopShzTips() : Window({.sounds = kSoundShuiHu}) {}
  bool init(const std::string& text, bool asks, std::function<void()> confirmed) {
    if (!Window::init() || !setLayout(asks ? "SHZTipsConfirmCancle.csb" : "SHZTipsConfirm.csb")) return false;
    engine::setText(layout(), "DESC_TEXT", text);
    buttons({{"BTN_SURE", "btn1.ogg",
              [this, confirmed = std::move(confirmed)] {
                // A caller may pass an empty function for a plain message; calling that would
                // throw.
                if (confirmed) confirmed();
                close();
              }},
             {"BTN_CANCLE", "btn2.ogg", [this] { close(); }}});
    return true;
  }

 private:
  using Window::init;
};

class PopShzRule : public Window {
 public:
  PopShzRule() : Window({.sounds = kSoundShuiHu}) {}
  bool init() override {
    buttons({{"RULE_CLOSE", "btn2.ogg", [this] { close(); }}});
    return Window::init() && setLayout("SHZRuleLayer.csb");
  }
};

}  // namespace

void pop_shz::showTips(BaseView& machine, const std::string& text, std::function<void()> confirmed) {
  // `false` picks the layout that only confirms; `ask` differs in nothing but this flag.
  machine.showPop(engine::make<PopShzTips>(text, false, std::move(confirmed)));
}

void pop_shz::ask(BaseView& machine, const std::string& text, std::function<void()> confirmed) {
  machine.showPop(engine::make<PopShzTips>(text, true, std::move(confirmed)));
}

void pop_shz::showRule(BaseView& machine) {
  machine.showPop(engine::make<PopShzRule>());
}
