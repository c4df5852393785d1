#include "core/res_versions.h"

#include <algorithm>

#include "core/tables/record_file.h"

namespace files = engine::files;

namespace {

struct VersionFile {
  const char *folder, *name;  // below that of downloaded resources
};
constexpr VersionFile kFiles[] = {
    // by module
    {"", "version.data"},
    {"ShzRes/", "version_shz.data"},
    {"BRNN/", "version_brnn.data"},
    {"FruitMachine/", "version_fm.data"},
    {"", "version_com.data"},
    {"DeZhouPuke/", "version_dzpk.data"},
    {"landlord/", "version_ddz.data"},
    {"Dragon/", "version_dragon.data"},
    {"uiSaiGou/", "version_sg.data"},
    {"HappySix/", "version_sc.data"},
};
static_assert(std::size(kFiles) == kRoomsRes);

std::string filePath(std::uint32_t module) {
  return files::writablePath() + "downresoure/" + kFiles[module].folder + kFiles[module].name;
}

}  // namespace

void ResVersions::readVersionInfo() {
  versions_.clear();
  for (std::uint32_t module = 0; module < std::size(kFiles); ++module) {
    const auto records = record_file::recordsOf<stResVersion>(files::read(filePath(module)));
    if (!records.empty()) versions_[module] = records.front().version;
  }
}

bool ResVersions::setVersionInfo(const stResVersion& version) {
  if (version.module >= std::size(kFiles)) return false;
  versions_[version.module] = version.version;
  return files::write(filePath(version.module), record_file::bytesOf(std::vector{version}));
}

int ResVersions::getVersion(int module) const {
  const auto found = versions_.find(module);
  return found == versions_.end() ? 0 : static_cast<int>(found->second);
}

std::string ResVersions::getVersionFileName(int module) {
  return 0 <= module && module < std::ssize(kFiles) ? kFiles[module].name : "";
}

bool ResVersions::isVersionFile(std::string_view path) {
  return std::ranges::any_of(
      kFiles, [&](const VersionFile& file) { return path == std::string(file.folder) + file.name; });
}

std::string ResVersions::getResName(const std::string& name, int module) const {
  const size_t ending = name.rfind('.');
  if (ending == std::string::npos) return name;
  std::string versioned = name;
  versioned.insert(ending, "_" + std::to_string(getVersion(module)));
  return files::exists(versioned) ? versioned : name;
}
