// The player's goods come from the server page by page. Every view that hears of a page may ask on: only one
// request goes out.
#pragma once

#include "net/protocol/hall_goods.h"

namespace bag_page {

bool askNext(const mtPtclGetPackage_resp& page);  // false when this was the last one
// Takes a successful reply over and asks for the next page; false when this was the last one.
bool takeOver(const mtPtclGetPackage_resp& page);

}  // namespace bag_page
