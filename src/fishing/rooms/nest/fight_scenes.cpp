/*
 * Plays the scenes around a dragon fight. Each scene is one node above the panels: its helpers add
 * hidden pictures to it and push steps onto a list, which then runs on the node as a single
 * sequence and ends by removing it. A step that starts something returns at once, so a helper
 * pushes a wait of the same length behind it where the next step has to come later. Water, look
 * and skill guide are switched from within these steps, and dragonsCame() makes up for the switch
 * if the beginning is cut short.
 */
#include "fishing/rooms/nest/fight_scenes.h"

#include <algorithm>

#include "core/music_mgr.h"
#include "engine/animation.h"
#include "engine/named_nodes.h"
#include "engine/skeleton.h"
#include "engine/sprite.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/fish_scene.h"
#include "fishing/world/room.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kDark[] = "dark", kDescription[] = "dragon_desc.png";

// Null when there is no such picture. Hidden until its step comes.
std::shared_ptr<engine::Sprite> addHidden(engine::Node& parent, const std::string& picture, Vec2 place) {
  auto sprite = engine::make<engine::Sprite>(picture);
  if (!sprite) return nullptr;
  sprite->setPosition(place);
  sprite->setVisible(false);
  parent.add(sprite);
  return sprite;
}

void playSound(const char* name) {
  MusicMgr::getInstance().playSoundEffet(name);
}

void darkenWater() {
  if (const auto sea = FishMgr::getInstance().scene()) sea->loadDragonBackGroudBg();
}

}  // namespace

engine::Node& FightScenes::begin(bool isDark) {
  constexpr int kAbovePanels = 20;
  // Just one scene at a time: the sequence of the earlier one goes with its node, along with steps
  // that had not run yet.
  end();
  const auto scene = std::make_shared<engine::Node>();
  // The origin is the middle of the screen, so pictures at {} are centred; the dark layer is moved
  // back by the same amount to start in the corner.
  scene->setPosition(568, 320);
  const auto dark = engine::make<engine::ColorLayer>(engine::Color{0, 0, 0}, 130);
  dark->setName(kDark);
  dark->setPosition(-568, -320);
  dark->setVisible(isDark);
  engine::listen(*dark, {.began = [](const engine::Touch&) { return true; }});
  scene->add(dark);
  view().add(scene, kAbovePanels);
  // Held weakly: the view owns the node, and when a scene removes itself, scene_ expires without
  // being told.
  scene_ = scene;
  return *scene;
}

void FightScenes::end() {
  if (const auto scene = scene_.lock()) scene->removeSelf();
  scene_.reset();
  isOpening_ = false;
}

// The beginning.

void FightScenes::playStart(bool callsDragon) {
  engine::Node& scene = begin(true);
  // Has to follow begin(), whose end() clears it. It stays set after the scene has run out, until
  // dragonsCame() or another end().
  isOpening_ = true;
  Steps steps;
  if (callsDragon) {
    passBanner(scene, steps, "dragon_will_start_tip.png", 2.5);
    callDragon(scene, steps);
  }
  // The look of the fight comes after the light, when the water is dark already, and before the
  // text, which the player reads with the new buttons in place.
  flash(scene, steps, darkenWater);
  steps.push_back(act::call([this] {
    if (FishMgr::isDragonNestState()) arm();  // else the server has told of another sea meanwhile
  }));
  describe(scene, steps);
  steps.push_back(act::removeSelf());
  scene.run(act::sequence(std::move(steps)));
}

void FightScenes::arm() {
  constexpr double kGuideAfter = 7;
  look_.show(true);
  skills_.showGuideIn(kGuideAfter);
}

void FightScenes::dragonsCame() {
  // Without a beginning of this class there is nothing to finish.
  if (!isOpening_) return;
  end();
  // The sequence may have got as far as arm() itself. Then water and look are right, and a second
  // arm() would start the guide's delay anew.
  if (look_.isFight()) return;
  darkenWater();
  arm();
}

