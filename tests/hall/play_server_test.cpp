// What the server of ./play keeps of its player, from one start to the next and from day to day.
#include <gmock/gmock.h>

#include <memory>
#include <set>
#include <span>
#include <vector>

#include "core/goods.h"
#include "core/md5.h"
#include "engine/files.h"
#include "games/arcade/dograce/race_rules.h"
#include "net/protocol/account.h"
#include "net/protocol/challenge.h"
#include "net/protocol/charge.h"
#include "net/protocol/contest.h"
#include "net/protocol/dragon_nest.h"
#include "net/protocol/gifts.h"
#include "net/protocol/guild.h"
#include "net/protocol/hall.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/races.h"
#include "net/protocol/ranks.h"
#include "net/protocol/tasks.h"
#include "tests/engine/stage_test.h"
#include "tests/peer/answers.h"
#include "tests/peer/caller.h"
#include "tests/stage/in_source.h"

using std::chrono::days;

namespace {

// A world, its server and one connected player, built anew by start() from the same folder of
// accounts, so that what a test finds after a restart must have been kept there. Tests speak to
// the server through ask(), as the game does, and look into or change the world inside
// whileWaiting(), while the server is not at work on it.
class PlayServer : public StageTest {
 protected:
  PlayServer() {
    engine::files::setPackagedRoot(inSource("pack"));
    engine::files::setSearchPaths({"", "config"});
    start();
  }

  void start() {
    // The player goes first, then the server, because the server answers from the world that is
    // replaced next.
    player.reset();
    server.reset();
    world = std::make_unique<peer::World>();
    world->freeRaces = 1;
    // The folder is the same at each start, which is what carries the accounts over. It has to be
    // set before the first registration or login.
    EXPECT_TRUE(world->accounts.keepIn(stage.folder() + "players"));
    server = std::make_unique<peer::GameServer>();
    peer::answerEverything(*server, *world);
    player = std::make_unique<peer::Caller>(server->port());
    // Number 0 means that nobody has registered yet. Later starts log in with the number that was
    // kept, so a test that changes userId decides who comes back.
    if (userId == 0)
      userId = ask<mtPtclRegsiter_resp>(mtPtclRegsiter_body{}).iUserId;
    else
      EXPECT_EQ(ask<mtPtclLogin_resp>(mtPtclLogin_body{.iUserId = userId}).sResult, OK);
  }
  // He closes the game, and comes back as many days later.
  void comeBackAfter(int count) {
    // The clock stays as it is and the kept dates move back instead: with a count of 1, a present
    // taken today counts as taken yesterday. A count of 0 is a plain restart.
    server->whileWaiting([&] {
      for (peer::Presents* const presents :
           {&world->signIns, &world->firstDays, &world->monthGifts, &world->fishCode, &world->cardsCode})
        presents->last -= days(count);
      // The exchange takes the old days out and leaves the map empty, so that the loop does not
      // walk over the entries it is adding.
      for (peer::OwnPrix* const races : {&world->prix, &world->challenges})
        for (const auto& [date, day] : std::exchange(races->days, {})) races->days[date - days(count)] = day;
      // He leaves after the dates have moved, since the next start must read the moved ones.
      world->leave();
    });
    start();
  }

  template <class Reply, class Request = peer::Nothing>
  Reply ask(const Request& request = {}) {
    // A reply has the number of its request plus 0x8000: the reply 0x8059 belongs to the request
    // 0x0059. The caller names the reply type and must pass the body that goes with it; without
    // one, the request is empty.
    player->sendBytes(messageOf(Reply::kId - 0x8000, request));
    return player->hear<Reply>();
  }
  mtPtclHallRefresh_resp hall() { return ask<mtPtclHallRefresh_resp>(mtPtclHallRefresh_body{}); }
  std::int16_t type(const char* code) {
    mtPtclExchangeCode_body request{};
    putText(request.pucCode, code);
    return ask<mtPtclExchangeCode_resp>(request).sResult;
  }

  // 0 until the first start() has registered him.
  int userId = 0;
  // The world is declared before the server and the player, and so outlives both when the test
  // ends.
  std::unique_ptr<peer::World> world;
  std::unique_ptr<peer::GameServer> server;
  std::unique_ptr<peer::Caller> player;
};

}  // namespace

// Nine days with two starts on each: the first start gets the presents, the second finds them
// taken. The awards for newcomers end after seven days, while the others go on.
TEST_F(PlayServer, EachDayBringsOnePresentOfEachKindHoweverOftenTheGameStarts) {
  for (int day = 0; day < 9; ++day) {
    SCOPED_TRACE(day);
    const bool hasAward = day < 7;
    EXPECT_EQ(ask<mtPtclMonthSignCfg_resp>().ucTodayIdx, day);
    for (const int start : {1, 2}) {
      const bool isFirst = start == 1;
      EXPECT_EQ(hall().ucMonthSignState != 0, isFirst);
      EXPECT_EQ(ask<mtPctlGetGiftCard_Resp>().sResult, isFirst ? OK : FAIL_ALREADY_GIFT_MONTH);
      // Blanks around a code and the size of its letters don't matter. Two of the codes work once
      // a day, the third as often as it is typed.
      EXPECT_EQ(type(" fish "), isFirst ? OK : FAIL_CODE_NO_TIMES);
      EXPECT_EQ(type("CARDS"), isFirst ? OK : FAIL_CODE_NO_TIMES);
      EXPECT_EQ(type("PEARL"), OK);
      EXPECT_EQ(ask<mtPtclMonthSign_resp>(mtPtclMonthSign_invoke{1}).sResult == OK, isFirst);
      // On day 0 the first start asks for award 1, which is due, and the second for award 2, which
      // has to wait for the next day.
      const auto number = static_cast<std::uint8_t>(day + start);  // the next one is not due yet
      EXPECT_EQ(ask<mtPtclGetRegAwardNew_resp>(mtPtclGetRegAwardNew_body{number}).sResult == OK,
                isFirst && hasAward);
      const auto month = ask<mtPtclMonthSignCfg_resp>();
      EXPECT_TRUE(month.ucTodayIdx == day && month.ucSignedToday);
      // The days of this award count from 0 and stop at 6, the last of the seven.
      EXPECT_EQ(ask<mtPtclRegAwardNewCfg_resp>().ucCurDay, std::min(day, 6));
      comeBackAfter(0);
    }
    // After an odd day he stays away for two days. The next round still expects the very next
    // index, so a missed day costs him no place in the row.
    comeBackAfter(1 + day % 2);
  }
}

