// Prix, quick match and challenge: what is counted, how they end, and the way into the next one.
#include "core/tables/fish_data.h"
#include "engine/sound.h"
#include "fishing/rooms/match/fish_alternate_match.h"
#include "net/protocol/challenge.h"
#include "tests/fishing/rooms/contest/contest_test.h"

namespace {

// Runs three kinds of contest through the same room class: 11 is the prix, 12 the quick match and
// 48 the challenge. The tests hand in shots, catches, ranks and results as the server would, and
// read the widgets and the player's data. Much depends on the moment: enter() leaves the countdown
// running, play() waits until it is over, and a result may come before either the sea or the
// start. Leaving is checked at the server, which must have received the request.
class MatchRoomTest : public ContestTest {
 protected:
  static constexpr int kItem = 4;

  MatchRoomTest() {
    for (const RoomType type : {RoomType::prix, RoomType::quickMatch, RoomType::challenge})
      use<FishAlternateMatch>(type);
    user().nickname = "Me";
  }
  void enter(int roomId) {
    go(roomId);
    login();
    stand(0, 120, 90);
    stand(1, 80, 70);
  }
  void play(int roomId) {  // until the countdown is over
    enter(roomId);
    stage.seconds(3);
  }
  // The total contains both bonuses: 1500 - 200 - 300 = 1000 points from fishing. The percentages
  // refer to these 1000, so 300 is +30.0% and 200 is +20.0%.
  static mtPtclAutoPrixResult_bc prixResult() {
    return {
        .iScoreTotal = 1500, .iScoreVip = 200, .iScoreGunLvl = 300, .usRank = 7, .kReward = {kItem, 5000}};
  }
  bool leavesBy(const char* button) {
    // Counted before the tap, so that requests from earlier visits in the same test are not taken
    // for this one.
    const int before = server.received(mtPtclLeaveRoom_body::kId);
    stage.tap(button);
    return server.waitFor(mtPtclLeaveRoom_body::kId, before + 1);
  }
  // False for a widget that is missing as well as for one that is hidden.
  bool isShown(const std::string& path) {
    const engine::Node* const node = room().find(path);
    return node && node->isVisible();
  }
};

}  // namespace

TEST_F(MatchRoomTest, PrixCountsPointsAndBulletsBesideTheGold) {
  play(11);
  EXPECT_EQ(text("UserInfo_0/user_gold_num"), "5000");
  EXPECT_EQ(text("UserInfo_1/user_gold_num"), "80");
  EXPECT_EQ(text("UserInfo_1/user_diamond_num"), "70");
  // The shot leaves 89 bullets and 4900 gold. The catch adds 30 points to 120 and gives the bullet
  // back, so 150 and 90 are shown, while the gold stays as the shot has left it.
  shoot(89, 0, 4900);
  catchFish(30, true);
  EXPECT_EQ(ownedGold(), 4900);
  EXPECT_EQ(text("Node_comp_info/AtlasLabel_score_num"), "150");
  EXPECT_EQ(text("Node_comp_info/AtlasLabel_bullet_num"), "90");
  EXPECT_TRUE(isShown("Node_comp_info"));
  stand(2, 0, 0, false);
  shoot(33, 2);
  EXPECT_EQ(text("UserInfo_2/user_diamond_num"), "0") << "he only watches";
}

TEST_F(MatchRoomTest, PointsOfARaceAreShownWhenTheyLand) {
  play(11);
  const unsigned items = user().getPropNum(kItem);
  mtDeskSITaskInfo race{};
  race.RewardsNum = 2;
  race.LastTime = 60;
  race.kRewards[0] = {kScore, 300};
  race.kRewards[1] = {kItem, 2};
  push(race);
  EXPECT_LT(room().find("Image_BtnTaskRw")->position().y, 900);
  push(mtDeskSITaskResult{0, 0});
  // Even a refresh of the display must not give the points away early: 120 stays until
  // noticeSelfCompScore brings the 300. The two items, in contrast, are there without waiting.
  room().updateUserInfo();
  EXPECT_EQ(text("Node_comp_info/AtlasLabel_score_num"), "120");
  room().noticeSelfCompScore(300);
  EXPECT_EQ(text("Node_comp_info/AtlasLabel_score_num"), "420");
  EXPECT_EQ(user().getPropNum(kItem), items + 2);
  stage.seconds(1);
  EXPECT_LT(room().find("Sprite_comp_title")->position().y, 640) << "the title is back";
}

