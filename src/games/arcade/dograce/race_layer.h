// The race: a countdown, six dogs on their way, the two that lead, and at the end crown and tiara.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "core/random.h"
#include "games/arcade/dograce/race_bets.h"
#include "games/arcade/dograce/race_course.h"
#include "games/arcade/dograce/scroll_map.h"

class RaceLayer : public engine::Node {
 public:
  using Play = std::function<void(const char* sound)>;
  bool init(Play play);  // drawn for 1280 x 720

  void prepare(const RaceBets::Stakes& own);  // a fresh track, the dogs at its start
  void countDown(int second);                 // 1 to 3: then they go
  void start(const DogOrder& order);
  std::function<void()> showGameEndPop;  // some time after the finish

 private:
  void addLegend();
  void updateDogPosition();
  void moveDogs(double seconds);
  void refreshFastestPosition();
  void stopRace();

  Play play_;
  Random random_;
  RaceCourse course_;
  DogOrder order_{};
  int step_ = 0;
  std::shared_ptr<ScrollMap> map_;
  std::shared_ptr<engine::Sprite> countdown_;
  std::array<std::shared_ptr<engine::Sprite>, kDogs> standing_, running_;
  std::array<std::shared_ptr<engine::Sprite>, 2> markers_, crowns_;  // of the first and the second
  std::array<std::shared_ptr<engine::Text>, kDogPairs> stakes_;
};
