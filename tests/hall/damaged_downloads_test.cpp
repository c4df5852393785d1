// Downloaded files hide packaged ones. A damaged one doesn't.
#include <filesystem>

#include "tests/hall/walk.h"

namespace fs = std::filesystem;
namespace files = engine::files;

// Launches the game over a downloads folder in which a damaged file hides each packaged one of
// four folders, and plays until the fishing controls appear.
class DamagedDownloads : public Walk {};

TEST_F(DamagedDownloads, DontKeepThePlayerFromTheWater) {
  const std::string downloaded = stage.folder() + "downresoure/", version = "_20000";
  ASSERT_TRUE(UserData::getInstance().setVersionInfo({kHallRes, 20000})) << "else it is all removed";
  for (const std::string folder : {"Hall", "Image", "Fish", "config"})
    for (const auto& entry : fs::recursive_directory_iterator(inSource("pack/" + folder))) {
      if (!entry.is_regular_file()) continue;
      const fs::path file = fs::relative(entry.path(), inSource("pack"));
      ASSERT_TRUE(files::write(downloaded + file.string(), "damaged"));
      const std::string versioned = folder + "/" + file.stem().string() + version + ".csb";
      // Hall/FishLogin.csb gets an empty twin, Hall/FishLogin_20000.csb; for other extensions the
      // first half is true and nothing more is written.
      ASSERT_TRUE(file.extension() != ".csb" || files::write(downloaded + versioned, ""));
    }
  launch();
  play(R"(
      tap Image_quick_start
      expect Image_menu_click)");
  // Had the launch removed the damaged files, the walk would have proved nothing.
  EXPECT_TRUE(files::exists(downloaded + "Hall/FishLogin.csb"));
}
