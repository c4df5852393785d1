/*
 * Checks two things that lie over a view: the window with goods just received, by the places of
 * its numbers and the time from which it can be closed, and the movable guild button, by where it
 * comes to rest and when a tap on it counts. The tests count closings and openings and write down
 * the calls for the button's bubble. The button is handed to the shared scene manager, and the
 * test that changes the shared user data resets it at its end.
 */
#include <string>
#include <vector>

#include "core/player/user_data.h"
#include "core/scene/windows.h"
#include "engine/text.h"
#include "tests/ui/ui_test.h"
#include "ui/notification_node.h"

namespace {

class RewardsTest : public UiTest {
 protected:
  // Shows one of each kind of goods, 1 to `count`, and tells where their numbers lie.
  std::vector<float> show(int count) {
    std::vector<mtGoodsVal> goods;
    for (int i = 1; i <= count; ++i) goods.push_back({static_cast<std::uint16_t>(i), 100});
    view().showGetGoods(GetGoods::kReceived, goods, [this] { ++closed; });
    std::vector<float> places;
    // An item is known by a number as its last child; everything else in the window is passed
    // over.
    for (const auto& item : scene().find("show_get_goods_tips")->children().front()->children())
      if (!item->children().empty() && dynamic_cast<engine::NumberLabel*>(item->children().back().get()))
        places.push_back(item->position().x);
    return places;
  }

  int closed = 0;
};

// A hall that explains the guild button.
class Hall : public BaseView {
 public:
  // Only a reference is kept, so the string must outlive the hall; the tests declare it first.
  explicit Hall(std::string& bubble) : bubble_(bubble) {}
  void showGuildBtnTips(int kind) override { bubble_ += "show " + std::to_string(kind) + ";"; }
  void removeGuildBtnTips() override { bubble_ += "remove;"; }

 private:
  std::string& bubble_;
};

}  // namespace

TEST_F(RewardsTest, GoodsStandInACentredRowOfTenAtMost) {
  using Places = std::vector<float>;
  // The middle of the row is 1106 / 2 = 553 and the goods stand 170 apart, so three of them lie at
  // 553 - 170 = 383, 553 and 723.
  for (const auto& [count, places] : {std::pair{0, Places{}}, {1, {553}}, {3, {383, 553, 723}}}) {
    EXPECT_EQ(show(count), places);
    view().removeAllSecondPop(false);
  }
  // Two of the twelve are left out. Ten at the usual distance would span 9 * 170 = 1530, more than
  // the width of 1106, so a long row has to stand closer.
  const auto longest = show(12);
  EXPECT_EQ(longest.size(), 10u);
  EXPECT_GT(longest.front(), 60) << "all are on the screen";
  EXPECT_LT(longest.back(), 1106 - 60);
}

TEST_F(RewardsTest, ATapAnywhereClosesItOnceTheShowIsOver) {
  show(1);
  stage.seconds(1.2);
  stage.tap(engine::Vec2{100, 600});
  EXPECT_EQ(closed, 0);
  stage.seconds(0.2);
  stage.tap(engine::Vec2{100, 600});
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(view().getNowHasPops());
}

TEST_F(RewardsTest, TheButtonClosesItAsSoonAsItHasComeUp) {
  show(3);
  // The button works long before a tap elsewhere does, which is still refused after 1.2 s.
  stage.seconds(0.55);
  stage.tap("getgoods_confirm");
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(view().getNowHasPops());
}

TEST(GuildButton, RestsAtTheNearestEdgeWithTheWholeButtonOnTheScreen) {
  struct Case {
    engine::Vec2 letGo, rest;
  };
  // Half the button is 40, so on a screen of 1136 by 640 its middle stays within 40 to 1096 and 40
  // to 600. From {300, 500} the top is 140 away and the left edge 300, so it goes up. Between
  // equal distances top or bottom wins over the side, as for {100, 100}, and the top over the
  // bottom, as for {568, 320}. {1130, 639} goes to the top, with x brought back to 1096.
  for (const Case& c :
       {Case{{100, 400}, {40, 400}}, Case{{300, 500}, {300, 600}}, Case{{568, 320}, {568, 600}},
        Case{{100, 200}, {40, 200}}, Case{{400, 100}, {400, 40}}, Case{{100, 100}, {100, 40}},
        Case{{1000, 400}, {1096, 400}}, Case{{900, 100}, {900, 40}}, Case{{1130, 639}, {1096, 600}}})
    EXPECT_EQ(NotificationNode::calculatePosisition(c.letGo, {80, 80}), c.rest)
        << c.letGo.x << ", " << c.letGo.y;
}

