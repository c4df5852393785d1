// Draw poker: keep the good ones of five cards, buy a sixth one or not,
// and collect the prize, or double it and risk it.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "games/arcade/drawpoker/prize_lists.h"
#include "games/arcade/drawpoker/six_cards.h"
#include "games/arcade/drawpoker/six_round.h"
#include "games/cards/frame/side_game_view.h"

class HappySixMainScene final : public SideGameView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  HappySixMainScene();

  const SixRound& round() const { return round_; }

  void updateUserInfo() override;
  void backInForeground() override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;

 private:
  using GameStatus = SixRound::GameStatus;

  void start() override;
  void retry() override;
  void giveUp() override;
  void onBackKey() override;

  void initCards();
  void addButtons();
  void shine();
  void listen();
  void dealRestorePtcl(const mtCmdSCCRRestore& table);
  void askUnlessWaiting();
  void askHowItStands();

  // Presses.
  template <class Record>
  void ask(SixRound::Waits waits, mteCmdSCId command, const Record& record);
  void pressStart();  // whatever it means now
  void btnStartCallback();
  void btnChangeCardCallback();
  void buyOrNot(bool buys);
  void btnGetScoreCallback();
  void changetoCompareUI();
  void guess(bool big);
  void raise(bool up, bool longPress);
  void holdStake(bool up, bool isHeld);
  void btnSelectBetCallback();
  void btnAutoPlayCallback();
  void autoPlayCallback();

  // Replies and their shows. `showing` locks the buttons until the end.
  void turnOut(int result);
  void refused(int result);
  void showing(double seconds, std::function<void()> ended);
  void dealt();
  void changed();
  void sixthCame();
  void putSixthAside();
  void guessed(std::int64_t staked);
  void restored();
  void backToBet(bool fliesBack);

  // What the player sees.
  engine::Vec2 asideOf(int card) const;
  void showState();
  void showGolds(std::int64_t prize, std::int64_t gold);
  struct Golds {
    std::int64_t prize, gold;
  };
  void count(Golds from, Golds to, std::function<void()> ended);  // both at once
  void showCompare(bool on);
  void refreshRecordCardsUI();
  void refreshBetBarUI();
  void changeStartBtn();

  SixRound round_;
  PrizeLists prizes_;
  std::array<SixCardView, 5> cards_;
  SixCardView sixth_, guess_;
  std::vector<SixCardView> record_;
  int refusal_ = OK;  // of a deal, until the table has told how the round stands
  bool isAuto_ = false, isFirstDeal_ = true, isLongPress_ = false;
};
