// The rules of the grand prix: how to join, how to play, what there is to win.
#include "engine/scrolling.h"
#include "popups/social/contest/prix_windows.h"
#include "popups/social/reading.h"
#include "ui/kit/window.h"

namespace {

// A tab has the same place in both arrays: its index picks the panel to mark and the text to show,
// so a new tab needs an entry in each.
constexpr const char* kTabs[] = {"Panel_join", "Panel_compete", "Panel_reward"};
constexpr const char* kTexts[] = {"RULE_COMPETE_JOIN", "RULE_COMPETE", "RULE_COMPETE_REWARD"};

class PrixHelp : public Window {
 public:
  PrixHelp() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool init() override;

 private:
  void show(size_t tab);
};

bool PrixHelp::init() {
  if (!Window::init() || !setLayout("CompeteRule.csb")) return false;
  buttons({{"Image_rule_close", kPressSound, [this] { close(); }}});
  for (size_t tab = 0; tab < std::size(kTabs); ++tab)
    buttons({{kTabs[tab], kPressSound, [this, tab] { show(tab); }}});
  show(0);
  return true;
}

void PrixHelp::show(size_t tab) {
  constexpr int kColumns = 76;
  updatePanelBtnState(layout(), kTabs, tab);
  auto* const list = layout()->find<engine::List>("ListView_ruleinfo");
  if (!list) return;
  // One text item serves all tabs and gets new words each time. The list then goes back to its
  // start, as the tab before may have been left scrolled down.
  if (auto* const text = dynamic_cast<engine::Text*>(list->item(0)))
    text->setText(numberedRules(kTexts[tab], kColumns));
  list->jumpToStart();
}

}  // namespace

std::shared_ptr<engine::Node> makePrixHelp() {
  return engine::make<PrixHelp>();
}