TEST_F(PlayServer, AfterItsLastPresentTheMonthCardIsANewOne) {
  // With 28 presents taken, today's is the 29th of 30 and leaves 1. Tomorrow's is the last, and
  // the card shows 30 again instead of 0; the day after leaves 29.
  server->whileWaiting([&] { world->monthGifts.taken = 28; });
  for (const int left : {1, 30, 29}) {
    EXPECT_EQ(ask<mtPctlGetGiftCard_Resp>().sResult, OK);
    EXPECT_EQ(hall().usMonthRemind, left);
    comeBackAfter(1);
  }
}

TEST_F(PlayServer, TheGoldHourPaysOnceEachTimeThatItOpens) {
  enum { kNotYet = 0, kReady = 1, kTaken = 2 };
  // Hour 0 stands for no open hour. 19 has to pay although 12 was paid just before, because what
  // is remembered is the hour and not the day.
  for (const int hour : {12, 0, 19})
    for (const int start : {1, 2}) {
      SCOPED_TRACE(hour);
      // Set in each round, as the restart has made a new world. The inner lambda copies the hour,
      // since it stays in the world after this statement is over.
      server->whileWaiting([&] { world->openGoldHour = [hour] { return hour; }; });
      const bool pays = hour != 0 && start == 1;
      EXPECT_EQ(ask<mtPtclTimedAwardsCfg_resp>().ucState, pays ? kReady : hour == 0 ? kNotYet : kTaken);
      EXPECT_EQ(ask<mtPtclTimedAwards_resp>().sResult == OK, pays);
      comeBackAfter(0);
    }
}

TEST_F(PlayServer, WhoCannotPayForADuelHasItsPriceWhenHeLogsInAgain) {
  // He is filled up to 1000 and not given 1000 more: 999 becomes 1000, and 1500 stays. One torpedo
  // is enough to leave him at 0 chips.
  const struct {
    std::uint32_t chips, torpedoes, then;
  } kCases[] = {{0, 0, 1000}, {999, 0, 1000}, {1500, 0, 1500}, {0, 1, 0}};
  for (const auto& each : kCases) {
    server->whileWaiting([&] {
      world->goods[kChips] = each.chips;
      world->goods[kTorpedo] = each.torpedoes;
    });
    // The restart is what brings the price; the world read after it is the new one.
    comeBackAfter(0);
    EXPECT_EQ(world->goods[kChips], each.then);
  }
}

