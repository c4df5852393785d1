// The way into the race of the grand prix, and out of it before its end: one button for each.
#pragma once

#include "popups/social/contest/prix_rules.h"
#include "ui/kit/window.h"

class PrixChallenge {
 public:
  // Both live as long as this. `info`: what the server has said last.
  PrixChallenge(Window& window, const mtPtclGetPrixInfo_resp& info) : window_(window), info_(info) {}

  void take(engine::Node* layout);
  void update();  // after the server has answered

 private:
  void updateChallengeBtnState(CBState state);
  void updateChallengeBtnVisible();
  bool isCanChallenge();
  bool isProcCBStateLimit();
  void challengeSignUp() const;
  void handleGiveUpChallenge();

  Window& window_;
  const mtPtclGetPrixInfo_resp& info_;
  engine::Node* layout_ = nullptr;
};
