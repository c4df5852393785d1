// Requests that are their header alone, and the ping.
#pragma once

#include <cstdint>

enum class Request : std::uint16_t {
  ping = 10,
  signInDaily = 15,
  getGiftCard = 27,  // today's gift of the month card
  prixInfo = 31,
  prixRewardsList = 33,
  openExchange = 43,
  enterBack = 46,  // the program goes into the background
  prixRankWeek = 60,
  prixWeeklyRankCur = 66,
  inviteInfo = 67,
  inviteTaskList = 69,
  officalNotice = 71,
  mailList = 73,
  dragonRank = 88,
  activityInfo = 114,
  guildRoomList = 116,
  regAwardCfg = 117,
  monthSignCfg = 120,
  buyGunCfg = 133,
  compRequestToVerify = 139,
  regAwardNewCfg = 144,
  timedGift = 149,
  timedAwardsCfg = 153,
  timedAwards = 154,
  dailyGiftList = 160,
  guildWarehouseList = 161,
};

inline constexpr Request kRequests[] = {
    Request::signInDaily,         Request::getGiftCard,       Request::prixInfo,
    Request::prixRewardsList,     Request::openExchange,      Request::enterBack,
    Request::prixRankWeek,        Request::prixWeeklyRankCur, Request::inviteInfo,
    Request::inviteTaskList,      Request::officalNotice,     Request::mailList,
    Request::dragonRank,          Request::activityInfo,      Request::guildRoomList,
    Request::regAwardCfg,         Request::monthSignCfg,      Request::buyGunCfg,
    Request::compRequestToVerify, Request::regAwardNewCfg,    Request::timedGift,
    Request::timedAwardsCfg,      Request::timedAwards,       Request::dailyGiftList,
    Request::guildWarehouseList,
};
