// The way into a competition: the player chooses his stakes and joins, or opens a room of his own or finds
// another's by its number; then the server looks for players, and all of them enter the fishing room
// together.
#pragma once

#include <memory>
#include <string>

#include "core/countdown.h"
#include "hall/gold/competition_rooms.h"
#include "hall/gold/competitions.h"
#include "hall/gold/gdh_pk_matching.h"
#include "hall/gold/room_search.h"
#include "ui/kit/window.h"

class GDHPkUI final : public Window {
 public:
  // Of one space. `hall` outlives the window.
  static std::shared_ptr<GDHPkUI> create(const Competitions& hall, const mtPtclGetCompInfo_resp& record);
  GDHPkUI(const Competitions& hall, const mtPtclGetCompInfo_resp& record);
  bool init() override;

  // 0 opens a room; a number is that of a room to be joined, or of the chosen competition.
  void sendPtclCompJoin(std::uint32_t number);
  void sendPtclCompLeave();  // and closes the matching panel
  void sendCompRequestToVerify();
  void closeMatchingUI();

 private:
  // Choosing.
  void initUISgl();
  void updateRankUISgl(PkRankLevel tier);
  void startContinueCountdown();
  void showStartButtons();
  void initUIMode();
  void addSearchButtons();
  void selectMode(PkDzModeType mode);
  void updateRankUIMode(PkRankLevel tier);
  void showChoice(PkRankLevel tier, const std::string& tierButtons);
  mtCompInfo selectedRoom() const { return roomOf(record_, roomId_); }

  // Joining. What stands in the way is told to the player.
  void confirmCompJoin();
  void confirmCreateRoom();
  void joinByNumber(std::uint32_t number);
  bool mayJoin(const mtCompInfo& room);
  void openExchange();

  // What the server says.
  void listenToServer();
  void dealJoin(const mtPtclCompJoin_resp& reply);
  void refused(int result);
  void dealUserNum(const mtPtclCompUserNum_broadcast& push);
  std::shared_ptr<GDHPkMatching> showMatchingUI(PkDzModeType mode, PkRankLevel tier);
  static void showSeats(GDHPkMatching& panel, const mtPtclCompUserNum_broadcast& push);
  void dealStart();
  void enterRoom();  // the one noted last

  const Competitions& hall_;
  mtPtclGetCompInfo_resp record_;
  const bool custom_;
  bool creator_ = false;
  bool leaving_ = false;  // until the server knows: what it says about the others meanwhile is old
  PkDzModeType mode_;
  int roomId_ = 0;         // the selected one
  Countdown continuable_;  // a competition that the player has joined and left
  SubDialog detail_{*this};
  RoomSearch search_;
  std::weak_ptr<GDHPkMatching> matching_;
};
