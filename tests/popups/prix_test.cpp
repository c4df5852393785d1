// The grand prix: its rules, its window against a server that says anything, and a player's way through it.
#include <functional>
#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "core/session.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "fishing/world/fish_mgr.h"
#include "hall/main/game_main.h"
#include "net/protocol/contest.h"
#include "popups/social/contest/prix_rules.h"
#include "popups/social/social_windows.h"
#include "tests/popups/popups_test.h"
#include "tests/ui/window_test.h"

namespace {

constexpr int kRanks = mtPtclGetPrixRank_invoke::kId, kClaim = mtPtclGetRewards_invoke::kId;

std::string shortDate(const std::optional<CurDate>& date) {
  return date ? formatText("%02d.%02d", date->month, date->day) : "";
}

}  // namespace

TEST(PrixRules, AStartedRaceGoesOnBeforeAFreeEntryIsUsed) {
  struct Case {
    std::int16_t result;
    std::uint16_t bullets;
    std::uint8_t free;
    std::uint32_t cost;
    CBState state;
  };
  // The rows follow the order of the decision. A result of 0 gives none, whatever else is set.
  // Bullets that are left beat the free entry, the free entry beats a price of 500, and a price of
  // 0 is free without ucJoinFree. Only the last row pays.
  for (const Case& c : {Case{0, 9, 1, 0, CBState::none}, Case{OK, 9, 1, 500, CBState::goOn},
                        Case{OK, 0, 1, 500, CBState::free}, Case{OK, 0, 0, 0, CBState::free},
                        Case{OK, 0, 0, 500, CBState::paid}})
    EXPECT_EQ(prix_rules::challengeState({.sResult = c.result,
                                          .usBullet = c.bullets,
                                          .ucJoinFree = c.free,
                                          .kPrixGoodsA = {kGold, c.cost}}),
              c.state);
}

TEST(PrixRules, CountsDaysOverTheEndsOfMonths) {
  // The given day is the last of seven, so the first is six days back. From 2 March that is 25
  // February in 2024, which has a 29th, and 24 February in 2023.
  const auto firstDay = [](CurDate last) { return shortDate(prix_rules::firstDayOfWeek(last)); };
  EXPECT_EQ(firstDay({2024, 3, 2}), "02.25");
  EXPECT_EQ(firstDay({2023, 3, 2}), "02.24");
  EXPECT_EQ(firstDay({2024, 1, 3}), "12.28");
  EXPECT_EQ(firstDay({2024, 2, 10}), "02.04");
  EXPECT_EQ(firstDay({2024, 0, 3}), "");
  EXPECT_EQ(firstDay({2024, 13, 3}), "");
  // Months outside 1 to 12 have an empty name. Joined with two of them "Dec." stays alone, so one
  // comparison checks all three.
  EXPECT_EQ(prix_rules::monthName(0) + prix_rules::monthName(13) + prix_rules::monthName(12), "Dec.");

  const CurDate today{2024, 2, 1};
  // A day leaves 15 less the days gone by: 31 January is one day ago, which leaves 14, and 29
  // January three days, which leaves 12. After 15 days nothing is left, and the present day and
  // the coming one give 0 too.
  EXPECT_EQ(prix_rules::daysToClaim({2024, 1, 31}, today), 14);
  EXPECT_EQ(prix_rules::daysToClaim({2024, 1, 29}, today), 12);
  EXPECT_EQ(prix_rules::daysToClaim({2024, 1, 17}, today), 0);
  EXPECT_EQ(prix_rules::daysToClaim({2023, 2, 1}, today), 0);
  EXPECT_EQ(prix_rules::daysToClaim(today, today), 0);
  EXPECT_EQ(prix_rules::daysToClaim({2024, 2, 2}, today), 0);
}

