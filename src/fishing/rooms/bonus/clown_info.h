// What the clown boss pays: a panel that tells how it goes, and one with what each set of rewards is worth.
#pragma once

#include "ui/base_view.h"

namespace clown {

std::shared_ptr<BaseView> createRewardDesc();  // null: there is no such layout

}  // namespace clown
