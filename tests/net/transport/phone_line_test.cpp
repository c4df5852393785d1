// The slow line that tests and players put before a game server.
#include "tests/peer/phone_line.h"

#include <gtest/gtest.h>
#include <sys/socket.h>

#include <algorithm>
#include <array>
#include <set>
#include <string>

namespace {

// The step in which the tests let time pass, and also the tolerance of their measurements.
constexpr double kFrame = 1 / 60.0;

// A connection with the test at both ends.
class Connection {
 public:
  // The test keeps the first end as the phone and hands the second to the line, which answers with
  // the descriptor that plays the server. The destructor closes phone and server and leaves
  // ends[1] to the line.
  explicit Connection(peer::PhoneLine& line, bool isNew = false) {
    std::array<int, 2> ends{};
    EXPECT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, ends.data()), 0);
    phone = ends[0];
    server = line.lead(ends[1], isNew);
  }
  ~Connection() {
    close(phone);
    close(server);
  }
  // A copy would close the same two descriptors a second time.
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;

  static void say(int end, const std::string& bytes) {
    EXPECT_EQ(send(end, bytes.data(), bytes.size(), 0), static_cast<ssize_t>(bytes.size()));
  }
  // What is there now; "|" for the end.
  static std::string hear(int end) {
    std::array<char, 65536> bytes;
    // With nothing waiting, recv gives -1, which max turns into an empty string; 0 means that the
    // other side has ended.
    const ssize_t count = recv(end, bytes.data(), bytes.size(), MSG_DONTWAIT);
    return count == 0 ? "|"
                      : std::string(bytes.data(), static_cast<std::size_t>(std::max<ssize_t>(count, 0)));
  }

  int phone = -1, server = -1;
};

class PhoneLineTest : public testing::Test {
 protected:
  explicit PhoneLineTest(const peer::Reception& reception = {.roundTrip = 0.3}) : line(reception) {
    line.advance(0);
  }

  // Seconds until all of it has come to that end.
  double until(int end, const std::string& expected) {
    std::string heard;
    // Time is simulated, so nothing really waits. Hearing comes before advancing: what has already
    // arrived counts as 0 seconds. Surplus bytes fail the comparison as well.
    for (double passed = 0; passed < 60; passed += kFrame) {
      heard += Connection::hear(end);
      if (heard.size() >= expected.size()) {
        EXPECT_EQ(heard, expected);
        return passed;
      }
      line.advance(kFrame);
    }
    ADD_FAILURE() << heard.size() << " bytes came instead of " << expected.size();
    return 0;
  }

  peer::PhoneLine line;
};

}  // namespace

TEST_F(PhoneLineTest, EachWayTakesHalfOfTheTimeAndAConnectBothWays) {
  Connection old(line), fresh(line, true);
  for (const int end : {old.phone, old.server, fresh.phone}) Connection::say(end, "Hello!");
  EXPECT_NEAR(until(old.server, "Hello!"), 0.15, kFrame);
  EXPECT_EQ(Connection::hear(old.phone), "Hello!");
  // The count starts anew at 0 here, after about 0.15 s have passed. The new connection thus needs
  // 0.45 s in all: 0.3 for connecting and 0.15 for the bytes.
  EXPECT_NEAR(until(fresh.server, "Hello!"), 0.3, kFrame);
}

TEST_F(PhoneLineTest, AnEndComesAfterAllThatWasUnderWayAndANewConnectionNeedNotWaitForIt) {
  Connection old(line);
  Connection::say(old.phone, "Buy!");
  shutdown(old.phone, SHUT_RDWR);
  Connection fresh(line);
  Connection::say(fresh.phone, "Again!");
  // Called for the time it lets pass; afterwards the older connection must have its bytes and its
  // end, read one after the other.
  until(fresh.server, "Again!");
  EXPECT_EQ(Connection::hear(old.server), "Buy!");
  EXPECT_EQ(Connection::hear(old.server), "|");
}

TEST_F(PhoneLineTest, WhatIsHeldWaitsUntilItIsLetGo) {
  Connection connection(line);
  Connection::say(connection.server, "one ");
  // At 0.1 s "one " is still 0.05 s short of its arrival, so hold catches it under way. After ten
  // more seconds both words are overdue and come within a frame of letting go.
  line.advance(0.1);
  line.hold();
  Connection::say(connection.server, "two");
  line.advance(10);
  EXPECT_EQ(Connection::hear(connection.phone), "");
  line.letGo();
  EXPECT_LE(until(connection.phone, "one two"), kFrame);
}

class PhonesTest : public PhoneLineTest, public testing::WithParamInterface<std::uint32_t> {
 protected:
  PhonesTest() : PhoneLineTest(peer::Reception::ofPhone(0.3, GetParam())) {}
};
// Every TEST_P of PhonesTest runs once per seed.
INSTANTIATE_TEST_SUITE_P(Seeds, PhonesTest, testing::Values(1, 2, 3));

TEST_P(PhonesTest, NothingIsLostOrLeavesItsOrderThoughItComesInPartsAndLate) {
  constexpr int kSeconds = 120;
  Connection connection(line);
  std::string said, atPhone, atServer;
  // Lengths of the said text at which a word ends. If the length heard so far is not among them,
  // the last word came in part.
  std::set<std::size_t> wordEnds{0};
  int cutWords = 0, silentFrames = 0, longestSilence = 0;
  for (int frame = 0; frame < kSeconds * 60; ++frame) {
    // Nothing is said in the last five seconds, so that all that is under way can arrive before
    // the final comparison.
    if (frame < (kSeconds - 5) * 60) {
      // Frame 62 gives "62..": the number exposes lost or swapped words, and the dots vary the
      // length.
      const std::string word = std::to_string(frame) + std::string(frame % 60, '.');
      Connection::say(connection.phone, word);
      Connection::say(connection.server, word);
      said += word;
      wordEnds.insert(said.size());
    }
    line.advance(kFrame);
    atServer += Connection::hear(connection.server);
    const std::string news = Connection::hear(connection.phone);
    atPhone += news;
    cutWords += !wordEnds.contains(atPhone.size());
    silentFrames = news.empty() ? silentFrames + 1 : 0;
    // Silence counts while something said is still owed to the phone, not after all has come.
    if (atPhone.size() < said.size()) longestSilence = std::max(longestSilence, silentFrames);
  }
  EXPECT_EQ(atServer, said);
  EXPECT_EQ(atPhone, said);
  EXPECT_GT(cutWords, 100);
  // Counted in frames: the longest silence must be above 48 and below 210.
  EXPECT_GT(longestSilence, 0.8 * 60);
  EXPECT_LT(longestSilence, 3.5 * 60);
}
