// Layouts ("*.csb") and skeletal animations ("*.ExportJson"): node trees with timelines, read from JSON files
// whose form pack/README.md describes. Parsed files are kept.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"
#include "engine/widget.h"

namespace engine {

// A custom root class. It gives one function for each callback name; the function gets the widget and the
// event, holds no node, and is shared by copies of the widget.
class LayoutRoot : public Node {
 public:
  enum class Callback { touch, click, event };
  virtual WidgetHandler handler(Callback kind, const std::string& callbackName) const = 0;
};

namespace layouts {

// Null for a missing or damaged file. The root has the file's size and its lower left corner as anchor; its
// timelines stand still until played (timeline.h).
std::shared_ptr<Node> load(const std::string& file);
// Loads the pictures that no sheet has brought, so that none is decoded when the layout is first shown.
// Tells of the end in a later frame.
void prepare(const Owner& owner, const std::string& file, std::function<void()> done = {});
bool exists(const std::string& file);  // and isn't damaged

// Makes the root nodes of the class that a file names; registering again replaces.
using Reader = std::function<std::shared_ptr<LayoutRoot>()>;
void registerReader(const std::string& name, Reader reader);

}  // namespace layouts
}  // namespace engine
