// Questions about the dragon nest, with their answers.
#include <algorithm>
#include <cmath>
#include <string>

#include "core/format.h"
#include "core/util.h"
#include "engine/picture.h"
#include "popups/social/dragon/help_colour.h"
#include "popups/social/dragon/list_loading.h"
#include "ui/kit/window.h"
#include "ui/ui_rich_text.h"

namespace {

constexpr float kWidth = 886, kTextWidth = 860;

// Works from its configuration file alone, without asking the server. init() reads the two styles,
// locks the list under a cover and lets the filler call pushOneItem() for each row; the keys count
// from 1, the rows from 0.
class PopDragonHelp : public Window {
 public:
  PopDragonHelp() : Window({.pressPause = 0}) {}
  bool init() override;

 private:
  struct Style {
    float size = 0;
    HelpColour colour;
  };

  std::string getString(const std::string& key) const { return Util::converString(help_.find(key).text()); }
  Style styleOf(const std::string& kind) const;
  void pushOneItem(engine::Node& item, int number) const;

  const ConfigFile help_ = Util::parseConfigFile("dn_help.conf");
  Style question_, answer_;
  ListFiller items_{0.1};
  ListLoading loading_{*this};
};

// The width is fixed and the height left at 0, so that neededHeight() can tell how much the
// wrapped text takes; the caller sets the final size. The anchor is the upper left corner, so a
// position means the top of the text.
std::shared_ptr<UIRichText> richText(const std::string& text, float size, const HelpColour& colour) {
  const auto rich = UIRichText::create();
  rich->ignoreContentAdaptWithSize(false);
  rich->setSize({kTextWidth, 0});
  rich->setAnchor(0, 1);
  rich->pushElements(text, static_cast<int>(size), colour.red, colour.green, colour.blue, colour.opacity);
  return rich;
}

bool PopDragonHelp::init() {
  engine::pictures::addSheet("dragon_windows.plist");
  if (!Window::init() || !setLayout("DragonNestHelp.csb") || !items_.take(layout(), "ListView_HelpList"))
    return false;
  buttons({{"Image_HelpX", kCloseSound, [this] { close(); }}});
  // Both styles must be there before the first row is filled, as pushOneItem() measures with them.
  question_ = styleOf("HELP_Q_");
  answer_ = styleOf("HELP_A_");
  loading_.show(items_.list());
  items_.fill(help_.find("HELP_NUM").integer(),
              [this](engine::Node& item, int index) { pushOneItem(item, index + 1); });
  loading_.removeWhenFull(items_);
  return true;
}

// The kind "HELP_Q_" reads HELP_Q_SIZE and HELP_Q_RGBA. A colour without brackets stays opaque
// white.
PopDragonHelp::Style PopDragonHelp::styleOf(const std::string& kind) const {
  return {static_cast<float>(help_.find(kind + "SIZE").integer()), getRGBA(getString(kind + "RGBA"))};
}

// As high as its texts: an answer has a line for each 860 points, counted by a third of its size for each
// byte, and neither text has fewer than it needs.
void PopDragonHelp::pushOneItem(engine::Node& item, int number) const {
  constexpr float kLeft = 15, kGap = 10, kEdges = 35;
  const std::string answer = getString(formatText("HELP_A_%d", number));
  const auto asks = richText(getString(formatText("HELP_Q_%d", number)), question_.size, question_.colour);
  const auto answers = richText(answer, answer_.size, answer_.colour);
  // For example, 300 bytes at size 24 give 300 * 24 / 3 / 860 = 2.79, so 3 lines and 72 points.
  const float lines = std::ceil(static_cast<float>(answer.size()) * answer_.size / 3 / kTextWidth);
  const float answered = std::max(lines * answer_.size, answers->neededHeight());
  const float asked = std::max(question_.size, asks->neededHeight()), whole = answered + asked + kEdges;

  item.setSize({kWidth, whole});
  if (auto* const back = item.find<engine::Image>("Image_ItemBg")) {
    // Cut into nine slices, the picture can take any height without stretching its corners.
    back->setNineSlice(true);
    back->setFollowsPicture(false);
    back->setSize({kWidth, whole});
    back->setPosition(back->position().x, whole / 2);
  }
  if (engine::Node* const top = item.find("Image_TopBg")) top->setPosition(top->position().x, whole);
  answers->setSize({kTextWidth, answered});
  // Heights count from the bottom of the row. The question starts 10 below the top and the answer
  // 10 below the question, which leaves 15 of the 35 under the answer.
  answers->setPosition(kLeft, whole - asked - 2 * kGap);
  asks->setSize({kTextWidth, asked});
  asks->setPosition(kLeft, whole - kGap);
  item.add(answers);
  item.add(asks);
}

}  // namespace

std::shared_ptr<engine::Node> makePopDragonHelp() {
  return engine::make<PopDragonHelp>();
}