namespace {

// Shows the contest window on a bare stage, where the test itself gives the server's answers. User
// data and session are shared by the process and cleared on both sides. Tests below rely on the
// 5000 gold and gun level 20 set here: a price of 5001 or a limit of 30 is out of reach.
class PrixTest : public WindowTest {
 protected:
  PrixTest() {
    UserData::reset();
    session() = {};
    social::addWindows();
    user.setRoomInfoComp(0, {.ucSpaceId = 1, .ucNumTime = 2, .pusTime = {0, 1}});  // hours are only shown
    user.setPropNum(kGold, 5000);
    user.gunLevel = 20;
  }
  ~PrixTest() override {
    UserData::reset();
    session() = {};
  }

  // The window once the server has said this.
  Window& openWith(const mtPtclGetPrixInfo_resp& info) {
    // open() gives only a weak pointer and this function keeps no share, so the returned reference
    // is good only until the window is closed or removed.
    const auto window = open(windows::kPopPrix);
    answer(info);
    return *window.lock();
  }
  static mtPtclGetPrixInfo_resp openRace() {
    return {.sResult = OK,
            .ucRoomId = 11,
            .ucGunLevelLimitSwitch = 7,
            .kPrixGoodsA = {kGold, 1000},
            .ucIsOpen = 1};
  }
  static int shownDots(engine::Node& window) {
    int dots = 0;
    for (int i = 0; i < 5; ++i) dots += window.find("CheckBox_" + std::to_string(i))->isVisible();
    return dots;
  }
  static int cards(engine::Node& window, const std::string& pages) {
    int cards = 0;
    const auto* const view = window.find<engine::PageView>(pages);
    // A place without a card has no child of that name, so 5 tiers are counted as 4 on the first
    // page and 1 on the second.
    for (int page = 0; page < view->count(); ++page)
      for (int card = 1; card <= 4; ++card)
        cards += view->page(page)->child("compete_rankbg_0" + std::to_string(card)) != nullptr;
    return cards;
  }

  // Bound before the constructor's body calls UserData::reset() and used after it, so reset() has
  // to keep the same object.
  UserData& user = UserData::getInstance();
};

}  // namespace

TEST_F(PrixTest, ShowsAsManyCardsAndDotsAsThereAre) {
  struct Case {
    int tiers, cards, dots;
  };
  // Four cards fill a page, and a single page needs no dots: 4 tiers show none, 5 show two. Beyond
  // 20 the rest is left out, as 30 tiers still give 20 cards and 5 dots.
  for (const Case& c :
       {Case{0, 0, 0}, Case{1, 1, 0}, Case{4, 4, 0}, Case{5, 5, 2}, Case{20, 20, 5}, Case{30, 20, 5}}) {
    SCOPED_TRACE(c.tiers);
    mtPtclGetPrixInfo_resp info = openRace();
    info.ucNumItem = static_cast<std::uint8_t>(c.tiers);
    Window& window = openWith(info);
    EXPECT_EQ(cards(window, "PageView_Rank"), c.cards);
    EXPECT_EQ(shownDots(window), c.dots);
    EXPECT_EQ(window.find("Text_nocards")->isVisible(), c.cards == 0);
    answer(mtPtclPrixRankWeekCur_resp{.sResult = OK,
                                      .sNumItem = static_cast<std::int16_t>(std::min(c.tiers, 20))});
    EXPECT_EQ(cards(window, "PageView_WeekRank"), std::clamp(c.tiers - 1, 0, 19))
        << "the leader has his own place";
    window.close();
    stage.seconds(0.3);
  }
}

TEST_F(PrixTest, ALookAtItLeavesThePlayersRoomAlone) {
  user.roomId = 2;
  user.deskId = 5;
  user.enteredGunLevelMin = 3;
  openWith(openRace());
  EXPECT_EQ(user.roomId, 2);
  EXPECT_EQ(user.deskId, 5);
  EXPECT_EQ(user.enteredGunLevelMin, 3);
  // Only the tap that starts the race takes over room, desk and gun limit; the 7 is
  // ucGunLevelLimitSwitch of openRace(). Until then the window may change none of them, because
  // the player may still be sitting in a room.
  stage.tap("Button_freeChallenge");
  EXPECT_EQ(user.roomId, 11);
  EXPECT_EQ(user.deskId, 0);
  EXPECT_EQ(user.enteredGunLevelMin, 7);
  EXPECT_EQ(user.returnTarget, 3);
  EXPECT_EQ(session().g_norFishingToComp, 1);
}

