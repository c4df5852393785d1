// Asks what the player owns when nobody in the game can know it: a window has paid or claimed, and the answer is
// lost or nobody was there any more to book it. Whoever shows the goods books the list that comes
// (ui/kit/scene_view.h); its further pages are asked for here, whoever wanted the first.
#pragma once

#include <cstddef>
#include <map>

#include "engine/owner.h"
#include "net/protocol/hall_goods.h"

class OpenQuestions;
class Requests;
class Screen;

class GoodsQuestion : public engine::Owner {
 public:
  GoodsQuestion(const Screen& screen, OpenQuestions& questions, Requests& requests);

  void outdated();
  // A side game says when: its own question comes first, which tells how the round stands. Not every game's server
  // knows this one, and some hang up on it: after a few tries without an answer that game's is asked no more.
  void askInSideGame();
  // Rooms and games have connections of their own: what the player did there last may arrive after him.
  void sceneSwitched(int from, int to);

  void dealGetPackage(const mtPtclGetPackage_resp& page);

 private:
  void ask();
  void hearLateNews(std::size_t number);

  const Screen& screen_;
  OpenQuestions& questions_;
  Requests& requests_;
  bool isOutdated_ = false, isFromSideGame_ = false;
  bool isAsked_ = false;      // this side game's server, which has not answered yet
  std::map<int, int> tries_;  // in each side game since its server has answered, by scene tag
};
