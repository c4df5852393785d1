// Bullets, and what they catch.
#pragma once

#include <array>
#include <functional>
#include <optional>
#include <vector>

#include "tests/peer/fishing/desk_core.h"

namespace peer {

// What one hit brings, before it is written down.
struct Catch {
  ServerSea::Fish fish;
  std::int64_t gold = 0;
  std::uint8_t critical = 0;
  std::int64_t stake = 0;  // of the shot: what a value of 1 pays
};

class Shots {
 public:
  explicit Shots(DeskCore& desk) : desk_(desk) {}

  void add(const mtDeskCIBulletAdd& shot);  // the player's
  void hit(const mtDeskCIFishing& hit);
  mtDeskSIBulletCur flying() const;
  bool isFlying(int seat) const;
  void forget(int seat) { bullets_[static_cast<std::size_t>(seat)] = {}; }

  // Somebody else's, aimed at a fish that it reaches after a while.
  void shootAt(int seat, std::uint32_t uid);

  bool nextCatches = false;  // the player's next hit that meets a fish, whatever the chance

  // Hears of every catch before the client does, while the fish are still alive there.
  std::function<void(int seat, const std::vector<Catch>&)> catches;
  // Hears of every catch after it has been told and booked.
  std::function<void(int seat, const std::vector<Catch>&)> caught;
  // Takes the hits on a fish that is not caught like others.
  std::function<bool(int seat, std::uint32_t uid, std::int64_t stake)> takesHit;

 private:
  struct Bullet {
    int level = 1, skill = 0;
    std::int64_t stake = 0;  // what a value of 1 pays
    std::int8_t angle = 0;
    engine::Vec2 aim;  // of a bomb
    double fired = 0;
  };
  using Bullets = std::array<std::optional<Bullet>, 256>;

  std::int16_t refusal(const mtDeskCIBulletAdd& shot) const;
  void fire(int seat, const mtDeskCIBulletAdd& shot);
  void settle(int seat, std::uint8_t bulletId, const std::vector<std::uint32_t>& uids);
  std::vector<Catch> haul(int seat, const Bullet& bullet, const std::vector<std::uint32_t>& uids);
  // The fish with all that its death takes along.
  std::vector<Catch> companyOf(const ServerSea::Fish& fish, std::int64_t stake, mtDeskSIFishing& show);
  double chanceOf(const Bullet& bullet, std::int64_t worth, int hits) const;
  void tell(int seat, std::uint8_t bulletId, const Bullet& bullet, const std::vector<Catch>& haul);
  void pay(const Bullet& bullet, const Catch& each, mtDeskSIFishing& push);  // the last one of the push
  engine::Vec2 muzzle(int seat) const;

  DeskCore& desk_;
  std::array<Bullets, kAllSeats> bullets_;
  std::array<std::uint8_t, kAllSeats> lastId_{};
  mtDeskSIFishing show_{};  // of the hit that is being settled: where wheels stop
};

}  // namespace peer
