/*
 * Asks the web service for a new package or new resources and takes the player through them to the
 * login screen. startUpdate sends the question, updateResponse and handleResultDoc sort the
 * answer, and what is offered gets downloaded, then installed or unpacked. The ways that lead on
 * to the login meet in uncomposeEnd, which restarts the game or calls finish; skip goes there for
 * an update that was missed. Each startUpdate empties files_ and offer_, so nothing of an earlier
 * answer is left.
 */
#include "hall/update/login_update.h"

#include <algorithm>
#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "core/util.h"
#include "core/web_request.h"
#include "engine/files.h"
#include "engine/post.h"
#include "engine/settings.h"
#include "ui/update/downloads.h"
#include "ui/update/web_hosts.h"

namespace files = engine::files;
namespace settings = engine::settings;

namespace {

// A stored version below this makes startUpdate drop the downloads: 11700 does, 11710 stays if
// downloads::fit accepts it.
constexpr int kPackagedVersion = 11710;  // of the resources that every package brings along

// "LOGIN_BREAK_POINT"
enum Mark {
  kCheckSent = 9,
  kNoRequest = 10,
  kBadStatus = 11,
  kNoSuccess = 12,
  kAnswered = 13,
  kNotReadable = 14,
  kTooSlow = 15,
  kOtherType = 16,
  kNothingNew = 17,
  kStepEnded = 18,
  kTablesLoaded = 19,
};

constexpr int kCheckingState = 2, kRestartState = 100;  // "GANE_STATE_CODE"
constexpr int kNewPackage = 1, kNewResources = 2;       // "result"
// Bits: 0x01 restarts after a message, 0x81 restarts at once, and 0x80 alone does nothing, since
// uncomposeEnd tests kRestart first.
constexpr int kRestart = 0x01, kWithoutAsking = 0x80;   // "restartpkg"
constexpr int kPatientChecks = 3;  // after so many an optional update that fails is given up

constexpr char kUnpackFailed[] = "UPDATE_UNPACK_FAILED";  // until all of an update could be unpacked
constexpr char kRestartedFor[] = "restarted.data";        // a line for each file: its name and digest

}  // namespace

// failedBefore_ is read once, here. A failure during this run sets the stored flag but not this
// copy, so onUncompressFailed can tell a second failure from a first.
LoginUpdate::LoginUpdate(LoadingLayer& layer, unsigned userId, int lastGameState, std::function<void()> ended)
    : FileUpdate(kHallRes, layer),
      userId_(userId),
      lastGameState_(lastGameState),
      ended_(std::move(ended)),
      failedBefore_(settings::getBool(kUnpackFailed)) {}

void LoginUpdate::startUpdate() {
  CppCallJava::saveBreakPoint(kCheckSent);
  setLoadDesc(texts::get("LOAD_CHECKUPDATE"));
  ++checks_;
  files_.clear();
  offer_ = {};
  auto& user = UserData::getInstance();
  const int version = user.getVersion(kHallRes);
  const bool isPackageNewer = version > 0 && version < kPackagedVersion;
  // A stored version of 0 also clears the downloads, but does not count as a newer package.
  if (version < kPackagedVersion || !downloads::fit(version)) removeDownPath(isPackageNewer);
  updating_ = true;

  // The versions are read again for the query, because removeDownPath may just have changed them.
  const std::string query = formatText(
      "versionCode=%d&Edit=%d&UiTag=%d&GameLastState=%d&LoginBreakPoint=%d&GameLastTime=%s&Log=%d&Type=%d"
      "&Platfom=%s&Userid=%d&Resversion=%d&ComResversion=%d&Libflag=%d",
      CppCallJava::getVersionCode(), CppCallJava::getEdition(), CppCallJava::getUiTag(), lastGameState_,
      session().g_loginBreakPoint, settings::getText("GANE_STATE_OUT_TIME", "0"), 0, 0, "android", userId_,
      user.getVersion(kHallRes), user.getVersion(kCommonRes), settings::getInt("UPDATE_LIB_FLAG"));
  sentAt_ = Util::getTime();
  settings::setInt("GANE_STATE_CODE", kCheckingState);
  const std::string host = web::hostOf(web::kUpdateCheck, failedChecks_);
  const bool asked = web::ask(*this, web::addressOf(web::kUpdateCheck, host), "CHECK_UPDATE", query,
                              [this](const engine::HttpReply& reply) { updateResponse(reply); });
  if (asked) return;
  // Posted, not called directly: checkAgain may call startUpdate again, and this call should have
  // returned by then.
  engine::post(engine::bound(*this, std::function<void()>([this] {
    checkFailed(kNoRequest, "check_update_fail", 0);
    checkAgain();
  })));
}

