// The fixture for tests that walk through the whole game, against the server that everybody plays with:
//
//   play("room 11\nexpect gold");       commands as in tests/drive/script.h
//   seconds(3);                         of the game and of the desk alike
//   advance(20);                        of the desk alone
#pragma once

#include <gtest/gtest.h>

#include <cmath>

#include "core/goods.h"
#include "engine/stage.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "net/protocol/hall_goods.h"
#include "tests/hall/walk.h"

class RoomWalk : public Walk {
 protected:
  RoomWalk() {
    desk->plan({.seed = 3, .seat = 2, .rivals = 0, .events = false});
    launch();
  }

  // Nothing covers the room, and its clock goes with that of the desk, as far as the line lets it know.
  bool isPlaying() {
    const int late = game.line ? 30 : 10;  // frames
    const int there = desk->with([](peer::Desk& desk) { return desk.sea().frame(); });
    return sea.room() && !sea.room()->view().isHeldUp() && std::abs(sea.getCurFrame() - there) < late;
  }
  void advance(double seconds) {
    game.awaitOthers();
    desk->advance(seconds);
    game.awaitOthers();
  }
  int fish() { return sea.fishLayer()->getFishNum(); }
  std::uint32_t book(int goods) {
    return game.server->whileWaiting([&] { return game.world.goods[static_cast<std::size_t>(goods)]; });
  }
  // The first request to open the goods of a new level is lost.
  void openAtSecondRequest(const mtGoodsVal& goods) {
    game.server->on<mtPtclOpenGoods_body>(
        [=, this, times = 0](peer::Client& client, const auto& gift) mutable {
          if (++times != 2) return;
          game.world.earn(goods);
          client.send(mtPtclOpenGoods_resp{OK, gift.usTypeGoods, 1, {goods}});
        });
  }

  std::shared_ptr<peer::Fishing> desk = game.fishing;
  FishMgr& sea = FishMgr::getInstance();
};
