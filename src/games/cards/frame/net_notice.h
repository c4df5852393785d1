// A short notice on a game's own screen: the server doesn't answer, or has refused a step.
#pragma once

#include <memory>

#include "ui/kit/scene_view.h"

enum class eNetErrorNotice { netError = 2, callError = 3, cardOutError = 5 };

class NetNotice {
 public:
  explicit NetNotice(SceneView& game) : game_(game) {}

  void watch();    // a request has gone out that must be answered soon
  void arrived();  // the server has said something
  // A network error stays until the server answers, the others for some seconds.
  void showNetError(eNetErrorNotice notice);

 private:
  SceneView& game_;
  std::weak_ptr<engine::Node> shown_;
};
