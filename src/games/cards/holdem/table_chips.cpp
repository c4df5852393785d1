/*
 * Puts the chips on the layer of the cards and remembers them in a pile for each seat, so that the
 * result can move them later. Stakes arrive one by one through setUserWager and setUserAddWager,
 * or all together through recoverUserWager. dealResultMoneyAction then plans the whole payment at
 * once: it starts no timer of its own for each stage but gives each chip a delay. The amounts come
 * from the seats of the round, which must still hold the wagers of the round that is ending.
 */
#include "games/cards/holdem/table_chips.h"

#include <algorithm>
#include <string>
#include <utility>

#include "core/music_mgr.h"
#include "games/cards/holdem/table_places.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;
using table_places::at;

namespace {

constexpr int kSeats = HoldemRound::kSeats, kBanker = HoldemRound::kBanker;
constexpr double kFades = 0.1, kFlies = 0.2;

engine::Action fly(Vec2 to) {
  return act::together({act::fadeIn(kFades), act::moveTo(kFlies, to)});
}

// With three chips in the pile the next one lies 6 higher.
Vec2 raised(Vec2 place, std::size_t chips) {
  constexpr float kThick = 2;
  return {place.x, place.y + kThick * static_cast<float>(chips)};
}

void leave(const std::shared_ptr<engine::Sprite>& chip, Vec2 to, double seconds) {
  // A seat that hasn't wagered has no chip here. The sprite takes itself off the table when it
  // arrives.
  if (chip) chip->run(act::sequence({act::wait(seconds), fly(to), act::removeSelf()}));
}

}  // namespace

// 5000 gives wager_2.png. An amount that no chip has gets the picture of the smallest.
std::string TableChips::getWagerPicName(std::uint32_t amount) {
  return "wager_" + std::to_string(chipIndexOf(amount)) + ".png";
}

// In this function at is the parameter and hides table_places::at. The chip starts with opacity 0,
// so the caller has to run an action that fades it in.
TableChips::Chip TableChips::addChip(int seat, std::uint32_t amount, Vec2 at) {
  constexpr float kScale = 0.3f;
  constexpr int kAboveCards = 100;
  const auto chip = effects::addPicture(*cards_.layer(), at, getWagerPicName(amount));
  chip->setZ(kAboveCards);
  chip->setOpacity(0);
  chip->setScale(kScale);
  chip->setRotation(table_places::turnOf(seat));
  return chip;
}

// Stakes.

void TableChips::setUserWager(int seat, std::uint32_t amount) {
  constexpr double kFrame = 0.03;
  if (pile(seat).wager) return;  // told twice
  const Vec2 from = at(table_places::kFigures, seat);
  pile(seat).wager = addChip(seat, amount, from);
  pile(seat).handsel = addChip(seat, amount, from);
  pile(seat).wager->run(fly(at(table_places::kWagers, seat)));
  pile(seat).handsel->run(fly(at(table_places::kHandsels, seat)));
  people_.play(seat, 23, 29, kFrame);
  MusicMgr::getInstance().playSoundEffet("chip.ogg", false, kSoundDeZhou, true);
}

void TableChips::addWager(int seat, int multiple, bool flies) {
  for (int i = 0; i < multiple; ++i) {
    const Vec2 to = raised(at(table_places::kAddWagers, seat), static_cast<std::size_t>(i));
    // The raise is shown in chips of the seat's own wager, which must be known by now. Without a
    // flight the chip starts where it belongs, and fly only fades it in.
    const Chip chip = addChip(seat, player(seat).wager, flies ? at(table_places::kFigures, seat) : to);
    chip->run(fly(to));
    pile(seat).added.push_back(chip);
  }
}

void TableChips::setUserAddWager(int seat, int multiple) {
  constexpr double kPasses = 0.06, kOther = 0.05;
  constexpr int kMost = 4;
  if (!pile(seat).added.empty()) return;  // told twice
  if (1 <= multiple && multiple <= kMost) {
    addWager(seat, multiple, true);
    return people_.play(seat, 23, 29, kOther);
  }
  // Zero means that the player doesn't raise. In the last phase for raising he folds and his cards
  // are thrown away; before that he only passes. Other numbers outside 1 to 4 do nothing.
  if (multiple != 0) return;
  if (round_.state != GAME_STATE_ADDWAGER_3) return people_.play(seat, 0, 5, kPasses);
  cards_.throwAway(seat);
  people_.play(seat, 5, 11, kOther);
}

// Meant for a seat with an empty pile: the two single chips would be replaced, the raised ones
// added to those already there. A multiple of 0 adds none.
void TableChips::recoverUserWager(int seat) {
  const std::uint32_t amount = player(seat).wager;
  pile(seat).wager = addChip(seat, amount, at(table_places::kWagers, seat));
  pile(seat).handsel = addChip(seat, amount, at(table_places::kHandsels, seat));
  for (const Chip& chip : {pile(seat).wager, pile(seat).handsel}) chip->run(act::fadeIn(kFades));
  addWager(seat, static_cast<int>(player(seat).multiple), false);
}

