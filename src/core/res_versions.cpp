#include "core/res_versions.h"

#include <algorithm>
#include <array>
#include <iterator>

#include "core/side_games.h"
#include "core/tables/record_file.h"

namespace files = engine::files;

namespace {

struct VersionFile {
  std::uint32_t module;
  std::string_view folder, name;
};
constexpr VersionFile kOtherFiles[] = {
    // besides those of the side games
    {kHallRes, "", "version.data"},
    {kCommonRes, "", "version_com.data"},
    {kDragonRes, "Dragon", "version_dragon.data"},
};
constexpr auto kFiles = [] {
  std::array<VersionFile, std::size(kOtherFiles) + std::size(kSideGames)> files{};
  const auto games = std::ranges::copy(kOtherFiles, files.begin()).out;
  std::ranges::transform(kSideGames, games, [](const SideGame& game) {
    return VersionFile{static_cast<std::uint32_t>(game.resGroup), game.folder, game.versionFile};
  });
  return files;
}();

// Null for a module that keeps no version.
const VersionFile* fileOf(std::uint32_t module) {
  const auto* const found = std::ranges::find(kFiles, module, &VersionFile::module);
  return found == kFiles.end() ? nullptr : found;
}

std::string pathOf(const VersionFile& file) {  // below the folder of downloaded resources
  return files::join(file.folder, file.name);
}

}  // namespace

void ResVersions::readVersionInfo() {
  versions_.clear();
  for (const VersionFile& file : kFiles) {
    const auto records = record_file::recordsOf<stResVersion>(files::read(downloadFolder() + pathOf(file)));
    if (!records.empty()) versions_[file.module] = records.front().version;
  }
}

bool ResVersions::setVersionInfo(const stResVersion& version) {
  if (!fileOf(version.module)) return false;
  versions_[version.module] = version.version;
  return write(downloadFolder(), version);
}

bool ResVersions::write(const std::string& folder, const stResVersion& version) {
  const VersionFile* const file = fileOf(version.module);
  return file && files::write(folder + pathOf(*file), record_file::bytesOf(std::vector{version}));
}

int ResVersions::getVersion(int module) const {
  const auto found = versions_.find(module);
  return found == versions_.end() ? 0 : static_cast<int>(found->second);
}

std::string ResVersions::getVersionFileName(int module) {
  const VersionFile* const file = fileOf(static_cast<std::uint32_t>(module));
  return std::string(file ? file->name : "");
}

std::string ResVersions::downloadFolder() {
  return files::writablePath() + "downresoure/";
}

bool ResVersions::isVersionFile(std::string_view path) {
  return std::ranges::any_of(kFiles, [&](const VersionFile& file) { return path == pathOf(file); });
}

std::string ResVersions::getResName(const std::string& name, int module) const {
  const size_t ending = name.rfind('.');
  if (ending == std::string::npos) return name;
  std::string versioned = name;
  versioned.insert(ending, "_" + std::to_string(getVersion(module)));
  return files::exists(versioned) ? versioned : name;
}
