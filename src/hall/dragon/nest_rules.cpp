/*
 * Answers two questions from the data handed in and keeps no state: which desk to take, and
 * whether the boxes call for the player.
 */
#include "hall/dragon/nest_rules.h"

#include <algorithm>

namespace nest_rules {
namespace {

bool isFree(const BoxSockInfo& socket) {
  return socket.ucState == 1 && socket.ucBoxNum == 0 && socket.usBoxType == 0;
}

bool isReady(const BoxSockInfo& socket) {
  return socket.ucState != 0 && socket.usBoxType != 0 && socket.uiLeftTimeToOpen == 0;
}

}  // namespace

int quickestDesk(std::span<const std::uint8_t> players) {
  const auto emptiest = std::ranges::min_element(players);
  // An empty list gives end(), so that is tested before the value is read. Of {3, 1, 1} the result
  // is 1, as min_element keeps the first of equals.
  if (emptiest == players.end() || *emptiest >= kSeats) return -1;
  return static_cast<int>(emptiest - players.begin());
}

bool boxesWait(const mtPtclDragonBox_resp& boxes) {
  const std::span sockets(boxes.pkSockInfo, boxes.ucSockNum);
  const std::span goods(boxes.kBoxGoods, boxes.ucNumBoxGoods);
  const bool hasBox = std::ranges::any_of(goods, [](const mtGoodsVal& box) { return box.uiNum > 0; });
  return std::ranges::any_of(sockets, isReady) || (hasBox && std::ranges::any_of(sockets, isFree));
}

}  // namespace nest_rules