// The result.

void TableChips::dealResultMoneyAction(const mtDzSIResult& result, int hands, std::function<void()> ended) {
  // Seconds after start, when all hands have been shown. Three hands without a banner give a start
  // of 5.4: lost chips go at 6.4, winnings come at 6.9 and are collected at 7.4, cards are thrown
  // at 7.9, and ended is called at 8.7. A banner moves all of this by 1.8.
  constexpr double kRoll = 1.0, kPay = 1.5, kCollect = 2.0, kThrow = 2.5, kGather = 3.0, kEnd = 3.3;
  constexpr int kLeastBonus = 3;
  const double start = showBankersLuck(result, TableCards::kEachHand * hands);
  for (int seat = 0; seat < kSeats; ++seat) {
    const int server = round_.cvtSeatIdCli2Ser(seat);
    const CardGroupInfo& group = result.kCardGroupInfo[server];
    if (group.sGroupType < kLeastBonus || player(seat).multiple == 0)
      leave(pile(seat).handsel, at(table_places::kChipsLeave, seat), start + kRoll);
    if (static_cast<std::int32_t>(result.kiUserRateBet[server]) < 0) playBankerRollMoney(seat, start + kRoll);
    // A win of exactly 0 counts here too: no chips come from the banker, but the player takes his
    // own back. A first card of type 0 marks a seat without a hand.
    if (group.kCardInfo[0].ucType != 0 && result.kiUserWinGold[server] >= 0) {
      playResultWinWager(seat, result.kiUserWinGold[server], start + kPay);
      playerGetMoney(seat, start + kCollect);
    }
    // A player who folded has no multiple, and his cards were thrown away when he did.
    if (player(seat).multiple > 0 && player(seat).wager > 0) {
      cards_.throwAway(seat, start + kThrow);
      people_.play(seat, 5, 11, 0.03, start + kThrow);
    }
  }
  people_.play(kBanker, 17, 25, 0.05, start + kGather);
  // Goes through the steps of the cards, so a new deck laid before then cancels it.
  cards_.after(start + kEnd, std::move(ended));
}

// A banner when all have won or all have lost; the rest comes after it.
double TableChips::showBankersLuck(const mtDzSIResult& result, double seconds) {
  constexpr double kPause = 1.0;
  constexpr float kHeight = 320;
  int players = 0, winners = 0, losers = 0;
  for (int server = 0; server < kSeats; ++server) {
    if (result.kCardGroupInfo[server].kCardInfo[0].ucType == 0) continue;
    ++players;
    winners += result.kiUserWinGold[server] > 0;
    losers += result.kiUserWinGold[server] < 0;
  }
  // One player who comes out even is enough to prevent the banner. Without the test for 0, an
  // empty table would count as one where all have won.
  if (players == 0 || (winners != players && losers != players)) return seconds;
  const bool paysAll = winners == players;
  cards_.showBanner(
      paysAll ? "dz_BankerAllLose.png" : "dz_BankerAllWin.png", kHeight, seconds + kPause, [this, paysAll] {
        people_.playMp3Sound(paysAll ? TablePeople::Voice::bankerPays : TablePeople::Voice::bankerWins);
      });
  return seconds + TableCards::kEachHand;
}

void TableChips::playBankerRollMoney(int seat, double seconds) {
  const Vec2 bank = at(table_places::kChipsLeave, kBanker);
  for (const Chip& chip : pile(seat).added) leave(chip, bank, seconds);
  leave(pile(seat).wager, bank, seconds);
}

void TableChips::playResultWinWager(int seat, std::int64_t won, double seconds) {
  constexpr double kAppears = 0.5, kMoves = 0.3;
  constexpr std::int64_t kMost = 15;
  const std::uint32_t wager = player(seat).wager;
  // Also guards the division below.
  if (wager == 0) return;
  // One chip for each whole wager won, 15 at most: 7000 won on 2000 gives three. Less than a wager
  // gives none.
  for (std::int64_t i = std::min(won / wager, kMost); i > 0; --i) {
    const Chip chip = addChip(seat, wager, at(table_places::kFigures, kBanker));
    // The pile grows with each chip, so its size is the height of the next.
    const Vec2 to = raised(at(table_places::kWonChips, seat), pile(seat).won.size());
    chip->run(
        act::sequence({act::wait(seconds), act::together({act::fadeIn(kAppears), act::moveTo(kMoves, to)})}));
    pile(seat).won.push_back(chip);
  }
}

// Reads the won chips now, though they move later, so playResultWinWager must have filled the pile
// before. They need 0.5 seconds to appear, which is just the time between kPay and kCollect.
void TableChips::playerGetMoney(int seat, double seconds) {
  const Vec2 purse = at(table_places::kChipsLeave, seat);
  for (const auto* const chips : {&pile(seat).added, &pile(seat).won})
    for (const Chip& chip : *chips) leave(chip, purse, seconds);
  leave(pile(seat).handsel, purse, seconds);
  leave(pile(seat).wager, purse, seconds);
  people_.play(seat, 11, 17, 0.06, seconds);
}
