// From the main hall into a competition that other players join, and back.
#include "hall/gold/gold_diamd_hall.h"
#include "tests/hall/hall_test.h"
#include "tests/peer/answers.h"

class CompetitionWay : public HallTest {
 protected:
  CompetitionWay() {
    scenes::add(kGoldDiamondHall, GoldDiamdHall::createScene);
    peer::answerHall(server, world);
    peer::answerGoods(server, world);
    peer::answerCompetitions(server, world, {});
    connectTo(server);
  }
  ~CompetitionWay() override { server.closeAll(); }

  // As soon as a finger can reach it; what has just opened may ask the server something at once.
  void press(const std::string& widget) {
    const auto isInReach = [&] { return engine::testing::findTarget(widget).problem.empty(); };
    EXPECT_TRUE(until(isInReach)) << widget;
    stage.seconds(0.6);
    EXPECT_TRUE(until(isInReach) && stage.tap(widget)) << widget;
  }

  peer::World world;
  peer::GameServer server;
};

TEST_F(CompetitionWay, LeadsFromTheMainHallIntoARoomAndBack) {
  startHall();
  press("Panel_Btn_Comp");
  press("Image_comp_gdh_start");
  press("Panel_PK");
  press("Image_PkMatching");
  EXPECT_TRUE(until([&] { return manager.getCurSceneType() == kFishingRoom; }));
  EXPECT_EQ(UserData::getInstance().roomId, 30);

  manager.UISwitchTo(kGoldDiamondHall);
  press("Panel_PK");
  EXPECT_TRUE(until([&] { return engine::testing::findTarget("Image_PkContinue").problem.empty(); }));
  // A farewell that crosses the start takes nothing from who has paid.
  Competitions::leave();
  press("tips_confirm");
  EXPECT_GT(server.whileWaiting([&] { return world.matchSeconds(); }), 0);

  press("GDH_PKUIX");
  press("Image_BackHall");
  EXPECT_EQ(manager.getCurSceneType(), kMainHall);
}
