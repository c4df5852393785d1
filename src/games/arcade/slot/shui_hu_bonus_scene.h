// The bonus game of the slot machine, over the machine itself: a light runs round a ring of icons while four
// reels spin in the middle, until it stands on a corner. All of it is decided;
// nothing is asked of the server.
#pragma once

#include <array>
#include <functional>
#include <memory>

#include "engine/text.h"
#include "games/arcade/common/coin_count.h"
#include "games/arcade/slot/scroll_box.h"
#include "games/arcade/slot/shui_hu_ai.h"
#include "net/protocol/arcade.h"
#include "ui/base_view.h"
#include "ui/kit/running_light.h"

class ShuiHuBonusScene final : public BaseView {
 public:
  // `gold` is what the machine shows. `ended` runs before it is seen again.
  static std::shared_ptr<engine::Node> createScene(std::int64_t bet, std::int64_t gold,
                                                   const mtPtclSHZ_resp& spin, std::function<void()> ended);

  bool init(std::int64_t bet, std::int64_t gold, const mtPtclSHZ_resp& spin, std::function<void()> ended);

 private:
  using BaseView::init;
  void onEnter() override;
  void initContent(std::int64_t bet);
  void addRing();
  std::shared_ptr<engine::NumberLabel> addNumber(engine::Vec2 at);

  const mtSHZBonus& game() const { return spin_.kBonus[game_]; }
  bool hasSpin() const { return spinIndex_ < 16; }
  void startScroll();
  void updateRuning();
  void runEnd();
  void showMatches();
  void showWinGoldAction();
  void showWinGoldActionEnd();
  void showReordGold();
  void countGold();
  void gameEnd();
  void showNumbers();
  void hideMatches();

  static constexpr int kRingPlaces = 24;

  mtPtclSHZ_resp spin_{};
  std::function<void()> ended_;
  std::int64_t gold_ = 0, totalWin_ = 0, gameWin_ = 0;
  int game_ = 0, spinIndex_ = 0;
  BonusSpinResult result_;
  RunningLight light_{{.places = kRingPlaces, .race = 80, .brakes = 8, .soundEvery = 10}};
  std::array<std::shared_ptr<engine::Sprite>, kRingPlaces> ring_;
  std::array<std::shared_ptr<engine::Sprite>, 3> combos_;
  std::array<std::shared_ptr<engine::Sprite>, 8> multiples_;
  std::array<std::shared_ptr<ScrollBox>, 4> reels_;
  std::array<std::shared_ptr<SelectLight>, 4> lights_;
  std::shared_ptr<engine::NumberLabel> gamesLeft_, goldLabel_, winLabel_;
  std::shared_ptr<engine::Sprite> total_;  // with the number that is counted
  CoinCount count_;
};
