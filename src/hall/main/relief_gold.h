// Gold for players who have none left, a few times a day: the button in the left column with its countdown.
#pragma once

#include "core/countdown.h"
#include "core/scene/pending_request.h"
#include "hall/main/button_places.h"
#include "hall/main/hall_refresh.h"
#include "net/protocol/hall_goods.h"

class ReliefGold : public PendingRequest {  // the claim
 public:
  ReliefGold(SceneView& view, HallRefresh& refresh, ButtonPlaces& places);

  void sendDayGivenGold(int type);  // 0 asks for its state, 1 claims it
  bool isReliefClaimable() const { return reliefClaimable_; }
  void resetGivenGoldUI();  // takes the button away

 private:
  void obtainGiveGold();
  void mayTryAgain();  // the claim has failed
  int typeOf(const mtPtclGiveGold_resp& reply) const;
  void dealPtclPtclGiveGold(const mtPtclGiveGold_resp& reply);
  void showGiveGoldPrompt(int type, int result);
  void showButton(bool visible, bool claimable, bool counting);
  void startCounting();
  void updateGiveGold();
  void showWait();

  SceneView& view_;
  HallRefresh& refresh_;
  ButtonPlaces& places_;
  bool reliefClaimable_ = false;
  bool isAsked_ = false;  // the state, and not answered yet
  // The server says so, though the purse is empty: nobody asks again before it has shown some.
  bool hasGold_ = false;
  bool isRefusalTold_ = false;  // of the question, which is asked again and again while he has none
  Countdown reliefWait_;
};
