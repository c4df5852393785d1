/*
 * Splits a hand by choosing its runs first and sorting the rest by how many cards each rank has.
 * Single and pair runs are sought in both orders, and for each kind Runs::best tries cutting
 * before pruning and pruning before cutting. The choice whose loose cards score lowest wins. On
 * the way cards only move between runs and the loose ones, so none is lost or doubled. A run that
 * is given up stays in its list as an empty group until best erases it.
 */
#include "games/cards/landlord/rules/hand_split.h"

#include <algorithm>
#include <array>

#include "games/cards/landlord/rules/hint_types.h"

namespace {

// Stands for a choice without runs. It is above any real score, as 13 ranks and a single joker
// come to 14 at most.
constexpr int kWorst = 100;

// Loose cards that must be got rid of, less what triples and bombs take along. Lower is better.
int scoreOf(CardsGroup loose) {
  // Loose 3 3 3 5 5 8 score 1 + 1 - 1 = 1: one pair and one single, less the one that the triple
  // takes.
  return loose.NoApartSeek(2) + loose.NoApartSeek(1) - loose.NoApartSeek(3) - 3 * loose.NoApartSeek(4);
}

struct Choice {
  Groups runs;
  CardsGroup rest;
};

// Runs of one kind: `each` cards of every rank.
class Runs {
 public:
  explicit Runs(int each) : each_(each), least_(each == 1 ? 5 : 3) {}

  Choice best(CardsGroup hand) const;

 private:
  struct End {
    int bombs = 0, triples = 0, cost = 0;
    int trim = 0;  // how many ranks of the run
    int score() const { return 2 * bombs + triples - cost; }
  };

  Groups seek(CardsGroup cards) const {
    return each_ == 1 ? cards.SeekSingleStraight() : cards.SeekPairStraight();
  }
  Choice cutFirst(const Groups& found, CardsGroup loose) const;
  Choice pruneFirst(const Groups& found, CardsGroup loose) const;
  void work(Choice& choice, bool extendsAfter) const;
  void giveTwinsBack(Choice& choice) const;

  void splitStraight(CardsGroup run, Choice& choice) const;
  int endOfPiece(CardsGroup all, int first, int end, int& shared) const;
  void extendStraight(CardsGroup& run, CardsGroup& loose) const;
  void pruneStraight(CardsGroup& run, CardsGroup& loose) const;
  End look(CardsGroup run, CardsGroup loose, int from, int step) const;
  void trim(CardsGroup& run, CardsGroup& loose, int count, bool atLowEnd) const;
  bool checkStraight(CardsGroup& run, CardsGroup& loose) const;

  int lengthOf(CardsGroup run) const { return run.size() / each_; }

