// The fixture for tests of the sea: a scene with fish, effects and a stand-in for the room, at whose desk the
// player sits alone. Fish and tracks are those below, whatever the pack holds; the rest comes from the pack.
#pragma once

#include <memory>
#include <string>

#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "engine/files.h"
#include "engine/picture.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "tests/engine/stage_test.h"
#include "tests/fishing/world/stand_in_room.h"
#include "tests/stage/in_source.h"
#include "ui/base_scene.h"

class SeaTest : public StageTest {
 protected:
  // Fish: a plain one, a boss with music, one that comes as a show, one that is never slowed.
  enum : int { kPlain = 1, kBoss = 2, kShow = 410, kUnslowed = 4 };
  // Tracks: a second in one place in the middle; ten frames from left to right through the middle, 100 points
  // each; ten frames upwards.
  enum : int { kStill = 1, kAcross = 2, kUp = 3 };

  SeaTest() {
    SceneMgr::getInstance().reset();
    session().g_norFishingToComp = 1;  // there is no desk that hears commands
    engine::files::setPackagedRoot(inSource("pack"));
    engine::files::setSearchPaths(
        {stage.folder() + "tables", "", "config", "Hall", "Fish", "Image", "sound"});
    engine::pictures::addSheet("fish01.plist");
    const std::string square =
        "IAMGE_FRAME_NUM = 0-3\nFISH_RES = fish01\nPOINT_INFO = 20,20|20,-20|-20,-20|-20,20\n"
        "LIFE_GOLD_SHOW = 2\nLIFE_GOLD_VALUE = 2\nFISH_LOCK_ANGLE_TYPE = 3\nHALO_RES = -1\n"
        "GOLD_RES = gold_100\nGOLD_RES_NUM = 0-3\nGOLD_DROP_NUM = 1\nNEWLINE_NUM = 1\n";
    table("fish.conf", "[1]\nSLOWDOWN_ENABLE = 1\n" + square + "[2]\nDEAD_TRIGGER = 6\n" + square +
                           "[410]\n" + square + "[4]\nDEAD_TRIGGER = 18\nSLOWDOWN_ENABLE = 1\n" + square);
    table("a.dat", "[1]" + track(20, {568, 320}, {}) + "@\n[2]" + track(10, {118, 320}, {100, 0}) + "@\n[3]" +
                       track(10, {568, 50}, {0, 50}) + "@\n");
    for (const char* none : {"b.dat", "c.dat", "d.dat"}) table(none, "[0]");
    table("reset_data.conf", "# no web service hears of pictures that are missing");
    FishData::getInstance().loadGameConfig();
    loadTables();
    enter(std::make_shared<StandInRoom>());
  }

  void TearDown() override {
    FishMgr::getInstance().clear();
    StageTest::TearDown();
    SceneMgr::getInstance().reset();
    worldMarks() = {};
    session() = {};
  }

  // In place of the pack's, from the next `loadTables` on.
  void table(const std::string& name, const std::string& text) {
    ASSERT_TRUE(engine::files::write(stage.folder() + "tables/" + name, text));
  }
  static void loadTables() { FishData::getInstance().loadFishConfig(); }

  // The player goes into another room.
  template <class R>
  R& enter(std::shared_ptr<R> room) {
    sea.clear();
    room_ = room;
    auto view = engine::make<BaseView>();
    BaseView& scene = *view;
    SceneMgr::getInstance().UISwitchTo(kFishingRoom, BaseScene::create(std::move(view)));
    stage.frames();
    sea.build(scene, room);
    return *room;
  }
  // The same at another seat.
  StandInRoom& sitAt(int ownSeat) { return enter(std::make_shared<StandInRoom>(ownSeat)); }

  StandInRoom& room() { return *room_; }
  FishLayer& fishLayer() { return *sea.fishLayer(); }
  EffectLayer& effects() { return *sea.effectLayer(); }

  // One that stays in its place.
  FishPtr fish(std::uint32_t uid, engine::Vec2 place, int fishId = kPlain) {
    const mtTrackItem still{FishTrack::kClamp, kStill, 0, 0};
    FishPtr made = sea.produceFishWithTracks(fishId, {&still, 1}, sea.getCurFrame(),
                                             place - engine::Vec2{568, 320}, false);
    made->setUid(uid);
    made->refreshTrack(sea.getCurFrame());
    return made;
  }
  // The sea's clock runs; nothing comes that the test hasn't queued.
  void run(int frame = 0) {
    sea.setCurState(FishState::normal);
    sea.setCurFrame(frame);
  }

  FishMgr& sea = FishMgr::getInstance();

 private:
  // As the files have it.
  static std::string track(int frames, engine::Vec2 from, engine::Vec2 step) {
    std::string points;
    for (int i = 0; i < frames; ++i) {
      const engine::Vec2 point = from + step * static_cast<float>(i);
      points += "(" + std::to_string(point.x - 88) + "," + std::to_string(point.y) + ",90,0)";
    }
    return points;
  }

  std::shared_ptr<StandInRoom> room_;
};
