// The slot machine's own pop-ups: a message with one or two buttons, and the rules.
#pragma once

#include <functional>
#include <string>

class BaseView;

namespace pop_shz {

void showTips(BaseView& machine, const std::string& text, std::function<void()> confirmed);
void ask(BaseView& machine, const std::string& text, std::function<void()> confirmed);
void showRule(BaseView& machine);

}  // namespace pop_shz
