// Payments that the game server has not confirmed yet. They are kept in a file of each player, so that they
// can be reported again after a restart.
#pragma once

#include <cstdint>
#include <map>
#include <mutex>
#include <string>
#include <vector>

struct stChargeNote {  // as stored
  std::int32_t chargeId;
  std::uint32_t amount;
  std::uint16_t payPoint;
  char unused[6];
  std::int16_t sendCount;  // how often it was reported
  std::uint16_t firstDay;  // on which it was reported first, since 1970; 0: not yet, or by an older version
};
static_assert(sizeof(stChargeNote) == 20);

// Every function may be called from any thread: the host reports a payment from one of its own.
class ChargeNotes {
 public:
  // Whose notes the functions below are about. UserData calls it with the player who has logged in.
  void readChargeNode(int userId);

  // Not for an amount or a charge id of 0: no payment was made.
  void addChargeNote(const stChargeNote& note);
  void addChargeNote(const stChargeNote& note, int userId);  // whoever is logged in
  void deleteChargeNote(int chargeId);
  // It was reported. After the sixth time it is given up, unless that was within a week.
  void updateSendChargeCnt(int chargeId);

  stChargeNote getChargeNoteByChargeId(int chargeId) const;  // zeros when there is none
  stChargeNote getChargeNoteByFirstPos() const;
  void writeChargeNote();
  void writeUnsavedChargeNotes();  // of every player: tries again what the disk has refused

 private:
  using Notes = std::vector<stChargeNote>;

  void addEarly();
  void save();
  Notes notesOf(int userId) const;
  void store(int userId, const Notes& notes);

  mutable std::mutex mutex_;
  int userId_ = 0;
  Notes notes_;
  std::map<int, Notes> unsaved_;                     // by player: what the disk did not take
  std::vector<std::pair<int, stChargeNote>> early_;  // told by the host before the game has its folder
};
