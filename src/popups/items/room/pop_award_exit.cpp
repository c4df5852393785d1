// Asks a player who wants to leave the fishing room whether he knows what he could draw from the award pool.
#include <algorithm>
#include <iterator>
#include <string>
#include <vector>

#include "core/format.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "popups/items/room/pool_rules.h"
#include "ui/kit/window.h"

namespace {

// Shows how near the player is to a draw: either the fish he still has to catch, or the gold that
// the pool lacks for the next level, together with the prizes of the level reached so far. The
// state of the pool is copied once when the window is made, and the text, the bar and the list all
// come from that copy, so they agree with each other. Two of the buttons only close the window;
// the third hands over to the room, which confirms the leaving.
class PopAwardExit : public Window {
 public:
  enum AwardExitType : int { kFishMissing = 1, kFishCaught = 2 };

  PopAwardExit() : Window({.pressScale = 0.9f, .pressPause = 0}) {}
  bool init(int type);

 private:
  using Window::init;
  std::string description(int type) const;
  void showGoods();

  // Members are initialised in the order of their declaration: reached_ reads pool_ and next_
  // reads reached_, so this order must stay.
  const mtDeskCRLotteryCfg pool_ = UserData::getInstance().getLotteryCfg();
  const int reached_ = pool_rules::reachedLevel(pool_), next_ = pool_rules::nextLevel(reached_);
  ListFiller goods_{ListFiller::kAtOnce};
};

bool PopAwardExit::init(int type) {
  if (!Window::init() || !setLayout("PopAwardExit.csb")) return false;
  buttons({
      {"Image_awardexit_close", "", [this] { close(); }},
      {"Image_awardexit_continue", "", [this] { close(); }},
      {"Image_awardexit_leave", "",
       [] {
         if (Room* const room = FishMgr::getInstance().room()) room->confirmLeaveRoom();
       }},
  });
  // Every type other than kFishMissing is shown as the case of the pool.
  const bool isFish = type == kFishMissing;
  engine::setText(layout(), "Text_desc", description(type));
  widgets::setPicture(layout(), "Sprite_exit_title",
                      isFish ? "word_pop_award_exit_fish.png" : "word_pop_award_exit_pool.png");
  // Gold is measured against the next level, which at the highest level is the reached one itself.
  const auto progress = isFish ? pool_rules::fishCaught(pool_) : pool_rules::goldFor(pool_, next_);
  engine::setText(layout(), "AtlasLabel_pool_num", formatText("%d/%d", progress.has, progress.needed));
  if (auto* const bar = layout()->find<engine::LoadingBar>("Image_pool_bg/LoadingBar_pool"))
    bar->setPercentage(progress.percent());
  showGoods();
  return true;
}

std::string PopAwardExit::description(int type) const {
  const auto nameOf = [](int level) { return texts::get("LOTTERY_NAME_" + std::to_string(level)); };
  // With 30 fish needed and 12 caught, the text speaks of 18 fish and names the level reached
  // already.
  if (type == kFishMissing)
    return texts::get("LOTTERY_TIPS_2", pool_.ucNumNeedKilled - pool_.ucNumKilled, nameOf(reached_));
  // At the highest level there is no further one to name, and the difference below could be zero
  // or less, so this check comes first.
  if (next_ == reached_) return texts::get("LOTTERY_TIPS_3");
  return texts::get("LOTTERY_TIPS_1", pool_.kItem[next_].uiBonus - pool_.uiBonusCur, nameOf(next_));
}

void PopAwardExit::showGoods() {
  if (!goods_.take(layout(), "ListView_goods")) return;
  std::vector<mtGoodsVal> prizes;
  // A usType of 0 marks an empty place; leaving those out keeps gaps out of the list.
  std::ranges::copy_if(pool_.kItem[reached_].kGoods, std::back_inserter(prizes),
                       [](const mtGoodsVal& goods) { return goods.usType != 0; });
  // The callback holds its own copy of the prizes, so it doesn't depend on the local vector.
  goods_.fill(static_cast<int>(prizes.size()), [prizes](engine::Node& row, int i) {
    const auto& [id, count] = prizes[static_cast<size_t>(i)];
    widgets::setPicture(&row, "Image_prop", FishData::getInstance().getPropPngName(id));
    engine::setNumber(&row, "AtlasLabel_num", count);
  });
}

}  // namespace

std::shared_ptr<engine::Node> makePopAwardExit(int type) {
  return engine::make<PopAwardExit>(type);
}
