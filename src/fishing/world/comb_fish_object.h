// Fish of the dragon nest that came together and change their course together.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "fishing/world/fish_object.h"
#include "net/protocol/dragon_desk.h"

class CombFishObject {
 public:
  explicit CombFishObject(const mtDragonFish& spawned) : spawned_(spawned) {}

  std::uint16_t getGroupId() const { return spawned_.usDragonId; }
  void addFishObject(const FishPtr& fish);  // only those that were spawned with the group
  void removeFishObject(const FishPtr& fish);
  bool contains(const FishPtr& fish) const;
  FishPtr getFishObjectById(std::uint32_t uid) const;
  const std::vector<FishPtr>& members() const { return members_; }
  bool empty() const { return members_.empty() && spawned_.ucNumSingle == 0; }

  void changeTrack(const mtSelectTrack& change);  // in place of one that still waits
  void freshChangeTrackState(int frame);          // carries it out when its frame has come

 private:
  void swimToCannon(const mtSelectTrack& change);

  mtDragonFish spawned_;
  std::vector<FishPtr> members_;
  std::optional<mtSelectTrack> change_;
};
