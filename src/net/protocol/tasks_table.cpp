/*
 * Describes the task, activity and invitation messages to the rest of the protocol code. Each
 * entry is built from its record type, which supplies the id, the size and the functions that read
 * and write it; tasksMessages hands out the array as a span.
 */
#include "net/protocol/table.h"
#include "net/protocol/tasks.h"

namespace {

// Every record here has its own kId, so the forms of sent and received without an id argument
// apply.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclBeInvited_invoke>("EncodePtclCIBeInvited"),
    sent<mtPtclInviteTaskRw_invoke>("EncodePtclCIInviteTaskRw"),
    sent<mtPtclHallTaskList_invoke>("EncodeHallTaskListInvoke"),
    sent<mtPtclHallTaskRewards_invoke>("EncodeHallTaskRwInvoke"),
    sent<mtPtclHallActivityRewards_invoke>("EncodeHallActivityRwInvoke"),

    received<mtPtclInviteInfo_resp>("DecodePtclCRInviteInfo"),
    received<mtPtclBeInvited_resp>("DecodePtclCRBeInvited"),
    received<mtPtclInviteTaskList_resp>("DecodePtclCRInviteTaskList"),
    received<mtPtclInviteTaskRw_resp>("DecodePtclCRInviteTaskRw"),
    received<mtPtclHallTaskList_resp>("DecodeHallTaskListResp"),
    received<mtPtclHallTaskRewards_resp>("DecodeHallTaskRwResp"),
    received<mtPtclHallActivityInfo_resp>("DecodeHallActivityInfoResp"),
    received<mtPtclHallActivityRewards_resp>("DecodeHallActivityRwResp"),
    received<mtPtclHallTaskFinished_bc>("DecodeHallTaskFinishedBc"),
    received<mtPtclHallTaskSchedule_bc>("DecodeHallTaskScheduleBC"),
};

}  // namespace

std::span<const MessageEntry> tasksMessages() {
  return kMessages;
}
