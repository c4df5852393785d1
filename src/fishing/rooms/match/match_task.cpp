/*
 * Pays the score among a task's rewards as points and leaves other goods to DeskTask. The own seat
 * gets its points at once, while points_ holds the same amount as still under way until it is
 * cleared.
 */
#include "fishing/rooms/match/match_task.h"

#include "core/goods.h"
#include "core/music_mgr.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/rooms/catch_rules.h"
#include "ui/kit/widget_values.h"

void MatchTask::credit(std::span<const mtGoodsVal> rewards) {
  for (const mtGoodsVal& reward : rewards)
    if (reward.usType == kScore)
      earnPoints(asShown(reward.uiNum));
    else
      DeskTask::credit(std::span(&reward, 1));
}

// They are shown when they land, or after a while.
void MatchTask::earnPoints(int points) {
  constexpr double kWhile = 5;
  if (points == 0 || !scores_.own().isIn) return;
  scores_.earnPoints(seats_.own(), points);
  points_.add(points);
  engine::once(view(), "UPDATE_CHECK_ADD_SCORE", kWhile, [this] {
    points_.clear();
    view().updateUserInfo();
  });
}

void MatchTask::showTaskRewardResult(engine::Node& panel, int winner) const {
  // A winner below kSeats is a seat; a higher number means that nobody has won. Sprite_fail serves
  // both outcomes, with its picture exchanged.
  const bool isWon = winner < kSeats;
  engine::setVisible(&panel, "Text_usernick", false);
  engine::setVisible(&panel, "Sprite_fail", true);
  widgets::setPicture(&panel, "Sprite_fail",
                      isWon ? "task_reward_score_suc.png" : "task_reward_score_fail.png");
  MusicMgr::getInstance().playSoundEffet(isWon ? "task_success.ogg" : "task_fail.ogg");
}
