/*
 * Carries an update from its list to the unpacked files, one file at a time in the order of their
 * names. `downLoadOne` starts the first download that is needed, and its success leads back there
 * until none is left. Then each archive is unpacked in the background, and the result starts the
 * next one; the last also puts the new files in place. The flags in `files_` are the only memory
 * of how far this is, so each step looks there for what to do next.
 */
#include "ui/update/file_update.h"

#include <algorithm>
#include <cctype>
#include <sstream>
#include <string_view>
#include <utility>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/texts.h"
#include "core/util.h"
#include "engine/files.h"
#include "engine/post.h"
#include "engine/settings.h"
#include "ui/loading_layer.h"

namespace files = engine::files;

namespace {

constexpr int kRangeNotSatisfiable = 416;
constexpr int kVersionWithSizes = 1139;  // older packages have no text for them

// Below the game's folder, and none of the files there that the game keeps for itself: accounts and versions,
// settings, the key of the protected files, unpacked resources.
bool isFileOfUpdates(std::string_view name) {
  // Takes an unsigned char because std::iscntrl is undefined for negative values, which bytes
  // beyond ASCII can be.
  const auto isControl = [](unsigned char c) { return std::iscntrl(c) != 0; };
  // Refusing control characters also keeps newlines out of names, which `removeOlderArchives`
  // needs for its list.
  if (name.find('\\') != name.npos || std::ranges::any_of(name, isControl)) return false;
  if (name.substr(0, name.find('/')) == "downresoure") return false;
  // Matches anywhere in the name, so "a.database/b" is refused as well.
  for (const char* own : {".data", ".db", ".key"})
    if (name.find(own) != name.npos) return false;
  for (std::string_view rest = name;;) {
    // Goes through the parts between slashes. An empty one is refused, and with it an empty name,
    // "/a", "a//b" and "a/".
    const std::string_view part = rest.substr(0, rest.find('/'));
    if (part.empty() || part == "." || part == "..") return false;
    if (part.size() == rest.size()) return true;
    rest.remove_prefix(part.size() + 1);
  }
}

bool isDigest(const std::string& text) {
  return text.size() == 32 &&
         std::ranges::all_of(text, [](unsigned char c) { return std::isxdigit(c) != 0; });
}

int typeOf(const std::string& kind) {
  if (kind == "APK") return stResInfo::kPackage;
  if (kind == "SO") return stResInfo::kLibrary;
  // Any kind that is not known counts as ordinary resources.
  return kind == "RES_COM" ? stResInfo::kCommonResources : stResInfo::kResources;
}

}  // namespace

// The layer is held weakly, so it can go before the update does; texts are then dropped.
FileUpdate::FileUpdate(int resGroup, LoadingLayer& layer)
    : resGroup_(resGroup), layer_(engine::weak(&layer)) {}

bool FileUpdate::onParseResultDoc(const engine::Json& reply) {
  files_.clear();
  baseAddress_ = reply["url"].text();
  const engine::Json list = reply["updateres"];
  for (size_t i = 0; i < list.size(); ++i) {
    const std::string name = list[i]["resname"].text();
    if (!isFileOfUpdates(name)) {
      // One bad name rejects the whole list, including the files read before it.
      files_.clear();
      return false;
    }
    stResInfo file;
    file.md5 = list[i]["md5"].text();
    file.version = list[i]["version"].integer();
    file.type = typeOf(list[i]["restype"].text());
    file.size = list[i]["size"].text("0");
    file.path = files::writablePath() + name;
    // If a name comes twice, the first entry stays.
    files_.try_emplace(name, std::move(file));
  }
  return true;
}

bool FileUpdate::checkMD5Valid(stResInfo& file) const {
  // The shape is tested first, so an empty or malformed digest matches nothing, whatever the
  // file's own digest comes out as, and no file is read for it.
  file.downloaded = isDigest(file.md5) && Util::getMd5OfFile(file.path) == file.md5;
  return file.downloaded;
}

