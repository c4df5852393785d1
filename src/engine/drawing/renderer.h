// Gives the lists of a frame to OpenGL.
#pragma once

#include <cstddef>
#include <cstdint>

#include "engine/drawing/canvas_lists.h"

namespace engine {

class Renderer {
 public:
  void draw(const Canvas::Lists& lists);  // without a window nothing

 private:
  struct Program {
    uint32_t id = 0;
    int weights = -1, threshold = -1;
  };
  void prepare();
  static Program link(const char* fragment);
  void use(const Program& program);
  void drawBatch(const Batch& batch);
  void drawQuads(size_t first, size_t count);
  void beginMask(const Batch& batch);
  void endMask();
  void testMask();

  unsigned context_ = 0;
  Program plain_, grey_, mask_;
  uint32_t used_ = 0, corners_ = 0, order_ = 0;
  size_t chunk_ = 0;  // to which the corner pointers are set
  int masks_ = 0;     // within each other
};

}  // namespace engine
