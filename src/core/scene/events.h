// What every view hears of the core, as custom events of the engine.
#pragma once

#include <cstdint>
#include <string>

#include "engine/event.h"
#include "net/transport/fish_msg.h"

// The outcome of one payment.
struct ChargeResultDetail {
  std::int32_t iResult;  // OK: credited; else the server's failure, or what the payment screen reported (≤ 0)
  std::int32_t iRMB;     // amount
  std::int32_t iFeeType;  // pay point: what was bought
  std::int32_t iChargeId;
  std::string strTips;  // the text shown to the player, may be empty
};

namespace events {

inline constexpr char kMessage[] = "message_name";        // FishMsg: a message of the game server
inline constexpr char kUserInfo[] = "update_user_info";   // nothing: what the player owns has changed
inline constexpr char kChargeResult[] = "charge_result";  // ChargeResultDetail
inline constexpr char kNetState[] = "net_state";          // int: 1 connected and logged in again, -1 lost
// Nothing: what was asked for will not be answered, though the connection may stand.
inline constexpr char kAnswersDropped[] = "answers_dropped";
// Nothing: nobody in the game knows any more what the player has. An answer that changes it has found nobody to book it,
// or may have been booked twice; or the server says that he has less than was believed, or may only now hear what he did
// last in a room. The core asks what he has, and a hall for what else it shows.
inline constexpr char kAnswerMissed[] = "answer_missed";

}  // namespace events
