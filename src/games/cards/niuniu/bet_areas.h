// The four areas to bet on: what lies there in all and of the player, and the chips themselves.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/random.h"
#include "games/cards/niuniu/betting_round.h"
#include "ui/kit/scene_view.h"

class BetAreas {
 public:
  static constexpr engine::Vec2 kPlayer{165, 45}, kBanker{415, 595}, kOthers{1070, 120};

  explicit BetAreas(SceneView& table) : table_(table) {}

  void initBetPanel();
  void updateBetPanelFrame(int area, bool on);
  void showOwn(int area, std::int32_t amount);
  void showTotal(int area, std::int32_t total, bool animate);
  void showLatePile(int area);  // for who comes in the middle of a deal

  void actionChipIn(engine::Vec2 from, bool single, int area);
  void actionRollBackMoney(engine::Vec2 to, int area);
  void actionMoneyToMe(int area, std::int64_t count);
  void actionBankerRollBackGold(int area, int count);
  int chips(int area) const { return static_cast<int>(chips_[static_cast<std::size_t>(area)].size()); }

 private:
  engine::Node* area(int area) const;
  void actionClearPanelCoins(int area);
  void throwChips(engine::Vec2 from, int area, int count, double each, const char* sound);
  bool isSingle() { return random_.below(10) != 5; }

  SceneView& table_;
  std::array<std::vector<std::shared_ptr<engine::Node>>, kNiuAreas> chips_;
  std::array<std::int32_t, kNiuAreas> shown_{};
  Random random_;
};
