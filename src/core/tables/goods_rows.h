// Rows of the tables of items, packages, VIP and player levels, and player skills. Members have the names of
// their keys in the files.
#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

struct stPropInfo {  // items.conf
  std::string name;
  int id = 0;
  std::string icon_res;  // picture without its ending
  int sell_value = 0;
  int allow_send = 0;
  int num_send = 0;
  int buyreq_outdoor = 0;
  int num_buy = 0;
  int unit_price = 0;  // diamonds
  int allow_equip = 0;
  std::string item_text;
  int if_show = 0;
  int only_show = 0;
  int decomposable = 0;
  int num_decompose = 0;
  int sendreq_vip = 0;
  int buyreq_vip = 0;
  std::string tips_word;
  int buyreq_indoor = 0;
  int validation_num = 0;
  int if_mall = 0;
};

struct stGiftItem {
  int16_t sPropId = 0;
  int16_t sNum = 0;
};

struct stPackage {  // package.conf
  std::string name;
  std::vector<stGiftItem> item1;
};

struct stVipItem {  // vip.conf
  static constexpr int kTorpedoSkill = 18;

  int money_need = 0;  // cents charged in all
  int cannon_id = 0;   // skin
  int package_type = 0;
  float extra_buygold = 0;
  float extra_pkscore = 0;
  // What each place of the skill bar shows, 0 for nothing. The first is the torpedo bar's button, the other
  // ten come from the file.
  std::array<int, 11> display_skill_id{};
  std::array<int, 22> skill_id{};  // may be used at this level
  float checkin_rate = 0;
  std::vector<std::string> show_text;
};

struct stLevelItem {  // level.conf
  int level = 0;
  int level_exp = 0;  // experience needed for it
};

struct stSkillInfo {  // skill.conf
  int item_need = 0;  // one use takes one of this item
  int unlock_vip = 0;
  std::string skill_name;
  float cool_down = 0;  // seconds
  std::string icon_res;
  float cool_down_up = 0;
  float skill_value = 0;
  float value_up = 0;
};
