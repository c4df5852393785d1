/*
 * Lights, marks and sounds of the ring, all worked through nodes looked up by name in the
 * machine's layout. `run` carries the light to a given stop, and `runLuck` sends it on from there
 * to the places of luck. Both set a timer on the machine that steps a model, `running_` or
 * `luck_`, and the frame that comes back says whether to move, sound or end. `lit_` is the place
 * they share: each run starts from it and `moveTo` keeps it up to date. The callback comes last,
 * once the timer is cancelled.
 */
#include "games/arcade/fruit/fruit_ring.h"

#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "engine/timers.h"

namespace act = engine::act;

namespace {

constexpr char kRun[] = "updateRuning", kLuck[] = "updateLuckRuning";

engine::Action blink(double out, double in, int times) {
  return act::repeat(act::sequence({act::fadeOut(out), act::fadeIn(in)}), times);
}

engine::Action blinkForever(double half) {
  return act::forever(act::sequence({act::fadeOut(half), act::fadeIn(half)}));
}

// Takes null, because a lamp or mark may be absent from the layout. The running actions go first,
// or a fade still under way would change the opacity set here.
void show(engine::Node* node, int opacity) {
  if (!node) return;
  node->stopActions();
  node->setVisible(true);
  node->setOpacity(opacity);
}

}  // namespace

engine::Node* FruitRing::light(int place) const {
  return engine::find(machine_.layout(), formatText("Sprite_map_%d_0", place));
}

engine::Node* FruitRing::highlight(int place) const {
  return engine::find(machine_.layout(), formatText("Sprite_map_%d_0_0", place));
}

void FruitRing::play(const char* sound) const {
  MusicMgr::getInstance().playSoundEffet(sound, false, kSoundFruitMachine, true);
}

void FruitRing::build() {
  constexpr double kHalf = 0.25;
  constexpr int kTimes = 4;
  for (int place = 0; place < kPlaces; ++place) {
    if (engine::Node* const mark = highlight(place)) mark->setVisible(false);
    engine::Node* const lamp = light(place);
    if (!lamp) continue;
    show(lamp, 0);
    // Four times a quarter second in and a quarter out makes two seconds of blinking; the lamp at
    // `lit_` then fades in once more and stays.
    std::vector<engine::Action> shown{
        act::repeat(act::sequence({act::fadeIn(kHalf), act::fadeOut(kHalf)}), kTimes)};
    if (place == lit_) shown.push_back(act::fadeIn(kHalf));
    lamp->run(act::sequence(std::move(shown)));
  }
}

void FruitRing::clear() {
  for (int place = 0; place < kPlaces; ++place) {
    if (engine::Node* const mark = highlight(place)) {
      mark->stopActions();
      mark->setVisible(false);
    }
    // After `select` the lamp at `lit_` is dark; this brings it back, so a new run starts from a
    // visible light.
    show(light(place), place == lit_ ? 255 : 0);
  }
}

void FruitRing::moveTo(int place) {
  constexpr double kFades = 0.1;
  // `exchange` stores the new place and hands back the old one, whose lamp fades as a short trail.
  // The new lamp is shown second, so if both are the same place the fade is stopped and it stays
  // lit.
  if (engine::Node* const left = light(std::exchange(lit_, place))) left->run(act::fadeOut(kFades));
  show(light(lit_), 255);
}

void FruitRing::select() {
  show(light(lit_), 0);
  show(highlight(lit_), 255);
}

// The run to where the server wants it.

void FruitRing::run(int stop, std::function<void()> arrived) {
  clear();
  running_.place = lit_;
  running_.start(stop);
  engine::every(machine_, kRun, 0, [this, arrived = std::move(arrived)](double) { updateRuning(arrived); });
}

void FruitRing::updateRuning(const std::function<void()>& arrived) {
  constexpr const char* kSounds[] = {"", "fm_runing_0.ogg", "fm_runing_1.ogg", "fm_runing_2.ogg"};
  const RunningLight::Frame frame = running_.frame();
  if (frame.sound != RunningLight::Sound::none) play(kSounds[static_cast<int>(frame.sound)]);
  if (frame.moves) moveTo(running_.place);
  if (!frame.arrives) return;
  select();
  // `arrived` refers to the function inside the timer's own closure, so it is copied before the
  // cancel. Cancelling before the call also lets the callback start another run without losing its
  // timer.
  const auto ended = arrived;  // the timer goes, and what it holds
  engine::cancel(machine_, kRun);
  ended();
}

// Luck: the light blinks, and looks for more.

void FruitRing::runLuck(const FruitLuck& luck, std::function<void()> found) {
  constexpr double kBegins = 1.5, kBlinks = 0.5, kFirstSound = 0.17, kSound = 0.17;
  constexpr int kSounds = 5;
  engine::once(machine_, "luck begins", kFirstSound, [this] { play("fm_luck_0.ogg"); });
  engine::every(
      machine_, "luck blinks", kSound, [this](double) { play("fm_luck_2.ogg"); }, kSounds - 1, kBlinks);
  // The mark waits half a second and then blinks 8 times for 0.125 seconds, so it is done at 1.5
  // seconds, just when `startLuck` is due.
  if (engine::Node* const mark = highlight(lit_))
    mark->run(act::sequence({act::wait(kBlinks), blink(0.0625, 0.0625, 8)}));
  engine::once(machine_, kLuck, kBegins, [this, luck, found = std::move(found)] { startLuck(luck, found); });
}

void FruitRing::startLuck(const FruitLuck& luck, const std::function<void()>& found) {
  if (luck.type == FruitLuck::none) {
    play("fm_luck_not.ogg");
    clear();
    // `clear` has just lit the lamp at `lit_` again; without luck the whole ring is to be dark.
    show(light(lit_), 0);
    return found();
  }
  if (luck.type == FruitLuck::train) {
    play("fm_luck_kaihuoche.ogg");
    // The train takes the mark along from where it starts. With the other kinds of luck the first
    // mark stays lit.
    if (engine::Node* const mark = highlight(lit_)) mark->setVisible(false);
  }
  luck_ = LuckRun(luck, lit_);
  engine::every(machine_, kLuck, 0, [this, found](double) { updateLuckRuning(found); });
}

void FruitRing::updateLuckRuning(const std::function<void()>& found) {
  const LuckRun::Frame frame = luck_.frame();
  if (frame.moves) {
    play(luck_.found() % 2 ? "fm_luck_runing_1.ogg" : "fm_luck_runing_0.ogg");
    moveTo(luck_.place());
  }
  // The move has been made by now, so `lit_` is the place that was hit. `moveTo` touches only
  // lamps, which is why the marks of earlier hits stay while the light runs on.
  if (frame.hits) {
    play("fm_luck_selected.ogg");
    select();
    if (engine::Node* const mark = highlight(lit_)) mark->run(blink(0.25, 0.25, 2));
  }
  if (!frame.ends) return;
  const auto ended = found;
  engine::cancel(machine_, kLuck);
  ended();
}

void FruitRing::mark(std::span<const int> places) {
  constexpr double kHalf = 0.25;
  for (const int place : places) {
    // `show` ends an earlier blinking first, so marking a place twice doesn't lay two fades over
    // each other.
    show(highlight(place), 255);
    if (engine::Node* const mark = highlight(place)) mark->run(blinkForever(kHalf));
  }
}

void FruitRing::markAll() {
  constexpr double kHalf = 0.5;
  for (int place = 0; place < kPlaces; ++place) {
    show(highlight(place), 255);
    if (engine::Node* const mark = highlight(place)) mark->run(blinkForever(kHalf));
  }
}
