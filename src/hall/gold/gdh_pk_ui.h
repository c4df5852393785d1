// The window of a mode of competition: the player chooses his stakes, and for a room of his own also the
// mode. What follows lies in competition_entry.h.
#pragma once

#include <memory>
#include <string>

#include "core/countdown.h"
#include "hall/gold/competition_entry.h"
#include "hall/gold/competition_rooms.h"
#include "hall/gold/competitions.h"
#include "ui/kit/window.h"

class GDHPkUI final : public Window {
 public:
  // `competitions` outlive the window.
  static std::shared_ptr<GDHPkUI> create(Competitions& competitions, int space);
  GDHPkUI(Competitions& competitions, int space);
  bool init() override;
  void onNetStateChange(int state) override;

 private:
  void onEnter() override;
  void onExit() override;
  void askForData() override;
  void initUISgl();
  void updateRankUISgl(PkRankLevel tier);
  void showIsContinue();
  void startContinueCountdown();
  void showStartButtons();

  void initUIMode();
  void selectMode(PkDzModeType mode);
  void updateRankUIMode(PkRankLevel tier);

  void showChoice(PkRankLevel tier, const std::string& tierButtons);
  void showGoods(const std::string& name, const mtGoodsVal& goods);
  void dealCompInfo(const mtPtclGetCompInfo_resp& record);

  Competitions& competitions_;
  mtPtclGetCompInfo_resp record_;  // of the space shown
  const bool custom_;
  PkDzModeType mode_;
  PkRankLevel tier_ = kLowStakes;
  Countdown continuable_;  // a competition that the player has joined and left
  SubDialog detail_{*this};
  CompetitionEntry entry_;
};
