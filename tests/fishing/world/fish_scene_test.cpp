/*
 * Enters rooms through the scene manager, as the program does, and checks what the scene sets up,
 * plays and leaves behind. The fixture registers makers for the room, the fishing scene and a hall
 * that merely counts its visits. go() picks a room id and switches, after which tests drive the
 * sea itself and watch the music, the background or the hall count. Tables must be written and
 * loaded before go(), since the scene takes its music and pictures from them.
 */
#include "fishing/world/fish_scene.h"

#include <fstream>

#include "core/player/user_data.h"
#include "core/session.h"
#include "engine/sound.h"
#include "tests/engine/drawing/png_bytes.h"
#include "tests/fishing/world/sea_test.h"

namespace {

// The whole way in, with the scene that the program uses.
class FishSceneTest : public SeaTest {
 protected:
  FishSceneTest() {
    // The sea is emptied first, so that the room found in it later is the one that the scene
    // brought.
    sea.clear();
    // The maker reads made when it is called, so a test can put nullptr there and get a room that
    // cannot be made.
    for (const RoomType type : {RoomType::normal, RoomType::poker}) rooms::add(type, [this] { return made; });
    scenes::add(kFishingRoom, FishScene::createScene);
    scenes::add(kMainHall, [this] {
      ++halls;
      return BaseScene::create(engine::make<BaseView>());
    });
  }
  ~FishSceneTest() override {
    // Session and user data are shared by the whole program, and what one test leaves there would
    // be seen by the next.
    session() = {};
    UserData::getInstance().roomId = 0;
  }

  void go(int roomId) {
    UserData::getInstance().roomId = roomId;
    SceneMgr::getInstance().UISwitchTo(kFishingRoom);
    stage.frames(3);
  }
  RunningView& view() { return *SceneMgr::getInstance().getCurView(); }

  std::shared_ptr<StandInRoom> made = std::make_shared<StandInRoom>();
  int halls = 0;
};

}  // namespace

TEST_F(FishSceneTest, ShowsTheRoomAndHandsWindowsOnToIt) {
  go(1);
  EXPECT_EQ(halls, 0);
  EXPECT_EQ(sea.room(), made.get());
  EXPECT_EQ(SceneMgr::getInstance().fishingRoom(), made);
  EXPECT_EQ(session().g_enterRoomProgress, kAskedForAddress);
  view().showNotice("Hello");
  EXPECT_TRUE(made->view().getNowHasSecondPops());
  EXPECT_TRUE(view().getNowHasPops());
  EXPECT_TRUE(dynamic_cast<BaseView&>(view()).isHeldUp());
  view().removeAllSecondPop(false);
  EXPECT_FALSE(view().getNowHasPops());

  run();
  sea.addServerFish(1 << 16, kStill, kBoss, 0);
  stage.seconds(0.1);
  EXPECT_EQ(fishLayer().getFishNum(), 1);
  SceneMgr::getInstance().UISwitchTo(kMainHall);
  stage.frames(2);
  // Leaving must drop the pointers to room, layers and scene together, as the sea itself lives on.
  EXPECT_FALSE(sea.room() || sea.fishLayer() || sea.effectLayer() || sea.scene());
  EXPECT_EQ(sea.getState(), FishState::idle);
}

TEST_F(FishSceneTest, MusicAndBackgroundChangeHalfwayToATide) {
  table("room.conf", "[1]\nBACKGROUND_MUSIC = bgm_1|bgm_2\nSCENE_IMAGES = FishBg_1\n");
  loadTables();
  go(1);
  run();
  // Twenty frames are one second, so the change of music is due at 0.5 s, between the two checks.
  // The state is still normal then.
  sea.delayChangeState(FishState::tide, 20);
  stage.seconds(0.48);
  EXPECT_EQ(engine::sound::musicFile(), "bgm_1.ogg");
  stage.seconds(0.04);
  EXPECT_EQ(engine::sound::musicFile(), "bgm_2.ogg");
  EXPECT_EQ(sea.getState(), FishState::normal);
  stage.seconds(0.6);
  // By now the tide has come too. A second step through the list of two tunes would show here.
  EXPECT_EQ(engine::sound::musicFile(), "bgm_2.ogg") << "once";

  sea.produceFish(kBoss, kStill, sea.getCurFrame(), {});
  EXPECT_EQ(engine::sound::musicFile(), "bgm_boss1.ogg");
  sea.clearFishs();
  EXPECT_EQ(engine::sound::musicFile(), "bgm_2.ogg") << "it leaves, and its music with it";

  // With two bosses the music must last until the second has gone, whichever way each ends. What
  // follows depends on the state: the room's own tune, or that of the dragon fight.
  for (const auto& [state, music] :
       {std::pair{FishState::normal, "bgm_2.ogg"}, std::pair{FishState::dragonFight, "den_fight_bgm.ogg"}}) {
    sea.setCurState(state);
    const FishPtr first = sea.produceFish(kBoss, kStill, sea.getCurFrame(), {});
    const FishPtr second = sea.produceFish(kBoss, kStill, sea.getCurFrame(), {});
    first->disappear();
    EXPECT_EQ(engine::sound::musicFile(), "bgm_boss1.ogg") << "another is still there";
    second->isbcatch({});
    EXPECT_EQ(engine::sound::musicFile(), music);
  }
}

TEST_F(FishSceneTest, TheNextBackgroundIsLoadedWhenATideIsAnnounced) {
  const auto draw = [this](int width) {
    std::ofstream(stage.folder() + "tables/deep.png")
        << pngBytes(width, 1, [](int, int) -> Rgba { return {}; });
  };
  // The width tells when the picture was read: 3 is the one there at the announcement, 4 the one
  // written over it afterwards.
  draw(3);
  table("deep.csb", R"({"children": [{"type": "sprite", "name": "floor", "picture": "deep.png"}]})");
  table("room.conf", "[1]\nBACKGROUND_MUSIC = bgm_1\nSCENE_IMAGES = FishBg_1|deep\n");
  loadTables();
  go(1);
  run();
  sea.delayChangeState(FishState::tide, 20);
  // Waits until the announced loading is done, or the new picture could still be the one that gets
  // read.
  stage.settle();
  draw(4);             // past the layer: whoever read it now would see it
  stage.seconds(1.2);  // it has faded in over the last one
  const auto* floor = dynamic_cast<BaseView&>(view()).find("floor");
  ASSERT_TRUE(floor);
  EXPECT_EQ(floor->size().width, 3);
}

TEST_F(FishSceneTest, WhatIsMissingSendsThePlayerToTheHallOnce) {
  table("room.conf", "[1]\nNAME = bare\n[2]\nBACKGROUND_MUSIC = bgm_1\nSCENE_IMAGES = FishBg_1\n");
  loadTables();
  go(1);
  EXPECT_EQ(halls, 1) << "no music and no background";
  // Room 2 has music and a background, so the missing room is the sole reason left to send the
  // player back.
  made = nullptr;
  go(2);
  EXPECT_EQ(halls, 2) << "no room";
  EXPECT_FALSE(sea.fishLayer());
  EXPECT_EQ(session().g_enterRoomProgress, kNotEntering);
}
