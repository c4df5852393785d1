/*
 * Copies a hall refresh into the player data, field group by field group, and rewrites the reply
 * beforehand when the app is under review. changeForReview has to come before the other two, since
 * they read the fields that it changes. HallRefresh_dataReset overwrites the player's state with
 * each answer, whereas HallRefresh_setRoomdata replaces the room lists only when their version has
 * changed.
 */
#include "hall/main/refresh_data.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <iterator>

#include "core/field_text.h"
#include "core/player/user_data.h"
#include "core/session.h"
#include "core/side_games.h"
#include "core/tables/fish_data.h"

namespace {

// Those that may be open under review, by their codes, as the channels number them from 0.
constexpr char kReviewed[] = {1, 2, 3, 5, 4, 6};

// Stops at the end of the field, so a text that fills it without a closing zero is read correctly.
template <size_t N>
std::string textOf(const char (&field)[N]) {
  return {field, strnlen(field, N)};
}

template <size_t N>
void zero(std::uint32_t (&values)[N]) {
  std::fill(std::begin(values), std::end(values), 0);
}

void storePlayer(UserData& user, const mtUserInfo& info) {
  user.setGunList(info.ucNumGun, info.stGun);
  user.startScheduleUpdateGunLastTime();
  user.gunLevel = info.ucGunLevel;
  user.level = info.usUserLevel;
  user.headIcon = info.usUserIconId;
  user.nickname = textOf(info.pcUserNick);
  user.userId = info.iUserId;
  // Gold and diamonds arrive signed but are kept unsigned: without the lower bound, -5 would
  // become 4294967291.
  user.setPropNum(kGold, static_cast<std::uint32_t>(std::max(info.iUserGold, 0)));
  user.setPropNum(kDiamond, static_cast<std::uint32_t>(std::max(info.iUserDiamond, 0)));
}

// Flags are read in two ways: some count as set with any value but 0, others only with exactly 1.
// A 2 would set signInPending but not monthCardSaysBuy, so the comparisons are not
// interchangeable.
void storeAccount(UserData& user, const mtPtclHallRefresh_resp& r) {
  user.reliefClaimsLeft = r.ucTimesGiveGoldLast;
  user.changedNickname = r.ucChangedNickName != 0;
  user.changedGivePassword = r.ucChangedPwdGive != 0;
  user.bindPhoneState = r.BindPhoneState;
  user.phone = textOf(r.pcPhone);
  user.bindPhoneHidden = r.ucBindPhoneCtrl != 0;
  user.totalCharged = static_cast<int>(r.uiChargeRMB);
  user.experience = static_cast<int>(r.uiHallValueA);
  user.signInPending = r.ucNeedSign != 0;
  user.certification = r.ucCertification;
  user.firstChargeDone = r.ucFirstCharge != 0;
  user.firstChargeIsTimedGift = r.ucHallFlagC == 1;
  user.monthCardSaysBuy = r.ucHallFlagE == 1;
  user.vipPopAfterCharge = r.ucHallFlagF == 1;
  user.setChargeAlms(r.kChargeAlms, r.ucChargeAlmsCnt);
  user.nicknamePrice = r.kHallGoodsB;
}

// A card whose last day has begun has no days left, but its gift has been taken.
void storeMonthCard(UserData& user, const mtPtclHallRefresh_resp& r) {
  user.monthGiftState = r.ucMonthGiftState;
  user.monthCardDays = r.usMonthRemind;
  user.monthCardOwned = r.ucMonthCard != 0;
  // With no days left and gift state 1 the card still counts as active, though hasMonthGift in the
  // gifts code finds nothing to fetch.
  user.monthCardActive = r.usMonthRemind != 0 || r.ucMonthGiftState == 1;
}

void storeSideGames(UserData& user, const mtPtclHallRefresh_resp& r) {
  // Each table entry names, by member pointers, the two reply fields of its game; the values are
  // stored under the game's scene, so a new game needs only its entry.
  for (const SideGame& game : kSideGames) {
    user.sideGameOpen[game.scene] = r.*game.isOpen;
    user.sideGameLeastGold[game.scene] = r.*game.leastGold;
  }
  user.sideGameOrder = textOf(r.pcGameSort);
}

void storeGuild(UserData& user, const mtPtclHallRefresh_resp& r) {
  user.inGuild = r.ucAlreadyJoinGU != 0;
  user.guildButtonGunLevel = r.ucShowGUNeedGunLevel;
  user.guildRenamePrice = r.kHallGoodsC;
}

void storeButtons(UserData& user, const mtPtclHallRefresh_resp& r) {
  // One dot stands for two sources, so a reward in either the activities or the hall tasks lights
  // it.
  user.taskDot = r.ucHallActivityRwState != 0 || r.ucHallTaskRwState != 0;
  user.ratingButton = r.ucAppStorePJBtn == 1;
  user.activityDot = r.ucNewActivity == 1;
  user.mailButton = r.ucNeedReadMail != 0;
  user.mailDot = r.usUnreadMailNum != 0;
  user.rankButton = r.ucRankListCtrl == 1;
  // Under review both the button and its dot stay off, whatever the server says.
  user.newJoyButton = !user.iosReview && r.ucNew7JoyBtn != 0;
  user.newJoyDot = !user.iosReview && r.ucNew7JoyDot == 1;
  user.monthSignDot = r.ucMonthSignState != 0;
  user.famousButton = r.ucFamousCtrl != 0;
  user.inviteButton = r.ucInviteCtrl == 1;
  user.activityHidden = r.ucActivityHide != 0;
  user.monthSignHidden = r.ucMonthSignHide != 0;
  user.exchangeIsWebShop = r.ucExcShopCtrl == 1;
  user.giveHidden = r.ucHallFlagI == 1;
  user.openChallengeRoom = r.ucQuickRoomName;
}

// Its tables have a second set of pictures and texts, which the hall always chooses.
void selectPictures(UserData& user) {
  user.selectPicture = 1;
  FishData& tables = FishData::getInstance();
  tables.loadPropInfo(true);
  tables.loadString(true);
  tables.loadSingleFishInfo(true);
}

void storeRooms(UserData& user, const mtPtclHallRefresh_resp& r) {
  // Cleared first, because rooms are stored by index and a shorter new list would leave old ones
  // at its end.
  user.clearRoomInfo();
  // The server's count is cut to the size of the array.
  for (int i = 0; i < std::min<int>(r.ucNumRoom, std::size(r.kRoomInfo)); ++i) {
    mtRoomInfo room = r.kRoomInfo[i];
    // A room without a least gun level gets 1. The change is made in a copy, as the reply is
    // constant here.
    room.ucGunLevelMin = std::max<std::uint8_t>(room.ucGunLevelMin, 1);
    user.setRoomInfo(i, room);
  }
  user.clearRoomInfoComp();
  for (int i = 0; i < std::min<int>(r.ucNumRoomComp, std::size(r.kRoomInfoComp)); ++i)
    user.setRoomInfoComp(i, r.kRoomInfoComp[i]);
}

}  // namespace

