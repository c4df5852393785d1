// Who may come to the desk: the game server over real connections.
#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <cstring>
#include <span>
#include <string_view>
#include <thread>

#include "core/goods.h"
#include "engine/files.h"
#include "net/protocol/challenge.h"
#include "net/protocol/contest.h"
#include "net/protocol/gifts.h"
#include "net/protocol/hall.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/ranks.h"
#include "net/protocol/tasks.h"
#include "tests/peer/answers.h"
#include "tests/peer/caller.h"
#include "tests/peer/fishing/duels.h"
#include "tests/stage/in_source.h"

namespace {

using peer::Caller;

// Sends real messages to a game server in this process and checks whom it lets to a desk, how long
// it keeps a seat and what it books. A player connects with his key, then logs in to a room with
// the digests of its files, and each reply is awaited before the next step. Time stands still
// until advance() moves it. The commands at the desk skip the network: they go through
// fishing->with() straight to the desk, and the results are read from world.
class FishingServerTest : public testing::Test {
 protected:
  FishingServerTest() {
    engine::files::setPackagedRoot(inSource("pack"));
    engine::files::setSearchPaths({"", "config"});
    server.advance(0);  // no time passes but what a test hands in
    world.userId = 1001;
    fishing->plan({.seat = 2, .rivals = 0, .events = false});
  }

  static mtPtclLoginRoom_body login(std::int16_t room) {
    mtPtclLoginRoom_body request{.sRoomId = room};
    // Taken from the same tables that a desk uses, so the login passes unless a test changes a
    // digest.
    const auto digests = peer::DeskTables().digests(room);
    std::memcpy(request.pcDataMd5, digests.data(), sizeof request.pcDataMd5);
    return request;
  }
  mtConnectGame_invoke connection() const { return {.iUserId = 1001, .iSessionKey = world.loginKey}; }
  // Into a room; answers the result.
  int come(Caller& player, std::int16_t room = 1) const {
    // A login is heard only from someone who has connected, so both go out together. Only the
    // answer to the second is awaited.
    player.send(connection());
    player.send(login(room));
    return player.hear<mtPtclLoginRoom_resp>().sResult;
  }
  template <class Record>
  void command(const Record& record) const {  // from the player's client to his desk
    mtPtclFLDesk_All all{};
    std::memcpy(all.pucRecord, &record, sizeof record);
    all.ucCMDId = Record::kId;
    // Runs within with(), as the server owns the desk.
    fishing->with([&](peer::Desk& desk) { desk.command(all); });
  }
  int bullets() const {
    return fishing->with([](peer::Desk& desk) { return desk.player(desk.own()).bullets; });
  }
  static void leave(Caller& player, std::int16_t room) {
    player.send(mtPtclLeaveRoom_body{.sRoomId = room});
    // Waiting for the answer makes sure that the server has dealt with the leaving before the test
    // goes on.
    player.hear<mtPtclLeaveRoom_resp>();
  }
  void lose(std::unique_ptr<Caller>& player) const {
    // The server notices a closed connection only after a while. Time that is advanced before that
    // would not count as time away.
    player.reset();
    while (!fishing->isLeftAlone()) std::this_thread::yield();
  }

  // Built in this order because answerEverything() needs both the world and the server.
  peer::World world;
  peer::GameServer server;
  std::shared_ptr<peer::Fishing> fishing = peer::answerEverything(server, world).fishing;
};

}  // namespace

TEST_F(FishingServerTest, AdmitsThoseWhoConnectedAndKnowItsFiles) {
  Caller player(server.port());
  player.send(login(1));  // not yet heard
  player.send(mtConnectGame_invoke{.iUserId = 1001, .iSessionKey = 1});
  EXPECT_LT(player.hear<mtConnectGame_resp>().iResult, 0);
  player.send(connection());
  EXPECT_EQ(player.hear<mtConnectGame_resp>().iResult, OK);
  mtPtclLoginRoom_body old = login(1);
  // One changed byte in one digest is enough for a refusal, and no desk may be set up for it.
  ++old.pcDataMd5[6][0];
  player.send(old);
  EXPECT_EQ(player.hear<mtPtclLoginRoom_resp>().sResult, FAIL_ROOM_CFG);
  EXPECT_FALSE(fishing->hasDesk());
  player.send(login(1));
  const auto reply = player.hear<mtPtclLoginRoom_resp>();
  EXPECT_EQ(reply.sResult, OK);
  // The seat is the one in the plan of the fixture.
  EXPECT_EQ(reply.ucSeatId, 2);
  EXPECT_EQ(reply.ucRoomArgD, 10);
}