// Back to the packaged resources. Their version counts even if a full disk doesn't take it.
void LoginUpdate::removeDownPath(bool isPackageNewer) {
  downloads::clear(isPackageNewer);
  FishData::getInstance().loadAppConfig();
  auto& user = UserData::getInstance();
  user.readVersionInfo();
  // Set after readVersionInfo, so that these values stand over whatever it read.
  user.setVersionInfo({kHallRes, kPackagedVersion});
  user.setVersionInfo({kCommonRes, 0});
}

// Without success the status decides: 500 tries the next host, while 200 gives the check up. An
// answer that can't be read also goes to the next host.
void LoginUpdate::updateResponse(const engine::HttpReply& reply) {
  const bool goodStatus = reply.status >= 200 && reply.status < 300;
  if (!reply.success) {
    checkFailed(goodStatus ? kNoSuccess : kBadStatus, "check_statusCode", reply.status);
    return goodStatus ? skip() : checkAgain();
  }
  CppCallJava::saveBreakPoint(kAnswered);
  const engine::JsonDocument document(reply.body);
  if (document.root()) return handleResultDoc(document.root());
  checkFailed(kNotReadable, "check_update_fail", 0);
  checkAgain();
}

void LoginUpdate::checkFailed(int mark, const char* state, int statusCode) {
  CppCallJava::saveBreakPoint(mark);
  postDownState("", 0, 0, state, statusCode);
}

// On each host once.
void LoginUpdate::checkAgain() {
  web::useOtherHost(web::kUpdateCheck);
  // Raised before startUpdate, which picks the host by it. With two hosts the first failure finds
  // checks_ at 1 and asks again, the second finds 2 and skips. Starts after a failed download
  // count in checks_ too.
  ++failedChecks_;
  checks_ < web::countHosts(web::kUpdateCheck) ? startUpdate() : skip();
}

void LoginUpdate::handleResultDoc(const engine::Json& reply) {
  // Notices and screen switches are taken first, so they hold even if the answer came too late or
  // is of another type.
  parseHttpDataForNotice(reply);
  parseHttpDataForScreen(reply);
  const int result = reply["result"].integer();
  const bool ours = reply["type"].integer() == 0;
  if (tookTooLong(reply)) {
    CppCallJava::saveBreakPoint(kTooSlow);
    return skip();
  }
  if (ours && (result == kNewPackage || result == kNewResources)) return parseHttpDataAndProcess(reply);
  CppCallJava::saveBreakPoint(ours ? kNothingNew : kOtherType);
  // Nothing new is a normal end; another type counts as a missed update.
  ours ? uncomposeEnd() : skip();
}

void LoginUpdate::parseHttpDataForNotice(const engine::Json& reply) {
  auto& user = UserData::getInstance();
  // Cleared first, so a repeated check doesn't list the notices twice.
  user.clearNoticeInfo();
  const engine::Json notices = reply["notices"];
  for (size_t i = 0; i < notices.size(); ++i)
    user.addNoticeInfo({notices[i]["title"].text(), notices[i]["content"].text()});
}

// What the host hides, the web service can show again.
void LoginUpdate::parseHttpDataForScreen(const engine::Json& reply) {
  auto& user = UserData::getInstance();
  if (reply["show_accountlogin"].integer() == 1) user.interfaceWord &= ~kHideNicknameLogin;
  // c1 clears bit 3 and c10 clears bit 12. Bits are only cleared here, never set, and only by the
  // value 1.
  for (int n = 1; n <= 10; ++n)
    if (reply["c" + std::to_string(n)].integer() == 1) user.interfaceWord &= ~(1 << (n + 2));
  user.showHallUpdate = reply["showhallupdatebtn"].integer() != 0;
}

// Also keeps both times for the later reports of files. With a limit of 5 seconds, 5,200,000
// microseconds are too long and are reported as 5200 milliseconds; exactly 5,000,000 still pass. A
// limit of 0 or less switches the test off.
bool LoginUpdate::tookTooLong(const engine::Json& reply) {
  maxCheckTime_ = reply["max_checkver_time"].integer();
  // A clock that was set back would give a negative time, so 0 is the least.
  checkTime_ = std::max<std::int64_t>(Util::getTime() - sentAt_, 0);
  if (maxCheckTime_ <= 0 || checkTime_ <= maxCheckTime_ * std::int64_t{1'000'000}) return false;
  postDownState("", 0, 0, "check_update_timeout", 0, checkTime_ / 1000, maxCheckTime_);
  return true;
}

