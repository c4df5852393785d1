#include "hall/login/server_address.h"

#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/random.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "core/web_request.h"
#include "engine/settings.h"
#include "net/transport/socket_thread.h"
#include "ui/base_view.h"
#include "ui/update/web_hosts.h"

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
                             std::function<void()> connecting, std::function<void()> refused)
    : view_(view),
      account_(account),
      failures_(failures),
      connecting_(std::move(connecting)),
      refused_(std::move(refused)) {}

void ServerAddress::urlForLoginWithOutAccounts() {
  if (!UserData::getInstance().getAccouts().empty() || Random().between(0, 1) <= 0.5f) return;
  for (const auto& page : {web::kServerAddress, web::kUpdateCheck})
    engine::settings::setBool(page.backupKey, true);
}

void ServerAddress::httpGetServerIp(bool withoutNickname, bool withUserId) {
  CppCallJava::saveBreakPoint(kAsked);
  withoutNickname_ = withoutNickname;
  withUserId_ = withUserId;
  const std::string query = formatText(
      "Userid=%d&Nickname=%s&Deviceid=%s&IMSI=%s&IMEI=%s&Platfom=%s&VTID=%s&SVID=%s&Version=%s&versionCode=%"
      "d",
      withUserId ? account_.userId : 0, withoutNickname ? "" : account_.name, CppCallJava::getDeviceID(),
      CppCallJava::getImsi(), CppCallJava::getPhoneIMEI(), "android", CppCallJava::getVtid(),
      CppCallJava::getSvid(), CppCallJava::getVersionName(), CppCallJava::getVersionCode());
  const bool asked = web::ask(*this, web::addressOf(web::kServerAddress), "GET_SERVER_IP", query,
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

// The first failure is not seen, the second one is asked about, and so on.
void ServerAddress::procHttpGetServerIpError(int code) {
  web::useOtherHost(web::kServerAddress);
  if (++failures_ % 2 == 1) return httpGetServerIp(withoutNickname_, withUserId_);
  SceneMgr::getInstance().showWait(false);
  const std::function<void()> again = [this] {
    SceneMgr::getInstance().showWait(true);
    httpGetServerIp(withoutNickname_, withUserId_);
  };
  view_.showQuestion(texts::get("WARN_NET_HTTP_ERR", code), engine::bound(*this, again), refused_);
}

void ServerAddress::connect(const engine::Json& reply) {
  web::ledIntoGame();
  account_.userId = static_cast<std::uint32_t>(reply["userid"].integer());
  auto& user = UserData::getInstance();
  user.serverId = reply["serverid"].integer();
  user.iosReview = reply["iosReview"].integer();
  user.iosGunLvl = reply["iosGunLvl"].integer(12);
  user.ysdkVipOpen = reply["ysdkVipOpen"].integer();
  const std::string address = reply["serverip"].text();
  const auto port = static_cast<std::uint16_t>(reply["ServerPort"].integer());
  SceneMgr::getInstance().setConnectInfo(kHall, address, reply["serverhost"].text(), port);
  SocketThread::getInstance().connect(address, port, kHall);
  CppCallJava::saveBreakPoint(kConnectQueued);
  connecting_();
}

void ServerAddress::refuse(const engine::Json& reply) {
  web::refused();
  CppCallJava::saveBreakPoint(kRefused);
  SceneMgr::getInstance().showWait(false);
  const std::string name = reply["Nickname"].text();  // a guest has none yet
  const std::string reason = reply["failtext"].text();
  view_.showNotice(
      (name.empty() ? "" : "\"" + name + "\"\n") + (reason.empty() ? texts::get("WARN_NET_RETRY") : reason),
      [page = reply["loadurl"].text()] {
        if (!page.empty()) CppCallJava::openBrowser(page);
      });
  refused_();
}
