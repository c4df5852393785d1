/*
 * Gives all callers access to the same shared counters.
 */
#include "fishing/world/marks.h"

#include "engine/lasting.h"

WorldMarks& worldMarks() {
  return engine::lasting<WorldMarks>();
}
