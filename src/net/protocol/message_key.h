// What a message is known by: its id or, in five games, the command within it. These games send all that they
// have to say in three messages: the request, the reply (its id is 0x8000 more) and the push (0x9000 more).
// The first byte of the record, the command, tells one matter from the next.
#pragma once

#include <compare>
#include <type_traits>
#include <vector>

#include "net/protocol/message.h"

enum class Request : std::uint16_t;  // request.h

enum mteCmdDeskId : std::uint8_t;
enum mteCmdDzId : std::uint8_t;
enum mteCmdDDZId : std::uint8_t;
enum mteCmdDRId : std::uint8_t;
enum mteCmdSCId : std::uint8_t;

// The id of a game's requests, by the type of its commands; 0 for any other type.
template <class Command>
inline constexpr int kRequestId = 0;
template <>
inline constexpr int kRequestId<mteCmdDeskId> = 25;  // the fishing desk
template <>
inline constexpr int kRequestId<mteCmdDzId> = 72;  // hold'em
template <>
inline constexpr int kRequestId<mteCmdDDZId> = 77;  // Landlord
template <>
inline constexpr int kRequestId<mteCmdDRId> = 89;  // dog race
template <>
inline constexpr int kRequestId<mteCmdSCId> = 90;  // draw poker

template <class Command>
concept GameCommand = (kRequestId<std::remove_cv_t<Command>> != 0);

struct MessageKey {
  enum Direction : int { kRequest = 0, kReply = 0x8000, kPush = 0x9000 };

  constexpr MessageKey(int messageId) : id(messageId) {}
  constexpr MessageKey(Request request) : id(static_cast<int>(request)) {}
  template <GameCommand Command>
  constexpr MessageKey(Command inMessage) : id(kRequestId<Command>), command(inMessage) {}

  // A command goes in all directions; the id of any other message has only one.
  constexpr MessageKey going(Direction direction) const {
    MessageKey key = *this;
    if (command >= 0) key.id += direction;
    return key;
  }
  constexpr bool isPush() const { return (id & 0xF000) == kPush; }
  auto operator<=>(const MessageKey&) const = default;

  int id;
  int command = -1;  // none
};

// The record that bears its key as `kId`. That of a game's record has the type of the game's commands:
// without it nobody could tell whose command it is.
template <class Record>
concept KnowsItsKey = requires { Record::kId; };
template <class Record>
concept HasCMDId = requires(Record& record) { record.ucCMDId; };
template <class Record>
concept HasCmdId = requires(Record& record) { record.ucCmdId; };
template <class Record>
concept BeginsWithCommand = !WholeMessage<Record> && (HasCMDId<Record> || HasCmdId<Record>);
template <KnowsItsKey Record>
constexpr MessageKey keyOf() {
  static_assert(!BeginsWithCommand<Record> || GameCommand<decltype(Record::kId)>,
                "static constexpr auto kId = E_CMD_…, not int");
  return Record::kId;
}

// On the fishing desk two frame numbers stand before the record. The client needs to send neither.
template <class Record>
struct AtDesk {
  std::uint16_t usClientFrame, usServerFrame;
  alignas(8) Record record;
};
constexpr bool isOfDesk(int messageId) {
  return (messageId & 0xFFF) == kRequestId<mteCmdDeskId>;
}

// What the first byte of the message says; it means something only in those games.
inline int commandOf(const Message& message) {
  return isOfDesk(message.id()) ? message.as<AtDesk<std::uint8_t>>().record : message.as<std::uint8_t>();
}
template <class Record>
Record recordOf(const Message& message) {
  if constexpr (BeginsWithCommand<Record>)
    if (isOfDesk(message.id())) return message.as<AtDesk<Record>>().record;
  return message.as<Record>();
}

// Whether the message has its row (table.h) and its command a line in the envelope of its game. What has none
// is lost on its way without a word, so whoever sends or hears asks first (core/scene/message_rows.h). A few
// comparisons, also for a shot.
bool isSentByClient(const Message& message);
bool isSentByClient(const MessageKey& key);
bool isHeardByClient(const MessageKey& key);

// Whatever can be sent (SceneMgr::send) has a key and a message.
template <KnowsItsKey Record>
MessageKey keyOf(const Record&) {
  return keyOf<Record>();
}
template <class... Record>
MessageKey keyOf(const MessageKey& key, const Record&...) {
  return key;
}

// A command is put into the record.
template <class Record>
std::vector<char> requestOf(const MessageKey& key, Record record) {
  if (key.command < 0) return messageOf(key.id, record);
  const auto command = static_cast<std::uint8_t>(key.command);
  std::memcpy(static_cast<void*>(&record), &command, sizeof command);
  return isOfDesk(key.id) ? messageOf(key.id, AtDesk<Record>{0, 0, record}) : messageOf(key.id, record);
}

struct NoRecord {};  // of a message that has none, or of which nothing is read
inline std::vector<char> requestOf(const MessageKey& key) {
  return key.command < 0 ? messageOf(key.id, NoRecord{}) : requestOf(key, std::uint8_t{});
}
template <KnowsItsKey Record>
std::vector<char> requestOf(const Record& record) {
  return requestOf(keyOf<Record>(), record);
}
