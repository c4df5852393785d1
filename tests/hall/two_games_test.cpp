// One player and two games on his machine: he logs in to the second while something is under way in the first.
#include <gtest/gtest.h>

#include <cstring>
#include <future>
#include <memory>

#include "core/goods.h"
#include "engine/files.h"
#include "net/protocol/account.h"
#include "net/protocol/arcade.h"
#include "net/protocol/charge.h"
#include "net/protocol/contest.h"
#include "net/protocol/hall.h"
#include "net/protocol/hall_goods.h"
#include "net/protocol/races.h"
#include "tests/engine/stage_test.h"
#include "tests/peer/answers.h"
#include "tests/peer/caller.h"
#include "tests/stage/in_source.h"

namespace {

// Runs two complete games, each with its own world, server and caller, over one folder of
// accounts, which is how they learn of each other. The first game registers a player and puts
// something at stake or gives goods away, then the same player is admitted by the second. The
// tests compare the goods in both worlds and check that only the second may still write his
// record.
constexpr int kSeat = 2;

struct Game {
  explicit Game(const std::string& folder) {
    EXPECT_TRUE(world.accounts.keepIn(folder));
    server.advance(0);
    desks = peer::answerEverything(server, world);
    desks.fishing->plan({.seat = kSeat, .rivals = 1, .events = false});
    desks.games->setSeed(1);
  }
  template <class Reply, class Request>
  Reply ask(const Request& request) {
    player.send(request);
    return player.hear<Reply>();
  }
  // Goes through the server, which works on the same world. FAIL_REPLACE means that another game
  // has the player now and nothing more may be written for him here.
  Result keep() {
    return server.whileWaiting([this] { return world.keep(); });
  }

  // The order counts: the caller needs the port of a server that already exists, and on the way
  // out it goes first and the world last.
  peer::World world;
  peer::GameServer server;
  peer::Desks desks;
  peer::Caller player{server.port()};
};

// What a player can have under way, each from the hall.

void enterRoom(Game& game, std::int16_t room) {
  EXPECT_EQ(
      game.ask<mtConnectGame_resp>(mtConnectGame_invoke{game.world.userId, game.world.loginKey}).iResult, OK);
  mtPtclLoginRoom_body request{.sRoomId = room};
  // The request carries the digests of the tables for this very room, and the copy takes as many
  // bytes as the field holds.
  const auto digests = peer::DeskTables().digests(room);
  std::memcpy(request.pcDataMd5, digests.data(), sizeof request.pcDataMd5);
  EXPECT_EQ(game.ask<mtPtclLoginRoom_resp>(request).sResult, OK);
}

void betAtBullPoker(Game& game) {
  EXPECT_EQ(game.ask<mtPtclNNEnter_resp>(mtPtclNNEnter_invoke{}).sResult, OK);
  game.server.advance(5);
  EXPECT_EQ(game.ask<mtPtclNNAddMoney_resp>(mtPtclNNAddMoney_invoke{1000, 1}).sResult, OK);
}

void betOnDogs(Game& game) {
  // Login and bet are answered under the same number, so the type given to hear decides how the
  // reply is read.
  constexpr int kReply = 0x8059;
  game.player.sendBytes(requestOf(E_CMD_FL_DR_LOGIN));
  game.player.hear<mtCmdDRCRLogin>(kReply);
  game.player.sendBytes(requestOf(E_CMD_FL_DR_BET, mtCmdDRCIBet{.ucBetNum = 3, .iBetGoldNum = 1000}));
  EXPECT_EQ(game.player.hear<mtCmdDRCRBet>(kReply).sResult, OK);
}

void beginDuel(Game& game) {
  // The reply to 36, which is 0x24, comes as 0x8024; the begin of the duel is a push with a number
  // of its own.
  constexpr int kJoin = 36, kBegins = 0x9029, kDuel = 30;
  game.player.sendBytes(messageOf(kJoin, mtPtclCompJoin_invoke{kDuel, kDuel, 0}));
  game.player.hear<mtPtclCompJoin_resp>(0x8024);
  game.server.advance(1);
  game.server.advance(1);
  game.server.advance(1);
  game.player.hear<mtPtclCompUserNum_broadcast>(kBegins);
}

void fightDuel(Game& game) {
  beginDuel(game);
  enterRoom(game, 30);
}

void takeUpChallenge(Game& game) {
  enterRoom(game, 48);
}

class TwoGames : public StageTest {
 protected:
  TwoGames() {
    engine::files::setPackagedRoot(inSource("pack"));
    engine::files::setSearchPaths({"", "config"});
  }
  std::unique_ptr<Game> open() { return std::make_unique<Game>(stage.folder() + "players"); }
};

}  // namespace

