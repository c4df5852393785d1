// The bar of the day's activity, with a box of rewards at each of its steps.
#pragma once

#include <memory>
#include <span>

#include "engine/widget.h"
#include "net/protocol/tasks.h"

class LivenessBar {
 public:
  void take(engine::Node* layout);  // hidden until it has something to show

  void show(const mtPtclHallActivityInfo_resp& activity);
  void addPoints(std::uint32_t points);
  void boxClaimed(int boxId);
  bool hasReadyBox() const;
  bool isReady(int boxId) const;

  // A finger on a box that is still locked shows what lies in it.
  void touched(engine::Widget& box, engine::TouchEvent event) const;

 private:
  std::span<const mtHallActivityInfo> boxes() const;
  const mtHallActivityInfo* find(int boxId) const;
  void addBoxes() const;
  void update() const;

  std::weak_ptr<engine::Node> bar_;
  std::shared_ptr<engine::Node> pattern_;  // of a box
  mtPtclHallActivityInfo_resp activity_{};
};
