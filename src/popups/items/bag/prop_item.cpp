/*
 * Builds a cell in one pass: create runs init, which copies the table row, places the picture and
 * hands the first count to updateNum. Later changes come through updateNum and showUsing. Marks
 * and the count label are children found by name, made when first needed and then shown, hidden or
 * rewritten, so that repeated calls do not pile up nodes.
 */
#include "popups/items/bag/prop_item.h"

#include <algorithm>

#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/sprite.h"
#include "engine/text.h"

namespace {

constexpr engine::Size kSize{100, 100};
constexpr engine::Vec2 kMiddle{50, 50}, kCountPlace{88, 21};
constexpr const char *kWorn = "using_tips.png", *kToBuy = "buy_tips.png", *kCount = "count";

// Packs of two series, whose levels begin with the first after each of these.
constexpr int kBeforePacks = 100, kBeforeNewPacks = 130;

}  // namespace

std::shared_ptr<PropItem> PropItem::create(int propId, std::int64_t count, bool isWorn, bool alwaysShow) {
  auto item = std::make_shared<PropItem>();
  return item->init(propId, count, isWorn, alwaysShow) ? item : nullptr;
}

bool PropItem::init(int propId, std::int64_t count, bool isWorn, bool alwaysShow) {
  info_ = FishData::getInstance().getPropInfo(propId);
  // packLevel and showCount tell packs by this id, so it is taken from the argument, whatever the
  // row holds.
  info_.id = propId;
  if (!alwaysShow && info_.if_show == 0) return false;
  const auto picture = std::make_shared<engine::Sprite>();
  if (info_.icon_res.empty() || !picture->setPicture(info_.icon_res + ".png")) return false;
  setSize(kSize);
  setAnchor(0.5f, 0.5f);
  picture->setPosition(kMiddle);
  add(picture);
  if (isWorn) showUsing(true);
  updateNum(count, false);
  return true;
}

bool PropItem::isUsing() const {
  const Node* mark = child(kWorn);
  return mark && mark->isVisible();
}

void PropItem::showUsing(bool on) {
  showMark(kWorn, on);
}

void PropItem::showBuyTips(bool on) {
  constexpr float kAboveEdge = 9;
  showMark(kToBuy, on);
  // showMark puts a new mark in the middle, so it has to be moved afterwards. A mark that was not
  // needed yet is not there to move.
  if (Node* mark = child(kToBuy)) mark->setPosition(kMiddle.x, mark->size().height / 2 + kAboveEdge);
}

void PropItem::showMark(const char* picture, bool on) {
  if (Node* mark = child(picture)) return mark->setVisible(on);
  if (!on) return;
  const auto mark = std::make_shared<engine::Sprite>();
  mark->setPicture(ResourceMgr::getInstance().getTexSprName(picture));
  mark->setName(picture);
  mark->setPosition(kMiddle);
  add(mark, 1);
}

void PropItem::updateNum(std::int64_t count, bool add) {
  // `add` is the parameter here, not the method of Node. The result stops at 0: a count of 5 with
  // -8 added gives 0.
  count_ = std::max<std::int64_t>(add ? count_ + count : count, 0);
  showCount();
  showBuyTips(info_.buyreq_outdoor != 0 && count_ < 1);
}

std::string PropItem::packLevel() const {
  if (info_.id <= kBeforePacks) return "";
  // Both series count from 1: id 101 is level 1, 130 is level 30, and 131 is level 1 again.
  return texts::get("PROP_GIFT_LV", info_.id - (info_.id > kBeforeNewPacks ? kBeforeNewPacks : kBeforePacks));
}

void PropItem::showCount() {
  constexpr float kScale = 1.25f, kRoom = 84;  // large numbers are drawn smaller
  if (!child(kCount)) {
    const std::string level = packLevel();
    std::shared_ptr<Node> label;
    if (level.empty()) {
      label = engine::make<engine::NumberLabel>("", ResourceMgr::getInstance().getTexSprName("num_prop.png"),
                                                engine::Size{12, 16}, '0');
    } else {
      label = engine::make<engine::Text>(level, 20.0f);
    }
    label->setName(kCount);
    label->setAnchor(1, 0.5f);
    label->setPosition(kCountPlace);
    add(label, 2);
  }
  // A pack keeps the level written when its label was made, and the label stays visible at a count
  // of 0.
  if (info_.id > kBeforePacks) return;
  engine::setNumber(this, kCount, count_);
  engine::setVisible(this, kCount, count_ > 0);
  // A width of 60 would allow 84 / 60 = 1.4, which is cut to 1.25; a width of 96 gives 0.875.
  if (Node* const label = child(kCount)) label->setScale(std::min(kScale, kRoom / label->size().width));
}
