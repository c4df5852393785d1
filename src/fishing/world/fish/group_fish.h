// Several fish that swim as one, each on its turning disks.
#pragma once

#include <vector>

#include "fishing/world/fish/fish.h"

class GroupFish : public Fish {
 public:
  GroupFish() : Fish(kGroup) {}
  bool initWithTracks(const Born& born) override;
  void nextTrackState(int frame) override;
  void displayFish() override;

 protected:
  bool hasDyingPictures() const override { return false; }

 private:
  struct Member {
    // Held as long as the member, so that the shared row and pictures stay in use while the group
    // swims.
    std::shared_ptr<const FishSpecies> species;
    std::shared_ptr<engine::Sprite> sprite;
  };
  void addMembers(const stFishChildrenInfo& group);
  void addDisk(int picture, engine::Vec2 place, float scale, int z, float turn);

  std::vector<Member> members_;
  // Set by addMembers() as soon as one member's row asks for it; nextTrackState() reads it.
  bool keepsUpright_ = false;
};
