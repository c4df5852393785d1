/*
 * Looks up a pressed hall widget by its name and runs what belongs to it. pressed handles the
 * touch feedback and drops releases that follow too closely; act then searches two tables, one of
 * functions to call and one of windows to open. A name in neither table has no action, though its
 * tip is still told of the press. A new button needs a row in one of the tables, under the name
 * that its widget has in the layout.
 */
#include "hall/main/button_presses.h"

#include <algorithm>
#include <iterator>

#include "core/host/java_bridge.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "core/util.h"
#include "hall/main/game_main.h"
#include "ui/kit/player_page.h"

namespace {

constexpr const char* kCompetitionPanel = "Panel_hall_compete";

void showActivities(GameMain& hall) {
  const auto activities = hall.activities();
  // With nothing to show, the web page opens instead. The empty second part of the offer means
  // that nothing has to follow when the window is closed.
  if (activities.empty())
    hall.showWebNormalActivity();
  else
    windows::open(windows::kPopActivityUI, ActivityOffer{activities, {}});
}

void buy(GameMain&) {
  SceneMgr::getInstance().popBaseViewBuy();
}

void buyFirstOffer(GameMain& hall) {
  if (!UserData::getInstance().firstChargeIsTimedGift) return buy(hall);
  SceneMgr::getInstance().setFirstToTimedGift(true);
  SceneMgr::getInstance().sendGetTimedGift();
}

void openTimedReward(GameMain& hall) {
  // The checking stops only if the window has opened; after a failed attempt it goes on.
  if (windows::open(windows::kPopTimedReward)) hall.stopCheckTimedReward();
}

void openDrawer(GameMain& hall) {
  if (UserData::getInstance().iosReview)
    windows::open(windows::kPopMonthSign);
  else
    hall.handleRightBottomBtn();
}

// The action is a plain function pointer, so a lambda in the table can't capture anything and gets
// the hall as its argument.
struct Press {
  const char* name;
  void (*act)(GameMain&);
};
constexpr Press kPresses[] = {
    {"Image_gold_charge", buy},
    {"Image_BtnBShop", buy},
    {"Image_diamond_charge", buy},
    {"Image_firstcharge", buyFirstOffer},
    {"Image_activity", showActivities},
    {"Image_notice", showActivities},
    {"Image_quick_start", [](GameMain& hall) { hall.quickStart(); }},
    {"Image_backlogin", [](GameMain& hall) { hall.showMainBackLogin(); }},
    {"Image_alms", [](GameMain& hall) { hall.claimRelief(); }},
    {kCompetitionPanel, [](GameMain& hall) { hall.closeCompScene(); }},
    {"Image_comp_gdh_start", [](GameMain& hall) { hall.enterGoldDiamondHall(); }},
    {"Panel_Btn_YRCX", [](GameMain& hall) { hall.enterDragonNestHall(); }},
    {"Panel_Btn_Extend", [](GameMain& hall) { hall.openSideGames(); }},
    {"Panel_Btn_Comp", [](GameMain& hall) { hall.openCompetitions(); }},
    {"Image_Vipdisk", [](GameMain& hall) { hall.showVipDisk(); }},
    {"Image_appstorepj", [](GameMain& hall) { hall.showAppStorePJ(); }},
    {"Image_TencentV", [](GameMain&) { CppCallJava::openYsdkVip(); }},
    {"Image_BtnTimedRw", openTimedReward},
    {"Image_FreeGold", openDrawer},
};

struct Opening {
  const char* name;
  windows::Name<> window;
};
constexpr Opening kOpenings[] = {
    {"Image_vip", windows::kVipPop},
    {"Panel_noblegift", windows::kPopMonthCard},
    {"Image_bag", windows::kPopBag},
    {"Image_top_icon", windows::kPopBag},
    {"Image_btn_mail", windows::kMailShow},
    {"Image_fsmelt", windows::kPopMelt},
    {"Image_more", windows::kSetPop},
    {"Image_set", windows::kSetPop},
    {"Image_comp_quick_start", windows::kPopTzsInfo},
    {"Image_comp_prix_start", windows::kPopPrix},
    {"Image_rank", windows::kPopHallRank},
    {"Image_invite", windows::kInviteMain},
    {"Image_RegAward", windows::kPopNew7Joy},
    {"Image_MonthSign", windows::kPopMonthSign},
    {"Image_Famous", windows::kPopRankFamous},
};

template <class Entry, size_t N>
const Entry* find(const Entry (&table)[N], const std::string& name) {
  // The name is a std::string, so the comparison with the table goes by text and not by pointer.
  const auto found = std::ranges::find(table, name, &Entry::name);
  return found == std::end(table) ? nullptr : &*found;
}

void act(GameMain& hall, const std::string& name) {
  const Press* press = find(kPresses, name);
  const Opening* opening = find(kOpenings, name);
  if (!press && !opening) return;
  // The competition panel stays silent here, just as it keeps its size in pressed.
  if (name != kCompetitionPanel) MusicMgr::getInstance().playSoundEffet("btn1.ogg");
  // The cast gives both branches the type void, which the conditional needs because opening a
  // window returns a result.
  press ? press->act(hall) : static_cast<void>(windows::open(opening->window));
}

}  // namespace

void ButtonPresses::pressed(engine::Widget& sender, engine::TouchEvent event) {
  const bool isStill = sender.name() == "Image_1" || sender.name() == kCompetitionPanel;
  if (event == engine::kBegan && !isStill) sender.setScale(0.9f);
  // The size is restored before the check for quick presses and also when a touch is cancelled;
  // otherwise a button could stay shrunk.
  if (event == engine::kEnded || event == engine::kCancelled) sender.setScale(1);
  // isTooSoon notes the time, so it must be asked on release alone. If it also ran when the touch
  // began, a quick tap would block its own release.
  if (event != engine::kEnded || isTooSoon()) return;
  hall_.tipPressed(sender);
  act(hall_, sender.name());
}

// The clock may have been set back since the last press.
bool ButtonPresses::isTooSoon() {
  constexpr std::int64_t kPause = 250'000;  // microseconds
  const std::int64_t now = Util::getTime(), passed = now - lastPress_;
  // A refused press doesn't restart the pause. After a press at 1,000,000, one at 1,200,000 is
  // refused, and one at 1,260,000 is accepted because 260,000 have passed since the first. A
  // negative difference is accepted too, or a clock set back would block the buttons.
  if (passed >= 0 && passed < kPause) return true;
  lastPress_ = now;
  return false;
}

void ButtonPresses::showVipDisk() {
  windows::open(windows::kPopLotteryDisk);
}

void ButtonPresses::showWebNormalActivity() {
  player_page::open("URL_NOTICE", "ANY_NOTICE", "word_webview_act.png");
}
