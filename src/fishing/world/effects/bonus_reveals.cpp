/*
 * Plays three bonus shows for the winner of a fish: two turning wheels whose values are
 * multiplied, a number that flickers before it settles, and a bowl whose digits roll. The player's
 * own win gets the large show in or near the middle, another player's a smaller one by that
 * cannon. Each show is timed by endAfter, which gives the notice, removes the show and hands over
 * to landAfter, where own gold is held back and then reported to the room. That bookkeeping is set
 * up before the layout is used, so a missing layout costs the picture but not the gold.
 */
#include "fishing/world/effects/bonus_reveals.h"

#include <cmath>
#include <string>
#include <utility>
#include <vector>

#include "core/music_mgr.h"
#include "core/random.h"
#include "engine/named_nodes.h"
#include "engine/text.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/marks.h"
#include "fishing/world/seat_place.h"
#include "ui/kit/effects.h"
#include "ui/kit/music_hold.h"

namespace act = engine::act;
using engine::Action;
using engine::Node;
using engine::Vec2;

namespace {

constexpr int kOnTop = 1000;
constexpr Vec2 kMiddle{568, 320};
constexpr float kBesideCannon = 170;

Action sound(const char* file) {
  return act::call([file] { MusicMgr::getInstance().playSoundEffet(file); });
}
Action silence(const char* file) {
  return act::call([file] { MusicMgr::getInstance().stopSoundEffet(file, kSoundGeneral); });
}

// The music is low until the show has gone, however it ends.
void holdMusic(Node& show) {
  show.user = std::make_shared<MusicHold>();
}

struct Wheel {
  float value, angle;  // and where it stops
};
// Indices run from 1 to 10. With step 200, index 1 is worth 400 and stops at 324 degrees, index 10
// is worth 2200 and stops at 0; with step 0.5 the values run from 1 to 5.5.
Wheel wheelAt(int index, float step) {
  return {step * static_cast<float>(index + 1), static_cast<float>(10 - index) * 36};
}

Action setLingLongBottomInfo(int number, float value) {
  return act::callWith([=](Node& layout) {
    const std::string path = "NodeBottom/TextZp" + std::to_string(number) + "Num";
    // Rounding to whole tenths keeps float noise out of the text: 1.5 becomes 15 and reads "1.5",
    // 3 becomes 30 and reads "3".
    const auto tenths = std::lround(value * 10);
    std::string text = std::to_string(tenths / 10);
    if (tenths % 10 != 0) text += "." + std::to_string(tenths % 10);
    engine::setText(&layout, path, text);
    engine::setVisible(&layout, path, true);
    if (Node* const shown = layout.find(path))
      shown->run(act::sequence({act::scaleTo(0.1, 1.5f), act::scaleTo(0.2, 1)}));
  });
}

// Three turns and on to its angle, evenly braked.
void playActionLingLongZp(Node& layout, int number, Wheel wheel, float degreesPerSecond, Action stopped) {
  const float way = 3 * 360 + wheel.angle;
  // Braking evenly from the given speed to rest halves the average speed, hence the factor 2. An
  // angle of 0 leaves 1080 degrees, which at 900 per second take 2.4 seconds.
  const double seconds = 2 * way / degreesPerSecond;
  if (Node* const disc = layout.find("NodeZp/SpriteZp" + std::to_string(number)))
    disc->run(act::easeOut(act::rotateBy(seconds, way)));
  // Runs on the layout, so the result still appears if the disc is missing; the extra 0.1 seconds
  // let the disc come to rest first.
  layout.run(act::sequence({act::wait(seconds + 0.1), std::move(stopped)}));
}

void stopArrow(Node& layout) {
  Node* const arrow = layout.find("SpriteArrow");
  if (!arrow) return;
  arrow->stopActions();
  arrow->setRotation(0);
}

void turnWheels(Node& layout, Wheel base, Wheel multiplier) {
  if (Node* const arrow = layout.find("SpriteArrow")) {
    arrow->setRotation(-15);
    arrow->run(act::forever(act::sequence({act::rotateTo(0.1, 10), act::rotateTo(0.1, -10)})));
  }
  MusicMgr::getInstance().playSoundEffet("linglongta_zhuan.ogg");
  const Action stops = sound("linglongta_ting.ogg");
  playActionLingLongZp(
      layout, 1, base, 900,
      act::sequence({setLingLongBottomInfo(1, base.value), stops, act::callWith(stopArrow)}));
  // At half the speed this wheel needs at least 4.8 seconds, while the first needs at most 3.12,
  // so the base is shown first and the turning sound may end here. The product comes last, at most
  // 7.29 seconds after the start including the slide in, which fits into the stage's 7.9.
  playActionLingLongZp(
      layout, 2, multiplier, 450,
      act::sequence({setLingLongBottomInfo(2, multiplier.value), silence("linglongta_zhuan.ogg"), stops,
                     act::wait(0.7), stops, setLingLongBottomInfo(3, base.value * multiplier.value)}));
}

// Twenty numbers of no meaning, then the right one.
void randCriticalJinLongNum(engine::NumberLabel& label, int number) {
  // The cast relies on the action being run on a NumberLabel, as it is below.
  const auto show = [](int value) {
    return [value](Node& label) { static_cast<engine::NumberLabel&>(label).setText(std::to_string(value)); };
  };
  Random random;
  std::vector<Action> steps;
  for (int i = 0; i < 20; ++i) {
    steps.push_back(act::wait(0.1));
    steps.push_back(act::callWith(show(1 + random.below(30))));
  }
  // Twenty steps of 0.1 seconds and this wait bring the right number after 2.1 seconds, well
  // before either stage ends.
  steps.push_back(act::wait(0.1));
  steps.push_back(act::callWith(show(number)));
  label.run(act::sequence(std::move(steps)));
}

// One digit of the bowl: three numbers run down behind a window, the middle one stays.
void displayNumAction(Node& panel, int column, float x, int turns, int digit) {
  constexpr float kTop = 152, kOut = -38;
  // The full way from 152 to -38 is 190 points and takes 25/120 seconds. Adding the hidden way
  // back at five times the speed, a turn lasts 0.25 seconds for each row wherever it rests, so the
  // three labels stay in step.
  constexpr double kSecondsPerPoint = 25.0 / 120 / 190;
  const auto show = [](Node& label, int number) {
    static_cast<engine::NumberLabel&>(label).setText(std::to_string(number));
  };
  // The counter is shared by the three labels, and each one that leaves at the bottom takes the
  // next number. For digit 7 the rows begin with 6, 7 and 8, and the first to return shows 9.
  const auto last = std::make_shared<int>((digit + 1) % 10);  // shown by any of them
  const Action next = act::callWith([=](Node& label) { show(label, *last = (*last + 1) % 10); });
  // Sets the digit outright, because the shared counter need not have arrived at it after the last
  // turn. The first column makes the most turns and stops last, so it is the one to end the
  // rolling sound.
  const Action land = act::sequence({
      act::callWith([=](Node& label) {
        show(label, digit);
        label.setScale(5);
      }),
      act::scaleTo(0.15, 1),
      column == 1 ? silence("jubaopen_continue.ogg") : Action(),
      sound("jubaopen_stop.ogg"),
  });
  for (int row = 1; row <= 3; ++row) {
    const std::string name = "AtlasLabel_" + std::to_string(column) + "_" + std::to_string(row);
    auto* const label = panel.find<engine::NumberLabel>(name);
    if (!label) continue;
    const float rest = kTop - 76 * static_cast<float>(row - 1);
    label->setPosition(x, rest);
    show(*label, (digit + 8 + row) % 10);
    const Action turn = act::sequence({
        act::show(),
        act::moveTo((rest - kOut) * kSecondsPerPoint, {x, kOut}),
        act::hide(),
        act::moveTo((kTop - kOut) * kSecondsPerPoint / 5, {x, kTop}),
        next,
        act::show(),
        act::moveTo((kTop - rest) * kSecondsPerPoint, {x, rest}),
    });
    // After the turns the middle row lands and the outer two hide. Fifteen turns end after 0.2 +
    // 3.75 seconds, five after 0.2 + 1.25, so the columns stop from right to left.
    label->run(act::sequence({act::wait(0.2), act::repeat(turn, turns), row == 2 ? land : act::hide()}));
  }
}

}  // namespace

