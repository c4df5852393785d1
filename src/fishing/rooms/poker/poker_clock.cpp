/*
 * Runs one countdown and sends its seconds to two places, the timer on the panel and the waiting
 * notice of PokerEnd. A restored desk or a pushed rank message starts it; the two numbers of the
 * deck come with a push of their own.
 */
#include "fishing/rooms/poker/poker_clock.h"

#include "core/format.h"
#include "core/player/user_data.h"
#include "engine/named_nodes.h"
#include "net/protocol/desk_replies.h"

// The callback keeps a reference to end, which must therefore outlive the clock.
PokerClock::PokerClock(RoomFrame& frame, const PokerEnd& end)
    : RoomPart(frame), clock_(frame, "Poker_UpdatePokerUsersTimer", [this, &end](int seconds) {
        engine::setText(panel(), "Timer", time2Str(seconds));
        end.showTime(seconds);
      }) {
  view().onPush<mtPtclCompRank_broadcast>(
      [this](const auto& ranks) { updatePokerPoolInfo(ranks.usRankArg); });
  view().onPush<mtPtclCompPoker_bc>([this](const auto& deck) {
    engine::setNumber(panel(), "Pokernum0", deck.iPokerArgA);
    engine::setNumber(panel(), "Pokernum1", deck.iPokerArgB);
  });
}

engine::Node* PokerClock::panel() const {
  return engine::find(layout(), "Image_PokerPoolTimer");
}

void PokerClock::restored(const mtDeskCRRestore& reply) {
  clock_.start(reply.iReserve);
}

void PokerClock::updatePokerPoolInfo(int seconds) {
  const int number = UserData::getInstance().roomNumber;
  engine::setText(panel(), "roomno", formatText("%04d", number));
  // Number 7 reads 0007; without a number the whole node is hidden.
  engine::setVisible(panel(), "Node_roomno", number > 0);
  clock_.start(seconds);
}
