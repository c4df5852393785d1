// The connection is lost. What the player sees and can do about it depends on where he is.
#pragma once

#include <memory>

class GameServers;
class Requests;
class Screen;
class Switching;
class Waits;

class NetFailures {
 public:
  NetFailures(Screen& screen, Switching& switching, Requests& requests, GameServers& servers, Waits& waits)
      : screen_(screen), switching_(switching), requests_(requests), servers_(servers), waits_(waits) {}
  void onNetError();
  // The server is silent, though the connection stands: it is lost from now on.
  void giveUpConnection();
  // The player is on his way into a room: asks for the step that was reached. Nothing else will bring it.
  void enterAgain();

 private:
  void onNetFail();
  void failWhileWaiting(int scene);
  void failInRoom(bool connectsAgain);
  bool entersByItself() const;
  void failOnEntering();
  void offerRestore();

  Screen& screen_;
  Switching& switching_;
  Requests& requests_;
  GameServers& servers_;
  Waits& waits_;
  std::weak_ptr<void> question_;  // of a hall, as long as it is open
};
