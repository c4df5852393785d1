// Asks the web service which game server the player belongs to and whether he is known there, then queues the
// connect. One for each login (account_login.h), which shows the wait layer before
// and sends its request afterwards.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "core/player/saved_accounts.h"
#include "engine/http.h"
#include "engine/json.h"
#include "engine/owner.h"
#include "ui/update/web_hosts.h"

class BaseView;

class ServerAddress : public engine::Owner {
 public:
  // `view` is the login screen, `account` the one that logs in; the reply sets the account's user id, 0 for a
  // new player. `connecting` then sends the login or the registration, which must follow the connect at once.
  // `refused` shows the saved account again, `unknown` deals with one that isn't known at any host. `failures`
  // counts on from one login to the next.
  ServerAddress(BaseView& view, stAccoutInfoNew& account, int& failures, std::function<void()> connecting,
                std::function<void()> refused, std::function<void()> unknown);

  void httpGetServerIp(bool withoutNickname, bool withUserId);

  // The game server that it has led to has let the player in.
  void letIn(bool isNewcomer) const { web::letIn(host_, isNewcomer); }
  // Nobody knows him there. He may be known at another host.
  void notKnown();

  // Without saved accounts half of all installations begin with the backup hosts.
  static void urlForLoginWithOutAccounts();

 private:
  void ask();
  void onHttpGetServerIpResponse(const engine::HttpReply& reply);
  void procHttpGetServerIpError(int code, bool isAnswer = false);
  void connect(const engine::Json& reply);
  void refuse(const engine::Json& reply);

  BaseView& view_;
  stAccoutInfoNew& account_;
  int& failures_;
  const std::function<void()> connecting_, refused_, unknown_;
  bool withoutNickname_ = false;
  std::uint32_t userId_ = 0;    // as the device knows it; 0: the player isn't known here, or goes by his name
  std::string host_;            // that was asked last
  bool isUnknown_ = false;      // at a host of the settings, since all were asked
  bool hasAskedAgain_ = false;  // the player, though he is unknown there
};
