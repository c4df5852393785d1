/*
 * Brings requests for the side games to their tables, one per server type, made when the first
 * request for it is accepted. Nothing is heard before answer has registered the callbacks: the
 * server's lead to hear and lose, the world's to stakes and endGames. A seat outlives its
 * connection, so the game goes on while the player is away and he finds it again when he returns.
 */
#include "tests/peer/games/game_tables.h"

#include <algorithm>
#include <iterator>
#include <utility>

#include "tests/peer/games/bull_poker_table.h"
#include "tests/peer/games/dog_race_table.h"
#include "tests/peer/games/draw_poker_table.h"
#include "tests/peer/games/fruit_machine_table.h"
#include "tests/peer/games/holdem_table.h"
#include "tests/peer/games/landlord_table.h"
#include "tests/peer/games/slot_table.h"

namespace peer {
namespace {

using Maker = std::unique_ptr<Table> (*)(Table::Place place);
template <class Game>
std::unique_ptr<Table> make(Table::Place place) {
  return std::make_unique<Game>(std::move(place));
}

struct Game {
  int serverType;
  std::vector<int> requests;
  Maker make;
};
const std::vector<Game>& games() {
  static const std::vector<Game> all{
      {10, {77}, make<LandlordTable>},  {9, {53, 54, 55}, make<BullPokerTable>},
      {7, {72}, make<HoldemTable>},     {8, {62, 64}, make<FruitMachineTable>},
      {6, {47}, make<SlotTable>},       {11, {89}, make<DogRaceTable>},
      {12, {90}, make<DrawPokerTable>},
  };
  return all;
}

}  // namespace

bool GameTables::serves(int serverType) {
  return std::ranges::count(games(), serverType, &Game::serverType) > 0;
}

void GameTables::answer() {
  const auto self = shared_from_this();  // lives as long as the server's answers
  for (const Game& game : games())
    for (const int id : game.requests)
      server_.on(id, [self, type = game.serverType](Client& client, const Message& request) {
        self->hear(type, client, request);
      });
  server_.onEnd([self](Client& client) { self->lose(client); });
  // Held weakly, unlike in the server's callbacks: the world does not keep the tables alive, and
  // once they are gone it finds no stakes and ends nothing.
  world_.endGames.emplace_back([weak = weak_from_this()] {
    if (const auto tables = weak.lock()) tables->endGames();
  });
  world_.stakes.emplace_back([weak = weak_from_this()] {
    const auto tables = weak.lock();
    return tables ? tables->stakes() : std::vector<mtGoodsVal>();
  });
}

bool GameTables::isHeard() const {
  return server_.whileWaiting([&] {
    return std::ranges::any_of(
        seats_, [](const auto& each) { return each.second.client && each.second.client->isOpen(); });
  });
}

void GameTables::setSeed(std::uint32_t seed) {
  server_.whileWaiting([&] { seed_ = seed; });
}

void GameTables::hear(int serverType, Client& client, const Message& request) {
  // On a slow line his farewell can arrive after he has come back: then he stays.
  const auto known = seats_.find(serverType);
  // An older connection is heard only where it still holds the seat: with newest_ at 5, a message
  // from client 4 is dropped unless this seat is still his.
  if (client.number < newest_ && (known == seats_.end() || known->second.client != &client)) return;
  newest_ = std::max(newest_, client.number);
  Seat& seat = seats_[serverType];
  seat.client = &client;
  if (!seat.table) {
    // The reference stays good while the seat exists, as a map's entries do not move when others
    // are added. Looking up the client at each message lets the table reach a player who has come
    // back.
    const auto send = [&seat](const std::vector<char>& message) {
      if (seat.client) seat.client->sendBytes(packetOf(message));
    };
    // The seed goes up with each table, so a test that sets it and opens the tables in the same
    // order gets the same seeds.
    seat.table = std::ranges::find(games(), serverType, &Game::serverType)->make({world_, send, seed_++});
  }
  seat.table->hear(request);
}

void GameTables::lose(const Client& client) {
  for (auto& [type, seat] : seats_)
    if (seat.client == &client) {
      seat.client = nullptr;
      seat.table->playerIsAway();
    }
}

void GameTables::advance(double seconds) {
  server_.whileWaiting([&] {
    for (const auto& [type, seat] : seats_) seat.table->advance(seconds);
  });
}

std::vector<mtGoodsVal> GameTables::stakes() const {
  std::vector<mtGoodsVal> gold;
  for (const auto& [type, seat] : seats_)
    if (const std::int64_t stake = seat.table->stake(); stake > 0)
      gold.push_back({kGold, static_cast<std::uint32_t>(stake)});
  return gold;
}

// The next player finds none of it, is paid nothing, and pays for nothing that is still under way.
void GameTables::endGames() {
  for (auto& [type, seat] : seats_) {
    seat.client = nullptr;  // he may still see the game, and is told why it ends
    seat.table->leave();
  }
  seats_.clear();
  // With the seats gone, a late request from a connection older than the server's newest is
  // dropped and opens no new table.
  newest_ = server_.newestClient();
}

}  // namespace peer
