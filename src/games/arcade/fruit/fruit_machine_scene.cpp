/*
 * Runs the screen of a fruit machine: coins laid on fruits, a light running round a ring, and a
 * guess at a number with what was won. Presses ask round_ what is allowed, and requests go to the
 * server. A reply changes the purse at once; the show then passes from ring_ through arrived(),
 * announce() and countWinGoods() to round_.shown(). showState() paints the result and, in
 * automatic play, sets the timer for the next start. Both ways of counting coins use count_, so
 * one has to end before the other begins.
 */
#include "games/arcade/fruit/fruit_machine_scene.h"

#include <algorithm>
#include <array>
#include <utility>
#include <vector>

#include "core/format.h"
#include "core/random.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/timers.h"
#include "engine/touch.h"
#include "games/cards/frame/game_toast.h"
#include "ui/base_scene.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using State = FruitRound::State;

namespace {

constexpr char kButton[] = "fm_btn.ogg", kCounts[] = "fm_addMoney.ogg", kAuto[] = "auto start",
               kScoreTimer[] = "UPDATE_SCORE", kGuessTimer[] = "UPDATE_GUESS_SCORE",
               kNumber[] = "updateGuessNumScroll";

std::string betLabel(int fruit) {
  return formatText("AtlasLabel_bet_%d", fruit);
}

// A button that isn't an image is switched all the same, only without turning grey.
void enable(engine::Node* layout, const std::string& button, bool on) {
  engine::setEnabled(layout, button, on);
  if (auto* const picture = engine::find<engine::Image>(layout, button)) picture->setGrey(!on);
}

}  // namespace

std::shared_ptr<RunningScene> FruitMachineScene::createScene() {
  return BaseScene::create(engine::make<FruitMachineScene>());
}

FruitMachineScene::FruitMachineScene()
    : SideGameView({.row = sideGame(kFruitMachine),
                    .screen = {.layout = "FruitMachineLayer.csb", .stateCode = 8, .sheets = "fmsprite"}}) {}

void FruitMachineScene::start() {
  if (engine::Timeline* const timeline = engine::Timeline::of(layout())) timeline->play(true);
  addButtons();
  listen();
  ring_.build();
  for (const char* const hidden : {"Panel_layer", "Sprite_center_light"})
    engine::setVisible(layout(), hidden, false);
  engine::setVisible(layout(), "Sprite_music_on", isSoundOn());
  engine::setVisible(layout(), "Sprite_music_off", !isSoundOn());
  round_.resetWager();
  setMultiple(1);
  showState();
  blinkNumbers();
  notices_.judgeUseOfficalNotice();
}

// Until the player lays his first coin.
void FruitMachineScene::blinkNumbers() {
  // Four times fading in and out makes 2 s, after which showState() puts the real texts back. It
  // has to run after the showState() in start(), because showBets() stops the actions of the bet
  // labels.
  constexpr double kHalf = 0.25;
  constexpr int kTimes = 4;
  std::vector<std::string> labels{"AtlasLabel_guess_num"};
  for (int fruit = 0; fruit < kFruits; ++fruit) labels.push_back(betLabel(fruit));
  for (const std::string& name : labels) {
    engine::setText(layout(), name, "88");
    engine::Node* const label = engine::find(layout(), name);
    if (!label) continue;
    label->setOpacity(0);
    label->run(act::sequence({act::repeat(act::sequence({act::fadeIn(kHalf), act::fadeOut(kHalf)}), kTimes),
                              act::fadeTo(0, 255), act::call([this] { showState(); })}));
  }
}

void FruitMachineScene::onEnter() {
  SideGameView::onEnter();
  engine::TouchListener touches;  // what no button takes
  touches.began = [this](const engine::Touch&) {
    // Does nothing unless a win is being counted, so any touch may call it.
    endGoldAction();
    return true;
  };
  constexpr int kLast = 20;
  engine::listenRanked(*this, kLast, std::move(touches));
}

