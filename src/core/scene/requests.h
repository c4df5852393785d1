// What goes to the game server. Without a connection the first request starts a new one, with a login in
// front, and it and all others are kept until that has succeeded.
#pragma once

#include <vector>

#include "net/protocol/message.h"

struct SceneParts;

class Requests {
 public:
  explicit Requests(SceneParts& parts) : parts_(parts) {}

  void send_withhead(int id, const void* body, int length);
  void send_SendQue(const void* packet, int length);
  void sendHallRefresh();  // behind the wait layer

  // The first request on a new connection: to the hall, or to a game server.
  void sendReconnet();
  void sendConnectGame(int serverType);

  void sendNetOff();
  void clearNetOff() { netOff_.clear(); }
  bool isRefreshHallAtNetOff() const;

  void dealReconnect(const Message& message);

 private:
  bool connectAgain();
  void refuseReconnect(int result, const char* notice);

  SceneParts& parts_;
  std::vector<std::vector<char>> netOff_;  // whole messages, in the order in which they were sent
};
