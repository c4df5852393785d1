/*
 * Checks the tag, tells a fishing room that it is being left while it is still the screen's, shows
 * the given or a newly made scene, and signals the tag last, when the screen has changed.
 */
#include "core/scene/switching.h"

#include "core/forgotten.h"
#include "core/format.h"
#include "core/resource_mgr.h"
#include "core/scene/fishing_room.h"
#include "core/scene/screen.h"

void Switching::UISwitchTo(int tag, std::shared_ptr<RunningScene> scene) {
  if (tag < kLoginScene) return;
  if (tag > kLastScene)
    return tellForgotten(formatText("the scene with tag %d", tag), "core/scene_tags.h (kLastScene)");
  if (const auto room = screen_.fishingRoom()) room->beLeft();
  ResourceMgr::getInstance().clearResException();
  if (!scene) scene = scenes::create(tag);
  if (scene) screen_.show(tag, std::move(scene));
  switched(tag);
}

void Switching::toLogin() {
  if (screen_.tag() != kLoginScene) UISwitchTo(kLoginScene);
}
