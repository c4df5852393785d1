/*
 * Sends requests through engine::post to small servers on this machine and checks what goes out
 * and what comes back. The callback does not run inside post: its reply waits until settle() has
 * ended the background work and run what was posted, so the test's own thread collects it. The
 * server lambdas run on threads of their connections, so what they capture is declared before the
 * server, whose destructor joins those threads.
 */
#include "engine/http.h"

#include <gmock/gmock.h>

#include <future>

#include "tests/engine/services/loopback_server.h"
#include "tests/engine/services/services_test.h"
#include "tests/stage/variable.h"

using engine::HttpReply;
using engine::HttpRequest;
using ::testing::ElementsAre;
using ::testing::HasSubstr;

class HttpTest : public ServicesTest {
 protected:
  // Checks that the callback has not run when post returns and has run exactly once after
  // settle(). The callback writes to locals by reference, so it has to run before this returns.
  HttpReply reply(const HttpRequest& request) {
    HttpReply got;
    int count = 0;
    EXPECT_TRUE(engine::post(owner, request, [&](const HttpReply& reply) {
      got = reply;
      ++count;
    }));
    EXPECT_EQ(count, 0);
    settle();
    EXPECT_EQ(count, 1);
    return got;
  }
};

TEST_F(HttpTest, ARequestCarriesItsHeadersInOrderAndAnyBytes) {
  // The length keeps the zero byte: without it the string would end after "a".
  const std::string bytes("a\0b", 3);
  LoopbackServer server([&](const std::string&) { return httpAnswer("200 OK", bytes); });
  HttpRequest request{server.address("/check.jsp?Type=7"), bytes, {{"B", "1"}, {"A", "2"}, {"C", ""}}};
  request.tag = "CHECK";
  const HttpReply got = reply(request);
  EXPECT_TRUE(got.success);
  EXPECT_EQ(got.status, 200);
  EXPECT_EQ(got.body, bytes);
  EXPECT_EQ(got.tag, "CHECK");
  const std::string sent = server.requests().at(0);
  EXPECT_THAT(sent, ::testing::StartsWith("POST /check.jsp?Type=7 HTTP/1.1\r\n"));
  // One unbroken run of headers shows that they are not sorted, and that one without a value still
  // goes out, as "C:".
  EXPECT_THAT(sent, HasSubstr("\r\nB: 1\r\nA: 2\r\nC:\r\n"));
  EXPECT_THAT(sent, ::testing::EndsWith("\r\n\r\n" + bytes));
}

TEST_F(HttpTest, EveryAnswerAndNoneEndInOneClearReply) {
  struct Case {
    const char* what;
    std::string answer;
    int status;
    bool success;
    std::string body;
  };
  // Without a length, the closing of the connection ends the body. Where 8 bytes are promised and
  // 4 come, the reply has status 0 and no body, not the half that arrived.
  const Case cases[] = {
      {"refused by the service", httpAnswer("503 Busy", "later"), 503, false, "later"},
      {"empty", httpAnswer("200 OK", ""), 200, true, ""},
      {"of no length", "HTTP/1.1 200 OK\r\n\r\nall", 200, true, "all"},
      {"redirected", httpAnswer("302 Found", "old", "Location: /new\r\n"), 200, true, "new"},
      {"redirected for ever", httpAnswer("302 Found", "", "Location: /again\r\n"), 0, false, ""},
      {"cut", httpAnswer("200 OK", "half", 8), 0, false, ""},
      {"closed", "", 0, false, ""},
      {"not HTTP", "hello\r\n\r\n", 0, false, ""},
  };
  for (const Case& one : cases) {
    LoopbackServer server([&](const std::string& request) {
      // A redirect to /new gets its final answer here, while /again gets the same redirect each
      // time and so never comes to an end.
      return request.find(" /new ") == std::string::npos ? one.answer : httpAnswer("200 OK", "new");
    });
    const HttpReply got = reply({server.address("/")});
    EXPECT_EQ(got.status, one.status) << one.what;
    EXPECT_EQ(got.success, one.success) << one.what;
    EXPECT_EQ(got.body, one.body) << one.what;
  }
}

TEST_F(HttpTest, AServerThatIsSilentOrNotThereEndsInAReplyWithoutStatus) {
  std::promise<void> over;
  std::string address;
  {
    LoopbackServer server([&](const std::string&) {
      over.get_future().wait();
      return std::string();
    });
    address = server.address("/");
    HttpRequest request{address};
    request.timeout = 0.05;
    EXPECT_EQ(reply(request).status, 0);
    // The handler must be let go before the server's destructor joins its thread, or the test
    // would hang.
    over.set_value();
  }
  // The server has gone, so nobody listens at this port any more.
  EXPECT_EQ(reply({address}).status, 0);
}

TEST_F(HttpTest, OnlyServicesElsewhereAreReachedThroughAProxy) {
  LoopbackServer proxy([](const std::string&) { return httpAnswer("200 OK", "of the proxy"); });
  LoopbackServer service([](const std::string&) { return httpAnswer("200 OK", "its own"); });
  // The no_proxy list names neither address below, so the direct way to this machine does not come
  // from that list.
  const Variable wayOut{"http_proxy", proxy.address("")}, own{"no_proxy", "near.example"};
  EXPECT_EQ(reply({service.address("/")}).body, "its own");
  EXPECT_EQ(reply({"http://far.example/"}).body, "of the proxy");
}

TEST_F(HttpTest, OfAForeignAddressNoRequestIsMade) {
  // No scheme, a foreign scheme, no host and a line break that would start a header of its own are
  // refused at once, with false and without a callback.
  for (const std::string address :
       {"", "service/check", "file:///etc/passwd", "http://", "http://a/\r\nX: 1"})
    EXPECT_FALSE(engine::post(owner, {address}, [](const HttpReply&) { ADD_FAILURE(); })) << address;
  EXPECT_FALSE(engine::post(owner, {"http://a/", "", {{"A", "1\r\nB: 2"}}}, [](const HttpReply&) {}));
}

TEST_F(HttpTest, QueuedRequestsFollowEachOtherAndOneAtOncePassesThem) {
  std::promise<void> passed;
  std::vector<std::string> replies;
  LoopbackServer server([&](const std::string& request) {
    // The first request is held until the one at once arrives. If that one had to queue behind it,
    // neither would end. The order of these two replies is open, but "second" has to be last.
    if (request.find("/first") != std::string::npos) passed.get_future().wait();
    if (request.find("/at-once") != std::string::npos) passed.set_value();
    return httpAnswer("200 OK", "");
  });
  const auto send = [&](const std::string& name, bool atOnce) {
    HttpRequest request{server.address("/" + name)};
    request.tag = name;
    request.atOnce = atOnce;
    engine::post(owner, request, [&](const HttpReply& reply) { replies.push_back(reply.tag); });
  };
  send("first", false);
  send("second", false);
  send("at-once", true);
  settle();
  EXPECT_EQ(replies.back(), "second");
  EXPECT_THAT(server.requests().back(), HasSubstr("/second"));
}

TEST_F(HttpTest, ARequestIsSentEvenWhenNobodyWaitsForItsReply) {
  LoopbackServer server([](const std::string&) { return httpAnswer("200 OK", ""); });
  {
    const engine::Owner shortLived;
    // The owner ends before settle(), so the reply is dropped, yet the server must have seen the
    // request.
    engine::post(shortLived, {server.address("/report")}, [](const HttpReply&) { ADD_FAILURE(); });
  }
  settle();
  EXPECT_EQ(server.requests().size(), 1u);
}