TEST_F(RewardsTest, TheGuildButtonTellsATapFromADragAndRemembersItsPlace) {
  std::string bubble;
  const auto hall = std::make_shared<Hall>(bubble);
  hall->init();
  showScene(kMainHall, hall);
  int opened = 0;
  windows::add(windows::kPopGuildJoin, [&opened] {
    ++opened;
    return std::make_shared<engine::Node>();
  });
  auto& manager = SceneMgr::getInstance();
  // Drags the button by `way` from where it now rests, gives it time to reach its edge, and closes
  // whatever window a tap has opened, so that the next round starts clear.
  const auto letGo = [&](engine::Vec2 way) {
    const engine::Vec2 start = manager.getNotificationNode()->position();
    stage.press(start);
    stage.drag(start + way);
    stage.release();
    stage.seconds(0.6);
    view().removeAllFirstPop(false);
  };
  const auto button = manager.getCurScene()->createNotificationNode("guild_hall_icon.png");
  button->setPosition(600, 400);
  manager.setNotificationNode(button);
  stage.frames();

  // A finger that slips by 9 has still tapped.
  letGo({9, 0});
  EXPECT_EQ(opened, 1);
  EXPECT_EQ(bubble, "show 2;");
  stage.press(button->position());
  scene().showait(true);
  stage.release();
  EXPECT_EQ(opened, 1) << "a wait layer has come over it";
  scene().showait(false);
  stage.seconds(0.6);
  // 20 is too far for a tap and opens nothing, but doesn't yet count as having moved the button.
  // The 31 below does: it sets the mark and removes the bubble.
  letGo({0, -20});
  EXPECT_EQ(manager.isGuildIconTips(2), 0);
  letGo({0, -31});
  EXPECT_EQ(manager.isGuildIconTips(2), 1);
  EXPECT_EQ(bubble, "show 2;remove;");
  // This lets go near {100, 150}, closer to the left edge than to the lower one, so it rests at x
  // = 40.
  letGo({-500, -450});
  EXPECT_EQ(opened, 1);
  EXPECT_EQ(button->position(), manager.getGuildIconPosition());
  EXPECT_EQ(button->position().x, 40);

  stage.press(button->position());
  manager.showWait(true);
  stage.release();
  EXPECT_EQ(opened, 1) << "a request has been sent since the press began";
}

TEST_F(RewardsTest, TheGuildButtonTakesNobodyAwayFromWhatHeHasToAnswer) {
  std::string bubble;
  const auto hall = std::make_shared<Hall>(bubble);
  hall->init();
  showScene(kMainHall, hall);
  UserData::getInstance().inGuild = true;  // the button shows over windows too
  const auto button = scene().createNotificationNode("guild_hall_icon.png");
  button->setPosition(600, 400);
  SceneMgr::getInstance().setNotificationNode(button);
  const auto tap = [&] {
    stage.frames();
    stage.tap(button->position());
  };
  view().showLoading(nullptr, "LoadingLayer.csb");
  tap();
  view().removeLoading();
  for (const auto showWindow : {&BaseView::showPop, &BaseView::showUnderLoadPop}) {
    // The notice is opened by the window and not by the hall, so the button has to heed questions
    // that lie deeper than the hall's own.
    const auto window = engine::make<BaseView>();
    (view().*showWindow)(window, true, true, 0);
    window->showNotice("text");
    tap();
    window->removeSelf();
  }
  show(1);
  tap();
  // One check for all the taps so far: under the loading layer, the two kinds of window and the
  // goods.
  EXPECT_EQ(bubble, "");
  EXPECT_TRUE(view().getNowHasSecondPops());
  view().removeAllSecondPop(false);
  // The same tap works once nothing is open, so it was the windows that kept the button quiet
  // before, not a tap that missed.
  tap();
  EXPECT_EQ(bubble, "show 2;");
  // The user data is shared, and inGuild would otherwise stay set for later tests.
  UserData::reset();
}
