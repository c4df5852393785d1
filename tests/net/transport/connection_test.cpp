// The client's connection against a game server that behaves, misbehaves and goes away.
#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>

#include <chrono>
#include <random>
#include <string>
#include <thread>

#include "net/protocol/account.h"
#include "net/transport/msg_pool.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket.h"
#include "net/transport/socket_thread.h"
#include "tests/peer/game_server.h"
#include "tests/peer/patience.h"
#include "tests/peer/phone_line.h"

namespace {

using namespace std::chrono_literals;

constexpr int kPing = 10;
constexpr int kPong = 0x800A;
constexpr int kLogin = 2;
constexpr int kLoginReply = 0x8002;
constexpr int kPrixInfo = 31;  // a request that is its header alone
constexpr int kNotice = 0x9034;
// What poll and next answer instead of an id; it is negative so that it cannot be taken for one of
// the ids here.
constexpr int kFailure = -1;
// Means an empty queue. A message with the id 0 would look the same to poll.
constexpr int kNothing = 0;

// One server per test, but network is the instance shared by the whole process. What a test leaves
// behind would reach the next one, so TearDown ends the connection, empties the queue and restores
// the patience. Throughout the tests LoginStatus is 1 without a connection, 2 while a login is
// under way and 3 once the connection is adopted.
class ConnectionTest : public testing::Test {
 protected:
  void SetUp() override { server.acceptLogins(); }

  void TearDown() override {
    network.net_error(-1);
    MsgQueue::getInstance().clearAtEndOfGame();
    net::patience = 15s;
  }

  // What the main thread does, as small as it can be.

  template <class Record = peer::Nothing>
  int send(int id, const Record& record = {}, int tag = 0) {
    const auto message = messageOf(id, record);
    return network.put2SendQueue(message.data(), static_cast<int>(message.size()), "", 0, id, tag);
  }

  // The result of the connect is not waited for. Success or failure arrives later as a message,
  // which next picks up.
  void startLogin(int port, int tag = 0) {
    network.connect("127.0.0.1", static_cast<std::uint16_t>(port), tag);
    send(kLogin, mtPtclLogin_body{.iUserId = 1001}, tag);
  }

  // Expects the login reply as the very next message, so anything older still in the queue makes
  // it fail. Many tests rely on that to notice a message too many.
  bool login(int port) {
    startLogin(port);
    return next() == kLoginReply && network.adoptPendingConnection();
  }

  int poll() {
    const HeldMsg msg(MsgQueue::getInstance().get_RecvQue());
    if (msg->kind == MsgKind::none) return kNothing;
    // Status 1 marks a packet from the server; another status on a network message tells of a lost
    // connection.
    return msg->network.status == 1 ? msg->network.message().id() : kFailure;
  }

  // The id of the next message, kFailure for a lost connection.
  int next() {
    int id = kNothing;
    // poll takes the message off the queue, so its id has to be kept at the moment it is seen. If
    // the wait ends without one, kNothing is returned.
    peer::await([&] { return (id = poll()) != kNothing; }, [] {});
    return id;
  }

  // Nothing more has come by the time that a later message has made its way.
  bool isQuiet() {
    // The notice travels on the same connection behind whatever was sent before, so an unexpected
    // message would be read first. The notice itself is used up here.
    server.push(kNotice, mtPtclServerMaintenace_bc{});
    return next() == kNotice;
  }

  peer::GameServer server;
  SocketThread& network = SocketThread::getInstance();
};

int closedPort() {
  // The temporary server is gone at the end of the expression, and its port is then one on which
  // nobody listens.
  return peer::GameServer().port();
}

// Never answers whoever wants to connect: the one place in its queue is taken.
class JammedServer {
 public:
  JammedServer() {
    // The port is left 0, so the system picks a free one, which getsockname reports.
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* where = reinterpret_cast<sockaddr*>(&address);
    EXPECT_EQ(bind(listener_, where, size) | listen(listener_, 0) | getsockname(listener_, where, &size), 0);
    // The guest is never accepted and so keeps its place in the queue for as long as this object
    // lives.
    EXPECT_EQ(connect(guest_, where, size), 0);
    port = ntohs(address.sin_port);
  }
  ~JammedServer() {
    CloseSocket(guest_);
    CloseSocket(listener_);
  }

  int port = 0;

