#include "tests/peer/fishing/desk_tables.h"

#include <string>

#include "engine/files.h"

namespace peer {

const DeskTables::Species& DeskTables::species(int fishId) const {
  const auto known = species_.find(fishId);
  if (known != species_.end()) return known->second;
  stFishSingleInfo row;
  data_.parseFishSingleInfo(row, fishId);
  return species_[fishId] = {row.LIFE_GOLD_VALUE, row.DEAD_TRIGGER, row.SLOWDOWN_ENABLE == 1};
}

const std::vector<stFishTrackItem>& DeskTables::track(int trackId) const {
  const auto known = tracks_.find(trackId);
  return known != tracks_.end() ? known->second : tracks_[trackId] = data_.getFishTrack(trackId);
}

DeskTables::Digests DeskTables::digests(int roomId) const {
  const std::string timeline = data_.getTimeLineConfig(data_.getRoomTimeLineId(roomId));
  const std::array<std::string, 7> names{"100.dat", timeline, "300.dat", "a.dat", "b.dat", "c.dat", "d.dat"};
  Digests digests;
  for (std::size_t i = 0; i < names.size(); ++i) {
    const std::string text = engine::files::read(names[i]);
    digests[i] = CMD5(std::string_view(text).substr(0, text.find('\0'))).digest();
  }
  return digests;
}

}  // namespace peer
