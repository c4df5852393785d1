/*
 * Shows what a hit looks like and clears it away by itself. Each effect gets a holder node that
 * removes itself after a set time, and the nets, sparks or blast are its children, so they turn
 * and vanish with it. The holder goes beside the bullet or into the fish layer, never under the
 * bullet, and so does not depend on how long the bullet lives.
 */
#include "fishing/world/bullets/bullet_nets.h"

#include "core/format.h"
#include "core/music_mgr.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr const char* kMovement = "Animation1";

// A place for nets that takes them away with itself.
std::shared_ptr<engine::Node> makeHolder(Vec2 place, float rotation, double seconds) {
  auto holder = std::make_shared<engine::Node>();
  holder->setPosition(place);
  holder->setRotation(rotation);
  holder->run(act::sequence({act::wait(seconds), act::removeSelf()}));
  return holder;
}

// Among the bullets; those that are skeletons lie above them.
std::shared_ptr<engine::Node> addHolder(engine::Node& bullet, const stCannonInfo& cannon, float rotation) {
  // One second is the life of the nets. If there is neither a parent nor a layer, the caller still
  // gets a holder to fill, but it is not shown.
  auto holder = makeHolder(bullet.position(), rotation, 1);
  FishLayer* const layer = FishMgr::getInstance().fishLayer();
  if (cannon.NET_RES_NUM != 0 && bullet.parent())
    bullet.parent()->add(holder);
  else if (layer)
    layer->addNet(holder);
  return holder;
}

// A single picture that is thrown open, swings and dissolves.
void throwNet(engine::Node& holder, Vec2 place, const std::string& picture) {
  // Built once and used for all nets, so it must hold nothing that belongs to a single one. The
  // steps reach opacity 0 after 0.94 seconds, just before a holder of one second goes.
  static const engine::Action kOpening =
      act::sequence({act::show(), act::scaleTo(0.08, 1), act::scaleTo(0.12, 1.4f), act::scaleTo(0.12, 0.9f),
                     act::together({act::scaleTo(0.18, 1.05f), act::fadeTo(0.18, 80)}),
                     act::together({act::scaleTo(0.18, 0.95f), act::fadeTo(0.18, 60)}),
                     act::together({act::scaleTo(0.18, 1.02f), act::fadeTo(0.18, 40)}),
                     act::together({act::scaleTo(0.05, 0.91f), act::fadeTo(0.05, 20)}), act::fadeTo(0.03, 0),
                     act::wait(0.25), act::removeSelf()});
  const auto net = engine::make<engine::Sprite>(picture);
  if (!net) return;
  net->setPosition(place);
  net->setVisible(false);
  net->setScale(0.1f);
  net->run(kOpening);
  holder.add(net);
}

void openNet(engine::Node& holder, Vec2 place, const stCannonInfo& cannon) {
  // The frame count picks the kind: 0 is a skeleton, 1 a single thrown picture, and more a film.
  // With 4, frames 0 to 3 run at 0.05 seconds each.
  if (cannon.NET_RES_NUM == 0)
    effects::playSkeleton(holder, place, formatText("net_blast_%02d", cannon.NET_RES), kMovement);
  else if (cannon.NET_RES_NUM < 2)
    throwNet(holder, place, formatText("net_%d_0.png", cannon.NET_RES));
  else
    effects::playFrames(
        holder, place,
        engine::makeAnimation(formatText("net_%d_%%d.png", cannon.NET_RES), 0, cannon.NET_RES_NUM - 1, 0.05));
}

void addSparkle(engine::Node& holder, Vec2 place, const stCannonInfo& cannon) {
  // A count of 0 or 1 means no sparkle; 5 plays frames 0 to 4.
  if (cannon.NET_EFFECT_NUM <= 1) return;
  effects::playFrames(holder, place,
                      engine::makeAnimation(formatText("net_effect_%d_%%d.png", cannon.NET_EFFECT), 0,
                                            cannon.NET_EFFECT_NUM - 1, 0.04));
}

}  // namespace

void nets::open(engine::Node& bullet, const stCannonInfo& cannon) {
  constexpr int kOverDragons = 100;  // all cannons hit the same place, and the dragon is to be seen
  const auto holder = addHolder(bullet, cannon, bullet.rotation());
  if (FishMgr::isDragonNestState()) {
    // The holder draws nothing itself, so its opacity shows only if it is passed on to the nets
    // inside.
    holder->setPassesOpacity(true);
    holder->setOpacity(kOverDragons);
  }
  for (const Vec2 place : cannon.NET_POSITION) {
    openNet(*holder, place, cannon);
    addSparkle(*holder, place, cannon);
  }
}

// The rotation comes from the place on the shield instead of the bullet's flight, so the sparks
// face outwards there.
void nets::openOnShield(engine::Node& bullet, const stCannonInfo& cannon, float rotation) {
  const auto holder = addHolder(bullet, cannon, rotation);
  for (const Vec2 place : cannon.NET_POSITION) {
    effects::playFrames(*holder, place, engine::makeAnimation("shield_net_%d.png", 0, 5, 0.05));
    addSparkle(*holder, place, cannon);
  }
}

void nets::explode(Vec2 place) {
  constexpr double kSeconds = 3;
  // The sound comes before the test for a layer, so it is heard even when there is nowhere to show
  // the blast.
  MusicMgr::getInstance().playSoundEffet("bullet_boom.ogg");
  FishLayer* const layer = FishMgr::getInstance().fishLayer();
  if (!layer) return;
  const auto holder = makeHolder(place, 0, kSeconds);
  layer->addNet(holder);
  effects::showSkeleton(*holder, {}, "Torpedo", kMovement, kSeconds);
}
