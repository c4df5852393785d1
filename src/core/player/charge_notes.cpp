/*
 * Keeps each player's unconfirmed payments as a queue, in memory and on disk: the front one is the
 * next to report, and a report moves it to the back. The public functions lock mutex_ and the
 * private helpers rely on that lock, so a helper must not call a public function. A list that the
 * disk refuses stays in unsaved_, which notesOf prefers to the older file until a store succeeds.
 */
#include "core/player/charge_notes.h"

#include <algorithm>
#include <utility>

#include "core/tables/record_file.h"
#include "engine/clock.h"

namespace files = engine::files;

namespace {

constexpr int kMostReports = 6, kShortestDays = 7;

std::string filePath(int userId) {
  return record_file::ofUser(userId, "chargenote.data");
}

// What cannot be reported would stand in the way of all later notes.
bool canBeReported(const stChargeNote& note) {
  return note.chargeId != 0 && note.amount != 0;
}

std::uint16_t today() {
  constexpr std::int64_t kDay = 86'400'000'000;  // microseconds
  return static_cast<std::uint16_t>(engine::timeOfDay() / kDay);
}

auto withId(int chargeId) {
  return [chargeId](const stChargeNote& note) { return note.chargeId == chargeId; };
}

std::vector<stChargeNote> readFile(int userId) {
  auto notes = record_file::recordsOf<stChargeNote>(files::read(filePath(userId)));
  std::erase_if(notes, [](const stChargeNote& note) { return !canBeReported(note); });
  return notes;
}

// An empty list means no file, so a failed removal counts as a failed write and is tried again.
bool writeFile(int userId, const std::vector<stChargeNote>& notes) {
  const std::string file = filePath(userId);
  return notes.empty() ? files::remove(file) : files::write(file, record_file::bytesOf(notes));
}

void add(std::vector<stChargeNote>& notes, const stChargeNote& note) {
  if (std::none_of(notes.begin(), notes.end(), withId(note.chargeId))) notes.push_back(note);
}

}  // namespace

void ChargeNotes::readChargeNode(int userId) {
  const std::lock_guard lock(mutex_);
  // Comes first, so that notes told early reach the disk or unsaved_ and notesOf finds this
  // player's among them.
  addEarly();
  userId_ = userId;
  notes_ = notesOf(userId);
  if (unsaved_.contains(userId)) save();
}

void ChargeNotes::addChargeNote(const stChargeNote& note) {
  if (!canBeReported(note)) return;
  const std::lock_guard lock(mutex_);
  add(notes_, note);
  save();
}

void ChargeNotes::addChargeNote(const stChargeNote& note, int userId) {
  if (!canBeReported(note)) return;
  const std::lock_guard lock(mutex_);
  early_.emplace_back(userId, note);
  addEarly();
}

void ChargeNotes::deleteChargeNote(int chargeId) {
  const std::lock_guard lock(mutex_);
  std::erase_if(notes_, withId(chargeId));
  save();
}

// The others come first next time: this one may never be answered for good. A first day that lies ahead is of a clock
// that has been set right since.
void ChargeNotes::updateSendChargeCnt(int chargeId) {
  const std::lock_guard lock(mutex_);
  const auto note = std::find_if(notes_.begin(), notes_.end(), withId(chargeId));
  if (note != notes_.end()) {
    if (note->firstDay == 0 || note->firstDay > today()) note->firstDay = today();
    // The count goes up in any case. With a first day of 100, a sixth report on day 103 keeps the
    // note, since 3 days are too few; the next on day 107 drops it.
    const bool isLast = ++note->sendCount >= kMostReports && today() - note->firstDay >= kShortestDays;
    // Puts the note last and keeps the order of the others, so pop_back removes exactly this one.
    std::rotate(note, note + 1, notes_.end());
    if (isLast) notes_.pop_back();
  }
  save();
}

stChargeNote ChargeNotes::getChargeNoteByChargeId(int chargeId) const {
  const std::lock_guard lock(mutex_);
  const auto note = std::find_if(notes_.rbegin(), notes_.rend(), withId(chargeId));
  return note == notes_.rend() ? stChargeNote{} : *note;
}

stChargeNote ChargeNotes::getChargeNoteByFirstPos() const {
  const std::lock_guard lock(mutex_);
  return notes_.empty() ? stChargeNote{} : notes_.front();
}

void ChargeNotes::writeChargeNote() {
  const std::lock_guard lock(mutex_);
  save();
}

void ChargeNotes::writeUnsavedChargeNotes() {
  const std::lock_guard lock(mutex_);
  addEarly();
  // Walks a copy, because store erases entries from unsaved_ or writes to them.
  for (const auto& [userId, notes] : std::map(unsaved_)) store(userId, notes);
}

void ChargeNotes::addEarly() {
  if (files::writablePath().empty()) return;
  for (const auto& [userId, note] : std::exchange(early_, {})) {
    // The logged-in player's list in memory is extended too; otherwise his next save would
    // overwrite the file without the new note.
    Notes notes = userId == userId_ ? notes_ : notesOf(userId);
    add(notes, note);
    store(userId, notes);
    if (userId == userId_) notes_ = std::move(notes);
  }
}

void ChargeNotes::save() {
  store(userId_, notes_);
}

ChargeNotes::Notes ChargeNotes::notesOf(int userId) const {
  const auto unsaved = unsaved_.find(userId);
  return unsaved == unsaved_.end() ? readFile(userId) : unsaved->second;
}

void ChargeNotes::store(int userId, const Notes& notes) {
  if (writeFile(userId, notes))
    unsaved_.erase(userId);
  else
    unsaved_[userId] = notes;
}
