// The two windows of the dog race: the last races, and how this one has ended.
#pragma once

#include <memory>

#include "engine/node.h"
#include "net/protocol/races.h"

// Fills itself from the server's next list; `skipNewest`: the newest race has not been shown yet.
// `voice`: whether the player wants to hear the game.
std::shared_ptr<engine::Node> makeChartPop(bool skipNewest, bool voice);
std::shared_ptr<engine::Node> makeSaiGouGameEndPop(const mtCmdDRSIOver& result, bool voice);
