// Where the fonts of this machine are.
#pragma once

#include <string>

namespace engine {

struct FontFile {
  std::string path;  // empty: there is none
  int index = 0;     // of the typeface within the file
};

// A file on the search paths or a family of the machine.
FontFile findFont(const std::string& name);
// One that has Chinese characters, if there is any.
FontFile findStandardFont();
// Any whose characters are drawn with lines, so that they take every size and colour.
FontFile findFontWith(char32_t character);

}  // namespace engine
