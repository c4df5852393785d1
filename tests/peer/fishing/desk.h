// A fishing desk with one real player: commands in, messages out. It knows no sockets and no clock; its seed
// decides what happens.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "net/protocol/hall.h"
#include "tests/peer/fishing/bonus_games.h"
#include "tests/peer/fishing/clown.h"
#include "tests/peer/fishing/contest.h"
#include "tests/peer/fishing/desk_core.h"
#include "tests/peer/fishing/desk_events.h"
#include "tests/peer/fishing/desk_tasks.h"
#include "tests/peer/fishing/dragon_nest.h"
#include "tests/peer/fishing/rivals.h"
#include "tests/peer/fishing/shots.h"
#include "tests/peer/fishing/skills.h"

namespace peer {

class Desk {
 public:
  Desk(const DeskTables& tables, World& world, DeskCore::Send send, const DeskPlan& plan);

  // The player.
  void login(std::int16_t result = OK);  // and the full state, unless he is back
  void command(const mtPtclFLDesk_All& command);
  void leaveToBackground() { core_.isListening = false; }  // until he restores
  void leave();
  void playOut();                          // he doesn't come back to what goes on without him
  std::vector<mtGoodsVal> stakes() const;  // what is won or paid, until that is settled
  void pushUsers();  // every seat, as the player's own ones change by what happens elsewhere

  void learn(int experience);  // may raise the player's level
  void advance(double seconds);

  // What tests set off.
  void forceCatch() { shots_.nextCatches = true; }  // the player's next hit on a fish
  void sendTide(int tideId);
  void sendTimeline();
  std::uint32_t sendFish(int fishId);  // through the middle; answers its uid
  void sendShoal(int formationId = 1);
  void sendBoss(int fishId);
  void sendClown() { clown_.announce(0); }
  void startTask(int seconds = 60) { tasks_.start(seconds); }
  void offerCards() { cards_.offer(core_.price(core_.own)); }
  void offerWheel() { wheel_.offer(core_.price(core_.own)); }
  void chat(int seat, const std::string& text) { rivals_.chat(seat, text); }
  DragonNest& nest() { return *nest_; }
  void earnPoints(int seat, int points) { core_.earn(seat, kScore, points); }
  void kickOut(std::int16_t result, int seconds = 0);

  // Hears what a seat has caught.
  std::function<void(int seat, const std::vector<Catch>&)> caught;

  const ServerSea& sea() const { return core_.sea; }
  const DeskPlayer& player(int seat) const { return core_.player(seat); }
  int own() const { return core_.own; }
  int roomId() const { return core_.plan.roomId; }
  int place() const { return core_.plan.chosenDesk; }
  bool fightsDragons() const { return nest_ != nullptr; }
  bool isOver() const { return contest_ && contest_->isOver(); }  // who comes now begins anew
  bool isUnderWay() const { return contest_ && !contest_->isOver() && contest_->goesOnAlone(); }

 private:
  void sit();
  bool continuesPrix();
  void sendFullState();
  mtDeskSIUserInfo userAt(int seat) const;
  mtUserInfo infoOf(int seat) const;
  void say(const mtDeskCIChat& request);
  void grant(std::string_view wish);
  void sendNextTide();
  void bringGames(int seat, const std::vector<Catch>& fish);
  void restore();
  void settle();  // what cards and wheel have won is the player's
  std::vector<std::function<void()>> events();

  DeskCore core_;
  Shots shots_{core_};
  std::unique_ptr<DragonNest> nest_ =  // null: the room has none
      core_.rules().fightsDragons ? std::make_unique<DragonNest>(core_) : nullptr;
  std::unique_ptr<Contest> contest_ = contestOf(core_, shots_);  // null: the room has none
  Skills skills_{core_};
  Rivals rivals_{core_, shots_, skills_};
  DeskTasks tasks_{core_};
  Clown clown_{core_};
  AwardPool pool_{core_};
  OpenCards cards_{core_};
  Wheel wheel_{core_};
  Relief relief_{core_};
  DeskEvents events_;
  int nextTide_ = 1;
};

}  // namespace peer
