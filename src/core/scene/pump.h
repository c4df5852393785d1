// Takes what the other threads have queued, once a frame, and hands each message to whom it belongs.
#pragma once

#include <functional>
#include <vector>

#include "net/protocol/message.h"
#include "net/transport/fish_msg.h"

class Pump {
 public:
  struct Route {
    int id;
    std::function<void(const Message&)> deal;
    bool toViewsToo = false;
  };
  struct Receivers {
    std::vector<Route> packets;        // everything else goes to the views
    std::function<void(int)> arrived;  // hears the id of each before anybody deals with it
    std::function<void()> lostConnection;
    std::function<void(const PaymentResult&)> payment;
    std::function<void(HostEvent)> host;
  };
  explicit Pump(Receivers receivers) : receivers_(std::move(receivers)) {}

  void update();

 private:
  void dealMsg(const FishMsg& msg);
  void dealPacket(const FishMsg& msg);

  Receivers receivers_;
};
