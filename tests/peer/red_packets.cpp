/*
 * Reckons the gold that a guild shares out in red packets, today's and tomorrow's, and hands the
 * player his own. His activity fixes the number of his packets at construction; take uses them up
 * and sums them in one record, which the answer to of lists before those of the other members.
 */
#include "tests/peer/red_packets.h"

#include <span>

#include "tests/peer/luck.h"

namespace peer {

// How active members make the pool of a day larger, in percent, and how a member's own activity brings him packets.
constexpr mtPtclRedPacketDiliverInfo_resp RedPackets::kRules{
    .sResult = OK,
    .ucActiveNum = 5,
    .ucScoreToPacketNum = 3,
    .pkActiveNumToRate = {{1, 5, 10, 20, 30}, {5, 10, 15, 20, 30}},
    .pkScoreToPacket = {{0, 200, 1'000}, {199, 999, 0}, {2, 3, 4}}};

namespace {

// The last row whose number of members is reached counts: 12 members give 15 percent, none give 0.
int percentFor(int activeMembers) {
  const auto& [members, rates] = RedPackets::kRules.pkActiveNumToRate;
  int percent = 0;
  for (int i = 0; i < RedPackets::kRules.ucActiveNum && members[i] <= activeMembers; ++i) percent = rates[i];
  return percent;
}

// Searches from the highest row down: an activity of 450 misses 1'000, reaches 200 and brings 3
// packets. The lowest row takes whoever is left.
std::uint8_t packetsFor(int activity) {
  const auto& [least, most, packets] = RedPackets::kRules.pkScoreToPacket;
  int row = RedPackets::kRules.ucScoreToPacketNum - 1;
  while (row > 0 && activity < least[row]) --row;
  return static_cast<std::uint8_t>(packets[row]);
}

}  // namespace

// Members are set in the order of their declaration, so ofDay_ has to be declared before left_.
RedPackets::RedPackets(int activity) : ofDay_(packetsFor(activity)), left_(ofDay_) {}

// Each of the others has taken one, and the player finds his own. Everybody has been there each day, so tomorrow
// keeps what today promises.
mtPtclGUGroupRedPacket_resp RedPackets::of(const OwnGuild& guild, int activity) const {
  constexpr int kForPacket = 1'600, kForOther = 560, kActivityOfEach = 120;  // gold; yesterday's
  const int all = static_cast<int>(guild.members.size()), percent = percentFor(all);
  const auto poolWith = [&](int packets) {
    // Multiplied before it is divided, or whole numbers would lose the percentage. Ten members and
    // 2 packets: (3'200 + 5'040) * 115 / 100 = 9'476.
    return (kForPacket * packets + kForOther * (all - 1)) * (100 + percent) / 100;
  };
  const int pool = poolWith(ofDay_);
  mtPtclGUGroupRedPacket_resp reply{.sResult = OK,
                                    .ucActiveUserNum = static_cast<std::uint8_t>(all),
                                    .ucLeftRedPacketH = left_,
                                    .iGULeftRedPacket = pool,
                                    .iScoreYestoday = kActivityOfEach * all,
                                    .iScoreToTomorrow = poolWith(packetsFor(activity)),
                                    .ucCurActiveNum = static_cast<std::uint8_t>(all),
                                    .ucPacketRateTomorrow = static_cast<std::uint8_t>(percent),
                                    .ucRedPacketNum = packetsFor(activity),
                                    .iLeftRedPacketGold = pool};
  if (taken_.ucCnt > 0) reply.kRecord[reply.uiRecordNum++] = taken_;
  // From 1, since the player is member 0 and has his record above, if he has taken anything.
  for (int i = 1; i < all; ++i) {
    const int id = guild.members[static_cast<std::size_t>(i)].userId;
    reply.kRecord[reply.uiRecordNum++] = {id, 300 + static_cast<int>(250 * luck(List::packets, today(), id)),
                                          1};
  }
  // Left is the whole pool at first; each record takes its gold away and adds its packets to
  // today's number.
  for (const mtRedPacketRecord& record : std::span(reply.kRecord, reply.uiRecordNum)) {
    reply.iNumToday += record.ucCnt;
    reply.iLeftRedPacketGold -= record.iRedPacketGold;
  }
  return reply;
}

mtPtclGrabRedPacket_resp RedPackets::take(int userId) {
  if (left_ == 0) return {.sResult = FAIL_GU_NO_LEFTPACKET};
  // Counted down first, then odd or even decides: of 2 packets the first holds 1'700 and the last
  // 1'300, together less than the 3'200 that the pool has for them.
  const int gold = 1'300 + 400 * (--left_ % 2);
  taken_.iUserId = userId;
  taken_.iRedPacketGold += gold;
  ++taken_.ucCnt;
  return {OK, gold};
}

}  // namespace peer
