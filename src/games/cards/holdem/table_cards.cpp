/*
 * Deals the cards, lays them out for a player who comes late, and plays the showing of hands at
 * the end. createCardSprite must run before anything else, because it makes the cards and the node
 * on which delayed steps wait. Dealing repeats a sound until endDealing stops it and hands control
 * back through the caller's step. For a result, setHands puts the faces on the cards first;
 * playUserShowCard then finds the best five by comparing those faces.
 */
#include "games/cards/holdem/table_cards.h"

#include <algorithm>
#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "engine/timers.h"
#include "games/cards/holdem/table_places.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;
using table_places::at;
using table_places::turnOf;

namespace {

constexpr int kOwn = HoldemRound::kOwn, kBanker = HoldemRound::kBanker;
// The open cards in the middle lie above the hands, and banners lie above both.
constexpr int kHandZ = 2, kBaseZ = 4, kBannerZ = 100;
constexpr double kEachCard = 0.3;
// startDealing and endDealing must use the same name, or the sound would go on.
constexpr char kDealing[] = "playMp3ForHandoutCard";

constexpr Vec2 basePlace(int index) {
  return {464 + 50 * static_cast<float>(index), 370};
}

Vec2 handPlace(int seat, int index) {
  return at(index == 0 ? table_places::kFirstCards : table_places::kSecondCards, seat);
}

// A new card is hidden at the deck with scale 0, so laying it down without a flight has to set
// scale and visibility as well.
void lay(DeZhouCard& card, Vec2 place, float turn = 0) {
  card.setPosition(place);
  card.setRotation(turn);
  card.setScale(1);
  card.setVisible(true);
}

}  // namespace

void TableCards::createCardSprite() {
  static constexpr Vec2 kDeck{564, 532};
  layer_->removeChildren();
  // Delayed steps run on this node and not on the layer. The old node leaves with its waiting
  // actions, so a late step can't reach into the new round.
  steps_ = std::make_shared<engine::Node>();
  layer_->add(steps_);
  const auto renew = [this](Card& card, int z) {
    card = DeZhouCard::create();
    card->setPosition(kDeck);
    card->setScale(0);
    card->setOpacity(0);  // its face is seen all the same
    card->setVisible(false);
    layer_->add(card, z);
  };
  for (Card& card : base_) renew(card, kBaseZ);
  // The first of two lies right, above the other.
  std::for_each(hands_.rbegin(), hands_.rend(), [&](Card& card) { renew(card, kHandZ); });
}

void TableCards::after(double seconds, Step step) {
  steps_->run(act::sequence({act::wait(seconds), act::call(std::move(step))}));
}

// Dealing.

void TableCards::startDealing() {
  engine::every(*steps_, kDealing, kEachCard, [](double) {
    MusicMgr::getInstance().playSoundEffet("fapai.ogg", false, kSoundDeZhou, true);
  });
}

void TableCards::endDealing(double seconds, Step dealt) {
  after(seconds, [this, dealt = std::move(dealt)] {
    // Stopped before the step is called: if that step starts to deal again, its sound uses the
    // same name and must not be cancelled.
    engine::cancel(*steps_, kDealing);
    dealt();
  });
}

bool TableCards::isDealtTo(int seat) const {
  // The banker is asked about first, because he has no entry in seats and index 5 would lie beyond
  // its end.
  return seat == kBanker || round_.seats[static_cast<std::size_t>(seat)].plays();
}

void TableCards::giveOwnHand() const {
  for (int i = 0; i < 2; ++i) {
    handCard(kOwn, i)->setCardInfo(round_.ownCards[i]);
    handCard(kOwn, i)->setCardShowBack(false);
  }
}

