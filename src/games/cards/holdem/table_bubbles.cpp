/*
 * Shows two bubbles over the table, each built hidden on its first use, then refilled and shown
 * again. Both show methods end in hideLater, which takes the bubble away after two seconds. They
 * differ when called again too soon: speech is dropped while a phrase is still visible, but the
 * player's details are replaced at once.
 */
#include "games/cards/holdem/table_bubbles.h"

#include "engine/timers.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace {

constexpr double kStays = 2;
constexpr float kFont = 20;

std::shared_ptr<engine::Text> addText(engine::Node& bubble, const char* name, engine::Vec2 at) {
  auto text = engine::make<engine::Text>("", kFont);
  text->setName(name);
  text->setPosition(at);
  bubble.add(text);
  return text;
}

void hideLater(engine::Sprite& bubble) {
  bubble.setVisible(true);
  engine::once(bubble, "hide", kStays, [&bubble] { bubble.setVisible(false); });
}

}  // namespace

std::shared_ptr<engine::Sprite> TableBubbles::create(const char* picture) {
  constexpr int kAboveAll = 100;
  auto bubble = effects::addPicture(table_, {}, picture);
  bubble->setZ(kAboveAll);
  bubble->setVisible(false);
  return bubble;
}

void TableBubbles::showVoiceTips(engine::Vec2 position, float rotation, const std::string& text, bool wraps) {
  constexpr engine::Size kBox{180, 50};
  // Between its speaker and the buttons of a phase. The last of these reaches to the players at the right.
  constexpr float kAbove = 1.2f, kMiddle = 0.5f, kClearAtRight = 0.15f, kClearAtLowerRight = 0.68f;
  constexpr float kAtRight = -45;
  if (!speech_) {
    speech_ = create("dz_chat_poptips.png");
    words_ = addText(*speech_, "popText", {speech_->size().width / 2, speech_->size().height / 2 + 10});
    words_->setAlign(engine::Align::middle, engine::Align::middle);
  }
  // Visibility doubles as the mark that somebody is speaking; hideLater clears it. Leaving here
  // keeps the running phrase and its place untouched.
  if (speech_->isVisible()) return;
  // A rotation of -90 gives 0.15, while -45 and -30 give 0.68. From 0 upwards the anchor is in the
  // middle.
  const float beside = rotation < kAtRight ? kClearAtRight : kClearAtLowerRight;
  speech_->setAnchor(rotation < 0 ? beside : kMiddle, kAbove);
  speech_->setPosition(position);
  speech_->setRotation(rotation);
  // The text object is reused, so the box is set each time, or the one from a wrapped phrase would
  // bind the next.
  words_->setBox(wraps ? kBox : engine::Size{});
  words_->setText(text);
  hideLater(*speech_);
}

void TableBubbles::showUserInfoTips(engine::Vec2 position, const std::string& name, std::int64_t gold) {
  constexpr engine::Color kName{250, 210, 0}, kGold{255, 255, 0};
  if (!player_) {
    player_ = create("dz_userinfo_bg.png");
    const engine::Size size = player_->size();
    name_ = addText(*player_, "popTextName", {size.width / 2, size.height * 3 / 4});
    // Leaves a margin of 10 on either side of the centred name.
    name_->setBox({size.width - 20, 0});
    name_->setAlign(engine::Align::middle);
    gold_ = addText(*player_, "popTextGold", {size.width / 2, size.height / 4});
    name_->setTextColor(kName);
    gold_->setTextColor(kGold);
  }
  player_->setPosition(position);
  widgets::setLine(*name_, name);
  gold_->setText(std::to_string(gold));
  hideLater(*player_);
}
