/*
 * Positions the hall's buttons so that hidden ones leave no gaps. The left and bottom groups take
 * visibility as they find it, so a button must be shown or hidden before its group is arranged.
 * The drawer at the right instead sets visibility itself, from the user data and from whether it
 * is open, and its size follows the number of buttons offered. The tips are placed last in each
 * step, when the buttons have their final positions.
 */
#include "hall/main/button_places.h"

#include <algorithm>
#include <iterator>
#include <span>

#include "core/host/java_bridge.h"
#include "core/player/user_data.h"
#include "core/scene/windows.h"
#include "engine/named_nodes.h"

namespace {

using Names = std::span<const char* const>;
using Places = std::span<const engine::Vec2>;

// The order here decides who moves up. With Image_vip hidden and the other four visible,
// Panel_noblegift takes {60, 490} and Image_Vipdisk {60, 190}; the place at {160, 290} is used
// only when all five are visible.
constexpr const char* kLeftButtons[] = {"Image_vip", "Panel_noblegift", "Image_firstcharge", "Image_Famous",
                                        "Image_Vipdisk"};
constexpr engine::Vec2 kLeftPlaces[] = {{60, 490}, {60, 390}, {60, 290}, {60, 190}, {160, 290}};
static_assert(std::size(kLeftPlaces) == std::size(kLeftButtons));

constexpr const char* kBottomButtons[] = {"Image_activity",  "Image_exc_fee", "Image_bag",
                                          "Image_btn_mail",  "Image_rank",    "Image_fsmelt",
                                          "Image_appstorepj"};
constexpr engine::Vec2 kBottomPlaces[] = {{50, 45},  {150, 45}, {250, 45}, {350, 45},
                                          {450, 45}, {550, 45}, {650, 45}};
// Another layout of the hall has its own.
constexpr engine::Vec2 kOtherBottomPlaces[] = {{260, 30}, {373, 30}, {487, 33}, {596, 30},
                                               {702, 30}, {813, 31}, {923, 30}};
static_assert(std::size(kBottomPlaces) == std::size(kBottomButtons) &&
              std::size(kOtherBottomPlaces) == std::size(kBottomButtons));

constexpr engine::Vec2 kDrawerPlaces[] = {{986, 487}, {916, 489}, {843, 489}};
constexpr engine::Vec2 kOutsideDrawer{1076, 490};

// Places are taken in order without a check for their end, so there must be at least as many as
// buttons; the assertions on the tables ensure that. A button that is missing or hidden uses up no
// place.
void closeUp(engine::Node* layout, Names buttons, Places places) {
  auto place = places.begin();
  for (const char* name : buttons) {
    engine::Node* button = engine::find(layout, name);
    if (button && button->isVisible()) button->setPosition(*place++);
  }
}

}  // namespace

ButtonPlaces::ButtonPlaces(SceneView& view, HallTips& tips) : view_(view), tips_(tips) {
  view.buttons({{"Image_FreeGold", BaseView::kPressSound, [this] { handleRightBottomBtn(); }}});
}

void ButtonPlaces::arrange() {
  setBottomBtnPos();
  setLeftBtnPos();
  setRightBtnPos();
}

void ButtonPlaces::setLeftBtnPos() {
  closeUp(view_.layout(), kLeftButtons, kLeftPlaces);
  tips_.setTipsBtnPos();
}

void ButtonPlaces::setBottomBtnPos() {
  constexpr engine::Vec2 kBesideOthers{147, 30};  // before the first of them
  const bool isOther = CppCallJava::getUiTag() == 1;
  closeUp(view_.layout(), kBottomButtons, isOther ? Places(kOtherBottomPlaces) : Places(kBottomPlaces));
  // The shop button isn't in the closing-up table, so it is moved separately, and on the usual
  // layout it stays where it is.
  if (engine::Node* shop = engine::find(view_.layout(), "Image_BtnBShop"); shop && isOther)
    shop->setPosition(kBesideOthers);
  tips_.setTipsBtnPos();
}

void ButtonPlaces::setRightBtnPos() {
  const UserData& user = UserData::getInstance();
  const struct {
    const char* name;
    bool isOffered;
  } buttons[] = {
      {"Image_MonthSign", !user.monthSignHidden},
      {"Image_BtnTimedRw", true},
      {"Image_invite", user.inviteButton},
  };
  static_assert(std::size(kDrawerPlaces) == std::size(buttons));
  engine::Node* layout = view_.layout();
  int offered = 0;
  // If the sign-in is hidden and the invitation is offered, the sign-in goes to kOutsideDrawer,
  // the timed reward to {986, 487} and the invitation to {916, 489}, and the drawer is sized for
  // two. An offered button that the layout lacks still keeps its place.
  for (const auto& [name, isOffered] : buttons) {
    if (engine::Node* button = engine::find(layout, name)) {
      button->setVisible(isOffered && drawerOpen_);
      button->setPosition(isOffered ? kDrawerPlaces[offered] : kOutsideDrawer);
    }
    if (isOffered) ++offered;
  }
  showDrawer(offered);
  tips_.setTipsBtnPos();
}

// The store's reviewer sees the sign-in alone.
void ButtonPlaces::handleRightBottomBtn() {
  if (UserData::getInstance().iosReview) {
    windows::open(windows::kPopMonthSign);
    return;
  }
  drawerOpen_ = !drawerOpen_;
  setRightBtnPos();
}

void ButtonPlaces::showDrawer(int buttons) {
  struct Look {
    engine::Size size;
    engine::Vec2 arrow;  // as a part of the size
  };
  constexpr Look kLooks[] = {
      {{110, 106}, {0.85f, 0.52f}}, {{183, 106}, {0.87f, 0.52f}}, {{256, 106}, {0.91f, 0.52f}}};
  static_assert(std::size(kLooks) == std::size(kDrawerPlaces));
  engine::Node* layout = view_.layout();
  engine::Node* drawer = engine::find(layout, "ImageRgBg");
  if (!drawer) return;
  // The count must be 1 to 3. It can't be 0, because Image_BtnTimedRw is offered unconditionally.
  const Look& look = kLooks[buttons - 1];
  drawer->setVisible(drawerOpen_);
  drawer->setSize(look.size);
  if (engine::Node* arrow = drawer->find("ImageArr")) arrow->setPositionPart(look.arrow);
}
