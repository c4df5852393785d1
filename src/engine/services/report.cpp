#include "engine/services/report.h"

#include <algorithm>
#include <cstdio>
#include <string>

namespace engine {

void report(std::string_view line) {
  std::string text(line);
  std::replace_if(text.begin(), text.end(), [](unsigned char c) { return c < ' ' || c == 0x7F; }, ' ');
  text += '\n';
  std::fwrite(text.data(), 1, text.size(), stderr);  // in one piece, whatever other threads say
}

}  // namespace engine
