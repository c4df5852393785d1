// A new player's way among the others, as one evening: his guild, the contests, the famous, a letter, the
// hidden sea and the dragon's boxes. The connection is lost where it hurts.
#include "core/goods.h"
#include "engine/scrolling.h"
#include "engine/text.h"
#include "net/protocol/challenge.h"
#include "tests/popups/popups_test.h"

namespace {

// The first three are request numbers for the server's counters and the last two are kinds of
// goods, so the 28 that stands here twice is no clash.
constexpr int kReconnect = 28, kMembers = 126, kLetterClaim = 13, kMapPiece = 28, kSilverTorpedo = 17;

// The parts share one game and one world and are not tests of their own. Each one starts on the
// screen the part before it left, which is why they end by closing what they opened.
class SocialWalk : public PopupsTest {
 protected:
  SocialWalk()
      : PopupsTest([](peer::World& world) {
          world.goods[kDiamond] = 1000;
          world.goods[kGold] = 200'000;
          world.goods[kSilverTorpedo] = 140;  // he is among the famous
          world.gunLevel = 25;                // with so much gold the Sea Cave stands in the middle
          world.guildPause = std::chrono::milliseconds(20);
          world.unreadLetters = 3;
        }) {}

  // A tap only begins to open a window, so this waits until the list is on the scene. The cast is
  // to a reference: a node of another type throws std::bad_cast instead of giving a null pointer.
  engine::List& list(const char* name) {
    EXPECT_TRUE(until([&] { return find(name) != nullptr; })) << name;
    return dynamic_cast<engine::List&>(*find(name));
  }
  // Asks for the current scene at each call, as the walk goes from hall to sea and back. Being
  // static, it can be used in lambdas that capture nothing.
  static engine::Node* find(const char* name) { return SceneMgr::getInstance().getCurScene()->find(name); }

  // `press` sends this request; its answer is lost with the connection. Whatever else the game asks for connects
  // it again, or else the player is asked.
  void loseAnswer(int request, const std::string& press) {
    // Counted before the press, since the same request may have come earlier in the evening: after
    // two of them the wait below is for a third.
    const int before = game.server->received(request);
    // Must come before the press, or the answer could be out before the connection is closed.
    game.server->keepBack(request);
    play(press);
    ASSERT_TRUE(until([&] { return game.server->received(request) > before; }));
    // Taken once the request has arrived and before the connection is cut, so that only a login
    // caused by this loss ends the wait below.
    const int logins = game.server->received(kReconnect);
    // First the connection goes, then the hold on answers ends. The other way round the kept
    // answer could still reach the game.
    game.server->closeAll();
    game.server->release();
    const auto isAsked = [] { return find("tips_confirm") != nullptr; };
    ASSERT_TRUE(until([&] { return isAsked() || game.server->received(kReconnect) > logins; }));
    if (isAsked()) play("tap tips_confirm");
  }

