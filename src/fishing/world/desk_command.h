// What the client says to its desk: a command with its record, in an envelope that bears the sea's frame.
#pragma once

#include <cstring>

#include "core/scene/scene_mgr.h"
#include "fishing/world/fish_mgr.h"
#include "net/protocol/desk.h"

namespace desk {

inline mtPtclFLDesk_All envelope(mteCmdDeskId command) {
  mtPtclFLDesk_All all{};
  all.usClientFrame = static_cast<std::uint16_t>(FishMgr::getInstance().getCurFrame());
  all.ucCMDId = command;
  return all;
}
inline void send(const mtPtclFLDesk_All& all) {
  SceneMgr::getInstance().send(kRequestId<mteCmdDeskId>, all);
}
inline void send(mteCmdDeskId command) {  // that needs no record
  send(envelope(command));
}
template <class Record>
void send(Record record) {
  static_assert(sizeof record <= sizeof(mtPtclFLDesk_All::pucRecord));
  auto all = envelope(Record::kId);
  record.ucCMDId = Record::kId;
  std::memcpy(all.pucRecord, &record, sizeof record);
  send(all);
}

}  // namespace desk
