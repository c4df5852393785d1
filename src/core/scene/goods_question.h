// Asks what the player owns when nobody in the game can know it: a window has paid or claimed, and the answer is
// lost or nobody was there any more to book it. Whoever shows the goods books the list that comes
// (ui/kit/scene_view.h); its further pages are asked for here, whoever wanted the first.
#pragma once

#include "engine/owner.h"
#include "net/protocol/hall_goods.h"

class Requests;
class Screen;

class GoodsQuestion : public engine::Owner {
 public:
  GoodsQuestion(const Screen& screen, Requests& requests);

  // Halls and rooms ask at once, or wait for the next connection: a hall may rest without one.
  void outdated();
  // A side game says when: its own question comes first, which tells how the round stands. This brings a
  // connection, but not once more when it was lost.
  void askInSideGame();

  void lose();  // the connection that would have brought the answer
  // For a hall. Rooms and games have connections of their own: what the player did there last may arrive after him.
  void gameLeft();

  void dealGetPackage(const mtPtclGetPackage_resp& page);

 private:
  bool mayAsk() const;
  void ask();

  const Screen& screen_;
  Requests& requests_;
  enum class State { idle, wanted, asked, lost } state_ = State::idle;
};
