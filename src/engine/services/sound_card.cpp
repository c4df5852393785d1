#include <SDL.h>
#include <SDL_mixer.h>

#include <array>
#include <atomic>
#include <cstdlib>
#include <mutex>
#include <unordered_map>
#include <utility>

#include "engine/clock.h"
#include "engine/files.h"
#include "engine/post.h"
#include "engine/services/report.h"
#include "engine/services/sound_device.h"
#include "engine/sound.h"

namespace engine {
namespace {

constexpr int kSamplesPerSecond = 44100;
constexpr int kBufferedSamples = 1024;
constexpr int64_t kAtOnce = 40'000;  // microseconds

std::atomic<int> idOfSlot[sound::kMostEffects];

// On the thread of the card, which must not call the mixer.
void slotEnded(int slot) {
  if (slot >= 0 && slot < sound::kMostEffects) effectEnded(idOfSlot[slot]);
}

int mixerVolume(float volume) {
  return static_cast<int>(volume * MIX_MAX_VOLUME + 0.5f);
}

using Chunk = std::shared_ptr<Mix_Chunk>;

// The mixer looks for its decoders with each file, on one thread at a time, and nobody may close it meanwhile.
std::mutex decoding;
bool isOpen = false;

void closeMixer() {
  const std::lock_guard lock(decoding);
  isOpen = false;
  Mix_CloseAudio();
}

// From any thread.
Chunk decode(const std::string& file) {
  const std::string bytes = files::read(file);
  Mix_Chunk* chunk = nullptr;
  const std::lock_guard lock(decoding);
  if (!isOpen) return nullptr;
  if (!bytes.empty())
    chunk = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
  if (!chunk) {
    report("no sound in " + file);
    return nullptr;
  }
  return {chunk, Mix_FreeChunk};
}

class SoundCard : public SoundDevice {
 public:
  SoundCard() {
    Mix_AllocateChannels(sound::kMostEffects);
    Mix_ChannelFinished(slotEnded);
  }
  ~SoundCard() override {
    Mix_HaltChannel(-1);
    playing_.fill(nullptr);
    decoded_.clear();
    music_.reset();
    closeMixer();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
  }

  bool playMusic(const std::string& file, bool loop) override {
    if (musicFile_ != file || musicChanges_ != files::changes(file)) loadMusic(file);
    return music_ && Mix_PlayMusic(music_.get(), loop ? -1 : 1) == 0;
  }
  void stopMusic() override { Mix_HaltMusic(); }
  void pauseMusic(bool paused) override { paused ? Mix_PauseMusic() : Mix_ResumeMusic(); }
  bool isMusicPlaying() const override { return Mix_PlayingMusic() && !Mix_PausedMusic(); }
  void setMusicVolume(float volume) override { Mix_VolumeMusic(mixerVolume(volume)); }

  void prepare(const std::vector<std::string>& files) override {
    const auto found = std::make_shared<std::vector<std::pair<std::string, Decoded>>>();
    for (const std::string& file : files)
      if (!find(file)) found->push_back({file, {nullptr, files::changes(file)}});
    if (found->empty()) return;
    inBackground(
        owner_,
        [found] {
          for (auto& [file, sound] : *found) sound.chunk = decode(file);
        },
        [this, found] {
          for (auto& [file, sound] : *found)
            if (!find(file)) decoded_[file] = std::move(sound);
        });
  }
  bool play(int slot, int id, const std::string& file, bool loop, float volume) override {
    Chunk chunk = decoded(file);
    if (!chunk) return false;
    idOfSlot[slot] = id;
    shareOfSlot_[static_cast<size_t>(slot)] = nextShare(file);
    setVolume(slot, volume);
    const bool playing = Mix_PlayChannel(slot, chunk.get(), loop ? -1 : 0) >= 0;
    playing_[static_cast<size_t>(slot)] = std::move(chunk);
    return playing;
  }
  void stop(int slot) override { Mix_HaltChannel(slot); }
  void setVolume(int slot, float volume) override {
    Mix_Volume(slot, mixerVolume(volume * shareOfSlot_[static_cast<size_t>(slot)]));
  }
  void pauseEffects(bool paused) override { paused ? Mix_Pause(-1) : Mix_Resume(-1); }

 private:
  struct Decoded {
    Chunk chunk;
    uint64_t changes = 0;
  };
  struct Burst {
    int64_t begin = -kAtOnce;
    float share = 1;  // of its volume that the last start was given
  };

  // The same sound several times at once is that sound, only louder, and soon too loud for the card. So each
  // further start has half the volume of the one before, and all together never reach twice the first.
  float nextShare(const std::string& file) {
    Burst& burst = bursts_[file];
    const int64_t now = wallClock();
    if (now - burst.begin < kAtOnce)
      burst.share /= 2;
    else
      burst = {now};
    return burst.share;
  }

  // Null when it was not decoded yet, or has changed.
  const Decoded* find(const std::string& file) const {
    const auto known = decoded_.find(file);
    return known != decoded_.end() && known->second.changes == files::changes(file) ? &known->second
                                                                                    : nullptr;
  }

  Chunk decoded(const std::string& file) {
    if (const Decoded* const known = find(file)) return known->chunk;
    const uint64_t changes = files::changes(file);
    return (decoded_[file] = {decode(file), changes}).chunk;
  }

  void loadMusic(const std::string& file) {
    music_.reset();
    musicFile_ = file;
    musicChanges_ = files::changes(file);
    musicBytes_ = files::read(file);
    const std::lock_guard lock(decoding);
    SDL_RWops* bytes = SDL_RWFromConstMem(musicBytes_.data(), static_cast<int>(musicBytes_.size()));
    if (bytes) music_.reset(Mix_LoadMUS_RW(bytes, 1));
    if (!music_) report("no music in " + file);
  }

  struct EndMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
  };

  const Owner owner_;
  std::unordered_map<std::string, Decoded> decoded_;
  std::array<Chunk, sound::kMostEffects> playing_;  // kept as long as the mixer may read it
  std::unordered_map<std::string, Burst> bursts_;   // by file
  std::array<float, sound::kMostEffects> shareOfSlot_{};
  std::string musicFile_, musicBytes_;  // the track is decoded while it plays
  uint64_t musicChanges_ = 0;
  std::unique_ptr<Mix_Music, EndMusic> music_;
};

bool openAudio() {
  const std::lock_guard lock(decoding);
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
  isOpen = Mix_OpenAudio(kSamplesPerSecond, MIX_DEFAULT_FORMAT, 2, kBufferedSamples) == 0;
  if (!isOpen) SDL_QuitSubSystem(SDL_INIT_AUDIO);
  return isOpen;
}

}  // namespace

std::unique_ptr<SoundDevice> openSoundCard() {
  if (!openAudio()) {
    report(std::string("no sound card: ") + SDL_GetError());
    SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");
    if (!openAudio()) return nullptr;
  }
  static const int closedAtExit = std::atexit(closeMixer);  // its thread ends before the libraries
  (void)closedAtExit;
  return std::make_unique<SoundCard>();
}

}  // namespace engine
