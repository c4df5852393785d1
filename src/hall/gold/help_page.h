// The pages of the competitions that only explain something.
#pragma once

#include <string>

#include "ui/kit/sub_dialog.h"

namespace help_page {

void open(SubDialog& dialog, const std::string& layout);

}  // namespace help_page