void BonusReveals::addLingLong(int seat, std::uint8_t wheel1, std::uint8_t wheel2, int gold, int multiple,
                               int fishId) {
  const auto isIndex = [](int wheel) { return wheel >= 1 && wheel <= 10; };
  const auto winner = seatPlace(seat);
  if (!winner) return;
  // Without valid indices there is nothing to show, but own gold must still be reported, so it
  // lands without a show.
  if (!isIndex(wheel1) || !isIndex(wheel2))
    return landAfter(0, {seat, gold, multiple, fishId, winner->isOwn});
  const Wheel base = wheelAt(wheel1, 200), multiplier = wheelAt(wheel2, 0.5f);
  const auto stage =
      addStage("EffectLingLong", {seat, gold, multiple, fishId, winner->isOwn}, winner->isOwn ? 7.9 : 3.5);
  const auto layout = winner->isOwn
                          ? effects::addLayout(*stage, {kMiddle.x, 960}, "LingLong.csb")
                          : effects::addLayout(*stage, winner->above(kBesideCannon), "LingLong2.csb");
  if (!layout) return;
  if (!winner->isOwn) {
    layout->setScale(0.8f);
    // Another player's wheels do not turn: base, multiplier and product appear after 0.5, 1.5 and
    // 2.5 seconds, within the stage's 3.5.
    layout->run(act::sequence({act::wait(0.5), setLingLongBottomInfo(1, base.value), act::wait(1),
                               setLingLongBottomInfo(2, multiplier.value), act::wait(1),
                               setLingLongBottomInfo(3, base.value * multiplier.value)}));
    return;
  }
  if (Node* const light = layout->find("SpriteEff1"))
    light->run(act::forever(act::sequence({act::hide(), act::wait(0.35), act::show(), act::wait(0.35)})));
  layout->run(act::sequence({act::moveTo(0.25, kMiddle), act::callWith([=](Node& arrived) {
                               // The hold belongs to the stage, the layout's parent, so the music
                               // comes back when the stage is removed.
                               holdMusic(*arrived.parent());
                               turnWheels(arrived, base, multiplier);
                             })}));
}

