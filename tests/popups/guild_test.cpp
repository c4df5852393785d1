// Guilds: founding and leading one, and what the client makes of its lists.
#include "popups/social/guild/guild.h"

#include "core/texts.h"
#include "engine/scrolling.h"
#include "net/transport/net_state.h"
#include "popups/social/guild/guild_rooms.h"
#include "popups/social/guild/guild_settings.h"
#include "tests/popups/popups_test.h"

namespace {

mtPtclGURefreshMem_resp page(int first, int count, int total) {
  mtPtclGURefreshMem_resp page{.ucIdxBeg = static_cast<std::uint8_t>(first),
                               .ucMemNum = static_cast<std::uint8_t>(count),
                               .ucToTal = static_cast<std::uint8_t>(total)};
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
  EXPECT_FALSE(guild.addMembers(page(0, 10, 15))) << "asked again after a loss";
  EXPECT_TRUE(guild.addMembers(page(10, 5, 15)));
  ASSERT_EQ(guild.members().size(), 15u);
  EXPECT_EQ(guild.members()[0].iUserId, 4);
  EXPECT_EQ(guild.members()[1].iUserId, 15);
  EXPECT_EQ(guild.members()[14].iUserId, 1);
}

TEST(ApplicationRules, TheirLevelsGoRound) {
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
          world.guildPause = std::chrono::milliseconds(20);
        }) {}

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

TEST_F(GuildWalk, APlayerFoundsAGuildAndLeadsIt) {
  found();
  expectAgreement("after it was founded");
  EXPECT_TRUE(user.inGuild);
  open(windows::kPopGuildNHall);
  play(R"(
      expect Text_GuildName = Seagulls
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
      tap Image_MgrClose)");
  calmDown();
  expectAgreement("after it has risen");
  play(R"(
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
      tap Image_RedPactX)");
  calmDown();
  expectAgreement("after a new name and a red packet");
}

TEST_F(GuildWalk, ALossInTheMiddleOfTheMembersBringsThemAll) {
  found();
  game.server->on<mtPtclGURefreshMem_invoke>([isFirst = true](peer::Client& client, const auto&) mutable {
    client.send(page(0, 10, 15));
    if (std::exchange(isFirst, false)) return client.close();
    client.send(page(10, 5, 15));
  });
  open(windows::kPopGuildNHall);
  const auto count = [] {
    const auto* const list = SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_Mem");
    return list ? list->count() : 0;
  };
  EXPECT_TRUE(until([&] { return count() == 15; }));
}

TEST_F(GuildWalk, WhoIsExpelledLeavesTheWindowAndNoFailureFollows) {
  found();
  open(windows::kPopGuildNHall);
  calmDown();
  game.server->answer(mtPtclGUInfoRefresh_resp{.sResult = -127});
  game.server->push(mtPtclGUNotice_bc{.ucType = 2, .pcMsg = "You are out."});
  play("tap tips_confirm\n expect Image_GuildHallX gone");
  EXPECT_FALSE(user.inGuild);
}
