/*
 * Walks through the text pair by pair, each closed bracket replacing the colour before it, and
 * ends when no complete pair is left.
 */
#include "popups/social/dragon/help_colour.h"

#include <string>
#include <vector>

#include "core/tables/config_value.h"

HelpColour getRGBA(std::string_view text) {
  HelpColour colour;
  while (true) {
    const size_t begin = text.find('['), end = text.find(']', begin);
    if (begin == text.npos || end == text.npos) return colour;
    const std::vector<int> parts =
        ConfigValue(std::string(text.substr(begin + 1, end - begin - 1))).integers(',');
    const auto part = [&](size_t index, int whenMissing) {
      return index < parts.size() ? parts[index] : whenMissing;
    };
    colour = {part(0, 255), part(1, 252), part(2, 255), part(3, 255)};
    // Without this step the same pair would be found for ever.
    text.remove_prefix(end + 1);
  }
}
