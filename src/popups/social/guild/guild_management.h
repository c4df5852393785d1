// The leader's panel: members, applications, and the level of the guild.
#pragma once

#include <string>

#include "popups/social/guild/guild_parts.h"
#include "ui/kit/list_filler.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

class GuildManagement {
 public:
  explicit GuildManagement(GuildParts& parts);

  void update();         // the guild has changed
  void updateMembers();  // their list has come
  void refreshApplicants();

 private:
  enum Tab { kMembers, kApplications, kLevel, kTabs };

  void addButtons();
  void listen();
  void onGuHallMgr();
  void choose(Tab tab);
  engine::Node* page(Tab tab) const;
  void closeGuMgr();
  void changed();

  void loadGuMgrMemList();
  void askAbout(engine::Node& button, const char* question, const char* confirmButton,
                std::function<void(int userId)> confirmed);
  void loadGuCheckMemList();
  void answer(engine::Node& button, bool agrees);
  void applicantGone(int userId);

  void updateGuUpGrade();
  void onGuUpGrade();

  GuildParts& parts_;
  SubDialog panel_;
  ListFiller members_, applicants_;
  SingleRequest<int> upgrade_;  // diamonds
  bool hasChanged_ = false;     // the guild's page shows it when the panel closes
};
