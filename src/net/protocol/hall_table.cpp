/*
 * Gathers the messages of the hall and of the player's bag into one constant list, which
 * hallMessages returns as a view. Requests come first, then replies. Where a type has a kId the
 * entry gives just a name; where one type serves under several ids, the entry states the id
 * itself. The work on the bytes is left to the fields overload of each type.
 */
#include "net/protocol/hall.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/table.h"

namespace {

// mtPtclUpdateUserInfo_ALL is listed in both directions, as 14 and as 0x800E, and its fields looks
// at the id to choose between request and reply. The check-code types are listed twice in each
// direction: 135 is answered by 0x8087, 137 by 0x8089. Dropping one of the pair would lose that
// id, although the type would still seem to be present.
constexpr MessageEntry kMessages[] = {
    sent<mtPtclHallRefresh_body>("EncodeHallRefresh"),
    sent<mtPtclGetPackage_body>("EncodeGetPackage"),
    sent<mtPtclCIGunLevelup>("EncodePtclCIGunLevelup"),
    sent<mtPtclBuyGoods_body>("EncodeBuyGoods"),
    sent<mtPtclGiveGoods2One_body>("EncodeGiveGoods2One"),
    sent<mtPtclGetUserInfo_body>("EncodeGetUserInfo"),
    sent<mtPtclSellGoods_body>("EncodeSellGoods"),
    sent<mtPtclUpdateUserInfo_ALL>(14, "EncodeCIUpdateUserInfo"),
    sent<mtPtclGiveGold_body>("EncodeGiveGold"),
    sent<mtPtclOpenGoods_body>("EncodeOpenGoods"),
    sent<mtPtclBreakUp_body>("EncodeBreakUpGoods"),
    sent<mtPtclLoginRoom_body>("EncodeLoginRoom"),
    sent<mtPtclLeaveRoom_body>("EncodeLeaveRoom"),
    sent<mtPtclWieldGoods_body>("EncodeWieldGoods"),
    sent<mtPtclCheckRoom_invoke>("EncodeCICheckRoom"),
    sent<mtPtclRenameNickNameCode_invoke>(135, "EncodeRenameNickNameCodeInvoke"),
    sent<mtPtclRenameNickNameCode_invoke>(137, "EncodeRenameNickNameCodeInvoke"),
    sent<mtPtclSetIconId_body>("EncodeSetIconIdInvoke"),

    received<mtPtclHallRefresh_resp>("DecodeHallRefreshResp"),
    received<mtPtclGetPackage_resp>("DecodeGetPackageResp"),
    received<mtPtclCRGunLevelup>("DecodePtclCRGunLevelup"),
    received<mtPtclBuyGoods_resp>("DecodeBuyGoodsResp"),
    received<mtPtclGiveGoods2One_resp>("DecodeGiveGoods2OneResp"),
    received<mtPtclGetUserInfo_resp>("DecodeGetUserInfoResp"),
    received<mtPtclSellGoods_resp>("DecodeSellGoodsResp"),
    received<mtPtclUpdateUserInfo_ALL>(0x800E, "DecodeCRUpdateUserInfo"),
    received<mtPtclGiveGold_resp>("DecodeGiveGoldResp"),
    received<mtPtclOpenGoods_resp>("DecodeOpenGoodsResp"),
    received<mtPtclBreakUp_resp>("DecodeBreakUpGoodsResp"),
    received<mtPtclLoginRoom_resp>("DecodeLoginRoomResp"),
    received<mtPtclLeaveRoom_resp>("DecodeLeaveRoomResp"),
    received<mtPtclWieldGoods_resp>("DecodeWieldGoodsResp"),
    received<mtPtclCheckRoom_resp>("DecodeCRCheckRoom"),
    received<mtPtclBuyGunCfg_resp>("DecodePtclBuyGunCfgResp"),
    received<mtPtclRenameNickNameCode_resp>(0x8087, "DecodeRenameNickNameCodeResp"),
    received<mtPtclRenameNickNameCode_resp>(0x8089, "DecodeRenameNickNameCodeResp"),
    received<mtPtclSetIconId_resp>("DecodeSetIconIdResp"),
};

}  // namespace

// The view refers to the static array above, so it may be kept for as long as the program runs.
std::span<const MessageEntry> hallMessages() {
  return kMessages;
}
