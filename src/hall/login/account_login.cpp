#include "hall/login/account_login.h"

#include <cstring>
#include <utility>

#include "core/field_text.h"
#include "core/host/java_bridge.h"
#include "core/player/password_notes.h"
#include "core/player/user_data.h"
#include "core/scene/message_rows.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/config_value.h"
#include "core/texts.h"
#include "engine/settings.h"
#include "engine/timers.h"
#include "hall/login/account_rules.h"
#include "net/protocol/account.h"
#include "net/transport/msg_queue.h"
#include "net/transport/socket_thread.h"
#include "ui/base_view.h"

namespace settings = engine::settings;

namespace {

// "LOGIN_BREAK_POINT"
enum Mark {
  kLoggedIn = 29,
  kLoginNotice = 30,
  kLoginWrongVersion = 31,
  kLoginFailed = 32,
  kRegistered = 33,
  kRegisterNotice = 34,
  kRegisterFailed = 35,
};

// Set by the host.
constexpr char kAutoRegister[] = "FS_AUTO_REGISTER", kAutoLogin[] = "FS_AUTO_LOGIN";

constexpr int kPasswordLength = 10;
constexpr char kLaterLogin[] = "later login";

// What both requests tell of the program.
template <class Body>
void describeProgram(Body& body) {
  body.lVersion = CppCallJava::getVersionCode();
  body.ucNet = static_cast<std::uint8_t>(CppCallJava::getConnectState());
  body.usChargeVer = static_cast<std::uint16_t>(integerOf(CppCallJava::getChargeVer()));
  body.usApkVersion = static_cast<std::uint16_t>(CppCallJava::getVersionCodeApk());
  putText(body.pcPackageName, CppCallJava::getPackageName());
}

mtPtclDeviceInfo deviceInfo() {
  mtPtclDeviceInfo device{};
  putText(device.VTName, CppCallJava::getVtname());
  putText(device.IMEI, CppCallJava::getPhoneIMEI());
  putText(device.IMSI, CppCallJava::getImsi());
  putText(device.DeviceID, CppCallJava::getDeviceID());
  putText(device.Os, CppCallJava::getPlatfomVersion());
  device.VTID = integerOf(CppCallJava::getVtid());
  device.SVID = static_cast<std::int16_t>(integerOf(CppCallJava::getSvid()));
  device.Width = static_cast<std::int16_t>(engine::kDesign.width);
  device.Height = static_cast<std::int16_t>(engine::kDesign.height);
  return device;
}

void toHall() {
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}

// In place of these, whom the server can't find. One that has lost its list of players may count anew and give him the
// number of the first of them, whose password is saved under it: so he gets the same.
stAccoutInfoNew newGuest(const std::vector<stAccoutInfoNew>& accounts) {
  const auto first = std::ranges::min_element(accounts, {}, &stAccoutInfoNew::userId);
  return first == accounts.end() ? stAccoutInfoNew{} : makeAccout("", 0, first->digest);
}

// A new player is shown around; the hall's server may think otherwise.
void wantGuide() {
  if (!UserData::getInstance().iosReview) session().g_iNeedShowNewGuide = 1;
}

}  // namespace

AccountLogin::AccountLogin(BaseView& view, std::function<void()> accountChanged)
    : view_(view), accountChanged_(std::move(accountChanged)) {
  hear(&AccountLogin::dealPtclLogin);
  hear(&AccountLogin::dealPtclRegsiter);
}

// Whatever the server answers, its connection is the one that counts from now on. What nobody has asked for
// changes nothing else: the right reply may follow.
template <class Reply>
void AccountLogin::hear(void (AccountLogin::*deal)(const Reply& reply)) {
  view_.onReply<Reply>([this, deal](const Reply& reply) {
    SocketThread::getInstance().adoptPendingConnection();
    if (awaited_ != Reply::kId) return SceneMgr::getInstance().showWait(awaited_ != 0);
    awaited_ = 0;
    unanswered_ = {};
    (this->*deal)(reply);
  });
}

void AccountLogin::useSavedAccount() {
  account_ = UserData::getInstance().getUserInfo(0);
  accountChanged_();
}

void AccountLogin::logIn(const stAccoutInfoNew& account) {
  httpGetServerIp(account, false);
}

void AccountLogin::logInAfter(double seconds) {
  SceneMgr::getInstance().showWait(true);
  engine::once(view_, kLaterLogin, seconds, [this] { logIn(account_); });
}

// The name is left out: whoever has it already must not be logged in by it.
void AccountLogin::enroll(const stAccoutInfoNew& account) {
  httpGetServerIp(account, true);
}