// A file left by an earlier update is used when it is the right one, else loaded again.
void FileUpdate::downLoadOne() {
  for (auto& [name, file] : files_) {
    if (file.downloaded) continue;
    if (files::exists(file.path)) {
      // A match also sets `downloaded`, so later rounds pass over the file without computing its
      // digest again.
      if (checkMD5Valid(file)) continue;
      files::remove(file.path);
    }
    // Returns after starting one download; `onProcDownTaskSucc` calls this method again for the
    // next.
    return reDownLoadTask(name, file);
  }
  downLoadEnd();
}

void FileUpdate::reDownLoadTask(const std::string& name, stResInfo& file) {
  reportFile(name, "download_request");
  // Must be read before the download starts, while the size is still that of the part left from
  // earlier.
  file.continued = files::size(file.path + ".tmp") > 0;
  engine::Download job;
  job.url = baseAddress_ + name;
  job.path = file.path;
  job.id = name;
  job.progress = [this](const std::string& id, std::int64_t received, std::int64_t total) {
    files_[id].received = received;
    files_[id].expected = total;
  };
  job.done = [this](const std::string& id) { onProcDownTaskSucc(id); };
  job.failed = [this](const std::string& id, const engine::DownloadFailure& failure) {
    onProcDownTaskFail(id, failure);
  };
  engine::download(*this, std::move(job));
}

void FileUpdate::onProcDownTaskSucc(const std::string& name) {
  reportFile(name, "download_completed");
  stResInfo& file = files_[name];
  if (checkMD5Valid(file)) return downLoadOne();
  files::remove(file.path);
  // A wrong digest after a continued download earns another try. The flag is set anew for it, so
  // if no part is left by then, a second wrong digest goes to `onWrongDigest`.
  if (file.continued) return reDownLoadTask(name, file);  // the part may have been an older file's
  onWrongDigest(name);
}

void FileUpdate::onProcDownTaskFail(const std::string& name, const engine::DownloadFailure& failure) {
  reportFile(name, "download_cancle", failure.status);
  const bool isDiskFull = failure.kind == engine::DownloadFailure::Kind::disk;
  // After other failures the part stays, and the next try can continue it. Here deleting it frees
  // the space, or lets the next try start from the first byte.
  if (isDiskFull || failure.status == kRangeNotSatisfiable) {  // what is there cannot be continued
    files::remove(files_[name].path + ".tmp");
    files::remove(files_[name].path);
  }
  onDownLoadFailed(isDiskFull ? "UPDATE_DISK_FULL" : "UPDATE_TIP_2");
}

void FileUpdate::startUncompressFile() {
  newFiles_ = std::make_shared<downloads::NewFiles>();
  uncompressOne();
}

void FileUpdate::uncompressOne() {
  // Finds nothing for an empty list too, which then goes straight to `uncompressEnd`.
  const auto next = std::ranges::find_if(files_, [](const auto& file) { return !file.second.unpacked; });
  if (next != files_.end()) return uncompressFile(next->first, next->second);
  removeOlderArchives();
  uncompressEnd();
}

void FileUpdate::uncompressFile(const std::string& name, const stResInfo& file) {
  // Shared by both functions below, which run after this method has returned: the first writes the
  // result, the second reads it.
  const auto ok = std::make_shared<bool>(false);
  // The map is handled in its own order, so its last name is also the last archive to be unpacked.
  const bool isLast = name == files_.rbegin()->first;
  // `versions()` is called here, before the background work begins, and not in it. The job has its
  // own share of the new files, so their folder isn't deleted under it if this object lets go of
  // them.
  engine::inBackground(
      *this,
      [ok, isLast, archive = file.path, newFiles = newFiles_, versions = versions()] {
        *ok = newFiles->unpack(archive) && (!isLast || newFiles->takePlace(versions));
      },
      [this, ok, name] { uncompressResult(name, *ok); });
}

