// How a cannon looks. Its level and skin, and what it is going through, choose a row of "cannon.conf", and
// that its pictures.
#pragma once

#include <memory>
#include <string>

#include "core/tables/cannon_rows.h"
#include "engine/sprite.h"
#include "engine/text.h"

class PaoTai;

class CannonLook {
 public:
  explicit CannonLook(PaoTai& cannon) : cannon_(cannon) {}

  bool build(int level, int skinId);  // false: there is no picture at all
  void placeParts();

  int getCurLevel() const { return level_; }
  void setLevel(int level) { level_ = level; }  // shown with the next update
  int getCannnonEquipId() const { return skinId_; }
  int getMuliteByLevel() const { return levelRow_.GOLD_VALE; }
  const stCannonMuliInfo& levelRow() const { return levelRow_; }
  const stCannonEquip& skinRow() const { return skinRow_; }
  const stCannonInfo& row() const { return row_; }
  engine::Sprite* barrel() const { return barrel_.get(); }
  engine::Vec2 barrelPlace() const;  // at rest, in the cannon

  void updateCannonDisplay(int level, int skinId);
  void updateCannonType(int skinId);
  void changeGunLevel(int level);
  void updatePaoDisplay();  // everything
  void updatePaoLevel();    // the number alone
  // A skin that this client has no pictures of gives way to that of the player's VIP level.
  bool replaceUnknownSkin();

  void showChangeMuliEffect();
  void setMulitVisibleForNormal(bool visible);

 private:
  void readRows();
  std::string barrelPicture() const;
  void showPictures();
  void showBase();
  void showIdleEffects();
  void showQuickLevelUp();

  PaoTai& cannon_;
  int level_ = 1, skinId_ = 1;
  stCannonMuliInfo levelRow_;
  stCannonEquip skinRow_;
  stCannonInfo row_;
  std::shared_ptr<engine::Sprite> barrel_, multipleBack_;
  std::shared_ptr<engine::NumberLabel> multiple_;
  std::weak_ptr<engine::Sprite> levelUp_;
};
