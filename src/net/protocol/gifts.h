// Rewards given away: timed and daily gifts, the sign-in calendar, awards of the first days, the lucky draw.
#pragma once

#include "net/protocol/common.h"

// A gift pack on offer for a limited time.
struct mtPtclTimedGift {
  std::int32_t iRMB;  // price in hundredths; the cheapest is offered first
  std::int32_t
      iLeftTime;  // seconds; negative: not on offer. Whoever counts down keeps a countdown of his own
  std::int16_t sPayPoint;  // names the gift, too; 100 is offered first after the login
  std::uint8_t ucNumGoods;
  std::uint8_t ucNumGun;
  mtGoodsVal kGoods[5];
  mtPtclUserGun kGun[5];
};
template <class Wire>
void fields(Wire& wire, mtPtclTimedGift& r) {
  wire(r.iRMB, r.iLeftTime, r.sPayPoint);
  wire.counted(r.ucNumGoods, r.kGoods);
  wire.counted(r.ucNumGun, r.kGun);
}

struct mtPtclGetTimedGift_resp {
  static constexpr int kId = 0x8095;
  std::uint8_t ucNumGift;
  mtPtclTimedGift kGift[20];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetTimedGift_resp& r) {
  wire.counted(r.ucNumGift, r.kGift);
}

struct mtPtclTimedGiftOpen_invoke {
  static constexpr int kId = 150;
  std::int16_t sGiftId;  // its pay point
};
template <class Wire>
void fields(Wire& wire, mtPtclTimedGiftOpen_invoke& r) {
  wire(r.sGiftId);
}

struct mtPtclTimedGiftOpen_resp {
  static constexpr int kId = 0x8096;
  std::int16_t sResult;
  std::int16_t sGiftId;
  std::int32_t iLeftTime;  // seconds, counted anew
};
template <class Wire>
void fields(Wire& wire, mtPtclTimedGiftOpen_resp& r) {
  wire(r.sResult, r.sGiftId, r.iLeftTime);
}

// The gold that waits for players who are there at certain hours.
struct mtPtclTimedAwardsCfg_resp {
  static constexpr int kId = 0x8099;
  std::int32_t iGoldNum;
  std::uint8_t ucState;  // 0 not yet, 1 ready, 2 all taken today
};
template <class Wire>
void fields(Wire& wire, mtPtclTimedAwardsCfg_resp& r) {
  wire(r.iGoldNum, r.ucState);
}

struct mtPtclTimedAwards_resp {
  static constexpr int kId = 0x809A;
  std::int16_t sResult;
  std::int32_t iAwardValue;  // gold taken
};
template <class Wire>
void fields(Wire& wire, mtPtclTimedAwards_resp& r) {
  wire(r.sResult, r.iAwardValue);
}

struct mtDailyGiftInfo {
  std::int32_t iRMB;  // price in hundredths
  std::int16_t sPayPoint;
  std::uint8_t ucNumGoods;
  std::uint8_t ucNumGun;
  mtGoodsVal kGoods[5];
  mtPtclUserGun kGun[5];
  std::int32_t iRoom28Time;  // seconds
};
template <class Wire>
void fields(Wire& wire, mtDailyGiftInfo& r) {
  wire(r.iRMB, r.sPayPoint);
  wire.counted(r.ucNumGoods, r.kGoods);
  wire.counted(r.ucNumGun, r.kGun);
  wire(r.iRoom28Time);
}

struct mtPtclDailyGiftList_resp {
  static constexpr int kId = 0x80A0;
  std::uint8_t ucNum;
  mtDailyGiftInfo kGift[20];
};
template <class Wire>
void fields(Wire& wire, mtPtclDailyGiftList_resp& r) {
  wire.counted(r.ucNum, r.kGift);
}

struct mtPtclMonthSignItem {
  mtGoodsVal kReward;
  std::uint8_t ucVipDouble;  // VIP level from which the reward doubles; 0: never
  std::uint8_t ucDayState;   // 1: highlighted
};
template <class Wire>
void fields(Wire& wire, mtPtclMonthSignItem& r) {
  wire(r.kReward, r.ucVipDouble, r.ucDayState);
}

struct mtPtclMonthSignCfg_resp {
  static constexpr int kId = 0x8078;
  std::uint8_t ucNumDay;
  std::uint8_t ucTodayIdx;  // all days before it are signed
  std::uint8_t ucSignedToday;
  std::uint8_t ucNumValue;
  mtPtclMonthSignItem kDay[31];
  std::uint32_t puiValue[20];  // gold added, by VIP level
};
template <class Wire>
void fields(Wire& wire, mtPtclMonthSignCfg_resp& r) {
  const auto days = wire.count(r.ucNumDay, r.kDay);
  wire(r.ucTodayIdx);
  wire.list(days, r.kDay);
  wire(r.ucSignedToday);
  wire.counted(r.ucNumValue, r.puiValue);
}

struct mtPtclMonthSign_invoke {
  static constexpr int kId = 121;
  std::uint8_t ucSignType;  // always 1
};
template <class Wire>
void fields(Wire& wire, mtPtclMonthSign_invoke& r) {
  wire(r.ucSignType);
}

