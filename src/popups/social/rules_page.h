// A list that holds one long text.
#pragma once

#include <string>

#include "ui/kit/list_filler.h"

// On the text that the layout has there. Nothing when it is shown already.
void showRules(ListFiller& page, const std::string& rules, float fontSize = 24);
