// Pages of the web service that know the player.
#pragma once

#include <string>

namespace player_page {

// What every such address ends with. It holds the player's login key: nothing may write it down.
std::string identifiers();
// The page of a key of the settings, such as "URL_NOTICE". False when the window is missing.
bool open(const std::string& urlKey, const std::string& titleKey, const std::string& titlePicture,
          bool popIn = false);

}  // namespace player_page