struct mtPtclMonthSign_resp {
  static constexpr int kId = 0x8079;
  std::int16_t sResult;
  std::uint8_t ucDouble;  // 1: twice the reward named here
  mtGoodsVal kReward;
  std::int32_t iGoldAdd;
};
template <class Wire>
void fields(Wire& wire, mtPtclMonthSign_resp& r) {
  wire(r.sResult, r.ucDouble, r.kReward, r.iGoldAdd);
}

// A day of the seven after the registration.
struct mtRegAwardNewItem {
  std::uint8_t ucState;  // 0 not due, 1 ready, 2 taken
  std::uint8_t ucNumGoods;
  mtGoodsVal kGoods[5];
};
template <class Wire>
void fields(Wire& wire, mtRegAwardNewItem& r) {
  wire(r.ucState);
  wire.counted(r.ucNumGoods, r.kGoods);
}

struct mtPtclRegAwardNewCfg_resp {
  static constexpr int kId = 0x8090;
  std::int16_t sResult;
  std::uint8_t ucNumDay;
  std::uint8_t ucCurDay;
  mtRegAwardNewItem kDay[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclRegAwardNewCfg_resp& r) {
  wire(r.sResult);
  const auto days = wire.count(r.ucNumDay, r.kDay);
  wire(r.ucCurDay);
  wire.list(days, r.kDay);
}

struct mtPtclGetRegAwardNew_body {
  static constexpr int kId = 145;
  std::uint8_t ucDay;  // from 1
};
template <class Wire>
void fields(Wire& wire, mtPtclGetRegAwardNew_body& r) {
  wire(r.ucDay);
}

struct mtPtclGetRegAwardNew_resp {
  static constexpr int kId = 0x8091;
  std::int16_t sResult;
  std::uint8_t ucDay;
  std::uint8_t ucNumGoods;
  mtGoodsVal kGoods[40];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetRegAwardNew_resp& r) {
  wire(r.sResult, r.ucDay);
  wire.counted(r.ucNumGoods, r.kGoods);
}

struct mtPtclLottery_invoke {
  static constexpr int kId = 63;
  std::uint8_t ucType;   // 1 gold wheel, 2 bill wheel
  std::uint8_t ucCMDID;  // 0 what is on the wheel, 1 draw
};
template <class Wire>
void fields(Wire& wire, mtPtclLottery_invoke& r) {
  wire(r.ucType, r.ucCMDID);
}

struct mtPtclLottery_resp {
  static constexpr int kId = 0x803F;
  std::int16_t sResult;
  std::uint8_t ucType;
  std::uint8_t ucCMDID;
  std::uint8_t ucRewardIdx;
  std::uint8_t ucLastTimes;    // draws left
  std::uint8_t ucLotteryFlag;  // times the reward, by VIP level
  mtGoodsVal kRewards[10];     // eight segments, the price paid, the price of the next draw
};
template <class Wire>
void fields(Wire& wire, mtPtclLottery_resp& r) {
  wire(r.sResult, r.ucType, r.ucCMDID, r.ucRewardIdx, r.ucLastTimes, r.kRewards, r.ucLotteryFlag);
}

// The daily sign-in and the registration awards of older servers.
struct mtPtclSignInDaily_resp {
  static constexpr int kId = 0x800F;
  std::int16_t sResult;
  std::uint8_t ucNumRewards;
  std::uint8_t ucIdxRewards;
  mtGoodsVal kRewards[10];
  std::uint8_t ucSignExtra;
  mtGoodsVal pkVipAddRewards;  // stays here
};
template <class Wire>
void fields(Wire& wire, mtPtclSignInDaily_resp& r) {
  wire(r.sResult);
  const auto rewards = wire.count(r.ucNumRewards, r.kRewards);
  wire(r.ucIdxRewards);
  wire.list(rewards, r.kRewards);
  wire(r.ucSignExtra);
}

struct mtRegAwardItem {
  std::uint8_t ucState;
  mtGoodsVal kReward;
};
template <class Wire>
void fields(Wire& wire, mtRegAwardItem& r) {
  wire(r.ucState, r.kReward);
}

struct mtPtclRegAwardCfg_resp {
  static constexpr int kId = 0x8075;
  std::int16_t sResult;
  std::uint8_t ucNumRewards;
  std::uint8_t ucIdxRewards;
  mtRegAwardItem kRewards[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclRegAwardCfg_resp& r) {
  wire(r.sResult);
  const auto rewards = wire.count(r.ucNumRewards, r.kRewards);
  wire(r.ucIdxRewards);
  wire.list(rewards, r.kRewards);
}

struct mtPtclGetRegAward_body {
  static constexpr int kId = 118;
  std::uint8_t ucAllRewards;
  std::uint8_t ucIdxRewards;
};
template <class Wire>
void fields(Wire& wire, mtPtclGetRegAward_body& r) {
  wire(r.ucAllRewards, r.ucIdxRewards);
}

struct mtPtclGetRegAward_resp {
  static constexpr int kId = 0x8076;
  std::int16_t sResult;
  std::uint8_t ucAllRewards;
  std::uint8_t ucIdxRewards;
  std::uint8_t ucNum;
  mtGoodsVal kRewards[10];
};
template <class Wire>
void fields(Wire& wire, mtPtclGetRegAward_resp& r) {
  wire(r.sResult, r.ucAllRewards, r.ucIdxRewards);
  wire.counted(r.ucNum, r.kRewards);
}
