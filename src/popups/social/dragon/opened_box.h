// The show of a dragon's box that opens: it shakes, and what was in it comes up one by one.
#pragma once

#include <span>

#include "net/protocol/dragon_nest.h"
#include "ui/kit/sub_dialog.h"

class OpenedBox {
 public:
  explicit OpenedBox(RunningView& window) : dialog_(window) {}

  void showOpenBox(int box, std::span<const mtDragonBoxGoods> goods);
  void close();  // not before everything has come up

 private:
  SubDialog dialog_;
  bool mayClose_ = false;
};
