/*
 * Keeps one bridge and makes the desktop's when it finds none. Setting another destroys the old
 * one, so hold no reference.
 */
#include "core/host/host_bridge.h"

#include "core/host/desktop_bridge.h"
#include "engine/lasting.h"

HostBridge& hostBridge() {
  auto& bridge = engine::lasting<std::unique_ptr<HostBridge>>();
  if (!bridge) bridge = std::make_unique<DesktopBridge>();
  return *bridge;
}

void setHostBridge(std::unique_ptr<HostBridge> bridge) {
  engine::lasting<std::unique_ptr<HostBridge>>() = std::move(bridge);
}
