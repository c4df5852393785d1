/*
 * Runs the hall of the dragon nest: the constructor registers buttons and reply handlers, reInit
 * hands the layout to the parts and sends the requests, and the replies fill the screen as they
 * arrive. The hall's reply brings gold, diamonds, progress and rooms; rooms_ then selects the
 * first room and makes desks_ ask for its desks. Gold and diamonds are kept in UserData, from
 * which updateUserInfo shows them.
 */
#include "hall/dragon/dragon_nest_hall.h"

#include <array>

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "core/scene/windows.h"
#include "engine/named_nodes.h"
#include "hall/dragon/nest_rules.h"
#include "ui/base_scene.h"
#include "ui/kit/player_page.h"
#include "ui/kit/room_entry.h"

namespace {

// The buttons that the server's tips speak of, by their number from 17 on.
constexpr int kFirstGuided = 17;
// The order is the mapping: 17 stands for Image_BtnLevelUp and 21 for Image_BtnActivity, so a name
// put in between would shift those behind it.
constexpr std::array kGuided{"Image_BtnLevelUp", "Image_BtnBox", "Image_BtnRank", "Image_BtnHelp",
                             "Image_BtnActivity"};

// The fields argument and waitsEachTime are not set here and so are 0 and false: the repeated
// requests, 10 seconds apart, go out without the wait layer. The pool widget is null likewise, so
// these desks show no pool.
constexpr DeskKind kDesks{
    .request = 81,
    .pause = 10,
    .list = "ListView_SelectDesk",
    .hint = "Sprite_Tips",
    .cells = {"Image_SelectDesk_1", "Image_SelectDesk_2"},
    .widgets = {"AtlasLabel_DeskID", "AtlasLabel_PlayerNum", "LoadingBar_PlayerPro", "Image_FullPlayer"}};

}  // namespace

std::shared_ptr<RunningScene> DragonNestHall::createScene() {
  return BaseScene::create(engine::make<DragonNestHall>());
}

DragonNestHall::DragonNestHall()
    : SceneView({.layout = "DragonNestHall.csb",
                 .stateCode = 31,
                 .music = "den_ui_bgm.ogg",
                 .loadingLayout = "LoadingDragon.csb",
                 .resGroup = kDragonRes}),
      desks_(*this, kDesks,
             [this](int roomId, int) { return !room_entry::refuse(*this, room_entry::checkRoom(roomId)); }),
      guide_(true, [this](int button) { return guidedButton(button); }) {
  addButtons();
  onReply<mtPtclDragonHall_resp>([this](const auto& reply) { dealDragonHall(reply); });
  onSuccess<mtPtclDragonBox_resp>([this](const auto& reply) { dealDragonBox(reply); },
                                  [this](int result) {
                                    if (!getNowHasPops()) showFailure(result);  // else the window tells
                                  });
}

// Whoever comes from the fishing room has everything up to date.
bool DragonNestHall::needsUpdate() const {
  return SceneMgr::getInstance().getlastSceneType() != kFishingRoom;
}

// The lists must be taken before the hall's data is asked for, since rooms_.show drops a reply
// that finds no list. player_.init blanks the left side until the replies arrive.
void DragonNestHall::reInit() {
  updateUserInfo();
  player_.init();
  rooms_.take(layout());
  desks_.take(layout());
  engine::setVisible(layout(), "Image_BtnBox/Image_tips", false);
  if (UserData::getInstance().iosReview) hideForReview();
  engine::subscribe(*this, events::kAnswerMissed,
                    [this](const engine::Event&) { player_.sendGetDragonUserInfo(); });
  guide_.setBubble(layout()->find("Image_ActivityTips"));
  guide_.showNext();
  sendGetDragonHallInfo();
  player_.sendGetDragonUserInfo();
  sendGetDragonBox();
}

