// Toasts and item bubbles of a view.
#include <algorithm>

#include "core/resource_mgr.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/text.h"
#include "ui/base_view.h"
#include "ui/stretched_picture.h"

namespace {

constexpr engine::Color kPaleYellow{255, 255, 180};

// A line at the top of an item bubble, in its middle unless the icon would cover it.
void addLine(engine::Node& bubble, const std::string& text, float fontSize, engine::Color color, float y) {
  constexpr float kMiddle = 102.5f, kBesideIcon = 60;
  const auto line = engine::make<engine::Text>(text, fontSize);
  line->setTextColor(color);
  line->setPosition(std::max(kMiddle, kBesideIcon + line->size().width / 2), y);
  bubble.add(line);
}

// To the side where there is more room, and upwards when there is none below.
void placeBubble(engine::Node& bubble, engine::Vec2 position) {
  // The bubble goes to the right for x below 300 and from 568 up to 836, else to the left.
  const bool right = position.x < 300 || (position.x >= 568 && position.x < 836);
  const bool up = position.y - bubble.size().height < 100;
  // The anchor is the corner nearest to the position. At (600, 150) a bubble 120 high would reach
  // down to 30, so it goes up, with its lower left corner at (650, 150).
  bubble.setAnchor(right ? 0 : 1, up ? 0 : 1);
  bubble.setPosition(position.x + (right ? 50 : -50), position.y);
}

}  // namespace

void BaseView::showSmallTips(const std::string& name, const std::string& text, engine::Vec2 position,
                             double seconds) {
  namespace act = engine::act;
  const auto leave = act::sequence({act::wait(seconds), act::removeSelf()});
  // A toast that is already shown under this name only gets its time anew; its text and place stay
  // as they are.
  if (auto* shown = child(name)) {
    // Without this the earlier wait would still remove the toast at its old time.
    shown->stopActions();
    shown->run(leave);
    return;
  }
  const auto toast = std::make_shared<engine::Layer>();
  toast->setName(name);
  toast->run(leave);
  add(toast, 100);
  const auto content = engine::make<engine::Text>(text, 22.0f);
  content->setName("TIPS_CONTENT");
  content->setAnchor(0, 0.5f);
  content->setPosition(15, 28);
  // The text is measured first, and the frame leaves 15 free on either side of it; 28 is half of
  // the height.
  const auto back = stretchedPicture("nine_tsk0.png", {content->size().width + 30, 56});
  back->setName("TIPS_BG");
  // The place belongs to the frame; the layer around it carries the name and the time to leave.
  back->setPosition(position);
  back->add(content);
  toast->add(back);
}

void BaseView::updateSmallTips(const std::string& name, const std::string& text) {
  // Only the text changes, found by the names given in showSmallTips. If no such toast is shown,
  // nothing happens.
  if (auto* toast = child(name)) engine::setText(toast, "TIPS_BG/TIPS_CONTENT", text);
}

void BaseView::removeSmallTips(const std::string& name) {
  if (auto* toast = child(name)) toast->removeSelf();
}

// Returns the bubble without adding it to the view, so the caller has to put it into a node.
std::shared_ptr<engine::Node> BaseView::showPopTips(const std::string& icon, const std::string& title,
                                                    int64_t count, const std::string& description,
                                                    engine::Vec2 position) {
  constexpr float kWidth = 205, kMiddle = 102.5f;
  const auto words = engine::make<engine::Text>(description, 14.0f);
  words->setTextColor(kPaleYellow);
  words->setBox({190, 0});
  // The layout grows upwards from the height of the wrapped description. With 60, the bubble is
  // 130 high and the inner frame 70, with its middle at 40; the count stands at 90, the icon at
  // 100 and the title at 110.
  const float height = words->size().height;

  const auto bubble = stretchedPicture("tips_waikuang.png", {kWidth, height + 70});
  const auto inner = stretchedPicture("tips_neikuang.png", {kWidth, height + 10});
  inner->setPosition(kMiddle, height / 2 + 10);
  // This is relative to the inner frame, whose middle is at half of height + 10.
  words->setPosition(kMiddle, height / 2 + 5);
  inner->add(words);
  bubble->add(inner);

  addLine(*bubble, title, 16, {}, height + 50);
  addLine(*bubble, texts::get("PROP_OWER_NUM", count), 14, kPaleYellow, height + 30);

  const auto picture = std::make_shared<engine::Image>();
  picture->setPicture(ResourceMgr::getInstance().getTexSprName(icon));
  // Makes the fixed size below count, whatever size the picture has.
  picture->setFollowsPicture(false);
  picture->setSize({50, 50});
  picture->setPosition(32.5f, height + 40);
  bubble->add(picture);

  placeBubble(*bubble, position);
  return bubble;
}
