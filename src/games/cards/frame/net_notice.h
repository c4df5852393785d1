// A short notice on a game's own screen: the server doesn't answer, or has refused a step.
//
//   NetNotice notice_{*this, "Image_NetNotice"};   the background, which fits itself to the text
//   … notice_.watch();                             a request has gone out that must be answered soon
//   … notice_.arrived();                           the server has said something
#pragma once

#include <string>

#include "ui/kit/scene_view.h"

enum class eNetErrorNotice { netError = 2, callError = 3, cardOutError = 5 };

class NetNotice {
 public:
  NetNotice(SceneView& game, std::string background) : game_(game), background_(std::move(background)) {}

  void watch();
  void arrived();
  // A network error stays until the server answers, the others for some seconds.
  void showNetError(eNetErrorNotice notice);

 private:
  engine::Node* background() const;

  SceneView& game_;
  std::string background_;
};
