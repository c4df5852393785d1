/*
 * Shows a name on a widget as a picture where the pack has one, and else as gold text. show picks
 * one of the two ways, and showGoodsName supplies it with the picture's file name and the words
 * for a goods id. A widget can be used again and again, since each call clears away what the last
 * one left.
 */
#include "ui/kit/drawn_words.h"

#include "core/format.h"
#include "core/tables/fish_data.h"
#include "engine/files.h"
#include "ui/kit/widget_values.h"

namespace {

std::shared_ptr<engine::Text> written(const std::string& words, float widest) {
  constexpr float kFont = 19;
  constexpr engine::Color kGold{255, 232, 163};
  auto text = engine::make<engine::Text>(words, kFont);
  text->setBold();
  text->setTextColor(kGold);
  text->setAlign(engine::Align::middle);
  // Only text that is too wide gets a box: at a limit of 150, words 200 wide are wrapped, while
  // words 90 wide keep their own size.
  if (text->size().width > widest) text->setBox({widest, 0});
  return text;
}

}  // namespace

namespace drawn_words {

bool isDrawn(const std::string& picture) {
  // A picture counts as drawn if it is a frame of a loaded sheet or a file of its own.
  return engine::pictures::sheetFrame(picture) || engine::files::exists(picture);
}

void show(engine::Node* widget, const std::string& drawn, const std::string& words, float widest) {
  constexpr char kWritten[] = "written";
  if (!widget) return;
  // Found by its name; words of an earlier call would otherwise stay on top of the new picture or
  // words.
  if (engine::Node* const before = widget->child(kWritten)) before->removeSelf();
  if (isDrawn(drawn)) return widgets::setPicture(widget, drawn);
  if (auto* const image = dynamic_cast<engine::Image*>(widget)) image->setPicture("");
  if (auto* const sprite = dynamic_cast<engine::Sprite*>(widget)) sprite->setFrame(nullptr);
  const auto text = written(words, widest);
  text->setName(kWritten);
  text->setPositionPart({0.5f, 0.5f});
  // The words are placed at half of the widget's size, so the widget takes their size to fit
  // closely around them.
  widget->setSize(text->size());
  widget->add(text);
}

void showGoodsName(engine::Node* widget, int goodsId, float widest) {
  show(widget, formatText("awardfish_goods_%03d.png", goodsId), FishData::getInstance().getPropName(goodsId),
       widest);
}

}  // namespace drawn_words
