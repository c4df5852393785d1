// Hold'em by taps: whole rounds, over the loss of any message.
#include <cmath>
#include <map>
#include <numeric>
#include <set>

#include "core/random.h"
#include "core/scene/windows.h"
#include "engine/event.h"
#include "engine/stage.h"
#include "games/cards/holdem/de_zhou_sence.h"
#include "net/protocol/hall_goods.h"
#include "tests/games/arcade/interruptions.h"

namespace {

// Plays rounds against the test's server and takes the picture of the table as a string, so that
// tests can cut the connection at some point and compare before and after. Other helpers let the
// server answer with tables made up by the test.
class HoldemWalk : public InterruptedWalk {
 protected:
  HoldemWalk() {
    engine::subscribe(life_, events::kMessage, [this](const engine::Event& event) {
      const int id = event.as<FishMsg>()->network.message().id();
      // Both flags are only ever set here and stay set; whoever waits for a new message must clear
      // them first. The subscription belongs to life_ and so ends with the fixture.
      hasSpoken = hasSpoken || id == 0x9048;
      hasAnswered = hasAnswered || id == 0x8048;
    });
  }

  DeZhouSence& table() { return scene<DeZhouSence>(); }
  GameState state() { return table().round().state; }
  // Relies on the order of the phases in GameState: from the wager up to, but not including, the
  // result.
  bool isInRound() { return GAME_STATE_WAGER <= state() && state() < GAME_STATE_RESULT; }
  // The first of these that can be pressed.
  bool press(std::initializer_list<const char*> buttons) {
    // The order of the list is the order of preference, and one call taps one button at most.
    // False means that none could be pressed, which is no failure.
    for (const char* const button : buttons)
      if (offers(button)) return stage.tap(button), true;
    return false;
  }

  // Every picture on the table, cards by their faces.
  std::string seen() {
    // Sorted, so the order of drawing doesn't matter, but equal pictures at one place are still
    // counted one by one.
    std::multiset<std::string> pictures;
    const std::function<void(const engine::Node&)> look = [&](const engine::Node& node) {
      // Returning here leaves out the children too, so nothing inside a hidden window or panel is
      // part of the picture.
      if (!node.isVisible()) return;
      const auto* const sprite = dynamic_cast<const engine::Sprite*>(&node);
      if (sprite && sprite->frame()) pictures.insert(nameOf(*sprite->frame()) + placeOf(node) + "\n");
      for (const auto& child : node.children()) look(*child);
    };
    look(*table().layout());
    return std::accumulate(pictures.begin(), pictures.end(), std::string());
  }