TEST_F(PrixTest, TellsTheFirstThingThatStandsInTheWay) {
  const std::string start = texts::get("LOGIN_ROOM_TIPS_START"), end = texts::get("LOGIN_ROOM_TIPS_END");
  const std::string gold = texts::get("LOGIN_ROOM_TIPS_2", 6000);
  const std::string gun =
      texts::get("LOGIN_ROOM_TIPS_1", FishData::getInstance().getCannonMuliInfo(30).GOLD_VALE);
  struct Case {
    std::function<void(mtPtclGetPrixInfo_resp&)> change;
    std::string text;
  };
  // From the last that is looked at to the first: each hides those before.
  const std::vector<Case> cases{
      {[](auto& info) { info.kPrixGoodsA = {kTicket, 5}; },
       texts::get("LOGIN_COST_PROP_TIPS", FishData::getInstance().getPropName(kTicket), 5)},
      {[](auto& info) { info.kPrixGoodsA = {kDiamond, 5}; }, texts::get("LROOM_ERR_4", 5)},
      {[](auto& info) { info.kPrixGoodsA = {kGold, 5001}; }, texts::get("LROOM_ERR_2", 5001)},
      {[](auto& info) { info.ucGunLevelLimit = 30; }, start + gun + end},
      {[](auto& info) { info.uiGoldMin = 6000; }, start + gold + gun + end},
      {[](auto& info) { info.ucIsOpen = 0; }, texts::get("E_RESULT_FAIL_122")},
  };
  // One info serves all rounds, so the obstacles pile up. The three prices replace each other, as
  // they share a field, while the gun limit, the least gold and the closed race are added to what
  // is there.
  mtPtclGetPrixInfo_resp info = openRace();
  for (size_t i = 0; i < cases.size(); ++i) {
    SCOPED_TRACE(i);
    cases[i].change(info);
    const auto opened = open(windows::kPopPrix);
    Window& window = *opened.lock();
    answer(info);
    stage.tap("Button_freeChallenge");
    EXPECT_EQ(dialog(window), cases[i].text);
    EXPECT_EQ(user.roomId, 0);
    window.removeSelf();
    stage.frames();
  }
}

TEST_F(PrixTest, ThePriceIsShownInItsGoods) {
  mtPtclGetPrixInfo_resp info = openRace();
  info.kPrixGoodsA = {kDiamond, 20};
  Window& window = openWith(info);
  EXPECT_EQ(window.find<engine::Sprite>("Sprite_cost_icon")->frame()->name,
            FishData::getInstance().getPropPngName(kDiamond));
}

TEST_F(PrixTest, TheHoursOfTheEveningStandBesideThoseOfNoon) {
  // Replaces the room of the fixture, and does so before openWith() shows it. The hours go in
  // pairs: 1200 and 1400 become 12:00-14:00, and each pair has its own line.
  user.setRoomInfoComp(0, {.ucSpaceId = 1, .ucNumTime = 4, .pusTime = {1200, 1400, 1900, 2100}});
  EXPECT_EQ(text(openWith(openRace()), "Text_competetime"), "12:00-14:00\n19:00-21:00");
}