TEST_F(FishingServerTest, KeepsTheSeatOfALostPlayerForAMinute) {
  auto player = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*player), OK);
  lose(player);
  // One second short of the minute the seat is still his, so a fresh login is refused. After 61
  // seconds the desk is gone and the same login opens a new one.
  fishing->advance(59);
  player = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*player), FAIL_ENTER_ROOM_ALREADY);
  lose(player);
  fishing->advance(61);
  EXPECT_FALSE(fishing->hasDesk());
  player = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*player), OK);
}

TEST_F(FishingServerTest, KeepsASeatInTheNestNoLongerForWhoAsksForOtherRooms) {
  auto player = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*player, 25), OK);
  // Three rounds of 19 + 1 seconds make 60, and the last second below makes 61. If a refused login
  // started the minute again, the seat would still be held at the end.
  for (int time = 0; time < 3; ++time) {
    lose(player);
    fishing->advance(19);
    player = std::make_unique<Caller>(server.port());
    EXPECT_EQ(come(*player), FAIL_ENTER_ROOM_ALREADY);
    fishing->advance(1);
  }
  lose(player);
  fishing->advance(1);
  player = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*player), OK);
}

TEST_F(FishingServerTest, KeepsASeatInTheNestNoLongerForWhoseOldConnectionEndsLater) {
  auto old = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*old, 25), OK);
  Caller player(server.port());
  EXPECT_EQ(come(player), FAIL_ENTER_ROOM_ALREADY);
  old.reset();
  // The seat is held for the first connection, so the minute runs although the player is connected
  // by another. His refused login at 59 seconds does not prolong it: 59 + 2 = 61 sets him free.
  fishing->advance(59);
  EXPECT_EQ(come(player), FAIL_ENTER_ROOM_ALREADY);
  fishing->advance(2);
  EXPECT_EQ(come(player), OK);
}

// A contest that goes on without him keeps it for him.
TEST_F(FishingServerTest, WhoComesBackToHisRoomIsToldIfHisSeatIsGone) {
  const struct {
    std::int16_t room;
    int away;  // seconds
    std::int16_t result;
  } kReturns[] = {{1, 59, OK},
                  {1, 61, FAIL_NOT_ON_DESK},   // an ordinary room
                  {22, 61, FAIL_NOT_ON_DESK},  // a bay
                  {25, 61, FAIL_NOT_ON_DESK},  // the dragon nest
                  {28, 61, FAIL_NOT_ON_DESK},  // the cave
                  {11, 61, FAIL_NOT_ON_DESK},  // the grand prix
                  {12, 61, OK},                // a quick match
                  {30, 61, OK},                // a duel
                  {33, 61, OK},                // poker
                  {48, 61, OK}};               // a challenge
  for (const auto& [room, away, result] : kReturns) {
    SCOPED_TRACE(room);
    auto player = std::make_unique<Caller>(server.port());
    EXPECT_EQ(come(*player, room), OK);
    lose(player);
    fishing->advance(away);
    player = std::make_unique<Caller>(server.port());
    player->send(connection());
    // He asks for the state of his desk instead of logging in, as a client does that believes it
    // still has a seat.
    mtPtclFLDesk_All restore{};
    restore.ucCMDId = E_CMD_FL_DESK_RESTORE;
    // 25 is the number of the desk's messages here, not the nest. It is 0x19, and the reply to it
    // is 0x8019.
    player->sendBytes(messageOf(25, restore));
    EXPECT_EQ(player->hear<mtPtclFLDesk_All>(0x8019).kCRRestore.sResult, result);
    // Gives up a seat that was kept, so that the next room starts without one.
    leave(*player, room);
  }
}

