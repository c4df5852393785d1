/*
 * Shows the levels on three copies of one card from the layout and reuses them as the pages turn.
 * take() has to come first: it copies the card, finds the last level and fills the copies through
 * show(). turn() then changes page_, gives each card its new slot and slides it there; when the
 * time is up, the card that wrapped round is filled with its new level. isMoving_ holds back
 * further turns until then.
 */
#include "popups/items/shop/vip_cards.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/format.h"
#include "core/tables/fish_data.h"
#include "engine/timers.h"
#include "popups/items/shop/vip_cannon.h"
#include "ui/kit/whole_text.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;

namespace {

struct Place {
  engine::Vec2 position;
  float scale;
  engine::Color color;
};
constexpr double kTurn = 0.25;  // seconds
constexpr engine::Color kShade{150, 150, 150}, kLight{255, 255, 255};
constexpr Place kPlaces[] = {
    {{-220, 128}, 0.8f, kShade}, {{450, 128}, 1, kLight}, {{1120, 128}, 0.8f, kShade}};

// Pictures of the game's own take the place of those that the layout has there, in their own size.
engine::Node* replacePicture(engine::Node& card, const char* image, const std::string& picture) {
  auto* const shown = card.find<engine::Image>(image);
  if (!shown) return nullptr;
  shown->setFollowsPicture(true);
  shown->setPicture(picture);
  return shown;
}

// One that would become tiny in one line takes two, unless the layout has a box for it.
void showLine(const engine::Node& row, const std::string& words) {
  constexpr float kEdge = 8, kSmallest = 11, kMuchTooLong = 1.3f;
  auto* const text = row.find<engine::Text>("Text_desc");
  if (!text) return;
  const float room = row.size().width - text->position().x - kEdge;
  // With room for 200, words up to 260 wide stay on one line and only wider ones can get the box.
  const bool isLong = engine::measureText(words, text->font(), text->fontSize()).width > room * kMuchTooLong;
  if (!isLong || text->box().width > 0) return text->setText(words);
  text->setBox({room, 0});
  setWhole(*text, words, {text->fontSize(), kSmallest}, row.size().height);
}

// Counts up until a level has no row, so a gap in the table hides the levels after it. The result
// is at least kFirstLevel, as std::clamp() in take() needs.
int lastLevel() {
  int level = VipCards::kFirstLevel;
  stVipItem next;
  while (level < VipCards::kLastLevel && FishData::getInstance().getVipInfo(level + 1, next)) ++level;
  return level;
}

}  // namespace

void VipCards::take(engine::Node* layout, int ownLevel) {
  engine::Node* const panel = engine::find(layout, "Panel_layout");
  engine::Node* const pattern = engine::find(panel, "Image_item");
  if (!pattern) return;
  layout_ = layout;
  ownLevel_ = ownLevel;
  last_ = lastLevel();
  page_ = std::clamp(ownLevel, kFirstLevel, last_);
  // Holds the pattern while removeChildren() takes it off the panel, since it is cloned after
  // that.
  const auto kept = pattern->shared_from_this();
  panel->removeChildren();
  for (int slot = kLeft; slot < kSlots; ++slot) {
    Card& card = cards_[static_cast<size_t>(slot)];
    card.node = kept->clone();
    card.slot = slot;
    card.node->setPosition(kPlaces[slot].position);
    panel->add(card.node);
    card.lines.take(card.node.get(), "ListView_desc_list");
    show(card, page_ - 1 + slot);
  }
  showDots();
}

void VipCards::turn(int pages) {
  const int page = page_ + pages;
  // The flag is set last, so a turn refused for its page leaves it alone. While it is set, further
  // presses have no effect.
  if (!layout_ || page < kFirstLevel || page > last_ || std::exchange(isMoving_, true)) return;
  page_ = page;
  const int wrapped = pages > 0 ? kRight : kLeft;
  for (Card& card : cards_) {
    // Turning on from slots 0, 1, 2 gives 2, 0, 1; adding kSlots keeps the value from going below
    // zero.
    card.slot = (card.slot + kSlots - pages) % kSlots;
    slide(card);
    // Hidden so that it is not seen crossing the other two on its way to the far side.
    if (card.slot == wrapped) card.node->setVisible(false);
  }
  // From page 3 to 4 the wrapped card gets level 5. Beyond the last level show() keeps it hidden.
  engine::once(*layout_, "page has turned", kTurn, [this, wrapped, level = page + pages] {
    isMoving_ = false;
    for (Card& card : cards_)
      if (card.slot == wrapped) show(card, level);
    showDots();
  });
}

void VipCards::slide(const Card& card) {
  const Place& place = kPlaces[card.slot];
  card.node->run(act::together({act::scaleTo(kTurn, place.scale), act::moveTo(kTurn, place.position),
                                act::tintTo(kTurn, place.color)}));
}

void VipCards::show(Card& card, int level) {
  // The arrows follow page_ and not the card's level, so they are set even when the slot beside
  // the first or last page stays empty.
  engine::setVisible(layout_, "Image_left_btn", page_ != kFirstLevel);
  engine::setVisible(layout_, "Image_right_btn", page_ != last_);
  card.node->setScale(kPlaces[card.slot].scale);
  card.node->setColor(kPlaces[card.slot].color);
  const bool exists = level >= kFirstLevel && level <= last_;
  card.node->setVisible(exists);
  if (!exists) return;
  widgets::setNumber(card.node.get(), "AtlasLabel_vip_num", level);
  engine::setVisible(card.node.get(), "Image_lock_icon", ownLevel_ < level);
  stVipItem vip;
  FishData::getInstance().getVipInfo(level, vip);
  card.lines.fill(static_cast<int>(vip.show_text.size()),
                  [&vip](engine::Node& row, int i) { showLine(row, vip.show_text[static_cast<size_t>(i)]); });
  showCannon(*card.node, level);
}

void VipCards::showCannon(engine::Node& card, int level) {
  constexpr engine::Vec2 kGun{98, 74};
  const stCannonInfo look = vip_cannon::look(level);
  replacePicture(card, "Image_cannon_base", vip_cannon::basePicture(look));
  replacePicture(card, "Image_cannon_name", formatText("vip_cannon_%d.png", level));
  engine::Node* const gun = replacePicture(card, "Image_cannon_icon", vip_cannon::gunPicture(look));
  if (!gun) return;
  gun->removeChildren();  // what the last one has shot
  // Undoes a recoil that was cut short, before the new loop starts from here.
  gun->setPosition(kGun);
  vip_cannon::startShooting(*gun, look);
}

void VipCards::showDots() const {
  for (int level = kFirstLevel; level <= kLastLevel; ++level) {
    engine::setVisible(layout_, formatText("Sprite_dot_%d", level), level <= last_);
    engine::setVisible(layout_, formatText("Sprite_dot_%d/Sprite_dot_sel", level), level == page_);
  }
}
