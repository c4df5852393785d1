/*
 * Gives each dog its translated name and an endlessly animated sprite, standing or running, both
 * chosen by its number from 1.
 */
#include "games/arcade/dograce/dog_sprites.h"

#include "core/format.h"
#include "core/texts.h"
#include "engine/animation.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

std::string dog_sprites::nameOf(int dog) {
  constexpr const char* kKeys[] = {"SAIGOU_DU_BIN", "SAIGOU_GU_MU",    "SAIGOU_JIN_MAO",
                                   "SAIGOU_SA_MO",  "SAIGOU_LA_CHANG", "SAIGOU_DOU_NIU"};
  return texts::get(kKeys[dog - 1]);
}

std::shared_ptr<engine::Sprite> dog_sprites::add(engine::Node& parent, int dog, bool runs, engine::Vec2 at) {
  constexpr double kFrame = 1.0 / 12;
  // The doubled percent sign survives this first formatting: dog 2 running gives
  // dog2/run/dog2_run_%d.png, whose %d then takes the frame number.
  const std::string frames =
      formatText(runs ? "dog%d/run/dog%d_run_%%d.png" : "dog%d/stand/dog%d_idle_%%d.png", dog, dog);
  auto sprite = effects::addPicture(parent, at, formatText(frames, 0));
  sprite->setAnchor(0.5f, 0);
  sprite->run(act::forever(act::animate(engine::makeAnimation(frames, 0, runs ? 8 : 4, kFrame))));
  return sprite;
}
