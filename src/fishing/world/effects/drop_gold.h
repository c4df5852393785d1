// A shower of coins that flies to the counter of whoever won it, or rises from the local player's cannon for
// its new level. It lies in the effect layer and makes the coins in the layer's batch, where they end their
// flight even when it has gone.
#pragma once

#include <memory>
#include <string>

#include "engine/node.h"

class EffectLayer;

struct CoinLook {
  std::string prefix;  // pictures are "%s_%02d.png"
  int first = 0, last = 0;
};
struct stDeadGoldInfo {  // rows beside each other
  int seat = 0;          // of the server
  CoinLook coin;
  int count = 0, perRow = 0;
  int gold = 0;
  engine::Vec2 place;
};
struct stDeadGoldCircleInfo {
  int seat = 0;
  CoinLook coin;
  int rings = 0;
  int gold = 0;
  engine::Vec2 place;
};
struct stDeadGoldRandomInfo {
  int seat = 0;
  CoinLook coin;
  int count = 0, baseOffset = 0, spreadStep = 0;
  int gold = 0;
  engine::Vec2 place;
};

class DropGold : public engine::Node {
 public:
  enum DropGoldType { kArray = 1, kCircle = 2, kRandom = 3, kLevelUp = 4 };

  // To be added to the effect layer. `isOwn`: for the local player.
  static std::shared_ptr<DropGold> create(bool isOwn, const stDeadGoldInfo& drop);
  static std::shared_ptr<DropGold> create(bool isOwn, const stDeadGoldCircleInfo& drop);
  static std::shared_ptr<DropGold> create(bool isOwn, const stDeadGoldRandomInfo& drop);
  // The reward for a cannon level. It is the player's when the last coin has landed,
  // or when the drop goes before that.
  static std::shared_ptr<DropGold> createForLevelUp(int gold);

  // With the last one of the local player the room shows his gold as it is, unless a show still holds some back.
  ~DropGold() override;

 protected:
  explicit DropGold(bool isOwn);
  EffectLayer& layer() const;
  void leaveAfter(double seconds);

 private:
  bool isOwn_;
};
