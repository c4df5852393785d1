/*
 * Runs the packets of the message table through the decoder and encoder for their direction, using
 * random bodies from fixed seeds so that a failure repeats. One test checks the order of the
 * table, one that random bytes can be decoded and encoded again, and one that an encoded packet
 * survives a further round trip unchanged.
 */
#include <gtest/gtest.h>

#include <random>

#include "net/protocol/table.h"
#include "tests/net/protocol/codec_bytes.h"

namespace {

// Bytes as a broken or hostile peer sends them: anything, mostly small numbers, or mostly the largest.
std::string noise(std::mt19937& random, int most) {
  const int kind = static_cast<int>(random() % 3);
  std::string bytes(random() % (most + 1), '\0');
  for (char& byte : bytes) {
    const bool plain = random() % 4 != 0;
    if (kind == 0 || !plain) byte = static_cast<char>(random());
    if (kind == 1 && plain) byte = static_cast<char>(random() % 4);
    if (kind == 2 && plain) byte = '\xFF';
  }
  return bytes;
}

int decode(const MessageEntry& entry, char* out, const std::string& packet) {
  return entry.sentByClient ? mtStream2PtclInvokeServer(out, packet.data())
                            : mtStream2PtclRespClient(out, packet.data());
}

std::string encode(const MessageEntry& entry, const char* message) {
  char packet[kPacketCapacity];
  const int length = entry.sentByClient ? mtPtclInvoke2StreamClient(packet, message, entry.bytes)
                                        : mtPtclResp2StreamServer(packet, message, entry.bytes);
  return {packet, static_cast<std::size_t>(length)};
}

// Ids must rise strictly within a run of entries of one direction, which rules out duplicates
// there; where the direction changes, the comparison starts afresh.
TEST(EveryMessage, HasOneEntryForEachDirection) {
  const MessageEntry* last = nullptr;
  for (const MessageEntry* entry : allMessages()) {
    if (last && last->sentByClient == entry->sentByClient) {
      EXPECT_LT(last->id, entry->id) << last->name;
    }
    last = entry;
  }
}

TEST(EveryMessage, SurvivesRandomBytes) {
  std::mt19937 random(1);
  for (const MessageEntry* entry : allMessages()) {
    for (int round = 0; round < 60; ++round) {
      const int version = round % 2;
      // The 8 bytes held back are the longer header, that of version 0, so the largest body still
      // fits the capacity.
      const std::string packet = packetOf(entry->id, noise(random, kPacketCapacity - 8), version);
      char message[kPacketCapacity] = {};
      ASSERT_EQ(decode(*entry, message, packet), 1) << entry->name;
      encode(*entry, message);  // whatever came in may go out again
    }
  }
}

TEST(EveryMessage, ReadsBackWhatItWrote) {
  std::mt19937 random(2);
  for (const MessageEntry* entry : allMessages()) {
    for (int round = 0; round < 20; ++round) {
      std::string body(kPacketCapacity / 2, '\0');
      for (char& byte : body) byte = static_cast<char>(random() % 3);
      char message[kPacketCapacity] = {};
      decode(*entry, message, packetOf(entry->id, body, round % 2));
      // The random body may announce more than a record keeps, so the first packet written is the
      // reference, not the body.
      const std::string packet = encode(*entry, message);
      char again[kPacketCapacity] = {};
      decode(*entry, again, packet);
      ASSERT_EQ(encode(*entry, again), packet) << entry->name << " in round " << round;
    }
  }
}

}  // namespace
