// Daily tasks, the steps of the day's activity, and the invitation of friends.
#pragma once

#include "net/protocol/common.h"

struct mtHallTaskListItem {
  std::int32_t iId;
  std::int32_t iTaskArg;  // what is to be done
  std::int32_t iCondition;
  std::int32_t iCurVal;
  std::uint8_t ucState;  // 0 under way, 1 reward ready, 2 taken
  std::uint16_t usRwNum;
  mtGoodsVal kRewards[6];
  char pcDesc[256];
  std::int32_t iTaskValue;  // the fish to catch, in tasks of kind 14
};
// The order of these calls is the layout on the wire, and the same function serves readMessage and
// writeMessage, so a swapped or added field changes both directions at once. The order of the
// members above only shapes the record in memory.
template <class Wire>
void fields(Wire& wire, mtHallTaskListItem& r) {
  wire(r.iId, r.iTaskArg, r.iCondition, r.iCurVal, r.ucState);
  wire.counted(r.usRwNum, r.kRewards);
  wire(r.pcDesc, r.iTaskValue);
}

struct mtHallActivityInfo {
  std::int32_t iId;
  std::int32_t iCondition;  // activity score needed
  std::uint8_t ucState;     // 1: taken
  std::uint16_t usRwNum;
  mtGoodsVal kRewards[6];
};
template <class Wire>
void fields(Wire& wire, mtHallActivityInfo& r) {
  wire(r.iId, r.iCondition, r.ucState);
  wire.counted(r.usRwNum, r.kRewards);
}

// The list comes in pages: a request names the last task already known, and a reply has room for
// ten. With 23 tasks at least three requests are needed, until ucIsOver is 1.
struct mtPtclHallTaskList_invoke {
  static constexpr int kId = 112;
  std::int32_t iType;    // 1 for new players, 2 of the day
  std::int32_t iIdLast;  // the tasks after this one
};
template <class Wire>
void fields(Wire& wire, mtPtclHallTaskList_invoke& r) {
  wire(r.iType, r.iIdLast);
}

struct mtPtclHallTaskList_resp {
  // The id is that of the request plus 0x8000: 112 is 0x70, hence 0x8070. The other request and
  // reply pairs below keep to the same rule.
  static constexpr int kId = 0x8070;
  std::int16_t sResult;
  std::uint16_t usNum;
  // Ten items take 2560 bytes by their descriptions alone, 256 each. A larger array may trip the
  // check in messageEntry, which refuses a message above 4096 bytes at compile time.
  mtHallTaskListItem kTask[10];
  std::int32_t iType;
  std::int32_t iIdLast;
  std::uint8_t ucIsOver;  // 1: no more tasks
};
template <class Wire>
void fields(Wire& wire, mtPtclHallTaskList_resp& r) {
  wire(r.sResult);
  wire.counted(r.usNum, r.kTask);
  wire(r.iType, r.iIdLast, r.ucIsOver);
}

// The id is a template parameter so that tasks and activity steps share one layout and are still
// distinct types, which the table and functions such as isAnswer tell apart.
template <int id>
struct mtTaskRewardsRequest {
  static constexpr int kId = id;
  std::int32_t iId;
};
// The id is deduced from the record, so this one overload serves both requests, 113 and 115.
template <class Wire, int id>
void fields(Wire& wire, mtTaskRewardsRequest<id>& r) {
  wire(r.iId);
}
using mtPtclHallTaskRewards_invoke = mtTaskRewardsRequest<113>;

template <int id>
struct mtTaskRewardsReply {
  static constexpr int kId = id;
  std::int16_t sResult;
  std::uint16_t usNum;
  mtGoodsVal kRewards[6];
  std::int32_t iId;
};
template <class Wire, int id>
void fields(Wire& wire, mtTaskRewardsReply<id>& r) {
  wire(r.sResult);
  wire.counted(r.usNum, r.kRewards);
  wire(r.iId);
}
using mtPtclHallTaskRewards_resp = mtTaskRewardsReply<0x8071>;
// A refusal may leave out the task.
inline bool isAnswer(const mtPtclHallTaskRewards_resp& reply, const mtPtclHallTaskRewards_invoke& request) {
  // For a request with iId 7, replies with 7 and 0 match and one with 8 does not. A reply with 0
  // matches whatever task was asked for, so it can't tell two open requests apart.
  return reply.iId == request.iId || reply.iId == 0;
}

// A step of the activity is taken like a task.
using mtPtclHallActivityRewards_invoke = mtTaskRewardsRequest<115>;
using mtPtclHallActivityRewards_resp = mtTaskRewardsReply<0x8073>;

