// The host's bridge class: static methods, called by name. The Java host, the desktop and the tests each
// have one. Main thread only.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

class HostBridge {
 public:
  using Arguments = std::vector<std::variant<int, std::string>>;

  virtual ~HostBridge() = default;
  // Nothing when there is no such method.
  virtual std::optional<std::string> text(const std::string& method) = 0;
  virtual std::optional<int> number(const std::string& method) = 0;
  virtual void call(const std::string& method, const Arguments& arguments) = 0;
  virtual bool hasShop() const { return true; }

  std::map<std::string, std::string> lastTexts;  // what CppCallJava got last, by method
};

HostBridge& hostBridge();                                // the desktop's unless another was set
void setHostBridge(std::unique_ptr<HostBridge> bridge);  // null: a fresh one of the desktop
