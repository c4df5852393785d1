// The buttons of the card tables: a background with a word on it, grey while nothing can be done with it.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ui/dd_menu_item.h"

std::shared_ptr<DDMenuItem> wordButton(const std::string& background, const std::string& word,
                                       std::function<void()> pressed);
