/*
 * Keeps a score for each seat and feeds the seat counters from it through a callback. Login and
 * seating overwrite a whole score with the server's values, while shots and catches change it in
 * between. A reported count of zero bullets is stored first and then passed on through ranOut, so
 * a listener already reads the new number.
 */
#include "fishing/rooms/contest/seat_scores.h"

#include <algorithm>
#include <limits>
#include <utility>

namespace {

// Brings a number into the range from 0 to the largest int: -5 becomes 0, and 3,000,000,000
// becomes 2,147,483,647.
int asNumber(std::int64_t number) {
  return static_cast<int>(std::clamp<std::int64_t>(number, 0, std::numeric_limits<int>::max()));
}

}  // namespace

SeatScores::SeatScores(RoomFrame& frame, Seats& seats, Icons icons)
    : RoomPart(frame), seats_(seats), icons_(std::move(icons)) {
  seats_.counters = [this](int seat) { return Seats::Counters{of(seat).points, of(seat).bullets}; };
}

const SeatScores::Score& SeatScores::of(int seat) const {
  static const Score none;
  return 0 <= seat && seat < kSeats ? scores_[seat] : none;
}

void SeatScores::earnPoints(int seat, int points) {
  // Added in 64 bits, so a sum too large for an int is cut to the limit and does not overflow.
  if (of(seat).isIn) scores_[seat].points = asNumber(std::int64_t{of(seat).points} + points);
}

void SeatScores::bulletShot(int seat, int left) {
  if (seat < 0 || seat >= kSeats) return;
  scores_[seat].bullets = left;
  if (left == 0 && ranOut) ranOut(seat);
}

void SeatScores::bulletBack(int seat) {
  if (0 <= seat && seat < kSeats) ++scores_[seat].bullets;
}

void SeatScores::load() {
  if (!icons_.points.empty()) seats_.showScoreIcons(icons_.points, icons_.bullets);
}

// Who is back gets all of it with the restore.
void SeatScores::loggedIn(const mtPtclLoginRoom_resp& login) {
  if (login.sResult == OK && login.ucSeatId < kSeats)
    scores_[login.ucSeatId] = {login.ucRoomArgA == 1, asNumber(login.uiRoomArgB), asNumber(login.uiRoomArgC)};
}

void SeatScores::seated(const mtDeskSIUserInfo& user) {
  scores_[user.ucSeatId] = {user.ucComp != 0, asNumber(user.uiCompScore), asNumber(user.uiCompBullet)};
  view().updateUserInfo();
}
