// The lucky wheel that the server grants: an amount of gold that each spin changes. The player may take it at
// any time; after the last spin it is his.
#include <algorithm>
#include <iterator>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "core/countdown.h"
#include "core/format.h"
#include "core/music_mgr.h"
#include "core/player/user_data.h"
#include "core/random.h"
#include "engine/timers.h"
#include "fishing/world/desk_command.h"
#include "fishing/world/fish/fish_ids.h"
#include "fishing/world/room.h"
#include "popups/items/room/bonus_game.h"
#include "ui/kit/effects.h"
#include "ui/kit/music_hold.h"
#include "ui/kit/running_light.h"
#include "ui/kit/window.h"

namespace act = engine::act;

namespace {

// Just the kinds that are treated apart: 0 sends its picture flying to the amount, 2 skips picture
// and counting. The others only choose a picture.
enum Kind : std::uint8_t { kFliesToGold = 0, kNothing = 2 };
constexpr int kSegments = 14;
// The index is the segment's number in the layout. Kind 0, for example, lies at 5 and 12.
constexpr std::uint8_t kKinds[kSegments] = {2, 3, 4, 1, 2, 0, 1, 2, 3, 4, 1, 2, 0, 3};
// Each phase has a timer name of its own, so one can be cancelled without the others. kCounting
// serves first for the delay, then for the counting itself.
constexpr const char *kTimer = "PopTurntableUpdateTimer", *kRunning = "PopTurntableUpdateRuning",
                     *kCounting = "PopTurntableShowTurntableRetBetNum", *kEnd = "PopTurntableCenterNotice";
constexpr const char *kSlowing = "turntable_runing_2.ogg", *kCoins = "opcard_addgold.ogg";

void play(const std::string& sound) {
  MusicMgr::getInstance().playSoundEffet(sound, false, kSoundGeneral, true);
}

// Any of those that the win may stand for.
int segmentOf(int kind) {
  // Kind 0 gives 5 or 12 by chance. A kind that isn't on the wheel falls back to segment 0.
  std::vector<int> found;
  for (int i = 0; i < kSegments; ++i)
    if (kKinds[i] == kind) found.push_back(i);
  Random chance;
  return found.empty() ? 0 : found[static_cast<size_t>(chance.below(static_cast<int>(found.size())))];
}

// ask() locks the buttons and sends; the reply to a spin goes to spun(), which starts the light.
// Frame by frame updateRuning() moves it until it arrives, then the result is shown, the gold
// counted, and spinIsOver() unlocks the buttons or ends the game. The server has decided the
// outcome before the light moves.
class PopTurntable : public Window {
 public:
  PopTurntable() : Window({.openingSound = "", .pressScale = 1, .pressPause = 0}) {}
  bool init(const BonusOffer<mtDeskSITurntableInfo>& offer);
  void onTouch(engine::Widget& sender, engine::TouchEvent event) override;

 private:
  using Window::init;
  engine::Node* light(int segment) const { return layout()->find(formatText("SpriteIdx%d_0", segment)); }
  void updateBtnState(bool enabled);
  void showSpins();
  void startTimer();
  void updateTimer();

  void sendDeskTurntable();
  void ask(mteCmdDeskId command);
  bool isAnswered(mteCmdDeskId command);
  void refused(int result);

  void spun(const mtDeskCRTurntable& spin);
  void updateRuning();
  void clockwiseMoveLight();
  void rotaryTurntableStop();
  void showTurntableRetAction();
  void showTurntableRetBetNum();
  void spinIsOver();

  void claimed(const mtDeskCRTurntableAward& award);
  void awarded(const mtDeskSITurntable& award);
  void leave(int gold);

