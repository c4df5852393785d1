// Where the game servers are, by server type, and the connection to one of them. The hall is 0.
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "core/scene/server_types.h"

class Screen;

class Connection {
 public:
  explicit Connection(const Screen& screen) : screen_(screen) {}

  // Of the last game server; it stays when the player returns to a hall, and tags every request.
  int serverType() const { return serverType_; }
  int getServerTypeByScene() const;
  void setReconnectHall(int on) { reconnectHall_ = on != 0; }

  void setConnectInfo(int serverType, const std::string& address, const std::string& secondAddress,
                      std::uint16_t port);
  std::string address(int serverType) const;

  int connect(int serverType);           // queues the command; -1 when that failed
  void change(int serverType);           // leaves the server there is for another one
  static void disconnect(int tag = -1);  // drops queued requests too, but those of the tag's server type

 private:
  struct Address {
    std::string address, secondAddress;
    std::uint16_t port = 0;
  };

  const Screen& screen_;
  std::array<Address, server_types::kCount> connectInfo_;
  int serverType_ = 0;
  bool reconnectHall_ = false;
};
