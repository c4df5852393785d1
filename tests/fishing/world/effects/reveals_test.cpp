// Notices of a catch, and the shows of special fish that end in them.
#include "core/music_mgr.h"
#include "engine/sound.h"
#include "engine/text.h"
#include "tests/fishing/world/sea_test.h"

namespace {

class RevealsTest : public SeaTest {
 protected:
  // The three layouts differ in the name of one child, which is how notice() tells them apart. The
  // two number labels are there for the counting sums.
  RevealsTest() {
    for (const char* number : {"1", "2", "3"})
      table("GoldNotice" + std::string(number) + ".csb",
            R"({"size": [400, 200], "children": [{"name": "notice)" + std::string(number) + R"("},
            {"type": "number", "name": "rich_number"}, {"type": "number", "name": "bigwin_number"}]})");
  }

  // Which centre notice is shown: "" when there is only the small one.
  std::string notice() {
    for (const char* name : {"notice1", "notice2", "notice3"})
      if (effects().find(name)) return name;
    return "";
  }
  // A number label is read even when hidden, but a plain text only when visible. The wheels' texts
  // start hidden, so an empty result there means that they have not been revealed yet.
  std::string text(const std::string& path) {
    engine::Node* const node = effects().find(path);
    if (const auto* label = dynamic_cast<engine::NumberLabel*>(node)) return label->text();
    const auto* words = dynamic_cast<engine::Text*>(node);
    return words && words->isVisible() ? words->text() : "";
  }
};

}  // namespace

// The limits are 100, 300 and 1000, each tested with the value just below it. The number of
// children is the same each time, so one notice appears, be it the small one or one in the centre.
TEST_F(RevealsTest, TheMultipleChoosesTheNotice) {
  struct Case {
    int multiple;
    const char* notice;
  };
  for (const Case& c : {Case{99, ""}, Case{100, "notice2"}, Case{299, "notice2"}, Case{300, "notice1"},
                        Case{999, "notice1"}, Case{1000, "notice3"}}) {
    effects().notices.showCenterNoticeByMulti(kPlain, 0, 10, c.multiple);
    EXPECT_EQ(effects().children().size(), 6u);
    EXPECT_EQ(notice(), c.notice) << c.multiple;
    stage.seconds(4.1);
    EXPECT_EQ(effects().children().size(), 5u);
  }
}

TEST_F(RevealsTest, OnlyThePlayersOwnCatchesAreToldInTheMiddle) {
  room().sit(0);
  room().sit(1);
  effects().notices.addGoldNotice(kPlain, 1, 2, 10);
  effects().notices.showSpecialGoldNotice(kPlain, 1, 10, 500);
  stage.seconds(1.6);
  EXPECT_EQ(notice(), "");
  // Five containers and one small notice for each of the two calls.
  EXPECT_EQ(effects().children().size(), 7u) << "but beside their cannons";
  effects().notices.addGoldNotice(kPlain, 0, 2, 10);
  stage.seconds(1.6);
  EXPECT_EQ(notice(), "notice1");
}

// Elsewhere the show ends with the sum.
TEST_F(RevealsTest, WhereOnlyPointsCountAFishWithoutItsShowIsToldInTheMiddle) {
  // The table is reduced to the wheel fish. Its catch is the same in both rooms, so the difference
  // in the notice comes from the room alone.
  constexpr int kDuel = 32, kWheel = 323;
  table("fish.conf", "[323]\nFISH_RES = fish01\nIAMGE_FRAME_NUM = 0-3\nHALO_RES = -1\n");
  loadTables();
  for (const int roomId : {1, kDuel}) {
    room().sit(0);
    sea.setRoomId(roomId);
    fish(1 << 16, {500, 300}, kWheel)->isbcatch({.count = 1, .entries = {{{stFishDeadInfo::kScore, 20, 0}}}});
    stage.seconds(1.6);
    EXPECT_EQ(notice(), roomId == kDuel ? "notice1" : "");
  }
}

// The count starts at 1, is at 5 after 0.8 seconds and must stop on the sum itself, not beside it.
TEST_F(RevealsTest, TheNumberCountsUpToExactlyTheGold) {
  effects().notices.showCenterNotice(1, 10);
  EXPECT_EQ(text("rich_number"), "1");
  stage.seconds(0.8);
  EXPECT_EQ(text("rich_number"), "5");
  stage.seconds(1);
  EXPECT_EQ(text("rich_number"), "10");
}

