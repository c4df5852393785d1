// Texts that reach the player: mail, world chat, notices and the tips at the hall's buttons.
#pragma once

#include "net/protocol/common.h"

// Mail of the first generation; it still comes with the push of a new mail.
struct mtMailListItem {
  std::uint32_t uiMailId;
  char pcFrom[128];
  char pcType[128];  // title
  std::uint16_t usYear;
  std::uint8_t ucMonth;
  std::uint8_t ucDay;
  std::uint8_t ucHour;
  std::uint8_t ucMin;
  mtGoodsVal kAttachment;
};
template <class Wire>
void fields(Wire& wire, mtMailListItem& r) {
  // The order here matches the struct, but it is this call that defines the packet: a field added
  // to the struct travels only once it is named here.
  wire(r.uiMailId, r.pcFrom, r.pcType, r.usYear, r.ucMonth, r.ucDay, r.ucHour, r.ucMin, r.kAttachment);
}

// The list form without time of day or goods, but with a read mark; the goods and the message come
// with mtPtclMailDetailV2_resp, asked for by uiMailId.
struct mtMailListItemV2 {
  std::uint32_t uiMailId;
  char pcFrom[128];
  char pcType[128];  // title
  std::uint16_t usYear;
  std::uint8_t ucMonth;
  std::uint8_t ucDay;
  std::uint8_t ucRead;
};
template <class Wire>
void fields(Wire& wire, mtMailListItemV2& r) {
  wire(r.uiMailId, r.pcFrom, r.pcType, r.usYear, r.ucMonth, r.ucDay, r.ucRead);
}

