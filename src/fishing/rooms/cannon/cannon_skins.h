// Other looks for the own cannon, and what the server says of every change.
#pragma once

#include <vector>

#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seats.h"
#include "net/protocol/desk_commands.h"
#include "net/protocol/desk_replies.h"
#include "ui/kit/list_filler.h"
#include "ui/kit/sub_dialog.h"

class CannonSkins : public RoomPart {
 public:
  CannonSkins(RoomFrame& frame, Seats& seats);

  void showSwitchCannon();
  void handlePreSIGunSwitch(const mtDeskCIGunSwitch& change) { dealDeskSIGunSwitch(change); }
  void chargeNotice();  // a payment may have brought another VIP level, and its skin

  void reset() override;
  void brush() override;

 private:
  void loadSwitchCannon();
  std::vector<int> skinsToShow() const;
  void showSkin(engine::Node& item, int skinId) const;
  void confirmSwitchCannon(int skinId);
  void closeSwitchCannon();
  bool getVipNumByEquipId(int skinId, int& vipLevel) const;
  void dealDeskCRGunSwitch(const mtDeskCRGunSwitch& refused);
  void dealDeskSIGunSwitch(const mtDeskCIGunSwitch& change);
  void showOwn(int level, int skinId);

  Seats& seats_;
  SubDialog panel_{view()};
  ListFiller skins_{ListFiller::kAtOnce};
  int vipLevel_ = 0;  // seen last
};
