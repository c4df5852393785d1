// Two bubbles on the hold'em table, made when they are first needed: what somebody says, and who he is.
#pragma once

#include <memory>
#include <string>

#include "engine/sprite.h"
#include "engine/text.h"

class TableBubbles {
 public:
  explicit TableBubbles(engine::Node& table) : table_(table) {}

  // Nothing while another one speaks.
  void showVoiceTips(engine::Vec2 position, float rotation, const std::string& text, bool wraps);
  void showUserInfoTips(engine::Vec2 position, const std::string& name, std::int64_t gold);

 private:
  std::shared_ptr<engine::Sprite> create(const char* picture);

  engine::Node& table_;
  std::shared_ptr<engine::Sprite> speech_, player_;
  std::shared_ptr<engine::Text> words_, name_, gold_;
};