  void reconnect() {
    // Cleared before the connection is cut, or an answer from long ago would end the wait at once.
    hasAnswered = false;
    game.server->closeAll();
    ASSERT_TRUE(until([this] { return hasAnswered; }, 10));
    // The answer has only just arrived; the table needs a moment to be laid out by it.
    seconds(0.5);
  }
  int asked() { return game.server->received(kRequestId<mteCmdDzId>); }
  void comeBackTo(const mtDzCRLogin& table) {
    // The table is copied into the handler, which is called long after this function has returned.
    // It gives the same login reply to any command of this kind.
    game.server->on(kRequestId<mteCmdDzId>, [table](peer::Client& client, const Message&) {
      const MessageKey reply = keyOf<mtDzCRLogin>().going(MessageKey::kReply);
      client.sendBytes(peer::packetOf(requestOf(reply, table)));
    });
    // Cutting the connection makes the client come back and ask how the table stands, and only
    // then is the handler used.
    game.server->closeAll();
  }
  // After a round in which he has looked on. The table tells of him and of another whether they still have to decide,
  // and refuses him so many times.
  void comeBackToAPause(std::uint8_t secondsLeft, bool isAsked, bool isOtherAsked, int refusals) {
    constexpr std::uint8_t kBetweenRounds = 4;
    mtDzCRLogin table{.ucCurGameStase = kBetweenRounds,
                      .sResult = OK,
                      .ucClockTotalTime = 25,
                      .ucClockLeftTime = secondsLeft};
    // The first seat is the player's own, known by his user id. He looks on, and ucUserState says
    // whether the table still waits for his decision.
    table.kDezhouSeatInfo[0] = {.uiIsExist = 1,
                                .iUserId = UserData::getInstance().userId,
                                .ucUserState = isAsked,
                                .uiIsAudience = 1,
                                .uiUserGold = 20'000};
    table.kDezhouSeatInfo[1] = {.uiIsExist = 1, .ucUserState = isOtherAsked};
    // The counts begin anew with this pause, so tests can compare them with plain numbers.
    heard.clear();
    game.server->on(kRequestId<mteCmdDzId>, [=, this](peer::Client& client, const Message& request) {
      const MessageKey login = keyOf<mtDzCRLogin>().going(MessageKey::kReply);
      const MessageKey ready = keyOf<mtDzCRReady>().going(MessageKey::kReply);
      const bool isLogin = commandOf(request) == E_CMD_DZ_DESK_LOGIN;
      // The count is compared before it is raised: with 1 refusal the first request is refused and
      // the second accepted. It is kept for each command, but only the reply to being ready
      // carries the result; a login succeeds in any case.
      const Result result = heard[commandOf(request)]++ < refusals ? FAIL_DZ_STATE : OK;
      client.sendBytes(peer::packetOf(isLogin ? requestOf(login, table)
                                              : requestOf(ready, mtDzCRReady{.sResult = result})));
    });
    game.server->closeAll();
  }
  // Seats, cards, hands, rates and phases that there aren't; mostly small numbers.
  void sayAnything(Random& random, int command) {
    std::string packet(static_cast<std::size_t>(100 + random.below(400)), '\0');
    // Two of three bytes are from 0 to 5, so that many values come close to real seats and phases;
    // the third may be anything.
    for (char& byte : packet) byte = static_cast<char>(random.below(3) ? random.below(6) : random.below(256));
    const auto size = static_cast<int>(packet.size());
    // The head is proper, so that the packet gets as far as the code for its command. The size
    // stands low byte first: 300 becomes 44 and 1. The bytes 0x48 and 0x90 make the 0x9048 that
    // the constructor listens for.
    const int head[] = {size & 255, size >> 8, 1, 0x48, 0x90, command};
    std::ranges::copy(head, packet.begin());
    game.server->pushBytes(packet);
  }

  bool hasSpoken = false, hasAnswered = false;  // the server: of the round, and to what he was asked
  std::map<int, int> heard;                     // by a pausing table: how often, by command

 private:
  static std::string nameOf(const engine::Frame& frame) {
    // A name of nine characters that begins with a digit counts as a portrait. All portraits are
    // called the same, so another face at the same seat makes no difference.
    const bool isPerson = frame.name.size() == std::string("00000.png").size() && std::isdigit(frame.name[0]);
    return isPerson ? "somebody" : frame.name;
  }
  // Cards that were thrown away lie anyhow, but near each other.
  static std::string placeOf(const engine::Node& node) {
    constexpr float kNear = 20;
    // The middle of the picture in the coordinates of the design, so pictures under different
    // parents can be compared.
    const engine::Vec2 at = node.toDesign({node.size().width / 2, node.size().height / 2});
    // Rounds to steps of 20: places from 89 to just below 109 all give 5. Small differences mostly
    // vanish, and a card at another seat still counts as moved.
    const auto part = [](float place) { return std::to_string(std::lround((place + 1) / kNear)); };
    return " " + part(at.x) + "," + part(at.y);
  }

  engine::Owner life_;
};

}  // namespace

TEST_F(HoldemWalk, ARoundIsPaidAsTheServerSays) {
  enter("EXTEND_DZPK", 3);
  const auto before = gold();
  play("expect BTN_WAGER_1k");
  stage.press("BTN_WAGER_1k");
  // The answer to this brings the goods anew while the chip is pressed; the wager must still be
  // made when the finger is lifted.
  SceneMgr::getInstance().send(kAllGoods);  // the chip stays under his finger
  seconds(0.1);
  stage.release();
  ASSERT_TRUE(until([this] {
    // The highest raise is tried first, and the wait goes on until the round is over and can be
    // continued.
    press({"BTN_MULTIPLE_4", "BTN_MULTIPLE_2", "BTN_MULTIPLE_1"});
    return offers("BTN_CONTIUNE");
  }));
  EXPECT_NE(gold(), before);
  EXPECT_EQ(drive::shownText("gold"), std::to_string(gold()));
  play("tap BTN_RESULT_DETAIL\nwait 1");
  // Counted in 64 signed bits, as gold() is unsigned and a lost round would otherwise wrap round.
  EXPECT_EQ(std::stoll(drive::shownText("result_ToTal_")), std::int64_t{gold()} - before);
  play(R"(
      tap DZ_RES_SwitchDesk
      tap BTN_WAGER_1k
      expect BTN_PASS
      tap dz_btn_menu_open.png
      wait 2
      tap dz_btn_quit_game.png
      tap Image_tips_confirm
      expect EXTEND_DZPK)");
  EXPECT_TRUE(isBooked()) << ownGold() << " of " << gold() << " in the hall, after leaving a wager behind";
}

TEST_F(HoldemWalk, WhoIsLetInWithTheLeastGoldCanBetIt) {
  // The least gold for a table is read in the next line, so the player's data must have come from
  // the server by then.
  ASSERT_TRUE(until([] { return ownGold() > 0; }, 10));
  const int least = UserData::getInstance().sideGameLeastGold[kHoldem];
  game.server->whileWaiting([&] { game.world.goods[kGold] = static_cast<std::uint32_t>(least); });
  enter("EXTEND_DZPK", 3);
  play("expect BTN_WAGER_0");
  EXPECT_TRUE(offers("BTN_WAGER_1k")) << least;
}

TEST_F(HoldemWalk, AfterTheLossOfAnyMessageTheTableIsAsBefore) {
  enter("EXTEND_DZPK", 10);
  play("expect BTN_WAGER_1k");
  int losses = 0;
  while (state() != GAME_STATE_RESULT) {
    frame();
    // The flag is taken and cleared in one step. As long as the server has said nothing new he
    // just plays on; each time it has spoken, the connection is lost once.
    if (!std::exchange(hasSpoken, false)) {
      press({"BTN_WAGER_1k", "BTN_PASS"});
      continue;
    }
    // The server must stand still between the two pictures, or a new phase would make them differ
    // for a good reason.
    game.serverRests = true;
    seconds(1);  // more may be under way
    // Dealing passes by itself, so the picture is taken only when that phase is over.
    until([this] { return state() != GAME_STATE_DEALCARD; });
    seconds(2.2);  // all that moves has come to its place
    if (isInRound()) {
      const std::string before = seen();
      const auto isSeen = [&](const CardInfo& card) {
        return before.find(DeZhouCard::getCardName(card)) != std::string::npos;
      };
      // Reads as: if this is the last raise, all common cards lie open. In other phases nothing is
      // asked.
      EXPECT_TRUE(state() != GAME_STATE_ADDWAGER_3 || std::ranges::all_of(table().round().baseCards, isSeen));
      reconnect();
      ASSERT_EQ(seen(), before) << "loss " << losses << " in phase " << state();
      ++losses;
    }
    // The new connection has brought messages of its own, which must not count as the next step of
    // the round.
    hasSpoken = false;
    game.serverRests = false;
  }
  // Guards the test itself: a round that brought few messages would have proved little.
  EXPECT_GT(losses, 12);
  ASSERT_TRUE(until([] { return offers("BTN_CONTIUNE"); }));
  EXPECT_EQ(drive::shownText("gold"), std::to_string(gold()));
  reconnect();
  // A login after the result must not take the last wager off the gold a second time.
  EXPECT_EQ(drive::shownText("gold"), std::to_string(gold())) << "the last wager is paid already";
}

TEST_F(HoldemWalk, WhateverWasSaidANewConnectionSetsItRight) {
  Random random{1};
  enter("EXTEND_DZPK", 7);
  play("tap BTN_WAGER_1k\nexpect BTN_PASS");
  // With the server at rest the true table can't change, so whatever differs afterwards comes from
  // the made-up packets.
  game.serverRests = true;
  seconds(1);
  const std::string before = seen();
  for (int i = 0; i < 200; ++i) {
    constexpr int kPushes[] = {E_CMD_DZ_DESK_READY, E_CMD_DZ_DESK_WAGER,  E_CMD_DZ_DESK_ADDWAGER,
                               E_CMD_DZ_DESK_LOGIN, E_CMD_DZ_DESK_RESULT, E_CMD_DZ_DESK_VOICE};
    // Six commands, picked at random for 200 packets, one in each frame.
    sayAnything(random, kPushes[random.below(6)]);
    frame();
  }
  // The login tells the whole table, and it has to replace all that the false packets have left
  // behind.
  reconnect();
  seconds(2);  // the last word has been read
  EXPECT_EQ(seen(), before);
}

TEST_F(HoldemWalk, WhoWasAwayFindsHisGold) {
  enter("EXTEND_DZPK", 7);
  // One short and one long stay away. After both he must be able to bet again and see the gold
  // that the server has for him.
  for (const int away : {15, 200}) {
    play("tap BTN_WAGER_1k\nexpect BTN_PASS");
    engine::stage::enterBackground();
    for (int second = 0; second < away; ++second) advance(1);
    engine::stage::enterForeground();
    play("expect BTN_WAGER_1k");
    EXPECT_EQ(drive::shownText("gold"), std::to_string(gold())) << away;
  }
}

TEST_F(HoldemWalk, DetailsOfTheLastRoundAreGoneWhenTheNextHasBegun) {
  constexpr int kUntilTheNext = 14;
  enter("EXTEND_DZPK", 7);
  play("tap BTN_WAGER_1k");
  // The comma drops the result of the press: he passes whenever he can, and only the button for
  // the details ends the wait.
  ASSERT_TRUE(until([this] { return press({"BTN_PASS"}), offers("BTN_RESULT_DETAIL"); }));
  play("tap BTN_RESULT_DETAIL\nexpect DZ_RES_Continue");
  engine::stage::enterBackground();
  for (int second = 0; second < kUntilTheNext; ++second) advance(1);
  engine::stage::enterForeground();
  // He went away with the details open. They must not lie over the chips when the new round has
  // begun.
  ASSERT_TRUE(until([this] { return state() == GAME_STATE_WAGER; }, 3));
  EXPECT_TRUE(until([] { return offers("BTN_WAGER_1k"); }, 3));
}

TEST_F(HoldemWalk, WhoMayNotPlayOnIsToldThoughTheServerIsGone) {
  enter("EXTEND_DZPK", 7);
  play("expect BTN_WAGER_1k");
  comeBackTo({.sResult = FAIL_WINLOSE_LIMIT});
  ASSERT_TRUE(until([] { return offers("tips_confirm"); }, 10));
  // The server is gone for good, so each new connection fails; the message must stay until he has
  // read it.
  game.server.reset();
  seconds(3);
  EXPECT_TRUE(offers("tips_confirm"));
}

TEST_F(HoldemWalk, WhoComesBackAfterARoundIsNotToldThatHeHasLostIt) {
  constexpr std::uint8_t kBetweenRounds = 4;
  enter("EXTEND_DZPK", 7);
  play("expect BTN_WAGER_1k");
  // The login comes between two rounds, with 9 of 14 seconds left, and names no result. There is
  // nothing from which details could be shown.
  mtDzCRLogin table{
      .ucCurGameStase = kBetweenRounds, .sResult = OK, .ucClockTotalTime = 14, .ucClockLeftTime = 9};
  table.kDezhouSeatInfo[0] = {.uiIsExist = 1, .iUserId = UserData::getInstance().userId, .ucUserState = 1};
  comeBackTo(table);
  ASSERT_TRUE(until([] { return offers("BTN_CONTIUNE"); }, 10));
  EXPECT_FALSE(offers("BTN_RESULT_DETAIL")) << "there are none";
}

TEST_F(HoldemWalk, TheGuildButtonLeavesTheWayOutOfAWindowFree) {
  // The guild has to be there before he enters, so that its button lies over the table; the check
  // for the notification node makes sure of it.
  game.server->whileWaiting([this] { game.world.guild.emplace(); });
  enter("EXTEND_DZPK", 3);
  play("expect BTN_WAGER_1k");
  ASSERT_TRUE(SceneMgr::getInstance().getNotificationNode());
  play(R"(
      tap dz_btn_menu_open.png
      wait 2
      tap dz_btn_card_type.png
      wait 1
      tap Image_cardType_close
      expect Image_cardType_close gone)");
  // Had the tap on the closing cross hit the guild button instead, the guild's window would be
  // open now.
  EXPECT_FALSE(windows::isOpen(windows::kPopGuildNHall));
}

TEST_F(HoldemWalk, WhoHasSaidThatHeIsReadySaysNothingMoreOverANewConnection) {
  enter("EXTEND_DZPK", 7);
  play("tap BTN_WAGER_1k");
  ASSERT_TRUE(until([this] { return press({"BTN_PASS"}), offers("BTN_CONTIUNE"); }));
  stage.tap("BTN_CONTIUNE");
  seconds(0.5);
  // The server rests only after it has been told that he is ready, so it can't begin the next
  // round while the requests are counted.
  game.serverRests = true;
  const int before = asked();
  reconnect();
  seconds(3);
  // One request more is the login. A second word that he is ready would make it two.
  EXPECT_EQ(asked(), before + 1) << "how the table stands";
  EXPECT_FALSE(offers("BTN_CONTIUNE"));
}

// Some tables don't tell between two rounds who still has to say that he is ready.
TEST_F(HoldemWalk, WhoIsAskedByNobodySaysThatHeIsReadyAndAsksARefusingTableOnceASecondAtMost) {
  enter("EXTEND_DZPK", 7);
  play("expect BTN_WAGER_1k");
  // With 1000 refusals no word of his is accepted during this test.
  comeBackToAPause(20, false, false, 1000);
  seconds(5);
  EXPECT_EQ(heard[E_CMD_DZ_DESK_READY], 1);
  // In five seconds he says once that he is ready, and the refusal leads to just one more question
  // how the table stands, not to a stream of them.
  EXPECT_EQ(heard[E_CMD_DZ_DESK_LOGIN], 2);
  play("tap BTN_CONTIUNE");
  seconds(0.5);
  // His own tap is sent at once, whatever was refused before.
  EXPECT_EQ(heard[E_CMD_DZ_DESK_READY], 2);
}

TEST_F(HoldemWalk, WhoWantsToPlayIsReadyInTimeWhateverTheTableTellsOfHim) {
  // Each case is a pause with its seconds left, who is still asked and how often he is refused.
  // Where the last value is left out it is false.
  constexpr struct {
    std::uint8_t secondsLeft;
    bool isAsked, isOtherAsked;
    int refusals;
    bool missesTheNext;  // beginning of a round
  } kPauses[] = {{20, true, false, 1},
                 {20, false, true, 0, true},
                 {20, false, true, 0},
                 {9, false, false, 0},
                 {20, false, false, 1}};
  enter("EXTEND_DZPK", 7);
  play("expect BTN_WAGER_1k");
  for (const auto& [secondsLeft, isAsked, isOtherAsked, refusals, missesTheNext] : kPauses) {
    comeBackToAPause(secondsLeft, isAsked, isOtherAsked, refusals);
    // More requests than refusals means that one was accepted: with 1 refusal the second must
    // come.
    EXPECT_TRUE(until([&] { return heard[E_CMD_DZ_DESK_READY] > refusals; }, 40)) << isAsked << isOtherAsked;
    if (missesTheNext) {
      // Here the next round has begun without him. The login shows it in its first raise, and the
      // following case starts from there.
      mtDzCRLogin table{.ucCurGameStase = 1, .sResult = OK};
      table.kDezhouSeatInfo[0] = {.uiIsExist = 1, .iUserId = UserData::getInstance().userId};
      comeBackTo(table);
      ASSERT_TRUE(until([this] { return state() == GAME_STATE_ADDWAGER_1; }, 10));
      continue;
    }
    // All are ready, so the next round begins, and the following case again interrupts a running
    // table.
    const MessageKey push = keyOf<mtDzSIReady>().going(MessageKey::kPush);
    game.server->pushBytes(peer::packetOf(requestOf(push, mtDzSIReady{.ucIsAllReady = 1, .iTime = 15})));
    seconds(1);
  }
}

TEST_F(HoldemWalk, WhoComesInAPhaseThatIsUnknownPlaysTheNextRound) {
  constexpr std::uint8_t kUnknown = 5;
  enter("EXTEND_DZPK", 7);
  play("expect BTN_WAGER_1k");
  mtDzCRLogin table{.ucCurGameStase = kUnknown, .sResult = OK};
  table.kDezhouSeatInfo[0] = {
      .uiIsExist = 1, .iUserId = UserData::getInstance().userId, .uiUserGold = 20'000};
  comeBackTo(table);
  // The chips must go first; otherwise the last check could be met by those from before the
  // connection was lost.
  ASSERT_TRUE(until([] { return !offers("BTN_WAGER_1k"); }, 10));
  seconds(1);
  // The word that all are ready begins a round that he can take part in, though the phase before
  // it meant nothing to him.
  const MessageKey push = keyOf<mtDzSIReady>().going(MessageKey::kPush);
  game.server->pushBytes(peer::packetOf(requestOf(push, mtDzSIReady{.ucIsAllReady = 1, .iTime = 15})));
  EXPECT_TRUE(until([] { return offers("BTN_WAGER_1k"); }, 5));
}

TEST_F(HoldemWalk, ANoticeRunsOverItsBar) {
  constexpr float kNear = 20;
  enter("EXTEND_DZPK", 7);
  play("expect BTN_WAGER_1k");
  game.server->push(mtPctlNoticeBroadCast{.ucType = 1, .pcContext = "The tide is coming in."});
  play("expect Image_broad");
  const auto& bar = *table().layout()->find("Image_broad");
  const auto& line = *table().layout()->find("cliper");
  // The line lies in a node of its own; that node has to be drawn above the bar, or the text would
  // be hidden behind it.
  EXPECT_GT(line.parent()->z(), bar.z());
  // Compares the middles of both in design coordinates, with 20 units to spare.
  EXPECT_NEAR(line.toDesign({line.size().width / 2, 0}).x, bar.toDesign({bar.size().width / 2, 0}).x, kNear);
}

// Runs the same test for gold that is bought, won in a window, or won without the answer being
// heard.
class HoldemGold : public HoldemWalk, public testing::WithParamInterface<Interruption> {};
INSTANTIATE_TEST_SUITE_P(BoughtOrWon, HoldemGold, testing::Values(kPurchase, kGift, kMissedAnswer));

TEST_P(HoldemGold, ThatComesInAnyPhaseCountsAtOnceAndStays) {
  constexpr int kSetAside = 2000, kForDearerChip = 11'000, kSome = 1000;
  const auto buy = [this](int gold) {
    gain = static_cast<std::uint32_t>(gold);
    // Read before the interruption, since the wait below ends when his own gold is no longer this.
    const auto before = ownGold();
    interrupt(GetParam());
    ASSERT_TRUE(until([&] { return ownGold() != before; }, 5));
  };
  enter("EXTEND_DZPK", 3);
  play("expect BTN_WAGER_2k");
  EXPECT_FALSE(offers("BTN_WAGER_5k"));
  buy(kForDearerChip);
  // The dearer chip was refused before; that it can be pressed now shows that the 11'000 count
  // without a new round.
  EXPECT_TRUE(offers("BTN_WAGER_5k"));
  play("tap BTN_WAGER_1k\nexpect BTN_PASS");
  buy(kSome);
  // Betting one chip of 1k sets 2000 aside at the table, so the label stands that much below the
  // server's gold.
  const std::int64_t known = gold() - kSetAside;
  EXPECT_EQ(drive::shownText("gold"), std::to_string(known));
  ASSERT_TRUE(until([this] {
    press({"BTN_PASS"});
    return state() == GAME_STATE_RESULT;
  }));
  // The server has already settled the round, but the label may not give the outcome away: it
  // grows by the 1000 bought and by nothing else.
  buy(kSome);
  EXPECT_EQ(drive::shownText("gold"), std::to_string(known + kSome)) << "the result is still to be shown";
  play("expect BTN_CONTIUNE");
  // Once the result has been shown, nothing is set aside and the label is the server's gold again.
  EXPECT_EQ(drive::shownText("gold"), std::to_string(gold()));
}
