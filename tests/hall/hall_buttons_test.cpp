// The buttons around the room strip: which are shown, where they stand, and the tips that point at them.
#include <map>

#include "net/protocol/gifts.h"
#include "net/protocol/social.h"
#include "tests/core/host_stand_in.h"
#include "tests/hall/hall_test.h"
#include "ui/kit/red_dots.h"
#include "ui/kit/speech_bubble.h"

// Checks the main hall's buttons by feeding it refresh replies and reading back which widgets are
// visible and where they stand. Each test alters a fresh refresh reply or sends tips, passes it
// through tell or offerTips, and compares the result of places or tip with what it expects. The
// hall reads much of its state from the shared UserData, which tests also set directly, and some
// of that has to be in place before the reply arrives.
class HallButtonsTest : public HallTest {
 protected:
  using Places = std::map<std::string, engine::Vec2>;

  void SetUp() override {
    startHall();
    // Set before the first refresh, because the hall acts on this flag while it handles the reply
    // or soon after.
    UserData::getInstance().prixRewardsPending = false;
    tell(refresh());
  }
  void tell(const mtPtclHallRefresh_resp& reply) {
    receive(reply);
    manager.showWait(false);  // nobody answers what follows
    stage.frames();
  }

  engine::Node* widget(const std::string& path) const { return hall().layout()->find(path); }
  // Of the visible ones among these.
  Places places(const Names& names) const {
    // Hidden buttons are left out, so one comparison of the maps checks both who is visible and
    // where each one stands.
    Places shown;
    for (const std::string& name : names)
      if (const auto* button = widget(name); button->isVisible()) shown[name] = button->position();
    return shown;
  }

  static mtTipsInfo tip(std::uint32_t id, int button, const char* text) {
    mtTipsInfo info{.uiId = id, .sBtnTag = static_cast<std::int16_t>(button)};
    // One byte less than the array is copied. The rest of the struct is zeroed, so even a text
    // that is too long stays terminated.
    std::string_view(text).copy(info.pcTips, sizeof info.pcTips - 1);
    return info;
  }
  // What the bubble says; empty when there is none.
  std::string tip() const {
    const auto* bubble = widget("Image_ActivityTips");
    return bubble->isVisible() ? bubble->find<engine::Text>("Text_Content")->text() : "";
  }
  void offerTips(const std::vector<mtTipsInfo>& tips) {
    mtPtclGetTips_resp reply{.sResult = OK, .sTipsNum = static_cast<std::int16_t>(tips.size())};
    std::ranges::copy(tips, reply.kTips);
    receive(reply);
  }
  void tellTimedReward(std::uint8_t state) { receive(mtPtclTimedAwardsCfg_resp{500, state}); }
};

TEST_F(HallButtonsTest, ThoseThatAreShownStandCloseTogether) {
  const Names left{"Image_vip", "Panel_noblegift", "Image_firstcharge", "Image_Famous", "Image_Vipdisk"};
  const Names bottom{"Image_activity", "Image_bag", "Image_btn_mail", "Image_rank", "Image_fsmelt"};
  auto reply = refresh();
  reply.ucFamousCtrl = reply.ucRankListCtrl = 1;
  reply.uiChargeRMB = 1'000'000;
  tell(reply);
  // The left column starts at y 490 and goes down in steps of 100, and the bottom row starts at x
  // 50 and goes right in steps of 100. A hidden button leaves no gap: without the noble gift, the
  // first charge takes the second place at 390.
  EXPECT_EQ(places(left), (Places{{"Image_vip", {60, 490}},
                                  {"Image_firstcharge", {60, 390}},
                                  {"Image_Famous", {60, 290}},
                                  {"Image_Vipdisk", {60, 190}}}));
  EXPECT_EQ(places(bottom),
            (Places{{"Image_activity", {50, 45}}, {"Image_bag", {150, 45}}, {"Image_rank", {250, 45}}}));

  // The flags set earlier stay in the reply. The noble gift now takes the place of the first
  // charge at 390, and the mail button pushes the rank from 250 to 350.
  reply.ucMonthCard = reply.ucFirstCharge = reply.ucNeedReadMail = 1;
  tell(reply);
  EXPECT_EQ(places(left), (Places{{"Image_vip", {60, 490}},
                                  {"Panel_noblegift", {60, 390}},
                                  {"Image_Famous", {60, 290}},
                                  {"Image_Vipdisk", {60, 190}}}));
  EXPECT_EQ(places(bottom), (Places{{"Image_activity", {50, 45}},
                                    {"Image_bag", {150, 45}},
                                    {"Image_btn_mail", {250, 45}},
                                    {"Image_rank", {350, 45}}}));
}

