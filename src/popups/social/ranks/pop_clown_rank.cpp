// Who has hit the clown hardest: now, as the room tells, and today, as the player asks.
#include <string>
#include <vector>

#include "core/tables/fish_data.h"
#include "engine/picture.h"
#include "net/protocol/ranks.h"
#include "popups/social/rank_row.h"
#include "popups/social/reading.h"
#include "popups/social/rules_page.h"
#include "ui/kit/window.h"

namespace {

// kNone has no button. It is the state before the first choice, so that choose(kNow) from init
// isn't taken for a repeated press.
enum Tab { kNone, kNow, kDay, kRules };
constexpr struct {
  Tab tab;
  const char* button;
} kTabs[] = {{kNow, "Panel_BtnScoreRankNow"}, {kDay, "Panel_BtnScoreRankDay"}, {kRules, "Panel_BtnRule"}};
// Sent with the question and compared with ucType in the reply.
constexpr std::uint8_t kOfTheDay = 1;

// Two rankings are held side by side: now_ from the room's pushes and day_ from replies to the
// player's question. tab_ says which of them, or the rules, is on screen. New data is stored
// whatever the tab, but drawn only if its tab is the open one.
class PopClownRank : public Window {
 public:
  PopClownRank() : Window({.pressPause = 0}) {}
  bool init(const std::optional<mtPtclClownRankList_bc>& now);

 private:
  using Window::init;
  void askForData() override { sendClownRankList(); }
  void sendClownRankList();
  void dealClownRankList(const mtPtclClownRankList_bc& ranks);
  void showNow(const mtPtclClownRankList_bc& ranks);
  void setDayOnly(bool dayOnly);
  void choose(Tab tab);
  void updatePanelBtnShow();
  void loadRankItemsInfo(const mtPtclClownRankList_bc& ranks);
  void loadRulesInfo();

