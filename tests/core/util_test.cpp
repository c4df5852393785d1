/*
 * Holds the helpers for text, digests, manifests, archives, random numbers and time to fixed
 * inputs and their exact results. The text and digest tests stand alone, while the file tests work
 * in a download folder that their fixture names. There the order of steps matters: files are
 * written first, then recorded in the manifest, then changed and checked again. The time tests
 * move a wall clock by hand, so no test has to wait.
 */
#include "core/util.h"

#include <gmock/gmock.h>

#include <limits>

#include "core/countdown.h"
#include "core/md5.h"
#include "core/random.h"
#include "core/tokens.h"
#include "engine/clock.h"
#include "tests/engine/services/archive_bytes.h"
#include "tests/engine/services/services_test.h"

using testing::ElementsAre;
using namespace std::string_literals;

TEST(UtilText, WidthsCountTwoForAWideCharacter) {
  const std::string fish = "鱼鱼鱼鱼";
  EXPECT_EQ(Util::getStringLengthInUTF8("ab鱼鱼"), 6);
  // Each character is two columns wide. The third begins at column 4, still below 5, and is kept
  // whole although it reaches column 6.
  EXPECT_EQ(Util::subStringLengthInUTF8(fish, 5), "鱼鱼鱼") << "the last one may stand out";
  EXPECT_EQ(Util::subStringLengthInUTF8(fish, 0), "");
  EXPECT_EQ(Util::subStringLengthInUTF8("ab", 9), "ab");
  // Four bytes are one whole character and the first byte of the next; that lone byte counts as
  // wide too, 2 + 2.
  EXPECT_EQ(Util::getStringLengthInUTF8(fish.substr(0, 4)), 4) << "half a character";
  // A doubled backslash is no escape of its own: the first one stays, and the second forms a line
  // break with the n.
  EXPECT_EQ(Util::converString(R"(a\nb\\n)"), "a\nb\\\n");
}

TEST(UtilText, Ucs2StopsAtTheRoomAndAtTheEndOfTheBytes) {
  uint16_t out[8];
  const auto units = [&](const std::string& bytes, size_t length, size_t capacity = 8) {
    const int count = Util::stringUTF8ToUCS2(bytes.data(), length, out, capacity);
    return std::vector<uint16_t>(out, out + count);
  };
  EXPECT_THAT(units("aé鱼", 6), ElementsAre('a', 0xE9, 0x9C7C));
  // When the room runs out, the last place goes to a closing zero, which is included in the count;
  // with room to spare, as above, no zero is counted.
  EXPECT_THAT(units("abcd", 4, 3), ElementsAre('a', 'b', 0));
  // The length cuts the three-byte character after its second byte, so it is dropped, although the
  // bytes behind the limit would complete it.
  EXPECT_THAT(units("a鱼", 3), ElementsAre('a')) << "the rest of the character is not looked at";
  // The literal is split because a hex escape takes in all hex digits that follow, and "a" is one.
  // The lead byte without its followers is skipped and the "a" is kept.
  EXPECT_THAT(units("\xF0"
                    "a",
                    2),
              ElementsAre('a'));
  EXPECT_EQ(Util::stringUTF8ToUCS2(nullptr, 4, out, 8), 0);
}

TEST(UtilText, NamesAndPasswordsKeepTheirRules) {
  for (const char16_t unit : u"Az09\u4E00\u9FCB"s) EXPECT_TRUE(Util::isUniCodeValid(unit)) << int{unit};
  // The s suffix keeps the length, so the leading zero is tested as well. 4DFF and 9FCC are the
  // direct neighbours of the accepted range.
  for (const char16_t unit : u"\0 _é\u3000\u4DFF\u9FCC"s)
    EXPECT_FALSE(Util::isUniCodeValid(unit)) << int{unit};
  for (const char* text : {"ab12", "1a"}) EXPECT_TRUE(Util::pwdIsNumberAndLetter(text)) << text;
  for (const char* text : {"", "abc", "123", "ab12!"}) EXPECT_FALSE(Util::pwdIsNumberAndLetter(text)) << text;
  // What is refused is four neighbouring digits that each go up by one. "1235" has just three, a
  // letter breaks the run in "12a34", and 9 to 0 in "8901" is no step up; "01123459" fails by its
  // 1234.
  for (const char* text : {"", "4321", "1235", "1111", "12a34", "8901"})
    EXPECT_TRUE(Util::pwdIsWithInRuleRange(text)) << text;
  for (const char* text : {"ab1234", "6789", "01123459"})
    EXPECT_FALSE(Util::pwdIsWithInRuleRange(text)) << text;
}