  int each_, least_;
};

CardsGroup together(CardsGroup a, CardsGroup b) {
  a.Add(b);
  return a;
}

// Cutting. Two pieces may share a rank of which there are enough cards for both.

// Where the piece that begins at `first` ends. `shared`: the rank where the next one may begin, or -1.
int Runs::endOfPiece(CardsGroup all, int first, int end, int& shared) const {
  // For singles, 3 to J with a second 7 are the values 0 to 8, and `end` is 9. Value 4 has two
  // cards and becomes `shared`. Value 5 has one, and five ranks are done, so the piece ends there:
  // 3 to 7, and the next one runs from 7 to J.
  const int enough = 2 * each_;
  int most = enough;
  shared = -1;
  for (int value = first; value < end; ++value) {
    const int count = all.GetValueCardNum(value);
    // Too few ranks are left for another piece, so this one takes them all.
    if (shared < 0 && end - value < least_) break;
    if (count >= most) {
      if (shared < 0) shared = value;
      most = count;
    } else if (shared >= 0) {
      // The counts fall again, so this is the place to end, if the piece is long enough. If it
      // isn't, it goes on, and the shared rank is kept only while there are still cards for two.
      if (value - first >= least_) return value;
      if (count < enough) shared = -1;
      most = enough;
    }
  }
  return end;
}

void Runs::splitStraight(CardsGroup run, Choice& choice) const {
  constexpr int kMostPieces = 4;
  CardsGroup all = together(run, choice.rest);
  const int end = run.highest() + 1;
  Groups pieces;
  int first = run.lowest();
  for (int i = 0; i < kMostPieces && first >= 0; ++i) {
    int next = -1;
    const int last = endOfPiece(all, first, end, next);
    CardsGroup piece;
    for (int value = first; value < last; ++value) piece.Add(all.ofValue(value, each_));
    // An earlier piece may have used up a rank. A piece with such a gap, or a short one, isn't
    // taken: its cards stay in `all` and become loose.
    if (last - first >= least_ && piece.size() == (last - first) * each_) {
      all.Delete(piece);
      pieces.push_back(piece);
    }
    first = next;
  }
  if (each_ == 1 && pieces.size() == 2) {  // the first may reach further now
    all.Add(pieces[0]);
    // The search finds at least one run, since the cards of the first piece are back in `all`.
    pieces[0] = all.SeekSingleStraight()[0];
    all.Delete(pieces[0]);
  }
  choice.rest = all;
  choice.runs.insert(choice.runs.end(), pieces.begin(), pieces.end());
}

// Longer by what is loose at its ends, shorter where it breaks triples or bombs, or given up.

void Runs::extendStraight(CardsGroup& run, CardsGroup& loose) const {
  const auto extend = [&](int value) {
    // Exactly as many as the run needs: a loose pair isn't broken for a straight, nor a triple for
    // a run of pairs.
    if (loose.GetValueCardNum(value) != each_) return false;
    const CardsGroup more = loose.ofValue(value, each_);
    run.Add(more);
    loose.Delete(more);
    return true;
  };
  if (run.empty()) return;
  for (int value = run.lowest() - 1; value >= 0 && extend(value); --value) {
  }
  for (int value = run.highest() + 1; value <= CardsGroup::kHighestInRun && extend(value); ++value) {
  }
}

// From one end inwards: what the run's cards would complete there.
Runs::End Runs::look(CardsGroup run, CardsGroup loose, int from, int step) const {
  const CardsGroup all = together(run, loose);
  End end;
  int lonely = 0, inRow = 0;  // ranks that only the run has
  // Stops where the run would get too short, or after too many ranks in a row that nothing loose
  // adds to. In a straight from 3 to 9 with two more 4s loose, two ranks may go: the 3 is lonely,
  // the 4 completes a triple. That gives trim 2, cost 1 and score 1 - 1 = 0. Lonely ranks behind
  // the last triple or bomb cost nothing, as they stay in the run.
  for (int walked = 1; walked <= lengthOf(run) - least_ && inRow <= 4 - each_; ++walked, from += step) {
    const int count = all.GetValueCardNum(from);
    inRow = count == each_ ? inRow + 1 : 0;
    lonely += count == each_;
    if (count < 3) continue;
    ++(count == 4 ? end.bombs : end.triples);
    end.trim = walked;
    end.cost += lonely;
    lonely = 0;
  }
  return end;
}

void Runs::trim(CardsGroup& run, CardsGroup& loose, int count, bool atLowEnd) const {
  // Never below the least length, so the end that is trimmed second may get less than it asked
  // for, or nothing.
  for (count = std::min(count, lengthOf(run) - least_); count > 0; --count) {
    const CardsGroup gone = run.ofValue(atLowEnd ? run.lowest() : run.highest(), each_);
    run.Delete(gone);
    loose.Add(gone);
  }
}

void Runs::pruneStraight(CardsGroup& run, CardsGroup& loose) const {
  if (lengthOf(run) <= least_) return;
  const End low = look(run, loose, run.lowest(), 1), high = look(run, loose, run.highest(), -1);
  if (low.trim == 0 && high.trim == 0) return;
  // The score only settles which end goes first. With six ranks in a straight just one can go: a
  // bomb at the high end (2) then wins over a triple at the low end (1).
  const bool lowFirst = low.score() != high.score() ? low.score() > high.score() : low.bombs > high.bombs;
  trim(run, loose, lowFirst ? low.trim : high.trim, lowFirst);
  trim(run, loose, lowFirst ? high.trim : low.trim, !lowFirst);
  extendStraight(run, loose);
}

// False: the run breaks more than it brings together, and is given up.
bool Runs::checkStraight(CardsGroup& run, CardsGroup& loose) const {
  const CardsGroup all = together(run, loose);
  std::array<int, 5> ranks{};  // by how many cards there are of them
  // Counts only ranks of the run, each by all its cards, in the run and loose. An empty run leaves
  // zeros and passes the test below.
  for (int value = 0; value <= CardsGroup::kHighestInRun; ++value)
    if (run.GetValueCardNum(value)) ++ranks[static_cast<std::size_t>(all.GetValueCardNum(value))];
  const auto [none, one, two, three, four] = ranks;
  // For a straight this comes down to one >= 2 * (three + four). From 3 to 7 with one triple, 4 >=
  // 2 holds and it stays; with two triples, 3 >= 4 fails and it is given up.
  const bool stays = each_ == 1 ? one + two - three - 3 * four >= three + two - four
                                : two - three - 3 * four >= three + four;
  if (stays) return true;
  loose.Add(run);
  run = {};
  return false;
}

// The whole hand.

void Runs::work(Choice& choice, bool extendsAfter) const {
  bool extends = false;
  for (CardsGroup& run : choice.runs) {
    if (extends) extendStraight(run, choice.rest);
    pruneStraight(run, choice.rest);
    // Once set, it holds for all later runs. With `extendsAfter` false they are extended after a
    // run was given up, since its cards are loose now; with true, after one that stayed.
    if (checkStraight(run, choice.rest) == extendsAfter) extends = true;
  }
}

Choice Runs::cutFirst(const Groups& found, CardsGroup loose) const {
  Choice choice{{}, loose};
  for (const CardsGroup run : found) splitStraight(run, choice);
  work(choice, each_ == 1);
  return choice;
}

Choice Runs::pruneFirst(const Groups& found, CardsGroup loose) const {
  Choice choice{{}, loose};
  for (CardsGroup run : found) {
    pruneStraight(run, choice.rest);
    splitStraight(run, choice);
  }
  work(choice, false);
  return choice;
}

// Two runs of the same ranks are bombs.
void Runs::giveTwinsBack(Choice& choice) const {
  for (std::size_t i = 1; i < choice.runs.size(); ++i) {
    CardsGroup &one = choice.runs[i - 1], &other = choice.runs[i];
    if (one.empty() || one.size() != other.size() || one.lowest() != other.lowest()) continue;
    choice.rest.Add(together(one, other));
    one = other = {};
  }
}

Choice Runs::best(CardsGroup hand) const {
  const Groups found = seek(hand);
  if (found.empty()) return {{}, hand};
  CardsGroup loose = hand, aside;
  for (const CardsGroup run : found) loose.Delete(run);
  const Groups singleRuns = loose.SeekSingleStraight();
  // Runs of the other kind in the loose cards are put aside, so that pruning and extending don't
  // use them up. They go back into the rest at the end, where the second search of inOrder can
  // find them.
  if (each_ == 2)
    for (const CardsGroup run : singleRuns) aside.Add(run);
  else if (singleRuns.empty())
    for (const CardsGroup run : loose.SeekPairStraight()) aside.Add(run);
  loose.Delete(aside);

  const Choice one = cutFirst(found, loose), two = pruneFirst(found, loose);
  const auto score = [](const Choice& choice) { return choice.runs.empty() ? kWorst : scoreOf(choice.rest); };
  if (one.runs.empty() && two.runs.empty()) return {{}, hand};
  // On a tie the first way stays. The cards put aside are in neither rest and so don't count for
  // either.
  Choice chosen = score(two) < score(one) ? two : one;
  if (each_ == 2) giveTwinsBack(chosen);
  std::erase(chosen.runs, CardsGroup());
  chosen.rest.Add(aside);
  return chosen;
}

Choice inOrder(CardsGroup hand, const Runs& first, const Runs& second) {
  Choice choice = first.best(hand);
  // Works only on what the first kind left over, which is why the order can change the result.
  const Choice more = second.best(choice.rest);
  choice.runs.insert(choice.runs.end(), more.runs.begin(), more.runs.end());
  choice.rest = more.rest;
  return choice;
}

Choice seekOptimalStraight(CardsGroup hand) {
  const Runs singles(1), pairs(2);
  const Choice one = inOrder(hand, singles, pairs), two = inOrder(hand, pairs, singles);
  const auto score = [](const Choice& choice) { return choice.runs.empty() ? kWorst : scoreOf(choice.rest); };
  // On a tie pairs go first. When neither order finds a run both score kWorst, and the rest is the
  // whole hand.
  return score(one) < score(two) ? one : two;
}

}  // namespace

