// The hall refresh: asks the server how the player stands, takes the answer over, and greets the player with
// the windows and requests that follow from it.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "net/protocol/hall.h"
#include "net/protocol/message.h"

class GameMain;

class Arrival {
 public:
  void sendHallRefresh(int sceneType);  // where the player comes from; 2: he is here
  // After everything that changes what the refresh tells.
  void startHallRefresh();
  void dealPtclHallRefresh(const Message& message);
  // The screen as the player state knows it, before the server has answered.
  void dealHallRefreshInfo();

  // The activities among these that have a picture and that the player has not put away.
  static std::vector<std::uint32_t> checkActivity(std::span<const std::uint32_t> ids);
  static void clearActivityFlag(std::span<const std::uint32_t> ids);  // shown again
  // Those of the last refresh; empty while the server keeps them back.
  std::vector<std::uint32_t> activities() const;

 protected:
  explicit Arrival(GameMain& hall) : hall_(hall) {}

 private:
  void afterHallInitWillShow();
  void updateHallUi();
  void arrangeButtons();
  void createGuildButton();
  void HallRefresh_Pop_Activity(const mtPtclHallRefresh_resp& reply);
  void dealShowPop(const mtPtclHallRefresh_resp& reply);
  void greet(const mtPtclHallRefresh_resp& reply);
  void askForGifts(const mtPtclHallRefresh_resp& reply);

  GameMain& hall_;
  int hallRefreshCount_ = 0;  // successful ones
  bool afterInitShown_ = false;
  int activityCtrl_ = 0;
  std::vector<std::uint32_t> activityIds_;
};
