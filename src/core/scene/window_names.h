// Every window of the game that is opened or asked after by those who may not know its class, and what it
// wants to be told.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "net/protocol/desk_bonus.h"

struct mtPtclClownRankList_bc;

namespace windows {

// For windows that need no argument.
struct Nothing {};

template <class Argument = Nothing>
struct Name {
  const char* text;
};

}  // namespace windows

// A page of the web service, shown inside the game.
struct WebPage {
  std::string address, title;
  std::string titlePicture;  // the title as a picture of words; may be empty
};

// The activities to show.
struct ActivityOffer {
  std::vector<std::uint32_t> ids;
  std::function<void()> closed;  // may be empty
};

// A game that the desk grants, and the level of the cannon that has won it.
template <class Grant>
struct BonusOffer {
  Grant grant;
  int cannonLevel;
};

// The player has closed the celebration of the month card's gift.
struct MonthGiftSeen {};

// The cards of the award pool lie on the table.
struct CardsDealt {};

// The room asks the server anew for all that goes on: what was sent before gets no answer any more.
struct RoomRestored {};

// The day of a contest.
struct CurDate {
  std::uint16_t year;
  std::uint8_t month, day;
};

namespace windows {

// Bag, shop and rewards.
inline constexpr Name<> kPopBag{"PopBag"};
inline constexpr Name<> kPopMelt{"PopMelt"};
inline constexpr Name<> kPopExchange{"PopExchange"};
inline constexpr Name<> kVipPop{"VipPop"};
inline constexpr Name<> kPopMonthCard{"PopMonthCard"};  // hears MonthGiftSeen: it closes
inline constexpr Name<> kPopMonthSign{"PopMonthSign"};
inline constexpr Name<> kPopNew7Joy{"PopNew7Joy"};
inline constexpr Name<> kPopLotteryDisk{"PopLotteryDisk"};
inline constexpr Name<> kPopTimedReward{"PopTimedReward"};
inline constexpr Name<> kPopTimeGift{"PopTimeGift"};
inline constexpr Name<> kSetPop{"SetPop"};
inline constexpr Name<> kPopLoginNotice{"PopLoginNotice"};
inline constexpr Name<> kPopChat{"PopChat"};  // hears stChatInfo, and of a refusal mtDeskCRChat: it closes
inline constexpr Name<ActivityOffer> kPopActivityUI{"PopActivityUI"};
inline constexpr Name<WebPage> kWebViewPop{"WebViewPop"};

// Guilds, contests, ranks, mail and the ways to other rooms.
inline constexpr Name<> kPopGuildJoin{"PopGuildJoin"};
inline constexpr Name<> kPopGuildNHall{"PopGuildNHall"};  // its mark is that of kPopGuildJoin too
inline constexpr Name<> kPopPrix{"PopPrix"};
inline constexpr Name<CurDate> kPopReward{"PopReward"};
inline constexpr Name<> kPopTzsInfo{"PopTzsInfo"};
inline constexpr Name<> kPopHallRank{"PopHallRank"};
inline constexpr Name<> kPopRankFamous{"PopRankFamous"};
inline constexpr Name<> kMailShow{"MailShow"};
inline constexpr Name<> kInviteMain{"InviteMain"};
inline constexpr Name<> kPopMiniGame{"PopMiniGame"};
inline constexpr Name<> kPopSelectRoom{"PopSelectRoom"};
inline constexpr Name<> kPopSeaMap{"PopSeaMap"};
inline constexpr Name<int> kPopDragonLvUp{"PopDragonLvUp"};  // the boss reached, as a picture number
inline constexpr Name<> kPopDragonBox{"PopDragonBox"};
inline constexpr Name<> kPopDragonRank{"PopDragonRank"};
inline constexpr Name<> kPopDragonHelp{"PopDragonHelp"};

// Of the fishing room.
inline constexpr Name<> kPopFishdict{"PopFishdict"};
inline constexpr Name<> kPopDayLiveness{"PopDayLiveness"};  // the tasks of the day
inline constexpr Name<> kPopAwardPool{"PopAwardPool"};      // hears CardsDealt: it closes
inline constexpr Name<> kPopCardLayer{"PopCardLayer"};      // hears RoomRestored: it counts down anew
inline constexpr Name<BonusOffer<mtDeskSIOpenCardInfo>> kPopOpenCard{"PopOpenCard"};
inline constexpr Name<BonusOffer<mtDeskSITurntableInfo>> kPopTurntable{
    "PopTurntable"};  // hears RoomRestored: it closes
// The ranks that the server has sent; none: the player asks for them.
inline constexpr Name<std::optional<mtPtclClownRankList_bc>> kPopClownRank{"PopClownRank"};
inline constexpr Name<int> kPopNewGuide{"PopNewGuide"};    // which of the guides
inline constexpr Name<int> kPopAwardExit{"PopAwardExit"};  // 1: the pool is not full yet, 2: it is

}  // namespace windows
