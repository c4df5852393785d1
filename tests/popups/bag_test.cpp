// The bag: which goods it shows, what can be done with them, and the player's account.
#include "core/player/user_data.h"
#include "core/texts.h"
#include "engine/text_field.h"
#include "net/protocol/hall.h"
#include "popups/items/bag/gift_pack.h"
#include "popups/items/bag/item_actions.h"
#include "popups/items/item_windows.h"
#include "tests/popups/popups_test.h"
#include "tests/ui/window_test.h"

namespace {

enum Item : std::uint16_t { kFreeze = 3, kGoldTorpedo = 6, kCrystal = 8, kEssence = 12, kHat = 41, kGoggles };

// Plays both sides of the bag: tapItem and press are the player's finger, list and answer the
// server's messages. Each test starts with 1000 gold and 100 diamonds, on which the sums below
// rest.
class BagTest : public WindowTest {
 protected:
  BagTest() {
    items::addWindows();
    UserData::reset();
    user.userId = 1001;
    user.nickname = "fisher";
    user.totalCharged = 9800;
    user.setPropNum(kGold, 1000);
    user.setPropNum(kDiamond, 100);
  }
  // UserData is shared by the whole process, so what a test has set must not reach the next one.
  ~BagTest() override { UserData::reset(); }

  void openBag(std::initializer_list<mtGoodsItem> goods) {
    bag = open(windows::kPopBag);
    list(goods);
  }
  void list(std::initializer_list<mtGoodsItem> goods) {
    mtPtclGetPackage_resp page{.sResult = OK};
    for (const mtGoodsItem& item : goods) page.kGoods[page.usNumGoods++] = item;
    // The total equals what this page holds, so the list is complete and the bag has no further
    // page to ask for.
    page.usTotal = page.usNumGoods;
    answer(page);
  }
  // The goods in order, as the player finds them.
  std::vector<int> shown() {
    std::vector<int> ids;
    const auto* grid = view().find<engine::List>("prop_listview");
    // Each row of the grid has four places, "prop_0" to "prop_3"; those without goods are passed
    // over.
    for (int row = 0; row < grid->count(); ++row)
      for (int column = 0; column < 4; ++column)
        if (const auto* item = GoodsGrid::itemIn(*grid->item(row)->child("prop_" + std::to_string(column))))
          ids.push_back(item->info().id);
    return ids;
  }
  // Null when the bag does not show the goods. tapItem and the tests use the result unchecked, so
  // they may name only goods that are there, and they look the item up anew after each answer.
  PropItem* item(int id) {
    const auto* grid = view().find<engine::List>("prop_listview");
    for (int row = 0; row < grid->count(); ++row)
      for (int column = 0; column < 4; ++column)
        if (auto* found = GoodsGrid::itemIn(*grid->item(row)->child("prop_" + std::to_string(column))))
          if (found->info().id == id) return found;
    return nullptr;
  }
  void tapItem(int id) {
    // The point lies within the item and is turned into the stage's coordinates, wherever the grid
    // has put it.
    stage.tap(item(id)->toDesign({50, 50}));
    stage.seconds(0.6);
  }
  void press(const char* widget) {
    EXPECT_TRUE(stage.tap(widget));
    stage.seconds(0.6);
  }
  void type(const char* field, const std::string& text) {
    // Sets the text at once, without focus or keyboard; the test of giving also types into a field
    // as a player would.
    view().find<engine::TextField>(field)->setText(text);
  }
  void changePassword(const std::string& old, const std::string& password) {
    type("old_password_input", old);
    type("setpassword_input", password);
    // Both fields for the new password get the same text, so a refusal never comes from a
    // difference between them.
    type("conpassword_input", password);
    press("change_password_confirm_btn");
  }
  void answerChange(int result = OK) {
    mtPtclUpdateUserInfo_ALL reply;
    // Everything but the kind of change and the result is zero, so a test sees only what these two
    // bring about.
    zeroRecord(reply);
    reply.ucUpdateType = UPDATE_PWD;
    reply.kReply.sResult = static_cast<std::int16_t>(result);
    answer(0x800E, reply);
  }
  std::string notice() { return dialog(view()); }
  // False also for a widget that does not exist, so a closed dialog counts as not shown.
  bool isShown(const char* widget) { return view().find(widget) && view().find(widget)->isShown(); }
  std::string label(const char* widget) { return text(view(), widget); }

