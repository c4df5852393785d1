// The players' panels in the layout of the room: the counters at the edges, which slide in, and the panel
// that tells who somebody is. At the local player's seat that one is another.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/node.h"
#include "fishing/world/seat_map.h"

class SeatPanels {
 public:
  void build(engine::Node& layout);  // all are hidden; the counters wait beyond their edge
  void forget() { *this = {}; }      // the layout has gone
  void slideIn();
  void changeGround(const std::string& picture, bool slides);

  // Counters.
  void setShown(UserSeat seat, bool shown);
  void setGold(UserSeat seat, std::int64_t gold);
  void setDiamonds(UserSeat seat, std::int64_t diamonds);
  engine::Vec2 goldPlace(UserSeat seat) const;  // of the icon that coins fly to
  void scaleGoldIcon(UserSeat seat, float delay, float scale);
  void setIcons(UserSeat seat, const std::string& upper, const std::string& lower);

  // Who somebody is.
  struct Card {
    int icon = 0;  // 0 stands for 3
    std::string nickname;
    int level = 0, vipLevel = 0;
    std::int64_t cannon = 0, gold = 0;  // what stands beside these signs
  };
  void chooseOwn(UserSeat seat, int icon);
  void showPop(UserSeat seat, const Card& card);  // and hides the others
  void hidePops();
  void hidePop(UserSeat seat);
  bool isPopShown(UserSeat seat) const;

 private:
  engine::Node* counters(UserSeat seat) const;
  engine::Vec2 hidden(UserSeat seat) const;  // beyond the edge
  engine::Node* pop(UserSeat seat) const;

  std::weak_ptr<engine::Node> layout_;
  static constexpr float kCoin = 1.33f;  // the size of its picture

  std::array<engine::Vec2, kSeats> homes_{};  // of the counters
  std::array<float, kSeats> iconScales_{kCoin, kCoin, kCoin, kCoin};
  UserSeat own_ = kNoSeat;
};
