// What the player has won in the grand prix and not taken yet. Each reward waits for some days.
#include <optional>

#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/picture.h"
#include "popups/social/contest/prix_rules.h"
#include "popups/social/contest/prix_windows.h"
#include "ui/kit/drawn_words.h"
#include "ui/kit/received_goods.h"
#include "ui/kit/single_request.h"
#include "ui/kit/window.h"

namespace {

// Shows the list of open rewards and claims them one by one. A list reply rebuilds the rows
// through fillRow(), which puts the reward's id on the row's button as its tag. A press sends that
// tag as the claim, and the reply credits the goods and then has the list fetched again. claimed_
// bridges the time between the reply and the new list.
class PopReward : public Window {
 public:
  PopReward() : Window({.pressScale = 0.9f}) {}
  bool init(const CurDate& current);

 private:
  using Window::init;
  // Also after every loss of the connection: a claim may have gone through.
  void askForData() override { request(Request::prixRewardsList); }
  void dealRewardRefresh(const mtPtclGetRewardsList_resp& rewards);
  void fillRow(engine::Node& row, const mtPrixRewardsItem& reward) const;
  void dealGetReward(const mtPtclGetRewards_resp& reply);

  ListFiller rows_{ListFiller::kAtOnce};
  SingleRequest<mtPtclGetRewards_invoke> claim_{*this};
  CurDate current_{};           // from which the days left are counted
  std::optional<int> claimed_;  // id; its row may still be there
};

bool PopReward::init(const CurDate& current) {
  current_ = current;
  engine::pictures::addSheet("hud_shows.plist");  // the names of the goods
  // The order counts: the rows are taken from the layout, so setLayout() has to succeed before
  // rows_.take() runs.
  if (!Window::init() || !setLayout("CompeteReward.csb") || !rows_.take(layout(), "ListView_body"))
    return false;
  buttons({
      {"Image_reward_close", kPressSound, [this] { close(); }},
      {"Image_get_reward", kPressSound,
       [this](engine::Widget& button) {
         // An empty claimed_ is unequal to any tag, so the claim goes out. After a success the
         // same id is held back, while another row can still be claimed.
         if (button.tag() != claimed_) claim_.send({button.tag()});
       }},
  });
  onReply<mtPtclGetRewardsList_resp>([this](const auto& rewards) { dealRewardRefresh(rewards); });
  claim_.onSuccess<mtPtclGetRewards_resp>([this](const auto& reply, const auto&) { dealGetReward(reply); });
  claim_.whenLost([this] { goodsOutdated(); });
  return true;
}

void PopReward::dealRewardRefresh(const mtPtclGetRewardsList_resp& rewards) {
  // Reset before the result is looked at: after a failure the rows are cleared as well, so no old
  // button is left that would need the guard.
  claimed_.reset();
  if (rewards.sResult != OK) {
    rows_.clear();
    return showFailure(rewards.sResult);
  }
  const auto claimable = prix_rules::claimable(rewards);
  engine::setVisible(layout(), "Image_noreward", claimable.empty());
  // Cleared on an empty list alone. After a failed reply the flag keeps its value, since nothing
  // is known then about what is left.
  if (claimable.empty()) UserData::getInstance().prixRewardsPending = false;
  // The callback refers to the local list, so the rows must be filled before this method returns;
  // that is why rows_ is set to kAtOnce.
  rows_.refresh(static_cast<int>(claimable.size()),
                [&](engine::Node& row, int index) { fillRow(row, claimable[static_cast<size_t>(index)]); });
}

void PopReward::fillRow(engine::Node& row, const mtPrixRewardsItem& reward) const {
  constexpr float kNameAt = 111;
  const auto& [goods, count] = reward.kReward;
  widgets::setPicture(&row, "Image_reward", FishData::getInstance().getPropPngName(goods));
  drawn_words::showGoodsName(row.find("Image_reward_info"), goods);
  engine::setNumber(&row, "AtlasLabel_num", count, "/");
  const engine::Node* const name = row.find("Image_reward_info");
  // The number stands right behind the name, whose width is known only after showGoodsName() has
  // set it. A name 60 wide puts the number at x = 111 + 60 = 171; without a name widget it stands
  // at 111.
  if (engine::Node* const number = row.find("AtlasLabel_num"))
    number->setPosition(kNameAt + (name ? name->size().width : 0), number->position().y);
  // A count of 0 marks the champion's reward here: the line names the title instead of the rank.
  const std::string rank = count == 0 ? texts::get("GRAND_REWARD_CHAMPION") : std::to_string(reward.usRank);
  engine::setText(&row, "Text_info", texts::get("GRAND_REWARD_INFO", reward.ucMonth, reward.ucDay, rank));
  const CurDate won{reward.usYear, reward.ucMonth, reward.ucDay};
  engine::setText(&row, "Text_left", texts::get("GRAND_LEFT_TIME", prix_rules::daysToClaim(won, current_)));
  if (engine::Node* const button = row.find("Image_get_reward")) button->setTag(reward.iId);
}

void PopReward::dealGetReward(const mtPtclGetRewards_resp& reply) {
  // Set before the goods are shown, because the row stays in the list until bringUpToDate() runs
  // as the callback of showReceived().
  claimed_ = reply.iId;
  received_goods::creditBesideDesk({&reply.kReward, 1});
  showReceived({&reply.kReward, 1}, [this] { bringUpToDate(); });
}

}  // namespace

std::shared_ptr<engine::Node> makePopReward(const CurDate& current) {
  return engine::make<PopReward>(current);
}
