/*
 * Works the menu at the edge and the buttons around it. build hides the buttons that depend on the
 * room or the player; once the sea has come, brush slides the menu out and updateMenuBtnVisible
 * picks what this room shows. The menu button and the back key share one toggle, and isOpen_ tells
 * it which way to go.
 */
#include "fishing/rooms/room_menu.h"

#include "core/countdown.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/picture.h"
#include "engine/sprite.h"
#include "engine/touch.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/room.h"
#include "ui/kit/room_entry.h"

namespace act = engine::act;

namespace {

constexpr double kSlide = 0.35;
// Positions across the screen: the open menu stands 225 further left than the folded one.
constexpr float kOut = 911, kIn = 1136;

void turnArrow(const engine::Node& menu, bool flipped) {
  if (auto* const arrow = menu.find<engine::Sprite>("Sprite_menu_arrow")) arrow->setFlip(flipped, false);
}

void toGoldDiamondHall() {
  UserData::getInstance().returnTarget = 0;
  SceneMgr::getInstance().UISwitchTo(kGoldDiamondHall);
}

}  // namespace

RoomMenu::RoomMenu(RoomFrame& frame) : RoomPart(frame) {
  engine::listenKeys(view(), [this](engine::Key key, bool pressed) {
    if (pressed && key == engine::Key::back && view().canKeyback()) popMenuTips();
  });
  const auto shop = [this] { room().popBuyGold(); };
  view().buttons({
      {"Image_menu_click", BaseView::kPressSound, [this] { popMenuTips(); }},
      {"Image_menu_buy", BaseView::kPressSound, shop},
      {"Image_get_gold", BaseView::kPressSound, shop, BaseView::kShrinks},
      {"Image_menu_fishdict", BaseView::kPressSound, [] { windows::open(windows::kPopFishdict); }},
      {"Image_menu_set", BaseView::kPressSound, [] { windows::open(windows::kSetPop); }},
      {"Image_comp", BaseView::kPressSound, [this] { showPrix(); }, BaseView::kShrinks},
      {"Image_comp_prix_start", BaseView::kPressSound, [this] { showPrix(); }},
      {"Image_comp_quick_start", BaseView::kPressSound, [this] { showQuick(); }},
      {"Image_comp_gdh_start", BaseView::kPressSound, toGoldDiamondHall},
      {"Panel_hall_compete", "", [this] { closeCompScene(); }},
      {"Image_RegAward", BaseView::kPressSound, [] { windows::open(windows::kPopNew7Joy); },
       BaseView::kShrinks},
      {"Image_TimeGift", BaseView::kPressSound, [] { SceneMgr::getInstance().popTimeGift(); },
       BaseView::kShrinks},
  });
}

void RoomMenu::build(engine::Node& layout) {
  // Whatever the layout says, these start hidden. setTimeGiftTimer brings back the time gift, and
  // updateMenuBtnVisible decides on most of the others.
  for (const char* const button : {"Image_get_gold", "Image_TimeGift", "Image_comp", "Image_clowndesc",
                                   "Image_RegAward", "Image_liveness"})
    engine::setVisible(&layout, button, false);
  if (engine::Node* const light = layout.find("Image_get_gold/effect")) {
    light->setZ(-1);
    // 45 degrees in half a second make a full turn in four seconds.
    light->run(act::forever(act::rotateBy(0.5, 45)));
  }
  setRegAwardBtnTipsVisible(UserData::getInstance().newJoyDot);
  engine::setVisible(&layout, "Node_menu", true);
}

void RoomMenu::brush() {
  // As reset has marked the menu as closed, this toggle opens it, and it folds by itself later.
  popMenuTips();
  updateMenuBtnVisible();
}

void RoomMenu::popMenuTips() {
  constexpr double kStays = 5;
  engine::Node* const menu = engine::find(layout(), "Node_menu");
  if (!menu) return;
  if (isOpen_) return fold();
  isOpen_ = true;
  // Stops a fold that is still sliding, which would pull the menu the other way.
  menu->stopActions();
  turnArrow(*menu, true);
  // The fold comes 5.35 seconds after the tap: 0.35 for the slide and 5 for the stay.
  menu->run(act::sequence(
      {act::moveTo(kSlide, {kOut, menu->position().y}), act::wait(kStays), act::call([this] { fold(); })}));
}

void RoomMenu::fold() {
  // The node must exist: popMenuTips has checked it, and the timed call runs on the node itself.
  engine::Node* const menu = engine::find(layout(), "Node_menu");
  isOpen_ = false;
  // This also drops the waiting fold when the player closes the menu by hand; otherwise it could
  // shut a menu opened again shortly after.
  menu->stopActions();
  turnArrow(*menu, false);
  menu->run(act::moveTo(kSlide, {kIn, menu->position().y}));
}

void RoomMenu::updateMenuBtnVisible() {
  const UserData& user = UserData::getInstance();
  const bool isReviewed = user.iosReview != 0;
  const bool hasClown = FishData::getInstance().getRoomFishRefresh(FishMgr::getInstance().getRoomId()) >= 1;
  const bool offersContest = FishMgr::getInstance().roomRules().offersContests && !hasClown;
  // The reward takes the place of the contest button, so the two don't show together. A layout
  // without Image_RegAward keeps Image_comp. A room with clowns shows neither, nor does a review.
  const bool offersReward = offersContest && user.newJoyButton && engine::find(layout(), "Image_RegAward");
  engine::setVisible(layout(), "Image_get_gold", true);
  engine::setVisible(layout(), "Image_liveness", false);
  engine::setVisible(layout(), "Image_clowndesc", hasClown);
  engine::setVisible(layout(), "Image_RegAward", offersReward && !isReviewed);
  engine::setVisible(layout(), "Image_comp", offersContest && !offersReward && !isReviewed);
}

void RoomMenu::showPrix() {
  // Automatic shooting ends first, so that it doesn't go on behind the window.
  room().onCancelledShootForAuto();
  windows::open(windows::kPopPrix);
}

void RoomMenu::showQuick() {
  room().onCancelledShootForAuto();
  windows::open(windows::kPopTzsInfo);
}

void RoomMenu::showCompScene() {
  constexpr int kPrixSpace = 1, kQuickSpace = 2;
  const auto hours = [this](const char* node, int space) {
    engine::setText(picker_.node(), std::string("Panel_hall_compete/") + node + "/Text_time",
                    room_entry::stringToString(space));
  };
  engine::pictures::addSheet("compete.plist");
  // The hours are filled in after this, because they are written into the board that open has
  // made.
  if (!picker_.open("PopCompSelect.csb")) return;
  hours("Node_quick", kQuickSpace);
  hours("Node_prix", kPrixSpace);
}

void RoomMenu::setTimeGiftTimer(int seconds) {
  // At 0 or below the button goes and its old text stays unseen; at 1 it still shows.
  engine::setVisible(layout(), "Image_TimeGift", seconds >= 1);
  if (seconds >= 1) engine::setText(layout(), "Image_TimeGift/Timer", time3Str(seconds));
}

void RoomMenu::setRegAwardBtnTipsVisible(bool visible) {
  engine::setVisible(layout(), "Image_RegAward/Image_tips", visible);
}
