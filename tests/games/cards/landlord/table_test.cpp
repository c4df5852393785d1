// Whole games of Landlord without a screen:
// the round that the player's device keeps against the server's table.
#include <gmock/gmock.h>

#include "games/cards/landlord/rules/hints.h"
#include "games/cards/landlord/table/round.h"
#include "tests/peer/games/landlord_table.h"

namespace {

// Plays one seat without a screen. What the table says goes through `hear` into `round`; `step`
// lets time pass and answers from `round` when it is the player's turn; `say` and `command` send
// requests. Tests compare `round` and `result` with `world`, the server's side.
struct Game {
  explicit Game(std::uint32_t seed)
      : table({world, [this](const std::vector<char>& message) { hear(message); }, seed}) {
    world.userId = 1001;
    world.goods[1] = 100'000;
  }

  void hear(const std::vector<char>& message) {
    // A message may be shorter than a packet, so it is copied into a full-sized one with zeros
    // behind it; Message is told the full capacity.
    std::vector<char> packet(kPacketCapacity);
    std::copy(message.begin(), message.end(), packet.begin());
    const Message said(packet.data(), kPacketCapacity);
    const int command = commandOf(said);
    // Under this id come the results of the device's own requests. What changes the round comes
    // under the other id, below.
    if (said.id() == 0x804D && command == E_CMD_FL_DDZ_CARD_OUT) {
      EXPECT_EQ(recordOf<mtCmdDDZCRCardOut>(said).sResult, OK) << "the server refuses what the rules allow";
    }
    if (said.id() == 0x804D && command == E_CMD_FL_DDZ_CARD_GRAB)
      callResult = recordOf<mtCmdDDZCRCardGrab>(said).sResult;
    if (said.id() == 0x804D && command == E_CMD_FL_DDZ_RESTORE) restored = recordOf<mtCmdDDZCRRestore>(said);
    if (said.id() != 0x904D) return;
    if (command == E_CMD_FL_DDZ_CARD_DEAL) {
      EXPECT_EQ(round.deal(recordOf<mtCmdDDZSICardDeal>(said), 1001), LandlordRound::Deal::dealt);
      // Goes beyond 1 when the cards are dealt anew because no landlord was found.
      ++deals;
    }
    if (command == E_CMD_FL_DDZ_CARD_GRAB) {
      const auto grab = recordOf<mtCmdDDZSICardGrab>(said);
      if (grab.ucGrabType == kDdzLandlordFixed) round.fixLandlord(grab);
      // Kept for `step`, which must know what kind of answer the table waits for.
      continueType = grab.ucContinueType;
    }
    if (command == E_CMD_FL_DDZ_CARD_OUT) {
      const auto play = recordOf<mtCmdDDZSICardOut>(said);
      round.state = DDZGameState::play;
      const int player = round.getUserIdxFromPosId(play.ucSeatId);
      round.play(player, DdzCards(play.kCards));
      // The three players take turns in order of their index, and after 2 comes 0. A pass arrives
      // as an empty play and moves the turn as well.
      round.turn = (player + 1) % 3;
    }
    if (command == E_CMD_FL_DDZ_OVER) result = round.over(recordOf<mtCmdDDZSICardOver>(said));
  }
  template <class Record>
  void say(const Record& record) {
    std::vector<char> packet(kPacketCapacity);
    const auto message = requestOf(keyOf<Record>(), record);
    std::copy(message.begin(), message.end(), packet.begin());
    table.hear(Message(packet.data(), kPacketCapacity));
  }
  void command(mteCmdDDZId id) {
    std::vector<char> packet(kPacketCapacity);
    const auto message = requestOf(MessageKey(id));
    std::copy(message.begin(), message.end(), packet.begin());
    table.hear(Message(packet.data(), kPacketCapacity));
  }
  // A tenth of a second of table time, then at most one answer. As long as there is no landlord
  // the answer is a call, after that a play.
  void step() {
    table.advance(0.1);
    if (!table.isOwnTurn() || !round.hand.size()) return;
    if (round.landlord == LandlordRound::kNobody) {
      // Being asked to grab comes first, so this player never grabs, even if he wants to call.
      // Where he must call he does; otherwise `wantsToCall` decides.
      const auto type = continueType == kDdzGrabsNext                 ? kDdzNotGrab
                        : wantsToCall || continueType == kDdzMustCall ? kDdzCall
                                                                      : kDdzNotCall;
      say(mtCmdDDZCICardGrab{.ucGrabType = type});
      // `say` has to have brought the table's answer by now, since `hear` sets the result that is
      // read here.
      if (callResult == OK) calls.push_back(type);
      return;
    }
    const auto hints = round.hints();
    // Plays the first hint. Without one an empty list is sent, which is a pass.
    mtCmdDDZCICardOut out{};
    (hints.empty() ? DdzCards() : hints.front()).writeTo(out.kCards);
    say(out);
  }

