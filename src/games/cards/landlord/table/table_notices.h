// What the table tells in passing: whose choice is awaited, what somebody has said, and who holds few cards.
#pragma once

#include <array>
#include <memory>

#include "engine/sprite.h"

enum class eNoticeType : int {
  cannotFollow = 1,  // stays until it is replaced
  previousCalls = 2,
  previousGrabs = 3,
  nextCalls = 4,
  nextGrabs = 5,
  nobodyCalled = 8,
  none = 9,
};
enum class eCallNoticeType : int { notCall = 0, call = 1, notGrab = 2, grab = 3, pass = 4 };

class TableNotices {
 public:
  explicit TableNotices(engine::Node& table);

  void setCardNotice(eNoticeType notice);
  // Stays beside the player until his next play.
  void showCall(int position, eCallNoticeType notice);
  void removeCall(int position);

  // Blinks beside a player with three cards or fewer.
  void cardOut_checkAlarm(int position, int count);
  void stopAllAlarm();

 private:
  void updateAlarmState();

  engine::Node& table_;
  std::shared_ptr<engine::Node> holder_;
  std::array<std::weak_ptr<engine::Node>, 3> calls_;
  std::array<std::shared_ptr<engine::Sprite>, 3> alarms_;
  std::array<bool, 3> rings_{};
  bool isSecondPicture_ = false;
};
