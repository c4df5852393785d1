// Rows of the fish tables. Members have the names of their keys in the files.
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/geometry.h"

// First and last picture of an animation: "3-12" in the files, −1 for a missing number.
struct FrameRange {
  int first = 0, last = 0;
  friend bool operator==(FrameRange, FrameRange) = default;
};

// What a fish does when it dies, besides paying. Numbers without a name do nothing.
enum class DeadTrigger : int {
  none = 0,
  lightning = 1,      // strikes the fish that die with it
  wholeGroup = 2,     // draws in the fish that die with it; none of them has a notice of its own
  blast = 3,          // tears along what swims near it
  afterimages = 4,    // nothing; alive it leaves fading images behind
  torpedoTarget = 5,  // nothing; alive it is the only kind that torpedoes aim at
  boss = 6,           // ends the music that came with it
  quietBoss = 7,      // nothing; it comes like a boss, but without music
  greatBoss = 9,      // as `boss`
  tideBoss = 12,      // as `boss`
  treasureBowl = 17,  // a bowl rolls up how many times the shot it pays
  swift = 18,         // the cannon may fire rapidly for a while; alive it can't be slowed
};
// The fish that die with it are paid with it, and it dies last.
constexpr bool takesOthersAlong(DeadTrigger death) {
  return death == DeadTrigger::lightning || death == DeadTrigger::wholeGroup || death == DeadTrigger::blast;
}

struct stFishSingleInfo {  // fish.conf
  std::string FISH_NAME;
  std::string FISH_RES;  // its animation
  float sice_res = 0;    // scale
  std::string HALO_RES;  // "-1": none; else the fish is a boss
  engine::Vec2 HALO_POS;
  FrameRange HALO_FRAME;
  int AIM_LAYER = 0;
  int SHOW_LAYER = 0;
  FrameRange IAMGE_FRAME_NUM;
  FrameRange DEAD_IAMGE_FRAME_NUM;
  FrameRange ATTACK_FRAME_RANGE;  // the key of ATTACK_FRAME, read as one range
  int ONE_FRAME_SHOW_TIME = 0;
  int LIFE_GOLD_SHOW = 0;
  int LIFE_GOLD_VALUE = 0;               // what it pays, as a multiple of the shot
  std::vector<engine::Vec2> POINT_INFO;  // hit outline, already scaled
  int GOLD_DROP_KIND = 0;                // in no file
  std::string GOLD_RES;
  FrameRange GOLD_RES_NUM;
  int GOLD_DROP_NUM = 0;
  int NEWLINE_NUM = 0;
  int CIRCLEDR = 0;
  std::string DEAD_EFFECT;
  FrameRange DEAD_EFFECT_NUM;
  int DEAD_ROTATE = 0;
  int DEAD_SHAKE = 0;
  std::vector<std::string> DEAD_SOUND;
  int SOUND_PLAY_CHANCE = 0;  // in a hundred
  int GOLD_NOTICE = 0;
  int FISH_LOCK_ANGLE_TYPE = 0;
  DeadTrigger DEAD_TRIGGER = DeadTrigger::none;
  int SLOWDOWN_ENABLE = 0;
  float DEAD_EFFECT_RATE = 0;
  std::vector<FrameRange> ATTACK_FRAME;  // one for each skill
  std::vector<int> ATTACK_KEYFRAME;
  std::vector<int> FISH_SKILL;
  std::pair<int, int> shadow_deviation;
  float shadow_compress = 0;
  int if_buffer = 0;
  float buff_offset = 0;
  float shield_scal = 0;
  engine::Vec2 shield_position;
};

struct stFishChildrenInfo {  // fishChildren.conf: a fish made of several
  int FISH_NUM = 0;
  int FISH_BG_1 = 0;
  std::vector<int> FISH_BG_2;
  std::vector<int> FISH_BG_2_SCALE;  // scales in percent
  std::vector<int> FISH_BG_3;
  std::vector<int> FISH_BG_3_SCALE;
  std::vector<int> FISH_TYPE;  // the members' fish ids
  std::vector<int> FISH_SCALE;
  std::vector<engine::Vec2> FISH_POS;
};

struct stFishDictItem {  // fishdict.conf: a fish in the players' dictionary
  std::vector<int> ROOM_ID;
  int TYPE = 0;
  int FISH_ID = 0;
  int SHOW_RATE = 0;
  float FISH_SIZE = 0;
};

struct stFishSkillInfo {  // skill_fish.conf
  std::string skill_name;
  int skill_action = 0;  // which ATTACK_FRAME of the fish, from 1
  int skill_type = 0;
  std::string casting_effect;
  FrameRange casting_effect_num;
  std::string ballistic_effect;
  FrameRange ballistic_effect_num;
  std::string strike_effect;
  FrameRange strike_effect_num;
  int skill_target = 0;
  int ballistic_speed = 0;  // points a second
  int hp_change = 0;
  int buff_ID = 0;
  std::string casting_sound;
  std::string strike_sound;
};

struct stSkillBuffInfo {  // buff.conf
  std::string buff_name;
  int buff_time = 0;  // seconds
  int buff_interval = 0;
  int buff_damage = 0;
  std::string buff_describe;
};
