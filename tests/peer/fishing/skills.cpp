#include "tests/peer/fishing/skills.h"

#include <algorithm>

#include "fishing/world/cannon/cannon_rules.h"

namespace peer {
namespace {

enum Skill : int {
  kFreeze = 1,
  kAim = 2,
  kBomb = 3,
  kDeepFreeze = 4,
  kHunt = 5,
  kRage = 6,
  kFury = 7,
  kLamp = 8,
  kBait = 9,
  kCall = 10,
  kDuelRage = 19,  // these three in duels alone
  kSilence = 20,
  kDuelTorpedo = 21,
};
constexpr int kThroughTheMiddle[] = {202, 205};  // tracks
constexpr int kAsked = 1;

bool isFreeze(int skill) {
  return skill == kFreeze || skill == kDeepFreeze;
}
bool isRage(int skill) {
  return skill == kRage || skill == kFury || skill == kDuelRage;
}
bool isAim(int skill) {
  return skill == kAim || skill == kHunt;
}
bool slows(int skill) {
  return skill == kHunt || skill == kFury;
}

// Seconds that it runs.
int lengthOf(int skill) {
  if (isFreeze(skill)) return skill == kFreeze ? 8 : 10;
  if (isRage(skill) || isAim(skill)) return 15;
  return skill == kCall || skill == kSilence ? 6 : 0;
}

}  // namespace

std::int16_t Skills::refusal(const mtDeskCIFishSkill& request) const {
  const int skill = request.usSkillId;
  const bool isUsual = (kFreeze <= skill && skill <= kCall) || (14 <= skill && skill <= 17);
  const bool isDuels = kDuelRage <= skill && skill <= kDuelTorpedo;
  const bool isKnown = desk_.kind() == RoomType::duel ? isDuels : isUsual;
  if (!isKnown || request.ucSeatId != desk_.own) return kNoSuchSkill;
  if (skill == kBait && roomTypeOf(desk_.plan.roomId) != RoomType::desk) return kNotInThisRoom;
  stVipItem vip;
  if (desk_.tables.rows().getVipInfo(desk_.player(desk_.own).vip, vip) &&
      std::ranges::find(vip.skill_id, skill) == vip.skill_id.end())
    return kNoVip;
  const int item = desk_.tables.rows().getSkillInfo(skill).item_need;
  if (request.ucIsBuy != kAsked) return desk_.owned(desk_.own, item) > 0 ? 1 : kTooFewItems;
  const stPropInfo row = desk_.tables.rows().getPropInfo(item);
  if (row.buyreq_indoor <= 0 || row.unit_price <= 0) return kTooFewItems;
  return desk_.owned(desk_.own, kDiamond) >= row.unit_price ? 1 : kTooFewDiamonds;
}

void Skills::use(const mtDeskCIFishSkill& request) {
  if (request.ucIsCancel) return giveBack(request.usSkillId);
  const std::int16_t result = refusal(request);
  if (result != 1) return desk_.reply(mtDeskCRFishSkill{.usSkillId = request.usSkillId, .sResult = result});
  const int item = desk_.tables.rows().getSkillInfo(request.usSkillId).item_need;
  const int price = request.ucIsBuy == kAsked ? desk_.tables.rows().getPropInfo(item).unit_price : 0;
  if (price > 0)
    desk_.earn(desk_.own, kDiamond, -price);
  else
    desk_.earn(desk_.own, item, -1);
  grant(desk_.own, request.usSkillId, price, request.iSkillParam);
}

// Only an armed torpedo can be given back.
void Skills::giveBack(int skill) {
  DeskPlayer& player = desk_.player(desk_.own);
  if (player.torpedo == 0 || player.torpedo != skill || player.hasTarget)
    return desk_.reply(mtDeskCRFishSkill{
        .ucIsCancel = 1, .usSkillId = static_cast<std::uint16_t>(skill), .sResult = kNotNow});
  player.torpedo = 0;
  desk_.earn(desk_.own, desk_.tables.rows().getSkillInfo(skill).item_need, 1);
  desk_.push(mtDeskSIFishSkill{.ucSeatId = static_cast<std::uint8_t>(desk_.own),
                               .usSkillId = static_cast<std::uint16_t>(skill),
                               .ucIsCancel = 1});
}

void Skills::grant(int seat, int skill, int diamondsPaid, int target) {
  DeskPlayer& player = desk_.player(seat);
  const double end = desk_.time.now() + lengthOf(skill);
  if (isFreeze(skill)) desk_.sea.freeze(lengthOf(skill));
  if (skill == kCall) desk_.sea.freeze(0);
  if (isAim(skill)) player.lockSkill = skill, player.lockEnd = end;
  if (isRage(skill)) player.rageSkill = skill, player.rageEnd = end;
  if (skill == kBomb) player.hasBomb = true;
  if (cannon_rules::isTorpedo(skill)) player.torpedo = skill, player.hasTarget = false;
  if (skill == kSilence && desk_.isTaken(target)) desk_.player(target).silentEnd = end;
  desk_.push(mtDeskSIFishSkill{.ucSeatId = static_cast<std::uint8_t>(seat),
                               .usSkillId = static_cast<std::uint16_t>(skill),
                               .iSkillParam = target,
                               .usLastTime = static_cast<std::uint16_t>(lengthOf(skill)),
                               .uiDiamondCost = static_cast<std::uint32_t>(diamondsPaid)});
  bringFish(seat, skill);
}

void Skills::bringFish(int seat, int skill) {
  if (skill == kLamp) {
    constexpr int kFromLamps[] = {310, 314, 324, 323, 203}, kDelay = 2;
    mtDeskSIFishAdd fish = desk_.sea.add(kFromLamps[desk_.chance.below(std::size(kFromLamps))],
                                         kThroughTheMiddle[desk_.chance.below(2)], kDelay);
    fish.ucIsAladinFish = 1;
    fish.ucSeatId = static_cast<std::uint8_t>(seat);
    desk_.push(fish);
  } else if (skill == kBait) {
    constexpr int kShoals = 10;
    for (int i = 0; i < 3; ++i) desk_.push(desk_.sea.addShoal(1 + desk_.chance.below(kShoals)));
  } else if (skill == kCall) {
    constexpr int kGoldenWhale = 301;
    desk_.time.after(lengthOf(kCall), [this] {
      if (!desk_.sea.mayShoot()) return;
      if (summoned) return summoned();
      desk_.push(E_CMD_FL_DESK_BOSS_COMING, mtDeskSIBossComing{.usBossId = kGoldenWhale});
      desk_.push(desk_.sea.add(kGoldenWhale, kThroughTheMiddle[0]));
    });
  }
}

// Locks.

void Skills::lock(const mtDeskCIFishLock& request) {
  const DeskPlayer& player = desk_.player(desk_.own);
  const int skill = request.usSkillId;
  const ServerSea::Fish* fish = desk_.sea.find(request.uiFishID);
  const bool isTorpedo = cannon_rules::isTorpedo(skill);
  const bool mayAim = isTorpedo ? player.torpedo == skill && !player.hasTarget : desk_.isLocking(desk_.own);
  std::int16_t result = 1;
  if (request.ucSeatId != desk_.own || !mayAim) result = kCannotAim;
  if (result == 1 && !fish) result = kFishGone;
  constexpr int kForTorpedoes = 5;  // a death
  if (result == 1 && isTorpedo && desk_.tables.species(fish->fishId).trigger != kForTorpedoes)
    result = kCannotAim;
  if (result != 1)
    return desk_.reply(
        mtDeskCRFishLock{.usSkillId = request.usSkillId, .sResult = result, .uiFishID = request.uiFishID});
  aimAt(desk_.own, skill, request.uiFishID);
}

void Skills::aimAt(int seat, int skill, std::uint32_t uid) {
  DeskPlayer& player = desk_.player(seat);
  const double left = std::max(player.lockEnd, player.rageEnd) - desk_.time.now();
  const int frames = std::max(0, static_cast<int>(left * 20));
  if (cannon_rules::isTorpedo(skill))
    player.hasTarget = true;
  else
    player.lockedFish = uid;
  if (slows(skill)) desk_.sea.slow(uid, seat, frames);
  desk_.push(mtDeskSIFishLock{.ucSeatId = static_cast<std::uint8_t>(seat),
                              .usSkillId = static_cast<std::uint16_t>(skill),
                              .uiFishID = uid,
                              .usLastTime = static_cast<std::uint16_t>(frames)});
}

// Cannons.

void Skills::switchGun(const mtDeskCIGunSwitch& request) {
  DeskPlayer& player = desk_.player(desk_.own);
  const bool isOwned = std::ranges::find(desk_.world.guns, request.ucDestGunId) != desk_.world.guns.end();
  std::int16_t result = 1;
  if (request.ucDestGunLevel < 1 || request.ucDestGunLevel > player.highestLevel) result = kLevelTooHigh;
  if (!isOwned) result = kCannonNotOwned;
  if (request.ucSeatId != desk_.own) result = kNotNow;
  if (result != 1)
    return desk_.reply(mtDeskCRGunSwitch{.ucCurGunLevel = static_cast<std::uint8_t>(player.gunLevel),
                                         .ucCurGunId = static_cast<std::uint8_t>(player.gunId),
                                         .sResult = result,
                                         .ucDestGunLevel = static_cast<std::uint8_t>(player.gunLevel),
                                         .ucDestGunId = static_cast<std::uint8_t>(player.gunId)});
  player.gunLevel = request.ucDestGunLevel;
  player.gunId = request.ucDestGunId;
  desk_.push(request);
}

// The present for a level lies in the book at once; the client shows it when its coins have landed.
void Skills::levelUp(const mtDeskCIGunLevelup& request) {
  constexpr int kLastForDiamonds = 1000;
  DeskPlayer& player = desk_.player(desk_.own);
  const stCannonMuliInfo row = desk_.tables.rows().getCannonMuliInfo(player.highestLevel + 1);
  std::int16_t result = 1;
  if (request.ucDestGunLevel != player.highestLevel + 1 || row.GOLD_VALE <= 0 ||
      row.GOLD_VALE > kLastForDiamonds)
    result = kNotNow;
  else if (desk_.owned(desk_.own, kDiamond) < row.SHOT_UNLOCK_DIAMOND)
    result = kTooFewDiamonds;
  mtDeskCRGunLevelup reply{.ucDestGunLevel = request.ucDestGunLevel, .sResult = result};
  if (result != 1) return desk_.reply(reply);
  player.highestLevel = request.ucDestGunLevel;
  desk_.world.gunLevel = request.ucDestGunLevel;
  desk_.earn(desk_.own, kDiamond, -row.SHOT_UNLOCK_DIAMOND);
  desk_.earn(desk_.own, kGold, row.SHOT_UNLOCK_AWARD_GOLD);
  reply.iCostDiamond = row.SHOT_UNLOCK_DIAMOND;
  reply.iGiveGold = row.SHOT_UNLOCK_AWARD_GOLD;
  reply.iGold = desk_.gold(desk_.own);
  desk_.reply(reply);
  desk_.push(mtDeskSIGunLevelup{.ucSeatId = static_cast<std::uint8_t>(desk_.own),
                                .ucDestGunLevel = request.ucDestGunLevel,
                                .iCostDiamond = reply.iCostDiamond,
                                .iGiveGold = reply.iGiveGold,
                                .iGold = reply.iGold});
}

}  // namespace peer
