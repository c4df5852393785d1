/*
 * Finds and reads files by name in the search folders, and writes, moves and removes them by path
 * in the writable folder. Relative names to read go through `find`, relative paths to change
 * through `fullPath`. Both rely on LookUps, which holds the folders, the answers found so far, the
 * damaged files and the counts of changes behind one mutex. Code that renames or removes a known
 * path then calls `changed` or `forgetLookUps`, or `find` would go on giving old answers. Helpers
 * that take a LookUps expect the mutex to be held already.
 */
#include "engine/files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <mutex>
#include <unordered_map>
#include <unordered_set>

#include "engine/lasting.h"
#include "engine/services/new_file.h"
#include "engine/services/report.h"

namespace engine::files {
namespace {

namespace fs = std::filesystem;

std::string fullFolder(const std::string& folder) {
  std::error_code error;
  // Joining with an empty name leaves exactly one slash at the end. Made absolute, the folder
  // outlasts a change of working directory.
  return join(fs::absolute(folder.empty() ? "." : folder, error).string(), "");
}

struct LookUps {
  std::mutex mutex;
  std::string writable, packaged = fullFolder("");
  std::vector<std::string> folders{""};
  // A file that appears by other means stays a miss until `changed` or a full forgetting.
  std::unordered_map<std::string, std::string> found;  // by the name asked for; misses are empty
  std::unordered_set<std::string> damaged;             // full paths that are passed over
  // Counted by bare file name: a name can be asked for in many spellings.
  std::unordered_map<std::string, uint64_t> changes;
  // Counts for every name at once, so nothing has to be listed when folders change.
  uint64_t changesOfAll = 0;
};

LookUps& lookUps() {
  return lasting<LookUps>();
}

std::string bareName(const std::string& path) {
  // Without a slash, npos + 1 is 0 and the whole path is the name.
  return path.substr(path.rfind('/') + 1);
}

bool isFull(const std::string& path) {
  return path.starts_with('/');
}

bool isFile(const std::string& path) {
  struct stat status{};
  return ::stat(path.c_str(), &status) == 0 && S_ISREG(status.st_mode);
}

std::string search(const LookUps& all, const std::string& name) {
  // The first folder that has the file wins; a damaged copy lets a later folder serve.
  for (const std::string& folder : all.folders) {
    std::string path = join(isFull(folder) ? folder : join(all.packaged, folder), name);
    if (!all.damaged.contains(path) && isFile(path)) return path;
  }
  return {};
}

void forgetAll(LookUps& all) {
  all.found.clear();
  all.damaged.clear();
  ++all.changesOfAll;
}

// Every spelling of the name is looked up anew.
void forget(LookUps& all, const std::string& bareName) {
  ++all.changes[bareName];
  // "b.png" also forgets "ab.png", which costs no more than another look.
  std::erase_if(all.found, [&](const auto& entry) { return entry.first.ends_with(bareName); });
}

bool makeParent(const std::string& path) {
  return makeFolder(path.substr(0, path.rfind('/') + 1));
}

bool writeWhole(const std::string& path, std::string_view bytes, NewFile::Readers readers) {
  const std::string target = fullPath(path);
  if (target.empty() || !makeParent(target)) return false;
  NewFile file(target, readers);
  const bool written = file.write(bytes) && file.commit();
  if (!written) report("cannot write " + target);
  return written;
}

// A file, or a folder with all that it holds. Each folder is synced once: doing so for each file takes a phone
// half a minute.
bool moveOver(const std::string& from, const std::string& to) {
  if (isFolder(from) && isFolder(to)) {
    // Folders are merged: what only the target holds stays. The first failure stops the rest, and
    // what was moved by then stays moved.
    const bool moved = std::ranges::all_of(
        list(from), [&](const std::string& name) { return moveOver(join(from, name), join(to, name)); });
    syncFolderOf(join(to, ""));
    return moved;
  }
  std::error_code error;
  // A rename cannot put a file over a folder or a folder over a file, so the target goes first. A
  // file over a file is replaced in one step.
  if (isFolder(from) || isFolder(to)) fs::remove_all(to, error);
  return ::rename(from.c_str(), to.c_str()) == 0;
}

}  // namespace

std::string writablePath() {
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  return all.writable;
}

void setWritablePath(std::string folder) {
  // An empty folder stays empty, and `fullPath` then leaves relative paths relative.
  if (!folder.empty()) folder = fullFolder(folder);
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  all.writable = std::move(folder);
  forgetAll(all);
}

void setPackagedRoot(std::string folder) {
  folder = fullFolder(folder);
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  all.packaged = std::move(folder);
  forgetAll(all);
}

std::string packaged(const std::string& path) {
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  return join(all.packaged, path);
}

void setSearchPaths(std::vector<std::string> folders) {
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  all.folders = std::move(folders);
  forgetAll(all);
}

std::vector<std::string> searchPaths() {
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  return all.folders;
}

std::string join(std::string_view folder, std::string_view name) {
  // Without this the name would gain a slash in front and become a full path.
  if (folder.empty()) return std::string(name);
  while (folder.ends_with('/')) folder.remove_suffix(1);
  while (name.starts_with('/')) name.remove_prefix(1);
  // "/a/" and "/b" give "/a/b"; the root loses its slash above and gets it back here.
  return std::string(folder).append("/").append(name);
}

std::string find(const std::string& name) {
  if (name.empty()) return {};
  if (isFull(name)) return isFile(name) ? name : std::string();
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  const auto known = all.found.find(name);
  if (known != all.found.end()) return known->second;
  return all.found[name] = search(all, name);
}

std::string fullPath(const std::string& path) {
  // Locks the mutex through `writablePath`, so it must not be called while that is held. An empty
  // path stays empty, which the callers that write or remove take as a failure.
  return path.empty() || isFull(path) ? path : join(writablePath(), path);
}

bool exists(const std::string& name) {
  return !find(name).empty();
}

bool isFolder(const std::string& path) {
  struct stat status{};
  return ::stat(fullPath(path).c_str(), &status) == 0 && S_ISDIR(status.st_mode);
}

int64_t size(const std::string& name) {
  struct stat status{};
  // A miss is an empty path, for which stat fails, so it gives -1 like any other failure.
  return ::stat(find(name).c_str(), &status) == 0 ? status.st_size : -1;
}

void forgetLookUps() {
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  forgetAll(all);
}

uint64_t changes(const std::string& name) {
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  const auto own = all.changes.find(bareName(name));
  // Both parts only grow, so the sum does not return to an earlier value: 2 for all and 3 of its
  // own give 5, and new search paths make it 6.
  return all.changesOfAll + (own == all.changes.end() ? 0 : own->second);
}

void changed(const std::string& path) {
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  const std::string name = bareName(path);
  // A file that was written anew gets another chance under each path with its name.
  std::erase_if(all.damaged, [&](const std::string& damaged) { return bareName(damaged) == name; });
  forget(all, name);
}

bool passOver(const std::string& path, const std::string& name) {
  if (path.empty() || isFull(name)) return false;
  LookUps& all = lookUps();
  const std::lock_guard lock(all.mutex);
  // Marked before the search, so that the search shows whether another folder has a copy. If none
  // has, the mark is taken back and the file can still be found.
  const bool isNew = all.damaged.insert(path).second;  // else another thread was quicker
  if (search(all, name).empty()) {
    all.damaged.erase(path);
    return false;
  }
  if (isNew) {
    forget(all, bareName(path));
    report("damaged: " + path);
  }
  return true;
}

std::string read(const std::string& name) {
  const std::string path = find(name);
  const int file = path.empty() ? -1 : ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
  if (file < 0) return {};
  struct stat status{};
  // The size is asked of the open file, so a replacement under the same path cannot mix two files.
  // Bytes appended later are not read.
  std::string bytes(::fstat(file, &status) == 0 ? static_cast<size_t>(status.st_size) : 0, '\0');
  size_t filled = 0;
  while (filled < bytes.size()) {
    const ssize_t count = ::read(file, bytes.data() + filled, bytes.size() - filled);
    // A signal broke in before anything was read, so the same place is tried again.
    if (count < 0 && errno == EINTR) continue;
    if (count < 0) report("cannot read " + path);
    if (count <= 0) break;
    filled += static_cast<size_t>(count);
  }
  ::close(file);
  // After an error or a file that shrank, what was read so far is returned without the zeros
  // behind it.
  bytes.resize(filled);
  return bytes;
}

bool write(const std::string& path, std::string_view bytes) {
  return writeWhole(path, bytes, NewFile::Readers::all);
}

bool writePrivate(const std::string& path, std::string_view bytes) {
  return writeWhole(path, bytes, NewFile::Readers::ownerAlone);
}

bool makeFolder(const std::string& path) {
  std::error_code error;
  fs::create_directories(fullPath(path), error);
  // create_directories also returns false for a folder that was there already, so the disk is
  // asked instead.
  return isFolder(path);
}

bool remove(const std::string& path) {
  const std::string target = fullPath(path);
  if (target.empty()) return false;
  // A file that was not there counts as removed. errno is read before `changed` can overwrite it.
  const bool gone = ::unlink(target.c_str()) == 0 || errno == ENOENT;
  changed(target);
  return gone;
}

bool removeFolder(const std::string& path) {
  const std::string target = fullPath(path);
  if (target.empty()) return false;
  std::error_code error;
  fs::remove_all(target, error);
  // The names that lay inside are not known any more, so all are forgotten.
  forgetLookUps();
  return !error;
}

bool emptyFolder(const std::string& path) {
  const std::string target = fullPath(path);
  if (target.empty()) return false;
  for (const std::string& name : list(target)) {
    std::error_code error;
    fs::remove_all(join(target, name), error);
  }
  forgetLookUps();
  // Judged by what is left, so one failed removal does not keep the others from being tried.
  return list(target).empty();
}

bool rename(const std::string& from, const std::string& to) {
  const std::string source = fullPath(from), target = fullPath(to);
  if (source.empty() || target.empty() || !makeParent(target)) return false;
  // Asked beforehand, because the source is gone after the rename.
  const bool ofFolder = isFolder(source);
  if (::rename(source.c_str(), target.c_str()) != 0) return false;
  syncFolderOf(target);
  if (ofFolder) forgetLookUps();
  changed(source);
  changed(target);
  return true;
}

bool moveInto(const std::string& from, const std::string& to) {
  const std::string source = fullPath(from), target = fullPath(to);
  const bool moved = isFolder(source) && makeFolder(target) && moveOver(source, target);
  // After a failure too, as some files may have moved already.
  forgetLookUps();
  return moved;
}

void removeUnfinished(const std::string& folder) {
  std::vector<fs::path> left;
  std::error_code error;
  for (fs::recursive_directory_iterator entry(fullPath(folder), error), end; !error && entry != end;
       entry.increment(error))
    if (isUnfinished(entry->path().filename().string())) left.push_back(entry->path());
  // Unlinked only after the walk, which could otherwise skip or repeat entries.
  for (const fs::path& file : left) ::unlink(file.c_str());
}

std::vector<std::string> list(const std::string& folder) {
  std::vector<std::string> names;
  std::error_code error;
  for (fs::directory_iterator entry(fullPath(folder), error), end; !error && entry != end;
       entry.increment(error))
    names.push_back(entry->path().filename().string());
  // The system lists entries in no fixed order; sorted, they come the same each time.
  std::sort(names.begin(), names.end());
  return names;
}

}  // namespace engine::files
