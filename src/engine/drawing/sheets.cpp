// Frames cut out of pictures by sheets ("*.plist"), in the four forms that common tools write.
#include <algorithm>
#include <unordered_map>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/picture.h"
#include "engine/services/file_version.h"
#include "engine/services/property_list.h"
#include "engine/services/report.h"

namespace engine::pictures {
namespace {

// The frames are only names here, aliases among them; the frames themselves lie in Sheets, where
// another sheet may hold the same name.
struct Sheet {
  FileVersion version;
  std::string picture;  // full path
  std::vector<std::string> frames;
};

struct Sheets {
  std::unordered_map<std::string, Sheet> sheets;  // by full path
  std::unordered_map<std::string, FramePtr> frames;
};

Sheets& all() {
  return lasting<Sheets>();
}

// A turned frame lies in the picture with its sides swapped: 30 by 50 at (10, 20) covers {10, 20,
// 50, 30}.
Rect areaOf(const std::vector<float>& corner, Size size, bool rotated) {
  return rotated ? Rect{corner[0], corner[1], size.height, size.width}
                 : Rect{corner[0], corner[1], size.width, size.height};
}

// Single numbers: the oldest form.
bool readNumbers(const Property& entry, Frame& frame) {
  if (!entry["width"]) return false;
  frame.area = {entry["x"].number(), entry["y"].number(), entry["width"].number(), entry["height"].number()};
  frame.offset = {entry["offsetX"].number(), entry["offsetY"].number()};
  frame.size = {entry["originalWidth"].number(frame.area.width),
                entry["originalHeight"].number(frame.area.height)};
  return true;
}

struct Keys {
  const char *area, *rotated, *offset, *size;
};
constexpr Keys kKeys[] = {{"frame", "rotated", "offset", "sourceSize"},
                          {"textureRect", "textureRotated", "spriteOffset", "spriteSourceSize"}};

// Texts that hold several numbers. The size of a turned frame is given as it was before turning.
bool readTexts(const Property& entry, const Keys& keys, Frame& frame) {
  // The indexing below relies on numbers() giving as many as asked for or none. The frame isn't
  // touched before this form is certain, so readFrame() can try the next form on it.
  const std::vector<float> area = entry[keys.area].numbers(4);
  if (area.empty()) return false;
  const Size trimmed{area[2], area[3]};
  const std::vector<float> offset = entry[keys.offset].numbers(2), size = entry[keys.size].numbers(2);
  frame.rotated = entry[keys.rotated].isOn();
  frame.area = areaOf(area, trimmed, frame.rotated);
  frame.offset = offset.empty() ? Vec2{} : Vec2{offset[0], offset[1]};
  frame.size = size.empty() ? trimmed : Size{size[0], size[1]};
  return true;
}

FramePtr readFrame(const std::string& name, const Property& entry, std::shared_ptr<const Picture> picture) {
  auto frame = std::make_shared<Frame>();
  const bool isRead =
      readTexts(entry, kKeys[0], *frame) || readTexts(entry, kKeys[1], *frame) || readNumbers(entry, *frame);
  const Rect& area = frame->area;
  const Size whole = picture->size();
  // An area may reach one past the edge: 513 in a picture 512 wide still passes.
  const bool isInside = area.x >= 0 && area.y >= 0 && area.width >= 0 && area.height >= 0 &&
                        area.x + area.width <= whole.width + 1 && area.y + area.height <= whole.height + 1;
  // The sizes are tested as !(x >= 0) so that NaN is refused too; x < 0 would let it through.
  if (!isRead || !isInside || !(frame->size.width >= 0) || !(frame->size.height >= 0)) return nullptr;
  frame->name = name;
  frame->picture = std::move(picture);
  return frame;
}

std::string withEnding(const std::string& path, const std::string& ending) {
  // Without a dot rfind() gives npos, so the whole path stays and the ending is added.
  return path.substr(0, path.rfind('.')) + ending;
}

// The picture that the sheet names lies beside it; else it is looked up as any file.
std::string findPicture(const std::string& path, const PropertyList& list) {
  const Property about = list["metadata"];
  std::string name = about["realTextureFileName"].text();
  if (name.empty()) name = about["textureFileName"].text();
  if (name.empty()) name = about["target"]["name"].text();
  const std::string folder = path.substr(0, path.rfind('/') + 1);
  for (const std::string& one : {name.empty() ? name : folder + name, name, withEnding(path, ".png")})
    if (!one.empty() && files::exists(one)) return files::find(one);
  // Reached when none of them exists, so that picture() reports the missing file by this name.
  return withEnding(path, ".png");
}

void addFrames(Sheet& sheet, const Property& entries, const std::shared_ptr<const Picture>& picture) {
  auto& frames = all().frames;
  size_t unusable = 0;
  const auto add = [&](const std::string& name, const FramePtr& frame) {
    // The name is noted even if another sheet's frame keeps the place, so isWhole() asks only
    // whether the name is there.
    sheet.frames.push_back(name);
    FramePtr& place = frames[name];
    // The first sheet to give a name keeps it; only a frame of the same picture replaces it. Names
    // are compared, not pointers, because a picture read again is a new object with the old name.
    if (!place || place->picture->name() == picture->name()) place = frame;
  };
  entries.forEach([&](const std::string& name, const Property& entry) {
    const FramePtr frame = readFrame(name, entry, picture);
    if (!frame) {
      ++unusable;
      return;
    }
    add(name, frame);
    for (const Property& alias : entry["aliases"].items())
      add(alias.text(), std::make_shared<Frame>(*frame));  // so that each can be dropped by itself
  });
  if (unusable > 0) report(std::to_string(unusable) + " unusable frames in " + sheet.version.path());
}

bool isWhole(const Sheet& sheet) {
  const auto& frames = all().frames;
  return std::all_of(sheet.frames.begin(), sheet.frames.end(),
                     [&](const std::string& name) { return frames.contains(name); });
}

// Whether everything of a known sheet is there, made from the picture as its file is now.
bool isReady(Sheet& sheet) {
  // isWhole() has to come before the lookup by [] below, which would put in a null frame for a
  // missing name and then read through it.
  if (!sheet.version.isCurrent() || !isWhole(sheet)) return false;
  // Loads the picture again if its file has changed; frames that still hold the older object then
  // make the sheet unready.
  const auto now = picture(sheet.picture);
  return std::all_of(sheet.frames.begin(), sheet.frames.end(), [&](const std::string& name) {
    const FramePtr& frame = all().frames[name];
    // A frame of another picture holds the name for itself. addFrames() wouldn't replace it, so
    // reading the sheet again would be no use.
    return frame->picture == now || frame->picture->name() != sheet.picture;
  });
}

bool readSheet(const std::string& path, const std::string& pictureFile) {
  Sheet sheet{FileVersion(path), {}, {}};
  const PropertyList list(path);
  if (!list) return false;
  if (!list["frames"].isDictionary()) {
    report("no frames in " + path);
    return false;
  }
  sheet.picture = pictureFile.empty() ? findPicture(path, list) : pictureFile;
  const auto whole = picture(sheet.picture);
  // Up to here the tables of sheets and frames are untouched, so a failure leaves an earlier
  // reading of the sheet as it was.
  if (!whole) return false;
  addFrames(sheet, list["frames"], whole);
  all().sheets[path] = std::move(sheet);
  return true;
}

}  // namespace

// Doesn't look at file versions: a changed sheet or picture shows only after addSheet() has run
// again.
FramePtr sheetFrame(const std::string& name) {
  const auto found = all().frames.find(name);
  return found == all().frames.end() ? nullptr : found->second;
}

bool addSheet(const std::string& plist) {
  return addSheet(plist, "");
}

bool addSheet(const std::string& plist, const std::string& pictureName) {
  const std::string path = files::find(plist);
  if (path.empty()) {
    report("no sheet " + plist);
    return false;
  }
  const std::string pictureFile = files::find(pictureName);
  const auto known = all().sheets.find(path);
  if (known != all().sheets.end() && (pictureFile.empty() || pictureFile == known->second.picture) &&
      isReady(known->second))
    return true;
  // When the sheet or its picture is damaged, both are taken from a later folder: they fit only each other.
  const std::string beside = withEnding(path, ".png");
  // Torn: the picture asked for isn't the one beside the sheet, though there is one, as with
  // a/x.plist, b/x.png and an existing a/x.png. Such a pair is read only when passOver() refuses
  // to go on.
  const bool isTorn = !pictureFile.empty() && pictureFile != beside && files::exists(beside);
  if (!isTorn && readSheet(path, pictureFile.empty() ? pictureName : pictureFile)) return true;
  if (!files::passOver(path, plist)) return isTorn && readSheet(path, pictureFile);
  files::passOver(beside, pictureName);
  // Now without a picture name, so that the sheet chooses its own.
  return addSheet(plist);
}

bool hasSheet(const std::string& plist) {
  const auto known = all().sheets.find(files::find(plist));
  return known != all().sheets.end() && isWhole(known->second);
}

void removeSheet(const std::string& plist) {
  const auto known = all().sheets.find(files::find(plist));
  if (known == all().sheets.end()) return;
  auto& frames = all().frames;
  for (const std::string& name : known->second.frames) {
    const auto frame = frames.find(name);
    // A frame cut from another picture under the same name belongs to another sheet and stays.
    if (frame != frames.end() && frame->second->picture->name() == known->second.picture) frames.erase(frame);
  }
  all().sheets.erase(known);
}

void removeAllSheets() {
  all() = {};
}

void dropUnusedFrames() {
  // A count of 1 means that only this map holds the frame. Its sheet still lists the name, so the
  // next addSheet() sees the gap and reads the sheet again.
  std::erase_if(all().frames, [](const auto& entry) { return entry.second.use_count() == 1; });
}

}  // namespace engine::pictures
