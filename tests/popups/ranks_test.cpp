// The rankings, and the words that famous players leave.
#include "core/field_text.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "popups/social/ranks/rank_boards.h"
#include "tests/popups/popups_test.h"

TEST(RankBoards, KnowThePlayersOwnRowAndWhatHeHasReached) {
  struct Case {
    int type, place;
    std::int64_t rowValue, ownValue;
    std::optional<std::int64_t> shown;
  };
  for (const Case& c : {Case{0, 0, 0, 500, 500},
                        {1, 2, 70, 75, 75},          // goes on while it is shown
                        {2, 2, 70, 75, 70},          // is over
                        {2, 0, 0, 75, 0},            // he isn't among them
                        {4, 3, 0, 0, std::nullopt},  // beyond the list, and nothing reached
                        {6, -1, 0, 0, std::nullopt}}) {
    mtPtclOtherRankList_resp ranks{.iMyRank = c.place,
                                   .ucRankType = static_cast<std::uint8_t>(c.type),
                                   .ucNum = 2,
                                   .llMyValue = c.ownValue};
    // Places count from 1, so place 2 is item 1. With ucNum = 2 a place of 3 lies beyond the rows
    // sent, and 0 and -1 name no row at all.
    ranks.kRankItem[1].llValue = c.rowValue;
    EXPECT_EQ(rank_boards::ownValue(ranks), c.shown) << c.type << " " << c.place;
    EXPECT_EQ(rank_boards::ownRow(ranks) != nullptr, c.place == 2);
  }
  // These pin the numbers that a board and its flag stand for; they have to fit the ucRankType of
  // the replies.
  EXPECT_EQ(rank_boards::typeOf(rank_boards::kGoldRank, false), 0);
  EXPECT_EQ(rank_boards::typeOf(rank_boards::kWeek, false), 6);
  EXPECT_EQ(rank_boards::typeOf(rank_boards::kMonth, true), 3);
}

using RanksWalk = PopupsTest;

TEST_F(RanksWalk, EachBoardShowsItsRowsAndThePlayersPlace) {
  constexpr std::uint8_t kLastMonth = 4;
  // The gap before the number is a no-break space, so an ordinary one in the expected text would
  // not match.
  play("tap Image_rank\n expect Text_MyRankVal = Gold:\u00a020,000");
  // Opening the window alone sends seven requests; no board has been tapped yet.
  EXPECT_EQ(game.server->received(122), 7);
  play(R"(
      tap Image_BtnDailyRank
      expect ListView_Ranks
      tap Image_Right
      expect Text_MyRankVal hidden
      tap Image_BtnMonthRank)");
  // The pushed list has ucNum 0. It has to be there before the tap to the right, which then finds
  // no rows and must show Text_none without the bottom bar.
  game.server->push(mtPtclOtherRankList_resp{.ucRankType = kLastMonth});
  play(R"(
      wait 0.5
      tap Image_Right
      expect Text_none
      expect Sprite_BottomBg hidden
      tap Image_BtnDesc
      expect ListView_RuleInfo
      expect ListView_Ranks hidden
      tap Image_BtnGoldRank
      expect ListView_Ranks
      tap Image_HallRankClose)");
}

TEST_F(RanksWalk, AFamousPlayerLeavesAWordThatOthersRead) {
  constexpr int kSilverTorpedo = 17;
  game.server->whileWaiting([&] { game.world.goods[kSilverTorpedo] = 140; });
  open(windows::kPopRankFamous);
  calmDown();
  // Tells whether the node exists in the scene at all, not whether it is visible.
  const auto shown = [](const char* name) {
    return SceneMgr::getInstance().getCurScene()->find(name) != nullptr;
  };
  EXPECT_FALSE(shown("FamousLMSearch")) << "his own word was only asked for";
  // The first save comes before anything is typed: it brings a message box and leaves the editor
  // open. Only the save after typing closes it. On the board behind Image_BtnCBRank the same
  // button brings just a message.
  play(R"(
      tap Image_LeaveWord
      wait 0.5
      tap Image_BtnSave
      tap tips_confirm
      tap TextField_Desc
      type Good catch!
      tap Image_BtnSave
      expect TextField_Desc gone
      tap tips_confirm
      tap Image_LeaveWord
      wait 0.5
      tap Image_LMSaveX
      tap Image_BtnCBRank
      wait 0.5
      tap Image_LeaveWord
      expect tips_confirm
      tap tips_confirm
      tap Image_Search
      expect nickname_text
      tap Image_LMSearchX)");
}