TEST_F(MatchRoomTest, AnEndedPrixHearsNothingMoreAndLeadsIntoTheNext) {
  play(11);
  receive(prixResult());
  stage.seconds(3);
  EXPECT_EQ(text("Sprite_score/Text_value"), "1000");
  EXPECT_EQ(text("Sprite_pao_percent/Text_percent"), "+30.0%");
  EXPECT_EQ(text("Sprite_vip_percent/Text_percent"), "+20.0%");
  EXPECT_EQ(text("Node_cur_rank/AtlasLabel_value"), "7");
  EXPECT_EQ(user().prixBestScore, 1500);
  EXPECT_TRUE(isShown("Sprite_daymax"));
  // This late shot says that 1 gold is left. It must be ignored, or the player would see a wrong
  // sum after the end.
  shoot(5, 0, 1);
  EXPECT_EQ(ownedGold(), 5000);
  EXPECT_FALSE(room().ifNeedRestore());

  // One less than the 5000 that the result names: the restart then answers with a dialog and the
  // player stays. With exactly 5000 he leaves, and roomId keeps 11 for the way back in.
  user().setPropNum(kItem, 4999);
  stage.tap("Image_prix_result_restart");
  stage.seconds(0.6);
  EXPECT_NE(dialog().find("5000"), std::string::npos) << dialog();
  stage.tap("tips_confirm");
  stage.seconds(1);
  user().setPropNum(kItem, 5000);
  EXPECT_TRUE(leavesBy("Image_prix_result_restart"));
  EXPECT_EQ(user().roomId, 11);
  EXPECT_FALSE(room().hasEntered());
}

TEST_F(MatchRoomTest, GivingUpTellsThePlayerBeforeTheResult) {
  play(11);
  const auto& match = room<FishAlternateMatch>();
  EXPECT_EQ(match.getCurrCompBulletNum(), 90);
  EXPECT_EQ(match.getTotalCompBulletNum(), 90) << "the login has not told it";
  room().onGiveUpPrixChallenge();
  const auto said = commands();
  ASSERT_EQ(said.size(), 1u);
  EXPECT_EQ(said[0].ucCMDId, E_CMD_FL_DESK_PRIX_GIVE_UP);
  receive(prixResult());
  // The result is there but held back while the notice with its timer is up. It follows about two
  // seconds later, when the notice has gone.
  EXPECT_FALSE(room().find("Sprite_score"));
  stage.seconds(2.2);
  EXPECT_TRUE(room().find("Sprite_score"));
  EXPECT_FALSE(room().find("Sprite_bg/AtlasLabel_timer"));
}

TEST_F(MatchRoomTest, ALostRequestToGiveUpHoldsNothingBack) {
  play(11);
  room().onGiveUpPrixChallenge();
  stage.seconds(2);
  // Restoring the room takes the notice away, so the result that comes next is shown at once and
  // not held back for it.
  room().restoreBehindLoading();
  stage.seconds(0.6);
  EXPECT_FALSE(room().find("Sprite_bg/AtlasLabel_timer"));
  receive(prixResult());
  EXPECT_TRUE(room().find("Sprite_score"));
}

TEST_F(MatchRoomTest, WhatNobodyHasToldIsLeftToTheServer) {
  play(11);
  room().onGiveUpPrixChallenge();
  // No result arrives at all. The notice must go by itself, or it would cover a contest that goes
  // on.
  stage.seconds(7);
  EXPECT_FALSE(room().find("Sprite_bg/AtlasLabel_timer")) << "he plays on";

  go(11);
  mtPtclLoginRoom_resp back = welcome();
  back.sResult = FAIL_ENTER_ROOM_ALREADY;
  back.ucRoomArgA = 1;
  back.uiRoomArgC = 358;
  receive(back);
  // This login was refused because he is in a room already, and the total stays 0, which stands
  // for not known.
  EXPECT_EQ(room<FishAlternateMatch>().getTotalCompBulletNum(), 0);

  play(48);
  receive(mtPtclChallengeResult_bc{.kReward = {kDiamond, 10}});
  stage.seconds(1.5);
  // An unknown number of entries must not be read as none left: the request goes out and the
  // server decides.
  EXPECT_TRUE(leavesBy("Image_TzsRsltRestart")) << "how often he has played today is not known";
}

