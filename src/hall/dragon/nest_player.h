// The left side of the dragon nest's hall: the player, how far he has come, and his dragon skills.
#pragma once

#include <string>

#include "engine/node.h"
#include "net/protocol/dragon_nest.h"

class SceneView;

// An image for what the server numbers: one that the pack lacks stays hidden.
void showNestPicture(engine::Node* root, const std::string& path, const std::string& picture);

class NestPlayer {
 public:
  explicit NestPlayer(SceneView& hall);
  void init();  // nothing is known yet

  void sendGetDragonUserInfo();
  void showProgress(int boss);            // and who he is
  int progress() const { return boss_; }  // the boss reached, as a picture number

  // Also from the window that raises them. Line 1 is the player's own level, 2 to 4 are the skills shield,
  // clean and heal.
  void updateDragonNestLevelUpInfo(int line, int level);
  void updateDragonNestUserBlood(int blood);

 private:
  void dealDragonUserInfo(const mtPtclDragonUserInfo_resp& reply);
  void refused(int result);

  SceneView& hall_;
  int boss_ = 0;
  bool isRefused_ = false;
};
