// A fishing desk by itself: no sockets, no clock, and everything that it says is kept.
#pragma once

#include <gmock/gmock.h>

#include <cstring>
#include <memory>
#include <vector>

#include "core/goods.h"
#include "engine/files.h"
#include "tests/engine/stage_test.h"
#include "tests/peer/fishing/desk.h"
#include "tests/stage/in_source.h"

// Runs a desk without network or clock. open() builds it with a callback that stores each message
// in said, send() wraps a client's record and hands it straight to the desk, and last() and
// commands() search what was stored. The world and the tables stay when a new desk is opened, and
// so does said, which a test clears by itself when it wants to count afresh.
class DeskTest : public StageTest {
 protected:
  DeskTest() {
    engine::files::setPackagedRoot(inSource("pack"));
    // The folder of the stage is among the search paths, so a test can put its own data files
    // there.
    engine::files::setSearchPaths({stage.folder(), "config"});
    world.userId = 1001;
  }

  // Without rivals and events, and with a fixed seed, only what the test does changes the gold.
  static constexpr peer::DeskPlan kQuiet{.seed = 1, .seat = 0, .rivals = 0, .events = false};
  void open(const peer::DeskPlan& plan = kQuiet) {
    // Made at the first open() and kept, so a test has to write its data files before that.
    if (!tables) tables = std::make_unique<peer::DeskTables>();
    // The old desk goes only after the new one is built, and without leave(), so a test that wants
    // a game paid out must call that itself.
    desk = std::make_unique<peer::Desk>(
        *tables, world, [this](const std::vector<char>& message) { said.push_back(message); }, plan);
    desk->login();
  }

  // The player's client.
  template <class Record>
  void send(const Record& record) {
    mtPtclFLDesk_All all{};
    // The record has to fit into pucRecord and bring its own kId. The rest stays zero.
    std::memcpy(all.pucRecord, &record, sizeof record);
    all.ucCMDId = Record::kId;
    desk->command(all);
  }
  void send(mteCmdDeskId command) {
    mtPtclFLDesk_All all{};
    all.ucCMDId = command;
    desk->command(all);
  }
  void shoot(std::uint8_t bulletId) { send(mtDeskCIBulletAdd{.ucBulletId = bulletId, .ucSeatId = own()}); }
  void report(std::uint8_t bulletId, std::vector<std::uint32_t> fish) {
    mtDeskCIFishing hit{.ucBulletId = bulletId, .ucSeatId = own()};
    for (const std::uint32_t uid : fish) hit.puiIdCollision[hit.ucCollisionNum++] = uid;
    send(hit);
  }
  std::uint8_t own() const { return static_cast<std::uint8_t>(desk->own()); }
  // Fits amounts up to the greatest int. Larger ones are read from world.goods.
  int gold() const { return static_cast<int>(world.goods[kGold]); }

  // The commands of the pushes (0x9019) or replies (0x8019) so far.
  std::vector<int> commands(int id = kPush) const {
    std::vector<int> found;
    for (const auto& message : said)
      if (viewOf(message).id() == id) found.push_back(viewOf(message).as<mtPtclFLDesk_All>().ucCMDId);
    return found;
  }
  // The last one of a command; all zeros when there is none.
  mtPtclFLDesk_All last(mteCmdDeskId command, int id = kPush) const {
    for (std::size_t i = said.size(); i-- > 0;) {
      const auto all = viewOf(said[i]).as<mtPtclFLDesk_All>();
      if (viewOf(said[i]).id() == id && all.ucCMDId == command) return all;
    }
    return {};
  }
  static Message viewOf(const std::vector<char>& message) {
    return {message.data(), static_cast<int>(message.size())};
  }

  static constexpr int kReply = 0x8019, kPush = 0x9019;

  // The desk refers to the tables and the world, so they are declared before it and destroyed
  // after it.
  std::unique_ptr<peer::DeskTables> tables;
  peer::World world;
  std::unique_ptr<peer::Desk> desk;
  std::vector<std::vector<char>> said;
};
