/*
 * Counts down the double score time of each seat and shows it on that seat's badge. A catch's
 * effect or the data of a player who sits down sets the time, and both ways meet in
 * showDoubleScoreEff(). One timer on the view serves all seats: it ticks the running countdowns
 * twice a second and cancels itself once none is left.
 */
#include "fishing/rooms/duel/pk_double_score.h"

#include <algorithm>

#include "core/format.h"
#include "core/music_mgr.h"
#include "engine/animation.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

constexpr char kTick[] = "PKupdateDoubleScoreTimer", kLight[] = "pk_dbsc_eff";

}  // namespace

void PkDoubleScore::reset() {
  engine::cancel(view(), kTick);
  left_ = {};
}

void PkDoubleScore::dealDeskSIEffFishing(const mtDeskSIEffFishing& effect) {
  constexpr int kDouble = 1, kStarts = 0;
  const int seat = effect.iSeatId;
  if (effect.usEffType != kDouble || effect.ucFlag != kStarts || !seats_.cannon(seat)) return;
  showDoubleScoreEff(seat, effect.usEffValue);
  MusicMgr::getInstance().playSoundEffet("gdh_buff_db.ogg");
  if (EffectLayer* const effects = FishMgr::getInstance().effectLayer())
    effects->tips.addBuffTips(kDouble, seat);
}

void PkDoubleScore::seated(const mtDeskSIUserInfo& user) {
  constexpr int kTenths = 10;  // of a second
  // Whole seconds only: 155 gives 15, and a rest under 10 gives 0, which hides the badge.
  showDoubleScoreEff(user.ucSeatId, user.sScoreDoubleDU / kTenths);
}

void PkDoubleScore::showDoubleScoreEff(int seat, int seconds) {
  constexpr double kInterval = 0.5;
  left_[seat].start(seconds);
  if (seconds <= 0) return hideDoubleScoreEff(seat);
  updateDoubleScoreTime(seat);
  if (!engine::isScheduled(view(), kTick))
    engine::every(view(), kTick, kInterval, [this](double) { updateDoubleScoreTimer(); });
}

void PkDoubleScore::hideDoubleScoreEff(int seat) {
  // Before the badge is looked for, so the countdown ends even when the layout has none.
  left_[seat].stop();
  engine::Node* const badge = this->badge(seat);
  if (!badge) return;
  badge->setVisible(false);
  if (engine::Node* const light = badge->child(kLight)) light->removeSelf();
}

void PkDoubleScore::updateDoubleScoreTimer() {
  for (int seat = 0; seat < kSeats; ++seat) {
    if (!left_[seat].running()) continue;
    left_[seat].tick() ? hideDoubleScoreEff(seat) : updateDoubleScoreTime(seat);
  }
  // After the loop, so that a countdown which has just ended no longer counts.
  if (std::ranges::none_of(left_, &Countdown::running)) engine::cancel(view(), kTick);
}

void PkDoubleScore::updateDoubleScoreTime(int seat) {
  engine::Node* const badge = this->badge(seat);
  if (!badge) return;
  badge->setVisible(true);
  engine::setText(badge, "LastTime", time2Str(left_[seat].seconds()));
  // The light is found by its name; without this check another would be laid on top at each
  // update.
  if (badge->child(kLight)) return;
  const auto light =
      effects::addPicture(*badge, {badge->size().width / 2, badge->size().height / 2}, "pk_dbsc_eff_0.png");
  light->setName(kLight);
  light->setZ(2);
  light->run(act::forever(act::animate(engine::makeAnimation("pk_dbsc_eff_%d.png", 0, 7, 0.1))));
}

// The names in the layout follow the seat on the screen, not the server's number, hence the map.
engine::Node* PkDoubleScore::badge(int seat) const {
  return engine::find(layout(), formatText("DBSC_%d", static_cast<int>(seats_.map().onScreen(seat))));
}
