#include "net/protocol/table.h"
#include "net/protocol/tasks.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclBeInvited_invoke>(68, "EncodePtclCIBeInvited"),
    sent<mtPtclInviteTaskRw_invoke>(70, "EncodePtclCIInviteTaskRw"),
    sent<mtPtclHallTaskList_invoke>(112, "EncodeHallTaskListInvoke"),
    sent<mtPtclHallTaskRewards_invoke>(113, "EncodeHallTaskRwInvoke"),
    sent<mtPtclHallActivityRewards_invoke>(115, "EncodeHallActivityRwInvoke"),

    received<mtPtclInviteInfo_resp>(0x8043, "DecodePtclCRInviteInfo"),
    received<mtPtclBeInvited_resp>(0x8044, "DecodePtclCRBeInvited"),
    received<mtPtclInviteTaskList_resp>(0x8045, "DecodePtclCRInviteTaskList"),
    received<mtPtclInviteTaskRw_resp>(0x8046, "DecodePtclCRInviteTaskRw"),
    received<mtPtclHallTaskList_resp>(0x8070, "DecodeHallTaskListResp"),
    received<mtPtclHallTaskRewards_resp>(0x8071, "DecodeHallTaskRwResp"),
    received<mtPtclHallActivityInfo_resp>(0x8072, "DecodeHallActivityInfoResp"),
    received<mtPtclHallActivityRewards_resp>(0x8073, "DecodeHallActivityRwResp"),
    received<mtPtclHallTaskFinished_bc>(0x9077, "DecodeHallTaskFinishedBc"),
    received<mtPtclHallTaskSchedule_bc>(0x908F, "DecodeHallTaskScheduleBC"),
};

}  // namespace

std::span<const MessageEntry> tasksMessages() {
  return kMessages;
}
