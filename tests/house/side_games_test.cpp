// The text that teaches a new side game.
#include <gtest/gtest.h>

#include <filesystem>
#include <string>

#include "tests/stage/in_source.h"

namespace fs = std::filesystem;

// The dog race stands for all of them. Its messages are taught as a whole folder.
TEST(House, WhoMakesANewSideGameIsToldOfEveryFileThatNamesAnOldOne) {
  const fs::path source = inSource("src");
  const std::string taught = contentOf(source / "games/cards/frame/side_game_view.h");
  int files = 0;
  for (const auto& entry : fs::recursive_directory_iterator(source)) {
    const fs::path file = fs::relative(entry.path(), source);
    if (!entry.is_regular_file() || *file.begin() == "games" || *file.begin() == "net") continue;
    const std::string content = contentOf(entry.path());
    if (content.find("kDogRace") == std::string::npos && content.find("SaiGou") == std::string::npos)
      continue;
    ++files;
    EXPECT_NE(taught.find((file.parent_path() / file.stem()).string()), std::string::npos) << file;
  }
  EXPECT_GT(files, 1);
}
