// Guilds: founding and leading one, and what the client makes of its lists.
#include "popups/social/guild/guild.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "core/field_text.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "net/transport/net_state.h"
#include "popups/social/guild/guild_rooms.h"
#include "popups/social/guild/guild_settings.h"
#include "tests/popups/popups_test.h"

namespace {

// Checks how guild data is put together and how the guild windows follow the server. The first
// tests call Guild, ApplicationRules and GuildRooms directly; those of GuildWalk play in a running
// game, mostly after found() has created a guild through the join window. Prepared answers and
// handlers are set before the window that asks is opened, while push() sends news nobody asked
// for. Both kinds take their members from page(), whose numbers have to fit into a byte.
mtPtclGURefreshMem_resp page(int first, int count, int total) {
  mtPtclGURefreshMem_resp page{.ucIdxBeg = static_cast<std::uint8_t>(first),
                               .ucMemNum = static_cast<std::uint8_t>(count),
                               .ucToTal = static_cast<std::uint8_t>(total)};
  // Ids start at 1 and scores at 0: page(10, 5, 15) holds ids 11 to 15 with scores 10 to 14.
  for (int i = 0; i < count; ++i) page.kMember[i] = {.iUserId = 1 + first + i, .iScoreTotal = first + i};
  return page;
}

}  // namespace

TEST(Guild, MembersAreWholeWithTheLastPageAndTheLeaderStandsFirst) {
  Guild guild;
  mtPtclGUInfoRefresh_resp info{};
  info.kGuild.iUserId = 4;
  guild.takeInfo(info);
  EXPECT_FALSE(guild.addMembers(page(0, 10, 15)));
  EXPECT_TRUE(guild.members().empty());
  // The repeated page starts the list over. Were it added to the first, 20 members would be
  // counted against a total of 15 and the list would be whole too early or hold doubles.
  EXPECT_FALSE(guild.addMembers(page(0, 10, 15))) << "asked again after a loss";
  EXPECT_TRUE(guild.addMembers(page(10, 5, 15)));
  ASSERT_EQ(guild.members().size(), 15u);
  // Leader 4 comes first despite his score of 3. The others follow by falling score: id 15 with 14
  // is next, id 1 with 0 is last.
  EXPECT_EQ(guild.members()[0].iUserId, 4);
  EXPECT_EQ(guild.members()[1].iUserId, 15);
  EXPECT_EQ(guild.members()[14].iUserId, 1);
}

TEST(Guild, AMemberWhoWasSeenAtAnImpossibleTimeDoesNoHarm) {
  // Taking the smallest 64-bit value from the present time would overflow, which is undefined for
  // signed numbers; 0 is expected instead.
  EXPECT_EQ(Guild().secondsOffline({.tLastOnLine = std::numeric_limits<std::int64_t>::min()}), 0);
}

TEST(ApplicationRules, TheirLevelsGoRound) {
  // The steps build on each other. Down from 2 leads to 54, the upper end, and up from 54 to 27,
  // the lower end. The vip levels turn over between 0 and 9 in the same way.
  ApplicationRules rules;
  rules.stepGun(1);
  EXPECT_EQ(rules.gunLevel, 2);
  rules.stepGun(-1);
  EXPECT_EQ(rules.gunLevel, 54);
  rules.stepGun(1);
  EXPECT_EQ(rules.gunLevel, 27);
  rules.stepVip(-1);
  EXPECT_EQ(rules.vipLevel, 9);
  rules.stepVip(1);
  EXPECT_EQ(rules.vipLevel, 0);
}

TEST(GuildRooms, ThoseOfTheDragonNestAreEnteredFromItsHall) {
  EXPECT_STREQ(GuildRooms::obstacle(kMainHall, 26), "");
  // The same 27 is refused in the main hall and let in from the nest, so the answer depends on the
  // place as well as on the room. The text returned is the key of the message.
  EXPECT_STREQ(GuildRooms::obstacle(kMainHall, 27), "GUILD_CREATE_ROOM_YRCX");
  EXPECT_STREQ(GuildRooms::obstacle(kDragonNestHall, 27), "");
  EXPECT_STREQ(GuildRooms::obstacle(kFishingRoom, 26), "GUILD_ROOM_ENTER_TIPS");
}

namespace {

class GuildWalk : public PopupsTest {
 protected:
  GuildWalk()
      : PopupsTest([](peer::World& world) {
          world.goods[kDiamond] = 1000;
          // A short pause between the world's own guild changes, so that tests that wait for news
          // get them quickly.
          world.guildPause = std::chrono::milliseconds(20);
        }) {}

