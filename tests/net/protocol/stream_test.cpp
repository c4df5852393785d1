/*
 * Checks the byte streams beneath the message codec: the width and order of numbers, the treatment
 * of texts, and the packet header. mtOutputStream is filled and its bytes compared, and
 * mtInputStream reads such bytes back. The common rule is that an operation which does not fit
 * does nothing, so the position or size stays as it was and the next operation starts from there.
 */
#include "net/protocol/stream.h"

#include <gtest/gtest.h>

#include <string>

namespace {

mtInputStream streamOf(const std::string& bytes) {
  return {bytes.data(), static_cast<int>(bytes.size())};
}

// Built from pointer and size, because the bytes contain zeros.
std::string written(const mtOutputStream& stream) {
  return {stream.getData(), std::size_t(stream.size())};
}

TEST(Stream, NumbersTravelLittleEndianInTheirOwnWidth) {
  mtOutputStream out;
  out.writeByte(0xFE);
  out.writeShort(-2);
  out.writeUnsignedShort(0x8003);
  out.writeInt(-3);
  out.writeUnsignedInt(0xFFFFFFFC);
  out.writeInt64(-5);
  // One byte, two shorts and an int make 1 + 2 + 2 + 4 = 9 bytes, lowest byte first: 0x8003
  // becomes 03 80.
  EXPECT_EQ(written(out).substr(0, 9), "\xFE\xFE\xFF\x03\x80\xFD\xFF\xFF\xFF");

  mtInputStream in(out.getData(), out.size());
  EXPECT_EQ(in.readByte(), 0xFE);
  EXPECT_EQ(in.readShort(), -2);
  EXPECT_EQ(in.readUnsignedShort(), 0x8003);
  EXPECT_EQ(in.readInt(), -3);
  EXPECT_EQ(in.readUnsignedInt(), 0xFFFFFFFCu);
  EXPECT_EQ(in.readInt64(), -5);
  EXPECT_EQ(in.bytesLeft(), 0);
}

TEST(Stream, AReadThatWantsMoreThanIsThereMovesNothing) {
  mtInputStream in = streamOf("\x01\x02\x03");
  EXPECT_EQ(in.readInt(), 0);
  EXPECT_EQ(in.readInt64(), 0);
  // Skipping too far answers 0 and skipping backwards answers -1. Neither moves the position.
  EXPECT_EQ(in.skipBytes(4), 0);
  EXPECT_EQ(in.skipBytes(-1), -1);
  EXPECT_EQ(in.getPos(), 0);
  EXPECT_EQ(in.readShort(), 0x0201);
  EXPECT_EQ(in.readShort(), 0);
  EXPECT_EQ(in.readByte(), 3);
}

TEST(Stream, OnlyAWholePacketIsTaken) {
  const std::string bytes(kPacketCapacity + 1, 'x');
  EXPECT_EQ(mtInputStream(bytes.data(), kPacketCapacity).bytesLeft(), kPacketCapacity);
  // A packet one byte too long is not cut to the capacity; the stream is empty.
  EXPECT_EQ(mtInputStream(bytes.data(), kPacketCapacity + 1).bytesLeft(), 0);
}

TEST(Stream, RefusedTextsLeaveTheirBytesForTheNextRead) {
  // A text is a 16-bit length and its characters. The field has 4 places, one of them for the
  // terminator, so three characters fit and four are refused. After a refusal the length is
  // consumed, the characters are not, and the "?" stays. A missing length reads as 0 and thus as
  // an empty text.
  struct {
    const char* what;
    std::string bytes;
    int result;
    const char* text;
    int position;
  } const cases[] = {
      {"fits", {"\3\0abc", 5}, 3, "abc", 5},    {"empty", {"\0\0", 2}, 0, "", 2},
      {"too long", {"\4\0abcd", 6}, 0, "?", 2}, {"negative", {"\xFF\xFF", 2}, 0, "?", 2},
      {"cut", {"\3\0ab", 4}, 0, "?", 2},        {"no length", {"\3", 1}, 0, "", 0},
  };
  for (const auto& [what, bytes, result, text, position] : cases) {
    SCOPED_TRACE(what);
    mtInputStream in = streamOf(bytes);
    char field[4] = "?";
    EXPECT_EQ(in.readString(field, sizeof field), result);
    EXPECT_STREQ(field, text);
    EXPECT_EQ(in.getPos(), position);
  }
}

TEST(Stream, ALongTextIsSentUpToItsLimitWithoutATerminator) {
  mtOutputStream out;
  out.writeString(std::string(70, 'n').c_str(), 64);
  EXPECT_EQ(written(out), std::string("\x40\0", 2) + std::string(64, 'n'));
}

TEST(Stream, AWriteThatDoesNotFitIsDroppedWhole) {
  mtOutputStream out;
  const std::string bytes(kPacketCapacity - 2, 'x');
  out.writeBytes(reinterpret_cast<const unsigned char*>(bytes.data()), kPacketCapacity - 2);
  out.writeInt(7);
  // The length alone would still fit into the two free bytes, but with its character the text
  // needs three, so neither is written.
  out.writeString("a", 8);
  EXPECT_EQ(out.size(), kPacketCapacity - 2);
  out.writeShort(0x6261);
  EXPECT_EQ(written(out).substr(kPacketCapacity - 2), "ab");
  out.updateShort(0x6463, kPacketCapacity - 2);
  // The second byte would lie behind the end, so this update leaves even the first one alone.
  out.updateShort(0x6665, kPacketCapacity - 1);
  EXPECT_EQ(written(out).substr(kPacketCapacity - 2), "cd");
}

TEST(Stream, TheOlderHeaderCarriesReserveAndKey) {
  struct {
    std::uint8_t version;
    std::string bytes;
  } const cases[] = {{0, {"\x09\0\0\x05\x03\x80\x07\0", 8}}, {1, {"\x09\0\x01\x03\x80", 5}}};
  for (const auto& [version, bytes] : cases) {
    mtOutputStream out;
    writePtclHead(out, {9, version, 5, 0x8003, 7});
    EXPECT_EQ(written(out), bytes);

    mtPtclHeader header{};
    mtInputStream in = streamOf(bytes);
    readPtclHead(header, in);
    EXPECT_EQ(header.lPtclId, 0x8003);
    EXPECT_EQ(header.cReserver, version ? 0 : 5);
    EXPECT_EQ(header.lKey, version ? 0 : 7);
  }
}

}  // namespace
