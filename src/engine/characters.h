// Characters of UTF-8 texts from outside: half ones and foreign bytes are passed over.
#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

// The length in bytes of the character at the head of the text, 0 when there is no whole one.
size_t headLength(std::string_view text);
std::u32string characters(std::string_view text);
// Chinese characters and their like take two columns.
bool isWide(char32_t character);
// What only changes the character beside it, as the colour of an emoji's skin.
bool isUnseen(char32_t character);
// Whether a line may end between two characters: behind a blank, and around Chinese ones. None begins with what ends
// a phrase, nor ends with what opens one.
bool isBreakable(char32_t before, char32_t after);

}  // namespace engine
