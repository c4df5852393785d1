/*
 * Checks how sounds start, end and mix. On the silent device a sound ends when a test calls
 * finish(). The later tests use the sound card through a driver of SDL that needs no hardware,
 * named in the environment before useSoundCard(). On both, listeners hear of an end in
 * runPosted(), so nothing is told before it is called.
 */
#include "engine/sound.h"

#include <gmock/gmock.h>

#include <chrono>
#include <cstdlib>
#include <fstream>
#include <thread>

#include "engine/clock.h"
#include "tests/engine/services/services_test.h"
#include "tests/peer/patience.h"

using ::testing::ElementsAre;
namespace files = engine::files;
namespace sound = engine::sound;

class SoundTest : public ServicesTest {
 protected:
  SoundTest() {
    sound::useSilentDevice();
    // Plain names such as "coin.wav" are then found in the folder the tests write to.
    files::setSearchPaths({writable("")});
    EXPECT_TRUE(files::write("coin.wav", steady(0)));
  }
  // Leaves the sound card before the base destructor settles and removes the folder.
  ~SoundTest() override { sound::useSilentDevice(); }

  // Ten milliseconds of one level, given by its higher byte.
  static std::string steady(char level) {
    // 441 samples of two bytes are 882 bytes, ten milliseconds at 44,100 samples a second.
    std::string samples(441 * 2, '\0');
    // The higher byte comes second, so a level of 32 makes every sample 32 * 256 = 8192.
    for (size_t i = 1; i < samples.size(); i += 2) samples[i] = level;
    return std::string(
               "RIFF\x96\x03\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x44\xAC\0\0\x88\x58\1\0\2\0\x10\0data\x72\x03\0\0",
               44) +
           samples;
  }

  void hear(int id) {
    sound::onFinished(owner, id, [this](int ended) { finished.push_back(ended); });
  }

  // On a card that writes to a file: the level of what it plays from now on.
  int heard() const {
    constexpr std::streamoff kBuffer = 4096;
    std::ifstream card(writable("heard.raw"), std::ios::binary);
    const auto size = [&card] { return static_cast<std::streamoff>(card.seekg(0, std::ios::end).tellg()); };
    // Waits for three more buffers, so that what was mixed before the call no longer lies in the
    // last one, which is read below.
    for (const std::streamoff before = size(); size() < before + 3 * kBuffer;)
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    int16_t sample = 0;
    card.seekg(-kBuffer, std::ios::end).read(reinterpret_cast<char*>(&sample), sizeof sample);
    // Adding half a step rounds to the nearest level: 8190 gives 32, where plain division would
    // give 31.
    return (sample + 128) / 256;  // the last sample of a sound comes out a little lower than the others
  }

  std::vector<int> finished;
};

TEST_F(SoundTest, ThirtyEffectsPlayAtOnceAndAnEndedOneMakesRoom) {
  std::vector<int> ids;
  for (int i = 0; i < sound::kMostEffects; ++i) ids.push_back(sound::play("coin.wav"));
  EXPECT_EQ(sound::play("coin.wav"), sound::kNone);
  sound::finish(ids[3]);
  engine::runPosted();
  EXPECT_FALSE(sound::isPlaying(ids[3]));
  const int next = sound::play("coin.wav");
  EXPECT_NE(next, sound::kNone);
  // The freed place is used again but its id is not, so an old id cannot reach the new sound.
  EXPECT_EQ(std::count(ids.begin(), ids.end(), next), 0);
}

TEST_F(SoundTest, TheEndIsToldOnceAndNeverAfterAStop) {
  const int ended = sound::play("coin.wav"), stopped = sound::play("coin.wav");
  hear(ended);
  hear(stopped);
  sound::finish(ended);
  sound::finish(stopped);
  // Both sounds have ended by now, but neither end has been told. Stopping one in between must
  // silence it, and the second runPosted() shows that the other is not told twice.
  sound::stop(stopped);
  EXPECT_TRUE(finished.empty());
  engine::runPosted();
  engine::runPosted();
  EXPECT_THAT(finished, ElementsAre(ended));
}

TEST_F(SoundTest, AMissingFileIsSilence) {
  EXPECT_EQ(sound::play("none.wav"), sound::kNone);
  sound::playMusic("none.mp3");
  EXPECT_FALSE(sound::isMusicPlaying());
}