  UserData& user = UserData::getInstance();
  // Weak, so the fixture does not keep a closed bag alive.
  std::weak_ptr<Window> bag;
};

// Sets the four marks that decide on the yellow button and leaves the rest at their defaults.
stPropInfo goods(int decomposable, int wearable, int sold, int inShop) {
  stPropInfo info;
  info.decomposable = decomposable;
  info.allow_equip = wearable;
  info.buyreq_outdoor = sold;
  info.if_mall = inShop;
  return info;
}

}  // namespace

// Each line drops the mark that won before, which proves the order: break up, wear, buy, shop.
// Whether the goods are worn chooses between putting on and taking off.
TEST(ItemRules, TheYellowButtonDoesTheFirstThatTheGoodsAllow) {
  EXPECT_EQ(mainActionOf(goods(1, 1, 1, 1), false), MainAction::decompose);
  EXPECT_EQ(mainActionOf(goods(0, 1, 1, 1), true), MainAction::takeOff);
  EXPECT_EQ(mainActionOf(goods(0, 1, 1, 1), false), MainAction::wear);
  EXPECT_EQ(mainActionOf(goods(0, 0, 1, 1), false), MainAction::buy);
  EXPECT_EQ(mainActionOf(goods(0, 0, 0, 2), false), MainAction::shop);
  EXPECT_EQ(mainActionOf(goods(0, 0, 0, 0), false), MainAction::none);
}

TEST(ItemRules, AnAmountGoesInStepsAsFarAsTheyReach) {
  // Steps of 10 with 35 at hand: three whole steps fit, so the most is 30, and the least is one
  // step.
  Amount amount(10, 35);
  amount.less();
  EXPECT_EQ(amount.value(), 10);
  amount.max();
  amount.more();
  EXPECT_EQ(amount.value(), 30);
  amount.less();
  EXPECT_EQ(amount.value(), 20);
}

TEST_F(BagTest, ShowsGoodsInTheOrderOfTheServerWithTheirMarks) {
  // Each entry is id, whether it is worn, and count. Freeze with a count of 0 stays as an offer to
  // buy, while the torpedo with 0 disappears.
  openBag({{kGold, 0, 1000},
           {kHat, 1, 1},
           {kFreeze, 0, 0},
           {kGoldTorpedo, 0, 0},
           {101, 0, 2},
           {131, 0, 2},
           {kEssence, 0, 7},
           {999, 0, 1}});
  EXPECT_EQ(shown(), (std::vector<int>{kHat, kFreeze, 101, 131, kEssence}))
      << "gold stands above, and torpedoes that are gone are not for sale";
  EXPECT_TRUE(item(kHat)->isUsing());
  EXPECT_TRUE(item(kFreeze)->find("buy_tips.png")->isVisible());
  EXPECT_EQ(text(*item(kEssence), "count"), "7");
  // Packs show a level where other goods show their number, here 2 of each.
  for (const int pack : {101, 131}) EXPECT_EQ(text(*item(pack), "count"), texts::get("PROP_GIFT_LV", 1));

  list({{kEssence, 0, 3}});
  EXPECT_EQ(shown(), (std::vector<int>{kEssence})) << "a new list replaces the old one";
  // Goods that the new list does not name are gone from the account too, not just from the view.
  EXPECT_EQ(user.getPropNum(kHat), 0u);
}

TEST_F(BagTest, AListThatOthersHaveAskedForTakesNothingFromUnderAFinger) {
  const std::initializer_list<mtGoodsItem> goods{{kFreeze, 0, 2}, {kCrystal, 0, 1}};
  openBag(goods);
  stage.press(item(kCrystal)->toDesign({50, 50}));
  // The same goods arrive between press and release. If the pressed item were replaced now, the
  // release would not count as a tap and no description would open.
  list(goods);
  stage.release();
  stage.seconds(0.6);
  EXPECT_TRUE(view().find("prop_info_title"));
}

