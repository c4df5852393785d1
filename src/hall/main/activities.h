// The activities that the server announces: each opens once by itself, and they all do from their button.
#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "core/scene/windows.h"
#include "net/protocol/hall.h"
#include "ui/base_view.h"

class Activities {
 public:
  explicit Activities(BaseView& view);

  // Shows those of the refresh that are new to him, unless another window is open; `goOn` runs when the player has
  // closed them, or at once.
  void HallRefresh_Pop_Activity(const mtPtclHallRefresh_resp& reply, const std::function<void()>& goOn);

  // Those among these that have a picture and that the player has not put away.
  static std::vector<std::uint32_t> checkActivity(std::span<const std::uint32_t> ids);
  static void clearActivityFlag(std::span<const std::uint32_t> ids);  // shown again

 private:
  void showActivities();
  static bool open(const ActivityOffer& offer);

  BaseView& view_;
  int control_ = 0;                 // how the server wants them shown
  std::vector<std::uint32_t> ids_;  // of the last refresh
};