TEST(UtilText, AddressesAreEncodedAndDecoded) {
  EXPECT_EQ(Util::UrlEncode("a b=é"), "a%20b=%C3%A9");
  // A plus becomes a space, but %3D stays encoded, as do a percent sign without two hex digits and
  // one at the very end.
  EXPECT_EQ(Util::UrlDecode("a+b%C3%A9%3D%20%zz%"), "a b\xC3\xA9%3D %zz%");
  EXPECT_EQ(Util::ipLongToChar(Util::ipCharToLong("10.1.2.3")), "10.1.2.3");
}

TEST(UtilText, TokensAreNeverEmpty) {
  char text[] = ",1,,2,", none[] = ",,,";
  char* rest = nullptr;
  EXPECT_STREQ(mystrtok(text, ",", &rest), "1");
  EXPECT_STREQ(mystrtok(rest, ",", &rest), "2");
  // Only a comma is left after "2", so the rest is already null and a loop can end on it without
  // asking for another token.
  EXPECT_EQ(rest, nullptr);
  EXPECT_EQ(mystrtok(none, ",", &rest), nullptr);
  EXPECT_EQ(mystrtok(nullptr, ",", &rest), nullptr);
  EXPECT_TRUE(isNullStr(nullptr) && isNullStr("") && isNullStr("   "));
  EXPECT_FALSE(isNullStr(" x"));
}

TEST(Digests, AreThoseOfTheStandard) {
  // The lengths sit at the edges of MD5's 64-byte blocks. 55 bytes are the most that fit into one
  // block with the padding byte and the eight bytes of length, 56 need a second block, and 64 fill
  // one exactly.
  const std::pair<std::string, const char*> cases[] = {
      {"", "d41d8cd98f00b204e9800998ecf8427e"},
      {"message digest", "f96b697d7cb7938d525a2f31aaf161d0"},
      {std::string(55, 'a'), "ef1772b6dff9a122358552954ad0df65"},
      {std::string(56, 'a'), "3b0c8ac703f828b04c6c197006d17218"},
      {std::string(64, 'a'), "014842d480b571495a4a0363793f7367"}};
  for (const auto& [bytes, digest] : cases) EXPECT_EQ(CMD5(bytes).getMd5Value(), digest) << bytes.size();
  char small[32] = "x";
  // The digest has 32 digits and needs 33 places, so the buffer is left with an empty text instead
  // of a cut digest.
  CMD5("").getMd5Value(small, sizeof small);
  EXPECT_STREQ(small, "") << "no room for the closing zero";
  // 12 + 12 + 0: both cases of a letter count alike, and a character that is no hex digit counts
  // as zero.
  EXPECT_EQ(Hex2Bin('c') + Hex2Bin('C') + Hex2Bin('g'), 24);
}

class UtilFiles : public ServicesTest {
 protected:
  // A failed ASSERT leaves only this helper, not the test that called it, which goes on with its
  // next line.
  void write(const std::string& name, const std::string& bytes) {
    ASSERT_TRUE(engine::files::write(downloads + name, bytes));
  }
  bool manifestFits(int version) { return Util::checkResMainfest(downloads, "resources.manifest", version); }

  const std::string downloads = writable("downresoure/");
};

TEST_F(UtilFiles, TheManifestNoticesAChangedFile) {
  write("a.conf", "one");
  write("sub/b.png", "two");
  EXPECT_TRUE(manifestFits(7)) << "nothing was unpacked yet";
  ASSERT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"a.conf"}, 6));
  // The second call keeps the entry of the first and raises the version of the whole manifest, so
  // 6 no longer fits.
  ASSERT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"sub/b.png"}, 7));
  EXPECT_TRUE(manifestFits(7));
  EXPECT_FALSE(manifestFits(6));
  // The new content has the same length, so only the digest can tell the difference.
  write("a.conf", "ONE");
  EXPECT_FALSE(manifestFits(7));
  ASSERT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"a.conf"}, 7));
  EXPECT_TRUE(manifestFits(7));
  engine::files::remove(downloads + "sub/b.png");
  EXPECT_FALSE(manifestFits(7));
}

