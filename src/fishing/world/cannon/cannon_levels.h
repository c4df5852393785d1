// How much a shot of the own cannon costs: stepping the level, the preview of the next one, paying, and what
// happens without gold.
#pragma once

#include <memory>

#include "core/countdown.h"
#include "engine/sprite.h"
#include "fishing/world/cannon/cannon_rules.h"

class PaoTai;

class CannonLevels {
 public:
  explicit CannonLevels(PaoTai& cannon) : cannon_(cannon) {}

  void readLimits();  // of the room
  void placeParts();

  bool canShot(int gold);  // may step the level down instead
  void increasePaoLevel();
  void decreasePaoLevel();
  void onPaoLevelUp();      // the server has unlocked the next level
  void onPaoLevelUpBack();  // leaves the preview
  void endPreview() { levels_.preview = cannon_rules::Levels::Preview::none; }  // the lock has gone
  void setMaxLevel(int level);
  int getimaxLevel() const { return levels_.highest; }
  void clickunlockPao();
  bool isCannotChangeLevel() const;  // tells the player why

  void showBankRupt(bool show);
  bool isBankRupt() const { return !bankruptMark_.expired(); }
  void showAddPaoTips(bool show);

 private:
  using Step = cannon_rules::Step (*)(cannon_rules::Levels&, const cannon_rules::Multiple&, bool);
  void step(Step rule);
  void handleAfterChangeLevel(bool send);
  void switchTo(int level);
  bool mayShootNow() const;
  void procJudgeShot(bool mayShoot, int gold);
  void refuse();
  void procAddPaoTips();
  void becomeBankrupt();
  void recover();

  PaoTai& cannon_;
  cannon_rules::Levels levels_;  // the current one is that of the cannon
  std::weak_ptr<engine::Sprite> bankruptMark_;
  bool maySwitch_ = false, isBankrupt_ = false;

  // The hint at the plus button comes after some minutes at one level.
  Elapsed elapsed_;
  double secondsAtLevel_ = 0;
  int hintLevel_ = 0;  // 0: no shot yet
  bool hintShown_ = false;
};
