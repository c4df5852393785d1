// Pictures, the frames cut out of them by sheets, and where both are kept.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/geometry.h"
#include "engine/owner.h"

namespace engine {

// A picture on the graphics card, its colours multiplied by their alpha. Without a window only its size is
// read. Its pixels are made again from the file or the given bytes when a lost context comes back.
class Picture {
 public:
  ~Picture();
  const std::string& name() const { return name_; }
  Size size() const { return size_; }

 private:
  friend class Pictures;  // pictures.cpp
  friend class Canvas;
  std::string name_;
  Size size_;
  mutable uint32_t texture_ = 0;
  std::string pixels_;  // RGBA; empty when they can be read from the file again
};

// A part of a picture. Packed sheets may hold it turned and trimmed.
struct Frame {
  std::shared_ptr<const Picture> picture;
  Rect area;             // in picture pixels, origin top left, as it lies there
  bool rotated = false;  // lies turned clockwise by 90°
  Vec2 offset;           // of the trimmed part's centre from the full picture's centre
  Size size;             // of the full picture, before trimming
  std::string name;
};
using FramePtr = std::shared_ptr<const Frame>;

namespace pictures {

// A frame of a loaded sheet, else a whole file on the search paths, else null.
FramePtr frame(const std::string& name);
FramePtr sheetFrame(const std::string& name);  // of loaded sheets only
std::shared_ptr<const Picture> picture(const std::string& file);
std::shared_ptr<const Picture> make(const std::string& name, int width, int height, const std::string& rgba);

// In a later frame, once for each call, also for a kept picture; null for a bad file. The name is the
// requested one.
using Loaded = std::function<void(const std::string& name, std::shared_ptr<const Picture>)>;
void load(const Owner& owner, const std::string& file, Loaded loaded);

// A sheet ("*.plist" and its picture). Adding it again brings back what was dropped and costs nothing else.
bool addSheet(const std::string& plist);
bool addSheet(const std::string& plist, const std::string& picture);
bool hasSheet(const std::string& plist);
void removeSheet(const std::string& plist);
void dropUnusedFrames();
void dropUnusedPictures();
void forget(const std::string& file);
void forgetAll();

}  // namespace pictures
}  // namespace engine
