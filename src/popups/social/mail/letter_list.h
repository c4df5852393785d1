// The player's letters, as they come in pages. Those of a new list wait until it is whole.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/protocol/social.h"

class LetterList {
 public:
  void askedAnew() { coming_.clear(); }
  // True when the list is whole now and replaces the one before.
  bool add(const mtPtclMailListV2_resp& page);
  void remove(std::uint32_t id);

  // Unread ones first, the newest on top; then the others, the last one first.
  const std::vector<mtMailListItemV2>& letters() const { return letters_; }
  const mtMailListItemV2* find(std::uint32_t id) const;  // null when there is none

 private:
  void sortMailList();

  std::vector<mtMailListItemV2> letters_, coming_;
};

// The text's place is this high: it has room for lines of 60 bytes.
float heightOfLetter(const std::string& text);
