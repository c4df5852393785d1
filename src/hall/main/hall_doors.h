// The ways out of the hall besides the fishing rooms: the competition panel, the side games and the two other
// halls.
#pragma once

#include <memory>
#include <string>

#include "engine/node.h"

class GameMain;

class HallDoors {
 public:
  // What these buttons do; the hall's layouts are hidden as long as something covers them.
  void openCompetitions();      // "Panel_Btn_Comp"
  void openSideGames();         // "Panel_Btn_Extend"
  void enterGoldDiamondHall();  // "Image_comp_gdh_start"
  void enterDragonNestHall();   // "Panel_Btn_YRCX"

  // The competition panel; `underLoad` puts it below the loading layer.
  void showCompScene(bool underLoad);
  void closeCompScene();                           // a tap on "Panel_hall_compete"
  static std::string stringToString(int spaceId);  // a competition's opening hours, a line for each stretch
  static bool isOpenMiniGame();                    // any of the side games

 protected:
  explicit HallDoors(GameMain& hall) : hall_(hall) {}

 private:
  GameMain& hall_;
  std::weak_ptr<engine::Node> compScene_;
};