void FruitMachineScene::addButtons() {
  // What a press by hand does first: it ends automatic play, takes the win picture away and
  // finishes a running count of guess coins. All that comes before f, which may begin a count of
  // its own in count_.
  const auto byHand = [this](std::function<void()> f) {
    return [this, f = std::move(f)] {
      updateAutoBtnStatus(false);
      hideWin();
      endGuessGoldAction();
      f();
    };
  };
  // The bets go into held_ and not to buttons(), because onTouch() repeats them while they are
  // pressed.
  for (int fruit = 0; fruit < kFruits; ++fruit)
    held_[formatText("Button_bet_%d", fruit)] = byHand([this, fruit] { onBetCallback(fruit); });
  held_["Button_bet_all"] = byHand([this] { onBetAllCallBack(); });
  for (int multiple = 1; multiple <= static_cast<int>(kFruitUnits.size()); ++multiple)
    buttons({{formatText("Image_multiple_%d", multiple), kButton, [this, multiple] {
                if (!round_.mayBet()) return;
                updateAutoBtnStatus(false);
                setMultiple(multiple);
              }}});
  buttons({
      {"Button_bet_start", kButton, byHand([this] { onStartCallBack(); })},
      {"Button_bet_get", kButton, byHand([this] { onStartCallBack(); })},
      {"Image_reset", kButton, byHand([this] { onResetCallBack(); })},
      {"Button_guess_left", kButton, byHand([this] {
         if (round_.doubleWager(ownGold())) showMoney();
       })},
      {"Button_guess_right", kButton, byHand([this] { createGuessGoldAction(); })},
      {"Button_guess_small", kButton, byHand([this] { onGuess(false); })},
      {"Button_guess_big", kButton, byHand([this] { onGuess(true); })},
      {"Image_guaji", kButton, [this] { updateAutoBtnStatus(!isAuto_); }},
      {"Image_sound", kButton,
       [this] {
         switchSound(!isSoundOn());
         engine::setVisible(layout(), "Sprite_music_on", isSoundOn());
         engine::setVisible(layout(), "Sprite_music_off", !isSoundOn());
       }},
      {"Image_help", kButton, [this] { showHelpInfo(); }},
      {"Image_fm_exit", kButton, [this] { showExitDailog(); }},
      {"Button_charge_gold", kButton, [] { SceneMgr::getInstance().popBaseViewBuy(); }},
      {"Image_lose", kButton, [this] { help_.close(); }},
      {"Image_confirm", kButton, [this] { help_.close(); }},
      {"Image_exitclose", kButton, [this] { exit_.close(); }},
      {"Image_exitconfirm", kButton, leave},
  });
}

// Coins are laid as long as a finger is on a bet, whatever the others do.
void FruitMachineScene::onTouch(engine::Widget& sender, engine::TouchEvent event) {
  constexpr double kPause = 0.5, kInterval = 1 / 15.0;
  SideGameView::onTouch(sender, event);
  const auto held = held_.find(sender.name());
  // Small movements of the finger neither lay a coin nor end the series.
  if (held == held_.end() || event == engine::kMoved) return;
  const std::string timer = "schedule " + held->first;
  if (event != engine::kBegan) return engine::cancel(*this, timer);
  // The timer keeps this reference into held_, so the entry must not be removed while the button
  // is pressed.
  const auto& lay = held->second;
  // The first coin is laid at once by the call below, the next after half a second, then 15 a
  // second. The timer's name contains the button's, so two fingers on two bets don't stop each
  // other.
  engine::every(*this, timer, kInterval, [&lay](double) { lay(); }, engine::kForEver, kPause);
  lay();
}

// The server.

void FruitMachineScene::listen() {
  onReply<mtPtclFruitMachine_resp>([this](const auto& reply) { dealFruitMachinePtcl(reply); });
  onReply<mtPtclGuessNum_resp>([this](const auto& reply) { dealGuessNumPtcl(reply); });
}

