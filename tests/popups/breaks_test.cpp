// The connection breaks in the one second that hurts: the server has done what the player wanted, and he never hears of
// what the window asks next. Within seconds it shows how things stand, without a tap.
#include <functional>
#include <ostream>
#include <string>

#include "core/goods.h"
#include "core/md5.h"
#include "net/protocol/guild.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/ranks.h"
#include "net/protocol/request.h"
#include "tests/popups/popups_test.h"

namespace {

// A row is played in two halves: way brings the player up to the last step while the connection
// still holds, and press is what makes the game send the request whose answer gets lost. An empty
// press means that opening the window sends it already, as in Famous.
struct Break {
  std::string name;
  windows::Name<> window{};
  std::string way;     // to the press
  std::string press;   // leads to the request
  MessageKey request;  // its answer is lost with the connection
  std::string right;   // what the player sees then
};
// GoogleTest finds this by argument-dependent lookup, so it has to stay in the namespace of Break.
// Without it a failure would print the raw bytes of the row.
void PrintTo(const Break& one, std::ostream* out) {
  *out << one.name;
}

// Removing a member and handing the guild over both need a second member. The last line waits for
// his row, so that the press that follows finds its button.
constexpr char kLettingSomebodyIn[] = R"(
    tap Image_BtnMgrGuild
    tap Panel_MgrCheck
    tap Image_BtnAgree
    wait 1
    tap Panel_MgrMem
    expect Image_BtnRemove
)";

// The lost request need not be the one that does the deed: GuildThatHasRisen loses the refresh of
// the guild's data, GoodsOfALetter the letter's details. What is right must differ from what stood
// there before, as the 2 red packets that become 1.
const Break kBreaks[] = {
    {.name = "FreeGold",
     .press = "tap Image_alms",
     .request = mtPtclGiveGold_body::kId,
     .right = "expect AtlasLabel_gold_num > 0"},
    {"GiftFromTheBag", windows::kPopBag,
     "tap prop_3\n tap btn_red\n wait 1\n tap nickname_input\n type captain\n tap password_input\n type "
     "secret\n"
     "tap btn_red\n tap prop_confirm_give_confirm",
     "tap tips_confirm", mtPtclGiveGoods2One_body::kId, "expect prop_confirm_give_confirm gone"},
    {"GuildThatHasRisen", windows::kPopGuildJoin,
     inOwnGuild("tap Image_BtnMgrGuild\n tap Panel_MgrUpGrade\n expect Text_GuContributionBar > 499"),
     "tap Image_MgrUpGrade", mtPtclGUInfoRefresh_invoke::kId,
     "expect Text_GuCurLv = Lv 2\n expect Text_GuCurCnt = 25"},
    {"GuildCreated", windows::kPopGuildJoin, kFoundingGuild, "tap Image_ConfirmCreateGuild",
     mtPtclGUCreate_invoke::kId,
     "expect Image_CreateGuild gone\n tap 1087 271\n expect Text_GuildName = Seagulls"},
    {"GuildRenamed", windows::kPopGuildJoin,
     inOwnGuild("tap Panel_ModifyGuName\n tap InputNick\n type Pelicans"),
     "tap Image_MdnkConfirm\n tap tips_confirm", mtPtclGURename_invoke::kId,
     "expect InputNick gone\n expect Text_GuildName = Pelicans"},
    {"MemberRemoved", windows::kPopGuildJoin, inOwnGuild(kLettingSomebodyIn),
     "tap Image_BtnRemove\n tap tips_confirm", mtPtclGUMgrRemove_invoke::kId,
     "expect Panel_MgrMem\n expect Image_BtnRemove gone"},
    {"GuildHandedOver", windows::kPopGuildJoin, inOwnGuild(kLettingSomebodyIn),
     "tap Image_BtnPro\n tap tips_confirm", mtPtclGUMgrTransfer_invoke::kId, "expect Panel_MgrMem gone"},
    {"RedPacketTaken", windows::kPopGuildJoin,
     inOwnGuild("tap Image_BtnGuildWelfare\n expect Image_RedPactBtnQ/AtlasLabel_Num = 2"),
     "tap Image_RedPactBtnQ", mtPtclGUGroupRedPacket_invoke::kId,
     "expect Image_RedPactBtnQ/AtlasLabel_Num = 1"},
    {"Famous", windows::kPopRankFamous, "", "", mtPtclOtherRankList_invoke::kId, "expect Text_Value"},
    {"GoodsOfALetter", windows::kMailShow, "tap 500 376", "tap Image_mailconextd_get",
     mtPtclGetMailDetail_body::kId, "expect Image_mailconextd_get gone"},
    {"PresentOfTheFirstDays", windows::kPopNew7Joy, "", "tap Image_New7Get", Request::regAwardNewCfg,
     "expect Image_New7HasGet"},
};

class Breaks : public PopupsTest, public testing::WithParamInterface<Break> {
 protected:
  // The world is filled before a row is played. The digest belongs to the "secret" that
  // GiftFromTheBag types, and FreeGold can expect more than 0 only because the gold starts at 0.
  Breaks()
      : PopupsTest([](peer::World& world) {
          world.givePassword = CMD5("secret").digest();
          world.accounts.add("captain", {});
          world.guildPause = std::chrono::milliseconds(20);
          world.goods[kDiamond] = 1000;
          world.goods[kGold] = 0;
        }) {}
  int asked() const { return game.server->received(GetParam().request.id); }
};

}  // namespace

TEST_P(Breaks, LeaveNothingOldOnTheScreen) {
  const Break& one = GetParam();
  // Such a window has to stay shut until the answer is held back, or it would get its answer
  // before the break.
  const bool opensLate = one.press.empty();  // the window itself asks
  if (!opensLate) {
    if (one.window.text) open(one.window);
    play(one.way);
    calmDown();
  }
  // Counted only after the way has calmed down, as the way itself may have sent the same request.
  const int before = asked();
  game.server->keepBack(one.request.id);
  opensLate ? open(one.window) : play(one.press);
  ASSERT_TRUE(until([&] { return asked() > before; }));
  seconds(0.3);
  // The order matters: closing first takes the connection from the held answer, and the release
  // then lets the server answer whoever connects anew. Released first, the answer would still
  // arrive.
  game.server->closeAll();
  game.server->release();
  seconds(1);
  while (!drive::shownText("Text_ScrollView").empty()) play("tap tips_confirm\n wait 0.5");
  // The dialogs about the loss are tapped away by now, and nothing but them: the window has to
  // come right by itself.
  play("patience 8\n" + one.right);
  calmDown();
  expectAgreement("in the end");
}

// The row's name becomes part of the test's name, so it must be unique and made of letters and
// digits alone.
INSTANTIATE_TEST_SUITE_P(, Breaks, testing::ValuesIn(kBreaks),
                         [](const auto& entry) { return entry.param.name; });
