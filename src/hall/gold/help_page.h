// The pages of the competitions that only explain something.
#pragma once

#include "ui/kit/sub_dialog.h"

namespace help_page {

void open(SubDialog& dialog, int resourceId);

}  // namespace help_page
