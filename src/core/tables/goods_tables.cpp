// Cannons, items, levels and skills.
#include <algorithm>

#include "core/goods.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "core/tables/row_table.h"
#include "core/tokens.h"

namespace {

// Builds a cannon from its section; the initializers follow the order of the members in
// stCannonInfo, as the language demands.
stCannonInfo readCannon(const ConfigRow& row) {
  const auto effect = [&](const char* key, const char* ofEffect) {
    // The number of an effect counts only when the key of the effect itself is in the row;
    // otherwise it is 0, whatever the file says. A key with nothing behind it still counts as
    // there.
    return row.has(ofEffect) ? row[key].integer() : 0;
  };
  // GUN_RES_SCALE is a whole number of at least 1: an absent key, "0" and "0.5" all give 1, and
  // "2.5" gives 2. BULLET_SCALE may be a fraction and is 1 only when its key is absent. A cannon
  // without a FIRE_POSITION fires from its SHOOT_POSITION; a key that is there but blank does not
  // fall back and gives an empty list.
  return {
      .BASE_RES = row["BASE_RES"].integer(),
      .GUN_RES = row["GUN_RES"].integer(),
      .GUN_RES_SCALE = std::max(row["GUN_RES_SCALE"].integer(), 1),
      .SHOT_OFFSETY = row["SHOT_OFFSETY"].integer(),
      .SHOOT_POSITION = row["SHOOT_POSITION"].wholePoints(),
      .BULLET_SCALE = row["BULLET_SCALE"].number(1),
      .BULLET_RES = row["BULLET_RES"].integer(),
      .BULLET_RES_NUM = row["BULLET_RES_NUM"].integer(),
      .BULLTET_IMPACT = row["BULLTET_IMPACT"].wholePoints(),
      .FIRE_POSITION = row[row.has("FIRE_POSITION") ? "FIRE_POSITION" : "SHOOT_POSITION"].wholePoints(),
      .SHOOT_EFFECT = row["SHOOT_EFFECT"].integer(),
      .SHOOT_EFFECT_NUM = row["SHOOT_EFFECT_NUM"].integer(),
      .NET_POSITION = row["NET_POSITION"].wholePoints(),
      .NET_RES = row["NET_RES"].integer(),
      .NET_RES_NUM = row["NET_RES_NUM"].integer(),
      .NET_EFFECT = row["NET_EFFECT"].integer(),
      .NET_EFFECT_NUM = row["NET_EFFECT_NUM"].integer(),
      .NET_RAD = row["NET_RAD"].integer(),
      .BULLTET_SPEED = row["BULLTET_SPEED"].integer(),
      .cannon_name = row["cannon_name"].integer(),
      .GUN_EFFECTS = row["GUN_EFFECTS"].integer(),
      .GUN_EFFECTS_NUM = effect("GUN_EFFECTS_NUM", "GUN_EFFECTS"),
      .BABETTE_EFFECTS = row["BABETTE_EFFECTS"].integer(),
      .BABETTE_EFFECTS_NUM = effect("BABETTE_EFFECTS_NUM", "BABETTE_EFFECTS"),
      .cannon_offsetY = row["cannon_offsetY"].integer(),
      .effects_type = row["effects_type"].integer(),
  };
}

// Builds a cannon level. SHOT_UNLOCK_ITEM starts out empty and is filled afterwards, since the
// file may name fewer or more items than it has places.
stCannonMuliInfo readCannonLevel(const ConfigRow& row) {
  stCannonMuliInfo level{
      .GOLD_VALE = row["GOLD_VALE"].integer(),
      .SHOT_SPEED_SCALE = row["SHOT_SPEED_SCALE"].integer(),
      .SHOT_UNLOCK_DIAMOND = row["SHOT_UNLOCK_DIAMOND"].integer(),
      .SHOT_UNLOCK_AWARD_GOLD = row["SHOT_UNLOCK_AWARD_GOLD"].integer(),
      .OPEN_FUNCTION = row["OPEN_FUNCTION"].integer(),
      .SHOT_UNLOCK_ITEM = {},
      .bonus_score = row["bonus_score"].number(),
      .chance_success = row["chance_success"].number(),
      .pearl_need = row["pearl_need"].integer(),
      .SHOT_BUILD_DIAMOND = row["SHOT_BUILD_DIAMOND"].integer(),
  };
  // `count` is the next free place. "5,10|6,20" puts item 5 with 10 into the first and item 6 with
  // 20 into the second; pairs beyond the last place are passed over.
  size_t count = 0;
  for (const auto& [id, number] : row["SHOT_UNLOCK_ITEM"].pairs())
    if (count < level.SHOT_UNLOCK_ITEM.size()) level.SHOT_UNLOCK_ITEM[count++] = {id, number};
  return level;
}

// What does not fit is dropped; what is not given keeps its value.
template <size_t Size>
void fill(std::array<int, Size>& out, size_t from, const std::vector<int>& values) {
  // `from` must not exceed Size: the difference is unsigned and would wrap to a huge number. With
  // 11 places, `from` 1 and 12 values, the minimum is 10, so the last two are dropped.
  std::copy_n(values.begin(), std::min(values.size(), Size - from), out.begin() + from);
}

stCannonEquip readCannonSkin(const ConfigRow& row) {
  stCannonEquip skin{
      .canno_show = {1, 1, 1, 1},
      .speed_change = row["speed_change"].integer(),
      .cannon_name = row["cannon_name"].text(),
      .if_show = row["if_show"].integer(),
      .cannon_desc = row["cannon_desc"].text(),
  };
  // The four ones above hold for what the file leaves out: "0|1" changes the first two entries and
  // the others stay 1.
  fill(skin.canno_show, 0, row["canno_show"].integers());
  return skin;
}

// A row doesn't know the name of its section, so `id` is left at 0 here and loadPropInfo() sets
// it.
stPropInfo readProp(const ConfigRow& row) {
  return {
      .name = row["name"].text(),
      .id = 0,
      .icon_res = row["icon_res"].text(),
      .sell_value = row["sell_value"].integer(),
      .allow_send = row["allow_send"].integer(),
      .num_send = row["num_send"].integer(),
      .buyreq_outdoor = row["buyreq_outdoor"].integer(),
      .num_buy = row["num_buy"].integer(),
      .unit_price = row["unit_price"].integer(),
      .allow_equip = row["allow_equip"].integer(),
      .item_text = row["item_text"].text(),
      .if_show = row["if_show"].integer(),
      .only_show = row["only_show"].integer(),
      .decomposable = row["decomposable"].integer(),
      .num_decompose = row["num_decompose"].integer(),
      .sendreq_vip = row["sendreq_vip"].integer(),
      .buyreq_vip = row["buyreq_vip"].integer(),
      .tips_word = row["tips_word"].text(),
      .buyreq_indoor = row["buyreq_indoor"].integer(),
      .validation_num = row["validation_num"].integer(),
      .if_mall = row["if_mall"].integer(),
  };
}

// "(5,100)|(6,20)": an item and how many.
stPackage readPackage(const ConfigRow& row) {
  stPackage package{.name = row["name"].text(), .item1 = {}};
  // texts() cuts at "|", so each `gift` is one pair in its brackets, and a copy that no longer
  // depends on `row`.
  for (const auto& gift : row["item1"].texts()) {
    // For "(5,100)" the view starts behind the bracket, and cutting "5,100)" at "," and ")" leaves
    // "5" and "100". Without a bracket find() gives npos, and adding 1 wraps it to 0, so "5,100"
    // is read from its start with the same result.
    const auto numbers = tokens(std::string_view(gift).substr(gift.find('(') + 1), ",)");
    const auto number = [&](size_t i) {
      // A missing number is 0: "(5)" is item 5 with a count of 0.
      return static_cast<int16_t>(i < numbers.size() ? integerOf(numbers[i]) : 0);
    };
    package.item1.push_back({.sPropId = number(0), .sNum = number(1)});
  }
  return package;
}

// Builds a VIP level. Both skill lists are parted by commas here, while `show_text` uses "|".
stVipItem readVip(const ConfigRow& row) {
  stVipItem vip{
      .money_need = row["money_need"].integer(),
      .cannon_id = row["cannon_id"].integer(),
      .package_type = row["package_type"].integer(),
      .extra_buygold = row["extra_buygold"].number(),
      .extra_pkscore = row["extra_pkscore"].number(),
      .display_skill_id = {stVipItem::kTorpedoSkill},
      .skill_id = {},
      .checkin_rate = row["checkin_rate"].number(),
      .show_text = row["show_text"].texts(),
  };
  // Starts at place 1, as the torpedo skill set above holds place 0. "3,0,5" gives 18, 3, 0, 5 and
  // then zeros; after ten numbers the rest is dropped.
  fill(vip.display_skill_id, 1, row["display_skill_id"].integers(','));
  // At most 22 skills are taken; unused places stay 0.
  fill(vip.skill_id, 0, row["skill_id"].integers(','));
  std::ranges::transform(vip.show_text, vip.show_text.begin(), Util::converString);
  return vip;
}

// `level` comes from a key of the row, while the table is looked up by id. The file has to keep
// the two in step.
stLevelItem readLevel(const ConfigRow& row) {
  return {.level = row["level"].integer(), .level_exp = row["level_exp"].integer()};
}

// Cooling times and values may have fractions; `item_need` and `unlock_vip` are 0 when their keys
// are absent.
stSkillInfo readSkill(const ConfigRow& row) {
  return {
      .item_need = row["item_need"].integer(),
      .unlock_vip = row["unlock_vip"].integer(),
      .skill_name = row["skill_name"].text(),
      .cool_down = row["cool_down"].number(),
      .icon_res = row["icon_res"].text(),
      .cool_down_up = row["cool_down_up"].number(),
      .skill_value = row["skill_value"].number(),
      .value_up = row["value_up"].number(),
  };
}

}  // namespace