void AccountLogin::httpGetServerIp(const stAccoutInfoNew& account, bool withoutNickname) {
  endLogin();
  account_ = account;
  isSaved_ = account.userId != 0;
  mayBeTaken_ = false;
  SceneMgr::getInstance().showWait(true);
  const auto connecting = [this, withoutNickname] {
    // The web service may know the device of a new guest, and name the account that the game server can't find.
    if (withoutNickname && unknown_.contains(account_.userId)) account_.userId = 0;
    account_.userId ? quickLogin() : quickRegister();
  };
  server_ = std::make_unique<ServerAddress>(
      view_, account_, addressFailures_, connecting, [this] { useSavedAccount(); },
      [this] { giveUpAccount(); });
  server_->httpGetServerIp(withoutNickname, account_.userId != 0);
}

// One that is under way must not be answered in the next one's name, nor what the last player asked for be
// sent in it. Another scene may have left its connection open, too.
void AccountLogin::endLogin() {
  engine::cancel(view_, kLaterLogin);
  server_.reset();
  awaited_ = 0;
  dropConnection();
}

// Its end is no news then.
void AccountLogin::dropConnection() {
  SceneMgr::getInstance().clearNetOff();
  SocketThread::getInstance().net_error(-1);
  MsgQueue::getInstance().clearMsgByType(MsgKind::network);
  engine::send(events::kAnswersDropped);
}

void AccountLogin::autoRegisterLogin() {
  screenBuilt_ = true;
  if (settings::getInt(kAutoRegister) >= 1 && UserData::getInstance().getAccouts().empty()) {
    removeAllPops();
    return enroll({});
  }
  settings::setInt(kAutoRegister, 0);
  if (loginWanted_) loginAgain();
}

void AccountLogin::reloadCurrentAccount() {
  loginWanted_ = settings::getInt(kAutoLogin) > 0;
  if (loginWanted_ && screenBuilt_) return loginAgain();
  const bool isLoggingIn = SceneMgr::getInstance().isShowWait();
  if (isLoggingIn) return;
  server_.reset();  // it may still ask whether to try again, for the account before
  awaited_ = 0;
  useSavedAccount();
}

void AccountLogin::loginAgain() {
  loginWanted_ = false;
  settings::setInt(kAutoLogin, 0);
  removeAllPops();
  useSavedAccount();
  logIn(account_);
}

void AccountLogin::removeAllPops() {
  view_.removeAllFirstPop(false);
  view_.removeAllSecondPop(false);
}

// Right behind the connect, which is queued already.
template <class Body>
void AccountLogin::send(const Body& body) {
  constexpr int kHall = 0;  // server type
  awaited_ = MessageKey::kReply + Body::kId;
  unanswered_ = account_;
  SceneMgr::getInstance().showWait(true);
  message_rows::checkSent(messageOf(body));
  SocketThread::getInstance().put2SendQueue(body, kHall);
}

void AccountLogin::quickLogin() {
  mtPtclLogin_body body{};
  body.iUserId = static_cast<std::int32_t>(account_.userId);
  std::ranges::copy(account_.digest, body.pcPwd);
  body.iVTID = integerOf(CppCallJava::getVtid());
  body.sSVID = static_cast<std::int16_t>(integerOf(CppCallJava::getSvid()));
  describeProgram(body);
  putText(body.pcDeviceID, CppCallJava::getDeviceID());
  send(body);
}

void AccountLogin::quickRegister() {
  if (account_.digest == CMD5::Digest{})
    account_.digest = CMD5(account_rules::createPassWord(kPasswordLength)).digest();
  mtPtclRegsiter_body body{};
  std::ranges::copy(account_.digest, body.pcPwd);
  putText(body.pcNickName, account_.name);
  body.stDevice = deviceInfo();
  describeProgram(body);
  putText(body.pcAppPramas, CppCallJava::getAppPramas());
  body.ucRegFlag = 1;
  mayBeTaken_ = std::strcmp(unanswered_.name, account_.name) == 0 && unanswered_.digest == account_.digest;
  send(body);
}

