/*
 * Moves the bytes beneath the field lists: numbers, raw blocks and record frames. Each beginRecord
 * needs its endRecord with the same Frame, which holds the start or the outer end to go back to. A
 * frame's length counts its own two bytes.
 */
#include "net/protocol/codec.h"

namespace wire {

bool Reading::textLeft() const {
  const int bytes = stream_.stringAhead();
  return bytes > 0 && bytes <= recordLeft();
}

Reading::Frame Reading::beginRecord() {
  const Frame frame{stream_.getPos(), recordEnd_};
  // A record at 10 with length 18 ends at 28.
  recordEnd_ = frame.start + stream_.readShort();
  return frame;
}

void Reading::endRecord(Frame frame) {
  // Passes over members that a newer peer added.
  stream_.skipBytes(recordLeft());
  recordEnd_ = frame.outerEnd;
}

void Reading::number(void* value, int width) {
  // A number cut off by the stream's end reads as 0.
  if (!stream_.readBytes(static_cast<unsigned char*>(value), width)) std::memset(value, 0, width);
}

void Reading::raw(void* value, int bytes) {
  stream_.readBytes(static_cast<unsigned char*>(value), bytes);
}

void Reading::drop(std::uint32_t elements, int width) {
  // Limits a huge count to the whole elements present, which keeps the product below within an
  // int.
  const std::uint32_t there = stream_.bytesLeft() / width;
  stream_.skipBytes(static_cast<int>(std::min(elements, there)) * width);
}

Writing::Frame Writing::beginRecord() {
  const Frame frame{stream_.size()};
  // Holds the place until endRecord knows the length.
  stream_.writeShort(0);
  return frame;
}

void Writing::endRecord(Frame frame) {
  stream_.updateShort(static_cast<std::int16_t>(stream_.size() - frame.start), frame.start);
}

void Writing::raw(const void* value, int bytes) {
  stream_.writeBytes(static_cast<const unsigned char*>(value), bytes);
}

}  // namespace wire