void FishData::loadCannonInfo() {
  loadTable(cannons_, Util::parseConfigFile("cannon.conf"), readCannon);
}

void FishData::loadCannonMuliInfo() {
  loadTable(cannonLevels_, Util::parseConfigFile("cannon_multiple.conf"), readCannonLevel);
}

void FishData::loadCannonEquipInfo() {
  loadTable(cannonEquips_, Util::parseConfigFile("cannon_equip.conf"), readCannonSkin);
}

void FishData::loadPropInfo(bool alternate) {
  ConfigFile file;
  // When the set is refused, the items and their ids stay as they are.
  if (!readSet(alternate, alternateProps_, alternate ? "items_ios.conf" : "items.conf", file)) return;
  loadTable(props_, file, readProp);
  // Has to follow loadTable(), which takes the rows from readProp() with an id of 0.
  for (auto& [id, prop] : props_) prop.id = id;
}

void FishData::loadPackage() {
  loadTable(packages_, Util::parseConfigFile("package.conf"), readPackage);
}
void FishData::loadVipInfo() {
  loadTable(vips_, Util::parseConfigFile("vip.conf"), readVip);
}
void FishData::loadLevelInfo() {
  loadTable(levels_, Util::parseConfigFile("level.conf"), readLevel);
}
void FishData::loadSkillInfo() {
  loadTable(skills_, Util::parseConfigFile("skill.conf"), readSkill);
}

