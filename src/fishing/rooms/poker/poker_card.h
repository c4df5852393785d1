// A playing card in the poker room: how it looks in a hand, and the one that a fish has dropped, which flies
// to its place, waits for its player and fades.
#pragma once

#include <functional>

#include "engine/sprite.h"
#include "net/protocol/desk_bonus.h"

namespace poker {

// On a sprite of a hand; one without a card stays as it is.
void showCard(engine::Node* sprite, const mtCompPokerIt& card);

}  // namespace poker

class DropPoker : public engine::Sprite {
 public:
  // Of the local player or of somebody else. False when there is no picture for it.
  bool init(const mtCompPokerDrop& drop, bool isOwn);

  const mtCompPokerIt& card() const { return drop_.kPoker; }
  std::function<void()> touched;  // by the player whose card it is, as soon as he can have it

  void startPokerAction(engine::Vec2 target);  // from where it is
  void waitPokerFadeOut();                     // lay there before the player came

 private:
  bool onTouchBegan();
  engine::Action fade(double pace);

  mtCompPokerDrop drop_{};
  bool isTouchable_ = false;
};