TEST_F(SoundTest, APausedTrackIsNotPlaying) {
  sound::playMusic("coin.wav");
  sound::pauseMusic();
  EXPECT_FALSE(sound::isMusicPlaying());
  sound::resumeMusic();
  EXPECT_TRUE(sound::isMusicPlaying());
  // Volumes above 1 are held at 1.
  sound::setMusicVolume(7);
  EXPECT_EQ(sound::musicVolume(), 1);
  sound::stopMusic();
  EXPECT_EQ(sound::musicFile(), "");
}

TEST_F(SoundTest, APreparedEffectIsNotDecodedAgain) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  sound::useSoundCard();
  sound::prepare({"coin.wav", "none.wav"});
  settle();
  std::ofstream(writable("coin.wav"))
      << "RIFF and no more";  // past the layer: whoever read it now would see it
  // The file is broken by now, so this can only play from what prepare() decoded. Writing the same
  // bytes through files::write below makes the decoded sound invalid, and play then fails.
  EXPECT_NE(sound::play("coin.wav"), sound::kNone);
  EXPECT_EQ(sound::play("none.wav"), sound::kNone);
  ASSERT_TRUE(files::write("coin.wav", "RIFF and no more"));
  EXPECT_EQ(sound::play("coin.wav"), sound::kNone);
  sound::prepare({"coin.wav"});
  sound::useSilentDevice();  // in mid-decoding
  settle();
}

TEST_F(SoundTest, TheMixerPlaysToTheEndAndStaysSilentForBadFiles) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  sound::useSoundCard();
  ASSERT_TRUE(files::write("bad.wav", "RIFF and no more"));
  EXPECT_EQ(sound::play("bad.wav"), sound::kNone);
  sound::playMusic("bad.wav");
  EXPECT_FALSE(sound::isMusicPlaying());
  sound::playMusic("coin.wav");
  EXPECT_TRUE(sound::isMusicPlaying());

  const int once = sound::play("coin.wav"), looping = sound::play("coin.wav", true);
  hear(once);
  hear(looping);
  // The ends arrive only through runPosted, so it is handed over to be run during the wait.
  EXPECT_TRUE(peer::await([this] { return !finished.empty(); }, engine::runPosted));
  EXPECT_TRUE(sound::isPlaying(looping));
  sound::stopAll();
  engine::runPosted();
  // The looping sound was cut off by stopAll(), so its end is not told.
  EXPECT_THAT(finished, ElementsAre(once));
}

TEST_F(SoundTest, ManyStartsOfOneFileAtOnceStayBelowTwiceItsVolume) {
  setenv("SDL_AUDIODRIVER", "disk", 1);
  setenv("SDL_DISKAUDIOFILE", writable("heard.raw").c_str(), 1);
  setenv("SDL_DISKAUDIODELAY", "1", 1);
  ASSERT_TRUE(files::write("coin.wav", steady(32)));
  ASSERT_TRUE(files::write("bell.wav", steady(32)));
  const int64_t now = engine::wallClock();
  // Setting the clock by hand decides which starts count as being at once, however long heard()
  // waits.
  engine::setWallClock(now);
  sound::useSoundCard();

  // Looping keeps the level steady, as ten milliseconds would be over before it is measured.
  sound::play("coin.wav", true);
  EXPECT_EQ(heard(), 32);
  const int second = sound::play("coin.wav", true);
  engine::setWallClock(now + 39'000);
  sound::play("coin.wav", true);
  // Each further start is half as loud as the one before: 32 + 16 + 8 = 56, below twice 32 however
  // many follow.
  EXPECT_EQ(heard(), 32 + 16 + 8);
  sound::setVolume(second, 0.5f);
  // Half of the second sound's own 16 is 8. The third keeps its 8.
  EXPECT_EQ(heard(), 32 + 8 + 8);
  sound::play("bell.wav", true);
  EXPECT_EQ(heard(), 32 + 8 + 8 + 32) << "another file has its own volume";
  engine::setWallClock(now + 40'000);
  sound::play("coin.wav", true);
  // The span counts from the first start: 40,000 after it a sound is loud again, though the third
  // began only 1,000 earlier.
  EXPECT_EQ(heard(), 32 + 8 + 8 + 32 + 32);
  engine::setWallClock(-1);
}
