// Which fish is meant: under a finger, in a circle or in a beam.
#pragma once

#include "fishing/world/fish_object.h"

// Whether the fish's outline and the circle share a place.
bool meetsCircle(const Fish& fish, engine::Vec2 centre, float radius);