TEST_F(UtilFiles, TheManifestForgetsTheFileWhoseNameANewFolderHasAndTheOtherWayRound) {
  write("a/b", "1");
  write("a.b", "1");
  ASSERT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"a/b", "a.b"}, 6));
  engine::files::removeFolder(downloads + "a");
  engine::files::remove(downloads + "a.b");
  write("a", "2");
  write("a.b/c", "2");
  // A path cannot be a file and a folder at once. If the old entries "a/b" and "a.b" stayed, the
  // check would look for files that can no longer exist.
  ASSERT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"a", "a.b/c"}, 7));
  EXPECT_TRUE(manifestFits(7));
}

TEST_F(UtilFiles, TheManifestAllowsWhatTheGameItselfReplaces) {
  for (const char* name : {"a", "version.data", "ShzRes/version_shz.data", "ShzRes/b"}) write(name, "old");
  ASSERT_TRUE(Util::addResMainfest(downloads, "resources.manifest",
                                   {"a", "version.data", "ShzRes/version_shz.data"}, 7));
  // The underscore matters: the manifest has a "version" field of its own, which a shorter search
  // would find.
  EXPECT_EQ(engine::files::read(downloads + "resources.manifest").find("version_"), std::string::npos);
  write("a", "new");
  write("ShzRes/b", "new");
  // Renewing updates the digest of "a", which is listed, but does not add "ShzRes/b", which is
  // not. That is why the next write to it goes unnoticed.
  ASSERT_TRUE(Util::renewResMainfest(downloads, "resources.manifest", {"a", "ShzRes/b"}));
  write("ShzRes/b", "newer");
  EXPECT_TRUE(manifestFits(7));

  // As older versions of the game have written it.
  write("resources.manifest",
        R"({"version": 7, "assets": {"version_com.data": {"md5": "of another version"}}})");
  EXPECT_TRUE(manifestFits(7));
  engine::files::remove(downloads + "resources.manifest");
  // Without a manifest there is nothing to renew: the call succeeds and must not create one.
  ASSERT_TRUE(Util::renewResMainfest(downloads, "resources.manifest", {"a"}));
  EXPECT_FALSE(engine::files::exists(downloads + "resources.manifest"));
}

TEST_F(UtilFiles, TheManifestHasTheFormThatOtherVersionsRead) {
  write("a", "");
  ASSERT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"a"}, 3));
  EXPECT_EQ(engine::files::read(downloads + "resources.manifest"),
            "{\n    \"version\": 3,\n    \"assets\": {\n        \"a\": {\n"
            "            \"md5\": \"d41d8cd98f00b204e9800998ecf8427e\"\n        }\n    }\n}");
}

TEST_F(UtilFiles, OddManifestsAreRefusedOrMended) {
  // The version must be a number. Assets that are missing or not an object count as none, but an
  // entry without a digest does not fit. Adding a file afterwards turns each of these into a
  // manifest that fits.
  const std::pair<const char*, bool> cases[] = {{"", false},
                                                {"{", false},
                                                {"[]", false},
                                                {"{\"version\":\"7\"}", false},
                                                {"{\"version\":7}", true},
                                                {"{\"version\":7,\"assets\":[1]}", true},
                                                {"{\"version\":7,\"assets\":{\"a\":null}}", false}};
  write("a", "");
  for (const auto& [text, fits] : cases) {
    write("resources.manifest", text);
    EXPECT_EQ(manifestFits(7), fits) << text;
    EXPECT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"a"}, 7));
    EXPECT_TRUE(manifestFits(7)) << text;
  }
}