// The purse is what the server has booked. The screen shows it less what the round holds back.
void FruitMachineScene::dealFruitMachinePtcl(const mtPtclFruitMachine_resp& reply) {
  // Drops what wasn't asked for. A request that is open in the state won is a guess, which
  // dealGuessNumPtcl() answers.
  if (!round_.isAsking || round_.state == State::won) return;
  if (reply.sResult != OK) {
    const bool isOverLimit = reply.sResult == FAIL_WINLOSE_LIMIT;
    round_.isAsking = false;
    updateAutoBtnStatus(false);
    // Only the limit ends the round; any other failure leaves the state as it was.
    if (isOverLimit) round_.state = State::over;
    showState();
    return isOverLimit ? turnAway(reply.sResult) : showFailure(reply.sResult);
  }
  // Bets are paid for here and not when the request goes out. A bet of 100 that wins 500 changes
  // the purse by 400. The sum is kept in 64 bits, since several 32-bit amounts could overflow.
  std::int64_t change = 0;
  for (int fruit = 0; fruit < kFruits; ++fruit)
    change += std::int64_t{reply.pkMoneyWin[fruit]} - reply.pkMoneyYa[fruit];
  const FruitRound::Reply taken = round_.take(reply);
  // The whole win is in the purse before the light has started to run. showMoney() takes
  // round_.held() off again, so the label doesn't give the result away.
  bookGold(ownGold() + change);
  if (taken == FruitRound::Reply::shown) {
    showState();
    MusicMgr::getInstance().stopCategory(kSoundFruitMachine);
    return ring_.run(round_.stop, [this] { arrived(); });
  }
  // Without a show nothing would lead on to the next round, so automatic play ends here.
  updateAutoBtnStatus(false);
  showState();
  if (taken == FruitRound::Reply::unknown) showFailure(FAIL_SYSTEM);
}

void FruitMachineScene::dealGuessNumPtcl(const mtPtclGuessNum_resp& reply) {
  if (!round_.isAsking || round_.state != State::won) return;
  if (reply.sResult != OK) {
    round_.isAsking = false;
    showState();
    return showFailure(reply.sResult);
  }
  // The wager has to be read before round_ takes the reply. With 200 at stake, a payment of 400
  // adds 200 and a payment of 0 takes 200 away.
  bookGold(ownGold() + reply.iMoneyWin - round_.getGuessNumWager());
  if (!round_.take(reply)) {
    showState();
    return showFailure(FAIL_SYSTEM);
  }
  showState();
  // Starts from 0 for each guess, or the least number of steps in updateGuessNumScroll() would
  // already be used up.
  scrolled_ = 0;
  engine::every(*this, kNumber, 0, [this](double) { updateGuessNumScroll(); });
}

// Betting.

void FruitMachineScene::setMultiple(int multiple) {
  round_.setMultiple(multiple);
  for (int i = 1; i <= static_cast<int>(kFruitUnits.size()); ++i) {
    // Asks round_ instead of using the argument, so the lit button is the multiple that really
    // counts.
    const bool isChosen = i == round_.multiple();
    const std::string button = formatText("Image_multiple_%d", i);
    widgets::setPicture(layout(), button,
                        isChosen ? "fm_multiple_btn_bg_select.png" : "fm_multiple_btn_bg.png");
    widgets::setPicture(layout(), button + "/Sprite_word",
                        formatText(isChosen ? "fm_multiple_select_%d.png" : "fm_multiple_%d.png", i));
  }
  showState();
}

void FruitMachineScene::onBetCallback(int fruit) {
  if (!round_.mayBet()) return;
  if (round_.bet(fruit, ownGold())) playSound(formatText("fm_bet_%d.ogg", fruit), false, true);
  showState();  // the coins of the last round are gone in any case
}

void FruitMachineScene::onBetAllCallBack() {
  if (!round_.mayBet()) return;
  if (round_.betAll(ownGold()))
    playSound(kButton, false, true);
  else
    initTipsUI("FM_GOLD_NOT_ENOUGH");
  showState();
}

void FruitMachineScene::onResetCallBack() {
  if (!round_.mayBet()) return;
  round_.resetWager();
  showState();
}

// Those of the last round are faint: they aren't paid for again until the next one starts.
void FruitMachineScene::showBets() {
  constexpr int kFaint = 120;
  for (int fruit = 0; fruit < kFruits; ++fruit) {
    const int units = round_.bets[static_cast<std::size_t>(fruit)];
    engine::setText(layout(), betLabel(fruit), units > 0 ? std::to_string(units) : "");
    if (engine::Node* const label = engine::find(layout(), betLabel(fruit))) {
      // Ends the blinking of the start. The opacity is set as well, because countWinGoods() has
      // made the labels of fruits that didn't pay invisible.
      label->stopActions();
      label->setOpacity(round_.state == State::over ? kFaint : 255);
    }
  }
}