  void leadsAGuild();
  void racesInThePrix();
  void seesAChallengeOpen();
  void leavesAWord();
  void readsHisLetters();
  void entersTheHiddenSea();
  void opensADragonsBox();
};

void SocialWalk::leadsAGuild() {
  play("tap 1087 271\n expect Image_Join");
  const engine::List& guilds = list("ListView_GuildJoin");
  // Guards the third row, which is tapped next.
  ASSERT_EQ(guilds.count(), 5);
  // Each row has an Image_Join of its own, so the button is looked up within the row. The stage
  // taps in design coordinates, hence the conversion from a point inside the button.
  stage.tap(guilds.item(2)->find("Image_Join")->toDesign({50, 20}));
  play(R"(
      wait 0.5
      tap Image_JoinGuild
      expect tips_confirm
      tap tips_confirm
      expect tips_confirm gone
      tap Image_CreateGuild
      tap TextField_InputCreateGuild
      type Seagulls
      tap Image_ConfirmCreateGuild
      tap tips_confirm
      expect Image_CreateGuild gone)");
  calmDown();
  expectAgreement("with a guild");
  // The tap that showed the guilds to join now asks for the members, as he has a guild. The name
  // and the member expected next must therefore arrive in spite of the lost answer.
  loseAnswer(kMembers, "tap 1087 271");
  // One applicant is let in and the next refused, so with himself the hall counts 2 of 25. The
  // contribution is awaited before the upgrade, and the new name is checked against Pelicans, as
  // Seagulls was there before.
  play(R"(
      expect Text_GuildName = Seagulls
      expect Text_MemName
      tap Image_BtnExitGuild
      tap tips_confirm
      tap Image_Declaration
      tap TextField_DeclarationInput
      type Fish with us
      tap Image_BtnConfirmDeclaration
      expect Text_GuildDeclaration = Fish with us
      tap Image_BtnMgrGuild
      tap Panel_MgrCheck
      tap Image_BtnAgree
      wait 0.5
      tap Image_BtnRefuse
      wait 0.5
      tap Panel_MgrUpGrade
      expect Text_GuContributionBar > 499
      tap Image_MgrUpGrade
      tap tips_confirm
      expect Text_GuCurLv = Lv 2
      tap Image_MgrClose
      expect Text_GuildMem = 2/25
      tap Panel_ModifyGuName
      tap InputNick
      type Pelicans
      tap Image_MdnkConfirm
      tap tips_confirm
      expect Text_GuildName = Pelicans
      tap tips_confirm
      tap Image_BtnGuildWelfare
      tap Image_RedPactBtnQ
      expect getgoods_confirm
      wait 2
      tap getgoods_confirm
      tap Image_RedPactX
      wait 0.5
      tap Image_GuildHallX
      expect Image_GuildHallX gone)");
  calmDown();
  expectAgreement("after his guild");
}

void SocialWalk::racesInThePrix() {
  // Laid down before the race is entered: a fixed seed, one rival and no events, so that the race
  // does not hang on luck.
  game.fishing->plan({.seed = 5, .seat = 0, .rivals = 1, .events = false, .bullets = 100});
  // The press is held for 14 seconds until the lift. He then gives up in the middle of the race,
  // which must bring the result window all the same.
  play(R"(
      tap Panel_Btn_Comp
      tap Image_comp_prix_start
      expect day_rank_btn
      tap Button_rank
      expect Image_item_my
      tap Image_lastrank_close
      wait 0.5
      tap Button_rule
      tap Panel_reward
      tap Image_rule_close
      wait 0.5
      tap Button_reward
      expect Image_get_reward
      tap Image_get_reward
      expect getgoods_confirm
      wait 1
      tap getgoods_confirm
      tap Image_reward_close
      wait 0.5
      tap Button_freeChallenge
      expect UserInfo_0
      wait 4
      press 500 300
      wait 14
      lift
      tap Image_comp
      tap Image_giveup_challenge
      tap tips_confirm
      expect Image_prix_result_leave
      tap Image_prix_result_leave
      tap compete_btn_close
      expect compete_btn_close gone)");
  calmDown();
  expectAgreement("after the race");
}

void SocialWalk::seesAChallengeOpen() {
  // The clock reads as hours, minutes and seconds: 115'955 is five seconds before noon. Each call
  // sets a new answer to the list request.
  const auto noonAt = [this](int clock) {
    // The clock is captured by value because the handler outlives this call. The space is copied
    // from the request, so the answer fits whichever one was asked for.
    game.server->on<mtPtclGetChallengeList_invoke>([clock](peer::Client& client, const auto& request) {
      client.send(mtPtclGetChallengeList_resp{.ucSpaceId = request.ucSpaceId,
                                              .ucNumRoom = 1,
                                              .iServerTime = clock,
                                              .kRoom = {{.ucRoomId = 49,
                                                         .ucNumTime = 1,
                                                         .kLoginCost = {kDiamond, 20},
                                                         .puiOpenTime = {12'001'230},
                                                         .ucTimesMax = 3}}});
    });
  };
  noonAt(115'955);
  play("tap Panel_Btn_Comp\n tap Image_comp_quick_start\n expect Text_Timer\n expect Image_BtnJoin hidden");
  // Set before the script goes on, so that a list asked for from now on says noon. Nothing is
  // tapped before the button is expected: the open window has to show it by itself.
  noonAt(120'000);
  play("expect Image_BtnJoin\n tap Image_TzsInfoX\n expect Image_TzsInfoX gone\n tap 30 300");
}

// Rests on the silver torpedoes given in the constructor, which put him among the famous.
void SocialWalk::leavesAWord() {
  play(R"(
      tap Image_Famous
      tap Image_LeaveWord
      wait 0.5
      tap TextField_Desc
      type Good catch!
      tap Image_BtnSave
      expect TextField_Desc gone
      tap tips_confirm
      tap Image_HallRankClose)");
}

void SocialWalk::readsHisLetters() {
  play("tap Image_btn_mail\n expect Text_title_con\n wait 0.5");
  // Used again for the second letter, after the connection was lost, so the window has to keep
  // this same list through the reconnect.
  const engine::List& letters = list("ListView_mail");
  // Finds a letter by its title, so the order of the rows does not matter.
  const auto open = [&](const std::string& title) {
    for (int i = 0; i < letters.count(); ++i) {
      const engine::Node& row = *letters.item(i);
      if (row.find<engine::Text>("Text_title_con")->text() == title) stage.tap(row.toDesign({200, 20}));
    }
    play("expect Image_mailconextd_get\n wait 0.5");
  };
  open("For your patience");
  // The claim has reached the server when the connection goes, so the game has to learn what
  // became of it without the answer.
  loseAnswer(kLetterClaim, "tap Image_mailconextd_get");
  calmDown();
  expectAgreement("after the loss");
  // The old button must be gone before the next letter is opened, or the wait in open() would be
  // met by the letter already claimed.
  play("expect Image_mailconextd_get gone");
  open("Pieces of a map");
  play(R"(
      tap Image_mailconextd_get
      expect getgoods_confirm
      wait 1
      tap getgoods_confirm
      tap Image_mail_close
      expect Image_mail_close gone)");
  calmDown();
  // Checked as a number besides the agreement, since both sides could agree on a wrong count.
  EXPECT_EQ(user.getPropNum(kMapPiece), 8u);
  expectAgreement("after his letters");
}

void SocialWalk::entersTheHiddenSea() {
  play("tap Image_SeaMapMb\n wait 0.5\n tap Image_BtnLoginRoom\n expect Image_menu_exit\n wait 8");
  // Checked while he is still inside, before the way out below.
  EXPECT_EQ(user.roomId, 29);
  play("key back\n wait 0.5\n tap Image_menu_exit\n tap tips_confirm\n expect Image_quick_start");
  calmDown();
  expectAgreement("after the hidden sea");
}

void SocialWalk::opensADragonsBox() {
  // The icon is named by a path through its item, which picks the first box. The 2.2 seconds let
  // the opening go on before the tap that must close its panel.
  play(R"(
      tap Panel_Btn_YRCX
      tap Image_BtnBox
      expect ListView_BoxSock
      wait 0.5
      tap Image_BoxItem_1/Image_BoxIcon
      wait 0.5
      tap Image_BoxIconOpen
      wait 0.5
      tap Image_OpenBox
      expect Panel_AutoOpenBox
      wait 2.2
      tap Panel_AutoOpenBox
      expect Panel_AutoOpenBox gone
      tap Image_BoxX
      expect ListView_BoxSock gone
      tap Image_DnHallClose
      expect Image_quick_start)");
  calmDown();
  expectAgreement("in the end");
}

}  // namespace

// A failed ASSERT leaves only the part it stands in and the next parts still run, on whatever
// screen is left. The first failure is therefore the one to look at.
TEST_F(SocialWalk, ANewPlayersEveningAmongTheOthers) {
  leadsAGuild();
  racesInThePrix();
  seesAChallengeOpen();
  leavesAWord();
  readsHisLetters();
  entersTheHiddenSea();
  opensADragonsBox();
}