  std::optional<windows::OpenMark> open_{windows::kPopTurntable};  // the room grants no second wheel
  MusicHold music_;
  // amount_ is the gold before the current spin until the counting starts. refusals_ goes back to
  // 0 with an accepted spin.
  int cannonLevel_ = 0, spins_ = 0, used_ = 0, amount_ = 0, refusals_ = 0;
  Countdown countdown_;
  mtDeskCRTurntable spin_{};  // the last one
  RunningLight light_{{.places = kSegments, .race = 60, .brakes = 9, .soundEvery = 16}};
  bool isEnabled_ = true;
  // The command that still waits for its reply; empty when none does.
  std::optional<mteCmdDeskId> asked_;
  bool isPaid_ = false;  // the last spin, the claim and the server's own award may tell of the same win
};

bool PopTurntable::init(const BonusOffer<mtDeskSITurntableInfo>& offer) {
  if (!Window::init() || !setLayout("PopTurntable.csb")) return false;
  cannonLevel_ = offer.cannonLevel;
  spins_ = offer.grant.ucSpinTotal;
  used_ = offer.grant.ucSpinUsed;
  amount_ = offer.grant.iBetNum;
  buttons({
      {"Turntable_BtnZd", "", [this] { sendDeskTurntable(); }},
      {"Turntable_BtnLQ", "", [this] { ask(E_CMD_FL_DESK_TURNTABLE_AWARD); }},
  });
  onReply<mtDeskCRTurntable>([this](const auto& spin) { spun(spin); });
  onReply<mtDeskCRTurntableAward>([this](const auto& award) { claimed(award); });
  // The reply to the request that rotaryTurntableStop() sends; a failed one leaves the countdown
  // as it is.
  onReply<mtDeskCRTurntableResetTime>([this](const auto& time) {
    if (time.sResult == OK) countdown_.start(time.iLeftTime);
  });
  onPush<mtDeskSITurntable>(E_CMD_FL_DESK_TURNTABLE_AWARD, [this](const auto& award) { awarded(award); });
  windows::listen<RoomRestored>(*this, windows::kPopTurntable, [this](const auto&) {
    open_.reset();  // the new grant may come in this very frame
    removeSelf();
  });

  // All lamps start dark, since the light only fades the one it leaves.
  for (int i = 0; i < kSegments; ++i)
    if (engine::Node* const lamp = light(i)) lamp->setOpacity(0);
  engine::setNumber(layout(), "NumBet", amount_);
  showSpins();
  countdown_.start(offer.grant.iLeftTime);
  startTimer();
  if (offer.grant.ucPopIn == 1) runPopInAction(*this);
  return true;
}

// Pressed, a button is flat.
void PopTurntable::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  constexpr float kFlat = 0.85f;
  // Ends still pass, so a button pressed before the lock gets its shape back below.
  if (event == engine::kBegan && !isEnabled_) return;
  Window::onTouch(sender, event);
  // Moves leave the scale alone, and the button stays flat under a sliding finger.
  if (event != engine::kMoved) sender.setScale(1, event == engine::kBegan ? kFlat : 1);
}

void PopTurntable::updateBtnState(bool enabled) {
  constexpr engine::Color kWhite{255, 255, 255}, kGrey{150, 150, 150};
  // The colour only shows the lock; this flag is what onTouch() and ask() obey.
  isEnabled_ = enabled;
  for (const char* name : {"Turntable_BtnZd", "Turntable_BtnLQ"})
    if (engine::Node* const button = layout()->find(name)) button->setColor(enabled ? kWhite : kGrey);
}

void PopTurntable::showSpins() {
  // Spins left of the total: 2 used of 5 gives "3/5". It never falls below 0.
  engine::setText(layout(), "NumZd", formatText("%d/%d", std::max(spins_ - used_, 0), spins_));
}

void PopTurntable::startTimer() {
  constexpr double kInterval = 0.5;
  countdown_.start(countdown_.left());  // what has passed meanwhile doesn't count
  // Shown at once, as the timer brings the next update only after its interval.
  updateTimer();
  engine::every(*this, kTimer, kInterval, [this](double) { updateTimer(); });
}

