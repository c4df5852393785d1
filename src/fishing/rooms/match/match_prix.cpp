/*
 * Shows the player's points and bullets during a prix and brings it to its end, by the server's
 * result or by giving up. A result closes the desk and is stored; it is shown at once unless
 * waitForResult() holds it back, and then the timer shows it. showPrixResult() fills the window in
 * steps and keeps the price for onRestartPrix(). prixResultMayShow_, storedPrixResult_ and the
 * timer belong together: clear() ends the waiting, and reset() drops the result as well.
 */
#include "fishing/rooms/match/match_prix.h"

#include <cmath>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/timeline.h"
#include "engine/timers.h"
#include "fishing/rooms/match/match_end.h"
#include "fishing/rooms/match/match_rules.h"
#include "fishing/rooms/room_exit.h"
#include "fishing/world/room.h"
#include "ui/kit/effects.h"
#include "ui/kit/widget_values.h"

namespace act = engine::act;
using match_end::showAfter;

namespace {

constexpr double kButtons = 2.4;  // seconds until they are there
// Both waits after giving up run under this one name, so a single cancel ends whichever is
// pending.
constexpr char kGivingUp[] = "onGiveUpPrixChallenge";

// Unfolds to the right.
void unfold(engine::Node* dialog, const std::string& row, double delay, int points) {
  constexpr double kSeconds = 0.3;
  engine::setNumber(dialog, row + "/Text_value", points);
  engine::Node* const node = engine::find(dialog, row);
  if (!node) return;
  // With the anchor at the left edge the row grows to the right only; from the middle it would
  // spread both ways.
  node->setAnchor(0, 0.5f);
  node->setScale(0, 1);
  node->run(act::sequence({act::wait(delay), act::scaleTo(kSeconds, 1, 1)}));
}

}  // namespace

MatchPrix::MatchPrix(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SeatScores& scores,
                     Purse& points)
    : RoomPart(frame), seats_(seats), sidePanels_(sidePanels), scores_(scores), points_(points) {
  view().onPush<mtPtclAutoPrixResult_bc>([this](const auto& result) { dealPtclAutoPrixResultBc(result); });
  view().buttons({
      {"Image_lookin_vip", BaseView::kPressSound, [] { windows::open(windows::kVipPop); },
       BaseView::kShrinks},
      {"Image_prix_result_leave", BaseView::kPressSound, [this] { room().confirmLeaveRoom(); },
       BaseView::kShrinks},
      {"Image_prix_result_restart", BaseView::kPressSound, [this] { onRestartPrix(); }, BaseView::kShrinks},
  });
}

// While it is played.

void MatchPrix::reset() {
  clear();
  result_.close();
  // clear() leaves a stored result alone, so it is dropped here.
  storedPrixResult_.reset();
}

void MatchPrix::load() {
  widgets::setPicture(layout(), "Sprite_comp_title", "comp_prix_title.png");
  sidePanels_.prepare(SidePanel::contestTitle);
  showAfter(engine::find(layout(), "Node_comp_info"), 1);
}

void MatchPrix::brush() {
  sidePanels_.offer(SidePanel::contestTitle, 0.7f);
}

void MatchPrix::refresh() {
  engine::Node* const info = engine::find(layout(), "Node_comp_info");
  const auto owned = static_cast<std::uint32_t>(scores_.own().points);
  // scores_ knows what the player owns, and points_ turns that into what the counter shows while
  // some points are still on their way.
  engine::setNumber(info, "AtlasLabel_score_num", points_.shown(owned));
  engine::setNumber(info, "AtlasLabel_bullet_num", scores_.own().bullets);
}

// Giving up. The request may be lost with the connection: after a restore nothing is waited for.

void MatchPrix::clear() {
  giveUp_.close();
  // A timer left running could still show a stored result or close the window later on.
  engine::cancel(view(), kGivingUp);
  prixResultMayShow_ = true;
}

void MatchPrix::onGiveUpPrixChallenge() {
  constexpr float kMiddle = 417;
  if (frame_.isMatchOver) return;  // it has ended while he was being asked
  engine::Node* const dialog = giveUp_.open("PopCompStart.csb", {.popIn = false});
  if (engine::Timeline* const timeline = engine::Timeline::of(dialog)) timeline->play(false);
  // The window is used without its timer and with another title, which is moved sideways but keeps
  // its height.
  engine::setVisible(dialog, "Sprite_bg/AtlasLabel_timer", false);
  widgets::setPicture(dialog, "Sprite_bg/Sprite_title", "word_challeng_end.png");
  if (engine::Node* const title = engine::find(dialog, "Sprite_bg/Sprite_title"))
    title->setPosition({kMiddle, title->position().y});
  // The waiting has to begin before the request goes out: it empties storedPrixResult_ and closes
  // the gate, so that even a quick answer is held back and kept.
  waitForResult();
  RoomExit::sendCIPrixGiveUp();
}

void MatchPrix::waitForResult() {
  // Gives the window at least 1.5 seconds. A result after 0.8 seconds is stored and shown at 1.5;
  // one after 3 seconds is shown at once, as the gate is open again. If none has come after 6.5
  // seconds in all, the window closes.
  constexpr double kSeconds = 1.5, kPatience = 5;
  prixResultMayShow_ = false;
  storedPrixResult_.reset();
  engine::once(view(), kGivingUp, kSeconds, [this] {
    prixResultMayShow_ = true;
    if (storedPrixResult_) return showPrixResult(*storedPrixResult_);
    engine::once(view(), kGivingUp, kPatience, [this] { giveUp_.close(); });  // the server lets him play on
  });
}