void FruitMachineScene::onStartCallBack() {
  // A press may come before the timer of automatic play; without this the timer would start or
  // collect a second time.
  engine::cancel(*this, kAuto);
  switch (round_.start(ownGold())) {
    case FruitRound::Start::noBet:
    case FruitRound::Start::tooLittleGold:
      updateAutoBtnStatus(false);
      // One tip for two cases: nothing laid at all, or more laid than the gold pays for.
      return initTipsUI(round_.getWagerTotalNum() == 0 ? "FM_NOT_BET" : "FM_GOLD_NOT_ENOUGH");
    case FruitRound::Start::plays:
      // Set before the request goes out, because dealFruitMachinePtcl() ignores a reply while
      // nothing is being asked.
      round_.isAsking = true;
      showState();
      return request(round_.request());
    case FruitRound::Start::collects:
      return createGoldAction();
    case FruitRound::Start::ends:
      return endGoldAction();
    case FruitRound::Start::nothing:
      return;
  }
}

void FruitMachineScene::updateAutoBtnStatus(bool on) {
  // Without a change nothing happens, so a held bet button can call this many times a second.
  if (std::exchange(isAuto_, on) == on) return;
  // The pictures change before the start is tried. If that fails, onStartCallBack() calls this
  // method again with false, and the pictures of that inner call have to be the last ones.
  widgets::setPicture(layout(), "Image_guaji", on ? "fm_wager_btn_bg_select.png" : "fm_wager_btn_bg.png");
  widgets::setPicture(layout(), "Image_guaji/Sprite_word",
                      on ? "fm_btn_word_anto_n.png" : "fm_btn_word_anto_s.png");
  if (on)
    onStartCallBack();
  else
    engine::cancel(*this, kAuto);
}

// The show.

void FruitMachineScene::arrived() {
  // An ordinary place is announced straight away. A luck place first sends the light on a second
  // run; if that brings nothing, the round ends without a voice or a count.
  if (!isLuck(round_.stop)) {
    playSound("fm_selected.ogg");
    return announce();
  }
  ring_.runLuck(round_.luck, [this] {
    if (round_.luck.type != FruitLuck::none) return announce();
    round_.shown();
    showState();
  });
}

void FruitMachineScene::announce() {
  constexpr const char* kVoices[] = {"pingguo", "juzi",       "mangguo", "lingdang",
                                     "xigua",   "shuangxing", "qiqi",    "bar"};
  constexpr const char* kLuck[] = {"", "", "", "dasixi", "xiaosanyuan", "dasanyuan", "damanguan"};
  constexpr double kCheers = 0.8, kCounts = 1;
  constexpr int kBar = 7, kCheerCount = 10;
  const bool isLucky = isLuck(round_.stop);
  const std::vector<int>& places = round_.luck.at;
  // For a luck place the list must hold at least one entry, since front() is read. The voice
  // further down is used only if there is exactly one, as several places have no single fruit to
  // name.
  const int fruit = getFruitType(isLucky ? places.front() : round_.stop);
  const bool hasVoice = (!isLucky || places.size() == 1) && fruit < kFruits;
  if (isLucky && *kLuck[round_.luck.type]) playSound(formatText("fm_luck_%s.ogg", kLuck[round_.luck.type]));
  if (hasVoice) playSound(formatText("fm_voice_%s.ogg", kVoices[fruit]));
  // Luck and the bar get a cheer, one of C01.ogg to C10.ogg, 0.8 s after the voice has begun and
  // 0.2 s before the win is counted.
  if (isLucky || fruit == kBar)
    engine::once(*this, "cheer", kCheers,
                 [this] { playSound(formatText("C%02d.ogg", Random().below(kCheerCount) + 1)); });
  engine::once(*this, "countWinGoods", kCounts, [this] { countWinGoods(); });
}