// The mailbox comes in several of these.
struct mtPtclMailListV2_resp {
  static constexpr int kId = 0x8049;
  std::uint8_t ucTotal;
  std::uint8_t ucBeginIdx;
  std::uint8_t ucNum;
  // Ten fit in one packet, so a mailbox of 25 takes at least three.
  mtMailListItemV2 kMail[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclMailListV2_resp& r) {
  wire(r.ucTotal, r.ucBeginIdx);
  wire.counted(r.ucNum, r.kMail);
}

struct mtPtclMailDetailV2_invoke {
  static constexpr int kId = 74;
  std::uint32_t uiMailId;
};
template <class Wire>
void fields(Wire& wire, mtPtclMailDetailV2_invoke& r) {
  wire(r.uiMailId);
}

struct mtPtclMailDetailV2_resp {
  static constexpr int kId = 0x804A;
  std::uint32_t uiMailId;
  std::int16_t sResult;
  std::uint8_t ucAttachment;
  mtGoodsVal kAttachment[5];
  char pcFrom[128];
  char pcType[128];  // title
  std::uint16_t usYear;
  std::uint8_t ucMonth;
  std::uint8_t ucDay;
  char pcMsg[512];
};
template <class Wire>
void fields(Wire& wire, mtPtclMailDetailV2_resp& r) {
  wire(r.uiMailId, r.sResult);
  // The goods stand between the result and the texts, so the sender's place in the packet moves
  // with the count.
  wire.counted(r.ucAttachment, r.kAttachment);
  wire(r.pcFrom, r.pcType, r.usYear, r.ucMonth, r.ucDay, r.pcMsg);
}

// Takes the goods attached to these mails.
struct mtPtclGetMailDetail_body {
  static constexpr int kId = 13;
  std::uint8_t ucNum;
  // The same room as in the reply's arrays; the two sizes belong together.
  std::uint32_t puiMailId[25];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetMailDetail_body& r) {
  wire.counted(r.ucNum, r.puiMailId);
}

struct mtPtclGetMailDetail_resp {
  static constexpr int kId = 0x800D;
  std::int16_t sResult;
  std::uint8_t ucNum;
  std::uint32_t puiMailId[25];
  mtGoodsVal kAttachment[25];  // one for each mail
};
template <class Wire>
void fields(Wire& wire, mtPtclGetMailDetail_resp& r) {
  wire(r.sResult);
  // Both arrays share one count, sent once: first the ids, then the goods in the same order. For
  // two mails that is id, id, goods, goods.
  const auto mails = wire.count(r.ucNum, r.puiMailId, r.kAttachment);
  wire.list(mails, r.puiMailId);
  wire.list(mails, r.kAttachment);
}

struct mtPtclGetMailList_body {
  static constexpr int kId = 12;
  // Two bytes wide, in spite of the prefix.
  std::uint16_t ucSeatId;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetMailList_body& r) {
  wire(r.ucSeatId);
}

struct mtPtclGetMailList_resp {
  static constexpr int kId = 0x800C;
  std::int16_t sResult;
  std::uint16_t usMailVer;
  std::uint8_t ucNum;
  mtMailListItem kMail[14];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetMailList_resp& r) {
  wire(r.sResult, r.usMailVer);
  wire.counted(r.ucNum, r.kMail);
}

struct mtPtclAutoMail_bc {
  static constexpr int kId = 0x9032;
  // A single mail, so no count goes before it.
  mtMailListItem kMail;
};
template <class Wire>
void fields(Wire& wire, mtPtclAutoMail_bc& r) {
  wire(r.kMail);
}

struct mtPtclWorldChat_body {
  static constexpr int kId = 11;
  std::int32_t iUserId;
  // Goes up with the chat; mtPtclWorldChat_bc leaves it out.
  std::int32_t iSessionId;
  char pcMsg[512];
};
template <class Wire>
void fields(Wire& wire, mtPtclWorldChat_body& r) {
  wire(r.iUserId, r.iSessionId, r.pcMsg);
}

// Carries the result alone; the text travels in mtPtclWorldChat_bc under 0x900B.
struct mtPtclWorldChat_resp {
  static constexpr int kId = 0x800B;
  std::int16_t sResult;
};
template <class Wire>
void fields(Wire& wire, mtPtclWorldChat_resp& r) {
  wire(r.sResult);
}

struct mtPtclWorldChat_bc {
  static constexpr int kId = 0x900B;
  std::int32_t iUserId;
  char pcMsg[512];
};
template <class Wire>
void fields(Wire& wire, mtPtclWorldChat_bc& r) {
  wire(r.iUserId, r.pcMsg);
}

// Runs through the marquees of halls, rooms and side games.
struct mtPctlNoticeBroadCast {
  static constexpr int kId = 0x9011;
  std::uint8_t ucType;
  char pcContext[512];
};
template <class Wire>
void fields(Wire& wire, mtPctlNoticeBroadCast& r) {
  wire(r.ucType, r.pcContext);
}

// Goods granted with a word about them: by a notice, or for the player's VIP level.
struct mtPtclNoticeWithGoods_bc {
  // The layout is the same for both, so the id alone tells a notice from VIP rewards. With two ids
  // there is no kId, and the table names them.
  static constexpr int kNotice = 0x903A, kVipRewards = 0x903B;
  std::uint8_t ucNumItems;
  mtGoodsVal kGoods[10];
  char pcNotice[512];
};
template <class Wire>
void fields(Wire& wire, mtPtclNoticeWithGoods_bc& r) {
  // The count travels before the notice and the goods after it, which is why count and list are
  // called apart here instead of counted, which keeps them together. Moving the notice changes the
  // packet.
  const auto goods = wire.count(r.ucNumItems, r.kGoods);
  wire(r.pcNotice);
  wire.list(goods, r.kGoods);
}

struct mtPtclOfficalNotice_resp {
  static constexpr int kId = 0x8047;
  std::int16_t sResult;
  // Counts of notices and tips are 16 bits wide, unlike the byte used for mails.
  std::int16_t sNoticeNum;
  mtPtclNoticeItem kNotice[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclOfficalNotice_resp& r) {
  wire(r.sResult);
  wire.counted(r.sNoticeNum, r.kNotice);
}

struct mtPtclGetTips_invoke {
  static constexpr int kId = 65;
  // Signed, whatever its prefix says.
  std::int32_t uiMaxTipsId;  // highest one saved; newer ones come back
};
template <class Wire>
void fields(Wire& wire, mtPtclGetTips_invoke& r) {
  wire(r.uiMaxTipsId);
}

struct mtPtclGetTips_resp {
  static constexpr int kId = 0x8041;
  std::int16_t sResult;
  std::int16_t sTipsNum;
  // A client that saved tips up to 7 sends 7 and gets those above it, 20 at most in one reply.
  mtTipsInfo kTips[20];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetTips_resp& r) {
  wire(r.sResult);
  wire.counted(r.sTipsNum, r.kTips);
}
