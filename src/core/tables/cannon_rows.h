// Rows of the cannon tables. Members have the names of their keys in the files.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/geometry.h"

struct stCannonInfo {  // cannon.conf: a look; the numbers of pictures stand in their file names
  int BASE_RES = 0;
  int GUN_RES = 0;
  int GUN_RES_SCALE = 0;
  int SHOT_OFFSETY = 0;
  std::vector<engine::Vec2> SHOOT_POSITION;
  float BULLET_SCALE = 0;
  int BULLET_RES = 0;
  int BULLET_RES_NUM = 0;
  std::vector<engine::Vec2> BULLTET_IMPACT;  // the bullet's outline
  std::vector<engine::Vec2> FIRE_POSITION;
  int SHOOT_EFFECT = 0;
  int SHOOT_EFFECT_NUM = 0;
  std::vector<engine::Vec2> NET_POSITION;
  int NET_RES = 0;
  int NET_RES_NUM = 0;
  int NET_EFFECT = 0;
  int NET_EFFECT_NUM = 0;
  int NET_RAD = 0;
  int BULLTET_SPEED = 0;
  int cannon_name = 0;
  int GUN_EFFECTS = 0;
  int GUN_EFFECTS_NUM = 0;
  int BABETTE_EFFECTS = 0;
  int BABETTE_EFFECTS_NUM = 0;
  int cannon_offsetY = 0;
  int effects_type = 0;
};

struct UnlockItem {
  int id = 0, count = 0;
  friend bool operator==(UnlockItem, UnlockItem) = default;
};

struct stCannonMuliInfo {  // cannon_multiple.conf: a cannon level
  int GOLD_VALE = 0;       // the multiple: what a shot costs and a fish's value is multiplied by
  int SHOT_SPEED_SCALE = 0;
  int SHOT_UNLOCK_DIAMOND = 0;
  int SHOT_UNLOCK_AWARD_GOLD = 0;
  int OPEN_FUNCTION = 0;
  std::array<UnlockItem, 4> SHOT_UNLOCK_ITEM;  // unused ones are 0, 0
  float bonus_score = 0;
  float chance_success = 0;
  int pearl_need = 0;
  int SHOT_BUILD_DIAMOND = 0;
};

struct stCannonEquip {              // cannon_equip.conf: a cannon skin
  std::array<int, 4> canno_show{};  // its looks, by cannon.conf id; the first is always there
  int speed_change = 0;
  std::string cannon_name;
  int if_show = 0;  // listed among the skins
  std::string cannon_desc;
};
