// The windows of bag, shop and rewards: every one that is opened by its name, with its looks.
#pragma once

namespace items {

void addWindows();

}  // namespace items
