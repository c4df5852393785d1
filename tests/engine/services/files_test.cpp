/*
 * Checks the file layer: finding names in a list of folders, writing without harming the old file,
 * clearing folders and unpacking archives. The fixture sets four search folders, two in the
 * writable area and two in the packaged one, and the tests put files into them and look at what is
 * found. Look-ups are remembered, so a file that appears behind the layer's back stays unseen
 * until something makes it forget. The failure tests also check what is left on the disk
 * afterwards.
 */
#include <gmock/gmock.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>

#include "engine/services/new_file.h"
#include "tests/engine/services/archive_bytes.h"
#include "tests/engine/services/services_test.h"

using ::testing::ElementsAre;
using ::testing::IsEmpty;
namespace files = engine::files;

class FilesTest : public ServicesTest {
 protected:
  // Earlier folders win, so the writable ones hide what came with the package. The relative
  // entries "" and "ui" count from the packaged folder.
  FilesTest() { files::setSearchPaths({writable("new"), writable("new/ui/"), "", "ui"}); }

  std::string packaged(const std::string& name) const { return folder + "packaged/" + name; }
  // The content is the file's own path, so reading it tells which of several files was found. The
  // assertion ends just this function, not the test that called it.
  static void put(const std::string& path) { ASSERT_TRUE(files::write(path, path)); }
};

TEST_F(FilesTest, TheFirstFolderThatHasTheNameWins) {
  put(packaged("ui/button.png"));
  // "button.png" is found through the entry "ui" and "ui/button.png" through the entry "". A full
  // path is returned as it is.
  EXPECT_EQ(files::find("button.png"), packaged("ui/button.png"));
  EXPECT_EQ(files::find("ui/button.png"), packaged("ui/button.png"));
  EXPECT_EQ(files::find(packaged("ui/button.png")), packaged("ui/button.png"));
  put(writable("new/ui/button.png"));
  EXPECT_EQ(files::find("button.png"), writable("new/ui/button.png"));
  EXPECT_EQ(files::find("ui/button.png"), writable("new/ui/button.png"));
  EXPECT_TRUE(files::remove(writable("new/ui/button.png")));
  EXPECT_EQ(files::find("button.png"), packaged("ui/button.png"));
  // "ui" exists but is a folder, and counts as missing like the others.
  for (const char* missing : {"", "ui", "none.png", "/none.png"}) {
    EXPECT_EQ(files::find(missing), "") << missing;
    EXPECT_EQ(files::read(missing), "") << missing;
    EXPECT_EQ(files::size(missing), -1) << missing;
  }
}

TEST_F(FilesTest, LookUpsAreKeptUntilTheLayerWritesAFileOfThatName) {
  EXPECT_FALSE(files::exists("late.txt"));
  files::makeFolder(packaged(""));
  // Written past the layer, so the remembered miss stays in force. The folder had to be made
  // first, because a stream does not make one.
  std::ofstream(packaged("late.txt")) << "from outside";
  EXPECT_FALSE(files::exists("late.txt"));
  const uint64_t ofText = files::changes("late.txt"), ofOther = files::changes("other.txt");
  // A write in another folder is enough to forget the look-ups of that name. The search then finds
  // the outside file first, since "" comes before "ui". The count for "other.txt" stays until
  // everything is forgotten.
  put(packaged("ui/late.txt"));
  EXPECT_EQ(files::read("late.txt"), "from outside");
  EXPECT_NE(files::changes("late.txt"), ofText);
  EXPECT_EQ(files::changes("other.txt"), ofOther);
  files::forgetLookUps();
  EXPECT_NE(files::changes("other.txt"), ofOther);
}

TEST_F(FilesTest, FolderAndNameAreJoinedByOneSlash) {
  for (const char* folder : {"a", "a/", "a//"})
    for (const char* name : {"b", "/b"}) EXPECT_EQ(files::join(folder, name), "a/b") << folder << " " << name;
  EXPECT_EQ(files::join("", "b"), "b");
  // The root is the one folder whose slash must not be trimmed away.
  EXPECT_EQ(files::join("/", "b"), "/b");
}

