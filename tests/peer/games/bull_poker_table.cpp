/*
 * One countdown, left_, drives the rounds: `advance` lowers it, bets count only in its last
 * fifteen seconds, and at zero the cards are dealt and settled and it starts again. A bet leaves
 * the player's gold when it is placed, so settling gives it back together with the gain or loss.
 * Rounds go on while the player is not seated, but neither totals nor results are sent then.
 */
#include "tests/peer/games/bull_poker_table.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <numeric>
#include <string>
#include <utility>
#include <vector>

#include "core/field_text.h"

namespace peer {
namespace {

// A round begins with 42 − 15 = 27 seconds for the result, then come the 15 for bets. The first
// countdown is 15 + 4 = 19.
constexpr double kRound = 42, kBetting = 15, kWelcome = 4;  // before the first bets
constexpr int kPlayers = 128, kTableLimit = 5'000'000, kWorst = 5;

int paysFor(int type) {
  return type == 10 ? 5 : type == 9 ? 3 : type >= 7 ? 2 : 1;
}

// Equal worth: the highest card decides, and where it is the same, the next one. Suits count for nothing.
bool beats(int type, const NiuHand& hand, int other, const NiuHand& otherHand) {
  // Four neighbours share a rank: 48 to 51 all become 12. 52 and 53 stay above every rank. Sorted
  // from the highest down, the hands compare card by card; equal ranks throughout beat nothing, so
  // a tie goes to the banker.
  const auto ranks = [](NiuHand cards) {
    for (NiuCard& card : cards) card = card < 52 ? card / 4 : card;  // of the jokers one is higher
    std::ranges::sort(cards, std::greater());
    return cards;
  };
  return type != other ? type > other : ranks(hand) > ranks(otherHand);
}

}  // namespace

BullPokerTable::BullPokerTable(Place place)
    : Table(std::move(place)), random_(seed()), crowd_(seed()), left_(kBetting + kWelcome) {
  for (std::uint8_t& won : history_) won = static_cast<std::uint8_t>(random_.below(2));
}

void BullPokerTable::hear(const Message& request) {
  if (request.id() == mtPtclNNEnter_invoke::kId) return enter();
  if (request.id() == mtPtclNNAddMoney_invoke::kId) return bet(request.as<mtPtclNNAddMoney_invoke>());
  isSeated_ = false;
  send(messageOf(mtPtclNNLeave_resp{OK}));
}

// Clearing the seat first keeps the result from being sent. Open bets are settled by a deal at
// once; without bets the countdown runs on.
void BullPokerTable::leave() {
  isSeated_ = false;
  if (stake() > 0) finishRound();
}

std::int64_t BullPokerTable::stake() const {
  return std::accumulate(bets_.begin(), bets_.end(), std::int64_t{0});
}

void BullPokerTable::enter() {
  isSeated_ = true;
  mtPtclNNEnter_resp table{
      .sResult = OK,
      .sWinHistoryCnt = static_cast<std::int16_t>(history_.size()),
      .iPlayerCnt = kPlayers,
      .ucNNState = !takesBets(),
      .sNNRestTime = static_cast<std::int16_t>(std::ceil(takesBets() ? left_ : left_ - kBetting)),
      .iMoneyMaxPerTable = kTableLimit};
  std::ranges::copy(history_, table.pcWinHistory);
  for (std::size_t i = 0; i < bets_.size(); ++i) {
    table.iMoneys[i] = others_[i] + bets_[i];
    table.iMyMoneys[i] = bets_[i];
  }
  send(messageOf(table));
}

bool BullPokerTable::takesBets() const {
  return left_ <= kBetting;
}

void BullPokerTable::bet(const mtPtclNNAddMoney_invoke& request) {
  // `gold()` no longer holds the earlier bets, so they are added back before comparing. As a hand
  // can lose five times its bet, all bets together may reach a fifth of that sum: with 1000 gold
  // 200 pass, and after that 1 more makes 5 · 201 > 1000.
  const std::int64_t bets = stake();
  const bool isBet = request.iGold > 0 && request.ucPos < kNiuAreas;
  const Result result = !isSeated_ || !isBet                              ? FAIL_NN_NOT_AT_ROOM
                        : !takesBets()                                    ? FAIL_PROTOCOL  // too late
                        : bets + request.iGold > kTableLimit              ? FAIL_NN_ADD_MONEY_TOO_MUCH
                        : kWorst * (bets + request.iGold) > gold() + bets ? FAIL_NN_ADD_MONEY
                                                                          : OK;
  if (result == OK) {
    bets_[request.ucPos] += request.iGold;
    earnGold(-request.iGold);
  }
  send(messageOf(mtPtclNNAddMoney_resp{result, request.iGold * (result == OK ? kWorst : 1), request.ucPos}));
}

void BullPokerTable::advance(double seconds) {
  constexpr double kSeenInTime = 3;  // later bets would be told when nobody can bet any more
  left_ -= seconds;
  untilMoney_ -= seconds;
  if (left_ <= 0) finishRound();
  if (untilMoney_ > 0 || !takesBets()) return;
  untilMoney_ = 2;
  if (kSeenInTime <= left_)
    for (std::int32_t& area : others_) area += 200 * crowd_.below(120);
  tellMoney();
}

void BullPokerTable::tellMoney() {
  if (!isSeated_) return;
  mtPtclNNMoney_broadcast money{.iPlayerCnt = kPlayers + crowd_.below(9),
                                .sNNRestTime = static_cast<std::int16_t>(std::ceil(left_))};
  for (std::size_t i = 0; i < bets_.size(); ++i) money.iMoneys[i] = others_[i] + bets_[i];
  send(messageOf(money));
}

void BullPokerTable::finishRound() {
  deal();
  // What the last step overshot is taken from the next round: −0.3 gives 41.7. When `leave` ends a
  // round early, the full 42 begin.
  left_ = std::min(left_, 0.0) + kRound;
}

void BullPokerTable::deal() {
  std::array<NiuCard, 54> deck;
  std::iota(deck.begin(), deck.end(), NiuCard{0});
  random_.mix(deck);
  std::array<NiuHand, 5> hands;
  std::array<int, 5> types;
  for (std::size_t hand = 0; hand < hands.size(); ++hand) {
    std::copy_n(deck.begin() + static_cast<std::ptrdiff_t>(hand * 5), 5, hands[hand].begin());
    std::ranges::copy(hands[hand], last_.pcPai + hand * 5);
    // `isNiuNiu` gets a copy, so the hands stay as dealt whatever it does to the order.
    NiuHand ordered = hands[hand];
    types[hand] = last_.iNiuNums[hand] = isNiuNiu(ordered);
  }
  settle(types, hands);
  if (isSeated_) send(messageOf(last_));
}

// The banker's hand is the last one.
void BullPokerTable::settle(const std::array<int, 5>& types, const std::array<NiuHand, 5>& hands) {
  std::int64_t net = 0;
  std::shift_right(history_.begin(), history_.end(), kNiuAreas);
  for (std::size_t area = 0; area < kNiuAreas; ++area) {
    const bool won = beats(types[area], hands[area], types[4], hands[4]);
    const int rate = won ? paysFor(types[area]) : -paysFor(types[4]);
    last_.iRates[area] = rate;
    last_.iMoneys[area] = others_[area] + bets_[area];
    last_.iMoneys2[area] = last_.iMoneys[area] * rate;
    last_.iMyMoneys[area] = bets_[area];
    history_[area] = won;
    net += std::int64_t{bets_[area]} * rate;
  }
  // 100 on an area that wins with type 9 has net 300 and brings back 400; lost to a banker with
  // type 10, it has net −500 and costs another 400. The bets are cleared only after `nameWinners`,
  // which still reads others_.
  earnGold(stake() + net);
  last_.iMyMoney = static_cast<std::int32_t>(gold());
  nameWinners(net);
  bets_ = others_ = {};
}

// The others have won what their hands were paid, each a part of it, and the player may be among them.
void BullPokerTable::nameWinners(std::int64_t own) {
  std::int64_t paid = 0;
  for (std::size_t area = 0; area < kNiuAreas; ++area)
    paid += std::int64_t{others_[area]} * std::max(last_.iRates[area], 0);
  std::vector<std::string> names{ownName()};
  std::vector<std::pair<std::int64_t, std::string>> winners{{own, names.front()}};
  for (std::size_t i = 0; i < std::size(last_.kWinner); ++i) {
    // Each part is 10 to 39 percent of what is still unshared, cut to whole hundreds: 25 percent
    // of 100,000 is 25,000 and leaves 75,000 for the next.
    const std::int64_t part = paid * (10 + crowd_.below(30)) / 10'000 * 100;
    names.push_back(otherThan(names, crowd_).name);
    winners.emplace_back(part, names.back());
    paid -= part;
  }
  // The player takes part with his net over all areas and drops out here if that is no gain. Being
  // first in the list, he stays ahead of an equal gain, as the sort is stable.
  std::erase_if(winners, [](const auto& winner) { return winner.first <= 0; });
  std::ranges::stable_sort(winners, std::greater(), &std::pair<std::int64_t, std::string>::first);
  winners.resize(std::min(winners.size(), std::size(last_.kWinner)));
  last_.iPlayerCnt = static_cast<std::int32_t>(winners.size());
  for (std::size_t i = 0; i < winners.size(); ++i) {
    const auto& [gain, name] = winners[i];
    last_.kWinner[i] = {.iGold = static_cast<std::int32_t>(gain), .iUserID = 800 + static_cast<int>(i)};
    putText(last_.kWinner[i].pcName, name);
  }
}

}  // namespace peer
