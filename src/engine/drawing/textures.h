// What the graphics card holds of pictures. With a lost GL context all of it is gone; each picture is made
// again when it is next drawn.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/drawing/pixels.h"
#include "engine/picture.h"

namespace engine {

namespace gl {
// The GL context there is, 0 for none; another number after a loss. GL names of other contexts are void.
unsigned context();
void contextMade();
void contextGone();
}  // namespace gl

class Textures {
 public:
  // Pixels without bytes give a picture of which only the size is known until it is drawn.
  static std::shared_ptr<const Picture> make(std::string name, Pixels pixels, bool isFromFile);
  // Binds the picture's texture, which is made first if need be; null binds plain white.
  static void bind(const Picture* picture);
  // Changes a part of a picture that was made from bytes.
  static void change(const Picture& picture, int x, int y, const Pixels& part);
  static void release(const Picture& picture);

 private:
  static Pixels pixelsOf(const Picture& picture);
};

}  // namespace engine
