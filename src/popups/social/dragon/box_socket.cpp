/*
 * Draws a socket for dragon boxes as locked, empty or holding a box that can be opened after a
 * while. show stores the info, starts the countdown and redraws everything. While time is left, a
 * timer refreshes the clock and the bar twice a second and cancels itself at the end.
 */
#include "popups/social/dragon/box_socket.h"

#include "core/format.h"
#include "engine/skeleton.h"
#include "engine/timers.h"
#include "ui/kit/widget_values.h"

std::string dragon_box::pictureOf(int goods, bool isOpen) {
  // Kinds are counted from 1, so the first box, still closed, is dn_dragon_box_type_0_1.png.
  return formatText("dn_dragon_box_type_%d_%d.png", isOpen ? 1 : 0, goods - kFirst + 1);
}

DNBoxSockItem::State DNBoxSockItem::state() const {
  // The lock goes first: a locked socket stays locked whatever box type is given.
  if (info_.ucState == 0) return kLocked;
  return dragon_box::isBox(info_.usBoxType) ? kHoldsBox : kEmpty;
}

void DNBoxSockItem::show(const BoxSockInfo& info) {
  info_ = info;
  // state() reads info_, so info_ has to be stored before this. Without a box the countdown starts
  // at 0.
  left_.start(state() == kHoldsBox ? info.uiLeftTimeToOpen : 0);
  updateBoxSockUI();
}

void DNBoxSockItem::updateBoxSockUI() {
  static constexpr char kTimer[] = "updateTimeToOpen";
  constexpr double kStep = 0.5;  // seconds
  const State now = state();
  engine::setVisible(this, "Image_Free", now == kEmpty);
  for (const char* const part : {"Panel_BoxSockLock", "Image_BoxSockLock"})
    engine::setVisible(this, part, now == kLocked);
  for (const char* const part : {"Panel_BoxIconOpen", "Image_BoxIconOpen", "LoadingBar_TimePro"})
    engine::setVisible(this, part, now == kHoldsBox);
  engine::setVisible(this, "AtlasLabel_BoxNum", now == kHoldsBox && info_.ucBoxNum > 1);
  // Each redraw makes a locked socket touchable again, so a caller who wants it otherwise has to
  // say so afterwards.
  setCanTouchUnlock(now == kLocked);
  showHasBoxAnimation(now == kHoldsBox);
  if (now == kHoldsBox) {
    widgets::setPicture(this, "Image_BoxIconOpen", dragon_box::pictureOf(info_.usBoxType, false));
    widgets::setNumber(this, "AtlasLabel_BoxNum", info_.ucBoxNum, "/");
  }
  // The timer of an earlier show may still run, and the new info may need none.
  engine::cancel(*this, kTimer);
  if (left_.running())
    engine::every(*this, kTimer, kStep, [this](double) {
      left_.tick();
      updateTimeToOpen();
      if (!left_.running()) engine::cancel(*this, kTimer);
    });
  // Shows the time at once instead of half a second later, and also covers sockets without a
  // countdown.
  updateTimeToOpen();
}

void DNBoxSockItem::updateTimeToOpen() {
  engine::setVisible(this, "AtlasLabel_TimeNum", left_.running());
  engine::setVisible(this, "Image_OpenWord", isReady());
  engine::setText(this, "AtlasLabel_TimeNum", time3Str(left_.seconds()));
  const auto whole = static_cast<float>(info_.uiSockArg);
  // With 900 of 3600 seconds left the bar stands at 75. A whole of 0 gives a full bar and avoids
  // dividing by it.
  if (auto* const bar = find<engine::LoadingBar>("LoadingBar_TimePro"))
    bar->setPercentage(whole > 0 ? 100 - static_cast<float>(left_.seconds()) / whole * 100 : 100);
}

// `can` matters only while the socket is locked: it chooses between the parts with the price and
// those for not being able to pay it. In other states both are hidden.
void DNBoxSockItem::setCanTouchUnlock(bool can) {
  const bool isLocked = state() == kLocked;
  for (const char* const part : {"Panel_BoxSockLock", "Image_BoxSockLock"})
    engine::setTouchable(this, part, isLocked && can);
  widgets::setNumber(this, "AtlasLabel_CostDiamond", info_.usUnlockCost);
  for (const char* const part : {"AtlasLabel_CostDiamond", "Image_NeedUnLock"})
    engine::setVisible(this, part, isLocked && can);
  for (const char* const part : {"Image_NoneDiamond", "Image_NoneUnlock"})
    engine::setVisible(this, part, isLocked && !can);
}

void DNBoxSockItem::showHasBoxAnimation(bool on) {
  constexpr char kName[] = "ArmatureNode_HasBox";
  constexpr engine::Vec2 kPlace{113, 76};
  engine::Node* light = child(kName);
  // Made when first needed, then found by its name and merely hidden or shown, so there is never a
  // second one.
  if (!light && on) {
    const auto made = engine::make<engine::Skeleton>("bxdzguang");
    made->setName(kName);
    made->setPosition(kPlace);
    made->play("bxdizuog_1");
    add(made);
    light = made.get();
  }
  if (light) light->setVisible(on);
}
