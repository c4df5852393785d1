// Rooms and fish.
#include <algorithm>

#include "core/tables/fish_data.h"
#include "core/tables/row_table.h"

namespace {

// A scale between 0 and 1. An absent or blank value gives 1, and so does one outside the range:
// "1.5" and "-0.2" become 1, while "0.4" and a plain "0" stay.
float scaleOr1(const ConfigValue& value) {
  const float scale = value.empty() ? 1 : value.number();
  return scale < 0 || scale > 1 ? 1 : scale;
}

// `points` is a copy of its own, so it can be changed in place and handed back.
std::vector<engine::Vec2> scaled(std::vector<engine::Vec2> points, float factor) {
  for (auto& point : points) point = point * factor;
  return points;
}

// One range for each item: "1,5|6,12" gives 1 to 5 and 6 to 12. Within an item the numbers are
// parted by a comma, and a missing second one is passed on as 0.
std::vector<FrameRange> ranges(const ConfigValue& value) {
  std::vector<FrameRange> result;
  for (const auto& [first, last] : value.pairs()) result.push_back(frameRange(first, last));
  return result;
}

// Builds a fish from its section. Keys that are absent give 0, an empty text or an empty list,
// except where a default is named. The initializers have to stay in the order of the members in
// stFishSingleInfo, or the code does not compile.
stFishSingleInfo readFish(const ConfigRow& row) {
  const float size = row["sice_res"].number();
  // An absent size, a 0 and a text without a number all mean the natural size. A scale of 0 would
  // shrink the hit outline to a single point: with 0.5 the corner "10,20" becomes 5,10, with 0 it
  // would be 0,0.
  const float scale = size == 0 ? 1 : size;
  // Read as integers, so fractions are cut off: "3.7,5" is 3,5. point() would keep them.
  const auto [haloX, haloY] = row["HALO_POS"].pair(',', 0);
  // DEAD_EFFECT_RATE is 1 only when its key is absent; a key with nothing behind it gives 0.
  // DEAD_TRIGGER may hold a number that has no name in the enumeration, which is valid because its
  // underlying type is fixed. ATTACK_FRAME is read twice, once as a single range and once as a
  // list with a range for each skill.
  return {
      .FISH_NAME = row["FISH_NAME"].text(),
      .FISH_RES = row["FISH_RES"].text(),
      .sice_res = scale,
      .HALO_RES = row["HALO_RES"].text(),
      .HALO_POS = {static_cast<float>(haloX), static_cast<float>(haloY)},
      .HALO_FRAME = rangeOf(row["HALO_FRAME"]),
      .AIM_LAYER = row["AIM_LAYER"].integer(),
      .SHOW_LAYER = row["SHOW_LAYER"].integer(),
      .IAMGE_FRAME_NUM = rangeOf(row["IAMGE_FRAME_NUM"]),
      .DEAD_IAMGE_FRAME_NUM = rangeOf(row["DEAD_IAMGE_FRAME_NUM"]),
      .ATTACK_FRAME_RANGE = rangeOf(row["ATTACK_FRAME"]),
      .ONE_FRAME_SHOW_TIME = row["ONE_FRAME_SHOW_TIME"].integer(),
      .LIFE_GOLD_SHOW = row["LIFE_GOLD_SHOW"].integer(),
      .LIFE_GOLD_VALUE = row["LIFE_GOLD_VALUE"].integer(),
      .POINT_INFO = scaled(row["POINT_INFO"].points(), scale),
      .GOLD_RES = row["GOLD_RES"].text(),
      .GOLD_RES_NUM = rangeOf(row["GOLD_RES_NUM"]),
      .GOLD_DROP_NUM = row["GOLD_DROP_NUM"].integer(),
      .NEWLINE_NUM = row["NEWLINE_NUM"].integer(),
      .CIRCLEDR = row["CIRCLEDR"].integer(),
      .DEAD_EFFECT = row["DEAD_EFFECT"].text(),
      .DEAD_EFFECT_NUM = rangeOf(row["DEAD_EFFECT_NUM"]),
      .DEAD_ROTATE = row["DEAD_ROTATE"].integer(),
      .DEAD_SHAKE = row["DEAD_SHAKE"].integer(),
      .DEAD_SOUND = row["DEAD_SOUND"].texts(),
      .SOUND_PLAY_CHANCE = row["SOUND_PLAY_CHANCE"].integer(),
      .GOLD_NOTICE = row["GOLD_NOTICE"].integer(),
      .FISH_LOCK_ANGLE_TYPE = row["FISH_LOCK_ANGLE_TYPE"].integer(),
      .DEAD_TRIGGER = static_cast<DeadTrigger>(row["DEAD_TRIGGER"].integer()),
      .SLOWDOWN_ENABLE = row["SLOWDOWN_ENABLE"].integer(),
      .DEAD_EFFECT_RATE = row["DEAD_EFFECT_RATE"].number(1),
      .ATTACK_FRAME = ranges(row["ATTACK_FRAME"]),
      .ATTACK_KEYFRAME = row["ATTACK_KEYFRAME"].integers(),
      .FISH_SKILL = row["FISH_SKILL"].integers(),
      .shadow_deviation = row["shadow_deviation"].pair(',', 0),
      .shadow_compress = scaleOr1(row["shadow_compress"]),
      .if_buffer = row["if_buffer"].integer(),
      .buff_offset = row["buff_offset"].number(),
      .shield_scal = row["shield_scal"].number(),
      .shield_position = row["shield_position"].point(),
  };
}

// The lists come out as long as they stand in the file. Nothing here fits them to FISH_NUM or to
// each other, so whoever walks two of them side by side has to mind both lengths. Positions lose
// their fractions.
stFishChildrenInfo readChildren(const ConfigRow& row) {
  return {
      .FISH_NUM = row["FISH_NUM"].integer(),
      .FISH_BG_1 = row["FISH_BG_1"].integer(),
      .FISH_BG_2 = row["FISH_BG_2"].integers(),
      .FISH_BG_2_SCALE = row["FISH_BG_2_SCALE"].integers(),
      .FISH_BG_3 = row["FISH_BG_3"].integers(),
      .FISH_BG_3_SCALE = row["FISH_BG_3_SCALE"].integers(),
      .FISH_TYPE = row["FISH_TYPE"].integers(),
      .FISH_SCALE = row["FISH_SCALE"].integers(),
      .FISH_POS = row["FISH_POS"].wholePoints(),
  };
}

// The rooms are parted by commas, unlike most lists in these tables, which use "|". "1,2,3" gives
// three rooms.
stFishDictItem readDictItem(const ConfigRow& row) {
  return {
      .ROOM_ID = row["ROOM_ID"].integers(','),
      .TYPE = row["TYPE"].integer(),
      .FISH_ID = row["FISH_ID"].integer(),
      .SHOW_RATE = row["SHOW_RATE"].integer(),
      .FISH_SIZE = row["FISH_SIZE"].number(),
  };
}

// `skill_action` counts from 1, so the 0 of an absent key stands for no ATTACK_FRAME at all.
stFishSkillInfo readFishSkill(const ConfigRow& row) {
  return {
      .skill_name = row["skill_name"].text(),
      .skill_action = row["skill_action"].integer(),
      .skill_type = row["skill_type"].integer(),
      .casting_effect = row["casting_effect"].text(),
      .casting_effect_num = rangeOf(row["casting_effect_num"]),
      .ballistic_effect = row["ballistic_effect"].text(),
      .ballistic_effect_num = rangeOf(row["ballistic_effect_num"]),
      .strike_effect = row["strike_effect"].text(),
      .strike_effect_num = rangeOf(row["strike_effect_num"]),
      .skill_target = row["skill_target"].integer(),
      .ballistic_speed = row["ballistic_speed"].integer(),
      .hp_change = row["hp_change"].integer(),
      .buff_ID = row["buff_ID"].integer(),
      .casting_sound = row["casting_sound"].text(),
      .strike_sound = row["strike_sound"].text(),
  };
}

// The times are whole numbers: a `buff_time` of "2.5" is 2 seconds.
stSkillBuffInfo readBuff(const ConfigRow& row) {
  return {
      .buff_name = row["buff_name"].text(),
      .buff_time = row["buff_time"].integer(),
      .buff_interval = row["buff_interval"].integer(),
      .buff_damage = row["buff_damage"].integer(),
      .buff_describe = row["buff_describe"].text(),
  };
}

// texts() hands over a list of its own, so each text can be replaced where it stands.
std::vector<std::string> convertedTexts(const ConfigValue& value) {
  auto texts = value.texts();
  std::ranges::transform(texts, texts.begin(), Util::converString);
  return texts;
}

}  // namespace

