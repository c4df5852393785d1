// A host whose web pages have no browser: they only note what they were asked for. Tests answer for them by calling
// their functions.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/services/desktop_host.h"

namespace engine::testing {

class NotedPage : public WebPage, public std::enable_shared_from_this<NotedPage> {
 public:
  void load(const std::string& wanted) override;
  void place(const Rect& window) override { area = window; }
  void show(bool visible) override { shown = visible; }

  std::string address;  // of the page that is there
  Rect area;
  bool shown = false;
};

class NotingHost : public DesktopHost {
 public:
  std::shared_ptr<WebPage> makeWebPage() override;
  void showKeyboard(bool shown, const Rect& field) override {
    if (shown) typingPlace = field;
    closings += !shown;
  }
  std::vector<std::shared_ptr<NotedPage>> pages() const;  // those still open, oldest first

  Rect typingPlace;  // of the last field that got the keyboard
  int closings = 0;  // of the keyboard

 private:
  std::vector<std::weak_ptr<NotedPage>> pages_;
};

}  // namespace engine::testing