// The end.

void MatchPrix::dealPtclAutoPrixResultBc(const mtPtclAutoPrixResult_bc& result) {
  // Play stops even if the result has to wait; the timer of waitForResult() then finds it in
  // storedPrixResult_.
  match_end::closeDesk(frame_);
  storedPrixResult_ = result;
  if (prixResultMayShow_) showPrixResult(result);
}

void MatchPrix::showPrixResult(const mtPtclAutoPrixResult_bc& result) {
  giveUp_.close();
  // A repeated result doesn't open the window again, and without an own cannon there is none at
  // all.
  if (result_.isOpen() || !seats_.ownCannon()) return;
  MusicMgr::getInstance().playSoundEffet("arena_result.ogg");
  frame_.tell(&RoomPart::resultOpens);
  result_.open("CompeteEndPrix.csb");
  // Only the difference is booked: with 900 points at the seat and a base of 1000 it earns 100. A
  // lower base gives a negative difference.
  scores_.earnPoints(seats_.own(), basePoints(result) - scores_.own().points);
  room().clearUserInfoArray();
  showSum(result);
  showRank(result.usRank);
  showButtons(result.kReward);
  showBest(result.iScoreTotal);
}

void MatchPrix::showSum(const mtPtclAutoPrixResult_bc& result) {
  constexpr double kTotal = 1.9;
  const int base = basePoints(result);
  const auto percent = [&](const char* row, int added) {
    // The percent sign is passed as an argument, so it needs no escaping in the format: 12.5
    // becomes "+12.5%".
    engine::setText(result_.node(), std::string(row) + "/Text_percent",
                    formatText("+%.1f%s", percentOf(added, base), "%"));
  };
  // The rows follow each other without a gap, as each takes 0.3 seconds to unfold. The last is
  // done at 1.2, the total appears at 1.9 and the buttons at 2.4.
  unfold(result_.node(), "Sprite_score", 0.3, base);
  unfold(result_.node(), "Sprite_pao_percent", 0.6, result.iScoreGunLvl);
  unfold(result_.node(), "Sprite_vip_percent", 0.9, result.iScoreVip);
  percent("Sprite_pao_percent", result.iScoreGunLvl);
  percent("Sprite_vip_percent", result.iScoreVip);
  engine::setNumber(result_.node(), "Node_cur_score/AtlasLabel_value", result.iScoreTotal);
  for (const char* const part : {"Node_cur_score", "Node_cur_rank", "Text_desc"})
    showAfter(engine::find(result_.node(), part), kTotal);
}

void MatchPrix::showRank(int rank) {
  engine::Node* const place = engine::find(result_.node(), "Node_cur_rank");
  engine::setNumber(place, "AtlasLabel_value", rank);
  // Rank 0 means that there is none: the text replaces the number.
  engine::setVisible(place, "AtlasLabel_value", rank != 0);
  engine::setVisible(place, "Text_none_rank", rank == 0);
}

void MatchPrix::showButtons(const mtGoodsVal& cost) {
  nextCost_ = cost;
  // onRestartPrix() checks this price later, so the type is settled before it is kept and drawn.
  if (nextCost_.usType == 0) nextCost_.usType = kGold;  // it costs nothing
  engine::Node* const restart = engine::find(result_.node(), "Image_prix_result_restart");
  engine::setNumber(restart, "AtlasLabel_prix_cost", nextCost_.uiNum);
  widgets::setPicture(restart, "Sprite_goods_cost", FishData::getInstance().getPropPngName(nextCost_.usType));
  for (const char* const button :
       {"Image_lookin_vip", "Image_prix_result_leave", "Image_prix_result_restart"})
    showAfter(engine::find(result_.node(), button), kButtons);
}

// A seal for the best result of the day.
void MatchPrix::showBest(int points) {
  constexpr float kFromAbove = 3;
  // Hidden first, so that it stays away when the best is not beaten.
  engine::setVisible(result_.node(), "Sprite_daymax", false);
  engine::Node* const seal = engine::find(result_.node(), "Sprite_daymax");
  // Only a higher score counts: with a best of 500, 500 gets no seal and 501 does. The new best is
  // stored before the seal is looked at, so it is kept even if the layout has none.
  if (points <= UserData::getInstance().prixBestScore) return;
  UserData::getInstance().prixBestScore = points;
  if (!seal) return;
  seal->setScale(kFromAbove);
  seal->run(act::sequence(
      {act::wait(kButtons), act::show(), act::scaleTo(0.3, 1), act::callWith([](engine::Node& stamped) {
         // The seal's position is measured in its parent, so the particles must be added there to
         // appear on it.
         if (engine::Node* const dialog = stamped.parent())
           effects::playParticles(*dialog, stamped.position(), "Partical/baokai1.plist");
       })}));
}

void MatchPrix::onRestartPrix() {
  constexpr int kPrix = 11;  // a room
  // If the price can't be paid, the check has already told the player and the result stays open.
  // Unlike the challenge, a prix has no count of entries to check here.
  if (match_end::isHasNextCost(view(), nextCost_)) match_end::enterNext(room(), kPrix);
}
