// The bytes of one packet, little-endian, at most 4096 of them.
#pragma once

#include <cstdint>

// Every message in memory begins with this header; its body follows at offset 8, whatever travelled.
struct mtPtclHeader {
  std::uint16_t usPtclBytes;  // in a packet: its length; in memory: the size of the decoded message
  std::uint8_t ucVersion;     // 1 from the client; 0 is the older, longer header
  std::int8_t cReserver;      // travels at version 0 only
  std::uint16_t lPtclId;
  std::uint16_t lKey;  // travels at version 0 only
};
static_assert(sizeof(mtPtclHeader) == 8);

inline constexpr int kPacketCapacity = 4096;

// Reads past the end yield 0 and move nothing, so a cut packet decodes into a record of zeros from there on.
class mtInputStream {
 public:
  mtInputStream(const char* src, int len);  // longer than a packet may be: an empty stream

  std::uint8_t readByte();
  std::int16_t readShort();
  std::uint16_t readUnsignedShort();
  std::int32_t readInt();
  std::uint32_t readUnsignedInt();
  std::int64_t readInt64();
  int readBytes(unsigned char* dst, int len);
  // Refuses a text of `cap` bytes or more, or one cut short:
  // `dst` stays, and the next read begins at its bytes.
  int readString(char* dst, int cap);
  int skipBytes(int n);

  int getPos() const { return position_; }
  int bytesLeft() const { return size_ - position_; }
  int stringAhead() const;  // bytes of the text that comes next, its length included; 0 when it isn't whole

 private:
  int position_ = 0;
  int size_ = 0;
  char data_[kPacketCapacity] = {};
};

// A write that doesn't fit is dropped whole; a smaller one after it may still land.
class mtOutputStream {
 public:
  void writeByte(std::uint8_t value);
  void writeShort(std::int16_t value);
  void writeUnsignedShort(std::uint16_t value);
  void writeInt(std::int32_t value);
  void writeUnsignedInt(std::uint32_t value);
  void writeInt64(std::int64_t value);
  void writeBytes(const unsigned char* src, int len);
  void writeString(const char* s, int max);
  void updateShort(std::int16_t value, int pos);

  int size() const { return size_; }
  const char* getData() const { return data_; }

 private:
  int size_ = 0;
  char data_[kPacketCapacity] = {};
};

void writePtclHead(mtOutputStream& stream, const mtPtclHeader& header);
void readPtclHead(mtPtclHeader& header, mtInputStream& stream);  // what didn't travel stays as it is
