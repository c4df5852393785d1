// A card of draw poker, copied from the pattern in the layout, and what cards do: fly, turn over, shake.
#pragma once

#include <functional>
#include <memory>

#include "engine/widget.h"
#include "net/protocol/races.h"

void setBright(engine::Node& node, bool on);  // or grey

class SixCardView {
 public:
  SixCardView() = default;
  // `pattern` has "imgCard" with the face, and above it "imgKeep" and "imgCardAdd".
  SixCardView(const engine::Node& pattern, engine::Node& parent, engine::Vec2 at);

  engine::Node& node() const { return *node_; }
  void setCardInfo(const mtSCCard& card) const;  // one that there isn't changes nothing
  void setFrontVisible(bool visible) const;
  void setKeep(bool on) const;
  void setMark(const char* picture) const;  // null: none
  void setActive(bool on) const { setBright(*node_, on); }

  void move(engine::Vec2 to, double seconds, double pause, std::function<void()> ended = {}) const;
  void turnOver(bool showsFront, double pause, std::function<void()> ended = {}) const;
  void shake(const char* sound = "") const;  // heard each time
  void rest() const;
  void remove() const { node_->removeSelf(); }

 private:
  std::shared_ptr<engine::Node> node_;
};
