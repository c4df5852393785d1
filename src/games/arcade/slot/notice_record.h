// The notices of the slot machine: the newest in a box, all of them in a list that can be opened.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"

class NoticeRecord {
 public:
  void take(engine::Node& panel);  // finds its widgets there; the first row of the list is the pattern
  void push(const std::string& text);
  void showChatRecord();
  void hideChatRecord();

 private:
  void showChatMessage(const std::string& text) const;
  void addRow(const std::string& text) const;

  engine::Node* panel_ = nullptr;
  std::shared_ptr<engine::Node> row_;
  std::vector<std::string> texts_;
};
