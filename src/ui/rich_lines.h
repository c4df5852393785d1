// The lines of a rich text while they are filled.
#pragma once

#include <limits>
#include <memory>
#include <vector>

#include "engine/node.h"

class RichLines {
 public:
  using Line = std::vector<std::shared_ptr<engine::Node>>;
  static constexpr float kOneRow = std::numeric_limits<float>::infinity();

  explicit RichLines(float width) : width_(width), spaceLeft_(width) {}

  bool isOneRow() const { return width_ == kOneRow; }
  float width() const { return width_; }
  float spaceLeft() const { return spaceLeft_; }  // below 0 when the line is overfull
  bool isLineEmpty() const { return lines_.back().empty(); }
  void put(std::shared_ptr<engine::Node> node);             // on this line
  void putWhereItFits(std::shared_ptr<engine::Node> node);  // else on the next one
  void breakLine();

  const std::vector<Line>& lines() const { return lines_; }

 private:
  std::vector<Line> lines_{1};
  float width_, spaceLeft_;
};
