// Covers a window while its long list is filled: the list cannot be scrolled before its last row is there.
#pragma once

#include <memory>

#include "engine/node.h"
#include "ui/kit/list_filler.h"

class ListLoading {
 public:
  explicit ListLoading(engine::Node& window) : window_(window) {}

  void show(engine::List* list);
  void removeWhenFull(ListFiller& rows);
  void remove();

 private:
  engine::Node& window_;
  std::weak_ptr<engine::Node> cover_;
  std::weak_ptr<engine::List> list_;
};
