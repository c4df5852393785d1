/*
 * Turns what the server pushes about bosses and the jackpot into side panels, countdowns and
 * effects. The constructor binds buttons and pushes to handlers; after that the pushes drive the
 * clown and the jackpot, while callers outside start and stop the boss of the tide. The panels
 * double as state: a boss counts as present while its panel is up. The counters in sets_ number
 * the sets of each seat, and the effects are added and removed under that number, so both sides
 * must use the same value.
 */
#include "fishing/rooms/bonus/bosses.h"

#include <algorithm>
#include <iterator>
#include <span>

#include "core/player/user_data.h"
#include "core/scene/windows.h"
#include "core/texts.h"
#include "engine/named_nodes.h"
#include "engine/timers.h"
#include "fishing/rooms/bonus/clown_info.h"
#include "fishing/rooms/catch_rules.h"
#include "fishing/world/effects/effect_layer.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/fish_layer.h"
#include "fishing/world/fish_mgr.h"
#include "fishing/world/marks.h"
#include "net/protocol/ranks.h"
#include "ui/kit/effects.h"

namespace act = engine::act;

namespace {

constexpr engine::Vec2 kMiddle{568, 320};
constexpr char kComing[] = "Image_ClownBossComing", kShowComing[] = "showClownBossComing";

EffectLayer* effectLayer() {
  return FishMgr::getInstance().effectLayer();
}

// Room 1 has no jackpot panel, so load and brush leave it out there.
bool hasJackpot() {
  constexpr int kBeginners = 1;
  return FishMgr::getInstance().getRoomId() != kBeginners;
}

// The fish may be gone by the time its reward is shown; the effect then starts from the middle.
engine::Vec2 placeOf(const FishPtr& fish) {
  return fish ? fish->position() : kMiddle;
}

// Words that unfold in the middle of the sea and fold again.
void playLeaveTips(const char* picture, double delay) {
  constexpr int kOnTop = 1000;
  constexpr double kUnfolds = 0.2, kStays = 1;
  if (!effectLayer()) return;
  const auto words = effects::addPicture(*effectLayer(), kMiddle, picture);
  words->setZ(kOnTop);
  // Starts flat, with no height. With a delay of 0.5 the words open until 0.7, stay until 1.7 and
  // are folded and removed at 1.9 seconds.
  words->setScale(1, 0);
  words->run(act::sequence({act::wait(delay), act::scaleTo(kUnfolds, 1), act::wait(kStays),
                            act::scaleTo(kUnfolds, 1, 0), act::removeSelf()}));
}

// Reads as many bytes as Kinds holds, so the pointer must have that many behind it.
clown::Kinds kindsOf(const std::uint8_t* four) {
  clown::Kinds kinds;
  std::copy_n(four, kinds.size(), kinds.begin());
  return kinds;
}

}  // namespace

mtPtclClownBoss interceptTrack(mtPtclClownBoss boss) {
  // Both numbers are bounded first, by the array and then by the count, so the copy stays inside
  // kTrack. With 5 segments and a cut of 2, segments 2 to 4 move to 0 to 2 and the count becomes
  // 3.
  const int count = std::min<int>(boss.ucTrackNum, std::size(boss.kTrack));
  const int behind = std::min<int>(boss.ucCutTrack, count);
  std::copy(boss.kTrack + behind, boss.kTrack + count, boss.kTrack);
  boss.ucTrackNum = static_cast<std::uint8_t>(count - behind);
  // The cut is used up; a second call would otherwise drop further segments.
  boss.ucCutTrack = 0;
  return boss;
}

