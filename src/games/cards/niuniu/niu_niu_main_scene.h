// Bull poker: many players bet on four hands against the banker's. The server deals and pays; the scene takes
// the player's bets and shows each deal.
#pragma once

#include <memory>
#include <string>

#include "core/random.h"
#include "core/tables/config_row.h"
#include "games/cards/frame/notice_line.h"
#include "games/cards/frame/side_game_view.h"
#include "games/cards/niuniu/bet_areas.h"
#include "games/cards/niuniu/betting_round.h"
#include "games/cards/niuniu/chip_buttons.h"
#include "games/cards/niuniu/hands_view.h"
#include "games/cards/niuniu/niu_dialogs.h"

// Holds one bull poker table together: the round's state, the history and the views for areas,
// chips, hands, dialogs and notices are members, and the views are built on this scene. The
// server's records for entry, added bets, money and the deal are taken by methods apart from those
// that show the course and those that handle the player's own bets. BettingRound is shared state:
// the chip buttons are built with it, and outside code can read it through round() but not change
// it.
class NiuNiuMainScene final : public SideGameView {
 public:
  static std::shared_ptr<RunningScene> createScene();
  NiuNiuMainScene();

  const BettingRound& round() const { return round_; }

  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;
  void onHandle(const FishMsg& message) override;
  void updateUserInfo() override;
  void backInForeground() override { updateLastGold(); }
  void excuTask(LoadingLayer& layer) override;

 private:
  void start() override;
  void everySecond() override;
  void retry() override;
  void giveUp() override;
  void onBackKey() override { askToQuit(); }

  void listen();
  void addButtons();
  void isEnterSuccess();

  // The server.
  void dealNiuNiuRefresh(const mtPtclNNEnter_resp& table);
  void restoreOwnBets(const mtPtclNNEnter_resp& table);
  void dealPtclAddMoney(const mtPtclNNAddMoney_resp& bet);
  void dealPtclBroadcast(const mtPtclNNMoney_broadcast& money);
  void dealPtclCardAndResult(const NiuDeal& deal);
  void endPlay(int result);
  void refuse(int result);
  struct Refusal {
    std::string key, text;
  };
  // Changes nothing in the scene, as const says; key and text come back together because
  // initTipsUI takes them as a pair.
  Refusal whyRefused(int result) const;
  void showOnline(int players);
  void askWhetherItGoesOn();
  void showCountdown();

  // The course.
  void changeState();
  void showBetting();
  void showDeal();
  void showLateDeal(const mtPtclNNEnter_resp& table);
  void chipInActionAtTimer();
  void showResult();
  void initCurResult();
  void actionGameEndOfGold();
  void actionBetStartEnd(bool start);
  void updateWaitDot();

  // Bets.
  void touchArea(int area);
  // A connection being restored and a retry under way each close the table to bets on their own,
  // so both have to be over.
  bool mayBet() const { return !isReconnecting() && !isRetrying_; }
  void onPen(int area, int amount);
  void book(int area, std::int32_t amount);
  void actionAutoBet();
  void toggleAutoBet();
  void showAutoBet();

  void askToQuit();
  void openMenu();
  void toggleMusic();
  void updateLastGold();
  std::string getTipsString(const std::string& key) const;
  void initTipsUI(const std::string& key, const std::string& text);

  ConfigFile texts_;
  BettingRound round_;
  NiuHistory history_;
  BetAreas areas_{*this};
  // Members are built in the order in which they are declared, so round_ has to stand above chips_
  // and history_ above dialogs_, which are handed them while being built.
  ChipButtons chips_{*this, round_};
  HandsView hands_{*this};
  NiuDialogs dialogs_{*this, history_};
  NoticeLine notices_{*this, {.background = "Image_broad", .left = 15, .right = 40, .type = 4}};
  SubDialog quit_{*this};
  Random random_;
  int tableLimit_ = 0, waitDots_ = 0;
  bool hasLoadingBegun_ = false, hasJoined_ = false, isRetrying_ = false;
  bool isLate_ = false;  // the table has missed its turn, and was asked
};