TEST_F(PlayServer, WhoSellsAllThatHeHasStillNeedsToFish) {
  for (const std::uint16_t torpedo : {6, 17, 18})
    EXPECT_EQ(ask<mtPtclSellGoods_resp>(mtPtclSellGoods_body{torpedo, 5}).sResult, OK);
  while (ask<mtPtclExchange_resp>(mtPtclExchange_body{kGold}).sResult == OK) continue;
  // The loop above ends when the server refuses a further exchange, so this is what a newcomer has
  // once the three kinds of torpedoes and his tickets are turned into gold.
  EXPECT_LT(world->goods[kGold], 110'000);
}

TEST_F(PlayServer, ThePrixPaysWhatItsRankingShowsOnceFromTheNextDayOn) {
  const auto prizes = [this] { return ask<mtPtclGetRewardsList_resp>(); };
  server->whileWaiting([&] {
    // The best race of the day counts, wherever it comes in the row: of 300, 4200 and 100 it is
    // 4200, neither the last nor the sum.
    for (const int points : {300, 4200, 100}) world->prix.finishRace(points);
  });
  const auto today = ask<mtPtclGetPrixInfo_resp>();
  EXPECT_EQ(today.iScore, 4200);
  EXPECT_EQ(today.usRank, 5);
  EXPECT_EQ(prizes().ucNum, 0);

  comeBackAfter(1);
  EXPECT_EQ(ask<mtPtclGetPrixInfo_resp>().iScore, 0);
  const auto ranks = ask<mtPtclGetPrixRank_resp>(mtPtclGetPrixRank_invoke{});
  EXPECT_EQ(ranks.usMyRank, 5);
  // Rank 5 is the fifth row, index 4. His own result of yesterday must stand there, with the same
  // reward that the list of prizes offers him.
  EXPECT_EQ(ranks.kRankItem[4].iScore, 4200);
  ASSERT_EQ(prizes().ucNum, 1);
  // A copy, because the reply it comes from is gone at the end of this line.
  const mtPrixRewardsItem prize = prizes().kItem[0];
  EXPECT_EQ(prize.kReward.usType, ranks.kRankItem[4].kReward.usType);
  const std::uint32_t before = world->goods[prize.kReward.usType];
  const mtPtclGetRewards_invoke claim{prize.iId};
  EXPECT_EQ(ask<mtPtclGetRewards_resp>(claim).sResult, OK);
  EXPECT_EQ(world->goods[prize.kReward.usType], before + prize.kReward.uiNum);
  // The claim is repeated after a restart, so that it is the kept account that must remember the
  // payment. His place in yesterday's ranking stays, paid or not.
  comeBackAfter(0);
  EXPECT_EQ(ask<mtPtclGetRewards_resp>(claim).sResult, FAIL_REGAWARD_NULL);
  EXPECT_EQ(prizes().ucNum, 0);
  EXPECT_EQ(ask<mtPtclGetPrixRank_resp>(mtPtclGetPrixRank_invoke{}).usMyRank, 5);
}

// The same way as the prix, from the best result to a prize that is there from the next day on,
// but paid as a torpedo. Here the second claim comes without a restart in between.
TEST_F(PlayServer, TheBestChallengeOfADayWinsATorpedoThatWaitsFromTheNextOneOn) {
  constexpr int kSilverTorpedo = 17;
  server->whileWaiting([&] {
    for (const int points : {100, 4200}) world->challenges.finishRace(points);
  });
  EXPECT_EQ(ask<mtPtclGetRewardsList_resp>().ucNum, 0);
  comeBackAfter(1);
  const auto prizes = ask<mtPtclGetRewardsList_resp>();
  ASSERT_EQ(prizes.ucNum, 1);
  EXPECT_EQ(prizes.kItem[0].usRank, 5);
  const mtPtclGetRewards_invoke claim{prizes.kItem[0].iId};
  EXPECT_EQ(ask<mtPtclGetRewards_resp>(claim).kReward.usType, kSilverTorpedo);
  EXPECT_EQ(ask<mtPtclGetRewards_resp>(claim).sResult, FAIL_REGAWARD_NULL);
}

TEST_F(PlayServer, PrizesOfThePrixGreetWhoStaysInTheHall) {
  server->whileWaiting([&] { world->prix.finishRace(4200); });
  const struct {
    bool greets;
    int firstRoom;
    bool opens;
  } kCases[] = {{false, 0, false}, {true, 0, true}, {true, 1, false}};
  // The prize of the first day is not claimed, so it still waits in each of the three rounds,
  // however many days have gone by.
  for (const auto& each : kCases) {
    comeBackAfter(1);
    // After comeBackAfter(), which has made a new world and would lose these values.
    server->whileWaiting([&] {
      world->greets = each.greets;
      world->firstRoom = each.firstRoom;
    });
    hall();
    // The first question after the hall decides whether the prizes open by themselves; for that he
    // must be greeted and firstRoom must be 0. The second question says that there are prizes in
    // any case.
    EXPECT_EQ(ask<mtPtclGetPrixInfo_resp>().ucHasRewards, each.opens);
    EXPECT_TRUE(ask<mtPtclGetPrixInfo_resp>().ucHasRewards) << "its button says so";
  }
}

TEST_F(PlayServer, ThePrixHasTheSameChampionOfTheWeekOnEachOfItsPages) {
  // One low and one high result, so that the two pages must agree whichever of them changes the
  // head of the list.
  for (const int points : {100, 90'000}) {
    server->whileWaiting([&] { world->prix.finishRace(points); });
    const auto day = ask<mtPtclGetPrixInfo_resp>();
    const auto leader = ask<mtPtclPrixRankWeekCur_resp>().kItem[0];
    EXPECT_STREQ(day.pcNickNameWeekly, leader.pcNickName);
    EXPECT_EQ(day.iScoreWeekly, leader.iScore);
  }
}

namespace {

using Places = std::vector<std::pair<std::string, std::int64_t>>;

// Brings rows of different types to one form, the name and a number wide enough for each of their
// values. Rows behind the count that the reply gives are not read.
template <class Row, class Value>
Places placesOf(const Row* rows, int count, Value Row::* value) {
  Places places;
  for (const Row& row : std::span(rows, static_cast<std::size_t>(count)))
    places.emplace_back(row.pcNickName, row.*value);
  return places;
}

}  // namespace

TEST_F(PlayServer, TheListsOfOthersStayAsTheyAreAndNameNobodyTwice) {
  // The nine kinds of the first loop have the places 0 to 8 and the four prix requests 9 to 12.
  // The last of those, {0, 1}, is the one meant; the nest follows at 13. Another list in front
  // would move this number.
  constexpr std::size_t kLastRace = 12;  // of these lists: that of the last week
  const auto lists = [this] {
    std::vector<Places> all;
    for (std::uint8_t type = 0; type < 9; ++type) {
      const auto ranks = ask<mtPtclOtherRankList_resp>(mtPtclOtherRankList_invoke{type});
      all.push_back(placesOf(ranks.kRankItem, ranks.ucNum, &mtPtclOtherRankItem::llValue));
    }
    for (const mtPtclGetPrixRank_invoke& request : {mtPtclGetPrixRank_invoke{0, 0}, {1, 0}, {2, 0}, {0, 1}}) {
      const auto ranks = ask<mtPtclGetPrixRank_resp>(request);
      all.push_back(placesOf(ranks.kRankItem, ranks.ucNumItem, &mtPrixRankItem::iScore));
    }
    const auto nest = ask<mtPtclGetDragonRank_resp>();
    all.push_back(placesOf(nest.kRankItem, nest.ucNumItem, &mtDragonRankItem::ucRankArg));
    return all;
  };
  const std::vector<Places> before = lists();
  for (const Places& places : before) {
    std::set<std::string> names;
    for (const auto& [name, value] : places) names.insert(name);
    EXPECT_EQ(names.size(), places.size());
    EXPECT_GE(places.size(), 20u);
    // Falling or equal, so two players may share a value.
    EXPECT_TRUE(std::ranges::is_sorted(places, std::greater(), &Places::value_type::second));
  }
  const auto champion = ask<mtPtclGetPrixRankWeek_resp>().kRankItem[0];
  EXPECT_EQ(before[kLastRace].front(),
            std::pair(std::string(champion.pcNickName), std::int64_t{champion.iScore}));
  comeBackAfter(0);
  EXPECT_EQ(lists(), before);

  // His account is older than the other's name.
  server->whileWaiting([&] { world->accounts.recall(userId, champion.pcNickName, {}); });
  // He now has the name of the champion, and that name must be gone from the lists altogether
  // instead of standing there for two different people.
  for (const Places& places : lists())
    EXPECT_EQ(std::ranges::count(places, champion.pcNickName, &Places::value_type::first), 0);

  // Taken again after the renaming, which has changed the lists. One gold less than the last row
  // of list 0 puts him just below its end, where a list that let him in too early would differ.
  const std::vector<Places> others = lists();
  server->whileWaiting(
      [&] { world->goods[kGold] = static_cast<std::uint32_t>(others[0].back().second) - 1; });
  EXPECT_EQ(lists(), others) << "he comes right behind the last who is shown";
}

TEST_F(PlayServer, TellsNoNumberThatItsClientsDontKnow) {
  // The first number fits into 32 bits without a sign but not into 32 bits with one. The second is
  // the highest that a signed one can hold, 2^31 - 1, and is what the replies must show instead.
  constexpr std::uint32_t kMuch = 4'000'000'000, kMost = 2'147'483'647;
  server->whileWaiting([&] { world->goods.fill(kMuch); });
  const auto hall = this->hall();
  const auto nest = ask<mtPtclDragonHall_resp>(mtPtclDragonHall_invoke{});
  const auto bag = ask<mtPtclGetPackage_resp>(mtPtclGetPackage_body{0, 200});
  EXPECT_THAT((std::vector<std::uint32_t>{static_cast<std::uint32_t>(hall.kUserInfo.iUserGold),
                                          static_cast<std::uint32_t>(hall.kUserInfo.iUserDiamond),
                                          hall.uiGoods13Num, static_cast<std::uint32_t>(nest.iGoldNum),
                                          static_cast<std::uint32_t>(nest.iDiamondNum),
                                          ask<mtPtclOpenExchange_resp>().uiTicket}),
              testing::Each(kMost));
  for (const mtGoodsItem& item : std::span(bag.kGoods, bag.usNumGoods)) EXPECT_EQ(item.uiNum, kMost);

  EXPECT_EQ(ask<mtPtclSellGoods_resp>(mtPtclSellGoods_body{kTorpedo, 3000}).sResult, OK);
  // What he has is not cut down to what is shown: the sale takes 3000 from the 4,000,000,000 in
  // the world.
  EXPECT_EQ(world->goods[kTorpedo], kMuch - 3000);
  // A sum that ran over the end of its 32 bits would come out small and fail here.
  EXPECT_GT(world->goods[kGold], kMuch) << "he has lost nothing";
}

TEST_F(PlayServer, FromTheThirdTurnOnNobodyKnowsWhereTheWheelStops) {
  std::set<std::vector<int>> seen;
  for (int guest = 0; guest < 8; ++guest) {
    // Registers another guest on the same connection, while userId keeps the first one. Each
    // starts his turns anew, with gold set for the turns he has to pay.
    ask<mtPtclRegsiter_resp>(mtPtclRegsiter_body{});
    server->whileWaiting([&] { world->goods[kGold] = 50'000; });
    std::vector<int> segments;
    for (int turn = 0; turn < 5; ++turn)
      segments.push_back(ask<mtPtclLottery_resp>(mtPtclLottery_invoke{1, 1}).ucRewardIdx);
    // Equal rows of turns fall together in the set, so more than one entry means that at least two
    // guests saw the wheel stop differently.
    seen.insert(segments);
  }
  EXPECT_GT(seen.size(), 1u);
}

TEST_F(PlayServer, WhoComesBackToAGuildFindsNoNewRedPackets) {
  const auto join = [this] {
    mtPtclGUApply_invoke request{};
    putText(request.pcGUName, "Old Anchors");
    EXPECT_EQ(ask<mtPtclGUApply_resp>(request).sResult, OK);
    // The guild answers some time after the application, so the clock has to go on before he is a
    // member.
    server->advance(100);
    ASSERT_TRUE(server->whileWaiting([&] { return world->guild.has_value(); }));
  };
  const auto grab = [this] { return ask<mtPtclGrabRedPacket_resp>().sResult; };
  join();
  EXPECT_EQ(grab(), OK);
  EXPECT_EQ(grab(), OK);
  EXPECT_EQ(ask<mtPtclGUGroupOut_resp>().sResult, OK);
  join();
  // He took both packets before he left. Leaving and joining again must not set the count back;
  // the new day further down does.
  EXPECT_EQ(grab(), FAIL_GU_NO_LEFTPACKET);

  const auto before = ask<mtPtclGUGroupRedPacket_resp>();
  server->whileWaiting([this] { world->beginDay(); });
  const auto after = ask<mtPtclGUGroupRedPacket_resp>();
  EXPECT_EQ(after.ucLeftRedPacketH, before.ucRedPacketNum) << "as it was promised";
  EXPECT_EQ(after.iGULeftRedPacket, before.iScoreToTomorrow);
}

TEST_F(PlayServer, EachGuildWithRoomLetsHimInAndHasAsManyMembersAsItsListSays) {
  for (int i = 0; i < 5; ++i) {
    // Asked anew in each round and copied out of the reply, so the count of members is that from
    // just before he applies.
    const mtGUInforItem offer = ask<mtPtclGUOpen_resp>().kGuild[i];
    SCOPED_TRACE(offer.pcGUName);
    mtPtclGUApply_invoke request{};
    putText(request.pcGUName, offer.pcGUName);
    const bool isFull = offer.ucMemCnt == offer.ucMemTotal;
    EXPECT_EQ(ask<mtPtclGUApply_resp>(request).sResult, isFull ? FAIL_GU_MEM_FULL : OK);
    if (isFull) continue;
    server->advance(100);
    EXPECT_THAT(player->hear<mtPtclGUNotice_bc>().pcMsg, testing::HasSubstr(offer.pcGUName));
    comeBackAfter(0);
    // Read after a restart, so the guild and his place in it must have been kept.
    EXPECT_EQ(ask<mtPtclGUInfoRefresh_resp>().kGuild.ucMemCnt, offer.ucMemCnt + 1);
    const auto members = ask<mtPtclGURefreshMem_resp>();
    EXPECT_EQ(members.ucToTal, offer.ucMemCnt + 1);
    EXPECT_THAT(std::span(members.kMember, members.ucMemNum),
                testing::Contains(testing::Field(&mtGUMemItem::iUserId, offer.iUserId)));
    // He can apply to the next guild once he is out of this one. A full guild never let him in, so
    // that round ends before.
    EXPECT_EQ(ask<mtPtclGUGroupOut_resp>().sResult, OK);
  }
}

TEST_F(PlayServer, AGuildGrowsNowAndThenByThoseWhomItsLeaderWants) {
  const auto playHours = [this](int hours) {
    // 450 steps of 8 seconds are 3600, one hour.
    for (int i = 0; i < 450 * hours; ++i) server->advance(8);
  };
  const auto applicants = [this] {
    const auto list = ask<mtPtclGUApplyMgrList_resp>();
    return std::vector(list.kApply, list.kApply + list.ucCnt);
  };
  const auto answer = [this](const mtGUApplyItem& applicant, std::uint8_t agrees) {
    return ask<mtPtclGUMgrAgree_resp>(mtPtclGUMgrAgree_invoke{applicant.iUserId, agrees}).sResult;
  };
  const auto openTo = [this](std::uint8_t gunLevel, std::uint8_t vipLevel) {
    EXPECT_EQ(ask<mtPtclGuApplySeting_resp>(mtPtclGuApplySeting_invoke{1, gunLevel, vipLevel}).sResult, OK);
    return ask<mtPtclGUInfoRefresh_resp>().kGuild.ucMemCnt;
  };
  mtPtclGUCreate_invoke guild{};
  putText(guild.pcGUName, "Seagulls");
  EXPECT_EQ(ask<mtPtclGUCreate_resp>(guild).sResult, OK);
  comeBackAfter(0);
  playHours(1);
  const auto first = applicants();
  // An assertion, because the first two applicants are used right below. It allows 7 to 14 of
  // them.
  ASSERT_THAT(first.size(), testing::AllOf(testing::Gt(6u), testing::Lt(15u)));
  // One is turned down, the other let in and then removed. Both are remembered, since the guild
  // must not take them back by itself later.
  EXPECT_EQ(answer(first[0], 0), OK);
  EXPECT_EQ(answer(first[1], 1), OK);
  player->send(mtPtclGUMgrRemove_invoke{first[1].iUserId});
  EXPECT_EQ(player->hear<mtPtclGUMgrRemove_resp>().sResult, OK);

  EXPECT_GT(openTo(27, 1), 1) << "who has waited comes in";
  const auto weak = applicants();
  ASSERT_FALSE(weak.empty());
  // Level 27 in the request goes with a gun level of 300 in the list. Somebody with 300 and VIP 1
  // would have come in, so whoever still waits must lack one of the two.
  for (const mtGUApplyItem& one : weak) EXPECT_TRUE(one.ucVIP < 1 || one.iGunLevel < 300) << one.pcNickName;
  EXPECT_LT(openTo(1, 0), 20);
  playHours(3);
  // Still below 20 before the three hours and exactly 20 after them: growth stops when the guild
  // is full.
  EXPECT_EQ(openTo(1, 0), 20);
  comeBackAfter(0);
  server->whileWaiting([&] {
    std::set<int> inGuild;
    // insert() tells whether the number was new, so a member who stands there twice is named by
    // the failure.
    for (const auto& [id, activity] : world->guild->members) EXPECT_TRUE(inGuild.insert(id).second) << id;
    EXPECT_FALSE(inGuild.contains(first[0].iUserId) || inGuild.contains(first[1].iUserId)) << "sent away";
    // Put there by hand, to have somebody waiting before a full guild. He can't be let in until
    // the upgrade makes room, and then he comes in without being asked for again.
    world->guild->applicants = {first[0].iUserId};
  });
  EXPECT_EQ(answer(first[0], 1), FAIL_GU_MEM_FULL);
  EXPECT_EQ(ask<mtPtclGUGroupUpgrade_resp>().sResult, OK);
  EXPECT_THAT(applicants(), testing::IsEmpty()) << "there is room for him";
}

TEST_F(PlayServer, WhoEntersAFriendsCodeIsPaidOnceInHisLifeAndSoIsTheFriendWhenHeComesBack) {
  const auto codeOfPlayer = [this] { return std::string(ask<mtPtclInviteInfo_resp>().pcInviteCode); };
  const auto enter = [this](const std::string& code) {
    mtPtclBeInvited_invoke request{};
    putText(request.pcInviteCode, code);
    return ask<mtPtclBeInvited_resp>(request).sResult;
  };
  const std::string friendsCode = codeOfPlayer();
  // The new guest becomes the player of the fixture, and the first one, whose code was read
  // before, is kept as the friend.
  const int invites = std::exchange(userId, ask<mtPtclRegsiter_resp>(mtPtclRegsiter_body{}).iUserId);
  // In turn his own code, one without a number, one that belongs to nobody, and the right one with
  // a letter too many.
  for (const std::string& code :
       {codeOfPlayer(), std::string("SEA"), std::string("SEA99999999"), "X" + friendsCode})
    EXPECT_EQ(enter(code), FAIL_ERRORCODE_STRING) << code;
  // The friend's code as somebody might type it: substr(4) cuts off "SEA1", and " sea 1 " puts it
  // back in small letters and with blanks.
  EXPECT_EQ(enter(" sea 1 " + friendsCode.substr(4)), OK);
  comeBackAfter(0);
  EXPECT_FALSE(ask<mtPtclInviteInfo_resp>().ucCanBeInvated);
  for (const char* const code : {friendsCode.c_str(), "PEARL77"})
    EXPECT_EQ(enter(code), FAIL_ERRORCODE_STRING);

  // Changed before the restart, so the one who leaves is the invited player and the one who logs
  // in is the friend.
  const int invited = std::exchange(userId, invites);
  comeBackAfter(0);
  const auto tasks = ask<mtPtclInviteTaskList_resp>();
  ASSERT_EQ(tasks.sTaskNum, 1);
  const mtPtclInviteTaskRw_invoke claim{tasks.kTask[0].llTaskId};
  // The task has the number of the invited player, which is how the friend's reward belongs to one
  // person and can't be claimed twice.
  EXPECT_EQ(claim.llTaskId, invited);
  EXPECT_EQ(ask<mtPtclInviteTaskRw_resp>(claim).sResult, OK);
  comeBackAfter(0);
  EXPECT_EQ(ask<mtPtclInviteTaskRw_resp>(claim).sResult, FAIL_ERRORCODE_STRING);
  EXPECT_EQ(ask<mtPtclInviteTaskList_resp>().sTaskNum, 0);
}

TEST_F(PlayServer, WhoHasLeftABetWithoutAFarewellFindsWhatItHasBrought) {
  constexpr int kReply = 0x8059;
  player->sendBytes(requestOf(E_CMD_FL_DR_LOGIN));
  // The same bet on each pair, so that one of them wins whatever the race brings and the test
  // needs no luck.
  for (std::uint8_t pair = 0; pair < kDogPairs; ++pair) {
    player->sendBytes(requestOf(E_CMD_FL_DR_BET, mtCmdDRCIBet{.ucBetNum = pair, .iBetGoldNum = 100}));
    EXPECT_EQ(player->hear<mtCmdDRCRBet>(kReply).sResult, OK);
  }
  // The new line is opened before the old one is dropped, and nothing is sent to say goodbye. He
  // comes back with the key of his login instead of logging in again.
  player = std::make_unique<peer::Caller>(server->port());  // the line has broken
  const mtPtclReconnect_body back{.iUserId = userId, .iSessionKey = world->loginKey};
  EXPECT_EQ(ask<mtPtclReconnect_resp>(back).sResult, OK);
  // Read after the bets were paid. If the race ended without him, its winnings would be missing
  // from the second reading.
  const auto before = ask<mtPtclGetPackage_resp>(kAllGoods).kGoods[0].uiNum;
  server->advance(25);
  EXPECT_GT(ask<mtPtclGetPackage_resp>(kAllGoods).kGoods[0].uiNum, before);
}

TEST_F(PlayServer, WhatOthersGiveHimIsHisAtOnce) {
  const std::uint32_t before = world->goods[kTicket];
  server->whileWaiting([&] {
    EXPECT_EQ(world->accounts.give(userId, {kTicket, 3}), OK);
    // The gift goes to the account while he is playing. Keeping the world right after it must not
    // write his older count over the gift.
    EXPECT_EQ(world->keep(), OK);
  });
  EXPECT_EQ(world->goods[kTicket], before + 3);
}

TEST_F(PlayServer, AtMidnightEverybodyHasANewDayButNoNewLetters) {
  constexpr int kComeBack = 11, kDaily = 2, kRoom = 48;
  // What is left of the day, as numbers that get smaller with use; those that count what was used
  // have a minus for that. The lottery is asked with {1, 0}, which takes no turn, whereas {1, 1}
  // below does.
  const auto left = [&] {
    return std::vector<int>{
        hall().ucTimesGiveGoldLast,
        hall().iRoom28Time,
        ask<mtPtclGetPrixInfo_resp>().ucJoinFree,
        -ask<mtPtclGetChallengeList_resp>(mtPtclGetChallengeList_invoke{14}).kRoom[0].ucTimesUsed,
        -ask<mtPtclHallTaskList_resp>(mtPtclHallTaskList_invoke{kDaily}).kTask[0].ucState,
        ask<mtPtclLottery_resp>(mtPtclLottery_invoke{1, 0}).ucLastTimes,
        ask<mtPtclDragonBox_resp>(mtPtclDragonBox_invoke{}).ucBoxArg,
        -ask<mtPtclOpenExchange_resp>().kItem[1].usTimesUsed};
  };
  const auto midnight = [this] { server->whileWaiting([this] { world->beginDay(); }); };
  // The comparison starts from a midnight too, because a fresh start sets some of these numbers
  // itself, such as the one free race.
  midnight();
  const std::vector<int> first = left();
  // Some things are used up directly in the world, and the gold pays for the requests that follow.
  // Together they must lower each number of the list, which the loop below checks one by one.
  server->whileWaiting([&] {
    world->reliefClaimsLeft = 0;
    world->caveSeconds = world->freeRaces = 0;
    world->challengeEntries[kRoom] = peer::World::kChallengeEntries;
    world->goods[kGold] = 50'000;
  });
  ask<mtPtclHallTaskRewards_resp>(mtPtclHallTaskRewards_invoke{kComeBack});
  ask<mtPtclLottery_resp>(mtPtclLottery_invoke{1, 1});
  EXPECT_EQ(ask<mtPtclDragonBoxOpen_resp>(mtPtclDragonBoxOpen_invoke{1, 1}).sResult, OK);
  EXPECT_EQ(ask<mtPtclExchange_resp>(mtPtclExchange_body{17}).sResult, OK);
  // One letter is read first, so that a midnight which brought the letters back would change the
  // count of unread ones.
  ask<mtPtclMailDetailV2_resp>(mtPtclMailDetailV2_invoke{1});
  const int letters = hall().usUnreadMailNum;
  const std::vector<int> used = left();
  for (std::size_t i = 0; i < first.size(); ++i) EXPECT_LT(used[i], first[i]) << i;

  // Midnight passes while somebody else is playing. His numbers are checked first, then those of
  // the first player, who was away and gets his new day at the login.
  ask<mtPtclRegsiter_resp>(mtPtclRegsiter_body{});  // another one plays on
  midnight();
  EXPECT_EQ(left(), first);
  EXPECT_EQ(ask<mtPtclLogin_resp>(mtPtclLogin_body{.iUserId = userId}).sResult, OK);
  EXPECT_EQ(left(), first);
  EXPECT_EQ(hall().usUnreadMailNum, letters);
}

TEST_F(PlayServer, AClockThatWasADayAheadKeepsNoChestShut) {
  const auto secondsLeft = [this] {
    return ask<mtPtclDragonBox_resp>(mtPtclDragonBox_invoke{}).pkSockInfo[0].uiLeftTimeToOpen;
  };
  const std::uint32_t whole = secondsLeft();
  // 86,400 seconds are one day, as if the chest had been filled while the clock was ahead. The
  // wait must be no longer than a whole one, and when that has passed the chest opens.
  server->whileWaiting([this] { world->nest->openFrom[0] += 86'400; });
  EXPECT_EQ(secondsLeft(), whole);
  stage.seconds(whole);
  EXPECT_EQ(ask<mtPtclDragonBoxOpen_resp>(mtPtclDragonBoxOpen_invoke{1, 0}).sResult, OK);
}

TEST_F(PlayServer, ANewcomerHasNoPastAndNoRiches) {
  EXPECT_EQ(ask<mtPtclInviteTaskList_resp>().sTaskNum, 0);
  EXPECT_EQ(ask<mtPtclGetRewardsList_resp>().ucNum, 0);
  EXPECT_EQ(ask<mtPtclOtherRankList_resp>(mtPtclOtherRankList_invoke{7}).iMyRank, 0);
  EXPECT_EQ(ask<mtPtclSellGoods_resp>(mtPtclSellGoods_body{kTorpedo, 1}).sResult, FAIL_GOODS_NOT_ENOUGH);
  EXPECT_EQ(ask<mtPtclExchangePlatinum_resp>(mtPtclExchangePlatinum_body{}).sResult, FAIL_GOODS_NOT_ENOUGH);
}

// Any page in his own browser can send a form to the server's port, or try to speak in secret there.
TEST_F(PlayServer, APageOfAnotherSiteChangesNothing) {
  mtPtclUpdateUserInfo_ALL order{.ucUpdateType = UPDATE_NICK_NAME, .kNickName = {}};
  putText(order.kNickName.pcNickNameNew, "Stolen");
  const std::string packet = peer::Caller::packetOf(messageOf(14, order));
  // A packet starts with its length, low byte first. The opening is filled with blanks up to the
  // length that its own first two bytes would mean: "PO" is 0x4F50, or 20,304. A server that took
  // it for a packet and skipped it would then find a proper order to rename the player.
  const auto after = [&packet](std::string opening, std::size_t length) {
    opening.resize(length, ' ');
    return opening + packet;
  };
  // The second opening reads as 0x0316, or 790, and needs its size given because it contains a
  // zero byte. The third claims a length of 0, less than the two bytes it takes.
  for (const std::string& said : {after("POST / HTTP/1.1\r\n", 'P' | 'O' << 8),
                                  after({"\x16\x03\x01\x0E\0", 5}, 0x0316), std::string(2, '\0') + packet}) {
    peer::Caller page(server->port());
    page.sendRaw(said);
    EXPECT_TRUE(page.isSentAway());
  }
  EXPECT_EQ(hall().sResult, OK) << "the player goes on";
  // The order is well formed, so the old name shows that it was not carried out on the way to
  // closing the line.
  EXPECT_EQ(world->accounts.nameOf(userId), "guest1001");
}

namespace {

constexpr char kForgotten[] = "/activity/fish/forget.html", kExchanges[] = "/activity/fish/exchange.html";

// Adds the web pages to the same world. They are tied to the world of that moment, so after a
// restart a test has to call answerPages() again before it looks at a page.
class WebPages : public PlayServer {
 protected:
  WebPages() { peer::answerPages(web, *world); }

  // What a browser shows; a form makes it a POST.
  std::string browse(const std::string& address, const std::string& form = "",
                     const std::string& origin = "") {
    const int fd = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(9080)};
    inet_pton(AF_INET, web.address().c_str(), &place.sin_addr);
    EXPECT_EQ(connect(fd, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
    // An empty form makes it a GET, and an empty origin leaves that header out, as for a request
    // that doesn't say where it comes from.
    const std::string request = (form.empty() ? "GET " : "POST ") + address + " HTTP/1.1\r\n" +
                                (origin.empty() ? "" : "Origin: " + origin + "\r\n") +
                                "Content-Length: " + std::to_string(form.size()) + "\r\n\r\n" + form;
    EXPECT_EQ(send(fd, request.data(), request.size(), 0), std::ssize(request));
    std::string page;
    char bytes[4096];
    // Reads until the server closes the connection, so the text has the headers in front of the
    // page.
    for (ssize_t count; (count = recv(fd, bytes, sizeof bytes, 0)) > 0;) page.append(bytes, count);
    close(fd);
    return page;
  }
  std::int16_t logIn(const std::string& password) {
    mtPtclLogin_body request{.iUserId = userId};
    std::ranges::copy(CMD5(password).digest(), request.pcPwd);
    return ask<mtPtclLogin_resp>(request).sResult;
  }

  // A member of the derived class, and so gone before the world that its pages show.
  peer::WebService web;
};

}  // namespace

TEST_F(WebPages, ANewPasswordOpensTheAccountAndTheOldOneDoesNot) {
  // An odd sum as a mark: finding it after the login shows that the new password opens the same
  // account and not a fresh one.
  server->whileWaiting([&] { world->goods[kGold] = 31'415; });
  const struct {
    const char *name, *typed, *password;
  } kCases[] = {{"guest1001", "++guest1001+", "abcd1357"},
                {"钓鱼人", "%E9%92%93%e9%b1%bc%E4%BA%BA", "1357abcdEF"}};
  std::string old;
  for (const auto& [name, typed, password] : kCases) {
    EXPECT_EQ(world->accounts.rename(userId, name), OK);
    const std::string form = "name=" + std::string(typed) + "&password=" + password;
    EXPECT_THAT(browse(kForgotten, form, web.url("")),
                testing::HasSubstr("<h1>" + std::string(name) + " has a new password</h1>"));
    EXPECT_EQ(logIn(old), FAIL_PWD);
    EXPECT_EQ(logIn(password), OK);
    EXPECT_EQ(world->goods[kGold], 31'415u);
    old = password;
  }
}

TEST_F(WebPages, APasswordIsOnlyTakenFromItsOwnPageForAPlayerAndAsTheGameWantsIt) {
  const std::string good = "name=guest1001&password=abcd1357", own = web.url("");
  // Sets the password that must still hold at the end, after the refusals below.
  EXPECT_THAT(browse(kForgotten, good, own), testing::HasSubstr("has a new password"));
  const struct {
    std::string form, origin, says;
  } kCases[] = {
      {"name=guest1001&password=wxyz1357", "http://elsewhere:9080", "on this page"},
      {"name=guest1001&password=wxyz1357", "", "on this page"},
      {"name=+&password=wxyz1357", own, "type in a name"},
      {"name=guest1001", own, "type in a password"},
      {"name=guest1001&password=wxyz135", own, "8 to 10 characters"},
      {"name=guest1001&password=wxyz%E9%92%93", own, "8 to 10 characters"},
      {"name=guest1001&password=wxyz1234", own, "easy to guess"},
      {"name=Marina&password=wxyz1357", own, "Nobody can log in here"},
      {"name=%22%3E%3Cb%3E%26%E9&password=wxyz1357", own, "value=\"&#34;&#62;&#60;b&#62;&#38;\xE9\""},
  };
  // The refused passwords begin with "wxyz", so one look for those letters shows that no page
  // repeats what was typed. The last case wants the name back with its special characters as
  // numbers, and the stray byte as it came.
  for (const auto& [form, origin, says] : kCases) {
    const std::string page = browse(kForgotten, form, origin);
    EXPECT_THAT(page, testing::AllOf(testing::HasSubstr(says), testing::Not(testing::HasSubstr("wxyz"))));
  }
  // The same fields in the address instead of a form make it a GET, which must not change the
  // password either.
  browse(std::string(kForgotten) + "?name=guest1001&password=wxyz1357", "", own);
  EXPECT_EQ(logIn("abcd1357"), OK);
}

TEST_F(WebPages, WhoIsPlayingSeesHisLastExchangesAlsoThoseOfEarlierRuns) {
  const auto goods = [this](const std::string& identifiers = "") {
    server->whileWaiting([] {});  // it books the last one right behind its answer
    const std::string page = browse(kExchanges + identifiers);
    std::vector<std::string> rows;
    for (std::size_t at = 0; (at = page.find("<tr>", at)) != page.npos; ++at) {
      // "<tr><td>" has eight characters, so the search from there finds the second cell of the
      // row, which names the goods. The 4 steps over its "<td>".
      const std::size_t begin = page.find("<td>", at + 8) + 4;
      rows.push_back(page.substr(begin, page.find('<', begin) - begin));
    }
    return rows;
  };
  const auto exchange = [this](std::uint8_t type) {
    EXPECT_EQ(ask<mtPtclExchange_resp>(mtPtclExchange_body{type}).sResult, OK);
  };
  EXPECT_THAT(browse(kExchanges), testing::HasSubstr("exchanged nothing yet"));
  server->whileWaiting([&] { world->goods[kTicket] = 10'000; });
  constexpr std::uint8_t kFreeze = 3, kBomb = 5;
  exchange(kBomb);
  // One bomb and 49 freezes fill the 50 rows that the page shows, the newest on top, so the bomb
  // is last. The gold after them pushes it out.
  for (int i = 0; i < 49; ++i) exchange(kFreeze);
  EXPECT_EQ(goods().back(), "2 Bombs");
  exchange(kGold);

  comeBackAfter(0);
  // The restart has made a new world, and the pages must be tied to it.
  peer::answerPages(web, *world);
  std::vector<std::string> expected(50, "3 Freezes");
  expected.front() = "5,000 Gold";
  EXPECT_EQ(goods(), expected);

  ask<mtPtclRegsiter_resp>(mtPtclRegsiter_body{});
  // The page goes by who is playing now. The number of the earlier player in the address does not
  // bring up his exchanges.
  EXPECT_EQ(goods("?Userid=" + std::to_string(userId)).size(), 0u);
  server->whileWaiting([&] { world->leave(); });
  EXPECT_THAT(browse(kExchanges), testing::HasSubstr("Nobody is playing here"));
}
