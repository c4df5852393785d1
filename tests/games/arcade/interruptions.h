// What comes between a player and his game.
#pragma once

#include "core/random.h"
#include "core/scene/events.h"
#include "engine/stage.h"
#include "net/protocol/charge.h"
#include "net/protocol/guild.h"
#include "tests/games/cards/table_walk.h"
#include "ui/kit/received_goods.h"

enum Interruption {
  kPurchase,
  kGift,
  kMissedAnswer,
  kBackground,
  kLostConnection,
  kLostInBackground,
  kInterruptions
};

class InterruptedWalk : public TableWalk {
 protected:
  std::uint32_t gain = 1001;  // of what is bought or won; no prize is as much, and could be taken for it

  InterruptedWalk() {
    engine::subscribe(windows_, events::kMessage, [](const engine::Event& event) {
      const Message message = event.as<FishMsg>()->network.message();
      if (message.id() != mtPtclGrabRedPacket_resp::kId) return;
      const auto won = static_cast<std::uint32_t>(message.as<mtPtclGrabRedPacket_resp>().iGoldNum);
      received_goods::credit(std::vector<mtGoodsVal>{{kGold, won}});
    });
  }
  void interrupt(Interruption what) {
    if (what == kPurchase) return buyGold();
    if (what == kGift) return winGold();
    if (what == kMissedAnswer) return missAnswer();
    if (what == kLostConnection) return game.server->closeAll();
    engine::stage::enterBackground();
    if (what == kLostInBackground) game.server->closeAll();
    advance(2);
    engine::stage::enterForeground();
  }
  // A lost connection is lost once more, before or after the new one has answered the next press.
  template <class F>
  void interruptAll(Interruption what, Random& random, F press) {
    interrupt(what);
    if (what != kLostConnection) return;
    for (int i = random.below(90); i > 0; --i) frame();
    press();
    for (int i = random.below(20); i > 0; --i) frame();
    interrupt(what);
  }
  // Whoever has lost his connection in mid-round may find himself in the hall, and comes back by the door.
  template <class F>
  bool isBack(const char* door, F isAtRest) {
    constexpr double kPatience = 600;  // of whole bonus games
    return until(
        [&] {
          if (offers("tips_confirm")) stage.tap("tips_confirm");
          if (offers(door)) {
            EXPECT_TRUE(isBooked()) << "in the hall: " << ownGold() << " of " << gold();
            if (offers(door)) stage.tap(door);
          }
          return isAtRest();
        },
        kPatience);
  }

 private:
  // A window over the game has won something.
  void winGold() {
    game.server->whileWaiting([this] {
      if (!game.games->isHeard()) return;
      game.world.goods[kGold] += gain;
      game.server->push(mtPtclGrabRedPacket_resp{.sResult = OK, .iGoldNum = static_cast<std::int32_t>(gain)});
    });
  }
  // The same, but it was closed before it was told.
  void missAnswer() {
    game.server->whileWaiting([this] { game.world.goods[kGold] += gain; });
    engine::send(events::kAnswerMissed);
  }
  // The host has been paid; the answer names all gold that the player has now. Who pays has a connection.
  void buyGold() {
    game.server->whileWaiting([&] {
      if (!game.games->isHeard()) return;
      game.world.goods[kGold] += gain;
      game.server->push(mtPctlCharge_bc{.uiRMB = 1, .usFeeType = 1000, .uiGold = game.world.goods[kGold]});
    });
  }

  engine::Owner windows_;
};
