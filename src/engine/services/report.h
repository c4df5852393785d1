// One line on the error stream for whoever develops the game: a file that cannot be used, a name that is
// missing. Release builds say nothing.
#pragma once

#include <string_view>

namespace engine {

void report(std::string_view line);

}  // namespace engine
