// What a desktop offers beside the window. Nothing happens without a window.
#pragma once

#include <string>

namespace engine::desktop {

void copy(const std::string& text);  // to the clipboard
std::string copied();                // what it holds
bool isOfTheWeb(const std::string& page);
void browse(const std::string& page);  // in the system's browser; pages of the web only

}  // namespace engine::desktop
