// The server of Landlord: finds two others for the player, deals, lets them call and play by the rules, and
// books what each game brings him.
#pragma once

#include <array>
#include <optional>

#include "core/random.h"
#include "games/cards/landlord/rules/card_list.h"
#include "tests/peer/games/table.h"

namespace peer {

class LandlordTable : public Table {
 public:
  explicit LandlordTable(Place place);

  void hear(const Message& request) override;
  void advance(double seconds) override;
  void leave() override;

  // For tests.
  bool isOwnTurn() const { return isInGame() && turn_ == own_; }
  const DdzCards& ownHand() const { return hands_[own_]; }

 private:
  enum class Phase { none, waiting, calling, playing };
  static constexpr int kSeats = 3, kNobody = -1;

  bool isInGame() const { return phase_ != Phase::none; }
  void after(double seconds) { wait_ = seconds; }
  void act();  // the pause is over

  void sendRooms();
  void login(const mtCmdDDZCILoginRoom& request);
  void restore();
  void buyCounter();

  void deal();
  void call(int seat, bool yes);
  void tellCall(int seat, DdzGrabType said, DdzContinueType then);
  void fixLandlord();
  void letCall(int seat, DdzContinueType continueType);
  void play(int seat, const DdzCards& cards);
  bool mayPlay(const DdzCards& cards) const;
  void letPlay(int seat);
  DdzCards chooseFor(int seat) const;
  void end(int winner);
  int multiple() const;
  mtDdzUserInfo user(int seat) const;
  void setTurnLengths(std::uint8_t (&lengths)[kSeats]) const;

  struct Play {
    int seat = kNobody;
    DdzCards cards;
  };

  Random random_;
  Phase phase_ = Phase::none;
  double wait_ = 0;      // until the next step
  double turnLeft_ = 0;  // of the player
  int stake_ = 0, own_ = 0, turn_ = 0, landlord_ = kNobody;
  std::array<const Other*, kSeats> others_{};  // from the player's seat on; null: he himself
  std::array<DdzCards, kSeats> hands_;
  DdzCards bottom_;
  // Calling.
  int caller_ = kNobody, asked_ = 0, deals_ = 0;
  DdzContinueType continueType_ = kDdzCallsNext;
  // Playing.
  Play last_;
  std::array<DdzCards, 2> shown_;  // the last two plays or passes, the newer one first
  std::array<int, kSeats> plays_{};
  int grabs_ = 0, bombs_ = 0, rockets_ = 0, springs_ = 0;
  bool hasCounter_ = false;
};

}  // namespace peer
