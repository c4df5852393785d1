#include "games/cards/landlord/rules/legal_plays.h"

#include <functional>
#include <set>
#include <span>
#include <utility>

namespace mtCardAI {

namespace {

using Plays = std::vector<DdzCards>;

constexpr std::size_t kMostPlays = 10;

// To beat a play, with wildcards that bear their ranks already.

void followBombs(const DdzCards& hand, const DdzCards* last, Plays& plays) {
  for (DdzCards bomb = findMainUntype(kDdzBomb, hand); !bomb.empty();
       bomb = findMainUntype(kDdzBomb, hand, bomb[0].cardValue))
    if (!last || BombCmp(bomb, *last)) plays.push_back(bomb);
}

// The main part above the last one, higher and higher, with the lowest cards that can go along.
void followType(mtEDdzCardType type, const DdzCards& hand, const DdzCards& last, Plays& plays) {
  int above = findMainType(type, last)[0].cardValue;
  for (;;) {
    DdzCards play = findMainUntype(type, hand, above);
    if (play.empty()) return;
    above = play[0].cardValue;
    if (!findCardSecond(type, last.size(), play, hand)) continue;
    SortMain(play);
    plays.push_back(play);
  }
}

// Runs count only as long as they are.
void followRun(mtEDdzCardType type, const DdzCards& hand, const DdzCards& last, Plays& plays) {
  for (DdzCards run = findMainUntype(type, hand, last[0].cardValue); !run.empty();
       run = findMainUntype(type, hand, run[0].cardValue))
    if (run.size() == last.size()) plays.push_back(run);
}

Plays follow(const DdzCards& hand, const DdzCards& last) {
  const mtEDdzCardType type = Type(last);
  if (type == kDdzRocket || type < kDdzSingle) return {};
  Plays plays;
  if (const DdzCards rocket = findMainUntype(kDdzRocket, hand); !rocket.empty()) plays.push_back(rocket);
  followBombs(hand, type == kDdzBomb ? &last : nullptr, plays);
  if (type == kDdzBomb || hand.size() < last.size()) return plays;
  const bool isRun = type == kDdzStraight || type == kDdzPairStraight || type == kDdzPlane;
  (isRun ? followRun : followType)(type, hand, last, plays);
  return plays;
}

// To lead.

// One that lies within another is no play of its own.
void addLead(Plays& plays, const DdzCards& play) {
  for (std::size_t i = 0; i < plays.size(); ++i) {
    if (Check(play, plays[i])) return;
    if (!Check(plays[i], play)) continue;
    plays[i] = play;
    return;
  }
  plays.push_back(play);
}

Plays first(const DdzCards& hand) {
  if (Type(hand) > kDdzNothing) return {hand};
  Plays plays;
  for (const mtEDdzCardType type :
       {kDdzRocket, kDdzBomb, kDdzPair, kDdzSingle, kDdzTriple, kDdzTripleOne, kDdzTriplePair, kDdzPlane,
        kDdzPlanePairs, kDdzPlaneSingles, kDdzPairStraight, kDdzStraight}) {
    DdzCards play = findMainUntype(type, hand);
    if (!play.empty() && findCardSecond(type, 0, play, hand)) addLead(plays, play);
  }
  return plays;
}

// Wildcards.

bool isAllWild(const DdzCards& cards) {
  return !cards.empty() && std::ranges::all_of(cards, isRascal);
}

// Kickers that are wild are what they are; those that lie in pairs only in pairs.
void restoreKickers(DdzCards& kickers, int each, int laizi) {
  for (int i = 0; i + each <= kickers.size(); i += each) {
    const auto group = std::span(kickers.begin() + i, static_cast<std::size_t>(each));
    if (!std::ranges::all_of(group, isRascal)) continue;
    for (mtDdzCardInfo& card : group) card.cardValue = static_cast<std::uint8_t>(laizi);
  }
}

// Wildcards whose rank doesn't matter bear their own again.
DdzCards restoreLaiziValue(DdzCards play, int laizi) {
  Sort(play);
  const mtEDdzCardType type = Type(play);
  const bool isWhole = type == kDdzSingle || type == kDdzPair || type == kDdzBomb || type == kDdzTriple;
  const bool hasKickers = type == kDdzTripleOne || type == kDdzTriplePair || type == kDdzPlaneSingles ||
                          type == kDdzPlanePairs || type == kDdzFourTwo;
  if (!isWhole && !hasKickers) return play;
  DdzCards main = findMainType(type, play), kickers = play;
  for (const mtDdzCardInfo card : main) kickers.take(card);
  if (isAllWild(main)) Change(main, laizi);
  const bool inPairs =
      type != kDdzFourTwo && kickers.size() > 1 && kickers[0].cardValue == kickers[1].cardValue;
  restoreKickers(kickers, inPairs ? 2 : 1, laizi);
  main.add(kickers);
  return main;
}

struct BySortedCards {
  bool operator()(const DdzCards& a, const DdzCards& b) const {
    return std::ranges::lexicographical_compare(a, b, {}, orderOf, orderOf);
  }
};

// What all readings of the wildcards bring, each play once, in the order of its first coming.
class Readings {
 public:
  using Search = std::function<Plays(const DdzCards& hand)>;

  Readings(const DdzCards& cards, int laizi, Search search) : laizi_(laizi), search_(std::move(search)) {
    seperateLaizi(cards, wild_, plain_);
    Sort(wild_);
    Sort(plain_);
    read(0, 1);
  }
  const Plays& plays() const { return plays_; }

 private:
  // The wildcard of this place and those behind it as every rank from `lowest` on.
  void read(int place, int lowest) {
    constexpr int kHighest = 13, kMostWild = 4;
    constexpr std::size_t kEnough = 480;
    if (plays_.size() >= kEnough) return;
    if (place == std::min(wild_.size(), kMostWild)) return collect();
    for (int rank = lowest; rank <= kHighest; ++rank) {
      (wild_.begin() + place)->cardValue = static_cast<std::uint8_t>(rank);
      read(place + 1, rank);
    }
  }

  void collect() {
    DdzCards hand = plain_;
    hand.add(wild_);
    Sort(hand);
    for (const DdzCards& found : search_(hand)) {
      const DdzCards play = wild_.empty() ? found : restoreLaiziValue(found, laizi_);
      DdzCards sorted = play;
      Sort(sorted);
      if (seen_.insert(sorted).second) plays_.push_back(play);
    }
  }

  int laizi_;
  Search search_;
  DdzCards wild_, plain_;
  Plays plays_;
  std::set<DdzCards, BySortedCards> seen_;
};

}  // namespace

Plays Follow(const DdzCards& cards, const DdzCards& last, int laizi) {
  DdzCards standing = last;
  Sort(standing);  // a record may list it from the top
  const Readings readings(cards, laizi, [&](const DdzCards& hand) { return follow(hand, standing); });
  Plays plays;
  for (const DdzCards& play : readings.plays())
    if (plays.size() < kMostPlays && Compare(play, last)) plays.push_back(play);
  return plays;
}

Plays First(const DdzCards& cards, int laizi) {
  Plays plays = Readings(cards, laizi, first).plays();
  if (cardHasRascal(cards)) std::ranges::reverse(plays);
  if (plays.size() > kMostPlays) plays.resize(kMostPlays);
  return plays;
}

}  // namespace mtCardAI
