// One music track and up to 30 sound effects at once. Without a sound card everything works and is silent.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/owner.h"

namespace engine::sound {

inline constexpr int kNone = -1;  // the id of no effect
inline constexpr int kMostEffects = 30;

void playMusic(const std::string& file,
               bool loop = true);  // the old track stops; an unreadable file: silence
void stopMusic();
void pauseMusic();
void resumeMusic();
bool isMusicPlaying();              // a paused track is not playing
void setMusicVolume(float volume);  // 0 to 1, clamped
float musicVolume();

// Decodes effects in the background, so that their first play needn't wait for it.
void prepare(const std::vector<std::string>& files);
// The id of the effect, or kNone at the limit and for a file that cannot be read.
int play(const std::string& file, bool loop = false, float volume = 1);
void stop(int id);
void setVolume(int id, float volume);
bool isPlaying(int id);
// Told on the main thread when the effect has come to its end; never after a stop.
void onFinished(const Owner& owner, int id, std::function<void(int id)> f);
void pauseAll();
void resumeAll();
void stopAll();

// Without a sound card nothing is heard, and an effect ends when a test says so.
struct Played {
  int id;
  std::string file;
  bool loop;
  float volume;
};
void useSilentDevice();        // tests; forgets what was played before
void useSoundCard();           // as at the start: opened with the first sound
std::vector<Played> played();  // on the silent device: every effect so far, in order
std::string musicFile();       // the track that was started last, "" after a stop
void finish(int id);           // on the silent device: the effect comes to its end

}  // namespace engine::sound
