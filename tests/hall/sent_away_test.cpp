// The server lets the player go on no longer, and hangs up as it says so. He reads why, once, however long that takes him
// and whatever he does meanwhile, and its OK leads to where he can go on.
#include "core/texts.h"
#include "engine/stage.h"
#include "net/protocol/account.h"
#include "net/protocol/races.h"
#include "tests/hall/walk.h"

namespace {

// Plays one refusal per row of a table against a whole game and its server. The test walks to the
// starting place, makes the server refuse one kind of request and hang up, and then takes the way
// that sends this request. The reason must stay on the screen through waiting and a trip to the
// background, without the request being sent again, and its OK must lead to the widget named last
// in the row.
struct Refusal {
  const char* name;
  const char* before;  // the way there, with a friendly server
  const char* way;
  int request;  // that is refused
  int result;
  const char* next;  // what he sees after that
};
// GoogleTest finds this by the type of its argument and uses it to show the parameter by name
// instead of as raw bytes.
void PrintTo(const Refusal& refusal, std::ostream* out) {
  *out << refusal.name;
}

constexpr char kLogin[] = "quick_login", kHall[] = "Image_quick_start";
constexpr char kInRoom[] = "room 2\nexpect Image_menu_click";
constexpr char kAtTable[] = "tap Panel_Btn_Extend\nwait 0.5\ntap EXTEND_NN\nexpect Image_btn_menu";
constexpr char kToMachine[] = "tap Panel_Btn_Extend\nwait 0.5\ntap EXTEND_SC";
constexpr int kAddress = mtGetGameAddr_invoke::kId, kServer = mtConnectGame_invoke::kId,
              kRoom = mtPtclLoginRoom_body::kId, kMachine = kRequestId<mteCmdSCId>;

constexpr Refusal kRefusals[] = {
    {"the hall names no room", "", "room 2", kAddress, FAIL_REPLACE, kLogin},
    {"the room's server is closed", "", "room 2", kServer, FAIL_GAME_CLOSE, kHall},
    {"the room is", "", "room 2", kRoom, FAIL_ROOM_NO_OPEN, kHall},
    {"a room doesn't let him back in", kInRoom, "", kServer, FAIL_BLACK_LIST, kLogin},
    {"a table doesn't", kAtTable, "", kServer, FAIL_REPLACE, kLogin},
    {"a machine is out of order", "", kToMachine, kMachine, FAIL_SYSTEM, "EXTEND_SC"},
};

class SentAway : public Walk, public testing::WithParamInterface<Refusal> {
 protected:
  static std::string dialog() { return drive::shownText("Text_ScrollView"); }

  void refuse(int request, int result) {
    // Both lambdas copy request and result because the handler runs after refuse has returned. The
    // reply is sent first and the connection closed a millisecond later, so that the reason can
    // still arrive.
    game.server->whileWaiting([=, this] {
      game.server->on(request, [=, this](peer::Client& client, const Message&) {
        const auto shortResult = static_cast<std::int16_t>(result);
        if (request == kAddress) client.send(mtGetGameAddr_resp{.sResult = shortResult});
        if (request == kServer) client.send(mtConnectGame_resp{.iResult = result});
        if (request == kRoom) client.send(mtPtclLoginRoom_resp{.sResult = shortResult});
        if (request == kMachine)
          client.sendBytes(peer::packetOf(requestOf(MessageKey(E_CMD_FL_SC_LOGIN).going(MessageKey::kReply),
                                                    mtCmdSCCRLogin{.sResult = shortResult})));
        game.server->after(std::chrono::milliseconds(1), [this] { game.server->closeAll(); });
      });
    });
  }
};

TEST_P(SentAway, ReadsWhyAndGoesOnWhereHeCan) {
  const Refusal& what = GetParam();
  launch();
  play(std::string("expect Image_quick_start\nwait 1\n") + what.before);
  const std::string why = texts::failure(what.result);
  refuse(what.request, what.result);
  // Someone already in a room or at a table sends nothing by himself, so the cut connection makes
  // him come back and meet the refusal.
  if (*what.before) game.server->closeAll();
  play(what.way);
  // A question whether to go on may come before the reason; it is confirmed until the reason
  // itself is shown.
  ASSERT_TRUE(until([&] {
    const bool isAsked = !dialog().empty() && dialog() != why;  // whether he wants to go on
    if (isAsked) stage.tap("tips_confirm");
    return dialog() == why;
  }));
  // Counted once the reason is visible: a later request would mean that the game tries again
  // behind the dialog.
  const int asked = game.server->received(what.request);
  seconds(25);
  engine::stage::enterBackground();
  engine::stage::enterForeground();
  seconds(100);
  EXPECT_EQ(dialog(), why);
  EXPECT_EQ(game.server->received(what.request), asked);
  play(std::string("tap tips_confirm\nexpect ") + what.next + "\nwait 3\nexpect tips_confirm gone");
}

INSTANTIATE_TEST_SUITE_P(All, SentAway, testing::ValuesIn(kRefusals));

}  // namespace
