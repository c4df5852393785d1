/*
 * Runs the two windows around the waves of a fight: the countdown to the next wave, with its offer
 * to heal or revive, and the result. A message of the server is stored first (next_ with pause_,
 * or unread_) and a named timer opens the window later. clear() takes away timers and windows but
 * keeps what is stored, so that seaCame() can bring both windows back; removeAll() forgets the
 * running offer and the unread result too. The time to the wave is read from the sea's clock,
 * while pause_ decides whether prices are known.
 */
#include "fishing/rooms/nest/fight_panels.h"

#include <algorithm>
#include <span>

#include "core/format.h"
#include "core/resource_mgr.h"
#include "core/tables/fish_data.h"
#include "engine/named_nodes.h"
#include "engine/picture.h"
#include "engine/timers.h"
#include "engine/widgets.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Each window has one timer on the view, found by its name, so that it can be cancelled before it
// has opened anything.
constexpr char kNextWave[] = "DRAGON_NEXT_WAVE_COMES", kResult[] = "SCHDULEONCE_SHOWDNRESULT";
constexpr int kFrames = 20;  // a second

// Taken from the sea and not from pause_, so it also works when no announcement has come: 130
// frames are 6.5 seconds.
double secondsToWave() {
  return static_cast<double>(FishMgr::getInstance().framesToNextState()) / kFrames;
}

// The first number is widened before the additions, so that the sum is made in 64 bits.
std::int64_t scoreOf(const mtDeskSIDragonResult& result) {
  return std::int64_t{result.iKillSmallDragonNum} + result.iKillBigDragonNum + result.iScoreBoss;
}

}  // namespace

FightPanels::FightPanels(RoomFrame& frame, Seats& seats) : RoomPart(frame), seats_(seats) {
  view().buttons({
      {"Image_ResetRevive", BaseView::kPressSound, [this] { sendDragonSupply(kRevival); },
       BaseView::kShrinks},
      {"Image_ResetFull", BaseView::kPressSound, [this] { sendDragonSupply(kFullHeal); }, BaseView::kShrinks},
      {"Panel_DragonRslt", "",
       [this] {
         // showResult() empties unread_ after its reading time; until then a tap does nothing, so
         // a player who is still tapping from the fight doesn't miss his result.
         if (!unread_) result_.close();
       }},
  });
}

void FightPanels::removeAll() {
  // clear() alone isn't enough here: with unread_ still set, the next seaCame() would show the old
  // result again.
  clear();
  pause_.stop();
  unread_.reset();
}

// pause_ and unread_ stay as they are, since seaCame() decides by them what to show again.
void FightPanels::clear() {
  for (const char* const timer : {kNextWave, kResult}) engine::cancel(view(), timer);
  for (SubDialog* const dialog : {&nextWave_, &result_})
    if (engine::Node* const node = dialog->node()) node->removeSelf();
}

// The players may come after it. Who has been told no prices, for he has just entered, needs nothing.
void FightPanels::seaCame() {
  constexpr double kSoon = 0.5;
  engine::cancel(view(), kNextWave);
  pause_.tick();
  // This needs no announcement: the window then counts down without an offer, as offerSupply()
  // wants pause_ to be running.
  if (FishMgr::isDragonNestState()) openNextWave(kSoon);
  if (unread_) engine::once(view(), kResult, kSoon, [this] { showResult(); });
}

// Behind the window that the player reads or writes in.
windows::Look FightPanels::look(bool dim) const {
  using enum windows::Level;
  return {.popIn = false, .dim = dim, .level = view().getNowHasPops() ? underLoading : pop};
}

// The next wave.

void FightPanels::announceWave(const mtDeskSIDragonNext& next) {
  // A window that is open already would make showNextWave() return at once, and the offer would
  // not appear. If pause_ still runs, the window may have its offer, and a repeated announcement
  // leaves it alone.
  if (!pause_.running()) nextWave_.close();  // without the prices
  next_ = next;
  // The server counts in frames: 200 of them make a pause of 10 seconds.
  pause_.start(static_cast<double>(next.usFightFrame) / kFrames);
  openNextWave(0);
}

// As late as it can: it covers the way out. The sea's clock also counts what a slow device has skipped.
void FightPanels::openNextWave(double soonest) {
  // Looks at the sea's clock every tenth of a second instead of waiting once for a computed time.
  // With 10 seconds left the window opens after about 3.5, and sooner if the clock jumps ahead.
  // `soonest` delays just the first look.
  constexpr double kLasts = 6.5, kInterval = 0.1;
  const auto openInTime = [this](double) {
    if (secondsToWave() > kLasts) return;
    // The timer has no end of its own, so it has to be stopped before the window opens.
    engine::cancel(view(), kNextWave);
    showNextWave();
  };
  engine::every(view(), kNextWave, kInterval, openInTime, engine::kForEver, soonest);
}

