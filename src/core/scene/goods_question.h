// Asks what the player owns when nobody in the game can know it: a window has paid or claimed, and the answer is
// lost or nobody was there any more to book it. Whoever shows the goods books the list that comes
// (ui/kit/scene_view.h); its further pages are asked for here, whoever wanted the first.
#pragma once

#include "engine/owner.h"
#include "net/protocol/hall_goods.h"

class OpenQuestions;
class Screen;

class GoodsQuestion : public engine::Owner {
 public:
  GoodsQuestion(const Screen& screen, OpenQuestions& questions);

  void outdated();
  // A side game says when: its own question comes first, which tells how the round stands.
  void askInSideGame();
  // For a hall. Rooms and games have connections of their own: what the player did there last may arrive after him.
  void gameLeft();

  void dealGetPackage(const mtPtclGetPackage_resp& page);

 private:
  void ask();
  void hearLateNews();

  const Screen& screen_;
  OpenQuestions& questions_;
  bool isOutdated_ = false;
  int lateNews_ = 0;  // times to ask
};
