// What the client knows about the player between messages, as plain values. UserData holds it.
#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "core/md5.h"
#include "core/scene_tags.h"
#include "net/protocol/common.h"

// Bits of interfaceWord: what the host wants the player not to see.
enum InterfaceBit : int {
  kHideAccounts = 0x08,         // the saved accounts of the login screen
  kHideNicknameLogin = 0x10,    // and no dialog after a registration
  kHideAccountCreation = 0x20,  // in the list of accounts
  kHideRenameAndBind = 0x40,    // in the bag
  kBindByNickname = 0x80,       // binding asks for a nickname only
  kHidePasswordChange = 0x100,
};

// Outlives a return to the login scene.
struct PlayerAccount {
  int userId = 0;
  int sessionKey = 0;  // of the current login; not above 0: none has succeeded yet
  std::string nickname;
  CMD5::Digest digest{};  // MD5 of the account's password

  int reliefClaimsLeft = 0;  // of the gold for players who have none left, today
  int bindPhoneState = 0;
  std::string phone;
  std::array<bool, 2> drawWithoutAsking{};  // lottery by gold, by bill: no confirmation

  bool reloadRooms = false;    // the login scene updates the room configuration and reads all tables anew
  int enteredGunLevelMin = 0;  // lowest cannon level of the desk or contest being entered
  int prixBestScore = 0;       // of the day
  bool prixGoesOn = false;     // the one being entered was begun on an earlier visit
  std::string sideGameOrder;   // a byte for each, its code (core/side_games.h)

  // From the web service.
  int iosReview = 0;  // not 0: the store reviews the game, and the halls show less
  int iosGunLvl = 0;  // cannon level meanwhile
  bool showHallUpdate = false;
  int interfaceWord = 0;  // InterfaceBits

  // What the host wants bound to the account: at most 31 and 127 bytes.
  std::string bindAccount, bindInfo;
};

// Begins anew with each login scene. Unless said otherwise the hall refresh fills it.
struct PlayerState {
  int returnTarget = 0;  // what the main hall opens: 3 the prix, 4 the side games, 6 the challenges
  int level = 1;
  int experience = 0;
  int totalCharged = 0;  // cents
  int gunLevel = 1;      // the highest that the player may use
  int roomGunLevel = 1;  // the one that the fishing room starts with
  int headIcon = 0;      // 0 stands for 3
  bool changedNickname = false;
  bool changedGivePassword = false;
  bool signInPending = true;

  bool firstChargeDone = true;
  bool firstChargeIsTimedGift = false;  // the button asks for the timed gift instead
  int monthGiftState = 0;               // 0: today's gift of the month card is not taken, 1: taken
  int monthCardDays = 0;                // left
  bool monthCardOwned = false;
  bool monthCardActive = false;   // admits to automatic fire
  bool monthCardSaysBuy = false;  // another word on its buy button
  bool vipPopAfterCharge = false;
  int ysdkVipOpen = 0;  // from the web service; 1: the host's VIP page has a button

  // The room being entered or played.
  int serverId = 0;  // from the web service
  std::uint16_t roomConfigVersion = 0;
  int lastRoomCard = -1;  // the main hall's strip is centred on it
  int roomId = 0;
  // Shown to the player: the desk's place in its list from 1, or the PK room's number; 0: not known, or none.
  int roomNumber = 0;
  int deskId = 0;   // the one chosen, 0 for any; then the one that the server gave
  int unionId = 0;  // the guild's

  bool offerCompetition = true;                // the fishing room does so once
  std::array<bool, 22> skillCostPrompt = [] {  // by skill: tell the price before diamonds are spent
    std::array<bool, 22> all;
    all.fill(true);
    return all;
  }();

  // Competitions.
  mtGoodsVal competitionPrice{};
  int competitionRoomId = 0;
  int challengeSecondsLeft = 0;
  std::optional<int> challengeEntriesLeft;  // none: he has not come through the window of the challenges
  int openChallengeRoom = 0;                // room id; it also names the quick-room button
  bool prixRewardsPending = true;           // the main hall asks for them

  // Side games, by scenetag.
  std::array<int, kLastScene + 1> sideGameLeastGold{};  // 0: none
  std::array<int, kLastScene + 1> sideGameOpen{};

  // The timed room.
  int room28Seconds = 0;             // left
  std::array<int, 2> seaMapVisit{};  // a visit goes on while both are above 0

  // Guild.
  bool inGuild = false;
  std::uint32_t newGuildPrice = 0;  // diamonds
  int guildButtonGunLevel = 0;
  mtGoodsVal guildRenamePrice{}, nicknamePrice{};

  // Buttons and their red dots.
  bool taskDot = false, activityDot = false, mailDot = false, monthSignDot = false, newJoyDot = false;
  bool ratingButton = false, mailButton = false, rankButton = false, newJoyButton = false,
       famousButton = false, inviteButton = false;
  bool activityHidden = false, monthSignHidden = false;
  bool bindPhoneHidden = false;    // with it the bag's other account buttons
  bool giveHidden = false;         // in the bag
  bool exchangeIsWebShop = false;  // the exchange button opens it
  int certification = 0;           // low four bits 3: required; bit 0x10: done
  int selectPicture = 0;           // which set of pictures
  int officialNotice = 0;          // not 0: notices are repeated
};
