// The award pool: how much gold is in it, and what the player may draw at each of its levels.
#include <algorithm>
#include <string>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "popups/items/room/pool_rules.h"
#include "ui/kit/drawn_words.h"
#include "ui/kit/window.h"

namespace act = engine::act;
using pool_rules::Advice;

namespace {

// Lets the player look through the levels of the pool: a tab chooses the level, the middle shows
// its prizes, and the bottom shows advice, progress and the button. shown_ starts at the level
// reached; a touch only moves the mark, while choose() changes shown_ and redraws the middle and
// the bottom. What the button does follows from the same advice as the text: a notice, the
// dictionary of fish, or the card layer of the room. The state of the pool is copied when the
// window is made and stays as it is, and the window removes itself when it hears CardsDealt.
class PopAwardPool : public Window {
 public:
  PopAwardPool() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init() override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;

 private:
  // The layout counts from 1, so level 0 is Image_awardfish_1.
  static std::string tab(int level) { return "Image_awardfish_" + std::to_string(level + 1); }
  void mark(int level);
  void choose(int level);
  void brushBottomUI();
  void showProgress(pool_rules::Progress progress);
  void brushMiddleUI();
  void award();

  windows::OpenMark open_{windows::kPopAwardPool};
  const mtDeskCRLotteryCfg pool_ = UserData::getInstance().getLotteryCfg();
  // Reads pool_, and shown_ reads reached_, so the three must keep this order of declaration.
  const int reached_ = pool_rules::reachedLevel(pool_);
  int shown_ = reached_;  // the player looks at it
};

bool PopAwardPool::init() {
  if (!Window::init() || !setLayout("PopAward.csb")) return false;
  // Each tab gets a callback with its own copy of the level.
  for (int level = 0; level < pool_rules::kLevels; ++level)
    buttons({{tab(level), kPressSound, [this, level] { choose(level); }}});
  buttons({
      {"Image_award_close", kCloseSound, [this] { close(); }},
      {"Image_btn_award", kPressSound, [this] { award(); }},
  });
  windows::listen<CardsDealt>(*this, windows::kPopAwardPool, [this](const auto&) { removeSelf(); });
  engine::setNumber(layout(), "AtlasLabel_top_awardpool_num", pool_.uiBonusCur);
  brushBottomUI();
  brushMiddleUI();
  return true;
}

// A level is marked as soon as a finger is on it.
void PopAwardPool::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  Window::onTouch(sender, event);
  // A cancelled touch puts the mark back on the level whose prizes are shown. The other events
  // only mark; the prizes change when the press arrives in choose().
  for (int level = 0; level < pool_rules::kLevels; ++level)
    if (sender.name() == tab(level)) mark(event == engine::kCancelled ? shown_ : level);
}

void PopAwardPool::mark(int marked) {
  // Goes over all the tabs, so the one marked before is reset without having to be remembered.
  for (int level = 0; level < pool_rules::kLevels; ++level)
    widgets::setPicture(layout(), tab(level),
                        level == marked ? "awardfish_select.png" : "awardfish_normal.png");
}

void PopAwardPool::choose(int level) {
  // Pressing the tab that is shown already doesn't let its prizes appear all over again.
  if (level == shown_) return;
  shown_ = level;
  brushBottomUI();
  brushMiddleUI();
}

