// Asks what the player owns when nobody in the game can know it: a window has paid or claimed over the table,
// and the answer is lost or nobody was there any more to book it.
#pragma once

#include "engine/owner.h"
#include "net/protocol/hall_goods.h"

class BaseView;

class GoodsQuestion : public engine::Owner {
 public:
  explicit GoodsQuestion(BaseView& game);
  void want() { state_ = State::wanted; }
  void ask();  // once it is wanted; when it was lost, again over the next connection

 private:
  void takeOver(const mtPtclGetPackage_resp& page);
  void lose();

  enum class State { idle, wanted, asked, lost } state_ = State::idle;
};
