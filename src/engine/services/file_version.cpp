/*
 * Tells whether a file is still as it was, by a cheap count of changes first and by its stamp on
 * disk only if that count moved.
 */
#include "engine/services/file_version.h"

#include <sys/stat.h>

#include "engine/files.h"

namespace engine {

FileVersion::FileVersion(std::string path)
    : path_(std::move(path)), changes_(files::changes(path_)), stamp_(stamp(path_)) {}

FileVersion::Stamp FileVersion::stamp(const std::string& path) {
  struct stat status{};
  if (::stat(path.c_str(), &status) != 0) return {};
  return {status.st_ino, status.st_size, status.st_mtim.tv_sec, status.st_mtim.tv_nsec};
}

bool FileVersion::isCurrent() {
  const uint64_t changes = files::changes(path_);
  if (changes == changes_) return stamp_.size >= 0;
  if (stamp_.size < 0 || stamp(path_) != stamp_) return false;
  // The file is the same, so the new count is kept and the next call is cheap again.
  changes_ = changes;
  return true;
}

}  // namespace engine
