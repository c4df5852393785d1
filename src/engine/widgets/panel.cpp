/*
 * Paints a panel as a plain colour with a picture over it, and can clip its children to its own
 * area. The clip is pushed before the children and popped after them by the same flag, so the flag
 * must not change in between. The same area decides at which points children show. A menu adds
 * here just the copying of its touchable flag.
 */
#include "engine/drawing/canvas.h"
#include "engine/drawing/inner_picture.h"
#include "engine/widgets.h"

namespace engine {

Panel::Panel() {
  setAnchor(0, 0);
}

void Panel::setBackground(Color color, int opacity) {
  fill_ = color;
  // Limited before it is narrowed: 300 would otherwise wrap to 44.
  fillOpacity_ = static_cast<uint8_t>(opacity < 0 ? 0 : opacity > 255 ? 255 : opacity);
}

bool Panel::setBackground(const std::string& picture, bool nineSlice, const Rect& middle) {
  // The new sprite is made ready aside, so a picture that fails to load leaves the old background.
  auto background = std::make_shared<Sprite>();
  if (!background->setPicture(picture)) return false;
  inner_picture::slice(*background, nineSlice, middle);
  background_ = std::move(background);
  return true;
}

void Panel::draw(Canvas& canvas, const Look& look) {
  const Rect area{0, 0, size().width, size().height};
  if (fillOpacity_ > 0) {
    // Both opacities count: 128 under a look of 128 gives 64.
    const uint32_t color = packColor(fill_, fillOpacity_ * look.opacity / 255);
    // The corners are placed one by one, so the area follows a turned or scaled look.
    canvas.quad(nullptr,
                {{look.place({0, 0}), 0, 0, color},
                 {look.place({area.width, 0}), 0, 0, color},
                 {look.place({0, area.height}), 0, 0, color},
                 {look.place({area.width, area.height}), 0, 0, color}},
                {});
  }
  if (background_) inner_picture::draw(*background_, canvas, look, area);
}

void Panel::beginChildren(Canvas& canvas, const Look& look) {
  if (clipping_) canvas.pushClip(look.place, {0, 0, size().width, size().height});
}

void Panel::endChildren(Canvas& canvas) {
  if (clipping_) canvas.popClip();
}

bool Panel::showsChildrenAt(Vec2 local) const {
  return !clipping_ || Rect{0, 0, size().width, size().height}.contains(local);
}

std::shared_ptr<Node> Panel::blank() const {
  return std::make_shared<Panel>();
}

void Panel::copyFrom(const Node& source) {
  Widget::copyFrom(source);
  const auto* panel = dynamic_cast<const Panel*>(&source);
  if (!panel) return;
  background_ = inner_picture::copy(panel->background_);
  fill_ = panel->fill_;
  fillOpacity_ = panel->fillOpacity_;
  clipping_ = panel->clipping_;
}

std::shared_ptr<Node> Menu::blank() const {
  return std::make_shared<Menu>();
}

void Menu::copyFrom(const Node& source) {
  Layer::copyFrom(source);
  if (const auto* menu = dynamic_cast<const Menu*>(&source)) touchable_ = menu->touchable_;
}

}  // namespace engine