  // Returns when the form for a new guild has closed. The guild's hall is not opened, so tests can
  // prepare answers before they open it.
  void found() {
    open(windows::kPopGuildJoin);
    play(R"(
        expect Image_Join
        tap Image_CreateGuild
        tap TextField_InputCreateGuild
        type Seagulls
        tap Image_ConfirmCreateGuild
        tap tips_confirm
        expect Image_CreateGuild gone)");
  }
};

}  // namespace

TEST_F(GuildWalk, AnApplicationEndsAsTheServerSays) {
  static constexpr char kApplied[] = "tap tips_confirm\n expect Image_HasJoin\n tap Image_GuildJoinX";
  static constexpr char kMember[] = "tap tips_confirm\n expect Image_GuildJoinX gone";
  // Each result has two scripts, for a guild picked from the offered list and for one searched by
  // name. They differ only for a guild that no longer exists: the list moves on to another guild,
  // the search shows that nothing is left.
  constexpr struct {
    Result result;
    const char *offered, *sought;
  } kAnswers[] = {{OK, kApplied, kApplied},
                  {FAIL_GU_ALREADY_APPLY, kApplied, kApplied},
                  {FAIL_GU_NAME_NOEXIST, "expect Text_GuildName = 海阔天空渔团\n tap Image_GuildJoinX",
                   "expect Sprite_NoneJoin\n tap Image_GuildJoinX"},
                  {FAIL_GU_ALREADY_JOIN, kMember, kMember}};
  for (const auto& [result, offered, sought] : kAnswers)
    for (const bool isSought : {false, true}) {
      SCOPED_TRACE(testing::Message() << result << (isSought ? " sought" : " offered"));
      // All eight rounds run in one game. An application remembered from the round before would
      // make this one start as already applied.
      UserData::getInstance().clearGUApplyList();
      game.server->answer(mtPtclGUApply_resp{.sResult = result});
      open(windows::kPopGuildJoin);
      if (isSought)
        play(R"(
            expect Image_Join
            tap TextField_InputSercchGuild
            type Old Anchors
            tap Image_SearchGuild
            wait 0.5)");
      play("tap Image_Join\n tap Image_JoinGuild");
      play(isSought ? sought : offered);
      EXPECT_EQ(user.inGuild, result == FAIL_GU_ALREADY_JOIN);
      // FAIL_GU_ALREADY_JOIN has made the player a member; the next round needs him outside again
      // to find the join window usable.
      UserData::getInstance().inGuild = false;
      seconds(0.5);
    }
}

TEST_F(GuildWalk, NothingIsSaidInItsNameBeforeTheServerHasAnswered) {
  found();
  // Held before the window opens, so that it stands there without data and would show a
  // placeholder if it had one.
  game.server->keepBack(mtPtclGUInfoRefresh_invoke::kId);
  open(windows::kPopGuildNHall);
  play("expect Text_GuildDeclaration hidden");
  game.server->release();
  play("expect Text_GuildDeclaration");
}

TEST_F(GuildWalk, ALossInTheMiddleOfAListBringsItWhole) {
  found();
  // std::exchange returns true once and false from then on: the first question gets 10 of 15
  // members and a closed connection, the next one both pages. The first page thus arrives twice,
  // and 15 rows, not 25, must come out.
  game.server->on<mtPtclGURefreshMem_invoke>([isFirst = true](peer::Client& client, const auto&) mutable {
    client.send(page(0, 10, 15));
    if (std::exchange(isFirst, false)) return client.close();
    client.send(page(10, 5, 15));
  });
  // The same for applicants: 1 of 3, then the loss, then 1 and the remaining 2 from index 1.
  game.server->on<mtPtclGUApplyMgrList_invoke>([isFirst = true](peer::Client& client, const auto&) mutable {
    client.send(mtPtclGUApplyMgrList_resp{.sResult = OK, .ucCnt = 1, .ucTotal = 3});
    if (std::exchange(isFirst, false)) return client.close();
    client.send(mtPtclGUApplyMgrList_resp{.sResult = OK, .ucIdxBeg = 1, .ucCnt = 2, .ucTotal = 3});
  });
  const auto comes = [this](const char* name, int count) {
    return until([&] {
      // Looked up at every try, since the list may not exist yet or may be replaced after the
      // loss.
      const auto* const list = SceneMgr::getInstance().getCurScene()->find<engine::List>(name);
      return list && list->count() == count;
    });
  };
  open(windows::kPopGuildNHall);
  EXPECT_TRUE(comes("ListView_Mem", 15));
  play("tap Image_BtnMgrGuild\n tap Panel_MgrCheck");
  EXPECT_TRUE(comes("GuildMgrCheck.csb/ListView_Mem", 3));
}