int MainCardsGroup::groups() const {
  std::size_t count = !rocket.empty();
  for (const Groups* const kind : {&bombs, &planes, &pairStraights, &straights, &triples, &pairs, &singles})
    count += kind->size();
  return static_cast<int>(count);
}

namespace CardControl {

MainCardsGroup OptimalSplitHandCards(CardsGroup hand) {
  MainCardsGroup split{.rocket = hand.SeekRocket()};
  // Must go first, or the two jokers would end up among the singles.
  hand.Delete(split.rocket);
  const Choice runs = seekOptimalStraight(hand);
  for (const CardsGroup run : runs.runs)
    (Type(run) == kPairStraight ? split.pairStraights : split.straights).push_back(run);
  CardsGroup rest = runs.rest;
  const auto takeOut = [&rest](Groups found) {
    for (const CardsGroup group : found) rest.Delete(group);
    return found;
  };
  // From four of a kind downwards, each search after the last one's cards are gone. The searches
  // accept larger counts, so with triples first, 3 3 3 3 would fall apart into a triple and a
  // single. Planes come before triples for the same reason.
  split.bombs = takeOut(rest.SeekBomb());
  split.planes = takeOut(rest.SeekTripleStraight());
  split.triples = takeOut(rest.SeekTriple());
  split.pairs = takeOut(rest.SeekPair());
  split.singles = takeOut(rest.SeekSingle());
  return split;
}

int countLonelyCards(const MainCardsGroup& split) {
  // With one pair, four singles, one triple and one bomb: 5 - 1 - 2 = 2. A plane takes one for
  // each of its ranks.
  int count =
      static_cast<int>(split.pairs.size() + split.singles.size()) - static_cast<int>(split.triples.size());
  for (const CardsGroup plane : split.planes) count -= plane.size() / 3;
  return std::max(count - 2 * static_cast<int>(split.bombs.size()), 0);
}

}  // namespace CardControl
