/*
 * Holds the account messages to their exact bytes. For what the client sends, a filled struct is
 * encoded by bodyOf() and compared with a body written out field by field with Bytes; for replies,
 * such a body is decoded by received() and the members are looked at. The order of members in a
 * struct needn't be that on the wire, so the expected bytes are what counts. A reply has the
 * number of its request with 0x8000 added, as 28 and 0x801C show.
 */
#include "net/protocol/account.h"

#include <gtest/gtest.h>

#include "tests/net/protocol/codec_bytes.h"

namespace {

// Only the last byte of the password is set, which shows that all 16 are sent and that the zeros
// before it don't end the field.
TEST(AccountMessages, ARegistrationCarriesTheDeviceInWireOrder) {
  mtPtclRegsiter_body body{};
  body.pcPwd[15] = 0xAB;
  std::strcpy(body.pcNickName, "ann");
  std::strcpy(body.stDevice.VTName, "shop");
  body.stDevice.VTID = 7;
  body.stDevice.SVID = 8;
  std::strcpy(body.stDevice.IMEI, "123");
  std::strcpy(body.stDevice.IMSI, "45");
  std::strcpy(body.stDevice.DeviceID, "dev");
  std::strcpy(body.stDevice.Os, "9");
  body.stDevice.Width = 1136;
  body.stDevice.Height = 640;
  body.lVersion = 20;
  body.ucNet = 2;
  std::strcpy(body.pcPackageName, "pack");
  body.usChargeVer = 3;
  body.usApkVersion = 4;
  std::strcpy(body.pcAppPramas, "a=b");
  body.ucRegFlag = 1;

  // Ends after the height, so that it serves both clients: the newer one adds two texts, empty
  // here, within the same record.
  const Bytes device =
      Bytes().text("shop").i32(7).i16(8).text("123").text("45").text("dev").text("9").i16(1136).i16(640);
  const Bytes tail = Bytes().i32(20).u8(2).text("pack").i16(3).i16(4).text("a=b").u8(0).u8(1);
  const Bytes head = Bytes().zeros(15).u8(0xAB).text("ann");
  EXPECT_EQ(bodyOf(1, body), std::string(Bytes(head).record(Bytes(device).text("").text("")).raw(tail)));

  // a server also understands the older client, whose device record ends after the height
  char message[kPacketCapacity] = {};
  // The fields behind the record are the real check. A reader that insisted on the two texts would
  // take them from the bytes of the version, and all that follows would be shifted.
  mtStream2PtclInvokeServer(message, packetOf(1, Bytes(head).record(device).raw(tail)).c_str());
  const auto older = Message(message, kPacketCapacity).as<mtPtclRegsiter_body>();
  EXPECT_EQ(older.stDevice.Height, 640);
  EXPECT_EQ(older.lVersion, 20);
  EXPECT_STREQ(older.pcAppPramas, "a=b");
}

TEST(AccountMessages, ALoginAndAReconnectionInWireOrder) {
  // The {1} fills the first of 16 bytes and leaves the others zero, hence the 15 zeros below.
  const mtPtclLogin_body login{11, {1}, 12, 13, 2, 0, 20, "pack", 3, 4, 0, "dev"};
  EXPECT_EQ(bodyOf(2, login), std::string(Bytes()
                                              .i32(11)
                                              .u8(1)
                                              .zeros(15)
                                              .i32(12)
                                              .i16(13)
                                              .u8(2)
                                              .u8(0)
                                              .i32(20)
                                              .text("pack")
                                              .i16(3)
                                              .i16(4)
                                              .u8(0)
                                              .text("dev")));

  // Here struct and wire differ: the 3 stands fifth in the struct but is sent after "pack", and
  // the 4 follows the 2 directly, without the 0 that is between them here.
  const mtPtclReconnect_body again{11, 99, 12, 13, 3, 20, "pack", 2, 0, 4, 0, "", "", "dev"};
  EXPECT_EQ(bodyOf(28, again), std::string(Bytes()
                                               .i32(11)
                                               .i32(99)
                                               .i32(12)
                                               .i16(13)
                                               .i32(20)
                                               .text("pack")
                                               .i16(3)
                                               .u8(2)
                                               .i16(4)
                                               .i16(0)
                                               .text("")
                                               .text("")
                                               .u8(0)
                                               .text("dev")));
}

TEST(AccountMessages, AReconnectionReplyHasAnAddressOnlyWhenItSaysOne) {
  const Bytes start = Bytes().i16(1).i32(99).text("hello").i16(5);
  // The port and both texts are in the body each time, and just the flag decides whether they
  // count. Only 1 means yes; with 2 the port stays 0 and the address empty, as with 0. The address
  // that is kept is the second text.
  for (int hasAddress : {0, 1, 2}) {
    const Bytes body = Bytes(start).u8(hasAddress).i16(7001).text("10.0.0.9").text("game");
    const auto reply = received<mtPtclReconnect_resp>(0x801C, body);
    EXPECT_EQ(reply.iSessionKey, 99);
    EXPECT_EQ(reply.usPort, hasAddress == 1 ? 7001 : 0);
    EXPECT_STREQ(reply.pcAddr, hasAddress == 1 ? "game" : "");
  }
}

TEST(AccountMessages, TheResultOfAGameServerIs32BitsWide) {
  EXPECT_EQ(received<mtConnectGame_resp>(0x806E, Bytes().i32(1).i32(2).i32(3)).iResult, 1);
  // Two 16-bit ones read as a single number give 0x10001, in either byte order, where a 16-bit
  // result would be 1. The body also ends after these four bytes, so the result must be readable
  // without the fields behind it.
  EXPECT_EQ(received<mtConnectGame_resp>(0x806E, Bytes().i16(1).i16(1)).iResult, 0x10001);
}

}  // namespace
