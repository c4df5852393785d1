/*
 * Checks what the player at desk_.own asks for, then either replies with a result code or books
 * the change on the desk and pushes it. A skill goes from use through refusal and the payment to
 * grant, which sets the player's state, pushes the news and lastly lets bringFish add what the
 * skill calls. grant and aimAt take a seat and neither check nor charge, so that is up to their
 * callers. A torpedo needs two steps in order: grant arms it, then lock accepts one target for it.
 */
#include "tests/peer/fishing/skills.h"

#include <algorithm>

#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/skill_ids.h"

namespace peer {
namespace {

constexpr int kThroughTheMiddle = 202;  // track
// In ucIsBuy: pay with diamonds. With another value the skill costs one item.
constexpr int kAsked = 1;

bool isRage(int skill) {
  return skills::isRage(skill) || skill == skills::kDuelRage;
}
bool slows(int skill) {
  return skill == E_SKILL_AIMING2 || skill == E_SKILL_RAGE2;
}

// Seconds that it runs.
int lengthOf(int skill) {
  if (skills::isFreeze(skill)) return skill == E_SKILL_FREEZE ? 8 : 10;
  if (skills::isLock(skill)) return 15;
  // What matches nothing here has a length of 0: its end in grant is the present moment, and the
  // push tells a usLastTime of 0.
  return skill == E_SKILL_NAVIGATION || skill == skills::kDuelTarget ? 6 : 0;
}

}  // namespace

// The first check that fails decides the code. OK also means that the item or the price is there,
// so use charges without asking again.
std::int16_t Skills::refusal(const mtDeskCIFishSkill& request) const {
  const int skill = request.usSkillId;
  // Relies on the ids of the duel's skills lying in one unbroken range.
  const bool isDuels = skills::kDuelRage <= skill && skill <= skills::kDuelTorpedo;
  const bool isKnown = desk_.rules().isForTwo ? isDuels : skills::isSkillForNormal(skill);
  if (!isKnown || request.ucSeatId != desk_.own) return FAIL_SKILL_ID;
  if (skill == E_SKILL_BAIT && !desk_.rules().isSelection) return FAIL_DISABLED_SKILLID;
  stVipItem vip;
  if (desk_.tables.rows().getVipInfo(desk_.player(desk_.own).vip, vip) &&
      std::ranges::find(vip.skill_id, skill) == vip.skill_id.end())
    return FAIL_VIP_NOT_ENOUGH;
  const int item = desk_.tables.rows().getSkillInfo(skill).item_need;
  if (request.ucIsBuy != kAsked) return desk_.owned(desk_.own, item) > 0 ? OK : FAIL_GOODS_NOT_ENOUGH;
  const stPropInfo row = desk_.tables.rows().getPropInfo(item);
  // The price must be above 0 because use tells a purchase by it: with a price of 0 it would take
  // an item instead.
  if (row.buyreq_indoor <= 0 || row.unit_price <= 0) return FAIL_GOODS_NOT_ENOUGH;
  return desk_.owned(desk_.own, kDiamond) >= row.unit_price ? OK : FAIL_DIAMOND_NOT_ENOUGH;
}

void Skills::use(const mtDeskCIFishSkill& request) {
  // Goes past refusal on purpose: whoever armed his last torpedo has no item left, yet may give it
  // back.
  if (request.ucIsCancel) return giveBack(request.usSkillId);
  const std::int16_t result = refusal(request);
  if (result != OK) return desk_.reply(mtDeskCRFishSkill{.usSkillId = request.usSkillId, .sResult = result});
  const int item = desk_.tables.rows().getSkillInfo(request.usSkillId).item_need;
  const int price = request.ucIsBuy == kAsked ? desk_.tables.rows().getPropInfo(item).unit_price : 0;
  if (price > 0)
    desk_.earn(desk_.own, kDiamond, -price);
  else
    desk_.earn(desk_.own, item, -1);
  grant(desk_.own, request.usSkillId, price, request.iSkillParam);
}

// Only an armed torpedo can be given back, as long as it doesn't fly.
void Skills::giveBack(int skill) {
  DeskPlayer& player = desk_.player(desk_.own);
  // Nothing armed is torpedo 0, so the comparison alone would also accept a request for skill 0.
  if (player.torpedo != skill || !skills::isTorpedo(skill))
    return desk_.reply(mtDeskCRFishSkill{
        .ucIsCancel = 1, .usSkillId = static_cast<std::uint16_t>(skill), .sResult = FAIL_SHOOT_DISABLE});
  player.torpedo = 0;
  player.hasTarget = false;
  // One item comes back whichever way the torpedo was paid for, since the player's state doesn't
  // tell.
  desk_.earn(desk_.own, desk_.tables.rows().getSkillInfo(skill).item_need, 1);
  desk_.push(mtDeskSIFishSkill{.ucSeatId = static_cast<std::uint8_t>(desk_.own),
                               .usSkillId = static_cast<std::uint16_t>(skill),
                               .ucIsCancel = 1});
}

void Skills::grant(int seat, int skill, int diamondsPaid, int target) {
  DeskPlayer& player = desk_.player(seat);
  // The conditions below are independent, not a chain, because a skill may belong to more than one
  // group. All state is set before the push.
  const double end = desk_.time.now() + lengthOf(skill);
  if (skills::isFreeze(skill)) desk_.sea.freeze(lengthOf(skill));
  if (skill == E_SKILL_NAVIGATION) desk_.sea.freeze(0);
  if (skills::isAiming(skill)) player.lockSkill = skill, player.lockEnd = end;
  if (isRage(skill)) player.rageSkill = skill, player.rageEnd = end;
  if (skill == E_SKILL_NAVIGATION) player.callEnd = end;
  if (skill == E_SKILL_NBOMB) player.hasBomb = true;
  if (skills::isAnyTorpedo(skill)) player.torpedo = skill, player.hasTarget = false;
  // For a request, target is whatever number the client sent, so isTaken has to be asked before it
  // serves as a seat.
  if (skill == skills::kDuelTarget && desk_.isTaken(target)) desk_.player(target).silentEnd = end;
  desk_.push(mtDeskSIFishSkill{.ucSeatId = static_cast<std::uint8_t>(seat),
                               .usSkillId = static_cast<std::uint16_t>(skill),
                               .iSkillParam = target,
                               .usLastTime = static_cast<std::uint16_t>(lengthOf(skill)),
                               .uiDiamondCost = static_cast<std::uint32_t>(diamondsPaid)});
  // After the push, so that the client hears of the skill before the fish that it brings.
  bringFish(seat, skill);
}

void Skills::bringFish(int seat, int skill) {
  if (skill == E_SKILL_ALADIN) {
    constexpr int kFromLamps[] = {kIronShark, kTreasureCrab, kGoldenArowana, kPagodaTurtle, kLuckyPuffer},
                  kDelay = 2;
    mtDeskSIFishAdd fish =
        desk_.sea.add(kFromLamps[desk_.chance.below(std::size(kFromLamps))], desk_.fromTheMiddle(), kDelay);
    // The sea already has the fish; these two fields are set on the message alone, before it goes
    // out, to tie the fish to the seat.
    fish.ucIsAladinFish = 1;
    fish.ucSeatId = static_cast<std::uint8_t>(seat);
    desk_.push(fish);
  } else if (skill == E_SKILL_BAIT) {
    constexpr int kShoals = 10;
    // Each draw gives a shoal from 1 to 10, and the same one may come more than once.
    for (int i = 0; i < 3; ++i) desk_.push(desk_.sea.addShoal(1 + desk_.chance.below(kShoals)));
  } else if (skill == E_SKILL_NAVIGATION) {
    // Runs when callEnd is reached. What is asked inside counts at that moment, not when the skill
    // began: a `summoned` set in the meantime still replaces the whale, and then mayShoot isn't
    // asked. The task holds `this`, so the Skills must still exist by then.
    desk_.time.after(lengthOf(E_SKILL_NAVIGATION), [this] {
      if (summoned) return summoned();
      if (!desk_.sea.mayShoot()) return;
      desk_.push(E_CMD_FL_DESK_BOSS_COMING, mtDeskSIBossComing{.usBossId = kGoldenWhale});
      desk_.push(desk_.sea.add(kGoldenWhale, kThroughTheMiddle));
    });
  }
}

// Locks.

void Skills::lock(const mtDeskCIFishLock& request) {
  const DeskPlayer& player = desk_.player(desk_.own);
  const int skill = request.usSkillId;
  const ServerSea::Fish* fish = desk_.sea.find(request.uiFishID);
  const bool isTorpedo = skills::isAnyTorpedo(skill);
  // A torpedo takes one target, and under the very skill that armed it. The other skills may aim
  // again as long as the seat is locking.
  const bool mayAim = isTorpedo ? player.torpedo == skill && !player.hasTarget : desk_.isLocking(desk_.own);
  std::int16_t result = OK;
  if (request.ucSeatId != desk_.own || !mayAim) result = FAIL_LOCK_DISABLE;
  if (result == OK && !desk_.canBeAimedAt(request.uiFishID)) result = FAIL_NO_FISH;
  // find may have returned null, hence the test before the species is looked up. Unlike the checks
  // of switchGun, those here keep the first failure.
  const bool isTarget = fish && desk_.tables.species(fish->fishId).death == DeadTrigger::torpedoTarget;
  if (result == OK && isTorpedo && !isTarget) result = FAIL_LOCK_DISABLE;
  if (result != OK)
    return desk_.reply(
        mtDeskCRFishLock{.usSkillId = request.usSkillId, .sResult = result, .uiFishID = request.uiFishID});
  aimAt(desk_.own, skill, request.uiFishID);
}

void Skills::aimAt(int seat, int skill, std::uint32_t uid) {
  DeskPlayer& player = desk_.player(seat);
  // Lock and rage both allow aiming, so the one that ends later counts.
  const double left = std::max(player.lockEnd, player.rageEnd) - desk_.time.now();
  // 20 frames a second: 2.5 seconds left make 50 frames, and an end that has passed makes 0
  // instead of a negative number, which would wrap in usLastTime.
  const int frames = std::max(0, static_cast<int>(left * 20));
  // A torpedo leaves lockedFish alone, so a running lock keeps its fish; the torpedo's own target
  // goes out in the push.
  if (skills::isAnyTorpedo(skill))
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
  std::vector<int>& guns = desk_.world.guns;
  const auto wanted = std::ranges::find(guns, request.ucDestGunId);
  std::int16_t result = OK;
  // Later checks overwrite earlier ones: a wrong seat outweighs a missing cannon, which outweighs
  // a wrong level.
  if (request.ucDestGunLevel < 1 || request.ucDestGunLevel > player.highestLevel)
    result = FAIL_GUN_LEVEL_TOO_MUCH;
  if (wanted == guns.end()) result = FAIL_NO_GUN;
  if (request.ucSeatId != desk_.own) result = FAIL_SHOOT_DISABLE;
  if (result != OK)
    return desk_.reply(mtDeskCRGunSwitch{.ucCurGunLevel = static_cast<std::uint8_t>(player.gunLevel),
                                         .ucCurGunId = static_cast<std::uint8_t>(player.gunId),
                                         .sResult = result,
                                         .ucDestGunLevel = request.ucDestGunLevel,
                                         .ucDestGunId = request.ucDestGunId});
  player.gunLevel = request.ucDestGunLevel;
  player.gunId = request.ucDestGunId;
  // Moves the chosen cannon to the front and keeps the order of the others: with 3, 5, 7 and 7
  // wanted, the list becomes 7, 3, 5. `wanted` still points into the list, as nothing has changed
  // it since the search.
  std::rotate(guns.begin(), wanted, wanted + 1);  // he sits down with it the next time
  desk_.push(request);
}

// The present for a level lies in the book at once; the client shows it when its coins have landed.
void Skills::levelUp(const mtDeskCIGunLevelup& request) {
  constexpr int kLastForDiamonds = 1000;
  DeskPlayer& player = desk_.player(desk_.own);
  // Levels are unlocked one by one, so the row of the next one is the only one that matters.
  const stCannonMuliInfo row = desk_.tables.rows().getCannonMuliInfo(player.highestLevel + 1);
  std::int16_t result = OK;
  if (request.ucDestGunLevel != player.highestLevel + 1 || row.GOLD_VALE <= 0 ||
      row.GOLD_VALE > kLastForDiamonds)
    result = FAIL_SHOOT_DISABLE;
  else if (desk_.owned(desk_.own, kDiamond) < row.SHOT_UNLOCK_DIAMOND)
    result = FAIL_DIAMOND_NOT_ENOUGH;
  mtDeskCRGunLevelup reply{.ucDestGunLevel = request.ucDestGunLevel, .sResult = result};
  if (result != OK) return desk_.reply(reply);
  // Raises the limit that switchGun checks; the cannon in use keeps its level until the player
  // switches.
  player.highestLevel = request.ucDestGunLevel;
  desk_.world.gunLevel = request.ucDestGunLevel;
  desk_.earn(desk_.own, kDiamond, -row.SHOT_UNLOCK_DIAMOND);
  desk_.earn(desk_.own, kGold, row.SHOT_UNLOCK_AWARD_GOLD);
  reply.iCostDiamond = row.SHOT_UNLOCK_DIAMOND;
  reply.iGiveGold = row.SHOT_UNLOCK_AWARD_GOLD;
  // Read after both bookings, so it includes the present: 500 gold and a present of 200 are told
  // as 700.
  reply.iGold = desk_.gold(desk_.own);
  desk_.reply(reply);
  desk_.push(mtDeskSIGunLevelup{.ucSeatId = static_cast<std::uint8_t>(desk_.own),
                                .ucDestGunLevel = request.ucDestGunLevel,
                                .iCostDiamond = reply.iCostDiamond,
                                .iGiveGold = reply.iGiveGold,
                                .iGold = reply.iGold});
}

}  // namespace peer
