// The dog race without its screen: the race that has been decided before, and the bets on their way.
#include <gtest/gtest.h>

#include <set>
#include <string>

#include "games/arcade/dograce/race_bets.h"
#include "games/arcade/dograce/race_course.h"
#include "games/arcade/dograce/scroll_map.h"
#include "tests/peer/games/dog_race_table.h"
#include "tests/ui/ui_test.h"

namespace {

// Starting from the sorted order, the loop passes through all 720 orders. The generator has a
// fixed seed and isn't restarted, so the courses are the same in every run.
TEST(DogRace, TheDogsFinishInTheirOrderAndNeverReturnToTheStart) {
  DogOrder order{1, 2, 3, 4, 5, 6};
  Random random(7);
  do {
    const RaceCourse course(order, random);
    // Comparing neighbours is enough: if each dog is strictly ahead of the next at the last step,
    // the whole order holds and there are no ties.
    for (std::size_t place = 1; place < order.size(); ++place)
      ASSERT_GT(course.at(order[place - 1], RaceCourse::kSteps - 1),
                course.at(order[place], RaceCourse::kSteps - 1));
    for (int dog = 1; dog <= kDogs; ++dog)
      for (int step = 0; step < RaceCourse::kSteps; ++step) ASSERT_GE(course.at(dog, step), 400);
    const std::array<int, 2> leaders = course.leaders(RaceCourse::kSteps - 1);
    ASSERT_EQ(leaders[0], order[0]);
    ASSERT_EQ(leaders[1], order[1]);
  } while (std::ranges::next_permutation(order).found);
}

class DogTrack : public UiTest {};

TEST_F(DogTrack, CountsTheMetresDownToTheFinish) {
  engine::files::setSearchPaths({"uiSaiGou", "Image"});
  for (const char* const sheet : {"sg_room.plist", "sg_crowd.plist"}) engine::pictures::addSheet(sheet);
  const auto track = engine::make<ScrollMap>();
  view().add(track);
  std::vector<std::string> marks;  // that have come into view
  // Walks the tree and notes each text whose origin is within the screen's width. A mark that
  // stays for many frames is noted once, but one that came back after another would be noted again
  // and spoil the list. It needs std::function because it calls itself by name.
  const std::function<void(const engine::Node&)> read = [&](const engine::Node& node) {
    const auto* const mark = dynamic_cast<const engine::Text*>(&node);
    const float x = node.toDesign({}).x;
    const bool isSeen = mark && !mark->text().empty() && 0 <= x && x < engine::kDesign.width;
    if (isSeen && (marks.empty() || marks.back() != mark->text())) marks.push_back(mark->text());
    for (const auto& child : node.children()) read(*child);
  };
  bool isOver = false;
  track->stopped = [&] { isOver = true; };
  track->startAction();
  // The limit of 1200 frames lets a track that never stops fail below instead of running for ever.
  for (int frame = 0; frame < 20 * 60 && !isOver; ++frame) {
    stage.frames();
    read(*track);
  }
  EXPECT_TRUE(isOver);
  const std::vector<std::string> all{"80 m", "70 m", "60 m", "50 m", "40 m", "30 m", "20 m", "10 m"};
  EXPECT_EQ(marks, all);
}

TEST(DogRace, OnlySixDifferentDogsAreAnOrder) {
  // The second has 3 twice and lacks 5; the third has six different numbers, but 0 is no dog.
  constexpr std::uint8_t kRight[] = {4, 1, 6, 2, 3, 5}, kTwice[] = {4, 1, 6, 2, 3, 3},
                         kOther[] = {0, 1, 6, 2, 3, 5};
  EXPECT_TRUE(isOrder(kRight));
  EXPECT_FALSE(isOrder(kTwice));
  EXPECT_FALSE(isOrder(kOther));
}

TEST(DogRace, EachBetCostsWhatWasSent) {
  // Bets on a pair wait in the order of sending, and a confirmation takes the oldest: 1000, then
  // 500, then 0 as none is left. Only what is confirmed enters the total.
  RaceBets bets;
  bets.sent(3, 1000);
  bets.sent(3, 500);  // another chip was chosen meanwhile
  EXPECT_EQ(bets.confirmed(3), 1000);
  EXPECT_EQ(bets.confirmed(3), 500);
  EXPECT_EQ(bets.confirmed(3), 0);
  EXPECT_EQ(bets.ownTotal(), 1500);
  bets.nextRound();
  EXPECT_EQ(bets.repeat(), RaceBets::Repeat::possible);
  // The two bets of the last round come back as one sum per pair.
  EXPECT_EQ(bets.takeRepeat()[3], 1500);
  bets.sent(3, 1500);
  bets.raceIsDecided();  // before the reply: it was lost
  bets.nextRound();
  EXPECT_EQ(bets.repeat(), RaceBets::Repeat::nothing) << "nothing was confirmed";
}

// The connection is lost: of two bets one has been placed. A third goes out on the new one.
TEST(DogRace, ANewConnectionSettlesWhatWasOnItsWay) {
  // Pair 0 has one bet confirmed and one on its way when the connection goes. The new table shows
  // 200 there, so settling finds 200 - 100 = 100 that was placed unheard. Pair 5 isn't in the
  // table, so its 500 is dropped, while the 1000 sent after the loss keeps waiting for its reply.
  RaceBets bets;
  bets.sent(0, 100);
  EXPECT_EQ(bets.confirmed(0), 100);
  bets.sent(0, 100);
  bets.sent(5, 500);
  bets.connectionLost();
  bets.sent(5, 1000);
  mtCmdDRCRLogin table{};
  table.kBetInfo[0] = {0, 200};
  EXPECT_EQ(bets.settle(table), 100);
  EXPECT_EQ(bets.own()[0], 200);
  EXPECT_EQ(bets.confirmed(5), 1000) << "the one of 500 is gone";
}

TEST(DogRace, TheListOfRacesNamesWhoHasWonMostInEach) {
  constexpr int kRaces = 20, kBetting = 21, kShow = 20,
                kBet = 40'000;  // which brings more than others ever win
  peer::World world;
  world.userId = world.accounts.add("captain", {});
  mtCmdDRSIOver result{};
  mtCmdDRCRChart chart{};
  // Keeps just the latest result and chart; the loop reads them before the next race replaces
  // them.
  peer::DogRaceTable table({world,
                            [&](const std::vector<char>& message) {
                              const Message said(message.data(), static_cast<int>(message.size()));
                              if (commandOf(said) == E_CMD_FL_DR_OVER) result = said.as<mtCmdDRSIOver>();
                              if (commandOf(said) == E_CMD_FL_DR_CHART) chart = said.as<mtCmdDRCRChart>();
                            },
                            1});
  const auto send = [&](const std::vector<char>& message) {
    table.hear(Message(message.data(), static_cast<int>(message.size())));
  };
  const auto ask = [&](mteCmdDRId command) { send(requestOf(MessageKey(command))); };
  std::set<std::string> names;
  for (int race = 0; race < kRaces; ++race) {
    ask(E_CMD_FL_DR_LOGIN);
    const bool hasBet = race % 2;
    // Exactly enough for a bet on each pair, so that one of them is sure to win. He bets in the
    // odd races only.
    world.goods[kGold] = kBet * kDogPairs;
    for (std::uint8_t pair = 0; hasBet && pair < kDogPairs; ++pair)
      send(requestOf(E_CMD_FL_DR_BET, mtCmdDRCIBet{.ucBetNum = pair, .iBetGoldNum = kBet}));
    table.advance(kBetting);
    ask(E_CMD_FL_DR_CHART);
    const mtBigWinnerItem& winner = result.kBigWinner[0];
    // The newest race comes first in the chart, so it must agree with the result just heard.
    EXPECT_STREQ(chart.kChartItem[0].pcName, winner.pcName);
    EXPECT_EQ(chart.kChartItem[0].iGetBonus, winner.iWinGold);
    EXPECT_EQ(winner.pcName == std::string("captain"), hasBet);
    EXPECT_TRUE(!hasBet || winner.iWinGold == result.iUserGetBonus);
    names.insert(winner.pcName);
    table.advance(kShow);
  }
  // The captain is one of the names, so more than two means that at least two others have won.
  EXPECT_GT(names.size(), 2U) << "who wins is the same each time";
}

}  // namespace
