/*
 * Turns messages in memory into packets and back, driven by one index over the tables of the
 * message groups. index() builds it at first use by gathering the groups and sorting them;
 * afterwards it is read without change. encode and decode look up a message by direction and id,
 * let the entry handle the body and set the length in the header. The client and server functions
 * at the end differ in direction alone.
 */
#include "net/protocol/table.h"

#include <array>

namespace {

struct NoBody {};
template <class Wire>
void fields(Wire&, NoBody&) {}

constexpr MessageEntry kRequests[] = {
#define REQUEST(id, name) sent<NoBody>(id, #name),
#include "net/protocol/requests.def"
#undef REQUEST
};

// The ping runs against the usual direction: the client hears id 10 and sends 0x800A. The answer
// is listed as received too.
constexpr MessageEntry kPings[] = {
    sent<NoBody>(0x800A, "ping answer"),
    received<NoBody>(10, "ping"),
    received<NoBody>(0x800A, "ping answer"),
};

using Group = std::span<const MessageEntry>;

// Messages by direction and id. Plain arrays, so that the network threads may use them to the very end.
struct Index {
  Index();
  void add(Group group);
  const MessageEntry* find(int id, bool sentByClient) const;

  std::array<const MessageEntry*, 512> entries;
  std::size_t size = 0;
};

// False sorts before true, so messages to the client come first, by id within a direction. The
// search in find relies on the sort using this same function.
bool before(const MessageEntry* a, const MessageEntry* b) {
  return std::pair(a->sentByClient, a->id) < std::pair(b->sentByClient, b->id);
}

Index::Index() {
  add(kRequests);
  add(kPings);
  for (const Group group :
       {accountMessages(), hallMessages(), socialMessages(), chargeMessages(), giftsMessages(),
        contestMessages(), ranksMessages(), guildMessages(), tasksMessages(), deskMessages(),
        arcadeMessages(), holdemMessages(), landlordMessages(), racesMessages()}) {
    add(group);
  }
  std::sort(entries.begin(), entries.begin() + size, before);
}

void Index::add(Group group) {
  for (const MessageEntry& entry : group) {
    // Past 512 entries the rest is left out, so a larger protocol needs a larger array.
    if (size < entries.size()) entries[size++] = &entry;
  }
}

const MessageEntry* Index::find(int id, bool sentByClient) const {
  MessageEntry wanted{};
  wanted.id = static_cast<std::uint16_t>(id);
  wanted.sentByClient = sentByClient;
  const auto end = entries.begin() + size;
  const auto found = std::lower_bound(entries.begin(), end, &wanted, before);
  // lower_bound gives the first entry not below the wanted one: with 10 and 12 listed, 11 lands on
  // 12, so the second comparison must rule that out.
  return found != end && !before(&wanted, *found) ? *found : nullptr;
}

const Index& index() {
  // Built once even when threads arrive together, as the language guarantees for a local static.
  static const Index all;
  return all;
}

bool isKnown(const MessageKey& key, bool sentByClient) {
  const MessageEntry* entry = index().find(key.id, sentByClient);
  // A negative command skips the command check, and an entry without knows takes any command.
  return entry && (key.command < 0 || !entry->knows || entry->knows(key.id, key.command));
}

int encode(char* out, const Message& message, bool byClient) {
  const MessageEntry* entry = index().find(message.id(), byClient);
  if (!entry) return 0;
  mtOutputStream stream;
  writePtclHead(stream, message.header());
  entry->write(stream, message);
  // The header went out with the length from the message in memory; bytes 0 and 1 now get the
  // packet's own.
  stream.updateShort(static_cast<std::int16_t>(stream.size()), 0);
  std::memcpy(out, stream.getData(), stream.size());
  return stream.size();
}

int decode(char* out, const char* packet, bool byClient) {
  std::uint16_t length;
  std::memcpy(&length, packet, sizeof length);
  mtInputStream stream(packet, length);
  mtPtclHeader header{};
  readPtclHead(header, stream);
  header.usPtclBytes = sizeof header;
  // Written before the lookup, so for an unknown id out still holds a header, with size 8, though
  // 0 is returned.
  std::memcpy(out, &header, sizeof header);
  const MessageEntry* entry = index().find(header.lPtclId, byClient);
  if (!entry) return 0;
  entry->read(stream, out);
  header.usPtclBytes = static_cast<std::uint16_t>(entry->bytes);
  std::memcpy(out, &header, sizeof header);
  return 1;
}

}  // namespace

std::span<const MessageEntry* const> allMessages() {
  return {index().entries.data(), index().size};
}

bool isSentByClient(const Message& message) {
  MessageKey key = message.id();
  // Adds the command, so that isKnown can ask entry->knows about it.
  key.command = commandOf(message);
  return isSentByClient(key);
}
bool isSentByClient(const MessageKey& key) {
  return isKnown(key, true);
}
bool isHeardByClient(const MessageKey& key) {
  return isKnown(key, false);
}

int mtPtclInvoke2StreamClient(char* out, const char* msg, int bytes) {
  return encode(out, Message(msg, bytes), true);
}
int mtStream2PtclRespClient(char* out, const char* packet) {
  return decode(out, packet, false);
}
int mtPtclResp2StreamServer(char* out, const char* msg, int bytes) {
  return encode(out, Message(msg, bytes), false);
}
int mtStream2PtclInvokeServer(char* out, const char* packet) {
  return decode(out, packet, true);
}
