// A socket in which a dragon's box must lie for a while before it opens.
#pragma once

#include "core/countdown.h"
#include "engine/widgets.h"
#include "net/protocol/dragon_nest.h"

namespace dragon_box {

inline constexpr int kFirst = 51, kKinds = 5;  // goods
inline bool isBox(int goods) {
  return goods >= kFirst && goods < kFirst + kKinds;
}
std::string pictureOf(int goods, bool isOpen);

}  // namespace dragon_box

class DNBoxSockItem : public engine::Image {
 public:
  enum State { kLocked, kEmpty, kHoldsBox };

  void show(const BoxSockInfo& info);  // from now on
  // A locked one: only the first of them can be unlocked.
  void setCanTouchUnlock(bool can);

  const BoxSockInfo& info() const { return info_; }
  State state() const;
  int secondsLeft() const { return left_.seconds(); }
  bool isReady() const { return state() == kHoldsBox && !left_.running(); }

 private:
  void updateBoxSockUI();
  void updateTimeToOpen();
  void showHasBoxAnimation(bool on);

  BoxSockInfo info_{};
  Countdown left_;
};
