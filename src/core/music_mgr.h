// The background music and every sound effect, at the volumes that the player has set. A sound is a file in
// pack/sound, or in the folder of its side game, and is called by its name alone:
//
//   MusicMgr::getInstance().playSoundEffet("gold_get.ogg");
//
// That of a button stands in the table of its view (ui/base_view.h).
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/owner.h"

// Whose sound an effect is. Each side game has a switch of its own (core/side_games.h).
enum SoundCategory {
  kSoundGeneral = 0,
  kSoundFishDeath = 1,  // one at a time
  kSoundShuiHu = 2,
  kSoundNiuNiu = 3,
  kSoundFruitMachine = 4,
  kSoundDeZhou = 5,
  kSoundLandlord = 6,
  kSoundSaiGou = 7,
  kSoundHappySix = 8,
};

class MusicMgr : public engine::Owner {
 public:
  static MusicMgr& getInstance();
  MusicMgr();

  // One track, always looping. The one that plays goes on.
  void playBackMusic(const std::string& file, bool loop = true);
  void stopBackMusic();
  void pauseBackgroundMusic();
  void resumeBackgroundMusic();
  void setBackgroundMusicVolume(float volume);  // 0 to 1, kept in the settings

  // Lowers the music under something loud; the player's volume stays as it is set. Whoever needs it low for
  // longer counts himself in, and out again before he resumes: it comes back with the last one.
  void definePauseBgm(float factor);
  void defineResumeBgm();
  void addDefineBgmFlag() { ++defineBgm_; }
  void removeDefineBgmFlag() { defineBgm_ -= defineBgm_ > 0; }

  // At most three of one file at once, unless forced.
  void playSoundEffet(const std::string& file, bool loop = false, int category = kSoundGeneral,
                      bool force = false);
  // Without that limit, and only stopAllEffet ends it early.
  void playSoundEffet2(const std::string& file, bool loop = false, int category = kSoundGeneral,
                       bool force = false);
  void stopSoundEffet(const std::string& file, int category);
  void stopCategory(int category);
  void stopAllEffet();
  void setEffectsVolume(float volume);  // 0 to 1, kept in the settings

  // Off: its sounds stop and no new ones play. Kept in the settings; what has no switch is on.
  bool isEffectOn(int category) const;
  void setEffectOn(int category, bool on);
  void setShzEffectOn(bool on) { setEffectOn(kSoundShuiHu, on); }
  void setNiuNiuEffectOn(bool on) { setEffectOn(kSoundNiuNiu, on); }
  void setFruitMachineEffectOn(bool on) { setEffectOn(kSoundFruitMachine, on); }
  void setDeZhouEffectOn(bool on) { setEffectOn(kSoundDeZhou, on); }
  void setDouDiZhuEffectOn(bool on) { setEffectOn(kSoundLandlord, on); }
  void setSaiGouEffectOn(bool on) { setEffectOn(kSoundSaiGou, on); }
  void setHappySixEffectOn(bool on) { setEffectOn(kSoundHappySix, on); }

  void enterBackground();
  void enterForeground();

 private:
  using Instances = std::map<std::string, std::vector<int>>;  // ids by file; some have ended meanwhile

  bool mayPlay(const std::string& file, int category) const;
  bool isFishDeathHeard() const;
  bool isHandleFishDead();  // and lets the next one be heard in a while

  std::map<int, Instances> started_;  // by category
  std::vector<int> uncounted_;        // of playSoundEffet2
  std::string backFile_;
  int defineBgm_ = 0;
  bool musicPaused_ = false;
  float effectsVolume_ = 0;
};
