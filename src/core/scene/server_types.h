// The kinds of game servers, and which room or scene each of them serves. 0 is the hall.
#pragma once

namespace server_types {

inline constexpr int kCount = 19;  // the address of a server beyond it is dropped

constexpr bool isKnown(int serverType) {
  return serverType >= 0 && serverType < kCount;
}
constexpr bool isFishing(int serverType) {  // serves fishing rooms
  return (serverType >= 1 && serverType <= 5) || (serverType >= 13 && serverType <= 18);
}
int ofRoom(int roomId);           // 0 for an unknown room
int sceneOfGame(int serverType);  // the tag of its side game; 0 when it serves none

}  // namespace server_types
