/*
 * Shows one of up to three sprites for the state of a button, or alters the normal sprite while it
 * is pressed. The setters go through replace, which swaps the child node, and end in showState,
 * which chooses what is visible and lets showPress apply the effect of the mode. The normal sprite
 * also sets the item's size, and its anchor depends on the mode, so a change of either places it
 * anew.
 */
#include "ui/dd_menu_item.h"

namespace {

enum Tag { kNormal = 1, kSelected = 2, kDisabled = 3 };

bool shrinks(MenuSelectedMode mode) {
  return mode == MenuSelectedMode::shrink || mode == MenuSelectedMode::shrinkAndFade;
}

bool squashes(MenuSelectedMode mode) {
  return mode == MenuSelectedMode::squash || mode == MenuSelectedMode::squashAndFade;
}

bool fades(MenuSelectedMode mode) {
  return mode == MenuSelectedMode::fade || mode == MenuSelectedMode::shrinkAndFade ||
         mode == MenuSelectedMode::squashAndFade;
}

void show(const DDMenuItem::Sprite& sprite, bool shown) {
  if (sprite) sprite->setVisible(shown);
}

}  // namespace

// The mode is set before the sprites, because setNormalSprite already places its sprite by it.
std::shared_ptr<DDMenuItem> DDMenuItem::create(const Pictures& pictures, Activated activated,
                                               MenuSelectedMode mode) {
  auto item = engine::make<DDMenuItem>();
  item->mode_ = mode;
  item->setNormalSprite(pictures.normal.sprite);
  item->setSelectedSprite(pictures.selected.sprite);
  item->setDisabledSprite(pictures.disabled.sprite);
  if (activated)
    item->onClick([activated = std::move(activated)](Widget& sender, const engine::WidgetEvent&) {
      // The handler hangs on the item itself, so the sender is a DDMenuItem and the cast holds.
      activated(static_cast<DDMenuItem&>(sender));
    });
  return item;
}

DDMenuItem::DDMenuItem() {
  setAnchor(0.5f, 0.5f);
  setTouchable(true);
}

void DDMenuItem::setNormalSprite(Sprite sprite) {
  if (!replace(normal_, std::move(sprite), kNormal)) return;
  normal_->setPassesColor(true);
  normal_->setPassesOpacity(true);
  // The size comes before the placing, which reckons with it.
  setSize(normal_->size());
  placeNormalSprite();
  showState();
}

// The normal sprite is refused here: one node would be added twice, and showState would show and
// hide it in the same pass.
void DDMenuItem::setSelectedSprite(Sprite sprite) {
  if (sprite != normal_ && replace(selected_, std::move(sprite), kSelected)) showState();
}

void DDMenuItem::setDisabledSprite(Sprite sprite) {
  if (sprite != normal_ && replace(disabled_, std::move(sprite), kDisabled)) showState();
}

// Tells whether anything changed; null or the same sprite leaves the old one in place.
bool DDMenuItem::replace(Sprite& old, Sprite sprite, int tag) {
  if (!sprite || sprite == old) return false;
  if (old) removeChild(*old);
  old = std::move(sprite);
  old->setAnchor(0, 0);
  add(old, 0, tag);
  return true;
}

// Values past the last mode, as a cast from a number may give, are ignored.
void DDMenuItem::setMenuMode(MenuSelectedMode mode) {
  if (mode == mode_ || mode > MenuSelectedMode::squashAndFade) return;
  mode_ = mode;
  placeNormalSprite();
  showState();
}

// So that it shrinks about its centre and is squashed onto its foot.
void DDMenuItem::placeNormalSprite() {
  if (!normal_) return;
  const engine::Vec2 anchor = shrinks(mode_)    ? engine::Vec2{0.5f, 0.5f}
                              : squashes(mode_) ? engine::Vec2{0.5f, 0}
                                                : engine::Vec2{};
  // Anchor and position move together, so the unscaled sprite covers the item in every mode. With
  // a sprite of 100 by 40 the position is (50, 20) for shrinking, (50, 0) for squashing and (0, 0)
  // otherwise.
  normal_->setAnchor(anchor);
  normal_->setPosition(size().width * anchor.x, size().height * anchor.y);
}

// A disabled item without a picture for it keeps showing the normal one.
void DDMenuItem::showState() {
  const bool showsDisabled = !isEnabled() && disabled_;
  const bool showsSelected = isEnabled() && isPressed() && selected_ && mode_ == MenuSelectedMode::picture;
  show(normal_, !showsDisabled && !showsSelected);
  show(selected_, showsSelected);
  show(disabled_, showsDisabled);
  if (normal_) showPress();
}

void DDMenuItem::showPress() {
  if (fades(mode_)) normal_->setOpacity(isPressed() ? selectedOpacity_ : 255);
  if (shrinks(mode_)) normal_->setScale(isPressed() ? selectedScale_ : 1);
  // Changes the height alone; the horizontal scale is kept.
  if (squashes(mode_)) normal_->setScale(normal_->scaleX(), isPressed() ? selectedSquash_ : 1);
}
