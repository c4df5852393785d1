// A frame picture behind texts, stretched between its borders.
#pragma once

#include <memory>

#include "engine/widgets.h"

std::shared_ptr<engine::Image> stretchedPicture(int resourceId, engine::Size size);
