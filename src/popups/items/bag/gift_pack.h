// What is in a gift pack, which the bag only shows.
#pragma once

#include "popups/items/bag/bag_parts.h"

void showGiftPack(ItemDialog& dialog, const stPropInfo& pack);
