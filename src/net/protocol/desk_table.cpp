/*
 * Lists the desk's messages for the code that sends and receives them, and turns command numbers
 * and refresh states into names for log lines. Both name lookups go by position in a table, so the
 * tables must follow their enums.
 */
#include "net/protocol/command.h"
#include "net/protocol/desk.h"
#include "net/protocol/table.h"

namespace {

// 25 is 0x19, so both received ids are the sent id plus 0x8000 or 0x9000.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclFLDesk_All>(25, "EncodeFLDeskCI_All"),
    sent<mtPtclFishWrong_invoke>("EncodePtclFishWrong"),

    received<mtPtclFLDesk_All>(0x8019, "DecodeFLDeskCR_All"),
    received<mtPtclFLDesk_All>(0x9019, "DecodeFLDeskSI_All"),
};

// In the order of the command values; a new command needs its name at the same place.
constexpr const char* kCommandNames[] = {
    "DESK_USER",
    "FISH_CUR",
    "FISH_ADD",
    "FISH_TIDE",
    "BULLET_CUR",
    "BULLET_ADD",
    "FISHING",
    "DESK_SKILL",
    "FISH_LOCK",
    "GUN_SWITCH",
    "GUN_LEVELUP",
    "DESK_CHAT",
    "DESK_LOTTERY",
    "DESK_LOTTERY_CFG",
    "DESK_BONUS",
    "DESK_GIVE_GOLD",
    "DESK_BOSS_COMING",
    "DESK_USER_LEVELUP",
    "DESK_ROBBER_MONEY",
    "DESK_BEAUTY_MONEY",
    "DESK_NAJA_TINY_MONEY",
    "DESK_FISH_NORMAL",
    "DESK_AUTO_LEAVE",
    "DESK_RESTORE",
    "DESK_CHECKFRAME",
    "DESK_TASK_INFO",
    "DESK_TASK_RANK",
    "DESK_TASK_RESULT",
    "DESK_TASK_COMING",
    "DESK_DRAGON_START",
    "DESK_DRAGON_FISH_ADD",
    "DESK_DRAGON_FISH_ATTACK",
    "DESK_DRAGON_FISH_ATTACK_RST",
    "DESK_DRAGON_USER_SKILL",
    "DESK_DRAGON_FISH_CHANGE_TRACK",
    "DESK_DRAGON_FISH_RESULT",
    "DESK_DRAGON_END",
    "E_CMD_FL_DESK_PRIX_GIVE_UP",
    "E_CMD_FL_DESK_DRAGON_GROUP_CUR",
    "E_CMD_FL_DESK_DRAGON_ATTACK_CUR",
    "E_CMD_FL_DESK_DRAGON_NEXT",
    "E_CMD_FL_DESK_DRAGON_SUPPLY",
    "E_CMD_FL_DESK_DRAGON_DOT",
    "E_CMD_FL_DESK_DRAGON_SHIELD",
    "E_CMD_FL_DESK_DRAGON_OVER",
    "E_CMD_FL_DESK_LOTTERY_PRE",
    "E_CMD_FL_DESK_CLOWN_ADD",
    "E_CMD_FL_DESK_CLOWN_CUR",
    "E_CMD_FL_DESK_CLOWN_REWARDS",
    "E_CMD_FL_DESK_CLOWN_END",
    "E_CMD_FL_DESK_CLOWN_TREASURES",
    "E_CMD_FL_DESK_CLOWN_COMING",
};
// Catches a missing or surplus name, 52 names for a last value of 51, but not two that are
// swapped.
static_assert(std::size(kCommandNames) == E_CMD_FL_DESK_CLOWN_COMING + 1);

// In the order of mteRefreshState, from 0: state 2 is the tide. No assertion checks this length.
constexpr const char* kRefreshStateNames[] = {
    "REFRESH_STATE_NONE",
    "REFRESH_STATE_NORMAL",
    "REFRESH_STATE_TIDE",
    "REFRESH_STATE_TIDE_PREPARE",
};

}  // namespace

std::span<const MessageEntry> deskMessages() {
  // The span stays valid because the table has static storage.
  return kMessages;
}

const char* getNameByCmdId(int cmd) {
  return commandName(cmd, kCommandNames);
}

const char* getRefreshStateName(int state) {
  return commandName(state, kRefreshStateNames);
}
