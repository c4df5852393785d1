/*
 * Gathers the pages of a new list in coming_ while letters_ still holds the old one. A round
 * begins with askedAnew, add takes each page, and shallAskForRest decides when pages stop coming.
 * Either of the last two can end it through replace, which swaps the lists and sorts.
 */
#include "popups/social/mail/letter_list.h"

#include <algorithm>
#include <span>
#include <string>
#include <tuple>
#include <utility>

void LetterList::askedAnew() {
  coming_.clear();
  cameBefore_ = 0;
  isAwaited_ = true;
}

// A page that comes twice, as after a lost connection, counts once.
bool LetterList::add(const mtPtclMailListV2_resp& page) {
  for (const mtMailListItemV2& letter : std::span(page.kMail, page.ucNum)) {
    const auto held = std::ranges::find(coming_, letter.uiMailId, &mtMailListItemV2::uiMailId);
    held == coming_.end() ? coming_.push_back(letter) : void(*held = letter);
  }
  // cameBefore_ is above 0 only after a further question, so growth beyond it shows that the
  // question brought the page.
  if (cameBefore_ > 0 && coming_.size() > cameBefore_) comesByQuestions_ = true;
  if (!isAwaited_) comesByQuestions_ = false;  // all pages came, and now once more: it was only slow
  if (coming_.size() < page.ucTotal) return false;
  replace();
  return true;
}

bool LetterList::shallAskForRest() {
  // The old count is compared while the new one is stored: 0 then 20 asks again, 20 then 20 ends
  // the round.
  if (std::exchange(cameBefore_, coming_.size()) < coming_.size()) return true;
  replace();
  return false;
}

void LetterList::replace() {
  letters_ = std::exchange(coming_, {});
  cameBefore_ = 0;
  isAwaited_ = false;
  sortMailList();
}

void LetterList::remove(std::uint32_t id) {
  std::erase_if(letters_, [&](const mtMailListItemV2& letter) { return letter.uiMailId == id; });
}

const mtMailListItemV2* LetterList::find(std::uint32_t id) const {
  const auto found = std::ranges::find(letters_, id, &mtMailListItemV2::uiMailId);
  return found == letters_.end() ? nullptr : &*found;
}

void LetterList::sortMailList() {
  const auto rank = [](const mtMailListItemV2& letter) {
    const bool isRead = letter.ucRead == 1;
    const std::int64_t date = letter.usYear * 10'000 + letter.ucMonth * 100 + letter.ucDay;
    // The date becomes one number, as 2024-03-05 gives 20240305, and is negated so that the newest
    // sorts first.
    return std::tuple(isRead, -(isRead ? std::int64_t{letter.uiMailId} : date));
  };
  std::ranges::stable_sort(letters_, {}, rank);
}

float heightOfLetter(const std::string& text) {
  constexpr int kLeastLines = 3, kInLine = 60, kLineHeight = 30;
  int lines = kLeastLines, run = 0;
  // Bytes are counted, not characters: 61 without a line break give 4 lines, so 120; an empty text
  // still gets 90.
  for (const char c : text) {
    const bool ends = c == '\n' || run == kInLine;
    lines += ends;
    run = ends ? 0 : run + 1;
  }
  return static_cast<float>(lines * kLineHeight);
}
