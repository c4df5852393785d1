// Guild messages that this client knows but never asks for: old refresh, chat, managers, warehouse.
#pragma once

#include "net/protocol/guild.h"

struct mtPtclGUGroupRefresh_resp {
  static constexpr int kId = 0x8060;
  std::int16_t sResult;
  std::uint8_t ucMemCnt;
  // Room for 40 members; ucMemCnt says how many of them are filled.
  mtGUMemItem kMember[40];
  mtGUInforItem kGuild;
  std::uint8_t ucApplyNum;
  std::int32_t iGroupArg;
};
template <class Wire>
void fields(Wire& wire, mtPtclGUGroupRefresh_resp& r) {
  wire(r.sResult);
  // The count is passed together with its array, so the members stand between sResult and kGuild.
  // Moving this line would shift everything that follows on the wire.
  wire.counted(r.ucMemCnt, r.kMember);
  wire(r.kGuild, r.ucApplyNum, r.iGroupArg);
}

struct mtPtclGUGroupChat_invoke {
  // 97 is 0x61: the reply adds 0x8000 to it and the broadcast 0x9000, giving 0x8061 and 0x9061.
  static constexpr int kId = 97;
  char pcMsg[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUGroupChat_invoke& r) {
  wire(r.pcMsg);
}

struct mtPtclGUGroupChat_resp {
  static constexpr int kId = 0x8061;
  std::int16_t sResult;
  char pcMsg[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUGroupChat_resp& r) {
  wire(r.sResult, r.pcMsg);
}

struct mtPtclGUGroupChat_bc {
  static constexpr int kId = 0x9061;
  char pcMsg[256];
  // The broadcast names the speaker by id and nickname, which the reply to the sender leaves out.
  std::int32_t iUserId;
  char pcNickName[64];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUGroupChat_bc& r) {
  wire(r.pcMsg, r.iUserId, r.pcNickName);
}

struct mtPtclGUMgrList_resp {
  static constexpr int kId = 0x8065;
  std::int16_t sResult;
  std::int16_t usCnt;
  mtGUApplyItem kManager[50];
};
template <class Wire>
void fields(Wire& wire, mtPtclGUMgrList_resp& r) {
  // sResult goes before the list, so a reply with no managers still carries its result.
  wire(r.sResult);
  wire.counted(r.usCnt, r.kManager);
}

struct mtPtclGuWarehouseList_resp {
  static constexpr int kId = 0x80A1;
  std::uint8_t ucNum;
  mtGoodsVal kGoods[44];
};
template <class Wire>
void fields(Wire& wire, mtPtclGuWarehouseList_resp& r) {
  // There is no result code here: the count comes first, and the array bounds the list at 44
  // goods.
  wire.counted(r.ucNum, r.kGoods);
}

struct mtPtclGuWarehouseStorage_invoke {
  static constexpr int kId = 162;
  mtGoodsVal kGoods;
  // Sixteen raw bytes of digest, not 32 hexadecimal characters, so it isn't text and has no
  // closing zero.
  std::uint8_t pcPwd[16];  // MD5
};
template <class Wire>
void fields(Wire& wire, mtPtclGuWarehouseStorage_invoke& r) {
  wire(r.kGoods, r.pcPwd);
}

struct mtPtclGuWarehouseStorage_resp {
  // 0x80A2 is the request 162, or 0xA2, plus 0x8000.
  static constexpr int kId = 0x80A2;
  std::int16_t sResult;
  std::uint8_t ucStorageArg;
  std::int32_t iStorageArgA;
  std::int32_t iStorageArgB;
  std::int32_t iStorageArgC;
  mtGoodsVal kGoods;
};
template <class Wire>
void fields(Wire& wire, mtPtclGuWarehouseStorage_resp& r) {
  // Unlike the retrieval reply, this one has a single byte between the result and the three
  // numbers, so the two layouts can't stand in for each other.
  wire(r.sResult, r.ucStorageArg, r.iStorageArgA, r.iStorageArgB, r.iStorageArgC, r.kGoods);
}

struct mtPtclGuWarehouseRetrieval_invoke {
  static constexpr int kId = 163;
  mtGoodsVal kGoods;
};
template <class Wire>
void fields(Wire& wire, mtPtclGuWarehouseRetrieval_invoke& r) {
  wire(r.kGoods);
}

struct mtPtclGuWarehouseRetrieval_resp {
  static constexpr int kId = 0x80A3;
  std::int16_t sResult;
  std::int32_t iRetrievalArgA;
  std::int32_t iRetrievalArgB;
  std::int32_t iRetrievalArgC;
  mtGoodsVal kGoods;
};
template <class Wire>
void fields(Wire& wire, mtPtclGuWarehouseRetrieval_resp& r) {
  wire(r.sResult, r.iRetrievalArgA, r.iRetrievalArgB, r.iRetrievalArgC, r.kGoods);
}