Bosses::Bosses(RoomFrame& frame, Seats& seats, SidePanels& sidePanels, SkillBar& skillBar, Purse& gold)
    : RoomPart(frame), seats_(seats), sidePanels_(sidePanels), skillBar_(skillBar), gold_(gold) {
  const auto jackpot = [this] { showPrompt(SidePanel::jackpot); };
  const auto fishBoss = [this] { showPrompt(SidePanel::fishBoss); };
  view().buttons({
      {"Image_BtnCaijin", BaseView::kPressSound, jackpot},
      {"Image_BtnCaijinTips", BaseView::kPressSound, jackpot},
      {"Image_BtnFishBoss", BaseView::kPressSound, fishBoss},
      {"Image_BtnFishBossTips", BaseView::kPressSound, fishBoss},
      {"Image_clowndesc", BaseView::kPressSound, [this] { showClownBossRwDesc(); }, BaseView::kShrinks},
  });
  view().onPush<mtDeskSIBeautyMoney>([this](const auto& jackpotNow) {
    jackpot_ = jackpotNow.iGold;
    updateCaijinFishNum();
  });
  // Both commands carry the same structure, so one handler serves them and tells the bosses apart
  // by usBossId.
  for (const mteCmdDeskId coming : {E_CMD_FL_DESK_BOSS_COMING, E_CMD_FL_DESK_CLOWN_COMING})
    view().onPush<mtDeskSIBossComing>(coming, [this](const auto& boss) { dealDeskSIBossComing(boss); });
  // A clown that has just been added is announced; one that is merely reported as current, below,
  // is not.
  view().onPush<mtDeskSIClownBossCur>(E_CMD_FL_DESK_CLOWN_ADD,
                                      [this](const auto& boss) { dealDeskSIClownBossCur(boss, true); });
  view().onPush<mtDeskSIClownBossCur>(E_CMD_FL_DESK_CLOWN_CUR,
                                      [this](const auto& boss) { dealDeskSIClownBossCur(boss, false); });
  view().onPush<mtDeskSIClownBossRewards>([this](const auto& won) { dealDeskSIClownBossRewards(won); });
  view().onPush<mtDeskSIClownBossTreasures>([this](const auto& won) { dealDeskSIClownBossTreasures(won); });
  view().onPush<mtDeskSIClownBossEnd>([this] { dealDeskSIClownBossEnd(); });
  // The window hears the next ones itself.
  view().onPush<mtPtclClownRankList_bc>(mtPtclClownRankList_bc::kPush, [](const auto& ranks) {
    if (!windows::isOpen(windows::kPopClownRank)) windows::open(windows::kPopClownRank, ranks);
  });
}

void Bosses::reset() {
  for (Timed* const time : {&fishBossLeaves_, &clownLeaves_, &clownComes_}) stop(*time);
  // The delayed appearance is a timer of its own, which stop does not cancel.
  engine::cancel(view(), kShowComing);
  sets_ = {};
  jackpot_ = 0;
}

void Bosses::load() {
  if (!hasJackpot()) return;
  sidePanels_.prepare(SidePanel::jackpot);
  describe(SidePanel::jackpot, "CAIJIN_FISH_TIPS");
  updateCaijinFishNum();
}

void Bosses::brush() {
  constexpr float kAfter = 0.7f;
  if (hasJackpot()) sidePanels_.offer(SidePanel::jackpot, kAfter);
}

// Who is there the server tells anew, but not who comes.
void Bosses::clear() {
  stopFishBossLeaveTimer();
  stopClownBossLeaveTimer();
}

void Bosses::playerLeft(int seat) {
  // Only the effects of the set in progress go. The count of the seat stays, and later sets go on
  // from it.
  if (effectLayer() && 0 <= seat && seat < kSeats)
    effectLayer()->clown.removeClownBossReward(seat, sets_[static_cast<std::size_t>(seat)]);
}

// Panels.

// Shows the time left on the panel until it is over.
void Bosses::countDown(Timed& time, double seconds, const std::string& panel, std::function<void()> over) {
  constexpr double kInterval = 0.5;
  // The name of the panel is copied, because the timer calls this long after the argument is gone.
  const auto show = [this, &time, panel] {
    engine::setText(engine::find(layout(), panel), "NumTimer", time2Str(time.left.seconds()));
  };
  time.left.start(std::max(0.0, seconds));
  show();
  // With zero or negative seconds the panel shows the time once and no timer is started.
  if (!time.left.running()) return stop(time);
  engine::every(view(), time.timer, kInterval, [this, &time, show, over = std::move(over)](double) {
    const bool isOver = time.left.tick();
    show();
    if (!isOver) return;
    // Called before stop, since stop cancels the very timer that is running this function.
    if (over) over();
    stop(time);
  });
}

void Bosses::stop(Timed& time) {
  time.left.stop();
  engine::cancel(view(), time.timer);
}

// Hides the bubble until somebody asks for it. A null text leaves TextDesc as the layout has it,
// and the background is seen only if setRoomDescInfo reports something to show.
void Bosses::describe(SidePanel panel, const char* text) const {
  engine::Node* const node = sidePanels_.widget(panel);
  engine::setVisible(node, "NodeText", false);
  if (text) engine::setText(node, "TextDesc", texts::get(text));
  engine::setVisible(node, "SpriteRbg", seats_.setRoomDescInfo(engine::find<engine::Text>(node, "TextRoom")));
}

void Bosses::showPrompt(SidePanel panel) const {
  constexpr double kStays = 3;
  engine::Node* const bubble = engine::find(sidePanels_.widget(panel), "NodeText");
  // A second press while the bubble is visible does nothing, so no second sequence can hide it too
  // early.
  if (!bubble || bubble->isVisible()) return;
  bubble->setVisible(true);
  bubble->run(act::sequence({act::wait(kStays), act::hide()}));
}