void FruitMachineScene::countWinGoods() {
  constexpr double kShown = 1.5;
  const bool isLucky = isLuck(round_.stop), isAll = isLucky && round_.luck.type == FruitLuck::grandSlam;
  // The place where the light stopped is marked too, together with those that luck has added.
  std::vector<int> places{round_.stop};
  if (isLucky) places.insert(places.end(), round_.luck.at.begin(), round_.luck.at.end());
  isAll ? ring_.markAll() : ring_.mark(places);
  engine::setVisible(layout(), "Sprite_center_light", isLucky);
  for (int fruit = 0; fruit < kFruits; ++fruit) {
    // A bet stays visible if at least one marked place shows its fruit: places of types 3, 5 and 3
    // leave the labels 3 and 5. The others come back with the next showBets().
    const bool pays = isAll || std::ranges::count(places, fruit, getFruitType) > 0;
    if (engine::Node* const label = engine::find(layout(), betLabel(fruit)))
      label->setOpacity(pays ? 255 : 0);
  }
  congratulate_effect();
  // Until then the round isn't marked as shown. The showState() after it is what lets automatic
  // play collect or start again.
  engine::once(*this, "shown", kShown, [this] {
    round_.shown();
    showState();
  });
}

void FruitMachineScene::congratulate_effect() {
  constexpr double kStays = 3;
  static constexpr engine::Vec2 kMiddle{568, 450};
  if (round_.held() < 1) return;
  // Takes away an earlier picture, so that two never lie on top of each other.
  hideWin();
  engine::setVisible(layout(), "Panel_layer", true);
  winShow_ =
      effects::showSkeleton(*layout(), kMiddle, "Shuiguoji1", "Animation1", kStays, [this] { hideWin(); });
  effects::playParticles(*layout(), kMiddle,
                         isLuck(round_.stop) ? "Partical/baokai2.plist" : "Partical/baokai3.plist");
}

void FruitMachineScene::hideWin() {
  engine::setVisible(layout(), "Panel_layer", false);
  // winShow_ doesn't keep the picture alive, so lock() gives null once it has gone by itself.
  if (const auto shown = winShow_.lock()) shown->removeSelf();
}

// Money.

void FruitMachineScene::createGoldAction() {
  // A count of guess coins would otherwise go on with the count_ that is replaced in the next
  // line.
  endGuessGoldAction();
  count_ = CoinCount(round_.collect());
  showState();
  playSound(kCounts, true);
  engine::every(*this, kScoreTimer, CoinCount::kEach, [this](double) { updateScore(); });
}

void FruitMachineScene::updateScore() {
  if (count_.next() == 0) return endGoldAction();
  showMoney();
}

// Also at a touch: the purse has it all already.
void FruitMachineScene::endGoldAction() {
  // This guard matters, as the method is called at each touch that reaches the scene: without it,
  // round_.shown() would end a show that is still running.
  if (!engine::isScheduled(*this, kScoreTimer)) return;
  engine::cancel(*this, kScoreTimer);
  stopSound(kCounts);
  playSound("fm_get_money_end.ogg");
  hideWin();
  // Cleared before showState(), so that the labels jump to the final amounts even if the count was
  // cut short.
  count_ = {};
  round_.shown();
  showState();
}

// What is no longer at stake is counted back into the gold.
void FruitMachineScene::createGuessGoldAction() {
  const std::int64_t wager = round_.getGuessNumWager();
  if (!round_.halveWager()) return;
  // The difference and not simply half, so the coins counted back agree with the new wager however
  // an odd one is divided.
  count_ = CoinCount(wager - round_.getGuessNumWager());
  playSound(kCounts, true);
  engine::every(*this, kGuessTimer, CoinCount::kEach, [this](double) {
    if (count_.next() > 0) return showMoney();
    playSound("fm_get_money_end.ogg");
    endGuessGoldAction();
  });
}

// Also called by each press by hand and before a win is collected. When no such count is running
// it leaves count_ alone, which may belong to createGoldAction().
void FruitMachineScene::endGuessGoldAction() {
  if (!engine::isScheduled(*this, kGuessTimer)) return;
  engine::cancel(*this, kGuessTimer);
  stopSound(kCounts);
  count_ = {};
  showMoney();
}

void FruitMachineScene::onGuess(bool big) {
  if (round_.state != State::won || round_.isAsking || round_.getGuessNumWager() <= 0) return;
  // The message is made before showState(), so the buttons are painted for the round as the guess
  // has left it.
  const mtPtclGuessNum_invoke guess = round_.guess(big);
  showState();
  request(guess);
}

