#include <unzip.h>

#include <algorithm>
#include <filesystem>
#include <memory>

#include "engine/files.h"
#include "engine/services/new_file.h"
#include "engine/services/report.h"

namespace engine::files {
namespace {

constexpr uint64_t kLargestContent = uint64_t{1} << 30;  // bytes; far beyond any package of ours

struct CloseArchive {
  void operator()(void* archive) const { unzClose(archive); }
};
using Archive = std::unique_ptr<void, CloseArchive>;

// A name that stays below the folder into which it is unpacked, on any system.
bool staysInside(const std::string& name) {
  if (name.empty() || name.front() == '/' || (name.size() > 1 && name[1] == ':')) return false;
  if (name.find('\\') != std::string::npos || name.find('\0') != std::string::npos) return false;
  return ("/" + name + "/").find("/../") == std::string::npos;
}

struct Entry {
  std::string name;   // empty when the archive is damaged there
  uint64_t size = 0;  // unpacked; no more than that is ever written
};

Entry currentEntry(void* archive) {
  unz_file_info64 info;
  if (unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return {};
  std::string name(info.size_filename, '\0');
  if (unzGetCurrentFileInfo64(archive, &info, name.data(), name.size(), nullptr, 0, nullptr, 0) != UNZ_OK)
    return {};
  return {name, info.uncompressed_size};
}

// Calls f for each entry; false when that fails or the archive is damaged.
bool forEach(void* archive, const std::function<bool(const Entry&)>& f) {
  unz_global_info64 info;
  if (unzGetGlobalInfo64(archive, &info) != UNZ_OK) return false;
  if (info.number_entry == 0) return true;
  int step = unzGoToFirstFile(archive);
  for (; step == UNZ_OK; step = unzGoToNextFile(archive))
    if (!f(currentEntry(archive))) return false;
  return step == UNZ_END_OF_LIST_OF_FILE;
}

uint64_t roomFor(const std::string& folder) {
  std::error_code failure;
  const auto space = std::filesystem::space(folder, failure);
  return failure ? kLargestContent : std::min<uint64_t>(kLargestContent, space.available);
}

// Nothing is written before the whole directory has been looked at.
bool isSound(void* archive, const std::string& folder) {
  uint64_t room = roomFor(folder);
  return forEach(archive, [&](const Entry& entry) {
    if (!staysInside(entry.name) || entry.size > room) return false;
    room -= entry.size;
    return true;
  });
}

bool copyCurrent(void* archive, NewFile& file) {
  if (unzOpenCurrentFile(archive) != UNZ_OK) return false;
  char block[65536];
  int count = 0;
  while ((count = unzReadCurrentFile(archive, block, sizeof block)) > 0)
    if (!file.write({block, static_cast<size_t>(count)})) break;
  return unzCloseCurrentFile(archive) == UNZ_OK && count == 0;  // closing checks the sum
}

bool unpackCurrent(void* archive, const std::string& path) {
  if (path.ends_with('/')) return makeFolder(path);
  if (!makeFolder(path.substr(0, path.rfind('/')))) return false;
  NewFile file(path);
  return copyCurrent(archive, file) && file.commit();
}

}  // namespace

bool unzip(const std::string& archivePath, const std::string& folder,
           const std::function<void(const std::string& name)>& unpacked) {
  const Archive archive(unzOpen64(find(archivePath).c_str()));
  if (!archive || folder.empty() || !makeFolder(folder) || !isSound(archive.get(), fullPath(folder))) {
    report("refused archive " + archivePath);
    return false;
  }
  const bool whole = forEach(archive.get(), [&](const Entry& entry) {
    if (!unpackCurrent(archive.get(), join(folder, entry.name))) return false;
    if (unpacked && !entry.name.ends_with('/')) unpacked(entry.name);
    return true;
  });
  if (!whole) report("damaged archive " + archivePath);
  return whole;
}

}  // namespace engine::files