// From the left edge to the middle, and gone again.
void FightScenes::passBanner(engine::Node& scene, Steps& steps, const char* picture, double stays) {
  constexpr Vec2 kOutside{-705, 0};
  // Without its picture the banner adds no steps, so the scene doesn't stand still for nothing.
  const auto banner = addHidden(scene, picture, kOutside);
  if (!banner) return;
  steps.push_back(act::call([banner = banner.get(), stays] {
    banner->run(act::sequence({act::show(), act::moveTo(1, {}), act::wait(stays), act::hide()}));
  }));
  // As long as the banner's own sequence up to its hiding: 3.5 seconds if it stays for 2.5.
  steps.push_back(act::wait(1 + stays));
}

void FightScenes::callDragon(engine::Node& scene, Steps& steps) const {
  constexpr float kSlow = 0.5f;
  constexpr double kJump = 0.35, kLasts = 6;
  // The figure is made when its step comes, not with the scene. It leaps from 400 above the middle
  // while it grows from nothing, and its animation starts afresh once it has landed.
  steps.push_back(act::call([scene = &scene] {
    const auto play = [](engine::Node& caller) {
      auto& skeleton = static_cast<engine::Skeleton&>(caller);
      skeleton.setSpeed(kSlow);
      skeleton.play("shenqi");
    };
    const auto caller = engine::make<engine::Skeleton>("zhaohuan");
    caller->setPosition(0, 400);
    caller->setScale(0);
    scene->add(caller);
    play(*caller);
    caller->run(
        act::sequence({act::together({act::jumpTo(kJump, {}, 200, 1), act::scaleTo(kJump, 1)}),
                       act::callWith(play), act::wait(3), act::call([] { playSound("den_ui_change_1.ogg"); }),
                       act::wait(kLasts - 3), act::removeSelf()}));
  }));
  // Leap and stay together, 6.35 seconds, which is when the figure removes itself.
  steps.push_back(act::wait(kJump + kLasts));
}

// A burst of light behind which the water changes. Without its pictures that happens at once.
void FightScenes::flash(engine::Node& scene, Steps& steps, const std::function<void()>& changed) {
  constexpr double kFrame = 0.1, kCovers = 0.5;
  constexpr float kOverAll = 4;
  const auto frames = engine::makeAnimation("call_boss_%d.png", 0, 12, kFrame);
  const auto light = frames->steps.empty() ? nullptr : addHidden(scene, "call_boss_0.png", {});
  // Sound and change are one step, used by both ways below, so the water also changes when the
  // light can't be shown.
  const auto change = act::call([changed] {
    playSound("den_ui_change.ogg");
    changed();
  });
  if (!light) return steps.push_back(change);
  light->setScale(kOverAll);
  steps.push_back(act::call([light = light.get(), frames] {
    light->run(act::sequence({act::show(), act::animate(frames), act::hide()}));
  }));
  // This adds a start but no wait, so the dragon moves at the same time as the light.
  lookOut(scene, steps, frames->seconds());
  // The change comes half a second into the light, when it covers the water. The rest of the
  // animation is waited for after it: 0.7 seconds if it lasts 1.2.
  steps.insert(steps.end(),
               {act::wait(kCovers), change, act::wait(std::max(0.0, frames->seconds() - kCovers))});
}

// A dragon comes nearer in the midst of the light, meanwhile.
void FightScenes::lookOut(engine::Node& scene, Steps& steps, double seconds) {
  constexpr float kFar = 0.44f;
  const auto dragon = addHidden(scene, "call_boss_dragon.png", {});
  if (!dragon) return;
  dragon->setScale(kFar);
  dragon->setOpacity(0);
  steps.push_back(act::call([dragon = dragon.get(), seconds] {
    // Fading takes 0.8 of the time in all, growing the whole of it, so the dragon has vanished
    // before the light ends.
    const auto fades =
        act::sequence({act::fadeIn(seconds * 0.4), act::wait(seconds * 0.1), act::fadeOut(seconds * 0.3)});
    dragon->run(act::sequence({act::show(), act::together({act::scaleTo(seconds, 1), fades}), act::hide()}));
  }));
}

