/*
 * Feeds hand-made bodies of the card, slot and landlord games to the codec and checks the records
 * that come out. The focus is on lists whose length is announced, capped or dependent on another
 * field, because whatever lies behind such a list is found only if exactly the right number of
 * bytes was consumed. The tests therefore look at a field behind the list as well as at its
 * entries. Two of them also encode a record and compare the bytes.
 */
#include <gtest/gtest.h>

#include "net/protocol/arcade.h"
#include "net/protocol/holdem.h"
#include "net/protocol/landlord.h"
#include "net/protocol/races.h"
#include "tests/net/protocol/codec_bytes.h"

namespace {

TEST(BullPokerMessages, ADealNamesAtMostFourWinners) {
  // announced is the number written in front of the winners, sent is how many entries really lie
  // in the body, so the two can disagree.
  const auto deal = [](int announced, int sent) {
    Bytes body = Bytes().zeros(3 * 16).zeros(25).i32(announced);
    for (int i = 1; i <= sent; ++i) body.i32(i).i32(10 + i).text("ann");
    return received<mtPtclNNResult_broadcast>(0x9039, body.zeros(20 + 16 + 16).i32(5000));
  };
  EXPECT_EQ(deal(2, 2).iMyMoney, 5000);
  // Six are announced and four are there. The count must be cut to 4 and no bytes looked for
  // beyond them, or the 5000 at the end would be missed. The fourth winner has the id 10 + 4 = 14.
  const auto crowd = deal(6, 4);
  EXPECT_EQ(crowd.iPlayerCnt, 4);
  EXPECT_EQ(crowd.kWinner[3].iUserID, 14);
  EXPECT_EQ(crowd.iMyMoney, 5000);
}

TEST(SlotMessages, ASpinWithItsBonusGames) {
  // Each bonus starts with its number of games, followed by one win per game and then five bytes
  // of data per game. The second has two games, so its data is ten bytes long and game 1 starts at
  // the '6'.
  const auto spin = received<mtPtclSHZ_resp>(0x802F, Bytes()
                                                         .i16(1)
                                                         .i32(90)
                                                         .i32(700)
                                                         .i32(5000)
                                                         .raw("abcdefghijklmno")
                                                         .i16(2)
                                                         .u8(1)
                                                         .i32(11)
                                                         .raw("12345")
                                                         .u8(2)
                                                         .i32(21)
                                                         .i32(22)
                                                         .raw("1234567890"));
  EXPECT_EQ(spin.ucMoneyLose, 90u);
  EXPECT_EQ(spin.ucMoneyEarn, 700u);
  EXPECT_EQ(spin.ucMoneyNow, 5000u);
  EXPECT_EQ(spin.pcData[14], 'o');
  EXPECT_EQ(spin.kBonus[1].auiBonusWin[1], 22u);
  EXPECT_EQ(spin.kBonus[1].aucBonusData[1][0], '6');
}

TEST(HoldemMessages, AStakeWithTheCards) {
  Bytes body = Bytes().u8(E_CMD_DZ_DESK_WAGER).u8(3).i32(500).u8(1).raw("\1\1\1\1\1");
  // Values run from 2 to 14 and then start again. The eleventh card, i = 10, has the value 2 + 10
  // = 12 and is the first of kBaseCardInfo, so ten cards lie before the base cards.
  for (int i = 0; i < 15; ++i) body.record(Bytes().u8(1 + i % 4).u8(2 + i % 13));
  const auto table = received<mtPtclDzDesk_All>(0x9048, body.i32(20));
  EXPECT_EQ(table.kSIWager.uiWagerGold, 500u);
  EXPECT_EQ(table.kSIWager.kucIsPlay[4], 1);
  EXPECT_EQ(table.kSIWager.kBaseCardInfo[0].ucValue, 12);
  EXPECT_EQ(table.kSIWager.iTime, 20);
  EXPECT_EQ(bodyOf(0x9048, table), std::string(body)) << "and the server writes the same";
}

TEST(LandlordMessages, CardListsBeyondTwenty) {
  const auto cards = [](int from, int to) {
    Bytes bytes;
    for (int i = from; i <= to; ++i) bytes.u8(1).u8(i);
    return bytes;
  };
  const Bytes start = Bytes().u8(E_CMD_FL_DDZ_CARD_OUT).u8(2).u8(6);
  const auto play = received<mtPtclDDZ_All>(0x904D, Bytes(start).u8(25).raw(cards(1, 25)).raw("abc"));
  // The count stays at 25 although fewer cards are kept, so it must not be used to walk through
  // kCards; the end marker in slot 20 closes the list.
  EXPECT_EQ(play.kSICardOut.ucCardNum, 25) << "as the server said it";
  EXPECT_EQ(play.kSICardOut.kCards[18].cardValue, 19);
  // Slot 19 holds the last card sent, 25, and not the twentieth. All 25 cards are consumed, which
  // is why the waiting times behind them are still found.
  EXPECT_EQ(play.kSICardOut.kCards[19].cardValue, 25);
  EXPECT_EQ(play.kSICardOut.kCards[20].cardValue, kDdzCardEnd.cardValue);
  EXPECT_EQ(play.kSICardOut.pucWaitingTime[2], 'c');

  mtPtclDDZ_All request{};
  // The record asks for 25 cards and holds 20. The count on the wire is cut to 20, and it is
  // written after the 6 although it comes before it in the record.
  request.kCICardOut = {E_CMD_FL_DDZ_CARD_OUT, 25, 6, {}};
  for (int i = 0; i < 20; ++i) request.kCICardOut.kCards[i] = {1, static_cast<std::uint8_t>(i + 1)};
  EXPECT_EQ(bodyOf(77, request),
            std::string(Bytes().u8(E_CMD_FL_DDZ_CARD_OUT).u8(6).u8(20).raw(cards(1, 20))));
}

TEST(LandlordMessages, TheBottomCardsComeWhenTheLandlordIsDecided) {
  for (int type : {3, 4}) {
    Bytes body = Bytes().u8(E_CMD_FL_DDZ_CARD_GRAB).u8(type).u8(1).u8(2).i32(3).i32(6);
    // Type 4 brings three cards of two bytes each, followed in the record by the end marker. With
    // type 3 the waiting times come at once, and the cards stay 0 without a marker.
    if (type == 4) body.raw("112233");
    const auto grab = received<mtPtclDDZ_All>(0x904D, body.raw("abc"));
    EXPECT_EQ(grab.kSICardGrab.pkBottomCards[2].cardValue, type == 4 ? '3' : 0);
    EXPECT_EQ(grab.kSICardGrab.pkBottomCards[3].cardValue, type == 4 ? kDdzCardEnd.cardValue : 0);
    EXPECT_EQ(grab.kSICardGrab.pucWaitingTime[0], 'a');
  }
}

TEST(DrawPokerMessages, AHandAfterABreak) {
  const Bytes end = Bytes().raw("gg").i16(1).i16(50).i32(5000).i32(700);
  // The 2 and the 1 count the cards and the record cards. Their bytes lie together further back:
  // "11" and "22" first, then "rr", then the guess card "gg".
  const auto hand =
      received<mtPtclSC_All>(0x805A, Bytes().u8(5).u8(2).u8(1).u8(8).u8(3).raw("1122rr").raw(end));
  EXPECT_EQ(hand.kCRRestore.ucGameState, 8);
  EXPECT_EQ(hand.kCRRestore.pkCards[1].ucValue, '2');
  EXPECT_EQ(hand.kCRRestore.pkRecordCards[0].ucValue, 'r');
  EXPECT_EQ(hand.kCRRestore.iWinGold, 700);
  // With both counts 0 the guess card follows the four bytes directly.
  const auto empty = received<mtPtclSC_All>(0x805A, Bytes().u8(5).zeros(4).raw(end));
  EXPECT_EQ(empty.kCRRestore.pkGuessCard.ucType, 'g');
  EXPECT_EQ(empty.kCRRestore.iWinGold, 700);
}

}  // namespace
