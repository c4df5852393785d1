/*
 * Ties the contest and challenge records to the ids they travel under and to a text label for
 * each, in one constant table. A record with its own kId is listed by type alone, while one that
 * serves several messages gets its id spelled out. The table is private to this source, and
 * contestMessages() is the way to reach it.
 */
#include "net/protocol/challenge.h"
#include "net/protocol/contest.h"
#include "net/protocol/table.h"

namespace {

// mtPtclCompJoin_invoke goes out under three ids and its reply comes in under two, so neither
// record has a kId. A reply's id is 0x8000 plus the request's: 36 is 0x24, answered by 0x8024.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclGetPrixRank_invoke>("EncodeCIGetPrixRank"),
    sent<mtPtclGetRewards_invoke>("EncodeCIGetRewards"),
    sent<mtPtclGetCompInfo_invoke>("EncodeCIGetCompInfo"),
    sent<mtPtclCompJoin_invoke>(36, "EncodeCICompJoin"),
    sent<mtPtclCompJoin_invoke>(37, "EncodeCICompJoin"),
    sent<mtPtclCompJoin_invoke>(38, "EncodeCICompJoin"),
    sent<mtPtclGetChallengeList_invoke>("EncodeGetChallengeListInvoke"),
    sent<mtPtclGetChallengeRankList_invoke>("EncodeGetChallengeRankListInvoke"),
    sent<mtPtclGetUserLiteInfo_invoke>("EncodeGetUserLiteInfoInvoke"),

    received<mtPtclGetPrixInfo_resp>("DecodeCRGetPrixInfo"),
    received<mtPtclGetPrixRank_resp>("DecodeCRGetPrixRank"),
    received<mtPtclGetRewardsList_resp>("DecodeCRGetRewardsList"),
    received<mtPtclGetRewards_resp>("DecodeCRGetRewards"),
    received<mtPtclGetCompInfo_resp>("DecodeCRGetCompInfo"),
    received<mtPtclCompJoin_resp>(0x8024, "DecodeCRCompJoin"),
    received<mtPtclCompJoin_resp>(0x8026, "DecodeCRCompJoin"),
    received<mtPtclGetPrixRankWeek_resp>("DecodeCRGetPrixRankWeek"),
    received<mtPtclPrixRankWeekCur_resp>("DecodePtclCRPrixRankWeekCur"),
    received<mtPtclCompRequestToVerify_resp>("DecodeCompRequestToVerifyResp"),
    received<mtPtclGetChallengeList_resp>("DecodeGetChallengeListResp"),
    received<mtPtclGetChallengeRankList_resp>("DecodeGetChallengeRankListResp"),
    received<mtPtclGetUserLiteInfo_resp>("DecodeGetUserLiteInfoResp"),
    received<mtPtclCompUserNum_broadcast>(0x9025, "DecodeSICompUserNum"),
    received<mtPtclCompRank_broadcast>("DecodeSICompRank"),
    received<mtPtclCompResult_broadcast>("DecodeSICompResult"),
    received<mtPtclCompUserNum_broadcast>(0x9029, "DecodeSICompUserNum"),
    received<mtPtclCompUserNum_broadcast>(0x902A, "DecodeSICompUserNum"),
    received<mtPtclAutoPrixResult_bc>("DecodeSIAutoPrixResult"),
    received<mtPtclCompEliminate_broadcast>("DecodeCompEliminateBC"),
    received<mtPtclCompPoker_bc>("DecodeCompPokerBC"),
    received<mtPtclChallengeResult_bc>("DecodeChallengeResultBC"),
};

}  // namespace

// The span looks into an array that lives as long as the program, so callers may keep it. Its
// length follows the table by itself.
std::span<const MessageEntry> contestMessages() {
  return kMessages;
}
