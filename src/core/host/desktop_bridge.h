// What a desktop can do of the Java host's work. It sells nothing: every payment comes back as not paid.
#pragma once

#include "core/host/host_bridge.h"

class DesktopBridge : public HostBridge {
 public:
  // At the start of the program. Without any saved account the login scene is told to register one.
  DesktopBridge();

  std::optional<std::string> text(const std::string& method) override;
  std::optional<int> number(const std::string& method) override;
  void call(const std::string& method, const Arguments& arguments) override;
  bool hasShop() const override { return false; }

  // The last thing that the program does: starts itself anew if the game has asked for it.
  static void restartIfWanted(char** arguments);
};
