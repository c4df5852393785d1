// Joining a competition, opening a room or finding one, and what happens until it begins.
#include <algorithm>
#include <cstring>

#include "hall/gold/competition_rooms.h"
#include "tests/hall/gold_test.h"
#include "tests/stage/other_threads.h"

namespace rooms = competition_rooms;

// Checks how competition rooms are numbered, then plays the player's side of a competition against
// a local peer server. Tests press buttons in the hall, hand it the server's messages with
// receive() or let server.on() answer, and look at requests, texts and rooms entered. Request 36
// joins, 38 leaves, 35 asks for the records and 4 for the goods. Of the messages, 0x8024 answers a
// joining and 0x8026 a leaving, 0x9025 lists who waits, 0x9029 starts and 0x902A calls off. Much
// of it concerns answers that come late or are lost with the connection.
TEST(CompetitionRooms, AreNumberedBySpaceAndTier) {
  struct Case {
    int room, space, tier, mode;
  };
  // Three tiers to a space, from room 30 in space 8: room = 30 + 3 * (space - 8) + tier. Space 12
  // with tier 1 gives 30 + 12 + 1 = 43. The mode repeats after three spaces, so 8 and 11 are both
  // mode 0, and 13 is mode 2.
  for (const auto& [room, space, tier, mode] :
       {Case{30, 8, 0, 0}, {38, 10, 2, 2}, {39, 11, 0, 0}, {43, 12, 1, 1}, {45, 13, 0, 2}, {47, 13, 2, 2}}) {
    EXPECT_EQ(rooms::getRoomId(space, tier), room);
    EXPECT_EQ(rooms::getSpaceId(room), space);
    EXPECT_EQ(rooms::getRankLevel(room), tier);
    EXPECT_EQ(rooms::getModeType(room), mode);
  }
  // Space 7 and space 14 lie just outside, and tier 3 does not exist. Without a check on the tier,
  // space 8 with tier 3 would give 33, which is the first room of space 9.
  EXPECT_EQ(rooms::getRoomId(7, 0) + rooms::getRoomId(14, 0) + rooms::getRoomId(8, 3), 0);
  // 29 and 48 are the neighbours of the first and the last room; 0 stands for no room.
  for (const int other : {0, 29, 48, -1}) {
    EXPECT_EQ(rooms::getSpaceId(other), 0);
    EXPECT_EQ(rooms::getRankLevel(other), 0);
    EXPECT_EQ(rooms::getModeType(other), 0);
  }
  EXPECT_EQ(rooms::getDzSpaceId(2), 13);
  EXPECT_EQ(rooms::getDzSpaceId(3), 0);
}

class Competition : public GoldTest {
 protected:
  Competition() { loadHall(); }

  // Builds the list of those who wait. Id 1001 is the player himself, and the order of the ids is
  // the order in the message, so a test can put him behind another.
  static mtPtclCompUserNum_broadcast users(int room, std::initializer_list<int> ids) {
    mtPtclCompUserNum_broadcast push{.ucRoomId = static_cast<std::uint8_t>(room),
                                     .usUserNum = static_cast<std::uint16_t>(ids.size())};
    for (int i = 0; const int id : ids) {
      push.kUser[i].iUserId = id;
      // The index moves on here, after the id has been written to the same entry.
      std::strcpy(push.kUser[i++].pcUserNick, id == 1001 ? "me" : "other");
    }
    return push;
  }
  // The player has joined and waits for others.
  void join(int room, std::uint32_t number = 4711) {
    // Rooms from 39 on, that is spaces 11 to 13, are the custom ones that players open themselves.
    const bool custom = room >= 39;
    receive(0x8024, mtPtclCompJoin_resp{OK, static_cast<std::uint8_t>(room), custom, number});
    receive(0x9025, users(room, {1001}));
  }
  void start() { receive(0x9029, users(0, {1001})); }
  // The records come that he waits for.
  void learn(const mtPtclGetCompInfo_resp& record) {
    receive(record);
    // The record of the last space closes the series, and with it the wait for the records ends.
    receive(space(rooms::kLastSpace));
  }
  // The connection breaks before the answer.
  void loseJoin(const std::string& button) {
    // The server has received the request when the line breaks, but the player never gets an
    // answer. So he may be in or not, and the hall has to find out. The helper returns once a new
    // connection stands.
    const int joined = server.received(36);
    press(button);
    EXPECT_TRUE(server.waitFor(36, joined + 1));
    server.closeAll();
    EXPECT_TRUE(awaitLoss() && until([] { return ServerSocket > 0; }));
    manager.showWait(false);
    hall().removeAllSecondPop(false);  // whether he wants to try again
  }
  // Since the last look, all that was said before it included.
  int farewells() {
    // Requests arrive in the order in which they were sent. When this marker has come, a farewell
    // sent before it has come too, so an absence can be counted without a fixed pause.
    const int marks = server.received(kAnyRequest) + 1;
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(until([&] { return server.received(kAnyRequest) == marks; }));
    // The total is kept as the new starting point: with 2 counted last time and 3 now, the result
    // is 1, and a second call gives 0.
    return server.received(38) - std::exchange(farewells_, server.received(38));
  }
  void type(const std::string& digits) {
    for (const char digit : digits) press(std::string("GDH_SearchBtn") + digit);
  }

 private:
  int farewells_ = 0;
};

