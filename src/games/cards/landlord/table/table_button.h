// The buttons around the Landlord table: a picture that shrinks under the finger, and is heard.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "ui/dd_menu_item.h"

std::shared_ptr<DDMenuItem> tableButton(const std::string& name, const DDMenuItem::Picture& picture,
                                        engine::Vec2 at, std::function<void()> pressed);
