/*
 * Keeps two tables by window name: how a window is made and looks, and how many of it are open.
 * openAny makes the window from its entry and shows it over the current view. An OpenMark counts
 * its window from constructor to destructor, and the last one to go sends the event that onClosed
 * subscribes to.
 */
#include "core/scene/windows.h"

#include <map>

#include "core/forgotten.h"
#include "core/scene/scene_mgr.h"
#include "engine/lasting.h"

namespace windows {
namespace {

struct Entry {
  AnyMaker make;
  Look look;
};
struct Windows {
  std::map<std::string, Entry> entries;
  std::map<std::string, int> open;
};
Windows& all() {
  return engine::lasting<Windows>();
}

void show(RunningView& view, const RunningView::Pop& window, const Look& look) {
  switch (look.level) {
    case Level::pop:
      return view.showPop(window, look.popIn, look.dim, look.opacity);
    case Level::underLoading:
      return view.showUnderLoadPop(window, look.popIn, look.dim, look.opacity);
    case Level::webPage:
      return view.showWebView(window, look.popIn, look.dim, look.opacity);
  }
}

}  // namespace

void addAny(const std::string& name, AnyMaker make, Look look) {
  all().entries[name] = {std::move(make), look};
}

bool openAny(const std::string& name, const std::any& argument, std::optional<bool> popIn) {
  const auto found = all().entries.find(name);
  if (found == all().entries.end()) {
    tellForgotten("the window " + name, "addWindows of its folder in popups");
    return false;
  }
  if (!SceneMgr::getInstance().getCurView()) return false;
  // A copy: popIn may be changed for this one opening, and the table keeps its own look.
  Entry entry = found->second;
  entry.look.popIn = popIn.value_or(entry.look.popIn);
  const auto window = entry.make(argument);
  // Asked for again after make, so that a view from before it is not used.
  RunningView* view = SceneMgr::getInstance().getCurView();
  if (!window || !view) return false;
  show(*view, window, entry.look);
  return true;
}

std::string closedEvent(const std::string& name) {
  return "closed " + name;
}

OpenMark::OpenMark(std::string name) : name_(std::move(name)) {
  ++all().open[name_];
}

OpenMark::~OpenMark() {
  // With two open, the first to go leaves 1 and sends nothing; the second reaches 0 and sends.
  if (--all().open[name_] == 0) engine::send(closedEvent(name_));
}

bool isOpen(const std::string& name) {
  const auto found = all().open.find(name);
  return found != all().open.end() && found->second > 0;
}

}  // namespace windows