// Sooner than it was counted.
void FightPanels::waveCame() {
  // Without the cancelling, a look that is still due could open the window for a wave that is
  // already there.
  engine::cancel(view(), kNextWave);
  nextWave_.close();
}

void FightPanels::showNextWave() {
  constexpr int kCountsFrom = 6;
  constexpr Vec2 kOutside{-356, 490}, kPlace{568, 490};
  const double left = secondsToWave();
  // Whole seconds, 6 at the most: 6.5 gives 6, and 4.3 gives 4. With less than one second left
  // there is nothing to count, and no window opens.
  const int seconds = std::min(kCountsFrom, static_cast<int>(left));
  if (seconds == 0 || nextWave_.isOpen()) return;
  engine::Node* const panel = nextWave_.open("DragonNextWave.csb", look(false));
  if (!panel) return;
  // Called once the window is really there. The room must have set waveShown by then, for calling
  // an empty std::function throws.
  waveShown();
  // Hidden until the first tick, because the time left is seldom a whole number when the window
  // opens.
  engine::setVisible(panel, "AtlasLabel_NextWaveTimer", false);
  // The first tick takes the fraction along, so that each number appears when just that much time
  // is left. With 6.5 seconds, `seconds` is 6 and the first tick comes after 1.5: it shows 5 with
  // 5 seconds to go, and the sixth tick shows 0 and removes the panel.
  engine::every(
      *panel, "DRAGON_NEXT_WAVE", 1,
      [panel, left = seconds](double) mutable {
        engine::setNumber(panel, "AtlasLabel_NextWaveTimer", --left);
        engine::setVisible(panel, "AtlasLabel_NextWaveTimer", true);
        if (left == 0) panel->removeSelf();
      },
      seconds - 1, left - (seconds - 1));
  engine::setVisible(panel, "Node_Bottom", false);
  engine::Node* const title = panel->find("Sprite_NextWave");
  if (title) title->setPosition(kOutside);
  // Who has no cannon sees the numbers alone: the title stays outside, and there is nothing to
  // heal.
  if (!seats_.ownCannon()) return;
  if (title) title->run(act::moveTo(1, kPlace));
  offerSupply(*panel);
}

void FightPanels::offerSupply(engine::Node& panel) const {
  // The caller has to make sure that there is an own cannon; showNextWave() returns before this
  // when there is none.
  const PaoTai& cannon = *seats_.ownCannon();
  engine::Node* const offer = panel.find("Node_Bottom");
  // No offer without known prices, nor for a cannon at full health.
  if (!offer || !pause_.running() || cannon.health.current() >= cannon.health.maximum()) return;
  // A cannon with health left is offered the full heal at sWaveArg1, one at zero the revival at
  // sWaveArg2. Just one of the two buttons is seen.
  const bool lives = cannon.health.current() > 0;
  engine::setVisible(offer, "Image_ResetFull", lives);
  engine::setVisible(offer, "Image_ResetRevive", !lives);
  engine::setNumber(offer, "AtlasLabel_DiamondNum", lives ? next_.sWaveArg1 : next_.sWaveArg2);
  // Waits for the second in which the title slides in. The action runs on the panel that holds
  // `offer`, so the pointer isn't used after the panel is gone.
  panel.run(act::sequence({act::wait(1), act::call([offer] { offer->setVisible(true); })}));
}

void FightPanels::sendDragonSupply(Supply kind) {
  // The window goes before the request is sent, so a second press can't order twice.
  if (engine::Node* const panel = nextWave_.node()) panel->removeSelf();
  desk::send(mtDeskCIDragonSupply{.ucSupplyId = kind, .ucSeatId = static_cast<std::uint8_t>(seats_.own())});
}

// The result.

void FightPanels::announceResult(const mtDeskSIDragonResult& result) {
  constexpr double kDelay = 2;
  // A result that comes while one is on show is dropped, and the shown one keeps its time.
  if (result_.isOpen()) return;
  // The other parts hear of it two seconds before the window, and again from showResult(), which
  // seaCame() reaches without passing here.
  frame_.tell(&RoomPart::resultOpens);
  unread_ = result;
  engine::once(view(), kResult, kDelay, [this] { showResult(); });
}

void FightPanels::showResult() {
  constexpr double kReads = 3.4, kStays = 1.6;
  if (result_.isOpen() || !unread_) return;
  frame_.tell(&RoomPart::resultOpens);
  // A reference into unread_: it holds because unread_ is emptied by an action that runs seconds
  // later, not within this method.
  const mtDeskSIDragonResult& result = *unread_;
  engine::Node* const panel = result_.open("DragonNestRslt.csb", look(true));
  if (!panel) return;
  const bool isWon = result.ucResultType != 0;
  engine::setVisible(panel, "rays", isWon);
  engine::setVisible(panel, "ArmatureNode_RsltSucc", isWon);
  engine::setVisible(panel, "ArmatureNode_RsltFail", !isWon);
  const bool hasGoods = result.sGoodsNum > 0;
  engine::setVisible(panel, "only_victory", !hasGoods);
  // Only for a victory that brought neither goods nor points.
  engine::setVisible(panel, "no_chests", isWon && !hasGoods && scoreOf(result) == 0);
  showScores(*panel, result);
  showGoods(*panel, result);
  // For 3.4 seconds the result counts as unread: a tap doesn't close it, and if a gap takes it
  // away, seaCame() shows it again. After that a tap closes it, and 1.6 seconds later it closes by
  // itself.
  panel->run(act::sequence({act::wait(kReads), act::call([this] { unread_.reset(); }), act::wait(kStays),
                            act::call([this] { result_.close(); })}));
}

