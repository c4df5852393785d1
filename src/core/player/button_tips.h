// The tips at the halls' buttons that the player has not seen yet, kept in a file of each player.
#pragma once

#include <cstdint>
#include <vector>

#include "net/protocol/common.h"

struct stTipsInfo {  // as stored
  std::uint32_t userId;
  std::uint32_t unused;  // always 0; a tip with another value is not offered
  mtTipsInfo tip;
};
static_assert(sizeof(stTipsInfo) == 152);

class ButtonTips {
 public:
  void initBtnTips(int userId);  // reads them, whenever the main hall is entered
  void addBtnTips(const mtTipsInfo* tips, int count, int userId);  // from the server
  void updateBtnTips(const stTipsInfo& tip);                       // it was seen
  // The first for a button of the dragon-nest hall, or of the main hall; zeros when there is none.
  stTipsInfo getNextBtnTips(bool dragonNest) const;
  std::uint32_t getMaxTipsId() const;                             // of those held
  std::uint32_t getSaveMaxTipsId() const { return savedMaxId_; }  // the server sends newer ones only
  bool saveBtnTipsToFile();

 private:
  int userId_ = 0;
  std::uint32_t savedMaxId_ = 0;
  std::vector<stTipsInfo> tips_;
};
