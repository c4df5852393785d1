// Asks what the player owns when nobody in the game can know it: a window has paid or claimed, and the answer is
// lost or nobody was there any more to book it. Whoever shows the goods books the list that comes
// (ui/kit/scene_view.h); its further pages are asked for here, whoever wanted the first.
#pragma once

#include <cstddef>
#include <set>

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
  // knows this one, and some hang up on it: after a few tries without an answer it is asked no more.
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
  int unanswered_ = 0;         // tries in side games since the last answer
  std::set<int> silentGames_;  // that have answered none of them; scene tags
};
