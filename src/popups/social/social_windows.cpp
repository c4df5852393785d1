#include "popups/social/social_windows.h"

#include "core/scene/windows.h"

// Each is made in the source of its name, where its class is.
std::shared_ptr<engine::Node> makePopMiniGame();

namespace social {

void addWindows() {
  windows::add(windows::kPopMiniGame, makePopMiniGame);
}

}  // namespace social