TEST_F(Competition, ADuelCountsDownFromThreeAndEntersItsRoomOnce) {
  press("Panel_PK");
  press("Button_MRank2");
  press("Image_PkMatching");
  ASSERT_TRUE(server.waitFor(36));
  EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(36).uiMatchId, 531u);
  EXPECT_TRUE(manager.isShowWait());
  // A start that comes before the player has joined must leave nothing behind that would let him
  // in later.
  start();  // nobody waits yet
  join(31);
  EXPECT_FALSE(manager.isShowWait());
  stage.seconds(4.1);
  // After 4.1 seconds the text already reads 5.0: a second that has begun is counted.
  EXPECT_EQ(text("PkMatchingTime"), texts::get("GDH_PK_MATCHING_TIME1", 5.0));
  receive(0x9025, users(31, {7, 1001}));
  // The message names the other one first, yet the player's own name stands in front.
  EXPECT_EQ(text("Nick1") + " " + text("Nick2"), "me other");

  start();
  EXPECT_FALSE(isShown("PkCancelMatching"));
  // 2.4 seconds are too early and 3.6 are enough, which brackets the countdown of three. The
  // cancel button is gone from its beginning.
  stage.seconds(2.4);
  EXPECT_EQ(roomsEntered, 0);
  stage.seconds(1.2);
  EXPECT_EQ(roomsEntered, 1);
  EXPECT_EQ(manager.getUISwitchToServerType(), 2);
  EXPECT_EQ(user.roomId, 31);
  EXPECT_EQ(user.competitionPrice.uiNum, 1000u);
}

TEST_F(Competition, IsJoinedOnceHoweverOftenThePlayerPresses) {
  press("Panel_PK");
  for (int i = 0; i < 2; ++i) {
    press("Image_PkMatching");
    // Taking the wait away lets the second press reach the button, so something other than the
    // wait has to stop a second request.
    manager.showWait(false);  // as any other reply does
  }
  const int asked = server.received(4);
  // Closing the window with the join unanswered makes the hall ask for the goods. When that
  // request has arrived, a second join would have been counted as well.
  press("GDH_PKUIX");
  EXPECT_TRUE(until([&] { return server.received(4) > asked; })) << "he may have paid";
  EXPECT_EQ(server.received(36), 1);
}

TEST_F(Competition, ACustomRoomIsEnteredAsSoonAsItStarts) {
  press("Panel_DZ");
  press("Button_SelectM2");
  press("Image_GdhCreate");
  ASSERT_TRUE(server.waitFor(36));
  const auto request = server.last<mtPtclCompJoin_invoke>(36);
  // Number 0 asks for a new room, and 42 is the first tier of space 12, the second custom mode. A
  // number typed in the search goes into the same field instead.
  EXPECT_EQ(request.uiMatchId, 0u);
  EXPECT_EQ(request.ucRoomId, 42);
  EXPECT_EQ(request.ucCustom, 1);
  join(42, 81);
  // Room numbers are shown with four digits, so 81 becomes 0081.
  EXPECT_EQ(text("roomno"), "0081");
  press("PokerCreateRoomConfirm");
  ASSERT_TRUE(server.waitFor(139));
  // Unlike the duel there is no countdown here: the room is entered with the message itself.
  start();
  EXPECT_EQ(roomsEntered, 1);
  EXPECT_EQ(manager.getUISwitchToServerType(), 17);
}

// A guest joins by number, so he gets no start button. After his exit a start that still reaches
// him is ignored, even though the server has not yet confirmed his leaving.
TEST_F(Competition, OnlyWhoHasOpenedTheRoomCanStartIt) {
  press("Panel_DZ");
  press("Image_GdhSearch");
  type("4711");
  join(39);
  EXPECT_FALSE(isShown("PkCreateRoomConfirm"));
  press("PkMatchingRoomExit");
  ASSERT_TRUE(server.waitFor(38));
  EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, 39);
  EXPECT_FALSE(isShown("RoomNoIcon"));
  start();
  EXPECT_EQ(roomsEntered, 0);
}

TEST_F(Competition, WhoHasLeftIsNotCalledBack) {
  press("Panel_PK");
  join(30);
  press("PkCancelMatching");
  // The list was sent before the server heard of the leaving. If it counted, it would bring back
  // the panel that he has just closed.
  receive(0x9025, users(30, {1001, 7}));  // was under way
  EXPECT_FALSE(isShown("PkMatchingTime"));
  receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
  join(30);
  EXPECT_TRUE(isShown("PkMatchingTime"));
  start();  // before the panel has shown the button
  stage.seconds(1);
  // The button was still due to appear when the start came. It must not turn up during the
  // countdown.
  EXPECT_FALSE(isShown("PkCancelMatching"));
}

// Over a slow line.
TEST_F(Competition, WhatHeHasLeftIsNoNewsForTheNextWindow) {
  press("Panel_PK");
  press("Image_PkMatching");
  manager.showWait(false);  // as any other reply does
  press("GDH_PKUIX");
  press("Panel_SR");
  // The answer to the duel's join comes when the poker window is open. Neither it nor the list may
  // be taken for poker, and they must not keep him from joining there.
  receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
  receive(0x9025, users(30, {1001}));
  EXPECT_FALSE(isShown("TextWaitingTip"));
  press("Image_PkMatching");
  ASSERT_TRUE(server.waitFor(36, 2));
  // His own poker join is under way, but this list names room 30, so the panel stays closed until
  // room 33 answers.
  receive(0x9025, users(30, {1001, 7}));
  EXPECT_FALSE(isShown("TextWaitingTip"));
  receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
  join(33);
  EXPECT_TRUE(isShown("TextWaitingTip"));
}

