/*
 * Sets up the room and carries out what concerns several of its parts at once. The parts are made
 * first, then the panels that refer to them, then what a derived room adds, and last the view is
 * started. A network message passes isHeard() before the notices and the view's handlers get it.
 * The flags isLoggedIn, isMatchOver and isSentAway in the shared frame decide what is still let
 * through, refreshed or restored.
 */
#include "fishing/rooms/fish_alternate_normal.h"

#include "core/player/user_data.h"
#include "core/scene/scene_mgr.h"
#include "engine/stage.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "net/transport/net_state.h"

namespace {

constexpr char kTouchBlocker[] = "SET_TOUCH_ENABLE_LAYER";

}  // namespace

FishAlternateNormal::FishAlternateNormal()
    : FishAlternateNormal({.layout = "FishAlternateNor.csb",
                           .hasTasks = true,
                           .hasUnlocking = true,
                           .hasAwardPool = true,
                           .remindsOnLeaving = true}) {}

bool FishAlternateNormal::init() {
  setPressStyle({.scale = kStill});
  // Not in the constructor: there the virtual make methods of a derived room would not be reached
  // yet.
  makeParts();
  makePanels();
  addParts();
  return BaseView::init();
}

// Later lines dereference what earlier ones made, so their order is fixed: locking needs the skill
// bar and the shots, the torpedoes need the locking, and the skill use needs the skill bar,
// locking, sea skills and torpedoes.
void FishAlternateNormal::makeParts() {
  skillBar_ = makeSkillBar();
  shots_ = makeShots();
  locking_ = std::make_unique<Locking>(frame_, waits_, seats_, *skillBar_, *shots_);
  seaSkills_ = std::make_unique<SeaSkills>(frame_, seats_, *skillBar_, *shots_);
  torpedoes_ = std::make_unique<Torpedoes>(frame_, seats_, *skillBar_, *shots_, *locking_);
  skillUse_ = makeSkillUse();
  runningSkills_ =
      std::make_unique<RunningSkills>(frame_, seats_, *skillBar_, *locking_, *torpedoes_, *skillUse_);
  touches_ = std::make_unique<Touches>(frame_, seats_, *shots_, *skillBar_, *locking_, *torpedoes_);
  catches_ = makeCatches();
}

void FishAlternateNormal::makePanels() {
  const RoomKind& kind = frame_.kind;
  if (kind.hasUnlocking)
    unlock_ = std::make_unique<CannonUnlock>(frame_, seats_, *skillBar_, *shots_, *torpedoes_);
  // The desk task goes straight to RoomTasks; a kind without tasks doesn't have it made at all.
  if (kind.hasTasks) tasks_ = std::make_unique<RoomTasks>(frame_, seats_, sidePanels_, makeDeskTask());
  bosses_ = std::make_unique<Bosses>(frame_, seats_, sidePanels_, *skillBar_, gold_);
  if (kind.hasAwardPool) pool_ = std::make_unique<AwardPool>(frame_, seats_);
  bonus_ = std::make_unique<BonusGames>(frame_, seats_, *catches_, gold_);
  // unlock_ may be null, so it goes as a pointer. It must be made before this line, or the exit
  // would be given null even in rooms that have one.
  exit_ = std::make_unique<RoomExit>(frame_, seats_, unlock_.get(), relief_);
}

std::unique_ptr<SkillBar> FishAlternateNormal::makeSkillBar() {
  return std::make_unique<SkillBar>(frame_, seats_);
}
std::unique_ptr<Shots> FishAlternateNormal::makeShots() {
  return std::make_unique<Shots>(frame_, seats_, waits_, gold_);
}
std::unique_ptr<SkillUse> FishAlternateNormal::makeSkillUse() {
  return std::make_unique<SkillUse>(frame_, seats_, *skillBar_, *locking_, *seaSkills_, *torpedoes_);
}
std::unique_ptr<Catches> FishAlternateNormal::makeCatches() {
  return std::make_unique<Catches>(frame_, seats_, *shots_, *locking_, *torpedoes_, gold_, diamonds_);
}
std::unique_ptr<DeskTask> FishAlternateNormal::makeDeskTask() {
  return std::make_unique<DeskTask>(frame_, seats_, sidePanels_, *skillBar_);
}

