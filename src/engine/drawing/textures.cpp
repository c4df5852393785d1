/*
 * Creates textures and ties each picture to its place on one. Contexts are numbered, and each
 * texture remembers the number it was made under; where the numbers differ, the texture is void
 * and is made again on demand. part() is the centre of this: it returns the place kept in the
 * picture or gets the pixels, from memory or from the file, and uploads them to a shared page or a
 * texture of their own.
 */
#include "engine/drawing/textures.h"

#include <GLES2/gl2.h>

#include <cstring>

#include "engine/drawing/texture_pages.h"
#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/services/report.h"

namespace engine {
namespace {

// Counts up and is not reset when a context goes, so that a new context differs from the lost one.
unsigned contextsMade = 0;
bool hasContext = false;

}  // namespace

unsigned gl::context() {
  return hasContext ? contextsMade : 0;
}

void gl::contextMade() {
  hasContext = true;
  ++contextsMade;
}

void gl::contextGone() {
  hasContext = false;
}

std::shared_ptr<const Texture> Texture::make(int width, int height, const char* rgba) {
  // Plain new, because make_shared cannot reach the private constructor.
  const std::shared_ptr<Texture> texture(new Texture);
  glGenTextures(1, &texture->id_);
  texture->bind();
  // The default filter expects mipmaps, without which the texture would count as incomplete.
  // OpenGL ES 2 also needs clamping for sides that are not powers of two.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, rgba);
  return texture;
}

Texture::~Texture() {
  // In another context the same number may name a different texture, which must not be deleted.
  if (context == gl::context()) glDeleteTextures(1, &id_);
}

void Texture::bind() const {
  glBindTexture(GL_TEXTURE_2D, id_);
}

// Leaves this texture bound, as make() does too.
void Texture::change(int x, int y, const Pixels& part) const {
  bind();
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
                  part.rgba.data());
}

std::shared_ptr<const Picture> Textures::make(std::string name, Pixels pixels, bool isFromFile) {
  auto picture = std::make_shared<Picture>();
  picture->name_ = std::move(name);
  picture->size_ = {static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
  picture->isFromFile_ = isFromFile;
  picture->pixels_ = std::move(pixels.rgba);
  // Without a context this does nothing, and the upload waits for a later call of part().
  part(*picture);  // now, not in the first frame that shows many
  return picture;
}

const TexturePart& Textures::part(const Picture& picture) {
  static const TexturePart none;
  if (!gl::context()) return none;
  if (picture.part_ && picture.part_->texture->context == gl::context()) return *picture.part_;
  const Pixels pixels = pixelsOf(picture);
  // A texture of its own is covered whole, by the default range of 0 to 1.
  picture.part_ = TexturePage::isFor(pixels) ? TexturePage::place(pixels)
                                             : std::make_shared<const TexturePart>(TexturePart{Texture::make(
                                                   pixels.width, pixels.height, pixels.rgba.data())});
  return *picture.part_;
}

const Texture& Textures::white() {
  auto& white = lasting<std::shared_ptr<const Texture>>();
  if (!white || white->context != gl::context()) white = Texture::make(1, 1, "\xFF\xFF\xFF\xFF");
  return *white;
}

// A picture made from bytes keeps them, as there is no file to get them from again. One from a
// file gives its bytes away at the first upload, which saves memory, and is decoded anew after
// that.
Pixels Textures::pixelsOf(const Picture& picture) {
  Pixels pixels{static_cast<int>(picture.size_.width), static_cast<int>(picture.size_.height), {}};
  if (!picture.isFromFile_) {
    pixels.rgba = picture.pixels_;
  } else if (!picture.pixels_.empty()) {
    pixels.rgba = std::exchange(picture.pixels_, {});
  } else {
    pixels = decode(files::read(picture.name_));
  }
  if (!pixels.rgba.empty()) return pixels;
  report("cannot read again " + picture.name_);
  // One transparent pixel stands in for an unreadable picture, so that the caller still has
  // something to upload.
  return {1, 1, std::string(4, '\0')};
}

// The kept bytes change first, so that a texture made later has the change too. In a picture 300
// wide, x 10 and y 2 start at byte 2 * 1200 + 40 = 2440. The area must lie within the picture, as
// nothing is clipped.
void Textures::change(const Picture& picture, int x, int y, const Pixels& part) {
  const size_t row = static_cast<size_t>(picture.size_.width) * 4,
               partRow = static_cast<size_t>(part.width) * 4;
  for (int line = 0; line < part.height; ++line)
    std::memcpy(picture.pixels_.data() + row * static_cast<size_t>(y + line) + static_cast<size_t>(x) * 4,
                part.rgba.data() + partRow * static_cast<size_t>(line), partRow);
  // A void texture is left alone; part() will upload all the bytes anew.
  if (gl::context() && picture.part_ && picture.part_->texture->context == gl::context())
    picture.part_->texture->change(x, y, part);
}

}  // namespace engine