void DragonNestHall::addButtons() {
  // The progress is read when a button is pressed; at the time the buttons are added it is still
  // 0.
  const auto levelUp = [this] { windows::open(windows::kPopDragonLvUp, player_.progress()); };
  buttons({
      {"Image_DnHallClose", kCloseSound, [this] { leave(); }},
      {"Image_SkillShiled", kPressSound, levelUp},
      {"Image_SkillClean", kPressSound, levelUp},
      {"Image_SkillHeal", kPressSound, levelUp},
      {"Image_BtnLevelUp", kPressSound, levelUp},
      {"Image_Quick", kPressSound, [this] { playNow(); }},
      {"Image_BtnBox", kPressSound, [] { windows::open(windows::kPopDragonBox); }},
      {"Image_BtnRank", kPressSound, [] { windows::open(windows::kPopDragonRank); }},
      {"Image_BtnHelp", kPressSound, [] { windows::open(windows::kPopDragonHelp); }},
      {"Image_BtnActivity", kPressSound,
       [] { player_page::open("URL_DNACT", "ANY_DNACT", "word_webview_dragon_act.png", true); }},
  });
}

void DragonNestHall::hideForReview() {
  engine::setVisible(layout(), "Image_BtnRank", false);
  if (auto* help = layout()->find("Image_BtnHelp")) help->setPosition(286, 52);
  if (auto* activity = layout()->find("Image_BtnActivity")) activity->setPosition(396, 52);
}

void DragonNestHall::onPress(engine::Widget& sender) {
  guide_.pressed(sender);
}

// Number 19 gives index 2, Image_BtnRank; 16 gives −1 and is turned away, as is 22 with index 5.
// An empty Button also comes back when the layout or the node isn't there.
ButtonGuide::Button DragonNestHall::guidedButton(int button) const {
  constexpr engine::Vec2 kAbove{0, 40};
  const int index = button - kFirstGuided;
  if (!layout() || index < 0 || index >= std::ssize(kGuided)) return {};
  engine::Node* node = layout()->find(kGuided[index]);
  if (!node) return {};
  // A node's position is relative to its parent, so the parent converts it; the 40 upwards are
  // added afterwards, in design coordinates.
  return {node, node->parent()->toDesign(node->position()) + kAbove};
}

void DragonNestHall::updateUserInfo() {
  const UserData& user = UserData::getInstance();
  widgets::setNumber(layout(), "Node_Top/AtlasLabel_CoinNum", user.getPropNum(kGold));
  widgets::setNumber(layout(), "Node_Top/AtlasLabel_DiamondNum", user.getPropNum(kDiamond));
}

// Messages that come before the layout exists are dropped, because the reply handlers write into
// it; reInit asks for the hall's data anew once it is there.
void DragonNestHall::onHandle(const FishMsg& message) {
  if (layout()) SceneView::onHandle(message);
}

void DragonNestHall::sendGetDragonHallInfo() {
  SceneMgr::getInstance().ask(mtPtclDragonHall_invoke{});
}

void DragonNestHall::dealDragonHall(const mtPtclDragonHall_resp& reply) {
  if (reply.sResult != OK)
    return showFailure(reply.sResult, [] { SceneMgr::getInstance().UISwitchTo(kMainHall); });
  UserData& user = UserData::getInstance();
  user.setPropNum(kGold, reply.iGoldNum);
  user.setPropNum(kDiamond, reply.iDiamondNum);
  updateUserInfo();
  player_.showProgress(reply.usProgressName);
  // Without rooms, rooms_.show returns at once and chooses none, so desks_.room() stays 0 on a
  // first visit. playNow then uses this flag to tell the player why nothing happens.
  isClosed_ = reply.ucValidRoomNum == 0;
  rooms_.show(reply);
}

// Without desks the server has not answered yet, or was away.
void DragonNestHall::playNow() {
  // The order of the cases matters: known desks are entered at once, a chosen room without desks
  // is asked for again behind the wait layer, and only without a room is the hall itself asked.
  if (!desks_.isEmpty()) return desks_.enterQuickDesk();
  if (desks_.room() != 0) return desks_.showRoom(desks_.room(), true);
  if (isClosed_) showFailure(FAIL_ROOM_NO_OPEN);
  request(mtPtclDragonHall_invoke{});  // it may have opened
}

void DragonNestHall::sendGetDragonBox() {
  SceneMgr::getInstance().ask(mtPtclDragonBox_invoke{});
}

void DragonNestHall::dealDragonBox(const mtPtclDragonBox_resp& reply) {
  engine::setVisible(layout(), "Image_BtnBox/Image_tips", nest_rules::boxesWait(reply));
}

void DragonNestHall::leave() {
  UserData::getInstance().returnTarget = 0;
  SceneMgr::getInstance().UISwitchTo(kMainHall);
}
