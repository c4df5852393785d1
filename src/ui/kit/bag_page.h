// Books a page of the list of the player's goods. Scenes do so by themselves (scene_view.h), but for the fishing
// room, which has a way of its own. Windows that show the goods lie over either.
#pragma once

#include "net/protocol/hall_goods.h"

namespace bag_page {

void takeOver(const mtPtclGetPackage_resp& page);  // a successful one

}  // namespace bag_page
