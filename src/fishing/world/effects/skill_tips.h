// What the player's skills show, and the tips that name a skill or point at a place.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"

class EffectLayer;

class SkillTips {
 public:
  // Guides that make way for each other.
  static constexpr char kMyPosition[] = "tips_my_position", kUnlock[] = "word_tips_unlock",
                        kJoinComp[] = "tips_join_comp", kUseFishLock[] = "tips_use_fiahlock";

  explicit SkillTips(EffectLayer& layer) : layer_(layer) {}

  void addFrozen(float seconds);  // 0: only ends one
  void addNavigationMove(int seat);
  void removeNavigation();
  void fishBaitMove(int seat);
  void removefishBait();
  void addSkillTips(int type, int seat = -1);
  void removeSkillTips(int type);
  void addBuffTips(int type, int seat);
  void addNewSkillTips(const std::string& name, engine::Vec2 place, float seconds);
  void addNewGuideTips(const std::string& name, engine::Vec2 place, float seconds);
  void removeNewGuideTips(const std::string& name);

  // Over the own cannon there is room for one tip, the latest. One that stays comes back after it. While the player
  // has opened something there, those of skills are hidden, and guides end.
  void showWords(const std::string& name, const std::string& text);
  void showAlone(engine::Node& tip, bool stays = false);
  // No tip is there, nothing that he has opened, nor the captain who shows new players around.
  bool isOwnCannonFree() const;

 private:
  struct OverOwn {
    std::weak_ptr<engine::Node> tip;
    bool stays;
  };
  void showLatest();

  EffectLayer& layer_;
  std::vector<OverOwn> overOwn_;  // the oldest first
};
