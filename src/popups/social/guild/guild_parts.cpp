/*
 * Sends the two refresh requests that the window's parts share, and clears the player's membership
 * when it ends.
 */
#include "popups/social/guild/guild_parts.h"

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"

void GuildParts::refreshInfo() const {
  SceneMgr::getInstance().ask(mtPtclGUInfoRefresh_invoke{});
}

void GuildParts::refreshMembers() const {
  SceneMgr::getInstance().ask(mtPtclGURefreshMem_invoke{});
}

void endMembership(bool byHimself) {
  UserData& user = UserData::getInstance();
  user.inGuild = false;
  user.clearGUApplyList();
  SceneMgr& mgr = SceneMgr::getInstance();
  // In the main hall the notification node stays, whoever ended the membership.
  if (byHimself || mgr.getCurSceneType() == kMainHall) return;
  mgr.setNotificationNodeVisible(false);
  mgr.setNotificationNode(nullptr);
}