TEST_F(GuildWalk, TheCannonOfAnApplicantIsCalledByWhatItsShotsCost) {
  constexpr int kLevel = 46, kUnknown = 6000;
  found();
  game.server->answer(mtPtclGUApplyMgrList_resp{
      .sResult = OK,
      .ucCnt = 2,
      .ucTotal = 2,
      .kApply = {{.iUserId = 501, .iGunLevel = kLevel}, {.iUserId = 502, .iGunLevel = kUnknown}}});
  open(windows::kPopGuildNHall);
  play("tap Image_BtnMgrGuild\n tap Panel_MgrCheck\n expect Text_MemPaoLv\n wait 0.5");
  const auto* const list =
      SceneMgr::getInstance().getCurScene()->find<engine::List>("GuildMgrCheck.csb/ListView_Mem");
  // Taken from the client's own table, so the test does not depend on the number there. Level 6000
  // has no entry and is shown as it is.
  const int multiple = FishData::getInstance().getCannonMuliInfo(kLevel).GOLD_VALE;
  ASSERT_EQ(list->count(), 2);
  EXPECT_EQ(list->item(0)->find<engine::Text>("Text_MemPaoLv")->text(), std::to_string(multiple));
  EXPECT_EQ(list->item(1)->find<engine::Text>("Text_MemPaoLv")->text(), std::to_string(kUnknown));
}

TEST_F(GuildWalk, NamesLeaveWhatStandsBesideThemInReach) {
  found();
  mtPtclGUInfoRefresh_resp info{.sResult = OK};
  info.kGuild.iUserId = user.userId;
  putText(info.kGuild.pcGUName, "The Most Excellent Company of the Northern Sea");
  game.server->answer(info);
  mtPtclGURefreshMem_resp members = page(0, 2, 2);
  // The player is leader and first member, which leaves the second row as the one that can be
  // removed.
  members.kMember[0].iUserId = user.userId;
  putText(members.kMember[1].pcNickName, "Two\nlines");
  game.server->answer(members);
  open(windows::kPopGuildNHall);
  calmDown();
  play("tap Panel_ModifyGuName\n tap Image_MdnkCancel\n tap Image_BtnMgrGuild\n tap Image_BtnRemove");
  // The line break in the name has become a space, so the question names "Two lines".
  EXPECT_EQ(drive::shownText("Text_ScrollView"), texts::get("GUILD_CONFIRM_REMOVE_MEM", "Two lines"));
}

TEST_F(GuildWalk, TheRulesForApplicantsStayAsTheLeaderHasSetThem) {
  found();
  open(windows::kPopGuildNHall);
  calmDown();
  play("tap Image_BtnMgrGuild\n tap Panel_MgrUpGrade\n tap Image_GuildMgrApplySet\n tap Image_VipAdd");
  game.server->keepBack(mtPtclGuApplySeting_invoke::kId);
  play("tap Image_ApplySetConfirm");
  ASSERT_TRUE(arrives(mtPtclGuApplySeting_invoke::kId));
  // A page of members and a list of applicants arrive while the settings are under way. Neither
  // may be taken for their answer, or the wait would end too early.
  game.server->push(page(0, 1, 1));
  seconds(0.5);
  EXPECT_TRUE(SceneMgr::getInstance().isShowWait()) << "news are no answer";
  game.server->push(mtPtclGUApplyMgrList_resp{.sResult = OK});  // an older question's
  play("tap Image_VipAdd");
  game.server->release();
  // With fresh guild data held back, the level shown next can only be what the client itself has
  // kept.
  game.server->keepBack(mtPtclGUInfoRefresh_invoke::kId);
  play("tap tips_confirm\n tap Image_GuildMgrApplySet\n expect Text_Vip");
  // Level 1, not 2: the tap made during the wait must not count.
  EXPECT_EQ(drive::shownText("Text_Vip"), texts::get("GUILD_APPLY_SET_VIP", 1));
  game.server->release();
}

TEST_F(GuildWalk, WhoeverComesWhileTheLeaderLooksAtHisListsIsSoonOnThem) {
  found();
  open(windows::kPopGuildNHall);
  play("tap Image_BtnMgrGuild\n tap Panel_MgrCheck");
  // Waits for a first row and then for more than that. The init capture reads the count once, when
  // the lambda is made, while rows() is read again at every try and gives 0 as long as there is no
  // list.
  const auto grows = [this](const char* page) {
    const auto rows = [page] {
      const auto* const list =
          SceneMgr::getInstance().getCurScene()->find<engine::List>(std::string(page) + "/ListView_Mem");
      return list ? list->count() : 0;
    };
    EXPECT_TRUE(until([&] { return rows() > 0; }));
    return until([&, first = rows()] { return rows() > first; });
  };
  EXPECT_TRUE(grows("GuildMgrCheck.csb"));
  // Applicants were enough for the first page; from here on newcomers must become members for the
  // second list to grow. The running world is changed inside whileWaiting().
  game.server->whileWaiting([this] { game.world.guild->isOpenToAll = true; });
  play("tap Panel_MgrMem");
  EXPECT_TRUE(grows("GuildMgrMem.csb"));
  play("note GuildMgrMem.csb/Text_MemGx\n expect GuildMgrMem.csb/Text_MemGx > noted");
}

