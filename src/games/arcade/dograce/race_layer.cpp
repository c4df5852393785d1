/*
 * Shows one race at a time, in a fixed order: prepare sets up a fresh track, countDown changes the
 * picture and plays the sounds, and start builds the course from the known result. A repeating
 * timer then leads the dogs from step to step while the track scrolls. The end is announced by the
 * map through its stopped callback, not by the last step. stopRace puts everything into its final
 * state and calls showGameEndPop after a pause.
 */
#include "games/arcade/dograce/race_layer.h"

#include <utility>

#include "core/format.h"
#include "engine/timers.h"
#include "games/arcade/dograce/dog_sprites.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr int kAboveTrack = 10, kFrame = 20;
constexpr double kStep = 0.6;
constexpr char kRuns[] = "updateDogPosition";

// Dog 1 runs at the top at 540, dog 6 at the bottom at 90.
float laneOf(int dog) {
  return 630 - 90 * static_cast<float>(dog);
}

}  // namespace

bool RaceLayer::init(Play play) {
  static constexpr Vec2 kMarkers[] = {{1000, 550}, {1000, 470}};
  constexpr const char *kLeads[] = {"img_first.png", "img_first2.png"},
                       *kWon[] = {"img_king.png", "img_queen.png"};
  play_ = std::move(play);
  setScale(engine::kDesign.width / 1280, engine::kDesign.height / 720);
  effects::addPicture(*this, {640, 24}, "xiakuang.png")->setZ(kAboveTrack);
  for (std::size_t i = 0; i < markers_.size(); ++i) {
    markers_[i] = effects::addPicture(*this, kMarkers[i], kLeads[i]);
    crowns_[i] = effects::addPicture(*this, kMarkers[i], kWon[i]);
    for (const auto& each : {markers_[i], crowns_[i]}) {
      each->setAnchor(0.5f, 0);
      each->setZ(kAboveTrack);
    }
  }
  countdown_ = effects::addPicture(*this, {600, 360}, "img_go_03.png");
  countdown_->setZ(kAboveTrack);
  addLegend();
  return true;
}

void RaceLayer::addLegend() {
  constexpr float kNameFont = 23, kStakeFont = 21, kStakeWidth = 80, kX = 45, kEach = 85;
  for (int dog = 1; dog <= kDogs; ++dog) {
    effects::addPicture(*this, {1190, laneOf(dog) + 20}, "img_no.png")->setZ(kAboveTrack);
    effects::addPicture(*this, {1108, laneOf(dog) + 20}, formatText("img_sequence_0%d.png", dog))
        ->setZ(kAboveTrack);
    const auto name = engine::make<engine::Text>(dog_sprites::nameOf(dog), kNameFont);
    name->setBold();
    name->setAnchor(0, 0.5f);
    name->setPosition(1138, laneOf(dog) + 20);
    add(name, kAboveTrack);
  }
  for (int pair = 0; pair < kDogPairs; ++pair) {
    const float x = kX + kEach * static_cast<float>(pair);
    const DogPair dogs = kPairs[static_cast<std::size_t>(pair)];
    effects::addPicture(*this, {x, 34}, formatText("%d-%d.png", dogs.first, dogs.second))->setZ(kFrame);
    auto& stake = stakes_[static_cast<std::size_t>(pair)] = engine::make<engine::Text>("", kStakeFont);
    stake->setBold();
    stake->setWidest(kStakeWidth);
    stake->setPosition(x, 13);
    add(stake, kFrame);
  }
}

// Before the race.

void RaceLayer::prepare(const RaceBets::Stakes& own) {
  // Timers of an earlier race may still be pending. Left alone, they would move the new dogs,
  // start the new track or report an end too early.
  engine::cancel(*this, kRuns);
  engine::cancel(*this, "track");
  engine::cancel(*this, "showGameEndPop");
  if (map_) map_->removeSelf();
  map_ = engine::make<ScrollMap>();
  // Set on each new map, as the callback goes with the old one.
  map_->stopped = [this] { stopRace(); };
  add(map_, 0);
  for (int dog = 1; dog <= kDogs; ++dog) {
    const auto index = static_cast<std::size_t>(dog - 1);
    for (const auto& old : {standing_[index], running_[index]})
      if (old) old->removeSelf();
    // Each dog has two sprites at the same spot, one standing and one running, and start only
    // switches which of them is visible.
    standing_[index] = dog_sprites::add(*this, dog, false, {RaceCourse::kStart, laneOf(dog)});
    running_[index] = dog_sprites::add(*this, dog, true, {RaceCourse::kStart, laneOf(dog)});
    standing_[index]->setZ(kAboveTrack);
    running_[index]->setZ(kAboveTrack);
    running_[index]->setVisible(false);
  }
  for (const auto& crown : crowns_) crown->setVisible(false);
  for (const auto& marker : markers_) marker->setVisible(false);
  for (std::size_t pair = 0; pair < stakes_.size(); ++pair)
    stakes_[pair]->setText(own[pair] > 0 ? std::to_string(own[pair]) : "");
  // The last countdown left the picture faded out, enlarged and hidden, so each of these has to be
  // undone.
  countdown_->stopActions();
  countdown_->setVisible(true);
  countdown_->setOpacity(255);
  countdown_->setScale(1);
  countdown_->setPicture("img_go_03.png");
}

