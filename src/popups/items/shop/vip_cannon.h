// The cannon that belongs to a VIP level, or another skin, as windows show it.
#pragma once

#include <string>

#include "core/tables/cannon_rows.h"
#include "engine/node.h"

namespace vip_cannon {

// Loads its pictures, too: outside the fishing rooms nobody else needs them.
stCannonInfo look(int vipLevel);
stCannonInfo lookOfSkin(int skin);
std::string basePicture(const stCannonInfo& look);
std::string gunPicture(const stCannonInfo& look);
// The gun recoils and shoots once a second, for ever.
void startShooting(engine::Node& gun, const stCannonInfo& look);

}  // namespace vip_cannon