// One count runs over all the cards, so each flight waits for those before it. With seats 1 and 2
// playing, their cards start at 0, 0.3, 0.6 and 0.9 seconds, the banker's at 1.2 and 1.5, and
// dealt is called at 1.8. Seats that don't play take no time.
void TableCards::playHandoutCard(Step dealt) {
  constexpr double kTurns = 0.05, kFlies = 0.4, kFrame = 0.05;
  giveOwnHand();
  startDealing();
  int cards = 0;
  for (int seat = 0; seat <= kBanker; ++seat) {
    if (!isDealtTo(seat)) continue;
    people_.turnBanker(turnOf(seat), kEachCard * cards);
    people_.play(kBanker, 0, 7, kFrame, kEachCard * cards);
    for (int i = 0; i < 2; ++i, ++cards) {
      // Visible at once, but still at scale 0, so it isn't seen until its flight makes it grow.
      handCard(seat, i)->setVisible(true);
      handCard(seat, i)->run(
          act::sequence({act::wait(kEachCard * cards), act::rotateTo(kTurns, turnOf(seat)),
                         act::together({act::scaleTo(kFlies, 1), act::moveTo(kFlies, handPlace(seat, i))})}));
    }
  }
  endDealing(kEachCard * cards, std::move(dealt));
}

// The card at end is not dealt. For 0 to 3 the cards start at 0, 0.3 and 0.6 seconds, and dealt is
// called at 1.0, when the third has landed.
void TableCards::dealBaseCards(int first, int end, Step dealt) {
  constexpr double kGrows = 0.2, kFlies = 0.4, kFrame = 0.04;
  startDealing();
  for (int i = first; i < end; ++i) {
    const double pause = kEachCard * (i - first);
    people_.play(kBanker, 7, 11, kFrame, pause);
    baseCard(i)->setCardInfo(round_.baseCards[i]);
    baseCard(i)->setCardShowBack(false);
    baseCard(i)->setVisible(true);
    baseCard(i)->run(act::sequence(
        {act::wait(pause), act::together({act::scaleTo(kGrows, 1), act::moveTo(kFlies, basePlace(i))})}));
  }
  endDealing(kEachCard * (end - first - 1) + kFlies, std::move(dealt));
}

void TableCards::playHandoutCard_noBankerAction() {
  giveOwnHand();
  for (int seat = 0; seat <= kBanker; ++seat)
    for (int i = 0; i < 2; ++i)
      if (isDealtTo(seat)) lay(*handCard(seat, i), handPlace(seat, i), turnOf(seat));
}

void TableCards::showBaseCards(int first, int end) {
  for (int i = first; i < end; ++i) {
    baseCard(i)->setCardInfo(round_.baseCards[i]);
    baseCard(i)->setCardShowBack(false);
    lay(*baseCard(i), basePlace(i));
  }
}

// The result.

void TableCards::setHands(const mtDzSIResult& result) {
  for (int i = 0; i < 5; ++i) baseCard(i)->setCardInfo(result.kBaseCardInfo[i]);
  for (int server = 0; server <= kBanker; ++server) {
    const CardInfo* const cards = result.kCardInfo + 2 * server;
    // A seat without two cards keeps what it has. The banker's hand is always set.
    if (server != kBanker && (cards[0].ucValue == 0 || cards[1].ucValue == 0)) continue;
    // The banker's index 5 is no player's seat on the server, so the conversion gives kBanker for
    // it.
    const int seat = round_.cvtSeatIdSer2Cli(server);
    for (int i = 0; i < 2; ++i) {
      // All hands but the player's own are turned face down here, with their faces already known
      // to the cards.
      handCard(seat, i)->setCardShowBack(seat != kOwn);
      handCard(seat, i)->setCardInfo(cards[i]);
    }
  }
}