TEST_F(HallButtonsTest, NoneOfTheBottomRowCoversAnother) {
  auto reply = refresh();
  reply.kUserInfo.ucGunLevel = 40;  // smelts
  reply.ucNeedReadMail = reply.ucRankListCtrl = reply.ucAppStorePJBtn = 1;
  // The host's tag can change which layout is used, so the row is checked under both tags.
  for (const char* const tag : {"T0", "T1"}) {
    auto host = std::make_unique<HostStandIn>();
    host->texts["getUiTag"] = tag;
    setHostBridge(std::move(host));
    tell(reply);
    std::vector<float> row;
    for (const auto& [name, place] : places({"Image_activity", "Image_bag", "Image_btn_mail", "Image_rank",
                                             "Image_fsmelt", "Image_appstorepj", "Image_BtnBShop"}))
      row.push_back(place.x);
    EXPECT_EQ(row.size(), 7u);
    // The map is ordered by name, not by place, so the positions must be sorted before neighbours
    // can be compared.
    std::ranges::sort(row);
    for (size_t i = 1; i < row.size(); ++i)
      EXPECT_GE(row[i] - row[i - 1], widget("Image_bag")->size().width) << tag;
  }
  setHostBridge(nullptr);
}

TEST_F(HallButtonsTest, TheDrawerIsAsWideAsWhatItHolds) {
  const Names buttons{"Image_MonthSign", "Image_BtnTimedRw", "Image_invite"};
  struct Case {
    bool monthSign, invite;
    float width;
    Places places;
  };
  // Each further button widens the drawer by 73: 110, 183, 256. The places are filled from the
  // right, at 986, 916 and 843, so the timed reward moves from 986 to 916 when the month sign
  // comes in before it.
  const Case cases[] = {
      {false, false, 110, {{"Image_BtnTimedRw", {986, 487}}}},
      {false, true, 183, {{"Image_BtnTimedRw", {986, 487}}, {"Image_invite", {916, 489}}}},
      {true,
       true,
       256,
       {{"Image_MonthSign", {986, 487}}, {"Image_BtnTimedRw", {916, 489}}, {"Image_invite", {843, 489}}}},
  };
  EXPECT_EQ(places(buttons), Places{});
  EXPECT_TRUE(stage.tap("Image_FreeGold"));
  for (const Case& one : cases) {
    auto reply = refresh();
    // This flag hides the button, whereas the one for the invitation shows it, hence the negation.
    reply.ucMonthSignHide = !one.monthSign;
    reply.ucInviteCtrl = one.invite;
    tell(reply);
    EXPECT_EQ(widget("ImageRgBg")->size(), (engine::Size{one.width, 106}));
    EXPECT_EQ(places(buttons), one.places);
  }
  // A press too soon after the last one would be swallowed and the drawer would stay open.
  stage.seconds(0.3);
  EXPECT_TRUE(stage.tap("Image_FreeGold"));
  EXPECT_EQ(places(buttons), Places{});
}

TEST_F(HallButtonsTest, TheDrawerShowsTheDotsOfWhatItHides) {
  const auto hasDot = [this] { return widget("Image_FreeGold/Image_tips")->isVisible(); };
  EXPECT_FALSE(hasDot());
  red_dots::set(&PlayerState::monthSignDot, true);
  tellTimedReward(1);
  EXPECT_TRUE(hasDot());
  // Either reason is enough for the dot: with the month sign gone, the timed reward in state 1
  // still keeps it, and only state 2 takes it away.
  red_dots::set(&PlayerState::monthSignDot, false);
  EXPECT_TRUE(hasDot());
  tellTimedReward(2);
  EXPECT_FALSE(hasDot());
}

TEST_F(HallButtonsTest, ASecondPressRightAfterTheFirstIsIgnored) {
  int bags = 0;
  // The maker counts its calls and returns no window, so nothing covers the button before the next
  // press.
  windows::add(windows::kPopBag, [&] {
    ++bags;
    return nullptr;
  });
  EXPECT_TRUE(stage.tap("Image_bag"));
  stage.seconds(0.15);
  // The tap still reports success, since it does hit the button; only the count shows that the
  // hall ignored it. The next one comes 0.35 seconds after the first and counts.
  EXPECT_TRUE(stage.tap("Image_bag"));
  EXPECT_EQ(bags, 1);
  stage.seconds(0.2);
  EXPECT_TRUE(stage.tap("Image_bag"));
  EXPECT_EQ(bags, 2);
  // The counting maker refers to a local variable and must be replaced before the test returns.
  windows::add(windows::kPopBag, [] { return nullptr; });
}

