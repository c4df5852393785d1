// Takes what the other threads have queued, once a frame, and hands each message to whom it belongs.
#pragma once

#include "net/transport/fish_msg.h"

struct SceneParts;

class Pump {
 public:
  explicit Pump(SceneParts& parts) : parts_(parts) {}
  void update();

 private:
  void dealMsg(const FishMsg& msg);
  void dealPacket(const FishMsg& msg);
  void dealJniMsg(HostEvent event);
  void sendAccountBinding();

  SceneParts& parts_;
};
