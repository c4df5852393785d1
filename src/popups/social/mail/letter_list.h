// The player's letters, as they come in pages. Those of a new list wait until it is whole.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/social.h"

class LetterList {
 public:
  void askedAnew();
  // True when the list is whole now and replaces the one before.
  bool add(const mtPtclMailListV2_resp& page);
  // No more pages come by themselves. True when the last question has brought new letters: the next one may bring the
  // rest. Else what has come is all that there is, and replaces the list before.
  bool shallAskForRest();
  // The server sends a page for each question, and the last one has brought new letters.
  bool isNextPageDue() const { return comesByQuestions_ && coming_.size() > cameBefore_; }
  void remove(std::uint32_t id);

  // Unread ones first, the newest on top; then the others, the last one first.
  const std::vector<mtMailListItemV2>& letters() const { return letters_; }
  const mtMailListItemV2* find(std::uint32_t id) const;  // null when there is none

 private:
  void replace();
  void sortMailList();

  std::vector<mtMailListItemV2> letters_, coming_;
  std::size_t cameBefore_ = 0;  // the last question
  bool isAwaited_ = false, comesByQuestions_ = false;
};

// The text's place is this high: it has room for lines of 60 bytes.
float heightOfLetter(const std::string& text);
