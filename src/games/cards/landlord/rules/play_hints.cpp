/*
 * Proposes plays for a hand, to lead or to beat the last play, in order of preference.
 * OutCardPrompt turns the table's cards into CardsGroup values, promptFor picks the branch, and
 * the plays found are turned back into table cards. Without wildcards both branches draw first on
 * the groups that OptimalSplitHandCards makes of the hand; a Follower also breaks up other groups
 * to beat a play. With wildcards, forEachReading tries them as cards of every rank, the same code
 * runs on a reading, and withRealCards puts the real wildcards back into what it found.
 */
#include "games/cards/landlord/rules/play_hints.h"

#include <algorithm>
#include <functional>
#include <optional>

#include "games/cards/landlord/rules/hand_split.h"
#include "games/cards/landlord/rules/hint_types.h"

namespace CardControl {

namespace {

constexpr int kHighestSmall = 10;    // up to the K a single or pair goes along with others
constexpr int kHighestToSpare = 11;  // up to the A with a bomb

Groups upTo(int value, const Groups& groups) {
  Groups found = groups;
  std::erase_if(found, [=](CardsGroup group) { return group.lowest() > value; });
  return found;
}

CardsGroup together(CardsGroup a, CardsGroup b) {
  a.Add(b);
  return a;
}

// Takes groups by index without a check, so the list must hold at least `count` of them; callers
// make sure of that first.
CardsGroup firstOf(const Groups& groups, int count) {
  CardsGroup all;
  for (int i = 0; i < count; ++i) all.Add(groups[static_cast<std::size_t>(i)]);
  return all;
}

bool has(const Groups& groups, int count) {
  return static_cast<int>(groups.size()) >= count;
}

void append(Groups& to, const Groups& groups) {
  to.insert(to.end(), groups.begin(), groups.end());
}

// To lead.

CardsGroup wingsToLead(const Groups& singles, const Groups& pairs, int triples) {
  // One wing for each triple, all of a kind if possible: pairs, else singles. Failing both, the
  // two lists are pooled and the lowest cards taken: two triples with one small pair and one small
  // single get the two lowest of those three cards. With too few cards the result is empty and the
  // plane is led bare.
  if (has(pairs, triples)) return firstOf(pairs, triples);
  if (has(singles, triples)) return firstOf(singles, triples);
  const CardsGroup all = together(firstOf(singles, static_cast<int>(singles.size())),
                                  firstOf(pairs, static_cast<int>(pairs.size())));
  return all.size() >= triples ? all.lowestCards(triples) : CardsGroup();
}

// Compares only the first group of each list and takes the lower one, the pair on a tie. Empty
// when there is neither.
CardsGroup kickerToLead(const Groups& singles, const Groups& pairs) {
  if (singles.empty()) return pairs.empty() ? CardsGroup() : pairs[0];
  return !pairs.empty() && singles[0].lowest() >= pairs[0].lowest() ? pairs[0] : singles[0];
}

Groups firstOutPrompt(const MainCardsGroup& split) {
  const Groups singles = upTo(kHighestSmall, split.singles), pairs = upTo(kHighestSmall, split.pairs);
  const CardsGroup kicker = kickerToLead(singles, pairs);
  // Triples come before the runs only if there are two or more, the first is no higher than a K
  // and there is something small to go with them.
  const bool triplesFirst =
      has(split.triples, 2) && split.triples[0].lowest() <= kHighestSmall && !kicker.empty();
  Groups plays;
  const auto addTriples = [&] {
    // Each triple is a suggestion of its own, so all of them may name the same kicker. An empty
    // kicker leaves the bare triple.
    for (const CardsGroup triple : split.triples) plays.push_back(together(triple, kicker));
  };

  for (const CardsGroup plane : split.planes)
    plays.push_back(together(plane, wingsToLead(singles, pairs, plane.size() / 3)));
  if (triplesFirst) addTriples();
  append(plays, split.pairStraights);
  append(plays, split.straights);
  if (!triplesFirst) addTriples();
  // One bomb needs at least four small singles and pairs (2 * 1 + 1 < 4), two bombs need six. The
  // longer list then has at least two groups, which firstOf below relies on.
  if (!split.bombs.empty() && 2 * split.bombs.size() + 1 < singles.size() + pairs.size())
    for (const CardsGroup bomb : split.bombs)
      plays.push_back(together(bomb, firstOf(pairs.size() < singles.size() ? singles : pairs, 2)));
  // Works on the full lists, not on those cut at the K, so high singles and pairs are offered here
  // too. Pairs go in first and the sort is stable, so a pair stays ahead of a single of the same
  // rank.
  Groups few = split.pairs;
  append(few, split.singles);
  std::ranges::stable_sort(few, {}, &CardsGroup::lowest);
  append(plays, few);
  append(plays, split.bombs);
  if (!split.rocket.empty()) plays.push_back(split.rocket);
  return plays;
}

// A hand that is one play as a whole yields just that play; only otherwise is it split.
Groups firstOutPrompt(CardsGroup hand) {
  return Type(hand) > kNothing ? Groups{hand} : firstOutPrompt(OptimalSplitHandCards(hand));
}

// To beat a play.

// What is done for one play to beat. `left` holds the cards that no suggestion of its kind has named yet.
class Follower {
 public:
  // The main cards are taken from `last` as read by `type`, so the caller's type has to fit it.
  // One object serves one call of plays(), since left_ shrinks and plays_ grows on the way.
  Follower(CardsGroup hand, CardsGroup last, HintType type)
      : hand_(hand),
        left_(hand),
        last_(last),
        main_(MainCards(last, type)),
        type_(type),
        split_(OptimalSplitHandCards(hand)) {}

