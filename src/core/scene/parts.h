// The parts that do the scene manager's work, each with its own state. Each is handed those that it needs and
// knows no others; nobody else knows any of them.
#pragma once

#include "core/scene/background.h"
#include "core/scene/connection.h"
#include "core/scene/contest_farewell.h"
#include "core/scene/game_servers.h"
#include "core/scene/gift_offers.h"
#include "core/scene/goods_question.h"
#include "core/scene/guild_button.h"
#include "core/scene/host_events.h"
#include "core/scene/month_card.h"
#include "core/scene/net_failures.h"
#include "core/scene/open_questions.h"
#include "core/scene/payments.h"
#include "core/scene/pump.h"
#include "core/scene/requests.h"
#include "core/scene/screen.h"
#include "core/scene/switching.h"
#include "core/scene/waits.h"

// Members are built in the order in which they stand here and destroyed in reverse. Each is handed
// references to parts above it, so a part has to stay below all that its initializer names:
// payments, for one, takes eight of them and can't move above monthCard.
struct SceneParts : engine::Owner {
  SceneParts();
  void update();

  Screen screen;
  Switching switching{screen};
  Connection connection{screen};
  Waits waits{screen};
  Requests requests{screen, connection, waits};
  GameServers servers{screen, switching, connection, requests, waits};
  NetFailures failures{screen, switching, requests, servers, waits};
  Background background{screen, requests, failures, waits};
  OpenQuestions questions{connection, requests};
  HostEvents host{screen, switching, requests, questions};
  GoodsQuestion goods{screen, questions, requests};
  ContestFarewell farewell{screen, questions, goods};
  Gifts gifts{screen, requests};
  MonthCard monthCard{screen, requests};
  Payments payments{screen, requests, questions, goods, servers, failures, gifts, monthCard};
  GuildButton guild{screen};
  // Last, because its routes hold references to the other parts: they exist before it is filled
  // and are still there when it goes.
  Pump pump;

 private:
  Pump::Receivers receivers();
  // Also called when the new scene could not be made; tag then differs from screen.tag().
  void sceneSwitched(int tag);
  void logOut();
};
