// What the parts of the guild's window share.
#pragma once

#include <functional>

#include "popups/social/guild/guild.h"
#include "ui/base_view.h"

struct GuildParts {
  explicit GuildParts(BaseView& hall) : view(hall) {}

  BaseView& view;
  Guild guild;
  std::function<void()> infoChanged = [] {};  // shows it anew
  std::function<void()> closeHall = [] {};
  // An answer was lost that would have changed the player's goods:
  // both are asked for when the connection is back.
  std::function<void()> goodsOutdated = [] {};

  void refreshInfo() const;  // without the wait layer, as the next
  void refreshMembers() const;
};

// The player is in no guild any more. Whoever leaves by himself keeps the floating button, with which he may
// look for another one.
void endMembership(bool byHimself = false);
