/*
 * Plays the dragon fight of a desk as a chain of phases: peace, opening, wave, pause, wave, ending
 * and peace again. Steps are delayed through after(), which drops them once another phase has been
 * entered. Within a wave a group is sent, turned towards a seat and attacks it again and again,
 * moving on to the weakest seat when its own has fallen. Meanwhile help() lets the other seats
 * cast skills and notices when the wave is cleared. Life, shield and ailments are kept in the
 * desk's players, so blows, skills, purchases and messages to newcomers share them.
 */
#include "tests/peer/fishing/dragon_nest.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "core/goods.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/seat_map.h"
#include "fishing/world/skill_ids.h"

namespace peer {
namespace {

constexpr std::size_t kFirstSkill = 1;  // of the lines that the hall raises; the first is life
enum Buff { kSilence = 5, kStone = 7, kPoison = 8 };
enum Harm : std::uint8_t { kBleeds = 1, kIsImmune = 2, kGetsBuff = 3 };
constexpr int kFullPrice = 10, kRevivePrice = 20, kFrames = 20;
constexpr double kFirstFight = 30, kBetweenFights = 60, kWave = 45, kTenths = 10;

// Which dragons come in a wave, and when.
struct Arrival {
  double second;
  int fishId, members, shield;
};
// Seconds count from the beginning of the wave and have to stay below kWave, or the wave is over
// before the group comes. The number of lists here is the number of waves; endWave() reads it from
// the array.
const std::vector<Arrival> kWaves[] = {
    {{0, kNestPiranha, 5, 0},
     {7, kSpitter, 4, 0},
     {14, kNestPiranha, 5, 0},
     {21, kShellGuard, 3, 2},
     {27, kYoungNaga, 1, 4}},
    {{0, kSpitter, 5, 0},
     {6, kShamanSquid, 3, 0},
     {12, kStoneCrab, 1, 5},
     {20, kNestPiranha, 5, 0},
     {26, kNagaQueen, 1, 6}},
};

struct Move {
  int skill, points, buff;
};
// The flag picks the other move of those dragons that have two; the rest ignore it. Skill 0 means
// that the dragon does not attack, and attack() tests for it.
Move moveOf(int fishId, bool second) {
  switch (fishId) {
    case kNestPiranha:
      return {2, 15, 0};
    case kSpitter:
      return {3, 5, kPoison};
    case kYoungNaga:
    case kNagaQueen:
      return second ? Move{4, 0, kSilence} : Move{1, 10, 0};
    case kStoneCrab:
      return second ? Move{5, 20, 0} : Move{6, 10, kStone};
    default:
      return {};
  }
}
// As the hall tells the player what he has met.
int greatnessOf(int fishId) {
  return fishId == kNagaQueen ? 2 : fishId == kYoungNaga ? 1 : 0;
}
// This rests on the order of the ids: whatever is numbered from kStoneCrab on counts as big. Big
// ones come from the middle and are counted as bosses.
bool isBig(int fishId) {
  return fishId == kYoungNaga || fishId >= kStoneCrab;
}

}  // namespace

// From the beginning to the end.

void DragonNest::start() {
  comeAfter(kFirstFight);
}

// By themselves, but not into a call: that brings them, too.
void DragonNest::comeAfter(double seconds) {
  constexpr double kSoon = 1;
  after(seconds, [this] {
    // While the player's call still runs, this looks again a second later instead of starting the
    // fight.
    const double called = desk_.player(desk_.own).callEnd;
    desk_.time.now() < called ? comeAfter(kSoon) : startFight();
  });
}

void DragonNest::enter(Phase phase) {
  phase_ = phase;
  // Raising the number makes all steps still waiting in after() void, so whatever the new phase
  // needs must be scheduled after this call, not before it.
  ++phases_;
  underWay_.clear();
}

void DragonNest::startFight(bool callsDragon) {
  // 420 frames are 21 seconds and 220 are 11, at 20 frames a second.
  constexpr int kWithCall = 21 * kFrames, kWithout = 11 * kFrames;
  if (phase_ != Phase::peace) return;
  enter(Phase::opening);
  caught_ = shields_ = bosses_ = 0;
  // Full life, and everything else back to its defaults: no shield, no poison and skills that are
  // ready.
  for (int seat = 0; seat < kAllSeats; ++seat) fighter(seat) = {.blood = lifeOf(seat)};
  const int frames = callsDragon ? kWithCall : kWithout;
  desk_.sea.awaitFight(FishState::dragonStart, frames);
  desk_.push(
      mtDeskSIDragonStart{.ucActionType = callsDragon, .usFightFrame = static_cast<std::uint16_t>(frames)});
  // The first wave waits half a second longer than the frames that were announced.
  after(static_cast<double>(frames) / kFrames + 0.5, [this] { begin(0); });
}

void DragonNest::after(double seconds, std::function<void()> f) {
  // The number is compared, not the phase itself: both waves have the same phase, and a step left
  // over from the first must not run in the second.
  desk_.time.after(seconds, [this, phase = phases_, f = std::move(f)] {
    if (phase == phases_) f();
  });
}

void DragonNest::begin(int wave) {
  wave_ = wave;
  enter(Phase::wave);
  groups_.clear();
  // Groups still to come. Without this number help() would take a gap between two arrivals for a
  // cleared wave.
  coming_ = static_cast<int>(kWaves[wave].size());
  for (const Arrival& each : kWaves[wave])
    after(each.second, [this, each] {
      --coming_;
      send(each.fishId, each.members, each.shield);
    });
  after(3, [this] { help(); });
  // The latest end of the wave. If help() ends it earlier, this timer is void.
  after(kWave, [this] { endWave(); });
}

void DragonNest::endWave() {
  constexpr int kPause = 10 * kFrames;
  if (wave_ + 1 == std::ssize(kWaves)) return end(true);
  enter(Phase::pause);
  // 200 frames are 10 seconds. buy() and tellPause() measure from this moment, though the wave
  // itself begins half a second after it.
  nextWave_ = desk_.time.now() + kPause / kFrames;
  // Shields, ailments and waiting times do not outlast a wave, but lost life does; buy() is there
  // to restore it.
  for (int seat = 0; seat < kAllSeats; ++seat) {
    fighter(seat).skillEnds = {};
    fighter(seat).shield = fighter(seat).poison = 0;
    fighter(seat).silenceEnds = fighter(seat).stoneEnds = 0;
  }
  desk_.sea.awaitFight(FishState::dragonNextWave, kPause);
  tellPause();
  after(static_cast<double>(kPause) / kFrames + 0.5, [this] { begin(wave_ + 1); });
}

// The last seconds, the result with its chests, and the ordinary fish again.
void DragonNest::end(bool isWon) {
  constexpr int kOver = 5;
  constexpr double kReads = 9;
  constexpr int kWoodenBox = 51, kIronBox = 52;
  // Blows and damage can each find that nobody is left; a second call must neither restart the
  // ending nor pay again.
  if (phase_ == Phase::ending) return;
  enter(Phase::ending);
  desk_.sea.announceEnd(kOver * kFrames);
  desk_.push(mtDeskSIDragonOver{.usOverTime = kOver * kFrames});
  mtDeskSIDragonResult result{.ucResultType = isWon,
                              .iScoreBoss = 100 * bosses_,
                              .iKillSmallDragonNum = 10 * caught_,
                              .iKillBigDragonNum = 20 * shields_};
  // A wave also ends by time alone, so the fight can be won without a catch or a broken shield.
  // Then there are no chests.
  const bool hasFought = caught_ + shields_ + bosses_ > 0;
  if (isWon && hasFought)
    for (const mtGoodsVal& prize : {mtGoodsVal{kWoodenBox, 2}, {kIronBox, 1}, {kDiamond, 10}})
      result.kGoods[result.sGoodsNum++] = prize;
  for (const mtGoodsVal& prize : std::span(result.kGoods, result.sGoodsNum))  // also if he leaves at once
    desk_.earn(desk_.own, prize.usType, prize.uiNum);
  // The result is shown after the last 5 seconds. If nobody listens at that moment it is kept, and
  // tellAgain() hands it over if the player is back before peace begins.
  after(kOver, [this, result] {
    if (!desk_.isListening) unheard_ = result;
    desk_.push(result);
  });
  // 5 + 9 seconds after the end began, ordinary play returns.
  after(kOver + kReads, [this] {
    enter(Phase::peace);
    unheard_.reset();
    groups_.clear();
    for (int seat = 0; seat < kAllSeats; ++seat) fighter(seat) = {.blood = lifeOf(seat)};
    desk_.push(mtDeskSIDragonEnd{.usRefreshNorId = static_cast<std::uint16_t>(desk_.sea.endFight())});
    // This has to come after enter(): scheduled before it, the next fight would belong to the old
    // phase and never begin.
    comeAfter(kBetweenFights);
  });
}

// Dragons.

void DragonNest::send(int fishId, int members, int shield) {
  constexpr int kTracks[] = {201, 203, 205, 207};
  constexpr int kApart = 70, kLate = 4;
  desk_.world.greatestDragon = std::max(desk_.world.greatestDragon, greatnessOf(fishId));
  Group& group = groups_[++lastGroup_];
  // Born a few frames ahead, so the message can arrive before the dragons are due.
  const int born = desk_.sea.frame() + kLate;
  const int track = isBig(fishId)  // they appear in a show of their own
                        ? desk_.fromTheMiddle()
                        : kTracks[desk_.chance.below(static_cast<int>(std::size(kTracks)))];
  group.way = {.usFrame = static_cast<std::uint16_t>(born)};
  group.fish.usDragonId = lastGroup_;
  group.fish.ucNumTrack = 1;
  group.fish.stTrack[0].usTrackId = static_cast<std::uint16_t>(track);
  for (int i = 0; i < members; ++i) {
    // Members line up around the first, by turns on either side: for five of them the rows are 0,
    // 1, -1, 2, -2 and the offsets 0, 70, -70, 140, -140.
    const int row = (i + 1) / 2 * (i % 2 ? 1 : -1);
    const std::uint32_t uid = desk_.sea.addDragon(lastGroup_, i,
                                                  {.fishId = fishId,
                                                   .trackId = track,
                                                   .bornFrame = born,
                                                   .offset = {0, static_cast<float>(row * kApart)},
                                                   .shield = shield});
    group.fish.stSingle[group.fish.ucNumSingle++] = {.uiId = uid,
                                                     .usFishId = static_cast<std::uint16_t>(fishId),
                                                     .sOffY = static_cast<std::int16_t>(row * kApart)};
  }
  desk_.push(mtDeskSIDragonFishAdd{.usBornFrame = static_cast<std::uint16_t>(born),
                                   .kFish = group.fish,
                                   .sParam = static_cast<std::int16_t>(shield)});
  constexpr double kSwims = 5;
  // Groups go round the living seats. The second condition stops the search when nobody is alive,
  // as it would otherwise never end.
  do nextSeat_ = (nextSeat_ + 1) % kAllSeats;
  while (!isAlive(nextSeat_) && weakest() >= 0);
  // The seat is taken by value, because the next group moves nextSeat_ on before this one turns.
  after(kSwims, [this, id = lastGroup_, seat = nextSeat_] { turn(id, seat); });
}

// Groups keep the ids of their fallen members, so who is left is asked of the sea each time. An
// unknown group gives an empty list, which ends its chain of turns and attacks.
std::vector<std::uint32_t> DragonNest::living(std::uint16_t group) const {
  std::vector<std::uint32_t> found;
  const auto each = groups_.find(group);
  if (each == groups_.end()) return found;
  for (const mtDragonSingle& member : std::span(each->second.fish.stSingle, each->second.fish.ucNumSingle))
    if (desk_.sea.find(member.uiId)) found.push_back(member.uiId);
  return found;
}

void DragonNest::turn(std::uint16_t id, int seat) {
  constexpr int kSeconds = 3;
  constexpr float kBefore = 150;
  const auto members = living(id);
  if (members.empty()) return;
  const int frame = desk_.sea.frame() + 2;
  // All living members get the same way, from the place of the first of them.
  const engine::Vec2 from = desk_.sea.place(*desk_.sea.find(members.front()));
  // Kept with the group, so that tellAgain() can send the current way and not the one it was born
  // with.
  groups_[id].way = {.usFrame = static_cast<std::uint16_t>(frame),
                     .cTarget = -1,
                     .ucSeatId = static_cast<std::uint8_t>(seat),
                     .sPosX = static_cast<std::int16_t>(from.x),
                     .sPosY = static_cast<std::int16_t>(from.y),
                     .sTime = kSeconds};
  const UserSeat place = SeatMap(0).onScreen(seat);
  // They stop 150 away from the seat's anchor; the sign depends on whether the seat is at the top
  // or the bottom.
  const engine::Vec2 to = seatAnchor(place) + engine::Vec2{0, isTop(place) ? -kBefore : kBefore};
  for (const std::uint32_t uid : members) desk_.sea.turn(uid, {from, to, frame, kSeconds * kFrames});
  desk_.push(mtDeskSIFishChangeTrack{.usCombId = id, .kTrack = groups_[id].way});
  after(kSeconds + 0.5, [this, id, seat] { attack(id, seat); });
}

// One after the other.
void DragonNest::attack(std::uint16_t id, int seat) {
  constexpr double kBetween = 2.5, kFlies = 1.4;
  const auto members = living(id);
  if (members.empty()) return;
  // The target has fallen since: the group swims to the weakest living seat and attacks from
  // there. With nobody left its chain ends.
  if (!isAlive(seat)) {
    const int next = weakest();
    return next < 0 ? void() : turn(id, next);
  }
  const std::uint32_t uid =
      members[static_cast<std::size_t>(desk_.chance.below(static_cast<int>(members.size())))];
  // The number of the attack also chooses the move: each third one, counted over all groups
  // together, is the second move. So 3, 6 and 9 may silence where 1 and 2 bleed.
  const Move move = moveOf(desk_.sea.find(uid)->fishId, ++lastAttack_ % 3 == 0);
  if (move.skill != 0) {
    const engine::Vec2 from = desk_.sea.place(*desk_.sea.find(uid));
    const mtDeskFishAttack attack{.uiObjectId = static_cast<std::uint32_t>(seat),
                                  .usAttackId = lastAttack_,
                                  .sSkillId = static_cast<std::int16_t>(move.skill),
                                  .uiFishId = uid,
                                  .usParam = static_cast<std::uint16_t>(desk_.sea.frame()),
                                  .sPosX = static_cast<std::int16_t>(from.x),
                                  .sPosY = static_cast<std::int16_t>(from.y)};
    // Remembered until strike() takes it out, so that a newcomer can be told of blows still in
    // flight.
    underWay_[lastAttack_] = attack;
    desk_.push(mtDeskSIFishAttack{.uiObjectId = attack.uiObjectId,
                                  .usAttackId = attack.usAttackId,
                                  .sSkillId = attack.sSkillId,
                                  .uiFishId = uid});
    after(kFlies, [this, attack = lastAttack_, uid, move, seat] { strike(attack, uid, move.skill, seat); });
  }
  // A blow lands after 1.4 seconds, before the group's next one at 2.5. The members are looked up
  // anew then.
  after(kBetween, [this, id, seat] { attack(id, seat); });
}

// The fewer sit there, the less a blow hurts: alone one can hold out, but not without the skills.
int DragonNest::softened(int points) const {
  int players = 0;
  for (int seat = 0; seat < kAllSeats; ++seat) players += desk_.isTaken(seat);
  // Rounded up, so a blow with points never sinks to nothing while somebody sits there. If there
  // are four seats, 15 points against one player become (15 + 3) / 4 = 4; a move of 0 points stays
  // 0.
  return (points * players + kAllSeats - 1) / kAllSeats;
}

void DragonNest::strike(std::uint16_t attackId, std::uint32_t uid, int skillId, int seat) {
  constexpr int kCharge = 2;
  underWay_.erase(attackId);
  const auto* const fish = desk_.sea.find(uid);
  // The dragon may have been caught or the seat may have fallen during the flight. Then the blow
  // is lost and no result is sent.
  if (!fish || !isAlive(seat)) return;
  // Only the skill travels with the blow, so the move is found again by trying the first and then
  // the second.
  Move move = moveOf(fish->fishId, false);
  if (move.skill != skillId) move = moveOf(fish->fishId, true);
  move.points = softened(move.points);
  // The move had to be read before this, as the fish is taken away here.
  if (skillId == kCharge) desk_.sea.kill(uid);  // it is gone with the blow
  mtDeskSIFishAttackResult result{.usAttackId = attackId};
  const auto add = [&result](Harm kind, int value) {
    result.aucResult[result.ucNum] = kind;
    result.asValue[result.ucNum++] = static_cast<std::int16_t>(value);
  };
  Fighter& hit = fighter(seat);
  // The shield takes what it can and the life pays the rest: 10 points against a shield of 6 leave
  // no shield and cost 4 life.
  const int absorbed = std::min(hit.shield, move.points);
  hit.shield -= absorbed;
  hit.blood -= std::min(hit.blood, move.points - absorbed);
  if (absorbed > 0) add(kIsImmune, absorbed);
  if (move.points > absorbed) add(kBleeds, move.points - absorbed);
  // A shield that took any of the blow also keeps the ailment off. Silence has no points for a
  // shield to absorb, so it gets through regardless.
  if (move.buff != 0 && absorbed == 0) add(kGetsBuff, move.buff);
  desk_.push(result);
  if (move.buff != 0 && absorbed == 0) give(seat, move.buff, uid);
  // No living seat is left, so the fight is lost.
  if (weakest() < 0) end(false);
}

void DragonNest::give(int seat, int buff, std::uint32_t caster) {
  stSkillBuffInfo spell;
  desk_.tables.rows().getSkillBuffInfo(buff, spell);
  const double end = desk_.time.now() + spell.buff_time;
  if (buff == kStone) fighter(seat).stoneEnds = end;
  if (buff == kSilence) {
    fighter(seat).silenceEnds = end;
    fighter(seat).silencer = caster;
  }
  // A new dose sets the count back to five. The timers are started only from zero, since a chain
  // that is still counting simply goes on with the new number.
  if (buff == kPoison && std::exchange(fighter(seat).poison, 5) == 0) poison(seat);
}

void DragonNest::poison(int seat) {
  constexpr double kEvery = 2;
  constexpr int kPoints = 3;
  // Each round schedules the next. A full dose is five rounds, 2 seconds apart, of 3 points: 15 in
  // 10 seconds. A cleaning sets the count to 0, and the next round stops there.
  after(kEvery, [this, seat] {
    if (fighter(seat).poison == 0 || !isAlive(seat)) return;
    --fighter(seat).poison;
    hurt(seat, kPoints);
    poison(seat);
  });
}

void DragonNest::hurt(int seat, int points) {
  Fighter& hit = fighter(seat);
  // Capped at the life that is left, so the message tells the real loss. A seat already at 0
  // returns here and cannot end the fight once more.
  points = std::min(points, hit.blood);
  if (points == 0) return;
  hit.blood -= points;
  desk_.push(mtDeskSIDragonDot{.ucDotType = kBleeds,
                               .sValue = static_cast<std::int16_t>(points),
                               .ucSeatId = static_cast<std::uint8_t>(seat)});
  if (weakest() < 0) end(false);
}

// The team.

// The player raises his dragon in the hall.
const OwnNest& DragonNest::ownOf(int seat) const {
  // Other seats, and a player without a nest, use these default values. It is static because a
  // reference to it is returned.
  static const OwnNest kOfOthers;
  return seat == desk_.own && desk_.world.nest ? *desk_.world.nest : kOfOthers;
}

// The living seat with the least life, the lower seat among equals. The result -1 also serves as
// the test that the whole team has fallen.
int DragonNest::weakest() const {
  int found = -1;
  for (int seat = 0; seat < kAllSeats; ++seat)
    if (isAlive(seat) && (found < 0 || fighter(seat).blood < fighter(found).blood)) found = seat;
  return found;
}

void DragonNest::help() {
  constexpr double kPause = 4;
  const int seat = desk_.chance.below(kAllSeats), target = weakest();
  // One seat is drawn each round. If it is the player's own or a fallen one, nobody helps this
  // time; the player uses his skills himself.
  if (seat != desk_.own && isAlive(seat) && target >= 0) {
    // Poison goes first, then life below two thirds, and a shield if neither applies. With a life
    // of 100 healing starts below 66, as the division drops the rest.
    const int skill = fighter(target).poison > 0                       ? E_SKILL_CLEAN
                      : fighter(target).blood < lifeOf(target) * 2 / 3 ? E_SKILL_HEAL
                                                                       : E_SKILL_SHIELD;
    if (fighter(seat).skillEnds[static_cast<std::size_t>(skill - E_SKILL_SHIELD)] <= desk_.time.now())
      cast(seat, skill, target);
  }
  // This is also true while no group has come yet, hence the test of coming_ beside it.
  const bool isCleared =
      std::ranges::all_of(groups_, [this](const auto& each) { return living(each.first).empty(); });
  if (coming_ == 0 && isCleared) return endWave();
  after(kPause, [this] { help(); });
}

void DragonNest::use(const mtDeskCIUserUseSkill& request) {
  const int skill = request.sSkillId;
  const auto refuse = [&](std::int16_t result) {
    desk_.reply(mtDeskCRUserUseSkill{
        .ucUserSeatId = request.ucUserSeatId, .sResult = result, .sSkillId = request.sSkillId});
  };
  if (phase_ != Phase::wave || !skills::isOfTeam(skill) || !isAlive(desk_.own))
    return refuse(FAIL_SHOOT_DISABLE);
  if (fighter(desk_.own).skillEnds[static_cast<std::size_t>(skill - E_SKILL_SHIELD)] > desk_.time.now())
    return refuse(FAIL_SHOOT_DISABLE);
  // The target is a seat for type 0 and a fish for type 1; each has to be there still.
  if (request.ucDestObjType == 0 && !isAlive(request.iDestObjId)) return refuse(FAIL_SHOOT_DISABLE);
  if (request.ucDestObjType == 1) {
    if (!desk_.sea.find(static_cast<std::uint32_t>(request.iDestObjId))) return refuse(FAIL_SHOOT_DISABLE);
    // Aimed at a dragon, the skill is passed on to the desk and returns before cast(), so no
    // waiting time begins.
    return desk_.push(mtDeskSIUserUseSkill{.ucUserSeatId = request.ucUserSeatId,
                                           .sSkillId = request.sSkillId,
                                           .ucDestObjType = 1,
                                           .iDestObjId = request.iDestObjId});
  }
  cast(desk_.own, skill, request.iDestObjId);
}

void DragonNest::cast(int seat, int skill, int target) {
  // The skill's distance from E_SKILL_SHIELD is its place in skillEnds and, one further, its line
  // in the nest's table. The ids of the team's skills have to stay in that order.
  const auto place = static_cast<std::size_t>(skill - E_SKILL_SHIELD);
  const int value = ownOf(seat).line(kFirstSkill + place).usResultValue;
  Fighter &helps = fighter(seat), &helped = fighter(target);
  // A new shield replaces what was left of the old one; the two do not add up.
  if (skill == E_SKILL_SHIELD) helped.shield = value;
  // Silence is not lifted by this.
  if (skill == E_SKILL_CLEAN) helped.poison = 0, helped.stoneEnds = 0;
  if (skill == E_SKILL_HEAL) helped.blood = std::min(lifeOf(target), helped.blood + value);
  // One cast makes all skills of the seat wait, each for its own time. The table counts in tenths,
  // so 150 is 15 seconds.
  for (std::size_t i = 0; i < helps.skillEnds.size(); ++i)
    helps.skillEnds[i] = desk_.time.now() + ownOf(seat).line(kFirstSkill + i).usCDTime / kTenths;
  desk_.push(mtDeskSIUserUseSkill{.ucUserSeatId = static_cast<std::uint8_t>(seat),
                                  .sSkillId = static_cast<std::int16_t>(skill),
                                  .iDestObjId = target});
}

// Between the waves.
void DragonNest::buy(const mtDeskCIDragonSupply& supply) {
  constexpr double kLate = 5;  // what is bought may be on its way
  const bool revives = supply.ucSupplyId == 1;
  const int price = revives ? kRevivePrice : kFullPrice;
  Fighter& own = fighter(desk_.own);
  const auto refuse = [&](std::int16_t result) {
    desk_.reply(mtDeskCRDragonSupply{.ucSupplyId = supply.ucSupplyId, .sResult = result});
  };
  // In the first wave nextWave_ still holds a time long past, so nothing is sold. In the pause and
  // shortly after it the test passes.
  const bool isOffered =
      (phase_ == Phase::pause || phase_ == Phase::wave) && desk_.time.now() < nextWave_ + kLate;
  // Reviving needs a life of exactly 0; filling up needs one above 0 and below full. The wrong
  // kind for the moment is refused like a full life.
  const bool isNeeded = revives == (own.blood == 0) && own.blood < lifeOf(desk_.own);
  if (!isOffered || !isNeeded) return refuse(FAIL_LIFE_MAX);
  if (desk_.owned(desk_.own, kDiamond) < price) return refuse(FAIL_DIAMOND_NOT_ENOUGH);
  desk_.earn(desk_.own, kDiamond, -price);
  own.blood = lifeOf(desk_.own);
  desk_.push(mtDeskCIDragonSupply{.ucSupplyId = supply.ucSupplyId,
                                  .sCostDiamond = static_cast<std::int16_t>(price),
                                  .ucSeatId = static_cast<std::uint8_t>(desk_.own)});
}

// Catches.

bool DragonNest::takesHit(int seat, std::uint32_t uid, std::int64_t stake) {
  constexpr double kBreaks = 0.25;
  constexpr int kPays = 3;
  const auto* const fish = desk_.sea.find(uid);
  // False means that no shield was in the way, and the caller has to treat the shot as one on the
  // fish itself.
  if (phase_ != Phase::wave || !fish || fish->shield == 0) return false;
  // One hit in four, on average, breaks something; the others are swallowed without pay but still
  // count as taken.
  if (!desk_.happens(kBreaks) || desk_.sea.breakShield(uid) == 0) return true;
  // Three times the stake: a shot of 100 earns 300.
  desk_.earn(seat, kGold, kPays * stake);
  if (seat == desk_.own) ++shields_;
  desk_.push(mtDeskSIShieldBroken{.ucSeatId = static_cast<std::uint8_t>(seat),
                                  .sShieldNum = 1,
                                  .uiFishID = uid,
                                  .uiGold = static_cast<std::uint32_t>(kPays * stake)});
  return true;
}

void DragonNest::count(int seat, const std::vector<Catch>& fish) {
  // Other seats' catches are left out, because these numbers make up the player's own result: 12
  // small dragons and 1 big one give 120 and 100 there.
  if (phase_ == Phase::wave && seat == desk_.own)
    for (const Catch& each : fish) ++(isBig(each.fish.fishId) ? bosses_ : caught_);
}

// Who comes in the middle.

void DragonNest::describe(int seat, mtDeskSIUserInfo& user) const {
  enum : std::uint8_t { kBlood = 1, kFirstType = 2 };
  const Fighter& player = fighter(seat);
  // Life comes first, then the skills in the order of skillEnds. Only the first of them, the
  // shield, has a current value.
  user.kSkillUser[user.ucSkillUserNum++] = {.ucSkillType = kBlood,
                                            .usValue = static_cast<std::uint16_t>(lifeOf(seat)),
                                            .usCurrent = static_cast<std::uint16_t>(player.blood)};
  for (std::size_t i = 0; i < player.skillEnds.size(); ++i) {
    const levelUpInfo skill = ownOf(seat).line(kFirstSkill + i);
    const double left = std::max(0.0, player.skillEnds[i] - desk_.time.now());
    user.kSkillUser[user.ucSkillUserNum++] = {
        .ucSkillType = static_cast<std::uint8_t>(kFirstType + i),
        .usCdTotal = skill.usCDTime,
        .usCdLeft = static_cast<std::uint16_t>(left * kTenths),
        .usValue = skill.usResultValue,
        .usCurrent = static_cast<std::uint16_t>(i == 0 ? player.shield : 0)};
  }
  const auto add = [&user](Buff buff, double seconds, std::uint32_t caster = 0) {
    // An ailment that has passed is left out, which also keeps a negative time from being cast to
    // an unsigned one.
    if (seconds <= 0) return;
    user.ausDragonInfo1[user.ucDragonInfoNum] = buff;
    user.ausDragonInfo2[user.ucDragonInfoNum] = static_cast<std::uint16_t>(std::ceil(seconds));
    user.auiDragonInfo3[user.ucDragonInfoNum++] = caster;
  };
  // Each round left stands for 2 seconds, so a full dose is told as 10.
  add(kPoison, 2 * player.poison);
  add(kStone, player.stoneEnds - desk_.time.now());
  // Silence is told only while the dragon that cast it is still in the sea.
  if (desk_.sea.find(player.silencer)) add(kSilence, player.silenceEnds - desk_.time.now(), player.silencer);
}

void DragonNest::tellPause() const {
  if (phase_ != Phase::pause) return;
  const double left = std::max(0.0, nextWave_ - desk_.time.now());
  // The pause is told in frames: 4.3 seconds left are 86.
  desk_.push(mtDeskSIDragonNext{.usFightFrame = static_cast<std::uint16_t>(std::lround(left * kFrames)),
                                .sWaveArg1 = kFullPrice,
                                .sWaveArg2 = kRevivePrice});
}

void DragonNest::tellAgain() {
  // Taken out while it is read, so the missed result is told once.
  if (const auto result = std::exchange(unheard_, std::nullopt)) desk_.push(*result);
  if (phase_ != Phase::wave) return;
  std::vector<const Group*> all;
  for (const auto& [id, group] : groups_)
    if (!living(id).empty()) all.push_back(&group);
  // The first number is the total of groups; the second, set below, is how many went out in
  // earlier messages.
  mtDeskSIGroupCur push{.usParam1 = static_cast<std::uint16_t>(all.size())};
  for (std::size_t i = 0; i < all.size(); ++i) {
    Group group = *all[i];
    // The copy is filled again from the start with those still in the sea, while the original is
    // read. An id of 0 marks an unused place.
    group.fish.ucNumSingle = 0;
    for (const mtDragonSingle& member : all[i]->fish.stSingle)
      if (member.uiId && desk_.sea.find(member.uiId)) group.fish.stSingle[group.fish.ucNumSingle++] = member;
    push.kTrack[push.ucGroupNum] = group.way;
    push.kGroup[push.ucGroupNum++] = group.fish;
    // Sent when the message is full or the last group is in. If it held 4, five groups would go as
    // 4 with a second number of 0, then 1 with a second number of 4.
    if (push.ucGroupNum < std::size(push.kGroup) && i + 1 < all.size()) continue;
    desk_.push(push);
    push = {.usParam1 = push.usParam1, .usParam2 = static_cast<std::uint16_t>(i + 1)};
  }
  mtDeskSIFishAttackCur attacks{};
  for (const auto& [id, attack] : underWay_) attacks.kAttack[attacks.ucAttackNum++] = attack;
  desk_.push(attacks);
}

}  // namespace peer
