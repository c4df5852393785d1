// Messages per second: a catch, which comes most often, and the hall refresh, the largest.
#include <benchmark/benchmark.h>

#include "net/protocol/codec.h"
#include "net/protocol/desk.h"
#include "net/protocol/hall.h"

namespace {

using Bytes = std::vector<char>;

// Beyond the command and two counts the record stays zero, so the message is the same in each run.
Bytes catchPush() {
  mtPtclFLDesk_All desk{};
  desk.ucCMDId = E_CMD_FL_DESK_FISHING;
  desk.kSIFishing.ucNumKilled = 3;
  desk.kSIFishing.ucRewardsNum = 1;
  return messageOf(0x9019, desk);
}

Bytes hallRefresh() {
  mtPtclHallRefresh_resp hall{.sResult = 1, .ucNumRoom = 10, .ucNumRoomComp = 6};
  hall.kUserInfo.ucNumGun = 5;
  return messageOf(0x8003, hall);
}

void encode(benchmark::State& state, const Bytes& message) {
  char packet[kPacketCapacity];
  int size = 0;
  for (auto _ : state) {
    // The message does not change, so the last size stands for them all.
    size = mtPtclResp2StreamServer(packet, message.data(), static_cast<int>(message.size()));
    benchmark::DoNotOptimize(packet);
  }
  state.SetItemsProcessed(state.iterations());
  state.counters["bytes"] = size;
}

// As the receive thread does it, the zeroed buffer included.
void decode(benchmark::State& state, const Bytes& message) {
  char packet[kPacketCapacity];
  // Packed once ahead of the loop, so that unpacking alone is timed.
  mtPtclResp2StreamServer(packet, message.data(), static_cast<int>(message.size()));
  for (auto _ : state) {
    // Belongs inside the loop: outside, the clearing would not be timed and one record would start
    // on the remains of the last.
    char record[kPacketCapacity] = {};
    mtStream2PtclRespClient(record, packet);
    benchmark::DoNotOptimize(record);
  }
  // Turns the time into messages per second.
  state.SetItemsProcessed(state.iterations());
}

}  // namespace

BENCHMARK_CAPTURE(encode, catch_push, catchPush());
BENCHMARK_CAPTURE(decode, catch_push, catchPush());
BENCHMARK_CAPTURE(encode, hall_refresh, hallRefresh());
BENCHMARK_CAPTURE(decode, hall_refresh, hallRefresh());
