// A room in which the player owns some uses of every skill; what skills do after their buttons were touched.
#pragma once

#include "tests/fishing/rooms/room_test.h"

class SkillsTest : public RoomTest {
 protected:
  // The section [5] of fish.conf below. It differs from [1] by its DEAD_TRIGGER, and the torpedoes
  // pass over fish without one.
  static constexpr int kTorpedoFish = 5;

  SkillsTest() {
    table("vip.conf",
          "[0]\nmoney_need = 0\ndisplay_skill_id = 1,2,6,3,14,15,16,17,8,10\n"
          "skill_id = 1,2,3,6,8,9,10,14,15,16,17\n");
    table("fish.conf",
          "[1]\nFISH_RES = fish01\nIAMGE_FRAME_NUM = 0-3\nPOINT_INFO = 20,20|20,-20|-20,-20|-20,20\n"
          "HALO_RES = -1\n[5]\nFISH_RES = fish01\nIAMGE_FRAME_NUM = 0-3\nPOINT_INFO = "
          "20,20|20,-20|-20,-20|-20,20\n"
          "HALO_RES = -1\nDEAD_TRIGGER = 5\n");
    loadTables();
    // item() reads the loaded tables, so this has to follow loadTables().
    for (int id = skills::kFirst; id <= skills::kLast; ++id) user().setPropNum(item(id), 3);
    go(1);
  }

  static int item(int skill) { return FishData::getInstance().getSkillInfo(skill).item_need; }
  int owned(int skill) { return static_cast<int>(user().getPropNum(item(skill))); }
  // Looks for the button by its tag, as its place depends on vip.conf and on whether the bar is
  // open. The skill must have a button at that moment.
  void touch(int skill) {
    std::string name;
    for (int place = 0; place < 11; ++place) {
      const std::string each = "Image_skill_pos_" + std::to_string(place);
      if (auto* button = room().find<engine::Widget>(each); button && button->tag() == skill) name = each;
    }
    stage.tap(name);
  }
  // The server lets a player use a skill.
  void grant(int skill, int seat = 0, int seconds = 10) {
    mtDeskSIFishSkill used{};
    used.ucSeatId = static_cast<std::uint8_t>(seat);
    used.usSkillId = static_cast<std::uint16_t>(skill);
    used.usLastTime = static_cast<std::uint16_t>(seconds);
    push(used);
  }
  void lock(int skill, std::uint32_t fish, int seat = 0) {
    push(mtDeskSIFishLock{{}, static_cast<std::uint8_t>(seat), static_cast<std::uint16_t>(skill), fish, 200});
  }
  // An answer to the player himself, so it has no seat. A fish of 0 means that none is named.
  void refuseLock(int skill, int result, std::uint32_t fish = 0) {
    mtDeskCRFishLock refused{};
    refused.usSkillId = static_cast<std::uint16_t>(skill);
    refused.sResult = static_cast<std::int16_t>(result);
    refused.uiFishID = fish;
    reply(refused);
  }
  // The server's seat is turned into the place on the screen first; the two need not be the same.
  PaoTai& cannon(int seat = 0) { return *room().getPaoByUserSeat(room().seats().onScreen(seat)); }
};
