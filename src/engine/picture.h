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
  // The full path of its file, or the name that it was made with.
  const std::string& name() const { return name_; }
  Size size() const { return size_; }

 private:
  friend class Textures;  // textures.h
  std::string name_;
  Size size_;
  bool isFromFile_ = true;
  mutable std::string pixels_;  // RGBA, until the card has them; for ever when no file has them
  mutable std::shared_ptr<const struct TexturePart> part_;  // null: not on the card yet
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
// From bytes, row by row from the top; null when there are not as many as the size needs.
// Kept by the caller alone.
std::shared_ptr<const Picture> make(const std::string& name, int width, int height, const std::string& rgba);
FramePtr wholeFrame(std::shared_ptr<const Picture> picture);

// In a later frame, once for each call, also for a kept picture; null for a bad file. The name is the
// requested one.
using Loaded = std::function<void(const std::string& name, std::shared_ptr<const Picture>)>;
void load(const Owner& owner, const std::string& file, Loaded loaded);

// A sheet ("*.plist" and its picture). Adding it again brings back what was dropped and costs nothing else.
// A frame name that another sheet has already stays with that one.
bool addSheet(const std::string& plist);
bool addSheet(const std::string& plist, const std::string& picture);
bool hasSheet(const std::string& plist);  // with every frame
void removeSheet(const std::string& plist);
void removeAllSheets();
void dropUnusedFrames();
void dropUnusedPictures();  // those that no frame, sheet or caller holds
void forgetAll();           // pictures and sheets; what is in use lives on

}  // namespace pictures
}  // namespace engine