// The others come a moment after the answer.
TEST_F(Competition, WhoPressesOnceMoreAndThenLeavesCanJoinAnew) {
  const auto joins = [this] {
    const int marks = server.received(kAnyRequest) + 1;
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(until([&] { return server.received(kAnyRequest) == marks; }));
    return server.received(36);
  };
  enum { kAgain, kForMore, kCutOff };
  for (const int presses : {kAgain, kForMore, kCutOff}) {
    SCOPED_TRACE(presses);
    // Pressing again for the same stakes sends nothing, since he is in already. Other stakes need
    // a join of their own, and so does a press after the connection was lost. Counted from the
    // start, the three rounds see 1, 2 and 2 joins, and one more after he has left.
    const int before = server.received(36), joinsTwice = presses == kAgain ? 0 : 1;
    press("Panel_PK");
    press("Image_PkMatching");
    receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
    EXPECT_EQ(joins(), before + 1);
    if (presses == kForMore) press("Button_MRank2");
    if (presses == kCutOff) {
      server.closeAll();
      EXPECT_TRUE(awaitLoss() && until([] { return ServerSocket > 0; }));
    }
    press("Image_PkMatching");
    receive(0x9025, users(30, {1001}));
    press("PkCancelMatching");
    EXPECT_EQ(joins(), before + 1 + joinsTwice) << "he is in already";
    if (joinsTwice) receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
    receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
    press("Image_PkMatching");
    EXPECT_EQ(joins(), before + 2 + joinsTwice);
    // A refusal ends the round, so that the next one does not start with a join still open.
    receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_SYSTEM});
    press("tips_confirm");
    press("GDH_PKUIX");
  }
}

TEST_F(Competition, WhoIsRefusedCanTryAgainThoughTheAnswerToAnOlderJoinCameLate) {
  press("Panel_PK");
  press("Image_PkMatching");
  // The list comes without an answer to the first join. That answer arrives after the second join
  // and must not be taken as its own, or the refusal that follows would leave the player unable to
  // press a third time.
  receive(0x9025, users(30, {1001}));
  press("PkCancelMatching");
  receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
  press("Image_PkMatching");
  receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
  receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_SYSTEM});
  press("tips_confirm");
  press("Image_PkMatching");
  EXPECT_TRUE(server.waitFor(36, 3));
}

TEST_F(Competition, WhoWaitsForHisNextDuelIsToldWhenTheLineBreaksWhateverHasComeOfTheLast) {
  press("Panel_PK");
  press("Image_PkMatching");
  manager.showWait(false);  // as any other reply does
  press("GDH_PKUIX");
  press("Panel_PK");
  press("Image_PkMatching");
  receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
  receive(0x9025, users(30, {1001, 7}));
  receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
  EXPECT_TRUE(manager.isShowWait());
  // Nothing is expected to listen on this port, so the new connection fails and the notice about
  // trying again appears. It would stay away if the old answers had ended the wait for the second
  // duel.
  manager.setConnectInfo(0, "127.0.0.1", "", 1);
  server.closeAll();
  EXPECT_TRUE(until([this] { return notice() == texts::get("WARN_NET_RETRY"); }));
}

TEST_F(Competition, NobodyPaysForADuelThatBeginsBehindAClosedWindow) {
  // Whatever the server says to the farewell, the duel may have begun and cost something, so the
  // goods are asked for again in each of the three cases.
  for (const Result heard : {OK, FAIL_COMP_NOT_JOINED, FAIL_LEAVE_COMP}) {
    const int joined = server.received(36), left = server.received(38);
    press("Panel_PK");
    press("Image_PkMatching");
    ASSERT_TRUE(server.waitFor(36, joined + 1));
    receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 531});
    press("GDH_PKUIX");  // before the first news of the others
    ASSERT_TRUE(until([&] { return server.received(38) == left + 1; }));
    EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, 30);

    const int asked = server.received(4);
    receive(0x8026, mtPtclCompJoin_resp{.sResult = heard});
    EXPECT_TRUE(until([&] { return server.received(4) > asked; })) << "it has begun, or is over already";
  }
}

TEST_F(Competition, WhoHasLeftIsHeardThoughTheConnectionBreaks) {
  // The count says how many farewells the server receives. If the line breaks before he leaves,
  // one is enough. If the farewell itself is what gets cut off, a second must follow on the new
  // connection.
  struct Case {
    const char* before;  // what the connection breaks
    bool isLetIn;
    int farewells;
    std::string leaving;
  };
  for (const Case& one : {Case{"he closes the window", true, 1, "GDH_PKUIX"},
                          {"he hears that he is in", false, 1, "GDH_PKUIX"},
                          {"his farewell arrives", true, 2, "GDH_PKUIX"},
                          {"his farewell from the panel arrives", true, 2, "PkCancelMatching"}}) {
    SCOPED_TRACE(one.before);
    const int joined = server.received(36), left = server.received(38);
    // The room of the last round would otherwise still be remembered in this one.
    user.competitionRoomId = 0;
    press("Panel_PK");
    press("Image_PkMatching");
    ASSERT_TRUE(server.waitFor(36, joined + 1));
    if (one.isLetIn) receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
    if (one.leaving == "PkCancelMatching") receive(0x9025, users(30, {1001}));
    // Closes the connection on the first farewell when two are expected. With one expected, left +
    // 1 is not below left + 1 and the line stays open.
    server.on(38, [&](peer::Client& client, const Message&) {
      if (server.received(38) < left + one.farewells) client.close();
    });
    if (one.farewells == 1) {
      server.closeAll();
      EXPECT_TRUE(awaitLoss());
      hall().removeAllSecondPop(false);  // whether he wants to try again
      manager.showWait(false);
    }
    press(one.leaving);
    EXPECT_TRUE(until([&] { return server.received(38) == left + one.farewells; }));
    EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, 30);
    receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
    hall().removeAllSecondPop(false);
    hall().removeAllFirstPop(false);
    // Leaves time for a needless repetition, which would raise the count.
    stage.seconds(4);
    EXPECT_EQ(server.received(38), left + one.farewells) << "once he is heard he says no more";
  }
}