void BonusReveals::addCriticalJinLongEff(int seat, int number, int gold, int multiple, int fishId) {
  const auto winner = seatPlace(seat);
  if (!winner) return;
  const double seconds = winner->isOwn ? 4.5 : 3;
  const auto stage =
      addStage("EffectCriticalJinLong", {seat, gold, multiple, fishId, winner->isOwn}, seconds);
  const auto layout =
      winner->isOwn ? effects::showLayout(*stage, {579, 320}, "JinLongYu.csb", seconds)
                    : effects::showLayout(*stage, winner->above(kBesideCannon), "JinLongYu2.csb", seconds);
  auto* const label = engine::find<engine::NumberLabel>(
      layout.get(), winner->isOwn ? "jinlongyu_ani_4_4/NumCritical" : "NodeJ/NumCritical");
  if (!label) return;
  randCriticalJinLongNum(*label, number);
  if (!winner->isOwn) return;
  // The rolling sound stops after 2 seconds, just before the right number appears at 2.1.
  stage->run(act::sequence({act::wait(0.1), act::callWith(holdMusic), sound("jinlongyu_gu.ogg"),
                            act::wait(1.9), silence("jinlongyu_gu.ogg"), sound("jinlongyu_luo.ogg")}));
}

void BonusReveals::addJuBaoPen(int seat, int gold, int multiple, int fishId) {
  const auto winner = seatPlace(seat);
  if (!winner) return;
  // A multiple that is not positive has no digits to roll; own gold is still settled.
  if (multiple <= 0) return landAfter(0, {seat, gold, multiple, fishId, winner->isOwn});
  MusicMgr::getInstance().playSoundEffet("jubaopen_appear.ogg");
  const auto show = std::make_shared<Node>();
  layer_.add(show, kOnTop);
  endAfter(5.45, *show, {seat, gold, multiple, fishId, winner->isOwn});
  const auto bowl =
      effects::addLayout(*show, winner->isOwn ? kMiddle : winner->above(kBesideCannon), "JuBaoPen.csb");
  if (!bowl) return;
  if (!winner->isOwn) bowl->setScale(0.5f);
  if (Node* const light = bowl->find("Sprite_Light")) light->run(act::forever(act::rotateBy(0.5, 45)));
  Node* const panel = bowl->find("Panel_Cliper");
  if (!panel) return;
  panel->setVisible(false);
  // Hidden for the same 0.2 seconds that the digits wait, so the panel appears as they start to
  // roll.
  panel->run(act::sequence({act::wait(0.2), act::show(), sound("jubaopen_continue.ogg")}));
  // Each column gets one decimal digit: 2350 is split into 2, 3, 5 and 0.
  displayNumAction(*panel, 1, 40, 15, multiple / 1000);
  displayNumAction(*panel, 2, 125, 9, multiple / 100 % 10);
  displayNumAction(*panel, 3, 210, 7, multiple / 10 % 10);
  displayNumAction(*panel, 4, 295, 5, multiple % 10);
}