 private:
  int listener_ = socket(AF_INET, SOCK_STREAM, 0);
  int guest_ = socket(AF_INET, SOCK_STREAM, 0);
};

}  // namespace

TEST_F(ConnectionTest, LoginSkipsAPingAndIsAdopted) {
  server.on(kLogin, [](peer::Client& client, const Message&) {
    // The ping must not show up in the queue: the message that next returns is the reply, although
    // the ping was sent first.
    client.send(kPing);
    client.send(kLoginReply, mtPtclLogin_resp{});
  });
  startLogin(server.port());
  ASSERT_EQ(next(), kLoginReply);
  // Until it is adopted the new connection is kept in ServerSocketTmp. Adopting moves it to
  // ServerSocket, and a second attempt finds nothing left to adopt.
  EXPECT_EQ(ServerSocket, 0);
  EXPECT_GT(ServerSocketTmp, 0);
  EXPECT_EQ(server.last<mtPtclLogin_body>(kLogin).iUserId, 1001);

  ASSERT_TRUE(network.adoptPendingConnection());
  EXPECT_GT(ServerSocket, 0);
  EXPECT_EQ(ServerSocketTmp, 0);
  EXPECT_EQ(LoginStatus, 3);
  EXPECT_FALSE(network.adoptPendingConnection());
}

TEST_F(ConnectionTest, PingsAreAnsweredWithoutTheMainThread) {
  ASSERT_TRUE(login(server.port()));
  server.push(kPing);
  EXPECT_TRUE(server.waitFor(kPong));
  EXPECT_TRUE(isQuiet());

  // Now the other direction: the client's own ping is answered, and the pong shows in this flag
  // instead of in the queue.
  net::pongArrived = false;
  server.on(kPing, [](peer::Client& client, const Message&) { client.send(kPong); });
  send(kPing);
  ASSERT_TRUE(server.waitFor(kPing));
  EXPECT_TRUE(isQuiet());
  EXPECT_TRUE(net::pongArrived);
}

TEST_F(ConnectionTest, WhoeverDoesNothingStaysConnected) {
  // Ties two constants together: the server's pause between pings must fit twice into the time the
  // client waits, or one late ping would end a healthy connection.
  EXPECT_LE(2 * peer::GameServer::kPingPause, net::patience.load()) << "one ping may come late";
  server.keepInTouch(1ms);
  ASSERT_TRUE(login(server.port()));
  // Three pongs show that the pings go on being answered while the main thread sends nothing.
  EXPECT_TRUE(server.waitFor(kPong, 3));
  EXPECT_TRUE(isQuiet());
}

TEST_F(ConnectionTest, FailedConnectIsToldOnceAndTheNextOneWorks) {
  for (const char* host : {"127.0.0.1", "1.2.3.999", ""}) {
    network.connect(host, static_cast<std::uint16_t>(closedPort()), 0);
    EXPECT_EQ(next(), kFailure) << host;
    EXPECT_EQ(LoginStatus, 1);
    // No connection exists at this point. If this login were kept, the next server would receive
    // it too, and the count at the end would exceed the three logins of the three rounds.
    send(kLogin, mtPtclLogin_body{});  // comes too late for the connection it was meant for
    EXPECT_TRUE(login(server.port())) << host;
    network.disconnect(-1);
    // Without this wait the next connect could meet the old connection still being taken down.
    ASSERT_TRUE(network.waitForDisconnect(peer::kLongestWait));
  }
  EXPECT_EQ(server.received(kLogin), 3);
}

TEST_F(ConnectionTest, LoginWorksAfterARefusalThatClosesTheConnection) {
  server.on(kLogin, [](peer::Client& client, const Message&) {
    client.send(kLoginReply, mtPtclLogin_resp{.sResult = FAIL_PWD});
    client.close();
  });
  startLogin(server.port());
  ASSERT_EQ(next(), kLoginReply);
  // The reply is read before the loss, and the connection can be adopted even though the server
  // has closed its end. The loss is told afterwards.
  EXPECT_TRUE(network.adoptPendingConnection());
  EXPECT_EQ(next(), kFailure);

  server.on(kLogin, [](peer::Client& client, const Message&) {
    // Set here and not earlier, so that connecting and logging in still had the long patience and
    // the short one applies to the wait for adoption.
    net::patience = 1ms;  // the main thread is busy for longer than the connection is kept for it
    client.send(kLoginReply, mtPtclLogin_resp{.sResult = OK});
  });
  startLogin(server.port());
  ASSERT_EQ(next(), kLoginReply);
  ASSERT_EQ(next(), kFailure);
  EXPECT_FALSE(network.adoptPendingConnection());
  EXPECT_EQ(LoginStatus, 1);

  net::patience = 15s;
  server.acceptLogins();
  EXPECT_TRUE(login(server.port()));
}

