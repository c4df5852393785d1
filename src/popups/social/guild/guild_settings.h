// What the leader decides: who may apply, and what the guild is called.
#pragma once

#include "popups/social/guild/guild_parts.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

// The levels go round.
struct ApplicationRules {
  static constexpr int kLeastGun = 27, kMostGun = 54, kMostVip = 9;

  void stepGun(int by);
  void stepVip(int by);

  int gunLevel = 1, vipLevel = 0;
  bool isOpenToAll = false;  // nobody looks at the applications
};

class GuildSettings {
 public:
  explicit GuildSettings(GuildParts& parts);

 private:
  void showGuApplySet();
  void showRules();
  void confirmGuApplySet();
  void showModifyGuName();
  void confirmModifyGuName();
  void dealGURename(const mtGoodsVal& cost, const std::string& name);

  GuildParts& parts_;
  SubDialog rulesDialog_, nameDialog_;
  ApplicationRules rules_;
  SingleRequest<mtPtclGuApplySeting_invoke> change_;  // of the rules
  SingleRequest<mtPtclGURename_invoke> rename_;
};
