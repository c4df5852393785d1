// The three skills of a duel: rage, a silence aimed at another cannon, and a torpedo.
#pragma once

#include <array>
#include <string>

#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/rooms/skills/skill_use.h"
#include "ui/kit/sliding_panel.h"

class PkSkillBar : public SkillBar {
 public:
  static constexpr int kButtons = 3;  // from skills::kDuelRage on
  static std::string buttonName(int i);

  PkSkillBar(RoomFrame& frame, Seats& seats) : SkillBar(frame, seats) {}

  engine::Node* getSkillCDNode(int id) const override;
  void skillOutActive(int id) override;

  void build(engine::Node& layout) override;
  void load() override {}
  void brush() override;
  void refresh() override;

 private:
  std::array<SlidingPanel, kButtons> buttons_;
};

class PkSkillUse : public SkillUse {
 public:
  PkSkillUse(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Locking& locking, SeaSkills& seaSkills,
             Torpedoes& torpedoes);

  // The next tap on a cannon silences it.
  bool waitsForCannon() const { return isAiming_ && skillBar_.isActive(skills::kDuelTarget); }
  void aimAt(int seat);  // once: until the answer another tap is none

  using SkillUse::touchUseSkill;
  void touchUseSkill(const engine::Widget& widget) override;
  void useGdhGeneralSkill(const mtDeskSIFishSkill& used) override;

  void reset() override { isAiming_ = false; }
  void clear() override { isAiming_ = false; }
  void playerLeft(int serverSeat) override;

 protected:
  void touchCancelSkill(int id) override;
  void judgeSkillIsWating(int id, int isBuy) override;

 private:
  void useObSkill(const mtDeskSIFishSkill& used);
  void useMissileSkill(const mtDeskSIFishSkill& used);
  bool isAlone() const;

  Seats& seats_;
  SkillBar& skillBar_;
  Locking& locking_;
  Torpedoes& torpedoes_;
  bool isAiming_ = false;
  int isBuy_ = 0;  // what he aims with has yet to be paid
};
