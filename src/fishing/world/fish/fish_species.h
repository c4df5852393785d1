// What all fish of one id share: their row of the table and their pictures, looked up when the first of them
// comes and kept until the last one has gone.
#pragma once

#include <memory>
#include <vector>

#include "core/tables/fish_rows.h"
#include "engine/animation.h"
#include "fishing/world/fish/fish_path.h"

class FishSpecies {
 public:
  explicit FishSpecies(stFishSingleInfo row);

  const stFishSingleInfo& row() const { return row_; }
  float scale() const { return row_.sice_res == 0 ? 1 : row_.sice_res; }
  // The swimming picture of a number, which may lie outside the range; null when there is none.
  const engine::FramePtr& swimming(int number) const;
  const std::shared_ptr<const engine::Animation>& dying() const { return dying_; }
  std::shared_ptr<engine::Animation> frames(FrameRange range, double delay) const;

 private:
  stFishSingleInfo row_;
  mutable std::vector<engine::FramePtr> swimming_;  // from the first look on: a group never shows its own
  std::shared_ptr<const engine::Animation> dying_;
};

std::shared_ptr<const FishSpecies> fishSpecies(int fishId);  // null for an id without a row
TrackPoints trackPoints(int trackId);                        // null for a track without points
