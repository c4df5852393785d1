/*
 * Lights rows of the two payout lists with stretched copies of one bar picture. build() must come
 * first, since the other methods use its nodes unchecked. One bar is moved to the row of the
 * current hand by show() and blink(); two others fall through clipped areas until stopLamps().
 */
#include "games/arcade/drawpoker/prize_lists.h"

#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kBar[] = "img_win_item_bg_blink.png";
constexpr float kFiveRow = 21, kSixRow = 27;
constexpr engine::Size kFive{286, 20}, kSix{296, 25};
constexpr int kAboveLists = 5;

}  // namespace

void PrizeLists::build(engine::Node& table) {
  row_ = effects::addPicture(table, {}, kBar);
  row_->setName("lit row");
  row_->setNineSlice(true);
  row_->setVisible(false);
  row_->setZ(kAboveLists);
  lamps_ = {addLamp(table, {109, 392, kFive.width, 11 * kFiveRow}, kFiveRow),
            addLamp(table, {417, 391, kSix.width, 7 * kSixRow}, kSixRow)};
}

PrizeLists::Lamp PrizeLists::addLamp(engine::Node& table, engine::Rect list, float row) {
  constexpr double kStep = 0.1;
  constexpr int kRows = 14, kTrail = 3;
  Lamp lamp{std::make_shared<engine::Clip>(), nullptr};
  lamp.area->setSize({list.width, list.height});
  lamp.area->setRectangle();
  lamp.area->setPosition(list.x, list.y);
  table.add(lamp.area, kAboveLists);
  // The bar starts just above the clipped area, out of sight. In the first list, 231 high with
  // rows of 21, it goes from 241.5 to 10.5, the lowest row, in 11 steps; the remaining ones give
  // the trail time to follow. Both lists take 14 steps, 1.4 s, so they start again together.
  const Vec2 top{list.width / 2, list.height + row / 2};
  lamp.bar = effects::addPicture(*lamp.area, top, kBar);
  lamp.bar->setNineSlice(true);
  lamp.bar->setSize({list.width, row - 1});
  for (int i = 1; i <= kTrail; ++i) {
    const auto trail =
        effects::addPicture(*lamp.bar, {list.width / 2, row / 2 + row * static_cast<float>(i)}, kBar);
    trail->setNineSlice(true);
    trail->setSize({list.width, row - 1});
    trail->setOpacity(255 - 51 * i);
  }
  std::vector<engine::Action> steps;
  for (int i = 0; i < kRows; ++i) {
    steps.push_back(act::wait(kStep));
    steps.push_back(act::moveBy(0, {0, -row}));
  }
  steps.push_back(act::place(top));
  lamp.bar->run(act::forever(act::sequence(std::move(steps))));
  return lamp;
}

void PrizeLists::stopLamps() {
  for (const Lamp& lamp : lamps_) {
    lamp.bar->stopActions();
    lamp.area->setVisible(false);
  }
}

void PrizeLists::show(int handType) {
  constexpr int kFirstSix = 12, kLast = 18;
  const bool isSix = handType >= kFirstSix;
  // A blink still running would go on switching the visibility that is set below.
  row_->stopActions();
  row_->setVisible(1 <= handType && handType <= kLast);
  if (!row_->isVisible()) return;
  row_->setSize(isSix ? kSix : kFive);
  // Types 1 to 11 are in the first list and 12 to 18 in the second, counted upwards from the
  // lowest row: type 3 lies at 402 + 2 * 21 = 444.
  row_->setPosition(isSix ? Vec2{565, 404 + kSixRow * static_cast<float>(handType - kFirstSix)}
                          : Vec2{252, 402 + kFiveRow * static_cast<float>(handType - 1)});
}

void PrizeLists::blink(int handType) {
  constexpr int kTimes = 3;
  constexpr double kSeconds = 0.5;
  show(handType);
  // The closing show() leaves the bar lit, whichever phase the blinking ends in.
  if (row_->isVisible()) row_->run(act::sequence({act::blink(kSeconds, kTimes), act::show()}));
}
