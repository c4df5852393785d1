// The dragon nest: after a while of ordinary fish, or when a player summons them, dragons come in two waves,
// turn against single cannons and attack. The others at the desk help with their skills.
#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <vector>

#include "net/protocol/dragon_desk.h"
#include "tests/peer/fishing/desk_core.h"
#include "tests/peer/fishing/shots.h"

namespace peer {

class DragonNest {
 public:
  explicit DragonNest(DeskCore& desk) : desk_(desk) {}

  void start();  // the first fight comes by itself
  void startFight(bool callsDragon = true);
  void hurt(int seat, int points);  // until nothing is left; a shield takes it first
  bool isFighting() const { return phase_ != Phase::peace; }

  // The player's.
  void use(const mtDeskCIUserUseSkill& skill);
  void buy(const mtDeskCIDragonSupply& supply);

  bool takesHit(int seat, std::uint32_t uid, std::int64_t stake);  // on its shield
  void count(int seat, const std::vector<Catch>& fish);
  void describe(int seat, mtDeskSIUserInfo& user) const;
  // To who has just come: before the sea that the next wave is awaited, and he can revive his cannon; after it the
  // dragons that are there, or the result that he has missed.
  void tellPause() const;
  void tellAgain();

 private:
  enum class Phase { peace, opening, wave, pause, ending };
  struct Group {
    mtDragonFish fish{};
    mtSelectTrack way{};  // on its tracks from a frame on, or towards a seat
  };

  void comeAfter(double seconds);
  void enter(Phase phase);
  void after(double seconds, std::function<void()> f);  // unless another phase has begun by then
  void begin(int wave);
  void send(int fishId, int members, int shield);
  void turn(std::uint16_t group, int seat);
  void attack(std::uint16_t group, int seat);
  int softened(int points) const;
  void strike(std::uint16_t attackId, std::uint32_t fish, int skillId, int seat);
  void give(int seat, int buff, std::uint32_t caster);
  void poison(int seat);
  void help();
  void cast(int seat, int skillId, int target);
  void endWave();
  void end(bool isWon);

  const OwnNest& ownOf(int seat) const;
  int lifeOf(int seat) const { return ownOf(seat).line(0).usResultValue; }
  int weakest() const;  // a living seat
  bool isAlive(int seat) const { return desk_.isTaken(seat) && fighter(seat).blood > 0; }
  Fighter& fighter(int seat) const { return desk_.player(seat).fighter; }
  std::vector<std::uint32_t> living(std::uint16_t group) const;

  DeskCore& desk_;
  Phase phase_ = Phase::peace;
  int phases_ = 0, wave_ = 0, nextSeat_ = 0, coming_ = 0;
  double nextWave_ = 0;  // begins then
  std::uint16_t lastGroup_ = 0, lastAttack_ = 0;
  std::map<std::uint16_t, Group> groups_;
  std::map<std::uint16_t, mtDeskFishAttack> underWay_;  // attacks, by their id
  int caught_ = 0, shields_ = 0, bosses_ = 0;           // by the player
  std::optional<mtDeskSIDragonResult> unheard_;
};

}  // namespace peer
