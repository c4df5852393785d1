/*
 * Loads sheets and then skeletons one after another, and calls `done` when both lists are through.
 * loadNext picks the next file, and the callback of each load counts it and calls loadNext again.
 * A change of scene stops the chain, and `run_` tells the callbacks of an earlier start or a
 * cancelled one from those of now. percent can be asked at any time for a loading bar.
 */
#include "ui/kit/loading_chain.h"

#include <algorithm>
#include <utility>

#include "core/resource_mgr.h"
#include "core/scene/scene_mgr.h"
#include "engine/layout.h"
#include "engine/name_list.h"
#include "engine/picture.h"
#include "engine/skeleton.h"
#include "engine/sound.h"
#include "engine/timers.h"

namespace {

constexpr int kSheetShare = 80;  // percent

// Names that come twice are dropped, so no file is loaded twice and the shares of percent count
// different files.
std::vector<std::string> sorted(std::vector<std::string> names) {
  std::sort(names.begin(), names.end());
  names.erase(std::unique(names.begin(), names.end()), names.end());
  return names;
}

// One sheet of four gives 1 * 80 / 4 = 20. `whole` must not be 0; percent asks only while
// something of that list is left, so it isn't.
int share(size_t part, size_t whole, int percent) {
  return static_cast<int>(part) * percent / static_cast<int>(whole);
}

}  // namespace

void loadAhead(const engine::Owner& owner, const std::string& name) {
  std::vector<std::string> sounds;
  for (const std::string& file : engine::nameList("load.plist", name + "_ahead")) {
    if (file.ends_with(".ogg"))
      sounds.push_back(file);
    else if (file.ends_with(".csb"))
      engine::layouts::prepare(owner, file);
    else
      engine::pictures::load(owner, file, {});
  }
  // The sounds are collected first and handed over in a single call.
  engine::sound::prepare(sounds);
}

void LoadingChain::start(std::vector<std::string> sheets, std::vector<std::string> skeletons,
                         std::function<void()> done) {
  sheets_ = sorted(std::move(sheets));
  skeletons_ = sorted(std::move(skeletons));
  loadedSheets_ = loadedSkeletons_ = 0;
  done_ = std::move(done);
  scene_ = SceneMgr::getInstance().getCurScene();
  // Callbacks of an earlier start still carry the old number and are ignored.
  ++run_;
  // Put off by a timer, so that `done` does not run inside start even when both lists are empty.
  engine::once(*this, "first", 0, [this] { loadNext(); });
}

void LoadingChain::cancel() {
  // Loads under way may still report back; the new number makes their callbacks return at once.
  ++run_;
  done_ = nullptr;
  engine::cancel(*this, "first");
}

int LoadingChain::percent() const {
  if (loadedSheets_ < sheets_.size()) return share(loadedSheets_, sheets_.size(), kSheetShare);
  // Skeletons share the remaining 20 percent: with one of four loaded it is 80 + 1 * 20 / 4 = 85.
  if (loadedSkeletons_ < skeletons_.size())
    return kSheetShare + share(loadedSkeletons_, skeletons_.size(), 100 - kSheetShare);
  return 100;
}

bool LoadingChain::isLeft() const {
  return SceneMgr::getInstance().getCurScene() != scene_;
}

void LoadingChain::loadNext() {
  if (isLeft()) return;
  if (loadedSheets_ < sheets_.size()) return loadSheet(sheets_[loadedSheets_]);
  if (loadedSkeletons_ < skeletons_.size()) return loadSkeleton(skeletons_[loadedSkeletons_]);
  // Emptied before the call, so `done` runs once and may start the chain anew.
  if (const auto done = std::exchange(done_, nullptr)) done();
}

void LoadingChain::loadSheet(const std::string& sheet) {
  // The picture has the name of its sheet with another ending: "hall.plist" gives "hall.png".
  const std::string file = sheet.substr(0, sheet.rfind('.')) + ".png";
  engine::pictures::load(*this, file,
                         [this, sheet, run = run_](const std::string& name, const auto& picture) {
                           if (run != run_ || isLeft()) return;
                           // A missing picture is reported and the chain stops here: the count
                           // stays, and `done` does not run.
                           if (!picture)
                             return ResourceMgr::getInstance().procResException("resource_loading", 0, name);
                           // The sheet can be added only now, as its frames lie in the picture
                           // that has just arrived.
                           engine::pictures::addSheet(sheet, name);
                           ++loadedSheets_;
                           loadNext();
                         });
}

void LoadingChain::loadSkeleton(const std::string& skeleton) {
  engine::skeletons::load(*this, skeleton, [this, run = run_](float) {
    // The change of scene needs no check here, since loadNext makes it before it loads more.
    if (run != run_) return;
    ++loadedSkeletons_;
    loadNext();
  });
}
