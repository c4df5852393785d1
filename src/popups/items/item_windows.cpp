#include "popups/items/item_windows.h"

#include "core/scene/windows.h"

// Each is made in the source of its name, where its class is.
std::shared_ptr<engine::Node> makePopTimedReward();
std::shared_ptr<engine::Node> makeSetPop();

namespace items {

void addWindows() {
  windows::add(windows::kPopTimedReward, makePopTimedReward);
  windows::add(windows::kSetPop, makeSetPop);
}

}  // namespace items
