// The fruit machine: coins on eight fruits, a light that runs round the ring, and after a win the chance to
// double it. The server decides; the scene shows it.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>

#include "games/arcade/common/coin_count.h"
#include "games/arcade/fruit/fruit_ring.h"
#include "games/arcade/fruit/fruit_round.h"
#include "games/cards/frame/notice_line.h"
#include "games/cards/frame/side_game_view.h"
#include "ui/kit/sub_dialog.h"

class FruitMachineScene final : public SideGameView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  FruitMachineScene();

  const FruitRound& round() const { return round_; }

  void updateUserInfo() override;
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;

 private:
  void start() override;
  void onBackKey() override { showExitDailog(); }
  bool isAsking() const override { return round_.isAsking; }
  void onEnter() override;

  void addButtons();
  void blinkNumbers();
  void listen();
  void dealFruitMachinePtcl(const mtPtclFruitMachine_resp& reply);
  void dealGuessNumPtcl(const mtPtclGuessNum_resp& reply);

  // Betting.
  void setMultiple(int multiple);
  void onBetCallback(int fruit);
  void onBetAllCallBack();
  void onResetCallBack();
  void showBets();
  void onStartCallBack();
  void updateAutoBtnStatus(bool on);

  // The show.
  void arrived();
  void announce();
  void countWinGoods();
  void congratulate_effect();
  void hideWin();

  // Money.
  void createGoldAction();
  void updateScore();
  void endGoldAction();
  void createGuessGoldAction();
  void endGuessGoldAction();
  void onGuess(bool big);
  void updateGuessNumScroll();

  void showState();  // buttons and numbers as the round stands
  void showMoney();
  void showHelpInfo() { help_.open("FruitMachineHelpInfo.csb"); }
  void showExitDailog() { exit_.open("FruitMachineExit.csb"); }
  void initTipsUI(const std::string& key);

  std::map<std::string, std::function<void()>> held_;  // what a bet's button does as long as it is held
  FruitRound round_;
  FruitRing ring_{*this};
  CoinCount count_;
  NoticeLine notices_{*this, {.background = "Image_broad", .left = 15, .right = 40, .type = 5}};
  SubDialog help_{*this}, exit_{*this};
  std::weak_ptr<engine::Node> winShow_;
  int shownNumber_ = 0, scrolled_ = 0;
  bool isAuto_ = false;
};
