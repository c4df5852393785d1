// A card table that has no seat for the player: he reads why, and comes back to the hall.
#include "core/texts.h"
#include "net/protocol/arcade.h"
#include "net/protocol/holdem.h"
#include "tests/games/cards/table_walk.h"

// Both tables take the same path with their own messages: the refusal arrives, its text stays on
// the screen, and the button under it leads back to the list of games.
TEST_F(TableWalk, WhoIsNotLetInReadsWhyAsksForNothingMoreAndIsBackInTheHall) {
  const auto login = keyOf<mtDzCRLogin>().going(MessageKey::kReply);
  const struct {
    std::string door;
    int request;
    std::string refusal, why, back;
  } tables[] = {
      {"EXTEND_NN", mtPtclNNEnter_invoke::kId, peer::packetOf(messageOf(mtPtclNNEnter_resp{FAIL_ROOM_FULL})),
       "Text_ScrollView = The table is full. Please come back later.", "tips_confirm"},
      {"EXTEND_DZPK", kRequestId<mteCmdDzId>,
       peer::packetOf(requestOf(login, mtDzCRLogin{.sResult = FAIL_NO_SEAT})),
       "Text_info = " + texts::get("E_RESULT_FAIL_94"), "DZ_SystemError"},
  };
  play("tap Panel_Btn_Extend");
  for (const auto& table : tables) {
    // The server closes the connection right after the refusal, which would otherwise be a reason
    // to connect again and ask once more.
    game.server->on(table.request, [&](peer::Client& client, const Message&) {
      client.sendBytes(table.refusal);
      client.close();
    });
    play("wait 0.5\ntap " + table.door + "\nexpect " + table.why + "\nwait 1");
    // The count is taken once the text is shown; eight more seconds must not add a single request.
    const auto asked = game.server->received();
    play("wait 8\nexpect " + table.why);
    EXPECT_EQ(game.server->received(), asked) << table.door;
    play("tap " + table.back + "\nexpect " + table.door);
  }
}
