/*
 * Keeps the books on music and effects, while a SoundDevice, opened at first need, does the
 * playing. play() gives an effect a slot and an id and enters it in the map; stop() or the
 * device's news through effectEnded() takes it out, whichever comes first. That entry decides what
 * isPlaying() says, which slots are free and who hears of the end. The state has no lock, so
 * effectEnded() posts its work instead of touching the map on the device's thread.
 */
#include "engine/sound.h"

#include <algorithm>
#include <map>

#include "engine/lasting.h"
#include "engine/post.h"
#include "engine/services/sound_device.h"

namespace engine {
namespace sound {
namespace {

struct Effect {
  int slot;
  std::vector<std::function<void(int)>> finished;
};

struct Sounds {
  std::unique_ptr<SoundDevice> device;
  bool silent = false;
  std::map<int, Effect> effects;  // those that play, by id
  int lastId = 0;
  float musicVolume = 1;
  std::string musicFile;
  std::vector<Played> played;
};

Sounds& sounds() {
  return lasting<Sounds>();
}

SoundDevice& device() {
  Sounds& all = sounds();
  if (!all.device && !all.silent) all.device = openSoundCard();
  if (!all.device) all.device = makeSilentDevice();
  return *all.device;
}

float clamped(float volume) {
  return volume > 0 ? std::min(volume, 1.0f) : 0;  // not-a-number is silence
}

// The lowest slot that no entry holds: with 0 and 2 taken it is 1. With all 30 taken the search
// runs to the end and gives 30, which is kMostEffects and tells play() to refuse.
int freeSlot() {
  bool taken[kMostEffects] = {};
  for (const auto& [id, effect] : sounds().effects) taken[effect.slot] = true;
  return static_cast<int>(std::find(std::begin(taken), std::end(taken), false) - std::begin(taken));
}

void startAgain(bool silent) {
  Sounds& all = sounds();
  // The count of ids outlives the reset, so news still posted for an effect of the old device
  // cannot hit a new one.
  const int lastId = all.lastId;
  all = {};
  all.lastId = lastId;
  all.silent = silent;
}

}  // namespace

void playMusic(const std::string& file, bool loop) {
  device().stopMusic();
  device().setMusicVolume(sounds().musicVolume);
  sounds().musicFile = device().playMusic(file, loop) ? file : "";
}

void stopMusic() {
  sounds().musicFile.clear();
  device().stopMusic();
}

void pauseMusic() {
  device().pauseMusic(true);
}

void resumeMusic() {
  device().pauseMusic(false);
}

bool isMusicPlaying() {
  return device().isMusicPlaying();
}

void setMusicVolume(float volume) {
  sounds().musicVolume = clamped(volume);
  device().setMusicVolume(sounds().musicVolume);
}

float musicVolume() {
  return sounds().musicVolume;
}

void prepare(const std::vector<std::string>& files) {
  device().prepare(files);
}

int play(const std::string& file, bool loop, float volume) {
  Sounds& all = sounds();
  const int slot = freeSlot();
  if (slot == kMostEffects) return kNone;
  const int id = all.lastId + 1;
  volume = clamped(volume);
  if (!device().play(slot, id, file, loop, volume)) return kNone;
  // Counted up only after a successful start; a refused file leaves neither an id used up nor an
  // entry that holds a slot.
  all.lastId = id;
  all.effects[id].slot = slot;
  if (all.silent) all.played.push_back({id, file, loop, volume});
  return id;
}

void stop(int id) {
  const auto effect = sounds().effects.extract(id);  // first: its end is no news then
  if (effect) device().stop(effect.mapped().slot);
}

void setVolume(int id, float volume) {
  const auto effect = sounds().effects.find(id);
  if (effect != sounds().effects.end()) device().setVolume(effect->second.slot, clamped(volume));
}

bool isPlaying(int id) {
  return sounds().effects.contains(id);
}

void onFinished(const Owner& owner, int id, std::function<void(int id)> f) {
  const auto effect = sounds().effects.find(id);
  if (effect != sounds().effects.end()) effect->second.finished.push_back(bound(owner, std::move(f)));
}

void pauseAll() {
  device().pauseEffects(true);
}

void resumeAll() {
  device().pauseEffects(false);
}

void stopAll() {
  while (!sounds().effects.empty()) stop(sounds().effects.begin()->first);
}

void useSilentDevice() {
  startAgain(true);
}

void useSoundCard() {
  startAgain(false);
}

std::vector<Played> played() {
  return sounds().played;
}

std::string musicFile() {
  return sounds().musicFile;
}

void finish(int id) {
  effectEnded(id);
}

}  // namespace sound

void effectEnded(int id) {
  post([id] {
    // Taken out before the functions are called: they find the effect no longer playing and its
    // slot free, and may start or stop others. After a stop() there is no entry, and nobody is
    // told.
    const auto effect = sound::sounds().effects.extract(id);
    if (!effect) return;
    for (const auto& f : effect.mapped().finished) f(id);
  });
}

}  // namespace engine
