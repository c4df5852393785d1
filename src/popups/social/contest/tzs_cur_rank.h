// The ranking of a challenge room, the one before, and its rules.
#pragma once

#include <memory>

#include "engine/node.h"
#include "net/protocol/challenge.h"

std::shared_ptr<engine::Node> makeTzsCurRank(const mtChallengeRoom& room);
