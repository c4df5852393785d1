#include "net/protocol/hall.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPtclHallRefresh_body>(3, "EncodeHallRefresh"),
    sent<mtPtclGetPackage_body>(4, "EncodeGetPackage"),
    sent<mtPtclCIGunLevelup>(5, "EncodePtclCIGunLevelup"),
    sent<mtPtclBuyGoods_body>(6, "EncodeBuyGoods"),
    sent<mtPtclGiveGoods2One_body>(7, "EncodeGiveGoods2One"),
    sent<mtPtclGetUserInfo_body>(8, "EncodeGetUserInfo"),
    sent<mtPtclSellGoods_body>(9, "EncodeSellGoods"),
    sent<mtPtclUpdateUserInfo_ALL>(14, "EncodeCIUpdateUserInfo"),
    sent<mtPtclGiveGold_body>(16, "EncodeGiveGold"),
    sent<mtPtclOpenGoods_body>(18, "EncodeOpenGoods"),
    sent<mtPtclBreakUp_body>(19, "EncodeBreakUpGoods"),
    sent<mtPtclLoginRoom_body>(23, "EncodeLoginRoom"),
    sent<mtPtclLeaveRoom_body>(24, "EncodeLeaveRoom"),
    sent<mtPtclWieldGoods_body>(26, "EncodeWieldGoods"),
    sent<mtPtclCheckRoom_invoke>(49, "EncodeCICheckRoom"),
    sent<mtPtclRenameNickNameCode_invoke>(135, "EncodeRenameNickNameCodeInvoke"),
    sent<mtPtclRenameNickNameCode_invoke>(137, "EncodeRenameNickNameCodeInvoke"),
    sent<mtPtclSetIconId_body>(140, "EncodeSetIconIdInvoke"),

    received<mtPtclHallRefresh_resp>(0x8003, "DecodeHallRefreshResp"),
    received<mtPtclGetPackage_resp>(0x8004, "DecodeGetPackageResp"),
    received<mtPtclCRGunLevelup>(0x8005, "DecodePtclCRGunLevelup"),
    received<mtPtclBuyGoods_resp>(0x8006, "DecodeBuyGoodsResp"),
    received<mtPtclGiveGoods2One_resp>(0x8007, "DecodeGiveGoods2OneResp"),
    received<mtPtclGetUserInfo_resp>(0x8008, "DecodeGetUserInfoResp"),
    received<mtPtclSellGoods_resp>(0x8009, "DecodeSellGoodsResp"),
    received<mtPtclUpdateUserInfo_ALL>(0x800E, "DecodeCRUpdateUserInfo"),
    received<mtPtclGiveGold_resp>(0x8010, "DecodeGiveGoldResp"),
    received<mtPtclOpenGoods_resp>(0x8012, "DecodeOpenGoodsResp"),
    received<mtPtclBreakUp_resp>(0x8013, "DecodeBreakUpGoodsResp"),
    received<mtPtclLoginRoom_resp>(0x8017, "DecodeLoginRoomResp"),
    received<mtPtclLeaveRoom_resp>(0x8018, "DecodeLeaveRoomResp"),
    received<mtPtclWieldGoods_resp>(0x801A, "DecodeWieldGoodsResp"),
    received<mtPtclCheckRoom_resp>(0x8031, "DecodeCRCheckRoom"),
    received<mtPtclBuyGunCfg_resp>(0x8085, "DecodePtclBuyGunCfgResp"),
    received<mtPtclRenameNickNameCode_resp>(0x8087, "DecodeRenameNickNameCodeResp"),
    received<mtPtclRenameNickNameCode_resp>(0x8089, "DecodeRenameNickNameCodeResp"),
    received<mtPtclSetIconId_resp>(0x808C, "DecodeSetIconIdResp"),
};

}  // namespace

std::span<const MessageEntry> hallMessages() {
  return kMessages;
}