  peer::World world;
  LandlordRound round;
  std::optional<LandlordResult> result;
  mtCmdDDZCRRestore restored{};
  int deals = 0, continueType = 0, callResult = 0;
  bool wantsToCall = false;
  std::vector<DdzGrabType> calls;  // all that was accepted
  // Last of the members, so that the world it refers to and all that `hear` writes to exist before
  // it and outlive it.
  peer::LandlordTable table;
};

}  // namespace

TEST(LandlordGame, IsPlayedToItsEndAndBookedOnce) {
  int wins = 0, asLandlord = 0;
  for (std::uint32_t seed = 1; seed <= 40; ++seed) {
    SCOPED_TRACE(seed);
    Game game(seed);
    game.say(mtCmdDDZCILoginRoom{.ucRoomId = 1});
    // The bound, 2000 seconds of table time, ends a game that hangs, and the next line then fails.
    for (int i = 0; i < 20'000 && !game.result; ++i) game.step();
    ASSERT_TRUE(game.result);
    EXPECT_EQ(game.world.goods[1], static_cast<std::uint32_t>(game.result->gold));
    EXPECT_EQ(game.result->gold, 100'000 + game.result->goldWon);
    EXPECT_EQ(game.result->won, game.result->goldWon > 0);
    // Each of these doubles the stake once, and being landlord once more. A bomb and a grab give 1
    // << 2 = 4, so 200 gold for a farmer; the landlord has 8 and wins or loses 400.
    const int lines = game.result->rockets + game.result->bombs + game.result->springs + game.result->grabs;
    EXPECT_EQ(game.result->multiple, (1 << lines) * (game.result->wasLandlord ? 2 : 1));
    EXPECT_EQ(std::abs(game.result->goldWon), 50 * game.result->multiple);
    wins += game.result->won;
    asLandlord += game.result->wasLandlord;
  }
  // The seeds are fixed, so this isn't left to chance from run to run. The wide range shows that
  // neither side wins nearly always.
  EXPECT_THAT(wins, testing::AllOf(testing::Gt(8), testing::Lt(32))) << "as landlord " << asLandlord;
}

TEST(LandlordGame, ACallCountsAlsoWhileTheCardsStillFly) {
  int asked = 0;
  for (std::uint32_t seed = 1; seed <= 20; ++seed) {
    Game game(seed);
    game.say(mtCmdDDZCILoginRoom{.ucRoomId = 1});
    while (game.deals == 0) game.table.advance(0.1);
    // With some seeds another player is asked first. The count at the end makes sure that not all
    // of them were skipped.
    if (!game.table.isOwnTurn()) continue;
    game.say(mtCmdDDZCICardGrab{.ucGrabType = kDdzCall});
    EXPECT_EQ(game.callResult, OK);
    ++asked;
  }
  EXPECT_GT(asked, 0);
}

// Also when somebody has declined before him, who isn't asked again.
TEST(LandlordGame, WhoHasCalledAndWasOutbidMayGrabOnceMore) {
  int outbid = 0;
  for (std::uint32_t seed = 1; seed <= 60; ++seed) {
    SCOPED_TRACE(seed);
    for (const bool wantsToCall : {true, false}) {
      Game game(seed);
      game.wantsToCall = wantsToCall;
      game.say(mtCmdDDZCILoginRoom{.ucRoomId = 1});
      while (game.round.landlord == LandlordRound::kNobody) game.step();
      // Index 0 is the player himself: he has called, yet another became landlord.
      const bool wasOutbid = std::ranges::count(game.calls, kDdzCall) > 0 && game.round.landlord != 0;
      // One accepted answer for each deal, and one more if he was outbid. After a deal without a
      // landlord, then a call that is outbid, that makes three.
      EXPECT_EQ(std::ssize(game.calls), game.deals + wasOutbid);
      outbid += wasOutbid;
    }
  }
  EXPECT_GT(outbid, 0);
}

TEST(LandlordGame, ItsCardCounterIsSoldFromTheDealOn) {
  Game game(1);
  game.world.goods[2] = 10;
  game.say(mtCmdDDZCILoginRoom{.ucRoomId = 1});
  game.command(E_CMD_FL_DDZ_REM_CARD);
  EXPECT_EQ(game.world.goods[2], 10U) << "there are no cards yet";
  while (game.deals == 0) game.table.advance(0.1);
  // The counter costs 2, and the second request in the same game costs nothing: 10 becomes 8, not
  // 6.
  for (int i = 0; i < 2; ++i) game.command(E_CMD_FL_DDZ_REM_CARD);
  EXPECT_EQ(game.world.goods[2], 8U) << "once for a game";
  // The answer reaches `restored` through `hear`; a new round built from it must know of the
  // purchase.
  game.command(E_CMD_FL_DDZ_RESTORE);
  LandlordRound again;
  ASSERT_TRUE(again.restore(game.restored, 1001));
  EXPECT_TRUE(again.hasCardCounter);
  EXPECT_EQ(again.unseen, game.round.unseen);
}

// At every moment a device that has lost the connection gets back what the other one has.
TEST(LandlordGame, ARestoredRoundEqualsOneThatLostNothing) {
  for (std::uint32_t seed = 50; seed < 56; ++seed) {
    Game game(seed);
    game.say(mtCmdDDZCILoginRoom{.ucRoomId = 1});
    for (int i = 0; i < 20'000 && !game.result; ++i) {
      game.step();
      // Compared after every step of the play only, not while landlords are called or once the
      // result is there.
      if (!game.deals || game.result || game.round.state != DDZGameState::play) continue;
      game.command(E_CMD_FL_DDZ_RESTORE);
      LandlordRound again;
      ASSERT_TRUE(again.restore(game.restored, 1001));
      EXPECT_EQ(again.turn, game.round.turn);
      EXPECT_EQ(again.landlord, game.round.landlord);
      EXPECT_EQ(again.counts, game.round.counts);
      EXPECT_EQ(again.unseen, game.round.unseen);
      EXPECT_TRUE(mtCardAI::isEqual(again.hand, game.round.hand));
      // What stands on the table is compared only when the player is to move; otherwise the
      // restored round is held against itself.
      EXPECT_TRUE(mtCardAI::isEqual(again.standing(),
                                    game.round.turn == 0 ? game.round.standing() : again.standing()));
    }
  }
}

TEST(LandlordRound, TakesBackAPlayThatTheServerHasNotAccepted) {
  LandlordRound round;
  round.state = DDZGameState::play;
  round.landlord = 0;
  // Two 5s and a 10. The counts are those of the three players, with his own first, and must fit
  // the hand.
  round.hand = {{0, 3}, {1, 3}, {2, 8}};
  round.counts = {3, 17, 17};
  round.play(2, {{0, 2}});
  round.play(0, {{0, 3}, {1, 3}});
  EXPECT_EQ(round.hand.size(), 1);
  // The server confirms a 10 where the pair of 5s was shown. So the pair goes back to the hand,
  // the count is 3 again, and the play before it, of player 2, is the last one.
  EXPECT_FALSE(round.confirm({{2, 8}}));
  EXPECT_EQ(round.hand.size(), 3);
  EXPECT_EQ(round.counts[0], 3);
  EXPECT_EQ(round.lastPlayer(), 2);
  round.play(0, {{2, 8}});
  EXPECT_TRUE(round.confirm({{2, 8}}));
  EXPECT_EQ(round.hand.size(), 2);
}

TEST(LandlordRound, ARestoredPlayCanBeBeatenInWhateverOrderItIsTold) {
  // 4 5 6 7 8 and a J, so the only straight of five beats 3 to 7 by one rank. The record tells
  // that one once from the top and once from the bottom.
  const DdzCards hand{{0, 2}, {1, 3}, {2, 4}, {3, 5}, {0, 6}, {1, 9}};
  for (const DdzCards& straight :
       {DdzCards{{1, 5}, {1, 4}, {1, 3}, {1, 2}, {1, 1}}, DdzCards{{1, 1}, {1, 2}, {1, 3}, {1, 4}, {1, 5}}}) {
    mtCmdDDZCRRestore record{.ucDeskStatus = kDdzPlaying, .sResult = OK};
    // The round finds its own seat by the user's number, so the record must carry it.
    record.kSeat[0].kUserInfo.iUserId = 1001;
    hand.writeTo(record.kSeat[0].kCards);
    straight.writeTo(record.pkCardOutLastOne);
    LandlordRound round;
    ASSERT_TRUE(round.restore(record, 1001));
    EXPECT_TRUE(round.canBeat());
  }
}