TEST_F(ConnectionTest, SilentServerIsAFailure) {
  server.on(kLogin, nullptr);
  net::patience = 20ms;
  startLogin(server.port());
  EXPECT_EQ(next(), kFailure);
}

TEST_F(ConnectionTest, PacketsOfEveryLengthAndInAnyPieces) {
  // The first two bytes are the length with themselves included, low byte first: 0x1000 = 4096.
  // Then come the version 1 and the id 0x9034, which is kNotice.
  std::string largest(4096, '\0');
  largest.replace(0, 5, std::string("\x00\x10\x01\x34\x90", 5));  // a maintenance notice with much behind it
  const struct {
    std::string bytes;
    int expected;
  } cases[] = {
      {largest, kNotice},
      {std::string("\x00\x00", 2), kFailure},
      {std::string("\x01\x10", 2), kFailure},           // 4097
      {std::string("\x05\x00\x01\x34", 4), kFailure},   // cut
      {std::string("\x02\x00", 2) + largest, kNotice},  // two bytes that say nothing
  };
  for (const auto& [bytes, expected] : cases) {
    ASSERT_TRUE(login(server.port()));
    // Sent in pieces of 100 bytes, so the largest packet arrives in 41 pieces and has to be put
    // together again.
    for (std::size_t at = 0; at < bytes.size(); at += 100) server.pushBytes(bytes.substr(at, 100));
    // Four bytes is the size of the cut case alone. It announces five bytes, and the fifth never
    // comes because the server closes.
    if (bytes.size() == 4) server.closeAll();
    int seen = next();
    if (seen == 0) seen = next();
    EXPECT_EQ(seen, expected) << bytes.size();
    network.net_error(-1);
  }
}

// The main thread has stopped reading, as in a long frame.
TEST_F(ConnectionTest, NothingIsLostWhileManyMessagesAreUnread) {
  // Three times as many messages as the pool has slots, so they cannot all be held there.
  constexpr int kUnread = 3 * MsgPool::kSlots;
  ASSERT_TRUE(login(server.port()));
  for (int i = 0; i < kUnread; ++i) server.push(kNotice, mtPtclServerMaintenace_bc{});
  server.push(kPing);
  // The ping was sent behind all the notices, so its pong proves that they have been taken off the
  // line although none was read here.
  ASSERT_TRUE(server.waitFor(kPong));
  send(kPrixInfo);
  EXPECT_TRUE(server.waitFor(kPrixInfo));
  network.disconnect(-1);
  EXPECT_TRUE(network.waitForDisconnect(peer::kLongestWait));
  EXPECT_EQ(ServerSocket, 0);
  for (int i = 0; i < kUnread; ++i) ASSERT_EQ(next(), kNotice) << i;
  // A wanted disconnect drops no message that has arrived and adds none of its own.
  EXPECT_EQ(poll(), kNothing);
}

TEST_F(ConnectionTest, WhoeverLeavesThousandsUnreadHasLostTheConnection) {
  constexpr int kTooMany = 5000;
  ASSERT_TRUE(login(server.port()));
  // Pushes until the client gives up. The upper limit of 500,000 just keeps the loop from running
  // forever.
  for (int i = 0; i < 100 * kTooMany && ServerSocket > 0; ++i)
    server.push(kNotice, mtPtclServerMaintenace_bc{});
  int read = 0;
  int last = next();
  for (; last == kNotice; last = next()) ++read;
  EXPECT_EQ(last, kFailure);
  // More than 1000 but fewer than 5000 notices are kept, and the failure comes behind them.
  EXPECT_GT(read, 1000);
  EXPECT_LT(read, kTooMany);

  server.on(kLogin, nullptr);  // and so has a server that leaves thousands of requests waiting
  startLogin(server.port());
  // Requests wait until the login is adopted, which cannot happen with a silent server, so the
  // queue fills up. The loop stops as soon as LoginStatus leaves 2.
  for (int i = 0; i < kTooMany && LoginStatus == 2; ++i) send(kPrixInfo);
  EXPECT_EQ(next(), kFailure);
  server.acceptLogins();
  EXPECT_TRUE(login(server.port()));
}

