// The sheets and skeletons that a screen needs,
// loaded one after the other while its loading layer keeps moving.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/owner.h"

class RunningScene;

// What a screen shows and plays later on: the list "NAME_ahead" of "load.plist" names pictures, layouts for
// theirs, and sounds. They are decoded in the background.
void loadAhead(const engine::Owner& owner, const std::string& name);

class LoadingChain : public engine::Owner {
 public:
  // In the order of their names: first the sheets, then the skeletons with the pictures that no sheet
  // brought. `done` runs once, in a later frame, unless the player has left for another scene or something
  // was missing: that sends him back to the login.
  void start(std::vector<std::string> sheets, std::vector<std::string> skeletons, std::function<void()> done);
  void cancel();

  size_t sheets() const { return sheets_.size(); }
  size_t loadedSheets() const { return loadedSheets_; }
  // For the loading layer: sheets fill the first 80 percent, skeletons the rest.
  // 100 when there is nothing to load.
  int percent() const;

 private:
  void loadNext();
  void loadSheet(const std::string& sheet);
  void loadSkeleton(const std::string& skeleton);
  bool isLeft() const;  // the player is on his way to another scene

  std::vector<std::string> sheets_, skeletons_;
  size_t loadedSheets_ = 0, loadedSkeletons_ = 0;
  std::function<void()> done_;
  const RunningScene* scene_ = nullptr;  // to compare only
  unsigned run_ = 0;                     // grows with every start
};
