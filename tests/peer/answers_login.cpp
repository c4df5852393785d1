/*
 * Lets players into the world: answers requests to enrol, log in and reconnect, answers pings, and
 * serves the web requests that come beside them. Both enrolling and logging in first call keep,
 * then ask the accounts, and on success welcome the player before the session key goes out. The
 * handlers hold the world by reference, so it must outlive the server and the web service. The web
 * side finds a player's id by name and tells the game server's port, which is read once, when
 * answerWeb runs.
 */
#include <chrono>
#include <cstdlib>
#include <thread>

#include "core/field_text.h"
#include "net/protocol/account.h"
#include "tests/peer/answers.h"

namespace peer {
namespace {

// A trouble with his record has words of its own.
template <class Reply>
Reply refusal(Result result) {
  Reply reply{.sResult = result};
  // A result without words goes back as it is. One with words gives up its own code, so the client
  // learns the cause from pcNotice alone.
  if (const char* const trouble = troubleOf(result)) {
    reply.sResult = FAIL_SERVER_MAINTENACE;
    putText(reply.pcNotice, trouble);
  }
  return reply;
}

// What waits in the world belongs to the first who comes.
mtPtclRegsiter_resp enroll(World& world, const mtPtclRegsiter_body& request) {
  world.keep();
  // One number serves for both outcomes: an id above zero, or a Result at zero or below. While
  // world.userId is 0, the new account takes over what the world holds; otherwise it begins with
  // empty Belongings.
  const int userId = world.accounts.add(request.pcNickName, std::to_array(request.pcPwd),
                                        world.userId == 0 ? world : Belongings{});
  if (userId <= 0) return refusal<mtPtclRegsiter_resp>(static_cast<Result>(userId));
  world.welcome(userId);
  world.isNew = true;
  mtPtclRegsiter_resp reply{.sResult = OK, .iUserId = userId, .iSessionKey = world.loginKey};
  putText(reply.pcNickName, world.accounts.nameOf(userId));
  return reply;
}

// A game in which he still plays gives him up within a second, unless it stands still. So does this one meanwhile
// if its own player is awaited elsewhere.
Result letIn(World& world, const mtPtclLogin_body& request) {
  constexpr std::chrono::milliseconds kPause{50}, kPatience{5000};
  // Tries 1 to 99 pass true, with waited at 50 to 4950 ms. The 100th, after 99 pauses or about
  // five seconds, passes false. Any result but FAIL_REPLACE ends the loop at once.
  for (auto waited = kPause;; waited += kPause) {
    // Inside the loop, not before it: two games may wait for each other's player, and each has to
    // let go while it waits.
    world.keep();
    const Result result =
        world.accounts.admit(request.iUserId, std::to_array(request.pcPwd), waited < kPatience);
    if (result != FAIL_REPLACE) return result;
    std::this_thread::sleep_for(kPause);
  }
}

mtPtclLogin_resp admit(World& world, const mtPtclLogin_body& request) {
  if (const Result result = letIn(world, request); result != OK) return refusal<mtPtclLogin_resp>(result);
  world.welcome(request.iUserId);
  return {.sResult = OK, .iSessionKey = world.loginKey};
}

// Names come as the player typed them.
std::string quoted(const std::string& text) {
  std::string json = "\"";
  for (const char c : text) {
    if (c == '"' || c == '\\') json += '\\';
    // Bytes of UTF-8 beyond ASCII are negative where char is signed. Without the cast they would
    // be dropped along with the control characters.
    if (static_cast<unsigned char>(c) >= ' ') json += c;
  }
  return json + '"';
}

// To which "Help" leads, in the system's browser.
constexpr const char* kHelpPage = R"(<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>Fishing: help</title>
<style>
  body { max-width: 34em; margin: 2em auto; padding: 0 1em; font: 1.1em/1.5 sans-serif; color: #123; }
  h1, h2 { color: #0b5f8a; }
</style>
<h1>Fishing</h1>
<p>"Play now" leads to the water. Hold the mouse button down on it: your cannon fires there until you let go.
Each shot costs gold, and each fish that you catch brings some. Large fish take more shots and pay more.</p>
<h2>Prize fish</h2>
<p>Every catch fills your prize pool. Prize fish are those worth 20 or more, as the room's book of fish tells. Ten of them
open the draw.</p>
<h2>Out of gold?</h2>
<p>Wait a little, then tap for free gold. There is more for signing in each day and in your letters. The settings take gift
codes: try FISH and CARDS, each once a day.</p>
<h2>Your account</h2>
<p>You begin as a guest. Give yourself a name and a password in your bag, and you can log in by name.</p>
</html>
)";

}  // namespace

void answerLogin(GameServer& server, World& world) {
  server.on(1, [&world](Client& client, const Message& request) {
    client.send(enroll(world, request.as<mtPtclRegsiter_body>()));
  });
  server.on(2, [&world](Client& client, const Message& request) {
    client.send(admit(world, request.as<mtPtclLogin_body>()));
  });
  // A player who was here before comes back over a new connection.
  server.on(28, [&world](Client& client, const Message& request) {
    const auto body = request.as<mtPtclReconnect_body>();
    client.send(mtPtclReconnect_resp{.sResult = world.recognise(body.iUserId, body.iSessionKey),
                                     .iSessionKey = body.iSessionKey});
  });
  server.on(10, [](Client& client, const Message&) { client.send(0x800A); });
  server.on(0x800A, nullptr);  // he has heard a ping
}

void answerWeb(WebService& web, const GameServer& server, World& world) {
  web.on(kAddressPath, [&world, port = server.port()](const std::string& query) {
    const std::string name = parameter(query, "Nickname");
    // A missing or unreadable id becomes 0, and then the name decides. With neither of them the
    // reply still has result 1, with userid 0.
    int userId = std::atoi(parameter(query, "Userid").c_str());
    if (userId == 0 && !name.empty()) {
      userId = world.accounts.find(name);
      if (userId == 0)
        return WebReply{R"({"result": 0, "Nickname": )" + quoted(name) +
                        R"(, "failtext": "There is no player with this name."})"};
    }
    return WebReply{R"({"result": 1, "serverid": 1, "serverip": "127.0.0.1", "serverhost": "127.0.0.1", )"
                    R"("ServerPort": )" +
                    std::to_string(port) + R"(, "userid": )" + std::to_string(userId) + R"(, "Nickname": )" +
                    quoted(name) + R"(, "iosReview": )" + std::to_string(world.iosReview) + "}"};
  });
  web.file("/help", kHelpPage);
  answerPages(web, world);
  web.on(kCheckPath, [&world](const std::string& query) {
    const std::string notices =
        R"(, "notices": [{"title": "Welcome!", "content": "The sea has been waiting for you."},)"
        R"({"title": "Dragon nest", "content": "[255|220|120|255|30|Day and night] the dragons wait in their nest."}])";
    // Type goes through a number, so the JSON stays valid whatever the query holds. The notices
    // bring their own leading comma and can be left out whole.
    return WebReply{R"({"type": )" + std::to_string(std::atoi(parameter(query, "Type").c_str())) +
                    R"(, "result": 0)" + (world.greets ? notices : "") + "}"};
  });
}

}  // namespace peer
