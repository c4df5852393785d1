/*
 * Keeps who sits at each seat and brings that to the screen. Login and pushes fill players_ and,
 * for the local player, UserData too, from which his gold and diamonds are then read. refresh()
 * goes through the seats: the seated get a cannon and fresh counters, the others are cleared away
 * once. cannons_, players_ and isSeenOff_ go by server seat, waits_ and the panels by screen seat,
 * with map_ translating between them; sitDown() therefore changes the map and empties the desk
 * together.
 */
#include "fishing/rooms/seats.h"

#include <algorithm>
#include <limits>

#include "core/player/user_data.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "fishing/world/skill_ids.h"
#include "ui/kit/effects.h"

namespace {

constexpr int kGuildRoom = 26, kGuildNest = 27;
constexpr int kBiggest = std::numeric_limits<std::int32_t>::max();

// Seat numbers come from messages and callers, so they pass this check before they index an array.
bool isSeat(int seat) {
  return 0 <= seat && seat < kSeats;
}

// What another player owns after he has won or paid.
void earn(std::int32_t& owned, std::int64_t amount) {
  // The sum is made in 64 bits and then cut to what the 32-bit field can hold: 2,147,483,000 +
  // 1,000 becomes 2,147,483,647, and 50 - 80 becomes 0.
  owned = static_cast<std::int32_t>(std::clamp<std::int64_t>(owned + amount, 0, kBiggest));
}

// Leaves the gold out, because setDeskUserInfo() must at times keep the local amount while taking
// the rest.
void keepInUserData(const mtUserInfo& info) {
  UserData& user = UserData::getInstance();
  user.setPropNum(kDiamond, std::max(info.iUserDiamond, 0));
  user.level = info.usUserLevel;
  user.headIcon = info.usUserIconId;
  user.setGunList(info.ucNumGun, info.stGun);
  user.startScheduleUpdateGunLastTime();
}

void keepGoldInUserData(const mtUserInfo& info) {
  UserData::getInstance().setPropNum(kGold, std::max(info.iUserGold, 0));
}

}  // namespace

Seats::Seats(RoomFrame& frame, Purse& gold, Purse& diamonds)
    : RoomPart(frame), gold_(gold), diamonds_(diamonds) {
  view().onPush<mtDeskSIUserInfo>([this](const auto& user) { dealDeskSIUserInfo(user); });
  view().onPush<mtDeskSIUserLevelup>([this](const auto& levelup) { dealDeskSIUserLevelup(levelup); });
}

// Coming and going.

void Seats::reset() {
  sitDown(SeatMap());
  dragonNestDesk_ = 0;
  panels_.forget();
  // A copy of the counts as they are now; later changes in UserData reach it only through
  // setPropNumInRm().
  for (int id = 1; id <= kLastGoods; ++id) setPropNumInRm(id, UserData::getInstance().getPropNum(id));
}

// At an empty desk.
void Seats::sitDown(const SeatMap& map) {
  // The view holds the cannons too, so clearing the arrays alone would leave them on screen.
  for (const auto& cannon : cannons_)
    if (cannon) cannon->removeSelf();
  for (const auto& wait : waits_)
    if (wait) wait->removeSelf();
  cannons_ = {};
  waits_ = {};
  isSeenOff_ = {};
  players_ = {};
  map_ = map;
}

void Seats::build(engine::Node& layout) {
  panels_.build(layout);
}

void Seats::loginRoomSetData(const mtPtclLoginRoom_resp& login) {
  if (!isSeat(login.ucSeatId)) return;
  // Comes before the player is written below, since it empties players_. At an unchanged seat the
  // cannons and the other players stay.
  if (own() != login.ucSeatId) sitDown(SeatMap(login.ucSeatId));  // after a long gap it may be another seat
  FishMgr::getInstance().setRoomId(login.sRoomId);
  dragonNestDesk_ = login.ucRoomArgE;
  UserData& user = UserData::getInstance();
  keepGoldInUserData(login.kUserInfo);
  keepInUserData(login.kUserInfo);
  user.roomGunLevel = login.ucRoomArgD;
  Player& me = players_[login.ucSeatId];
  me.isSeated = true;
  me.info = login.kUserInfo;
  // Taken from UserData, unlike for players announced by a push, whose message brings the level.
  me.vipLevel = user.vipLevel();
}

// Needs loginRoomSetData() before it, which sets both the seat and the head icon read here.
void Seats::loginRoomSelfPos() {
  panels_.chooseOwn(map_.onScreen(own()), UserData::getInstance().headIcon);
}

