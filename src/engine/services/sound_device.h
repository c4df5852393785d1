// What the sounds are played on: the sound card, or a device on which nothing is heard.
#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {

class SoundDevice {
 public:
  virtual ~SoundDevice() = default;
  virtual bool playMusic(const std::string& file, bool loop) = 0;  // false: not readable
  virtual void stopMusic() = 0;
  virtual void pauseMusic(bool paused) = 0;
  virtual bool isMusicPlaying() const = 0;
  virtual void setMusicVolume(float volume) = 0;

  virtual void prepare(const std::vector<std::string>& files) = 0;
  // An effect plays in one of sound::kMostEffects slots, under an id that no other effect ever had.
  virtual bool play(int slot, int id, const std::string& file, bool loop, float volume) = 0;
  virtual void stop(int slot) = 0;
  virtual void setVolume(int slot, float volume) = 0;
  virtual void pauseEffects(bool paused) = 0;
};

// Without a card the sounds are played to nobody, in their own time; null when not even that can be had.
std::unique_ptr<SoundDevice> openSoundCard();
std::unique_ptr<SoundDevice> makeSilentDevice();

// For devices, from any thread: this effect has ended.
void effectEnded(int id);

}  // namespace engine
