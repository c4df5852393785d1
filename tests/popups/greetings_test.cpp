// Everything that greets a player, in its order: notices before the login, then the activities, the gift of
// the month card, prizes that wait and the windows of the day. A new one sees neither notices nor activities
// yet, and is shown around in his first room.
#include "core/scene/windows.h"
#include "engine/stage.h"
#include "tests/hall/walk.h"

TEST_F(Walk, GreetingsComeOneAfterTheOther) {
  game.world.greets = true;
  launch();  // a new player is let in without a stop at the login
  play(R"(
    expect getgoods_confirm
    wait 1
    tap getgoods_confirm
    tap Image_reward_close
    tap Image_MonthSignClose
    expect Image_MonthSignClose gone
    tap Image_New7X
    expect Image_New7X gone
  )");
  calmDown();
  EXPECT_FALSE(SceneMgr::getInstance().getCurView()->getNowHasPops()) << "each comes once";
  play(R"(
    tap Image_quick_start
    expect Node_Npc/Text_Desc
    wait 1
  )");
  const engine::Node& room = *engine::stage::scene();
  const float buttons = room.find("infobtn")->toDesign({0, room.find("infobtn")->size().height}).y;
  for (const auto& part : room.find("Node_Npc")->children())
    EXPECT_GT(part->toDesign({}).y, buttons) << "the captain leaves the cannon and its buttons free";
  play(R"(
    tap 700 300
    expect Node_Npc/Text_Desc gone
  )");

  engine::stage::reset();
  WholeGame::forgetRun();
  launch();
  play(R"(
    expect Image_NoticeClose
    wait 1
    tap ListView_NoticeBtn/Image_Btn
    tap Image_NoticeClose
    expect Image_NoticeClose gone
    tap quick_login
    tap Image_ActivityClose
    tap Image_reward_close
    tap Image_MonthSignClose
    tap Image_New7X
    expect Image_New7X gone
    tap Image_btn_mail
    tap Image_mail_close
  )");
  calmDown();
  EXPECT_FALSE(SceneMgr::getInstance().getCurView()->getNowHasPops()) << "the activities came once, too";
}
