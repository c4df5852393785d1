// What the player gets for the friends whom he has brought along, a task each.
#pragma once

#include <memory>

#include "engine/node.h"

std::shared_ptr<engine::Node> makeInviteReward();
