// What the head of the VIP pages says: the player's level and what he still has to charge for the next one,
// or at the top for the next relief.
#pragma once

#include <string>

struct VipStanding {
  int charged = 0;                      // cents, as all amounts here
  int level = 0, needed = 0;            // in all for the next level, or for the last
  unsigned reliefStep = 0, relief = 0;  // gold; no step: there is no relief
};

struct VipHead {
  static constexpr int kTopLevel = 9;

  explicit VipHead(const VipStanding& standing);

  int level, next;
  std::string progress;  // yuan: charged and needed
  float percentage;
  std::string stillNeeded;  // yuan
  bool showsProgress, showsNeeded, showsTop;
  bool isTopWithRelief;  // the next step of the relief stands in place of the next level
  bool showsRelief = false;
  int reliefNeeded = 0;  // whole yuan, which suffice
  int reliefGold = 0;    // in ten thousands
};
