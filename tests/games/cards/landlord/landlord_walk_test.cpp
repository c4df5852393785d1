// Landlord by taps: whole games, over every kind of loss.
#include <cmath>
#include <limits>
#include <set>

#include "core/texts.h"
#include "engine/event.h"
#include "engine/stage.h"
#include "games/cards/landlord/table/landlord.h"
#include "net/protocol/charge.h"
#include "tests/games/cards/table_walk.h"
#include "tests/peer/games/landlord_table.h"

namespace {

// Plays Landlord through the client's buttons against the test server and disturbs it on the way:
// lost connections, late farewells, time in the background, refused or forgotten requests. The
// fixture sits the player down, takes his turns and reads back what the screen shows. Tests
// usually bring the game to a certain point, make the server rest or replace its answer to
// kRequest, cause the disturbance, and then compare the client with the server. A replaced answer
// stays in force until it is replaced again or the game is told to answer. Gold is compared in the
// same way: ownGold() is what the client believes, gold() what the server holds.
constexpr int kRequest = kRequestId<mteCmdDDZId>;

class LandlordWalk : public TableWalk {
 protected:
  // The flag only gathers: once a message of the game has arrived it stays set until a test or
  // comeToRest() clears it, so messages that arrive between two looks are not missed.
  LandlordWalk() {
    engine::subscribe(life_, events::kMessage, [this](const engine::Event& event) {
      hasSpoken = hasSpoken || event.as<FishMsg>()->network.message().id() == 0x904D;
    });
  }

  Landlord& room() { return scene<Landlord>(); }
  // Follows the table's pointer, so there must be a table; the tests ask for room().table() first.
  const LandlordRound& round() { return room().table()->round(); }
  bool isPlaying() {
    return room().getGameState() == DDZGameState::call || room().getGameState() == DDZGameState::play;
  }

  // Returns as soon as the start button is tapped, before there is a table, so callers wait for
  // one. A failed assertion here leaves only this helper, not the test that called it.
  void sitDown(std::uint32_t seed) {
    enter("EXTEND_DDZ", seed);
    ASSERT_TRUE(until([] { return offers("start"); }));
    stage.tap("start");
  }
  // Calls when he can, and plays what the hint says.
  void takeTurn() {
    // One tap on a call or grab button ends the turn; hint and play are tried only when neither is
    // offered.
    for (const char* const button : {"call", "grab"})
      if (offers(button)) return void(stage.tap(button));
    if (offers("hint")) stage.tap("hint");
    // Looked up after the hint has been tapped, so that it goes by the cards the hint has raised.
    if (offers("play")) stage.tap("play");
  }

