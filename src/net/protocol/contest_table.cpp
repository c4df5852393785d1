#include "net/protocol/challenge.h"
#include "net/protocol/contest.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclGetPrixRank_invoke>(32, "EncodeCIGetPrixRank"),
    sent<mtPtclGetRewards_invoke>(34, "EncodeCIGetRewards"),
    sent<mtPtclGetCompInfo_invoke>(35, "EncodeCIGetCompInfo"),
    sent<mtPtclCompJoin_invoke>(36, "EncodeCICompJoin"),
    sent<mtPtclCompJoin_invoke>(37, "EncodeCICompJoin"),
    sent<mtPtclCompJoin_invoke>(38, "EncodeCICompJoin"),
    sent<mtPtclGetChallengeList_invoke>(146, "EncodeGetChallengeListInvoke"),
    sent<mtPtclGetChallengeRankList_invoke>(147, "EncodeGetChallengeRankListInvoke"),
    sent<mtPtclGetUserLiteInfo_invoke>(148, "EncodeGetUserLiteInfoInvoke"),

    received<mtPtclGetPrixInfo_resp>(0x801F, "DecodeCRGetPrixInfo"),
    received<mtPtclGetPrixRank_resp>(0x8020, "DecodeCRGetPrixRank"),
    received<mtPtclGetRewardsList_resp>(0x8021, "DecodeCRGetRewardsList"),
    received<mtPtclGetRewards_resp>(0x8022, "DecodeCRGetRewards"),
    received<mtPtclGetCompInfo_resp>(0x8023, "DecodeCRGetCompInfo"),
    received<mtPtclCompJoin_resp>(0x8024, "DecodeCRCompJoin"),
    received<mtPtclCompJoin_resp>(0x8026, "DecodeCRCompJoin"),
    received<mtPtclGetPrixRankWeek_resp>(0x803C, "DecodeCRGetPrixRankWeek"),
    received<mtPtclPrixRankWeekCur_resp>(0x8042, "DecodePtclCRPrixRankWeekCur"),
    received<mtPtclCompRequestToVerify_resp>(0x808B, "DecodeCompRequestToVerifyResp"),
    received<mtPtclGetChallengeList_resp>(0x8092, "DecodeGetChallengeListResp"),
    received<mtPtclGetChallengeRankList_resp>(0x8093, "DecodeGetChallengeRankListResp"),
    received<mtPtclGetUserLiteInfo_resp>(0x8094, "DecodeGetUserLiteInfoResp"),
    received<mtPtclCompUserNum_broadcast>(0x9025, "DecodeSICompUserNum"),
    received<mtPtclCompRank_broadcast>(0x9027, "DecodeSICompRank"),
    received<mtPtclCompResult_broadcast>(0x9028, "DecodeSICompResult"),
    received<mtPtclCompUserNum_broadcast>(0x9029, "DecodeSICompUserNum"),
    received<mtPtclCompUserNum_broadcast>(0x902A, "DecodeSICompUserNum"),
    received<mtPtclAutoPrixResult_bc>(0x9033, "DecodeSIAutoPrixResult"),
    received<mtPtclCompEliminate_broadcast>(0x908D, "DecodeCompEliminateBC"),
    received<mtPtclCompPoker_bc>(0x908E, "DecodeCompPokerBC"),
    received<mtPtclChallengeResult_bc>(0x9097, "DecodeChallengeResultBC"),
};

}  // namespace

std::span<const MessageEntry> contestMessages() {
  return kMessages;
}
