// The connection is lost. What the player sees and can do about it depends on where he is.
#pragma once

class GameServers;
class Requests;
class Screen;
class Switching;

class NetFailures {
 public:
  NetFailures(Screen& screen, Switching& switching, Requests& requests, GameServers& servers)
      : screen_(screen), switching_(switching), requests_(requests), servers_(servers) {}
  void onNetError();

 private:
  void onNetFail();
  void failWhileWaiting(int scene);
  void failInRoom(bool connectsAgain);
  bool entersByItself() const;
  void failOnEntering();
  void enterAgain();
  void offerRestore();

  Screen& screen_;
  Switching& switching_;
  Requests& requests_;
  GameServers& servers_;
};