TEST_F(BagTest, SoldGoodsLeaveTheBagUnlessItSellsThem) {
  openBag({{kGoldTorpedo, 0, 3}, {kFreeze, 0, 2}});
  tapItem(kGoldTorpedo);
  press("btn_blue");
  press("prop_confirm_sale_mul");
  press("prop_confirm_sale_max");
  // Three torpedoes bring 12000, which the first dialog, the question and the answer all name;
  // with the 1000 from the start this makes 13000.
  EXPECT_EQ(label("num_text"), "3/3");
  EXPECT_EQ(label("get_gold_text"), texts::get("PROP_OWER_SALEGOT", 12000));
  press("prop_confirm_sale_confirm");
  EXPECT_EQ(notice(), texts::get("PROP_CONFIRM_SELL_AGAIN", 3, "Gold Torpedo", 12000));
  press("tips_confirm");
  answer(mtPtclSellGoods_resp{OK, kGoldTorpedo, 3, 12000});
  EXPECT_EQ(shown(), (std::vector<int>{kFreeze}));
  EXPECT_EQ(user.getPropNum(kGoldTorpedo), 0u);
  EXPECT_EQ(label("gold_num"), "13000");
  // An answer to a sale that this bag has not asked for must leave the count alone.
  answer(mtPtclSellGoods_resp{OK, kFreeze, 2, 100});
  EXPECT_EQ(user.getPropNum(kFreeze), 2u) << "nobody has sold them";
}

TEST_F(BagTest, AnAmountButtonCountsEveryTapAndEverFasterWhileItIsHeld) {
  openBag({{kGoldTorpedo, 0, 1000}});
  tapItem(kGoldTorpedo);
  press("btn_blue");
  const auto chosen = [&] { return std::stoi(label("num_text")); };
  // No time passes between these taps. The amount starts at 1, so three of them make 4.
  for (int i = 0; i < 3; ++i) stage.tap("prop_confirm_sale_add");
  EXPECT_EQ(chosen(), 4) << "quick ones too";
  stage.press("prop_confirm_sale_add");
  EXPECT_EQ(chosen(), 5) << "before the finger has left";
  stage.seconds(0.9);
  EXPECT_EQ(chosen(), 5);
  stage.seconds(0.65);
  // The finger has been down for 1.55 seconds. Repeating starts after about one second, so steps
  // at 1.0, 1.1 and so on up to 1.5 add six to the 5.
  EXPECT_EQ(chosen(), 11) << "at once, and every tenth of a second";
  stage.seconds(3.5);
  const int before = chosen();
  stage.seconds(1);
  // After some five seconds it runs at about 40 a second instead of ten; the tolerance allows for
  // where the frames fall.
  EXPECT_NEAR(chosen() - before, 40, 2);
  stage.release();
  const int last = chosen();
  stage.seconds(2);
  EXPECT_EQ(chosen(), last);
}

TEST_F(BagTest, BuysOnlyWhatThePlayerCanPay) {
  openBag({{kFreeze, 0, 0}});
  // One diamond short of the price of 5. The second press confirms the purchase, gets the notice,
  // and no request may be waiting afterwards.
  user.setPropNum(kDiamond, 4);
  tapItem(kFreeze);
  press("btn_yellow");
  press("btn_yellow");
  EXPECT_EQ(notice(), texts::get("DIAMOND_NONE"));
  press("tips_close");
  EXPECT_FALSE(SceneMgr::getInstance().isKept(mtPtclBuyGoods_body::kId));

  user.setPropNum(kDiamond, 5);
  // One press is enough here, as closing the notice has led back to the open purchase.
  press("btn_yellow");
  EXPECT_TRUE(SceneMgr::getInstance().isKept(mtPtclBuyGoods_body::kId));
  answer(mtPtclBuyGoods_resp{.sResult = OK, .usGoodsType = kFreeze, .uiNumAdd = 1, .uiDiamondCost = 5});
  EXPECT_EQ(user.getPropNum(kDiamond), 0u);
  EXPECT_EQ(text(*item(kFreeze), "count"), "1");
  EXPECT_FALSE(item(kFreeze)->find("buy_tips.png")->isVisible());
}

