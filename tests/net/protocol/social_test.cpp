/*
 * Checks the reward, charge, mail and task messages against bodies written out by hand.
 * expectBothWays compares a record with its bytes in both directions, for lists that fit. The
 * later tests send longer lists than the records can hold, or shorter entries than they know, and
 * look at the fields behind them. There the rule is that surplus entries are passed over, not
 * kept, so that the reader stays in step with the server.
 */
#include "net/protocol/social.h"

#include "net/protocol/charge.h"
#include "net/protocol/gifts.h"
#include "net/protocol/tasks.h"
#include "tests/net/protocol/both_ways.h"

namespace {

// An 8-bit id and a 64-bit time, nested as a record of their own.
Bytes gun(int id, int seconds) {
  return Bytes().record(Bytes().u8(id).i64(seconds));
}

TEST(RewardMessages, LieAsTheServerSendsThem) {
  // The order of the members is not the order on the wire: the notice lies between the count and
  // the goods.
  expectBothWays(0x903B, mtPtclNoticeWithGoods_bc{.ucNumItems = 1, .kGoods = {{3, 4}}, .pcNotice = "vip"},
                 Bytes().u8(1).text("vip").raw(goods(3, 4)));
  // The result is a negative 16-bit number, FAIL_CHARGE_VER being -60, and it comes last here
  // instead of first.
  expectBothWays(0x8098, mtPctlCheckCharge_resp{.uiRMB = 600, .sPayPoint = 201, .sResult = FAIL_CHARGE_VER},
                 Bytes().i32(600).i16(201).i16(-60));
  // The record keeps both counts together, but on the wire each count stands right before its own
  // list, with gold and diamonds between the two lists.
  expectBothWays(0x8014,
                 mtPctlCharge_resp{.sResult = OK,
                                   .usFeeType = 2,
                                   .uiRMB = 3,
                                   .iChargeId = 4,
                                   .ucNumGoods = 1,
                                   .ucNumGun = 2,
                                   .kGoods = {{5, 6}},
                                   .uiGold = 7,
                                   .uiDiamond = 8,
                                   .kGun = {{9, 10}, {11, 12}},
                                   .iRoom28TimeAdd = 13},
                 Bytes()
                     .i16(1)
                     .i16(2)
                     .i32(3)
                     .i32(4)
                     .u8(1)
                     .raw(goods(5, 6))
                     .i32(7)
                     .i32(8)
                     .u8(2)
                     .raw(gun(9, 10))
                     .raw(gun(11, 12))
                     .i32(13));
  expectBothWays(
      0x8095,
      mtPtclGetTimedGift_resp{.ucNumGift = 1,
                              .kGift = {{.iRMB = 600,
                                         .iLeftTime = 30,
                                         .sPayPoint = 100,
                                         .ucNumGoods = 1,
                                         .ucNumGun = 1,
                                         .kGoods = {{1, 2}},
                                         .kGun = {{3, 4}}}}},
      Bytes().u8(1).record(Bytes().i32(600).i32(30).i16(100).u8(1).raw(goods(1, 2)).u8(1).raw(gun(3, 4))));
  // ucSignedToday is sent behind the days although it is declared before them.
  expectBothWays(0x8078,
                 mtPtclMonthSignCfg_resp{.ucNumDay = 1,
                                         .ucTodayIdx = 2,
                                         .ucSignedToday = 3,
                                         .ucNumValue = 2,
                                         .kDay = {{{4, 5}, 6, 7}},
                                         .puiValue = {8, 9}},
                 Bytes().u8(1).u8(2).record(Bytes().raw(goods(4, 5)).u8(6).u8(7)).u8(3).u8(2).i32(8).i32(9));
  // No count is sent for the rewards. Ten goods are written, here one real and nine empty ones,
  // and the flag comes after the tenth.
  expectBothWays(0x803F,
                 mtPtclLottery_resp{.sResult = OK,
                                    .ucType = 2,
                                    .ucCMDID = 3,
                                    .ucRewardIdx = 4,
                                    .ucLastTimes = 5,
                                    .ucLotteryFlag = 6,
                                    .kRewards = {{7, 8}}},
                 Bytes().i16(1).u8(2).u8(3).u8(4).u8(5).raw(goods(7, 8)).raw(repeated(9, goods(0, 0))).u8(6));
  // The counted rewards of the inviter come before the text and the reward for being invited, the
  // other way round than in the record.
  expectBothWays(0x8043,
                 mtPtclInviteInfo_resp{.sResult = OK,
                                       .ucCanBeInvated = 2,
                                       .ucRwNum = 1,
                                       .pcCannotBeInvitedStr = "too late",
                                       .kBeInvitedReward = {3, 4},
                                       .pcInviteCode = "abc",
                                       .kInviteReward = {{"five friends", {5, 6}}},
                                       .pcUrl = "share"},
                 Bytes()
                     .i16(1)
                     .u8(2)
                     .u8(1)
                     .text("five friends")
                     .raw(goods(5, 6))
                     .text("too late")
                     .raw(goods(3, 4))
                     .text("abc")
                     .text("share"));
}

TEST(RewardMessages, WhatFollowsACrowdedListIsReadFromItsPlace) {
  // The 12 zeros are the result, the fee type, the price and the charge id, 2 + 2 + 4 + 4 bytes.
  // Both lists announce 12 entries and 10 are kept. Were the other two left unread, the gold and
  // the time at the end would be taken from them.
  const auto charge = received<mtPctlCharge_resp>(0x8014, Bytes()
                                                              .zeros(12)
                                                              .u8(12)
                                                              .raw(repeated(12, goods(3, 1)))
                                                              .i32(500)
                                                              .i32(60)
                                                              .u8(12)
                                                              .raw(repeated(12, gun(2, 9)))
                                                              .i32(3600));
  EXPECT_EQ(charge.ucNumGoods, 10);
  EXPECT_EQ(charge.uiGold, 500u);
  EXPECT_EQ(charge.ucNumGun, 10);
  EXPECT_EQ(charge.iRoom28TimeAdd, 3600);

  // The code fills all 64 bytes and has no terminator. The last byte is given up for one, so 63
  // characters remain and the goods still start at the right place.
  const auto code = received<mtPtclExchangeCode_resp>(
      0x801D, Bytes().i16(1).raw(std::string(64, 'c')).u8(12).raw(repeated(12, goods(3, 1))));
  EXPECT_EQ(std::strlen(code.pucCode), 63u);
  EXPECT_EQ(code.ucNumGoods, 10);

  // Ids and attachments are two lists under one count. Of 30 ids 25 are kept, but the other five,
  // 20 bytes, must be consumed before the first attachment can be read.
  const Bytes mails = repeated(30, Bytes().i32(7));
  const auto taken = received<mtPtclGetMailDetail_resp>(
      0x800D, Bytes().i16(1).u8(30).raw(mails).raw(repeated(30, goods(2, 5))));
  EXPECT_EQ(taken.ucNum, 25);
  EXPECT_EQ(taken.kAttachment[24].uiNum, 5u);

  // A task has a text in its middle, so its length varies and surplus tasks cannot be passed over
  // by a fixed size. The 99 behind the list shows that all twelve were consumed.
  const Bytes task = Bytes().record(Bytes().i32(1).zeros(12).u8(0).i16(0).text("catch").i32(4));
  const auto tasks = received<mtPtclHallTaskList_resp>(
      0x8070, Bytes().i16(1).i16(12).raw(repeated(12, task)).i32(2).i32(99).u8(1));
  EXPECT_EQ(tasks.usNum, 10);
  EXPECT_EQ(tasks.kTask[9].iTaskValue, 4);
  EXPECT_EQ(tasks.iIdLast, 99);
  EXPECT_EQ(tasks.ucIsOver, 1);
}

TEST(RewardMessages, ARequestCarriesOnlyTheMailsThatItHolds) {
  // The count is cut to 25 and exactly 25 ids of 4 bytes are written, so the count and the list
  // agree on the wire.
  mtPtclGetMailDetail_body mails{.ucNum = 30, .puiMailId = {}};
  EXPECT_EQ(bodyOf(13, mails), std::string(Bytes().u8(25).zeros(100)));
}

TEST(RewardMessages, ChargeItemsOfOlderServersEndEarly) {
  // The part that all three items share. The second item adds a 16-bit value, and the third adds a
  // byte and a number that the record does not know.
  const Bytes values = Bytes().i32(1).i32(2).i32(3).i32(4);
  const auto reply = received<mtPctlChargeCfg_resp>(0x8015, Bytes()
                                                                .i16(1)
                                                                .i16(201)
                                                                .u8(3)
                                                                .record(values)
                                                                .record(Bytes(values).i16(5))
                                                                .record(Bytes(values).i16(5).u8(6).i32(-1))
                                                                .i16(77));
  // What an item does not bring stays 0. The unknown -1 in the third item is passed over, as the
  // 77 behind the list shows.
  const int expected[3][2] = {{0, 0}, {5, 0}, {5, 6}};
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(reply.pkItem[i].uiCfgValue[3], 4u) << i;
    EXPECT_EQ(reply.pkItem[i].sCfgValue, expected[i][0]) << i;
    EXPECT_EQ(reply.pkItem[i].ucCfgValue, expected[i][1]) << i;
  }
  EXPECT_EQ(reply.sCfgEnd, 77);
}

}  // namespace