void Seats::dealDeskSIUserInfo(const mtDeskSIUserInfo& user) {
  if (!isSeat(user.ucSeatId)) return;
  // A user id of 0 means that the seat has become empty.
  if (user.kUserInfo.iUserId != 0) {
    setDeskUserInfo(user);
    frame_.tell(&RoomPart::seated, user);
  } else {
    // Cleared first, so that parts told of the departure already find the seat empty.
    players_[user.ucSeatId].isSeated = false;
    userLeaveRoom(user.ucSeatId);
  }
}

void Seats::setDeskUserInfo(const mtDeskSIUserInfo& user) {
  Player& player = players_[user.ucSeatId];
  player.info = user.kUserInfo;
  player.vipLevel = user.ucVipLevel;
  player.highestGunLevel = user.ucGunLevelBig;
  if (isOwn(user.ucSeatId)) {
    // While this mark is set, the server's amount does not replace the local gold; all else is
    // still taken over.
    if (!worldMarks().g_PaoIsLevelUpGivenGold) keepGoldInUserData(user.kUserInfo);
    keepInUserData(user.kUserInfo);
    room().clearUserInfoArray();
  }
  player.isSeated = true;
  view().updateUserInfo();
}

void Seats::dealDeskSIUserLevelup(const mtDeskSIUserLevelup& levelup) {
  if (!isSeat(levelup.ucSeatId)) return;
  players_[levelup.ucSeatId].info.usUserLevel = levelup.usUserLevel;
  if (isOwn(levelup.ucSeatId)) UserData::getInstance().level = levelup.usUserLevel;
}

// Also works for a seat that never had a cannon: the panels are hidden and the waiting sign put up
// all the same. The caller clears isSeated.
void Seats::userLeaveRoom(int seat) {
  const UserSeat place = map_.onScreen(seat);
  if (PaoTai* const gone = cannon(seat)) {
    // The fish is known only through the cannon's buffs, so its light has to go before the cannon
    // does.
    if (const FishPtr silencing = gone->buffs.getSilentFishObject()) silencing->removeLightEffect(seat);
    gone->removeSelf();
    cannons_[seat] = nullptr;
  }
  panels_.setShown(place, false);
  panels_.hidePop(place);
  if (FishLayer* const fish = FishMgr::getInstance().fishLayer()) fish->removeBulletsBySeat(seat);
  setSeatWait(place);
  // Keeps refresh() from clearing the same empty seat again at each call.
  isSeenOff_[seat] = true;
  frame_.tell(&RoomPart::playerLeft, seat);
}

void Seats::setSeatWait(UserSeat place) {
  if (place == kNoSeat || !frame_.kind.marksEmptySeats) return;
  constexpr float kFromEdge = 40;
  // Made at the first need and afterwards only shown or hidden. It lies 40 from the anchor towards
  // the middle: upwards at the bottom seats, downwards at the top ones.
  if (!waits_[place])
    waits_[place] = effects::addPicture(
        view(), seatAnchor(place) + engine::Vec2{0, isTop(place) ? -kFromEdge : kFromEdge},
        "wait_player.png");
  waits_[place]->setVisible(true);
}

// The local player keeps his cannon, without what it was doing.
void Seats::clearPaoTai() {
  for (int seat = 0; seat < kSeats; ++seat) {
    PaoTai* const cannon = this->cannon(seat);
    if (cannon) cannon->modes.removeLockDots();
    if (!isOwn(seat)) {
      players_[seat].isSeated = false;
      userLeaveRoom(seat);
    } else if (cannon) {
      cannon->clear();
      cannon->modes.removePaoLocking();
      cannon->modes.removePaoRaging();
      cannon->modes.removePaoTorpedo();
    }
  }
}

// Cannons.

PaoTai* Seats::cannon(int seat) const {
  return isSeat(seat) ? cannons_[seat].get() : nullptr;
}

PaoTai* Seats::getPaoByUserSeat(UserSeat seat) const {
  // Without a seat of the local player there is nothing to translate a screen seat by.
  return seat == kNoSeat || own() < 0 ? nullptr : cannon(map_.onServer(seat));
}

