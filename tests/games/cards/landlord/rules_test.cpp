// The rules of Landlord: the types of plays against their definition, and hints and legal plays against every
// subset of a hand.
#include <gmock/gmock.h>

#include <random>
#include <span>

#include "games/cards/landlord/rules/hand_split.h"
#include "games/cards/landlord/rules/hint_types.h"
#include "games/cards/landlord/rules/hints.h"
#include "games/cards/landlord/rules/legal_plays.h"
#include "games/cards/landlord/rules/play_hints.h"

namespace {

using testing::ElementsAre;

// "3 4 10 J Q K A 2 x X": the cards of these ranks, of one suit after the other; x and X are the jokers.
DdzCards cards(const std::string& ranks) {
  // The place of a name in this list is the card's value: the empty name fills 0, which is no
  // card, so 3 is 1, A is 12, 2 is 13 and the jokers are 14 and 15.
  static const std::vector<std::string> kNames{"",   "3", "4", "5", "6", "7", "8", "9",
                                               "10", "J", "Q", "K", "A", "2", "x", "X"};
  DdzCards list;
  std::array<std::uint8_t, 16> used{};
  std::istringstream words(ranks);
  for (std::string word; words >> word;) {
    // A word that isn't in the list gives 16, one past the last value.
    const auto value = static_cast<std::uint8_t>(std::ranges::find(kNames, word) - kNames.begin());
    // Each further card of a rank takes the next suit, so "3 3 3" gets the suits 0, 1 and 2; the
    // jokers have the suit 4. The counter is read only for values up to 13.
    list.add({value > 13 ? std::uint8_t{4} : used[value]++, value});
  }
  return list;
}

// Takes its list by value, so sorting leaves the caller's order alone. Equal ranks give equal text
// whatever the suits are.
std::string textOf(DdzCards list) {
  static const char* const kNames[] = {"",   "3", "4", "5", "6", "7", "8", "9",
                                       "10", "J", "Q", "K", "A", "2", "x", "X"};
  mtCardAI::Sort(list);
  std::string text;
  for (const auto card : list) text += (text.empty() ? "" : " ") + std::string(kNames[card.cardValue]);
  return text;
}

std::vector<std::string> texts(const std::vector<DdzCards>& plays) {
  std::vector<std::string> all;
  for (const DdzCards& play : plays) all.push_back(textOf(play));
  return all;
}

// Types.

using Counts = std::array<int, 16>;  // of each value

// Whether `length` neighbouring ranks up to the A are there `each` times; they are taken out then.
bool takeRun(Counts& counts, int each, int length) {
  // The last rank of a run is at most 12, the A; neither a 2 nor a joker gets in. For five ranks
  // the highest start is 8, which is 10 J Q K A.
  for (int first = 1; first + length - 1 <= 12; ++first) {
    const auto run =
        std::span(counts).subspan(static_cast<std::size_t>(first), static_cast<std::size_t>(length));
    // More than `each` is enough, since the spare card may be one that the play carries along. The
    // lowest run that fits is taken.
    if (!std::ranges::all_of(run, [=](int count) { return count >= each; })) continue;
    for (int& count : run) count -= each;
    return true;
  }
  return false;
}

// Takes `each` cards of the lowest rank that has so many. The search ends before 14, so the jokers
// are never taken here; when nothing is found the counts stay as they were.
bool takeSame(Counts& counts, int each) {
  const auto found =
      std::ranges::find_if(counts.begin(), counts.begin() + 14, [=](int n) { return n >= each; });
  if (found == counts.begin() + 14) return false;
  *found -= each;
  return true;
}

// For what is left after a bomb has been taken out. Four of a rank count as two pairs, and jokers
// make no pair.
bool isPairs(const Counts& counts) {
  return counts[14] + counts[15] == 0 &&
         std::ranges::all_of(counts, [](int count) { return count % 2 == 0; });
}

// Tries the types one after the other, and the first that fits wins, so their order is part of the
// definition. Conditions on the size make sure that nothing is left over, or only as many cards as
// the type carries along.
mtEDdzCardType typeByDefinition(const Counts& all, int size) {
  const auto with = [&](auto... steps) {
    // A fresh copy for every attempt, so that a step that took cards before a later one failed
    // doesn't spoil the next type.
    Counts counts = all;
    // The steps run from left to right on the same copy and stop at the first that fails: for 3 3
    // 3 4 4 the triple goes first, then a pair is looked for in 4 4.
    return (steps(counts) && ...);
  };
  const auto same = [](int each) { return [=](Counts& counts) { return takeSame(counts, each); }; };
  const auto run = [](int each, int length) {
    return [=](Counts& counts) { return length >= 1 && takeRun(counts, each, length); };
  };
  if (size == 1) return kDdzSingle;
  if (size == 2 && all[14] && all[15]) return kDdzRocket;
  if (size == 2 && with(same(2))) return kDdzPair;
  if (size == 3 && with(same(3))) return kDdzTriple;
  if (size == 4 && with(same(4))) return kDdzBomb;
  if (size == 4 && with(same(3))) return kDdzTripleOne;
  if (size == 5 && with(same(3), same(2))) return kDdzTriplePair;
  // The run is as long as the whole play, so no card can be left over. The two lines below do the
  // same with half and a third of the size.
  if (size >= 5 && with(run(1, size))) return kDdzStraight;
  if (size >= 6 && size % 2 == 0 && with(run(2, size / 2))) return kDdzPairStraight;
  if (size >= 6 && size % 3 == 0 && with(run(3, size / 3))) return kDdzPlane;
  // Size / 4 triples leave as many single cards, which may be of any rank. It comes before the
  // bomb with two pairs: 3 3 3 3 4 4 4 4 ends here, with a 3 and a 4 as singles, while 3 3 3 3 5 5
  // 5 5 has no run and goes on to kDdzFourPairs.
  if (size >= 8 && size % 4 == 0 && with(run(3, size / 4))) return kDdzPlaneSingles;
  // The two other cards aren't looked at: a pair, two different ranks or both jokers will do.
  if (size == 6 && with(same(4))) return kDdzFourTwo;
  if (size == 8 && with(same(4), isPairs)) return kDdzFourPairs;
  return kDdzIllegal;
}

// Goes through the values from `value` up and gives each every count that still fits into `left`;
// past the last value all counts are set and `use` is called. Combinations with fewer cards than
// `left` come too, the empty one included.
void forEachCombination(Counts& counts, std::size_t value, int left, const std::function<void()>& use) {
  if (value == counts.size()) return use();
  const int most = std::min(left, value > 13 ? 1 : 4);
  // The field itself is the loop's variable, so the deeper calls and `use` see the current count.
  for (counts[value] = 0; counts[value] <= most; ++counts[value])
    forEachCombination(counts, value + 1, left - counts[value], use);
  // The loop leaves one more than `most` behind; the caller gets a zero back.
  counts[value] = 0;
}

// Suits play no part in a type, so one hand for each combination of ranks is enough. Both engines
// are held against typeByDefinition, not just against each other, as they could share a mistake.
TEST(LandlordRules, BothEnginesKnowEveryTypeOfUpToEightCards) {
  using enum CardControl::HintType;
  // The engines have an enum each; this pairs them. A type without a partner would make `at`
  // throw.
  const std::map<mtEDdzCardType, int> hintTypes{
      {kDdzIllegal, kIllegal},     {kDdzSingle, kSingle},
      {kDdzPair, kPair},           {kDdzRocket, kRocket},
      {kDdzBomb, kBomb},           {kDdzTriple, kTriple},
      {kDdzTripleOne, kTripleOne}, {kDdzTriplePair, kTriplePair},
      {kDdzStraight, kStraight},   {kDdzPairStraight, kPairStraight},
      {kDdzPlane, kPlane},         {kDdzPlaneSingles, kPlaneSingles},
      {kDdzFourTwo, kFourTwo},     {kDdzFourPairs, kFourPairs}};
  Counts counts{};
  int checked = 0;
  // Starts at value 1, so that the count of 0, which is no card, stays zero.
  forEachCombination(counts, 1, 8, [&] {
    DdzCards list;
    for (std::uint8_t value = 1; value < counts.size(); ++value)
      for (std::uint8_t suit = 0; suit < counts[value]; ++suit)
        list.add({value > 13 ? std::uint8_t{4} : suit, value});
    if (list.empty()) return;
    ++checked;
    const mtEDdzCardType expected = typeByDefinition(counts, list.size());
    ASSERT_EQ(mtCardAI::Type(list), expected) << textOf(list);
    ASSERT_EQ(CardControl::Type(CardsGroup(list)), hintTypes.at(expected)) << textOf(list);
  });
  // All ways to choose one to eight cards by rank, with four of each rank and one of each joker:
  // 375470 with the empty one, which isn't counted. It shows that the enumeration has skipped
  // nothing.
  EXPECT_EQ(checked, 375469);
}

TEST(LandlordRules, LongPlaysAndComparisons) {
  // An empty `last` means that the player leads, so that any legal play will do. In the case with
  // four triples the table's engine refuses what the hints accept: 6 to 8 as three triples can
  // carry the three 9s as singles.
  const struct {
    const char *play, *last;
    bool table, hints;
  } kCases[] = {
      {"9 9", "8 8", true, true},
      {"8 8", "9 9", false, false},
      {"4 5 6 7 8 9", "3 4 5 6 7", false, false},
      {"3 3 3 3", "A A", true, true},
      {"3 3 3 3", "x X", false, false},
      {"x X", "2 2 2 2", true, true},
      {"4 4 4 3", "3 3 3 4", true, true},
      {"4 4 4 4", "5 5 5 5", false, false},
      {"3 3 3 3 4 4 4 4", "5 5 5 5 6 6 7 7", false, false},  // a bomb of 4s with two pairs
      {"6 6 6 6 7 7 7 7", "5 5 5 5 6 6 7 7", true, true},
      {"4 4 4 5 5 5 8 8 9 9", "3 3 3 4 4 4 5 5 6 6", true, true},
      {"5 5 5 6 6 6 4 4 4 4", "3 3 3 4 4 4 5 5 6 6", false, true},  // only the hints read a bomb as two pairs
      {"6 6 6 7 7 7 8 8 8 9 9 9", "3 3 3 4 4 4 5 5 5 7 8 9", false, true},
      {"3", "", true, true},
      {"3 4", "", false, false},
  };
  for (const auto& each : kCases) {
    SCOPED_TRACE(std::string(each.play) + " on " + each.last);
    EXPECT_EQ(mtCardAI::Compare(cards(each.play), cards(each.last)), each.table);
    // This engine takes the play to be beaten first, the other one takes it second.
    EXPECT_EQ(CardControl::Compare(CardsGroup(cards(each.last)), CardsGroup(cards(each.play))), each.hints);
  }
}

TEST(LandlordRules, BombsWithWildcardsRankByWhatTheyAreMadeOf) {
  // Suits from 5 up mark wildcards: soft9 has one among three real 9s, softK has two, and pure is
  // made of nothing else. A real bomb beats a mixed one even with a lower rank, two mixed ones go
  // by rank, and four wildcards beat even the real 2s.
  const DdzCards hard3 = cards("3 3 3 3"), soft9{{0, 7}, {1, 7}, {2, 7}, {5, 7}},
                 softK{{0, 11}, {1, 11}, {6, 11}, {5, 11}}, pure{{5, 1}, {6, 1}, {7, 1}, {8, 1}};
  EXPECT_TRUE(mtCardAI::BombCmp(hard3, soft9));
  EXPECT_FALSE(mtCardAI::BombCmp(soft9, hard3));
  EXPECT_TRUE(mtCardAI::BombCmp(softK, soft9));
  EXPECT_TRUE(mtCardAI::BombCmp(pure, cards("2 2 2 2")));
}

TEST(LandlordRules, APlayIsShownWithItsMainPartFirst) {
  const auto shown = [](const char* ranks) {
    DdzCards play = cards(ranks);
    EXPECT_TRUE(mtCardAI::SortMain(play));
    std::string text;
    // Written out here because textOf would sort the cards again and hide the order under test.
    // Value + 2 is the rank, which suits the low cards used below.
    for (const auto card : play) text += std::to_string(card.cardValue + 2) + " ";
    return text;
  };
  EXPECT_EQ(shown("3 5 5 5"), "5 5 5 3 ");
  EXPECT_EQ(shown("4 4 3 3 3 3 6 6"), "3 3 3 3 4 4 6 6 ");
  EXPECT_EQ(shown("9 4 4 4 3 3 3 8"), "3 3 3 4 4 4 8 9 ");
}

// Hands.

std::vector<mtDdzCardInfo> shuffled(std::mt19937& random) {
  std::vector<mtDdzCardInfo> deck{{4, 14}, {4, 15}};
  for (std::uint8_t value = 1; value <= 13; ++value)
    for (std::uint8_t suit = 0; suit < 4; ++suit) deck.push_back({suit, value});
  std::ranges::shuffle(deck, random);
  return deck;
}

DdzCards dealt(const std::vector<mtDdzCardInfo>& deck, int first, int count) {
  DdzCards hand;
  for (int i = first; i < first + count; ++i) hand.add(deck[static_cast<std::size_t>(i)]);
  mtCardAI::Sort(hand);
  return hand;
}

// Every bit of `which` stands for a card: 5, binary 101, picks the first and the third. Starting
// at 1 leaves out the empty subset, so ten cards give 1023. The work doubles with every card.
std::vector<DdzCards> subsetsOf(const DdzCards& hand) {
  std::vector<DdzCards> all;
  for (unsigned which = 1; which < 1u << hand.size(); ++which) {
    DdzCards part;
    for (int i = 0; i < hand.size(); ++i)
      if (which >> i & 1) part.add(hand[i]);
    all.push_back(part);
  }
  return all;
}

bool holds(const std::vector<DdzCards>& plays, const DdzCards& play) {
  return std::ranges::any_of(plays, [&](const DdzCards& each) { return mtCardAI::isEqual(each, play); });
}

// A hand whose ranks lie close together, so that there are long plays.
std::vector<mtDdzCardInfo> fewRanks(std::mt19937& random) {
  auto deck = shuffled(random);
  // Brings J and above, the jokers and the 3s to the front: 26 cards, enough for the 20 that the
  // tests deal at most. Being stable, it keeps the shuffled order within them.
  std::ranges::stable_partition(deck, [](auto card) { return card.cardValue >= 9 || card.cardValue == 1; });
  return deck;
}

TEST(LandlordRules, HintsAndLegalPlaysAreFoundExactlyWhenThereAreSome) {
  std::mt19937 random(4);
  for (int round = 0; round < 60; ++round) {
    const auto deck = round % 2 ? fewRanks(random) : shuffled(random);
    const DdzCards hand = dealt(deck, 0, 10), other = dealt(deck, 10, 10);
    // Begins with one empty list, so there is something to pick from even if no subset had a type.
    std::vector<DdzCards> lasts{{}};
    for (const DdzCards& part : subsetsOf(other))
      if (mtCardAI::Type(part) > 0) lasts.push_back(part);
    for (int i = 0; i < 6; ++i) {
      // The first try is always a lead; the others draw from all legal plays of the other hand.
      const DdzCards last = i == 0 ? DdzCards() : lasts[random() % lasts.size()];
      SCOPED_TRACE(textOf(hand) + " on " + textOf(last));
      bool canPlay = false;
      for (const DdzCards& part : subsetsOf(hand)) {
        if (!mtCardAI::Compare(part, last)) continue;
        canPlay = true;
        // The search gets only the cards of this subset as its hand, and must come up with the
        // play that uses them all. So each possible play is asked for without listing those of the
        // whole hand.
        ASSERT_TRUE(holds(last.empty() ? mtCardAI::First(part) : mtCardAI::Follow(part, last), part))
            << textOf(part);
      }
      const auto hints = hintsFor(hand, last);
      // `canPlay` comes from trying all subsets, so hints may be missing only where really nothing
      // beats the last play.
      ASSERT_EQ(!hints.empty(), canPlay);
      for (const DdzCards& hint : hints) {
        ASSERT_TRUE(mtCardAI::Compare(hint, last)) << textOf(hint);
        ASSERT_TRUE(mtCardAI::Check(hint, hand)) << textOf(hint);
      }
      // Follow answers a play, so a lead is left out. For the rest its list must be empty exactly
      // when no subset wins.
      ASSERT_TRUE(last.empty() || mtCardAI::Follow(hand, last).empty() != canPlay);
    }
  }
}

TEST(LandlordRules, TheSplitHoldsEveryCardOnce) {
  std::mt19937 random(7);
  for (int round = 0; round < 2000; ++round) {
    // The rounds go in fours: 17 cards from the whole deck, 18 from few ranks, 19 from the whole
    // deck, 20 from few ranks.
    const DdzCards hand = dealt(round % 2 ? fewRanks(random) : shuffled(random), 0, 17 + round % 4);
    const MainCardsGroup split = CardControl::OptimalSplitHandCards(CardsGroup(hand));
    // The rocket is one group and not a list like the other kinds, so the sum starts with it.
    CardsGroup all = split.rocket;
    int size = split.rocket.size();
    for (const Groups* const kind : {&split.bombs, &split.planes, &split.pairStraights, &split.straights,
                                     &split.triples, &split.pairs, &split.singles})
      for (const CardsGroup group : *kind) {
        all.Add(group);
        // Counted apart from the union, so that a card put into two groups shows up as one too
        // many.
        size += group.size();
        ASSERT_GT(CardControl::Type(group), CardControl::kNothing) << textOf(hand);
      }
    ASSERT_EQ(all, CardsGroup(hand)) << textOf(hand);
    ASSERT_EQ(size, hand.size()) << textOf(hand);
  }
}

TEST(LandlordRules, HintsComeInAGoodOrder) {
  // The lists are compared whole, order included. On the 9, for example, single cards come first
  // and the bomb last; on a straight of five, a longer one is cut to the same length.
  const struct {
    const char *hand, *last;
    std::vector<std::string> hints;
  } kCases[] = {
      {"3 4 5 6 7", "", {"3 4 5 6 7"}},
      {"3 3 5 K K K A", "", {"3 3 K K K", "3 3", "5", "A"}},
      {"4 4 4 4 5 7 7 10 A", "9", {"10", "A", "4 4 4 4"}},
      {"5 6 7 8 9 10 J Q K", "3 4 5 6 7", {"5 6 7 8 9"}},
      {"3 3 3 4 4 6 8 x X 10", "K", {"x", "X", "x X"}},
      {"3 4 5 6 7 8 8 9 10 J Q", "", {"3 4 5 6 7 8", "8 9 10 J Q"}},
      {"4 5 6", "7", {}},
      {"4 4 4 4", "x X", {}},
  };
  for (const auto& each : kCases)
    EXPECT_EQ(texts(CardControl::OutCardPrompt(cards(each.hand), cards(each.last))), each.hints) << each.hand;
  // The only suggestion is no play at the table; the player gets one all the same.
  EXPECT_THAT(texts(hintsFor(cards("3 3 3 4 4 4 5 5 5 5"), {})), testing::Contains("5 5 5 5"));
}

TEST(LandlordRules, WildcardsStandForEveryRankAndEachPlayComesOnce) {
  std::mt19937 random(11);
  for (int round = 0; round < 40; ++round) {
    const auto deck = shuffled(random);
    // Goes through the ranks from 3 to 2, each at least three times in 40 rounds.
    const int laizi = 1 + round % 13;
    DdzCards hand = dealt(deck, 0, 9), other = dealt(deck, 20, 6);
    mtCardAI::ChangeToRascal(hand, laizi);
    for (const DdzCards& last : mtCardAI::First(other)) {
      SCOPED_TRACE(textOf(hand) + " with " + std::to_string(laizi + 2) + " on " + textOf(last));
      const auto plays = mtCardAI::Follow(hand, last, laizi);
      for (std::size_t i = 0; i < plays.size(); ++i) {
        ASSERT_TRUE(mtCardAI::Compare(plays[i], last)) << textOf(plays[i]);
        // Each play is compared with all before it, so that two ways to use the wildcards don't
        // give the same play twice.
        for (std::size_t j = 0; j < i; ++j)
          ASSERT_FALSE(mtCardAI::isEqual(plays[i], plays[j])) << textOf(plays[i]);
      }
      for (const DdzCards& hint : hintsFor(hand, last, laizi)) {
        DdzCards own = hint;
        // In a hint a wildcard may stand for another rank than its own, so a copy is changed
        // before it is looked up in the hand.
        mtCardAI::Change(own, laizi);
        ASSERT_TRUE(mtCardAI::Check(own, hand)) << textOf(hint);
      }
    }
  }
  DdzCards three = cards("3 3 9");
  // The value 7 is the 9, which becomes the wildcard and completes the two 3s.
  mtCardAI::ChangeToRascal(three, 7);
  EXPECT_TRUE(std::ranges::any_of(mtCardAI::First(three, 7),
                                  [](const DdzCards& play) { return textOf(play) == "3 3 3"; }));
}

TEST(LandlordRules, ACardListKnowsItsEndWhateverARecordSays) {
  // Only the 5 and the X are to be read: between them are a suit out of range and the values 0 and
  // 16, and the last card stands behind the end mark.
  mtDdzCardInfo record[21]{{0, 3}, {9, 3}, {1, 0}, {1, 16}, {4, 15}, kDdzCardEnd, {0, 5}};
  const DdzCards read(record);
  EXPECT_EQ(textOf(read), "5 X");
  DdzCards full;
  // The list holds 20 cards at most and drops the other ten, which leaves the 21st field of the
  // record for the end mark.
  for (int i = 0; i < 30; ++i) full.add({0, 4});
  full.writeTo(record);
  EXPECT_EQ(full.size(), 20);
  EXPECT_EQ(record[20].cardValue, kDdzCardEnd.cardValue);
}

}  // namespace
