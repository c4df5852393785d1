// The hall server knows where the other game servers are. To enter a room or a side game the client asks it,
// leaves the hall and introduces itself to that server; its answer brings the scene.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "core/scene/server_types.h"
#include "net/protocol/message.h"

struct SceneParts;

class GameServers {
 public:
  explicit GameServers(SceneParts& parts) : parts_(parts) {}

  // Of the last game server; it stays when the player returns to a hall, and tags every request.
  int serverType() const { return serverType_; }
  int getServerTypeByScene() const;
  void setReconnectHall(int on) { reconnectHall_ = on != 0; }

  // Of the fishing room about to be entered.
  void setUISwitchToServerType(int serverType) { uiSwitchTo_ = serverType; }
  int getUISwitchToServerType() const { return uiSwitchTo_; }

  void setConnectInfo(int serverType, const std::string& address, const std::string& secondAddress,
                      std::uint16_t port);
  std::string address(int serverType) const;

  void sendGetGameAddr(int serverType, int roomId, int deskId);
  int connect(int serverType);        // queues the command; -1 when that failed
  void switchServer(int serverType);  // leaves the one there is and introduces the player to the other

  // The server refuses the player: nothing is being waited for any more.
  void endEntering(int result);

  void dealGetAddr(const Message& message);
  void dealCreateConnect(const Message& message);
  void dealCheckRoom(const Message& message);
  void dealRefusePtcl(const Message& message);

 private:
  struct Address {
    std::string address, secondAddress;
    std::uint16_t port = 0;
  };
  void enterScene(int deskId);
  void refuseRoom(int result, int roomId, const char* notice);
  void returnToHall();

  SceneParts& parts_;
  std::array<Address, server_types::kCount> connectInfo_;
  int serverType_ = 0, uiSwitchTo_ = 0;
  bool reconnectHall_ = false;
};
