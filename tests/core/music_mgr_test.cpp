/*
 * Checks when MusicMgr starts a sound, when it holds one back and how loud the music is. The tests
 * ask the manager to play small files and read the outcome from engine::sound, whose list of
 * played sounds grows with each start. Switches and volumes are stored in the settings, so a
 * second MusicMgr in the same test acts as the next run of the program.
 */
#include "core/music_mgr.h"

#include <gmock/gmock.h>

#include "engine/files.h"
#include "engine/settings.h"
#include "engine/sound.h"
#include "tests/engine/stage_test.h"

using ::testing::ElementsAre;
namespace settings = engine::settings;
namespace sound = engine::sound;

class MusicMgrTest : public StageTest {
 protected:
  // The tests look at what was started and not at what is heard, so any content will do for the
  // files.
  MusicMgrTest() {
    engine::files::setSearchPaths({stage.folder()});
    for (const char* name : {"coin.ogg", "death.ogg", "hall.ogg", "room.ogg"})
      EXPECT_TRUE(engine::files::write(stage.folder() + name, "sound"));
  }

  // Sounds that have ended still count, so an unchanged number means that the last request was
  // turned down.
  static size_t heard() { return sound::played().size(); }
  static int last() { return sound::played().back().id; }
};

TEST_F(MusicMgrTest, AFileSoundsThreeTimesAtOnceUnlessForced) {
  MusicMgr music;
  for (int i = 0; i < 4; ++i) music.playSoundEffet("coin.ogg");
  EXPECT_EQ(heard(), 3u);
  music.playSoundEffet("coin.ogg", false, kSoundLandlord);
  EXPECT_EQ(heard(), 4u) << "each category counts for itself";
  // The forced call and playSoundEffet2 both pass the limit of three, which takes the count from 4
  // to 6.
  music.playSoundEffet("coin.ogg", false, kSoundGeneral, true);
  music.playSoundEffet2("coin.ogg");
  EXPECT_EQ(heard(), 6u);
}

// The same file plays in two categories: the one that ends is taken off its own list.
TEST_F(MusicMgrTest, AnEndedEffectMakesRoomWhereItPlayed) {
  MusicMgr music;
  music.playSoundEffet("coin.ogg", false, kSoundGeneral);
  for (int i = 0; i < 3; ++i) music.playSoundEffet("coin.ogg", false, kSoundNiuNiu);
  // One general and three NiuNiu sounds make four. Ending the last frees a place in NiuNiu, so the
  // next one is the fifth, and the one after it is refused again. Had the general list been
  // shortened instead, the count would stay at 4.
  sound::finish(last());
  stage.frames();
  music.playSoundEffet("coin.ogg", false, kSoundNiuNiu);
  EXPECT_EQ(heard(), 5u);
  music.playSoundEffet("coin.ogg", false, kSoundNiuNiu);
  EXPECT_EQ(heard(), 5u);
}

TEST_F(MusicMgrTest, OneFishDeathIsHeardAtATimeAndTheNextAfterTwoSecondsAtTheLatest) {
  MusicMgr music;
  const auto die = [&] { music.playSoundEffet("death.ogg", false, kSoundFishDeath); };
  die();
  die();
  // In this category playSoundEffet2 keeps to the limit too.
  music.playSoundEffet2("death.ogg", false, kSoundFishDeath);
  EXPECT_EQ(heard(), 1u);
  // The first sound is never finished here, so time alone makes room: 1.9 seconds are too few, 2.1
  // are enough.
  stage.seconds(1.9);
  die();
  EXPECT_EQ(heard(), 1u);
  stage.seconds(0.2);
  die();
  EXPECT_EQ(heard(), 2u);
}

TEST_F(MusicMgrTest, ASwitchedOffGameFallsSilentAndStaysSo) {
  MusicMgr music;
  music.playSoundEffet("coin.ogg", true, kSoundLandlord);
  const int card = last();
  music.playSoundEffet("coin.ogg", true, kSoundGeneral);
  const int general = last();
  music.setDouDiZhuEffectOn(false);
  EXPECT_FALSE(sound::isPlaying(card));
  EXPECT_TRUE(sound::isPlaying(general));
  EXPECT_FALSE(settings::getBool("music_ddz_on", true));

  // A new manager takes the switch from the settings, so neither call adds to the two sounds
  // already played. Another game's category is not affected.
  MusicMgr nextRun;
  nextRun.playSoundEffet("coin.ogg", false, kSoundLandlord);
  nextRun.playSoundEffet2("coin.ogg", false, kSoundLandlord);
  EXPECT_EQ(heard(), 2u);
  nextRun.playSoundEffet("coin.ogg", false, kSoundHappySix);
  EXPECT_EQ(heard(), 3u);
}

TEST_F(MusicMgrTest, WithoutVolumeNoEffectIsPlayedAtAll) {
  MusicMgr music;
  music.setEffectsVolume(0);
  music.playSoundEffet("coin.ogg");
  music.playSoundEffet2("coin.ogg");
  EXPECT_EQ(heard(), 0u);
  music.setEffectsVolume(0.25f);
  music.playSoundEffet("coin.ogg");
  EXPECT_EQ(sound::played().at(0).volume, 0.25f);
  EXPECT_EQ(MusicMgr().isEffectOn(kSoundGeneral), true);
  EXPECT_EQ(settings::getFloat("music_effct_volume"), 0.25f);
}

TEST_F(MusicMgrTest, TheMusicPausesInTheBackgroundAndAnotherTrackReplacesIt) {
  MusicMgr music;
  music.playBackMusic("hall.ogg");
  music.enterBackground();
  EXPECT_FALSE(sound::isMusicPlaying());
  music.enterForeground();
  EXPECT_TRUE(sound::isMusicPlaying());
  music.playBackMusic("room.ogg");
  EXPECT_EQ(sound::musicFile(), "room.ogg");

  // Stopped while it is paused, it starts anew.
  music.pauseBackgroundMusic();
  // Stopping has to clear the pause as well, or the next track would start silent.
  music.stopBackMusic();
  music.playBackMusic("room.ogg");
  EXPECT_TRUE(sound::isMusicPlaying());
}

TEST_F(MusicMgrTest, TheMusicComesBackWithTheLastOneThatHeldItDown) {
  MusicMgr music;
  music.setBackgroundMusicVolume(0.8f);
  music.addDefineBgmFlag();
  music.addDefineBgmFlag();
  music.definePauseBgm(0.5f);
  // Two flags were added and one is removed, so resuming has no effect yet and the volume stays at
  // 0.8 times 0.5, which is 0.4.
  music.removeDefineBgmFlag();
  music.defineResumeBgm();
  EXPECT_FLOAT_EQ(sound::musicVolume(), 0.4f);
  // These are two removals more than there are flags left. The surplus must not disturb the count,
  // and the music returns to 0.8.
  for (int i = 0; i < 3; ++i) music.removeDefineBgmFlag();
  music.defineResumeBgm();
  EXPECT_FLOAT_EQ(sound::musicVolume(), 0.8f);
}
