/*
 * Writes a file under a temporary name and puts it in place by a rename. The constructor opens the
 * temporary file, write remembers any failure in good_, and commit refuses to go on after one.
 * While file_ is open, the destructor closes and removes what was not committed.
 */
#include "engine/services/new_file.h"

#include <fcntl.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstdio>

#include "engine/files.h"

namespace engine {
namespace {

constexpr std::string_view kUnfinished = ".new";

// Two threads may write the same file.
std::string besides(const std::string& path) {
  static std::atomic<unsigned> count{0};
  return path + "." + std::to_string(++count) + std::string(kUnfinished);
}

}  // namespace

// Some file systems cannot; there the name is as safe as it gets.
void syncFolderOf(const std::string& path) {
  const int folder = ::open(path.substr(0, path.rfind('/') + 1).c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (folder < 0) return;
  ::fsync(folder);
  ::close(folder);
}

bool isUnfinished(std::string_view name) {
  if (!name.ends_with(kUnfinished)) return false;
  name.remove_suffix(kUnfinished.size());
  const size_t dot = name.find_last_not_of("0123456789");
  // "a.txt.12.new" is cut to "a.txt.12", where digits follow the last dot: true. "notes.new" has
  // no number: false.
  return dot != name.npos && dot + 1 < name.size() && name[dot] == '.';
}

bool writeAll(int file, std::string_view bytes) {
  while (!bytes.empty()) {
    const ssize_t written = ::write(file, bytes.data(), bytes.size());
    if (written < 0 && errno == EINTR) continue;
    // Zero counts as failure too, or the loop might never end.
    if (written <= 0) return false;
    bytes.remove_prefix(static_cast<size_t>(written));
  }
  return true;
}

NewFile::NewFile(const std::string& path, Readers readers) : path_(path), temporary_(besides(path)) {
  ::unlink(temporary_.c_str());  // left by a process that was killed
  const mode_t mode = readers == Readers::all ? 0666 : 0600;
  file_ = ::open(temporary_.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
  good_ = file_ >= 0;
}

NewFile::~NewFile() {
  if (file_ < 0) return;
  ::close(file_);
  ::unlink(temporary_.c_str());
}

bool NewFile::write(std::string_view bytes) {
  return good_ = good_ && writeAll(file_, bytes);
}

bool NewFile::commit() {
  // The bytes must reach the disk before the rename, or a crash could leave the name on an
  // incomplete file.
  if (!good_ || ::fsync(file_) != 0) return false;
  if (::rename(temporary_.c_str(), path_.c_str()) != 0) return false;
  ::close(file_);
  // Tells the destructor that nothing is left to close or remove.
  file_ = -1;
  syncFolderOf(path_);
  files::changed(path_);
  return true;
}

}  // namespace engine
