// The dog race: the player bets on pairs of dogs, then the race is run. The server has decided it before the
// first dog moves.
#pragma once

#include <array>
#include <deque>
#include <memory>
#include <optional>
#include <string>

#include "core/countdown.h"
#include "core/random.h"
#include "games/arcade/dograce/bet_layer.h"
#include "games/arcade/dograce/race_bets.h"
#include "games/arcade/dograce/race_layer.h"
#include "games/cards/frame/side_game_view.h"

class SaiGouMainMenuScene final : public SideGameView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  SaiGouMainMenuScene();

  const RaceBets& bets() const { return bets_; }
  std::int64_t heldBonus() const { return ownGold() - seenGold(); }  // his, but he hasn't seen its race yet

  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;
  void backInForeground() override;
  bool onLinkError() override;

 private:
  void start() override;
  void everySecond() override;
  void retry() override;
  void onBackKey() override;

  void listen();
  void sendLoginPtcl();
  void askTable();
  void sendBetPtcl(int pair, int stake);
  void showChart();
  void dealLoginPtcl(const mtCmdDRCRLogin& table);
  void dealBetPtcl(const mtCmdDRCRBet& bet);
  void dealRegularBetInfoPtcl(const mtCmdDRSIBetDetail& stakes);
  void dealGameEndPtcl(const mtCmdDRSIOver& result);

  // Betting.
  void startClock(int seconds) { clock_.start(seconds + kPatience); }
  int secondsLeft() const { return clock_.seconds() - kPatience; }  // below 0: the result is late
  bool mayBet() const { return secondsLeft() > kLastSeconds; }
  void tabCallback(int pair);
  void tellRefusal(int result);
  void reBet();
  void updateBetLayerClockTime();

  // The race.
  void convertToStartRunLayer();
  void updateRunLayerClockTime();
  void convertToBetLayer();
  void showGameEndPop();

  void showOutRoomPop();
  void setVoice();
  void playVoice(const std::string& sound) const;
  void tip(const std::string& text);
  void showBets();

  static constexpr int kLastSeconds = 3;   // of the clock: too late for bets
  static constexpr int kUnknownTime = 17;  // until the table has named it, or is asked once more
  static constexpr int kPatience = 6;      // for a result that a slow line brings late

  std::shared_ptr<BetLayer> betLayer_;
  std::shared_ptr<RaceLayer> raceLayer_;
  RaceBets bets_;
  Countdown clock_;  // until the table is given up
  Random random_;
  std::deque<mtCmdDRSIOver> results_;  // of the race that is being shown, and of the next
  std::int64_t shownTotal_ = 0, pushedTotal_ = 0;
  // Of all bets, by the pushes alone: a login may still count those that have been cleared. −1: nobody has told it.
  std::int64_t boardSum_ = -1;
  int raceSeconds_ = -1;  // −1: there is none
  int idleSeconds_ = 0;
  bool isIdleTold_ = false;  // once a round, however often the table is asked
  bool isVoiceOn_ = true;
  bool isRefused_ = false;    // the player is on his way out
  bool namesNoTime_ = false;  // the table: a race is on for which he has come too late
};