TEST_F(PrixTest, AFailedAnswerIsToldAndTheNextOneCounts) {
  Window& window = openWith({.sResult = FAIL_PRIX_RANK_HISTORY});
  EXPECT_EQ(dialog(window), texts::failure(FAIL_PRIX_RANK_HISTORY));
  stage.tap("tips_confirm");
  stage.seconds(0.3);
  // A failure does not count as the first answer, so this one still fills the window.
  mtPtclGetPrixInfo_resp info = openRace();
  info.iScore = 700;
  answer(info);
  EXPECT_EQ(text(window, "Text_userscore"), "700");
  info.iScore = 900;
  answer(info);
  EXPECT_EQ(text(window, "Text_userscore"), "700") << "it stands as it was when the player opened it";
}

TEST_F(PrixTest, TheRankingsHaveMedalsAndTheirChampionsPrizes) {
  openWith(openRace());
  stage.tap("Button_rank");
  stage.seconds(1);
  mtPtclGetPrixRank_resp ranks{.sResult = OK, .ucNumItem = 4, .usMyRank = 2};
  for (std::uint16_t i = 0; i < 4; ++i)
    ranks.kRankItem[i] = {.usRank = static_cast<std::uint16_t>(i + 1), .kReward = {kGold, 10}};
  // With goods of 0 the row hides Text_reward_num and shows a champion's prize instead, whose
  // number comes from iRankArgA, here 2000.
  ranks.kRankItem[0].kReward = {0, 5};
  ranks.kRankItem[0].iRankArgA = 2000;
  answer(ranks);
  const auto& list = *view().find<engine::List>("ListView_body");
  ASSERT_EQ(list.count(), 4);
  EXPECT_TRUE(list.item(2)->find("Image_rankbg"));
  EXPECT_FALSE(list.item(3)->find("Image_rankbg"));
  EXPECT_EQ(text(*list.item(0), "AtlasLabel_champion_num"), "2000");
  EXPECT_EQ(list.item(0)->find<engine::Image>("Image_champion_type")->frame()->name,
            "champion_reward_003.png");
  EXPECT_FALSE(list.item(0)->find("Text_reward_num")->isVisible());
  EXPECT_TRUE(view().find("Image_item_my/Image_rankbg")->isVisible());
  // In this answer the 2000 stands only in the first row of the ranking, so the player's own row
  // has to take it from there.
  ranks.usMyRank = 1;
  ranks.kMyReward = {0, 5};
  answer(ranks);
  EXPECT_EQ(text(view(), "Image_item_my/AtlasLabel_champion_num"), "2000");
  // His own row is used again for each answer, so the medal of rank 1 has to be taken away.
  ranks.usMyRank = 12;
  answer(ranks);
  EXPECT_FALSE(view().find("Image_item_my/Image_rankbg")->isVisible()) << "it was that of another day";
  EXPECT_TRUE(view().find("Image_item_my")->isVisible());
  answer(mtPtclGetPrixRank_resp{.sResult = OK});
  EXPECT_EQ(list.count(), 0);
  EXPECT_FALSE(view().find("Image_item_my")->isVisible());
}

TEST_F(PrixTest, TheMarkOfTheRewardsTellsWhetherSomeAreLeft) {
  mtPtclGetPrixInfo_resp info = openRace();
  info.ucHasRewards = 1;
  Window& window = openWith(info);
  const auto isMarked = [&window] { return window.find("Button_reward/Image_subitem")->isVisible(); };
  EXPECT_TRUE(isMarked());
  stage.tap("Button_reward");
  stage.seconds(0.6);
  mtPtclGetRewardsList_resp rewards{.sResult = OK, .ucNum = 2};
  rewards.kItem[0] = {.iId = 4, .kReward = {kGold, 10}};
  answer(rewards);
  EXPECT_EQ(view().find<engine::List>("ListView_body")->count(), 1) << "the other one brings no goods";
  EXPECT_TRUE(isMarked());
  EXPECT_TRUE(user.prixRewardsPending);
  // kItem still holds the first reward, but with ucNum 0 it no longer counts. The mark and
  // prixRewardsPending go out together.
  rewards.ucNum = 0;
  answer(rewards);
  EXPECT_TRUE(view().find("Image_noreward")->isVisible());
  EXPECT_FALSE(isMarked());
  EXPECT_FALSE(user.prixRewardsPending);
}

