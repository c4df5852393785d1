// One card of the Landlord table, face up: value and suit in its upper left corner, where it is read when
// cards overlap, and a large suit or figure in the middle.
#pragma once

#include <memory>

#include "engine/sprite.h"
#include "games/cards/landlord/rules/card_list.h"

class DDZCardSprite : public engine::Sprite {
 public:
  // Null when there is no such card. The mark shows whose card it is.
  static std::shared_ptr<DDZCardSprite> create(mtDdzCardInfo card, bool landlordMark = false,
                                               int frameMode = 0);
  void setCardInfo(mtDdzCardInfo card, bool landlordMark, int frameMode = 0);  // as a new one
  mtDdzCardInfo card() const { return card_; }

  void setBlack(bool on);  // a finger passes over it
  bool isBlack() const { return isBlack_; }
  void setSelect(bool on) { isSelected_ = on; }  // the table moves it
  bool isSelect() const { return isSelected_; }

  static void ddz_priteToGrey(engine::Sprite& sprite);

 private:
  void initCard(bool landlordMark, int frameMode);
  void addSuit();
  std::shared_ptr<engine::Sprite> addPicture(const char* file, engine::Vec2 at);

  mtDdzCardInfo card_{};
  bool isBlack_ = false, isSelected_ = false;
};
