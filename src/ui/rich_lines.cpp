/*
 * Fills the last line from left to right and keeps count of the width left on it.
 */
#include "ui/rich_lines.h"

#include <utility>

void RichLines::put(std::shared_ptr<engine::Node> node) {
  spaceLeft_ -= node->size().width;
  lines_.back().push_back(std::move(node));
}

void RichLines::putWhereItFits(std::shared_ptr<engine::Node> node) {
  // A node wider than a whole line stays on an empty one, as a break would only leave a blank
  // line.
  if (node->size().width > spaceLeft_ && !isLineEmpty()) breakLine();
  put(std::move(node));
}

void RichLines::breakLine() {
  lines_.emplace_back();
  spaceLeft_ = width_;
}
