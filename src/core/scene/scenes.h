// The scenes of the game by their tag. The program fills the table;
// a scene that is not there cannot be switched to.
#pragma once

#include <functional>
#include <memory>

#include "core/scene/view.h"
#include "core/scene_tags.h"

namespace scenes {

constexpr bool isHall(int tag) {
  return tag == kMainHall || tag == kDragonNestHall || tag == kGoldDiamondHall;
}
// The fishing room counts as one.
constexpr bool isGame(int tag) {
  return tag > kLoginScene && tag <= kLastScene && !isHall(tag);
}
constexpr bool isSideGame(int tag) {
  return isGame(tag) && tag != kFishingRoom;
}

using Maker = std::function<std::shared_ptr<RunningScene>()>;
void add(int tag, Maker make);
std::shared_ptr<RunningScene> create(int tag);  // null when there is none or its creation failed

}  // namespace scenes
