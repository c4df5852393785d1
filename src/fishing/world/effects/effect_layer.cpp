/*
 * Makes the containers for the effects, passes shown animation frames on to the fish skills, and
 * clears the layer on a reset. A reset ends the layer's own timers and actions first, then takes
 * out loose effects and the containers' contents, and last stops the lasting sounds and zeroes the
 * shared clown gold count.
 */
#include "fishing/world/effects/effect_layer.h"

#include <array>

#include "core/music_mgr.h"
#include "engine/event.h"
#include "engine/timers.h"
#include "fishing/world/marks.h"

EffectLayer::EffectLayer() = default;

EffectLayer::~EffectLayer() {
  worldMarks().g_CountSelfClownGoldCnt = 0;  // those that counted them are gone
}

bool EffectLayer::init() {
  constexpr int kAboveNotices = 1002;
  for (const auto& container : {&coinBatch_, &skillBatch_, &skillTips_, &aladins_, &clownRewards_}) {
    *container = std::make_shared<engine::Node>();
    add(*container, container == &clownRewards_ ? kAboveNotices : 0);
  }
  return true;
}

void EffectLayer::onEnter() {
  Layer::onEnter();
  engine::subscribe(*this, "animation_frame", [this](const engine::Event& event) {
    if (const auto* shown = event.as<engine::FrameShown>()) skills.frameEventListner(*shown);
  });
}

void EffectLayer::clearNodeAndUnschdule() {
  engine::cancelTimers(*this);
  // Buffs about to land and the strikes of charging fish wait in actions on this layer itself, so
  // removing children would not end them.
  stopActions();
  tips.addFrozen(0);  // lies in the room
  const std::array containers{coinBatch_, skillBatch_, skillTips_, aladins_, clownRewards_};
  for (const auto& effect : childrenNow())
    if (std::ranges::find(containers, effect) == containers.end()) effect->removeSelf();
  // Only emptied, as the accessors dereference them and init() alone makes them.
  for (const auto& container : containers) container->removeChildren();
  // Those that last as long as what they belong to.
  for (const char* const sound :
       {"linglongta_zhuan.ogg", "jubaopen_continue.ogg", "jinlongyu_gu.ogg", "den_tt_light.ogg"})
    MusicMgr::getInstance().stopSoundEffet(sound, kSoundGeneral);
  worldMarks().g_CountSelfClownGoldCnt = 0;
}