// One after the other, each from the left.
void FightPanels::showScores(engine::Node& panel, const mtDeskSIDragonResult& result) {
  constexpr double kStep = 0.35, kSlide = 0.1;
  const std::pair<const char*, std::int64_t> scores[] = {{"Node_KillFish", result.iKillSmallDragonNum},
                                                         {"Node_BeatShield", result.iKillBigDragonNum},
                                                         {"Node_KillBoss", result.iScoreBoss},
                                                         {"Node_TotalScore", scoreOf(result)}};
  double delay = 0;
  for (const auto& [name, score] : scores) {
    // Counted before the row is looked up, so a row that the layout lacks doesn't shift the
    // others. They start at 0.35, 0.7, 1.05 and 1.4 seconds.
    delay += kStep;
    engine::Node* const node = panel.find(name);
    if (!node) continue;
    engine::setNumber(node, "AtlasLabel_ScoreNum", score);
    // The place in the layout has to be read before the row is moved to the left edge, or it would
    // have nowhere to return to.
    const Vec2 home = node->position();
    node->setPosition(0, home.y);
    node->setVisible(false);
    node->run(act::sequence({act::wait(delay), act::show(), act::moveTo(kSlide, home)}));
  }
}

void FightPanels::showGoods(engine::Node& panel, const mtDeskSIDragonResult& result) {
  constexpr double kAfterScores = 1.4, kInAll = 2, kLongest = 0.35;
  constexpr float kApart = 160, kBoard = 580;
  const std::span goods(result.kGoods, result.sGoodsNum);
  // Must stay ahead of the divisions by the number of goods below.
  if (goods.empty()) return;
  const auto count = static_cast<float>(goods.size());
  // Three goods stand 160 apart, five only 116, so that the row keeps to the board.
  const float apart = std::min(kApart, kBoard / count);
  engine::pictures::addSheet("dn_dragonboxui.plist");
  // However many there are, the last chest starts before the reading time of 3.4 seconds is over:
  // ten goods come every 0.2 seconds, the last one at 3.2.
  const double step = std::min(kLongest, kInAll / static_cast<double>(goods.size()));
  // Centred on x = 568: three goods start at 408, five at 336.
  Vec2 place{568 - (count - 1) * apart / 2, 160};
  double delay = kAfterScores;
  for (const mtGoodsVal& each : goods) {
    // The copy takes `each` by value, though it is a reference, along with the place of this
    // round; unread_ may be empty or replaced when the action runs. The panel is taken as a
    // pointer, since it runs the action itself.
    panel.run(act::sequence(
        {act::wait(delay), act::call([=, panel = &panel] { loadOneGoods(*panel, each, place, apart); })}));
    place.x += apart;
    delay += step;
  }
}

// A chest falls down and opens; what was in it stays.
void FightPanels::loadOneGoods(engine::Node& panel, const mtGoodsVal& goods, Vec2 place, float apart) {
  constexpr float kWidth = 75, kGap = 8;
  constexpr Vec2 kCount{0, -50};
  constexpr double kOpens = 0.5, kFades = 0.2;
  const auto picture =
      effects::addPicture(panel, place, FishData::getInstance().getPropPngName(goods.usType));
  // Pictures come in different sizes and are brought to one width, keeping their proportions. One
  // without a width is left as it is, for the division.
  if (picture->size().width > 0) picture->setScale(kWidth / picture->size().width);
  const auto number = engine::make<engine::NumberLabel>(
      formatText("/%u", goods.uiNum), ResourceMgr::getInstance().getTexSprName("num_level_up_w.png"),
      engine::Size{22, 30}, '.');
  number->setAnchor(0.5f, 0.5f);
  number->setPosition(place + kCount);
  // Keeps long numbers from running into their neighbours: with five goods 108 are left.
  number->setWidest(apart - kGap);
  panel.add(number);
  for (const std::shared_ptr<engine::Node>& each :
       std::initializer_list<std::shared_ptr<engine::Node>>{picture, number}) {
    // Both stay unseen for the half second in which the chest falls and opens.
    each->setOpacity(0);
    each->run(act::sequence({act::wait(kOpens), act::fadeIn(kFades)}));
  }
  effects::playSkeleton(panel, place, "kaibaoxiang", "Animation1");
}
