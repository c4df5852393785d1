/*
 * Keeps its own copy of the last activity answer and draws the bar from it. A new answer replaces
 * the copy and rebuilds the boxes, while points and claims change the copy and just redraw what is
 * there. A box on the bar and its entry in the copy are tied by the entry's id, which the box
 * carries as its tag. take has to come before show, or there is nothing to draw on; the questions
 * about ready boxes need the copy alone.
 */
#include "popups/items/daily/liveness_bar.h"

#include <algorithm>
#include <limits>
#include <string>

#include "core/format.h"
#include "core/tables/fish_data.h"
#include "popups/items/daily/liveness_rules.h"
#include "ui/kit/drawn_words.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using liveness_rules::BoxState;

namespace {

constexpr char kStart[] = "Image_ProgressStart", kFilled[] = "LoadingBar_liveness", kPreview[] = "reword_bg";

// One round goes to -15, then twice to 15 and back, then to 15 and to 0. With the pause it lasts
// 0.1 + 0.4 + 0.4 + 0.2 + 0.1 + 1 = 2.2.
engine::Action wobble() {
  constexpr double kOut = 0.1, kAcross = 0.2, kPause = 1;
  constexpr float kAngle = 15;
  const auto across = act::sequence({act::rotateTo(kAcross, kAngle), act::rotateTo(kAcross, -kAngle)});
  return act::forever(
      act::sequence({act::rotateTo(kOut, -kAngle), across, across, act::rotateTo(kAcross, kAngle),
                     act::rotateTo(kOut, 0), act::wait(kPause)}));
}

// Its pictures stand side by side, each with its count.
void fillPreview(engine::Node* preview, const mtHallActivityInfo& box) {
  constexpr float kDistance = 70, kHeight = 68;
  const auto pattern = widgets::takePattern(preview, "reword_prop");
  if (!pattern) return;
  preview->setVisible(false);
  preview->setSize({kDistance * static_cast<float>(box.usRwNum), kHeight});
  for (int i = 0; i < box.usRwNum; ++i) {
    const mtGoodsVal& reward = box.kRewards[i];
    const auto picture = pattern->clone();
    picture->setPosition(pattern->position() + engine::Vec2{kDistance * static_cast<float>(i), 0});
    const std::string drawn = formatText("goods_%03d.png", reward.usType);
    // A type of 7 asks for goods_007.png first; the picture from the goods table stands in where
    // that one is not drawn.
    widgets::setPicture(picture.get(), drawn_words::isDrawn(drawn)
                                           ? drawn
                                           : FishData::getInstance().getPropPngName(reward.usType));
    widgets::setNumber(picture.get(), "reword_num", reward.uiNum);
    preview->add(picture);
  }
}

void showState(engine::Node& box, BoxState state) {
  constexpr const char* kPictures[] = {"liveness_box_0.png", "liveness_box_1.png", "liveness_box_2.png"};
  // The state is the index, so the pictures must keep the order of BoxState: locked, ready,
  // claimed.
  widgets::setPicture(&box, kPictures[static_cast<int>(state)]);
  // This runs again after every change of points. The old wobble has to end first, and as it may
  // end in mid-swing, the box is also set upright.
  box.stopActions();
  box.setRotation(0);
  if (state == BoxState::ready) box.run(wobble());
}

}  // namespace

void LivenessBar::take(engine::Node* layout) {
  engine::Node* const bar = engine::find(layout, "liveness_progress_bg_big");
  if (!bar) return;
  bar_ = engine::weak(bar);
  bar->setVisible(false);
  pattern_ = widgets::takePattern(bar, "Image_Progress");
}

std::span<const mtHallActivityInfo> LivenessBar::boxes() const {
  // A negative number is taken as 0, since the cast would turn it into a huge size.
  return {activity_.kStep, static_cast<size_t>(std::max(activity_.iNum, 0))};
}

const mtHallActivityInfo* LivenessBar::find(int boxId) const {
  const auto found = std::ranges::find(boxes(), boxId, &mtHallActivityInfo::iId);
  // The two calls of boxes() give spans over the same array, so their iterators may be compared.
  // The result points into activity_, and its contents change with the next answer.
  return found == boxes().end() ? nullptr : &*found;
}

void LivenessBar::show(const mtPtclHallActivityInfo_resp& activity) {
  activity_ = activity;
  // The boxes must stand before update, which looks them up by tag.
  addBoxes();
  update();
}

void LivenessBar::addPoints(std::uint32_t points) {
  constexpr std::int64_t kMost = std::numeric_limits<std::int32_t>::max();
  activity_.iActivityScore =
      static_cast<std::int32_t>(std::min(kMost, std::int64_t{activity_.iActivityScore} + points));
  update();
}

void LivenessBar::boxClaimed(int boxId) {
  for (auto& box : activity_.kStep)
    if (box.iId == boxId) box.ucState = 1;
  update();
}

bool LivenessBar::isReady(int boxId) const {
  const mtHallActivityInfo* const box = find(boxId);
  return box && liveness_rules::stateOf(*box, activity_.iActivityScore) == BoxState::ready;
}

bool LivenessBar::hasReadyBox() const {
  return std::ranges::any_of(boxes(), [this](const auto& box) { return isReady(box.iId); });
}

void LivenessBar::addBoxes() const {
  constexpr int kLength = 734;
  const auto bar = bar_.lock();
  if (!bar || !pattern_) return;
  for (const auto& child : bar->childrenNow())
    if (child->name() != kStart && child->name() != kFilled) child->removeSelf();
  for (int i = 0; i < activity_.iNum; ++i) {
    const mtHallActivityInfo& info = activity_.kStep[i];
    const auto box = pattern_->clone();
    box->setTag(info.iId);
    // The last box stands at the full length. Five boxes stand at 146, 293, 440, 587 and 734, with
    // fractions cut off.
    box->setPosition(static_cast<float>((i + 1) * kLength / activity_.iNum), pattern_->position().y);
    fillPreview(box->find(kPreview), info);
    bar->add(box);
  }
}

void LivenessBar::update() const {
  const auto bar = bar_.lock();
  if (!bar) return;
  bar->setVisible(activity_.iNum > 0);
  widgets::setNumber(bar.get(), std::string(kStart) + "/activity_num", activity_.iActivityScore);
  for (const auto& info : boxes()) {
    engine::Node* const box = bar->child(info.iId);
    if (!box) continue;
    widgets::setNumber(box, "activity_num", info.iCondition);
    showState(*box, liveness_rules::stateOf(info, activity_.iActivityScore));
  }
  if (auto* const filled = bar->find<engine::LoadingBar>(kFilled))
    filled->setPercentage(liveness_rules::barPercentage(activity_.iActivityScore, boxes()));
}

void LivenessBar::touched(engine::Widget& box, engine::TouchEvent event) const {
  const mtHallActivityInfo* const info = find(box.tag());
  if (!info || event == engine::kMoved) return;
  const bool isLocked = liveness_rules::stateOf(*info, activity_.iActivityScore) == BoxState::locked;
  // Moving the finger leaves the preview as it is; any event other than a beginning touch hides
  // it, and so does a touch on a box that is no longer locked.
  engine::setVisible(&box, kPreview, event == engine::kBegan && isLocked);
}
