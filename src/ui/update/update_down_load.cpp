#include "ui/update/update_down_load.h"

#include "core/forgotten.h"
#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "core/web_request.h"
#include "engine/files.h"
#include "engine/post.h"
#include "engine/settings.h"
#include "ui/update/web_hosts.h"

namespace {

constexpr int kCheckingState = 5;  // "GANE_STATE_CODE"
constexpr int kUseless = -2;       // an answer came, but nothing can be done with it

}  // namespace

std::string UpdateDownLoad::getUrlToUpdate() const {
  return web::addressOf(web::kUpdateCheck, web::hostOf(web::kUpdateCheck, failedChecks_));
}

void UpdateDownLoad::checkUpdate() {
  const auto& user = UserData::getInstance();
  const std::string query =
      formatText("versionCode=%d&Type=%d&Platfom=%s&Userid=%d&Resversion=%d&Libflag=%d",
                 CppCallJava::getVersionCode(), resGroup_, "android", user.userId, user.getVersion(resGroup_),
                 engine::settings::getInt("UPDATE_LIB_FLAG"));
  engine::settings::setInt("GANE_STATE_CODE", kCheckingState);
  const bool asked = web::ask(*this, getUrlToUpdate(), "CHECK_UPDATE", query,
                              [this](const engine::HttpReply& reply) { updateResponse(reply); });
  if (asked) return;
  engine::post(engine::bound(*this, std::function<void()>([this] {
    postDownState("", 0, 0, "check_update_fail", 0);
    onResponseFail(0);
  })));
}

// What can't be read may come from somebody else. Where no other host is left to ask, it offers nothing new.
void UpdateDownLoad::updateResponse(const engine::HttpReply& reply) {
  const engine::JsonDocument document(reply.body);
  const bool isLastHost = failedChecks_ + 1 >= web::countHosts(web::kUpdateCheck);
  if (reply.success && (document.root() || isLastHost)) return handleResultDoc(document.root());
  reply.success ? postDownState("", 0, 0, "check_update_fail", 0)
                : postDownState("", 0, 0, "check_statusCode", reply.status);
  onResponseFail(reply.status >= 200 && reply.status < 300 ? kUseless : reply.status);
}

void UpdateDownLoad::onResponseFail(int code) {
  web::useOtherHost(web::kUpdateCheck);
  if (++failedChecks_ < web::countHosts(web::kUpdateCheck)) return checkUpdate();
  SceneMgr::getInstance().showWait(false);
  ask(
      texts::get("WARN_NET_HTTP_ERR", code), PopTips::kConfirmClose, [this] { checkUpdate(); },
      [this] { sceneSwitch(); });
}

void UpdateDownLoad::handleResultDoc(const engine::Json& reply) {
  if (reply["type"].integer() != resGroup_ || reply["result"].integer() < 1) return handleUnwanted();
  if (!onParseResultDoc(reply)) return onResponseFail(kUseless);
  downLoadOne();
}

// There is nothing new. A group that was never installed cannot do without.
void UpdateDownLoad::handleUnwanted() {
  const std::string versionFile = UserData::getVersionFileName(resGroup_);
  if (resGroup_ == kRoomsRes || engine::files::exists(versionFile)) return updateEnd();
  tellForgotten("the version file " + versionFile, "pack, in the folder of its game");
  checkAgainOrLeave("WARN_NET_RETRY");
}

void UpdateDownLoad::checkAgainOrLeave(const char* question) {
  ask(texts::get(question), PopTips::kConfirmCancle, [this] { checkUpdate(); }, [this] { sceneSwitch(); });
}

void UpdateDownLoad::sceneSwitch() {
  if (resGroup_ == kRoomsRes) return updateEnd();
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}

void UpdateDownLoad::updateEnd() {
  if (const auto end = endCallback) end();  // it may end this updater
}

void UpdateDownLoad::postDownState(const std::string& name, std::int64_t resLens, std::int64_t tmpResLens,
                                   const char* state, int statusCode) {
  web::report(web::reportAddress(), "POST_DOWN_STATE",
              formatText("tag=Fishing&Downres=%s&ResLens=%d&TmpResLens=%d&Downstate=%s&StatusCode=%d", name,
                         resLens, tmpResLens, state, statusCode));
}

void UpdateDownLoad::reportFile(const std::string& name, const char* state, int) {
  const std::string& path = files_[name].path;
  postDownState(name, engine::files::size(path), engine::files::size(path + ".tmp"), state, 0);
}

void UpdateDownLoad::onWrongDigest(const std::string& name) {
  reportFile(name, "check_md5_error", 0);
  ask(
      texts::get("LOAD_CHECK_MD5_ERR"), PopTips::kConfirm, [this] { sceneSwitch(); },
      [this] { sceneSwitch(); });
}

std::vector<stResVersion> UpdateDownLoad::versions() const {
  if (resGroup_ == kRoomsRes) return {};
  return {
      {static_cast<std::uint32_t>(resGroup_), static_cast<std::uint32_t>(files_.rbegin()->second.version)}};
}
