// How much of each kind of goods the player has. Gold and diamonds are goods too.
#pragma once

#include <array>
#include <cstdint>

#include "core/goods.h"
#include "core/signal.h"

class GoodsCounts {
 public:
  std::uint32_t getPropNum(int id) const;  // 0 for an unknown id
  // What the server says. A count that is negative as a signed number is stored as the largest one.
  void setPropNum(int id, std::uint32_t count);
  // What the player wins or pays by the client's own reckoning; never leads below 0.
  void earnProp(int id, std::int64_t count);
  void spendProp(int id, std::int64_t count) { earnProp(id, -count); }
  void clearProp();  // all but gold and diamonds

  Signal<int, std::uint32_t> propChanged;  // id and count

 protected:
  void forgetProps() { counts_.fill(0); }

 private:
  std::array<std::uint32_t, kLastGoods + 1> counts_{};  // by id
};