TEST_F(Competition, WhoseFarewellIsLostIsHeardBeforeHeLeavesTheHall) {
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
  server.on(38, [&](peer::Client& client, const Message&) {
    if (server.received(38) == 1) client.close();
  });
  press("GDH_PKUIX");
  ASSERT_TRUE(server.waitFor(38) && awaitLoss());
  manager.showWait(false);
  hall().removeAllSecondPop(false);
  // The first farewell went down with the connection. Leaving the hall must not drop it, so it is
  // sent once more on the way out.
  press("Image_BackHall");
  EXPECT_TRUE(until([&] { return server.received(38) == 2; }));
}

// The first farewell breaks the line and the second is refused. By then the player has changed the
// scene, so the refusal has to find him in whichever hall comes next.
TEST_F(Competition, WhoeverWasTooLateIsToldInTheNextHall) {
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
  server.on(38, [&](peer::Client& client, const Message&) {
    if (server.received(38) == 1) return client.close();
    client.send(0x8026, mtPtclCompJoin_resp{.sResult = FAIL_LEAVE_COMP});
  });
  press("GDH_PKUIX");
  ASSERT_TRUE(server.waitFor(38) && awaitLoss());
  for (const int next : {kFishingRoom, kDragonNestHall}) {
    manager.UISwitchTo(next);
    view().server = next == kFishingRoom ? 15 : 0;
    stage.seconds(4);
  }
  EXPECT_TRUE(until([&] { return !view().dialogs.empty(); }));
  EXPECT_EQ(view().text(), texts::failure(FAIL_LEAVE_COMP));
  EXPECT_EQ(server.received(38), 2);
}

// The farewell and the new join concern the same room. If the unanswered farewell were repeated
// after the loss, it would take him out of the duel he has just joined, so it stays at one.
TEST_F(Competition, AnOldFarewellTakesNobodyOutOfWhatHeHasJoinedSince) {
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
  press("GDH_PKUIX");
  ASSERT_TRUE(server.waitFor(38));
  press("Panel_PK");
  press("Image_PkMatching");
  ASSERT_TRUE(server.waitFor(36));
  server.closeAll();
  EXPECT_TRUE(awaitLoss());
  stage.seconds(5);
  EXPECT_EQ(server.received(38), 1);
}

TEST_F(Competition, AFarewellThatIsLostTogetherWithTheNextJoiningIsHeardLater) {
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
  // With no server to reach, the farewell can't be sent and the join that follows fails too. The
  // farewell has to outlast that failure and go out when the right port is back.
  manager.setConnectInfo(0, "127.0.0.1", "", 1);
  server.closeAll();
  ASSERT_TRUE(awaitLoss());
  press("GDH_PKUIX");
  press("Panel_SR");
  press("Image_PkMatching");
  EXPECT_TRUE(until([this] { return notice() == texts::get("WARN_NET_RETRY"); }));
  manager.setConnectInfo(0, "127.0.0.1", "", server.port());
  EXPECT_TRUE(until([&] { return server.received(38) == 1; }));
}

// The server has refused him: he can go on, and hears how.
TEST_F(Competition, WhoLeavesTooLateIsToldWhicheverWindowIsOpen) {
  // The refusal arrives when the description is open instead of the window he left. The custom
  // room is named by its number, here 42, while a duel gets the general text.
  const auto refused = [this](int room, std::uint32_t number) {
    press(room < 39 ? "Panel_PK" : "Panel_DZ");
    receive(0x8024, mtPtclCompJoin_resp{OK, static_cast<std::uint8_t>(room), room >= 39, number});
    press(room < 39 ? "GDH_PKUIX" : "GDH_ModeX");
    press("Image_GDHDesc");
    receive(0x8026, mtPtclCompJoin_resp{.sResult = FAIL_LEAVE_COMP});
    const std::string told = notice();
    press("tips_confirm");
    press("GDH_DescX");
    return told;
  };
  EXPECT_EQ(refused(30, 530), texts::failure(FAIL_LEAVE_COMP));
  EXPECT_EQ(refused(39, 42), texts::get("GDH_CUSTOM_JOIN_REPEAT", 42));
}

TEST_F(Competition, WhoseRecordSaysThatItHasBegunDoesNotLeaveIt) {
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{OK, 31, 0, 531});
  // The third value is the number of seconds left. 60 means that the duel runs, so closing the
  // window afterwards sends no farewell.
  server.on(35, [](peer::Client& client, const Message&) { client.send(space(8, 31, 60)); });
  server.closeAll();
  EXPECT_TRUE(until([&] { return isShown("Image_PkContinue"); }));
  press("GDH_PKUIX");
  stage.seconds(1);
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(server.waitFor(kAnyRequest, 2));
  EXPECT_EQ(server.received(38), 0);
}

// No room has been built for it: whoever waited there would pay for a dark screen.
TEST_F(Competition, NobodyJoinsAKnockoutThoughTheServerHasOpenedIt) {
  press("Panel_TT");
  press("Image_PkMatching");
  EXPECT_EQ(notice(), texts::failure(FAIL_ROOM_NO_OPEN));
  press("tips_confirm");
  press("GDH_PKUIX");
  press("Panel_DZ");
  press("Image_GdhSearch");
  type("4711");
  ASSERT_TRUE(server.waitFor(36));
  EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(36).uiMatchId, 4711u);
  // Who types a number can't know that it belongs to a knockout. The answer reveals it by room 45,
  // which is in space 13, and the hall takes him out again at once.
  join(45);
  EXPECT_EQ(notice(), texts::failure(FAIL_ROOM_NO_OPEN));
  ASSERT_TRUE(server.waitFor(38));
  EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, 45);
}

