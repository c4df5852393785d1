// One line on which messages run from right to left. Broadcasts are shown once, the newest first, and the
// oldest of very many never; official notices come again whenever nothing else waits.
#pragma once

#include <deque>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/sprite.h"
#include "net/protocol/common.h"
#include "ui/ui_rich_text.h"

class MarQueueNode : public engine::Node {
 public:
  enum MarQueueNodeType { kMainHall, kFishingRoom, kShuiHu, kNiuNiu, kFruitMachine, kDeZhou };

  // Shows and hides `background` with itself. Null without texts: it is made with the first message. Whose it
  // is makes no difference.
  static std::shared_ptr<MarQueueNode> create(MarQueueNodeType type, engine::Node* background,
                                              const std::vector<std::string>& texts, float width,
                                              float height);

  void pushMessageIn(const std::string& text);                       // comes after the one that is running
  void pushComMessageIn(std::span<const mtPtclNoticeItem> notices);  // official ones
  void clearMessage();  // nothing comes any more until the next push; what is seen stays where it is

 private:
  bool isIdle() const;
  void wakeUp();
  void showFirst();
  void scorolMarQueue();
  void finishMessage();
  void setShown(bool shown);

  std::weak_ptr<engine::Node> background_;
  std::deque<std::string> playList_;  // the running one among them
  std::vector<std::string> officialList_;
  std::string currentText_;
  std::shared_ptr<engine::Clip> clip_;
  std::shared_ptr<UIRichText> richText_;  // null when nothing runs
};
