// The hall server knows where the other game servers are. To enter a room or a side game the client asks it,
// leaves the hall and introduces itself to that server; its answer brings the scene. Here is also what a
// server says when it doesn't let the player in.
#pragma once

#include <string>

#include "net/protocol/account.h"
#include "net/protocol/hall.h"

class Connection;
class Requests;
class Screen;
class Switching;
class Waits;

class GameServers {
 public:
  GameServers(Screen& screen, Switching& switching, Connection& connection, Requests& requests, Waits& waits)
      : screen_(screen), switching_(switching), connection_(connection), requests_(requests), waits_(waits) {}

  void enterRoom(int roomId, int deskId, int number = 0);
  void enterGame(int serverType);
  // Of the fishing room about to be entered.
  void setUISwitchToServerType(int serverType) { uiSwitchTo_ = serverType; }
  int getUISwitchToServerType() const { return uiSwitchTo_; }

  void sendGetGameAddr(int serverType, int roomId, int deskId);
  void switchServer(int serverType);  // leaves the one there is and introduces the player to the other

  void dealGetAddr(const mtGetGameAddr_resp& reply);
  void dealCreateConnect(const mtConnectGame_resp& reply);
  void dealReconnect(const mtPtclReconnect_resp& reply);
  void dealCheckRoom(const mtPtclCheckRoom_resp& reply);
  void dealRefusePtcl(const mtPtclServerMaintenace_bc& push);

  void sendAway(const std::string& why, int result);  // as SceneMgr's

 private:
  bool isAwaited(int serverType) const;
  void askHallAnew();
  void enterScene(int deskId);
  void endEntering();
  void sendToLogin(const std::string& why, int result = OK);
  void refuseRoom(int result, int roomId, const char* notice);
  void returnToHall();

  Screen& screen_;
  Switching& switching_;
  Connection& connection_;
  Requests& requests_;
  Waits& waits_;
  int uiSwitchTo_ = 0;
};
