/*
 * Finds the game server for a login by asking one web host after another, then queues the connect.
 * httpGetServerIp settles what the query carries and ask sends it. A usable reply goes to connect
 * or refuse; anything else counts as a failure in procHttpGetServerIpError, which moves on to
 * another host. The caller owns the failure count, which also picks the host, so a new login goes
 * on where the last one stopped unless the count is reset.
 */
#include "hall/login/server_address.h"

#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/random.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/texts.h"
#include "core/web_request.h"
#include "engine/settings.h"
#include "net/transport/socket_thread.h"
#include "ui/base_view.h"

namespace {

// "LOGIN_BREAK_POINT"
enum Mark {
  kAsked = 22,
  kNoRequest = 23,
  kBadStatus = 24,
  kNoSuccess = 25,
  kNotReadable = 26,
  kRefused = 27,
  kConnectQueued = 28,
};

constexpr int kUseless = -2;  // an answer came, but nothing can be done with it
constexpr int kHall = 0;      // server type

}  // namespace

ServerAddress::ServerAddress(BaseView& view, stAccoutInfoNew& account, int& failures,
                             std::function<void()> connecting, std::function<void()> refused,
                             std::function<void()> unknown)
    : view_(view),
      account_(account),
      failures_(failures),
      connecting_(std::move(connecting)),
      refused_(std::move(refused)),
      unknown_(std::move(unknown)) {}

void ServerAddress::urlForLoginWithOutAccounts() {
  // One draw decides for both pages, so the server address and the update check begin with the
  // same kind of host.
  if (!UserData::getInstance().getAccouts().empty() || Random().between(0, 1) <= 0.5f) return;
  for (const auto& page : {web::kServerAddress, web::kUpdateCheck})
    engine::settings::setBool(page.backupKey, true);
}

void ServerAddress::httpGetServerIp(bool withoutNickname, bool withUserId) {
  withoutNickname_ = withoutNickname;
  userId_ = withUserId ? account_.userId : 0;
  if (web::mayHaveMoved()) failures_ = 0;  // both hosts of the settings come first
  ask();
}

void ServerAddress::ask() {
  CppCallJava::saveBreakPoint(kAsked);
  const std::string query = formatText(
      "Userid=%d&Nickname=%s&Deviceid=%s&IMSI=%s&IMEI=%s&Platfom=%s&VTID=%s&SVID=%s&Version=%s&versionCode=%"
      "d",
      userId_, withoutNickname_ ? "" : account_.name, CppCallJava::getDeviceID(), CppCallJava::getImsi(),
      CppCallJava::getPhoneIMEI(), "android", CppCallJava::getVtid(), CppCallJava::getSvid(),
      CppCallJava::getVersionName(), CppCallJava::getVersionCode());
  host_ = web::hostOf(web::kServerAddress, failures_);
  const bool asked = web::ask(*this, web::addressOf(web::kServerAddress, host_), "GET_SERVER_IP", query,
                              [this](const engine::HttpReply& reply) { onHttpGetServerIpResponse(reply); });
  if (!asked) CppCallJava::saveBreakPoint(kNoRequest);  // the wait layer gives up in the end
}

void ServerAddress::onHttpGetServerIpResponse(const engine::HttpReply& reply) {
  if (reply.status < 200 || reply.status >= 300) {
    CppCallJava::saveBreakPoint(kBadStatus);
    return procHttpGetServerIpError(reply.status);
  }
  if (!reply.success) {
    CppCallJava::saveBreakPoint(kNoSuccess);
    return procHttpGetServerIpError(kUseless);
  }
  const engine::JsonDocument document(reply.body);
  if (!document.root()) {  // somebody else has answered, such as the login page of a public network
    CppCallJava::saveBreakPoint(kNotReadable);
    return procHttpGetServerIpError(kUseless);
  }
  document.root()["result"].integer() == 1 ? connect(document.root()) : refuse(document.root());
}

// The player is asked when no host has answered: by the second failure as a rule. Also when the settings lead to where
// nobody knows him and the host that last let him in is silent, but only once: it may be gone for good.
void ServerAddress::procHttpGetServerIpError(int code, bool isAnswer) {
  web::useOtherHost(web::kServerAddress);
  // With two hosts, the first failure gives 1 % 2 = 1 and the next host is asked at once; the
  // second gives 0 and goes on below. A login that starts with a count of 1 gets there at its
  // first failure.
  if (++failures_ % web::countHosts(web::kServerAddress) != 0) return ask();
  const bool isUnknown = std::exchange(isUnknown_, false);
  // The order of the conditions matters: hasAskedAgain_ is set only when a round with an unknown
  // player ends in silence. The first such round leads to the question, the next one to unknown_.
  if (isUnknown && (isAnswer || std::exchange(hasAskedAgain_, true))) return unknown_();
  SceneMgr::getInstance().showWait(false);
  const std::function<void()> again = [this] {
    SceneMgr::getInstance().showWait(true);
    ask();
  };
  view_.showQuestion(texts::get("WARN_NET_HTTP_ERR", code), engine::bound(*this, again), refused_);
}

void ServerAddress::connect(const engine::Json& reply) {
  const auto userId = static_cast<std::uint32_t>(reply["userid"].integer());
  // Decides whether a user id of 0 in the reply may be taken as a new player. If id 5000 was sent
  // and the player may have moved, 0 leads to notKnown and the account keeps 5000.
  const bool isRightPlace =
      userId_ == 0 ? web::isOfSettings(host_) : !web::mayHaveMoved() && !session().missedUpdate;
  if (userId == 0 && !isRightPlace) return notKnown();  // else he is registered there
  account_.userId = userId;
  auto& user = UserData::getInstance();
  user.serverId = reply["serverid"].integer();
  user.iosReview = reply["iosReview"].integer();
  user.iosGunLvl = reply["iosGunLvl"].integer(12);
  user.ysdkVipOpen = reply["ysdkVipOpen"].integer();
  const std::string address = reply["serverip"].text();
  const auto port = static_cast<std::uint16_t>(reply["ServerPort"].integer());
  SceneMgr::getInstance().setConnectInfo(kHall, address, reply["serverhost"].text(), port);
  // The connect has to be queued before connecting_ runs, because that callback sends the request
  // that follows it.
  SocketThread::getInstance().connect(address, port, kHall);
  CppCallJava::saveBreakPoint(kConnectQueued);
  connecting_();
}

void ServerAddress::notKnown() {
  if (!web::mayHaveMoved()) return unknown_();
  // Remembered across the hosts still to be asked, so that a later silent host doesn't hide that
  // one of the settings didn't know him.
  isUnknown_ = isUnknown_ || web::isOfSettings(host_);
  procHttpGetServerIpError(kUseless, true);
}

void ServerAddress::refuse(const engine::Json& reply) {
  CppCallJava::saveBreakPoint(kRefused);
  SceneMgr::getInstance().showWait(false);
  const std::string name = reply["Nickname"].text();  // a guest has none yet
  const std::string reason = reply["failtext"].text();
  // The page is copied into the callback, because the parsed reply is gone by the time the player
  // closes the notice.
  view_.showNotice(
      (name.empty() ? "" : "\"" + name + "\"\n") + (reason.empty() ? texts::get("WARN_NET_RETRY") : reason),
      [page = reply["loadurl"].text()] {
        if (!page.empty()) CppCallJava::openBrowser(page);
      });
  refused_();
}
