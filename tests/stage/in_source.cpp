/*
 * Builds paths under SOURCE_FOLDER and reads whole files; one that cannot be opened gives an empty
 * string.
 */
#include "tests/stage/in_source.h"

#include <fstream>
#include <iterator>

std::string inSource(const std::string& path) {
  return SOURCE_FOLDER "/" + path;
}

std::string contentOf(const std::string& path) {
  std::ifstream in(path);
  return {std::istreambuf_iterator<char>(in), {}};
}
