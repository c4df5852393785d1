// A dialog that belongs to a view and has a layout of its own: in the middle, modal, one at a time. Its
// buttons report to the view.
//
//   SubDialog create_{*this};
//   if (auto* dialog = create_.open("PopGuildCreate.csb"))
//     widgets::setNumber(dialog, "AtlasLabel_CostDiamond", price);
#pragma once

#include <memory>
#include <string>

#include "core/scene/view.h"
#include "core/scene/windows.h"

// The layout with its middle in the middle of the screen; null when there is none.
std::shared_ptr<engine::Node> centredLayout(const std::string& file);

class SubDialog {
 public:
  explicit SubDialog(RunningView& owner) : owner_(owner) {}

  // Closes the one that is open. Null when there is no such layout; an empty one closes on a tap.
  engine::Node* open(const std::string& file, const windows::Look& look = {});
  void close();
  engine::Node* node() const;  // null while it is closed
  bool isOpen() const { return node(); }

 private:
  RunningView& owner_;
  std::weak_ptr<engine::Node> node_;
};