void LoginUpdate::parseHttpDataAndProcess(const engine::Json& reply) {
  if (!onParseResultDoc(reply)) {
    checkFailed(kNotReadable, "check_update_fail", 0);
    return skip();
  }
  if (reply["clearres"].integer() == 1) removeDownPath();
  // offer_ is still empty here, so uncomposeEnd has no restart to do. Past this line files_ holds
  // at least one file, which offerPackage and onProgress rely on when they take the first.
  if (files_.empty()) return uncomposeEnd();
  offer_ = {.package = reply["result"].integer() == kNewPackage,
            .optional = reply["updatetype"].integer() != 0,
            .restart = reply["restartpkg"].integer(),
            .text = reply["updatetext"].text()};
  if (offer_.package) {
    // downLoadEnd recognises a package by this type, whatever the parsing had set.
    for (auto& [name, file] : files_) file.type = stResInfo::kPackage;
    const std::string installed = settings::getText("LAST_INSTALL_APK");
    // The package of an earlier offer is deleted, unless this offer uses the same path: that file
    // may still be good.
    if (!installed.empty() && installed != files_.begin()->second.path) {
      files::remove(installed);
      settings::setText("LAST_INSTALL_APK", "");
    }
  }
  procStartDownloadAndTips();
}

void LoginUpdate::procStartDownloadAndTips() {
  if (offer_.package) return offerPackage();
  const auto start = [this] {
    showDowningTips(0, 0, 1, static_cast<int>(files_.size()));
    startDownload();
  };
  // Resources can't be refused: both answers start the download, and without a text it starts
  // unasked.
  offer_.text.empty() ? start() : ask(offer_.text, PopTips::kConfirm, start, start);
}

void LoginUpdate::offerPackage() {
  const std::string question =
      offer_.text.empty() ? texts::get("UPDATE_TIP_0", files_.begin()->second.size) : offer_.text;
  const auto start = [this] { startDownload(); };
  // Refusing an optional package leads to the login, refusing a required one ends the game.
  if (offer_.optional) return ask(question, PopTips::kConfirmCancle, start, [this] { skip(); });
  ask(question, PopTips::kConfirmClose, start, [] { SceneMgr::end(); });
}

// A file of an earlier start that is not the right one ends the step; the next start loads it again.
void LoginUpdate::startDownload() {
  for (auto& [name, file] : files_) {
    if (!files::exists(file.path) || checkMD5Valid(file)) continue;
    files::remove(file.path);
    // Leaves at the first wrong file, because onWrongDigest already ends the whole step.
    return onWrongDigest(name);
  }
  downLoadOne();
}

void LoginUpdate::onWrongDigest(const std::string& name) {
  postDownState(name, 0, 0, "check_md5_error", 0);
  skip();
}

void LoginUpdate::onDownLoadFailed(const char* question) {
  // checks_ counts every startUpdate, so the question comes up to the third check and an optional
  // update is dropped from the fourth on. Yes repeats the whole check, not just the download.
  if (offer_.optional && checks_ > kPatientChecks) return skip();
  ask(
      texts::get(question), PopTips::kConfirmCancle, [this] { startUpdate(); },
      [this] { offer_.optional ? skip() : SceneMgr::end(); });
}

// The host installs a package, and ends the game for that. Where it does not, or the player refuses, he goes
// on without or finds the question again.
void LoginUpdate::downLoadEnd() {
  const auto package =
      std::ranges::find_if(files_, [](const auto& file) { return file.second.type == stResInfo::kPackage; });
  if (package != files_.end()) {
    reportFile(package->first, "install_confirm");
    // Stored before the install, which may end the game; a later offer finds the old file by it
    // and removes it.
    settings::setText("LAST_INSTALL_APK", package->second.path);
    CppCallJava::install(package->second.path);
    return offer_.optional ? skip() : offerPackage();
  }
  setLoadDesc(texts::get("LOAD_UNCOMPOSE"));
  startUncompressFile();
}

// A part without a file in this update keeps its present version: with hall resources alone, only
// kHallRes changes. If several files have the same type, the last in the order of files_ counts.
std::vector<stResVersion> LoginUpdate::versions() const {
  int hall = UserData::getInstance().getVersion(kHallRes);
  int common = UserData::getInstance().getVersion(kCommonRes);
  for (const auto& [name, file] : files_) {
    if (file.type == stResInfo::kResources) hall = file.version;
    if (file.type == stResInfo::kCommonResources) common = file.version;
  }
  return {{kHallRes, static_cast<std::uint32_t>(hall)}, {kCommonRes, static_cast<std::uint32_t>(common)}};
}

