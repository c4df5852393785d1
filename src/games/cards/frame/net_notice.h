// A short notice on a game's own screen: the server doesn't answer, or has refused a step.
#pragma once

#include <memory>

#include "ui/kit/scene_view.h"

enum class eNetErrorNotice { netError = 2, callError = 3, cardOutError = 5 };

class NetNotice {
 public:
  // Where it covers nothing that the player needs.
  struct Place {
    engine::Vec2 at{568, 536};
    float width = 0;  // of its lines; 0: there is but one
  };
  NetNotice(SceneView& game, Place place) : game_(game), place_(place) {}

  void watch();    // a request has gone out that must be answered soon
  void arrived();  // the server has said something
  // A network error stays until the server answers, the others for some seconds.
  void showNetError(eNetErrorNotice notice);

 private:
  SceneView& game_;
  const Place place_;
  std::weak_ptr<engine::Node> shown_;
};
