// The desks that the guild has opened, with the members who sit there.
#pragma once

#include "popups/social/guild/guild_parts.h"
#include "ui/kit/list_filler.h"
#include "ui/kit/sub_dialog.h"

class GuildRooms {
 public:
  explicit GuildRooms(GuildParts& parts);
  void memberGone();  // nothing is asked any more, and nobody wants to hear of failures

  // What keeps a player in that scene from a desk of the guild; the key of its text, empty when he may enter.
  static const char* obstacle(int scene, int roomId);

 private:
  void sendGURoomRefresh();
  void refreshLater();
  void dealGURoomRefresh(const mtPtclGURoomList_resp& reply);
  void loadRoomList(const mtPtclGURoomList_resp& reply);
  void fillRow(engine::Node& row, const mtGURoomItem& room) const;
  void closeGuildRoom();
  void enter(int roomId, std::uint32_t deskId);
  void create(int roomId);

  GuildParts& parts_;
  SubDialog panel_, createDialog_;
  ListFiller rows_;
  bool isWanted_ = false;  // the player has asked for the panel, or it is open
  bool hasLeft_ = false;
};