TEST_F(Competition, ACancelledPokerRoomIsNotEntered) {
  press("Panel_SR");
  join(33);
  stage.frames();
  EXPECT_EQ(text("TextWaitingTip"), texts::get("GDH_POKER_WAIT_0"));
  stage.seconds(1.3);
  // The text has gone round to its first form after 1.3 seconds, so it changes about three times a
  // second.
  EXPECT_EQ(text("TextWaitingTip"), texts::get("GDH_POKER_WAIT_0")) << "in a circle of four";
  start();
  EXPECT_EQ(text("TextWaitingTip"), texts::get("GDH_POKER_WAIT_4"));
  stage.seconds(1);
  receive(space(9, 33));
  receive(0x902A, users(33, {1001}));
  // Three seconds have passed since the start, more than the 2.1 after which a poker table is
  // entered elsewhere here. So it is the calling off that keeps him out.
  stage.seconds(2);
  EXPECT_EQ(roomsEntered, 0);
  EXPECT_EQ(hall().competitions().getCompInfo(9).ucRoomId, 0) << "he has not joined it any more";
  EXPECT_FALSE(isShown("TextWaitingTip"));
  EXPECT_EQ(notice(), texts::get("GDH_CALLED_OFF"));
  press("tips_confirm");
  stage.seconds(0.6);
  // The same message once more, now that he is in nothing: it must stay silent.
  receive(0x902A, users(33, {1001}));
  EXPECT_EQ(notice(), "") << "of nothing that he has joined";
}

TEST_F(Competition, WhoseJoinWasNeverAnsweredEntersWithTheOthers) {
  user.competitionRoomId = 30;  // of an earlier duel
  press("Panel_SR");
  // The answer to the join is missing, but the list names him in room 33. That is enough to
  // replace the remembered room 30, and the start leads to the table.
  receive(0x9025, users(33, {1001}));
  start();
  stage.seconds(2.1);
  EXPECT_EQ(roomsEntered, 1);
  EXPECT_EQ(user.roomId, 33);
}

TEST_F(Competition, ARoomIsFoundByFourDigits) {
  receive(space(12, 43, 60));
  press("Panel_DZ");
  // A custom room that still runs is announced by its number when the window opens.
  EXPECT_EQ(notice(), texts::get("GDH_CUSTOM_JOIN_REPEAT", 1234));
  press("tips_confirm");
  press("Image_GdhSearch");
  // Refused without asking the server, as a join with number 0 opens a new room. The input is
  // cleared for the next try.
  type("0000");
  EXPECT_EQ(notice(), texts::get("GDH_CUSTOM_SEARCH_ROOM_FAIL"));
  EXPECT_EQ(text("Text_Input"), "");
  press("tips_confirm");
  type("47");
  // Takes back the 7, so 4 and 711 make 4711. The request goes out with the fourth digit.
  press("GDH_SearchBtnSub");
  type("711");
  ASSERT_TRUE(server.waitFor(36));
  EXPECT_EQ(server.received(36), 1) << "0000 would have opened a room";
  EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(36).uiMatchId, 4711u);
  receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_USER_NOT_RECORD});
  press("tips_confirm");

  type("1234");  // there the player takes part already
  EXPECT_EQ(roomsEntered, 1);
  EXPECT_EQ(user.roomId, 43);
  EXPECT_EQ(server.received(36), 1);
}

TEST_F(Competition, TellsWhyThePlayerCannotJoin) {
  // Returns the notice and, if the exchange window came after it, a mark for that. The window is
  // closed again, so the next refusal meets the same screen.
  const auto refusal = [&](Result result) {
    stage.seconds(0.6);
    receive(0x8024, mtPtclCompJoin_resp{.sResult = result});
    const std::string told = notice();
    press("tips_confirm");
    const bool offersExchange = isShown("GDH_ExcX");
    if (offersExchange) press("GDH_ExcX");
    return told + (offersExchange ? " > exchange" : "");
  };
  press("Panel_DZ");
  EXPECT_EQ(refusal(FAIL_GOODS_NOT_ENOUGH), texts::failure(FAIL_GOODS_NOT_ENOUGH) + " > exchange");
  EXPECT_EQ(refusal(FAIL_SYSTEM), texts::failure(FAIL_SYSTEM));
  EXPECT_EQ(refusal(FAIL_NOT_MATCH_TIME), texts::failure(FAIL_NOT_MATCH_TIME)) << "the server named no hours";
  // The hours are numbers such as 930 for 09:30. Two pairs give two lines; without them the
  // general text is used, as checked just before.
  user.setRoomInfoComp(0, {30, 8, 4, 0, {930, 1130, 1900, 2100}});
  EXPECT_EQ(refusal(FAIL_NOT_MATCH_TIME),
            texts::get("LCOMPROOM_TIME_ERR", "\n", "09:30-11:30\n19:00-21:00\n"));
  // In the search the same results read differently: missing goods get the text about joining, and
  // a system failure counts as a room that was not found.
  press("Image_GdhSearch");
  EXPECT_EQ(refusal(FAIL_GOODS_NOT_ENOUGH), texts::get("GDH_JOIN_NO_PROP") + " > exchange");
  EXPECT_EQ(refusal(FAIL_SYSTEM), texts::get("GDH_CUSTOM_SEARCH_ROOM_FAIL"));
  EXPECT_EQ(refusal(FAIL_VIP_NOT_ENOUGH), texts::failure(FAIL_VIP_NOT_ENOUGH));
  press("GDH_SearchX");

  // 999 chips are too few, and the hall says so itself: the server receives no join.
  user.setPropNum(kChips, 999);
  press("Image_GdhCreate");
  EXPECT_EQ(notice(), texts::get("GDH_JOIN_NO_PROP"));
  EXPECT_EQ(server.received(36), 0);
}

