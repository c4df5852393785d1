// The pool of messages and the queue towards the main thread.
#include "net/transport/msg_queue.h"

#include <gtest/gtest.h>

#include <cstring>
#include <set>
#include <vector>

#include "net/protocol/stream.h"
#include "net/transport/msg_pool.h"
#include "net/transport/net_state.h"

namespace {

constexpr int kFishingRoom = 3;

class MsgQueueTest : public testing::Test {
 protected:
  // The pool, the queue and the two net variables outlive a test, so what one test leaves there
  // would reach the next. clearAtEndOfGame is needed here, since clear spares payments and host
  // events.
  void TearDown() override {
    net::inBackground = false;
    net::currentScene = 0;
    queue.clearAtEndOfGame();
    for (const int index : held) pool.pushMsg(index);
  }

  // Puts the header at the front of the packet, where drain reads it back. The tests use a status
  // of -1 with id 0 for a network failure.
  void queueMessage(int id, char deskCommand = 0, int status = 1) {
    FishMsg msg{MsgKind::network};
    msg.network.status = status;
    mtPtclHeader header{};
    header.lPtclId = static_cast<std::uint16_t>(id);
    std::memcpy(msg.network.packet, &header, sizeof header);
    msg.network.packet[16] = deskCommand;
    queue.put_RecvQue(msg);
  }

  // Noting each slot in held lets TearDown give it back; otherwise later tests would find a
  // smaller pool.
  void takeAllSlots() {
    for (int index = pool.popMsg(); index != -1; index = pool.popMsg()) held.push_back(index);
  }

  // Drains the queue as the main thread does: message ids, charge ids of payments, negative host events.
  std::vector<int> drain() {
    std::vector<int> seen;
    for (int index = queue.get_RecvQue(); index != -1; index = queue.get_RecvQue()) {
      const HeldMsg msg(index);
      mtPtclHeader header;
      std::memcpy(&header, msg->network.packet, sizeof header);
      if (msg->kind == MsgKind::network) seen.push_back(header.lPtclId);
      if (msg->kind == MsgKind::payment) seen.push_back(msg->payment.chargeId);
      // The minus keeps host events apart from message and charge ids: accountBound shows up as
      // -2.
      if (msg->kind == MsgKind::host) seen.push_back(-static_cast<int>(msg->event));
    }
    return seen;
  }

  MsgPool& pool = MsgPool::getInstance();
  MsgQueue& queue = MsgQueue::getInstance();
  std::vector<int> held;
};

PaymentResult paid(int chargeId) {
  return {.result = 1, .chargeId = chargeId};
}

using Seen = std::vector<int>;

}  // namespace

TEST_F(MsgQueueTest, PoolLendsEachSlotOnceAndClean) {
  takeAllSlots();
  EXPECT_EQ(std::set<int>(held.begin(), held.end()).size(), 100u);
  EXPECT_EQ(pool.popMsg(), -1);

  pool.getMsgByIndex(7).payment = paid(5);
  // Slot 7 goes back with a charge still in it, to show that it is lent out empty again. Had -1 or
  // 100 been taken in, the last popMsg below would not give -1.
  for (const int index : {7, 3, -1, 100}) pool.pushMsg(index);
  EXPECT_EQ(pool.popMsg(), 7) << "the slot returned first is lent first";
  EXPECT_EQ(pool.getMsgByIndex(7).payment.chargeId, 0);
  EXPECT_EQ(pool.popMsg(), 3);
  EXPECT_EQ(pool.popMsg(), -1) << "indices that are none were not taken in";
}

TEST_F(MsgQueueTest, NothingIsLostOrOvertakenWithoutAFreeSlot) {
  Seen expected;
  // Twice as many messages as slots, so at least half must wait without one. The rising ids reveal
  // a loss as well as a wrong order.
  for (int id = 0x8000; id < 0x8000 + 2 * MsgPool::kSlots; ++id) {
    queueMessage(id);
    expected.push_back(id);
  }
  queue.putPayment(paid(41));
  const HeldMsg first(queue.get_RecvQue());  // a slot is free again, but others came before
  queueMessage(0, 0, -1);
  expected.insert(expected.end(), {41, 0});
  // The message with id 0x8000 was already fetched into first, so drain begins at 0x8001.
  expected.erase(expected.begin());
  EXPECT_EQ(drain(), expected);
}

TEST_F(MsgQueueTest, PaymentsAndHostEventsSurviveAFullPoolAndClearing) {
  for (int i = 0; i < 2 * MsgPool::kSlots; ++i) queueMessage(0x8003);
  queue.putPayment(paid(41));
  queue.putHostEvent(HostEvent::accountBound);
  queue.clear();
  queue.putPayment(paid(42));
  queue.clear();
  EXPECT_EQ(drain(), (Seen{41, -2, 42}));

  takeAllSlots();
  queue.putPayment(paid(43));
  // The test holds all slots, so payment 43 has to wait; it comes out once a single slot is back.
  EXPECT_EQ(drain(), Seen{}) << "no slot yet";
  pool.pushMsg(held.back());
  held.pop_back();
  EXPECT_EQ(drain(), Seen{43});

  queue.putPayment(paid(44));
  queue.clearAtEndOfGame();
  EXPECT_EQ(drain(), Seen{});
}

TEST_F(MsgQueueTest, FishingRoomInTheBackgroundKeepsOnlyChargesAndTheLottery) {
  // The same six entries are queued twice, first for scene 0 and then for the fishing room.
  const auto queueAll = [this] {
    queueMessage(0x8014);
    queueMessage(0x8019, 5);
    queueMessage(0x9014);
    queueMessage(0, 0, -1);  // a network failure
    queueMessage(0x8019, 12);
    queue.putPayment(paid(41));
  };
  net::inBackground = true;
  queueAll();
  EXPECT_EQ(drain(), (Seen{0x8014, 0x8019, 0x9014, 0, 0x8019, 41})) << "another scene misses nothing";
  net::currentScene = kFishingRoom;
  queueAll();
  // Gone are the 0x8019 with desk command 5 and the network failure; the 0x8019 with command 12
  // stays.
  EXPECT_EQ(drain(), (Seen{0x8014, 0x9014, 0x8019, 41}));
}

TEST_F(MsgQueueTest, ClearingNetworkMessagesSparesCharges) {
  queueMessage(0x8003);
  queue.putPayment(paid(41));
  queueMessage(0x8014);
  queueMessage(0x9014);
  // 0x8014 and 0x9014 are of the network kind too and yet stay; of the three network messages just
  // 0x8003 goes.
  queue.clearMsgByType(MsgKind::network);
  EXPECT_EQ(drain(), (Seen{41, 0x8014, 0x9014}));
}