void Bosses::updateCaijinFishNum() const {
  engine::setNumber(sidePanels_.widget(SidePanel::jackpot), "NumCaijin", jackpot_);
}

// The boss of the tide.

void Bosses::showFishBossRestLeave(float seconds) {
  // A repeated call while the panel is up is ignored and does not restart the countdown.
  if (hasFishBoss()) return;
  sidePanels_.come(SidePanel::fishBoss);
  // Comes after the change of the panel, here as in stopFishBossLeaveTimer, because hasFishBoss
  // answers from the panel.
  skillBar_.judgeSkillBtnIsGray();
  describe(SidePanel::fishBoss, "NAJIA_FISH_TIPS");
  // No callback is given: at zero the clock stops, but the panel stays up until
  // stopFishBossLeaveTimer is called.
  countDown(fishBossLeaves_, seconds, "Image_BtnFishBoss");
}

void Bosses::stopFishBossLeaveTimer() {
  if (!hasFishBoss()) return;
  stop(fishBossLeaves_);
  sidePanels_.go(SidePanel::fishBoss);
  skillBar_.judgeSkillBtnIsGray();
}

void Bosses::playFishBossLeaveTips() {
  playLeaveTips("fishboss_leave.png", 0.5);
}

// The clown comes and leaves.

void Bosses::dealDeskSIBossComing(const mtDeskSIBossComing& boss) {
  // The countdown needs no effect layer, so it comes before that check; only the announcements
  // depend on the layer.
  if (boss.usBossId == kClownKing) showClownBossComingRestLeave(boss.iLeftTime);
  if (!effectLayer()) return;
  if (boss.usBossId != kClownKing)
    effectLayer()->events.addBosscoming(boss.usBossId);
  else if (boss.ucComing == 1)
    effectLayer()->events.addClownBosscoming(false);
}

void Bosses::showClownBossComingRestLeave(int seconds) {
  constexpr double kAfter = 1;
  // No time left means that he is no longer coming, so a countdown that still runs is ended too.
  if (seconds <= 0) return stopClownBossComingTimer();
  countDown(clownComes_, seconds, kComing, [this] { engine::setVisible(layout(), kComing, false); });
  // The panel appears a second later, and only if the countdown still runs by then; otherwise it
  // would come up with nothing left to hide it.
  engine::once(view(), kShowComing, kAfter,
               [this] { engine::setVisible(layout(), kComing, clownComes_.left.running()); });
}

void Bosses::stopClownBossComingTimer() {
  stop(clownComes_);
  engine::cancel(view(), kShowComing);
  engine::setVisible(layout(), kComing, false);
}

void Bosses::dealDeskSIClownBossCur(const mtDeskSIClownBossCur& boss, bool isNew) {
  // The panel being up marks a clown that is already known. A further push then skips this block,
  // so he is not added, timed or announced twice, and only the rewards below are refreshed.
  if (!sidePanels_.isUp(SidePanel::clownBoss)) {
    FishMgr::getInstance().addGlobalBoss(interceptTrack(boss.kClownBoss));
    // From here on he counts as present, so the countdown to his coming must not go on beside the
    // one to his leaving.
    stopClownBossComingTimer();
    showClownBossRestLeave(boss.kClownBoss.iLeftTime);
    if (isNew && effectLayer()) effectLayer()->events.addClownBosscoming(true);
  }
  if (!effectLayer()) return;
  for (int seat = 0; seat < kSeats; ++seat) {
    const int set = sets_[static_cast<std::size_t>(seat)];
    // Removed before being added, so that a repeated push replaces the pictures of a seat instead
    // of doubling them.
    effectLayer()->clown.removeClownBossReward(seat, set);
    // The rewards of all seats lie in one row, four to a seat: those of seat 2 begin at index 8.
    effectLayer()->clown.addCurClownBossReward(seat, set, kindsOf(boss.aucSeatRewards + 4 * seat));
  }
}

void Bosses::showClownBossRestLeave(int seconds) {
  sidePanels_.come(SidePanel::clownBoss);
  describe(SidePanel::clownBoss, nullptr);
  countDown(clownLeaves_, seconds, "Image_BtnClownBoss");
}

void Bosses::stopClownBossLeaveTimer() {
  // Without the panel there is no countdown to stop, and the counters stay untouched.
  if (!sidePanels_.isUp(SidePanel::clownBoss)) return;
  stop(clownLeaves_);
  // The next clown begins with set 0 at every seat.
  sets_ = {};
  sidePanels_.go(SidePanel::clownBoss);
}