namespace {

class PrixWalk : public PopupsTest {
 protected:
  int asked(int id) const { return game.server->received(id); }
  // While contests are shown, the hall hides its own counters.
  void expectBooked(const std::string& when) const {
    for (const int goods : {kGold, kTicket, kTorpedo})
      EXPECT_EQ(user.getPropNum(goods), booked(goods)) << "goods " << goods << " " << when;
  }
};

}  // namespace

TEST_F(PrixWalk, ADayThatIsChosenAtOnceIsTheOnlyOneAskedFor) {
  open(windows::kPopPrix);
  calmDown();
  stage.tap("Button_rank");
  stage.tap("Panel_yesterday");
  // Short enough that the client has not yet asked for yesterday's ranking; the next choice
  // replaces it, and a single request goes out.
  stage.seconds(0.26);
  stage.tap("Panel_threedaysago");
  calmDown();
  EXPECT_EQ(asked(kRanks), 1);
  EXPECT_EQ(game.server->last<mtPtclGetPrixRank_invoke>(kRanks).ucType, 2);
  play(
      "tap Image_prix_btn_weakrank\n expect Text_weak_title\n wait 0.3\n tap Image_prix_btn_dayrank\n wait "
      "0.3");
  EXPECT_EQ(asked(kRanks), 3);
  EXPECT_EQ(game.server->last<mtPtclGetPrixRank_invoke>(kRanks).ucType, 2);

  // With the answer held back the old rank has to vanish at once, as it belongs to another day.
  // After the loss the ranking comes without the player choosing the day again.
  game.server->keepBack(kRanks);
  play("tap Panel_yesterday");
  ASSERT_TRUE(arrives(kRanks, 4));
  play("expect Image_item_my gone");
  loseConnection();
  play("tap tips_confirm\n expect Image_item_my/AtlasLabel_ranknum = 3");
}

// Without them it would offer him a free challenge, whatever that costs.
TEST_F(PrixWalk, CannotBePressedBeforeItsDataHaveComeWhateverTheHallHears) {
  game.server->keepBack(static_cast<int>(Request::prixInfo));
  open(windows::kPopPrix);
  const int before = asked(mtPtclHallRefresh_body::kId);
  GameMain::current()->startHallRefresh();
  ASSERT_TRUE(until([&] { return asked(mtPtclHallRefresh_body::kId) == before + 1; }));
  // Time for the answer to the hall's refresh to come in. It may neither end the waiting nor show
  // the buttons.
  seconds(1);
  EXPECT_TRUE(SceneMgr::getInstance().isShowWait());
  play("expect Button_freeChallenge gone\n expect Panel_Rank gone");
  game.server->release();
  play("expect Button_freeChallenge\n expect Panel_Rank");
  calmDown();
}

