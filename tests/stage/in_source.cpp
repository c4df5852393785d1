#include "tests/stage/in_source.h"

std::string inSource(const std::string& path) {
  return SOURCE_FOLDER "/" + path;
}