// Rooms are kept as text and converted at each question, so there is no row type to extend for a
// new key.
void FishData::loadRoomConfInfo() {
  rooms_ = Util::parseConfigFile("room.conf");
}

void FishData::loadRoomFishInfo() {
  // The items are appended below, so without this a second load would show each fish twice.
  fishDict_.clear();
  // The section names serve only for the order, and that is the order of texts: "10" comes before
  // "2".
  for (const auto& [section, row] : Util::parseConfigFile("fishdict.conf"))
    fishDict_.push_back(readDictItem(row));
}

void FishData::loadSingleFishInfo(bool alternate) {
  ConfigFile file;
  // When readSet() refuses, `fish_` keeps the set it has.
  if (readSet(alternate, alternateFish_, alternate ? "fish_ios.conf" : "fish.conf", file))
    loadTable(fish_, file, readFish);
}

void FishData::loadGroupFishInfo() {
  loadTable(fishChildren_, Util::parseConfigFile("fishChildren.conf"), readChildren);
}

void FishData::loadFishSkillConfig() {
  loadTable(fishSkills_, Util::parseConfigFile("skill_fish.conf"), readFishSkill);
}

void FishData::loadSkillBuffConfig() {
  // The loop only adds and overwrites, so an id that has gone from the file would otherwise live
  // on.
  buffs_.clear();
  // Here, unlike elsewhere, the last section of an id counts.
  for (const auto& [section, row] : Util::parseConfigFile("buff.conf"))
    buffs_[integerOf(section)] = readBuff(row);
}

