/*
 * Loads one of four layouts by the button type, puts the text into its scroll view and ties the
 * buttons it finds there to this box. The setters change pictures inside the loaded layout, so
 * they need a box whose init has succeeded. If the layout has none of the three buttons, the box
 * itself listens for a tap and picks the callback to run.
 */
#include "ui/pop_tips.h"

#include <utility>

#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/layout.h"
#include "engine/scrolling.h"
#include "ui/kit/widget_values.h"

namespace {

// By BtnType.
constexpr const char* kLayouts[] = {"TipsConfirm.csb", "TipsConfirmCha.csb", "TipsConfirmCancle.csb",
                                    "TipsUpdateCancle.csb"};
constexpr engine::Color kTextColor{205, 68, 0};
constexpr float kTextWidth = 400;
constexpr const char* kWord = "word_confirm_3";  // the word's picture on either button

void showButton(engine::Node& layout, const char* name, const std::string& picture) {
  widgets::setPicture(&layout, name, picture);
  // When it is pressed, too: the layout's picture for that has the old colour.
  if (auto* const button = engine::find<engine::Button>(&layout, name)) button->setPictures("");
}

}  // namespace

std::shared_ptr<PopTips> PopTips::create(const std::string& text, BtnType btnType) {
  return engine::make<PopTips>(text, btnType);
}

bool PopTips::init(const std::string& text, BtnType btnType) {
  // The type is also the index into kLayouts, so a number from outside 0 to 3 has to stop here.
  if (btnType < 0 || btnType >= static_cast<int>(std::size(kLayouts))) return false;
  layout_ = engine::layouts::load(ResourceMgr::getInstance().getCsbName(kLayouts[btnType]));
  if (!layout_) return false;
  add(layout_);
  showText(text);
  takeButtons();
  return true;
}

void PopTips::takeButtons() {
  bool hasButton = false;
  for (const char* button : {"tips_close", "tips_cancle", "tips_confirm"}) {
    auto* widget = layout_->find(button);
    if (!widget) continue;
    // The reference is weak because the box owns the layout and so the button; a strong one back
    // would keep them all alive.
    widget->user = engine::weak(this);
    hasButton = true;
  }
  if (hasButton) return engine::blockTouches(*this);
  // The callbacks are looked up at the tap, so they can still be set after create.
  engine::blockTouches(*this, {.began = [](const engine::Touch&) { return true; },
                               .ended = [this](const engine::Touch&) { tappedWithoutButtons(); }});
}

void PopTips::tappedWithoutButtons() {
  // The list holds copies, so the callback that runs outlives a change to the members. Only the
  // first one set is called: with a close and a confirm callback, the tap closes.
  for (const Callback& callback : {cancelCallback, closeCallback, confirmCallback})
    if (callback) return callback(*this);
  removeSelf();
}

// A short text stands in the middle; one that is higher than the view can be scrolled.
void PopTips::showText(const std::string& text) {
  auto* scroll = layout_->find<engine::ScrollView>("Text_ScrollView");
  if (!scroll) return;
  const auto label = engine::make<engine::Text>(text, 24.0f);
  label->setTextColor(kTextColor);
  label->setAlign(engine::Align::middle, engine::Align::middle);
  // The width is fixed and the height follows from the wrapped lines, so the label can be measured
  // only after this.
  label->setBox({kTextWidth, 0});
  label->setAnchor(0, 0);
  // In a view 200 high, a text of 120 leaves 80: it is raised by 40 and can't be scrolled. A text
  // of 260 gives -60, which brings the scroll bar.
  const float room = scroll->size().height - label->size().height;
  scroll->setBounce(false);
  scroll->setScrollBar(room < 0);
  scroll->setInnerSize(label->size());
  if (room > 0) {
    label->setPosition(0, room / 2);
    scroll->setTouchable(false);
  }
  scroll->inner().add(label);
  scroll->jumpToStart();
}

void PopTips::onEnter() {
  Layer::onEnter();
  // The sound belongs to entering the scene, so a box that is created but not added stays silent.
  MusicMgr::getInstance().playSoundEffet("ui_on2.ogg");
}

void PopTips::setConfirmBtnPng(const std::string& picture) {
  showButton(*layout_, "tips_confirm", picture);
}

void PopTips::setCancleBtnPng(const std::string& picture) {
  showButton(*layout_, "tips_cancle", picture);
}

void PopTips::setConfirmBtnWord(const std::string& picture) {
  // The word is a child of the button, so it is found by a path that starts with the button's
  // name.
  widgets::setPicture(layout_.get(), std::string("tips_confirm/") + kWord, picture);
}

void PopTips::setCancleBtnWord(const std::string& picture) {
  widgets::setPicture(layout_.get(), std::string("tips_cancle/") + kWord, picture);
}
