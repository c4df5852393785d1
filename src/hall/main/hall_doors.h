// The ways out of the hall besides the fishing rooms: the competition panel, the side games and the two other
// halls. The hall's own layouts hide as long as the panel or the list of side games covers them.
#pragma once

#include <memory>
#include <string>

#include "hall/main/room_strip.h"
#include "ui/kit/scene_view.h"

class HallDoors {
 public:
  HallDoors(SceneView& view, RoomStrip& rooms);

  void showCompScene(bool underLoad);  // the competition panel; `underLoad`: below the loading layer
  void setMainCcsNodeVisible(bool visible);

  static bool isOpenMiniGame();  // any of the side games

 private:
  void openCompetitions();
  void openSideGames();

  SceneView& view_;
  RoomStrip& rooms_;
  std::weak_ptr<engine::Node> compScene_;
};