// He was asked whether he gives up when the result came.
TEST_F(MatchRoomTest, AnEndedPrixCannotBeGivenUp) {
  play(11);
  receive(prixResult());
  // After the result this must neither send a command nor put up the notice, which would keep the
  // player from the button to leave.
  room().onGiveUpPrixChallenge();
  stage.seconds(3);
  EXPECT_TRUE(commands().empty());
  EXPECT_TRUE(leavesBy("Image_prix_result_leave"));
}

// Who comes back in its last moment hears the result first, and of the sea nothing more.
TEST_F(MatchRoomTest, AResultBeforeTheSeaIsSeen) {
  go(11);
  // The login is answered, but the fish of the sea are not sent. The room must not go on waiting
  // for them once it has the result.
  receive(welcome());
  receive(prixResult());
  stage.seconds(15);
  EXPECT_FALSE(room().isHeldUp());
  EXPECT_TRUE(leavesBy("Image_prix_result_leave"));
}

TEST_F(MatchRoomTest, AResultBeforeTheBeginningIsShownAfterTheCountdown) {
  mtPtclCompResult_broadcast result{.ucNumItems = 3};
  result.kResultItem[0] = item<mtCompResultItem>("Other", 999);
  result.kResultItem[1] = result.kResultItem[2] = item<mtCompResultItem>("Me", 120);
  // Both orders are played: the result after the sea, and the result between the login and the
  // sea. In each case it has to outlast the countdown and a lost connection.
  for (const bool hasSea : {true, false}) {
    go(12);
    if (hasSea)
      login();
    else
      receive(welcome());
    receive(result);
    if (!hasSea) push(mtDeskSIFishCur{.ucState = 1});
    loseTouch();
    stage.seconds(3.5);
    EXPECT_EQ(text("Panel_bg/AtlasLabel_rank_mynum"), "2") << hasSea;
  }
}

TEST_F(MatchRoomTest, AQuickMatchTellsWhoLeadsAndWhoHasWon) {
  enter(12);
  mtPtclCompRank_broadcast ranks{.usRankArg = 125, .ucNumItems = 4};
  ranks.kRankItem[0] = item<mtCompRankItem>("Other", 200);
  ranks.kRankItem[1] = item<mtCompRankItem>("Third", 150);
  ranks.kRankItem[2] = ranks.kRankItem[3] = item<mtCompRankItem>("Me", 120);
  receive(ranks);
  ranks.kRankItem[0].iScore = 999;
  receive(ranks);  // the countdown still runs
  // The second ranks, with 999, came during the countdown and are not shown yet; the same message
  // counts once it is over.
  EXPECT_EQ(text("Node_item_1/AtlasLabel_score_num"), "200");
  EXPECT_FALSE(isShown("Node_comp_score/AtlasLabel_timer"));
  stage.seconds(3);
  receive(ranks);
  EXPECT_EQ(text("Node_item_1/AtlasLabel_score_num"), "999");
  EXPECT_TRUE(isShown("Node_item_3"));
  // The fourth line repeats the player's own, so three players fill three places and the fourth
  // stays hidden.
  EXPECT_FALSE(isShown("Node_item_4"));
  stage.seconds(61);
  EXPECT_EQ(text("Node_comp_score/AtlasLabel_timer"), "01/04");
  ranks = {.usRankArg = 50, .ucNumItems = 1};
  receive(ranks);
  EXPECT_EQ(text("Node_comp_score/AtlasLabel_timer"), "00/50");
  // A message with a single empty line sets the clock to 50 seconds but leaves the list of players
  // standing.
  EXPECT_TRUE(isShown("Node_item_3"));

  mtPtclCompResult_broadcast result{.ucNumItems = 3};
  result.kResultItem[0] = item<mtCompResultItem>("Other", 999);
  result.kResultItem[1] = result.kResultItem[2] = item<mtCompResultItem>("Me", 120);
  receive(result);
  loseTouch();
  EXPECT_EQ(text("Panel_bg/AtlasLabel_rank_mynum"), "2");
  const auto presses = [] {
    return std::ranges::count(engine::sound::played(), "btn1.ogg", &engine::sound::Played::file);
  };
  // The first tap comes too early and must do nothing, not even click. The count taken here shows
  // that the later tap alone makes the sound.
  const auto before = presses();
  stage.tap("Panel_bg");
  stage.seconds(3.2);
  ASSERT_TRUE(room().hasEntered()) << "he shall see it first";
  EXPECT_EQ(presses(), before);
  EXPECT_TRUE(leavesBy("Panel_bg"));
  EXPECT_EQ(presses(), before + 1);
}

