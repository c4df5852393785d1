// The gold that a guild shares out among its members each day, and what the player has taken of it.
#pragma once

#include <cstdint>

#include "net/protocol/guild.h"
#include "tests/peer/own_guild.h"

namespace peer {

class RedPackets {
 public:
  static const mtPtclRedPacketDiliverInfo_resp kRules;

  mtPtclGUGroupRedPacket_resp of(const OwnGuild& guild) const;
  mtPtclGrabRedPacket_resp take(int userId);  // the player's
  void changeGuild() { taken_ = {}; }         // which brings him no new ones

 private:
  // A day's for each member, whatever he has done, as GUILD_REDPACTRULES_3 says, too.
  static constexpr std::uint8_t kOfDay = 2;

  mtRedPacketRecord taken_{};
  std::uint8_t left_ = kOfDay;
};

}  // namespace peer
