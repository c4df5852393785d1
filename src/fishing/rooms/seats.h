// Who sits at the desk: players, their cannons and counters, and the small tip above the own cannon. Seats
// are those of the server; one that there is not is empty, and nothing is credited to it or shown for it.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/goods.h"
#include "core/tables/goods_rows.h"
#include "core/texts.h"
#include "engine/text.h"
#include "fishing/rooms/purse.h"
#include "fishing/rooms/room_part.h"
#include "fishing/rooms/seat_panels.h"
#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/seat_map.h"
#include "net/protocol/desk_pushes.h"
#include "net/protocol/hall.h"

class Seats : public RoomPart {
 public:
  struct Player {
    bool isSeated = false;
    mtUserInfo info{};  // gold and diamonds of the local player: UserData has them
    int vipLevel = 0;
    int highestGunLevel = 1;
  };

  Seats(RoomFrame& frame, Purse& gold, Purse& diamonds);

  // The login's reply has come: the player has his seat.
  void loginRoomSetData(const mtPtclLoginRoom_resp& login);
  void loginRoomSelfPos();

  const SeatMap& map() const { return map_; }
  int own() const { return map_.own(); }  // −1 before the login
  bool isOwn(int seat) const { return map_.isOwn(seat); }
  int getSeatIdByUserSeat(UserSeat seat) const { return map_.onServer(seat); }
  const Player& player(int seat) const;  // an empty one for a seat that there is not
  int getVipLevelByUserSeat(UserSeat seat) const { return player(map_.onServer(seat)).vipLevel; }
  // The row of the table, and what the kind of room changes in it; false when there is none.
  bool getAlternateVipInfo(int vipLevel, stVipItem& row) const;

  // Null: nobody sits there, or his cannon has not come yet.
  PaoTai* cannon(int seat) const;
  PaoTai* ownCannon() const { return cannon(own()); }
  PaoTai* getPaoByUserSeat(UserSeat seat) const;
  // What the next updateUserInfo shows there.
  void setGun(int seat, int level, int skinId);
  void setHighestGunLevel(int seat, int level);
  engine::Vec2 getPaoPosBySeatID(int seat) const;
  engine::Vec2 getGoldPosBySeatID(int seat) const;

  // What they own. Earning below 0 is paying, and never leads below 0. Whoever changes it calls
  // updateUserInfo of the view afterwards.
  std::int64_t gold(int seat) const;
  void earnGold(int seat, std::int64_t amount);
  void earnDiamonds(int seat, std::int64_t amount);
  std::uint32_t getShowGoldNum();  // less what is still on its way across the screen
  std::uint32_t getShowDiamond();
  void scaleSelfGoldIcon(float delay, float scale) {
    panels_.scaleGoldIcon(map_.onScreen(own()), delay, scale);
  }
  // Without gold, and without a bullet that may still bring some, the cannon says so.
  void checkBankRupt(int seat);
  std::function<bool()> hasFreeShots;  // the local player, who needs no gold for them; none: nobody has any

  // What the two counters of a seat show where points and bullets count; none: gold and diamonds.
  struct Counters {
    int points = 0, bullets = 0;
  };
  std::function<std::optional<Counters>(int seat)> counters;
  // On another ground; when they slide, they go and come back with it.
  void changeGround(const std::string& picture, bool slides) { panels_.changeGround(picture, slides); }
  void showScoreIcons(const std::string& points, const std::string& bullets);  // at these seats

  // The room's own copy of what the local player has of each kind of goods, by id.
  int getPropNumInRm(int id) const;
  void setPropNumInRm(int id, unsigned count);

  // The panel that tells who a player is.
  void showUserPop(UserSeat seat, bool show);
  bool isUserPop(UserSeat seat) const { return panels_.isPopShown(seat); }

  // Which room and desk this is, where players look for each other; false: the text is hidden.
  bool setRoomDescInfo(engine::Text* text) const;
  // The text of a key above the own cannon, for some seconds.
  void showUserSelfPaoOnTips(const std::string& key) const { showTipAboveOwn(key, texts::get(key)); }
  void showTipAboveOwn(const std::string& name, const std::string& text) const;
  void showFailureAboveOwn(int result) const { showTipAboveOwn("E_RESULT_FAIL", texts::failure(result)); }

  void reset() override;
  void build(engine::Node& layout) override;
  void brush() override { panels_.slideIn(); }
  void clear() override { clearPaoTai(); }
  void refresh() override;

 private:
  void sitDown(const SeatMap& map);
  void dealDeskSIUserInfo(const mtDeskSIUserInfo& user);
  void setDeskUserInfo(const mtDeskSIUserInfo& user);
  void dealDeskSIUserLevelup(const mtDeskSIUserLevelup& levelup);
  bool updatePaoTaiInfo(int seat);
  bool userEnterRoom(int seat);
  void updateRoomNorInfo(int seat);
  void checkIsGoldRupt(int seat);
  void userLeaveRoom(int seat);
  void clearPaoTai();
  void setSeatWait(UserSeat seat);

  Purse& gold_;
  Purse& diamonds_;
  SeatMap map_;
  std::array<Player, kSeats> players_;
  std::array<std::shared_ptr<PaoTai>, kSeats> cannons_;      // by server seat
  std::array<std::shared_ptr<engine::Node>, kSeats> waits_;  // marks of empty seats, by UserSeat
  std::array<bool, kSeats> isSeenOff_{};                     // whoever sat there is shown no more
  std::array<int, kLastGoods + 1> props_{};                  // by goods id
  int dragonNestDesk_ = 0;
  SeatPanels panels_;
};