// There was no room beside the version of before: that goes, and the next start loads everything again. When that
// has not helped, the player goes on without: a full disk would start the game for ever.
void LoginUpdate::onUncompressFailed() {
  // Stored before the restart, so that the next start finds it in failedBefore_.
  settings::setBool(kUnpackFailed, true);
  if (failedBefore_) return skip();
  removeDownPath();
  CppCallJava::reStartPkg();
}

void LoginUpdate::uncompressEnd() {
  // Only a complete unpacking clears the mark, and a later failure then gets its one restart
  // again.
  settings::remove(kUnpackFailed);
  uncomposeEnd();
}

// Nothing was installed, so there is nothing to restart for.
void LoginUpdate::skip() {
  session().missedUpdate = true;
  // Must come before uncomposeEnd, which would restart for the bits of the offer.
  offer_.restart = 0;
  uncomposeEnd();
}

void LoginUpdate::uncomposeEnd() {
  CppCallJava::saveBreakPoint(kStepEnded);
  if (offer_.restart & kRestart && !hasRestarted()) {
    settings::setInt("UPDATE_LIB_FLAG", 1);
    const auto restart = [this] { restartOnce(); };
    if (offer_.restart & kWithoutAsking) return restart();
    return ask(texts::get("NEED_RESTART"), PopTips::kConfirm, restart, restart);
  }
  finish();
}

void LoginUpdate::finish() {
  updating_ = false;
  // Before the tables load, so that files which just arrived are looked up anew.
  files::forgetLookUps();
  FishData::getInstance().loadFishConfig();
  CppCallJava::saveBreakPoint(kTablesLoaded);
  // The copy keeps the function alive should the call destroy this object; no member may be used
  // after it.
  const auto ended = ended_;  // it may end this step
  ended();
}

// The web service may offer the same files at every start.
bool LoginUpdate::hasRestarted() const {
  // The leading line break lets the first line match like the others, and a name is found only as
  // a whole line, not as the end of a longer one. A known name with a new digest counts as not yet
  // restarted for.
  const std::string known = "\n" + files::read(files::writablePath() + kRestartedFor);
  return std::ranges::all_of(files_, [&](const auto& file) {
    return known.find("\n" + file.first + " " + file.second.md5 + "\n") != known.npos;
  });
}

// What cannot be written down would restart the game for ever.
void LoginUpdate::restartOnce() {
  const std::string path = files::writablePath() + kRestartedFor;
  std::string known = files::read(path);
  for (const auto& [name, file] : files_) known += name + " " + file.md5 + "\n";
  // Written before the restart, and the game restarts only if that succeeded; otherwise it goes on
  // to the login.
  if (!files::write(path, known)) return finish();
  settings::setInt("GANE_STATE_CODE", kRestartState);
  CppCallJava::reStartPkg();
}

int LoginUpdate::onProgress() {
  if (!updating_) return 100;
  if (!offer_.package) return getPrecent();
  const stResInfo& package = files_.begin()->second;
  if (package.expected <= 0) return 0;
  showDowningTips(package.received, package.expected, 1, 1);
  // Stops at 99, because 100 says that no update runs: 30 of 60 bytes give 49.
  return static_cast<int>(std::min<std::int64_t>(package.received * 99 / package.expected, 99));
}

void LoginUpdate::postDownState(const std::string& name, std::int64_t resLens, std::int64_t tmpResLens,
                                const char* state, int statusCode, std::int64_t httpUseTime,
                                int maxCheckVerTime) {
  web::report(web::reportAddress(), "POST_DOWN_STATE",
              formatText("tag=Fishing&Downres=%s&ResLens=%d&TmpResLens=%d&Downstate=%s&StatusCode=%d"
                         "&Httpusetime=%d&Maxcheckvertime=%d",
                         name, resLens, tmpResLens, state, statusCode, httpUseTime, maxCheckVerTime));
}

void LoginUpdate::reportFile(const std::string& name, const char* state, int statusCode) {
  // The name must be a key of files_, as the index operator would add an entry for an unknown one.
  // Both the finished file and its ".tmp" are measured, so a report shows how far a download came.
  const std::string& path = files_[name].path;
  postDownState(name, files::size(path), files::size(path + ".tmp"), state, statusCode, checkTime_ / 1000,
                maxCheckTime_);
}
