/*
 * Shows gold won and lost as numbers, coin showers and labels on the effect layer. Each entry
 * point first asks seatPlace for the seat and does nothing if there is no cannon; its isOwn then
 * picks the digit strip, the kind of drop and whether the room's display is settled. The numbers
 * come from floatNumber and remove themselves, so atCounter_ keeps only weak pointers to the
 * latest one at each seat.
 */
#include "fishing/world/effects/gold_numbers.h"

#include <algorithm>
#include <utility>

#include "core/music_mgr.h"
#include "engine/named_nodes.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/effects/floating_number.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/seat_place.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// In ASCII '/' comes right before '0', so it is cell 0 and the digits follow: "/250" takes cells
// 0, 3, 6, 1.
constexpr DigitStrip kOwnGold{"gold_self_num.png", 23, 38, '/'};
constexpr DigitStrip kOthersGold{"gold_other_num.png", 23, 38, '/'};
// Begins one character earlier, at '.', so '/' is cell 1 here and '0' is cell 2.
constexpr DigitStrip kGainsAndLosses{"num_fish_add_sub.png", 18, 22, '.'};

// The first cell of the strips is a sign.
std::string signedText(std::int64_t amount) {
  // The amount must not be negative: '-' lies before the first character of each strip and has no
  // cell.
  return "/" + std::to_string(amount);
}

// No edge cuts its digits.
void keepOnScreen(engine::Node& number) {
  const auto [width, height] = number.size();
  const Vec2 place = number.position(), least{width * number.anchor().x, height * number.anchor().y};
  // The anchor shifts the bounds: a number 100 wide, anchored at 0.5, keeps its x between 50 and
  // the design width less 50. std::clamp needs ordered bounds, so the number must not be larger
  // than the design size.
  number.setPosition(std::clamp(place.x, least.x, least.x + engine::kDesign.width - width),
                     std::clamp(place.y, least.y, least.y + engine::kDesign.height - height));
}

void showPlayers() {
  if (Room* const room = FishMgr::getInstance().room()) room->view().updateUserInfo();
}

// Only the array kind tells the room the amount; the others just refresh the players' display.
void settle(int kind, int gold) {
  Room* const room = FishMgr::getInstance().room();
  if (!room) return;
  if (kind == DropGold::kArray)
    room->noticeSelfGold(gold);
  else
    room->view().updateUserInfo();
}

template <class Drop>
void addDrop(EffectLayer& layer, const Drop& drop) {
  const auto winner = seatPlace(drop.seat);
  if (winner && drop.gold > 0) layer.add(DropGold::create(winner->isOwn, drop));
}

}  // namespace

void GoldNumbers::addGoldValueNum(int seat, Vec2 place, int gold) {
  const auto winner = seatPlace(seat);
  if (!winner || gold < 1) return;
  // Starts unseen and tiny, swells to double size in a quarter of a second, springs back to normal
  // size and fades.
  const auto number =
      floatNumber(layer_, place, winner->isOwn ? kOwnGold : kOthersGold, signedText(gold),
                  act::sequence({act::together({act::scaleTo(0.25, 2), act::fadeTo(0.25, 255)}),
                                 act::elasticOut(act::scaleTo(1, 1)), act::fadeOut(1.5)}));
  keepOnScreen(*number);
  number->setOpacity(0);
  number->setScale(0.0001f);
}

void GoldNumbers::addGoldValueNumAtUser(int kind, float delay, int seat, int gold) {
  const auto winner = seatPlace(seat);
  if (!winner) return;
  const Vec2 counter = FishMgr::getInstance().room()->getGoldPosBySeatID(seat);
  // Moves the number from the counter towards the middle of the screen: 80 down in y from a
  // counter in the greater half, 50 up from one in the other.
  const Vec2 place = counter + (counter.y > engine::kDesign.height / 2 ? Vec2{0, -80} : Vec2{0, 50});
  const auto number = floatNumber(
      layer_, place, kOwnGold, signedText(gold),
      act::sequence({act::wait(delay), act::fadeTo(0.5, 255), act::wait(0.5), act::fadeTo(0.5, 0)}));
  // When numbers follow each other at a seat, the newer hides the older so that they don't
  // overlap. The older may have removed itself by then, which the weak pointer shows.
  const auto landed = [this, kind, gold, seat, isOwn = winner->isOwn, self = std::weak_ptr(number)] {
    if (const auto before = std::exchange(atCounter_[seat], self).lock()) before->setVisible(false);
    if (isOwn) settle(kind, gold);
  };
  // Falls halfway through the fade-in, which lasts 0.5 seconds after the delay, and well before
  // the number is removed at delay + 1.5.
  number->run(act::sequence({act::wait(delay + 0.25), act::call(landed)}));
  number->setAnchor(0, 0.5f);
  keepOnScreen(*number);
  number->setOpacity(0);
}

