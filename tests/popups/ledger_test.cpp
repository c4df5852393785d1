// The ledger: everything that pays or claims goes out once and is booked once,
// on the screen as on the server.
#include <functional>
#include <ostream>
#include <string>

#include "hall/main/game_main.h"
#include "tests/popups/popups_test.h"

namespace {

// Runs every paying or claiming action of the table through the same three troubles: a second
// press, a lost connection and a window that is gone before the answer. The fixture prepares the
// world, opens the entry's window if it has one and plays its way; the test then holds the answer
// to the request and presses. What the client shows is compared with the server's books at the
// end. A new action needs just a new line in the table.
struct Entry {
  std::string name;
  int request;        // id
  std::string way;    // from the main hall to the press that sends it
  std::string press;  // played twice
  // Changes the world before the way is played, for actions a fresh player could not take. Empty
  // if nothing is needed.
  std::function<void(peer::World&)> prepare = {};
  windows::Name<> window{};  // opened first: no button leads to it
};
// Found by googletest through the namespace of Entry; without it a failing test would print the
// entry as raw bytes.
void PrintTo(const Entry& entry, std::ostream* out) {
  *out << entry.name;
}

void canSmelt(peer::World& world) {
  // Breaking up and smelting share this: the level and 20 of each crystal from 8 to 11 have to be
  // there before the bag or the smelter is opened.
  world.gunLevel = 36;
  for (const std::size_t crystal : {8, 9, 10, 11}) world.goods[crystal] = 20;
}

void canGive(peer::World& world) {
  // Has to match what the Gift entry types: the password, stored as its digest, and the name of
  // the receiver, who must have an account.
  world.givePassword = CMD5("secret").digest();
  world.accounts.add("captain", {});
}

void livesFast(peer::World& world) {
  // GuildLevel waits until the contributions have passed 499, which would take too long at the
  // usual pace.
  world.guildPause = std::chrono::milliseconds(20);
}

// One line each, in the order of the folders of the windows.
const Entry kLedger[] = {
    {"ExchangeCode", 29, "tap Image_set\n tap set_btnexc\n tap exchangecode_input\n type FISH",
     "tap exchangecode_confirm_btn"},
    {"Sale", 9, "tap Image_bag\n wait 1\n tap prop_3\n tap btn_blue",
     "tap prop_confirm_sale_confirm\n tap tips_confirm"},
    {"Purchase", 6, "tap Image_bag\n wait 1\n tap prop_0\n tap btn_yellow\n wait 1", "tap btn_yellow"},
    {"BreakingUp", 19, "tap Image_bag\n wait 1\n tap 706 352\n wait 1", "tap btn_yellow", canSmelt},
    {"Gift", 7,
     "tap Image_bag\n wait 1\n tap prop_3\n tap btn_red\n wait 1\n tap nickname_input\n type captain\n"
     "tap password_input\n type secret\n tap btn_red",
     "tap prop_confirm_give_confirm\n tap tips_confirm", canGive},
    {"Rename", 14, "tap Image_bag\n tap Panel_ModifyNick\n wait 1\n tap InputNick\n type captain",
     "tap Image_MdnkConfirm\n tap tips_confirm", [](peer::World& world) { world.hasOwnName = true; }},
    {.name = "DailyTask", .request = 113, .press = "tap Image_BtnGet", .window = windows::kPopDayLiveness},
    {.name = "DailyBox", .request = 115, .press = "tap Image_Progress", .window = windows::kPopDayLiveness},
    {"MonthSign", 121, "tap Image_FreeGold\n tap Image_MonthSign\n expect ListView_Goods",
     "tap Image_BtnSignAll"},
    {"FirstDays", 145, "tap Image_RegAward", "tap Image_New7Get"},
    {.name = "GoldOfTheHour",
     .request = 154,
     .press = "tap TimedRw_BtnGet",
     .prepare = [](peer::World& world) { world.openGoldHour = [] { return 12; }; },
     .window = windows::kPopTimedReward},
    {"Smelting", 5, "tap Image_fsmelt\n expect Image_fsmelt_confirm", "tap Image_fsmelt_confirm", canSmelt},
    {.name = "PrixReward",
     .request = 34,
     .way = "tap Button_reward\n expect Image_get_reward",
     .press = "tap Image_get_reward",
     .window = windows::kPopPrix},
    {"Letter", 13, "tap Image_btn_mail\n expect Text_title_con\n tap 500 376\n expect Image_mailconextd_get",
     "tap Image_mailconextd_get"},
    {"FriendsCode", 68,
     "tap Image_FreeGold\n tap Image_invite\n tap TextField_input_friend_invitecode\n type PEARL77",
     "tap Image_invitecode_get"},
    {"FriendsReward", 70, "tap Image_FreeGold\n tap Image_invite\n tap Image_invite_getreward",
     "tap Image_item_invite_get", [](peer::World& world) { world.friends = {1002}; }},
    {.name = "Exchange",
     .request = 22,
     .press = "tap Image_exc_btn\n tap tips_confirm",
     .window = windows::kPopExchange},
    {"Guild", 93, kFoundingGuild, "tap Image_ConfirmCreateGuild", livesFast, windows::kPopGuildJoin},
    {"GuildLevel", 123,
     inOwnGuild("tap Image_BtnMgrGuild\n tap Panel_MgrUpGrade\n expect Text_GuContributionBar > 499"),
     "tap Image_MgrUpGrade", livesFast, windows::kPopGuildJoin},
    {"GuildName", 134, inOwnGuild("tap Panel_ModifyGuName\n tap InputNick\n type Pelicans"),
     "tap Image_MdnkConfirm\n tap tips_confirm", livesFast, windows::kPopGuildJoin},
    {"RedPacket", 125, inOwnGuild("tap Image_BtnGuildWelfare\n expect Image_RedPactBtnQ"),
     "tap Image_RedPactBtnQ", livesFast, windows::kPopGuildJoin},
};

class Ledger : public PopupsTest, public testing::WithParamInterface<Entry> {
 protected:
  // GetParam() is static in googletest, so it can be used for the first base although the one that
  // provides it is constructed later.
  Ledger() : PopupsTest(GetParam().prepare) {
    // The window comes first because the way starts inside it. Entries without a way go straight
    // from here to the press.
    if (GetParam().window.text) open(GetParam().window);
    play(GetParam().way);
    calmDown();
  }

