// Writes down by hand what should travel, and sends records through the codec to compare.
#pragma once

#include <cstdint>
#include <cstring>
#include <string>

#include "net/protocol/codec.h"

class Bytes {
 public:
  Bytes& u8(int value) { return number(static_cast<std::uint8_t>(value)); }
  Bytes& i16(int value) { return number(static_cast<std::int16_t>(value)); }
  Bytes& i32(std::int64_t value) { return number(static_cast<std::int32_t>(value)); }
  Bytes& i64(std::int64_t value) { return number(value); }
  Bytes& zeros(std::size_t count) { return raw(std::string(count, '\0')); }
  Bytes& text(const std::string& value) { return i16(static_cast<int>(value.size())).raw(value); }
  Bytes& raw(const std::string& value) {
    bytes_ += value;
    return *this;
  }
  Bytes& record(const Bytes& inner) {  // framed by its length
    return i16(static_cast<int>(inner.bytes_.size()) + 2).raw(inner.bytes_);
  }
  operator const std::string&() const { return bytes_; }

 private:
  template <class Number>
  Bytes& number(Number value) {
    bytes_.append(reinterpret_cast<const char*>(&value), sizeof value);
    return *this;
  }

  std::string bytes_;
};

inline std::string packetOf(int id, const std::string& body, int version = 1) {
  Bytes packet;
  packet.i16(static_cast<int>(body.size()) + (version ? 5 : 8)).u8(version);
  if (!version) packet.u8(0);
  packet.i16(id);
  if (!version) packet.i16(0);
  return packet.raw(body);
}

// What travels behind the header when the client, or for a reply or push the server, sends this record.
template <class Record>
std::string bodyOf(int id, const Record& record, int version = 1) {
  const auto message = messageOf(id, record, version);
  const int bytes = static_cast<int>(message.size());
  char packet[kPacketCapacity];
  int length = mtPtclInvoke2StreamClient(packet, message.data(), bytes);
  if (!length) length = mtPtclResp2StreamServer(packet, message.data(), bytes);
  const int header = version ? 5 : 8;
  return length ? std::string(packet + header, length - header) : "no such message";
}

// The record that the client gets from these bytes.
template <class Record>
Record received(int id, const std::string& body, int version = 1) {
  char message[kPacketCapacity] = {};
  mtStream2PtclRespClient(message, packetOf(id, body, version).c_str());
  mtPtclHeader header;
  std::memcpy(&header, message, sizeof header);
  return Message(message, header.usPtclBytes).as<Record>();
}
