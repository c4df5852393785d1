#include "tests/peer/fishing/shots.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <set>

#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/seat_map.h"
#include "fishing/world/skill_ids.h"

namespace peer {
namespace {

// What a boss brings besides gold, as its banner says.
mtGoodsVal promiseOf(int fishId) {
  constexpr int kMapPiece = 28;
  switch (fishId) {
    case kGoldenWhale:
      return {kDiamond, 5};
    case kJadeTurtle:
      return {kTicket, 5};
    case kMapWhale:
      return {kMapPiece, 1};
    default:
      return {};
  }
}

// What these are worth comes from the game that they bring.
bool bringsGame(int fishId) {
  return fishId == kCardFish || fishId == kWheelFish;
}

bool isFree(int skill) {
  return skill == E_SKILL_NBOMB || skills::isAnyTorpedo(skill);
}

}  // namespace

// Shots.

std::int16_t Shots::refusal(const mtDeskCIBulletAdd& shot) const {
  const DeskPlayer& player = desk_.player(desk_.own);
  if (shot.ucBulletId == 0 || shot.ucSeatId != desk_.own || !desk_.sea.mayShoot()) return FAIL_SHOOT_DISABLE;
  if (shot.usSkillId == E_SKILL_NBOMB) return player.hasBomb ? OK : FAIL_SHOOT_DISABLE;
  if (skills::isAnyTorpedo(shot.usSkillId))
    return player.torpedo == shot.usSkillId && player.hasTarget ? OK : FAIL_SHOOT_DISABLE;
  return desk_.mayFire(desk_.own);
}

void Shots::add(const mtDeskCIBulletAdd& shot) {
  const std::int16_t result = refusal(shot);
  if (result != OK && skills::isAnyTorpedo(shot.usSkillId))
    desk_.player(desk_.own).hasTarget = false;  // he may aim it anew
  if (result != OK)
    return desk_.reply(
        E_CMD_FL_DESK_BULLET_ADD,
        mtDeskCRBulletAdd{.ucBulletId = shot.ucBulletId, .sResult = result, .iGold = desk_.gold(desk_.own)});
  fire(desk_.own, shot);
}

void Shots::fire(int seat, const mtDeskCIBulletAdd& shot) {
  DeskPlayer& player = desk_.player(seat);
  const int stake = desk_.price(seat);
  if (!isFree(shot.usSkillId)) {
    const bool isExtra = desk_.hasExtraBullets(seat);
    if (desk_.takesGold() && !isExtra) desk_.earn(seat, kGold, -stake);
    if (desk_.countsBullets() || isExtra) --player.bullets;
  }
  if (shot.usSkillId == E_SKILL_NBOMB) player.hasBomb = false;
  if (skills::isAnyTorpedo(shot.usSkillId)) player.torpedo = 0, player.hasTarget = false;
  bullets_[static_cast<std::size_t>(seat)][shot.ucBulletId] =
      Bullet{.level = player.gunLevel,
             .skill = shot.usSkillId,
             .stake = stake,
             .angle = shot.cAngle,
             .aim = {static_cast<float>(shot.sVecX), static_cast<float>(shot.sVecY)},
             .fired = desk_.time.now()};
  mtDeskCIBulletAdd echo = shot;
  echo.ucSeatId = static_cast<std::uint8_t>(seat);
  echo.ucExtra = static_cast<std::uint8_t>(player.gunLevel);
  echo.usCompBulletCnt = static_cast<std::uint16_t>(player.bullets);
  echo.iGold = desk_.gold(seat);
  desk_.push(echo);
}

// As the player sees it.
engine::Vec2 Shots::muzzle(int seat) const {
  constexpr float kBarrel = 30;
  const UserSeat place = SeatMap(desk_.own).onScreen(seat);
  return seatAnchor(place) + engine::Vec2{0, isTop(place) ? -kBarrel : kBarrel};
}

void Shots::shootAt(int seat, std::uint32_t uid) {
  const ServerSea::Fish* fish = desk_.sea.find(uid);
  if (!fish || !desk_.sea.mayShoot() || desk_.mayFire(seat) != OK || desk_.isSpellbound(seat)) return;
  engine::Vec2 target = desk_.sea.place(*fish);
  if (SeatMap(desk_.own).isTurned())
    target = {engine::kDesign.width - target.x, engine::kDesign.height - target.y};
  const engine::Vec2 way = target - muzzle(seat);
  const float side = isTop(SeatMap(desk_.own).onScreen(seat)) ? -1.0f : 1.0f;
  const float angle = std::atan2(way.x * side, way.y * side) * 180 / std::numbers::pi_v<float>;
  std::uint8_t& id = lastId_[static_cast<std::size_t>(seat)];
  id = id == 255 ? 1 : static_cast<std::uint8_t>(id + 1);
  fire(seat, {.ucBulletId = id, .cAngle = static_cast<std::int8_t>(std::clamp(angle, -90.0f, 90.0f))});
  constexpr double kSpeed = 720;  // points a second
  desk_.time.after(std::hypot(way.x, way.y) / kSpeed, [this, seat, uid, bulletId = id] {
    if (desk_.isTaken(seat)) settle(seat, bulletId, {uid});
  });
}

// A bomb falls at once.
mtDeskSIBulletCur Shots::flying() const {
  constexpr double kLongest = 30;
  constexpr float kFar = 400;
  mtDeskSIBulletCur all{};
  all.uiTimeCur = static_cast<std::uint32_t>(desk_.time.now() * 1000);
  for (int seat = 0; seat < kAllSeats; ++seat)
    for (std::size_t id = 1; id < 256; ++id) {
      const auto& bullet = bullets_[static_cast<std::size_t>(seat)][id];
      const bool flies =
          bullet && bullet->skill != E_SKILL_NBOMB && desk_.time.now() - bullet->fired < kLongest;
      if (!flies || all.usBulletNum == std::size(all.kBulletInfo)) continue;
      const float side = isTop(SeatMap(desk_.own).onScreen(seat)) ? -1.0f : 1.0f;
      const float angle = static_cast<float>(bullet->angle) * std::numbers::pi_v<float> / 180;
      const engine::Vec2 aim = muzzle(seat) + engine::Vec2{std::sin(angle), std::cos(angle)} * (kFar * side);
      all.kBulletInfo[all.usBulletNum++] = {.ucBulletId = static_cast<std::uint8_t>(id),
                                            .ucSeatId = static_cast<std::uint8_t>(seat),
                                            .sVecX = static_cast<std::int16_t>(aim.x),
                                            .sVecY = static_cast<std::int16_t>(aim.y),
                                            .ucGunId = static_cast<std::uint8_t>(desk_.player(seat).gunId),
                                            .ucGunLevel = static_cast<std::uint8_t>(bullet->level),
                                            .uiTimeCreat = static_cast<std::uint32_t>(bullet->fired * 1000),
                                            .ucSkillId = static_cast<std::uint8_t>(bullet->skill)};
    }
  return all;
}

bool Shots::isFlying(int seat) const {
  constexpr double kLongest = 10;
  return std::ranges::any_of(bullets_[static_cast<std::size_t>(seat)], [this](const auto& bullet) {
    return bullet && desk_.time.now() - bullet->fired < kLongest;
  });
}

// Hits.

void Shots::hit(const mtDeskCIFishing& hit) {
  const auto& bullet = bullets_[static_cast<std::size_t>(desk_.own)][hit.ucBulletId];
  if (hit.ucSeatId != desk_.own || !bullet)
    return desk_.reply(E_CMD_FL_DESK_FISHING, mtDeskCRBulletAdd{.ucBulletId = hit.ucBulletId,
                                                                .sResult = FAIL_NO_FISH,
                                                                .iGold = desk_.gold(desk_.own)});
  settle(desk_.own, hit.ucBulletId, {hit.puiIdCollision, hit.puiIdCollision + hit.ucCollisionNum});
}

void Shots::settle(int seat, std::uint8_t bulletId, const std::vector<std::uint32_t>& uids) {
  auto& place = bullets_[static_cast<std::size_t>(seat)][bulletId];
  if (!place || desk_.isClosed) return;
  const Bullet bullet = *place;
  place.reset();
  show_ = {};
  std::vector<Catch> all = haul(seat, bullet, uids);
  for (Catch& each : all) each.stake = bullet.stake;
  if (!all.empty() && catches) catches(seat, all);
  tell(seat, bulletId, bullet, all);
  if (all.empty() && skills::isAnyTorpedo(bullet.skill))
    desk_.earn(seat, desk_.tables.rows().getSkillInfo(bullet.skill).item_need, 1);  // the client does so, too
  if (!all.empty() && caught) caught(seat, all);
}

std::vector<Catch> Shots::haul(int seat, const Bullet& bullet, const std::vector<std::uint32_t>& uids) {
  std::vector<ServerSea::Fish> met;
  for (const std::uint32_t uid : std::set(uids.begin(), uids.end())) {
    if (takesHit && takesHit(seat, uid, bullet.stake)) continue;
    if (const auto* fish = desk_.sea.find(uid)) met.push_back(*fish);
  }
  if (met.empty()) return {};
  const bool isSure = seat == desk_.own && std::exchange(nextCatches, false);
  std::vector<Catch> all;
  for (const ServerSea::Fish& fish : met) {
    if (!desk_.sea.find(fish.uid)) continue;  // gone with another one
    mtDeskSIFishing show = show_;
    const std::vector<Catch> company = companyOf(fish, bullet.stake, show);
    std::int64_t worth = 0;
    for (const Catch& each : company) worth += each.gold;
    const double chance = chanceOf(bullet, worth, static_cast<int>(met.size()));
    if (!isSure && !desk_.happens(chance)) continue;
    show_ = show;
    if (fish.fishId == kLuckyPuffer) desk_.jackpot -= desk_.jackpotShare(bullet.stake);
    for (const Catch& each : company) desk_.sea.kill(each.fish.uid);
    all.insert(all.end(), company.begin(), company.end());
  }
  return all;
}

// On average a shot pays back nearly what it costs, whatever it hits. Bombs and torpedoes are worth more.
double Shots::chanceOf(const Bullet& bullet, std::int64_t worth, int hits) const {
  constexpr double kPaidBack = 0.96, kBombValue = 40;
  if (skills::isAnyTorpedo(bullet.skill)) return 0.55 + 0.15 * (bullet.skill - skills::kFirstTorpedo);
  const double value = static_cast<double>(std::max<std::int64_t>(worth, 1)) /
                       static_cast<double>(std::max<std::int64_t>(bullet.stake, 1));
  if (bullet.skill == E_SKILL_NBOMB) return kBombValue / value;
  return kPaidBack / (value * hits);
}

std::vector<Catch> Shots::companyOf(const ServerSea::Fish& fish, std::int64_t stake, mtDeskSIFishing& show) {
  constexpr std::size_t kMostOthers = 8;
  const DeskTables::Species& kind = desk_.tables.species(fish.fishId);
  std::vector<Catch> company{{fish, kind.value * stake}};
  Catch& first = company.front();
  if (fish.fishId == kPagodaTurtle) {
    show.ucWheelStop1 = static_cast<std::uint8_t>(1 + desk_.chance.below(4));
    show.ucWheelStop2 = static_cast<std::uint8_t>(1 + desk_.chance.below(3));
    first.gold = stake * (200 + 200 * show.ucWheelStop1) * (1 + show.ucWheelStop2) / 2;
  } else if (fish.fishId == kGoldenArowana) {
    first.critical = static_cast<std::uint8_t>(1 + desk_.chance.below(5));
    first.gold *= first.critical;
  } else if (fish.fishId == kTreasureCrab) {
    first.gold = stake * (60 + desk_.chance.below(300));
  } else if (fish.fishId == kLuckyPuffer) {
    first.gold += desk_.jackpotShare(stake);
  }
  if (!takesOthersAlong(kind.death) && fish.fishId != kPiranhaBoss) return company;
  const engine::Vec2 place = desk_.sea.place(fish);
  for (const ServerSea::Fish& other : desk_.sea.seen()) {
    constexpr int kSmall = 30;
    constexpr float kNear = 220;
    const int value = desk_.tables.species(other.fishId).value;
    const bool goesToo = (kind.death == DeadTrigger::lightning && value <= kSmall) ||
                         (kind.death == DeadTrigger::wholeGroup && value <= kSmall / 2) ||
                         (kind.death == DeadTrigger::blast && value <= kSmall &&
                          desk_.sea.place(other).distance(place) < kNear) ||
                         (fish.fishId == kPiranhaBoss && other.fishId == kPiranha);
    if (goesToo && other.uid != fish.uid && company.size() <= kMostOthers)
      company.push_back({other, value * stake});
  }
  return company;
}

void Shots::tell(int seat, std::uint8_t bulletId, const Bullet& bullet, const std::vector<Catch>& haul) {
  constexpr std::uint8_t kGoldOnly = 1, kPointsToo = 0;
  mtDeskSIFishing push = show_;
  push.ucBulletId = bulletId;
  push.ucSeatId = static_cast<std::uint8_t>(seat);
  push.ucGoldMode = desk_.countsPoints() ? kPointsToo : kGoldOnly;
  push.ucGunLevel = static_cast<std::uint8_t>(bullet.level);
  for (const Catch& each : haul) {
    if (push.ucNumKilled == std::size(push.puiIdKilled)) break;
    push.puiIdKilled[push.ucNumKilled++] = each.fish.uid;
    pay(bullet, each, push);
  }
  if (desk_.countsBullets() && !haul.empty() && !isFree(bullet.skill) && desk_.happens(0.15)) {
    push.ucFishingFlag = 1;
    ++desk_.player(seat).bullets;
  }
  desk_.push(push);
  const bool isRapid = std::ranges::any_of(haul, [&](const Catch& each) {
    return desk_.tables.species(each.fish.fishId).death == DeadTrigger::swift;
  });
  constexpr std::uint16_t kRapid = 3, kSeconds = 10;
  if (!isRapid) return;
  desk_.player(seat).rapidEnd = desk_.time.now() + kSeconds;
  desk_.push(mtDeskSIEffFishing{.usEffType = kRapid, .usEffValue = kSeconds, .iSeatId = seat});
}

void Shots::pay(const Bullet& bullet, const Catch& each, mtDeskSIFishing& push) {
  constexpr int kGoodFish = 30, kPoints = 10;
  const int seat = push.ucSeatId;
  const auto index = static_cast<std::uint8_t>(push.ucNumKilled - 1);
  push.aucMulti[index] = each.critical;
  if (each.critical) push.ucHasMulti = 1;
  if (desk_.countsPoints()) {
    const int times = desk_.player(seat).doubleEnd > desk_.time.now() ? 2 : 1;
    const int price = desk_.tables.multiple(bullet.level);  // without a rage, which so doubles the points
    const std::int64_t points = times * kPoints * each.gold / std::max(price, 1);
    push.puiGold[1][index] = static_cast<std::uint32_t>(points);
    desk_.earn(seat, kScore, points);
  }
  if (!desk_.takesGold()) return;
  const std::int64_t gold = bringsGame(each.fish.fishId) ? 0 : each.gold;
  push.puiGold[0][index] = static_cast<std::uint32_t>(gold);
  desk_.earn(seat, kGold, gold);
  mtGoodsVal goods = promiseOf(each.fish.fishId);
  if (goods.uiNum == 0 && desk_.tables.species(each.fish.fishId).value >= kGoodFish && desk_.happens(0.3))
    goods = {kDiamond, 1};
  if (goods.uiNum == 0) return;
  push.kRewards[push.ucRewardsNum++] = {
      .ucIdx = index, .usType = goods.usType, .usNum = static_cast<std::uint16_t>(goods.uiNum)};
  desk_.earn(seat, goods.usType, goods.uiNum);
}

}  // namespace peer
