// Official notices and the server's broadcasts run through one line above the room cards.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "net/protocol/social.h"
#include "ui/kit/scene_view.h"
#include "ui/mar_queue_node.h"

class HallNotices {
 public:
  explicit HallNotices(SceneView& view);

  void judgeUseOfficalNotice();  // asks for them, unless they are known
  void startOfficalNotice();     // those that are known

 private:
  void dealOfficalNotice(const mtPtclOfficalNotice_resp& reply);
  void dealPtclNoticeBroadcast(const mtPctlNoticeBroadCast& notice);
  // Made with the first texts; null when it was there already, or there is no place for it.
  std::shared_ptr<MarQueueNode> createMarquee(const std::vector<std::string>& texts);

  SceneView& view_;
  std::weak_ptr<MarQueueNode> marquee_;
  bool showsOfficial_ = false;
};
