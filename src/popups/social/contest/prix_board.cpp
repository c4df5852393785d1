/*
 * Fills the two paged rankings of the grand prix from the server's replies and slides between
 * them. Both fill() methods go through fillPages(), which hands the cards out by index and removes
 * the cards and pages left over. show() then moves the chosen ranking into place, turns it to its
 * first page and refreshes the dots. take() has to come first, since the widgets are looked up in
 * the layout it stores.
 */
#include "popups/social/contest/prix_board.h"

#include <algorithm>
#include <string>

#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "popups/social/contest/champion_prize.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr int kCards = 4;  // of a page

template <class F>
void fillPages(engine::PageView* pages, int count, F fillCard) {
  // Goes backwards, because removing a page shifts those behind it. With 6 entries on 3 pages,
  // page 2 goes, page 1 keeps two cards and page 0 all four. A count of 0 or less removes every
  // page; without a page view the loop doesn't start.
  for (int page = pages ? pages->count() - 1 : -1; page >= 0; --page) {
    for (int card = 0; card < kCards; ++card) {
      const int index = page * kCards + card;
      engine::Node* const node = pages->page(page)->find(formatText("compete_rankbg_%02d", card + 1));
      if (node) index < count ? fillCard(*node, index) : node->removeSelf();
    }
    if (page * kCards >= count) pages->removePage(page);
  }
}

void showGoods(engine::Node& card, int goods, std::int64_t count) {
  constexpr const char* kPicture = "goods_007_40";
  if (engine::Node* const picture = card.find(kPicture)) picture->setTag(goods);
  // Goods 0 stands for none: no picture is looked up, and picture and number are hidden below.
  if (goods != 0) widgets::setPicture(&card, kPicture, FishData::getInstance().getPropPngName(goods));
  engine::setNumber(&card, "AtlasLabel_rewardgold", count, "/");
  engine::setVisible(&card, kPicture, goods != 0);
  engine::setVisible(&card, "AtlasLabel_rewardgold", goods != 0);
}

void showHolder(engine::Node& card, const char* name, int score) {
  widgets::setLine(&card, "Text_iteminfo", *name ? name : "--");
  engine::setNumber(&card, "AtlasLabel_score", score);
}

}  // namespace

engine::PageView* PrixBoard::pages(bool week) const {
  return engine::find<engine::PageView>(layout_, week ? "PageView_WeekRank" : "PageView_Rank");
}

void PrixBoard::take(engine::Node* layout) {
  layout_ = layout;
  setFilled(false);
}

void PrixBoard::setFilled(bool filled) {
  for (const char* const part : {"Panel_Rank", "Panel_6"}) engine::setVisible(layout_, part, filled);
  // Set before the dots are updated, which show nothing as long as the board isn't filled.
  isFilled_ = filled;
  updatePageViewDotState();
}

void PrixBoard::fill(const mtPtclGetPrixInfo_resp& day) {
  // This counts the dots before fillPages() has removed pages, so show() or
  // updatePageViewDotState() has to follow.
  setFilled(true);
  fillPages(pages(false), day.ucNumItem, [&](engine::Node& card, int index) {
    const mtPrixItem& tier = day.kPrixItem[index];
    showGoods(card, tier.kReward.usType, tier.kReward.uiNum);
    engine::setVisible(&card, "no_reowrd", tier.kReward.usType == 0 && tier.kReward.uiNum == 0);
    showHolder(card, tier.pcNickName, tier.iScore);
    // A tier of one place shows its number and its holder. A tier from 4 to 10 shows "4/10", and
    // its text replaces the name that showHolder() has just written, so it must come after that
    // call.
    if (tier.usRankLower == tier.usRankUpper)
      return engine::setNumber(&card, "AtlasLabel_10", tier.usRankLower);
    engine::setText(&card, "AtlasLabel_10", formatText("%d/%d", tier.usRankLower, tier.usRankUpper));
    engine::setText(&card, "Text_iteminfo", texts::get("GRAND_RANK_PARAM", tier.usRankUpper));
  });
}

void PrixBoard::fill(const mtPtclPrixRankWeekCur_resp& week) {
  // Item 0 is the leader, so card 0 shows item 1 with the number 2. A reply with 9 items fills 8
  // cards, for the places 2 to 9.
  fillPages(pages(true), week.sNumItem - 1, [&](engine::Node& card, int index) {
    const mtPrixWeeklyRankCurItem& player = week.kItem[index + 1];
    const bool hasGoods = player.usRewardType != 0;
    // Without a goods type, iRewardNum is no amount but the kind of the champion's prize, if it
    // lies within 1 to kKinds. showGoods() hides the number in that case.
    const bool isChampions =
        !hasGoods && 1 <= player.iRewardNum && player.iRewardNum <= champion_prize::kKinds;
    engine::setNumber(&card, "AtlasLabel_10", index + 2);
    showGoods(card, player.usRewardType, player.iRewardNum);
    showHolder(card, player.pcNickName, player.iScore);
    champion_prize::show(card.find("Image_champion_type"), isChampions ? player.iRewardNum : 0,
                         player.iChampionNum);
    engine::setVisible(&card, "no_reowrd", !hasGoods && !isChampions);
  });
}

void PrixBoard::show(bool week, bool animate) {
  constexpr double kSeconds = 0.3;
  constexpr struct {
    const char* widget;
    Vec2 byDay, byWeek;
  } kWays[] = {{"Panel_Rank/PageView_WeekRank", {320, 337}, {320, 118}},
               {"Panel_Rank/PageView_Rank", {320, 118}, {320, -99}},
               {"Panel_6/word_complete_updatetime", {148, 15}, {148, -15}}};
  isWeek_ = week;
  for (const auto& way : kWays) {
    engine::Node* const widget = engine::find(layout_, way.widget);
    if (!widget) continue;
    const Vec2 place = week ? way.byWeek : way.byDay;
    // A move still under way would otherwise go on and pull the widget away from its new place.
    widget->stopActions();
    animate ? widget->run(act::moveTo(kSeconds, place)) : widget->setPosition(place);
  }
  engine::PageView* const shown = pages(week);
  // Comes before the dots are updated, as they read the current page.
  if (shown) shown->turnTo(0, 0);
  engine::setVisible(layout_, "Text_nocards", !shown || shown->count() == 0);
  updatePageViewDotState();
}

void PrixBoard::updatePageViewDotState() {
  constexpr int kDots = 5;
  const engine::PageView* const shown = isFilled_ ? pages(isWeek_) : nullptr;
  const int count = shown ? shown->count() : 0, page = shown ? shown->current() : 0;
  for (int i = 0; i < kDots; ++i) {
    auto* const dot = engine::find<engine::CheckBox>(layout_, "CheckBox_" + std::to_string(i));
    if (!dot) continue;
    // One dot for each page, so 3 pages show dots 0 to 2. A single page shows none, and neither
    // does an empty board.
    dot->setVisible(i < count && count != 1);
    dot->setOn(i == page);
  }
}
