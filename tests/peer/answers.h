// What the two servers say when the whole game is played against them, one function per group of messages. A
// new group is declared here and called in answerEverything.
#pragma once

#include <chrono>
#include <memory>

#include "tests/peer/fishing/fishing.h"
#include "tests/peer/game_server.h"
#include "tests/peer/games/game_tables.h"
#include "tests/peer/web_service.h"
#include "tests/peer/world.h"

namespace peer {

struct Desks {
  std::shared_ptr<Fishing> fishing;
  std::shared_ptr<GameTables> games;
};
// The world outlives both servers.
Desks answerEverything(GameServer& server, World& world);
void answerLogin(GameServer& server, World& world);       // registration, login, pings
void answerHall(GameServer& server, World& world);        // the hall refresh with the rooms
void answerGoods(GameServer& server, World& world);       // bag, gifts, relief gold, notices
void answerBag(GameServer& server, World& world);         // what the player does with goods and account
void answerDragonNest(GameServer& server, World& world);  // its hall with rooms, desks, skills, boxes
void answerShop(GameServer& server, World& world);        // lottery, smelting, mall, month card, gift packs
void answerDaily(GameServer& server, World& world);       // monthly sign-in, awards of the first days
void answerGuilds(GameServer& server, World& world);      // the player's own and those he can join
void answerPrix(GameServer& server, World& world);        // standing, rankings, rewards
void answerChallenges(GameServer& server, World& world);  // rooms with opening windows, rankings
void answerRanks(GameServer& server, World& world);       // of the main hall
void answerLetters(GameServer& server, World& world);     // and invitations
void answerRooms(GameServer& server, World& world);       // selection rooms and their desks
// Competitions; other players join them after a pause each.
void answerCompetitions(GameServer& server, World& world,
                        std::chrono::milliseconds pause = std::chrono::milliseconds(700));

// Sends every player to this game server and offers no updates.
void answerWeb(WebService& web, const GameServer& server, World& world);
void answerPages(WebService& web, World& world);  // for browsers

}  // namespace peer
