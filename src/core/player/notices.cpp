/*
 * Picks the notices for a screen and drops the oldest chat line once the limit is reached.
 */
#include "core/player/notices.h"

#include <algorithm>
#include <iterator>

bool Notices::isHasNoticeItemsByType(std::vector<mtPtclNoticeItem>& out, int type) const {
  constexpr int kEverywhere = 1;
  const size_t before = out.size();
  std::copy_if(items_.begin(), items_.end(), std::back_inserter(out), [&](const mtPtclNoticeItem& item) {
    return item.ucType == kEverywhere || item.ucType == type;
  });
  // Compares with the earlier size, because the caller's list may already hold notices.
  return out.size() > before;
}

void Notices::pushChatInfo(const stChatInfo& line) {
  if (chat_.size() >= kChatLines) chat_.erase(chat_.begin());
  chat_.push_back(line);
}

void Notices::forgetNoticesAndChat() {
  items_.clear();
  chat_.clear();
}
