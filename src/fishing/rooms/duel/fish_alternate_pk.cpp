/*
 * Builds the duel room from the normal one: the factory methods hand the base duel or scored forms
 * of the skill bar, shots, skill use and catches. The base calls them from init(), by when the
 * scores and the double score they refer to exist. A tap on a cannon goes to the skill use as an
 * aim, and the result push stops play before it opens the result.
 */
#include "fishing/rooms/duel/fish_alternate_pk.h"

#include "fishing/rooms/contest/scored_play.h"
#include "fishing/rooms/match/match_end.h"

namespace {

class PkCatches : public ScoredCatches {
 public:
  template <class... Parts>
  explicit PkCatches(PkDoubleScore& doubled, Parts&... parts) : ScoredCatches(parts...), double_(doubled) {}

 protected:
  // PkDoubleScore has no push handler of its own; without this second call a catch could not start
  // its badge.
  void dealDeskSIEffFishing(const mtDeskSIEffFishing& effect) override {
    Catches::dealDeskSIEffFishing(effect);
    double_.dealDeskSIEffFishing(effect);
  }

 private:
  PkDoubleScore& double_;
};

}  // namespace

std::unique_ptr<SkillBar> FishAlternatePk::makeSkillBar() {
  return std::make_unique<PkSkillBar>(frame_, seats_);
}

std::unique_ptr<Shots> FishAlternatePk::makeShots() {
  auto shots = std::make_unique<ScoredShots>(frame_, seats_, waits_, gold_, scores_);
  shots->refused = [this] { seats_.showUserSelfPaoOnTips("GDH_USER_NO_BULLET"); };
  return shots;
}

std::unique_ptr<SkillUse> FishAlternatePk::makeSkillUse() {
  return std::make_unique<PkSkillUse>(frame_, seats_, *skillBar_, *locking_, *seaSkills_, *torpedoes_);
}

std::unique_ptr<Catches> FishAlternatePk::makeCatches() {
  return std::make_unique<PkCatches>(double_, frame_, seats_, *shots_, *locking_, *torpedoes_, gold_,
                                     diamonds_, scores_);
}

void FishAlternatePk::addParts() {
  buttons({
      {"PkBackHall", kCloseSound, [this] { inRoomSwitchToHall(); }, kShrinks},
      {"Image_GDHBulletZeroConfirm", "", [this] { emptyStock_.close(); }, kShrinks},
  });
  onPush<mtPtclCompResult_broadcast>([this](const auto& result) { dealPtclCompResultBc(result); });
}

bool FishAlternatePk::waitsForCannonTarget() const {
  // The cast holds because makeSkillUse() makes a PkSkillUse; change both together.
  return static_cast<const PkSkillUse&>(*skillUse_).waitsForCannon();
}

// A tap on a cannon: only the room knows whether the skill has yet to be paid.
void FishAlternatePk::sendUserSkill(int /*skillId*/, int /*cancel*/, int /*buy*/, std::uint8_t /*argument*/,
                                    int target) {
  static_cast<PkSkillUse&>(*skillUse_).aimAt(target);
}

void FishAlternatePk::dealPtclCompResultBc(const mtPtclCompResult_broadcast& result) {
  // An incomplete result is dropped whole, so it doesn't end the match either.
  if (result.ucNumItems != PkResult::kItems) return;
  // Set first: from here isHeard() refuses messages and ifNeedRestore() answers no.
  frame_.isMatchOver = true;
  match_end::stopPlay(*this);
  panel_.stop();
  emptyStock_.stop();
  result_.showPkEndToResult(result);
}