void AccountLogin::dealPtclLogin(const mtPtclLogin_resp& reply) {
  if (reply.sResult == FAIL_PWD && isSaved_ && tryNewPassword()) return;
  switch (reply.sResult) {
    case OK:
      CppCallJava::saveBreakPoint(kLoggedIn);
      if (mayBeTaken_) wantGuide();
      server_->letIn(false);
      enterAs(account_, reply.iSessionKey);
      return toHall();
    case FAIL_SERVER_MAINTENACE:
      return refuse(kLoginNotice, texts::reason(reply.pcNotice, reply.sResult));
    case FAIL_CHARGE_VER:
      return refuse(kLoginWrongVersion, texts::reason(reply.pcNotice, reply.sResult),
                    [page = std::string(reply.pcExtra)] {
                      if (!page.empty()) CppCallJava::openBrowser(page);
                    });
    case FAIL_USER_NOT_RECORD:
      dropConnection();
      SceneMgr::getInstance().showWait(true);
      return server_->notKnown();
    default:
      return refuse(kLoginFailed, texts::failure(mayBeTaken_ ? int{FAIL_NAME_REPEATING} : reply.sResult));
  }
}

// Nobody knows him. Once the game restarts for an update that it has missed: that may tell where he is known. His
// account stays, behind the others, as he may be known again later: the server's list of players may be incomplete.
void AccountLogin::giveUpAccount() {
  UserData& user = UserData::getInstance();
  SceneMgr::getInstance().showWait(false);
  const bool isFirstTime =
      unknown_.insert(account_.userId).second && session().g_loginBreakPoint != kLoginFailed;
  if (session().missedUpdate && isFirstTime)
    return refuse(kLoginFailed, texts::get("LOGIN_MISSED_UPDATE"), CppCallJava::reStartPkg);
  user.setLastAccout(account_);
  const auto accounts = user.getAccouts();
  const bool staysInSight = !(user.interfaceWord & kHideAccounts) &&
                            std::ranges::count(accounts, account_.userId, &stAccoutInfoNew::userId) > 0;
  const std::string reason =
      staysInSight ? texts::get("LOGIN_NOT_FOUND", account_.name) : texts::failure(FAIL_USER_NOT_RECORD);
  refuse(kLoginFailed, reason, [this, &user] {
    const auto left = user.getAccouts();
    const auto isUnknown = [this](const auto& account) { return unknown_.contains(account.userId); };
    if (std::ranges::all_of(left, isUnknown)) enroll(newGuest(left));
  });
}

// The server may have changed the password without the device having heard of it.
bool AccountLogin::tryNewPassword() {
  const auto userId = static_cast<int>(account_.userId);
  const auto digest = password_notes::next(userId, account_.digest);
  if (digest) logIn(makeAccout(account_.name, account_.userId, *digest));
  return digest.has_value();
}

// The answer to the first registration was lost. Whether the name is his the password tells.
void AccountLogin::logInAsOwner() {
  logIn(account_);
  mayBeTaken_ = true;
}

void AccountLogin::dealPtclRegsiter(const mtPtclRegsiter_resp& reply) {
  if (reply.sResult == FAIL_NAME_REPEATING && mayBeTaken_) return logInAsOwner();
  if (reply.sResult == FAIL_SERVER_MAINTENACE)
    return refuse(kRegisterNotice, texts::reason(reply.pcNotice, reply.sResult));
  if (reply.sResult != OK) return refuse(kRegisterFailed, texts::failure(reply.sResult));
  CppCallJava::saveBreakPoint(kRegistered);
  wantGuide();
  server_->letIn(true);
  enterAs(makeAccout(reply.pcNickName, static_cast<std::uint32_t>(reply.iUserId), account_.digest),
          reply.iSessionKey);
  const bool unasked = settings::getInt(kAutoRegister) >= 1;
  settings::setInt(kAutoRegister, 0);
  if (unasked || UserData::getInstance().interfaceWord & kHideNicknameLogin) return toHall();
  view_.showNotice(texts::get("CREATE_ACCOUNT_SUCC", account_.name), toHall);
}

// Before the hall is made, which reads all of it.
void AccountLogin::enterAs(const stAccoutInfoNew& account, int sessionKey) {
  UserData& user = UserData::getInstance();
  const bool isKept = user.setFirstAccout(account);
  useSavedAccount();
  user.userId = static_cast<int>(account_.userId);
  if (isKept) password_notes::clear(user.userId);
  user.nickname = account_.name;
  user.digest = account_.digest;
  user.sessionKey = sessionKey;
  session().leftRoomId = session().leftTorpedo = 0;  // another player's
  session().seatedDeskId = session().seatedNumber = 0;
  user.readChargeNode();
}

void AccountLogin::refuse(int mark, const std::string& text, std::function<void()> confirmed) {
  CppCallJava::saveBreakPoint(mark);
  SceneMgr::getInstance().disconnect();
  useSavedAccount();
  view_.showNotice(text, std::move(confirmed));
}
