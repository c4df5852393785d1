// Texts that wait to be shown: official notices, those of the login, and what was said in the fishing rooms.
#pragma once

#include <string>
#include <vector>

#include "net/protocol/common.h"

struct stLoginNotice {
  std::string title, content;
};

struct stChatInfo {
  std::string speaker, message;
};

class Notices {
 public:
  static constexpr int kChatLines = 201;  // the last ones are kept

  void pushNoticeItem(const mtPtclNoticeItem& item) { items_.push_back(item); }
  std::vector<mtPtclNoticeItem> getNoticeItems() const { return items_; }
  // Appends those of the type and those for every screen; true when there are any.
  bool isHasNoticeItemsByType(std::vector<mtPtclNoticeItem>& out, int type) const;

  void addNoticeInfo(const stLoginNotice& notice) { loginNotices_.push_back(notice); }
  std::vector<stLoginNotice> getNoticeInfo() const { return loginNotices_; }
  bool isHasNoticeInfo() const { return !loginNotices_.empty(); }
  void clearNoticeInfo() { loginNotices_.clear(); }

  void pushChatInfo(const stChatInfo& line);
  std::vector<stChatInfo> getChatInfoArray() const { return chat_; }

 protected:
  void forgetNoticesAndChat();  // those of the login stay

 private:
  std::vector<mtPtclNoticeItem> items_;
  std::vector<stLoginNotice> loginNotices_;
  std::vector<stChatInfo> chat_;
};
