// Lowers the background music as long as it lives; a member of windows with a loud show. The music comes back
// with the end of the last one.
#pragma once

#include "core/music_mgr.h"

class MusicHold {
 public:
  explicit MusicHold(float factor = 0) {  // of the player's volume
    MusicMgr::getInstance().addDefineBgmFlag();
    MusicMgr::getInstance().definePauseBgm(factor);
  }
  MusicHold(const MusicHold&) = delete;
  MusicHold& operator=(const MusicHold&) = delete;
  ~MusicHold() {
    MusicMgr::getInstance().removeDefineBgmFlag();
    MusicMgr::getInstance().defineResumeBgm();
  }
};
