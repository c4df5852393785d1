/*
 * Lists the messages for payments and exchanges, each tied to its record type and a name, and
 * lends the list out as a span. Requests the client sends come first, then what it receives,
 * including the payment push that answers no request.
 */
#include "net/protocol/charge.h"
#include "net/protocol/table.h"

namespace {

constexpr MessageEntry kMessages[] = {
    sent<mtPctlCharge_body>("EncodeCharge"),
    sent<mtPctlChargeCfg_body>("EncodeChargeCfg"),
    sent<mtPtclExchange_body>("EncodeExchange"),
    sent<mtPtclExchangeCode_body>("EncodeExchangeCode"),
    sent<mtPtclExchangePlatinum_body>("EncodeExchangePlatinumInvoke"),
    sent<mtPctlCheckCharge_invoke>("EncodeCheckChargeInvoke"),

    received<mtPctlCharge_resp>("DecodeChargeResp"),
    received<mtPctlChargeCfg_resp>("DecodeChargeCfgResp"),
    received<mtPtclExchange_resp>("DecodeExchangeResp"),
    received<mtPctlGetGiftCard_Resp>("DecodeGetGiftCardResp"),
    received<mtPtclExchangeCode_resp>("DecodeExchangeCodeResp"),
    received<mtPtclOpenExchange_resp>("DecodeOpenExchangeResp"),
    received<mtPtclExchangePlatinum_resp>("DecodeExchangePlatinumResp"),
    received<mtPctlCheckCharge_resp>("DecodeCheckChargeResp"),
    received<mtPctlCharge_bc>("DecodeChargeBC"),
};

}  // namespace

// The view points into a static array, so it stays valid for the whole run and nothing is copied.
std::span<const MessageEntry> chargeMessages() {
  return kMessages;
}
