// The three skills of the team in a dragon fight: the player drags one onto a cannon or a fish. What
// everybody has done is shown, and the own ones rest together.
#pragma once

#include <array>
#include <memory>

#include "fishing/rooms/nest/fight_rules.h"
#include "fishing/rooms/nest/fight_skill_bar.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"

class FightSkills : public RoomPart {
 public:
  FightSkills(RoomFrame& frame, Seats& seats, FightSkillBar& skillBar);

  void onTouch(engine::Widget& sender, engine::TouchEvent event);
  void setFrozen(bool frozen) const;  // the own cannon is silenced

  // Points at them after a while.
  void showGuideIn(double seconds);
  void removeGuide();

  void reset() override;
  void build(engine::Node& layout) override;
  void clear() override;
  void seated(const mtDeskSIUserInfo& user) override;

 private:
  enum SkillType : std::uint8_t { kShield = 2, kCleaning = 3, kHealing = 4 };
  struct Dragged {
    std::shared_ptr<engine::Widget> picture;  // follows the finger
    bool isHeld = false;
  };

  static std::uint8_t typeOf(int id) { return static_cast<std::uint8_t>(id - E_SKILL_SHIELD + kShield); }
  const mtDragonSkillUser* skillOf(int seat, int id) const;  // null: the server has told nothing of it
  int valueOf(int seat, int id, int unlessKnown) const;
  Dragged& dragged(int id) { return dragged_[static_cast<std::size_t>(id - E_SKILL_SHIELD)]; }

  void drag(int id, engine::Vec2 place);
  void letGo(int id);
  void use(int id, engine::Vec2 place);
  bool mayUse() const;
  std::optional<fight::Aim> aimAt(engine::Vec2 place) const;
  void dealDeskSIUserUseSkill(const mtDeskSIUserUseSkill& used);
  void showOnTarget(const mtDeskSIUserUseSkill& used) const;
  void rest(float secondsSinceUse);
  void showGuide();

  Seats& seats_;
  FightSkillBar& skillBar_;
  std::array<std::array<mtDragonSkillUser, 4>, kSeats> skills_{};  // by seat; type 0: none
  std::array<Dragged, 3> dragged_;
  std::weak_ptr<engine::Node> guide_;
};
