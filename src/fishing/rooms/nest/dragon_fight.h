// A fight in the dragon nest, as the server tells it: when it begins, which dragons come, whom they attack,
// what that costs, the pause between two waves, and the end. What is seen of it at large is in the scenes.
#pragma once

#include <array>
#include <map>
#include <memory>

#include "fishing/rooms/nest/fight_panels.h"
#include "fishing/rooms/nest/fight_rules.h"
#include "fishing/rooms/nest/fight_scenes.h"
#include "fishing/rooms/nest/fight_skills.h"
#include "fishing/rooms/nest/nest_look.h"
#include "fishing/rooms/purse.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/sea_state.h"
#include "fishing/rooms/seats.h"
#include "fishing/world/fish_state.h"
#include "net/protocol/dragon_desk.h"

class DragonFight : public RoomPart {
 public:
  DragonFight(RoomFrame& frame, Seats& seats, Purse& gold, SeaState& sea, NestLook& look, FightSkills& skills,
              FightScenes& scenes, FightPanels& panels);

  void reset() override;
  void clear() override;
  void seated(const mtDeskSIUserInfo& user) override;
  void seaCame() override;
  void refresh() override;

 private:
  struct Buff {
    int id, value;
    std::uint32_t caster;
  };

  void removePanels();
  void setWave(bool isWave);
  void refused(const mtDeskCRBulletAdd& shot);
  static void awaitFight(FishState until, int frames);
  void dealDeskSIDragonStart(const mtDeskSIDragonStart& start);
  void dealDeskSIDragonNext(const mtDeskSIDragonNext& next);
  void dealDeskSIDragonOver(const mtDeskSIDragonOver& over);
  void dealDeskSIDragonResult(const mtDeskSIDragonResult& result);
  void dealDeskSIDragonEnd(const mtDeskSIDragonEnd& end);

  static void beginWave();
  void dealDeskSIDragonFishAdd(const mtDeskSIDragonFishAdd& added);
  void dealkSIGroupCur(const mtDeskSIGroupCur& groups);
  void dealDeskSIFishChangeTrack(const mtDeskSIFishChangeTrack& change);

  void dealDeskSIFishAttack(const mtDeskSIFishAttack& attack);
  void dealDeskSIFishAttackResult(const mtDeskSIFishAttackResult& result);
  void fishAttackOnePlayerResult(const fight::Attack& attack, int seat, int kind, int value);
  void dealDeskSIFishAttackCur(const mtDeskSIFishAttackCur& running);
  void restoreBuffs(int seat);
  void restoreShield(int seat);
  void hurt(int seat, int kind, int value, int buff) const;
  void dealDeskSIShieldBroken(const mtDeskSIShieldBroken& broken);
  void dealDeskSIDragonSupply(const mtDeskCIDragonSupply& bought);

  Seats& seats_;
  Purse& gold_;
  SeaState& sea_;
  NestLook& look_;
  FightSkills& skills_;
  FightScenes& scenes_;
  FightPanels& panels_;
  std::map<std::uint16_t, fight::Attack> attacks_;  // announced, by their id
  std::array<std::vector<Buff>, kSeats> buffs_;     // that the server has told of, until the attacks come
  std::array<int, kSeats> shields_{};               // points, likewise, until there is a fight
  std::weak_ptr<engine::Node> destroyed_;           // words over the own cannon
  bool hasAllGroups_ = false;
  bool isWave_ = false;  // dragons are there, or the next ones are awaited
};