void GoldNumbers::showGoldValueNumAtUser(int seat, int gold) {
  const auto loser = seatPlace(seat);
  // Takes a loss as zero or a negative amount and shows it without the minus: -300 becomes "/300".
  // Widening to 64 bits before negating keeps even the lowest int from overflowing.
  if (!loser || gold > 0) return;
  const auto number = floatNumber(
      layer_, loser->position, kGainsAndLosses, signedText(-std::int64_t{gold}),
      act::together({act::sequence({act::moveTo(1.2, loser->above(100)), act::wait(1), act::fadeOut(0.8)}),
                     act::sequence({act::wait(2), act::call(showPlayers)})}));
  number->setScale(1.5f);
  number->setZ(1);  // over the robber's lightning
}

void GoldNumbers::addGoldArray(const stDeadGoldInfo& drop) {
  addDrop(layer_, drop);
}

void GoldNumbers::addGoldCircle(const stDeadGoldCircleInfo& drop) {
  addDrop(layer_, drop);
}

void GoldNumbers::addGoldRandom(const stDeadGoldRandomInfo& drop) {
  addDrop(layer_, drop);
}

void GoldNumbers::addGoldForLevelUp(int gold) {
  const auto own = seatPlace(kOwnSeat);
  if (!own || gold < 1) return;
  if (const auto tip = effects::showLayout(layer_, own->position + Vec2{0, 170}, "paoleveluptip.csb", 3)) {
    tip->setName("tips_pao_levelup");
    engine::setNumber(tip.get(), "AtlasLabel_num", gold);
    if (engine::Node* const behind = tip->find("AtlasLabel_num/Sprite_3"))
      behind->setPosition(20 * static_cast<float>(std::to_string(gold).size()), behind->position().y);
    layer_.tips.showAlone(*tip);
  }
  // Outside the condition on the tip, because the reward hangs on this drop and must come even
  // without the layout.
  layer_.add(DropGold::createForLevelUp(gold));
}

void GoldNumbers::addCriticalNum(int fishId, int seat, int multiple, Vec2 /*place*/) {
  const auto winner = seatPlace(seat);
  if (!winner || fishId == kGoldenArowana || multiple <= 1) return;
  const auto label = criticalLabel(multiple);
  label->setPosition(engine::kDesign.width / 2 - 20, engine::kDesign.height / 2);
  label->setScale(8);
  label->setOpacity(0);
  layer_.add(label);
  // The label shrinks from 8 to 1.5, shakes and rests within 9 beats, about 0.64 seconds, flies to
  // the winner in 0.5, and after 7 more beats it is gone, some 1.64 seconds in all.
  constexpr double kBeat = 1.0 / 14;
  label->run(act::sequence(
      {act::together({act::scaleTo(2 * kBeat, 1.5f), act::fadeTo(2 * kBeat, 255)}), act::rotateTo(kBeat, -10),
       act::rotateTo(kBeat, 10), act::rotateTo(kBeat, 0), act::wait(4 * kBeat),
       act::together({act::scaleTo(0.5, 0.7f), act::moveTo(0.5, winner->above(30) - Vec2{20, 0})}),
       act::wait(3 * kBeat), act::fadeTo(4 * kBeat, 0), act::removeSelf()}));
}

void GoldNumbers::addFishDeadEffect(const std::string& animation, Vec2 place) {
  // Other names, the empty one included, show no burst.
  if (animation.find("dead_ani") == std::string::npos) return;
  const auto burst = effects::showSkeleton(layer_, place, animation, "Animation1", 3);
  burst->setZ(3);
  if (animation == "dead_ani_2") burst->setScale(0.8f);
  if (animation == "dead_ani_2" || animation == "dead_ani_3")
    MusicMgr::getInstance().playSoundEffet("fishdead_explo.ogg");
}
