#include "engine/drawing/textures.h"

#include <GLES2/gl2.h>

#include <cstring>

#include "engine/files.h"
#include "engine/services/report.h"

namespace engine {
namespace {

unsigned contextsMade = 0;
bool hasContext = false;

uint32_t upload(const Pixels& pixels) {
  GLuint texture = 0;
  glGenTextures(1, &texture);
  glBindTexture(GL_TEXTURE_2D, texture);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, pixels.width, pixels.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
               pixels.rgba.data());
  return texture;
}

void bindWhite() {
  static unsigned context = 0;
  static uint32_t white = 0;
  if (context == gl::context()) {
    glBindTexture(GL_TEXTURE_2D, white);
    return;
  }
  context = gl::context();
  white = upload({1, 1, std::string(4, '\xFF')});
}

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

Picture::~Picture() {
  Textures::release(*this);
}

std::shared_ptr<const Picture> Textures::make(std::string name, Pixels pixels, bool isFromFile) {
  auto picture = std::make_shared<Picture>();
  picture->name_ = std::move(name);
  picture->size_ = {static_cast<float>(pixels.width), static_cast<float>(pixels.height)};
  picture->isFromFile_ = isFromFile;
  picture->pixels_ = std::move(pixels.rgba);
  if (gl::context()) bind(picture.get());  // now, not in the first frame that shows many
  return picture;
}

void Textures::bind(const Picture* picture) {
  if (!picture) return bindWhite();
  if (picture->context_ == gl::context()) {
    glBindTexture(GL_TEXTURE_2D, picture->texture_);
    return;
  }
  picture->texture_ = upload(pixelsOf(*picture));
  picture->context_ = gl::context();
}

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
  return {1, 1, std::string(4, '\0')};
}

void Textures::change(const Picture& picture, int x, int y, const Pixels& part) {
  const size_t row = static_cast<size_t>(picture.size_.width) * 4,
               partRow = static_cast<size_t>(part.width) * 4;
  for (int line = 0; line < part.height; ++line)
    std::memcpy(picture.pixels_.data() + row * static_cast<size_t>(y + line) + static_cast<size_t>(x) * 4,
                part.rgba.data() + partRow * static_cast<size_t>(line), partRow);
  if (!gl::context() || picture.context_ != gl::context()) return;
  bind(&picture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE,
                  part.rgba.data());
}

void Textures::release(const Picture& picture) {
  if (picture.texture_ && picture.context_ == gl::context()) glDeleteTextures(1, &picture.texture_);
}

}  // namespace engine