TEST_F(HallButtonsTest, TipsForButtonsThatAreNotThereAreDoneWith) {
  enum { kActivity = 4, kBag = 6, kMail = 7, kService = 13 };
  offerTips({tip(1, kMail, "mail"), tip(2, kService, "service"), tip(3, kBag, "bag"),
             tip(4, kActivity, "news"), tip(5, kBag, "full bag")});
  // Tips 1 to 3 are passed over, the one for the bag included, as the player owns nothing yet.
  EXPECT_EQ(tip(), "news");
  EXPECT_EQ(UserData::getInstance().getNextBtnTips(false).tip.uiId, 4u);

  // The constant serves here as a goods id and puts something into the bag. Tip 5 for the bag can
  // now be shown, but tip 3 doesn't come back.
  UserData::getInstance().setPropNum(kBag, 1);
  EXPECT_TRUE(stage.tap("Image_activity"));
  EXPECT_EQ(tip(), "full bag");
  stage.seconds(0.3);
  EXPECT_TRUE(stage.tap("Image_bag"));
  EXPECT_EQ(tip(), "");
  EXPECT_EQ(UserData::getInstance().getNextBtnTips(false).tip.uiId, 0u);
}

TEST_F(HallButtonsTest, ATippedButtonHopsWhereItIsPut) {
  offerTips({tip(1, 4, "news")});
  const auto *news = widget("Image_activity"), *bubble = widget("Image_ActivityTips");
  const engine::Vec2 beside = bubble->position();
  stage.seconds(3.2);
  EXPECT_GT(news->position().y, 45);
  hall().updateUserInfo();  // places the left column
  EXPECT_EQ(bubble->position(), beside) << "it does not hop along";
  stage.seconds(3.2);
  EXPECT_GT(news->position().y, 45);
  // The row is placed while the button is in the air. It must come down to the row's own height of
  // 45, not to the height it had at that moment.
  receive(mtPtclAutoMail_bc{});  // places the bottom row
  stage.seconds(0.5);
  EXPECT_EQ(news->position(), (engine::Vec2{50, 45}));
}

TEST_F(HallButtonsTest, ABubbleHasItsPlaceBesideThePoint) {
  engine::Node bubble;
  // Up to x 568 the bubble opens to the right of the point, and from 569 on to the left. Up to y
  // 185 it stands 50 above, so 185 gives 235; from 186 on it stands 60 below, so 186 gives 126.
  speech_bubble::pointAt(bubble, {568, 185});
  EXPECT_EQ(bubble.position(), (engine::Vec2{568, 235}));
  EXPECT_EQ(bubble.anchor(), (engine::Vec2{0, 0.5f}));
  speech_bubble::pointAt(bubble, {569, 186});
  EXPECT_EQ(bubble.position(), (engine::Vec2{569, 126}));
  EXPECT_EQ(bubble.anchor(), (engine::Vec2{1, 0.5f}));
}

TEST_F(HallButtonsTest, ALongTipGetsMoreLinesAndStaysOnTheScreen) {
  engine::Node* const bubble = engine::find(hall().layout(), "Image_ActivityTips");
  ASSERT_TRUE(bubble);
  // The phrase has 11 characters, so the loop ends after 11 rounds with 121.
  std::string tip;
  while (tip.size() < 120) tip += "Look here! ";
  for (const engine::Vec2 point : {engine::Vec2{568, 185}, {569, 186}}) {
    const bool isAbove = point.y <= 185;
    const auto place = [&](const std::string& text) {
      speech_bubble::setText(*bubble, text);
      speech_bubble::pointAt(*bubble, point);
      // The box is returned as a copy, so the usual one survives when the same bubble is filled
      // again.
      return bubble->box();
    };
    const engine::Rect usual = place("Hello"), grown = place(tip);
    EXPECT_GE(grown.x, 0);
    EXPECT_LE(grown.x + grown.width, engine::kDesign.width);
    EXPECT_GT(grown.height, usual.height);
    // Only the edge facing the point has to stay: the lower one when the bubble stands above, the
    // upper one when it stands below. More lines must grow away from the point.
    EXPECT_FLOAT_EQ(isAbove ? grown.y : grown.y + grown.height, isAbove ? usual.y : usual.y + usual.height)
        << "as near as others";
  }
}

TEST_F(HallButtonsTest, TheStoresReviewerSeesLess) {
  UserData::getInstance().iosReview = 1;
  auto reply = refresh();
  // The same charge shows the VIP disk in the first test, so here only the review flag can be what
  // hides it.
  reply.uiChargeRMB = 1'000'000;
  reply.ucNew7JoyBtn = 1;
  std::string_view("look here").copy(reply.pcTips, sizeof reply.pcTips - 1);
  tell(reply);
  EXPECT_EQ(places({"Image_Vipdisk", "Image_RegAward"}), Places{});
  EXPECT_EQ(tip(), "");
  // What the refresh may have opened is forgotten, so that the list holds only what the press
  // opens: the month sign itself instead of the drawer.
  opened.clear();
  EXPECT_TRUE(stage.tap("Image_FreeGold"));
  EXPECT_EQ(opened, Names{"PopMonthSign"});
  EXPECT_FALSE(widget("ImageRgBg")->isVisible());
}
