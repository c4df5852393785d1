// The slot machine: nine lines over five reels, and a bonus game when wild icons have helped. The server
// decides each spin; the scene shows it, and counts the win into the player's gold.
#pragma once

#include <memory>
#include <string>

#include "games/arcade/common/coin_count.h"
#include "games/arcade/slot/notice_record.h"
#include "games/arcade/slot/slot_board.h"
#include "games/arcade/slot/slot_round.h"
#include "games/cards/frame/notice_line.h"
#include "games/cards/frame/side_game_view.h"

class ShuiHuMainScene final : public SideGameView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  ShuiHuMainScene();

  const SlotRound& round() const { return round_; }

  void updateUserInfo() override;

 private:
  using GameState = SlotRound::GameState;

  void start() override;
  void everySecond() override;
  void onBackKey() override;
  bool isAsking() const override { return round_.state == GameState::getdata; }

  void addButtons();
  void setGameState(GameState state);
  void setStartPicture(const char* normal, bool enabled);

  // The line bet.
  void toggleMuliSelect();
  void showMuliSelect();
  void hideMuliSelect();
  void chooseMuli(int index);

  // A spin.
  void pressStart();
  void sendShuiHuStart();
  void dealShuiHuStart(const mtPtclSHZ_resp& reply);
  void runEnd();
  void showWinAction();
  std::string winSound() const;
  void showWinActionEnd();
  void playBonusIntro();
  void gotoBonusGame();
  void bonusGameEnds();

  // The win.
  void createGoldAction();
  void updateScore();
  void skipGoldAction();
  void goldActionEnd();
  void showGold(std::int64_t held);

  void scheduleAuto();
  void setAuto(bool on);
  void checkIdle();

  SlotRound round_;
  std::shared_ptr<SlotBoard> board_;
  std::shared_ptr<engine::Node> panel_;  // the layout with buttons and numbers
  NoticeRecord record_;
  CoinCount count_;
  NoticeLine notices_{*this, {.background = "CHAT_BROCAST_BG", .left = 15, .right = 40, .type = 3}};
  bool isMenuReady_ = true, isMenuOpen_ = false, isAuto_ = false, isAsked_ = false;
  int idleSeconds_ = 0;
};
