/*
 * Checks downloads against a small local server that gives a prepared answer. A job writes to a
 * .tmp file beside its target, which takes the target's name when the download is complete and
 * otherwise stays to be continued. The callbacks leave their news in the fixture, and settle() has
 * to run before any of it can be read. Later loads in a test build on the files that earlier ones
 * left.
 */
#include <gmock/gmock.h>

#include "engine/http.h"
#include "tests/engine/services/loopback_server.h"
#include "tests/engine/services/services_test.h"

using engine::DownloadFailure;
using Kind = DownloadFailure::Kind;
using ::testing::HasSubstr;
using ::testing::Not;
namespace files = engine::files;

class DownloadTest : public ServicesTest {
 protected:
  // The news is appended to result, not assigned, so a callback that came twice would show.
  engine::Download job(const std::string& address) {
    return {address,
            path,
            "pack",
            [this](const std::string&, int64_t received, int64_t total) { progress = {received, total}; },
            [this](const std::string& id) { result += "done " + id; },
            [this](const std::string&, const DownloadFailure& failed) {
              failure = failed;
              result += "failed";
            }};
  }

  // What came of it: "done pack" or "failed".
  std::string load(const std::string& answer) {
    LoopbackServer server([&](const std::string&) { return answer; });
    result.clear();
    engine::download(owner, job(server.address("/pack.zip")));
    // Nothing may be told from within the call itself; the outcome arrives during settle().
    EXPECT_EQ(result, "");
    settle();
    // Throws when no request has reached the server, so load() suits just those jobs that get as
    // far as asking.
    request = server.requests().at(0);
    return result;
  }

  const std::string path = writable("new/pack.zip");
  std::string request, result;
  std::pair<int64_t, int64_t> progress;
  DownloadFailure failure{};
};

TEST_F(DownloadTest, ADownloadThatWasCutGoesOnWhereItStopped) {
  // The answer promises 10 bytes and delivers 4, which is a broken connection to the receiver. The
  // 4 bytes stay in the .tmp file and the target does not appear.
  EXPECT_EQ(load(httpAnswer("200 OK", "0123", 10)), "failed");
  EXPECT_EQ(failure.kind, Kind::network);
  EXPECT_FALSE(files::exists(path));
  EXPECT_EQ(files::read(path + ".tmp"), "0123");
  EXPECT_THAT(request, Not(HasSubstr("Range:")));

  // The size of the .tmp file becomes the start of the range asked for, and 4-9 is appended to
  // 0-3. The progress counts the bytes kept from before, so it ends at 10 of 10 and not at 6.
  EXPECT_EQ(load(httpAnswer("206 Partial Content", "456789", "Content-Range: bytes 4-9/10\r\n")),
            "done pack");
  EXPECT_THAT(request, HasSubstr("Range: bytes=4-\r\n"));
  EXPECT_EQ(files::read(path), "0123456789");
  EXPECT_FALSE(files::exists(path + ".tmp"));
  EXPECT_EQ(progress, std::make_pair(int64_t{10}, int64_t{10}));
}

TEST_F(DownloadTest, AServerMayAnswerWithTheWholeFileAgain) {
  // Three ways to send everything although a rest was asked for: a plain 200, a 200 without a
  // length that ends with the connection, and a 206 whose range starts at 0.
  for (const std::string& answer : {httpAnswer("200 OK", "new"), std::string("HTTP/1.1 200 OK\r\n\r\nnew"),
                                    httpAnswer("206 Part", "new", "Content-Range: bytes 0-2/3\r\n")}) {
    // Longer than the new content, so writing over it without cutting it first would leave "new
    // and longer".
    ASSERT_TRUE(files::write(path + ".tmp", "old and longer"));
    EXPECT_EQ(load(answer), "done pack");
    EXPECT_EQ(files::read(path), "new");
  }
  // An empty file is a complete download too and replaces the one already there.
  EXPECT_EQ(load(httpAnswer("200 OK", "")), "done pack");
  EXPECT_EQ(files::size(path), 0);
}

TEST_F(DownloadTest, ARefusalIsToldWithItsStatusAndLeavesWhatIsThere) {
  ASSERT_TRUE(files::write(path + ".tmp", "0123"));
  // The page that comes with a refusal must not end up in the .tmp file, or a later attempt would
  // continue from the wrong bytes.
  for (const auto& [status, line] : {std::pair{416, "416 Range Not Satisfiable"}, {404, "404 Not Found"}}) {
    EXPECT_EQ(load(httpAnswer(line, "<html>no</html>")), "failed");
    EXPECT_EQ(failure.kind, Kind::status);
    EXPECT_EQ(failure.status, status);
    EXPECT_EQ(files::read(path + ".tmp"), "0123");
    EXPECT_FALSE(files::exists(path));
  }
}

TEST_F(DownloadTest, AFileThatCannotBeWrittenAndAnAddressThatIsNoneAreFailures) {
  // A file takes the place of the folder, so the target's folder cannot be made.
  ASSERT_TRUE(files::write(writable("new"), "a file where the folder should be"));
  EXPECT_EQ(load(httpAnswer("200 OK", "0123")), "failed");
  EXPECT_EQ(failure.kind, Kind::disk);
  result.clear();
  engine::download(owner, job("nowhere"));
  settle();
  EXPECT_EQ(result, "failed");
  EXPECT_EQ(failure.kind, Kind::network);
}

TEST_F(DownloadTest, NothingIsToldOfACancelledDownloadAndItsSuccessorTakesOver) {
  LoopbackServer server([](const std::string&) { return httpAnswer("200 OK", "0123"); });
  engine::download(owner, job(server.address("/pack.zip")));
  // Both jobs write to the same path. The cancelled one must neither report, which would add to
  // result, nor mix its bytes into those of the second.
  engine::cancelDownloads(owner);
  engine::download(owner, job(server.address("/pack.zip")));
  settle();
  EXPECT_EQ(result, "done pack");
  EXPECT_EQ(files::read(path), "0123");
}