TEST_F(Competition, AJoinedOneCanBeContinuedUntilItsTimeIsOver) {
  // Five seconds remain. After 3 the duel can still be continued; after 3 + 2 its time is up and
  // the button for a new search returns.
  receive(space(8, 32, 5));
  press("Panel_PK");
  EXPECT_TRUE(isShown("Image_PkContinue"));
  EXPECT_FALSE(isShown("Image_PkMatching"));
  stage.seconds(3);
  EXPECT_TRUE(isShown("Image_PkContinue"));
  stage.seconds(2);
  EXPECT_TRUE(isShown("Image_PkMatching"));

  press("GDH_PKUIX");
  receive(space(8, 32, 60));
  press("Panel_PK");
  press("Button_MRank1");
  // The record for room 32 comes again while he looks at the first rank. It must not move the
  // choice, and going on still leads to room 32.
  receive(space(8, 32, 60));
  EXPECT_FALSE(hall().find<engine::Widget>("Button_MRank1")->isEnabled()) << "he still looks at it";
  press("Image_PkContinue");
  EXPECT_EQ(roomsEntered, 1);
  EXPECT_EQ(user.roomId, 32);
}

TEST_F(Competition, WhatBeginsWithoutThePlayerCanBeContinued) {
  press("Panel_PK");
  join(31);
  const int asked = server.received(35), askedForGoods = server.received(4);
  server.closeAll();
  EXPECT_TRUE(until([&] { return server.received(35) > asked; }));
  EXPECT_TRUE(until([&] { return server.received(4) > askedForGoods; })) << "it may even be over";
  EXPECT_FALSE(isShown("PkMatchingTime"));
  // The record knows no running duel yet, so he can search again. The hall still has to remember
  // that he was waiting.
  receive(space(8));  // not yet
  EXPECT_TRUE(isShown("Image_PkMatching"));

  server.on(35, [](peer::Client& client, const Message&) { client.send(space(8, 31, 60)); });
  // The start does not say what has begun, so the hall asks for the record, and that brings the
  // button for going on.
  start();
  EXPECT_TRUE(until([&] { return isShown("Image_PkContinue"); }));
  EXPECT_FALSE(manager.isShowWait());
  press("Image_PkContinue");
  EXPECT_EQ(user.roomId, 31);
}

// Not even the panel has opened.
TEST_F(Competition, WhoIsCutOffRightAfterTheReplyIsNotForgotten) {
  press("Panel_PK");
  // No list follows, so the panel never opens. The answer alone has to be enough to ask for the
  // record after the loss.
  receive(0x8024, mtPtclCompJoin_resp{OK, 31, 0, 4711});
  const int asked = server.received(35);
  server.closeAll();
  EXPECT_TRUE(until([&] { return server.received(35) > asked; }));
  server.on(35, [](peer::Client& client, const Message&) { client.send(space(8, 31, 60)); });
  start();
  EXPECT_TRUE(until([&] { return isShown("Image_PkContinue"); }));

  press("GDH_PKUIX");
  // He may have meant the search when he closed the window, so he is told that the duel can no
  // longer be left.
  EXPECT_EQ(notice(), texts::failure(FAIL_LEAVE_COMP)) << "it may have turned under his finger";
  press("tips_confirm");
  press("Panel_DZ");
  receive(0x8024, mtPtclCompJoin_resp{OK, 42, 1, 1234});
  server.on(35, [](peer::Client& client, const Message&) { client.send(space(12, 42, 60)); });
  server.closeAll();
  EXPECT_TRUE(until([&] { return notice() == texts::get("GDH_CUSTOM_JOIN_REPEAT", 1234); }));
}

TEST_F(Competition, WhoIsCutOffTwiceStillHearsOfWhatHasBegunWithoutHim) {
  press("Panel_PK");
  join(31);
  // The request for the record is cut off as well. The hall has to ask again on the connection
  // after that, although no further message tells it to.
  server.on(35, [](peer::Client& client, const Message&) { client.close(); });
  const int asked = server.received(35);
  server.closeAll();
  EXPECT_TRUE(until([&] { return server.received(35) > asked; }));
  server.on(35, [](peer::Client& client, const Message&) { client.send(space(8, 31, 60)); });
  EXPECT_TRUE(until([&] { return isShown("Image_PkContinue"); }));
}

TEST_F(Competition, ACustomRoomIsKeptForWhoIsCutOffUntilItBegins) {
  press("Panel_DZ");
  join(42, 1234);
  // With 0 seconds the room still waits and its panel stays. With 60 it has begun: the panel goes,
  // and he is told the number.
  for (const std::uint32_t seconds : {0, 60}) {
    const int asked = server.received(35);
    // Seconds are copied into the handler, because the server keeps it beyond this round of the
    // loop.
    server.on(35, [=](peer::Client& client, const Message&) { client.send(space(12, 42, seconds)); });
    server.closeAll();
    EXPECT_TRUE(until([&] { return server.received(35) > asked; }));
    EXPECT_EQ(server.last<mtPtclGetCompInfo_invoke>(35).ucSpaceId, 12);
    EXPECT_TRUE(until([&] { return isShown("PokerCreateRoomExit") == (seconds == 0); }));
  }
  EXPECT_EQ(notice(), texts::get("GDH_CUSTOM_JOIN_REPEAT", 1234));
}

