// One level of pop-up windows in a view: shows only the topmost one and darkens what lies below.
#pragma once

#include <memory>

#include "engine/sprite.h"

class PopLayer : public engine::ColorLayer {
 public:
  // The tag of the action by which a pop-up leaves: it is not shown again meanwhile.
  static constexpr int kLeaving = 1;

  static std::shared_ptr<PopLayer> create();
  bool init() override;

  // With `dim` it darkens in half a second; without, an opacity above 0 is set at once.
  void addChild(std::shared_ptr<engine::Node> node, bool dim, int opacity);
  // The last pop-up is about to leave: it gets bright at once.
  void beforeRemoveChild();
  void removeChild(engine::Node& child) override;
  // One that leaves is hidden at once, and one that has nothing to show yet hides none below.
  void showTopmost();

 private:
  void brighten();
};
