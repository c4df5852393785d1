// How a caught fish dies: what it was worth shows over it, its coins fly, and it goes.
#include <algorithm>
#include <cstdint>
#include <limits>

#include "core/music_mgr.h"
#include "core/random.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "ui/shake.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr Vec2 kGoldPlace{40, 0}, kItemPlace{40, 60};  // beside the fish

// Adds up the entries of one kind: gold 300, diamonds 5 and gold 200 make 500 for gold. The count
// is held to the size of the array, and the sum is made in 64 bits and clamped to an int.
int total(const stFishDeadInfo& info, int kind) {
  std::int64_t sum = 0;
  const int count = std::clamp<int>(info.count, 0, std::ssize(info.entries));
  for (int i = 0; i < count; ++i) {
    const auto& entry = info.entries[static_cast<std::size_t>(i)];
    if (entry.kind == kind) sum += entry.value;
  }
  return static_cast<int>(
      std::clamp<std::int64_t>(sum, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}

// The last entry that isn't 0 wins: 0, 2, 3, 0 gives 3.
int criticalOf(const stFishDeadInfo& info) {
  int critical = 0;
  const int count = std::clamp<int>(info.count, 0, std::ssize(info.entries));
  for (int i = 0; i < count; ++i)
    if (const int own = info.entries[static_cast<std::size_t>(i)].critical) critical = own;
  return critical;
}

bool countsScoreHere() {
  return FishMgr::getInstance().roomRules().countsScore;
}

}  // namespace

void Fish::dead(const stFishDeadInfo& info) {
  isDead_ = true;
  stopActions();
  // A stopped action leaves the colour as far as it got, so it is set back before the dying
  // begins.
  setColor(fullColor());
  setOpacity(fullOpacity());  // it may have been caught while it faded
  // The shade goes through the motion alone. If it went on, number, coins, notice and sound would
  // come twice for one catch.
  if (isShade_) {
    run(act::sequence({deathMotion(), act::removeSelf()}));
    return;
  }
  const int seat = static_cast<int>(info.seat);
  const int amount = total(info, countsScoreHere() ? stFishDeadInfo::kScore : stFishDeadInfo::kGold);
  if (EffectLayer* const layer = FishMgr::getInstance().effectLayer()) {
    layer->gold.addCriticalNum(fishId_, seat, criticalOf(info), position());
    layer->notices.addGoldNotice(fishId_, seat, noticeKind(), amount);
    layer->gold.addFishDeadEffect(row().DEAD_EFFECT, position());
  }
  // The gold shows first and the props drop when the motion is over; removal must be last, as the
  // steps before it use the fish. The steps run after this call, so they hold copies, not the
  // caller's info.
  run(act::sequence({act::call([this, seat, amount, shows = info.shownElsewhere == 0] {
                       if (shows) showGold(seat, amount);
                     }),
                     deathMotion(), act::call([this, info] { dropProp(info); }), act::removeSelf()}));
  shakeAndCry();
}

// Where only points count there is no show that would end with the sum.
int Fish::noticeKind() const {
  constexpr int kInTheMiddle = 2;
  // Comes before the rest, so that neither the room's rules nor the row can bring the notice back.
  if (isKilledInGroup_) return 0;
  return countsScoreHere() && !showsItsGold() ? kInTheMiddle : row().GOLD_NOTICE;
}

// Starts the dying pictures on the body at once and answers the motion for the fish itself, which
// the caller has to run. The motion waits at least as long as the pictures take, so the fish isn't
// removed in the middle of them.
engine::Action Fish::deathMotion() {
  double seconds = 0;
  if (hasDyingPictures()) {
    seconds = species_->dying()->seconds();
    // dead has stopped the actions of the fish, but not those of a body that is a sprite of its
    // own.
    if (&body() != this) body().stopActions();
    body().run(act::animate(species_->dying()));
  }
  const bool isStill = isShade_ && type_ == kBoss;
  if (row().DEAD_ROTATE == 0 || isStill) return act::wait(seconds);
  constexpr float kGrowth = 1.2f;
  // Three turns take 1.5 seconds: pictures of 0.8 seconds end within them, while pictures of 2
  // seconds hold the fish for 2. Growing from the present scale keeps a mirrored fish mirrored, -1
  // becoming -1.2.
  return act::together({act::wait(seconds), act::scaleTo(0.5, kGrowth * scaleX(), kGrowth * scaleY()),
                        act::repeat(act::rotateBy(0.5, 360), 3)});
}

void Fish::showGold(int seat, int amount) {
  EffectLayer* const layer = FishMgr::getInstance().effectLayer();
  if (!layer || !showsItsGold()) return;
  layer->gold.addGoldValueNum(seat, position() + kGoldPlace, amount);
  dropGold(seat, amount);
}

// Uses the effect layer without a check, so call it through showGold, which has made sure of one.
// A NEWLINE_NUM of 0 puts all coins in one row. If the row drops no coins, the room hears of the
// player's own gold directly.
void Fish::dropGold(int seat, int amount) {
  const bool isScore = countsScoreHere();
  const int count = row().GOLD_DROP_NUM;
  Room* const room = FishMgr::getInstance().room();
  const bool isOwn = room && room->seats().isOwn(seat);
  if (count > 0)
    FishMgr::getInstance().effectLayer()->gold.addGoldArray(
        {.seat = seat,
         .coin = isScore ? CoinLook{"score_100", 0, 3}
                         : CoinLook{row().GOLD_RES, row().GOLD_RES_NUM.first, row().GOLD_RES_NUM.last},
         .count = count,
         .perRow = row().NEWLINE_NUM == 0 ? count : row().NEWLINE_NUM,
         .gold = amount,
         .place = position() + kGoldPlace});
  else if (isOwn)
    room->noticeSelfGold(amount);
  // Goes down for the player's own seat, with or without coins, and not below 0.
  int& waiting = worldMarks().g_CountSelfFishingGoldCnt;
  if (isOwn && waiting > 0) --waiting;
}

void Fish::dropProp(const stFishDeadInfo& info) {
  if (EffectLayer* const layer = FishMgr::getInstance().effectLayer())
    layer->items.addProp(position() + kItemPlace, info);
}

void Fish::shakeAndCry() const {
  if (row().DEAD_SHAKE != 0) Shake::runToSceneShake(0.5, static_cast<float>(row().DEAD_SHAKE));
  const auto& sounds = row().DEAD_SOUND;
  Random random;
  // A chance of 30 lets the draws 0 to 29 through. The test for an empty list also guards the pick
  // below, which needs at least one sound.
  if (sounds.empty() || random.below(100) >= row().SOUND_PLAY_CHANCE) return;
  const auto& sound = sounds[static_cast<std::size_t>(random.below(static_cast<int>(sounds.size())))];
  MusicMgr::getInstance().playSoundEffet(sound + ".ogg", false, kSoundFishDeath);
}
