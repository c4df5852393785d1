// An update comes in several archives, and the game can be killed at any moment. What the next start plays is the
// version of before or the new one, and nothing in between.
#include "engine/post.h"
#include "hall/update/login_update.h"
#include "tests/hall/web_test.h"
#include "ui/update/update_down_load.h"

namespace files = engine::files;

// Plays the starts and deaths of the game: start() sets an update going, run() gives it time, and
// kill() drops what was in memory and reads the disk again as a new start would. In these tests a
// start() is followed by a kill() before the next one, so at most one of the two updates exists.
class WholeVersionTest : public WebTest {
 protected:
  void start(int group) {
    if (group == kHallRes) {
      step = std::make_unique<LoginUpdate>(*layer, 1001, 3, [] {});
      return step->startUpdate();
    }
    updater = std::make_unique<UpdateDownLoad>(group, *layer);
    updater->checkUpdate();
  }

  // And started anew.
  void kill() {
    // The updates and their background work must be over before finishUpdate() touches the
    // folders. UserData is reset as well, so that the versions read at the end come from storage
    // and not from memory.
    step = nullptr;
    updater = nullptr;
    engine::finishBackgroundWork();
    UserData::reset();
    downloads::finishUpdate();
    UserData::getInstance().readVersionInfo();
  }

  // Puts both files and the versions of hall, common and slot into one text, so that a mixture
  // shows: with just the first archive in place it would begin with "new and old".
  std::string played() const {
    std::string all = files::read("config/a.txt") + " and " + files::read("config/b.txt");
    for (const int module : {kHallRes, kCommonRes, kSlotRes})
      all += ", " + std::to_string(UserData::getInstance().getVersion(module));
    return all;
  }

  std::unique_ptr<LoginUpdate> step;
  std::unique_ptr<UpdateDownLoad> updater;
};

TEST_F(WholeVersionTest, IsPlayedWheneverTheGameWasKilled) {
  const std::string first = archiveBytes({{"config/a.txt", "new"}}),
                    second = archiveBytes({{"config/b.txt", "new"}});
  struct Case {
    int group;
    const char *first, *second, *whole;
  };
  // The kind of an archive decides whose version rises: RES counts for the updated group, RES_COM
  // for the common resources. Two of RES_COM therefore leave the hall at 11800.
  for (const Case& c : {Case{kHallRes, "RES", "RES", "new and new, 11900, 7, 3"},
                        Case{kHallRes, "RES", "RES_COM", "new and new, 11900, 11900, 3"},
                        Case{kHallRes, "RES_COM", "RES", "new and new, 11900, 11900, 3"},
                        Case{kHallRes, "RES_COM", "RES_COM", "new and new, 11800, 11900, 3"},
                        Case{kSlotRes, "RES", "RES", "new and new, 11800, 7, 11900"}}) {
    for (const char* name : {"config/a.txt", "config/b.txt"})
      ASSERT_TRUE(files::write(inGame("downresoure/") + name, "old"));
    files::remove(inGame("downresoure/resources.manifest"));
    for (const stResVersion& version : {stResVersion{kHallRes, 11800}, {kCommonRes, 7}, {kSlotRes, 3}})
      UserData::getInstance().setVersionInfo(version);
    offer(c.group, 2,
          offered("a.zip", first, 11900, c.first) + "," + offered("b.zip", second, 11900, c.second));
    // The old version is laid out once for a case, and each pass goes on from what the last kill
    // left on the disk. A pass lives one moment longer than the one before, up to 19, until the
    // whole version is played.
    for (int moments = 1; played() != c.whole; ++moments) {
      SCOPED_TRACE(c.whole + (" after " + std::to_string(moments)));
      ASSERT_LT(moments, 20);
      start(c.group);
      run(moments);
      kill();
      const std::string now = played();
      EXPECT_TRUE(now == "old and old, 11800, 7, 3" || now == c.whole) << now;
      start(kHallRes);
      EXPECT_EQ(played(), now) << "the next start takes it for damaged";
      kill();
    }
  }
}

TEST_F(WholeVersionTest, TakesItsPlaceAtTheNextStartWhenThatWasInterrupted) {
  const std::string folder = inGame("downresoure/"), whole = inGame("unpacked.data/"),
                    part = inGame("unpacking.data/1/");
  // Each file holds its own path, which later tells where it came from. config/a.txt and Hall are
  // files in the old version but folders in the new one, so they have to make way.
  for (const std::string& name :
       {folder + "Image/old.png", folder + "config/a.txt", folder + "Hall", whole + "Image/new.png",
        whole + "config/a.txt/b.txt", whole + "Hall/new.csb", part + "config/c.txt"})
    ASSERT_TRUE(files::write(name, name));
  kill();
  for (const char* name : {"Image/new.png", "config/a.txt/b.txt", "Hall/new.csb"})
    EXPECT_EQ(files::read(folder + name), whole + name);
  // The new version is laid over the old one, so a file that it doesn't bring stays.
  EXPECT_TRUE(files::exists(folder + "Image/old.png"));
  EXPECT_FALSE(files::isFolder(whole) || files::isFolder(inGame("unpacking.data")));
}
