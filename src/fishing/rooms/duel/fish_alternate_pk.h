// The duel of two players: who catches more with the same number of bullets.
#pragma once

#include "fishing/rooms/contest/empty_stock.h"
#include "fishing/rooms/contest/seat_scores.h"
#include "fishing/rooms/contest/start_countdown.h"
#include "fishing/rooms/duel/pk_double_score.h"
#include "fishing/rooms/duel/pk_panel.h"
#include "fishing/rooms/duel/pk_result.h"
#include "fishing/rooms/duel/pk_skills.h"
#include "fishing/rooms/fish_alternate_normal.h"

// Adds the parts of a duel to the normal room. They are plain members, constructed before init()
// runs, so the make methods can pass references to scores_ and double_.
class FishAlternatePk : public FishAlternateNormal {
 public:
  FishAlternatePk()
      : FishAlternateNormal({.layout = "FishAlternatePk.csb", .sheets = "gdhpk", .marksEmptySeats = false}) {}

  bool waitsForCannonTarget() const override;
  // Uses the target alone; the skill and its payment are those PkSkillUse noted when aiming began.
  void sendUserSkill(int skillId, int cancel, int buy, std::uint8_t argument, int target) override;

 protected:
  std::unique_ptr<SkillBar> makeSkillBar() override;
  std::unique_ptr<Shots> makeShots() override;
  std::unique_ptr<SkillUse> makeSkillUse() override;
  std::unique_ptr<Catches> makeCatches() override;
  void addParts() override;

 private:
  void dealPtclCompResultBc(const mtPtclCompResult_broadcast& result);

  // Stands before emptyStock_ and result_: the constructor of EmptyStock sets a callback in it,
  // which needs a finished object.
  SeatScores scores_{frame_, seats_, {"pk_score_icon.png", "pk_bullet_icon.png"}};
  EmptyStock emptyStock_{frame_, seats_, scores_, {.layout = "PopGDHBulletZero.csb"}};
  StartCountdown countdown_{frame_, "pirate_go.ogg"};
  PkPanel panel_{frame_};
  PkDoubleScore double_{frame_, seats_};
  PkResult result_{frame_, scores_};
};
