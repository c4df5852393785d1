// The buttons of the skills: where they stand, how many uses are left, how long they rest.
// Skills are asked for here.
#pragma once

#include <array>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>

#include "engine/widgets.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/skills/skill_guides.h"
#include "fishing/rooms/skills/skill_rules.h"

class SkillBar : public RoomPart {
 public:
  SkillBar(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {}

  // Buttons. Which of them there are is a matter of the player's VIP level.
  bool isLoaded() const { return isLoaded_; }
  engine::Widget* button(int id) const;  // null: there is none
  engine::Vec2 getSkillPos(int id) const;
  engine::Vec2 home(int place) const { return places_[place].home; }
  int aimingKind() const { return button(E_SKILL_AIMING) ? E_SKILL_AIMING : E_SKILL_AIMING2; }
  int freezeKind() const { return button(E_SKILL_FREEZE) ? E_SKILL_FREEZE : E_SKILL_FREEZE2; }
  void judgeSkillBtnIsGray();  // tasks, bosses and the kind of room forbid some
  static void updateShaderProgram(engine::Node* node, bool grey);
  virtual void judgeSkillBtnUIVisible() {}

  // Used now or waited for. Ids that there are not are never active.
  bool isActive(int id) const { return skills::exists(id) && active_[id]; }
  void setActive(int id, bool on);
  bool isRageActive() const { return isActive(E_SKILL_RAGE) || isActive(E_SKILL_RAGE2); }

  // How long the skill works, in seconds, as the server said last.
  float skillTime(int id) const { return skills::exists(id) ? time_[id] : 0; }
  void setSkillTime(int id, float seconds);
  float startPercent(int id, float secondsLeft) const;  // of the display below, for one that runs already

  // The displays on a button.
  virtual engine::Node* getSkillCDNode(int id) const;  // where they lie; null: none
  virtual std::string getSkillInCdIconName(int id) const;
  virtual float getScaleForSkillIcon(int /*id*/) const { return 1; }
  void skillInCdTime(int id, float seconds, float startPercent);  // it rests, and is idle again afterwards
  bool isResting(int id) const;
  virtual void skillInActive(int id);    // it works or waits
  void skillInComplete(int id);          // it can be used again
  virtual void skillActiveNone(int id);  // no longer active, with those of its kind
  virtual void skillOutActive(int id);   // the displays go

  void sendUserSkill(int id, int isCancel, int isBuy, std::uint8_t argument, int target);
  // One that the server says nothing of is given back.
  void awaitAnswer(int id, std::function<void()> givenBack = [] {});
  void answered(int id);

  // Tips that point at a skill.
  void popFirstInSkillTips() { guides_.popFirstInSkillTips(); }  // in a while, if he has never used the aim
  void popUseSkillTips(bool show, int id, const std::string& name) {
    guides_.popUseSkillTips(show, id, name);
  }

  void reset() override;
  void build(engine::Node& layout) override;
  void load() override;
  void brush() override;
  void clear() override;
  void refresh() override;

 protected:
  static constexpr int kPlaces = 11;
  int skillAt(int place) const { return places_[place].skill; }  // 0: none
  void showUses(engine::Widget& button, int id) const;
  void hideButtons(std::initializer_list<int> skillIds) const;

 private:
  struct Place {
    std::weak_ptr<engine::Widget> widget;
    engine::Vec2 home;
    int skill = 0;
  };

  void loadUseSkill();
  void setUseSkillIcon() const;
  void checkGoods();

  Seats& seats_;
  std::array<Place, kPlaces> places_;
  std::array<bool, skills::kIds> active_{};
  std::array<float, skills::kIds> time_{};
  bool isLoaded_ = false, asksForGoods_ = false;
  SkillGuides guides_{frame_, *this};
};
