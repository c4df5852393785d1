#include <unzip.h>

#include <memory>

#include "engine/files.h"
#include "engine/services/new_file.h"
#include "engine/services/report.h"

namespace engine::files {
namespace {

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

// Empty when the archive is damaged there.
std::string currentName(void* archive) {
  unz_file_info64 info;
  if (unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK) return {};
  std::string name(info.size_filename, '\0');
  if (unzGetCurrentFileInfo64(archive, &info, name.data(), name.size(), nullptr, 0, nullptr, 0) != UNZ_OK)
    return {};
  return name;
}

// Calls f for each entry; false when that fails or the archive is damaged.
bool forEach(void* archive, const std::function<bool(const std::string& name)>& f) {
  unz_global_info64 info;
  if (unzGetGlobalInfo64(archive, &info) != UNZ_OK) return false;
  if (info.number_entry == 0) return true;
  int step = unzGoToFirstFile(archive);
  for (; step == UNZ_OK; step = unzGoToNextFile(archive))
    if (!f(currentName(archive))) return false;
  return step == UNZ_END_OF_LIST_OF_FILE;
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
  if (!archive || folder.empty() || !makeFolder(folder) || !forEach(archive.get(), staysInside)) {
    report("refused archive " + archivePath);
    return false;
  }
  const bool whole = forEach(archive.get(), [&](const std::string& name) {
    if (!unpackCurrent(archive.get(), join(folder, name))) return false;
    if (unpacked && !name.ends_with('/')) unpacked(name);
    return true;
  });
  if (!whole) report("damaged archive " + archivePath);
  return whole;
}

}  // namespace engine::files
