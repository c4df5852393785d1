// Lists of names by key, as a property list ("*.plist") holds them: which sheets a screen needs.
#pragma once

#include <string>
#include <vector>

namespace engine {

// Empty when the file or the key is missing.
std::vector<std::string> nameList(const std::string& plist, const std::string& key);

}  // namespace engine
