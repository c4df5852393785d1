#include "net/protocol/charge.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPctlCharge_body>(20, "EncodeCharge"),
    sent<mtPctlChargeCfg_body>(21, "EncodeChargeCfg"),
    sent<mtPtclExchange_body>(22, "EncodeExchange"),
    sent<mtPtclExchangeCode_body>(29, "EncodeExchangeCode"),
    sent<mtPtclExchangePlatinum_body>(138, "EncodeExchangePlatinumInvoke"),
    sent<mtPctlCheckCharge_invoke>(152, "EncodeCheckChargeInvoke"),

    received<mtPctlCharge_resp>(0x8014, "DecodeChargeResp"),
    received<mtPctlChargeCfg_resp>(0x8015, "DecodeChargeCfgResp"),
    received<mtPtclExchange_resp>(0x8016, "DecodeExchangeResp"),
    received<mtPctlGetGiftCard_Resp>(0x801B, "DecodeGetGiftCardResp"),
    received<mtPtclExchangeCode_resp>(0x801D, "DecodeExchangeCodeResp"),
    received<mtPtclOpenExchange_resp>(0x802B, "DecodeOpenExchangeResp"),
    received<mtPtclExchangePlatinum_resp>(0x808A, "DecodeExchangePlatinumResp"),
    received<mtPctlCheckCharge_resp>(0x8098, "DecodeCheckChargeResp"),
    received<mtPctlCharge_bc>(0x9014, "DecodeChargeBC"),
};

}  // namespace

std::span<const MessageEntry> chargeMessages() {
  return kMessages;
}
