// Who the player is, at the head of his bag.
#pragma once

#include "engine/node.h"

namespace bag_header {

void show(engine::Node* layout);

}  // namespace bag_header