TEST_F(MatchRoomTest, WhoIsLeftAloneHasWonAQuickMatch) {
  play(12);
  mtPtclCompResult_broadcast result{.ucNumItems = 1};
  // A single line, without the player's own repeated after it, must still give him the first
  // place.
  result.kResultItem[0] = item<mtCompResultItem>("Me", 120);
  receive(result);
  EXPECT_EQ(text("Panel_bg/AtlasLabel_rank_mynum"), "1");
}

TEST_F(MatchRoomTest, WhoHasNoBulletsLeftMayWatch) {
  play(12);
  shoot(0);
  stage.seconds(3.7);
  ASSERT_TRUE(room().find("Image_comp_continue"));
  stage.tap("Image_comp_continue");
  // Long enough for the notice to come a second time if the choice to watch were forgotten.
  stage.seconds(3);
  EXPECT_FALSE(room().find("Image_comp_continue"));
  EXPECT_TRUE(room().hasEntered());

  enter(12);
  stand(0, 120, 0);  // back in the same match
  // Three seconds of countdown and then up to 3.7 until the notice: 7 cover both.
  stage.seconds(7);
  EXPECT_TRUE(room().find("Image_comp_continue"));
}

// Bullets fly on only from a finger that is put down anew.
TEST_F(MatchRoomTest, AFingerThatWasDownAtTheEndShootsNoMore) {
  play(12);
  stage.press(engine::Vec2{500, 300});
  stage.seconds(0.5);
  EXPECT_FALSE(commands<mtDeskCIBulletAdd>().empty());
  mtPtclCompResult_broadcast result{.ucNumItems = 2};
  result.kResultItem[0] = result.kResultItem[1] = item<mtCompResultItem>("Me", 120);
  receive(result);
  // Empties the list, so that shots fired before the result don't count below.
  commands();
  stage.drag(engine::Vec2{510, 310});
  stage.seconds(1);
  EXPECT_TRUE(commands<mtDeskCIBulletAdd>().empty());
  stage.release();
}

TEST_F(MatchRoomTest, AChallengeWithoutAPointIsNoRecordAndHasNoPlace) {
  play(48);
  // All results are zero here. Two equal results otherwise mark a record, as 70 and 70 do in the
  // next test, but zero must not.
  receive(mtPtclChallengeResult_bc{.kReward = {kDiamond, 10}});
  stage.seconds(1.5);
  EXPECT_TRUE(isShown("CurScoreNum"));
  EXPECT_FALSE(isShown("RankNo"));
  EXPECT_TRUE(isShown("Text_none_rank"));
  EXPECT_FALSE(isShown("ArmatureNode_2"));
}

TEST_F(MatchRoomTest, TheTimeOfAChallengeGoesOnIntoTheNextTry) {
  play(48);
  EXPECT_GT(room().find("Image_TzsLastTime")->position().y, 640) << "nobody has told it";
  user().challengeSecondsLeft = 42;
  play(48);
  // 42 seconds less the countdown of three and the time the login takes.
  EXPECT_EQ(text("Image_TzsLastTime/Timer"), "00/00/38");
  receive(
      mtPtclChallengeResult_bc{.iResultA = 70, .iResultB = 70, .iResultC = 3, .kReward = {kDiamond, 25000}});
  stage.seconds(1.5);
  EXPECT_EQ(text("RankNo"), "3");
  EXPECT_TRUE(isShown("ArmatureNode_2"));
  EXPECT_FALSE(isShown("goodsnumbig")) << "20K would be wrong";
  EXPECT_EQ(text("goodsnum"), "25000");

  // With enough diamonds it can only be the number of entries that holds the restart back.
  user().setPropNum(kDiamond, 25000);
  user().challengeEntriesLeft = 0;
  stage.tap("Image_TzsRsltRestart");
  stage.seconds(0.6);
  EXPECT_EQ(dialog(), texts::get("LOGIN_ROOM_ENTER_MAX"));
  stage.tap("tips_confirm");
  stage.seconds(0.6);
  user().challengeEntriesLeft = 2;
  stage.tap("Image_TzsRsltRestart");
  EXPECT_EQ(user().challengeEntriesLeft, 1);
  // The time that is left goes back into the user's data, where the next try finds it: 42 less
  // about 8 seconds since it was set.
  EXPECT_NEAR(user().challengeSecondsLeft, 34, 1);
}
