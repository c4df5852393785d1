/*
 * Moves the track to the left in steps of 20 until the finish line reaches the second dog. The
 * time of each frame becomes a number of steps, each step shifts both tiles, and a tile that has
 * left the screen goes behind the other one and takes the next distance. stopped must be set
 * before the finish gets there, as an empty std::function throws when it is called.
 */
#include "games/arcade/dograce/scroll_map.h"

#include "core/format.h"
#include "engine/timers.h"
#include "games/arcade/dograce/crowd.h"
#include "ui/kit/effects.h"

namespace {

constexpr char kScrolls[] = "updateMapPosition";
constexpr float kTile = 1280, kMiddle = 360;

}  // namespace

bool ScrollMap::init() {
  constexpr float kFont = 30;
  effects::addPicture(*this, {640, 664}, "sea_view.png");  // too far away to move
  for (std::size_t i = 0; i < tiles_.size(); ++i) {
    Tile& tile = tiles_[i];
    tile.picture = effects::addPicture(*this, {kTile * (static_cast<float>(i) + 0.5f), kMiddle}, "xiabu.png");
    crowd::add(*tile.picture);
    tile.metres = engine::make<engine::Text>("", kFont);
    tile.metres->setBold();
    tile.metres->setAnchor(0, 0);
    tile.metres->setPosition(30, 95);
    tile.picture->add(tile.metres);
  }
  tiles_[1].metres->setText(formatText("%d m", distance_));  // the first has the start line
  startLine_ = effects::addPicture(*tiles_[0].picture, {181, 315}, "kaishi.png");
  finish_ = effects::addPicture(*tiles_[1].picture, {50, 315}, "zhonfdian.png");
  finish_->setVisible(false);
  return true;
}

// What a slow frame has missed is made up for.
void ScrollMap::startAction() {
  constexpr double kStepsASecond = 60;
  engine::every(*this, kScrolls, 0, [this](double seconds) {
    // A step may cancel the timer itself. Without asking for it here, the steps still due would
    // call stopped() again.
    for (steps_ += seconds * kStepsASecond; steps_ >= 1 && engine::isScheduled(*this, kScrolls); --steps_)
      updateMapPosition();
  });
}

void ScrollMap::updateMapPosition() {
  constexpr float kStep = 20, kReaches = 30;
  for (const Tile& tile : tiles_)
    tile.picture->setPosition(tile.picture->position() - engine::Vec2{kStep, 0});
  if (distance_ < 1) {
    finish_->setVisible(true);
    tiles_[1].metres->setText("");
    if (tiles_[1].picture->position().x - kTile / 2 + finish_->position().x <= secondEnds_ + kReaches) {
      engine::cancel(*this, kScrolls);
      return stopped();
    }
  }
  for (Tile& tile : tiles_)
    if (tile.picture->position().x + kTile / 2 <= 0) turn(tile);
}

// A tile turns every 64 steps (1280 / 20). The eighth turn brings 80 down to 0 and moves
// tiles_[1], so the finish line on it comes in from the right; after an odd number of turns that
// tile would already be in view.
void ScrollMap::turn(Tile& tile) {
  constexpr int kMetres = 10;
  startLine_->setVisible(false);
  distance_ -= kMetres;
  tile.picture->setPosition(tile.picture->position() + engine::Vec2{2 * kTile, 0});
  tile.metres->setText(distance_ > 0 ? formatText("%d m", distance_) : "");
}
