#include "tests/peer/red_packets.h"

#include <span>

#include "tests/peer/luck.h"

namespace peer {

// How active members make the pool of a day larger, in percent, and how a member's own activity brings him packets.
constexpr mtPtclRedPacketDiliverInfo_resp RedPackets::kRules{
    .sResult = OK,
    .ucActiveNum = 5,
    .ucScoreToPacketNum = 1,
    .pkActiveNumToRate = {{1, 5, 10, 20, 30}, {5, 10, 15, 20, 30}},
    .pkScoreToPacket = {{0}, {0}, {kOfDay}}};

namespace {

int percentFor(int activeMembers) {
  const auto& [members, rates] = RedPackets::kRules.pkActiveNumToRate;
  int percent = 0;
  for (int i = 0; i < RedPackets::kRules.ucActiveNum && members[i] <= activeMembers; ++i) percent = rates[i];
  return percent;
}

}  // namespace

// Each of the others has taken one, and the player finds his two. Everybody has been there each day, so tomorrow
// keeps what today promises.
mtPtclGUGroupRedPacket_resp RedPackets::of(const OwnGuild& guild) const {
  constexpr int kForPlayer = 3'200, kForOther = 560, kActivityOfEach = 120;  // gold; yesterday's
  const int all = static_cast<int>(guild.members.size()), percent = percentFor(all);
  const int pool = (kForPlayer + kForOther * (all - 1)) * (100 + percent) / 100;
  mtPtclGUGroupRedPacket_resp reply{.sResult = OK,
                                    .ucActiveUserNum = static_cast<std::uint8_t>(all),
                                    .ucLeftRedPacketH = left_,
                                    .iGULeftRedPacket = pool,
                                    .iScoreYestoday = kActivityOfEach * all,
                                    .iScoreToTomorrow = pool,
                                    .ucCurActiveNum = static_cast<std::uint8_t>(all),
                                    .ucPacketRateTomorrow = static_cast<std::uint8_t>(percent),
                                    .ucRedPacketNum = kOfDay,
                                    .iLeftRedPacketGold = pool};
  if (taken_.ucCnt > 0) reply.kRecord[reply.uiRecordNum++] = taken_;
  for (int i = 1; i < all; ++i) {
    const int id = guild.members[static_cast<std::size_t>(i)].userId;
    reply.kRecord[reply.uiRecordNum++] = {id, 300 + static_cast<int>(250 * luck(List::packets, today(), id)),
                                          1};
  }
  for (const mtRedPacketRecord& record : std::span(reply.kRecord, reply.uiRecordNum)) {
    reply.iNumToday += record.ucCnt;
    reply.iLeftRedPacketGold -= record.iRedPacketGold;
  }
  return reply;
}

mtPtclGrabRedPacket_resp RedPackets::take(int userId) {
  if (left_ == 0) return {.sResult = FAIL_GU_NO_LEFTPACKET};
  const int gold = 900 + 400 * left_--;
  taken_.iUserId = userId;
  taken_.iRedPacketGold += gold;
  ++taken_.ucCnt;
  return {OK, gold};
}

}  // namespace peer
