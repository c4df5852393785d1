/*
 * Clears folders of files, fills them from archives and keeps a JSON manifest of their version and
 * MD5 digests. addResMainfest merges new names into the entries already listed and takes the
 * digests from the disk, so the files must be in place before it is called. checkResMainfest
 * computes the digests again and compares them, and renewResMainfest hands over to addResMainfest
 * with just the names that are listed already. Between calls nothing is remembered but what lies
 * on the disk.
 */
#include <rapidjson/prettywriter.h>

#include <algorithm>
#include <map>
#include <memory>

#include "core/md5.h"
#include "core/res_versions.h"
#include "core/util.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/json.h"

namespace files = engine::files;

namespace {

using Digests = std::map<std::string, std::string>;  // by the files' names

// A folder has taken the place of a file, or a file that of a folder.
void forgetReplaced(Digests& digests, const std::string& name) {
  // For "a/b/c.png" the entries "a" and "a/b" go, since neither can be a file any more.
  for (size_t slash = name.find('/'); slash != name.npos; slash = name.find('/', slash + 1))
    digests.erase(name.substr(0, slash));
  const std::string folder = name + "/";
  // The map is sorted, so the names below the folder lie side by side. The slash at the end keeps
  // "ab.png" when the name is "a".
  for (auto below = digests.lower_bound(folder); below != digests.end() && below->first.starts_with(folder);)
    below = digests.erase(below);
}

}  // namespace

int64_t Util::getTime() {
  return engine::wallClock();
}

bool Util::correctTimeFp(float& seconds) {
  if (seconds >= 0) return false;
  seconds = 0;
  return true;
}

bool Util::deletedir(const std::string& folder, const std::string& pattern) {
  if (folder.empty() || !files::isFolder(folder)) return false;
  if (pattern == "*.*") return files::emptyFolder(folder);
  // From the last dot on, or empty without a dot. An empty ending would begin every name, so a
  // pattern without one removes no files.
  const auto ending = [](const std::string& name) {
    return name.substr(std::min(name.rfind('.'), name.size()));
  };
  for (const auto& name : files::list(folder)) {
    const std::string path = files::join(folder, name);
    if (files::isFolder(path)) {
      if (!deletedir(path, pattern)) return false;
      // Files of other endings keep their folder alive.
      if (files::list(path).empty()) files::removeFolder(path);
    } else if (!ending(pattern).empty() && ending(name).starts_with(ending(pattern))) {
      if (!files::remove(path)) return false;
    }
  }
  return true;
}

bool Util::uncompress(const std::string& zipPath, const std::string& folder,
                      std::vector<std::string>& names) {
  return files::unzip(zipPath, folder, [&](const std::string& name) { names.push_back(name); });
}

std::string Util::getMd5OfFile(const std::string& path) {
  const std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(files::find(path).c_str(), "rb"),
                                                             std::fclose);
  return file ? CMD5(file.get()).getMd5Value() : "";
}

bool Util::checkResMainfest(const std::string& folder, const std::string& manifestName, int version) {
  if (!files::exists(folder + manifestName)) return true;
  const engine::JsonDocument manifest(files::read(folder + manifestName));
  const auto stored = manifest.root()["version"];
  // `~version` can't equal `version`, so getting it back from integer counts as a mismatch.
  if (!stored.isNumber() || stored.integer(~version) != version) return false;
  bool same = true;
  manifest.root()["assets"].members([&](std::string_view name, engine::Json asset) {
    // After the first difference the other files aren't read any more.
    if (!same || ResVersions::isVersionFile(name)) return;
    const std::string digest = getMd5OfFile(folder + std::string(name));
    // A file that can't be read has an empty digest and fails, even if the manifest lists an empty
    // one too.
    same = !digest.empty() && asset["md5"].text() == digest;
  });
  return same;
}

// Written anew from what it holds: the one on the disk may have come out of an archive.
bool Util::addResMainfest(const std::string& folder, const std::string& manifestName,
                          const std::vector<std::string>& fileNames, int version) {
  Digests digests;
  const engine::JsonDocument before(files::read(folder + manifestName));
  before.root()["assets"].members(
      [&](std::string_view name, engine::Json asset) { digests[std::string(name)] = asset["md5"].text(); });
  // In a pass of its own, before any digest is added: otherwise a name could erase the entry of
  // another from the same list.
  for (const auto& name : fileNames) forgetReplaced(digests, name);
  for (const auto& name : fileNames) digests[name] = getMd5OfFile(folder + name);
  digests.erase(manifestName);  // its own digest changes with every entry
  std::erase_if(digests, [](const auto& entry) { return ResVersions::isVersionFile(entry.first); });

  rapidjson::StringBuffer text;
  rapidjson::PrettyWriter writer(text);
  const auto writeText = [&](const std::string& value) {
    writer.String(value.data(), static_cast<rapidjson::SizeType>(value.size()));
  };
  writer.StartObject();
  writer.Key("version");
  writer.Int(version);
  writer.Key("assets");
  writer.StartObject();
  // In the order of the names, so equal entries give equal text.
  for (const auto& [name, digest] : digests) {
    writeText(name);
    writer.StartObject();
    writer.Key("md5");
    writeText(digest);
    writer.EndObject();
  }
  writer.EndObject();
  writer.EndObject();
  return files::write(folder + manifestName, {text.GetString(), text.GetSize()});
}

bool Util::renewResMainfest(const std::string& folder, const std::string& manifestName,
                            std::vector<std::string> fileNames) {
  const engine::JsonDocument manifest(files::read(folder + manifestName));
  const auto assets = manifest.root()["assets"];
  std::erase_if(fileNames, [&](const std::string& name) { return !assets[name]; });
  // With no name left the manifest stays untouched and that counts as success. Otherwise its
  // stored version is kept.
  return fileNames.empty() ||
         addResMainfest(folder, manifestName, fileNames, manifest.root()["version"].integer());
}
