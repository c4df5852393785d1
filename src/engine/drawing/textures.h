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

class Texture {
 public:
  // Without bytes its pixels are whatever the card holds there.
  static std::shared_ptr<const Texture> make(int width, int height, const char* rgba);
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;
  ~Texture();
  void bind() const;
  void change(int x, int y, const Pixels& part) const;

  const unsigned context = gl::context();  // void in any other

 private:
  Texture() = default;
  uint32_t id_ = 0;
};

// Where a picture lies on its texture, which small ones share: 0 to 1.
struct TexturePart {
  std::shared_ptr<const Texture> texture;
  float left = 0, top = 0, width = 1, height = 1;
};

class Textures {
 public:
  // Pixels without bytes give a picture of which only the size is known until it is drawn.
  static std::shared_ptr<const Picture> make(std::string name, Pixels pixels, bool isFromFile);
  // Made first if need be. Without a window there is no texture.
  static const TexturePart& part(const Picture& picture);
  static const Texture& white();
  // Changes some pixels of a picture that was made from bytes and is too large to share a texture.
  static void change(const Picture& picture, int x, int y, const Pixels& part);

 private:
  static Pixels pixelsOf(const Picture& picture);
};

}  // namespace engine