// The game is an index into kReviewed, from 0 to 5, not a code. The code found there must exist in
// the table of side games, as the result is used without a check.
void openLitterGameInIOS(mtPtclHallRefresh_resp& r, int game) {
  constexpr int kLeastGold = 3000;
  const SideGame& opened = *findSideGame(&SideGame::code, kReviewed[game]);
  r.*opened.isOpen = 1;
  r.*opened.leastGold = kLeastGold;
  // The server may list only those that it has opened itself.
  const std::string order = textOf(r.pcGameSort);
  // Added only if missing, so opening the same game twice does not list it twice.
  if (order.find(opened.code) == order.npos) putText(r.pcGameSort, order + opened.code);
}

// Takes the activities and the web shop out of the reply and opens one to three side games, chosen
// by the digits of vtid.
void changeForReview(mtPtclHallRefresh_resp& reply, const std::string& vtid) {
  reply.uiNumActDisplay = 0;
  zero(reply.puiActDisplayId);
  reply.ucExcShopCtrl = 0;
  const int number = std::abs(std::atoi(vtid.c_str()));
  const int units = number % 10, tens = number / 10 % 10, hundreds = number / 100 % 10,
            thousands = number / 1000 % 10;
  // For "1204" the candidates are 7, 4 and 40. 1204 % 3 is 1, so the first two are used; modulo 6
  // they give the indexes 1 and 4, which are the codes 2 and 4. A text without a leading number
  // counts as 0 and opens the game with code 1.
  const int games[] = {thousands + hundreds + tens + units, number % 100, tens + 10 * units};
  for (int i = 0; i <= number % 3; ++i) openLitterGameInIOS(reply, games[i] % std::ssize(kReviewed));
}

void HallRefresh_dataReset(const mtPtclHallRefresh_resp& reply) {
  UserData& user = UserData::getInstance();
  storePlayer(user, reply.kUserInfo);
  user.setPropNum(kTicket, reply.uiGoods13Num);
  storeAccount(user, reply);
  storeMonthCard(user, reply);
  storeSideGames(user, reply);
  storeGuild(user, reply);
  storeButtons(user, reply);
  selectPictures(user);
  // The flag is only cleared here; any other value in the reply leaves the session's own setting
  // alone.
  if (reply.ucNeedShowNewGuide == 0) session().g_iNeedShowNewGuide = 0;
}

void HallRefresh_setRoomdata(const mtPtclHallRefresh_resp& reply) {
  UserData& user = UserData::getInstance();
  user.room28Seconds = reply.iRoom28Time;
  user.seaMapVisit = {reply.iRoom28ValueB, reply.iRoom28ValueC};
  // The version goes out with each refresh request. While the reply names the same one, the stored
  // rooms stay and the reply's room lists are not read.
  if (user.roomConfigVersion != reply.usHallCfgVerCur) storeRooms(user, reply);
  // Must follow the comparison above, or a new version would never be noticed.
  user.roomConfigVersion = reply.usHallCfgVerCur;
}