// Each hand waits for its turn: index 2 starts at 1.8 * 2 + 0.5 = 4.1 seconds. The best five are
// looked for among the seat's two cards and the five in the middle, so setHands must have run for
// the same result.
void TableCards::playUserShowCard(int seat, int index, const CardGroupInfo& group) {
  constexpr double kFirst = 0.5, kMoves = 0.2, kFades = 0.1, kStays = 1.2;
  constexpr int kLeastBonus = 3;
  static constexpr Vec2 kMiddle{568, 320}, kBonus{568, 500};
  const double pause = kEachHand * index + kFirst;
  std::vector<Card> held{handCard(seat, 0), handCard(seat, 1)}, all = held;
  all.insert(all.end(), base_.begin(), base_.end());
  for (const CardInfo& best : group.kCardInfo) {
    const auto found =
        std::ranges::find_if(all, [&](const Card& card) { return isSame(card->getCardInfo(), best); });
    // An entry of the best five that matches none of the seven cards is passed over.
    if (found == all.end()) continue;
    after(pause, [card = *found] { card->showCardAction(); });
    std::erase(held, *found);
  }
  // What is left in held are the seat's own cards that aren't part of the best five. Unused cards
  // in the middle get no action.
  for (const Card& card : held) after(pause, [card] { card->showCardAction_noAction(); });

  const auto name =
      effects::addPicture(*layer_, kMiddle, formatText("card_group_type_%d.png", group.sGroupType));
  name->setZ(kBannerZ);
  name->setOpacity(0);
  // The type is copied, because the voice comes later and group is only a reference.
  const auto voice = [this, seat, type = group.sGroupType] {
    people_.playMp3Sound(TablePeople::Voice::cardType, seat, type);
  };
  // From the end of the pause the name is there for 1.6 seconds, less than the 1.8 of kEachHand,
  // so it is gone before the next hand's name appears.
  name->run(act::sequence({act::wait(pause), act::call(voice), act::fadeIn(kFades),
                           act::wait(kMoves - kFades + kStays), act::wait(kMoves - kFades),
                           act::fadeOut(kFades), act::removeSelf()}));
  if (group.sGroupType >= kLeastBonus && seat != kBanker)
    after(pause, [this] {
      const auto bonus = effects::playSkeleton(*layer_, kBonus, "caijin", "ani_caijin");
      if (bonus) bonus->setZ(kBannerZ);
    });
  seat == kBanker ? people_.play(seat, 11, 17, 0.1, pause) : people_.play(seat, 17, 23, 0.03, pause);
}

// Place and angle are drawn now, but the card is turned only after the pause, so it lies straight
// until it is thrown. The small scatter keeps the cards from forming a neat pile.
void TableCards::throwAway(int seat, double pause) {
  constexpr double kFlies = 0.2;
  constexpr int kScatter = 10, kCircle = 360;
  for (int i = 0; i < 2; ++i) {
    const Vec2 to{750 + static_cast<float>(random_.below(kScatter)),
                  450 + static_cast<float>(random_.below(kScatter))};
    const auto angle = static_cast<float>(random_.below(kCircle));
    handCard(seat, i)->run(act::sequence(
        {act::wait(pause), act::callWith([angle](engine::Node& card) { card.setRotation(angle); }),
         act::moveTo(kFlies, to)}));
  }
}

void TableCards::showBanner(const std::string& picture, float height, double pause, Step voice) {
  constexpr double kMoves = 0.2, kFades = 0.1, kStays = 0.6;
  const auto banner = effects::addPicture(*layer_, {0, height}, picture);
  banner->setZ(kBannerZ);
  // Unseen during the pause, since the picture is already on the table at its left edge. After
  // that it takes a second: 0.2 to the middle, 0.6 there, and 0.2 to the right, fading in the
  // second half of that.
  banner->setOpacity(0);
  banner->run(act::sequence({act::wait(pause), act::call(std::move(voice)),
                             act::together({act::fadeIn(kFades), act::moveTo(kMoves, {568, height})}),
                             act::wait(kStays),
                             act::together({act::moveTo(kMoves, {1136, height}),
                                            act::sequence({act::wait(kFades), act::fadeOut(kFades)})}),
                             act::removeSelf()}));
}
