// A frame picture behind texts, stretched between its borders.
#pragma once

#include <memory>
#include <string>

#include "engine/widgets.h"

std::shared_ptr<engine::Image> stretchedPicture(const std::string& picture, engine::Size size);