TEST_F(BagTest, AfterALostAnswerTheGoodsAreListedOnceMore) {
  openBag({{kFreeze, 0, 1}});
  tapItem(kFreeze);
  press("btn_yellow");
  press("btn_yellow");
  const mtPtclBuyGoods_resp bought{.sResult = OK, .usGoodsType = kFreeze, .uiNumAdd = 1, .uiDiamondCost = 5};
  reconnect();  // it waited for the new connection
  // The request has outlived the reconnection, so its answer counts: one at hand and one bought
  // make 2.
  answer(bought);
  stage.seconds(0.3);
  EXPECT_EQ(user.getPropNum(kFreeze), 2u);

  tapItem(kFreeze);
  press("btn_yellow");
  press("btn_yellow");
  // Now the waiting request is dropped, and nobody knows whether the server has carried it out.
  // The bag asks for the whole list instead; if the late answer were added as well, the count
  // would be 3.
  SceneMgr::getInstance().clearNetOff();
  reconnect();
  EXPECT_TRUE(SceneMgr::getInstance().isKept(mtPtclGetPackage_body::kId));
  answer(bought);
  EXPECT_EQ(user.getPropNum(kFreeze), 2u) << "the list will tell";
}

TEST_F(BagTest, WhatIsWornCanBeTakenOffAndGivesWayToTheNext) {
  openBag({{kHat, 1, 1}, {kGoggles, 0, 1}});
  tapItem(kGoggles);
  press("btn_yellow");
  // The last number names what had to give way, so a single answer changes the marks of both
  // items.
  answer(mtPtclWieldGoods_resp{OK, kGoggles, 1, kHat});
  stage.seconds(0.3);
  EXPECT_FALSE(item(kHat)->isUsing());
  EXPECT_TRUE(item(kGoggles)->isUsing());

  tapItem(kGoggles);
  press("btn_yellow");
  // A 0 after the goods means taken off, and nothing takes their place.
  answer(mtPtclWieldGoods_resp{OK, kGoggles, 0, 0});
  EXPECT_FALSE(item(kGoggles)->isUsing());
}

TEST_F(BagTest, CrystalsBreakUpIntoEssence) {
  openBag({{kCrystal, 0, 2}});
  tapItem(kCrystal);
  press("btn_yellow");
  // One of the two crystals turns into two essences; the other is left for the second round.
  answer(mtPtclBreakUp_resp{OK, 1, {kCrystal, 1}, {{kEssence, 2}}});
  EXPECT_EQ(notice(), texts::get("PROP_DECOMPOSE_SUCCESS", 2));
  press("tips_confirm");
  tapItem(kCrystal);
  press("btn_yellow");
  // The last crystal yields gold only. The window for goods received takes the place of the
  // notice, and the essence stays at 2.
  answer(mtPtclBreakUp_resp{OK, 1, {kCrystal, 1}, {{kGold, 500}}});
  EXPECT_EQ(notice(), "") << "no essence";
  EXPECT_TRUE(isShown("getgoods_confirm"));
  EXPECT_EQ(shown(), std::vector<int>{kEssence}) << "the bag sells no crystals";
  EXPECT_EQ(user.getPropNum(kEssence), 2u);
}

TEST_F(BagTest, APackListsAllThatThePlayerGets) {
  openBag({{kFreeze, 0, 1}});
  ItemDialog dialog(view());
  const auto listed = [&](int packId) {
    stPropInfo pack;
    pack.id = packId;
    showGiftPack(dialog, pack);
    int count = 0;
    const auto* rows = dialog.node()->find<engine::List>("gift_listview");
    // Two places to a row; with an odd number of goods the last place is empty and is not counted.
    for (int i = 0; i < rows->count(); ++i)
      for (const char* slot : {"gift_0", "gift_1"})
        count += rows->item(i)->find(slot)->child("propitem") != nullptr;
    // Takes the list away, so that the next call cannot count the rows of this one.
    dialog.node()->removeSelf();
    return count;
  };
  stPackage last, lastButOne;
  FishData::getInstance().getPackage(130, last);
  FishData::getInstance().getPackage(129, lastButOne);
  EXPECT_EQ(listed(130), static_cast<int>(last.item1.size()));
  // Pack 129 shows one entry fewer than its data holds, while pack 130 shows them all.
  EXPECT_EQ(listed(129), static_cast<int>(lastButOne.item1.size()) - 1);
}