  windows::OpenMark open_{windows::kPopClownRank};
  bool isDayOnly_ = false;  // the player has asked for that; the room has told nothing yet
  mtPtclClownRankList_bc now_{}, day_{};
  Tab tab_ = kNone;
  ListFiller rows_, rules_{ListFiller::kAtOnce};
};

// The rewards stand side by side around their place.
void showRewards(engine::Node& row, std::span<const mtGoodsVal> goods) {
  // Neighbours are 60 apart and the group is centred on 772: one reward stands at 772, two at 742
  // and 802, three at 712, 772 and 832.
  constexpr float kMiddle = 772, kHalf = 30, kHeight = 40;
  constexpr engine::Color kInk{10, 0, 70};
  const auto pattern = widgets::takePattern(&row, "Image_RwGood");
  if (!pattern) return;
  for (size_t i = 0; i < goods.size(); ++i) {
    const auto icon = pattern->clone();
    widgets::setPicture(icon.get(), FishData::getInstance().getPropPngName(goods[i].usType));
    engine::setText(icon.get(), "Text_Value", convertValueToUnit(goods[i].uiNum));
    if (auto* const count = icon->find<engine::Text>("Text_Value")) {
      count->setTextColor(kInk);
      count->setAnchor(0.5f, 0.5f);
      count->setPosition(49, 0);
    }
    icon->setPosition(
        kMiddle - kHalf * (static_cast<float>(goods.size()) - 1) + 2 * kHalf * static_cast<float>(i),
        kHeight);
    row.add(icon);
  }
}

bool PopClownRank::init(const std::optional<mtPtclClownRankList_bc>& now) {
  engine::pictures::addSheet("ranks.plist");
  if (!Window::init() || !setLayout("PopClownRank.csb") || !rows_.take(layout(), "ListView_Rank"))
    return false;
  rules_.take(layout(), "ListView_RuleInfo");
  buttons({{"Image_ClownRankClose", kCloseSound, [this] { close(); }}});
  for (const auto& tab : kTabs)
    buttons({{tab.button, kPressSound, [this, chosen = tab.tab] { choose(chosen); }}});
  // Replies and pushes share one message type, so kReply and kPush tell them apart. Without that,
  // a push from the room could be taken for the answer about the day.
  onReply<mtPtclClownRankList_bc>(mtPtclClownRankList_bc::kReply,
                                  [this](const auto& ranks) { dealClownRankList(ranks); });
  onPush<mtPtclClownRankList_bc>(mtPtclClownRankList_bc::kPush,
                                 [this](const auto& ranks) { showNow(ranks); });
  // Must come before choose. With a ranking at hand tab_ remains kNone and choose(kNow) draws it.
  // Without one tab_ becomes kDay here, and the rows come with the reply to askForData.
  setDayOnly(!now);
  if (now) {
    now_ = *now;
    dataArrived();
    choose(kNow);
  }
  return true;
}

// The next one that the room tells comes into the same window.
void PopClownRank::showNow(const mtPtclClownRankList_bc& ranks) {
  now_ = ranks;
  // If the player came for the day only, the other two tabs appear with the first push. The day
  // stays on screen, since tab_ isn't changed.
  setDayOnly(false);
  if (tab_ == kNow) loadRankItemsInfo(now_);
}

void PopClownRank::setDayOnly(bool dayOnly) {
  isDayOnly_ = dayOnly;
  // Set directly, not through choose, which would draw the still empty ranking and ask for the
  // day.
  if (dayOnly) tab_ = kDay;
  engine::setVisible(layout(), "Panel_BtnScoreRankNow", !dayOnly);
  engine::setVisible(layout(), "Panel_BtnRule", !dayOnly);
  // With the day alone there is nothing to switch to, so its button takes no touches.
  engine::setTouchable(layout(), "Panel_BtnScoreRankDay", !dayOnly);
}

void PopClownRank::sendClownRankList() {
  engine::setVisible(layout(), "Text_none", false);  // nobody knows yet
  request(mtPtclCLownRankList_invoke{kOfTheDay});
}

// Who wants to see the day only sees it anew with every connection.
void PopClownRank::dealClownRankList(const mtPtclClownRankList_bc& ranks) {
  if (!isDayOnly_) dataArrived();
  // A reply of another type leaves day_ as it was.
  if (ranks.ucType == kOfTheDay) day_ = ranks;
  if (tab_ == kDay) loadRankItemsInfo(day_);
}

void PopClownRank::choose(Tab tab) {
  // Pressing the open tab again neither redraws nor asks.
  if (tab == tab_) return;
  tab_ = tab;
  rows_.clear();
  if (tab == kRules) return loadRulesInfo();
  loadRankItemsInfo(tab == kNow ? now_ : day_);
  // A day's ranking that has players is shown from memory. An empty one may just not have been
  // asked for yet, so each visit to the tab asks again; an answer that is really empty is
  // therefore never remembered.
  if (tab != kDay || day_.ucNum > 0) return;
  dataOutdated();
  sendClownRankList();
}

void PopClownRank::updatePanelBtnShow() {
  for (const auto& tab : kTabs)
    engine::setVisible(layout(), std::string(tab.button) + "/Sprite_Slight", tab.tab == tab_);
  const bool isRules = tab_ == kRules;
  engine::setVisible(layout(), "ListView_RuleInfo", isRules);
  for (const char* const part : {"ListView_Rank", "Node_MemT", "Image_Line"})
    engine::setVisible(layout(), part, !isRules);
  // Hidden for every tab. loadRankItemsInfo sets it again afterwards, so it has to call this
  // method first.
  engine::setVisible(layout(), "Text_none", false);
}

void PopClownRank::loadRankItemsInfo(const mtPtclClownRankList_bc& ranks) {
  updatePanelBtnShow();
  engine::setVisible(layout(), "Text_none", ranks.ucNum == 0);
  // The filler captures its own copy, so rows filled later don't depend on now_ or day_, which the
  // next message overwrites.
  const std::vector<mtPtclClownRankItem> players(ranks.kRankItem, ranks.kRankItem + ranks.ucNum);
  rows_.refresh(ranks.ucNum, [players](engine::Node& row, int index) {
    const mtPtclClownRankItem& player = players[static_cast<size_t>(index)];
    // The order of the items is the ranking: index 0 is place 1.
    showRanked(row, {index + 1, player.ucVipLevel, player.pcNickName});
    engine::setText(&row, "Text_Value", convertValueToUnit(player.llScore));
    showRewards(row, {player.kRewards, player.ucNum});
  });
}

void PopClownRank::loadRulesInfo() {
  constexpr int kColumns = 60;
  // Shows the rules list in place of the ranking before it is filled.
  updatePanelBtnShow();
  showRules(rules_, numberedRules("CLOWN_COMPETITIONSRULES", kColumns));
}

}  // namespace

std::shared_ptr<engine::Node> makePopClownRank(const std::optional<mtPtclClownRankList_bc>& now) {
  return engine::make<PopClownRank>(now);
}