TEST_F(TwoGames, WhatIsUnderWayComesAlongOnce) {
  const struct {
    const char* name;
    void (*begin)(Game&);
    bool isVoid;  // if it can't be played out: else it is won or lost
  } kCases[] = {{"bets at bull poker", betAtBullPoker, false},
                {"a bet on dogs", betOnDogs, false},
                {"a duel that has begun", beginDuel, true},
                {"a duel", fightDuel, false},
                {"a challenge", takeUpChallenge, false}};
  for (const auto& each : kCases)
    for (const bool isKilled : {false, true}) {
      SCOPED_TRACE(std::string(each.name) + (isKilled ? ", killed" : ""));
      auto first = open();
      const int userId = first->ask<mtPtclRegsiter_resp>(mtPtclRegsiter_body{}).iUserId;
      const auto before = first->world.goods;
      each.begin(*first);
      EXPECT_NE(first->world.goods, before);
      EXPECT_EQ(first->keep(), OK);
      if (isKilled) first.reset();

      const auto second = open();
      // The login blocks its caller until the answer is there. On a thread of its own it leaves
      // this one free to go on keeping the first game, as a living game would.
      auto login = std::async(std::launch::async, [&] {
        return second->ask<mtPtclLogin_resp>(mtPtclLogin_body{.iUserId = userId}).sResult;
      });
      while (first && login.wait_for(std::chrono::milliseconds(1)) != std::future_status::ready)
        first->keep();
      EXPECT_EQ(login.get(), OK);
      // The stake must be back in full if the duel is void or the first game was killed. Otherwise
      // it may have been won or lost, and the next check only asks that both games agree.
      EXPECT_TRUE(second->world.goods == before || !(each.isVoid || isKilled));
      if (!first) continue;
      EXPECT_EQ(second->world.goods, first->world.goods);
      // Whatever time still brings about in the first game must not reach the record: its keep is
      // refused, and the stored goods are those of the second.
      first->server.advance(200);
      EXPECT_EQ(first->keep(), FAIL_REPLACE);
      EXPECT_EQ(second->keep(), OK);
      EXPECT_EQ(second->world.accounts.belongingsOf(userId).goods, second->world.goods);
    }
}

TEST_F(TwoGames, WhatHeGivesAwayAsHeLogsInElsewhereStaysHis) {
  for (const int moment : {1, 2}) {  // before the goods have left him, and after that
    SCOPED_TRACE(moment);
    const auto first = open(), second = open();
    const int userId = first->ask<mtPtclRegsiter_resp>(mtPtclRegsiter_body{}).iUserId;
    first->world.accounts.add("captain", {});
    first->world.givePassword.emplace();
    const auto before = first->world.goods;
    int records = 0;
    // This is a hook, not a stake: it returns nothing, but at the chosen write it lets the second
    // game admit the player in the middle of the gift. With moment 1 this happens at the first
    // write, with 2 at the second.
    first->world.stakes.emplace_back([&] {  // asked for whenever his record is written
      if (++records == moment) second->world.accounts.admit(userId, {});
      return std::vector<mtGoodsVal>();
    });
    const mtPtclGiveGoods2One_body gift{.usGoodsType = kTicket, .uiNum = 200, .pcNickName = "captain"};
    EXPECT_EQ(first->ask<mtPtclGiveGoods2One_resp>(gift).sResult, FAIL_REPLACE);
    EXPECT_EQ(first->keep(), FAIL_REPLACE);
    EXPECT_EQ(second->ask<mtPtclLogin_resp>(mtPtclLogin_body{.iUserId = userId}).sResult, OK);
    EXPECT_EQ(second->world.goods, before);
  }
}
