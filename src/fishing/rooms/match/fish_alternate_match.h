// The contests: the prix, quick matches and challenges. Every player has a stock of bullets, and what he
// catches brings points.
#pragma once

#include <memory>
#include <optional>

#include "fishing/rooms/contest/seat_scores.h"
#include "fishing/rooms/contest/start_countdown.h"
#include "fishing/rooms/fish_alternate_normal.h"
#include "fishing/rooms/match/match_challenge.h"
#include "fishing/rooms/match/match_prix.h"
#include "fishing/rooms/match/match_quick.h"

class FishAlternateMatch : public FishAlternateNormal {
 public:
  FishAlternateMatch();

  bool isCompRoom() const override { return true; }
  void noticeSelfCompScore(int score) override;
  void clearUserInfoArray() override;
  void onTouchCompBtn() override { showPrix(); }

  // For the window of the prix, which offers to give up.
  void onGiveUpPrixChallenge() override;
  int getTotalCompBulletNum() const override { return totalCompBullets_.number; }
  int getCurrCompBulletNum() const override { return scores_.own().bullets; }

 protected:
  std::unique_ptr<SkillBar> makeSkillBar() override;
  std::unique_ptr<Shots> makeShots() override;
  std::unique_ptr<Catches> makeCatches() override;
  std::unique_ptr<DeskTask> makeDeskTask() override;
  void addParts() override;

 private:
  // The stock with which the player has begun; 0 when that was on an earlier visit. Where the login doesn't tell it the
  // first word of his seat does.
  struct FirstStock : RoomPart {
    using RoomPart::RoomPart;
    void loggedIn(const mtPtclLoginRoom_resp& login) override;
    void seated(const mtDeskSIUserInfo& user) override;
    int number = 0;
    std::optional<int> awaitedSeat;
  };

  Purse points_;  // on their way to the counter
  SeatScores scores_{frame_, seats_, {"comp_score_icon.png", "comp_bullet_icon.png"}};
  StartCountdown start_{frame_, "", [this] {
                          if (quick_) quick_->started();
                        }};
  FirstStock totalCompBullets_{frame_};
  // One of them, by the kind of contest.
  std::unique_ptr<MatchPrix> prix_;
  std::unique_ptr<MatchQuick> quick_;
  std::unique_ptr<MatchChallenge> challenge_;
};
