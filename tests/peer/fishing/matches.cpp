/*
 * Decides when the prix, a challenge and a quick match end, and works out what their results say.
 * On each tick a contest either finishes or goes on, the prix noting its progress and the quick
 * match sending its ranks. The results are put together in tellResult, which books scores or
 * prizes first and then hands the sending to end. Quick matches share one order of seats for ranks
 * and prizes, and a derived match can change it through isBefore and prizeOf.
 */
#include "tests/peer/fishing/matches.h"

#include <algorithm>
#include <iterator>
#include <string>
#include <utility>

#include "core/field_text.h"
#include "net/protocol/challenge.h"
#include "net/protocol/contest.h"

namespace peer {
namespace {

// The line of a seat, in the lists of ranks and of results.
template <class Item>
Item itemOf(const DeskPlayer& player, int seat) {
  Item item{};
  putText(item.pcNickName, player.nick);
  item.usIndex = static_cast<std::uint16_t>(seat);
  item.iScore = player.points;
  item.ucVipLevel = player.vip;
  for (const mtCompPokerIt& card : player.hand) item.kPoker[item.ucNumPoker++] = card;
  return item;
}

}  // namespace

// The prix.

// The last bullet is his until the race is over: if the server ends before that, he goes on with it.
void Prix::keep() {
  // At 0 bullets the book still says 1, while the player himself keeps 0; rest and tick therefore
  // look at the player and not at the book.
  const DeskPlayer& player = desk_.player(desk_.own);
  desk_.world.prix.bullets = std::max(player.bullets, 1);
  desk_.world.prix.points = player.points;
}

// Without bullets there is nothing to go on with: his points count.
void Prix::rest() {
  keep();
  if (desk_.player(desk_.own).bullets == 0) finish();
}

void Prix::tick() {
  keep();
  if (isSpent(desk_.own)) finish();
}

void Prix::tellResult() {
  const DeskPlayer& player = desk_.player(desk_.own);
  const int bonus = static_cast<int>(desk_.tables.rows().getCannonMuliInfo(player.highestLevel).bonus_score);
  // Both bonuses are percentages of the bare points, rounded down separately. With 999 points, vip
  // 1 and a cannon bonus of 10 they are 19 and 99, and the total is 1117.
  mtPtclAutoPrixResult_bc result{.iScoreVip = player.points * player.vip * 2 / 100,
                                 .iScoreGunLvl = player.points * bonus / 100,
                                 .kReward = desk_.entryPrice()};
  result.iScoreTotal = player.points + result.iScoreVip + result.iScoreGunLvl;
  OwnPrix& prix = desk_.world.prix;
  // Booked before the rank is worked out, since the rank is that of his best race today, which may
  // be this one.
  prix.finishRace(result.iScoreTotal);
  result.usRank = static_cast<std::uint16_t>(prixPlaceOf(prix.bestOf(today()), List::prix, today()));
  end([this, result] { desk_.send(result); });
}

// A challenge.

void Challenge::tick() {
  if (secondsLeft() == 0 || isSpent(desk_.own)) finish();
}

void Challenge::tellResult() {
  const int points = desk_.player(desk_.own).points;
  // day_ was fixed when the challenge began, so a race that ends just after midnight still goes to
  // the day it belongs to.
  desk_.world.challenges.finishRace(points, day_);
  const int best = desk_.world.challenges.bestOf(day_);
  const mtPtclChallengeResult_bc result{.iResultA = points,
                                        .iResultB = best,
                                        .iResultC = prixPlaceOf(best, List::challenges, day_),
                                        .kReward = desk_.entryPrice()};
  end([this, result] { desk_.send(result); });
}

// A quick match.

// With equal points the one who has needed fewer bullets.
bool QuickMatch::isBefore(int seat, int other) const {
  // Compares points first, then the bullets left: 500 points with 12 bullets come before 500 with
  // 9. Full equality gives false both ways, as the sort requires.
  const DeskPlayer &player = desk_.player(seat), &rival = desk_.player(other);
  return std::pair(player.points, player.bullets) > std::pair(rival.points, rival.bullets);
}

mtGoodsVal QuickMatch::prizeOf(int place) const {
  // Places run from 0 to 3, so a desk with more seats would need a longer table.
  constexpr std::uint32_t kPrizes[] = {5000, 2000, 1000, 0};
  return {kGold, kPrizes[place]};
}

// Where nothing tells them apart, the player comes before the others.
std::vector<int> QuickMatch::standing() const {
  // He is put in first and the sort is stable, which is what keeps him ahead in a tie.
  std::vector<int> seats{desk_.own};
  for (int seat = 0; seat < kAllSeats; ++seat)
    if (desk_.isTaken(seat) && seat != desk_.own) seats.push_back(seat);
  std::ranges::stable_sort(seats, [this](int seat, int other) { return isBefore(seat, other); });
  return seats;
}

void QuickMatch::tick() {
  secondsLeft() == 0 ? finish() : tellRanks();
}

void QuickMatch::tellRanks() {
  mtPtclCompRank_broadcast ranks{.usRankArg = static_cast<std::uint16_t>(secondsLeft())};
  const auto add = [&](int seat) {
    auto& item = ranks.kRankItem[ranks.ucNumItems++] = itemOf<mtCompRankItem>(desk_.player(seat), seat);
    item.usBullet = static_cast<std::uint16_t>(desk_.player(seat).bullets);
    item.sRankExt = static_cast<std::int16_t>(desk_.player(seat).icon);
  };
  for (const int seat : standing()) add(seat);
  // His own line comes once more at the end, so three taken seats make four items.
  add(desk_.own);
  desk_.send(ranks);
}

void QuickMatch::tellResult() {
  tellRanks();  // with the last points
  mtPtclCompResult_broadcast result{};
  mtCompResultItem own{};
  for (const int seat : standing()) {
    auto& item = result.kResultItem[result.ucNumItems] = itemOf<mtCompResultItem>(desk_.player(seat), seat);
    item.sResultExt = static_cast<std::int16_t>(desk_.player(seat).icon);
    // The count serves as the place from 0 and is then raised, so ucRank below counts from 1. If
    // he is second, his place is 1, his prize 2000 and his rank 2.
    item.kReward = prizeOf(result.ucNumItems++);
    desk_.earn(seat, item.kReward.usType, item.kReward.uiNum);
    if (seat != desk_.own) continue;
    own = item;
    result.ucRank = result.ucNumItems;
  }
  // Repeats his line after the loop, so the prize in it isn't paid twice.
  result.kResultItem[result.ucNumItems++] = own;
  end([this, result] { desk_.send(result); });
}

}  // namespace peer