TEST_F(UtilFiles, AManifestOutOfAnArchiveDoesNoHarm) {
  std::string deep = "{\"version\":6,\"assets\":";
  // Half a million nested objects would exhaust the stack of a parser that calls itself for each
  // level. The extra closing brace below belongs to the outermost object.
  for (int i = 0; i < 500'000; ++i) deep += "{\"a\":";
  write("a", "");
  write("resources.manifest", deep + "1" + std::string(500'001, '}'));
  // The manifest is named among its own files. Writing an entry changes its bytes, so a digest of
  // itself could never match; the check below shows that this does not spoil the result.
  EXPECT_TRUE(Util::addResMainfest(downloads, "resources.manifest", {"a", "resources.manifest"}, 7));
  EXPECT_TRUE(manifestFits(7));
}

TEST_F(UtilFiles, ArchivesNeverLeaveTheirFolder) {
  std::vector<std::string> names;
  ASSERT_TRUE(engine::files::write(writable("good.zip"), archiveBytes({{"config/a.conf", "1"}, {"b", "2"}})));
  EXPECT_TRUE(Util::uncompress(writable("good.zip"), downloads, names));
  EXPECT_THAT(names, ElementsAre("config/a.conf", "b"));
  EXPECT_EQ(engine::files::read(downloads + "config/a.conf"), "1");
  // The name would lead out of the download folder to a place beside it, which is where the last
  // line looks.
  ASSERT_TRUE(engine::files::write(writable("bad.zip"), archiveBytes({{"../evil", "1"}})));
  EXPECT_FALSE(Util::uncompress(writable("bad.zip"), downloads, names));
  EXPECT_FALSE(engine::files::exists(writable("evil")));
}

TEST_F(UtilFiles, EmptyingAFolderKeepsTheFolder) {
  write("a.png", "");
  write("sub/b.png", "");
  write("sub/c.conf", "");
  EXPECT_TRUE(Util::deletedir(downloads, "*.png"));
  // The pattern reaches into subfolders, but "sub" itself stays because it still holds a file that
  // does not match.
  EXPECT_THAT(engine::files::list(downloads), ElementsAre("sub"));
  EXPECT_THAT(engine::files::list(downloads + "sub"), ElementsAre("c.conf"));
  EXPECT_TRUE(Util::deletedir(downloads, "*.*"));
  EXPECT_TRUE(engine::files::isFolder(downloads) && engine::files::list(downloads).empty());
  EXPECT_FALSE(Util::deletedir("", "*.*"));
  EXPECT_FALSE(Util::deletedir(downloads + "missing", "*.*"));
}

TEST(RandomNumbers, FollowTheCommonSequence) {
  Random random(20160623), system(1);
  srand48(20160623);
  for (int i = 0; i < 5; ++i) EXPECT_EQ(random.next(), lrand48());
  EXPECT_EQ(Random(3).below(0), 0);
  for (int i = 0; i < 100; ++i) EXPECT_LT(std::abs(system.between(-2, 2)), 2.01);
}

class Clock : public testing::Test {
 protected:
  // Sets the clock before the test body runs. The initial value of now is in place by then, as
  // members are initialised before the constructor's body.
  Clock() { pass(0); }
  ~Clock() override { engine::setWallClock(-1); }
  // Seconds are turned into the clock's microseconds; a negative number puts the clock back.
  void pass(double seconds) { engine::setWallClock(now += static_cast<int64_t>(seconds * 1e6)); }

  int64_t now = 1'700'000'000'000'000;
};

TEST_F(Clock, ACountdownRunsByTheClockAndNeverBackwards) {
  Countdown countdown;
  countdown.start(10);
  pass(2.5);
  EXPECT_FALSE(countdown.tick());
  EXPECT_EQ(countdown.seconds(), 7);
  pass(-3600);
  EXPECT_FALSE(countdown.tick());
  EXPECT_DOUBLE_EQ(countdown.left(), 7.5);
  // The hour backwards cost nothing, and these 60 seconds count from the earlier time, so the
  // remaining 7.5 run out.
  pass(60);
  EXPECT_TRUE(countdown.tick());
  EXPECT_EQ(countdown.left(), 0);
  EXPECT_FALSE(countdown.tick()) << "it runs out once";
  countdown.start(std::numeric_limits<std::uint32_t>::max());
  EXPECT_GT(countdown.seconds(), 0) << "however much a server says";
}

TEST_F(Clock, ALongGapMayCostNothing) {
  Countdown countdown;
  countdown.start(3725);
  // The argument of tick() is the longest gap that is charged. Five seconds exceed it and cost
  // nothing, so 3725 is still 1 h 2 min 5 s; the single second later is charged and leaves 3724,
  // or 62 min 4 s.
  pass(5);
  EXPECT_FALSE(countdown.tick(1));
  EXPECT_EQ(time3Str(countdown.seconds()), "01/02/05");
  pass(1);
  EXPECT_FALSE(countdown.tick(1));
  EXPECT_EQ(time2Str(countdown.seconds()), "62/04") << "no hour is lost";
}

TEST_F(Clock, WholeSecondsKeepTheirFractions) {
  Elapsed elapsed;
  int64_t seconds = 0;
  // No single step reaches a whole second, so the fractions must be carried over: 20 times 0.45 is
  // 9.
  for (int i = 0; i < 20; ++i) {
    pass(0.45);
    seconds += elapsed.wholeSeconds();
  }
  EXPECT_EQ(seconds, 9);
  pass(-5);
  EXPECT_EQ(elapsed.wholeSeconds(), 0);
  pass(1);
  EXPECT_EQ(elapsed.wholeSeconds(), 1);
}
