// The board in the middle of the grand prix: what the places of the day win, and the race of the week so far.
// Each has pages of four cards, and the one slides over the other.
#pragma once

#include "engine/node.h"
#include "engine/scrolling.h"
#include "net/protocol/contest.h"

class PrixBoard {
 public:
  void take(engine::Node* layout);  // empty until it is filled

  // Once each: what is left over of the layout's cards goes.
  void fill(const mtPtclGetPrixInfo_resp& day);
  void fill(const mtPtclPrixRankWeekCur_resp& week);  // without its leader

  void show(bool week, bool animate);
  void updatePageViewDotState();

 private:
  void setFilled(bool filled);
  engine::PageView* pages(bool week) const;

  engine::Node* layout_ = nullptr;
  bool isFilled_ = false, isWeek_ = false;
};
