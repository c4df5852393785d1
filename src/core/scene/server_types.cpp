#include "core/scene/server_types.h"

#include <algorithm>

#include "core/scene/scenes.h"
#include "core/side_games.h"

namespace server_types {
namespace {

struct Rooms {
  int first, last, serverType;
};
constexpr Rooms kRooms[] = {
    {1, 10, 15},  {11, 11, 3},  {12, 21, 2}, {22, 24, 16}, {25, 25, 5},
    {26, 27, 13}, {28, 29, 14}, {30, 38, 2}, {39, 47, 17}, {48, 67, 18},
};

// Whoever taps at the door of any other game stays in the hall, and nobody tells him why.
constexpr bool canBeEntered(const SideGame& game) {
  return isKnown(game.serverType) && !isFishing(game.serverType) && scenes::isGame(game.scene);
}
static_assert(std::ranges::all_of(kSideGames, canBeEntered),
              "kCount must be above every server type, none may be that of rooms, and kLastScene the highest "
              "scene tag");

}  // namespace

int ofRoom(int roomId) {
  for (const Rooms& rooms : kRooms)
    if (roomId >= rooms.first && roomId <= rooms.last) return rooms.serverType;
  return 0;
}

int sceneOfGame(int serverType) {
  const SideGame* const game = findSideGame(&SideGame::serverType, serverType);
  return game ? game->scene : kNoScene;
}

}  // namespace server_types
