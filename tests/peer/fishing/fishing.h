// Carries a desk on the game server: who connected, who may log in, whose seat is kept.
// Tests hold on to it to look at the desk and to set things off.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <random>
#include <vector>

#include "net/protocol/account.h"
#include "tests/peer/fishing/desk.h"
#include "tests/peer/fishing/player_tasks.h"
#include "tests/peer/game_server.h"
#include "tests/peer/of_each.h"

namespace peer {

class Fishing : public std::enable_shared_from_this<Fishing> {
 public:
  Fishing(GameServer& server, World& world) : server_(server), world_(world), tasks_(world, tasks()) {}
  void answer();  // registers what it answers

  void plan(const DeskPlan& plan);  // of the desks that open from now on; the room is the player's choice
  void advance(double seconds);     // the server does it, too, as its time passes
  bool hasDesk() const;
  bool isLeftAlone() const;  // nobody is connected to the desk
  template <class F>
  auto with(F f) {  // while the server waits; there must be a desk
    return server_.whileWaiting([&] { return f(*desk_); });
  }

 private:
  void answerTasks();
  PlayerTasks tasks();
  void connect(Client& client, const mtConnectGame_invoke& request);
  void login(Client& client, const mtPtclLoginRoom_body& request);
  void command(Client& client, const mtPtclFLDesk_All& command);
  void leave(Client& client, const mtPtclLeaveRoom_body& request);
  void lose(Client& client);
  // On a slow line words of his last visit can arrive after he has come back over another connection.
  bool hears(const Client& client) const { return newest_ == &client; }
  bool knowsFiles(const mtPtclLoginRoom_body& request);
  bool comesTooLate(int roomId) const;  // to the match that he wanted to go on with
  std::int16_t mayEnter(int roomId);    // and what he pays for that besides the price of a contest
  void open(int roomId, std::uint32_t deskId);
  void inviteGuild(DeskPlan& plan, std::uint32_t deskId) const;
  void move(double seconds);
  void endGames();
  std::vector<mtGoodsVal> stakes() const;

  GameServer& server_;
  World& world_;
  OfEach<PlayerTasks> tasks_;
  DeskPlan plan_{.seed = std::random_device()()};
  std::optional<DeskTables> tables_;           // read at the first login
  std::unique_ptr<Desk> desk_;                 // where he sits
  std::vector<std::unique_ptr<Desk>> others_;  // contests that go on without him, each in a room of its own
  std::unique_ptr<Desk> missed_;               // the last of them that has ended, for him to see the result
  const Client* newest_ = nullptr;  // of the connections over which he has come; null: it has ended
  int newestNumber_ = 0;
  Client* client_ = nullptr;  // the player's, while he is connected
  bool plays_ = false;        // at his desk; else he has only asked for another one
  double away_ = 0;           // seconds since he has played there
};

}  // namespace peer
