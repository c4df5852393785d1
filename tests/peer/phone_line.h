// A phone's line, to be put before a game server: what passes takes its time, comes in bursts, and now and then
// seconds late. Nothing is lost and all keeps its order, but a packet may arrive in parts.
//
//   peer::PhoneLine line({.roundTrip = 0.3});
//   server.putBehind(line);
//   line.hold();
//   … nothing arrives, at neither end …
//   line.letGo();
#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <random>
#include <thread>
#include <vector>

#include "tests/peer/bell.h"
#include "tests/peer/clock.h"

namespace peer {

struct Reception {
  double roundTrip = 0;     // seconds that a question and its answer are under way, in the middle
  double jitter = 0;        // as a part of that, more or less
  double longestStall = 0;  // seconds in which nothing passes, about twice a minute
  std::uint32_t seed = 1;

  static Reception ofPhone(double roundTrip, std::uint32_t seed = 1) {
    return {.roundTrip = roundTrip, .jitter = 0.3, .longestStall = 3, .seed = seed};
  }
};

class PhoneLine {
 public:
  explicit PhoneLine(const Reception& reception = {});
  ~PhoneLine();  // ends all connections
  PhoneLine(const PhoneLine&) = delete;
  PhoneLine& operator=(const PhoneLine&) = delete;

  // For the server: takes over its socket of a client, and answers the one that it has from now on. On a new
  // connection the first word waits until the connect would have been answered.
  int lead(int client, bool isNew);

  // From the first call on the line's time is moved by these alone: by the frames of a test's stage.
  void advance(double seconds);
  // Whatever is under way, or sent from now on, waits until it is let go.
  void hold();
  void holdOldConnections();  // the same, while new ones are on time
  void letGo();

 private:
  class Way;
  struct Connection;

  void run();
  void pass();
  bool isStalled(double time);
  int untilNextArrival();

  const Reception reception_;
  const Bell bell_;
  std::mutex mutex_;  // guards everything below
  Clock clock_;
  bool ended_ = false, isHeld_ = false;
  double stallBegins_ = 0, stallEnds_ = 0;  // seconds
  std::mt19937 stallDice_;
  std::uint32_t led_ = 0;  // connections until now
  std::vector<std::unique_ptr<Connection>> connections_;
  std::thread thread_;
};

}  // namespace peer
