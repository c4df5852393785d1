// The room for those who look at the sea alone: tests, benches and the program that shows it.
#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "fishing/world/cannon/pao_tai.h"
#include "fishing/world/room.h"

// Answers as simply as it can, and remembers what the sea has asked for. Tests override what they watch.
class StandInRoom : public Room {
 public:
  explicit StandInRoom(int ownSeat = 0) : seats_(ownSeat) {}

  // Takes the server's seat, but places and stores the cannon by the seat on screen. Both this
  // seat and the own one must be 0 to 3, or there is no slot for it.
  std::shared_ptr<PaoTai> sit(int serverSeat, int level = 1, int skinId = 1) {
    const UserSeat seat = seats_.onScreen(serverSeat);
    auto cannon = PaoTai::create(seat, level, skinId, seats_.isOwn(serverSeat));
    // Anchored at the middle of its foot, a cannon at the top turns by 180 degrees about the point
    // where it stands and faces down.
    cannon->setAnchor(0.5f, 0);
    cannon->setPosition(seatAnchor(seat));
    cannon->setRotation(isTop(seat) ? 180 : 0);
    // Held here to be found by seat and added to the view to be shown; call `leave` before seating
    // another in the same place.
    cannons_[static_cast<std::size_t>(seat)] = cannon;
    view_->add(cannon);
    return cannon;
  }
  // Somebody must sit there. The cannon leaves the view first, as the slot is what still leads to
  // it; then the slot is emptied.
  void leave(int serverSeat) {
    auto& cannon = cannons_[static_cast<std::size_t>(seats_.onScreen(serverSeat))];
    cannon->removeSelf();
    cannon = nullptr;
  }

  BaseView& view() override { return *view_; }
  const SeatMap& seats() const override { return seats_; }
  // Wants a seat on screen, unlike the two below, which take the server's. Null for an empty seat.
  PaoTai* getPaoByUserSeat(UserSeat seat) const override {
    return cannons_[static_cast<std::size_t>(seat)].get();
  }
  engine::Vec2 getPaoPosBySeatID(int seat) const override { return seatAnchor(seats_.onScreen(seat)); }
  engine::Vec2 getGoldPosBySeatID(int seat) const override { return seatAnchor(seats_.onScreen(seat)); }
  engine::Vec2 getSkillPos(int) const override { return {1000, 100}; }
  bool isConnected() const override { return connected; }

  RunningView& roomView() override { return *view_; }
  bool isReadyToLogin() const override { return true; }
  bool hasEntered() const override { return true; }
  void showLoadingLayer() override {}
  void sendLoginRoom() override {}
  bool ifNeedRestore() override { return true; }
  // Only counted: nothing is restored, so a test sees how often it was asked.
  void restoreBehindLoading() override { ++restores; }
  void beLeft() override {}
  void beSentAway() override {}
  void onCancelledShootForAuto() override {}
  void onCancleLocking() override {}
  void stopFrameCheck() override {}
  void clearUserInfoArray() override { ++goldRefreshes; }
  void setPropNumInRm(int, unsigned) override {}
  void chargeNotice() override {}
  void popPaoTips() override {}
  void setTimeGiftTimer(int) override {}
  void updateGuildBtnTipsPos(engine::Vec2) override {}
  void removeGuildBtnTips() override {}

  void noticeSelfGold(int gold) override { landedGold += gold; }
  void noticeSelfDiamond(int diamonds) override { landedDiamonds += diamonds; }
  void noticeSelfCompScore(int score) override { landedScore += score; }

  bool connected = true;
  int restores = 0;       // asked for by the clock
  int goldRefreshes = 0;  // the shown gold was brought up to date
  // Sums since the room was made; nothing sets them back.
  std::int64_t landedGold = 0, landedDiamonds = 0, landedScore = 0;

 private:
  std::shared_ptr<BaseView> view_ = engine::make<BaseView>();
  SeatMap seats_;
  std::array<std::shared_ptr<PaoTai>, 4> cannons_;
};
