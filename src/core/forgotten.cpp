/*
 * Writes a missing step to the error stream and remembers the whole line, so that a repeat stays
 * silent.
 */
#include "core/forgotten.h"

#include <iostream>
#include <set>

#include "engine/lasting.h"

namespace {

struct Told {
  std::set<std::string> lines;
};

}  // namespace

void tellForgotten(const std::string& what, const std::string& where) {
  const std::string line = what + " is missing: add it in " + where + "\n";
  if (engine::lasting<Told>().lines.insert(line).second) std::cerr << line;
}