TEST_F(Competition, ARoomThatThePlayerHasLeftIsNotEnteredByItsNumber) {
  press("Panel_DZ");
  press("Image_GdhSearch");
  join(42, 1234);
  receive(space(12, 42));     // asked for after a loss: it waits for others
  // A running duel concerns another space and must not close the panel of the room that still
  // waits.
  receive(space(8, 30, 60));  // another competition, which runs
  EXPECT_TRUE(isShown("PokerCreateRoomExit"));
  press("PokerCreateRoomExit");
  receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
  // The record had marked this number as his own. After leaving he has to ask the server again
  // instead of walking in.
  type("1234");
  EXPECT_TRUE(server.waitFor(36));
  EXPECT_EQ(roomsEntered, 0);
}

TEST_F(Competition, AServerThatIsGoneIsNotAskedWithoutPause) {
  int losses = 0;
  engine::subscribe(hall(), events::kNetState, [&](const engine::Event&) { ++losses; });
  press("Panel_DZ");
  join(42);
  manager.setConnectInfo(0, "127.0.0.1", "", 1);
  server.closeAll();
  // Goes frame by frame and lets the other threads finish each time, so that failed attempts are
  // counted where they occur. The limits allow 5 to 19 losses over 1200 frames.
  for (int frames = 0; frames < 20 * 60; ++frames) {
    stage.frames();
    awaitOtherThreads();
  }
  EXPECT_GT(losses, 4);
  EXPECT_LT(losses, 20) << "an attempt may be told twice";
}

TEST_F(Competition, WhoHasJoinedASingleOneAlreadyIsToldAndCanContinue) {
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
  EXPECT_EQ(notice(), texts::failure(FAIL_COMP_JOIN_REPEAT));
  // The refusal does not say where he is in. The record does: room 32, which the button then
  // enters.
  learn(space(8, 32, 60));
  EXPECT_FALSE(manager.isShowWait());
  press("tips_confirm");
  press("Image_PkContinue");
  EXPECT_EQ(user.roomId, 32);
}

TEST_F(Competition, WhoIsInACustomRoomAlreadyIsToldItsNumber) {
  const auto told = [&] {
    receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
    const std::string text = notice();
    press("tips_confirm");
    learn(space(8));
    stage.seconds(0.6);
    return text;
  };
  // Room 30 is a duel and has no number to tell, so the general text is used and the remembered
  // room is left alone.
  user.competitionRoomId = 30;
  press("Panel_DZ");
  EXPECT_EQ(told(), texts::failure(FAIL_COMP_JOIN_REPEAT));
  EXPECT_EQ(user.competitionRoomId, 30) << "nothing is known of another";

  join(39, 42);
  // The leaving is never confirmed, so his last known room, number 42, is the best explanation for
  // the refusal. A running room in the records takes its place afterwards.
  press("PkMatchingRoomExit");  // the server never hears of it
  EXPECT_EQ(told(), texts::get("GDH_CUSTOM_JOIN_REPEAT", 42));
  receive(space(12, 43, 60));
  EXPECT_EQ(told(), texts::get("GDH_CUSTOM_JOIN_REPEAT", 1234));
  EXPECT_EQ(user.competitionRoomId, 43);
  EXPECT_EQ(user.roomNumber, 1234);

  press("GDH_ModeX");
  press("Panel_PK");
  EXPECT_EQ(told(), texts::get("GDH_CUSTOM_JOIN_REPEAT", 1234)) << "there is nothing to go on with here";
}

// His broken line has taken the search from his screen, not from the server.
TEST_F(Competition, WhoIsRefusedBecauseHeStillWaitsLeavesWithTheWindowUnlessItHasBegun) {
  struct Case {
    const char* where;
    mtPtclGetCompInfo_resp record;
    int leaves;  // this room
  };
  // A search that waits can be left, a competition that runs must not be. With an empty record the
  // room he joined counts, 31; a record of a waiting search wins over it, so 32 is left.
  for (const Case& one : {Case{"in the search", space(8), 31},
                          {"in another search, as the server says", space(8, 32), 32},
                          {"in a duel for other stakes", space(8, 32, 60), 0},
                          {"at a poker table", space(9, 33, 60), 0},
                          {"in a room of his friends", space(11, 39, 60), 0}}) {
    SCOPED_TRACE(one.where);
    const int left = server.received(38);
    press("Panel_PK");
    press("Button_MRank2");
    join(31);
    server.closeAll();
    EXPECT_TRUE(awaitLoss() && until([] { return ServerSocket > 0; }));
    press("Image_PkMatching");
    receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
    EXPECT_EQ(notice(), texts::failure(FAIL_COMP_JOIN_REPEAT));
    press("tips_confirm");
    EXPECT_TRUE(manager.isShowWait()) << "he might close the window before it is known";
    learn(one.record);
    stage.seconds(0.6);
    if (!notice().empty()) press("tips_confirm");  // the number of that room
    press("GDH_PKUIX");
    const int marks = server.received(kAnyRequest) + 1;
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(until([&] { return server.received(kAnyRequest) == marks; }));
    // The comparison adds 1 where a farewell is due and 0 where he plays.
    EXPECT_EQ(server.received(38), left + (one.leaves != 0));
    if (one.leaves != 0) {
      EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, one.leaves);
      receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
    }
    hall().removeAllSecondPop(false);
    // An empty record for the same space clears what this round has taught the hall.
    receive(space(one.record.ucSpaceId));
  }
}