  Groups plays(bool withBombs);

 private:
  void addBombs(int above);
  void addSame(int count, const Groups& split);
  void addJokers();
  void addTriples(int kicker, const Groups& kickers);
  void addRuns(int each, const Groups& split);
  void addPlanes(int wing);
  void addFours(int wing);

  CardsGroup kickerFor(int value, int size, const Groups& kickers) const;
  CardsGroup wings(int triples, int wing) const;
  CardsGroup wingsOfSingles(int triples) const;
  CardsGroup higherRun(int each, CardsGroup last) const;

  CardsGroup hand_, left_, last_, main_;
  HintType type_;
  MainCardsGroup split_;
  Groups plays_;
};

Groups Follower::plays(bool withBombs) {
  switch (type_) {
    case kSingle:
    case kPair:
    case kTriple:
      // Bombs leave left_ before the search for loose cards, so that no single, pair or triple is
      // broken out of one.
      for (const CardsGroup bomb : hand_.SeekBomb()) left_.Delete(bomb);
      // The type is passed as the number of equal cards: kSingle, kPair and kTriple have to stay
      // 1, 2 and 3.
      addSame(type_, type_ == kSingle ? split_.singles : type_ == kPair ? split_.pairs : split_.triples);
      break;
    case kTripleOne:
      addTriples(1, split_.singles);
      break;
    case kTriplePair:
      addTriples(2, split_.pairs);
      break;
    case kStraight:
      addRuns(1, split_.straights);
      break;
    case kPairStraight:
      addRuns(2, split_.pairStraights);
      break;
    case kPlane:
      addRuns(3, split_.planes);
      break;
    case kPlaneSingles:
      addPlanes(1);
      break;
    case kPlanePairs:
      addPlanes(2);
      break;
    case kFourTwo:
      addFours(1);
      break;
    case kFourPairs:
      addFours(2);
      break;
    default:
      break;
  }
  // Bombs close the list. Only a bomb to beat sets a lower bound; -1 lets in even those of rank 0.
  // A bomb as the last play matches no case above, so this is all it gets.
  if (withBombs) addBombs(type_ == kBomb ? last_.lowest() : -1);
  return plays_;
}

void Follower::addBombs(int above) {
  for (const CardsGroup bomb : hand_.SeekBomb())
    if (bomb.lowest() > above) plays_.push_back(bomb);
  if (!split_.rocket.empty()) plays_.push_back(split_.rocket);
}

// Singles, pairs or triples: first those that the split has, then those broken out of other groups.
void Follower::addSame(int count, const Groups& split) {
  const auto add = [&](const Groups& groups) {
    for (const CardsGroup group : groups) {
      if (group.lowest() <= last_.lowest()) continue;
      plays_.push_back(group);
      // Taking the whole rank out of left_ keeps the second pass below from naming it again.
      left_.DeleteValueAllCards(group.lowest());
    }
  };
  add(split);
  if (count == 1) addJokers();
  // The argument is worked out only now, after the split's groups and the jokers have left left_.
  add(count == 1 ? left_.SeekSingle() : count == 2 ? left_.SeekPair() : left_.SeekTriple());
}

// Each by itself, while there is enough else to play.
void Follower::addJokers() {
  constexpr int kFew = 3;
  // Splitting the rocket costs the strongest play, so it takes more than three groups in the
  // split.
  if (split_.rocket.empty() || split_.groups() <= kFew) return;
  for (const int joker : {CardsGroup::kSmallJoker, CardsGroup::kBigJoker})
    if (joker > last_.lowest()) plays_.push_back(split_.rocket.ofValue(joker, 1));
  // Both jokers go, even if just the big one was high enough, so that the search for singles
  // doesn't offer them again.
  left_.Delete(split_.rocket);
}

void Follower::addTriples(int kicker, const Groups& kickers) {
  const auto add = [&](const Groups& triples) {
    for (const CardsGroup triple : triples) {
      // Measured against the triple alone: for 5-5-5 with a 3 the bound is rank 2, while the
      // lowest card of the whole play would give 0.
      if (triple.lowest() <= main_.lowest()) continue;
      // Has to come before kickerFor, which may search left_: otherwise the kicker could be the
      // fourth card of the triple's own rank.
      left_.DeleteValueAllCards(triple.lowest());
      const CardsGroup with = kickerFor(triple.lowest(), kicker, kickers);
      if (!with.empty()) plays_.push_back(together(triple, with));
    }
  };
  add(split_.triples);
  add(left_.SeekTriple());
}

// One of the split's, else the lowest that is left.
CardsGroup Follower::kickerFor(int value, int size, const Groups& kickers) const {
  // The split's groups aren't reduced along with left_, so the triple's rank is ruled out here by
  // hand.
  const auto found = std::ranges::find_if(kickers, [=](CardsGroup group) { return group.lowest() != value; });
  if (found != kickers.end()) return *found;
  const Groups others = size == 1 ? left_.SeekSingle() : left_.SeekPair();
  return others.empty() ? CardsGroup() : others[0];
}

void Follower::addRuns(int each, const Groups& split) {
  // Whole runs of the split are preferred, as they leave nothing behind. Only if none beats the
  // last play is one cut out of a longer run.
  for (const CardsGroup run : split)
    if (Compare(last_, run)) plays_.push_back(run);
  if (!plays_.empty()) return;
  if (const CardsGroup run = higherRun(each, last_); !run.empty()) plays_.push_back(run);
}

// The lowest run of the hand that is long and high enough, cut to the length of the last one.
CardsGroup Follower::higherRun(int each, CardsGroup last) const {
  // Counted in ranks: six cards of a pair straight make 3.
  const int length = last.size() / each;
  const Groups runs = each == 1   ? left_.SeekSingleStraight()
                      : each == 2 ? left_.SeekPairStraight()
                                  : left_.SeekTripleStraight();
  for (const CardsGroup run : runs) {
    if (run.size() < last.size() || run.highest() <= last.highest()) continue;
    // The window starts just above the last run, or at the bottom of this one if that is higher.
    // Against 3-7 (ranks 0 to 4) a run 4-10 (1 to 7) starts at max(1, 0 + 1) = 1 and gives 4-8.
    // The two tests above make sure that it ends within the run.
    const int first = std::max(run.lowest(), last.lowest() + 1);
    CardsGroup window;
    for (int value = first; value < first + length; ++value) window.Add(run.ofValue(value, each));
    return window;
  }
  return {};
}

// `wing`: the cards that go along with each triple.
void Follower::addPlanes(int wing) {
  const auto add = [&](CardsGroup plane) {
    // The plane goes first so that its cards can't be its wings. One that finds no wings stays
    // out, so the search below can't come upon it again.
    left_.Delete(plane);
    const CardsGroup with = wings(plane.size() / 3, wing);
    if (!with.empty()) plays_.push_back(together(plane, with));
  };
  for (const CardsGroup plane : split_.planes)
    if (plane.size() == main_.size() && plane.lowest() > main_.lowest()) add(plane);
  if (!plays_.empty()) return;
  if (const CardsGroup plane = higherRun(3, main_); !plane.empty()) add(plane);
}

CardsGroup Follower::wings(int triples, int wing) const {
  if (wing == 1) return wingsOfSingles(triples);
  // The plane may have used cards of these pairs, for it can be cut across the split; hence the
  // look into left_ before they are taken.
  if (has(split_.pairs, triples) && left_.IsContain(firstOf(split_.pairs, triples)))
    return firstOf(split_.pairs, triples);
  const Groups pairs = left_.SeekPair();
  return has(pairs, triples) ? firstOf(pairs, triples) : CardsGroup();
}

CardsGroup Follower::wingsOfSingles(int triples) const {
  if (has(split_.singles, triples) && left_.IsContain(firstOf(split_.singles, triples)))
    return firstOf(split_.singles, triples);
  // Rounded up: three triples take two pairs, four cards, of which the lowest three are used.
  const int pairs = (triples + 1) / 2;
  if (has(split_.pairs, pairs) && left_.IsContain(firstOf(split_.pairs, pairs)))
    return firstOf(split_.pairs, pairs).lowestCards(triples);
  const Groups singles = left_.SeekSingle();
  if (has(singles, triples)) return firstOf(singles, triples);
  return left_.size() >= triples ? left_.lowestCards(triples) : CardsGroup();
}

// Bombs go along with two others only when these can be spared.
void Follower::addFours(int wing) {
  const Groups pairs = upTo(kHighestToSpare, split_.pairs);
  // Two singles are preferred; without them `wing` pairs are needed, one pair counting as the two
  // cards, or two pairs for kFourPairs.
  const bool hasSingles = wing == 1 && has(upTo(kHighestToSpare, split_.singles), 2);
  if (!hasSingles && !has(pairs, wing)) return;
  // Picks from the uncut list, so it counts on the split listing its singles from the lowest up.
  const CardsGroup others = hasSingles ? firstOf(split_.singles, 2) : firstOf(pairs, wing);
  for (const CardsGroup bomb : split_.bombs)
    if (bomb.lowest() > main_.lowest()) plays_.push_back(together(bomb, others));
}

Groups followCardsPrompt(CardsGroup hand, CardsGroup last, HintType type, bool withBombs = true) {
  return Follower(hand, last, type).plays(withBombs);
}

// Wildcards.

struct WildHand {
  CardsGroup plain, wild;  // the wildcards as cards of their own rank
  int wilds() const { return wild.size(); }
};

// Works on its own copy of the hand; `rank` counts from 0, unlike the table's `laizi`.
WildHand SplitLaizi(CardsGroup hand, int rank) {
  const CardsGroup wild = hand.ofValue(rank, 4);
  hand.Delete(wild);
  return {hand, wild};
}

// The plain cards with so many wildcards as cards of every rank in turn, each combination once.
void forEachReading(CardsGroup hand, int wilds, int lowest, const std::function<void(CardsGroup)>& use) {
  if (wilds == 0) return use(hand);
  // Starting at `lowest` instead of 0 keeps the ranks in rising order. Two wildcards over ranks 0
  // to 2 give 00, 01, 02, 11, 12 and 22, six readings instead of nine. A rank that AddValue
  // refuses is passed over.
  for (int rank = lowest; rank <= CardsGroup::kHighestRank; ++rank)
    if (CardsGroup read = hand; read.AddValue(rank)) forEachReading(read, wilds - 1, rank, use);
}

// Puts the real wildcards back. What needs them, and what is small or strong, comes behind the rest.
Groups withRealCards(const Groups& plays, const WildHand& hand) {
  Groups first, behind;
  for (const CardsGroup play : plays) {
    const CardsGroup plain = play.common(hand.plain);
    // Whatever the plain cards can't cover was a wildcard. A pair of sevens from a hand with one
    // plain 7 has one card in common, so one wildcard takes the other place.
    const int wilds = play.size() - plain.size();
    // The type comes from the play as it was read; with the real wildcards back in, it might no
    // longer be recognised.
    const HintType type = Type(play);
    const bool waits = wilds > 0 || type == kSingle || type == kPair || type >= kFourTwo;
    (waits ? behind : first).push_back(together(plain, hand.wild.lowestCards(wilds)));
  }
  append(first, behind);
  return first;
}

Groups firstOutPromptLaizi(CardsGroup hand, int rank) {
  const WildHand cards = SplitLaizi(hand, rank);
  if (cards.wilds() == 0) return firstOutPrompt(hand);
  int fewest = 20;
  CardsGroup best = hand;
  forEachReading(cards.plain, cards.wilds(), 0, [&](CardsGroup read) {
    const int lonely = countLonelyCards(OptimalSplitHandCards(read));
    // A tie replaces the best: of lonely counts 4, 2, 2 the third reading is kept, the one with
    // the higher ranks.
    if (lonely > fewest) return;
    fewest = lonely;
    best = read;
  });
  return withRealCards(firstOutPrompt(best), cards);
}

// Groups completed to four by wildcards.
Groups mixedBombs(const WildHand& cards, int above) {
  const MainCardsGroup split = OptimalSplitHandCards(cards.plain);
  Groups bombs;
  const auto complete = [&](const Groups& groups, int missing) {
    for (const CardsGroup group : groups)
      if (missing <= cards.wilds() && above < group.lowest() && group.lowest() <= CardsGroup::kHighestRank)
        bombs.push_back(together(group, cards.wild.lowestCards(missing)));
  };
  complete(split.triples, 1);
  complete(split.pairs, 2);
  complete(split.singles, 3);
  // Tries ranks with three plain cards first, then two, then one, and stops after the first number
  // that yields a bomb, so as few wildcards as possible are spent.
  for (int missing = 1; missing <= 3 && bombs.empty(); ++missing)  // else out of other groups
    for (int value = 0; value <= CardsGroup::kHighestRank; ++value)
      if (cards.plain.GetValueCardNum(value) == 4 - missing)
        complete({cards.plain.ofValue(value, 4)}, missing);
  return bombs;
}

// What may answer depends on the wildcards in the last bomb. None in it: higher plain bombs, the
// rocket or four real wildcards. One to three: plain bombs of any rank, while mixed ones must be
// higher. All four: nothing is offered.
Groups followBombLaizi(const WildHand& cards, CardsGroup last, int wildsInLast) {
  if (wildsInLast == 4) return {};
  if (wildsInLast == 0) {
    Groups plays = followCardsPrompt(cards.plain, last, kBomb);
    if (cards.wilds() == 4) plays.push_back(cards.wild);
    return plays;
  }
  Groups plays = cards.plain.SeekBomb();
  append(plays, mixedBombs(cards, last.lowest()));
  return plays;
}

Groups followCardsPromptLaizi(CardsGroup hand, CardsGroup last, HintType type, int rank) {
  const WildHand cards = SplitLaizi(hand, rank);
  if (cards.wilds() == 0) return followCardsPrompt(hand, last, type);
  Groups plays;
  if (type == kSingle) {
    // Here wildcards count as singles of their own rank, so the whole hand is used and nothing has
    // to be put back.
    plays = followCardsPrompt(hand, last, type, false);
  } else {
    // Limits how many wildcards are read: one for a pair, two for a triple, so that at least one
    // card is plain, and four for longer plays. Wildcards beyond that are left out of the reading.
    const int read = last.size() <= 2 ? 1 : last.size() == 3 ? 2 : 4;
    forEachReading(cards.plain, std::min(cards.wilds(), read), 0, [&](CardsGroup each) {
      // Bombs are held back here, or those made up by a reading would count as suggestions; they
      // follow once, below.
      Groups found = followCardsPrompt(each, last, type, false);
      // Suggestions of different readings aren't merged: the reading with the most wins, the later
      // one on a tie.
      if (found.size() >= plays.size()) plays = std::move(found);
    });
    plays = withRealCards(plays, cards);
  }
  append(plays, cards.plain.SeekBomb());
  append(plays, mixedBombs(cards, -1));
  return plays;
}

Groups promptFor(CardsGroup hand, CardsGroup last, int wildsInLast, std::optional<int> rank) {
  const HintType type = Type(last);
  if (type == kRocket || type < kNothing) return {};
  // Has to come before the test of the whole hand, so that a bomb is answered by the rules for
  // bombs alone.
  if (type == kBomb)
    return rank ? followBombLaizi(SplitLaizi(hand, *rank), last, wildsInLast)
                : followCardsPrompt(hand, last, type);
  // If the whole hand can go out, leading or following, nothing else is worth offering.
  if (Compare(last, hand)) return {hand};
  if (type == kNothing) return rank ? firstOutPromptLaizi(hand, *rank) : firstOutPrompt(hand);
  return rank ? followCardsPromptLaizi(hand, last, type, *rank) : followCardsPrompt(hand, last, type);
}

}  // namespace

std::vector<DdzCards> OutCardPrompt(const DdzCards& hand, const DdzCards& last, int laizi) {
  constexpr std::size_t kMost = 20;
  const bool hasWild = 1 <= laizi && laizi <= 13;
  const auto wildsInLast = static_cast<int>(std::ranges::count_if(last, mtCardAI::isRascal));
  // The table counts wildcard ranks from 1 to 13, the groups from 0, so `laizi` 1 becomes rank 0.
  // Values outside that range mean a game without wildcards.
  const Groups found = promptFor(CardsGroup(hand), CardsGroup(last), wildsInLast,
                                 hasWild ? std::optional(laizi - 1) : std::nullopt);
  std::vector<DdzCards> plays;
  for (const CardsGroup play : found)
    if (plays.size() < kMost) plays.push_back(play.cards(laizi));
  return plays;
}

}  // namespace CardControl