// The section has to be named by the plain number: room 1 is not found under "01". Don't keep the
// reference across loadRoomConfInfo(), which replaces all rooms.
const ConfigRow& FishData::room(int roomId) const {
  return rooms_[std::to_string(roomId)];
}

// Handed out as it stands in the file, while the music and picture names below go through
// converString().
std::string FishData::getRoomName(int roomId) const {
  return room(roomId)["NAME"].text();
}
int FishData::getRoomTimeLineId(int roomId) const {
  return room(roomId)["TIMELINE_ID"].integer();
}
int FishData::getRoomFishRefresh(int roomId) const {
  return room(roomId)["Fish_refresh"].integer();
}
int FishData::getRoomGunCanSwitch(int roomId) const {
  return room(roomId)["GUN_LEVEL_SWITCH_DISABLE"].integer();
}
// An unknown room or an absent key gives 0, which is also what a room without a minimum gives. The
// other numbers of a room behave alike.
int FishData::getRoomReqGunLevelMin(int roomId) const {
  return room(roomId)["REQ_GUN_LEVEL_MIN"].integer();
}
int FishData::getRoomReqGoldMin(int roomId) const {
  return room(roomId)["REQ_GOLD_MIN"].integer();
}
int FishData::getRoomFishDictId(int roomId) const {
  return room(roomId)["Fish_description"].integer();
}

// "a|b" gives two names; an unknown room gives an empty list.
std::vector<std::string> FishData::getRoomBgm(int roomId) const {
  return convertedTexts(room(roomId)["BACKGROUND_MUSIC"]);
}

std::vector<std::string> FishData::getRoomBg(int roomId) const {
  return convertedTexts(room(roomId)["SCENE_IMAGES"]);
}

// `out` is overwritten in any case. For an unknown id even `sice_res` is 0, which no loaded fish
// gets from an absent size, so ask getIsFish() first where the difference matters.
void FishData::parseFishSingleInfo(stFishSingleInfo& out, int fishId) const {
  out = rowOf(fish_, fishId);
}

bool FishData::getIsFishChildren(int fishId) const {
  return fishChildren_.contains(fishId);
}

void FishData::parseFishChildrenInfo(stFishChildrenInfo& out, int fishId) const {
  out = rowOf(fishChildren_, fishId);
}

std::vector<stFishDictItem> FishData::getRoomFish(int roomId) const {
  std::vector<stFishDictItem> found;
  // Inserts the item as often as the room stands in its list: for room 1, "2,3" adds nothing,
  // "1,2" adds it once and "1,1" twice. The order of `fishDict_` is kept.
  for (const auto& item : fishDict_)
    found.insert(found.end(), std::ranges::count(item.ROOM_ID, roomId), item);
  return found;
}

bool FishData::getFishSkillInfo(int skillId, stFishSkillInfo& out) const {
  return copyRow(fishSkills_, skillId, out);
}

bool FishData::getSkillBuffInfo(int buffId, stSkillBuffInfo& out) const {
  return copyRow(buffs_, buffId, out);
}
