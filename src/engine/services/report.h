// One line on the error stream for whoever develops the game: a file that cannot be used, a name that is
// missing. A whole game says at most that there is no sound card.
#pragma once

#include <string_view>

namespace engine {

void report(std::string_view line);

}  // namespace engine
