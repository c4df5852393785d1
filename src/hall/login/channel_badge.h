// Tells through which channel the game was sold, by the host's payment version and "channel.conf".
#pragma once

#include <memory>

#include "engine/node.h"

std::shared_ptr<engine::Node> channelBadge();  // null when the host has no such version
