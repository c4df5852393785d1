/*
 * Copies numbers, raw bytes and length-prefixed texts into and out of a fixed packet buffer. The
 * number calls go through readBytes and writeBytes, which check the bounds and move the position
 * or size; texts add a 16-bit length in front. The number calls don't report failure: a refused
 * read gives 0, a refused write leaves the packet as it was. The header functions sit on top and
 * pick the layout by version.
 */
#include "net/protocol/stream.h"

#include <bit>
#include <cstring>

static_assert(std::endian::native == std::endian::little, "numbers are copied as they lie in memory");

namespace {

template <class Number>
Number read(mtInputStream& stream) {
  Number value = 0;
  stream.readBytes(reinterpret_cast<unsigned char*>(&value), sizeof value);
  return value;
}

template <class Number>
void write(mtOutputStream& stream, Number value) {
  stream.writeBytes(reinterpret_cast<const unsigned char*>(&value), sizeof value);
}

}  // namespace

mtInputStream::mtInputStream(const char* src, int len) {
  // size_ stays 0 after a refusal, so bytesLeft() is 0 and later reads yield 0.
  if (!src || len <= 0 || len > kPacketCapacity) return;
  size_ = len;
  std::memcpy(data_, src, len);
}

std::uint8_t mtInputStream::readByte() {
  return read<std::uint8_t>(*this);
}
std::int16_t mtInputStream::readShort() {
  return read<std::int16_t>(*this);
}
std::uint16_t mtInputStream::readUnsignedShort() {
  return read<std::uint16_t>(*this);
}
std::int32_t mtInputStream::readInt() {
  return read<std::int32_t>(*this);
}
std::uint32_t mtInputStream::readUnsignedInt() {
  return read<std::uint32_t>(*this);
}
std::int64_t mtInputStream::readInt64() {
  return read<std::int64_t>(*this);
}

int mtInputStream::readBytes(unsigned char* dst, int len) {
  // All or nothing: with 3 bytes left an int is refused, yet a short after it still succeeds.
  if (!dst || len <= 0 || len > bytesLeft()) return 0;
  std::memcpy(dst, data_ + position_, len);
  position_ += len;
  return len;
}

int mtInputStream::readString(char* dst, int cap) {
  if (!dst) return 0;
  // The length is consumed before the checks. A length equal to cap is already too long, since the
  // closing zero needs a byte: cap 64 takes 63.
  const int length = readShort();
  if (length < 0 || length >= cap || length > bytesLeft()) return 0;
  std::memcpy(dst, data_ + position_, length);
  dst[length] = 0;
  position_ += length;
  return length;
}

int mtInputStream::skipBytes(int n) {
  if (n > bytesLeft()) return 0;
  if (n > 0) position_ += n;
  return n;
}

int mtInputStream::stringAhead() const {
  std::int16_t length = 0;
  constexpr int prefix = sizeof length;
  // Looks without moving. With 5 bytes left, a length of 3 gives 5 and a length of 4 gives 0; an
  // empty text gives 2, so 0 can't mean empty.
  if (bytesLeft() < prefix) return 0;
  std::memcpy(&length, data_ + position_, prefix);
  return length >= 0 && length <= bytesLeft() - prefix ? prefix + length : 0;
}

void mtOutputStream::writeByte(std::uint8_t value) {
  write(*this, value);
}
void mtOutputStream::writeShort(std::int16_t value) {
  write(*this, value);
}
void mtOutputStream::writeUnsignedShort(std::uint16_t value) {
  write(*this, value);
}
void mtOutputStream::writeInt(std::int32_t value) {
  write(*this, value);
}
void mtOutputStream::writeUnsignedInt(std::uint32_t value) {
  write(*this, value);
}
void mtOutputStream::writeInt64(std::int64_t value) {
  write(*this, value);
}

void mtOutputStream::writeBytes(const unsigned char* src, int len) {
  if (!src || len <= 0 || len > kPacketCapacity - size_) return;
  std::memcpy(data_ + size_, src, len);
  size_ += len;
}

void mtOutputStream::writeString(const char* s, int max) {
  if (!s || max < 0) return;
  const int length = static_cast<int>(strnlen(s, max));
  // Length and text are checked together, so a length never lands without its text. The capacity
  // also keeps it within 16 bits.
  if (length + 2 > kPacketCapacity - size_) return;
  writeShort(static_cast<std::int16_t>(length));
  writeBytes(reinterpret_cast<const unsigned char*>(s), length);
}

void mtOutputStream::updateShort(std::int16_t value, int pos) {
  // Overwrites in place and leaves size_ alone; encode needs this to set the length once the body
  // is written.
  if (pos < 0 || pos + 2 > kPacketCapacity) return;
  std::memcpy(data_ + pos, &value, sizeof value);
}

void writePtclHead(mtOutputStream& stream, const mtPtclHeader& header) {
  stream.writeUnsignedShort(header.usPtclBytes);
  stream.writeByte(header.ucVersion);
  // Version 0 takes 8 bytes, other versions 5: length, version and id. readPtclHead has to test
  // the same way.
  if (header.ucVersion == 0) stream.writeByte(static_cast<std::uint8_t>(header.cReserver));
  stream.writeUnsignedShort(header.lPtclId);
  if (header.ucVersion == 0) stream.writeUnsignedShort(header.lKey);
}

void readPtclHead(mtPtclHeader& header, mtInputStream& stream) {
  header.usPtclBytes = stream.readUnsignedShort();
  header.ucVersion = stream.readByte();
  if (header.ucVersion == 0) header.cReserver = static_cast<std::int8_t>(stream.readByte());
  header.lPtclId = stream.readUnsignedShort();
  if (header.ucVersion == 0) header.lKey = stream.readUnsignedShort();
}
