// What the player has asked for and the server has not answered yet, the oldest first. It answers in order but
// may leave something out.
#pragma once

#include <algorithm>
#include <vector>

// An answer settles what was asked before it, too; one to nothing that was asked is the server's own will, and
// settles all. False: the player has asked for something else since, which counts.
template <class Asked>
bool settle(std::vector<Asked>& unanswered, const Asked& answered) {
  const auto found = std::ranges::find(unanswered, answered);
  unanswered.erase(unanswered.begin(), found == unanswered.end() ? found : found + 1);
  return unanswered.empty();
}
