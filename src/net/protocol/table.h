// Which message ids exist, and the record of each.
//
// Every group lists its messages in its own file, <group>_table.cpp:
//
//   #include "net/protocol/guild.h"
//   #include "net/protocol/table.h"
//
//   namespace {
//   constexpr MessageEntry kMessages[] = {
//       sent<mtPtclGUCreate_invoke>("EncodePtclGUCreate"),
//       received<mtPtclGUCreate_resp>("DecodeCRGUCreate"),
//   };
//   }  // namespace
//
//   std::span<const MessageEntry> guildMessages() { return kMessages; }
//
// A record of several messages names the id in front. Requests without a body are listed in requests.def.
#pragma once

#include <span>

#include "net/protocol/codec.h"
#include "net/protocol/command.h"
#include "net/protocol/message_key.h"

struct MessageEntry {
  std::uint16_t id;
  bool sentByClient;
  const char* name;                                    // of the encoder or decoder
  int bytes;                                           // of the message in memory, header included
  void (*read)(mtInputStream& stream, char* message);  // the header is there already
  void (*write)(mtOutputStream& stream, const Message& message);
  bool (*knows)(int id, int command);  // null where no command chooses the record
};

template <class Record>
void readMessage(mtInputStream& stream, char* message) {
  Record record = Message(message, sizeof(mtPtclHeader)).as<Record>();
  mtPtclHeader header;
  std::memcpy(&header, message, sizeof header);
  wire::Reader reader(stream, header);
  fields(reader, record);
  std::memcpy(message + kRecordOffset<Record>, static_cast<const void*>(&record), kRecordBytes<Record>);
}

template <class Record>
void writeMessage(mtOutputStream& stream, const Message& message) {
  Record record = message.as<Record>();
  wire::Writer writer(stream, message.header());
  fields(writer, record);
}

// The envelope that all commands of a game share.
template <class Record>
concept Envelope = WholeMessage<Record> && (HasCMDId<Record> || HasCmdId<Record>);

template <class Record>
bool knowsCommand(int id, int command) {
  Record envelope;
  if constexpr (HasCMDId<Record>)
    envelope.ucCMDId = static_cast<std::uint8_t>(command);
  else
    envelope.ucCmdId = static_cast<std::uint8_t>(command);
  CommandSearch search(id);
  fields(search, envelope);
  return search.found;
}

template <class Record>
constexpr MessageEntry messageEntry(int id, bool sentByClient, const char* name) {
  static_assert(kMessageBytes<Record> <= kPacketCapacity, "a message lies in a buffer of 4096 bytes");
  MessageEntry entry{static_cast<std::uint16_t>(id), sentByClient,        name,
                     kMessageBytes<Record>,          readMessage<Record>, writeMessage<Record>};
  if constexpr (Envelope<Record>) entry.knows = knowsCommand<Record>;
  return entry;
}

template <class Record>
constexpr MessageEntry sent(int id, const char* name) {
  return messageEntry<Record>(id, true, name);
}

template <HasId Record>
constexpr MessageEntry sent(const char* name) {
  return sent<Record>(Record::kId, name);
}

template <class Record>
constexpr MessageEntry received(int id, const char* name) {
  return messageEntry<Record>(id, false, name);
}
template <HasId Record>
constexpr MessageEntry received(const char* name) {
  return received<Record>(Record::kId, name);
}

std::span<const MessageEntry> accountMessages();
std::span<const MessageEntry> hallMessages();
std::span<const MessageEntry> socialMessages();   // mail, chat, notices, tips
std::span<const MessageEntry> chargeMessages();   // charges and exchanges
std::span<const MessageEntry> giftsMessages();    // gifts, sign-in, lottery, registration awards
std::span<const MessageEntry> contestMessages();  // grand prix, competitions, challenges
std::span<const MessageEntry> ranksMessages();    // rank boards, room selection, dragon nest
std::span<const MessageEntry> guildMessages();
std::span<const MessageEntry> tasksMessages();   // tasks, activities, invitations
std::span<const MessageEntry> deskMessages();    // fishing rooms, dragon fights
std::span<const MessageEntry> arcadeMessages();  // slot machine, bull poker, fruit machine
std::span<const MessageEntry> holdemMessages();
std::span<const MessageEntry> landlordMessages();
std::span<const MessageEntry> racesMessages();  // dog race, draw poker

std::span<const MessageEntry* const> allMessages();  // of every group, by id