// The black layer starts fully transparent and darkens the scene for an own win; for others it
// merely carries the layout.
std::shared_ptr<Node> BonusReveals::addStage(const char* name, const Win& win, double seconds) {
  auto stage = engine::make<engine::ColorLayer>(engine::Color{0, 0, 0}, 0);
  stage->setName(name);
  layer_.add(stage, kOnTop);
  if (win.isOwn) stage->run(act::sequence({act::wait(0.1), act::fadeTo(0.2, 130)}));
  endAfter(seconds, *stage, win);
  return stage;
}

void BonusReveals::endAfter(double seconds, Node& show, const Win& win) {
  const auto notice = [this, win] {
    if (win.isOwn)
      layer_.notices.showCenterNoticeByMulti(win.fishId, win.seat, win.gold, win.multiple);
    else
      layer_.notices.addGoldNotice1(win.fishId, win.seat, win.gold);
  };
  // The removal comes last, since the show's own actions would end with it.
  show.run(act::sequence({act::wait(seconds), act::call(notice), act::removeSelf()}));
  landAfter(seconds + 3, win);
}

void BonusReveals::landAfter(double seconds, const Win& win) {
  if (!win.isOwn) return;
  // Counts the gold as waiting from now until it lands; other players' wins are not counted at
  // all.
  ++worldMarks().g_CountSelfClownGoldCnt;
  const auto landed = [gold = win.gold] {
    WorldMarks& marks = worldMarks();
    for (int* const waiting : {&marks.g_CountSelfFishingGoldCnt, &marks.g_CountSelfClownGoldCnt})
      if (*waiting > 0) --*waiting;  // its fish has dropped no coins
    if (Room* const room = FishMgr::getInstance().room()) room->noticeSelfGold(gold);
  };
  // Runs on the layer because the show is gone by then: endAfter lets the gold land 3 seconds
  // after removing it.
  layer_.run(act::sequence({act::wait(seconds), act::call(landed)}));
}
