// The connection is lost. What the player sees and can do about it depends on where he is.
#pragma once

#include <memory>

struct SceneParts;
class FishingRoom;

class NetFailures {
 public:
  explicit NetFailures(SceneParts& parts) : parts_(parts) {}
  void onNetError();

 private:
  void onNetFail();
  void failWhileWaiting(int scene);
  void failInRoom();
  void failOnEntering();
  void enterAgain();
  void offerRestore();

  SceneParts& parts_;
};
