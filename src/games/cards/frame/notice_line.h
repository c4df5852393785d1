// The server's notices running over a game's table. The line is made with the first of them.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "net/protocol/social.h"
#include "ui/kit/scene_view.h"
#include "ui/mar_queue_node.h"

class NoticeLine {
 public:
  struct Line {
    const char* background;  // of the layout
    float left, right;       // what stays free at its ends
    int type;                // of the official notices meant for this game; those of type 1 are for everybody
  };
  // Hears the broadcasts by itself.
  NoticeLine(SceneView& game, Line line);

  void judgeUseOfficalNotice();  // when the table is built
  void push(const std::string& text);
  std::function<void(const std::string& text)> heard;  // a broadcast

 private:
  bool create(const std::vector<std::string>& texts);

  SceneView& game_;
  Line line_;
  std::weak_ptr<MarQueueNode> marquee_;
};
