#include <rapidjson/prettywriter.h>

#include <algorithm>
#include <memory>

#include "core/md5.h"
#include "core/util.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/json.h"

namespace files = engine::files;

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
  const auto ending = [](const std::string& name) {
    return name.substr(std::min(name.rfind('.'), name.size()));
  };
  for (const auto& name : files::list(folder)) {
    const std::string path = files::join(folder, name);
    if (files::isFolder(path)) {
      if (!deletedir(path, pattern)) return false;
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
  if (!stored.isNumber() || stored.integer(~version) != version) return false;
  bool same = true;
  manifest.root()["assets"].members([&](std::string_view name, engine::Json asset) {
    if (!same) return;
    const std::string digest = getMd5OfFile(folder + std::string(name));
    same = !digest.empty() && asset["md5"].text() == digest;
  });
  return same;
}

namespace {

using Manifest = rapidjson::Document;

rapidjson::Value textValue(const std::string& text, Manifest& manifest) {
  return {text.data(), static_cast<rapidjson::SizeType>(text.size()), manifest.GetAllocator()};
}

// The member of that name; both the object and the member are made when they are missing.
rapidjson::Value& member(rapidjson::Value& object, const std::string& name, Manifest& manifest) {
  if (!object.IsObject()) object.SetObject();
  auto key = textValue(name, manifest);
  const auto found = object.FindMember(key);
  if (found != object.MemberEnd()) return found->value;
  object.AddMember(key, rapidjson::Value(), manifest.GetAllocator());
  return (object.MemberEnd() - 1)->value;
}

}  // namespace

bool Util::addResMainfest(const std::string& folder, const std::string& manifestName,
                          const std::vector<std::string>& fileNames, int version) {
  Manifest manifest;
  manifest.Parse(files::read(folder + manifestName).c_str());
  if (manifest.HasParseError()) manifest.SetObject();
  member(manifest, "version", manifest) = version;
  auto& assets = member(manifest, "assets", manifest);
  if (!assets.IsObject()) assets.SetObject();
  for (const auto& name : fileNames)
    member(member(assets, name, manifest), "md5", manifest) =
        textValue(getMd5OfFile(folder + name), manifest);
  rapidjson::StringBuffer text;
  rapidjson::PrettyWriter writer(text);
  manifest.Accept(writer);
  return files::write(folder + manifestName, {text.GetString(), text.GetSize()});
}