// Both wheels have places of 36 degrees, counted from 1, and stop after three full turns: place 1
// at 360 − 36 = 324 and place 4 at 360 − 144 = 216. The texts follow one after the other, and 400
// times 2.5 gives the 1000 that was passed in.
TEST_F(RevealsTest, TheTwoWheelsStopAtWhatTheServerSays) {
  table("LingLong.csb", R"({"size": [800, 600], "children": [
      {"name": "NodeZp", "children": [{"type": "sprite", "name": "SpriteZp1"}, {"type": "sprite", "name": "SpriteZp2"}]},
      {"name": "NodeBottom", "children": [{"type": "text", "name": "TextZp1Num", "visible": false},
          {"type": "text", "name": "TextZp2Num", "visible": false}, {"type": "text", "name": "TextZp3Num", "visible": false}]}]})");
  MusicMgr::getInstance().setBackgroundMusicVolume(0.8f);
  room().sit(0);
  effects().reveals.addLingLong(0, 0, 5, 1, 1, 323);
  effects().reveals.addLingLong(0, 5, 11, 1, 1, 323);
  EXPECT_EQ(effects().children().size(), 5u) << "there are no such places on the wheels";
  stage.frames(2);
  // The two refused shows pay 1 each, so a bad place costs the player the show but not the gold.
  EXPECT_EQ(room().landedGold, 2) << "but the gold is his";

  effects().reveals.addLingLong(0, 1, 4, 5000, 1000, 323);
  stage.seconds(0.3);
  // The music is silent while the wheels turn and must be back at its former volume once the
  // notice is up.
  EXPECT_FLOAT_EQ(engine::sound::musicVolume(), 0);
  stage.seconds(3.3);
  EXPECT_FLOAT_EQ(effects().find("SpriteZp1")->rotation(), 3 * 360 + 324);
  EXPECT_EQ(text("TextZp1Num"), "400");
  EXPECT_EQ(text("TextZp2Num"), "");
  stage.seconds(3.5);
  EXPECT_FLOAT_EQ(effects().find("SpriteZp2")->rotation(), 3 * 360 + 216);
  EXPECT_EQ(text("TextZp2Num"), "2.5");
  EXPECT_EQ(text("TextZp3Num"), "1000");
  stage.seconds(0.9);
  EXPECT_EQ(notice(), "notice3");
  EXPECT_FLOAT_EQ(engine::sound::musicVolume(), 0.8f);
  // The notice comes before the gold: the 5000 land later, on top of the 2.
  EXPECT_EQ(room().landedGold, 2);
  stage.seconds(3);
  EXPECT_EQ(room().landedGold, 5002);
}

// The multiple 37 is written with four digits as 0037, one for each column, and the middle row
// shows them. The columns stop from the right, so the last one is still at a time when its
// neighbour turns.
TEST_F(RevealsTest, TheBowlSettlesOnTheDigitsOfTheMultipleFromTheRight) {
  std::string labels;
  // Twelve labels, four columns by three rows, named by column and then row. The comma is put
  // before each label but the first.
  for (const char* column : {"1", "2", "3", "4"})
    for (const char* row : {"1", "2", "3"})
      labels += (labels.empty() ? "" : ",") + std::string(R"({"type": "number", "name": "AtlasLabel_)") +
                column + "_" + row + "\"}";
  table("JuBaoPen.csb",
        R"({"size": [400, 300], "children": [{"type": "panel", "name": "Panel_Cliper", "children": [)" +
            labels + "]}]}");
  room().sit(0);
  // With a multiple of 0 there is nothing to spin for, so the bowl does not appear.
  effects().reveals.addJuBaoPen(0, 10, 0, kPlain);
  EXPECT_EQ(effects().children().size(), 5u);
  effects().reveals.addJuBaoPen(0, 10, 37, kPlain);
  const auto hasStopped = [&](const std::string& column) {
    return !effects().find("AtlasLabel_" + column + "_1")->hasActions();
  };
  stage.seconds(1.7);
  EXPECT_TRUE(hasStopped("4"));
  EXPECT_FALSE(hasStopped("3"));
  stage.seconds(2.6);
  EXPECT_EQ(text("AtlasLabel_1_2") + text("AtlasLabel_2_2") + text("AtlasLabel_3_2") + text("AtlasLabel_4_2"),
            "0037");
}

// Several shows, some still waiting for their turn or their gold, are cut off after a second.
// Unlike the reward for a new cannon level, their gold is not paid by the reset.
TEST_F(RevealsTest, AResetInTheMiddleLeavesNothingBehind) {
  MusicMgr::getInstance().setBackgroundMusicVolume(0.8f);
  room().sit(0);
  table(
      "JinLongYu.csb",
      R"({"size": [400, 300], "children": [{"name": "jinlongyu_ani_4_4", "children": [{"type": "number", "name": "NumCritical"}]}]})");
  effects().reveals.addCriticalJinLongEff(0, 25, 100, 25, 324);
  effects().reveals.addCriticalJinLongEff(0, 25, 200, 25, 324);
  effects().reveals.addLingLong(0, 1, 1, 5000, 400, 323);
  effects().reveals.addJuBaoPen(0, 10, 37, kPlain);
  effects().notices.showSpecialGoldNotice(kPlain, 0, 10, 500);
  // The ice hangs in the room's view and not among the effects, yet the reset has to take it away
  // too.
  room().view().add([] {
    auto ice = std::make_shared<engine::Node>();
    ice->setName("FROZEN_NODE");
    return ice;
  }());
  worldMarks().g_CountSelfClownGoldCnt = 2;
  stage.seconds(1);
  EXPECT_FLOAT_EQ(engine::sound::musicVolume(), 0);
  effects().clearNodeAndUnschdule();
  stage.frames();
  EXPECT_EQ(effects().children().size(), 5u);
  EXPECT_EQ(room().view().child("FROZEN_NODE"), nullptr);
  EXPECT_EQ(worldMarks().g_CountSelfClownGoldCnt, 0);
  EXPECT_FLOAT_EQ(engine::sound::musicVolume(), 0.8f);
  // Long enough for the shows to have ended by themselves, so a callback left over from one would
  // add a child or land its gold here.
  stage.seconds(12);
  EXPECT_EQ(effects().children().size(), 5u);
  EXPECT_EQ(room().landedGold, 0);
}

// The second show starts while the first still runs. It may not replace the first one's sum: 100 +
// 200 = 300.
TEST_F(RevealsTest, TwoShowsAtOnceSettleTheGoldOfBoth) {
  room().sit(0);
  effects().reveals.addCriticalJinLongEff(0, 25, 100, 25, 324);
  stage.seconds(1);
  effects().reveals.addCriticalJinLongEff(0, 25, 200, 25, 324);
  stage.seconds(9);
  EXPECT_EQ(room().landedGold, 300);
}
