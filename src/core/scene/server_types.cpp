#include "core/scene/server_types.h"

#include <algorithm>

#include "core/scene/scenes.h"

namespace server_types {
namespace {

struct Rooms {
  int first, last, serverType;
};
constexpr Rooms kRooms[] = {
    {1, 10, 15},  {11, 11, 3},  {12, 21, 2}, {22, 24, 16}, {25, 25, 5},
    {26, 27, 13}, {28, 29, 14}, {30, 38, 2}, {39, 47, 17}, {48, 67, 18},
};

struct Game {
  int serverType, tag;
};
constexpr Game kGames[] = {
    {6, kSlotMachine}, {7, kHoldem},   {8, kFruitMachine}, {9, kBullPoker},
    {10, kLandlord},   {11, kDogRace}, {12, kDrawPoker},
};

// Whoever taps at the door of any other game stays in the hall, and nobody tells him why.
constexpr bool canBeEntered(const Game& game) {
  return isKnown(game.serverType) && scenes::isGame(game.tag);
}
static_assert(std::ranges::all_of(kGames, canBeEntered),
              "kCount must be above every server type, and kLastScene the highest scene tag");

}  // namespace

int ofRoom(int roomId) {
  for (const Rooms& rooms : kRooms)
    if (roomId >= rooms.first && roomId <= rooms.last) return rooms.serverType;
  return 0;
}

int sceneOfGame(int serverType) {
  for (const Game& game : kGames)
    if (game.serverType == serverType) return game.tag;
  return kNoScene;
}

int ofScene(int tag) {
  for (const Game& game : kGames)
    if (game.tag == tag) return game.serverType;
  return 0;
}

bool isFishing(int serverType) {
  return (serverType >= 1 && serverType <= 5) || (serverType >= 13 && serverType <= 18);
}

}  // namespace server_types
