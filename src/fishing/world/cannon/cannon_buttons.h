// What the player can press at a cannon: the level buttons and the lock beside the own one, the row that
// opens above it, and the cannon itself.
#pragma once

#include <memory>
#include <string>

#include "engine/text.h"
#include "engine/widgets.h"

class PaoTai;

class CannonButtons {
 public:
  explicit CannonButtons(PaoTai& cannon) : cannon_(cannon) {}

  void addTouchArea();  // every cannon can be tapped
  void addLevelButtons();
  void addRows(bool withDragonNest);
  void placeParts();

  void showUnlock(bool show);  // the barrel shows a locked level
  void unLockPao() { showUnlock(false); }
  bool isUnlock() const { return unlock_ && unlock_->isVisible(); }
  void setBtnVisibleForChangeLevel(bool visible);
  void showMultiple(int multiple);  // in the row of the dragon nest
  void popAbovePaoTips(bool show);  // the row that belongs to the cannon's mode
  bool isRowOpen() const { return row_.isOpen || dragonNestRow_.isOpen; }
  bool isAutoFire() const { return autoFire_; }
  bool stopAutoFire();  // whether it was on
  void touched();       // the player has touched the screen somewhere

 private:
  struct Row {
    std::shared_ptr<engine::Node> node;
    bool isOpen = false;  // its buttons act from then on
    void open();
    void close();
  };
  struct Place;
  std::shared_ptr<engine::Button> addButton(engine::Node& parent, const Place& place,
                                            void (CannonButtons::*pressed)(const std::string&));
  void changLevelCall(const std::string& button);
  void changePaoLevelForDragonNestCall(const std::string& button);
  void clickAbovePaoBtnCall(const std::string& button);
  void onTouchPao();
  void showTipsMyPosition();

  PaoTai& cannon_;
  std::shared_ptr<engine::Node> area_, levelMenu_;
  std::shared_ptr<engine::Button> minus_, plus_, unlock_;
  Row row_, dragonNestRow_;
  std::shared_ptr<engine::NumberLabel> dragonNestMultiple_;
  bool autoFire_ = false, positionTipPending_ = true;
};