TEST_F(ConnectionTest, DisconnectKeepsWhatIsMeantForTheNextServer) {
  peer::GameServer room;
  room.acceptLogins();
  startLogin(server.port());
  ASSERT_EQ(next(), kLoginReply);  // not adopted: the send thread waits, and the queue grows
  send(kPrixInfo, {}, 7);
  // The tag 7 marks the request before this call as well as the connect and the login after it.
  // The request must vanish, while the later two go through with the same tag. So of two such
  // requests the room sees one and the first server none.
  network.disconnect(7);
  startLogin(room.port(), 7);
  EXPECT_EQ(next(), kLoginReply);
  EXPECT_TRUE(network.adoptPendingConnection());
  send(kPrixInfo);
  EXPECT_TRUE(room.waitFor(kPrixInfo));
  EXPECT_EQ(room.received(kPrixInfo), 1);
  EXPECT_EQ(server.received(kPrixInfo), 0);
}

TEST_F(ConnectionTest, DisconnectEndsALoginThatHangs) {
  server.on(kLogin, nullptr);
  startLogin(server.port());
  // Waits until the login is really on its way, so that the disconnect meets a thread waiting for
  // the reply.
  ASSERT_TRUE(server.waitFor(kLogin));
  network.disconnect(-1);
  ASSERT_TRUE(network.waitForDisconnect(peer::kLongestWait));
  server.acceptLogins();
  EXPECT_TRUE(login(server.port()));
}

TEST_F(ConnectionTest, TheNewestConnectWins) {
  const peer::GameServer silent;
  const JammedServer jammed;
  const int closed = closedPort();
  // Each round tries three first servers: a silent one, a refusing one and, in two of twenty
  // rounds, a jammed one. Those two rounds are an even and an odd one, such as 20 and 21, so the
  // jammed server is met both with and without the disconnect in between.
  for (int round = 0; round < 100; ++round)
    for (const int port : {int{silent.port()}, closed, round % 20 < 2 ? jammed.port : closed}) {
      startLogin(port);
      if (round % 2) network.disconnect(0);
      startLogin(server.port());
      ASSERT_EQ(LoginStatus, 2) << "the end of the first one counts for the second";
      int reply = next();
      while (reply == kFailure) reply = next();  // of the first one, when it was over already
      ASSERT_EQ(reply, kLoginReply) << round << ", port " << port;
      ASSERT_TRUE(network.adoptPendingConnection());
      network.net_error(-1);
    }
}

// A test may make the line slow in mid-play.
TEST_F(ConnectionTest, APhonesLineTakesOverAConnectionWithoutALoss) {
  constexpr int kRounds = 50;
  for (int round = 0; round < kRounds; ++round) {
    // Declared before the server, so the line outlives it when both are destroyed.
    peer::PhoneLine line;
    peer::GameServer far;
    far.acceptLogins();
    ASSERT_TRUE(login(far.port()));
    send(kPrixInfo);
    far.push(kNotice, mtPtclServerMaintenace_bc{});
    far.putBehind(line);
    send(kPrixInfo);
    // One request was sent before the line took over and one after it; both must arrive.
    ASSERT_TRUE(far.waitFor(kPrixInfo, 2));
    ASSERT_EQ(next(), kNotice);
    line.hold();
    far.push(kNotice, mtPtclServerMaintenace_bc{});
    far.closeAll();
    // Notice and closing are both stuck in the line, so the client sees neither yet. Once let go,
    // they must come in the order in which they were sent.
    EXPECT_EQ(poll(), kNothing);
    line.letGo();
    ASSERT_EQ(next(), kNotice);
    ASSERT_EQ(next(), kFailure);
  }
}

// What becomes of a connect that the main thread has given up is nobody's business any more.
TEST_F(ConnectionTest, AConnectGivenUpFailsSilently) {
  const int closed = closedPort();
  for (int round = 0; round < 200; ++round) {
    startLogin(closed);
    network.net_error(-1);
    // Removes what has already been told. A failure of the given-up connect that arrives later
    // would be the first message login reads and make it fail. The many rounds are there to meet
    // different moments.
    MsgQueue::getInstance().clear();
    ASSERT_TRUE(login(server.port())) << round;
    network.net_error(-1);
  }
}