struct mtPtclHallActivityInfo_resp {
  static constexpr int kId = 0x8072;
  std::int32_t iActivityScore;
  std::int32_t iNum;
  mtHallActivityInfo kStep[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclHallActivityInfo_resp& r) {
  wire(r.iActivityScore);
  wire.counted(r.iNum, r.kStep);
}

struct mtPtclHallTaskFinished_bc {
  static constexpr int kId = 0x9077;
  std::int32_t iType;
  std::int32_t iId;
};
template <class Wire>
void fields(Wire& wire, mtPtclHallTaskFinished_bc& r) {
  wire(r.iType, r.iId);
}

struct mtPtclHallTaskSchedule_bc {
  static constexpr int kId = 0x908F;
  std::int32_t iScheduleA;  // task
  std::int32_t iScheduleB;  // its progress now
};
template <class Wire>
void fields(Wire& wire, mtPtclHallTaskSchedule_bc& r) {
  wire(r.iScheduleA, r.iScheduleB);
}

struct mtInviteReward {
  char pcStr[128];
  mtGoodsVal kReward;
};
// This has to stand before the first use of kFramed for the type. mtInviteReward is an array
// element in mtPtclInviteInfo_resp below.
template <>
inline constexpr bool kFramed<mtInviteReward> = false;
template <class Wire>
void fields(Wire& wire, mtInviteReward& r) {
  wire(r.pcStr, r.kReward);
}

struct mtPtclInviteInfo_resp {
  static constexpr int kId = 0x8043;
  std::int16_t sResult;
  std::uint8_t ucCanBeInvated;  // the player may still enter a friend's code
  std::uint8_t ucRwNum;
  char pcCannotBeInvitedStr[256];
  mtGoodsVal kBeInvitedReward;
  char pcInviteCode[12];  // the player's own
  mtInviteReward kInviteReward[3];
  char pcUrl[128];
};
template <class Wire>
void fields(Wire& wire, mtPtclInviteInfo_resp& r) {
  wire(r.sResult, r.ucCanBeInvated);
  // The rewards go ahead of pcCannotBeInvitedStr, although kInviteReward is declared near the end
  // of the struct. Sorting the calls by member order would misread the fields that follow.
  wire.counted(r.ucRwNum, r.kInviteReward);
  wire(r.pcCannotBeInvitedStr, r.kBeInvitedReward, r.pcInviteCode, r.pcUrl);
}

struct mtPtclBeInvited_invoke {
  static constexpr int kId = 68;
  char pcInviteCode[12];
};
template <class Wire>
void fields(Wire& wire, mtPtclBeInvited_invoke& r) {
  wire(r.pcInviteCode);
}

struct mtPtclBeInvited_resp {
  static constexpr int kId = 0x8044;
  std::int16_t sResult;
  char pcInviteCode[12];
  mtGoodsVal kReward;
  char pcResult[128];
};
template <class Wire>
void fields(Wire& wire, mtPtclBeInvited_resp& r) {
  wire(r.sResult, r.pcInviteCode, r.kReward, r.pcResult);
}

struct mtInviteTask {
  std::int64_t llTaskId;
  char pcStr[128];
};
template <class Wire>
void fields(Wire& wire, mtInviteTask& r) {
  wire(r.llTaskId, r.pcStr);
}

struct mtPtclInviteTaskList_resp {
  static constexpr int kId = 0x8045;
  std::int16_t sResult;
  std::int16_t sTaskNum;
  mtInviteTask kTask[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclInviteTaskList_resp& r) {
  wire(r.sResult);
  wire.counted(r.sTaskNum, r.kTask);
}

struct mtPtclInviteTaskRw_invoke {
  static constexpr int kId = 70;
  std::int64_t llTaskId;
};
template <class Wire>
void fields(Wire& wire, mtPtclInviteTaskRw_invoke& r) {
  wire(r.llTaskId);
}

struct mtPtclInviteTaskRw_resp {
  static constexpr int kId = 0x8046;
  std::int16_t sResult;
  std::int16_t sRwNum;
  std::int64_t llTaskId;
  mtGoodsVal kRewards[4];
  char pcResult[128];
};
template <class Wire>
void fields(Wire& wire, mtPtclInviteTaskRw_resp& r) {
  wire(r.sResult);
  // Here too the wire departs from the struct: the rewards come before llTaskId, which is declared
  // ahead of them.
  wire.counted(r.sRwNum, r.kRewards);
  wire(r.llTaskId, r.pcResult);
}
