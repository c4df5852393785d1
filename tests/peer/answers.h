// What the two servers say when the whole game is played against them, one function per group of messages. A
// new group is declared here and called in answerEverything.
#pragma once

#include "tests/peer/game_server.h"
#include "tests/peer/web_service.h"
#include "tests/peer/world.h"

namespace peer {

// The world outlives both servers.
void answerEverything(GameServer& server, World& world);
void answerLogin(GameServer& server, World& world);  // registration, login, pings

// Sends every player to this game server and offers no updates.
void answerWeb(WebService& web, const GameServer& server, World& world);

}  // namespace peer
