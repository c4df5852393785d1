/*
 * Plays Landlord with the player and two others: waiting, calling, playing, and back to none when
 * a hand is empty. The player's moves come in through hear, those of the others through advance
 * and act; both end in call or play, which tell the table and hand the turn on with letCall or
 * letPlay. wait_ covers what the table shows and the others' thinking, and turnLeft_ the player's
 * own time. If nobody calls, the cards are dealt again.
 */
#include "tests/peer/games/landlord_table.h"

#include <algorithm>
#include <utility>

#include "core/field_text.h"
#include "games/cards/landlord/rules/card_types.h"
#include "tests/peer/games/landlord_player.h"

namespace peer {
namespace {

struct Room {
  std::uint8_t id;
  int stake;
};
constexpr Room kRooms[] = {{1, 50}, {2, 200}, {3, 1000}};
// So the third room asks for 1000 * 10 = 10,000 in gold.
constexpr int kLeastTimes = 10;  // the stake that a player must have

// kGrace is added to a turn by the server alone; the player is told the time without it.
constexpr double kFindsOthers = 1.5, kDealShow = 2.7, kLandlordShow = 2.2, kGrace = 3;
constexpr std::uint8_t kCallTime = 12, kPlayTime = 20;

}  // namespace

LandlordTable::LandlordTable(Place place) : Table(std::move(place)), random_(seed()) {}

void LandlordTable::hear(const Message& request) {
  switch (commandOf(request)) {
    case E_CMD_FL_DDZ_ROOM:
      return sendRooms();
    case E_CMD_FL_DDZ_LOGIN:
      return login(recordOf<mtCmdDDZCILoginRoom>(request));
    case E_CMD_FL_DDZ_RESTORE:
      return restore();
    case E_CMD_FL_DDZ_LEAVE:
      // Before the deal he can still go. Later the game goes on without him, and act plays for him
      // when his time is up.
      if (phase_ == Phase::waiting) phase_ = Phase::none;
      return;
    case E_CMD_FL_DDZ_REM_CARD:
      return buyCounter();
    case E_CMD_FL_DDZ_CARD_GRAB: {
      const int type = recordOf<mtCmdDDZCICardGrab>(request).ucGrabType;
      const bool isAsked = phase_ == Phase::calling && turn_ == own_;
      // Grabbing answers a question about grabbing, calling one about calling; who must call
      // cannot decline.
      const bool isRight = (type == kDdzGrab || type == kDdzNotGrab) == (continueType_ == kDdzGrabsNext) &&
                           !(type == kDdzNotCall && continueType_ == kDdzMustCall);
      reply(mtCmdDDZCRCardGrab{.ucGrabType = static_cast<std::uint8_t>(type),
                               .sResult = isAsked && isRight ? OK : FAIL_SYSTEM});
      if (isAsked && isRight) call(own_, type == kDdzCall || type == kDdzGrab);
      return;
    }
    case E_CMD_FL_DDZ_CARD_OUT: {
      const DdzCards cards(recordOf<mtCmdDDZCICardOut>(request).kCards);
      // The turn is checked first, because mayPlay judges by the hand of whoever's turn it is.
      const bool isRight = phase_ == Phase::playing && turn_ == own_ && mayPlay(cards);
      reply(mtCmdDDZCRCardOut{.sResult = isRight ? OK : FAIL_SYSTEM});
      if (isRight) play(own_, cards);
      return;
    }
    default:
      return hasNoAnswer(request);
  }
}

void LandlordTable::leave() {
  // A game not yet dealt is dropped. One under way is played to its end at full speed, which comes
  // for certain, as somebody has to call at the third deal.
  if (phase_ == Phase::waiting) phase_ = Phase::none;
  while (isInGame()) advance(1);
}

void LandlordTable::advance(double seconds) {
  if (!isInGame()) return;
  // The player's own clock stands still while the table is showing something, and starts when the
  // wait is over.
  if (wait_ > 0) {
    wait_ -= seconds;
    if (wait_ <= 0) act();
  } else if (turn_ == own_) {
    turnLeft_ -= seconds;
    if (turnLeft_ <= 0) act();
  }
}

// Another player's decision, or that of one who is away.
void LandlordTable::act() {
  if (phase_ == Phase::waiting) return deal();
  // Reached when the short wait before his turn ends: his time has only begun.
  if (turn_ == own_ && turnLeft_ > 0) return;  // he decides himself
  if (phase_ == Phase::playing) return play(turn_, chooseFor(turn_));
  const DdzCards& hand = hands_[turn_];
  const bool wants = continueType_ == kDdzGrabsNext ? landlord_player::grabs(hand, random_)
                                                    : landlord_player::calls(hand, random_);
  // Who is away declines, unless he is the one who must call. In play, above, cards are chosen for
  // him as for the others.
  call(turn_, continueType_ == kDdzMustCall || (wants && turn_ != own_));
}

// Before the game.

void LandlordTable::sendRooms() {
  // In a game the list stays empty.
  mtCmdDDZCRRoom rooms{};
  if (!isInGame())
    for (const Room& room : kRooms) rooms.kRoom[rooms.ucNum++] = {room.id, room.stake};
  reply(rooms);
}

void LandlordTable::login(const mtCmdDDZCILoginRoom& request) {
  const auto* const room = std::ranges::find(kRooms, request.ucRoomId, &Room::id);
  const auto answer = [&](Result result) {
    reply(mtCmdDDZCRLoginRoom{.ucRoomId = request.ucRoomId, .sResult = result});
  };
  if (isInGame()) return answer(FAIL_ENTER_ROOM_ALREADY);
  if (room == std::end(kRooms)) return answer(FAIL_INVALID_ROOMID);
  if (gold() < room->stake * kLeastTimes) return answer(FAIL_GOLD_NOT_ENOUGH);
  stake_ = room->stake;
  // Seats are drawn anew for every game. others_ goes by the distance from the player, not by
  // seat: 0 is himself, 1 the one after him.
  own_ = random_.below(kSeats);
  const Other* const first = &otherThan({ownName()}, random_);
  others_ = {nullptr, first, &otherThan({ownName(), first->name}, random_)};
  phase_ = Phase::waiting;
  deals_ = 0;
  hasCounter_ = false;
  after(kFindsOthers);
  answer(OK);
}

void LandlordTable::buyCounter() {
  constexpr std::uint32_t kPrice = 2;  // named by DDZ_REMINDCARD and DDZ_CHARGEDEFAULT
  // One for a game, bought after the deal; a new deal keeps it, the next login clears it. Each
  // refusal gets the same answer, whatever the reason.
  const bool isDealt = phase_ == Phase::calling || phase_ == Phase::playing;
  const bool canPay = isDealt && !hasCounter_ && world().goods[2] >= kPrice;
  if (canPay) {
    world().goods[2] -= kPrice;
    hasCounter_ = true;
  }
  reply(mtCmdDDZCRRemCard{.sResult = canPay ? OK : FAIL_DIAMOND_NOT_ENOUGH});
}

mtDdzUserInfo LandlordTable::user(int seat) const {
  // Adding kSeats keeps the remainder from being negative: with the player on seat 2, seat 0 is at
  // (0 - 2 + 3) % 3 = 1.
  const int place = (seat - own_ + kSeats) % kSeats;
  const Other* const other = others_[static_cast<std::size_t>(place)];
  mtDdzUserInfo info{.iUserId = other ? other->userId : world().userId,
                     .iUserGold = static_cast<std::int32_t>(other ? 12'345 * place : gold())};
  putText(info.pcUserNick, other ? other->name : ownName());
  return info;
}

void LandlordTable::setTurnLengths(std::uint8_t (&lengths)[kSeats]) const {
  std::ranges::fill(lengths, phase_ == Phase::playing ? kPlayTime : kCallTime);
}

// Calling.

void LandlordTable::deal() {
  constexpr int kHand = 17;
  // Two single cards and 13 values in four suits make 54.
  std::vector<mtDdzCardInfo> deck{{4, 14}, {4, 15}};
  for (std::uint8_t value = 1; value <= 13; ++value)
    for (std::uint8_t suit = 0; suit < 4; ++suit) deck.push_back({suit, value});
  random_.mix(deck);
  hands_ = {};
  bottom_ = {};
  // The first 51 go round the seats, 17 to each; the last three are the bottom.
  for (std::size_t i = 0; i < deck.size(); ++i)
    (i < kHand * kSeats ? hands_[i % kSeats] : bottom_).add(deck[i]);
  phase_ = Phase::calling;
  landlord_ = caller_ = kNobody;
  // All of these count for one deal, unlike deals_, which goes on until the next login.
  asked_ = grabs_ = bombs_ = rockets_ = springs_ = 0;
  plays_ = {};
  last_ = {};
  shown_ = {};
  ++deals_;
  mtCmdDDZSICardDeal dealt{.ucLandlordGrabId = static_cast<std::uint8_t>(random_.below(kSeats))};
  hands_[own_].writeTo(dealt.pkHandCards);
  for (int seat = 0; seat < kSeats; ++seat) dealt.kUserInfo[seat] = user(seat);
  setTurnLengths(dealt.pucWaitingTime);
  push(dealt);
  letCall(dealt.ucLandlordGrabId, kDdzCallsNext);
  // Comes on top of the wait that letCall has just set, so that nobody speaks while the cards are
  // still being dealt.
  wait_ += kDealShow;
}

void LandlordTable::letCall(int seat, DdzContinueType continueType) {
  turn_ = seat;
  continueType_ = continueType;
  // 12 seconds as told and 3 more for a slow line.
  turnLeft_ = kCallTime + kGrace;
  after(seat == own_ ? 0.01 : random_.between(0.8f, 2));
}

// Everybody is asked once; who has called first and was outbid may grab once more.
void LandlordTable::call(int seat, bool yes) {
  constexpr int kMostDeals = 3;
  const bool isGrab = continueType_ == kDdzGrabsNext;
  if (yes) {
    // caller_ stays with the first to call, while landlord_ moves to whoever grabbed last; where
    // they differ, the caller was outbid.
    if (!isGrab) caller_ = seat;
    grabs_ += isGrab;
    landlord_ = seat;
  }
  ++asked_;
  const int next = (seat + 1) % kSeats;
  // Holds just once: his second answer raises asked_ to 4.
  const bool mayGrabAgain = asked_ == kSeats && landlord_ != caller_;
  DdzContinueType then = kDdzCalled;
  // Nobody wants it yet. After three refusals the cards are dealt again, but from the third deal
  // on the last one asked has to call.
  if (landlord_ == kNobody)
    then = asked_ == kSeats                               ? kDdzNobodyCalled
           : asked_ == kSeats - 1 && deals_ >= kMostDeals ? kDdzMustCall
                                                          : kDdzCallsNext;
  else if (asked_ < kSeats || mayGrabAgain)
    then = kDdzGrabsNext;
  const DdzGrabType said = isGrab ? (yes ? kDdzGrab : kDdzNotGrab) : (yes ? kDdzCall : kDdzNotCall);
  // The game asks whoever sits behind the one who spoke last: who has declined already says so once more.
  const bool skipsNext = mayGrabAgain && next != caller_;
  tellCall(seat, said, skipsNext ? kDdzCalled : then);
  if (skipsNext) tellCall(next, kDdzNotCall, then);
  if (then == kDdzCalled) return fixLandlord();
  if (then != kDdzNobodyCalled) return letCall(mayGrabAgain ? caller_ : next, then);
  // The next deal comes from act, when this wait is over.
  phase_ = Phase::waiting;
  after(kFindsOthers);
}

void LandlordTable::tellCall(int seat, DdzGrabType said, DdzContinueType then) {
  mtCmdDDZSICardGrab told{.ucGrabType = said,
                          .ucSeatId = static_cast<std::uint8_t>(seat),
                          .ucContinueType = then,
                          .iTimes = multiple()};
  // The bottom cards stay secret until the landlord is fixed.
  if (said == kDdzLandlordFixed) bottom_.writeTo(told.pkBottomCards);
  setTurnLengths(told.pucWaitingTime);
  push(told);
}

void LandlordTable::fixLandlord() {
  // Set before tellCall, which then names the doubled stake of a landlord and the longer time for
  // playing.
  phase_ = Phase::playing;
  // He starts with 20 cards, the others with 17.
  hands_[landlord_].add(bottom_);
  for (DdzCards& hand : hands_) mtCardAI::Sort(hand);
  tellCall(landlord_, kDdzLandlordFixed, kDdzCalled);
  letPlay(landlord_);
  wait_ += kLandlordShow;
}

// Playing.

// The player's own: the landlord wins or loses double.
int LandlordTable::multiple() const {
  const bool isLandlord = phase_ == Phase::playing && own_ == landlord_;
  // Each grab, bomb, rocket and spring doubles: one grab and one bomb make 4, or 8 for the
  // landlord. The limit of 20 keeps the shift within an int.
  return 1 << std::min(grabs_ + bombs_ + rockets_ + springs_ + isLandlord, 20);
}

bool LandlordTable::mayPlay(const DdzCards& cards) const {
  // If the others have passed, the turn comes back to who played last, and he may play what he
  // likes.
  const bool leads = last_.seat == kNobody || last_.seat == turn_;
  // Passing is for those who have something to beat.
  if (cards.empty()) return !leads;
  return mtCardAI::Check(cards, hands_[turn_]) && mtCardAI::Compare(cards, leads ? DdzCards() : last_.cards);
}

void LandlordTable::letPlay(int seat) {
  turn_ = seat;
  turnLeft_ = kPlayTime + kGrace;
  after(seat == own_ ? 0.01 : random_.between(0.9f, 2.2f));
}

DdzCards LandlordTable::chooseFor(int seat) const {
  const bool leads = last_.seat == kNobody || last_.seat == seat;
  landlord_player::Situation situation{.standing = leads ? DdzCards() : last_.cards,
                                       .isOfPartner = !leads && seat != landlord_ && last_.seat != landlord_};
  for (int other = 0; other < kSeats; ++other)
    if (other != seat && (other == landlord_ || seat == landlord_))
      situation.fewestOfOpponents = std::min(situation.fewestOfOpponents, hands_[other].size());
  return landlord_player::play(hands_[seat], situation);
}

void LandlordTable::play(int seat, const DdzCards& cards) {
  const mtEDdzCardType type = mtCardAI::Type(cards);
  bombs_ += type == kDdzBomb;
  rockets_ += type == kDdzRocket;
  // The last two turns for restore, passes included; last_ below keeps the play to beat and so
  // ignores them.
  shown_ = {cards, shown_[0]};
  if (!cards.empty()) {
    mtCardAI::Del(hands_[seat], cards);
    last_ = {seat, cards};
    ++plays_[seat];
  }
  mtCmdDDZSICardOut out{.ucSeatId = static_cast<std::uint8_t>(seat),
                        .ucCardNum = static_cast<std::uint8_t>(cards.size()),
                        .ucCardType = static_cast<std::uint8_t>(type)};
  cards.writeTo(out.kCards);
  setTurnLengths(out.pucWaitingTime);
  push(out);
  // Told before the end is, so that the last cards are seen on the table first.
  hands_[seat].empty() ? end(seat) : letPlay((seat + 1) % kSeats);
}

// Spring: the losers have played nothing, or the landlord only once.
void LandlordTable::end(int winner) {
  const bool landlordWon = winner == landlord_;
  // What the landlord's two opponents have played together.
  const int others = plays_[0] + plays_[1] + plays_[2] - plays_[landlord_];
  // Must be set before multiple is asked below. The landlord leads, so he has played at least once
  // when he loses.
  springs_ = landlordWon ? others == 0 : plays_[landlord_] == 1;
  // True if he is the landlord and the landlord won, or neither.
  const bool hasWon = landlordWon == (own_ == landlord_);
  mtCmdDDZSICardOver over{.ucIsWinnerLandrod = landlordWon,
                          .ucGrabLandrodTimes = static_cast<std::uint8_t>(grabs_),
                          .ucBombNum = static_cast<std::uint8_t>(bombs_),
                          .ucRocketNum = static_cast<std::uint8_t>(rockets_),
                          .ucIsSpring = static_cast<std::uint8_t>(springs_),
                          .iTimes = multiple(),
                          .iScore = stake_};
  // A stake of 200 with one bomb, won as the landlord, brings 200 * 4 = 800.
  const std::int64_t amount = std::int64_t{stake_} * over.iTimes;
  // Nobody loses more than he has.
  const std::int64_t won = hasWon ? amount : -std::min(amount, gold());
  earnGold(won);
  for (int seat = 0; seat < kSeats; ++seat) {
    over.kSeat[seat].ucCardNum = static_cast<std::uint8_t>(hands_[seat].size());
    hands_[seat].writeTo(over.kSeat[seat].kCards);
  }
  over.kSeat[own_].iGoldWined = static_cast<std::int32_t>(won);
  over.kSeat[own_].iGold = static_cast<std::int32_t>(gold());
  // Not earlier: multiple doubles for the landlord only while the phase is playing.
  phase_ = Phase::none;
  push(over);
}

void LandlordTable::restore() {
  // Without a game he gets the failure and an otherwise empty record.
  mtCmdDDZCRRestore record{.sResult = isInGame() ? OK : FAIL_NOT_ON_DESK};
  if (isInGame()) {
    record.ucDeskStatus = phase_ == Phase::waiting   ? kDdzNotDealt
                          : phase_ == Phase::calling ? kDdzCalling
                                                     : kDdzPlaying;
    record.iTimes = multiple();
    record.iScore = stake_;
    record.ucHasCardDevice = hasCounter_;
    record.cWaitSeatId = static_cast<std::int8_t>(turn_);
    record.cLandlordSeatId = static_cast<std::int8_t>(landlord_);
    record.ucContinueType = continueType_;
    // Without the grace, as he was told at the start of the turn, and never less than a second.
    record.ucTimeLeft = static_cast<std::uint8_t>(std::max(turnLeft_ - kGrace, 1.0));
    if (phase_ == Phase::playing) bottom_.writeTo(record.pkBottomCards);
    shown_[0].writeTo(record.pkCardOutLastOne);
    shown_[1].writeTo(record.pkCardOutLastTwo);
    record.ucNumCardOutLastOne = static_cast<std::uint8_t>(shown_[0].size());
    record.ucNumCardOutLastTwo = static_cast<std::uint8_t>(shown_[1].size());
    for (int seat = 0; seat < kSeats; ++seat) {
      mtDdzRestoreSeatInfo& info = record.kSeat[seat];
      info.kUserInfo = user(seat);
      info.ucWaitingTime = phase_ == Phase::playing ? kPlayTime : kCallTime;
      info.ucCardNum = static_cast<std::uint8_t>(hands_[seat].size());
      if (seat == own_) hands_[seat].writeTo(info.kCards);
      // Of the others' hands he learns how many cards of each value are out, not who holds them;
      // value 1 is counted at index 0.
      if (seat != own_)
        for (const mtDdzCardInfo card : hands_[seat]) ++record.aucRestoreExt[card.cardValue - 1];
    }
    // While the bottom is still hidden, its cards belong to those he has not seen.
    if (phase_ == Phase::calling)
      for (const mtDdzCardInfo card : bottom_) ++record.aucRestoreExt[card.cardValue - 1];
  }
  reply(record);
}

}  // namespace peer
