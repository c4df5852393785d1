#include "core/scene/switching.h"

#include "core/resource_mgr.h"
#include "core/scene/parts.h"
#include "engine/stage.h"
#include "net/transport/net_state.h"

void Switching::UISwitchTo(int tag, std::shared_ptr<RunningScene> scene) {
  if (tag < kLoginScene || tag > kGoldDiamondHall) return;
  ResourceMgr::getInstance().clearResException();
  if (!scene) scene = scenes::create(tag);
  if (scene) replace(tag, std::move(scene));
  // The halls have a server of their own; their first request connects to it.
  if (scenes::isGame(last_) && !scenes::isGame(tag)) parts_.mgr.disconnect();
  if (last_ == kFishingRoom) parts_.gifts.stopUpdateTimeGiftTimer();
}

void Switching::replace(int tag, std::shared_ptr<RunningScene> scene) {
  last_ = current_;
  current_ = tag;
  scene_ = scene;
  net::currentScene = tag;
  engine::stage::replaceScene(std::move(scene));
  if (last_ > kLoginScene && tag != kLoginScene) parts_.guild.resumeNotificationGuildIcon();
}
