/*
 * Pops item icons up where something was won, lets them rest and flies them to the winner's
 * cannon, where the landing tells the room what came in. The call with a fish's death info filters
 * its entries and passes each on to the call that spawns the icons. The card to be opened is one
 * node per seat, found again by its name, so adding and removing it need no state here. Nothing is
 * kept in the class: icons remove themselves after landing.
 */
#include "fishing/world/effects/item_flights.h"

#include <algorithm>

#include "core/goods.h"
#include "core/music_mgr.h"
#include "core/random.h"
#include "core/tables/fish_data.h"
#include "engine/skeleton.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/seat_place.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Action;
using engine::Vec2;

namespace {

constexpr int kAboveShows = 1001;

Vec2 around(Vec2 place, float width, float height) {
  static Random random;
  return place + Vec2{random.between(-width, width), random.between(-height, height)};
}

// The time grows with the distance: 1000 units take 1.2 seconds, 500 take 0.6. `from` has to be
// where the icon rests, or the speed comes out wrong.
Action flyTo(Vec2 target, Vec2 from) {
  return act::easeIn(act::moveTo(from.distance(target) / 1000 * 1.2, target));
}

// Pops up, rests, and flies to the cannon.
void sendOff(engine::Sprite& icon, Vec2 from, Vec2 cannon, Action landed) {
  icon.setZ(kAboveShows);
  icon.setOpacity(0);
  icon.setScale(0.0001f);
  // `landed` runs before the icon removes itself. It is an empty Action for a halo that has
  // nothing to report.
  icon.run(act::sequence({act::fadeIn(0.05), act::elasticOut(act::scaleTo(1, 1)), act::wait(1),
                          flyTo(cannon, from), std::move(landed), act::removeSelf()}));
}

// The room is looked up at landing, over two seconds after the icon appeared, since it may be gone
// by then. Diamonds and score are reported with their amount; other items only refresh the user
// info.
void settle(int itemId, int amount) {
  Room* const room = FishMgr::getInstance().room();
  if (!room) return;
  if (itemId == kDiamond)
    room->noticeSelfDiamond(amount);
  else if (itemId == kScore)
    room->noticeSelfCompScore(amount);
  else
    room->view().updateUserInfo();
}

void popPaoTips() {
  if (Room* const room = FishMgr::getInstance().room()) room->popPaoTips();
}

std::string cardName(int seat) {
  return "EffecOpenCardEff_SEAT" + std::to_string(seat);
}

}  // namespace

void ItemFlights::addProp(Vec2 place, const stFishDeadInfo& info) {
  bool isFirst = true;
  // The smaller of the two counts, so a `count` above the number of entries cannot read past their
  // end.
  const int count = std::min(info.count, static_cast<int>(info.entries.size()));
  for (int i = 0; i < count; ++i) {
    const auto& entry = info.entries[static_cast<std::size_t>(i)];
    if (entry.value < 1 || !isGoods(entry.kind)) continue;
    if (entry.kind == kGold || entry.kind == kScore) continue;  // they have shows of their own
    // The first entry that passes the filters starts exactly at `place`, even if gold came before
    // it in the list. Later ones scatter up to 180 sideways and 90 up or down.
    addProp(static_cast<int>(info.seat), isFirst ? place : around(place, 180, 90), entry.kind, entry.value);
    isFirst = false;
  }
}

// One icon for each, though not more than can be seen. The first one settles the whole amount.
void ItemFlights::addProp(int seat, Vec2 place, int itemId, int amount) {
  constexpr int kMostIcons = 50;
  const auto winner = seatPlace(seat);
  if (!winner || !isGoods(itemId) || amount < 1) return;
  const bool isOneIcon = itemId == kGold || itemId == kScore;
  const std::string picture =
      itemId == kDiamond ? "prop_diamond.png" : FishData::getInstance().getPropPngName(itemId);
  // 80 diamonds give 50 icons, and the first one reports all 80. Gold and score give one icon
  // whatever the amount.
  for (int i = 0; i < (isOneIcon ? 1 : std::min(amount, kMostIcons)); ++i) {
    // Only the own seat settles; for other players the flight is just a show.
    const bool settles = i == 0 && winner->isOwn;
    const Vec2 from = i == 0 ? place : around(place, 225, 150);
    MusicMgr::getInstance().playSoundEffet("diamond_drop.ogg");
    if (itemId == kDiamond) {
      const auto halo = effects::addPicture(layer_, from, "prop_diamond_bg.png");
      sendOff(*halo, from, winner->position, settles ? act::call(popPaoTips) : Action());
      // The turning runs beside the flight started above, 30 degrees every 0.3 seconds for 3
      // seconds.
      halo->run(act::repeat(act::rotateBy(0.3, 30), 10));
    }
    // Captured by value, because it runs long after this method has returned.
    const auto landed = [=] {
      MusicMgr::getInstance().playSoundEffet("diamond_get.ogg");
      if (settles) settle(itemId, amount);
    };
    sendOff(*effects::addPicture(layer_, from, picture), from, winner->position, act::call(landed));
  }
}

void ItemFlights::addOpenCardEff(int seat, Vec2 place, bool fly) {
  const auto winner = seatPlace(seat);
  // One card per seat: while it is there, another call changes nothing, whatever `fly` says.
  if (!winner || layer_.child(cardName(seat))) return;
  const auto card = std::make_shared<engine::Node>();
  card->setName(cardName(seat));
  layer_.add(card);
  const Vec2 target = winner->above(150);
  card->setPosition(fly ? place : target);
  // Without `fly` the card stands over the cannon at once, in full size.
  if (fly) {
    card->setScale(0.001f);
    card->run(act::sequence({act::elasticOut(act::scaleTo(0.25, 1)), act::wait(1), flyTo(target, place)}));
  }
  const auto back = engine::make<engine::Skeleton>("opencard_unknow");
  card->add(back);
  if (back) back->play("Animation1");
  effects::addPicture(*card, {0, -35}, "opencard_w_tip_2.png");
}

void ItemFlights::removeOpenCardEff(int seat) {
  if (engine::Node* const card = layer_.child(cardName(seat))) card->removeSelf();
}
