// A challenge room in its list: what it brings and costs, and whether it is open.
#pragma once

#include <optional>
#include <span>

#include "engine/widgets.h"
#include "popups/social/contest/challenge_times.h"

// On "Image_Goods1" to "Image_Goods3"; whole tens of thousands as such.
void showChallengeGoods(engine::Node& row, std::span<const mtGoodsVal> goods);

class TzsRoomItem : public engine::Panel {
 public:
  void setUIInfo(const mtChallengeRoom& room, int now);
  void renew(const mtChallengeRoom& room, int now);  // the server has told anew how it stands
  void updateState(int now);
  // The server should be asked how the room stands: it has opened or closed, or is open and lets nobody in.
  bool isOutdated() const { return isOutdated_; }

  const mtChallengeRoom& room() const { return room_; }

 private:
  void showTime(const challenge_times::Outlook& outlook);
  void showButtons(bool isOpen);

  mtChallengeRoom room_{};
  std::optional<challenge_times::State> state_;
  bool isOutdated_ = false;
};
