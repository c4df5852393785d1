/*
 * Leads from the hall to the contests, the side games and other halls. The competition panel and
 * the side games hide the hall's layout and room strip through `setMainCcsNodeVisible`, and their
 * closing must bring both back: `onClosed` does it for the side games, the callback `left` for the
 * panel.
 */
#include "hall/main/hall_doors.h"

#include <algorithm>
#include <functional>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "ui/kit/room_entry.h"
#include "ui/kit/window.h"

namespace {

constexpr int kPrixSpace = 1, kGoldDiamondSpace = 8;

void enterHall(int scene) {
  // Cleared before the switch, since the hall reads it when it is built again and would open the
  // window of an earlier return.
  UserData::getInstance().returnTarget = 0;
  SceneMgr::getInstance().UISwitchTo(scene);
}

std::string challengeName() {
  const std::string name = FishData::getInstance().getRoomName(UserData::getInstance().openChallengeRoom);
  return name.empty() ? "--" : name;
}

class CompetitionPanel final : public Window {
 public:
  CompetitionPanel() : Window({.openingSound = "", .pressScale = 0.9f}) {}
  bool init() override;

  // Starts as a function that does nothing, because `onExit` calls it unchecked and an empty
  // `std::function` would throw.
  std::function<void()> left = [] {};  // whoever has closed it

 protected:
  void onExit() override {
    Window::onExit();
    left();
  }

 private:
  void showHours(const std::string& contest, int space);
  void leave() {
    close();
    // Runs again in `onExit`, which also covers a panel removed in another way; whatever is put
    // into `left` must bear two calls.
    left();  // at once, not when it has gone
  }
};

bool CompetitionPanel::init() {
  engine::pictures::addSheet("compete.plist");
  if (!Window::init() || !setLayout("PopCompSelect.csb")) return false;
  engine::setText(layout(), "Panel_hall_compete/Node_quick/Text_time", challengeName());
  showHours("Node_prix", kPrixSpace);
  showHours("Node_gdh", kGoldDiamondSpace);
  buttons({
      {"Panel_hall_compete", "", [this] { leave(); }, kStill},
      {"Image_1", "", [] {}, kStill},  // the board
      {"Image_comp_quick_start", kPressSound, [] { windows::open(windows::kPopTzsInfo); }},
      {"Image_comp_prix_start", kPressSound, [] { windows::open(windows::kPopPrix); }},
      {"Image_comp_gdh_start", kPressSound, [] { enterHall(kGoldDiamondHall); }},
  });
  return true;
}

// Without hours there is no clock to name.
void CompetitionPanel::showHours(const std::string& contest, int space) {
  const std::string hours = room_entry::stringToString(space), place = "Panel_hall_compete/" + contest;
  engine::setText(layout(), place + "/Text_time", hours);
  engine::setVisible(layout(), place + "/Text_server_time", !hours.empty());
}

}  // namespace

HallDoors::HallDoors(SceneView& view, RoomStrip& rooms) : view_(view), rooms_(rooms) {
  view.buttons({
      {"Panel_Btn_Comp", BaseView::kPressSound, [this] { openCompetitions(); }},
      {"Panel_Btn_Extend", BaseView::kPressSound, [this] { openSideGames(); }},
      {"Panel_Btn_YRCX", BaseView::kPressSound, [] { enterHall(kDragonNestHall); }},
  });
  windows::onClosed(view, windows::kPopMiniGame, [this] { setMainCcsNodeVisible(true); });
}

void HallDoors::setMainCcsNodeVisible(bool visible) {
  if (view_.layout()) view_.layout()->setVisible(visible);
  rooms_.setVisible(visible);
}

void HallDoors::openCompetitions() {
  if (UserData::getInstance().iosReview) {
    windows::open(windows::kPopTzsInfo);
    return;
  }
  UserData::getInstance().lastRoomCard = rooms_.currentCard();
  showCompScene(false);
}

void HallDoors::openSideGames() {
  if (!isOpenMiniGame()) return view_.showNotice(texts::get("GUILD_NOTOPEN_TIPS"));
  // Hidden only if the window has opened, for it is its closing that shows the hall again.
  if (windows::open(windows::kPopMiniGame)) setMainCcsNodeVisible(false);
}

void HallDoors::showCompScene(bool underLoad) {
  if (const auto before = compScene_.lock()) before->removeSelf();
  const auto panel = engine::make<CompetitionPanel>();
  // Without a panel nobody would call `left`, so the hall must not be hidden yet.
  if (!panel) return;
  compScene_ = panel;
  panel->left = [this] { setMainCcsNodeVisible(true); };
  // Has to follow the removal of an earlier panel, whose `left` makes the hall visible.
  setMainCcsNodeVisible(false);
  underLoad ? view_.showUnderLoadPop(panel, false, false, 150) : view_.showPop(panel);
}

bool HallDoors::isOpenMiniGame() {
  // One entry other than 0 is enough: 0, 0, 1 is open, while an empty list is closed.
  return std::ranges::any_of(UserData::getInstance().sideGameOpen, [](int open) { return open != 0; });
}