void Bosses::dealDeskSIClownBossEnd() {
  // The fish goes even if the panel is not up, as the guard in stopClownBossLeaveTimer covers only
  // the panel, its countdown and the counters.
  FishMgr::getInstance().removeGlobalBoss();
  stopClownBossLeaveTimer();
  if (effectLayer()) effectLayer()->clown.removeAllClownBossReward();
  playLeaveTips("clown_leave_tips.png", 1);
}

// What he pays.

void Bosses::dealDeskSIClownBossRewards(const mtDeskSIClownBossRewards& won) {
  const FishLayer* const sea = FishMgr::getInstance().fishLayer();
  if (won.ucSeatId >= kSeats || !sea || !effectLayer()) return;
  // Belongs to the set in progress. The counter moves on only when the treasures of that set
  // arrive.
  effectLayer()->clown.addClownBossReward(won.ucSeatId, sets_[won.ucSeatId], kindsOf(won.aucRewards),
                                          won.ucRewardNum, placeOf(sea->getFishObject(won.uiFishID)));
}

void Bosses::dealDeskSIClownBossTreasures(const mtDeskSIClownBossTreasures& won) {
  if (won.ucSeatId >= kSeats) return;
  // The old value goes to showTreasures and the counter moves on at once. For the third set it
  // passes 2 and leaves 3, so rewards arriving during the animation already belong to the next
  // set.
  showTreasures(won, sets_[won.ucSeatId]++);
  for (const mtGoodsVal& goods : std::span(won.kGoods).first(won.ucGoodsNum)) {
    // The own player gets every item, gold included, into his user data. Of the others only the
    // gold is kept.
    if (seats_.isOwn(won.ucSeatId))
      UserData::getInstance().earnProp(goods.usType, goods.uiNum);
    else if (goods.usType == stFishDeadInfo::kGold)
      seats_.earnGold(won.ucSeatId, goods.uiNum);
  }
  // Comes last, so that the display is refreshed after showTreasures has put any own gold into
  // gold_ and the goods are credited.
  view().updateUserInfo();
}

// The items gather, then the set is rated, then its worth is seen. Gold waits for that, in one sum: each set
// is settled once.
void Bosses::showTreasures(const mtDeskSIClownBossTreasures& won, int set) {
  const int seat = won.ucSeatId;
  if (!effectLayer() || !seats_.cannon(seat)) return;
  const clown::Kinds kinds = kindsOf(won.aucExtra);
  // Seconds from now, shorter for other players. The own set gathers until 1.5, is rated at 2.0
  // and settled at 2.5, or at 3.2 if ucCritical is 2 or more. For others it is 0.35, 0.85, 1.35
  // and 2.05.
  const float gathers = seats_.isOwn(seat) ? 1.5f : 0.35f, rated = gathers + 0.5f;
  effectLayer()->clown.removeClownBossReward(gathers, seat, kinds, set);
  effectLayer()->clown.showCriticalEffect(rated, seat, won.ucCritical);
  // A set without goods is still cleared away and rated, but has nothing to settle.
  if (won.ucGoodsNum == 0) return;

  const float settled = rated + 0.5f + (won.ucCritical >= 2 ? 0.7f : 0);
  // Several entries may be gold; 64 bits keep their sum from overflowing before asShown makes an
  // int of it.
  std::int64_t sum = 0;
  stFishDeadInfo items{.seat = won.ucSeatId};
  for (const mtGoodsVal& goods : std::span(won.kGoods).first(won.ucGoodsNum)) {
    if (goods.usType == stFishDeadInfo::kGold)
      sum += goods.uiNum;
    else if (items.count < static_cast<int>(items.entries.size()))
      items.entries[static_cast<std::size_t>(items.count++)] = {static_cast<std::int16_t>(goods.usType),
                                                                asShown(goods.uiNum)};
  }
  const int gold = asShown(sum);
  if (seats_.isOwn(seat) && gold > 0) {
    gold_.add(gold);
    ++worldMarks().g_CountSelfClownGoldCnt;
  }
  effectLayer()->clown.showClownBossTreasures(settled, seat, set, kinds, gold);
  const FishLayer* const sea = FishMgr::getInstance().fishLayer();
  if (items.count > 0)
    effectLayer()->clown.showClownBossProp(settled, seat, set, placeOf(sea ? sea->getGlobalboss() : nullptr),
                                           items);
}

void Bosses::showClownBossRwDesc() {
  // The weak pointer does not keep the panel alive, so it expires once the panel is gone and a
  // press opens a new one. If creation failed it is expired as well, and the next press tries
  // again.
  if (!rewardDesc_.expired()) return;
  const auto panel = clown::createRewardDesc();
  rewardDesc_ = panel;
  if (panel) view().showPop(panel);
}
