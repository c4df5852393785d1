// A pop-up that closes on a tap, wherever no button takes it. The second tap on what has opened it doesn't count.
#pragma once

#include <functional>

#include "engine/node.h"

void closeByTap(engine::Node& pop, std::function<void()> close);