// What the players have to do rises into a window.
void FightScenes::describe(engine::Node& scene, Steps& steps) {
  constexpr float kRoom = 200;
  constexpr double kRises = 5.5, kStays = 2, kFades = 0.5;
  const auto text = engine::make<engine::Sprite>(kDescription);
  if (!text) return;
  // The window is 200 higher than the text and clips it, so the text is seen only as far as it has
  // risen into the window.
  const engine::Size size{text->size().width, text->size().height + kRoom};
  const auto window = std::make_shared<engine::Panel>();
  window->setClipping(true);
  window->setSize(size);
  window->setAnchor(0.5f, 0.5f);
  window->setPosition(0, 100);
  text->setAnchor(0, -0.5f);
  text->setPosition(0, -size.height);
  text->setVisible(false);
  window->add(text);
  scene.add(window);
  steps.push_back(act::call([text = text.get()] {
    text->run(act::sequence(
        {act::show(), act::moveTo(kRises, {0, -100}), act::wait(kStays), act::fadeOut(kFades)}));
  }));
  steps.push_back(act::wait(kRises + kStays + kFades));
}

// Who comes before the dragons do reads the same in the dark water, until they are there.
void FightScenes::seaCame() {
  constexpr Vec2 kPlace{0, 7};
  constexpr double kAFrame = 0.05, kStays = 2.5, kEnough = 8;
  const FishMgr& sea = FishMgr::getInstance();
  double left = sea.framesToNextState() * kAFrame;
  // A scene that is still there goes on undisturbed; otherwise one is made just for the time until
  // the dragons come.
  if (!FishMgr::isDragonNestState() || left <= 0 || !scene_.expired()) return;
  engine::Node& scene = begin(false);
  // Lets dragonsCame() through, which then removes the text, darkens the water and arms: this
  // scene does none of that by itself.
  isOpening_ = true;
  Steps steps;
  // With 12 seconds left the banner takes 3.5 and the text has the other 8.5. With 8 or less the
  // text comes at once.
  if (sea.getState() == FishState::dragonStart && left > kEnough) {
    passBanner(scene, steps, "dragon_will_start_tip.png", kStays);
    left -= 1 + kStays;
  }
  if (const auto text = addHidden(scene, kDescription, kPlace)) {
    text->setName("description");
    steps.push_back(act::call([text = text.get()] { text->setVisible(true); }));
  }
  steps.insert(steps.end(), {act::wait(left), act::removeSelf()});
  scene.run(act::sequence(std::move(steps)));
}

// The end.

void FightScenes::playEnd(float secondsLeft) {
  constexpr float kNeeded = 4.5f, kLast = 6;
  engine::Node& scene = begin(false);
  // With 10 seconds left it waits for 4, then the banner takes 4.5. With 5 left it starts after a
  // tenth of a second.
  Steps steps{act::wait(std::max(0.1f, secondsLeft - kLast))};
  // The banner needs 1 second to come and 3.5 to stay. With less time there is no announcement,
  // and the room doesn't get dark.
  if (secondsLeft >= kNeeded) {
    steps.push_back(act::callWith([this](engine::Node& node) {
      engine::setVisible(&node, kDark, true);
      room().onCancelledShootForAuto();
      engine::cancelTouches(view());  // a finger that is down would go on paying for empty water
    }));
    passBanner(scene, steps, "dragon_will_end_tip.png", 3.5);
  }
  steps.push_back(act::removeSelf());
  scene.run(act::sequence(std::move(steps)));
}

void FightScenes::playBackToNormal() {
  engine::Node& scene = begin(false);
  Steps steps;
  // All of this happens under cover of the light. Fish are cleared only if the state isn't normal
  // yet; otherwise those in the sea stay.
  flash(scene, steps, [this] {
    FishMgr& fish = FishMgr::getInstance();
    if (const auto sea = fish.scene()) sea->loadBackGroudBg();
    look_.show(false);
    if (fish.getState() != FishState::normal) fish.clearFishs();
  });
  steps.push_back(act::removeSelf());
  scene.run(act::sequence(std::move(steps)));
}
