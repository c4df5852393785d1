// Asks the web service which game server the player belongs to and whether he is known there, then queues the
// connect. One for each login (account_login.h), which shows the wait layer before
// and sends its request afterwards.
#pragma once

#include <functional>

#include "core/player/saved_accounts.h"
#include "engine/http.h"
#include "engine/json.h"
#include "engine/owner.h"

class BaseView;

class ServerAddress : public engine::Owner {
 public:
  // `view` is the login screen, `account` the one that logs in; the reply sets the account's user id, 0 for a
  // new player. `connecting` then sends the login or the registration, which must follow the connect at once.
  // `refused` shows the saved account again. `failures` counts on from one login to the next.
  ServerAddress(BaseView& view, stAccoutInfoNew& account, int& failures, std::function<void()> connecting,
                std::function<void()> refused);

  void httpGetServerIp(bool withoutNickname, bool withUserId);

  // Without saved accounts half of all installations begin with the backup hosts.
  static void urlForLoginWithOutAccounts();

 private:
  void onHttpGetServerIpResponse(const engine::HttpReply& reply);
  void procHttpGetServerIpError(int code);
  void connect(const engine::Json& reply);
  void refuse(const engine::Json& reply);

  BaseView& view_;
  stAccoutInfoNew& account_;
  int& failures_;
  const std::function<void()> connecting_, refused_;
  bool withoutNickname_ = false, withUserId_ = false;  // of the last request, which a retry repeats
};