// Without it a lost connection would lead back to the hall's server.
int FishAlternateNormal::serverType() const {
  return SceneMgr::getServerTypeByRoomId(UserData::getInstance().roomId);
}

bool FishAlternateNormal::isConnected() const {
  return ServerSocket > 0;
}

bool FishAlternateNormal::isSelectionRoom() const {
  return FishMgr::getInstance().roomRules().isSelection;
}
bool FishAlternateNormal::isDragonNestRoom() const {
  return FishMgr::getInstance().roomRules().fightsDragons;
}

void FishAlternateNormal::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  if (event == engine::kBegan) {
    frame_.isWidgetPressed = true;
    seats_.showUserPop(kBottomLeft, false);
    skillUse_->touchUseSkill(sender);
  } else if (event != engine::kMoved) {
    // Reached by whatever is neither a press nor a move, so moving a finger doesn't end the press.
    frame_.isWidgetPressed = false;
  }
  BaseView::onTouch(sender, event);
}

// The player's own panel and the torpedoes lie there.
void FishAlternateNormal::ownRowOpens() {
  seats_.showUserPop(kBottomLeft, false);
  torpedoes_->setTorpedoBulletBtnVisible(false);
}

void FishAlternateNormal::onHandle(const FishMsg& message) {
  if (!isHeard(message)) return;
  notices_.handleNoticeWithGoods();
  BaseView::onHandle(message);
  // True when a handler just called has ended the match; later messages don't get past isHeard().
  if (!frame_.isMatchOver) return;
  waits_.hideAll();  // this was the last message: what the player still waits for won't come
  removeLoading();
}

// Before the login only its reply counts, after a match nothing.
bool FishAlternateNormal::isHeard(const FishMsg& message) const {
  if (message.kind != MsgKind::network || message.network.status != 1 || frame_.isMatchOver) return false;
  return frame_.isLoggedIn || message.network.message().id() == mtPtclLoginRoom_resp::kId;
}

void FishAlternateNormal::updateUserInfo() {
  if (frame_.isLoggedIn) frame_.tell(&RoomPart::refresh);
}

// The player is asked what to do; the countdown of an overlay would decide for him.
void FishAlternateNormal::onNetStateChange(int state) {
  constexpr int kBack = 1;
  if (state != kBack) waits_.hideAll();
}

void FishAlternateNormal::beSentAway() {
  beLeft();
  // Makes ifNeedRestore() answer no, as the end of a match does.
  frame_.isSentAway = true;
  onCancelledShootForAuto();
  onCancleLocking();
  waits_.hideAll();  // the countdown of an overlay would lead him out before he has read why
}

// The game may end here: what was said goes out first.
void FishAlternateNormal::onExit() {
  beLeft();
  if (engine::stage::hasEnded()) SceneMgr::getInstance().disconnect();
  BaseView::onExit();
}

// What he has won is his already; the coins on the screen no longer hold it back.
void FishAlternateNormal::clearUserInfoArray() {
  worldMarks().g_CountSelfFishingGoldCnt = worldMarks().g_CountSelfGoldAnimation = 0;
  gold_.clear();
  diamonds_.clear();
  // The refresh comes last, when nothing is held back any more.
  updateUserInfo();
}

// A seat below 0 means the cannons of all seats, 2 means seat 2 alone; empty seats are skipped.
// The fish must be held by a shared_ptr, or shared_from_this() throws.
void FishAlternateNormal::clearSilentFish(FishObject& fish, int seat) {
  for (int each = 0; each < kSeats; ++each)
    if (PaoTai* const cannon = seats_.cannon(each); cannon && (seat < 0 || seat == each))
      cannon->buffs.cleanSilentCaster(fish.shared_from_this());
}

// The flag reads as touches enabled: true takes the blocker away, false lays one over the room. A
// second false finds it by name and adds none, so one true undoes several.
void FishAlternateNormal::setTouchEnableLayer(bool on) {
  constexpr int kAbovePanels = 100;
  engine::Node* const blocker = child(kTouchBlocker);
  if (on && blocker) blocker->removeSelf();
  if (on || blocker) return;
  const auto layer = std::make_shared<engine::Layer>();
  layer->setName(kTouchBlocker);
  engine::blockTouches(*layer);
  add(layer, kAbovePanels);
}
