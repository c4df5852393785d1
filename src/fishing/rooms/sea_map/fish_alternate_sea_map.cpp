/*
 * Gives the sea-map rooms their own skill bar, shots and catches. Shots and catches work on the
 * room's one SeaMapVisit: the shots store the extra bullets that the server reports and read from
 * it whether the next one is free, and a catch may give a bullet back.
 */
#include "fishing/rooms/sea_map/fish_alternate_sea_map.h"

namespace {

class SeaMapSkills : public SkillBar {
 public:
  using SkillBar::SkillBar;
  void judgeSkillBtnUIVisible() override {
    hideButtons({E_SKILL_BAIT, E_SKILL_NAVIGATION});
    if (!SeaMapVisit::isSeaNorRoom())
      hideButtons({skills::kTorpedoBar, E_SKILL_NBOMB, skills::kFirstTorpedo, skills::kSilverTorpedo,
                   skills::kGoldTorpedo, skills::kPlatinumTorpedo, E_SKILL_ALADIN});
  }
};

class SeaMapShots : public Shots {
 public:
  template <class... Parts>
  SeaMapShots(SeaMapVisit& visit, RoomFrame& frame, Seats& seats, Parts&... parts)
      : Shots(frame, seats, parts...), visit_(visit), map_(seats.map()) {}

 protected:
  void handleAddBulletResult(const mtDeskCIBulletAdd& shot) override {
    // Stored first, so that whatever the base class does next already meets the new number.
    if (map_.isOwn(shot.ucSeatId)) visit_.setExtraBullets(shot.usCompBulletCnt);
    Shots::handleAddBulletResult(shot);
  }
  // Shots without an answer are still contained in freeShots(), so they are counted against it:
  // with 3 free shots and 2 unanswered the next costs nothing, with 3 unanswered it has its usual
  // price.
  int costOf(const PaoTai& cannon) const override {
    return unanswered() < visit_.freeShots() ? 0 : Shots::costOf(cannon);
  }
  void freeShotRefused() override { visit_.endFreeShots(); }

 private:
  SeaMapVisit& visit_;
  const SeatMap& map_;
};

class SeaMapCatches : public Catches {
 public:
  template <class... Parts>
  SeaMapCatches(SeaMapVisit& visit, RoomFrame& frame, Seats& seats, Parts&... parts)
      : Catches(frame, seats, parts...), visit_(visit), map_(seats.map()) {}

 protected:
  void handleFishingCompBulletBack(const mtDeskSIFishing& caught) override {
    if (map_.isOwn(caught.ucSeatId) && caught.ucFishingFlag == 1) visit_.bulletBack();
  }

 private:
  SeaMapVisit& visit_;
  const SeatMap& map_;
};

}  // namespace

std::unique_ptr<SkillBar> FishAlternateSeaMap::makeSkillBar() {
  return std::make_unique<SeaMapSkills>(frame_, seats_);
}

std::unique_ptr<Shots> FishAlternateSeaMap::makeShots() {
  return std::make_unique<SeaMapShots>(visit_, frame_, seats_, waits_, gold_);
}

std::unique_ptr<Catches> FishAlternateSeaMap::makeCatches() {
  // Shots, locking and torpedoes are dereferenced here, so they must have been made before.
  return std::make_unique<SeaMapCatches>(visit_, frame_, seats_, *shots_, *locking_, *torpedoes_, gold_,
                                         diamonds_);
}
