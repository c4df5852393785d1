/*
 * Runs a timed race for three kinds of fish at one desk. An announcement leads to a start after
 * ten seconds; from then on the catches passed in are counted by seat, and the first seat with
 * nothing left to catch wins the rewards. If time runs out first, the race ends without a winner.
 * The task itself is pushed for the desk's own seat, while the ranking covers all seats and goes
 * out when it has changed.
 */
#include "tests/peer/fishing/desk_tasks.h"

#include <algorithm>
#include <cmath>

namespace peer {
namespace {

constexpr mtGoodsVal kRewards[] = {{kGold, 2000}, {kDiamond, 10}, {4, 2}};
constexpr mtGoodsVal kContestRewards[] = {{kScore, 300}, {4, 2}};

}  // namespace

// The task message and the payment both read this list, so what is shown is what the winner gets.
std::span<const mtGoodsVal> DeskTasks::rewards() const {
  if (desk_.countsPoints()) return kContestRewards;
  return kRewards;
}

void DeskTasks::announce(int seconds) {
  constexpr double kAnnouncement = 10;  // a slow game shows it for longer than its 6.5 s
  desk_.push(E_CMD_FL_DESK_TASK_COMING, mtDeskSITaskRank{});  // it has no record of its own
  desk_.time.after(kAnnouncement, [this, seconds] { start(seconds); });
}

void DeskTasks::start(int seconds) {
  constexpr int kCommon = 8;  // kinds 1 to 8 are everywhere
  // The draw is 0 to 5, so first is 1 to 6 and first + 2 never passes 8.
  const int first = 1 + desk_.chance.below(kCommon - 2);
  kinds_ = {first, first + 1, first + 2};
  wanted_ = {4, 3, 2};
  done_ = {};
  ranks_ = {};
  end_ = desk_.time.now() + seconds;
  // The timer below cannot be taken back. It keeps the number of its race, and after an early
  // finish or a new start the numbers differ and it does nothing.
  run_ = ++runs_;
  desk_.push(info());
  desk_.time.after(seconds, [this, run = run_] {
    if (run_ == run) finish(kNobody);
  });
}

mtDeskSITaskInfo DeskTasks::info() const {
  const Numbers& done = done_[static_cast<std::size_t>(desk_.own)];
  mtDeskSITaskInfo info{};
  // Rounded up, so 12.2 seconds left are sent as 13. The lower bound keeps a late call from
  // turning a negative number into a large unsigned one.
  info.LastTime = static_cast<std::uint16_t>(std::max(0.0, std::ceil(end_ - desk_.time.now())));
  for (std::size_t i = 0; i < kinds_.size(); ++i)
    info.kTask[i] = {.FishId = static_cast<std::uint16_t>(kinds_[i]),
                     .Total = static_cast<std::uint8_t>(wanted_[i]),
                     .Cur = static_cast<std::uint8_t>(done[i])};
  for (const mtGoodsVal& reward : rewards()) info.kRewards[info.RewardsNum++] = reward;
  return info;
}

void DeskTasks::tellAgain() const {
  if (isRunning()) desk_.push(info());
}

int DeskTasks::left(int seat) const {
  int left = 0;
  for (std::size_t i = 0; i < kinds_.size(); ++i)
    left += wanted_[i] - done_[static_cast<std::size_t>(seat)][i];
  return left;
}

void DeskTasks::count(int seat, const std::vector<Catch>& caught) {
  if (!isRunning()) return;
  Numbers& done = done_[static_cast<std::size_t>(seat)];
  const Numbers before = done;
  for (const Catch& each : caught)
    for (std::size_t i = 0; i < kinds_.size(); ++i)
      if (each.fish.fishId == kinds_[i]) done[i] = std::min(done[i] + 1, wanted_[i]);
  // Numbers stop at what is wanted, so a fourth fish of a kind that needs three changes nothing
  // and sends nothing.
  if (done == before) return;
  if (seat == desk_.own) desk_.push(info());
  tellRanks();
  if (left(seat) == 0) finish(static_cast<std::uint8_t>(seat));
}

// A rank is one more than the number of taken seats with less left to catch, so equals share it:
// 3, 3 and 5 left give 1, 1 and 3. Zero stands for an empty seat or one that has not caught
// anything wanted.
void DeskTasks::tellRanks() {
  const int all = wanted_[0] + wanted_[1] + wanted_[2];
  std::array<std::uint8_t, kAllSeats> ranks{};
  for (int seat = 0; seat < kAllSeats; ++seat) {
    if (!desk_.isTaken(seat) || left(seat) == all) continue;
    std::uint8_t rank = 1;
    for (int other = 0; other < kAllSeats; ++other) rank += desk_.isTaken(other) && left(other) < left(seat);
    ranks[static_cast<std::size_t>(seat)] = rank;
  }
  if (ranks == ranks_) return;
  ranks_ = ranks;
  mtDeskSITaskRank push{};
  std::ranges::copy(ranks, push.Rank);
  desk_.push(push);
}

void DeskTasks::finish(std::uint8_t winner) {
  // From here isRunning() is false, so later catches are not counted.
  run_ = 0;
  if (winner < kNobody)
    for (const mtGoodsVal& reward : rewards()) desk_.earn(winner, reward.usType, reward.uiNum);
  desk_.push(mtDeskSITaskResult{.SeatId = winner});
}

}  // namespace peer
