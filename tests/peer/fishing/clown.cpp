/*
 * Brings the boss to a desk, gives a seat an item for a lucky hit and pays the seat as soon as its
 * fourth is in. `announce` leads by timer to `start`, and that by timer to `finish`; `desk_.clown`
 * marks his presence and is what the steps go by. Each seat has its own set, so players don't mix
 * their items.
 */
#include "tests/peer/fishing/clown.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "fishing/world/fish/fish_ids.h"

namespace peer {
namespace {

constexpr std::uint16_t kHisTrack = 330;

}  // namespace

void Clown::announce(int seconds) {
  if (isThere()) return;
  desk_.push(E_CMD_FL_DESK_CLOWN_COMING,
             mtDeskSIBossComing{.usBossId = kClownKing, .iLeftTime = seconds, .ucComing = 1});
  desk_.time.after(seconds, [this] { start(60); });
}

void Clown::start(int seconds) {
  // Two announcements can run at once, since he is not there until the first is over; the later
  // start is dropped here.
  if (isThere()) return;
  desk_.clown = kUid;
  start_ = desk_.time.now();
  end_ = start_ + seconds;
  sets_ = {};
  desk_.push(E_CMD_FL_DESK_CLOWN_ADD, current());
  desk_.time.after(seconds, [this] { finish(); });
}

mtDeskSIClownBossCur Clown::current() const {
  mtDeskSIClownBossCur push{};
  push.kClownBoss = {.uiId = kUid,
                     .usFishId = kClownKing,
                     .ucTrackNum = 1,
                     .kTrack = {{.usTrackId = kHisTrack}},
                     .usFrameCreat = static_cast<std::uint16_t>((desk_.time.now() - start_) * 20),
                     .iLeftTime = static_cast<std::int32_t>(end_ - desk_.time.now())};
  std::uint8_t* place = push.aucSeatRewards;
  // Four bytes for each seat, in order: seat 2 begins at byte 8.
  for (const Set& set : sets_) place = std::ranges::copy(set.items, place).out;
  return push;
}

void Clown::tellAgain() const {
  if (isThere()) desk_.push(E_CMD_FL_DESK_CLOWN_CUR, current());
}

bool Clown::takesHit(int seat, std::uint32_t uid, std::int64_t stake) {
  if (uid != kUid) return false;
  if (isThere() && desk_.happens(0.15)) win(seat, stake);
  // A hit that wins nothing, or comes after he has left, was still meant for him.
  return true;
}

void Clown::win(int seat, std::int64_t stake) {
  Set& set = sets_[static_cast<std::size_t>(seat)];
  // 0 marks an empty place. There is one, because `settle` clears the set when the fourth item is
  // in.
  const auto free = std::ranges::find(set.items, 0);
  *free = static_cast<std::uint8_t>(1 + desk_.chance.below(4));
  set.stakes += stake;
  mtDeskSIClownBossRewards push{
      .ucSeatId = static_cast<std::uint8_t>(seat), .ucRewardNum = *free, .uiFishID = kUid};
  std::ranges::copy(set.items, push.aucRewards);
  desk_.push(push);
  if (std::next(free) == set.items.end()) settle(seat);
}

// Each of the four shots pays its share. Equal items are rarer and pay more.
void Clown::settle(int seat) {
  constexpr int kPlain = 12, kForEqual = 10;
  // The set is emptied as it is read, so the next item starts a new one.
  const auto [items, stakes] = std::exchange(sets_[static_cast<std::size_t>(seat)], {});
  int most = 0;
  for (const std::uint8_t item : items) most = std::max<int>(most, std::ranges::count(items, item));
  const int critical = desk_.happens(0.2) ? 2 : 1;
  // Four shots of 100 with the items 2, 2, 3, 2 have `most` 3 and pay 400 × 32 / 4 = 3200, or 6400
  // when critical; four equal items pay 4200.
  const std::int64_t gold = stakes * (kPlain + kForEqual * (most - 1)) * critical / std::ssize(items);
  mtDeskSIClownBossTreasures push{.ucSeatId = static_cast<std::uint8_t>(seat),
                                  .ucCritical = static_cast<std::uint8_t>(critical),
                                  .ucGoodsNum = 1,
                                  .kGoods = {{kGold, static_cast<std::uint32_t>(gold)}}};
  constexpr std::uint16_t kRageItem = 16;
  if (most == 4) push.kGoods[push.ucGoodsNum++] = {kRageItem, 1};
  std::ranges::copy(items, push.aucExtra);
  for (int i = 0; i < push.ucGoodsNum; ++i) desk_.earn(seat, push.kGoods[i].usType, push.kGoods[i].uiNum);
  if (seat == desk_.own) desk_.world.clownGold += gold;
  desk_.push(push);
}

void Clown::finish() {
  desk_.clown = 0;
  desk_.push(mtDeskSIClownBossEnd{.uiId = kUid});
}

}  // namespace peer
