/*
 * Runs four side games on one desk, each with its own state and all paying through `desk_.earn`.
 * Catches feed the award pool until a draw empties it. The cards and the wheel hold their winnings
 * back while they are open, and `settle` closes and pays in one step. What other players win there
 * is drawn by a timer and only announced. Those timers hold `this`, so a game has to live as long
 * as they may still run.
 */
#include "tests/peer/fishing/bonus_games.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

namespace peer {
namespace {

constexpr std::uint8_t kFishForDraw = 10;
constexpr double kPlays = 8;  // seconds that another player needs for a game

// What he wins there.
int winOf(DeskCore& desk, int seat) {
  if (!desk.isTaken(seat)) return 0;  // he has gone
  // 40 to 199 times the multiple of his gun: 400 to 1990 at a multiple of 10.
  const int gold = desk.tables.multiple(desk.player(seat).gunLevel) * (40 + desk.chance.below(160));
  desk.earn(seat, kGold, gold);
  return gold;
}

// Thresholds, and what the cards of a level hold.
constexpr mtLotteryItem kLevels[] = {
    {500, {{kGold, 200}, {kGold, 300}, {kGold, 500}, {kTicket, 1}, {4, 1}, {3, 1}}},
    {3000, {{kGold, 1000}, {kGold, 1500}, {kDiamond, 5}, {kTicket, 2}, {4, 2}, {3, 2}}},
    {10'000, {{kGold, 4000}, {kGold, 5000}, {kDiamond, 10}, {kTicket, 5}, {16, 1}, {3, 3}}},
    {30'000, {{kGold, 12'000}, {kGold, 15'000}, {kDiamond, 20}, {kTicket, 10}, {16, 2}, {20, 1}}},
    {80'000, {{kGold, 30'000}, {kGold, 40'000}, {kDiamond, 40}, {kTicket, 20}, {16, 3}, {5, 1}}},
    {200'000, {{kGold, 80'000}, {kGold, 100'000}, {kDiamond, 80}, {kTicket, 50}, {18, 2}, {5, 2}}},
};

}  // namespace

// The award pool.

void AwardPool::count(int seat, const std::vector<Catch>& caught) {
  constexpr int kAwardFish = 20;  // worth at least that
  for (const Catch& each : caught) {
    const bool isAwardFish = desk_.tables.species(each.fish.fishId).value >= kAwardFish;
    if (desk_.takesGold()) desk_.jackpot += each.gold / 100;
    if (desk_.takesGold() && isAwardFish) tellJackpot();
    // Every seat feeds the jackpot where the desk takes gold; from here on only the player's own
    // catches count. One of 3000 gold adds 30 to the jackpot and 300 to his bonus.
    if (seat != desk_.own) continue;
    bonus_ += static_cast<std::uint32_t>(each.gold / 10);
    if (!isAwardFish) continue;
    // Stops at 255 because the count goes out in one byte, where 256 would read as 0.
    caught_ = std::min(caught_ + 1, 255);
    desk_.push(mtDeskSIBonusInfo{.uiBonusCur = bonus_});
  }
}

mtDeskCRLotteryCfg AwardPool::levels(std::int16_t result) const {
  mtDeskCRLotteryCfg reply{.sResult = result,
                           .ucNumNeedKilled = kFishForDraw,
                           .ucNumKilled = static_cast<std::uint8_t>(caught_),
                           .uiBonusCur = bonus_};
  std::ranges::copy(kLevels, reply.kItem);
  return reply;
}

void AwardPool::tellLevels() {
  desk_.reply(levels(OK));
}

// Raises the bonus to the first threshold strictly above it, so 500 becomes 3000; from 200'000 on
// no level is above and it stays.
void AwardPool::fill() {
  const auto above = std::ranges::find_if(kLevels, [&](const auto& level) { return level.uiBonus > bonus_; });
  if (above != std::end(kLevels)) bonus_ = above->uiBonus;
  caught_ = kFishForDraw;
  tellLevels();
}

// Needs `beginDraw` first: without it the answer is FAIL_LOTTERY_NO_TIMES, however many fish were
// caught.
void AwardPool::draw() {
  if (caught_ < kFishForDraw || !isDrawing_)
    return desk_.reply(
        mtDeskCRLottery{.sResult = isDrawing_ ? FAIL_KILLED_NOT_ENOUGH : FAIL_LOTTERY_NO_TIMES});
  const auto above = std::ranges::find_if(kLevels, [&](const auto& level) { return level.uiBonus > bonus_; });
  // The highest level that the bonus has reached: 3500 finds 10'000 above it and takes 3000. Under
  // 500 none is reached and the first one serves; past the last threshold `above` is the end, and
  // `prev` gives the last level.
  const mtLotteryItem& level = above == std::begin(kLevels) ? *above : *std::prev(above);
  mtDeskCRLottery reply{.ucIdxReward = static_cast<std::uint8_t>(desk_.chance.below(6)), .sResult = OK};
  std::ranges::copy(level.kGoods, reply.kGoods);
  const mtGoodsVal prize = reply.kGoods[reply.ucIdxReward];
  desk_.earn(desk_.own, prize.usType, prize.uiNum);
  // The next draw starts from nothing: ten new fish and another `beginDraw`.
  caught_ = 0;
  bonus_ = 0;
  isDrawing_ = false;
  desk_.reply(reply);
  desk_.push(mtDeskSILottery{.ucSeatId = static_cast<std::uint8_t>(desk_.own), .kGoods = prize});
}

void AwardPool::tellJackpot() const {
  desk_.push(mtDeskSIBeautyMoney{.iGold = static_cast<std::int32_t>(desk_.jackpot)});
}

// The board of nine cards. A bomb ends the game; its gold stays.

void OpenCards::offer(std::int64_t stake) {
  // A board in play keeps its stake and cards; a second offer is dropped.
  if (isOpen_) return;
  isOpen_ = true;
  stake_ = stake;
  places_.clear();
  values_.clear();
  total_ = 0;
  tellAgain();
}

void OpenCards::offerTo(int seat) {
  // The win is drawn when the time is up, so a seat that has emptied meanwhile still gets its end,
  // with 0 gold.
  desk_.time.after(kPlays, [this, seat] {
    desk_.push(mtDeskSIOpenCard{
        .ucSeatId = static_cast<std::uint8_t>(seat), .ucIsEnd = 1, .iGold = winOf(desk_, seat)});
  });
}

void OpenCards::tellAgain() const {
  if (!isOpen_) return;
  mtDeskSIOpenCardInfo push{.ucParam = 1};
  for (std::size_t i = 0; i < places_.size(); ++i) {
    // Both arrays use the same slot: the count goes up only in the second assignment.
    push.aucCardType[push.ucCardNum] = places_[i];
    push.auiCardValue[push.ucCardNum++] = static_cast<std::uint32_t>(values_[i]);
  }
  desk_.push(push);
}

void OpenCards::open(int place) {
  constexpr int kCards = 9;
  const auto card = static_cast<std::uint8_t>(place);
  if (!isOpen_ || place >= kCards || std::ranges::count(places_, card))
    return desk_.reply(mtDeskCROpenCard{.ucCardIdx = card, .sResult = FAIL_SELECT_POKER_NOT_FOUND});
  // The first card is never a bomb. With a stake of 100 a good card holds 500 to 6400.
  const bool isBomb = !places_.empty() && desk_.happens(0.25);
  const auto value = static_cast<std::int32_t>(isBomb ? 0 : stake_ * (5 + desk_.chance.below(60)));
  places_.push_back(card);
  values_.push_back(value);
  total_ += value;
  const bool isEnd = isBomb || places_.size() == kCards;
  // Paid before the messages go out. `settle` leaves `total_` as it is, so both can still show it.
  if (isEnd) settle();
  desk_.reply(mtDeskCROpenCard{
      .ucCardIdx = card, .sResult = OK, .ucIsEnd = isEnd, .iCardValue = value, .iTotalGold = total_});
  if (isEnd)
    desk_.push(
        mtDeskSIOpenCard{.ucSeatId = static_cast<std::uint8_t>(desk_.own), .ucIsEnd = 1, .iGold = total_});
}

void OpenCards::settle() {
  // The exchange lets a repeated call find the game closed, so the gold is paid once.
  if (std::exchange(isOpen_, false)) desk_.earn(desk_.own, kGold, total_);
}

// The wheel.

namespace {

constexpr int kSpins = 5, kPatience = 30;  // seconds
// As the wheel shows them.
enum Segment : std::uint8_t { kDouble = 0, kGrow = 1, kNothing = 2, kGrowMore = 3, kHalve = 4 };

}  // namespace

void Wheel::offer(std::int64_t stake) {
  if (isOpen_) return;
  isOpen_ = true;
  used_ = 0;
  // A stake of 100 puts 5000 on the wheel.
  amount_ = static_cast<std::int32_t>(50 * stake);
  waitForPlayer();
  desk_.push(
      mtDeskSITurntableInfo{.ucSpinTotal = kSpins, .ucPopIn = 1, .iBetNum = amount_, .iLeftTime = kPatience});
}

void Wheel::offerTo(int seat) {
  desk_.time.after(kPlays, [this, seat] {
    // Drawn and earned first, so that `iParam` reads his gold after the win.
    const std::int32_t gold = winOf(desk_, seat);
    desk_.push(E_CMD_FL_DESK_TURNTABLE_AWARD, mtDeskSITurntable{.ucSeatId = static_cast<std::uint8_t>(seat),
                                                                .iAwardGold = gold,
                                                                .iParam = desk_.gold(seat)});
  });
}

void Wheel::tellAgain() const {
  if (isOpen_)
    desk_.push(mtDeskSITurntableInfo{.ucSpinTotal = kSpins,
                                     .ucSpinUsed = static_cast<std::uint8_t>(used_),
                                     .iBetNum = amount_,
                                     .iLeftTime = left()});
}

int Wheel::left() const {
  // Rounds up, so 0.2 seconds still show as 1, and a time already past shows as 0.
  return std::max(0, static_cast<int>(std::ceil(end_ - desk_.time.now())));
}

// Who does nothing gets what he has won so far.
void Wheel::waitForPlayer() {
  end_ = desk_.time.now() + kPatience;
  // Earlier timers are not cancelled; each carries its number, and only the newest still matches
  // `waits_`. After a spin at second 10, the timer from second 0 fires at 30 and does nothing,
  // while the new one ends the game at 40.
  desk_.time.after(kPatience, [this, wait = ++waits_] {
    if (isOpen_ && wait == waits_) finish();
  });
}

void Wheel::spin() {
  if (!isOpen_) return desk_.reply(mtDeskCRTurntable{.sResult = FAIL_LOTTERY_NO_TIMES});
  // Repeated segments set the odds: of eight, three grow by a quarter, two change nothing and the
  // others come once each.
  constexpr Segment kWon[] = {kGrow, kNothing, kGrowMore, kDouble, kGrow, kNothing, kGrow, kHalve};
  const Segment won = kWon[desk_.chance.below(std::size(kWon))];
  // 5000 becomes 2500, 6250, 7500 or 10'000, in the order of the cases; whole-number division
  // drops fractions.
  amount_ = won == kHalve      ? amount_ / 2
            : won == kGrow     ? amount_ + amount_ / 4
            : won == kGrowMore ? amount_ + amount_ / 2
            : won == kDouble   ? amount_ * 2
                               : amount_;
  const bool isLast = ++used_ == kSpins;
  if (isLast) settle();
  // After the last spin the wheel is closed, so this timer finds nothing to finish.
  waitForPlayer();
  desk_.reply(mtDeskCRTurntable{
      .ucWonKind = won, .sResult = OK, .iBetNum = amount_, .iLeftTime = kPatience, .ucIsEnd = isLast});
}

void Wheel::claim() {
  if (!isOpen_) return desk_.reply(mtDeskCRTurntableAward{.sResult = FAIL_LOTTERY_NO_TIMES});
  // `settle` keeps `amount_` for the reply. The running timer then finds the wheel closed and
  // sends no second award.
  settle();
  desk_.reply(mtDeskCRTurntableAward{.sResult = OK, .iAwardGold = amount_});
}

void Wheel::settle() {
  if (std::exchange(isOpen_, false)) desk_.earn(desk_.own, kGold, amount_);
}

void Wheel::finish() {
  settle();
  desk_.push(E_CMD_FL_DESK_TURNTABLE_AWARD,
             mtDeskSITurntable{.ucSeatId = static_cast<std::uint8_t>(desk_.own),
                               .iAwardGold = amount_,
                               .iParam = desk_.gold(desk_.own)});
}

// Gives the full thirty seconds again; the spins used and the amount stay.
void Wheel::restartCountdown() {
  if (isOpen_) waitForPlayer();
  desk_.reply(
      mtDeskCRTurntableResetTime{.sResult = isOpen_ ? OK : FAIL_LOTTERY_NO_TIMES, .iLeftTime = left()});
}

// Relief gold: the first question starts the wait.

void Relief::ask(const mtDeskCIGiveGold& request) {
  constexpr double kWait = 10, kAlmost = 0.2;  // clocks differ
  constexpr std::uint32_t kGiven = 2000;
  constexpr int kCollect = 1;
  const double now = desk_.time.now();
  mtDeskCRGiveGold reply{.ucGiveType = request.ucGiveType, .sResult = OK};
  // Both refusals come before the wait is touched, so asking with gold in hand does not start it.
  if (desk_.gold(desk_.own) > 0) {
    reply.sResult = FAIL_GOLD_TOO_MUCH;
  } else if (desk_.world.reliefClaimsLeft == 0) {
    reply.sResult = FAIL_GIVE_GOLD_NO_TIMES;
  } else {
    if (ready_ < 0) ready_ = now + kWait;
    // Asked first at second 100, the grant is ready at 110: at 105 the reply says 5, and at 109.85
    // the tolerance already makes it 0.
    reply.usLeftTime = static_cast<std::uint16_t>(std::max(0.0, std::ceil(ready_ - now - kAlmost)));
    if (request.ucGiveType == kCollect && reply.usLeftTime > 0) reply.sResult = FAIL_GIVE_GOLD_CD;
  }
  if (reply.sResult == OK && request.ucGiveType == kCollect) {
    // The next grant needs a new question and a new wait.
    ready_ = -1;
    --desk_.world.reliefClaimsLeft;
    desk_.earn(desk_.own, kGold, kGiven);
    reply.uiGiveGold = kGiven;
  }
  reply.ucLeftTimes = desk_.world.reliefClaimsLeft;
  desk_.reply(reply);
}

}  // namespace peer
