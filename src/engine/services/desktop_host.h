// The desktop's host. Screen and keyboard also note what they were asked for; tests read the notes.
#pragma once

#include <memory>
#include <string>

#include "engine/host.h"

namespace engine {

class DesktopHost : public Host {
 public:
  // Not the script in /usr/bin that starts it: whoever kills that with the game leaves the browser running.
  static constexpr char kBrowser[] = "/usr/lib/chromium/chromium-headless-shell";
  explicit DesktopHost(std::string browser = kBrowser) : browser_(std::move(browser)) {}

  // With a key of this installation, in a file of its own that nobody else may read.
  std::string seal(const std::string& bytes) override;
  std::optional<std::string> open(const std::string& sealed) override;
  void keepScreenOn(bool on) override;
  void showKeyboard(bool shown, const Rect& field) override;
  std::shared_ptr<WebPage> makeWebPage() override;

  bool screenStaysOn = false;
  bool keyboardShown = false;

 private:
  const std::string browser_;
};

}  // namespace engine
