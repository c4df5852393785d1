// The desktop's host. There is no browser in a window of ours: a page only notes what it was asked for, and
// so do screen and keyboard. Tests read the notes and answer for the page by calling its functions.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/host.h"

namespace engine {

class DesktopPage : public WebPage, public std::enable_shared_from_this<DesktopPage> {
 public:
  void load(const std::string& address) override;
  void reload() override;
  void place(const Rect& window) override { area = window; }
  void show(bool visible) override { shown = visible; }

  std::string address;  // of the page that is there
  Rect area;
  bool shown = false;
};

class DesktopHost : public Host {
 public:
  // With a key of this installation, in a file of its own that nobody else may read.
  std::string seal(const std::string& bytes) override;
  std::optional<std::string> open(const std::string& sealed) override;
  void keepScreenOn(bool on) override;
  void showKeyboard(bool shown, const Rect& field) override;
  std::shared_ptr<WebPage> makeWebPage() override;

  std::vector<std::shared_ptr<DesktopPage>> pages() const;  // those still open, oldest first
  bool screenStaysOn = false;
  bool keyboardShown = false;

 private:
  std::vector<std::weak_ptr<DesktopPage>> pages_;
};

}  // namespace engine
