/*
 * Compares contest, rank, dragon nest and guild records with handwritten packet bodies.
 * expectBothWays writes a record out, then decodes the expected bytes and writes that result out
 * again, so both directions must agree on one layout. Neighbouring fields carry different small
 * numbers, so that swapped fields show up. Messages from the client are checked with bodyOf alone,
 * because received uses the client's decoder. Two tests send larger counts than a record holds and
 * look at the decoded fields instead.
 */
#include "net/protocol/contest.h"

#include "net/protocol/challenge.h"
#include "net/protocol/dragon_nest.h"
#include "net/protocol/guild.h"
#include "net/protocol/ranks.h"
#include "tests/net/protocol/both_ways.h"

namespace {

// The initialisers follow the order of the struct and the Bytes the order on the wire. The two
// differ, so a new field has to be placed in each separately. OK travels as an i16 of 1.
TEST(ContestMessages, LieAsTheServerSendsThem) {
  // The content is 2 + 2 + 5 + 4 + 8 + 4 = 25 bytes, the text counting its two-byte length and the
  // goods their frame, so the record opens with 27.
  const Bytes bracket = Bytes().record(Bytes().i16(1).i16(3).text("ann").i32(4).raw(goods(5, 6)).i32(7));
  // ucHasRewards is a member ahead of the goods but travels behind the list, followed by
  // iPrixValueA, the two flags, the gold limits and iPrixValueC. ucNumItem stands well ahead of
  // the bracket it counts, with both goods and the weekly fields between them.
  expectBothWays(0x801F,
                 mtPtclGetPrixInfo_resp{.sResult = OK,
                                        .usRank = 2,
                                        .iScore = 3,
                                        .usBullet = 4,
                                        .ucRoomId = 5,
                                        .ucJoinFree = 6,
                                        .usYear = 2020,
                                        .ucMonth = 7,
                                        .ucDay = 8,
                                        .ucNumItem = 1,
                                        .ucGunLevelLimit = 9,
                                        .ucGunLevelLimitSwitch = 10,
                                        .ucHasRewards = 11,
                                        .kPrixGoodsA = {12, 13},
                                        .kPrixGoodsB = {14, 15},
                                        .pcNickNameWeekly = "bob",
                                        .iScoreWeekly = 16,
                                        .kPrixItem = {{1, 3, "ann", 4, {5, 6}, 7}},
                                        .iPrixValueA = 17,
                                        .uiGoldMin = 18,
                                        .uiGoldMax = 19,
                                        .ucPrixFlagB = 20,
                                        .ucIsOpen = 21,
                                        .iPrixValueC = 22},
                 Bytes()
                     .raw(Bytes().i16(1).i16(2).i32(3).i16(4).u8(5).u8(6).i16(2020).u8(7).u8(8))
                     .raw(Bytes().u8(1).u8(9).u8(10).raw(goods(12, 13)).raw(goods(14, 15)))
                     .raw(Bytes().text("bob").i32(16).raw(bracket))
                     .raw(Bytes().u8(11).i32(17).u8(20).u8(21).i32(18).i32(19).i32(22)));

  const Bytes row = Bytes().record(Bytes().i16(9).u8(2).text("ann").i32(3).raw(goods(4, 5)).i32(6).i32(7));
  // The rows follow the date, and usMyRank, iMyScore and kMyReward come after the rows.
  // ucRankType, the third member of the struct, travels last but one: it is the 3 in front of
  // iMyValue.
  expectBothWays(0x8020,
                 mtPtclGetPrixRank_resp{.sResult = OK,
                                        .ucType = 2,
                                        .ucRankType = 3,
                                        .ucNumItem = 1,
                                        .usYear = 2020,
                                        .ucMonth = 4,
                                        .ucDay = 5,
                                        .usMyRank = 6,
                                        .iMyScore = 7,
                                        .kMyReward = {8, 9},
                                        .iMyValue = 10,
                                        .kRankItem = {{9, 2, "ann", 3, {4, 5}, 6, 7}}},
                 Bytes()
                     .raw(Bytes().i16(1).u8(2).u8(1).i16(2020).u8(4).u8(5).raw(row))
                     .raw(Bytes().i16(6).i32(7).raw(goods(8, 9)).u8(3).i32(10)));

  // Frames nest three deep here. The goods take 8 bytes, the reward around them 14 and the whole
  // room 43, each length including its own two bytes.
  const Bytes room = Bytes()
                         .raw(Bytes().i32(1).raw(goods(2, 3)).u8(4).u8(5).u8(6).u8(7))
                         .raw(Bytes().u8(1).record(Bytes().i16(8).i16(9).raw(goods(10, 11))))
                         .raw(Bytes().u8(12).i32(13).i32(14).u8(15));
  // The rewards split the plain fields of a room: ucIsOpen, the gold limits and ucVipMin lie
  // behind them, so a reader that miscounts the rewards spoils those four.
  expectBothWays(0x8023,
                 mtPtclGetCompInfo_resp{.sResult = OK,
                                        .ucSpaceId = 8,
                                        .ucRoomId = 30,
                                        .uiMatchId = 2,
                                        .ulTime = 3,
                                        .ucNumRoom = 1,
                                        .kCompInfo = {{.uiMatchId = 1,
                                                       .kJoinCost = {2, 3},
                                                       .ucRoomId = 4,
                                                       .ucUserLimit = 5,
                                                       .ucGunLevelMin = 6,
                                                       .ucGunLevelMax = 7,
                                                       .ucNumRewards = 1,
                                                       .ucIsOpen = 12,
                                                       .ucVipMin = 15,
                                                       .kRewards = {{8, 9, {10, 11}}},
                                                       .uiGoldMin = 13,
                                                       .uiGoldMax = 14}}},
                 Bytes().i16(1).u8(8).u8(30).i32(2).i32(3).u8(1).record(room));

  // kReward and sResultExt travel before the poker list, though the struct holds them after it.
  // The poker count sits directly in front of its records.
  const Bytes player =
      Bytes().text("ann").i32(1).i16(2).u8(3).raw(goods(4, 5)).i16(6).u8(1).record(Bytes().u8(7).u8(8));
  expectBothWays(0x9028,
                 mtPtclCompResult_broadcast{.ucRank = 9,
                                            .ucNumItems = 1,
                                            .kResultItem = {{.pcNickName = "ann",
                                                             .iScore = 1,
                                                             .usIndex = 2,
                                                             .ucVipLevel = 3,
                                                             .ucNumPoker = 1,
                                                             .kPoker = {{7, 8}},
                                                             .sResultExt = 6,
                                                             .kReward = {4, 5}}}},
                 Bytes().u8(9).u8(1).record(player));
}

// Both lists and the byte block announce more than the record holds: 6 rewards for 5 places, 26
// times for 24 and 6 bytes for 4. The fields behind the lists show whether the surplus was
// consumed.
TEST(ContestMessages, AChallengeRoomKeepsItsPlaceBehindCrowdedLists) {
  const Bytes room = Bytes()
                         .raw(Bytes().u8(48).u8(2).u8(3).u8(4).i32(5000).i32(6).u8(7))
                         .raw(Bytes().u8(6).u8(26).u8(1).raw(repeated(6, goods(8, 9))).raw(goods(10, 11)))
                         .raw(repeated(26, Bytes().i32(9301130)))
                         .raw(Bytes().u8(12).u8(13).u8(6).raw("\x0E.....").i32(-1));
  // Two equal rooms are sent so that the second can be examined. It is found in the right place
  // only if the first, 191 bytes with its frame, was left at its end.
  const auto list = received<mtPtclGetChallengeList_resp>(
      0x8092, Bytes().u8(14).u8(2).i32(93000).record(room).record(room));
  EXPECT_EQ(list.iServerTime, 93000);
  const mtChallengeRoom& second = list.kRoom[1];
  EXPECT_EQ(second.ucRoomId, 48);
  EXPECT_EQ(second.ucVipMin, 4);
  EXPECT_EQ(second.iGoldMin, 5000);
  EXPECT_EQ(second.ucNumReward, 5);
  // Were the sixth reward left unread, its goods(8, 9) would be taken for the login cost and this
  // would be 9.
  EXPECT_EQ(second.kLoginCost.uiNum, 11u);
  EXPECT_EQ(second.ucNumTime, 24);
  EXPECT_EQ(second.puiOpenTime[23], 9301130u);
  EXPECT_EQ(second.ucTimesUsed, 13);
  EXPECT_EQ(second.ucTzsLen, 4);
  EXPECT_EQ(second.pucTzsBytes[0], 14);
}

TEST(RankMessages, LieAsTheServerSendsThem) {
  // Within a row the reward text travels before the last number, while the struct has it after.
  // llMyValue belongs to the message, not to the row, and follows the list.
  expectBothWays(0x807A,
                 mtPtclOtherRankList_resp{.llRankArg = 1,
                                          .iMyRank = 2,
                                          .ucRankType = 3,
                                          .ucNum = 1,
                                          .llMyValue = 4,
                                          .kRankItem = {{"ann", 5, 6, 7, "reward"}}},
                 Bytes()
                     .i64(1)
                     .i32(2)
                     .u8(3)
                     .u8(1)
                     .record(Bytes().text("ann").i64(5).u8(6).text("reward").i32(7))
                     .i64(4));
  // This list goes by columns: both desk ids, then both user counts, then both amounts of gold. By
  // rows it would be 3, 5, 7, 4, 6, 8, and it takes at least two desks to tell the layouts apart.
  expectBothWays(0x804C,
                 mtPtclSelectionDeskList_resp{.sResult = OK,
                                              .ucRoomId = 2,
                                              .ucNum = 2,
                                              .puiDeskId = {3, 4},
                                              .pucUserCnt = {5, 6},
                                              .piPoolGold = {7, 8}},
                 Bytes().i16(1).u8(2).u8(2).i32(3).i32(4).u8(5).u8(6).i32(7).i32(8));

  mtPtclGoodsRankMessage_invoke message{.iUserId = 7, .ucCmd = 1, .pcMessage = "hello"};
  EXPECT_EQ(bodyOf(131, message), std::string(Bytes().i32(7).u8(1).text("hello")));
  // The text stays set in the record, yet with command 0 it is left out, and not even an empty
  // length goes in its place.
  message.ucCmd = 0;
  EXPECT_EQ(bodyOf(131, message), std::string(Bytes().i32(7).u8(0)));
}

TEST(DragonNestMessages, LieAsTheServerSendsThem) {
  // Unlike the desk list above, the rooms go by rows: id 6 with state 8, then id 7 with state 9.
  expectBothWays(0x8050,
                 mtPtclDragonHall_resp{.sResult = OK,
                                       .usVipLevel = 2,
                                       .iGoldNum = 3,
                                       .iDiamondNum = 4,
                                       .usProgressName = 5,
                                       .ucValidRoomNum = 2,
                                       .pucRoomId = {6, 7},
                                       .pucRoomState = {8, 9}},
                 Bytes().i16(1).i16(2).i32(3).i32(4).i16(5).u8(2).u8(6).u8(8).u8(7).u8(9));
  // The skill info has no frame, so its fields run straight on from the message. ucCurLevel comes
  // first and ucLvlMax last, though they are neighbours in the struct.
  expectBothWays(0x8053,
                 mtPtclDragonUserLevelup_resp{.sResult = OK,
                                              .usLevelUpType = 2,
                                              .usLevelUpArg = 3,
                                              .kSkillInfo = {.usCurExp = 4,
                                                             .usMaxExp = 5,
                                                             .uiCurPropNum = 6,
                                                             .uiCostPropNum = 7,
                                                             .usResultValue = 8,
                                                             .usCDTime = 9,
                                                             .ucCurLevel = 10,
                                                             .ucLvlMax = 11}},
                 Bytes().i16(1).i16(2).i16(3).u8(10).i16(4).i16(5).i32(6).i32(7).i16(8).i16(9).u8(11));
  // One packet uses two list styles. The goods are framed, but the sock entries are bare, so a
  // field appended to them would shift whatever follows. usBoxType goes out before ucBoxNum,
  // against the order of the struct.
  expectBothWays(0x8054,
                 mtPtclDragonBox_resp{.sResult = OK,
                                      .ucBoxArg = 2,
                                      .ucNumBoxGoods = 1,
                                      .iDiamondNum = 3,
                                      .kBoxGoods = {{51, 4}},
                                      .ucSockNum = 1,
                                      .pkSockInfo = {{.ucState = 5,
                                                      .ucBoxNum = 6,
                                                      .usBoxType = 7,
                                                      .usUnlockCost = 8,
                                                      .usQuickOpenCost = 9,
                                                      .uiLeftTimeToOpen = 10,
                                                      .uiSockArg = 11}}},
                 Bytes()
                     .i16(1)
                     .i32(3)
                     .u8(2)
                     .u8(1)
                     .raw(goods(51, 4))
                     .u8(1)
                     .raw(Bytes().u8(5).i16(7).u8(6).i16(8).i16(9).i32(10).i32(11)));
  // The goods go unframed here, 6 bytes each instead of the 8 that goods() gives. sGoodsNum
  // travels as a single byte.
  expectBothWays(0x8055,
                 mtPtclDragonBoxOpen_resp{.sResult = OK,
                                          .ucOpenArgA = 2,
                                          .ucOpenArgB = 3,
                                          .iDiamondNum = 4,
                                          .ucSockId = 5,
                                          .ucBoxNum = 6,
                                          .usBoxType = 7,
                                          .sGoodsNum = 2,
                                          .pkGoodsList = {{8, 9}, {10, 11}}},
                 Bytes().i16(1).u8(2).i32(4).u8(3).u8(5).i16(7).u8(6).u8(2).i16(8).i32(9).i16(10).i32(11));
  expectBothWays(
      0x8056,
      mtPtclDragonBoxAddtoSock_resp{
          .sResult = OK, .usBoxType = 2, .ucSockId = 3, .ucBoxNum = 4, .usSockArg = 5, .iLeftTime = 6},
      Bytes().i16(1).u8(3).i16(2).u8(4).i32(6).i16(5));
}

TEST(GuildMessages, LieAsTheServerSendsThem) {
  expectBothWays(0x906B, mtPtclGUNotice_bc{.iUserId = 7, .ucType = 1, .pcMsg = "welcome"},
                 Bytes().u8(1).text("welcome").i32(7));
  // This id lacks the 0x8000 bit of the other replies, but the client's decoder takes it all the
  // same, so that bit alone does not tell a reply from a command.
  expectBothWays(0x0808, mtPtclGUMgrRemove_resp{.sResult = OK, .iUserId = 7}, Bytes().i16(1).i32(7));
  // ucLeftRedPacketH and ucLeftRedPacketL share one byte, the first in the upper four bits: 3 and
  // 4 make 0x34. Each therefore has to stay below 16 to fit. uiRecordNum also travels as one byte.
  expectBothWays(0x807C,
                 mtPtclGUGroupRedPacket_resp{.sResult = OK,
                                             .ucActiveUserNum = 2,
                                             .ucLeftRedPacketH = 3,
                                             .ucLeftRedPacketL = 4,
                                             .iGULeftRedPacket = 5,
                                             .iNumToday = 6,
                                             .iScoreYestoday = 7,
                                             .iScoreToTomorrow = 8,
                                             .uiRecordNum = 1,
                                             .ucRedPacketRate = 9,
                                             .ucCurActiveNum = 10,
                                             .ucPacketRateTomorrow = 11,
                                             .ucRedPacketNum = 12,
                                             .iLeftRedPacketGold = 13,
                                             .kRecord = {{14, 15, 16}}},
                 Bytes()
                     .raw(Bytes().i16(1).u8(2).u8(0x34).i32(5).i32(6).i32(7).i32(8).u8(1))
                     .raw(Bytes().u8(9).u8(10).u8(11).u8(12).i32(13))
                     .record(Bytes().i32(14).i32(15).u8(16)));
  EXPECT_EQ(bodyOf(136, mtPtclGuApplySeting_invoke{.ucFreeJoin = 1, .ucMinGunLevel = 20, .ucMinVip = 3}),
            std::string(Bytes().u8(1).u8(20).u8(3)));
}

// The tables have a fixed size on the wire, so the counts do not decide how much is read: 12 rate
// bytes and 15 numbers of 4 bytes follow, although the first count says 200. That count is lowered
// to 6 in the record.
TEST(GuildMessages, TheRedPacketTablesComeWholeWhateverTheirCountsSay) {
  const Bytes rates = Bytes().raw("abcdefABCDEF");
  const auto rules = received<mtPtclRedPacketDiliverInfo_resp>(
      0x8080, Bytes().i16(1).u8(200).u8(3).raw(rates).zeros(14 * 4).i32(9));
  EXPECT_EQ(rules.ucActiveNum, 6);
  EXPECT_EQ(rules.ucScoreToPacketNum, 3);
  EXPECT_EQ(rules.pkActiveNumToRate[1][5], 'F');
  // Row 2, column 4 is index 2 * 5 + 4 = 14, the 9 behind the 14 zeros. As the last number it
  // would be missed by a table read short or shifted.
  EXPECT_EQ(rules.pkScoreToPacket[2][4], 9);
}

}  // namespace
