// Collects what one frame shows and draws it: neighbours with the same picture and mode become one draw call.
#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/node.h"
#include "engine/picture.h"
#include "engine/sprite.h"

namespace engine {

struct Corner {
  Vec2 place;      // in design space
  float u, v;      // 0 to 1 in the picture, v down
  uint32_t color;  // R, G, B multiplied by A, then A; lowest byte R
};

uint32_t packColor(Color color, int opacity);

class Canvas {
 public:
  using Mode = DrawMode;

  Canvas();
  ~Canvas();
  Canvas(const Canvas&) = delete;
  Canvas& operator=(const Canvas&) = delete;

  // Corners: lower left, lower right, upper left, upper right. No picture: plain colour.
  void quad(const std::shared_ptr<const Picture>& picture, const Corner (&corners)[4], const Mode& mode);
  void triangles(const std::shared_ptr<const Picture>& picture, std::span<const Corner> corners,
                 const Mode& mode);

  void pushClip(const Transform& place, const Rect& area);  // a turned area clips as it lies
  void pushCircle(const Transform& place, Vec2 centre, float radius, bool inverted);
  // Where the frame stretched over `area` is opaque; without a frame the whole area.
  void pushStencil(const Transform& place, const FramePtr& frame, const Rect& area, float threshold,
                   bool inverted);
  void popClip();

  void begin();   // empties the lists
  void submit();  // the GL part; without a window nothing. Lets the pictures go
  size_t drawCalls() const;

  struct Lists;  // canvas_lists.h
  const Lists& lists() const { return *lists_; }

 private:
  void clippedQuad(const std::shared_ptr<const Picture>& picture, const Corner* corners, const Mode& mode);
  std::unique_ptr<Lists> lists_;
};

}  // namespace engine
