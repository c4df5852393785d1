/*
 * Checks that settings keep their values and types through reopening, a killed process, a full
 * disk and a damaged file. The settings are one store for the whole process: open() chooses its
 * file, and opening again makes the next reads come from what was stored. Tests that need a sudden
 * end do the writing in a forked child and read in the parent.
 */
#include "engine/settings.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include "tests/engine/services/services_test.h"

namespace files = engine::files;
namespace settings = engine::settings;

class SettingsTest : public ServicesTest {
 protected:
  // Runs before the base destructor removes the folder that holds the file.
  ~SettingsTest() override { settings::close(); }
  const std::string path = writable("settings.db");
};

TEST_F(SettingsTest, ValuesReadAsWhatTheyFitBeforeAndAfterAReopening) {
  settings::open(path);
  settings::setInt("whole", 1);
  settings::setBool("yes", true);
  settings::setFloat("half", 0.3f);
  // Five bytes: three for the character, a zero and the x. The length keeps the part after the
  // zero.
  settings::setText("text", std::string("鱼\0x", 5));
  settings::setInt("gone", 3);
  settings::remove("gone");
  // The first round reads what was just set, the second what the reopened file holds. A value that
  // does not fit the type asked for gives the default, as 0.3 does for a whole number.
  for (int round = 0; round < 2; ++round) {
    EXPECT_TRUE(settings::getBool("whole"));
    EXPECT_EQ(settings::getInt("yes"), 1);
    EXPECT_EQ(settings::getFloat("whole"), 1.0f);
    EXPECT_EQ(settings::getFloat("half"), 0.3f);
    EXPECT_EQ(settings::getText("text"), std::string("鱼\0x", 5));
    EXPECT_EQ(settings::getInt("half", 7), 7);
    EXPECT_EQ(settings::getInt("text", 7), 7);
    EXPECT_EQ(settings::getText("whole", "none"), "none");
    EXPECT_EQ(settings::getInt("gone", 7), 7);
    EXPECT_TRUE(settings::getBool("never set", true));
    settings::open(path);
  }
}

TEST_F(SettingsTest, AValueOutlivesAKilledProcess) {
  const pid_t child = fork();
  if (child == 0) {
    settings::open(path);
    settings::setInt("mark", 7);
    // This signal cannot be caught, so nothing is written on the way out: setInt must already have
    // handed the value over.
    kill(getpid(), SIGKILL);
  }
  int status = 0;
  waitpid(child, &status, 0);
  ASSERT_TRUE(WIFSIGNALED(status));
  settings::open(path);
  EXPECT_EQ(settings::getInt("mark"), 7);
}

TEST_F(SettingsTest, WhatAFullDiskRefusedIsStoredWithTheNextChange) {
  const pid_t child = fork();
  if (child == 0) {
    settings::open(path);
    settings::setInt("old", 1);
    settings::setInt("gone", 1);
    {
      // Writes beyond 100 bytes fail with an error, as FullDisk has the signal ignored. When the
      // block ends there is room again, and setting "next" must also store the change and the
      // removal that were refused.
      const FullDisk full(100);
      settings::setInt("old", 2);
      settings::remove("gone");
    }
    settings::setInt("next", 3);
    kill(getpid(), SIGKILL);
  }
  waitpid(child, nullptr, 0);
  settings::open(path);
  EXPECT_EQ(settings::getInt("next"), 3);
  EXPECT_EQ(settings::getInt("old"), 2);
  EXPECT_EQ(settings::getInt("gone", 7), 7);
}

TEST_F(SettingsTest, ADamagedFileIsSetAsideAndANewOneStarted) {
  settings::open(path);
  for (int i = 0; i < 500; ++i) settings::setText("key " + std::to_string(i), std::string(50, 'x'));
  settings::close();
  const std::string good = files::read(path);
  std::string torn = good;
  std::fill(torn.begin() + 4096, torn.begin() + 12288, '\xEE');
  std::string unwritable = good;  // pages in use are listed as free: all can be read
  unwritable[35] = 3;
  unwritable[39] = 2;
  // Each damage must lead to an empty store that works, with the damaged bytes kept unchanged
  // beside it. The copy set aside in one round gives way to that of the next.
  for (const std::string& damaged : {std::string(5000, 'x'), good.substr(0, 8192), torn, unwritable}) {
    ASSERT_TRUE(files::write(path, damaged));
    settings::open(path);
    EXPECT_EQ(settings::getText("key 1", "none"), "none");
    EXPECT_TRUE(files::read(path + ".damaged") == damaged);
    settings::setInt("new", 1);
    settings::open(path);
    EXPECT_EQ(settings::getInt("new"), 1);
    settings::close();
  }
}

TEST_F(SettingsTest, WithoutAFileThatCanBeOpenedTheyLiveAsLongAsTheProcess) {
  ASSERT_TRUE(files::write(writable("file"), "x"));
  // A plain file stands where a folder is needed, so this path cannot be opened and the values
  // stay in memory.
  settings::open(writable("file/settings.db"));
  settings::setInt("mark", 7);
  EXPECT_EQ(settings::getInt("mark"), 7);
  EXPECT_EQ(files::read(writable("file")), "x");
}

TEST_F(SettingsTest, AFileThatCanBeOpenedLaterTakesWhatWasSetMeanwhile) {
  settings::open(path);
  settings::setInt("old", 1);
  settings::setInt("changed", 1);
  settings::close();
  const std::string later = writable("later");
  ASSERT_TRUE(files::write(later, "in the way"));
  settings::open(later + "/settings.db");
  settings::setInt("changed", 2);
  files::remove(later);
  files::rename(path, later + "/settings.db");
  // By now a file with old = 1 and changed = 1 lies at the path that could not be opened. This
  // change brings both sides together: "old" comes from the file, and the 2 set meanwhile wins
  // over its 1.
  settings::setInt("next", 3);
  for (int round = 0; round < 2; ++round) {
    EXPECT_EQ(settings::getInt("old"), 1);
    EXPECT_EQ(settings::getInt("changed"), 2);
    EXPECT_EQ(settings::getInt("next"), 3);
    settings::open(later + "/settings.db");
  }
}
