/*
 * Draws one day of the calendar into a cell that the layout has already made. The same cell may be
 * drawn again at any time: pictures, numbers and visibility are set outright, and the effect is
 * added or removed just when its presence has to change. The numbers go into the widgets of both
 * kinds of day, and showKind decides which of them are seen.
 */
#include "popups/items/daily/month_sign_item.h"

#include "core/tables/fish_data.h"
#include "engine/skeleton.h"
#include "ui/kit/widget_values.h"

namespace month_sign_item {
namespace {

constexpr char kEffect[] = "Armature_Eff";
// Between Image_HasObtain at 6 and Image_1 at 8 in the order below.
constexpr int kEffectZ = 7;

// What lies over what.
constexpr struct {
  const char* widget;
  int z;
} kOrder[] = {
    {"Image_Bg1", 1},    {"Image_Goods", 2},         {"NumReward0", 3},
    {"NumReward1", 3},   {"AtlasLabel_Day0_Num", 4}, {"AtlasLabel_Day1_Num", 4},
    {"Image_Gray", 5},   {"Image_HasObtain", 6},     {"Image_1", 8},
    {"Image_Double", 9},
};

// Days of both kinds have widgets of their own for their numbers.
void showKind(engine::Node& cell, bool isHighlighted) {
  engine::setVisible(&cell, "Image_Bg1", isHighlighted);
  for (const char* const widget : {"NumReward1", "Image_Day1", "AtlasLabel_Day1_Num"})
    engine::setVisible(&cell, widget, isHighlighted);
  for (const char* const widget : {"NumReward0", "Image_Day0", "AtlasLabel_Day0_Num"})
    engine::setVisible(&cell, widget, !isHighlighted);
}

void showEffect(engine::Node& cell, bool shown) {
  constexpr engine::Vec2 kPlace{44, 52};
  // The child itself records whether the effect is on, so drawing today again neither adds a
  // second one nor restarts the animation.
  engine::Node* const before = cell.child(kEffect);
  if (before && !shown) return before->removeSelf();
  if (before || !shown) return;
  const auto effect = engine::make<engine::Skeleton>("sign_in");
  effect->play("Animation1", engine::Skeleton::Loop::forever);
  effect->setName(kEffect);
  effect->setPosition(kPlace);
  cell.add(effect, kEffectZ);
}

}  // namespace

void update(engine::Node& cell, const mtPtclMonthSignItem& item, const Day& day) {
  for (const auto& [widget, z] : kOrder)
    if (engine::Node* const node = cell.find(widget)) node->setZ(z);
  showKind(cell, item.ucDayState == 1);
  widgets::setPicture(&cell, "Image_Goods", FishData::getInstance().getPropPngName(item.kReward.usType));
  for (const char* const number : {"NumReward0", "NumReward1"})
    widgets::setNumber(&cell, number, item.kReward.uiNum, "/");
  for (const char* const number : {"AtlasLabel_Day0_Num", "AtlasLabel_Day1_Num"})
    widgets::setNumber(&cell, number, day.number);
  const bool isToday = day.number == day.today;
  // Earlier days count as obtained by their number alone. With today at 10, day 9 is obtained, day
  // 11 is not, and day 10 depends on isTodaySigned.
  const bool isObtained = isToday ? day.isTodaySigned : day.number < day.today;
  engine::setVisible(&cell, "Image_Gray", isObtained);
  engine::setVisible(&cell, "Image_HasObtain", isObtained);
  engine::setVisible(&cell, "Image_1", item.ucVipDouble != 0);
  engine::setVisible(&cell, "Image_Double", item.ucVipDouble != 0);
  widgets::setNumber(&cell, "AtlasLabel_VipNum", item.ucVipDouble);
  showEffect(cell, isToday && !day.isTodaySigned);
}

}  // namespace month_sign_item
