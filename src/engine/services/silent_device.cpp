/*
 * Takes the place of a card and makes no sound: starting a track or an effect succeeds when its
 * file has a size above zero, and two flags remember the state of the music.
 */
#include "engine/files.h"
#include "engine/services/sound_device.h"

namespace engine {
namespace {

// Nothing ends by itself here.
class SilentDevice : public SoundDevice {
 public:
  bool playMusic(const std::string& file, bool) override { return playing_ = files::size(file) > 0; }
  // The pause goes too, so a track started after a stop counts as playing.
  void stopMusic() override { playing_ = paused_ = false; }
  void pauseMusic(bool paused) override { paused_ = paused; }
  bool isMusicPlaying() const override { return playing_ && !paused_; }
  void setMusicVolume(float) override {}

  void prepare(const std::vector<std::string>&) override {}
  bool play(int, int, const std::string& file, bool, float) override { return files::size(file) > 0; }
  void stop(int) override {}
  void setVolume(int, float) override {}
  void pauseEffects(bool) override {}

 private:
  bool playing_ = false, paused_ = false;
};

}  // namespace

std::unique_ptr<SoundDevice> makeSilentDevice() {
  return std::make_unique<SilentDevice>();
}

}  // namespace engine