TEST_F(FishingServerTest, StaysWithWhoHasComeBackWhenWordsOfHisFirstVisitArriveLate) {
  Caller first(server.port());
  first.send(connection());
  EXPECT_EQ(first.hear<mtConnectGame_resp>().iResult, OK);
  Caller player(server.port());
  EXPECT_EQ(come(player), OK);
  // The late words come from the connection that he has left behind. They must not take the seat
  // from the newer one, or his leaving below would not clear the desk.
  first.send(connection());
  first.hear<mtConnectGame_resp>();
  first.send(login(1));
  leave(player, 1);
  EXPECT_FALSE(fishing->hasDesk()) << "he is still heard";
}

TEST_F(FishingServerTest, GivesBackAnArmedTorpedoToWhoAsksForIt) {
  constexpr int kBronze = 14, kItem = 18;
  Caller player(server.port());
  EXPECT_EQ(come(player), OK);
  const std::uint32_t before = world.goods[kItem];
  // Armed and called off twice, then armed and kept. That one torpedo is missing in every round
  // shows that each call has brought the last one back.
  for (const bool asks : {true, true, false}) {
    command(mtDeskCIFishSkill{.ucSeatId = 2, .usSkillId = kBronze});
    EXPECT_EQ(world.goods[kItem], before - 1);
    if (asks) command(mtDeskCIFishSkill{.ucSeatId = 2, .usSkillId = kBronze, .ucIsCancel = 1});
  }
  leave(player, 1);
  // Leaving is not calling off: the torpedo that is still armed stays spent.
  EXPECT_EQ(world.goods[kItem], before - 1);
}

TEST_F(FishingServerTest, TheHallHearsOfTheCardsThatWereOpenAtALostSeat) {
  auto player = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*player), OK);
  fishing->with([](peer::Desk& desk) { desk.offerCards(); });
  command(mtDeskCIOpenCard{});
  lose(player);
  Caller hall(server.port());
  // Asks over a connection of its own, as the player's is gone. The first entry of the list is the
  // one that grows.
  const auto told = [&] {
    hall.send(kAllGoods);
    return hall.hear<mtPtclGetPackage_resp>().kGoods[0].uiNum;
  };
  // Read while the seat is still kept, so the cards are not paid yet. That happens when the minute
  // is over.
  const std::uint32_t before = told();
  fishing->advance(61);
  EXPECT_GT(told(), before);
}

TEST_F(FishingServerTest, AMatchThatGoesOnWithoutHimPaysItsPrize) {
  constexpr int kQuickMatch = 12, kSeconds = 20;
  fishing->plan({.seat = 2, .rivals = 0, .events = false, .seconds = kSeconds});
  Caller player(server.port());
  EXPECT_EQ(come(player, kQuickMatch), OK);
  leave(player, kQuickMatch);
  // Read after he has come and gone, so that only the prize can change it.
  const std::uint32_t before = world.goods[kGold];
  fishing->advance(kSeconds + 1);
  EXPECT_EQ(world.goods[kGold], before + 5000);
}

TEST_F(FishingServerTest, TakesTheTimeInTheCaveFromTheDayOnWhichItPasses) {
  constexpr int kCave = 28, kOfDay = 300;
  world.userId = 0;
  world.welcome(world.accounts.add("captain", {}));
  Caller player(server.port());
  EXPECT_EQ(come(player, kCave), OK);
  // Only whole seconds are taken: 100.5 leaves 200 of the 300. The half second stays over.
  fishing->advance(100.5);
  EXPECT_EQ(world.caveSeconds, kOfDay - 100);
  // Changed while the server waits, as it works on the same world.
  server.whileWaiting([&] { world.beginDay(); });
  fishing->advance(20);
  // The new day starts with 300 again and pays only for what passes in it: 300 - 20 = 280.
  EXPECT_EQ(world.caveSeconds, kOfDay - 20);
}