TEST_F(FilesTest, WritingMakesFoldersAndAFailureLeavesTheOldFile) {
  const std::string path = writable("deep/er/accounts");
  // The length is given because the text holds a zero byte; without it the string would end after
  // "old".
  ASSERT_TRUE(files::writePrivate(path, std::string("old\0bytes", 9)));
  struct stat status{};
  ASSERT_EQ(::stat(path.c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0600u);

  {
    // Holds for this block alone, where 10000 bytes are more than the limit of 4096. The old
    // content must survive, and the listing shows that no half-written file stays beside it.
    const FullDisk full(4096);
    EXPECT_FALSE(files::write(path, std::string(10000, 'x')));
  }
  EXPECT_EQ(files::read(path), std::string("old\0bytes", 9));
  EXPECT_THAT(files::list(writable("deep/er")), ElementsAre("accounts"));
  EXPECT_FALSE(files::write(path + "/below a file", "x"));
}

TEST_F(FilesTest, WhatAKilledWriteLeftIsRemovedAtTheStart) {
  // These names resemble that of an unfinished file and must survive the clean-up.
  for (const char* kept : {"deep/accounts", "deep/what.new", "deep/7.new", "deep/a.x7.new"})
    put(writable(kept));
  // The child is killed so that no destructor can tidy up after it. Had its write failed, it would
  // end by SIGTERM instead, and the check of the signal would tell. The leftover makes five files
  // of the four.
  const pid_t child = fork();
  if (child == 0) {
    engine::NewFile file(writable("deep/accounts"));
    kill(getpid(), file.write("half") ? SIGKILL : SIGTERM);
  }
  int status = 0;
  waitpid(child, &status, 0);
  ASSERT_EQ(WTERMSIG(status), SIGKILL);
  ASSERT_EQ(files::list(writable("deep")).size(), 5u);
  files::removeUnfinished(writable(""));
  EXPECT_THAT(files::list(writable("deep")), ElementsAre("7.new", "a.x7.new", "accounts", "what.new"));
}

TEST_F(FilesTest, FoldersAreEmptiedAndRemovedWithAllTheyHold) {
  put(writable("new/a/b"));
  put(writable("new/c"));
  EXPECT_TRUE(files::exists("c"));
  EXPECT_TRUE(files::emptyFolder("new"));  // counts from the writable folder
  // The earlier look-up found "c", so emptying the folder has to forget it as well.
  EXPECT_FALSE(files::exists("c"));
  // The source does not exist, and the target must still be there after the failed move.
  EXPECT_FALSE(files::moveInto(writable("gone"), writable("new")));
  EXPECT_TRUE(files::isFolder(writable("new")));
  EXPECT_TRUE(files::removeFolder(writable("new")));
  EXPECT_FALSE(files::isFolder(writable("new")));
  // An empty name would mean the writable folder itself, so it is refused.
  EXPECT_FALSE(files::removeFolder(""));
  EXPECT_TRUE(files::isFolder(writable("")));
}

TEST_F(FilesTest, AnArchiveIsUnpackedAndItsFilesAreToldInOrder) {
  std::string big(200000, 'b');
  // Holds a folder entry, which is not told to the callback, a file large enough to need more than
  // a small buffer, and a name with two dots that is no step upwards. The old "ui/big" is
  // replaced.
  ASSERT_TRUE(files::write(writable("new.zip"), archiveBytes({{"ui/", ""}, {"ui/big", big}, {"a..b", "x"}})));
  put(writable("new/ui/big"));
  std::vector<std::string> names;
  EXPECT_TRUE(files::unzip(writable("new.zip"), writable("new/"),
                           [&](const std::string& name) { names.push_back(name); }));
  EXPECT_THAT(names, ElementsAre("ui/big", "a..b"));
  EXPECT_EQ(files::read("ui/big"), big);
}

TEST_F(FilesTest, AnArchiveThatLeadsOutOfTheFolderTouchesNothing) {
  // Steps upwards, full paths, backslashes, a drive letter and an empty name. "good" stands first
  // and must not appear either, so all names have to be checked before the first file is written.
  for (const std::string name : {"../out", "a/../../out", "..", "/tmp/out", "..\\out", "a\\b", "C:out", ""}) {
    ASSERT_TRUE(files::write(writable("bad.zip"), archiveBytes({{"good", "x"}, {name, "x"}})));
    EXPECT_FALSE(files::unzip(writable("bad.zip"), writable("new"))) << name;
    EXPECT_THAT(files::list(writable("new")), IsEmpty()) << name;
    EXPECT_THAT(files::list(writable("")), ElementsAre("bad.zip", "new")) << name;
  }
}

TEST_F(FilesTest, AnArchiveThatClaimsMoreThanThereIsRoomForTouchesNothing) {
  std::string bytes = archiveBytes({{"good", "x"}, {"vast", "x"}});
  // Byte 24 of a directory entry begins the unpacked size: 4 + 2 + 2 + 8 + 4 + 4 bytes come before
  // it. The last entry now claims 2147483647 bytes, and "good" ahead of it must not be written
  // either.
  bytes.replace(bytes.rfind("PK\1\2") + 24, 4, littleEndian(0x7FFFFFFF, 4));
  ASSERT_TRUE(files::write(writable("bad.zip"), bytes));
  EXPECT_FALSE(files::unzip(writable("bad.zip"), writable("new")));
  EXPECT_THAT(files::list(writable("new")), IsEmpty());
}

TEST_F(FilesTest, ADamagedArchiveIsAFailureAndLeavesNoDamagedFile) {
  const std::string good = archiveBytes({{"first", "1111"}, {"second", "2222"}});
  std::string changed = good;
  // The sizes still match, so just the checksum can tell that "3222" is wrong.
  changed[changed.find("2222")] = '3';
  // An empty file, one cut in half and thus without its directory's end, and the changed one. The
  // check looks for "second" alone, so the intact "first" may remain.
  for (const std::string& bytes : {std::string(), good.substr(0, good.size() / 2), changed}) {
    ASSERT_TRUE(files::write(writable("bad.zip"), bytes));
    EXPECT_FALSE(files::unzip(writable("bad.zip"), writable("new")));
    EXPECT_FALSE(files::exists("second"));
  }
  EXPECT_FALSE(files::unzip("none.zip", writable("new")));
}