bool Seats::userEnterRoom(int seat) {
  const UserSeat place = map_.onScreen(seat);
  const mtUserInfo& info = players_[seat].info;
  // The local player starts with the level that the login gave for this room, others with the one
  // in their record.
  const int level = isOwn(seat) ? UserData::getInstance().roomGunLevel : info.ucGunLevel;
  const auto cannon = PaoTai::create(place, level, info.ucGunId, isOwn(seat));
  if (!cannon) return false;
  // The middle of the lower edge is the pivot, so a cannon turned by 180 degrees at the top still
  // stands on its anchor.
  cannon->setAnchor(0.5f, 0);
  cannon->setPosition(seatAnchor(place));
  cannon->setRotation(isTop(place) ? 180 : 0);
  cannons_[seat] = cannon;  // it asks the room for itself as it enters
  view().add(cannon);
  return true;
}

// Expects a seat that has a place on screen, which refresh() checks beforehand. False means that
// no cannon could be made; the slot stays empty and the next refresh tries again.
bool Seats::updatePaoTaiInfo(int seat) {
  if (!cannons_[seat] && !userEnterRoom(seat)) return false;
  if (const auto& wait = waits_[map_.onScreen(seat)]) wait->setVisible(false);
  const mtUserInfo& info = players_[seat].info;
  if (isOwn(seat)) {
    // For the local player only the highest level and the skin are set; the level in his record is
    // not applied, whereas others get theirs.
    cannons_[seat]->levels.setMaxLevel(UserData::getInstance().gunLevel);
    cannons_[seat]->look.updateCannonType(info.ucGunId);
  } else {
    cannons_[seat]->look.updateCannonDisplay(info.ucGunLevel, info.ucGunId);
  }
  return true;
}

// Changes the record alone; another player's cannon follows at the next updatePaoTaiInfo().
void Seats::setGun(int seat, int level, int skinId) {
  if (!isSeat(seat)) return;
  players_[seat].info.ucGunLevel = static_cast<std::uint8_t>(level);
  players_[seat].info.ucGunId = static_cast<std::uint8_t>(skinId);
}

void Seats::setHighestGunLevel(int seat, int level) {
  if (isSeat(seat)) players_[seat].highestGunLevel = level;
}

engine::Vec2 Seats::getPaoPosBySeatID(int seat) const {
  const PaoTai* const cannon = this->cannon(seat);
  // Without a cannon this is the spot where userEnterRoom() would place one.
  return cannon ? cannon->position() : seatAnchor(map_.onScreen(seat));
}

engine::Vec2 Seats::getGoldPosBySeatID(int seat) const {
  return panels_.goldPlace(map_.onScreen(seat));
}

// What they own.

const Seats::Player& Seats::player(int seat) const {
  // Static, because a reference to it is returned for a seat number out of range.
  static const Player nobody;
  return isSeat(seat) ? players_[seat] : nobody;
}

std::int64_t Seats::gold(int seat) const {
  // earnGold() leaves the local player's record alone, so his amount there may be outdated.
  return isOwn(seat) ? UserData::getInstance().getPropNum(kGold) : player(seat).info.iUserGold;
}

void Seats::earnGold(int seat, std::int64_t amount) {
  if (isOwn(seat))
    UserData::getInstance().earnProp(kGold, amount);
  else if (isSeat(seat))
    earn(players_[seat].info.iUserGold, amount);
}

void Seats::earnDiamonds(int seat, std::int64_t amount) {
  if (isOwn(seat))
    UserData::getInstance().earnProp(kDiamond, amount);
  else if (isSeat(seat))
    earn(players_[seat].info.iUserDiamond, amount);
}

std::uint32_t Seats::getShowGoldNum() {
  return gold_.shown(UserData::getInstance().getPropNum(kGold));
}

std::uint32_t Seats::getShowDiamond() {
  return diamonds_.shown(UserData::getInstance().getPropNum(kDiamond));
}

void Seats::refresh() {
  for (int seat = 0; seat < kSeats; ++seat) {
    const UserSeat place = map_.onScreen(seat);
    if (place == kNoSeat) continue;
    if (players_[seat].isSeated) {
      // Counters are filled only once the cannon exists.
      if (updatePaoTaiInfo(seat)) updateRoomNorInfo(seat);
    } else if (!isSeenOff_[seat]) {
      userLeaveRoom(seat);
    }
  }
}