TEST_F(RanksWalk, AWordCanBeReadAtOnceAfterALoss) {
  game.server->on<mtPtclGoodsRankMessage_invoke>(
      [isFirst = true](peer::Client& client, const auto& request) mutable {
        // std::exchange hands back the old value and stores false, so the first request closes the
        // connection and each later one is answered. The lambda has to be mutable for that.
        if (std::exchange(isFirst, false)) return client.close();
        client.send(mtPtclGoodsRankMessage_resp{.sResult = OK, .iUserId = request.iUserId});
      });
  open(windows::kPopRankFamous);
  // The window asks for more behind its first request; what goes out after the loss connects again by itself.
  const auto isAsked = [] { return SceneMgr::getInstance().getCurScene()->find("tips_confirm") != nullptr; };
  // Timing decides which comes first, the question whether to connect again or the second request,
  // so either ends the wait and the question is confirmed only if it is there.
  ASSERT_TRUE(until([&] { return isAsked() || game.server->received(131) == 2; }));
  if (isAsked()) play("tap tips_confirm\n wait 0.6");
  ASSERT_TRUE(arrives(131, 2));
  calmDown();
  play("tap Image_Search\n expect nickname_text");
}

TEST_F(RanksWalk, TheClownsHuntersOfTheDayAreAskedFor) {
  open(windows::kPopClownRank, {});
  play("expect AtlasLabel_Rank\n expect Panel_BtnRule hidden\n tap Image_ClownRankClose\n wait 0.5");
  open(windows::kPopClownRank, mtPtclClownRankList_bc{});
  // The count covers both windows opened so far. It is 1 here and 2 at the end, so the second
  // window adds one more request after this point.
  EXPECT_EQ(game.server->received(132), 1);
  play(R"(
      tap Panel_BtnScoreRankDay
      expect AtlasLabel_Rank
      tap Panel_BtnRule
      expect ListView_RuleInfo
      tap Image_ClownRankClose)");
  EXPECT_EQ(game.server->received(132), 2);
}

TEST_F(RanksWalk, TheClownsHuntersComeIntoOneWindowHoweverOftenTheRoomTells) {
  game.fishing->plan({.seat = 0, .events = false});
  play("room 1\n expect UserInfo_0\n wait 4");
  const auto tell = [this](const char* leader) {
    mtPtclClownRankList_bc ranks{.ucNum = 1};
    putText(ranks.kRankItem[0].pcNickName, leader);
    game.server->push(mtPtclClownRankList_bc::kPush, ranks);
  };
  tell("First");
  play("expect Text_Nick = First");
  tell("Second");
  // One tap on the close button has to be enough after two pushes. Had the second push opened
  // another window on top, the button would still be found.
  play("expect Text_Nick = Second\n tap Image_ClownRankClose\n expect Image_ClownRankClose gone");
  open(windows::kPopClownRank, {});
  play("expect AtlasLabel_Rank");
  // This window was opened by hand with an empty list. The push must leave it standing, and its
  // leader shows once the page of the current hunters is chosen.
  tell("Third");
  play(
      "expect AtlasLabel_Rank\n tap Panel_BtnScoreRankNow\n expect Text_Nick = Third\n tap "
      "Image_ClownRankClose");
}
