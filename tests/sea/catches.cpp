/*
 * Answers a hit in the server's place. A hit waits for a short timer, then the fish that are
 * caught are chosen by chance and settled together: gold is booked with the room, the effects are
 * shown and the fish die. Settling can also be called directly, which passes over the chance and
 * the bullet. Gold, cannons and chance belong to the room, while fish, bullets and effects are
 * reached through its static accessors.
 */
#include "tests/sea/catches.h"

#include <algorithm>

#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/marks.h"
#include "tests/sea/sea_room.h"

void Catches::hit(int seat, std::uint8_t bulletId, const std::vector<FishPtr>& fish) {
  constexpr double kOnTheWay = 0.08;
  // Seat and bullet number together make the key, so answers to several shots can wait side by
  // side.
  const std::string key = "answer" + std::to_string(seat) + "_" + std::to_string(bulletId);
  // The fish are captured by value: the caller's list may be gone when the timer fires, and the
  // shared pointers keep the fish alive until then.
  engine::once(room_.view(), key, kOnTheWay, [=, this] { answer(seat, bulletId, fish); });
}

// A shot pays back nine tenths on average, however many fish its net holds.
bool Catches::isCaught(const FishObject& fish, std::size_t hits) {
  constexpr float kPaidBack = 0.9f;
  // Counted in shots, as gold is this value times the cannon's multiple. Three fish worth 10 each
  // have a chance of 0.9 / 30 = 0.03, and 3 x 0.03 x 10 gives back 0.9 of a shot. A value of 0
  // counts as 1, which keeps the division sound.
  const auto cost =
      static_cast<float>(std::max(fish.fish().row().LIFE_GOLD_VALUE, 1)) * static_cast<float>(hits);
  return isSure_ || room_.chance().between(0, 1) < kPaidBack / cost;
}

void Catches::answer(int seat, std::uint8_t bulletId, const std::vector<FishPtr>& fish) {
  // Looked up again by number, as the bullet may have gone during the delay. The fish are settled
  // even then, by the odds of an ordinary shot.
  const auto bullet = SeaRoom::fish().getBulletById(seat, bulletId);
  const bool isTorpedo = bullet && bullet->isTorpedo();
  std::vector<FishPtr> caught;
  // Another shot may have killed a fish meanwhile. The odds still use the size of the whole net,
  // dead fish included.
  for (const FishPtr& each : fish)
    if (!each->isDead() && (isTorpedo || isCaught(*each, fish.size()))) caught.push_back(each);
  if (isTorpedo) room_.cannon(seat).modes.removePaoTorpedo();
  settle(seat, caught);
  if (!bullet) return;
  SeaRoom::fish().showBulletHurt(*bullet);
  SeaRoom::fish().removeBullet(bullet);
}

// A fish whose death takes others with it dies last, with the gold of all.
void Catches::settle(int seat, const std::vector<FishPtr>& caught) {
  PaoTai& cannon = room_.cannon(seat);
  FishPtr leader;
  std::vector<engine::Vec2> places;
  int total = 0;
  for (const FishPtr& fish : caught) {
    const int gold = fish->fish().row().LIFE_GOLD_VALUE * cannon.look.getMuliteByLevel();
    total += gold;
    // Only the first such fish leads; a second one dies like the rest.
    if (!leader && takesOthersAlong(fish->fish().getDeadTrigger())) {
      leader = fish;
      continue;
    }
    places.push_back(fish->position());
    fish->fish().setKilledInGroup(leader && leader->fish().getDeadTrigger() == DeadTrigger::wholeGroup);
    die(seat, fish, gold);
  }
  if (!leader) return;
  EffectLayer& effects = SeaRoom::effects();
  if (leader->fish().getDeadTrigger() == DeadTrigger::lightning)
    effects.events.addLightEffect(*leader, places);
  effects.notices.showSpecialGoldNotice(leader->fish().getFishId(), seat, total,
                                        total / cannon.look.getMuliteByLevel());
  die(seat, leader, total);
}

void Catches::die(int seat, const FishPtr& fish, int gold) {
  room_.earn(seat, gold);
  showBonus(seat, *fish, gold);
  if (seat == room_.own()) {
    room_.waitForCoins(gold);
    ++worldMarks().g_CountSelfFishingGoldCnt;
  }
  SeaRoom::fish().addDeadFish(fish);
  stFishDeadInfo info{.seat = static_cast<std::uint32_t>(seat), .count = 1};
  info.entries[0] = {stFishDeadInfo::kGold, gold, 0};
  fish->isbcatch(info);
}

void Catches::showBonus(int seat, const FishObject& fish, int gold) {
  EffectLayer& effects = SeaRoom::effects();
  // Dividing takes the cannon's multiple out again: 300 gold at multiple 10 is shown as 30.
  const int id = fish.fish().getFishId(), multiple = gold / room_.cannon(seat).look.getMuliteByLevel();
  const auto wheel = [this] { return static_cast<std::uint8_t>(1 + room_.chance().below(10)); };
  if (fish.fish().getDeadTrigger() == DeadTrigger::treasureBowl)
    effects.reveals.addJuBaoPen(seat, gold, multiple, id);
  else if (id == kPagodaTurtle)
    effects.reveals.addLingLong(seat, wheel(), wheel(), gold, multiple, id);
  else if (id == kGoldenArowana)
    effects.reveals.addCriticalJinLongEff(seat, 3, gold, multiple, id);
  else if (id == kCardFish)
    effects.items.addOpenCardEff(seat, fish.position(), true);
}