TEST_F(BagTest, GivingIsCheckedBeforeAnythingIsSent) {
  openBag({{kGoldTorpedo, 0, 2}});
  tapItem(kGoldTorpedo);
  press("btn_red");
  EXPECT_EQ(notice(), texts::get("PROP_SET_GIVE_PASSWORD"));
  press("tips_confirm");
  EXPECT_TRUE(isShown("conpassword_input")) << "the way to one";
  press("nickname_login_btn_close");

  // From here on he has a password for giving, so the red button leads to the form and no longer
  // to the question.
  user.changedGivePassword = true;
  tapItem(kGoldTorpedo);
  press("btn_red");
  const struct {
    std::string receiver, password, problem;
  } cases[] = {{"", "", "PROP_GIVE_NICKNAME_NULL"},
               {"fisher", "x", "PROP_GIVE_SELF"},
               {"captain", "", "PROP_GIVE_PASSWORD_NULL"}};
  // The form stays open between the cases. The first lacks both entries and the name is complained
  // of, so the name is checked before the password.
  for (const auto& [receiver, password, problem] : cases) {
    type("nickname_input", receiver);
    type("password_input", password);
    press("btn_red");
    EXPECT_EQ(notice(), texts::get(problem));
    press("tips_confirm");
  }
  press("select_nickname");
  press("nickname_0");
  EXPECT_EQ(view().find<engine::TextField>("nickname_input")->typed(), "fisher") << "he gave nothing before";

  type("nickname_input", "");
  stage.tap("nickname_input");
  // Typed key by key, with a blank inside, to see that the whole name reaches the list of
  // receivers below.
  stage.type("Captain Seagull");
  type("password_input", "x");
  press("btn_red");
  press("prop_confirm_give_confirm");
  press("tips_confirm");
  answer(mtPtclGiveGoods2One_resp{OK, kGoldTorpedo, 1});
  EXPECT_EQ(notice(), texts::get("PROP_GIVE_SUCESS"));
  EXPECT_EQ(user.getPropNum(kGoldTorpedo), 1u);
  EXPECT_STREQ(user.getSendAccouts(1001).at(0).name, "Captain Seagull");
}

TEST_F(BagTest, ANewPasswordAppliesAlsoWhenItsDialogHasGone) {
  user.changedNickname = true;
  // The digest of the current password is what the old one is checked against, without asking the
  // server.
  user.digest = CMD5("abcd1357").digest();
  openBag({});
  press("change_password");
  // The old password is checked first, then the length of the new one, then whether it differs
  // from the old.
  const struct {
    std::string old, password, problem;
  } cases[] = {{"", "abcd2468", "ACCOUNT_TIP_7"},
               {"wrong", "abcd2468", "ACCOUNT_TIP_7"},
               {"abcd1357", "short", "ACCOUNT_TIP_3"},
               {"abcd1357", "abcd1357", "ACCOUNT_TIP_8"}};
  for (const auto& [old, password, problem] : cases) {
    changePassword(old, password);
    EXPECT_EQ(notice(), texts::get(problem));
    press("tips_confirm");
  }
  changePassword("abcd1357", "abcd2468");
  // The wait for the answer would cover the dialog; without it the dialog can be closed while the
  // change is still under way.
  SceneMgr::getInstance().showWait(false);
  press("change_password_btn_close");
  answerChange();
  EXPECT_EQ(user.digest, CMD5("abcd2468").digest());
  EXPECT_EQ(user.getUserInfo(0).digest, user.digest) << "the device opens the account with it";
  EXPECT_EQ(notice(), texts::get("CHANGE_PASSWORD_SUCESS"));
}

