// What frames a dragon fight: the dragon is called and the water turns dark; the end is announced; the water
// clears again. Nobody can touch the room under the dark layer of a scene.
#pragma once

#include <memory>
#include <vector>

#include "engine/action.h"
#include "fishing/rooms/nest/fight_skills.h"
#include "fishing/rooms/nest/nest_look.h"
#include "fishing/rooms/room_part.h"

class FightScenes : public RoomPart {
 public:
  FightScenes(RoomFrame& frame, NestLook& look, FightSkills& skills)
      : RoomPart(frame), look_(look), skills_(skills) {}

  void playStart(bool callsDragon);
  void dragonsCame();  // the beginning is over, however long it would have been
  void playEnd(float secondsLeft);
  void playBackToNormal();

  void reset() override { end(); }
  void clear() override { end(); }
  void seaCame() override;

 private:
  using Steps = std::vector<engine::Action>;

  engine::Node& begin(bool isDark);  // in place of the one before
  void end();
  static void passBanner(engine::Node& scene, Steps& steps, const char* picture, double stays);
  void arm();  // the look of the fight
  void callDragon(engine::Node& scene, Steps& steps) const;
  static void flash(engine::Node& scene, Steps& steps, const std::function<void()>& changed);
  static void lookOut(engine::Node& scene, Steps& steps, double seconds);
  static void describe(engine::Node& scene, Steps& steps);

  NestLook& look_;
  FightSkills& skills_;
  std::weak_ptr<engine::Node> scene_;
  bool isOpening_ = false;
};
