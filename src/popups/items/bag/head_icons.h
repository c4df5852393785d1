// The six faces that a player can have.
#pragma once

#include "net/protocol/hall.h"
#include "popups/items/bag/bag_parts.h"

// Shows the panel of icons and sends the choice; the picture of the current one can be had without
// an object, from the player's data.
class HeadIcons {
 public:
  explicit HeadIcons(BagParts& bag);

  static std::string pictureOfPlayer();

 private:
  void showSelectHeadIcon();
  void loadHeadIcons();
  void onSelectHeadIcons(const engine::Widget& chosen);
  void mark(int icon);

  SubDialog panel_;
  ListFiller rows_{ListFiller::kAtOnce};
  BagRequest<mtPtclSetIconId_body> choice_;
};