// At 0 the server acts.
void PopTurntable::updateTimer() {
  constexpr int kMinute = 60, kHour = 3600;
  countdown_.tick();
  const int seconds = countdown_.seconds();
  // Whole hours are dropped: 3725 seconds give 125 / 60 = 2 and 3725 % 60 = 5, so "02/05".
  engine::setText(layout(), "NumTimer",
                  formatText("%02d/%02d", seconds % kHour / kMinute, seconds % kMinute));
}

// What the player decides.

void PopTurntable::sendDeskTurntable() {
  // With no spins left the press does nothing; taking the gold stays possible.
  if (used_ < spins_) ask(E_CMD_FL_DESK_TURNTABLE);
}

// One lock covers both buttons, so a spin and a claim can't be under way together. If no reply
// comes in time, the window leaves with 0.
void PopTurntable::ask(mteCmdDeskId command) {
  if (!isEnabled_) return;
  updateBtnState(false);
  asked_ = command;
  desk::send(command);
  limitWaiting(*this, [this] { return asked_.has_value(); }, [this] { leave(0); });
}

// Only once, however often the server says it.
bool PopTurntable::isAnswered(mteCmdDeskId command) {
  // A reply counts only for the command that waits, and not once the win is settled. Clearing
  // asked_ also ends the waiting that ask() began.
  if (isPaid_ || asked_ != command) return false;
  asked_.reset();
  return true;
}

void PopTurntable::refused(int result) {
  updateBtnState(true);
  tellRefusal(*this, result, ++refusals_);
}

// A spin.

void PopTurntable::spun(const mtDeskCRTurntable& spin) {
  if (!isAnswered(E_CMD_FL_DESK_TURNTABLE)) return;
  if (spin.sResult != OK) return refused(spin.sResult);
  spin_ = spin;
  refusals_ = 0;
  ++used_;
  showSpins();
  // The last spin settles the win now, before the light runs. isPaid_ then keeps a claim's reply
  // or the server's award from being taken for a second one.
  if (spin.ucIsEnd == 1) {
    isPaid_ = true;
    UserData::getInstance().earnProp(kGold, std::max(spin.iBetNum, 0));
  }
  updateBtnState(false);
  // The clock on show rests while the light runs; rotaryTurntableStop() starts it again.
  engine::cancel(*this, kTimer);
  countdown_.start(spin.iLeftTime);
  light_.start(segmentOf(spin.ucWonKind));
  // An interval of 0 means every frame, which is what the light's pace is counted in.
  engine::every(*this, kRunning, 0, [this](double) { updateRuning(); });
}

void PopTurntable::updateRuning() {
  // Indexed by the value of RunningLight::Sound, so the order here must match it; the first entry
  // is never played.
  constexpr const char* kSounds[] = {"", "turntable_runing_0.ogg", "turntable_runing_1.ogg", kSlowing};
  const RunningLight::Frame frame = light_.frame();
  if (frame.sound != RunningLight::Sound::none) play(kSounds[static_cast<int>(frame.sound)]);
  if (frame.moves) clockwiseMoveLight();
  if (!frame.arrives) return;
  // Cancelled before the result is handled, so the arrival counts once.
  engine::cancel(*this, kRunning);
  MusicMgr::getInstance().stopSoundEffet(kSlowing, kSoundGeneral);
  play("turntable_selected.ogg");
  rotaryTurntableStop();
}

void PopTurntable::clockwiseMoveLight() {
  // Adding 13 before the remainder steps one back without going negative: from 0 to 13, from 5 to
  // 18 % 14 = 4.
  constexpr int kBehind = kSegments - 1;
  constexpr double kFading = 0.1;
  if (engine::Node* const now = light(light_.place)) {
    // A fade left from an earlier visit would darken the lamp again.
    now->stopActions();
    now->setOpacity(255);
  }
  if (engine::Node* const before = light((light_.place + kBehind) % kSegments))
    before->run(act::fadeTo(kFading, 0));
}

