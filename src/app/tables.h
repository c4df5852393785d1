// The only place that knows every scene and window of the game.
#pragma once

namespace tables {

void fill();

}  // namespace tables
