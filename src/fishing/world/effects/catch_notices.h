// What a player reads when a valuable fish is caught: small beside the cannon, or large in the middle.
#pragma once

#include "engine/geometry.h"

class EffectLayer;

class CatchNotices {
 public:
  explicit CatchNotices(EffectLayer& layer) : layer_(layer) {}

  void addGoldNotice(int fishId, int seat, int type, int gold);
  void addGoldNotice1(int fishId, int seat, int gold);
  void addGoldNotice2(int level, int gold);
  void addGoldNotice3(int fishId, int seat, int gold);
  void showCenterNotice(int level, int gold);
  void showCenterNoticeByMulti(int fishId, int seat, int gold, int multiple);
  void showSpecialGoldNotice(int fishId, int seat, int gold, int multiple);

 private:
  EffectLayer& layer_;
};