  int sent() const { return game.server->received(GetParam().request); }
  void press() { play(GetParam().press); }
  void openBagAnew() {
    open(windows::kPopBag);
    calmDown();
    // Its list may come late, behind a new connection.
    until([this] {
      return user.getPropNum(kGold) == booked(kGold) && user.getPropNum(kDiamond) == booked(kDiamond);
    });
    // Counted last, so that a request repeated after a new connection or by the second press is
    // noticed here.
    EXPECT_EQ(sent(), 1);
    expectAgreement("in the bag");
  }
};

}  // namespace

TEST_P(Ledger, GoesOutOnceHoweverOftenItIsPressed) {
  game.server->keepBack(GetParam().request);
  press();
  ASSERT_TRUE(until([&] { return sent() == 1; }));
  // The wait screen would swallow the second press and the test would prove nothing; with it gone,
  // the action itself has to refuse.
  SceneMgr::getInstance().showWait(false);  // as any other reply does
  press();
  // Leaves a wrongly sent second request time to reach the server before the held answer is
  // released.
  seconds(0.5);
  game.server->release();
  calmDown();
  expectAgreement("on the screen");
  openBagAnew();
}

TEST_P(Ledger, IsNotSentAgainWhenTheConnectionBreaksBeforeTheAnswer) {
  game.server->keepBack(GetParam().request);
  press();
  ASSERT_TRUE(until([&] { return sent() == 1; }));
  // The request has arrived but its answer is lost, so the client cannot know whether it was
  // carried out. It must find out from the list of goods and not by asking for the action again.
  loseConnection();
  seconds(1);
  openBagAnew();
}

TEST_P(Ledger, IsBookedAlsoWhenItsWindowHasGoneBeforeTheAnswer) {
  game.server->keepBack(GetParam().request);
  press();
  ASSERT_TRUE(until([&] { return sent() == 1; }));
  SceneMgr::getInstance().showWait(false);
  // Takes the window away while the answer is still held. The booking must therefore not depend on
  // the window that sent the request.
  GameMain::current()->removeAllFirstPop(true);
  seconds(0.5);
  game.server->release();
  calmDown();
  expectAgreement("in the hall");
}

// The names become part of the test names, so they must be unique and made of letters, digits or
// underscores.
INSTANTIATE_TEST_SUITE_P(, Ledger, testing::ValuesIn(kLedger),
                         [](const auto& entry) { return entry.param.name; });