TEST_F(FishingServerTest, TakesNoFeeForADuelFromWhoStillSitsInTheNest) {
  constexpr int kJoin = 36, kJoined = 0x8024, kNest = 25, kDuel = 30;
  auto player = std::make_unique<Caller>(server.port());
  EXPECT_EQ(come(*player, kNest), OK);
  // No time passes after this, so the seat in the nest is still his when he asks for the duel.
  lose(player);
  player = std::make_unique<Caller>(server.port());
  // 36 is 0x24, so the reply comes as 0x8024.
  player->sendBytes(messageOf(kJoin, mtPtclCompJoin_invoke{kDuel, kDuel, 0}));
  EXPECT_EQ(player->hear<mtPtclCompJoin_resp>(kJoined).sResult, FAIL_IN_GAME_FishingDragon);
}

TEST_F(FishingServerTest, ADuelShowsTheFaceThatThePlayerHasChosen) {
  constexpr int kJoin = 36, kAreThere = 0x9025, kDuel = 30;
  world.headIcon = 4;
  Caller player(server.port());
  player.send(connection());
  player.sendBytes(messageOf(kJoin, mtPtclCompJoin_invoke{kDuel, kDuel, 0}));
  player.hear<mtPtclCompJoin_resp>(0x8024);
  // The list of those who are there is sent as time passes, not with the reply.
  server.advance(5);
  EXPECT_EQ(player.hear<mtPtclCompUserNum_broadcast>(kAreThere).kUser[0].sHeadIconId, 4);
  for (const std::uint16_t face : {4, 6}) {  // he changes it in the hall and goes on
    world.headIcon = face;
    player.send(login(kDuel));
    // The login has to read the face anew each time. The one from the time of joining would still
    // be 4 in the second round.
    EXPECT_EQ(player.hear<mtPtclLoginRoom_resp>().kUserInfo.usUserIconId, face);
    leave(player, kDuel);
  }
}

TEST_F(FishingServerTest, WhoSeeksADuelAgainIsRefusedAndGoesOnSeekingTheFirst) {
  constexpr int kJoin = 36, kAreThere = 0x9025, kDuel = 30;
  Caller player(server.port());
  player.send(connection());
  // The second request is refused, yet the number of players goes on from 1 to 2. A search begun
  // anew would show 1 again.
  for (const auto& [result, players] : {std::pair(OK, 1), std::pair(FAIL_COMP_JOIN_REPEAT, 2)}) {
    player.sendBytes(messageOf(kJoin, mtPtclCompJoin_invoke{kDuel, kDuel, 0}));
    EXPECT_EQ(player.hear<mtPtclCompJoin_resp>(0x8024).sResult, result);
    server.advance(5);
    EXPECT_EQ(player.hear<mtPtclCompUserNum_broadcast>(kAreThere).usUserNum, players);
  }
}

TEST_F(FishingServerTest, TakesAWholeMapForAVisitThatGoesOnUntilItsTimeIsOver) {
  constexpr int kHiddenSea = 29, kSeconds = 20;
  constexpr std::size_t kMapPiece = 28;
  fishing->plan({.seat = 2, .rivals = 0, .events = false, .seconds = kSeconds});
  Caller player(server.port());
  // A whole map has 8 pieces. With 7 he is refused, and with 8 they are all taken.
  world.goods[kMapPiece] = 7;
  EXPECT_EQ(come(player, kHiddenSea), FAIL_GOODS_NOT_ENOUGH);
  world.goods[kMapPiece] = 8;
  EXPECT_EQ(come(player, kHiddenSea), OK);
  EXPECT_EQ(server.whileWaiting([&] { return world.seaMapVisit.seconds; }), kSeconds)
      << "it is his at once, should the server end";
  EXPECT_EQ(world.goods[kMapPiece], 0u);

  const std::uint32_t gold = world.goods[kGold];
  command(mtDeskCIBulletAdd{.ucBulletId = 1, .ucSeatId = 2});
  // He starts with 50 bullets. The shot takes one of them and no gold.
  EXPECT_EQ(bullets(), 49);
  EXPECT_EQ(world.goods[kGold], gold) << "his extra bullets are for nothing";
  fishing->advance(kSeconds / 2);
  leave(player, kHiddenSea);
  // He has no piece left, so only the visit that he paid for can let him in again. It also keeps
  // his 49 bullets.
  EXPECT_EQ(come(player, kHiddenSea), OK) << "the visit goes on";
  EXPECT_EQ(bullets(), 49);
  // Together with the 10 seconds before, this is past the 20 of the visit, and coming again would
  // take a new map.
  fishing->advance(kSeconds + 1);
  leave(player, kHiddenSea);
  EXPECT_EQ(come(player, kHiddenSea), FAIL_GOODS_NOT_ENOUGH);
}

