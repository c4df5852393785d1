/*
 * Pins the rules that hold across messages: what happens to appended fields, counts beyond an
 * array, texts without an end, unknown ids and short messages. The first tests drive wire::Reader
 * and wire::Writer directly, the later ones the packet functions and Message. A marker byte 9
 * behind a record shows that the reader stopped exactly at the record's end.
 */
#include "net/protocol/codec.h"

#include <gtest/gtest.h>

#include "net/protocol/account.h"
#include "net/protocol/common.h"
#include "net/protocol/hall.h"
#include "net/protocol/names.h"
#include "tests/net/protocol/both_ways.h"

namespace {

// Reads one framed record and answers the byte behind it.
template <class Record>
Record read(const Bytes& bytes, int& next) {
  const std::string& data = bytes;
  mtInputStream stream(data.data(), static_cast<int>(data.size()));
  wire::Reader reader(stream, {});
  Record record{};
  reader(record);
  next = stream.readByte();
  return record;
}

// Takes a non-const reference because writing can change the record: a count above its array is
// lowered in place.
template <class Record>
std::string written(Record& record) {
  mtOutputStream stream;
  wire::Writer writer(stream, {});
  writer(record);
  return {stream.getData(), std::size_t(stream.size())};
}

// The two known fields take 6 bytes, but the frame announces 12 (2 for itself, 10 of content), so
// the last 4 must be jumped over to reach the marker.
TEST(Codec, WhatANewerPeerAppendsToARecordIsSkipped) {
  int next = 0;
  const auto goods = read<mtGoodsVal>(Bytes().record(Bytes().i16(3).i32(70).i32(-1)).u8(9), next);
  EXPECT_EQ(goods.usType, 3);
  EXPECT_EQ(goods.uiNum, 70u);
  EXPECT_EQ(next, 9);
}

TEST(Codec, SurplusElementsAreReadAndDropped) {
  int next = 0;
  const Bytes gun = Bytes().record(Bytes().u8(4).i64(3600));
  const Bytes player = Bytes().i32(1).text("ann").i32(2).i32(3).i16(4).i16(5).u8(6).u8(7);
  const auto user = read<mtUserInfo>(Bytes().record(Bytes(player).u8(60).raw(repeated(60, gun))).u8(9), next);
  EXPECT_EQ(user.ucNumGun, 50);
  EXPECT_EQ(user.stGun[49].lLastTime, 3600);
  EXPECT_EQ(next, 9);

  // Of 12 tracks 10 are kept, but the count 25 behind them is found only when the other two have
  // been read as well.
  const Bytes track = Bytes().record(Bytes().u8(1).i16(2).i16(3).i16(4));
  const Bytes single = Bytes().record(Bytes().i32(1).i16(2).i16(3).i16(8));
  const auto dragon = read<mtDragonFish>(
      Bytes().record(Bytes().i16(7).u8(12).raw(repeated(12, track)).u8(25).raw(repeated(25, single))).u8(9),
      next);
  EXPECT_EQ(dragon.ucNumTrack, 10);
  EXPECT_EQ(dragon.ucNumSingle, 20);
  EXPECT_EQ(dragon.stSingle[19].sOffY, 8);
  EXPECT_EQ(next, 9);

  // Eight times arrive for six places. Were the last two left unread, the 3 would be taken for the
  // flag instead of the 6.
  const Bytes hours = Bytes().i16(930).i16(1130).i16(1900).i16(2100).i16(1).i16(2).i16(3).i16(4);
  const auto room =
      read<mtRoomInfoComp>(Bytes().record(Bytes().u8(5).u8(8).u8(8).raw(hours).u8(6)).u8(9), next);
  EXPECT_EQ(room.ucNumTime, 6);
  EXPECT_EQ(room.pusTime[5], 2);
  EXPECT_EQ(room.ucCompFlag, 6);
  EXPECT_EQ(next, 9);
}

TEST(Codec, ACountThatGoesOutIsLoweredInTheRecordToo) {
  mtRoomInfoComp room{5, 8, 200, 6, {930, 1130}};
  // The count of 200 becomes 6, and the four times left unset go out as 8 zero bytes.
  const Bytes hours = Bytes().i16(930).i16(1130).zeros(8);
  EXPECT_EQ(written(room), std::string(Bytes().record(Bytes().u8(5).u8(8).u8(6).raw(hours).u8(6))));
  EXPECT_EQ(room.ucNumTime, 6);
}

TEST(Codec, AnAbsurdCountEndsWithThePacket) {
  struct Numbers {
    std::int32_t iNum;
    std::int16_t aNumbers[3];
    mtGoodsVal kGoods[2];
  };
  const auto take = [](std::int32_t announced, int bytes) {
    const std::string data = Bytes().i32(announced).zeros(bytes);
    mtInputStream stream(data.data(), static_cast<int>(data.size()));
    wire::Reader reader(stream, {});
    Numbers numbers{};
    const auto count = reader.count(numbers.iNum, numbers.aNumbers);
    reader.list(count, numbers.aNumbers);
    reader.list(count, numbers.kGoods);
    return std::pair(numbers.iNum, stream.bytesLeft());
  };
  // A negative count becomes 0 and takes no bytes. A huge one is stored as 3, yet the lists go on
  // dropping elements until the 4000 bytes are used up.
  EXPECT_EQ(take(-5, 100), std::pair(0, 100));
  EXPECT_EQ(take(0x7FFFFFFF, 4000), std::pair(3, 0));
}

// The last place belongs to the terminator in both directions, so three of the four letters
// survive.
TEST(Codec, ATextInABlockAlwaysEnds) {
  char text[4] = {'a', 'b', 'c', 'd'};
  mtOutputStream out;
  wire::Writer(out, {}).block(text);
  EXPECT_EQ(std::string(out.getData(), out.size()), std::string("abc\0", 4));

  mtInputStream in("wxyz", 4);
  wire::Reader(in, {}).block(text);
  EXPECT_STREQ(text, "wxy");
}

TEST(Codec, OnlyWhatTheClientSendsCanBeSent) {
  // A length of 5 is a bare version 1 header. For ids that the client does not send, the result is
  // 0 and the buffer keeps its '?'.
  struct {
    int id;
    int length;
  } const cases[] = {{46, 5}, {10, 5}, {0x800A, 5}, {17, 0}, {0x8002, 0}, {0x9034, 0}, {0xF001, 0}};
  for (const auto& [id, length] : cases) {
    mtPtclHeader message{0, 1, 0, static_cast<std::uint16_t>(id), 0};
    char out[kPacketCapacity] = {'?'};
    EXPECT_EQ(mtPtclInvoke2StreamClient(out, reinterpret_cast<char*>(&message), sizeof message), length)
        << id;
    EXPECT_EQ(out[0], length ? length : '?');
  }
}

// An unknown id answers 0 but still leaves a header of 8 bytes with that id, and the body is
// dropped.
TEST(Codec, AnUnknownPacketArrivesAsABareHeader) {
  struct {
    int id;
    int known;
    int bytes;
  } const cases[] = {{0x8068, 0, 8}, {2, 0, 8}, {10, 1, 8}, {0x800A, 1, 8}, {0x8082, 1, 10}};
  for (const auto& [id, known, bytes] : cases) {
    char out[kPacketCapacity] = {};
    const std::string packet = packetOf(id, Bytes().i32(-1));
    EXPECT_EQ(mtStream2PtclRespClient(out, packet.data()), known) << id;
    EXPECT_EQ(Message(out, 8).header().usPtclBytes, bytes) << id;
    EXPECT_EQ(Message(out, 8).id(), id);
  }
}

TEST(Codec, AMessageAnswersItsRecordHoweverShortOrCrookedItLies) {
  const auto message = messageOf(0x806E, mtConnectGame_resp{1, 2, 3, 4, 5});
  // The leading x shifts the message by one byte, so its ints lie unaligned. Of its 28 bytes 8 are
  // header; cut to 16, it ends after the second int and the rest reads as zero.
  std::string crooked = "x" + std::string(message.begin(), message.end());
  EXPECT_EQ(Message(crooked.data() + 1, 28).as<mtConnectGame_resp>().iUnionId, 5);
  EXPECT_EQ(Message(crooked.data() + 1, 16).as<mtConnectGame_resp>().iUserId, 2);
  EXPECT_EQ(Message(crooked.data() + 1, 16).as<mtConnectGame_resp>().iSessionKey, 0);
  EXPECT_EQ(Message(nullptr, 0).as<mtConnectGame_resp>().iResult, 0);
}

TEST(Names, OnlyWhatHasANameIsNamed) {
  EXPECT_STREQ(getname_by_pctlid(2), "E_PTCL_LOGIN_INVOKE");
  EXPECT_STREQ(getname_by_pctlid(0x0807), "E_PTCL_GU_MGR_DISMISS_RESP");
  EXPECT_STREQ(getname_by_pctlid(0x8059), "E_PTCL_DR_INVOKE_RESP");
  EXPECT_STREQ(getname_by_pctlid(0xF001), "E_SEND_MSG_CONNECT");
  for (int id : {89, 90, 134, 0x8067, 0xF002}) EXPECT_STREQ(getname_by_pctlid(id), "null") << id;

  EXPECT_STREQ(getDescByPtclId(1), "OK");
  EXPECT_STREQ(getDescByPtclId(-66), "FAIL_SERVER_MAINTENACE");
  EXPECT_STREQ(getDescByPtclId(-1009), "FAIL_SERVER_CREATE_COMP");
  for (int code : {0, -70, 2, -190}) EXPECT_STREQ(getDescByPtclId(code), "null") << code;

  EXPECT_STREQ(getDescByPropId(0), "NONE");
  EXPECT_STREQ(getDescByPropId(55), "DBOX_5");
  EXPECT_STREQ(getDescByPropId(160), "NEWMANGIFT60");
  for (int id : {-1, 27, 50, 56, 100, 161}) EXPECT_STREQ(getDescByPropId(id), "null") << id;
}

}  // namespace
