// Pictures and layouts by number or name. What is missing is replaced by a default one and reported once.
#pragma once

#include <set>
#include <string>

#include "core/signal.h"

class ResourceMgr {
 public:
  static ResourceMgr& getInstance();
  static void purgeCachedData();  // as at the start: nothing has failed yet

  // The file of a resource id; "null" when there is none.
  static const char* getResNameById(int id);

  // What to show, always something that can be: a frame of a loaded sheet by its name, else a full path.
  std::string getResPicName(int id);
  std::string getTexSprName(const std::string& name);
  // The layout to load: the one of the current resource version if there is one.
  std::string getResCsbName(int id);
  std::string getCsbName(const std::string& name);

  // A resource that cannot be used. Kind "resource_using": it has been replaced, and the game goes on until
  // too many are missing in one scene. Any other kind, such as "resource_loading": the scene cannot go on.
  void procResException(const std::string& kind, int id, const std::string& name);
  // The report alone; the kind is a free text. Nothing is sent for an id below 0.
  void postResException(const std::string& kind, int id, const std::string& name);
  // At every change of scene: the next one may miss as many again.
  void clearResException() { reported_.clear(); }

  // The scene cannot go on for want of resources. The login scene takes its loading layer off, any other one
  // gives way to the login scene.
  Signal<> exhausted;
  // For the login scene: whether that has happened since the start, and the id it was about.
  bool hasFailed() const { return failed_; }
  int lastFailureId() const { return lastFailureId_; }

 private:
  std::string replaced(const char* kind, int id, const std::string& name, int otherwise);

  std::set<std::string> reported_;  // in this scene
  int lastFailureId_ = 0;
  bool failed_ = false;
};
