// Messages as they lie in memory: the 8-byte header, then the record of their id.
#pragma once

#include <algorithm>
#include <concepts>
#include <cstring>
#include <type_traits>
#include <vector>

#include "net/protocol/stream.h"

// Most records are the body alone. A few begin with a member `mtPtclHeader header` and are the whole message.
template <class Record>
concept WholeMessage = requires(Record& record) {
  { record.header } -> std::same_as<mtPtclHeader&>;
};

template <class Record>
inline constexpr int kRecordOffset = WholeMessage<Record> ? 0 : sizeof(mtPtclHeader);
template <class Record>
inline constexpr int kRecordBytes = std::is_empty_v<Record> ? 0 : sizeof(Record);
template <class Record>
inline constexpr int kMessageBytes = kRecordOffset<Record> + kRecordBytes<Record>;

// Nearly every record belongs to one message and knows its id: `static constexpr int kId`. Where a command
// byte chooses among the records of one message, `kId` is that command, of the type of its game.
template <class Record>
concept HasId = requires {
  { Record::kId } -> std::same_as<const int&>;
};

template <class Record>
void zeroRecord(Record& record) {  // unions and padding included
  static_assert(std::is_trivially_copyable_v<Record> && std::is_trivially_default_constructible_v<Record>,
                "records are plain: no initial values, no members that own something");
  std::memset(static_cast<void*>(&record), 0, sizeof record);
}

// Looks at a message that somebody else holds.
class Message {
 public:
  Message(const char* data, int size) : data_(data), size_(data ? std::max(size, 0) : 0) {
    if (size_ > 0) std::memcpy(&header_, data_, std::min<std::size_t>(size_, sizeof header_));
  }

  const mtPtclHeader& header() const { return header_; }
  int id() const { return header_.lPtclId; }

  // A copy of the record; what the message doesn't hold is 0.
  template <class Record>
  Record as() const {
    Record record;
    zeroRecord(record);
    const int held = std::min(kRecordBytes<Record>, size_ - kRecordOffset<Record>);
    if (held > 0) std::memcpy(static_cast<void*>(&record), data_ + kRecordOffset<Record>, held);
    return record;
  }

 private:
  const char* data_;
  int size_;
  mtPtclHeader header_{};
};

// The message of a record, ready to be queued or encoded.
template <class Record>
std::vector<char> messageOf(int id, const Record& record, int version = 1) {
  std::vector<char> message(std::max<int>(kMessageBytes<Record>, sizeof(mtPtclHeader)));
  constexpr int bytes = kRecordBytes<Record>;
  if (bytes > 0) std::memcpy(message.data() + kRecordOffset<Record>, &record, bytes);
  mtPtclHeader header;
  std::memcpy(&header, message.data(), sizeof header);
  header.usPtclBytes = static_cast<std::uint16_t>(message.size());
  header.ucVersion = static_cast<std::uint8_t>(version);
  header.lPtclId = static_cast<std::uint16_t>(id);
  std::memcpy(message.data(), &header, sizeof header);
  return message;
}
template <HasId Record>
std::vector<char> messageOf(const Record& record) {
  return messageOf(Record::kId, record);
}