  // Every card on the table, the buttons, and before whom the clock stands.
  std::set<std::string> seen() {
    std::set<std::string> all;
    // A std::function, because the lambda calls itself by name for the children.
    const std::function<void(const engine::Node&)> look = [&](const engine::Node& node) {
      // A hidden node hides its children as well, so the whole branch is left out.
      if (!node.isVisible()) return;
      const engine::Vec2 at = node.toDesign({0, 0});
      const auto place = [&] {
        // Whole numbers, so that tiny differences in position do not make two equal tables differ:
        // 99.8 and 100.2 both read 100.
        return " at " + std::to_string(std::lround(at.x)) + ", " + std::to_string(std::lround(at.y));
      };
      if (const auto* const card = dynamic_cast<const DDZCardSprite*>(&node))
        all.insert(std::to_string(card->card().cardType) + "." + std::to_string(card->card().cardValue) +
                   place());
      else if (node.name() == "turn seconds")
        all.insert("clock" + place());
      for (const auto& child : node.children()) look(*child);
    };
    look(*room().table());
    for (const char* const button : {"not call", "call", "not grab", "grab", "pass", "hint", "play"})
      if (offers(button)) all.insert(button);
    all.insert("times " + drive::shownText("multiple"));
    return all;
  }
  void letTheGameEnd() {
    // 10'000 steps of 0.1 make 1000 seconds, enough for the others to finish the game without him.
    for (int i = 0; i < 10'000; ++i) advance(0.1);
  }
  // Away for longer than the server waits for him.
  void missTheEnd() {
    game.server->closeAll();
    letTheGameEnd();
    // The client first tells him that something has happened; the choice of rooms comes after he
    // has confirmed it.
    play("tap tips_confirm\nexpect start");
  }
  // Sends a record in the server's name without a request, as a reply or as a push. The key
  // follows from the record's type, so a test can show the client tables that no real deal would
  // give.
  template <class Record>
  void say(MessageKey::Direction direction, const Record& record) {
    game.server->pushBytes(peer::packetOf(requestOf(keyOf<Record>().going(direction), record)));
  }
  // Compares with the hand in the server's own table, so a hand that the client has restored
  // wrongly or played from too early is found out.
  void expectOwnHand() {
    const auto cards =
        game.games->with<peer::LandlordTable>(10, [](auto& server) { return server.ownHand(); });
    EXPECT_TRUE(mtCardAI::isEqual(round().hand, cards));
  }
  void showTable(const mtCmdDDZCRRestore& record) { say(MessageKey::kReply, record); }
  // His own, highest first.
  std::vector<const DDZCardSprite*> hand() {
    std::vector<const DDZCardSprite*> cards;
    const std::function<void(const engine::Node&)> look = [&](const engine::Node& node) {
      const auto* const card = dynamic_cast<const DDZCardSprite*>(&node);
      // The scale tells his own cards from the others on the table. Unlike in seen(), hidden nodes
      // are searched too.
      if (card && card->scaleX() == 1) cards.push_back(card);
      for (const auto& child : node.children()) look(*child);
    };
    look(*room().table());
    return cards;
  }
  // A point near the card's own origin, given in the coordinates that taps and drags use.
  engine::Vec2 edgeOf(const DDZCardSprite& card) { return card.toDesign({10, 20}); }
  // The one card that is raised; 0 for none or more.
  int raisedValue() {
    int value = 0, count = 0;
    for (const auto* const card : hand())
      if (card->isSelect()) value = card->card().cardValue, ++count;
    return count == 1 ? value : 0;
  }
  // May be asked in any scene, since the cast gives null outside Landlord. That is why it stands
  // before isPlaying() wherever he may still be in the hall.
  bool isAtTable() {
    const auto* const here = dynamic_cast<const Landlord*>(SceneMgr::getInstance().getCurView());
    return here && here->table();
  }
  // All that has been said is heard, and all that moves has come to its place.
  void comeToRest() {
    // Once a landlord is known, the round must also have moved on to play; between the two the
    // table is still changing.
    const auto isShown = [this] {
      const bool hasLandlord = round().landlord != LandlordRound::kNobody;
      return isPlaying() && (!hasLandlord || round().state == DDZGameState::play);
    };
    // Each pass clears the flag, waits and looks again. A message that arrives during the wait may
    // set something new in motion, so only a pass without one ends the loop.
    do {
      hasSpoken = false;
      game.awaitOthers();
      until(isShown, 5);
      seconds(0.4);
    } while (hasSpoken);
  }

  bool hasSpoken = false;  // the server, of the game

 private:
  // Declared after hasSpoken and so destroyed before it, which matters because the handler it owns
  // writes to that flag.
  engine::Owner life_;
};

}  // namespace

TEST_F(LandlordWalk, AfterTheLossOfAnyMessageTheTableIsAsBefore) {
  sitDown(4);
  int losses = 0;
  // Asking also moves the game on by one frame, so the loop below advances through its condition.
  const auto isOver = [this] {
    frame();
    return offers("close result");
  };
  for (int frames = 0; frames < 30'000 && !isOver(); ++frames) {
    // Reads and clears the flag in one step. Without news he takes his turn if he has one; after
    // news the connection is cut once, so the losses are spread over the messages of the whole
    // game.
    if (!std::exchange(hasSpoken, false)) {
      if (room().table() && isPlaying()) takeTurn();
      continue;
    }
    // The server must rest before the first picture is taken, or a move by another player would
    // make the two pictures differ without any fault of the restoring.
    game.serverRests = true;
    comeToRest();
    if (isPlaying()) {
      const auto before = seen();
      const auto* const table = room().table();
      game.server->closeAll();
      // A restored game gets a new table, so a changed pointer tells that the restoring is done
      // and the old picture is gone.
      ASSERT_TRUE(until([&] { return room().table() != table; }, 10));
      seconds(0.4);
      ASSERT_EQ(seen(), before) << "loss " << losses;
      ++losses;
    }
    game.serverRests = false;
  }
  // Guards against a walk that ends early or hardly ever cuts the connection, and so proves
  // nothing.
  EXPECT_GT(losses, 20);
  play(R"(
      tap close result
      expect start
      tap leave
      tap tips_confirm
      expect EXTEND_DDZ)");
  seconds(1);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " in the hall";
}

TEST_F(LandlordWalk, AGameThatEndsWithoutThePlayerLeadsBackToTheChoice) {
  sitDown(7);
  ASSERT_TRUE(until([this] { return room().table() && isPlaying(); }));
  const auto before = gold();
  missTheEnd();
  // The server has settled the game without him; only then does the next check say anything about
  // the client.
  EXPECT_NE(gold(), before);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " while he chooses again";
  play("tap leave\ntap tips_confirm\nexpect EXTEND_DDZ");
  seconds(1);
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " in the hall";
}

TEST_F(LandlordWalk, WhoLeavesInMidGameKnowsInTheHallHowItHasEnded) {
  const auto before = gold();
  sitDown(7);
  ASSERT_TRUE(until([this] { return room().table() && isPlaying(); }));
  play("tap leave\ntap tips_confirm\nexpect EXTEND_DDZ");
  EXPECT_TRUE(isBooked());
  seconds(50);  // the hall has asked a few times
  letTheGameEnd();
  EXPECT_NE(gold(), before);
  seconds(60);
  // By now the hall no longer asks by itself, so the old gold still stands although the server has
  // settled. Opening the free gold below makes it ask again.
  EXPECT_EQ(ownGold(), before);
  play("tap pop_close\nwait 1\ntap Image_FreeGold");
  EXPECT_TRUE(isBooked()) << "he wants to know";
}

TEST_F(LandlordWalk, TheHallLearnsHowAGameHasEndedWhoseFarewellIsLate) {
  game.useLine({.roundTrip = 0.3});
  const auto before = gold();
  sitDown(7);
  ASSERT_TRUE(until([this] { return room().table() && isPlaying(); }));
  // What the old connection still carries is kept on its way, so the server does not hear of his
  // leaving until letGo().
  game.line->holdOldConnections();
  play("tap leave\ntap tips_confirm\nexpect EXTEND_DDZ\nwait 2");
  EXPECT_EQ(ownGold(), before);
  game.line->letGo();
  letTheGameEnd();
  EXPECT_NE(gold(), before);
  // Nothing is tapped here, unlike in the test before: the hall has to find out by itself.
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
}

TEST_F(LandlordWalk, WhoComesBackBeforeHisFarewellHasArrivedPlaysOn) {
  game.useLine({.roundTrip = 0.3});
  sitDown(7);
  ASSERT_TRUE(until([this] { return room().table() && isPlaying(); }));
  game.line->holdOldConnections();
  play("tap leave\ntap tips_confirm\nwait 1\ntap EXTEND_DDZ");
  ASSERT_TRUE(until([this] { return isAtTable() && isPlaying(); }));
  // The late farewell reaches the server when he is already back at the table, and must not cost
  // him the seat.
  game.line->letGo();
  seconds(1);
  const auto* const table = room().table();
  ASSERT_TRUE(until([this] {
    if (isPlaying()) takeTurn();
    return offers("close result");
  }));
  // The same table from the farewell's arrival to the result: the game went on without being
  // restored.
  EXPECT_EQ(room().table(), table);
  EXPECT_EQ(ownGold(), gold());
}

TEST_F(LandlordWalk, WhoComesBackBeforeHisFirstWordHasArrivedIsHeard) {
  game.useLine({.roundTrip = 0.3});
  // Goes in by single taps and stops at the leave button, so that he can be gone again before the
  // server's first answer.
  play("tap Panel_Btn_Extend\nwait 0.5\ntap EXTEND_DDZ\nexpect leave");
  game.awaitOthers();  // he is connected
  game.line->holdOldConnections();
  play("tap leave\ntap tips_confirm\nwait 1\ntap EXTEND_DDZ");
  ASSERT_TRUE(until([] { return offers("start"); }));
  game.line->letGo();
  seconds(1);
  stage.tap("start");
  EXPECT_TRUE(until([this] { return isAtTable() && isPlaying(); }, 20));
}

TEST_F(LandlordWalk, AWishForATableThatIsLostLeadsBackToTheChoiceAlsoAfterAGame) {
  sitDown(7);
  ASSERT_TRUE(until([this] { return room().table() && isPlaying(); }));
  missTheEnd();
  // Requests are still counted but no longer answered, so his wish stays open until the connection
  // is closed.
  game.server->on(kRequest, nullptr);
  const int before = game.server->received(kRequest);
  stage.tap("start");
  ASSERT_TRUE(until([&] { return game.server->received(kRequest) > before; }, 5));
  // The game must answer again before the connection is cut, or the client would find nobody to
  // ask when it returns.
  game.games->answer();
  game.server->closeAll();
  play("expect start");
}

TEST_F(LandlordWalk, WhoHasNothingToRestoreGoesOnChoosingOrWaiting) {
  // Coming to the foreground makes the client ask for its game. The reply is OK but holds an empty
  // table, which must neither close the choice nor end the wait for a deal. Other requests stay
  // unanswered meanwhile.
  const auto comeBackToNothing = [this] {
    game.server->on(kRequest, [](peer::Client& client, const Message& request) {
      if (commandOf(request) != E_CMD_FL_DDZ_RESTORE) return;
      const auto key = keyOf<mtCmdDDZCRRestore>().going(MessageKey::kReply);
      client.sendBytes(peer::packetOf(requestOf(key, mtCmdDDZCRRestore{.sResult = OK})));
    });
    engine::stage::enterBackground();
    engine::stage::enterForeground();
    seconds(1);
    game.games->answer();
  };
  enter("EXTEND_DDZ", 4);
  ASSERT_TRUE(until([] { return offers("start"); }));
  comeBackToNothing();
  ASSERT_TRUE(offers("start"));
  stage.tap("start");
  // Keeps the deal from coming, so that the second return falls into the wait at the table.
  game.serverRests = true;
  ASSERT_TRUE(until([this] { return room().table(); }, 5));
  comeBackToNothing();
  EXPECT_FALSE(offers("start"));
  game.serverRests = false;
  EXPECT_TRUE(until([this] { return isPlaying(); }));
}

TEST_F(LandlordWalk, WhoPlaysAsSoonAsHeIsBackComesToHisTableAndIsNotAskedForTheStakeAgain) {
  const auto leaveAndReturn = [this] {
    engine::stage::enterBackground();
    advance(3);
    engine::stage::enterForeground();
  };
  const auto playAtOnce = [this] {
    ASSERT_TRUE(until([] { return offers("start"); }));
    stage.tap("start");
    // Stops at either outcome, so a second question for the stake is caught at once instead of
    // running into the time limit.
    EXPECT_TRUE(until([this] { return offers("start") || (isAtTable() && isPlaying()); }, 20));
    EXPECT_FALSE(offers("start"));
    EXPECT_FALSE(offers("tips_confirm"));
  };
  game.useLine({.roundTrip = 0.3});
  enter("EXTEND_DDZ", 4);
  // Where he is when he goes away, and how often. With two absences only 0.1 seconds lie between
  // them, less than the round trip of 0.3, so the second begins before the first return can have
  // been answered.
  for (const auto& [before, times] : {std::pair{"start", 1}, {"close result", 1}, {"close result", 2}}) {
    SCOPED_TRACE(before + std::to_string(times));
    const auto isThere = [&] {
      if (isAtTable() && isPlaying()) takeTurn();
      return offers(before);
    };
    ASSERT_TRUE(until(isThere, 600));
    seconds(1);  // it has come to its place
    for (int i = 0; i < times; ++i) {
      leaveAndReturn();
      seconds(0.1);
    }
    // The result may have gone while he was away, so it is closed only if it is still there.
    if (offers("close result")) stage.tap("close result");
    playAtOnce();
  }
  missTheEnd();
  play("expect start\nwait 1");
  stage.tap("start");
  game.server->closeAll();  // his wish is lost
  // Counted after the loss, so the next request shows that the client is connected again; he
  // leaves in the middle of that.
  const int before = game.server->received(kRequest);
  ASSERT_TRUE(until([&] { return game.server->received(kRequest) > before; }, 5));
  leaveAndReturn();
  playAtOnce();
}

TEST_F(LandlordWalk, NobodyWaitsForADealThatTheServerHasForgotten) {
  // From now on the server knows of no game: it answers the restoring with an empty table, offers
  // one room and ignores the rest, also after the client has connected again.
  const auto forget = [this] {
    game.server->on(kRequest, [](peer::Client& client, const Message& request) {
      const auto answer = [&]<class Record>(const Record& record) {
        const auto key = keyOf<Record>().going(MessageKey::kReply);
        client.sendBytes(peer::packetOf(requestOf(key, record)));
      };
      if (commandOf(request) == E_CMD_FL_DDZ_RESTORE) answer(mtCmdDDZCRRestore{.sResult = OK});
      if (commandOf(request) == E_CMD_FL_DDZ_ROOM) answer(mtCmdDDZCRRoom{.ucNum = 1, .kRoom = {{1, 50}}});
    });
    game.server->closeAll();
  };
  sitDown(4);
  ASSERT_TRUE(until([this] { return room().getGameState() == DDZGameState::call; }));
  forget();
  ASSERT_TRUE(until([] { return offers("start"); }, 10)) << "while calling";
  stage.tap("start");
  // Right after the tap: the client has asked for a seat and has no table to fall back on.
  forget();
  EXPECT_TRUE(until([] { return offers("start"); }, 10)) << "before he had a table";
}

TEST_F(LandlordWalk, WhoIsAwayForAWholeGameDoesNotWaitForItsDeal) {
  // The second round begins where the first has ended, at the choice of rooms, so it needs only
  // the tap on start.
  for (const bool losesConnection : {false, true}) {
    if (losesConnection)
      stage.tap("start");
    else
      sitDown(7);
    game.serverRests = true;
    ASSERT_TRUE(until([this] { return room().table(); }));
    engine::stage::enterBackground();
    if (losesConnection) game.server->closeAll();
    // 3000 seconds, passed while the server's rest holds the game at the point before its deal.
    for (int i = 0; i < 30'000; ++i) advance(0.1);
    engine::stage::enterForeground();
    game.serverRests = false;
    ASSERT_TRUE(until([] { return offers("start"); })) << losesConnection;
    EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold();
  }
}

TEST_F(LandlordWalk, ADealTakesThePlaceOfTheRoomsThatWereOfferedMeanwhile) {
  sitDown(7);
  game.serverRests = true;
  ASSERT_TRUE(until([this] { return room().table(); }));
  // Nobody asked for these rooms; they open the choice over a table that still waits for its deal.
  say(MessageKey::kReply, mtCmdDDZCRRoom{.ucNum = 1, .kRoom = {{1, 50}}});
  ASSERT_TRUE(until([] { return offers("start"); }));
  game.serverRests = false;
  ASSERT_TRUE(until([this] { return isPlaying(); }));
  EXPECT_FALSE(offers("start"));
}

TEST_F(LandlordWalk, WhoIsAwayWhileTheGameConnectsAgainFindsItAsItStands) {
  constexpr int kEntry = 110;
  sitDown(4);
  ASSERT_TRUE(until([this] { return room().table() && isPlaying(); }));
  const auto* const table = room().table();
  const int entries = game.server->received(kEntry);
  game.server->closeAll();
  // The entry has arrived but the game is not restored yet. Going to the background at this moment
  // must not lose the restoring.
  ASSERT_TRUE(until([&] { return game.server->received(kEntry) > entries; }));
  engine::stage::enterBackground();
  seconds(1);
  engine::stage::enterForeground();
  EXPECT_TRUE(until([&] { return room().table() != table; }));
}

TEST_F(LandlordWalk, APaymentThatIsConfirmedWhileThePlayerIsAwayCounts) {
  constexpr std::uint32_t kGoldNow = 54'321;
  const std::vector<char> confirmed = messageOf(mtPctlCharge_bc{.uiGold = kGoldNow});
  FishMsg message{MsgKind::network};
  message.network.status = 1;
  std::ranges::copy(confirmed, message.network.packet);
  enter("EXTEND_DDZ", 4);
  ASSERT_TRUE(until([] { return offers("start"); }));
  engine::stage::enterBackground();
  // Put straight into the client's queue between the two changes, so it is there when he returns
  // and one frame is enough to take it.
  MsgQueue::getInstance().put_RecvQue(message);
  engine::stage::enterForeground();
  frame();
  EXPECT_EQ(ownGold(), kGoldNow);
}

TEST_F(LandlordWalk, WhoLeavesBeforeTheResultIsShownHasItsGold) {
  sitDown(4);
  const auto before = ownGold();
  ASSERT_TRUE(until(
      [this] {
        if (room().table() && isPlaying()) takeTurn();
        return room().getGameState() == DDZGameState::end;
      },
      600));
  // The game is over but its result is not on the screen yet. The return leads to the choice, so
  // the gold has to come from elsewhere than the result window.
  engine::stage::enterBackground();
  engine::stage::enterForeground();
  play("expect start");
  EXPECT_NE(ownGold(), before);
  EXPECT_EQ(ownGold(), gold());
}

TEST_F(LandlordWalk, TheCardCounterIsPaidForOnce) {
  sitDown(4);
  ASSERT_TRUE(until([this] { return room().table() && round().state == DDZGameState::play; }));
  game.serverRests = true;
  if (room().isAutoPlay()) play("tap end auto play");
  // The request reaches the server and counts as received, but its answer waits for release(). The
  // second purchase thus falls into the time when the first is still open, and must not send
  // another request.
  game.server->keepBack(kRequest);
  const int before = game.server->received(kRequest);
  for (int i = 0; i < 2; ++i) play("tap card counter\ntap tips_confirm\nexpect tips_confirm gone\nwait 0.3");
  ASSERT_TRUE(until([&] { return game.server->received(kRequest) > before; }, 5));
  game.server->release();
  EXPECT_TRUE(until([this] { return round().hasCardCounter; }, 5));
  seconds(0.5);
  EXPECT_EQ(game.server->received(kRequest), before + 1);
  EXPECT_EQ(UserData::getInstance().getPropNum(kDiamond),
            game.server->whileWaiting([this] { return game.world.goods[kDiamond]; }));
}

TEST_F(LandlordWalk, ACardCounterWhoseAnswerIsLostIsPaidForAllTheSame) {
  const auto diamonds = [this] {
    return game.server->whileWaiting([this] { return game.world.goods[kDiamond]; });
  };
  sitDown(4);
  ASSERT_TRUE(until([this] { return room().table() && round().state == DDZGameState::play; }));
  game.serverRests = true;
  if (room().isAutoPlay()) play("tap end auto play");
  const auto before = diamonds();
  game.server->keepBack(kRequest);
  play("tap card counter\ntap tips_confirm");
  // The server has taken the diamonds though its answer is still kept back. Cutting the connection
  // before release() loses that answer, so the client must learn of the payment and the counter
  // when it restores the game.
  ASSERT_TRUE(until([&] { return diamonds() < before; }, 5));
  game.server->closeAll();
  game.server->release();
  EXPECT_TRUE(until([&] { return UserData::getInstance().getPropNum(kDiamond) == diamonds(); }, 5));
  EXPECT_TRUE(until([this] { return round().hasCardCounter; }, 5));
}

// Away for longer than a turn: nobody plays for him from what he saw before.
TEST_F(LandlordWalk, WhoComesBackSeesTheTableAsItStandsNow) {
  sitDown(4);
  ASSERT_TRUE(
      until([this] { return room().table() && round().state == DDZGameState::play && round().turn == 0; }));
  engine::stage::enterBackground();
  advance(60);
  engine::stage::enterForeground();
  const auto* const table = room().table();
  // Halts the others, so that the hand compared below cannot change between the restoring and the
  // look.
  game.serverRests = true;
  ASSERT_TRUE(until([&] { return room().table() != table; }, 10));
  seconds(0.5);
  EXPECT_FALSE(room().isAutoPlay());
  expectOwnHand();

  SceneMgr::getInstance().UISwitchTo(kMainHall);  // as after a loss, without a farewell
  play("wait 1\ntap EXTEND_DDZ");
  ASSERT_TRUE(until([this] { return isAtTable() && isPlaying(); })) << "the server keeps his seat";
  expectOwnHand();
}

TEST_F(LandlordWalk, WhoseAnswerToPlayIsLostComesToHisTableWithTheDeal) {
  enter("EXTEND_DDZ", 4);
  ASSERT_TRUE(until([] { return offers("start"); }));
  const int userId = UserData::getInstance().userId;
  // Only the request for his game is answered, with a table where he sits in seat 0. His wish to
  // play gets no answer, so after half a second he has no table.
  game.server->on(kRequest, [userId](peer::Client& client, const Message& request) {
    if (commandOf(request) != E_CMD_FL_DDZ_RESTORE) return;
    mtCmdDDZCRRestore table{.ucDeskStatus = kDdzCalling, .sResult = OK};
    table.kSeat[0].kUserInfo.iUserId = userId;
    client.sendBytes(peer::packetOf(requestOf(keyOf<mtCmdDDZCRRestore>().going(MessageKey::kReply), table)));
  });
  stage.tap("start");
  seconds(0.5);
  ASSERT_FALSE(room().table());
  // An empty deal: it can only serve as a sign that there is a game, and the table itself comes
  // from the restoring.
  say(MessageKey::kPush, mtCmdDDZSICardDeal{});
  EXPECT_TRUE(until([this] { return isAtTable() && isPlaying(); }, 5));
}

TEST_F(LandlordWalk, WhoIsOfferedNeitherRoomsNorAGameIsToldSo) {
  game.server->on(kRequest, [](peer::Client& client, const Message& request) {
    const auto answer = [&]<class Record>(const Record& record) {
      client.sendBytes(peer::packetOf(requestOf(keyOf<Record>().going(MessageKey::kReply), record)));
    };
    if (commandOf(request) == E_CMD_FL_DDZ_RESTORE) answer(mtCmdDDZCRRestore{.sResult = FAIL_NOT_ON_DESK});
    if (commandOf(request) == E_CMD_FL_DDZ_ROOM) answer(mtCmdDDZCRRoom{});
  });
  enter("EXTEND_DDZ", 4);
  ASSERT_TRUE(until([] { return offers("tips_confirm"); }, 20));
  seconds(1);
  // Counted a second after the message has appeared, so it also shows that the client does not go
  // on asking.
  EXPECT_EQ(game.server->received(kRequest), 3) << "rooms, his game, rooms";
  play("tap tips_confirm\nexpect EXTEND_DDZ");
}

TEST_F(LandlordWalk, WhoHasASeatSomewhereElseIsToldSoAndMayAskAgain) {
  enter("EXTEND_DDZ", 4);
  ASSERT_TRUE(until([] { return offers("start"); }));
  game.server->on(kRequest, [](peer::Client& client, const Message& request) {
    const auto answer = [&]<class Record>(const Record& record) {
      client.sendBytes(peer::packetOf(requestOf(keyOf<Record>().going(MessageKey::kReply), record)));
    };
    if (commandOf(request) == E_CMD_FL_DDZ_LOGIN)
      answer(mtCmdDDZCRLoginRoom{.sResult = FAIL_ENTER_ROOM_ALREADY});
    if (commandOf(request) == E_CMD_FL_DDZ_RESTORE) answer(mtCmdDDZCRRestore{.sResult = FAIL_NOT_ON_DESK});
    if (commandOf(request) == E_CMD_FL_DDZ_ROOM) answer(mtCmdDDZCRRoom{.ucNum = 1, .kRoom = {{1, 50}}});
  });
  stage.tap("start");
  play("expect Text_ScrollView = " + texts::failure(FAIL_ENTER_ROOM_ALREADY) + "\ntap tips_confirm");
  // Gives the requests back to the real game, so that the second tap on start can succeed.
  game.games->answer();
  play("tap start");
  EXPECT_TRUE(until([this] { return isAtTable() && isPlaying(); }, 20));
}

TEST_F(LandlordWalk, TheNextHintComesAlsoAfterTheLastWasTakenBackByHand) {
  sitDown(4);
  ASSERT_TRUE(until([this] { return room().table(); }));
  game.serverRests = true;
  mtCmdDDZCRRestore table{.ucDeskStatus = kDdzPlaying, .sResult = OK, .cWaitSeatId = 0, .ucTimeLeft = 20};
  table.kSeat[0].kUserInfo.iUserId = UserData::getInstance().userId;
  // Marked as wild, though no rank is.
  table.kSeat[0].ucCardNum = 4;
  table.ucNumCardOutLastOne = 1;
  // Type first, then value: he holds 3, 5, 7 and 9 against a single 1, and the types 5 to 8 carry
  // the mark.
  DdzCards{{5, 3}, {6, 5}, {7, 7}, {8, 9}}.writeTo(table.kSeat[0].kCards);
  DdzCards{{5, 1}}.writeTo(table.pkCardOutLastOne);
  showTable(table);
  ASSERT_TRUE(until([] { return offers("hint"); }, 5));
  std::vector<int> hinted;
  for (int i = 0; i < 3; ++i) {
    stage.tap("hint");
    seconds(0.3);
    hinted.push_back(raisedValue());
    for (const auto* const card : hand())
      if (card->isSelect()) stage.tap(edgeOf(*card));
    ASSERT_EQ(raisedValue(), 0);
  }
  EXPECT_EQ(hinted, (std::vector{3, 5, 7}));

  // One finger is still on the hand when another plays.
  mtCmdDDZCICardOut played{};
  // Writes to a local by reference, so it is taken away again below, before that local is gone.
  game.server->on(kRequest, [&](peer::Client&, const Message& request) {
    played = recordOf<mtCmdDDZCICardOut>(request);
  });
  stage.tap("hint");
  seconds(0.3);
  const auto cards = hand();
  stage.press(edgeOf(*cards[0]));
  // Finger 0 is still dragging over three cards when finger 1 plays. The cards darkened by the
  // drag must be bright again, and only the hinted card goes out: the 9 of type 8, sent as type 3.
  stage.drag(edgeOf(*cards[2]));
  stage.press("play", 1);
  stage.release(1);
  seconds(0.3);
  for (const auto* const card : hand()) EXPECT_FALSE(card->isBlack());
  game.server->on(kRequest, nullptr);
  EXPECT_EQ(played.ucCardNum, 1);
  EXPECT_EQ(played.kCards[0].cardType, 3) << "without its mark";
}

TEST_F(LandlordWalk, WhosePlayIsRefusedHasHisCardsAndHisTurnAgain) {
  sitDown(4);
  ASSERT_TRUE(until([this] {
    if (room().table() && isPlaying() && round().state == DDZGameState::call) takeTurn();
    return room().table() && round().state == DDZGameState::play && offers("hint");
  }));
  game.serverRests = true;
  const int cards = round().hand.size();
  // Stands in for the game, so the server's table does not hear of the play and still holds the
  // full hand that is compared at the end.
  game.server->on(kRequest, [](peer::Client& client, const Message&) {
    const auto key = keyOf<mtCmdDDZCRCardOut>().going(MessageKey::kReply);
    client.sendBytes(peer::packetOf(requestOf(key, mtCmdDDZCRCardOut{.sResult = FAIL_SYSTEM})));
  });
  play("tap hint\ntap play");
  // The cards have to leave the hand first, or their return below would prove nothing.
  ASSERT_TRUE(until([&] { return round().hand.size() < cards; }, 1));
  seconds(0.5);
  game.games->answer();
  EXPECT_TRUE(until([&] { return offers("hint"); }, 5));
  expectOwnHand();
}

TEST_F(LandlordWalk, AnAbsurdMultipleIsDoubledAllTheSame) {
  constexpr int kMost = std::numeric_limits<std::int32_t>::max();
  sitDown(4);
  ASSERT_TRUE(until([this] { return room().table(); }));
  game.serverRests = true;
  mtCmdDDZCRRestore table{.ucDeskStatus = kDdzPlaying, .sResult = OK, .iTimes = kMost, .cWaitSeatId = 1};
  table.kSeat[0].kUserInfo.iUserId = UserData::getInstance().userId;
  mtCmdDDZSICardOut bomb{.ucSeatId = 1, .ucCardNum = 4};
  DdzCards{{0, 1}, {1, 1}, {2, 1}, {3, 1}}.writeTo(bomb.kCards);
  say(MessageKey::kReply, table);
  say(MessageKey::kPush, bomb);
  // 2 * 2'147'483'647 is 4'294'967'294, more than 32 bits with a sign can hold.
  play("expect multiple = " + std::to_string(2LL * kMost));
  // Forty more doublings would come to about 2 to the power of 72, beyond 64 bits too. The number
  // shown must neither wrap round to something smaller nor outgrow std::stoll, which throws when a
  // value does not fit.
  for (int i = 0; i < 40; ++i) say(MessageKey::kPush, bomb);
  seconds(1);
  EXPECT_GT(std::stoll(drive::shownText("multiple")), 2LL * kMost);
}
