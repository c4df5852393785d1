/*
 * Checks the desk messages, whose body starts with a command byte that selects the record behind
 * it, and whose layout also depends on the direction and the header version. mtPtclFLDesk_All has
 * a member for each record used here, so a test fills or reads the one that fits its command.
 * Handwritten bodies are decoded with received and often encoded again with bodyOf, both version 1
 * by default. The last test compares successive encodings over many commands instead.
 */
#include "net/protocol/desk.h"

#include <gtest/gtest.h>

#include "tests/net/protocol/codec_bytes.h"

namespace {

// Reply and push are the command's number, 25 or 0x19, with 0x8000 or 0x9000 added.
constexpr int kCommand = 25;
constexpr int kReply = 0x8019;
constexpr int kPush = 0x9019;

// Version 1 sends an angle without a skill and a point with one; version 0 sends the point even
// without a skill. Level and stock are absent from the version 1 command but present in the push.
TEST(DeskMessages, AShotTravelsInItsForms) {
  const Bytes start = Bytes().u8(7).u8(2);  // bullet, seat
  const Bytes point = Bytes().i16(300).i16(-200);
  // The negative angle goes out as the single byte 211, which is 256 - 45.
  const Bytes angle = Bytes().u8(-45);
  const Bytes stock = Bytes().i16(60).i32(5000);
  constexpr int level = 9;
  struct {
    const char* what;
    int id, version, skill;
    std::string body;
  } const cases[] = {
      {"plain", kCommand, 1, 0, Bytes().u8(5).raw(start).i16(0).raw(angle)},
      {"bomb", kCommand, 1, 3, Bytes().u8(5).raw(start).i16(3).raw(point)},
      {"older client", kCommand, 0, 0,
       Bytes().u8(5).i16(1000).raw(start).i16(0).u8(level).raw(point).raw(stock)},
      {"pushed", kPush, 1, 0, Bytes().u8(5).raw(start).i16(0).u8(level).raw(angle).raw(stock)},
      {"bomb pushed", kPush, 1, 3, Bytes().u8(5).raw(start).i16(3).u8(level).raw(point).raw(stock)},
      {"pushed by an older server", kPush, 0, 0,
       Bytes().u8(5).i16(1000).i16(1001).raw(start).i16(0).u8(level).raw(point).raw(stock)},
  };
  for (const auto& c : cases) {
    mtPtclFLDesk_All desk{};
    desk.usClientFrame = 1000;
    desk.usServerFrame = 1001;
    desk.kCIBulletAdd = {E_CMD_FL_DESK_BULLET_ADD, 7, 2, level, 0, 60, 300, -200, 5000, -45};
    desk.kCIBulletAdd.usSkillId = static_cast<std::uint16_t>(c.skill);
    EXPECT_EQ(bodyOf(c.id, desk, c.version), c.body) << c.what;
  }
}

// A version 1 command carries no frame number and a version 0 command just the client's, while the
// replies carry both in either version.
TEST(DeskMessages, FramesTravelWithRepliesAndOlderHeaders) {
  mtPtclFLDesk_All desk{};
  desk.ucCMDId = E_CMD_FL_DESK_LOTTERY_PRE;  // no record in a command or a reply
  desk.usClientFrame = 1000;
  desk.usServerFrame = 1001;
  EXPECT_EQ(bodyOf(kCommand, desk, 1), std::string(Bytes().u8(45)));
  EXPECT_EQ(bodyOf(kCommand, desk, 0), std::string(Bytes().u8(45).i16(1000)));
  EXPECT_EQ(bodyOf(kReply, desk, 1), std::string(Bytes().u8(45).i16(1000).i16(1001)));
  EXPECT_EQ(bodyOf(kReply, desk, 0), std::string(Bytes().u8(45).i16(1000).i16(1001)));

  const auto reply = received<mtPtclFLDesk_All>(
      kReply, Bytes().u8(E_CMD_FL_DESK_FISHING).i16(1000).i16(1001).u8(7).i16(-3).i32(5000));
  EXPECT_EQ(reply.usServerFrame, 1001);
  EXPECT_EQ(reply.kCRBulletAdd.sResult, FAIL_SYSTEM) << "a hit is answered like a shot";
  EXPECT_EQ(reply.kCRBulletAdd.iGold, 5000);
}

// Version 0 has no mode byte and sends both rows, as mode 0 does. Mode 1 sends the gold alone,
// mode 2 the score alone and mode 3 neither.
TEST(DeskMessages, ACatchCarriesTheRowsOfItsGoldMode) {
  const Bytes gold = Bytes().i32(101).i32(102);
  const Bytes score = Bytes().i32(201).i32(202);
  struct {
    int version, mode;
    std::string rows;
  } const cases[] = {{0, 0, Bytes(gold).raw(score)},
                     {1, 0, Bytes(gold).raw(score)},
                     {1, 1, gold},
                     {1, 2, score},
                     {1, 3, ""}};
  for (const auto& [version, mode, rows] : cases) {
    Bytes body = Bytes().u8(6);
    if (!version) body.i16(1000).i16(1001);
    body.u8(7).u8(2).u8(1).u8(2);  // bullet, seat, one fish touched, two caught
    if (version) body.u8(mode);
    body.u8(1).i32(11).i32(21).i32(22).raw(rows);
    body.record(Bytes().u8(1).i16(3).i16(4));        // a reward
    body.u8(1).record(Bytes().u8(0).u8(3).i32(77));  // and something for another seat
    if (version) body.u8(1).u8(1).u8(5).u8(6).u8(31).u8(32).u8(33);
    if (!version) body.i32(5000);

    const auto desk = received<mtPtclFLDesk_All>(kPush, body, version);
    const mtDeskSIFishing& caught = desk.kSIFishing;
    SCOPED_TRACE(testing::Message() << "version " << version << ", mode " << mode);
    EXPECT_EQ(caught.puiIdEff[0], 11u);
    EXPECT_EQ(caught.puiIdKilled[1], 22u);
    // Rows that were not sent read as zero: modes 0 and 1 fill the first row, modes 0 and 2 the
    // second.
    EXPECT_EQ(caught.puiGold[0][1], mode <= 1 ? 102u : 0u);
    EXPECT_EQ(caught.puiGold[1][1], mode % 2 == 0 ? 202u : 0u);
    EXPECT_EQ(caught.kRewards[0].usNum, 4);
    EXPECT_EQ(caught.kEx[0].uiNum, 77u);
    EXPECT_EQ(caught.iGold, version ? 0 : 5000);
    EXPECT_EQ(caught.aucMulti[1], version ? 6 : 0);
    EXPECT_EQ(caught.ucGunLevel, version ? 33 : 0);
    EXPECT_EQ(bodyOf(kPush, desk, version), std::string(body)) << "and the server writes the same";
  }
}

// The competition byte decides about two stretches: the two numbers right behind it and a single
// byte near the end. Without a competition they are absent from the packet, and the fields read as
// zero.
TEST(DeskMessages, ASeatWithAndWithoutACompetition) {
  const Bytes player = Bytes().i32(11).text("ann").i32(5000).i32(60).i16(7).i16(8).u8(1).u8(9).u8(0);
  const Bytes blood = Bytes().u8(1).u8(0).i16(0).i16(0).i16(100).i16(70);
  for (int competition : {0, 1}) {
    Bytes body = Bytes().u8(0).u8(2).record(player).i16(5).i32(900).i16(40).u8(competition);
    if (competition) body.i32(81).i32(82);
    body.i16(41).i16(6).u8(3).u8(50).u8(1).record(blood).u8(1).i16(21).i16(22).i32(23);
    body.i16(31).i16(32).i16(33).i16(34);
    if (competition) body.u8(35);
    body.i16(36);

    const auto desk = received<mtPtclFLDesk_All>(kPush, body);
    const mtDeskSIUserInfo& seat = desk.kSIUserInfo;
    SCOPED_TRACE(competition);
    EXPECT_STREQ(seat.kUserInfo.pcUserNick, "ann");
    EXPECT_EQ(seat.uiFishIDLocked, 900u);
    EXPECT_EQ(seat.usLastTimeLocked, 40);
    EXPECT_EQ(seat.uiCompBullet, competition ? 82u : 0u);
    EXPECT_EQ(seat.usLastTimeEx, 41);
    EXPECT_EQ(seat.usSkillIdEx, 6);
    EXPECT_EQ(seat.ucGunLevelBig, 50);
    EXPECT_EQ(seat.kSkillUser[0].usCurrent, 70);
    EXPECT_EQ(seat.auiDragonInfo3[0], 23u);
    EXPECT_EQ(seat.usEquipTorpedoId, 31);
    EXPECT_EQ(seat.ucCompFlag, competition ? 35 : 0);
    EXPECT_EQ(seat.sRapidFire, 36);
    EXPECT_EQ(bodyOf(kPush, desk), std::string(body)) << "and the server writes the same";
  }
}

TEST(DeskMessages, ASeatWithMoreSkillsAndBuffsThanItHolds) {
  // The zeros stand in for the fields spelled out in the test above: 15 bytes behind the name,
  // then 2 + 4 + 2 + 1 = 9 up to and including the competition byte, then 6 up to the skill count.
  Bytes body = Bytes().u8(0).u8(2).record(Bytes().i32(11).text("").zeros(15)).zeros(9).zeros(6);
  body.u8(5);
  for (int i = 1; i <= 5; ++i) body.record(Bytes().u8(i).zeros(9));
  // Eight entries for six places travel column by column, so two surplus values must be dropped
  // after each column. Otherwise the second would start with 7 instead of 11.
  body.u8(8);
  for (int i = 1; i <= 8; ++i) body.i16(i);
  for (int i = 11; i <= 18; ++i) body.i16(i);
  for (int i = 21; i <= 28; ++i) body.i32(i);
  body.i16(31);

  const mtDeskSIUserInfo seat = received<mtPtclFLDesk_All>(kPush, body).kSIUserInfo;
  EXPECT_EQ(seat.ucSkillUserNum, 4);
  EXPECT_EQ(seat.kSkillUser[3].ucSkillType, 4);
  EXPECT_EQ(seat.ucDragonInfoNum, 6);
  EXPECT_EQ(seat.ausDragonInfo2[5], 16);
  EXPECT_EQ(seat.auiDragonInfo3[5], 26u);
  EXPECT_EQ(seat.usEquipTorpedoId, 31);
}

TEST(DeskMessages, AttacksUnderWayAreRead) {
  // The ids 70000 and 70001 exceed 16 bits, so a reader that took them as short numbers would fail
  // here.
  const auto desk = received<mtPtclFLDesk_All>(
      kPush, Bytes().u8(39).i16(1).i16(2).u8(1).record(
                 Bytes().i32(70000).i16(4).i16(12).i32(70001).i16(5).i16(6).i16(-7)));
  const mtDeskFishAttack& attack = desk.kSIFishAttackCur.kAttack[0];
  EXPECT_EQ(desk.kSIFishAttackCur.ucAttackNum, 1);
  EXPECT_EQ(attack.uiObjectId, 70000u);
  EXPECT_EQ(attack.sSkillId, 12);
  EXPECT_EQ(attack.uiFishId, 70001u);
  EXPECT_EQ(attack.sPosY, -7);
}

// The envelopes of the desk and of the side games, with small and with the largest counts.
TEST(CommandMessages, EveryCommandReadsBackWhatItWrote) {
  const int requests[] = {kCommand, 72, 77, 89, 90};
  const int answers[] = {kReply, kPush, 0x8048, 0x9048, 0x804D, 0x904D, 0x8059, 0x9059, 0x805A};
  const auto check = [](int id, auto decode, auto encode) {
    // The 256 rounds cover 64 commands, each in both versions and with both fills. Round 5, for
    // example, is command 1 in version 1 with the small fill.
    for (int round = 0; round < 4 * 64; ++round) {
      const int cmd = round / 4;
      const int version = round % 2;
      const char fill = round % 4 < 2 ? '\1' : '\xFF';
      char message[kPacketCapacity] = {};
      decode(message, packetOf(id, Bytes().u8(cmd).raw(std::string(4000, fill)), version).c_str());
      char packet[kPacketCapacity] = {};
      const int length = encode(packet, message, kPacketCapacity);
      char again[kPacketCapacity] = {};
      decode(again, packet);
      char second[kPacketCapacity] = {};
      // The first packet is the reference, not the filled body, because decoding may lower counts
      // and ignore bytes that the command does not use.
      ASSERT_EQ(encode(second, again, kPacketCapacity), length) << id << ", command " << cmd;
      ASSERT_EQ(std::string(second, length), std::string(packet, length)) << id << ", command " << cmd;
    }
  };
  for (int id : requests) check(id, mtStream2PtclInvokeServer, mtPtclInvoke2StreamClient);
  for (int id : answers) check(id, mtStream2PtclRespClient, mtPtclResp2StreamServer);
}

}  // namespace
