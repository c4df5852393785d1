/*
 * Plays the other seats of the room on one timer. Each tick lets every rival aim, wait or shoot,
 * and then looks for bullets of theirs that touch fish and passes those hits to the room's
 * catches. Targets, pauses and bullet numbers are kept for each seat between ticks.
 */
#include "tests/sea/rivals.h"

#include <cmath>
#include <numbers>

#include "engine/timers.h"
#include "tests/sea/sea_room.h"

using engine::Vec2;

namespace {

constexpr int kAllSeats = 4;

// As its player sees it: his cannon stands at his lower edge.
float angleTo(const PaoTai& cannon, Vec2 target) {
  const Vec2 way = target - cannon.firing.pivot();
  const float side = isTop(cannon.getUserSeat()) ? -1.0f : 1.0f;
  // With x given first, 0 degrees is straight ahead: from a lower seat, a fish 100 to the right
  // and 100 up stands at 45.
  return std::atan2(way.x * side, way.y * side) * 180 / std::numbers::pi_v<float>;
}

}  // namespace

void Rivals::sit() {
  constexpr int kLevels[] = {6, 18, 30, 45}, kSkins[] = {1, 10, 12, 14};
  for (int seat = 0; seat < kAllSeats; ++seat)
    if (seat != room_.own()) room_.sit(seat, kLevels[seat], kSkins[seat]);
  engine::every(room_.view(), "rivals", 0.05, [this](double seconds) { play(seconds); });
}

void Rivals::play(double seconds) {
  for (int seat = 0; seat < kAllSeats && areShooting_; ++seat)
    if (seat != room_.own()) play(seat, players_[static_cast<std::size_t>(seat)], seconds);
  // Outside the loop, so bullets already under way still hit after the shooting is switched off.
  reportHits();
}

void Rivals::play(int seat, Player& player, double seconds) {
  player.pause -= seconds;
  const bool isLost = !player.target || player.target->isDead() || player.target->isOutScreen();
  // A new target always brings a new pause, so no shot falls in the same tick. If there is no
  // fish, the next tick looks again.
  if (player.shots <= 0 || isLost) {
    player.target = room_.anyFish();
    player.shots = 3 + room_.chance().below(12);
    player.pause = room_.chance().between(0.3f, 2.5f);
  }
  if (player.pause > 0 || !player.target) return;
  player.pause = 1.5 * room_.cannon(seat).getShotScale() / 1000;
  --player.shots;
  shootAt(seat, player);
}

void Rivals::shootAt(int seat, Player& player) {
  PaoTai& cannon = room_.cannon(seat);
  const auto bullet = cannon.firing.shotOneBulletByAngle(angleTo(cannon, player.target->position()), {});
  if (!bullet) return;
  // Numbers run from 1 to 255 and then start at 1 again; 0 is left out.
  player.bulletId = player.bulletId == 255 ? 1 : static_cast<std::uint8_t>(player.bulletId + 1);
  bullet->setId(player.bulletId);
  SeaRoom::fish().addBullet(bullet);
  // Filled up before the shot is paid, so his gold does not fall below zero.
  if (room_.gold(seat) < cannon.look.getMuliteByLevel()) room_.earn(seat, 50'000);  // he has gone shopping
  room_.earn(seat, -cannon.look.getMuliteByLevel());
}

// The server hears of them from their own games.
void Rivals::reportHits() {
  // Goes through a copy, so the loop does not depend on the manager's list staying unchanged.
  for (const auto& bullet : std::vector(SeaRoom::fish().bullets())) {
    if (bullet->isSelf() || !bullet->canHurt()) continue;
    const auto hit = SeaRoom::fish().selectFish(bullet->position(), 4);
    if (hit.empty()) continue;
    // The answer takes longer than a tick, so without this the same bullet would be reported again
    // before it is removed.
    bullet->setCanHurt(false);
    room_.catches().hit(bullet->getUserSeatId(), bullet->getId(), hit);
  }
}
