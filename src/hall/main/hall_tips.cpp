/*
 * Chooses which hall button a tip may point at and where its bubble goes, and feeds ButtonGuide
 * with tips from the server. A refresh can bring one tip itself and can ask for the list, whose
 * reply is stored before the next tip is shown. The guide calls back into tippedButton, where an
 * empty result means that the button cannot be pointed at now. initTips has to run once the
 * layouts exist, as it takes the bubble from them.
 */
#include "hall/main/hall_tips.h"

#include <algorithm>
#include <iterator>

#include "core/player/user_data.h"

namespace {

// As the server numbers them.
enum Button : int { kBag = 6, kInvite = 9 };
// The point is an offset from the button, unless isFixed makes it a place of its own.
struct TipPlace {
  const char* button;
  engine::Vec2 point;
  bool isFixed = false;  // on the screen, not beside the button
};
// The position in the table is the server's button number, so the order must stay: kBag is entry 6
// and kInvite entry 9.
constexpr TipPlace kTips[] = {
    {"Image_vip", {40, 15}},
    {"Panel_noblegift", {40, 15}},
    {"Image_firstcharge", {40, 15}},
    {"Image_alms", {200, 490}, true},
    {"Image_activity", {0, 40}},
    {"Image_exc_fee", {0, 40}},
    {"Image_bag", {0, 40}},
    {"Image_btn_mail", {0, 40}},
    {"Image_rank", {0, 40}},
    {"Image_invite", {-40, 15}},
    {"Image_fsmelt", {0, 40}},
    {"Panel_Btn_Extend", {615, 200}, true},
    {"Image_quick_start", {1040, 166}, true},
};

// The bag is worth a tip only with something in it that can be used.
bool hasUsefulGoods() {
  constexpr int kUseful[] = {6, 7, 17, 18};
  // One piece of any of these goods is enough.
  return std::ranges::any_of(kUseful, [](int id) { return UserData::getInstance().getPropNum(id) > 0; });
}

}  // namespace

HallTips::HallTips(SceneView& view) : view_(view) {
  view.onSuccess<mtPtclGetTips_resp>([this](const auto& reply) { dealPtclGetTipsList(reply); });
}

void HallTips::initTips() {
  guide_.setBubble(view_.layout()->find("Image_ActivityTips"));
}

ButtonGuide::Button HallTips::tippedButton(int index) const {
  engine::Node* layout = view_.layout();
  if (!layout || index < 0 || index >= std::ssize(kTips)) return {};
  const TipPlace& tip = kTips[index];
  engine::Node* button = layout->find(tip.button);
  if (!button || (index == kBag && !hasUsefulGoods())) return {};
  // In the closed drawer it is only out of sight.
  const bool isThere = index == kInvite ? UserData::getInstance().inviteButton : button->isVisible();
  if (!isThere) return {};
  // A bag button at (300, 50) gives (300, 90), while the entry for Image_alms stays at (200, 490)
  // wherever its button is.
  return {button, tip.isFixed ? tip.point : button->position() + tip.point};
}

void HallTips::HallRefresh_HallTips(const mtPtclHallRefresh_resp& reply) {
  enum { kNoNewTips = 0, kNewTips = 1 };
  if (UserData::getInstance().iosReview) return;
  if (!isShowingTip() && reply.pcTips[0] != '\0') {
    stTipsInfo tip{};
    tip.tip.sBtnTag = reply.ucBtnTag;
    // The two text fields may differ in size, so no more is copied than the smaller one holds.
    std::copy_n(reply.pcTips, std::min(sizeof reply.pcTips, sizeof tip.tip.pcTips), tip.tip.pcTips);
    showBtnTips(tip);
  }
  if (reply.ucNeedGetTips == kNewTips) sendGetTipsList();
  // When new tips are announced, the next one waits for their list, and dealPtclGetTipsList shows
  // it. A tip just opened above also holds it back.
  if (reply.ucNeedGetTips == kNoNewTips && !isShowingTip()) showNextBtnTips();
}

void HallTips::sendGetTipsList() {
  const auto newest = static_cast<std::int32_t>(UserData::getInstance().getSaveMaxTipsId());
  view_.request(mtPtclGetTips_invoke{newest});
}

void HallTips::dealPtclGetTipsList(const mtPtclGetTips_resp& reply) {
  UserData& user = UserData::getInstance();
  // The count is held between 0 and the size of the array before the entries are read.
  user.addBtnTips(reply.kTips, std::clamp<int>(reply.sTipsNum, 0, std::size(reply.kTips)), user.userId);
  if (!isShowingTip()) showNextBtnTips();
}
