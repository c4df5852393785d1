// The pictures that are kept by file, and their loading.
#include <unordered_map>

#include "engine/drawing/textures.h"
#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/picture.h"
#include "engine/post.h"
#include "engine/services/file_version.h"
#include "engine/services/report.h"

namespace engine::pictures {
namespace {

// An entry counts only while its version is current; after a change of the file it lies unused
// until keep() writes over it or it is dropped.
struct Kept {
  FileVersion version;
  FramePtr frame;  // the whole picture
};

using Cache = std::unordered_map<std::string, Kept>;  // by full path

Cache& cache() {
  return lasting<Cache>();
}

FramePtr kept(const std::string& path) {
  const auto found = cache().find(path);
  return found != cache().end() && found->second.version.isCurrent() ? found->second.frame : nullptr;
}

struct ReadFile {
  FileVersion version;
  Pixels pixels;
};

// From any thread. Without a window only the size is read.
ReadFile readFile(const std::string& path, bool isDrawn) {
  // The version comes before the bytes: if the file changes between the two, newer pixels get an
  // older version and the picture is merely read once more. The other way round, old pixels would
  // pass as current.
  ReadFile file{FileVersion(path), {}};
  const std::string bytes = files::read(path);
  file.pixels = isDrawn ? decode(bytes) : measure(bytes);
  return file;
}

// Width 0 is how decode() and measure() tell of failure. Nothing enters the cache then, so the
// next request reads the file again.
FramePtr keep(ReadFile file) {
  const std::string path = file.version.path();
  if (file.pixels.width == 0) {
    report("not a picture: " + path);
    return nullptr;
  }
  const FramePtr frame = wholeFrame(Textures::make(path, std::move(file.pixels), true));
  cache()[path] = {std::move(file.version), frame};
  return frame;
}

FramePtr wholeFile(const std::string& name) {
  const std::string path = files::find(name);
  if (path.empty()) {
    report("no picture " + name);
    return nullptr;
  }
  FramePtr frame = kept(path);
  if (!frame) frame = keep(readFile(path, gl::context()));
  // A file that gives no picture is passed over and the name looked up anew, until a file is
  // usable, none is found or passOver() refuses.
  return !frame && files::passOver(path, name) ? wholeFile(name) : frame;
}

std::shared_ptr<const Picture> pictureOf(const FramePtr& frame) {
  return frame ? frame->picture : nullptr;
}

}  // namespace

FramePtr frame(const std::string& name) {
  const FramePtr frame = sheetFrame(name);
  return frame ? frame : wholeFile(name);
}

std::shared_ptr<const Picture> picture(const std::string& file) {
  return pictureOf(wholeFile(file));
}

std::shared_ptr<const Picture> make(const std::string& name, int width, int height, const std::string& rgba) {
  // The sides are cast before they are multiplied, so the product isn't formed in int; 2 by 3
  // pixels need 24 bytes.
  const bool isWhole =
      width > 0 && height > 0 && rgba.size() == static_cast<size_t>(width) * static_cast<size_t>(height) * 4;
  if (!isWhole) {
    report("not the bytes of a picture: " + name);
    return nullptr;
  }
  Pixels pixels{width, height, rgba};
  multiplyByAlpha(pixels.rgba);
  return Textures::make(name, std::move(pixels), false);
}

FramePtr wholeFrame(std::shared_ptr<const Picture> picture) {
  if (!picture) return nullptr;
  auto frame = std::make_shared<Frame>();
  frame->size = picture->size();
  frame->area = {0, 0, frame->size.width, frame->size.height};
  frame->name = picture->name();
  frame->picture = std::move(picture);
  return frame;
}

namespace {

void loadFile(const std::string& file, const Loaded& tell) {
  const std::string path = files::find(file);
  const FramePtr ready = path.empty() ? nullptr : kept(path);
  if (path.empty()) report("no picture " + file);
  if (path.empty() || ready) return post([=] { tell(file, pictureOf(ready)); });

  // The picture is kept for others even when its owner has gone meanwhile.
  const auto read = std::make_shared<ReadFile>();
  // The context is asked for here, on the calling thread. The background step only reads the file;
  // keep(), with its texture and the cache, waits for the second step.
  inBackground(
      lasting<Owner>(), [=, isDrawn = gl::context() != 0] { *read = readFile(path, isDrawn); },
      [=] {
        // Another load of the same file may have ended meanwhile; its frame is taken, so that both
        // share one picture.
        FramePtr frame = kept(path);
        if (!frame) frame = keep(std::move(*read));
        if (!frame && files::passOver(path, file)) return loadFile(file, tell);
        tell(file, pictureOf(frame));
      });
}

}  // namespace

void load(const Owner& owner, const std::string& file, Loaded loaded) {
  loadFile(file, bound<const std::string&, std::shared_ptr<const Picture>>(owner, std::move(loaded)));
}

void dropUnusedPictures() {
  std::erase_if(cache(), [](const auto& entry) {
    const FramePtr& frame = entry.second.frame;
    // Only the cache holds the frame, and only that frame the picture. Frames cut by sheets hold
    // the picture too, so dropUnusedFrames() has to come first to free theirs.
    return frame.use_count() == 1 && frame->picture.use_count() == 1;
  });
}

void forgetAll() {
  removeAllSheets();
  cache().clear();
}

}  // namespace engine::pictures
