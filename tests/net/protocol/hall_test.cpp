/*
 * Pins the byte layout of the hall messages by spelling out bodies field by field and comparing
 * them with the records. received decodes such a body into a record under a given message id, and
 * bodyOf goes the other way, so a layout can be checked from either side. The long refresh body is
 * filled with rising numbers, so a field that is read at the wrong place or in the wrong width
 * shows up as a neighbour's number. The shorter tests look at bodies whose shape depends on a type
 * byte or on a count.
 */
#include "net/protocol/hall.h"

#include <gtest/gtest.h>

#include "net/protocol/hall_goods.h"
#include "tests/net/protocol/codec_bytes.h"

namespace {

// A 16-bit type and a 32-bit number, nested as a record of their own. They come back as usType and
// uiNum.
Bytes goods(int type, int number) {
  return Bytes().record(Bytes().i16(type).i32(number));
}

TEST(HallMessages, AHallRefreshLiesAsTheServerSendsIt) {
  // The last 1 announces one gun, which is the nested record, and its 90 is read back as lLastTime
  // of stGun[0].
  const Bytes player = Bytes().i32(11).text("ann").i32(5000).i32(60).i16(7).i16(8).u8(1).u8(9).u8(1).record(
      Bytes().u8(3).i64(90));
  // The body holds this room twice, so the 6 found in kRoomInfo[1].uiGoldMax shows that the second
  // room starts exactly where the first one ends.
  const Bytes room = Bytes().record(Bytes().u8(1).u8(2).u8(3).u8(4).i32(5).i32(6).u8(7).u8(1));
  // The 2 announces two times, 930 and 1130. The flag 4 behind them comes out right only when both
  // have been read.
  const Bytes contest = Bytes().record(Bytes().u8(30).u8(8).u8(2).i16(930).i16(1130).u8(4));

  Bytes body = Bytes().i16(1).i16(17).record(player);
  // Ten counts lie here without a number in front of them, so the reader must know the ten by
  // itself. The last one is 10, found again in puiNumOnline[9].
  for (int i = 1; i <= 10; ++i) body.i32(i);
  body.u8(2).raw(room).raw(room);
  body.u8(21).u8(22).u8(23).u8(24).u8(25).u8(26).u8(27).i32(28).u8(29).i16(30).i32(31).i32(32).i16(33).u8(34);
  body.u8(1).raw(contest);
  body.text("0123456789").u8(41).u8(42).u8(43).u8(44).i32(45).i32(46).i32(47).u8(48).u8(49).u8(50);
  body.i32(3).i32(51).i32(52).i32(53).u8(54).u8(55).u8(56).u8(57).u8(58).u8(59).u8(60).u8(61).u8(62).text(
      "tip");
  body.i32(63).i32(64).u8(65).u8(66).u8(67).i32(68).i32(69).u8(70).u8(71).u8(72).u8(73).u8(74);
  // Two entries of two numbers each follow the leading 2: 75 and 76, then 77 and 78. That is why
  // kChargeAlms[1].iReward is 78.
  body.u8(2).i32(75).i32(76).i32(77).i32(78).text("1,2,3").u8(79).i16(80).u8(81).u8(82).u8(83).u8(84).u8(85);
  body.u8(86).u8(87).u8(88).i32(89).i32(90).i32(91).raw(goods(1, 92)).u8(93).u8(94).raw(goods(2, 95));
  body.raw(goods(2, 96))
      .i32(97)
      .u8(98)
      .u8(99)
      .u8(100)
      .u8(101)
      .u8(102)
      .u8(103)
      .i32(104)
      .u8(105)
      .u8(106)
      .u8(107);

  const auto refresh = received<mtPtclHallRefresh_resp>(0x8003, body);
  EXPECT_EQ(refresh.usHallCfgVerCur, 17);
  EXPECT_STREQ(refresh.kUserInfo.pcUserNick, "ann");
  EXPECT_EQ(refresh.kUserInfo.stGun[0].lLastTime, 90);
  EXPECT_EQ(refresh.puiNumOnline[9], 10u);
  EXPECT_EQ(refresh.kRoomInfo[1].uiGoldMax, 6u);
  EXPECT_EQ(refresh.usMonthRemind, 30);
  EXPECT_EQ(refresh.ucFirstCharge, 34);
  EXPECT_EQ(refresh.kRoomInfoComp[0].pusTime[1], 1130);
  EXPECT_EQ(refresh.kRoomInfoComp[0].ucCompFlag, 4);
  EXPECT_EQ(refresh.ucHallFlagB, 42);
  EXPECT_EQ(refresh.ucSGJCtrl, 50);
  EXPECT_EQ(refresh.puiActDisplayId[2], 53u);
  EXPECT_EQ(refresh.ucHallFlagD, 54);
  EXPECT_EQ(refresh.ucSceneFeeTypeCtrl, 61);
  EXPECT_EQ(refresh.ucExcShopCtrl, 67);
  EXPECT_EQ(refresh.ucSCCtrl, 71);
  EXPECT_EQ(refresh.kChargeAlms[1].iReward, 78);
  EXPECT_STREQ(refresh.pcGameSort, "1,2,3");
  EXPECT_EQ(refresh.usUnreadMailNum, 80);
  EXPECT_EQ(refresh.ucMonthSignState, 88);
  EXPECT_EQ(refresh.ucCertification, 93);
  EXPECT_EQ(refresh.kHallGoodsC.uiNum, 96u);
  EXPECT_EQ(refresh.ucQuickRoomName, 103);
  EXPECT_EQ(refresh.iHallValueE, 104);
  EXPECT_EQ(refresh.ucHallFlagJ, 107);

  // Writing the decoded record again must give the identical bytes, which also covers the fields
  // that have no expectation of their own above.
  EXPECT_EQ(bodyOf(0x8003, refresh), std::string(body)) << "and the server writes the same";
}

TEST(HallMessages, AnUpdateOfTheUserCarriesWhatItsTypeWants) {
  const std::string old(16, 'o');
  const std::string fresh(16, 'f');
  struct {
    int type;
    // What must follow the type byte on the wire. Type 5 has nothing behind it.
    std::string rest;
  } const cases[] = {{UPDATE_NICK_NAME, Bytes().text("ann").raw(fresh)},
                     {UPDATE_GIVE_PWD, old + fresh},
                     {UPDATE_PWD, old + fresh},
                     {UPDATE_NICK_NAME_BY_DIAMOND, Bytes().text("ann")},
                     {5, ""}};
  for (const auto& [type, rest] : cases) {
    mtPtclUpdateUserInfo_ALL update{};
    update.ucUpdateType = static_cast<std::uint8_t>(type);
    // Just the part that belongs to the type is filled. The passwords are 16 raw bytes without a
    // terminator, hence memcpy.
    if (type == UPDATE_GIVE_PWD || type == UPDATE_PWD) {
      std::memcpy(update.kPwd.pcPwdOld, old.data(), 16);
      std::memcpy(update.kPwd.pcPwdNew, fresh.data(), 16);
    } else {
      // Type 5 and the diamond type get a name and a password here too, and the expected bytes
      // prove that what their type does not want stays unsent.
      std::strcpy(update.kNickName.pcNickNameNew, "ann");
      std::memcpy(update.kNickName.pcPwdNew, fresh.data(), 16);
    }
    EXPECT_EQ(bodyOf(14, update), std::string(Bytes().u8(type).raw(rest))) << type;

    const auto reply = received<mtPtclUpdateUserInfo_ALL>(0x800E, Bytes().u8(type).i16(1).raw(goods(2, 300)));
    // The same reply bytes are offered for each type. For type 5 the result 1 and the 300 goods
    // are left unread and the fields stay 0.
    EXPECT_EQ(reply.kReply.sResult, type == 5 ? 0 : 1) << type;
    EXPECT_EQ(reply.kReply.kCost.uiNum, type == 5 ? 0u : 300u) << type;
  }
}

TEST(HallMessages, ARoomLoginAndItsReply) {
  mtPtclLoginRoom_body login{3, 17, 900, 5, {}};
  // The last byte of the last of seven sums: 6 * 16 + 15 = 111 zeros come before it in the
  // expected body.
  login.pcDataMd5[6][15] = 1;
  EXPECT_EQ(bodyOf(23, login), std::string(Bytes().i16(3).i16(17).i32(900).i32(5).zeros(7 * 16 - 1).u8(1)));

  // The 15 zeros stand for the rest of a player as in the refresh, 4 + 4 + 2 + 2 + 1 + 1 + 1
  // bytes, so the gun count is 0 and no gun follows.
  const Bytes player = Bytes().i32(11).text("").zeros(15);
  const auto reply = received<mtPtclLoginRoom_resp>(0x8017, Bytes()
                                                                .i16(1)
                                                                .i16(3)
                                                                .u8(2)
                                                                .record(player)
                                                                .u8(1)
                                                                .i32(70)
                                                                .i32(80)
                                                                .text("hi")
                                                                .u8(4)
                                                                .u8(5)
                                                                .i32(6)
                                                                .i32(7)
                                                                .i32(8));
  EXPECT_EQ(reply.ucSeatId, 2);
  EXPECT_EQ(reply.uiRoomArgC, 80u);
  EXPECT_EQ(reply.ucRoomArgD, 4);
  EXPECT_EQ(reply.iRoomArgH, 8);
}

TEST(HallMessages, FieldsBetweenACountAndItsListStayInPlace) {
  // The count 2 comes before the gold, and the two goods come after it. A reader that starts the
  // list right behind the count would take the 100 for goods.
  const auto levelUp = received<mtPtclCRGunLevelup>(
      0x8005, Bytes().i16(-13).u8(5).u8(2).i32(100).raw(goods(8, 1)).raw(goods(9, 2)).i32(3));
  EXPECT_EQ(levelUp.iGiveGold, 100);
  EXPECT_EQ(levelUp.kCostItem[1].uiNum, 2u);
  EXPECT_EQ(levelUp.iPropReturn, 3);

  // Here the count 1 belongs to the rewards, while the first goods are the ones broken up and are
  // not counted.
  const auto broken =
      received<mtPtclBreakUp_resp>(0x8013, Bytes().i16(1).u8(1).raw(goods(12, 1)).raw(goods(8, 4)));
  EXPECT_EQ(broken.kGoodsBreakUp.usType, 12);
  EXPECT_EQ(broken.kRewards[0].uiNum, 4u);

  const auto relief = received<mtPtclGiveGold_resp>(0x8010, Bytes().i16(1).i16(60).u8(2).i32(500).u8(3));
  EXPECT_EQ(relief.ucTimesLast, 2);
  EXPECT_EQ(relief.ucType, 3);
}

}  // namespace