TEST_F(GuildWalk, ABusyGuildIsAskedForNowAndThen) {
  found();
  // An hour's pause silences the world's own news, so the requests counted below come from the
  // pushed notices.
  game.server->whileWaiting([this] { game.world.guildPause = std::chrono::hours(1); });
  open(windows::kPopGuildNHall);
  calmDown();
  const int before = game.server->received(mtPtclGURefreshMem_invoke::kId);
  for (int change = 0; change < 20; ++change) {
    game.server->push(mtPtclGUNotice_bc{.ucType = 4});
    seconds(0.2);
  }
  seconds(4);
  // Twenty notices over about 4 seconds lead to three requests, not twenty. The 4 seconds after
  // them leave time for the one that covers the last change.
  EXPECT_EQ(game.server->received(mtPtclGURefreshMem_invoke::kId), before + 3)
      << "the last change is shown, too";
}

TEST_F(GuildWalk, WhomTheLeaderLetsInIsAtOnceAmongTheMembers) {
  found();
  open(windows::kPopGuildNHall);
  play("tap Image_BtnMgrGuild\n tap Panel_MgrCheck\n expect Image_BtnAgree");
  game.server->whileWaiting([this] { game.world.guildPause = std::chrono::hours(1); });  // no other news come
  seconds(1);
  play("tap Image_BtnAgree\n tap Panel_MgrMem\n expect Image_BtnRemove");
}

TEST_F(GuildWalk, WhoSitsDownWithAFriendFindsHimThere) {
  constexpr int kFriend = 503;
  found();
  game.server->whileWaiting([&] { game.world.guild->members.push_back({kFriend, 0}); });
  open(windows::kPopGuildNHall);
  play("tap Image_BtnGuildRoom\n tap Image_GuRoomItem");
  // The desk exists only after the player has sat down, so it must not be read earlier.
  ASSERT_TRUE(until([&] { return game.fishing->hasDesk(); }));
  EXPECT_TRUE(game.fishing->with([](const peer::Desk& desk) {
    // All four seats are searched, because the friend's place is not fixed. Being constexpr,
    // kFriend can be used here though the outer lambda captures nothing.
    return std::ranges::any_of(std::views::iota(0, 4),
                               [&](int seat) { return desk.player(seat).userId == kFriend; });
  }));
}

TEST_F(GuildWalk, WhoLogsInAgainFindsTheRedPacketsAsHeLeftThem) {
  found();
  open(windows::kPopGuildNHall);
  play(R"(
      tap Image_BtnGuildWelfare
      expect Image_RedPactBtnQ/AtlasLabel_Num = 2
      tap Image_RedPactBtnQ
      expect getgoods_confirm
      wait 2
      tap getgoods_confirm
      expect Image_RedPactBtnQ/AtlasLabel_Num = 1
      tap Image_RedPactX)");
  // The world is kept before the same player is welcomed again, so the one packet left has to come
  // from what was stored and not from the window's memory.
  game.server->whileWaiting([&] {
    game.world.keep();
    game.world.welcome(user.userId);
  });
  play("tap Image_BtnGuildWelfare\n wait 1\n expect Image_RedPactBtnQ/AtlasLabel_Num = 1");
}

TEST_F(GuildWalk, WhoIsExpelledLeavesTheWindowAndNoFailureFollows) {
  found();
  open(windows::kPopGuildNHall);
  calmDown();
  // Set before the notice, so that a refresh it sets off is refused. A message about that refusal
  // would be a second one after the expulsion.
  game.server->answer(mtPtclGUInfoRefresh_resp{.sResult = FAIL_GU_NAME_NOEXIST});
  game.server->push(mtPtclGUNotice_bc{.ucType = 2, .pcMsg = "You are out."});
  play("tap tips_confirm\n expect Image_GuildHallX gone");
  EXPECT_FALSE(user.inGuild);
}

TEST_F(GuildWalk, ThatItIsNotBroughtUpToDateIsToldOnce) {
  found();
  open(windows::kPopGuildNHall);
  calmDown();
  game.server->answer(mtPtclGUInfoRefresh_resp{.sResult = FAIL_SYSTEM});
  for (int i = 0; i < 3; ++i) {
    game.server->push(mtPtclGUNotice_bc{.ucType = 4});
    calmDown();
  }
  // Three refused refreshes, one message: a single tap must clear it for good. Unlike after an
  // expulsion, the window stays open.
  play("tap tips_confirm\n wait 1\n expect tips_confirm gone\n expect Image_GuildHallX");
}
