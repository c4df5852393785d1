// The gold that a guild shares out among its members each day, and what the player has taken of it.
#pragma once

#include <cstdint>

#include "net/protocol/guild.h"
#include "tests/peer/own_guild.h"

namespace peer {

class RedPackets {
 public:
  static const mtPtclRedPacketDiliverInfo_resp kRules;

  RedPackets() : RedPackets(0) {}
  explicit RedPackets(int activity);  // the player's of the day before: it brings him his packets
  // `activity`: that of today.
  mtPtclGUGroupRedPacket_resp of(const OwnGuild& guild, int activity) const;
  mtPtclGrabRedPacket_resp take(int userId);  // the player's
  void changeGuild() { taken_ = {}; }         // which brings him no new ones

 private:
  mtRedPacketRecord taken_{};
  std::uint8_t ofDay_, left_;
};

}  // namespace peer