// The duel that he has left counts down.
TEST_F(Competition, WhoWaitsElsewhereAfterADuelLeavesWithTheWindowThoughHisLineHasBroken) {
  enum { kAtOnce, kWhenRecordsHaveCome, kWhenRefusedToo };
  // He can close the window before the records come, after them, or after a further refusal. In
  // each round the farewell must name room 33, where he waits, and not room 30, which runs.
  for (const int closes : {kAtOnce, kWhenRecordsHaveCome, kWhenRefusedToo}) {
    SCOPED_TRACE(closes);
    receive(space(8, 30, 60));
    press("Panel_SR");
    press("Image_PkMatching");
    join(33);
    server.closeAll();
    EXPECT_TRUE(awaitLoss() && until([] { return ServerSocket > 0; }));
    if (closes == kWhenRefusedToo) {
      press("Image_PkMatching");
      receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
      press("tips_confirm");
    }
    if (closes != kAtOnce)
      for (const auto& record : {space(8, 30, 60), space(9, 33), space(13)}) receive(record);
    press("GDH_PKUIX");
    EXPECT_EQ(farewells(), 1);
    EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, 33);
    receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
  }
}

// A duel still ran when he opened a room of his own; it is over when he looks for his friends'.
TEST_F(Competition, WhoHasLeftHisOwnRoomLeavesThatOfHisFriendsThoughOnlyItsRecordTellsOfIt) {
  receive(space(8, 30, 60));
  press("Panel_DZ");
  join(39);
  press("PkMatchingRoomExit");
  receive(0x8026, mtPtclCompJoin_resp{.sResult = OK});
  // Also takes the first farewell out of the count, so the one at the end is measured by itself.
  EXPECT_EQ(farewells(), 1);
  receive(space(8));
  press("Image_GdhSearch");
  type("432");
  // The fourth digit sends the join, and its answer is lost. That he is in room 43 he learns from
  // the record alone, and closing the search must not lose it.
  loseJoin("GDH_SearchBtn1");
  receive(space(12, 43));
  press("GDH_SearchX");
  press("GDH_ModeX");
  EXPECT_EQ(farewells(), 1);
  EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, 43);
}

TEST_F(Competition, NobodyLeavesWhatHePlaysBecauseAnotherJoinWasNotAnswered) {
  receive(space(8, 30, 60));
  user.competitionRoomId = 30;
  press("Panel_DZ");
  // The lost join leaves it open whether he is in a new room. As a duel is known to run, closing
  // the window must not send a farewell that could hit it.
  loseJoin("Image_GdhCreate");
  press("GDH_ModeX");
  EXPECT_EQ(farewells(), 0);

  press("Panel_SR");
  press("Image_PkMatching");
  receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
  press("tips_confirm");
  // The records end without naming a running competition, yet the refusal counts: it is remembered
  // beyond the next lost join.
  receive(space(rooms::kLastSpace));
  loseJoin("Image_PkMatching");
  press("GDH_PKUIX");
  EXPECT_EQ(farewells(), 0) << "the server has said that he plays";
}

// He waits for a duel already, and presses other stakes.
TEST_F(Competition, WhoseOtherJoinWasNotAnsweredLeavesTheDuelThatHeWaitsForUnlessItHasBegun) {
  // With 60 seconds the duel in room 30 has begun and is not left. With 0 it still waits, and one
  // farewell goes out for it, not for the other stakes whose join was never answered.
  for (const std::uint32_t seconds : {60, 0}) {
    SCOPED_TRACE(seconds);
    press("Panel_PK");
    receive(0x8024, mtPtclCompJoin_resp{OK, 30, 0, 530});
    press("Button_MRank2");
    loseJoin("Image_PkMatching");
    receive(space(8, 30, seconds));
    press("GDH_PKUIX");
    EXPECT_EQ(farewells(), seconds == 0);
    hall().removeAllSecondPop(false);
    receive(space(8));
  }
  EXPECT_EQ(server.last<mtPtclCompJoin_invoke>(38).ucRoomId, 30);
}

TEST_F(Competition, WhoIsRefusedBecauseHisRoomStillWaitsIsToldWhenItBegins) {
  press("Panel_DZ");
  receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
  press("tips_confirm");
  // The refusal did not say which room it was. The start makes the hall ask, and the record shows
  // a custom room, which is named by its number.
  server.on(35, [](peer::Client& client, const Message&) { client.send(space(11, 39, 60)); });
  start();
  EXPECT_TRUE(until([&] { return notice() == texts::get("GDH_CUSTOM_JOIN_REPEAT", 1234); }));
}

// He has started the game anew since, and presses other stakes.
TEST_F(Competition, WhatBeginsForWhoWasRefusedIsNotLeft) {
  // Nothing is remembered and the record is empty, so the hall can't tell what he was refused for.
  // When it begins, the record names room 32, and closing the window must not leave it.
  user.competitionRoomId = 0;
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
  press("tips_confirm");
  learn(space(8));
  server.on(35, [](peer::Client& client, const Message&) { client.send(space(8, 32, 60)); });
  start();
  EXPECT_TRUE(until([&] { return isShown("Image_PkContinue"); }));
  press("GDH_PKUIX");
  EXPECT_EQ(notice(), texts::failure(FAIL_LEAVE_COMP));
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(server.waitFor(kAnyRequest));
  EXPECT_EQ(server.received(38), 0);
}

TEST_F(Competition, WhoPlaysElsewhereStaysThereThoughHisLineBreaksBeforeTheRecordsCome) {
  receive(space(9, 33, 60));
  press("Panel_PK");
  receive(0x8024, mtPtclCompJoin_resp{.sResult = FAIL_COMP_JOIN_REPEAT});
  // The records that would explain the refusal never come. What was known before, a running table
  // in room 33, has to be enough to hold back the farewell.
  server.closeAll();
  ASSERT_TRUE(awaitLoss() && until([] { return ServerSocket > 0; }));
  manager.showWait(false);           // as a new connection does
  hall().removeAllSecondPop(false);  // whether he wants to try again
  press("tips_confirm");
  press("GDH_PKUIX");
  manager.send(Request{kAnyRequest});
  EXPECT_TRUE(server.waitFor(kAnyRequest));
  EXPECT_EQ(server.received(38), 0);
}
