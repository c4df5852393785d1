// The challenges: their opening windows, how often the server is asked, and their rankings.
#include <limits>

#include "core/texts.h"
#include "engine/scrolling.h"
#include "engine/stage.h"
#include "popups/social/contest/tzs_room_item.h"
#include "tests/popups/popups_test.h"

using challenge_times::State;

TEST(ChallengeTimes, TheFirstWindowThatIsOpenCounts) {
  // An opening is one number, four digits for the begin and four for the end: 14'001'500 is 14:00
  // to 15:00, 9'301'100 is 9:30 to 11:00. The clock below is written as hours, minutes and
  // seconds.
  mtChallengeRoom room{.ucNumTime = 3, .puiOpenTime = {14'001'500, 9'001'000, 9'301'100}};
  struct Case {
    int clock;
    State state;
    int seconds, hour;
  };
  // At 8:59:59 the window tells of 14:00, which stands first, although 9:00 is nearer. At 10:00:00
  // the opening from 9:00 has just ended, as its end no longer belongs to it, and the one from
  // 9:30 counts with 3600 seconds left. After 15:00 nothing is left for the day.
  for (const Case& c : {Case{85'959, State::waits, 5 * 3600 + 1, 14},  // in the record's order
                        {90'000, State::open, 3600, 9},
                        {95'959, State::open, 1, 9},
                        {100'000, State::open, 3600, 9},
                        {110'000, State::waits, 3 * 3600, 14},
                        {150'000, State::over, 0, 0}}) {
    const auto outlook = challenge_times::outlook(room, challenge_times::secondsOf(c.clock));
    EXPECT_EQ(outlook.state, c.state) << c.clock;
    EXPECT_EQ(outlook.seconds, c.seconds) << c.clock;
    EXPECT_EQ(outlook.hour, c.hour) << c.clock;
  }
  // 23:00 to 0:00: the end is smaller than the begin, so no time of the day lies between them.
  room = {.ucNumTime = 1, .puiOpenTime = {23'000'000}};
  EXPECT_EQ(challenge_times::outlook(room, challenge_times::secondsOf(233'000)).state, State::over)
      << "one that closes at midnight never opens";
}

namespace {

// The server's clock stands still in these tests: offer() sends the same time in every answer.
// What changes on the screen between two offers comes from the game's own count, and asked() shows
// how often it needed the server for it.
class Challenges : public PopupsTest {
 protected:
  static constexpr int kList = 146;
  // Enough for the entry of kNoon, which costs 20.
  Challenges() : PopupsTest([](peer::World& world) { world.goods[kDiamond] = 100; }) {}

  // Each field has this room, whatever else the server says.
  void offer(const mtChallengeRoom& room, int clock) {
    // The room and the clock are copied into the handler, as it answers long after offer() has
    // returned. The next offer() takes its place.
    game.server->on<mtPtclGetChallengeList_invoke>([=](peer::Client& client, const auto& request) {
      client.send(mtPtclGetChallengeList_resp{
          .ucSpaceId = request.ucSpaceId, .ucNumRoom = 1, .iServerTime = clock, .kRoom = {room}});
    });
  }
  int asked() const { return game.server->received(kList); }
  // There is no check for a missing list, so the caller has to expect it on the screen first.
  static engine::List& list(const char* name) {
    return *SceneMgr::getInstance().getCurScene()->find<engine::List>(name);
  }
};

// Open from 12:00 to 12:30, for 20 diamonds, three times a day.
constexpr mtChallengeRoom kNoon{.ucRoomId = 49,
                                .ucNumTime = 1,
                                .kLoginCost = {kDiamond, 20},
                                .puiOpenTime = {12'001'230},
                                .ucTimesMax = 3};

}  // namespace

TEST_F(Challenges, TheServerIsAskedOnceWhenARoomOpens) {
  // Three seconds before noon, so that the opening comes while the window is shown.
  offer(kNoon, 115'957);
  open(windows::kPopTzsInfo);
  play("expect Text_Timer");
  // Opening the window takes four requests; the counts below start from there.
  ASSERT_EQ(asked(), 4);
  // Set before the three seconds are over, so that the next request already finds the room open.
  offer(kNoon, 120'000);
  play("expect Image_BtnJoin\n wait 8");
  // One more and no second one, although eight seconds go by at the same server time.
  EXPECT_EQ(asked(), 5);

  auto closed = kNoon;
  // With this state the window offers no way in, even though the time is right.
  closed.ucTzsState = 3;
  offer(closed, 120'000);
  play("tap Image_TzsInfoX\n wait 0.5");
  open(windows::kPopTzsInfo);
  play("expect Image_BtnNone");
  const int before = asked();
  seconds(7);
  EXPECT_GT(asked(), before) << "it may let somebody in yet";
  EXPECT_LE(asked(), before + 3);
  seconds(60);
  EXPECT_LE(asked(), before + 6) << "but hardly soon";
}

// It hangs up on all players in the same moment.
TEST_F(Challenges, AServerThatHangsUpIsAskedEverMoreRarely) {
  offer(kNoon, 115'957);
  open(windows::kPopTzsInfo);
  play("expect Text_Timer");
  // The request still counts as received before the connection is closed, so asked() sees each
  // attempt.
  game.server->on(kList, [](peer::Client& client, const Message&) { client.close(); });
  const int before = asked();
  seconds(60);
  EXPECT_GT(asked(), before + 2);
  // Sixty seconds at an even pace of three would make twenty requests. At most six shows that the
  // pauses grow.
  EXPECT_LE(asked(), before + 6);
  offer(kNoon, 120'100);
  // The patience is long because the pause that has grown may have to run out first.
  play("patience 70\n expect Image_BtnJoin");
}

TEST_F(Challenges, ANewDayBeginsWithItsOwnRooms) {
  auto room = kNoon;
  // Four digits for the begin and four for the end again: 0000 0100.
  room.puiOpenTime[0] = 100;  // from midnight to one o'clock
  // Three seconds before midnight this opening lies behind, so there is nothing to join or to wait
  // for today.
  offer(room, 235'957);
  open(windows::kPopTzsInfo);
  play("expect Image_BtnNone");
  offer(room, 0);
  play("expect Image_BtnJoin");
  EXPECT_EQ(asked(), 5);
}

// A fishing room drops what came while the player was away.
TEST_F(Challenges, TheServerIsAskedAgainWhenTheBackgroundHasSwallowedItsAnswer) {
  play("room 2\n expect Image_clowndesc");
  offer(kNoon, 115'957);
  open(windows::kPopTzsInfo);
  play("expect Text_Timer");
  game.server->on(kList, nullptr);
  // The fifth request has to be out before the game goes to the background, or there would be no
  // answer to lose.
  ASSERT_TRUE(until([this] { return asked() == 5; }));
  engine::stage::enterBackground();
  frame();
  engine::stage::enterForeground();
  // Only now is there an answer with an open room, so the button can come only from asking once
  // more.
  offer(kNoon, 120'000);
  play("expect Image_BtnJoin");
}

TEST_F(Challenges, ThePlayerPaysOnlyWhenNothingElseStandsInTheWay) {
  auto room = kNoon;
  room.ucVipMin = 9;
  offer(room, 120'500);
  open(windows::kPopTzsInfo);
  // The first time the player declines and must be able to tap again. The second time he agrees
  // and gets a further message instead of the room, as his VIP level is below 9.
  play(
      "tap Image_BtnJoin\n tap tips_cancle\n expect tips_cancle gone\n tap Image_BtnJoin\n tap "
      "tips_confirm\n wait 0.5\n tap tips_confirm");
  EXPECT_EQ(SceneMgr::getInstance().getCurSceneType(), kMainHall);
  room.ucVipMin = 0;
  // The handler holds a copy of the room, so the changed level has to be offered again.
  offer(room, 120'500);
  play("tap Image_TzsInfoX\n wait 0.5");
  open(windows::kPopTzsInfo);
  play("tap Image_BtnJoin\n tap tips_confirm");
  ASSERT_TRUE(until([] { return SceneMgr::getInstance().getCurSceneType() == kFishingRoom; }));
  EXPECT_EQ(user.roomId, 49);
  EXPECT_EQ(user.returnTarget, 6);
  // Three entries a day less the one just paid for.
  EXPECT_EQ(user.challengeEntriesLeft, 2);
  // From 12:05 to 12:30 there are 25 minutes; one of them is left as a margin for the way into the
  // room.
  EXPECT_GT(user.challengeSecondsLeft, 24 * 60);
}

TEST_F(Challenges, GoingOnIsNoNewEntry) {
  auto room = kNoon;
  room.ucTzsState = 1;
  // Three entries less the one used make 2. Counted as a new entry, going on would leave 1.
  room.ucTimesUsed = 1;
  offer(room, 120'500);
  open(windows::kPopTzsInfo);
  play("tap Image_BtnCotinue");
  EXPECT_EQ(user.challengeEntriesLeft, 2);
}

// 31 places in two replies, with a stretch of places at the end.
TEST_F(Challenges, ARankingRunsOnThroughItsReplies) {
  game.server->on<mtPtclGetChallengeRankList_invoke>([](peer::Client& client, const auto& request) {
    // ucMore announces that another reply belongs to this one, so the second is added and doesn't
    // replace it.
    mtPtclGetChallengeRankList_resp first{.ucPageKind = request.ucPageKind, .ucMore = 1, .ucNumRank = 30};
    for (int i = 0; i < 30; ++i) first.kRankItem[i] = {.iRank = i + 1, .iUserId = 501 + i};
    client.send(first);
    client.send(mtPtclGetChallengeRankList_resp{
        .ucPageKind = request.ucPageKind, .ucNumRank = 2, .kRankItem = {{31, 531, 7}, {50, 532, 5}}});
  });
  open(windows::kPopTzsInfo);
  play("tap Image_ComBg\n expect ListView_Rank\n wait 4");
  calmDown();
  const engine::List& ranks = list("ListView_Rank");
  ASSERT_EQ(ranks.count(), 32);
  // The cast is to a reference, so a part of another type ends the test with an exception instead
  // of a null pointer.
  const auto text = [&](int row, const char* part) {
    return dynamic_cast<const engine::NumberLabel&>(*ranks.item(row)->find(part)).text();
  };
  EXPECT_EQ(text(29, "RankNum"), "30");
  EXPECT_EQ(text(30, "RankNum"), "31");
  // The last entry stands for a stretch that begins after the place before it: 31 + 1 to 50.
  EXPECT_EQ(text(31, "RankNum"), "32.50");
  for (const int row : {0, 30}) EXPECT_TRUE(ranks.item(row)->find("Text_Nick")->isVisible()) << row;
  EXPECT_FALSE(ranks.item(31)->find("Text_Nick")->isVisible());
  // The stretch has no name to ask for, which leaves 31 names: 30 in one request and 1 in the
  // next.
  EXPECT_EQ(game.server->received(148), 2) << "30 names at a time";

  constexpr int kMost = std::numeric_limits<int>::max();
  // Places at both ends of int: their difference doesn't fit into an int, and the list must still
  // take them. Without ucMore before it, this reply starts a new list.
  game.server->push(mtPtclGetChallengeRankList_resp{.ucNumRank = 2, .kRankItem = {{kMost, 501}, {-kMost}}});
  EXPECT_TRUE(until([&] { return ranks.count() == 2; })) << "a second answer takes the place of the first";
}
