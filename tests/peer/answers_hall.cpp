// The main hall's refresh: the player, the rooms, and everything that shapes the hall.
#include <algorithm>
#include <iterator>
#include <utility>

#include "core/field_text.h"
#include "core/goods.h"
#include "core/side_games.h"
#include "net/protocol/hall.h"
#include "tests/peer/answers.h"

namespace peer {
namespace {

constexpr std::uint16_t kRoomsVersion = 1;
constexpr std::uint32_t kChargedForLevel = 29'800;  // World::kVipLevel, in vip.conf

std::vector<mtRoomInfo> standardRooms() {
  // The arguments are the id, the least and the highest gun level, and the least gold. Fields not
  // named here stay zero.
  const auto room = [](std::uint8_t id, std::uint8_t gunLevel, std::uint8_t gunLevelMax, std::uint32_t gold) {
    mtRoomInfo info{};
    info.ucRoomId = id;
    info.ucGunLevelMin = gunLevel;
    info.ucGunLevelMax = gunLevelMax;
    info.uiGoldMin = gold;
    info.ucIsOpen = 1;
    return info;
  };
  return {room(1, 1, 30, 0), room(2, 14, 0, 2000), room(3, 23, 0, 60000), room(28, 25, 0, 100'000),
          room(25, 1, 0, 0), room(26, 1, 0, 0),    room(27, 1, 0, 0),     room(29, 1, 0, 0)};
}

// Copies the player's state from the world into the reply and changes nothing in the world.
void addPlayer(const World& world, mtPtclHallRefresh_resp& reply) {
  mtUserInfo& player = reply.kUserInfo;
  player.iUserId = world.userId;
  putText(player.pcUserNick, world.accounts.nameOf(world.userId));
  player.iUserGold = world.owned(kGold);
  player.iUserDiamond = world.owned(kDiamond);
  player.usUserLevel = world.level;
  player.usUserIconId = world.headIcon;
  player.ucGunLevel = static_cast<std::uint8_t>(world.gunLevel);
  reply.uiHallValueA = static_cast<std::uint32_t>(world.experience);
  reply.uiGoods13Num = world.owned(kTicket);
  reply.ucChangedNickName = world.hasOwnName;
  reply.ucChangedPwdGive = world.givePassword.has_value();
  // The same constants that the renaming charges for a guild, so the price shown is the price
  // paid.
  reply.kHallGoodsB = World::kNamePrice;
  reply.kHallGoodsC = World::kGuildNamePrice;
  reply.ucAlreadyJoinGU = world.guild.has_value();
  reply.usUnreadMailNum = static_cast<std::uint16_t>(world.unreadLetters);
  reply.ucTimesGiveGoldLast = world.reliefClaimsLeft;
  reply.uiChargeRMB = kChargedForLevel;
  reply.ucMonthCard = 1;
  // Days left in the present round, never 0: if a card ran 30 days, 0 taken would give 30, 29
  // taken 1, and 30 taken 30 again.
  reply.usMonthRemind = static_cast<std::uint16_t>(kMonthCardDays - world.monthGifts.taken % kMonthCardDays);
  reply.iRoom28Time = world.caveSeconds;
  reply.iRoom28ValueB = reply.iRoom28ValueC = world.seaMapVisit.seconds;
}

void addRooms(const World& world, mtPtclHallRefresh_resp& reply) {
  // Rooms set in the world replace the standard ones entirely; the two lists are not merged.
  const auto rooms = world.rooms.empty() ? standardRooms() : world.rooms;
  reply.usHallCfgVerCur = kRoomsVersion;
  // Limited to what the reply can hold, and set before the copy, which takes its length from it.
  // Rooms beyond that are dropped.
  reply.ucNumRoom = static_cast<std::uint8_t>(std::min(rooms.size(), std::size(reply.kRoomInfo)));
  std::copy_n(rooms.begin(), reply.ucNumRoom, reply.kRoomInfo);
  constexpr std::uint8_t kPrixSpace = 1, kDuelSpace = 8, kChallengeOfAllDay = 48;
  reply.ucQuickRoomName = kChallengeOfAllDay;
  // Has to agree with the number of entries filled in below.
  reply.ucNumRoomComp = 2;
  reply.kRoomInfoComp[0] = {11, kPrixSpace, 2, 0, {0, 2359}};
  reply.kRoomInfoComp[1] = {30, kDuelSpace, 2, 0, {0, 2359}};
}

// Those that can be played here.
void addSideGames(mtPtclHallRefresh_resp& reply) {
  int place = 0;
  for (const SideGame& game : kSideGames) {
    // isOpen is a pointer to the reply's own flag for this game, so a new entry in kSideGames
    // needs no code here.
    reply.*game.isOpen = GameTables::serves(game.serverType);
    // place moves on only for open games, which leaves no gaps: if the second of three is not
    // served, the first and third stand at 0 and 1.
    if (reply.*game.isOpen) reply.pcGameSort[place++] = game.code;
  }
  reply.iDDZGoldLimitMin = 1000;
  reply.iNNGoldLimitMin = 3000;
  reply.iDEPKGoldLimitMin = 7000;
}

// Settings that do not depend on the player; what does depend on him is left to addGreetings().
void addButtons(mtPtclHallRefresh_resp& reply) {
  reply.ucNeedReadMail = reply.ucRankListCtrl = reply.ucInviteCtrl = reply.ucFamousCtrl = 1;
  addSideGames(reply);
  reply.ucHallFlagC = 1;  // the first offer is a gift pack
  reply.ucShowGUNeedGunLevel = 10;
}

// Activities and the windows of the day may open, but not if he is sent on to a room. A newcomer knows nothing yet of
// what activities offer: he finds them behind their button.
void addGreetings(const World& world, mtPtclHallRefresh_resp& reply) {
  constexpr std::uint8_t kOnArrival = 1, kFromTheirButton = 2;
  reply.uiNumActDisplay = 2;  // another one sells gold, and there is no shop here
  // The ids count from 1 while the places count from 0, so 1 and 2 are sent.
  for (std::uint32_t i = 0; i < reply.uiNumActDisplay; ++i) reply.puiActDisplayId[i] = i + 1;
  reply.ucNew7JoyBtn = world.firstDays.taken < kFirstDays;
  const bool stays = world.firstRoom == 0, greets = world.greets && stays;
  reply.ucActivityCtrl = greets && !world.isNew ? kOnArrival : kFromTheirButton;
  // Stays 0 when no sign-in is ready. Otherwise it opens on arrival or waits behind its button.
  if (world.signIns.isNextReady()) reply.ucMonthSignState = greets ? kOnArrival : kFromTheirButton;
  reply.ucNew7JoyDot = greets && reply.ucNew7JoyBtn && world.firstDays.isNextReady();
  // Turned round compared with the flags above: 0 when he is greeted and a gift is ready, 1 in
  // every other case.
  reply.ucMonthGiftState = !greets || !world.monthGifts.isNextReady();
  // Depends on the greeting alone, even if he is sent on to a room.
  reply.ucNeedShowNewGuide = world.greets;
}

// Serves both as the answer to a question about a room and as the push that sends him there
// unasked.
mtPtclCheckRoom_resp admission(int roomId) {
  return {.sResult = OK, .sRoomId = static_cast<std::int16_t>(roomId)};
}

}  // namespace

// A refresh is put together in one go: player, rooms, buttons, greetings. If the world names a
// first room, he is sent there a second later. The handlers hold server and world by reference, so
// both must live as long as the handlers may be called.
void answerHall(GameServer& server, World& world) {
  // Any room is granted, whatever its conditions in the list say.
  server.on<mtPtclCheckRoom_invoke>(
      [](Client& client, const mtPtclCheckRoom_invoke& request) { client.send(admission(request.sRoomId)); });
  server.on(3, [&](Client& client, const Message& request) {
    mtPtclHallRefresh_resp reply{};
    reply.sResult = OK;
    // A version of 0 means that the client has no tips yet.
    reply.ucNeedGetTips = request.as<mtPtclHallRefresh_body>().uiTipsVer == 0;
    addPlayer(world, reply);
    addRooms(world, reply);
    addButtons(reply);
    addGreetings(world, reply);
    client.send(reply);
    // Taken and cleared in one step, so that only one refresh sends him on. It comes after the
    // reply, whose greetings still needed the value.
    if (const int room = std::exchange(world.firstRoom, 0)) {
      world.isSentOn = true;
      // The delay lets the hall's reply arrive first. room is copied, since it is gone when the
      // timer runs.
      server.after(std::chrono::seconds(1), [&server, room] { server.push(admission(room)); });
    }
  });
}

}  // namespace peer
