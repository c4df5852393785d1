// The body of a login notice, as a widget: plain, or with colours and sizes when it holds brackets in pairs.
#pragma once

#include <memory>
#include <string>

#include "engine/widget.h"

namespace notice_text {

struct Form {
  int lines;  // room for them; a long line counts for each 120 bytes
  bool isRich;
};
Form formOf(const std::string& content);

std::shared_ptr<engine::Widget> make(const std::string& content);

}  // namespace notice_text
