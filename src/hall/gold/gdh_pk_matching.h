// Shown while the server looks for players: who has come, how long it takes and, for the players' own rooms,
// the number to tell the others. Its buttons ask whoever has opened it.
#pragma once

#include <functional>
#include <initializer_list>
#include <memory>
#include <string>

#include "core/countdown.h"
#include "hall/gold/competition_rooms.h"
#include "ui/kit/window.h"

class GDHPkMatching final : public Window {
 public:
  // `custom`: a room that a player has opened; `creator`: he is this player. Null for an unknown mode; the
  // knockout has an empty panel.
  static std::shared_ptr<GDHPkMatching> create(PkDzModeType kind, PkRankLevel tier, bool custom,
                                               bool creator);
  GDHPkMatching() : Window({.openingSound = "", .pressPause = 0}) {}
  bool init(PkDzModeType kind, PkRankLevel tier, bool custom, bool creator);

  // Set by whoever opens the panel: what the player asks for, and the end of the clock that counts down.
  std::function<void()> leave = [] {}, confirm = [] {}, countedDown = [] {};

  // A duel's two seats, 1 and 2. Without a name nobody sits there.
  void setUserSignInfo(int seat, int icon, const std::string& name);
  // 1 counts up from `seconds`; −1 counts down to the start, and the player cannot leave any more.
  void setTimerRatio(int direction, double seconds);
  void startMatchingTimer();
  void stopMatchingTimer();

  // A poker room, which fills up.
  void setPokerUserNum(int count);
  void setPokerMatchingXBtnVisible(bool visible);
  void setPokerMatchingWaitingTip();
  void setPokerStartLoginRoomTip();

 private:
  using Window::init;
  bool initPk(PkRankLevel tier, bool creator);
  bool initPoker(PkRankLevel tier, bool creator);
  void remove(std::initializer_list<const char*> widgets);
  void showRoomNumber(const char* path);
  engine::Node* waitingTip() const;
  void tick();

  bool custom_ = false;
  int direction_ = 1, waitingText_ = 0;
  double seconds_ = 1;
  Elapsed elapsed_;
};
