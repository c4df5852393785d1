// Who may include whom: the walls of the house, read from the include lines of every file.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>
#include <string>
#include <vector>

#include "tests/stage/in_source.h"

namespace {

namespace fs = std::filesystem;
using Folders = std::vector<std::string>;

// Each part may include itself and what stands in its row; the longest matching folder decides.
const std::map<std::string, Folders> kMayInclude = {
    {"net/protocol", {}},
    {"net/transport", {"net/protocol"}},
    {"engine", {}},
    {"core", {"engine", "net"}},
    {"core/scene", {"core", "engine", "net"}},
    {"ui", {"core/scene", "core", "engine", "net"}},
    {"hall", {"ui", "core/scene", "core", "engine", "net"}},
    {"fishing", {"ui", "core/scene", "core", "engine", "net"}},
    {"games", {"ui", "core/scene", "core", "engine", "net"}},
    {"popups", {"fishing", "hall", "ui", "core/scene", "core", "engine", "net"}},
    {"app", {"games", "popups", "fishing", "hall", "ui", "core/scene", "core", "engine", "net"}},
};

// Only the engine layer knows the libraries that do its work; JSON is read everywhere.
const std::regex kEngineLibraries("(SDL|GLES|EGL|curl/|sqlite3|pugixml|minizip|fontconfig).*");

// Tries each folder of the map and keeps the longest that begins the path, so
// "core/scene/events.h" belongs to core/scene and not to core. The added slash keeps "uikit/a.h"
// out of ui. A header of the system or of a library gives an empty text.
std::string partOf(const std::string& path) {
  std::string best;
  for (const auto& [folder, unused] : kMayInclude)
    if (path.rfind(folder + "/", 0) == 0 && folder.size() > best.size()) best = folder;
  return best;
}

// Looks at the row of the including part alone and doesn't follow it further. That part must be in
// the map, or at() throws. "net" in a row stands for net/protocol and net/transport, while "core"
// does not bring core/scene with it.
bool allowed(const std::string& from, const std::string& to) {
  if (from == to) return true;
  for (const auto& folder : kMayInclude.at(from))
    if (to == folder || (folder == "net" && to.rfind("net/", 0) == 0)) return true;
  return false;
}

}  // namespace

TEST(House, EachPartIncludesOnlyWhatStandsBelowIt) {
  const fs::path source = fs::path(inSource("src"));
  const std::regex include(R"(^\s*#include\s+["<]([^">]+)[">])");
  for (const auto& entry : fs::recursive_directory_iterator(source)) {
    const auto extension = entry.path().extension();
    if (extension != ".h" && extension != ".cpp") continue;
    const std::string file = fs::relative(entry.path(), source).string();
    const std::string from = partOf(file);
    // allowed() needs a known part, so a file outside of them all ends the test here.
    ASSERT_FALSE(from.empty()) << file << " lies in no part of the house";
    std::ifstream in(entry.path());
    for (std::string line; std::getline(in, line);) {
      std::smatch match;
      if (!std::regex_search(line, match, include)) continue;
      const std::string target = match[1];
      const std::string to = partOf(target);
      const bool library = std::regex_match(target, kEngineLibraries);
      // A target like "SDL.h" belongs to no part and passes this check; the next one then lets it
      // through for engine alone. Neither stops the test, so one run lists all breaches.
      EXPECT_TRUE(to.empty() || allowed(from, to)) << file << " includes " << target;
      EXPECT_TRUE(!library || from == "engine") << file << " includes " << target;
    }
  }
}
