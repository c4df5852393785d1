// Makes the nodes of a layout file.
#pragma once

#include <memory>

#include "engine/json.h"
#include "engine/layout.h"
#include "engine/node.h"

namespace engine {

// Places, looks and names that every node can have.
void applyNode(Node& node, Json entry);
// The node of an entry with all below it; null for an entry of no known type. `root` answers callback names.
std::shared_ptr<Node> makeNode(Json entry, const LayoutRoot* root);
void addChildren(Node& parent, Json entry, const LayoutRoot* root);

}  // namespace engine
