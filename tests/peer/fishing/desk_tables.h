// What a desk knows of the pack. It reads tables of its own: those of the game belong to the game's thread.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <vector>

#include "core/md5.h"
#include "core/tables/fish_data.h"

namespace peer {

class DeskTables {
 public:
  DeskTables() { data_.loadFishConfig(); }

  struct Species {
    int value = 0;  // gold for it, as a multiple of the shot
    DeadTrigger death = DeadTrigger::none;
    bool slows = false;
  };
  const Species& species(int fishId) const;
  const std::vector<stFishTrackItem>& track(int trackId) const;
  int multiple(int level) const { return data_.getCannonMuliInfo(level).GOLD_VALE; }
  const FishData& rows() const { return data_; }

  using Digests = std::array<CMD5::Digest, 7>;
  Digests digests(int roomId) const;  // of the files that a login must know, in its order

 private:
  FishData data_;
  mutable std::map<int, Species> species_;
  mutable std::map<int, std::vector<stFishTrackItem>> tracks_;
};

}  // namespace peer