void PopAwardPool::brushBottomUI() {
  constexpr float kMiddle = 480, kAlone = 90, kAboveBar = 105;
  const Advice advice = pool_rules::adviceFor(pool_, shown_);
  // Only the advice to choose a higher level does without the bar; the tips then move down from
  // 105 to 90. The coin and the title of a level belong to gold, not to fish.
  const bool hasBar = advice != Advice::chooseHigher, isFilling = advice == Advice::fillPool;
  widgets::setPicture(layout(), "Sprite_bottom_tips",
                      formatText("word_awardfish_tips%d.png", static_cast<int>(advice)));
  if (engine::Node* const tips = layout()->find("Sprite_bottom_tips"))
    tips->setPosition(kMiddle, hasBar ? kAboveBar : kAlone);
  for (const char* part : {"Image_loadbar_bg", "LoadingBar_awardpool", "AtlasLabel_bottom_awardpool_num",
                           "AtlasLabel_total_awardpool_num"})
    engine::setVisible(layout(), part, hasBar);
  for (const char* part : {"Sprite_rank_tips", "Sprite_coin"}) engine::setVisible(layout(), part, isFilling);

  // For level 0 the aim is level 1, so the title is number 2 and the bar measures the gold for
  // level 1.
  const int aim = std::max(shown_, 1);  // the lowest level is reached from the beginning
  widgets::setPicture(layout(), "Sprite_rank_tips", formatText("word_awardfish_title%d.png", aim + 1));
  // For chooseHigher these numbers go into nodes that were hidden above, so they don't matter
  // there.
  showProgress(isFilling ? pool_rules::goldFor(pool_, aim) : pool_rules::fishCaught(pool_));

  constexpr const char* kWord = "Image_btn_award/Sprite_award_word";
  // Whether fish are missing doesn't depend on the level, and pool_ never changes, so this branch
  // is taken for all levels of a window or for none. The background of the button can therefore be
  // left as it is.
  if (advice == Advice::catchFish) return widgets::setPicture(layout(), kWord, "word_awardfish_btn_f.png");
  // The coloured button needs both: the pool is still filling beyond this level, and it is the
  // level reached. A level that is passed or not reached yet gets the grey one.
  const bool isDrawn = isFilling && shown_ == reached_;
  widgets::setPicture(layout(), "Image_btn_award", isDrawn ? "btn_yellow_bg.png" : "btn_grey_bg.png");
  widgets::setPicture(layout(), kWord, isDrawn ? "word_awardfish_btn_c.png" : "word_awardfish_btn_grey.png");
}

void PopAwardPool::showProgress(pool_rules::Progress progress) {
  // The bar ends at 100 percent, while the numbers below may show more than is needed.
  if (auto* const bar = layout()->find<engine::LoadingBar>("LoadingBar_awardpool"))
    bar->setPercentage(progress.percent());
  engine::setNumber(layout(), "AtlasLabel_bottom_awardpool_num", progress.has);
  engine::setNumber(layout(), "AtlasLabel_total_awardpool_num", progress.needed, "/");
}

// The prizes of the level come one after the other.
void PopAwardPool::brushMiddleUI() {
  constexpr double kPause = 0.1, kComing = 0.5;
  constexpr std::uint32_t kWide = 99'999;
  // A touch may have moved the mark, so it is set again to the level that is shown.
  mark(shown_);
  for (int i = 0; i < pool_rules::kLevels; ++i) {
    engine::Node* const place = layout()->find("Node_" + std::to_string(i + 1));
    if (!place) continue;
    const mtGoodsVal& goods = pool_.kItem[shown_].kGoods[i];
    place->setVisible(goods.usType != 0);
    // A quick change of level can find the last appearance still running. Without the stop, two
    // sequences would work on the same scale and opacity.
    place->stopActions();
    place->setScale(0.1f);
    place->setOpacity(0);
    // Place i waits i * 0.1 seconds: the first starts at once, the sixth after 0.5 seconds, and it
    // is complete after 1 second.
    place->run(act::sequence(
        {act::wait(i * kPause),
         act::together({act::fadeTo(kComing, 255), act::elasticOut(act::scaleTo(kComing, 1))})}));
    if (engine::Node* const light = place->find("Sprite_bg_light")) {
      // The rotation never ends by itself. Without the stop each change of level would add another
      // one, and the light would turn faster and faster.
      light->stopActions();
      light->run(act::forever(act::rotateBy(0.5, 45)));
    }
    drawn_words::showGoodsName(place->find("Sprite_goods_title"), goods.usType);
    widgets::setPicture(place, "Sprite_goods_icon", FishData::getInstance().getPropPngName(goods.usType));
    engine::setNumber(place, "AtlasLabel_goods_num", goods.uiNum);
    // From 100000 on the number is drawn smaller. The nodes are used again for each level, so the
    // full size has to be set as well.
    if (engine::Node* const number = place->find("AtlasLabel_goods_num"))
      number->setScale(goods.uiNum > kWide ? 0.7f : 1);
  }
}

void PopAwardPool::award() {
  // Asks for the level that is shown, not for the one reached.
  switch (pool_rules::adviceFor(pool_, shown_)) {
    case Advice::chooseHigher:
      return showNotice(texts::get("LOTTERY_TIPS_4"));
    case Advice::catchFish:
      windows::open(windows::kPopFishdict);
      return;
    case Advice::fillPool:
      if (Room* const room = FishMgr::getInstance().room()) room->showPopCardLayer();
  }
}

}  // namespace

std::shared_ptr<engine::Node> makePopAwardPool() {
  return engine::make<PopAwardPool>();
}
