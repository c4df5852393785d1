#include "core/res_versions.h"

#include "core/tables/record_file.h"

namespace files = engine::files;

namespace {

// Below the folder of downloaded resources, by module.
constexpr const char* kFiles[] = {
    "version.data",
    "ShzRes/version_shz.data",
    "BRNN/version_brnn.data",
    "FruitMachine/version_fm.data",
    "version_com.data",
    "DeZhouPuke/version_dzpk.data",
    "landlord/version_ddz.data",
    "Dragon/version_dragon.data",
    "uiSaiGou/version_sg.data",
    "HappySix/version_sc.data",
};

std::string filePath(std::uint32_t module) {
  return files::writablePath() + "downresoure/" + kFiles[module];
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

std::string ResVersions::getResName(const std::string& name, int module) const {
  const size_t ending = name.rfind('.');
  if (ending == std::string::npos) return name;
  std::string versioned = name;
  versioned.insert(ending, "_" + std::to_string(getVersion(module)));
  return files::exists(versioned) ? versioned : name;
}