void Seats::updateRoomNorInfo(int seat) {
  const UserSeat place = map_.onScreen(seat);
  const mtUserInfo& info = players_[seat].info;
  // Where the room keeps a score for the seat, its points and bullets take the places of gold and
  // diamonds.
  const auto score = counters ? counters(seat) : std::nullopt;
  panels_.setShown(place, true);
  panels_.setGold(place, score ? score->points : isOwn(seat) ? getShowGoldNum() : info.iUserGold);
  panels_.setDiamonds(place, score ? score->bullets : isOwn(seat) ? getShowDiamond() : info.iUserDiamond);
  // In a room with its own counters that takes no gold, having none is no reason for the sign.
  const bool costsGold = !counters || FishMgr::getInstance().roomRules().takesGold;
  if (costsGold) checkIsGoldRupt(seat);
}

void Seats::showScoreIcons(const std::string& points, const std::string& bullets) {
  for (int seat = 0; seat < kSeats; ++seat)
    if (counters && counters(seat)) panels_.setIcons(map_.onScreen(seat), points, bullets);
}

// With no gold but bullets still flying, the sign stays as it was, since a hit may yet pay. It
// goes up when the last bullet has gone, and comes down with any gold or, for the local player,
// with free shots.
void Seats::checkIsGoldRupt(int seat) {
  PaoTai* const cannon = this->cannon(seat);
  if (!cannon) return;
  const FishLayer* const fish = FishMgr::getInstance().fishLayer();
  const bool isFree = isOwn(seat) && hasFreeShots && hasFreeShots();
  if (gold(seat) != 0 || isFree)
    cannon->levels.showBankRupt(false);
  else if (!fish || fish->getBulletNumBySeat(seat) == 0)
    cannon->levels.showBankRupt(true);
}

void Seats::checkBankRupt(int seat) {
  const FishLayer* const fish = FishMgr::getInstance().fishLayer();
  if (gold(seat) == 0 && (!fish || fish->getBulletNumBySeat(seat) == 0)) view().updateUserInfo();
}

int Seats::getPropNumInRm(int id) const {
  return isGoods(id) ? props_[id] : 0;
}

void Seats::setPropNumInRm(int id, unsigned count) {
  // Cut before the conversion, so that 3,000,000,000 becomes 2,147,483,647 and not a negative
  // count.
  if (isGoods(id)) props_[id] = static_cast<int>(std::min<unsigned>(count, kBiggest));
}

// What is told of them.

void Seats::showUserPop(UserSeat seat, bool show) {
  if (!show) return panels_.hidePops();
  const int serverSeat = map_.onServer(seat);
  const Player& shown = player(serverSeat);
  SeatPanels::Card card{shown.info.usUserIconId, shown.info.pcUserNick, shown.info.usUserLevel,
                        shown.vipLevel};
  if (isOwn(serverSeat)) {
    // The local player's panel is a different one, so these two fields carry his user id and his
    // tickets instead of cannon value and gold.
    card.cannon = UserData::getInstance().userId;
    card.gold = UserData::getInstance().getPropNum(kTicket);
  } else {
    card.cannon = FishData::getInstance().getCannonMuliInfo(shown.highestGunLevel).GOLD_VALE;
    card.gold = shown.info.iUserGold;
  }
  panels_.showPop(seat, card);
}

bool Seats::getAlternateVipInfo(int vipLevel, stVipItem& row) const {
  const bool exists = FishData::getInstance().getVipInfo(vipLevel, row);
  // Done even when the table has no such level; the result tells only whether the row was found.
  if (room().isDragonNestRoom()) row.display_skill_id.back() = E_SKILL_NAVIGATION;
  return exists;
}

bool Seats::setRoomDescInfo(engine::Text* text) const {
  if (!text) return false;
  const FishMgr& sea = FishMgr::getInstance();
  const bool isSelection = room().isSelectionRoom(), isNest = room().isDragonNestRoom();
  const int number = UserData::getInstance().roomNumber;
  // The guild rooms are tested first, as their text replaces both the nest's and the named one. In
  // a room that is neither a selection room nor a nest the text ends up hidden, whatever was set.
  if (sea.getRoomId() == (isNest ? kGuildNest : kGuildRoom))
    text->setText(texts::get("GU_ROOM_NO"));
  else if (isNest)
    text->setText(texts::get("DN_ROOM_NO", dragonNestDesk_));
  else if (isSelection)
    text->setText(FishData::getInstance().getRoomName(sea.getRoomId()) +
                  (number > 0 ? texts::get("ROOM_NO", number) : ""));
  text->setVisible(isSelection || isNest);
  return isSelection || isNest;
}

void Seats::showTipAboveOwn(const std::string& name, const std::string& text) const {
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer()) effects->tips.showWords(name, text);
}
