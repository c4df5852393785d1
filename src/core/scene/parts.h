// The parts that do the scene manager's work, each with its own state. They know each other and the manager,
// nobody else knows them.
#pragma once

#include "core/scene/background.h"
#include "core/scene/game_servers.h"
#include "core/scene/gift_offers.h"
#include "core/scene/guild_button.h"
#include "core/scene/net_failures.h"
#include "core/scene/payments.h"
#include "core/scene/pump.h"
#include "core/scene/requests.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/switching.h"

struct SceneParts : engine::Owner {
  explicit SceneParts(SceneMgr& manager);

  // Over the current view; without one nobody is there to read it.
  void showNotice(const std::string& text, RunningView::Answer confirmed = {});
  void showFailure(int result, RunningView::Answer confirmed = {});
  void toLogin();  // unless the player is there
  // What is under way ends here: kept requests, messages, the connection.
  void giveUpConnection(int tag);

  SceneMgr& mgr;
  std::weak_ptr<FishingRoom> room;
  Switching switching{*this};
  Background background{*this};
  Pump pump{*this};
  Requests requests{*this};
  GameServers servers{*this};
  NetFailures failures{*this};
  Payments payments{*this};
  Gifts gifts{*this};
  GuildButton guild{*this};
};
