/*
 * Keeps one current Host for the whole engine; while none is set, asking for it makes a
 * DesktopHost.
 */
#include "engine/host.h"

#include "engine/lasting.h"
#include "engine/services/desktop_host.h"

namespace engine {

Host& host() {
  std::unique_ptr<Host>& current = lasting<std::unique_ptr<Host>>();
  if (!current) current = std::make_unique<DesktopHost>();
  return *current;
}

void setHost(std::unique_ptr<Host> host) {
  lasting<std::unique_ptr<Host>>() = std::move(host);
}

}  // namespace engine