void RaceLayer::countDown(int second) {
  constexpr int kGo = 3;
  constexpr double kFades = 0.5;
  // Seconds 1, 2 and 3 give the pictures 02, 01 and 00; prepare has already shown 03.
  countdown_->setPicture(formatText("img_go_0%d.png", kGo - second));
  play_(second < kGo ? "sound_time_02.mp3" : "sound_gun.mp3");
  if (second < kGo) return;
  countdown_->run(
      act::sequence({act::together({act::fadeOut(kFades), act::scaleTo(kFades, 1.2f)}), act::hide()}));
}

// On the way.

void RaceLayer::start(const DogOrder& order) {
  order_ = order;
  course_ = RaceCourse(order, random_);
  // Has to be known before the track starts moving. It is the last position of the dog in second
  // place.
  map_->setSecondPlaceFinalPosition(course_.at(order[1], RaceCourse::kSteps - 1));
  for (std::size_t i = 0; i < running_.size(); ++i) {
    standing_[i]->setVisible(false);
    running_[i]->setVisible(true);
  }
  for (const auto& marker : markers_) marker->setVisible(true);
  step_ = 0;
  // Step 0 is the way from the common start to each dog's first point. The timer then takes the
  // dogs through steps 1 to 15.
  moveDogs(kStep);
  engine::every(*this, kRuns, kStep, [this](double) { updateDogPosition(); });
  engine::once(*this, "track", kStep, [this] { map_->startAction(); });
}

void RaceLayer::moveDogs(double seconds) {
  for (int dog = 1; dog <= kDogs; ++dog)
    running_[static_cast<std::size_t>(dog - 1)]->run(
        act::moveTo(seconds, {course_.at(dog, step_), laneOf(dog)}));
  // The markers go at once to the lanes of the dogs that lead at the end of this step, while the
  // dogs are still on their way there.
  refreshFastestPosition();
}

void RaceLayer::updateDogPosition() {
  // A little shorter than the 0.6 seconds between two steps, so that a move is over before the
  // next one begins.
  constexpr double kMoves = 0.57;
  ++step_;
  moveDogs(kMoves);
  // 15 is the last index of a way; another step would read past its end.
  if (step_ == RaceCourse::kSteps - 1) engine::cancel(*this, kRuns);
}

void RaceLayer::refreshFastestPosition() {
  const std::array<int, 2> leaders = course_.leaders(step_);
  for (std::size_t i = 0; i < markers_.size(); ++i) markers_[i]->setPosition(1000, laneOf(leaders[i]));
}

void RaceLayer::stopRace() {
  constexpr double kCrowned = 2;
  engine::cancel(*this, kRuns);
  for (int dog = 1; dog <= kDogs; ++dog) {
    // The map may stop while dogs are still moving or before their last step. Ending the moves and
    // setting the final positions makes the picture agree with the result in either case.
    const auto& sprite = running_[static_cast<std::size_t>(dog - 1)];
    sprite->stopActions();
    sprite->setPosition(course_.at(dog, RaceCourse::kSteps - 1), laneOf(dog));
  }
  for (std::size_t i = 0; i < crowns_.size(); ++i) {
    markers_[i]->setVisible(false);
    crowns_[i]->setVisible(true);
    // Taken from the result itself, so the crowns don't depend on the course.
    crowns_[i]->setPosition(1000, laneOf(order_[i]));
  }
  play_("sound_kaca.mp3");
  engine::once(*this, "showGameEndPop", kCrowned, [this] { showGameEndPop(); });
}
