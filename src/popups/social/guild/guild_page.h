// The first page of the guild's window: the guild, its members, and what it says of itself.
#pragma once

#include "popups/social/guild/guild_parts.h"
#include "ui/kit/list_filler.h"
#include "ui/kit/sub_dialog.h"

class GuildPage {
 public:
  explicit GuildPage(GuildParts& parts);
  bool take(engine::Node* layout);

  void updateGuInfo();
  void loadGuHallMemList();

 private:
  void addButtons();
  void onModifyDeclaration();
  void confirmModifyDeclaration();
  void onExitGuHall();

  GuildParts& parts_;
  engine::Node* layout_ = nullptr;  // of the window
  ListFiller members_;
  SubDialog declaration_, activity_;
};
