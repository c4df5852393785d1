// Everything that the client knows about the player between messages. Each kind of it stands in a part of
// its own; what is simply stored is a plain value of PlayerAccount or PlayerState. Main thread only, but for
// the charge notes.
#pragma once

#include <vector>

#include "core/player/button_tips.h"
#include "core/player/charge_notes.h"
#include "core/player/goods_counts.h"
#include "core/player/guild_offers.h"
#include "core/player/notices.h"
#include "core/player/owned_cannons.h"
#include "core/player/player_state.h"
#include "core/player/saved_accounts.h"
#include "core/player/sent_accounts.h"
#include "core/res_versions.h"
#include "net/protocol/desk_replies.h"
#include "net/protocol/hall.h"

class UserData : public PlayerAccount,
                 public PlayerState,
                 public GoodsCounts,
                 public OwnedCannons,
                 public SavedAccounts,
                 public SentAccounts,
                 public ChargeNotes,
                 public ButtonTips,
                 public ResVersions,
                 public GuildOffers,
                 public Notices {
 public:
  static UserData& getInstance();
  static void reset();  // the end of a test: knows nobody

  // At the start.
  void transformJniGameUICtrl();  // interfaceWord, from the host
  void initUserInfo();            // reads accounts and versions
  // On the way into the hall or the background and at the end: the disk may have room again.
  void writeUnsaved();
  // The login scene is built. Account, saved lists and cannons stay.
  void clearUsreLoginInfo();
  void readChargeNode() { ChargeNotes::readChargeNode(userId); }  // after each login and registration

  // VIP. `level` stays as it is when none is reached;
  // `needed` is the total charge for the next one, or for the last.
  void getVipLevel(int& level, int& needed) const;
  int vipLevel() const;  // 0 when none is reached
  // The relief for players who have paid: the next step, or the last one.
  void setChargeAlms(const mtChargeAlms* steps, int count);
  void getChargeAlmsInfo(unsigned& threshold, unsigned& reward) const;  // as they are when there is no step

  // Rooms of the hall refresh, at most ten of each kind.
  void clearRoomInfo();  // and leaves the room that was chosen
  void setRoomInfo(int index, const mtRoomInfo& room);
  const std::vector<mtRoomInfo>& getRoomInfos() const { return rooms_; }
  mtRoomInfo getRoomInfoByRoomId(int roomId) const;  // zeros when there is none
  int getRoomMinGunLevel(int roomId) const;
  void clearRoomInfoComp() { competitionRooms_.clear(); }
  void setRoomInfoComp(int index, const mtRoomInfoComp& room);
  mtRoomInfoComp getRoomInfoCompBySpaceId(int spaceId) const;

  // The lottery of the fishing room.
  void setLotteryCfg(const mtDeskCRLotteryCfg& lottery) { lottery_ = lottery; }
  mtDeskCRLotteryCfg getLotteryCfg() const { return lottery_; }
  mtLotteryItem getLotteryItem(int index) const;
  void setBonusCur(int bonus) { lottery_.uiBonusCur = bonus; }
  int getBonusCur() const { return lottery_.uiBonusCur; }
  void setNumNeedKilled(int fish) { lottery_.ucNumNeedKilled = fish; }
  int getNumNeedKilled() const { return lottery_.ucNumNeedKilled; }
  void setNumKilled(int fish) { lottery_.ucNumKilled = fish; }
  int getNumKilled() const { return lottery_.ucNumKilled; }

 private:
  std::vector<mtChargeAlms> alms_;
  std::vector<mtRoomInfo> rooms_;
  std::vector<mtRoomInfoComp> competitionRooms_;
  mtDeskCRLotteryCfg lottery_{};
};
