// The guild's welfare: a pool of gold that the members take in red packets, who has taken how much, and the
// rules of both.
#pragma once

#include "popups/social/guild/guild_parts.h"
#include "ui/kit/list_filler.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

class RedPackets {
 public:
  explicit RedPackets(GuildParts& parts);
  bool isOneLeft() const { return status_.ucLeftRedPacketH != 0; }
  void refresh();  // while they are shown

 private:
  void addButtons();
  void sendGUGroupRedPacket();
  void dealGUGroupRedPacket(const mtPtclGUGroupRedPacket_resp& reply);
  void showGuRedPact();
  void closeGuRedPact();
  void onQRedPact();
  void dealGrabRedPacket(const mtPtclGrabRedPacket_resp& reply);

  void showRedPactRecord();
  void showRules(SubDialog& panel, const char* layout);
  void closeRules();
  void dealRedPacketDiliverInfo(const mtPtclRedPacketDiliverInfo_resp& reply);
  void fillRules();
  void loadRedPactRule(engine::Node* panel);
  void loadGetRedRule(engine::Node* panel);

  GuildParts& parts_;
  SubDialog panel_, records_, poolRules_, packetRules_;
  ListFiller recordRows_, packetRows_{ListFiller::kAtOnce};
  mtPtclGUGroupRedPacket_resp status_{};
  mtPtclRedPacketDiliverInfo_resp rules_{};
  SingleRequest<int> grab_, askForRules_;  // nothing has to be kept
  bool isWanted_ = false;                  // the player has asked for the panel, or it is open
};