TEST_F(PrixWalk, FromItsPrizesToARewardIntoTheRaceAndOutAgain) {
  game.fishing->plan({.seed = 5, .seat = 0, .rivals = 1, .events = false, .bullets = 100});
  play(R"(
      tap Panel_Btn_Comp
      tap Image_comp_prix_start
      expect day_rank_btn
      tap day_rank_btn
      expect week_rank_btn
      tap Button_famous
      expect Text_date
      tap Image_famous_close
      tap Button_rule
      tap Panel_reward
      tap Image_rule_close
      wait 0.5
      tap Button_reward
      expect Image_get_reward)");
  // The claim reaches the server, and its answer is lost with the connection. The client does not
  // repeat it by itself, so one request is counted, both rewards are still listed and the player's
  // goods agree with the book.
  game.server->keepBack(kClaim);
  play("tap Image_get_reward");
  ASSERT_TRUE(arrives(kClaim));
  loseConnection();
  play("tap tips_confirm");
  calmDown();
  EXPECT_EQ(SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_body")->count(), 2);
  EXPECT_EQ(asked(kClaim), 1);
  expectBooked("after the loss");
  play("tap Image_get_reward\n expect getgoods_confirm\n wait 1\n tap getgoods_confirm");
  calmDown();
  expectBooked("after another one");

  // The first attempt to give up brings no result: he closes the window and fires for 14 seconds.
  // The same taps then lead to the result and back to the contest window.
  play(R"(
      tap Image_reward_close
      wait 0.5
      tap Button_freeChallenge
      expect UserInfo_0
      wait 4
      tap Image_comp
      tap Image_giveup_challenge
      tap tips_confirm
      tap compete_btn_close
      wait 0.5
      press 500 300
      wait 14
      lift
      tap Image_comp
      tap Image_giveup_challenge
      tap tips_confirm
      expect Image_prix_result_leave
      tap Image_prix_result_leave
      expect compete_btn_close)");
  calmDown();
  const int best = game.server->whileWaiting([&] { return game.world.prix.bestOf(peer::today()); });
  EXPECT_GT(best, 0);
  EXPECT_EQ(drive::shownText("Text_userscore"), std::to_string(best));
  expectAgreement("back in the hall");
  play("tap compete_btn_close\n expect compete_btn_close gone");
  EXPECT_EQ(user.returnTarget, 0);
}

// He has used most of his bullets, with luck or without.
TEST_F(PrixWalk, ARaceThatGoesOnCanBeGivenUpAtOnce) {
  game.fishing->plan({.seed = 5, .seat = 0, .rivals = 1, .events = false});
  open(windows::kPopPrix);
  for (const int points : {500, 0}) {
    SCOPED_TRACE(points);
    // Written straight into the server's world, so that the next look at the contest finds a race
    // under way with 59 bullets.
    game.server->whileWaiting([&] {
      game.world.prix.bullets = 59;
      game.world.prix.points = points;
    });
    // The window keeps the first good answer it got, so it has to be closed and opened again to
    // learn of the new bullets and points.
    play(R"(
        tap compete_btn_close
        expect compete_btn_close gone)");
    open(windows::kPopPrix);
    play(R"(
        tap Button_freeChallenge
        expect UserInfo_0
        wait 4
        tap Image_comp
        tap Image_giveup_challenge
        tap tips_confirm
        expect Image_prix_result_leave
        tap Image_prix_result_leave
        expect compete_btn_close)");
  }
}

TEST_F(PrixWalk, ARoomIsLeftForTheRaceAndBooksItsGoldItself) {
  game.fishing->plan({.seed = 5, .seat = 0, .rivals = 1, .events = false});
  play("room 1\n expect UserInfo_0\n wait 4");
  open(windows::kPopPrix);
  play("tap Button_reward\n expect Image_get_reward");
  const auto& list = *SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_body");
  // Each row has a button of this name, so the second one is found through its row and tapped by
  // its place.
  stage.tap(list.item(1)->find("Image_get_reward")->toDesign({80, 30}));
  play("expect getgoods_confirm\n wait 1\n tap getgoods_confirm\n wait 0.5");
  EXPECT_EQ(booked(kGold), 24000u);
  expectBooked("in the room");

  constexpr int kLeave = 24;
  play("tap Image_reward_close\n wait 0.5\n tap Button_freeChallenge\n expect Node_comp_info\n wait 4");
  // The race is entered from room 1, which the client has to leave exactly once on the way.
  EXPECT_EQ(asked(kLeave), 1);
  EXPECT_EQ(user.returnTarget, 0);
  EXPECT_EQ(FishMgr::getInstance().getRoomType(), RoomType::prix);
  const std::uint32_t before = booked(kGold);
  // The 24000 from the room less the 1000 that the race costs.
  EXPECT_EQ(before, 23000u);
  play("press 500 300\n wait 2\n lift");
  EXPECT_NE(booked(kGold), before) << "the desk hears him again";
}
