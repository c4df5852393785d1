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
  void handlePreSIGunSwitch(const mtDeskCIGunSwitch& change);  // it has been asked for
  void chargeNotice();  // a payment may have brought another VIP level, and its skin

  void reset() override;
  void clear() override { asked_.clear(); }
  void brush() override;
  void seated(const mtDeskSIUserInfo& user) override;

 private:
  struct Gun {
    int level = 0, skinId = 0;
    bool operator==(const Gun&) const = default;
  };

  void loadSwitchCannon();
  std::vector<int> skinsToShow() const;
  void showSkin(engine::Node& item, int skinId) const;
  void confirmSwitchCannon(int skinId);
  static void wear(PaoTai& cannon, int skinId);
  void closeSwitchCannon();
  bool getVipNumByEquipId(int skinId, int& vipLevel) const;
  void dealDeskCRGunSwitch(const mtDeskCRGunSwitch& refused);
  void dealDeskSIGunSwitch(const mtDeskCIGunSwitch& change);
  void take(int seat, Gun gun);

  Seats& seats_;
  SubDialog panel_{view()};
  ListFiller skins_{ListFiller::kAtOnce};
  int vipLevel_ = 0;        // seen last
  std::vector<Gun> asked_;  // without an answer: the last one counts
};
