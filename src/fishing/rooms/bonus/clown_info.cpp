/*
 * Provides two windows about the rewards of the clown boss. The first, made by createRewardDesc,
 * leads on to the ranking and to the second, which shows the rewards for one of three levels at a
 * time. Pressing a level writes all its texts anew in the same places.
 */
#include "fishing/rooms/bonus/clown_info.h"

#include <string>

#include "core/format.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "net/protocol/ranks.h"
#include "ui/kit/widget_values.h"
#include "ui/kit/window.h"
#include "ui/ui_rich_text.h"

namespace {

class ClownRewardDetail : public Window {
 public:
  ClownRewardDetail() : Window({.openingSound = ""}) {}
  bool init() override {
    if (!Window::init() || !setLayout("ClownRewardDetail.csb")) return false;
    buttons({
        {"Image_ClownDetailX", kCloseSound, [this] { close(); }},
        {"Image_BtnLv1", kPressSound, [this] { showClownBossRwDetailLv(1); }},
        {"Image_BtnLv2", kPressSound, [this] { showClownBossRwDetailLv(2); }},
        {"Image_BtnLv3", kPressSound, [this] { showClownBossRwDetailLv(3); }},
    });
    // Fills the texts before the window is seen, as if the first level had been pressed.
    showClownBossRwDetailLv(1);
    return true;
  }

 private:
  void showClownBossRwDetailLv(int level) {
    constexpr engine::Vec2 kMiddle{0.5f, 0.5f}, kLeft{0, 0.5f};
    constexpr int kSets = 5;
    widgets::setPicture(layout(), "Sprite_TitleLv", formatText("clown_lv_title_%d.png", level));
    write("Text_LvDesc", formatText("CLOWN_TITLE_LV%d", level), kMiddle);
    write("Text_LvTJPao", formatText("CLOWN_TITLE_LVTJP%d", level), kMiddle);
    // For level 2 and set 3, Text_Desc3 gets CLOWN_TYPE_3 and Text_Desc3_Rw gets CLOWN_LV2_RW_3.
    // Only the second depends on the level.
    for (int set = 1; set <= kSets; ++set) {
      write(formatText("Text_Desc%d", set), formatText("CLOWN_TYPE_%d", set), kLeft);
      write(formatText("Text_Desc%d_Rw", set), formatText("CLOWN_LV%d_RW_%d", level, set), kLeft);
    }
  }

  // In several colours, in the place of a plain text of the layout.
  void write(const std::string& name, const std::string& key, engine::Vec2 anchor) {
    constexpr int kFontSize = 30;
    engine::Node* const place = layout()->find(name);
    if (!place) return;
    place->setVisible(false);
    // The suffix lets the next call find the text written by this one. Without removing it, the
    // texts of two levels would lie on top of each other.
    const std::string written = name + "_TMP";
    if (engine::Node* const before = layout()->find(written)) before->removeSelf();
    const auto text = UIRichText::create();
    text->pushElements(texts::get(key), kFontSize);
    text->setName(written);
    text->setAnchor(anchor);
    text->setPosition(place->position());
    place->parent()->add(text);
  }
};

class ClownRewardDesc : public Window {
 public:
  ClownRewardDesc() : Window({.openingSound = ""}) {}
  bool init() override {
    if (!Window::init() || !setLayout("ClownRewardDesc.csb")) return false;
    buttons({
        {"Image_ClownRwX", kCloseSound, [this] { close(); }},
        {"Image_ClownRwDetail", kPressSound, [this] { showPop(engine::make<ClownRewardDetail>()); }},
        {"Image_ClownRankDay", kPressSound, [] { windows::open(windows::kPopClownRank, {}); }},
    });
    return true;
  }
};

}  // namespace

std::shared_ptr<BaseView> clown::createRewardDesc() {
  return engine::make<ClownRewardDesc>();
}