// The archive stays, so that an update that is interrupted later does not load it again.
void FileUpdate::uncompressResult(const std::string& name, bool ok) {
  reportFile(name, ok ? "compose_sucess" : "compose_fail");
  // Taking the place of the old files writes new versions, so they are read again before anything
  // goes on.
  UserData::getInstance().readVersionInfo();
  stResInfo& file = files_[name];
  if (!ok) {
    files::remove(file.path);
    // With the last share gone, the destructor deletes what was unpacked so far.
    newFiles_.reset();
    return onUncompressFailed();
  }
  file.unpacked = true;
  uncompressOne();
}

// Of the update before this one, or they would fill the device.
void FileUpdate::removeOlderArchives() {
  // One list for each group, so that an update of one does not delete the archives of another.
  const std::string key = "UPDATE_ARCHIVES_" + std::to_string(resGroup_);
  std::string names;
  for (const auto& [name, file] : files_) names += name + "\n";
  // The old list must be read before the new one replaces it. With "a.zip" and "b.zip" in it and
  // "b.zip" and "c.zip" in this update, "a.zip" is deleted and the other two are stored.
  std::istringstream older(engine::settings::getText(key));
  for (std::string name; std::getline(older, name);)
    if (!files_.contains(name)) files::remove(files::writablePath() + name);
  engine::settings::setText(key, names);
}

int FileUpdate::getPrecent() {
  if (files_.empty()) return 0;
  const int count = static_cast<int>(files_.size());
  int done = 0;
  stResInfo current;
  for (const auto& [name, file] : files_) {
    if (file.downloaded)
      ++done;
    else if (file.expected > 0)
      current = file;
  }
  // Stays 0 until the expected size is known, which also avoids a division by zero.
  const double part = current.expected > 0
                          ? static_cast<double>(current.received) / static_cast<double>(current.expected)
                          : 0;
  // With one of four files done and the next half loaded, this is 1.5 * 99 / 4, cut to 37. The
  // limit holds even if more bytes arrive than were expected.
  const int percent = std::min(static_cast<int>((done + part) * 99 / count), 99);
  // At 0 and 99 the text on the layer is left alone.
  if (percent >= 1 && percent <= 98) showDowningTips(current.received, current.expected, done + 1, count);
  return percent;
}

void FileUpdate::setLoadDesc(const std::string& text) {
  if (const auto layer = layer_.lock()) layer->setLoadDesc(text);
}

void FileUpdate::showDowningTips(std::int64_t received, std::int64_t expected, int index, int count) {
  constexpr std::int64_t kKilobyte = 1024, kMegabyte = 1024 * 1024;
  // Megabytes keep their fraction, while kilobytes are shown whole.
  const auto megabytes = [](std::int64_t bytes) { return static_cast<double>(bytes) / kMegabyte; };
  if (CppCallJava::getVersionCodeApk() <= kVersionWithSizes ||
      expected < kKilobyte)  // not known yet, or not worth a number
    setLoadDesc(texts::get("LOAD_DOWNING"));
  else if (expected < kMegabyte)
    setLoadDesc(texts::get("LOAD_DOWNING_KB", received / kKilobyte, expected / kKilobyte, index, count));
  else
    setLoadDesc(texts::get("LOAD_DOWNING_MB", megabytes(received), megabytes(expected), index, count));
}

void FileUpdate::ask(const std::string& text, PopTips::BtnType buttons, Answer confirmed, Answer refused) {
  const auto layer = layer_.lock();
  if (!layer) {
    // Called at once, before `ask` returns. The test is needed because `refused` is empty by
    // default.
    if (refused) refused();
    return;
  }
  const auto closing = [this](Answer answer) {
    return BaseView::closing(engine::bound(*this, std::move(answer)));
  };
  const auto tips = layer->showTips(text, buttons);
  tips->confirmCallback = closing(std::move(confirmed));
  // Closing the question without an answer counts as refusing.
  tips->cancelCallback = tips->closeCallback = closing(std::move(refused));
}
