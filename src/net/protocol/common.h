// Records that messages of several groups carry.
#pragma once

#include <cstddef>
#include <cstdint>

#include "net/protocol/codec.h"
#include "net/protocol/result.h"

// An amount of one kind of goods; gold and diamonds are goods too.
struct mtGoodsVal {
  std::uint16_t usType;
  std::uint32_t uiNum;
};
template <class Wire>
void fields(Wire& wire, mtGoodsVal& r) {
  wire(r.usType, r.uiNum);
}

// One entry of the player's bag.
struct mtGoodsItem {
  std::uint16_t usType;
  std::uint8_t ucInUse;
  std::uint32_t uiNum;
};
template <class Wire>
void fields(Wire& wire, mtGoodsItem& r) {
  wire(r.usType, r.ucInUse, r.uiNum);
}

// A cannon skin owned for a limited time.
struct mtPtclUserGun {
  std::uint8_t ucGunId;
  std::int64_t lLastTime;  // seconds left
};
template <class Wire>
void fields(Wire& wire, mtPtclUserGun& r) {
  wire(r.ucGunId, r.lLastTime);
}

struct mtUserInfo {
  std::int32_t iUserId;
  char pcUserNick[64];
  std::int32_t iUserGold;
  std::int32_t iUserDiamond;
  std::uint16_t usUserLevel;
  std::uint16_t usUserIconId;
  std::uint8_t ucGunId;
  std::uint8_t ucGunLevel;
  std::uint8_t ucNumGun;
  mtPtclUserGun stGun[50];
};
template <class Wire>
void fields(Wire& wire, mtUserInfo& r) {
  wire(r.iUserId, r.pcUserNick, r.iUserGold, r.iUserDiamond, r.usUserLevel, r.usUserIconId, r.ucGunId,
       r.ucGunLevel);
  wire.counted(r.ucNumGun, r.stGun);
}

// A player in a competition's waiting list.
struct mtPtclCompUserLite {
  std::int32_t iUserId;
  char pcUserNick[64];
  std::int16_t sHeadIconId;
};
template <class Wire>
void fields(Wire& wire, mtPtclCompUserLite& r) {
  wire(r.iUserId, r.pcUserNick, r.sHeadIconId);
}

// An ordinary fishing room of the hall's list.
struct mtRoomInfo {
  std::uint8_t ucRoomId;
  std::uint8_t ucSpaceId;
  std::uint8_t ucGunLevelMin;
  std::uint8_t ucGunLevelMax;
  std::uint32_t uiGoldMin;
  std::uint32_t uiGoldMax;
  std::uint8_t ucRoomFlag;
  std::uint8_t ucIsOpen;
};
template <class Wire>
void fields(Wire& wire, mtRoomInfo& r) {
  wire(r.ucRoomId, r.ucSpaceId, r.ucGunLevelMin, r.ucGunLevelMax, r.uiGoldMin, r.uiGoldMax, r.ucRoomFlag,
       r.ucIsOpen);
}

// A competition room with its opening hours.
struct mtRoomInfoComp {
  std::uint8_t ucRoomId;
  std::uint8_t ucSpaceId;
  std::uint8_t ucNumTime;
  std::uint8_t ucCompFlag;
  std::uint16_t pusTime[6];  // pairs of start and end, hour × 100 + minute, both included
};
template <class Wire>
void fields(Wire& wire, mtRoomInfoComp& r) {
  wire(r.ucRoomId, r.ucSpaceId);
  wire.counted(r.ucNumTime, r.pusTime);
  wire(r.ucCompFlag);
}

struct mtPtclNoticeItem {
  std::uint8_t ucType;
  char pcText[256];
};
template <class Wire>
void fields(Wire& wire, mtPtclNoticeItem& r) {
  wire(r.ucType, r.pcText);
}

// A tip at a hall button. Stored on disk as it lies in memory.
struct mtTipsInfo {
  std::uint32_t uiId;
  std::int16_t sBtnTag;
  std::int32_t iBegTime;
  std::int32_t iEndTime;
  char pcTips[128];
};
static_assert(sizeof(mtTipsInfo) == 144 && offsetof(mtTipsInfo, sBtnTag) == 4 &&
              offsetof(mtTipsInfo, iBegTime) == 8 && offsetof(mtTipsInfo, iEndTime) == 12 &&
              offsetof(mtTipsInfo, pcTips) == 16);
template <class Wire>
void fields(Wire& wire, mtTipsInfo& r) {
  wire(r.uiId, r.sBtnTag, r.iBegTime, r.iEndTime, r.pcTips);
}

// A playing card of the poker rooms.
struct mtCompPokerIt {
  std::uint8_t ucType;
  std::uint8_t ucValue;
};
template <class Wire>
void fields(Wire& wire, mtCompPokerIt& r) {
  wire(r.ucType, r.ucValue);
}

// A fish target of an in-room task.
struct mtTaskItem {
  std::uint16_t FishId;
  std::uint8_t Total;
  std::uint8_t Cur;
};
template <>
inline constexpr bool kFramed<mtTaskItem> = false;
template <class Wire>
void fields(Wire& wire, mtTaskItem& r) {
  wire(r.FishId, r.Total, r.Cur);
}

// A track segment of a composite fish.
struct mtTrackItem {
  std::uint8_t ucTrackType;
  std::uint16_t usTrackId;
  std::int16_t sTrackX;
  std::int16_t sTrackY;
};
template <class Wire>
void fields(Wire& wire, mtTrackItem& r) {
  wire(r.ucTrackType, r.usTrackId, r.sTrackX, r.sTrackY);
}

// A member of a composite fish, with its offset from the group's track.
struct mtDragonSingle {
  std::uint32_t uiId;
  std::uint16_t usFishId;
  std::int16_t sOffX;
  std::int16_t sOffY;
};
template <class Wire>
void fields(Wire& wire, mtDragonSingle& r) {
  wire(r.uiId, r.usFishId, r.sOffX, r.sOffY);
}

// A composite fish: a dragon made of single fish that move along track segments.
struct mtDragonFish {
  std::uint16_t usDragonId;
  std::uint8_t ucNumTrack;
  std::uint8_t ucNumSingle;
  mtTrackItem stTrack[10];
  mtDragonSingle stSingle[20];
};
template <class Wire>
void fields(Wire& wire, mtDragonFish& r) {
  wire(r.usDragonId);
  wire.counted(r.ucNumTrack, r.stTrack);
  wire.counted(r.ucNumSingle, r.stSingle);
}