// Without a connection the call is answered by a failure message, unlike the disconnect of a live
// connection, which is silent.
TEST_F(ConnectionTest, DisconnectWithoutConnectionIsAFailure) {
  network.disconnect(-1);
  EXPECT_TRUE(network.waitForDisconnect(peer::kLongestWait));
  EXPECT_EQ(poll(), kFailure);
}

TEST_F(ConnectionTest, TooLongEntriesAreRefused) {
  const std::string data(4097, 'x');
  // Both calls refuse by returning -1 directly.
  EXPECT_EQ(network.put2SendQueue(data.data(), 4097, "", 0, kPrixInfo, 0), -1);
  EXPECT_EQ(network.connect(std::string(128, 'x'), 1, 0), -1);
}

// Reading and writing fail at the same moment, with packets waiting:
// one message, and nothing old on the new connection.
TEST_F(ConnectionTest, LossWithPacketsWaitingIsToldOnce) {
  for (int round = 0; round < 50; ++round) {
    ASSERT_TRUE(login(server.port()));
    server.closeAll();
    for (int i = 0; i < 30 && ServerSocket > 0; ++i) send(kPrixInfo);
    while (ServerSocket > 0) std::this_thread::yield();
    // The loop above watches ServerSocket alone, so LoginStatus must already be 1 when the socket
    // is seen gone.
    ASSERT_EQ(LoginStatus, 1) << "whoever sees the loss can connect at once";
    ASSERT_EQ(next(), kFailure);
    // The count before the new login must still hold after it. A request left over from the lost
    // connection and sent on the new one would raise it.
    const int before = server.received(kPrixInfo);
    ASSERT_TRUE(login(server.port()));
    ASSERT_TRUE(isQuiet());
    ASSERT_EQ(server.received(kPrixInfo), before);
    network.net_error(-1);
  }
}

TEST_F(ConnectionTest, RecoversFromAHundredLossesAmongAHundredThousandMessages) {
  constexpr int kReplies = 50'000;  // and as many requests
  constexpr int kLosses = 100;
  std::minstd_rand random(1);
  // A loss comes after 1 to 500 answers, so the hundred losses need 50,000 answers at most. The
  // seed is fixed, so the draws repeat from run to run.
  std::uniform_int_distribution untilLoss(1, kReplies / kLosses);
  int left = untilLoss(random);
  int losses = 0;
  peer::GameServer flaky;
  const auto replyOrBreakOff = [&](const std::string& reply) {
    // The handler outlives this call, so it takes its own copy of the reply, while the counters
    // are shared by both handlers. After the last loss it just answers.
    return [&, reply](peer::Client& client, const Message&) {
      if (losses == kLosses || --left > 0) return client.sendBytes(reply);
      ++losses;
      left = untilLoss(random);
      // The remainder is smaller than the packet, so the piece is never a whole reply and may be
      // empty. The client cannot count it as an answer.
      client.sendBytes(reply.substr(0, left % reply.size()));  // anywhere in a packet
      client.close();
    };
  };
  flaky.on(kLogin, replyOrBreakOff(peer::packetOf(kLoginReply, mtPtclLogin_resp{.sResult = OK})));
  flaky.on(kPrixInfo,
           replyOrBreakOff(peer::packetOf(kNotice, mtPtclServerMaintenace_bc{.pcNotice = "soon"})));

  int replies = 0;
  int failures = 0;
  while (replies < kReplies || failures < kLosses) {
    constexpr int kAtOnce = 20;
    // A break during the login ends here and counts as one failure. Later breaks are counted in
    // the reading loop below.
    if (LoginStatus != 3 && !login(flaky.port())) {
      ++failures;
      continue;
    }
    for (int i = 0; i < kAtOnce; ++i) send(kPrixInfo);
    for (int i = 0; i < kAtOnce; ++i) {
      const int id = next();
      ASSERT_NE(id, kNothing);
      if (id == kFailure) {
        ++failures;
        // The rest of the twenty requests will not be answered any more; the next pass logs in
        // again.
        break;
      }
      ++replies;
    }
  }
  // Equality matters: a loss told twice or not at all would change the number.
  EXPECT_EQ(failures, kLosses);
}
