// One line on the error stream for whoever develops the game or its pack: a file that cannot be used, a name that is
// missing, a request that got no answer.
#pragma once

#include <string_view>

namespace engine {

void report(std::string_view line);

}  // namespace engine
