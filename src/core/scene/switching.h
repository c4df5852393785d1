// Which scene runs, and which one the player came from.
#pragma once

#include <memory>

#include "core/scene/scenes.h"

struct SceneParts;

class Switching {
 public:
  explicit Switching(SceneParts& parts) : parts_(parts) {}

  void UISwitchTo(int tag, std::shared_ptr<RunningScene> scene);
  RunningScene* scene() const { return scene_.lock().get(); }
  int current() const { return current_; }
  int last() const { return last_; }

 private:
  void replace(int tag, std::shared_ptr<RunningScene> scene);

  SceneParts& parts_;
  std::weak_ptr<RunningScene> scene_;
  int current_ = kNoScene, last_ = kNoScene;
};
