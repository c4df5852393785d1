// The way to the next cannon level: the hint, the panel of levels,
// the request, and the gold that comes with it.
#pragma once

#include "fishing/rooms/cannon/pao_tips.h"
#include "fishing/rooms/cannon/unlock_panel.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "fishing/rooms/shots.h"
#include "fishing/rooms/skills/skill_bar.h"
#include "fishing/rooms/skills/torpedoes.h"
#include "net/protocol/desk_pushes.h"
#include "net/protocol/desk_replies.h"
#include "net/protocol/hall_goods.h"

class CannonUnlock : public RoomPart {
 public:
  CannonUnlock(RoomFrame& frame, Seats& seats, SkillBar& skillBar, Shots& shots, Torpedoes& torpedoes);

  void popPaoTips() { tips_.popPaoTips(); }  // the player has got something: perhaps the next level too
  void onTouchPaoUpTips();                   // also for the guide that points there

  void popUnlockPao();
  void procRemovePopPaoUI() { panel_.remove(); }
  void popMelt();

  // The coins for a new level are landing, and the server's gold waits until a moment after them.
  void startCheckPaoIsLevelUp();
  void stopCheckPaoIsLevelUp();

  void reset() override;
  void load() override { tips_.loadPaoupTips(); }
  void brush() override { tips_.brushUIPaoupTips(); }
  void clear() override;
  void refresh() override { tips_.backPaoTips(); }
  void seated(const mtDeskSIUserInfo& user) override;

 private:
  void onTouchPaoUpIconBtn();
  void onClickUnlockPao();
  void onCloseUnlockPao();
  void onMeltPaoBack();
  void sendGunLevelUp();
  void dealDeskCRGunLevelup(const mtDeskCRGunLevelup& reply);
  void paoLevelUpInitValue(const mtDeskCRGunLevelup& reply);
  void paoLevelUpToProcUnlockPaoUI();
  void dealDeskSIGunLevelup(const mtDeskSIGunLevelup& levelup);
  void dealGunLevelup(const mtPtclCRGunLevelup& reply);
  void onCompStartTips();

  Seats& seats_;
  Shots& shots_;
  Torpedoes& torpedoes_;
  PaoTips tips_;
  UnlockPanel panel_{view()};
  bool isSent_ = false;      // a request is out
  bool isReplyLost_ = true;  // that of an earlier visit, or with the connection: push 0 tells what came of it
};