TEST_F(FishingServerTest, CountsForTheTasksOfTheDayWhatIsNoCatch) {
  constexpr int kPrix = 11, kChallenge = 48, kDaily = 2;
  Caller player(server.port());
  EXPECT_EQ(come(player, kPrix), OK);
  leave(player, kPrix);
  EXPECT_EQ(come(player, kChallenge), OK);
  leave(player, kChallenge);
  // The third thing that counts without a catch, after the grand prix and the challenge. It
  // completes a task, which the server announces by itself.
  player.send(mtPtclLottery_invoke{.ucType = 1, .ucCMDID = 1});
  EXPECT_EQ(player.hear<mtPtclHallTaskFinished_bc>().iType, kDaily) << "the hall's button says so";
  player.send(mtPtclHallTaskList_invoke{kDaily, 0});
  const auto list = player.hear<mtPtclHallTaskList_resp>();
  for (const mtHallTaskListItem& task : std::span(list.kTask, list.usNum)) {
    const bool isCatch = std::string_view(task.pcDesc).starts_with("Catch");
    // The catching tasks must stay at 0, as he has not fired a shot. The others are full after
    // these three steps.
    EXPECT_EQ(task.iCurVal, isCatch ? 0 : task.iCondition) << task.pcDesc;
  }
}

TEST_F(FishingServerTest, SeatsThePlayerWithThoseWhomTheListOfDesksShows) {
  constexpr int kDesks = 76, kDesksReply = 0x804C, kCalmBay = 22, kPush = 0x9019;
  fishing->plan({.seat = 2, .events = false});
  Caller player(server.port());
  player.send(connection());
  player.sendBytes(messageOf(kDesks, mtPtclSelectionDeskList_invoke{kCalmBay, 1}));
  const auto list = player.hear<mtPtclSelectionDeskList_resp>(kDesksReply);
  for (const int place : {0, 1, 3, 4}) {
    mtPtclLoginRoom_body request = login(kCalmBay);
    // Asks for one particular desk of the list, so that what is found there can be compared with
    // its entry.
    request.uiDeskId = list.puiDeskId[place];
    player.send(request);
    EXPECT_EQ(player.hear<mtPtclLoginRoom_resp>().sResult, OK);
    const auto others = fishing->with([](peer::Desk& desk) {
      // The seats beside his own, which is 2 in the plan.
      return std::ranges::count_if(std::array{0, 1, 3},
                                   [&](int seat) { return desk.player(seat).userId != 0; });
    });
    EXPECT_EQ(others, list.pucUserCnt[place]);
    // Only the number of this empty record matters: it makes the desk tell its jackpot.
    command(mtDeskSIBeautyMoney{});
    auto told = player.hear<mtPtclFLDesk_All>(kPush);
    // Other pushes may come first and are passed over. HasFailure() ends the loop if nothing more
    // is heard.
    while (told.ucCMDId != E_CMD_FL_DESK_BEAUTY_MONEY && !HasFailure())
      told = player.hear<mtPtclFLDesk_All>(kPush);
    EXPECT_EQ(told.kSIBeautyMoney.iGold, list.piPoolGold[place]);
    leave(player, kCalmBay);
  }
}

TEST_F(FishingServerTest, AsksForThePriceOfTheFriendsRoomThatIsFound) {
  constexpr int kJoin = 36, kJoined = 0x8024, kDearest = 41, kFriends = 39;
  // Exactly the entry of room 39, while he names room 41. The OK shows that he is charged for the
  // room that his number leads to.
  world.goods[kChips] = peer::entryOf(kFriends);
  Caller player(server.port());
  player.sendBytes(messageOf(kJoin, mtPtclCompJoin_invoke{1234, kDearest, 1}));
  const auto joined = player.hear<mtPtclCompJoin_resp>(kJoined);
  EXPECT_EQ(joined.sResult, OK);
  EXPECT_EQ(joined.ucRoomId, kFriends);
}

