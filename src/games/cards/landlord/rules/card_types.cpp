/*
 * Tells what kind of play a list of cards is, whether it beats another, and which cards of a pool
 * make up a play of a given kind. Type() and Compare() sort copies for typeOf() and beats(); the
 * find functions expect lists that are already in Sort() order. A play is found in two steps:
 * findMainUntype() picks the main cards, such as a triple, and findCardSecond() cuts them to
 * length or adds the cards that go along.
 */
#include "games/cards/landlord/rules/card_types.h"

namespace mtCardAI {

namespace {

constexpr int kHighestInRun = 12, kHighestRank = 13, kSmallJoker = 14, kBigJoker = 15;

DdzCards without(DdzCards cards, const DdzCards& gone) {
  for (const mtDdzCardInfo card : gone) cards.take(card);
  return cards;
}

int countOf(const DdzCards& cards, int value) {
  return static_cast<int>(std::ranges::count(cards, value, &mtDdzCardInfo::cardValue));
}

void addFirst(DdzCards& to, const DdzCards& from, int value, int count) {
  for (const mtDdzCardInfo card : from)
    if (card.cardValue == value && count-- > 0) to.add(card);
}

DdzCards findSame(const DdzCards& cards, int count, int above = 0) {
  DdzCards found;
  // The bound leaves out the jokers. A rank with more cards than asked for also counts, so a bomb
  // yields a pair, too.
  for (int value = above + 1; value <= kHighestRank && found.empty(); ++value)
    if (countOf(cards, value) >= count) addFirst(found, cards, value, count);
  return found;
}

DdzCards findCardSingle(const DdzCards& cards, int above = 0) {
  const auto found = std::ranges::find_if(cards, [=](auto card) { return card.cardValue > above; });
  return found == cards.end() ? DdzCards() : DdzCards{*found};
}

DdzCards findCardRocket(const DdzCards& cards) {
  DdzCards found;
  if (countOf(cards, kSmallJoker) && countOf(cards, kBigJoker)) {
    addFirst(found, cards, kSmallJoker, 1);
    addFirst(found, cards, kBigJoker, 1);
  }
  return found;
}

// The lowest run of neighbouring ranks, as long as it goes, with `each` cards of every rank.
DdzCards findProgression(const DdzCards& cards, int each, int above = 0) {
  // The shortest runs are five single cards, three pairs or two triples.
  const int least = each == 1 ? 5 : 6;
  DdzCards run;
  // Goes one step past the ace, so that a run ending there is closed and returned, too. With one
  // card each of the values 1, 2, 4, 5, 6, 7 and 8, the gap at 3 drops the first two, and the step
  // at 9 returns 4 to 8.
  for (int value = above + 1; value <= kHighestInRun + 1; ++value) {
    if (value <= kHighestInRun && countOf(cards, value) >= each) {
      addFirst(run, cards, value, each);
    } else {
      if (run.size() >= least) return run;
      run = {};
    }
  }
  return {};
}

bool holdsPairs(DdzCards cards, int count) {
  for (; count > 0; --count) {
    // Each pair found is taken out before the next search, so four of a rank make two pairs.
    const DdzCards pair = findSame(cards, 2);
    if (pair.empty()) return false;
    cards = without(cards, pair);
  }
  return true;
}

mtEDdzCardType typeOfLong(const DdzCards& cards) {
  const int count = cards.size();
  if (findProgression(cards, 1).size() == count) return kDdzStraight;
  if (findProgression(cards, 2).size() == count) return kDdzPairStraight;
  // Planes are tried before bombs, so 33334444 is read as two triples with two single cards, not
  // as a bomb with two pairs.
  if (const DdzCards plane = findProgression(cards, 3); !plane.empty()) {
    const int triples = plane.size() / 3, others = count - plane.size();
    if (others == 0) return kDdzPlane;
    if (others == triples) return kDdzPlaneSingles;
    return others == 2 * triples && holdsPairs(without(cards, plane), triples) ? kDdzPlanePairs : kDdzIllegal;
  }
  const DdzCards bomb = findSame(cards, 4);
  if (bomb.empty()) return kDdzIllegal;
  if (count == 6) return kDdzFourTwo;
  return count == 8 && holdsPairs(without(cards, bomb), 2) ? kDdzFourPairs : kDdzIllegal;
}

mtEDdzCardType typeOf(const DdzCards& cards) {
  switch (cards.size()) {
    case 0:
      return kDdzNothing;
    case 1:
      return kDdzSingle;
    case 2:
      if (!findCardRocket(cards).empty()) return kDdzRocket;
      return findSame(cards, 2).empty() ? kDdzIllegal : kDdzPair;
    case 3:
      return findSame(cards, 3).empty() ? kDdzIllegal : kDdzTriple;
    case 4:
      // Asked before the triple, as a bomb contains one.
      if (!findSame(cards, 4).empty()) return kDdzBomb;
      return findSame(cards, 3).empty() ? kDdzIllegal : kDdzTripleOne;
    case 5: {
      if (!findProgression(cards, 1).empty()) return kDdzStraight;
      const DdzCards triple = findSame(cards, 3);
      return !triple.empty() && holdsPairs(without(cards, triple), 1) ? kDdzTriplePair : kDdzIllegal;
    }
    default:
      return typeOfLong(cards);
  }
}

int lowest(const DdzCards& cards) {
  return cards.empty() ? 0 : cards[0].cardValue;
}

// The value that decides between plays of one type and length.
int keyOf(mtEDdzCardType type, const DdzCards& play) {
  return lowest(findMainType(type, play));
}

bool beatsSameType(mtEDdzCardType type, const DdzCards& play, const DdzCards& last) {
  if (play.size() != last.size() || type == kDdzNothing || type == kDdzRocket) return false;
  // The main cards decide, not those that go along: 444 with a 5 beats 333 with a 2.
  const DdzCards mine = findMainType(type, play), theirs = findMainType(type, last);
  return mine.size() == theirs.size() && lowest(mine) > lowest(theirs);
}

// Two neighbouring bombs count as a plane; against a bomb with two pairs they are read as one, too.
bool beatsFourPairs(const DdzCards& play, const DdzCards& last) {
  if (play.size() != last.size()) return false;
  // 33334444 has the type of a plane, but here the higher four is the bomb and 33 and 33 are its
  // pairs. Its key is then 2, the value of a 4, and beats the key 1 of 3333 with two pairs.
  DdzCards read = findMainType(kDdzFourPairs, play);
  return !read.empty() && findCardSecond(kDdzFourPairs, 0, read, play) &&
         keyOf(kDdzFourPairs, play) > keyOf(kDdzFourPairs, last);
}

bool beats(const DdzCards& play, const DdzCards& last) {
  const mtEDdzCardType type = typeOf(play), lastType = typeOf(last);
  // Relies on the order of the enum: illegal below nothing, and nothing below the real plays.
  if (type < kDdzSingle || lastType < kDdzNothing) return false;
  if (type == lastType) return beatsSameType(type, play, last);
  if (type == kDdzRocket || lastType == kDdzNothing) return true;
  if (type == kDdzBomb) return lastType != kDdzRocket;
  return type == kDdzPlaneSingles && lastType == kDdzFourPairs && beatsFourPairs(play, last);
}

// Rocket and bombs are not broken up for two cards that go along with another bomb.
DdzCards withoutBombs(DdzCards cards) {
  cards = without(cards, findCardRocket(cards));
  for (DdzCards bomb = findSame(cards, 4); !bomb.empty(); bomb = findSame(cards, 4))
    cards = without(cards, bomb);
  return cards;
}

bool addKickers(DdzCards& play, DdzCards& rest, int count, int each) {
  for (; count > 0; --count) {
    const DdzCards kicker = each == 1 ? findCardSingle(rest) : findSame(rest, each);
    // Play and rest may already have changed when this fails, so a caller can't go on with them.
    if (kicker.empty()) return false;
    play.add(kicker);
    rest = without(rest, kicker);
  }
  return true;
}

bool shorten(DdzCards& main, int count) {
  if (main.size() < count) return false;
  // Drops the high end: of a run sorted upwards the lowest part stays.
  main.keepFirst(count);
  return true;
}

}  // namespace

mtEDdzCardType Type(const DdzCards& cards) {
  DdzCards sorted = cards;
  Sort(sorted);
  return typeOf(sorted);
}

bool Compare(const DdzCards& play, const DdzCards& last) {
  DdzCards sorted = play, sortedLast = last;
  Sort(sorted);
  Sort(sortedLast);
  return beats(sorted, sortedLast);
}

bool BombCmp(const DdzCards& play, const DdzCards& last) {
  const auto rank = [](const DdzCards& bomb) {
    const auto wild = std::ranges::count_if(bomb, isRascal);
    // All wild beats none wild, and that beats a mixture; between equals the value decides.
    return wild == bomb.size() ? 2 : wild == 0 ? 1 : 0;
  };
  const int mine = rank(play), theirs = rank(last);
  return mine == theirs ? lowest(play) > lowest(last) : mine > theirs;
}

bool SortMain(DdzCards& play) {
  Sort(play);
  const mtEDdzCardType type = typeOf(play);
  if (type < kDdzNothing) return false;
  DdzCards shown = findMainType(type, play);
  // 3, 4, 4, 4 becomes 4, 4, 4, 3. An illegal play has returned above, sorted but otherwise
  // unchanged.
  shown.add(without(play, shown));
  play = shown;
  return true;
}

DdzCards findCardStraight(const DdzCards& cards, int above) {
  return findProgression(cards, 1, above);
}

DdzCards findMainType(mtEDdzCardType type, const DdzCards& play) {
  switch (type) {
    case kDdzTripleOne:
    case kDdzTriplePair:
      return findSame(play, 3);
    case kDdzPlaneSingles:
    case kDdzPlanePairs:
      return findProgression(play, 3);
    case kDdzFourTwo:
      return findSame(play, 4);
    case kDdzFourPairs: {
      // Of two bombs the higher is the main one, and the other can serve as two pairs.
      const DdzCards bomb = findSame(play, 4), higher = findSame(play, 4, lowest(bomb));
      return higher.empty() ? bomb : higher;
    }
    default:
      return play;
  }
}

// Looks for the lowest main cards with a value greater than `above`, which a rocket ignores. Runs
// come back as long as the pool allows; findCardSecond() trims them when it is given a count.
DdzCards findMainUntype(mtEDdzCardType type, const DdzCards& pool, int above) {
  switch (type) {
    case kDdzSingle:
      return findCardSingle(pool, above);
    case kDdzPair:
      return findSame(pool, 2, above);
    case kDdzRocket:
      return findCardRocket(pool);
    case kDdzBomb:
    case kDdzFourTwo:
    case kDdzFourPairs:
      return findSame(pool, 4, above);
    case kDdzTriple:
    case kDdzTripleOne:
    case kDdzTriplePair:
      return findSame(pool, 3, above);
    case kDdzStraight:
      return findProgression(pool, 1, above);
    case kDdzPairStraight:
      return findProgression(pool, 2, above);
    case kDdzPlane:
    case kDdzPlaneSingles:
    case kDdzPlanePairs:
      return findProgression(pool, 3, above);
    default:
      return {};
  }
}

bool findCardSecond(mtEDdzCardType type, int count, DdzCards& main, const DdzCards& pool) {
  DdzCards rest = without(pool, main);
  const auto completePlane = [&](int each) {  // as many kickers as triples, of `each` cards
    // count is the size of the whole play, or 0 for no given length: 8 cards with single kickers
    // give 8 * 3 / 4 = 6, two triples, and 10 with pairs give 10 * 3 / 5 = 6 as well.
    const int plane = count ? count * 3 / (3 + each) : main.size();
    if (!shorten(main, plane)) return false;
    // Triples cut off by shorten() return to the rest, where they can serve as kickers.
    rest = without(pool, main);
    return addKickers(main, rest, plane / 3, each);
  };
  switch (type) {
    case kDdzTripleOne:
      return addKickers(main, rest, 1, 1);
    case kDdzTriplePair:
      return addKickers(main, rest, 1, 2);
    case kDdzStraight:
    case kDdzPairStraight:
    case kDdzPlane:
      return count == 0 || shorten(main, count);
    case kDdzPlaneSingles:
      return completePlane(1);
    case kDdzPlanePairs:
      return completePlane(2);
    case kDdzFourTwo:
      rest = withoutBombs(rest);
      return addKickers(main, rest, 2, 1);
    case kDdzFourPairs:
      // Bombs stay in the rest here, unlike above: beatsFourPairs() needs the second four of
      // 33334444 to pass as two pairs.
      return addKickers(main, rest, 2, 2);
    default:
      return true;
  }
}

}  // namespace mtCardAI