void FruitMachineScene::updateGuessNumScroll() {
  constexpr int kHighest = 14, kLeast = 60;
  // Only every second call moves the number on, which halves the speed.
  if (scrolled_++ % 2 != 0) return;
  playSound("fm_luck_runing_1.ogg", false, true);
  // Runs from 1 to 14 and then starts at 1 again: 14 % 14 + 1 = 1. It goes on from where the last
  // guess stopped.
  shownNumber_ = shownNumber_ % kHighest + 1;
  engine::setNumber(layout(), "AtlasLabel_guess_num", shownNumber_);
  // The earliest end is call 61, the 31st number shown. From there each value comes by within 14
  // numbers, so the right one is found by the 44th. round_.number() has to lie between 1 and 14,
  // or the scrolling wouldn't end.
  if (scrolled_ < kLeast || shownNumber_ != round_.number()) return;
  engine::cancel(*this, kNumber);
  // Asked for only now, so neither sound nor picture tells the result before the number stands
  // still. A result that is neither won nor lost passes in silence.
  const FruitRound::Guess guess = round_.guessed();
  if (guess == FruitRound::Guess::won) {
    playSound("fm_guess_num_win.ogg");
    congratulate_effect();
  } else if (guess == FruitRound::Guess::lost) {
    playSound("fm_luck_not.ogg");
    playSound("fm_guess_num_lose.ogg");
  }
  showState();
}

// What the player sees.

void FruitMachineScene::showState() {
  constexpr double kStartsAgain = 2, kCollects = 3;
  const State state = round_.state;
  // start() serves here as a question: what would a press do now? It must therefore leave the
  // round unchanged, since this runs with each repaint.
  const bool bets = round_.mayBet(), waits = round_.start(ownGold()) == FruitRound::Start::collects;
  enable(layout(), "Button_bet_start", bets);
  enable(layout(), "Button_bet_get", waits);
  // Stays visible but grey while a guess is under way, because the state is then still one of
  // these two while waits is false.
  engine::setVisible(layout(), "Button_bet_get", state == State::won || state == State::guessing);
  for (const char* const button : {"Button_bet_all", "Image_reset"}) enable(layout(), button, bets);
  for (int fruit = 0; fruit < kFruits; ++fruit) enable(layout(), formatText("Button_bet_%d", fruit), bets);
  for (const char* const button :
       {"Button_guess_left", "Button_guess_right", "Button_guess_small", "Button_guess_big"})
    enable(layout(), button, waits);
  if (state == State::betting || state == State::running)
    engine::setText(layout(), "AtlasLabel_guess_num", "");
  if (state == State::over) engine::setVisible(layout(), "Sprite_center_light", false);
  // Not painted while a win is waiting, or the bets that countWinGoods() has hidden would show
  // again.
  if (bets || state == State::running) showBets();
  showMoney();
  // Keeps automatic play going: 3 s after a win is ready it is collected, and 2 s after the round
  // is over the next one starts. onStartCallBack() decides anew when the time comes, so gold spent
  // meanwhile is noticed.
  if (isAuto_ && (waits || (bets && state == State::over)))
    engine::once(*this, kAuto, state == State::over ? kStartsAgain : kCollects,
                 [this] { onStartCallBack(); });
}

void FruitMachineScene::showMoney() {
  // Coins still to be counted are added here and taken off below, so they seem to move across.
  // With 1000 in the purse, nothing held and 300 left, the labels show 300 and 700; with 100 left,
  // 100 and 900.
  engine::setNumber(layout(), "AtlasLabel_win_gold", round_.shownWin() + count_.left());
  engine::setNumber(layout(), "AtlasLabel_my_gold",
                    std::max<std::int64_t>(ownGold() - round_.held() - count_.left(), 0));
}

void FruitMachineScene::updateUserInfo() {
  // News of the purse can come before the layout is there or start() has run; the labels are then
  // filled in later by showState().
  if (layout() && hasStarted()) showMoney();
}

void FruitMachineScene::initTipsUI(const std::string& key) {
  game_toast::show(*this, key, texts::get(key), "image_board.png");
}
