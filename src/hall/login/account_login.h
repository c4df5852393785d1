// The login itself: asks the web service for the game server, sends a login or a registration there, and
// brings the player into the main hall.
#pragma once

#include <functional>
#include <memory>
#include <set>

#include "core/player/saved_accounts.h"
#include "hall/login/server_address.h"

struct mtPtclLogin_resp;  // net/protocol/account.h
struct mtPtclRegsiter_resp;

class AccountLogin {
 public:
  // `view` is the login screen, which owns this part. `accountChanged`: it shows the current account anew.
  AccountLogin(BaseView& view, std::function<void()> accountChanged);

  // The one that logs in next or is doing so. All zeros: a guest who is not registered yet.
  const stAccoutInfoNew& currentAccount() const { return account_; }
  void useSavedAccount();  // the last one that has logged in

  // Behind the wait layer. An account without a user id is found by its name.
  void logIn(const stAccoutInfoNew& account);
  void logInAfter(double seconds);  // with the current account; the wait layer stands at once
  // A new one with this name and password. Without them: a guest, whom the server names.
  void enroll(const stAccoutInfoNew& account);

  void autoRegisterLogin();     // what is due without a touch, once the screen is built
  void reloadCurrentAccount();  // an outside login has brought accounts

 private:
  void httpGetServerIp(const stAccoutInfoNew& account, bool withoutNickname);
  void endLogin();
  static void dropConnection();
  void loginAgain();
  void removeAllPops();
  template <class Reply>
  void hear(void (AccountLogin::*deal)(const Reply& reply));
  template <class Body>
  void send(const Body& body);
  void quickLogin();
  void quickRegister();
  void dealPtclLogin(const mtPtclLogin_resp& reply);
  void giveUpAccount();
  bool tryNewPassword();
  void logInAsOwner();
  void dealPtclRegsiter(const mtPtclRegsiter_resp& reply);
  void enterAs(const stAccoutInfoNew& account, int sessionKey);
  void refuse(int mark, const std::string& text, std::function<void()> confirmed = {});

  BaseView& view_;
  const std::function<void()> accountChanged_;
  stAccoutInfoNew account_{};
  bool isSaved_ = false;                   // the account that logs in; else somebody has typed its password
  int awaited_ = 0;                        // the id of the reply; 0: none
  stAccoutInfoNew unanswered_{};           // for whom the last request went out, until its reply comes
  bool mayBeTaken_ = false;                // by himself: the server may have heard him before
  std::unique_ptr<ServerAddress> server_;  // of the running login
  int addressFailures_ = 0;                // of all logins
  std::set<std::uint32_t> unknown_;        // to everybody: user ids
  bool screenBuilt_ = false;
  bool loginWanted_ = false;  // by the host, before the screen was built
};
