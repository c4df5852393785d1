/*
 * Adds two kinds of match to QuickMatch: a duel, where steady catching earns double time, and a
 * poker match, where catches drop cards. A card goes from the deck to the table of a seat and from
 * there to its hand, or back to the deck when it fades or the hand is full. Both matches end early
 * once no taken seat has anything left to do, which their tick() tests before the common one.
 * After the result both call the world's contestOver, if it is set.
 */
#include "tests/peer/fishing/duels.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <map>
#include <utility>

#include "fishing/rooms/poker/poker_rules.h"
#include "net/protocol/contest.h"

namespace peer {
namespace {

constexpr int kFirstRoom = 30;
constexpr std::int16_t kPace = 15;  // of a card's life: fifteenths of a second
constexpr double kCardLife = 20;    // longer than on any screen

bool isSame(const mtCompPokerIt& a, const mtCompPokerIt& b) {
  return a.ucType == b.ucType && a.ucValue == b.ucValue;
}

// The better hand is the larger one: its rank, then its values, those that it has most of first.
std::pair<int, std::vector<std::pair<int, int>>> worthOf(const std::vector<mtCompPokerIt>& hand) {
  constexpr int kAce = 14, kStraight = 5, kStraightFlush = 9;
  const int rank = poker::calcPokersType(hand);
  std::map<int, int> counts;
  for (const mtCompPokerIt& card : hand) ++counts[card.ucValue];
  const bool isStraight = rank == kStraight || rank == kStraightFlush;
  // A straight with both a 2 and an ace is ace to five. Counted as 1, the ace makes it lose to two
  // to six, as it should.
  if (isStraight && counts.contains(2) && counts.erase(kAce)) counts[1] = 1;  // there the ace is the lowest
  std::vector<std::pair<int, int>> values;
  for (const auto& [value, count] : counts) values.emplace_back(count, value);
  // Count goes before value: 9 9 K 5 2 becomes (2,9), (1,13), (1,5), (1,2), so the pair is
  // compared before the king.
  std::ranges::sort(values, std::greater());
  return {rank, values};
}

template <class Done>
bool allSeats(const DeskCore& desk, Done done) {
  // Empty seats are passed over, so a desk without players counts as done.
  for (int seat = 0; seat < kAllSeats; ++seat)
    if (desk.isTaken(seat) && !done(seat)) return false;
  return true;
}

}  // namespace

std::uint32_t entryOf(int roomId) {
  constexpr std::uint32_t kByTier[] = {1000, 5000, 20000};
  // Tiers repeat every three rooms from 30 on: 30 is 1000, 31 is 5000, 32 is 20000 and 33 is 1000
  // again. Lower ids would give a negative index.
  return kByTier[(roomId - kFirstRoom) % 3];
}

std::uint32_t prizeOf(int roomId, int players) {
  // Nine tenths of all entries, multiplied before dividing so that nothing is lost early: two
  // players at 5000 give 9000.
  return entryOf(roomId) * static_cast<std::uint32_t>(players) * 9 / 10;
}

bool isBetter(const std::vector<mtCompPokerIt>& hand, const std::vector<mtCompPokerIt>& other) {
  // Hands of equal worth are not better than each other, whichever comes first.
  return worthOf(hand) > worthOf(other);
}

// The duel.

void Duel::catches(int seat, const std::vector<Catch>&) {
  constexpr int kEach = 5;
  constexpr std::uint16_t kDouble = 1, kSeconds = 12;
  DeskPlayer& player = desk_.player(seat);
  // A call counts as one haul however many fish it brings. Hauls during double time count too, but
  // a fifth one then neither prolongs it nor is saved up.
  if (++hauls_[static_cast<std::size_t>(seat)] % kEach != 0 || player.doubleEnd > desk_.time.now()) return;
  player.doubleEnd = desk_.time.now() + kSeconds;
  desk_.push(mtDeskSIEffFishing{.usEffType = kDouble, .usEffValue = kSeconds, .iSeatId = seat});
}

void Duel::tick() {
  if (allSeats(desk_, [this](int seat) { return isSpent(seat); })) return finish();
  QuickMatch::tick();
}

void Duel::tellResult() {
  QuickMatch::tellResult();
  if (desk_.world.contestOver) desk_.world.contestOver();
}

mtGoodsVal Duel::prizeOf(int place) const {
  return place == 0 ? mtGoodsVal{kChips, peer::prizeOf(desk_.plan.roomId, 2)} : mtGoodsVal{};
}

// Poker.

PokerMatch::PokerMatch(DeskCore& desk, Shots& shots) : QuickMatch(desk, shots) {
  for (std::uint8_t suit = 1; suit <= 4; ++suit)
    for (std::uint8_t value = 2; value <= 14; ++value)
      deck_.insert(deck_.begin() + desk_.chance.below(static_cast<int>(deck_.size()) + 1), {suit, value});
}

void PokerMatch::catches(int seat, const std::vector<Catch>& fish) {
  // The list must not be empty, as the card falls from its first fish.
  if (desk_.happens(0.3)) drop(seat, fish.front().fish.uid);
}

void PokerMatch::drop(int seat, std::uint32_t fish) {
  auto& table = table_[static_cast<std::size_t>(seat)];
  if (deck_.empty() || desk_.player(seat).hand.size() == poker::kHand) return;
  // Cards are dealt from the back, while returned ones go to the front and so come up last.
  const mtCompPokerIt card = deck_.back();
  deck_.pop_back();
  table.push_back({card, desk_.time.now() + kCardLife});
  desk_.push(mtDeskSIDropPoker{
      .ucSeatId = static_cast<std::uint8_t>(seat), .uiFishID = fish, .kDrop = {card, kPace}});
  tellDeck();
  // The other seats reach for their card after 3 to 8 seconds, and in four cases of five. It may
  // be gone by then; take() checks that.
  if (seat != desk_.own)
    desk_.time.after(desk_.chance.between(3, 8), [=, this] {
      if (desk_.happens(0.8)) take(seat, card);
    });
}

void PokerMatch::select(const mtCompPokerIt& card) {
  take(desk_.own, card);
}

// Who has a hand has no use for what lies there.
void PokerMatch::take(int seat, const mtCompPokerIt& card) {
  auto& table = table_[static_cast<std::size_t>(seat)];
  auto& hand = desk_.player(seat).hand;
  const auto found = std::ranges::find_if(table, [&](const Lying& each) { return isSame(each.card, card); });
  // A card that has faded or was taken already is passed over in silence, and so is one for a full
  // hand.
  if (found == table.end() || hand.size() == poker::kHand) return;
  table.erase(found);
  hand.push_back(card);
  desk_.push(mtDeskSISelectPoker{.ucSeatId = static_cast<std::uint8_t>(seat), .kPoker = card});
  if (hand.size() < poker::kHand) return;
  // The hand has just become full: what still lies there returns to the deck for the others.
  for (const Lying& each : table) deck_.insert(deck_.begin(), each.card);
  table.clear();
  tellDeck();
}

void PokerMatch::expire() {
  for (auto& table : table_)
    std::erase_if(table, [this](const Lying& each) {
      const bool hasFaded = each.end <= desk_.time.now();
      if (hasFaded) deck_.insert(deck_.begin(), each.card);
      return hasFaded;
    });
}

void PokerMatch::tellDeck() const {
  desk_.send(mtPtclCompPoker_bc{static_cast<std::int32_t>(deck_.size()), poker::kDeck});
}

// On the screen of who comes back the cards begin to fade anew.
void PokerMatch::tellAgain() {
  for (int seat = 0; seat < kAllSeats; ++seat) {
    mtDeskSIUserPoker cards{.ucSeatId = static_cast<std::uint8_t>(seat)};
    for (const mtCompPokerIt& card : desk_.player(seat).hand) cards.kPoker[cards.ucPokerNum++] = card;
    for (Lying& each : table_[static_cast<std::size_t>(seat)]) {
      cards.kDrop[cards.ucDropNum++] = {each.card, kPace};
      // The time here is renewed along with the screen, or a card could vanish while it still
      // shows.
      each.end = desk_.time.now() + kCardLife;
    }
    if (desk_.isTaken(seat)) desk_.push(cards);
  }
  tellDeck();
}

bool PokerMatch::hasFinished(int seat) const {
  // A seat is done with a full hand, or when it is spent and no card is left on its table to pick
  // up.
  return desk_.player(seat).hand.size() == poker::kHand ||
         (isSpent(seat) && table_[static_cast<std::size_t>(seat)].empty());
}

void PokerMatch::tick() {
  // Faded cards go first, as one still lying there would keep a spent seat from being done.
  expire();
  if (allSeats(desk_, [this](int seat) { return hasFinished(seat); })) return finish();
  QuickMatch::tick();
}

void PokerMatch::tellResult() {
  QuickMatch::tellResult();
  if (desk_.world.contestOver) desk_.world.contestOver();
}

bool PokerMatch::isBefore(int seat, int other) const {
  return isBetter(desk_.player(seat).hand, desk_.player(other).hand);
}

mtGoodsVal PokerMatch::prizeOf(int place) const {
  // The first place takes it all: four entries of 5000 give 18000.
  return place == 0 ? mtGoodsVal{kChips, peer::prizeOf(desk_.plan.roomId, 4)} : mtGoodsVal{};
}

}  // namespace peer
