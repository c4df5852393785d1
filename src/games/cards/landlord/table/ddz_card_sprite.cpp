/*
 * Builds a card's face from pictures laid over a plain background sprite. create turns away what
 * is no card and passes the rest to setCardInfo, which clears the sprite and lets initCard choose
 * between a joker's single picture and the value and suits laid by addSuit. Since setCardInfo
 * removes all children first, the same sprite can be given another card later. The shade of
 * setBlack is a child too, found again by its tag.
 */
#include "games/cards/landlord/table/ddz_card_sprite.h"

#include <array>
#include <string>

#include "core/resource_mgr.h"
#include "ui/kit/effects.h"

using engine::Vec2;

namespace {

// The first is a cardType, the next two are the values that go with it, and the last is the tag of
// the shade.
constexpr int kJoker = 4, kSmallJoker = 14, kBigJoker = 15, kShade = 20;

// Indexed by cardValue: 1 is the three, 9 the jack, 13 the two. The jokers' 14 and 15 lie past the
// end.
constexpr std::array<const char*, 14> kValues{"",
                                              "ddz_card_value_3.png",
                                              "ddz_card_value_4.png",
                                              "ddz_card_value_5.png",
                                              "ddz_card_value_6.png",
                                              "ddz_card_value_7.png",
                                              "ddz_card_value_8.png",
                                              "ddz_card_value_9.png",
                                              "ddz_card_value_10.png",
                                              "ddz_card_value_J.png",
                                              "ddz_card_value_Q.png",
                                              "ddz_card_value_K.png",
                                              "ddz_card_value_A.png",
                                              "ddz_card_value_2.png"};
// A wildcard shows a star in place of its suit.
constexpr std::array<const char*, 4> kSuits{"ddz_card_type_spade.png", "ddz_card_type_heart.png",
                                            "ddz_card_type_plum.png", "ddz_card_type_square.png"};

// Numbered like kValues. Null tells addSuit to put a large suit in the middle instead.
const char* figureOf(int value) {
  switch (value) {
    case 9:
      return "ddz_card_type_huaJ.png";
    case 10:
      return "ddz_card_type_huaQ.png";
    case 11:
      return "ddz_card_type_huaK.png";
    default:
      return nullptr;
  }
}

}  // namespace

std::shared_ptr<DDZCardSprite> DDZCardSprite::create(mtDdzCardInfo card, bool landlordMark, int frameMode) {
  if (!isCard(card)) return nullptr;
  auto sprite = engine::make<DDZCardSprite>();
  sprite->setCardInfo(card, landlordMark, frameMode);
  return sprite;
}

void DDZCardSprite::setCardInfo(mtDdzCardInfo card, bool landlordMark, int frameMode) {
  card_ = card;
  // removeChildren takes the shade away as well, so the flag has to fall with it.
  isBlack_ = isSelected_ = false;
  removeChildren();
  setPassesOpacity(true);
  setPicture(ResourceMgr::getInstance().getTexSprName("ddz_card_bg.png"));
  initCard(landlordMark, frameMode);
}

std::shared_ptr<engine::Sprite> DDZCardSprite::addPicture(const char* file, Vec2 at) {
  return effects::addPicture(*this, at, file);
}

void DDZCardSprite::initCard(bool landlordMark, int frameMode) {
  const auto cover = [this](const char* file) {
    const auto picture = addPicture(file, {});
    // A picture's size is known only once it has been made, so it is added at the origin and then
    // moved.
    picture->setPosition(picture->size().width / 2, picture->size().height / 2);
    return picture;
  };
  const int value = card_.cardValue;
  if (card_.cardType == kJoker) {
    if (value == kSmallJoker || value == kBigJoker) {
      const auto king = cover("ddz_card_value_king.png");
      if (value == kSmallJoker) ddz_priteToGrey(*king);
    }
  } else if (static_cast<std::size_t>(value) < kValues.size()) {
    // The cast makes a negative value huge, so one comparison keeps the index inside kValues.
    addSuit();
  }
  // Anchored by its own upper right corner, the mark fits into that corner of the card whatever
  // its size.
  if (landlordMark) addPicture("ddz_card_landlord_mark.png", {size().width, size().height})->setAnchor(1, 1);
  if (1 <= frameMode && frameMode <= 3) cover("ddz_card_frame.png");
}

void DDZCardSprite::addSuit() {
  constexpr Vec2 kValue{34, 165}, kSmall{34, 125}, kLargeBeside{10, -20};
  constexpr float kSmallScale = 23 / 70.0f;
  const std::size_t type = card_.cardType;
  const char* const suit = type < kSuits.size() ? kSuits[type] : "ddz_card_type_start.png";
  const auto value = addPicture(kValues[card_.cardValue], kValue);
  // Types 0 and 2 are spade and plum, the black suits. The value pictures are shared by all suits,
  // so they are greyed here.
  if (type == 0 || type == 2) ddz_priteToGrey(*value);
  addPicture(suit, kSmall)->setScale(kSmallScale);
  const Vec2 middle{size().width / 2, size().height / 2};
  if (const char* const figure = figureOf(card_.cardValue))
    addPicture(figure, middle);
  else
    addPicture(suit, middle + kLargeBeside);
}

void DDZCardSprite::setBlack(bool on) {
  constexpr int kAboveAll = 50;
  isBlack_ = on;
  // The child itself tells whether there is a shade: a second call with true adds no other, and
  // false without one does nothing.
  engine::Node* const shade = child(kShade);
  if (!on && shade) shade->removeSelf();
  if (!on || shade) return;
  const auto added = addPicture("ddz_card_select.png", {});
  added->setAnchor(0, 0);
  added->setTag(kShade);
  // Value, suits, mark and frame must all lie under the shade.
  added->setZ(kAboveAll);
}

void DDZCardSprite::ddz_priteToGrey(engine::Sprite& sprite) {
  sprite.setGrey(true, {.r = 0.1f, .g = 0.6f, .b = 0.3f});
}