stCannonInfo FishData::getCannonInfo(int cannonId) const {
  return rowOf(cannons_, cannonId);
}
stCannonMuliInfo FishData::getCannonMuliInfo(int level) const {
  return rowOf(cannonLevels_, level);
}
// Two things end the climb: the top multiple, even if more rows follow, and a next level without a
// row, whose GOLD_VALE is 0. A level of 9000 followed by one of 10000 has a next; the one of 10000
// has none.
bool FishData::hasNextCannonLevel(int level) const {
  constexpr int kTopMultiple = 10000;
  return getCannonMuliInfo(level).GOLD_VALE != kTopMultiple && getCannonMuliInfo(level + 1).GOLD_VALE > 0;
}
stCannonEquip FishData::getCannonEquipInfo(int skinId) const {
  return rowOf(cannonEquips_, skinId);
}
stPropInfo FishData::getPropInfo(int itemId) const {
  return rowOf(props_, itemId);
}
stSkillInfo FishData::getSkillInfo(int skillId) const {
  return rowOf(skills_, skillId);
}

// isGoods() decides first, so an id that it rejects has no name even if the table has a row for
// it.
std::string FishData::getPropName(int itemId) const {
  return isGoods(itemId) ? getPropInfo(itemId).name : "";
}

std::string FishData::getPropPngName(int itemId) const {
  const std::string icon = isGoods(itemId) ? getPropInfo(itemId).icon_res : "";
  // The emptiness is tested before ".png" is added, as the joined name would never be empty. The
  // table gives names without the ending.
  return icon.empty() ? "default.png" : ResourceMgr::getInstance().getTexSprName(icon + ".png");
}

// Without such a package the result is false and `out` is untouched, so it may still hold what an
// earlier call put there.
bool FishData::getPackage(int packageId, stPackage& out) const {
  return copyRow(packages_, packageId, out);
}
bool FishData::getVipInfo(int level, stVipItem& out) const {
  return copyRow(vips_, level, out);
}

// The number of rows serves as the highest level, which holds as long as the ids run from 1
// without a gap. With 50 rows, level 60 gives row 50. In an empty table the minimum is 0 at most,
// and the result is an empty row.
stLevelItem FishData::getLevelInfo(int level) const {
  return rowOf(levels_, std::min(level, getMaxLevel()));
}
