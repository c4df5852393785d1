/*
 * Checks how the host seals secrets with a key kept in the writable folder, and how the desktop
 * host notes requests for screen and keyboard. Sealing makes the key file when there is none, and
 * opening works as long as that key and the sealed text are unchanged. Setting the host to null
 * stands for a new start, after which the key has to come from the file.
 */
#include "engine/host.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include "engine/services/desktop_host.h"
#include "tests/engine/services/services_test.h"

using ::testing::HasSubstr;
using ::testing::Not;
namespace files = engine::files;

class HostTest : public ServicesTest {
 protected:
  HostTest() { engine::setHost(nullptr); }
  // Nine characters with a zero byte in the middle, so code that stops at the zero would lose
  // "word".
  const std::string secret = std::string("pass\0word", 9);
};

TEST_F(HostTest, OnlyThisInstallationOpensWhatItSealed) {
  const std::string sealed = engine::host().seal(secret);
  EXPECT_THAT(sealed, Not(HasSubstr("word")));
  engine::setHost(nullptr);  // the next start
  EXPECT_EQ(engine::host().open(sealed), secret);

  // One flipped bit at the start, in the middle or at the end must make opening fail, not yield
  // altered text.
  for (size_t place : {size_t{0}, sealed.size() / 2, sealed.size() - 1}) {
    std::string changed = sealed;
    changed[place] ^= 1;
    EXPECT_EQ(engine::host().open(changed), std::nullopt);
  }
  // Too short, not sealed at all, and cut off: each gives no value and not an empty text.
  for (const std::string& foreign : {std::string(), secret, sealed.substr(0, 30)})
    EXPECT_EQ(engine::host().open(foreign), std::nullopt);
  // The key lies in the writable folder, so a different folder means a different installation.
  files::setWritablePath(folder + "another installation");
  EXPECT_EQ(engine::host().open(sealed), std::nullopt);
}

TEST_F(HostTest, TheKeyIsReadableByItsOwnerAloneAndADamagedOneIsKept) {
  // Called for its side effect, which is the key file.
  engine::host().seal(secret);
  struct stat status{};
  ASSERT_EQ(::stat(writable("host.key").c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0600u);
  ASSERT_TRUE(files::write(writable("host.key"), "short"));
  // The short key cannot be used, so sealing goes on with a new one and the old bytes move to
  // host.key.damaged.
  EXPECT_EQ(engine::host().open(engine::host().seal(secret)), secret);
  EXPECT_EQ(files::read(writable("host.key.damaged")), "short");
}

TEST_F(HostTest, WithoutAPlaceForTheKeyNothingIsSealed) {
  ASSERT_TRUE(files::write(writable("file"), "x"));
  // The folder would lie below a plain file and cannot be made. An empty result tells the caller
  // that nothing was sealed.
  files::setWritablePath(writable("file/below"));
  EXPECT_EQ(engine::host().seal(secret), "");
}

TEST_F(HostTest, ScreenAndKeyboardCanBeAskedForWithoutAWindow) {
  // Used directly and without a window: the requests just have to set and clear the flags.
  engine::DesktopHost desktop;
  desktop.keepScreenOn(true);
  desktop.showKeyboard(true, {10, 20, 200, 30});
  EXPECT_TRUE(desktop.screenStaysOn && desktop.keyboardShown);
  desktop.keepScreenOn(false);
  desktop.showKeyboard(false, {});
  EXPECT_FALSE(desktop.screenStaysOn || desktop.keyboardShown);
}
