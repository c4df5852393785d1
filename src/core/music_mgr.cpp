/*
 * Plays one music track and many effects through engine::sound, and keeps the volumes and switches
 * in the settings. An effect passes the checks for volume, switch and repetition before it starts;
 * its id is then remembered, so that it can be stopped or changed in volume later. Ids of ended
 * sounds stay in the lists until the next sound of that kind drops them. The music has a paused
 * flag that decides between resuming and starting again.
 */
#include "core/music_mgr.h"

#include <algorithm>
#include <utility>

#include "core/side_games.h"
#include "engine/lasting.h"
#include "engine/settings.h"
#include "engine/sound.h"
#include "engine/timers.h"

namespace settings = engine::settings;
namespace sound = engine::sound;

namespace {

constexpr const char* kMusicVolume = "music_back_volume";
constexpr const char* kEffectsVolume = "music_effct_volume";
constexpr float kFirstVolume = 0.5f;
constexpr size_t kMostOfOneFile = 3;

// Fish die by the dozen. While one is heard others are silent, but no longer than this.
constexpr const char* kFishDeathTimer = "MusicMgrPlaySoundEffetForFishDead";
constexpr double kFishDeathPause = 2;

// The setting; empty for a category that has none.
std::string switchOf(int category) {
  const SideGame* const game = findSideGame(&SideGame::sounds, category);
  return std::string(game ? game->soundSwitch : "");
}

void dropEnded(std::vector<int>& effects) {
  std::erase_if(effects, [](int id) { return !sound::isPlaying(id); });
}

float playersMusicVolume() {
  return settings::getFloat(kMusicVolume, kFirstVolume);
}

float playersEffectsVolume() {
  return settings::getFloat(kEffectsVolume, kFirstVolume);
}

}  // namespace

MusicMgr& MusicMgr::getInstance() {
  return engine::lasting<MusicMgr>();
}

MusicMgr::MusicMgr() {
  // The setters write the same values back, but they also hand them to the sound engine and fill
  // effectsVolume_.
  setBackgroundMusicVolume(playersMusicVolume());
  setEffectsVolume(playersEffectsVolume());
}

void MusicMgr::playBackMusic(const std::string& file, bool) {
  if (file != backFile_) {
    // Clears musicPaused_ too, so a new track is started below and the old one isn't resumed.
    stopBackMusic();
    backFile_ = file;
  }
  if (musicPaused_)
    resumeBackgroundMusic();
  else if (!sound::isMusicPlaying())
    sound::playMusic(backFile_);
}

void MusicMgr::stopBackMusic() {
  sound::stopMusic();
  musicPaused_ = false;
}

void MusicMgr::pauseBackgroundMusic() {
  if (!sound::isMusicPlaying()) return;
  sound::pauseMusic();
  musicPaused_ = true;
}

void MusicMgr::resumeBackgroundMusic() {
  // Does nothing unless pauseBackgroundMusic really paused something, and clears the flag so that
  // a second call has no effect.
  if (std::exchange(musicPaused_, false)) sound::resumeMusic();
}

void MusicMgr::setBackgroundMusicVolume(float volume) {
  settings::setFloat(kMusicVolume, volume);
  sound::setMusicVolume(volume);
}

void MusicMgr::definePauseBgm(float factor) {
  // Starts from the stored volume, so repeated calls don't add up: 0.8 with a factor of 0.5 gives
  // 0.4 each time. The setting isn't touched.
  sound::setMusicVolume(playersMusicVolume() * factor);
}

void MusicMgr::defineResumeBgm() {
  if (defineBgm_ == 0) sound::setMusicVolume(playersMusicVolume());
}

void MusicMgr::playSoundEffet(const std::string& file, bool loop, int category, bool force) {
  if (!mayPlay(file, category)) return;
  // isHandleFishDead may start a timer, so it is asked for this category only.
  if (category == kSoundFishDeath && isHandleFishDead()) return;
  auto& instances = started_[category][file];
  // Has to come before the count, or ended sounds would use up the three places.
  dropEnded(instances);
  if (instances.size() >= kMostOfOneFile && !force) return;
  const int id = sound::play(file, loop, effectsVolume_);
  if (id != sound::kNone) instances.push_back(id);
}

void MusicMgr::playSoundEffet2(const std::string& file, bool loop, int category, bool) {
  // Only looks whether a death is heard and starts no timer. The ids of this method go to
  // uncounted_, so its own deaths don't silence later ones.
  if (!mayPlay(file, category) || (category == kSoundFishDeath && isFishDeathHeard())) return;
  dropEnded(uncounted_);
  const int id = sound::play(file, loop, effectsVolume_);
  if (id != sound::kNone) uncounted_.push_back(id);
}

bool MusicMgr::mayPlay(const std::string& file, int category) const {
  // At volume 0 an effect isn't started at all, so turning the volume up later doesn't bring it
  // in.
  return !file.empty() && playersEffectsVolume() != 0 && isEffectOn(category);
}

bool MusicMgr::isFishDeathHeard() const {
  const auto deaths = started_.find(kSoundFishDeath);
  return deaths != started_.end() && std::ranges::any_of(deaths->second, [](const auto& file) {
           return std::ranges::any_of(file.second, sound::isPlaying);
         });
}

bool MusicMgr::isHandleFishDead() {
  if (!isFishDeathHeard()) return false;
  // The timer is set by the first death that is held back, and later ones don't restart it. When
  // it fires, the ids are forgotten but the sounds aren't stopped, and the next death may be
  // heard.
  if (!engine::isScheduled(*this, kFishDeathTimer))
    engine::once(*this, kFishDeathTimer, kFishDeathPause, [this] { started_.erase(kSoundFishDeath); });
  return true;
}

void MusicMgr::stopSoundEffet(const std::string& file, int category) {
  // The list is emptied as it is taken, so no id is stopped twice.
  for (const int id : std::exchange(started_[category][file], {})) sound::stop(id);
}

void MusicMgr::stopCategory(int category) {
  for (const auto& [file, instances] : std::exchange(started_[category], {}))
    for (const int id : instances) sound::stop(id);
}

void MusicMgr::stopAllEffet() {
  sound::stopAll();
  started_.clear();
  uncounted_.clear();
}

void MusicMgr::setEffectsVolume(float volume) {
  settings::setFloat(kEffectsVolume, volume);
  effectsVolume_ = volume;
  // Sounds that already play must be changed one by one; effectsVolume_ only reaches new ones.
  for (const auto& [category, files] : started_)
    for (const auto& [file, instances] : files)
      for (const int id : instances) sound::setVolume(id, volume);
  for (const int id : uncounted_) sound::setVolume(id, volume);
}

bool MusicMgr::isEffectOn(int category) const {
  const std::string name = switchOf(category);
  return name.empty() || settings::getBool(name, true);
}

void MusicMgr::setEffectOn(int category, bool on) {
  const std::string name = switchOf(category);
  // Without a switch there is nothing to store, and an unchanged value is not written again.
  if (name.empty() || on == isEffectOn(category)) return;
  settings::setBool(name, on);
  if (!on) stopCategory(category);
}

void MusicMgr::enterBackground() {
  pauseBackgroundMusic();
  sound::pauseAll();
}

void MusicMgr::enterForeground() {
  sound::resumeAll();
  resumeBackgroundMusic();
}
