#include "ui/update/downloads.h"

#include <algorithm>
#include <mutex>

#include "core/util.h"
#include "engine/files.h"

namespace files = engine::files;

namespace downloads {
namespace {

constexpr char kManifest[] = "resources.manifest", kSettings[] = "reset_data.conf";

std::string folder() {
  return ResVersions::downloadFolder();
}
// No download can have such names (file_update.cpp).
std::string unfinished() {  // has a folder for each update
  return files::writablePath() + "unpacking.data/";
}
std::string whole() {  // is there from the moment in which an update counts until all of it is in place
  return files::writablePath() + "unpacked.data";
}

// Of all updates. One that was left goes on with its last archive, beside the next one.
std::mutex change;

bool finish() {
  if (!files::isFolder(whole())) return true;
  if (files::moveInto(whole(), folder())) return files::removeFolder(whole());
  clear();  // there are parts of two versions
  return false;
}

// Those that are empty or damaged would only hide the packaged ones.
void removeAllButSettings(const std::string& place) {
  for (const std::string& name : files::list(place)) {
    const std::string path = files::join(place, name);
    if (files::isFolder(path)) {
      removeAllButSettings(path);
      if (files::list(path).empty()) files::removeFolder(path);
    } else if (name != kSettings || Util::parseConfigFile(path).empty()) {
      files::remove(path);
    }
  }
}

std::string newFolder() {
  static int count = 0;
  return unfinished() + std::to_string(++count) + "/";
}

}  // namespace

void finishUpdate() {
  const std::lock_guard lock(change);
  files::removeFolder(unfinished());
  finish();
}

bool fit(int hallVersion) {
  return Util::checkResMainfest(folder(), kManifest, hallVersion);
}

// The hall's version goes first: without it, what is left when the game is killed meanwhile goes at the next start.
// Only the settings go before it where the package is newer: it alone tells so.
void clear(bool isPackageNewer) {
  if (isPackageNewer) Util::deletedir(folder(), "*.conf");
  for (const std::string& place : {whole() + "/", folder()})
    files::remove(place + ResVersions::getVersionFileName(kHallRes));
  removeAllButSettings(folder());
  files::removeFolder(whole());
}

NewFiles::NewFiles() : folder_(newFolder()) {}

NewFiles::~NewFiles() {
  if (files::isFolder(folder_)) files::removeFolder(folder_);
}

bool NewFiles::unpack(const std::string& archive) {
  return Util::uncompress(archive, folder_, names_);
}

bool NewFiles::takePlace(const std::vector<stResVersion>& versions) {
  const std::lock_guard lock(change);
  const bool isComplete =
      writeManifest(versions) && std::ranges::all_of(versions, [this](const stResVersion& version) {
        return ResVersions::write(folder_, version);
      });
  return isComplete && files::rename(folder_, whole()) && finish();
}

bool NewFiles::writeManifest(const std::vector<stResVersion>& versions) const {
  const std::string before = files::read(folder() + kManifest), path = folder_ + kManifest;
  if (!(before.empty() ? files::remove(path) : files::write(path, before))) return false;
  const auto hall = std::ranges::find(versions, std::uint32_t{kHallRes}, &stResVersion::module);
  return hall == versions.end()
             ? Util::renewResMainfest(folder_, kManifest, names_)
             : Util::addResMainfest(folder_, kManifest, names_, static_cast<int>(hall->version));
}

}  // namespace downloads
