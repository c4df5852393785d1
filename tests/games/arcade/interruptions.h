// What comes between a player and his game.
#pragma once

#include "engine/stage.h"
#include "net/protocol/charge.h"
#include "tests/games/cards/table_walk.h"

enum Interruption { kPurchase, kBackground, kLostConnection, kLostInBackground, kInterruptions };

class InterruptedWalk : public TableWalk {
 protected:
  void interrupt(Interruption what) {
    if (what == kPurchase) return buyGold();
    if (what == kLostConnection) return game.server->closeAll();
    engine::stage::enterBackground();
    if (what == kLostInBackground) game.server->closeAll();
    advance(2);
    engine::stage::enterForeground();
  }
  // What the server has said is heard by then.
  bool isBooked() {
    return until([this] { return ownGold() == gold(); }, 3);
  }

 private:
  // The host has been paid; the answer names all gold that the player has now. Who pays has a connection.
  void buyGold() {
    game.server->whileWaiting([&] {
      if (!game.games->isHeard()) return;
      game.world.goods[kGold] += 1000;
      game.server->push(mtPctlCharge_bc{.uiRMB = 1, .usFeeType = 1000, .uiGold = game.world.goods[kGold]});
    });
  }
};
