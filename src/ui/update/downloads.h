// The folder of downloaded resources, which hide the packaged ones. It changes all at once: an update is unpacked
// beside it, and when the last file is there, all take their places, with the manifest and the versions. Whatever
// ends the game before that moment leaves the folder as it was; after it, the next start does the rest.
#pragma once

#include <string>
#include <vector>

#include "core/res_versions.h"

namespace downloads {

// Once at the start, before anybody reads a resource.
void finishUpdate();
// Whether the folder holds what the manifest says of this version of the hall's resources.
bool fit(int hallVersion);
// Back to the packaged resources. The settings stay, as they may know better where the web service is now, unless
// the package is newer than they are.
void clear(bool isPackageNewer = false);

// The files of one update. Those that haven't taken their place are deleted with it.
class NewFiles {
 public:
  NewFiles();
  ~NewFiles();
  NewFiles(const NewFiles&) = delete;
  NewFiles& operator=(const NewFiles&) = delete;

  // On any thread, one after the other.
  [[nodiscard]] bool unpack(const std::string& archive);
  // With the hall's version among them, the manifest lists all files; else it only learns of those in it that
  // are replaced.
  [[nodiscard]] bool takePlace(const std::vector<stResVersion>& versions);

 private:
  bool writeManifest(const std::vector<stResVersion>& versions) const;

  const std::string folder_;
  std::vector<std::string> names_;
};

}  // namespace downloads