void PopTurntable::rotaryTurntableStop() {
  constexpr double kShown = 2;
  desk::send(E_CMD_FL_DESK_TURNTABLE_RESET_TIME);
  startTimer();
  // This kind changes nothing, so the pause for picture and counting is left out.
  if (spin_.ucWonKind == kNothing) return spinIsOver();
  showTurntableRetAction();
  engine::once(*this, kCounting, kShown, [this] { showTurntableRetBetNum(); });
}

// What the segment does to the gold.
void PopTurntable::showTurntableRetAction() {
  const engine::Node *const lamp = light(light_.place), *const gold = layout()->find("NumBet");
  if (!lamp || !gold) return;
  const auto result = effects::addPicture(*layout(), lamp->position() - engine::Vec2{0, 10},
                                          formatText("fish_turntable_ret_%d_1.png", spin_.ucWonKind));
  // Both sequences fit into the two seconds before the counting: 0.2 + 0.5 + 0.3 + 1 = 2 for the
  // flying one, 1.9 for the other.
  result->run(spin_.ucWonKind == kFliesToGold
                  ? act::sequence({act::scaleTo(0.2, 2), act::wait(0.5), act::moveTo(0.3, gold->position()),
                                   act::wait(1), act::removeSelf()})
                  : act::sequence(
                        {act::scaleTo(0.2, 1.5f), act::wait(1.5), act::scaleTo(0.2, 1), act::removeSelf()}));
}

// Within a second, up or down.
void PopTurntable::showTurntableRetBetNum() {
  constexpr double kInterval = 0.05;
  play(kCoins);
  // Start and difference are kept before amount_ takes the new value. From 1000 to 3000 the label
  // shows 2000 after half a second; with no difference the first tick ends it. The final number is
  // set exactly, not by the sum of the ticks.
  const double from = amount_, change = static_cast<double>(spin_.iBetNum) - amount_;
  amount_ = spin_.iBetNum;
  engine::every(*this, kCounting, kInterval, [this, from, change, passed = 0.0](double seconds) mutable {
    passed += seconds;
    if (passed < 1 && change != 0)
      return engine::setNumber(layout(), "NumBet", static_cast<std::int64_t>(from + change * passed));
    MusicMgr::getInstance().stopSoundEffet(kCoins, kSoundGeneral);
    engine::setNumber(layout(), "NumBet", amount_);
    engine::cancel(*this, kCounting);
    spinIsOver();
  });
}

void PopTurntable::spinIsOver() {
  constexpr double kTimeToSee = 1;
  const bool isLast = spin_.ucIsEnd == 1;
  // After the last spin the buttons stay locked until the window leaves. Its gold was booked in
  // spun(), so here it is only told.
  updateBtnState(!isLast);
  if (isLast) engine::once(*this, kEnd, kTimeToSee, [this] { leave(amount_); });
}

// The end of the game.

void PopTurntable::claimed(const mtDeskCRTurntableAward& award) {
  if (!isAnswered(E_CMD_FL_DESK_TURNTABLE_AWARD)) return;
  if (award.sResult != OK) return refused(award.sResult);
  // Set before leaving, so that an award which the server pushes as well is ignored.
  isPaid_ = true;
  UserData::getInstance().earnProp(kGold, std::max(award.iAwardGold, 0));
  leave(award.iAwardGold);
}

// The player has waited for too long. The room books it.
void PopTurntable::awarded(const mtDeskSITurntable& award) {
  const Room* const room = FishMgr::getInstance().room();
  // Awards of other seats arrive here too and are not for this window.
  if (!room || !room->seats().isOwn(award.ucSeatId)) return;
  // The mark is set in either case, but only the first to settle the win leaves.
  if (!std::exchange(isPaid_, true)) leave(award.iAwardGold);
}

// Books nothing: whoever calls it has seen to the gold. After a wait that ran out, 0 is told.
void PopTurntable::leave(int gold) {
  updateBtnState(false);
  close();
  tellWin(kWheelFish, gold, cannonLevel_);
}

}  // namespace

std::shared_ptr<engine::Node> makePopTurntable(const BonusOffer<mtDeskSITurntableInfo>& offer) {
  return engine::make<PopTurntable>(offer);
}
