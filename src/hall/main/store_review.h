// Asks the player to rate the game in the store, for a reward.
#pragma once

#include "hall/main/hall_buttons.h"
#include "net/protocol/account.h"
#include "ui/kit/single_request.h"
#include "ui/kit/sub_dialog.h"

class StoreReview {
 public:
  StoreReview(BaseView& view, HallButtons& buttons, ButtonPlaces& places);

  void showAppStorePJ();

 private:
  void confirmAppStorePJ();  // he goes there
  void dealPtclAppStoreTalk(const mtPtclAppStoreToTalk_resp& reply);

  BaseView& view_;
  HallButtons& buttons_;
  ButtonPlaces& places_;
  SubDialog prompt_;
  SingleRequest<mtPtclAppStoreToTalk_body> reward_;
};
