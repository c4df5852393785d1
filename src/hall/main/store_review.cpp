/*
 * Opens a prompt from the hall's button and, once the player confirms, asks the server for the
 * reward. The reply either credits the goods and tells of them or brings a notice of failure.
 */
#include "hall/main/store_review.h"

#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "ui/kit/received_goods.h"

StoreReview::StoreReview(BaseView& view, HallButtons& buttons, ButtonPlaces& places)
    : view_(view), buttons_(buttons), places_(places), prompt_(view), reward_(view) {
  view.buttons({
      {"Image_appstorepj", BaseView::kPressSound, [this] { showAppStorePJ(); }},
      {"Image_AppStorePJX", BaseView::kCloseSound, [this] { prompt_.close(); }},
      {"Image_BtnEnterAppStore", BaseView::kPressSound, [this] { confirmAppStorePJ(); }},
  });
  reward_.onSuccess<mtPtclAppStoreToTalk_resp>(
      [this](const auto& reply, const auto&) { dealPtclAppStoreTalk(reply); },
      [this](int) { view_.showNotice(texts::get("APPSTORE_TALK_FAIL")); });
  // With the reply lost, the reward may or may not have been given, so the goods count as
  // outdated.
  reward_.whenLost([] { SceneMgr::getInstance().goodsOutdated(); });
}

void StoreReview::showAppStorePJ() {
  prompt_.open("PopAppStorePJ.csb");
}

// The button is hidden before the others are placed, so that they can close the gap, and before
// the request leaves, so that it can't be pressed again meanwhile.
void StoreReview::confirmAppStorePJ() {
  prompt_.close();
  buttons_.setAppStorePJBtnVisible(false);
  places_.setBottomBtnPos();
  reward_.send({});
}

void StoreReview::dealPtclAppStoreTalk(const mtPtclAppStoreToTalk_resp& reply) {
  received_goods::credit({&reply.kTalkRw, 1});
  view_.showNotice(texts::get("APPSTORE_TALK_SUCC"));
}