TEST_F(BagTest, AChangeThatABagHasLeftBehindIsSettledBeforeTheNextOneGoesOut) {
  user.changedNickname = true;
  user.digest = CMD5("abcd1357").digest();
  openBag({});
  press("change_password");
  changePassword("abcd1357", "abcd2468");
  // The bag goes while its change is unanswered. The next bag knows nothing of it, but the answer
  // will come all the same.
  view().removeAllFirstPop(false);
  stage.seconds(0.3);

  openBag({});
  press("change_password");
  changePassword("abcd1357", "wxyz9753");
  EXPECT_TRUE(SceneMgr::getInstance().isShowWait());
  // This answer belongs to the first change, so the device must store "abcd2468". Had the second
  // been taken as sent, "wxyz9753" would be stored though the server never heard of it.
  answerChange();
  EXPECT_FALSE(SceneMgr::getInstance().isShowWait());
  EXPECT_EQ(user.getUserInfo(0).digest, CMD5("abcd2468").digest());
  // The second change has to be entered again, now with "abcd2468" as the old password. The server
  // refuses it, and the stored digest stays.
  changePassword("abcd2468", "wxyz9753");
  answerChange(FAIL_SYSTEM);
  EXPECT_EQ(user.getUserInfo(0).digest, CMD5("abcd2468").digest());
}

TEST_F(BagTest, AfterALostChangeOfTheAccountTheGoodsAreListedOnceMore) {
  user.changedNickname = true;
  user.digest = CMD5("abcd1357").digest();
  openBag({});
  press("change_password");
  changePassword("abcd1357", "abcd2468");
  SceneMgr::getInstance().clearNetOff();
  engine::send(events::kAnswersDropped);
  stage.frames();
  // Whether the change was made is unknown, so the bag asks for its goods again.
  EXPECT_TRUE(SceneMgr::getInstance().isKept(mtPtclGetPackage_body::kId));
}

TEST_F(BagTest, OffersTheAccountChangesThatThePlayerCanMake) {
  openBag({});
  const auto offered = [&](bool hasName, int hidden, bool allHidden) {
    user.changedNickname = hasName;
    user.interfaceWord = hidden;
    user.bindPhoneHidden = allHidden;
    // The bag looks at these settings when this event arrives, so each case sends it before the
    // buttons are read.
    engine::send(events::kUserInfo);
    std::string names;
    for (const char* button : {"bind_nickname", "Panel_ModifyNick", "change_password"})
      if (isShown(button)) names += button + std::string(" ");
    return names;
  };
  // Without a name of his own he is offered that first, and no password change.
  EXPECT_EQ(offered(false, 0, false), "bind_nickname ");
  EXPECT_EQ(offered(true, 0, false), "Panel_ModifyNick change_password ");
  EXPECT_EQ(offered(true, kHideRenameAndBind, false), "change_password ");
  EXPECT_EQ(offered(true, kHidePasswordChange, false), "Panel_ModifyNick ");
  EXPECT_EQ(offered(true, 0, true), "");
}

// Hall and bag hear of the same pages.
TEST_F(PopupsTest, ALongListIsAskedForPageByPageOnce) {
  constexpr int kEntries = 450;
  game.server->on<mtPtclGetPackage_body>([](peer::Client& client, const mtPtclGetPackage_body& request) {
    mtPtclGetPackage_resp page{.sResult = OK, .usIdxBeg = request.usIdxBeg, .usTotal = kEntries};
    // Sends up to 200 entries from where the request begins. The ids run from 3 to 12 and repeat,
    // so only the number of entries matters.
    for (; page.usNumGoods < 200 && page.usIdxBeg + page.usNumGoods < kEntries; ++page.usNumGoods)
      page.kGoods[page.usNumGoods] = {static_cast<std::uint16_t>(3 + page.usNumGoods % 10), 0, 1};
    client.send(page);
  });
  // Earlier requests are left out of the count, as the hall may have asked before the bag opens.
  const int before = game.server->received(4);
  open(windows::kPopBag);
  calmDown();
  // 450 entries take three pages, from 0, 200 and 400. If hall and bag both asked for the
  // following pages, there would be more requests.
  EXPECT_EQ(game.server->received(4), before + 3);
  const auto last = game.server->last<mtPtclGetPackage_body>(4);
  EXPECT_EQ(last.usIdxBeg, 400);
  // The last request still asks for the full 450, though only 50 are left; the server limits the
  // page.
  EXPECT_EQ(last.usGetNum, kEntries);
}