TEST_F(FishingServerTest, RanksThePlayerByWhatHeCatchesOutsideOfContests) {
  constexpr int kPrix = 11, kCalmBay = 22;
  Caller player(server.port());
  const auto score = [&](std::uint8_t type) {
    player.send(mtPtclOtherRankList_invoke{type});
    return player.hear<mtPtclOtherRankList_resp>().llMyValue;
  };
  for (const std::int16_t room : {kPrix, kCalmBay}) {
    // In the second round this shows that the catch at the grand prix, made in the first, has
    // counted neither for the ranks nor as experience.
    EXPECT_EQ(score(1), 0);
    EXPECT_EQ(world.experience, peer::Belongings{}.experience);
    EXPECT_EQ(come(player, room), OK);
    command(mtDeskCIBulletAdd{.ucBulletId = 1, .ucSeatId = 2});
    const std::uint32_t fish = fishing->with([](peer::Desk& desk) {
      // The forced catch and the fish are set up in one go, before the hit on it is reported.
      desk.forceCatch();
      return desk.sendFish(1);
    });
    command(mtDeskCIFishing{.ucBulletId = 1, .ucSeatId = 2, .ucCollisionNum = 1, .puiIdCollision = {fish}});
    leave(player, room);
  }
  for (const std::uint8_t type : {1, 3, 5}) EXPECT_GT(score(type), 0) << int{type};
  EXPECT_GT(world.experience, peer::Belongings{}.experience);
}

TEST_F(FishingServerTest, CountsTheEntriesIntoAChallengeWhichGoesOnWithoutThePlayer) {
  constexpr int kChallenge = 48, kField = 14, kSeconds = 20;
  fishing->plan({.seat = 2, .rivals = 0, .events = false, .seconds = kSeconds});
  world.goods[kDiamond] = 1000;
  Caller player(server.port());
  for (int entry = 0; entry < peer::World::kChallengeEntries; ++entry) {
    EXPECT_EQ(come(player, kChallenge), OK);
    // Read after the entry is paid, so the comparison below shows that trying to come back costs
    // nothing.
    const std::uint32_t diamonds = world.goods[kDiamond];
    leave(player, kChallenge);
    EXPECT_EQ(come(player), OK) << "elsewhere";
    leave(player, 1);
    // The challenge runs on without him and holds his place in it, although he has been in another
    // room since.
    EXPECT_EQ(come(player, kChallenge), FAIL_ENTER_ROOM_ALREADY);
    EXPECT_EQ(world.goods[kDiamond], diamonds);
    leave(player, kChallenge);
    // Ends the challenge, so that the next round is a new entry and uses up one more of the day's.
    fishing->advance(kSeconds + 1);
  }
  EXPECT_EQ(come(player, kChallenge), FAIL_CHALLENGE_NO_TIMES);
  player.send(mtPtclGetChallengeList_invoke{kField});
  const mtChallengeRoom room = player.hear<mtPtclGetChallengeList_resp>().kRoom[0];
  EXPECT_EQ(room.ucTimesUsed, room.ucTimesMax);
}

// What it offers to go on with may be over by the time the player chooses it, and a new one costs diamonds.
TEST_F(FishingServerTest, OffersNoChallengeToGoOnWithWithoutBullets) {
  constexpr int kChallenge = 48, kField = 14;
  fishing->plan({.seat = 2, .rivals = 0, .events = false, .bullets = 2});
  Caller player(server.port());
  const auto shootAndLeave = [&] {
    // The result is not checked, as it differs: the second time his first challenge is still going
    // on and the login is refused, but the desk is there for the shot.
    come(player, kChallenge);
    command(mtDeskCIBulletAdd{.ucBulletId = 1, .ucSeatId = 2});
    leave(player, kChallenge);
    player.send(mtPtclGetChallengeList_invoke{kField});
    return player.hear<mtPtclGetChallengeList_resp>().kRoom[0].ucTzsState;
  };
  // Two bullets: after the first shot one is left and the challenge is offered, after the second
  // none is and the offer is gone.
  EXPECT_EQ(shootAndLeave(), 1);
  EXPECT_EQ(shootAndLeave(), 0);
}
