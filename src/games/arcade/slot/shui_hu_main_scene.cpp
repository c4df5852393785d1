/*
 * Runs the machine as a chain of states kept in round_.state, with one button whose meaning
 * depends on the state. A press sends the stake; the reply is booked at once, but its win is held
 * back from the gold shown while the reels run and the win is displayed. From there a plain win is
 * counted into the gold, while a bonus opens its own scene and returns through bonusGameEnds. Both
 * ways close in GameState::end, where the next spin may begin. Automatic play presses the same
 * button by a timer, which setGameState starts.
 */
#include "games/arcade/slot/shui_hu_main_scene.h"

#include <algorithm>
#include <utility>

#include "core/format.h"
#include "core/scene/scene_mgr.h"
#include "core/texts.h"
#include "engine/stage.h"
#include "engine/timers.h"
#include "games/arcade/slot/pop_shz.h"
#include "games/arcade/slot/shui_hu_bonus_scene.h"
#include "ui/base_scene.h"
#include "ui/kit/effects.h"
#include "ui/kit/sub_dialog.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kPress[] = "btn1.ogg", kCounts[] = "addMoney.ogg", kAuto[] = "automatic",
               kScoreTimer[] = "UPDATE_SCORE", kEnd[] = "goldActionEnd";
constexpr Vec2 kMiddle{592, 333}, kMenuClosed{736, 40};
constexpr int kBets = static_cast<int>(SlotRound::kLineBets.size());

}  // namespace

std::shared_ptr<RunningScene> ShuiHuMainScene::createScene() {
  return BaseScene::create(engine::make<ShuiHuMainScene>());
}

ShuiHuMainScene::ShuiHuMainScene()
    : SideGameView({.row = sideGame(kSlotMachine), .screen = {.stateCode = 6, .sheets = "shzsprite"}}) {
  // Set before start() asks for notices, so that those heard from then on reach the chat record.
  notices_.heard = [this](const std::string& text) { record_.push(text); };
}

// Drawn for 1184 x 666.
void ShuiHuMainScene::start() {
  constexpr int kAbove = 11;
  layout()->setAnchor(0, 0);
  layout()->fit(1184, 666);
  effects::addPicture(*layout(), kMiddle, "main_bg.png");
  board_ = engine::make<SlotBoard>();
  layout()->add(board_, 1);
  panel_ = centredLayout("SHZMainLayer.csb");
  // Without the panel there are no buttons and no reply handler; updateUserInfo checks panel_ for
  // the same reason.
  if (!panel_) return layoutMissing("SHZMainLayer.csb");
  panel_->setPosition(kMiddle);
  layout()->add(panel_, kAbove);
  if (engine::Timeline* const timeline = engine::Timeline::of(panel_.get())) timeline->play(true);
  record_.take(*panel_);
  engine::setVisible(panel_.get(), "sh_btn_music_on", isSoundOn());
  engine::setVisible(panel_.get(), "sh_btn_music_off", !isSoundOn());
  for (const char* const hidden : {"REWORD_IMG", "AUTO_FLAG", "RESULT_IMG_GETING", "RESULT_IMG_GOT"})
    engine::setVisible(panel_.get(), hidden, false);
  addButtons();
  playSound("bonusExit.ogg");
  // Besides choosing the first bet this writes both labels and puts the menu buttons in their
  // closed place, so the panel must be there already.
  chooseMuli(0);
  onReply<mtPtclSHZ_resp>([this](const auto& reply) { dealShuiHuStart(reply); });
  setStartPicture("sh_btn_start.png", true);
  updateUserInfo();
  notices_.judgeUseOfficalNotice();
}

void ShuiHuMainScene::addButtons() {
  for (int i = 0; i < kBets; ++i)
    buttons({{formatText("BET_%d", i + 1), "bet.ogg", [this, i] {
                // While the menu is still unfolding, a press on a moving bet is ignored.
                if (isMenuReady_) chooseMuli(i);
              }}});
  buttons({
      {"BTN_COMMON", kPress, [this] { pressStart(); }},
      {"BTN_BET", "bet.ogg", [this] { toggleMuliSelect(); }, kStill},
      {"BTN_AUTO", kPress, [this] { setAuto(!isAuto_); }},
      {"BTN_HALL", kPress, [this] { onBackKey(); }},
      {"BTN_EFFECT", kPress,
       [this] {
         // The pictures ask isSoundOn() again after the switch, so they show the setting as it now
         // is.
         switchSound(!isSoundOn());
         engine::setVisible(panel_.get(), "sh_btn_music_on", isSoundOn());
         engine::setVisible(panel_.get(), "sh_btn_music_off", !isSoundOn());
       }},
      {"BTN_CHARGE", kPress, [] { SceneMgr::getInstance().popBaseViewBuy(); }},
      {"BTN_INTRODUCE", kPress, [this] { pop_shz::showRule(*this); }},
      {"BTN_RECORD", kPress, [] {}},
      {"BTN_SHOW_CHAT", kPress, [this] { record_.showChatRecord(); }},
      {"BTN_HIDE_CHAT", kPress, [this] { record_.hideChatRecord(); }},
  });
}

void ShuiHuMainScene::onBackKey() {
  pop_shz::ask(*this, texts::get("SHZ_EXIT"), leave);
}

// States.

void ShuiHuMainScene::setStartPicture(const char* normal, bool enabled) {
  // A disabled button has the stop picture whatever is passed, which is why callers give an empty
  // name with false.
  widgets::setPicture(panel_.get(), "BTN_COMMON", enabled ? normal : "sh_btn_stop2.png");
  engine::setEnabled(panel_.get(), "BTN_COMMON", enabled);
}

void ShuiHuMainScene::setGameState(GameState state) {
  // Stored first, because scheduleAuto below decides by it.
  round_.state = state;
  const auto showResult = [this](const char* shown) {
    // Of the three pictures one is shown and the others are hidden. The string_view makes this a
    // comparison of text and not of addresses.
    for (const char* const each : {"RESULT_IMG_START", "RESULT_IMG_GETING", "RESULT_IMG_GOT"})
      engine::setVisible(panel_.get(), each, each == std::string_view(shown));
  };
  switch (state) {
    case GameState::running:
      showResult("RESULT_IMG_GETING");
      return setStartPicture("", false);
    case GameState::win:
      showResult("RESULT_IMG_GOT");
      setStartPicture("sh_btn_score.png", true);
      return scheduleAuto();
    // The result picture of the win stays; only the button changes, and a press now cuts the count
    // short.
    case GameState::score:
      return setStartPicture("sh_btn_quick_score.png", true);
    case GameState::end:
      // The round is finished before scheduleAuto asks whether a new spin may start.
      round_.finish();
      showResult("RESULT_IMG_START");
      setStartPicture("sh_btn_start.png", true);
      return scheduleAuto();
    // Waiting for the reply, working out the result and the bonus game all lock the button.
    default:
      return setStartPicture("", false);
  }
}

// The line bet.

void ShuiHuMainScene::toggleMuliSelect() {
  if (!round_.maySpin()) return;
  // An open menu can be closed even while it unfolds, but it opens only when isMenuReady_ is set.
  if (isMenuOpen_) return hideMuliSelect();
  if (isMenuReady_) showMuliSelect();
}

void ShuiHuMainScene::showMuliSelect() {
  constexpr double kEach = 0.3;
  isMenuReady_ = false;
  isMenuOpen_ = true;
  for (int i = 1; i <= kBets; ++i)
    if (engine::Node* const bet = panel_->find(formatText("BET_%d", i))) {
      // The buttons fan out from one spot, higher ones taking longer: the third goes to y = 50 +
      // 52 * 3 = 206 in 0.9 seconds.
      std::vector<engine::Action> way{
          act::elasticOut(act::moveTo(kEach * i, {kMenuClosed.x, 50 + 52 * static_cast<float>(i)}))};
      // The last button travels longest, so when it arrives all of them stand and may be pressed.
      if (i == kBets) way.push_back(act::call([this] { isMenuReady_ = true; }));
      bet->setVisible(true);
      bet->run(act::sequence(std::move(way)));
    }
}

void ShuiHuMainScene::hideMuliSelect() {
  isMenuOpen_ = false;
  // Set here as well, because stopping the last button also drops the call that would have set it.
  isMenuReady_ = true;
  for (int i = 1; i <= kBets; ++i)
    if (engine::Node* const bet = panel_->find(formatText("BET_%d", i))) {
      // A button still on its way would otherwise move on from the closed place.
      bet->stopActions();
      bet->setPosition(kMenuClosed);
      bet->setVisible(false);
    }
}

void ShuiHuMainScene::chooseMuli(int index) {
  // The index must lie within kLineBets; it is not checked. The stake is read after this, so that
  // its label fits the new bet.
  round_.lineBet = SlotRound::kLineBets[static_cast<std::size_t>(index)];
  engine::setText(panel_.get(), "MULI_ATLAS", formatText("/%d", round_.lineBet));
  engine::setText(panel_.get(), "MULI_TEXT", std::to_string(round_.stake()));
  hideMuliSelect();
}

// A spin.

void ShuiHuMainScene::pressStart() {
  // The timer of automatic play comes through here too, so its spins also keep the idle question
  // away.
  idleSeconds_ = 0;
  engine::setVisible(panel_.get(), "START_TIPS", false);
  // What the press does follows from the state: spin, collect, or skip the count. In other states
  // it does nothing.
  if (round_.maySpin()) return sendShuiHuStart();
  if (round_.state == GameState::win) return createGoldAction();
  if (round_.state == GameState::score) skipGoldAction();
}

void ShuiHuMainScene::sendShuiHuStart() {
  // A press by hand can come before the automatic one, which would then fire into the new round.
  engine::cancel(*this, kAuto);
  if (ownGold() < round_.stake()) {
    // Automatic play would otherwise try again and again without enough gold. The state is left
    // alone, so the player can choose a smaller bet and press again.
    setAuto(false);
    return pop_shz::showTips(*this, texts::get("SHZ_GOLD_ENOUGH"),
                             [] { SceneMgr::getInstance().offerShop(); });
  }
  hideMuliSelect();
  engine::setVisible(panel_.get(), "REWORD_IMG", false);
  board_->reset();
  // The state changes before the request goes out, which locks the button until the reply is dealt
  // with.
  setGameState(GameState::getdata);
  request(mtPtclSHZ_invoke{round_.stake()});
}

void ShuiHuMainScene::dealShuiHuStart(const mtPtclSHZ_resp& reply) {
  constexpr double kStand = 3.6;
  const SlotRound::Reply taken = round_.take(reply);
  if (taken == SlotRound::Reply::ignored) return;
  if (taken == SlotRound::Reply::refused) {
    setAuto(false);
    setGameState(GameState::end);
    if (reply.sResult == FAIL_WINLOSE_LIMIT)  // told in the machine's own box
      return pop_shz::showTips(*this, whyTurnedAway(reply.sResult), leave);
    // A refusal may carry no balance; 0 is taken as that and the known gold is kept.
    if (reply.ucMoneyNow > 0) bookGold(reply.ucMoneyNow);
    updateUserInfo();
    return showFailure(reply.sResult);
  }
  // The balance already includes the win. updateUserInfo takes round_.held() off it, so the player
  // doesn't see the outcome before the reels stop.
  bookGold(reply.ucMoneyNow);
  if (taken == SlotRound::Reply::unknown) {
    setAuto(false);
    setGameState(GameState::end);
    updateUserInfo();
    return pop_shz::showTips(*this, texts::get("SHZ_SYSTEM_ERROR"), leave);
  }
  setGameState(GameState::running);
  updateUserInfo();
  playSound("startRoll.ogg");
  board_->spin(round_.board);
  engine::once(*this, "runEnd", kStand, [this] { runEnd(); });
}

void ShuiHuMainScene::runEnd() {
  setGameState(GameState::calculate);
  playSound("stopRoll.ogg");
  if (!board_->stands(round_.board)) pop_shz::showTips(*this, texts::get("SHZ_SYSTEM_ERROR"), leave);
  // The reply can pay even when the board itself wins nothing, so held money is enough to show a
  // win.
  if (round_.result.winType != kNoWin || round_.held() > 0) return showWinAction();
  board_->showLost();
  setGameState(GameState::end);
  updateUserInfo();
}

void ShuiHuMainScene::showWinAction() {
  constexpr double kLines = 1, kScreen = 8;
  // The board tells how long its display takes, and the sound and the next state are timed from
  // that.
  const double shown = board_->showWinAction(round_.result);
  engine::setNumber(panel_.get(), "REWORD_ATALS", round_.won());
  engine::once(*this, "playwinSound", shown,
               [this] { playSound(winSound(), round_.result.winType == kAllWild); });
  // Lines, or money without any, stay one second more and a full screen eight: after a display of
  // 4 seconds the next state comes at 5 or at 12.
  engine::once(*this, "showWinActionEnd", shown + (round_.result.winType <= kLineWin ? kLines : kScreen),
               [this] {
                 engine::setVisible(panel_.get(), "REWORD_IMG", true);
                 showWinActionEnd();
               });
}

// That of the best line, of a whole screen, or of what the server pays besides.
std::string ShuiHuMainScene::winSound() const {
  if (round_.result.winType == kAllWild) return "bonusBk.ogg";
  if (round_.result.winType != kLineWin) return "moneyRain.ogg";
  // A line win has at least one line, so there is a best one; among equals the first is taken.
  // Five of icon 2 play line_2_2.ogg.
  const auto best = std::ranges::max_element(round_.result.wins(), {}, &LineInfo::multiple);
  return formatText("line_%d_%d.ogg", best->count - 3, best->icon);
}

void ShuiHuMainScene::showWinActionEnd() {
  // With a bonus the states win and score are passed over, since the bonus scene counts the whole
  // sum itself.
  if (!round_.hasBonus()) return setGameState(GameState::win);
  setGameState(GameState::bonus);
  playBonusIntro();
}

// The bonus game.

void ShuiHuMainScene::playBonusIntro() {
  constexpr double kPause = 2, kWhole = 5, kFlies = 2;
  constexpr int kAbove = 1000;
  const auto background = effects::addPicture(*layout(), kMiddle, "bonus_game_bg.png");
  background->setZ(kAbove);
  background->setOpacity(0);
  // This ends after 3 + 1.5 + 0.5 = 5 seconds, just when the bonus scene opens with the same
  // picture, so the change is not seen.
  background->run(
      act::sequence({act::wait(kPause + 1), act::fadeIn(1.5), act::wait(0.5), act::removeSelf()}));
  const auto logo = effects::addPicture(*layout(), {592, 383}, "extend_shz_logo.png");
  logo->setZ(kAbove + 1);
  logo->setScale(0);
  logo->run(act::sequence(
      {act::wait(kPause), act::scaleTo(0.5, 1), act::wait(1), act::fadeOut(0.5), act::removeSelf()}));
  for (const int side : {-1, 1}) {
    const auto flag = effects::addPicture(*layout(), {}, "bonus_flag.png");
    const float width = flag->size().width;
    flag->setFlip(side > 0, false);
    // Each flag starts just outside one edge and ends just outside the other. One 200 wide goes
    // from -100 to 1284, or the other way round.
    flag->setPosition(side < 0 ? -width / 2 : 1184 + width / 2, 333);
    flag->setZ(kAbove + 2);
    flag->run(act::sequence({act::wait(kPause + 1),
                             act::moveBy(kFlies, {-static_cast<float>(side) * (width + 1184), 0}),
                             act::removeSelf()}));
  }
  engine::once(*this, "gotoBonusGame", kWhole, [this] { gotoBonusGame(); });
}

void ShuiHuMainScene::gotoBonusGame() {
  // The bonus scene adds the win to this figure as it counts, so the win must be taken off first.
  const std::int64_t gold = std::max<std::int64_t>(ownGold() - round_.held(), 0);
  engine::stage::pushScene(
      ShuiHuBonusScene::createScene(round_.stake(), gold, round_.reply, [this] { bonusGameEnds(); }));
}

void ShuiHuMainScene::bonusGameEnds() {
  idleSeconds_ = 0;
  engine::setVisible(panel_.get(), "REWORD_IMG", false);
  // The winning icons are still moving behind the bonus scene and would go on into the next round.
  board_->stopCellAction();
  // The state comes before updateUserInfo, which works out the shown gold from the round.
  setGameState(GameState::end);
  updateUserInfo();
}

// The win is counted into the gold.

void ShuiHuMainScene::createGoldAction() {
  // Collecting by hand must also stop the automatic press, which would find the state score and
  // skip the count.
  engine::cancel(*this, kAuto);
  board_->stopCellAction();
  // Made ready before the state becomes score, because from then on updateUserInfo reads what is
  // left in it.
  count_ = CoinCount(round_.won());
  playSound(kCounts, true);
  setGameState(GameState::score);
  engine::every(*this, kScoreTimer, CoinCount::kEach, [this](double) { updateScore(); });
}

void ShuiHuMainScene::updateScore() {
  constexpr double kStays = 1.5;
  // The reward falls as the gold rises: with 5000 owned and 300 left to count, 4700 is shown.
  if (count_.next() > 0) {
    engine::setNumber(panel_.get(), "REWORD_ATALS", count_.left());
    return showGold(count_.left());
  }
  engine::cancel(*this, kScoreTimer);
  stopSound(kCounts);
  playSound("addMoneyEnd.ogg");
  // The state stays score during this pause, so a press can still end it early.
  engine::once(*this, kEnd, kStays, [this] { goldActionEnd(); });
}

void ShuiHuMainScene::skipGoldAction() {
  engine::cancel(*this, kScoreTimer);
  // The count may already be over and its end waiting. Left alone, it would fire later and end a
  // round that has begun since.
  engine::cancel(*this, kEnd);
  stopSound(kCounts);
  // The name is worked out from the round's result, so this comes before goldActionEnd finishes
  // the round.
  stopSound(winSound());
  playSound("addMoneyEnd.ogg");
  goldActionEnd();
}

void ShuiHuMainScene::goldActionEnd() {
  // This sound loops for a screen of wild ones, and a count that runs to its end does not pass
  // through skipGoldAction.
  stopSound("bonusBk.ogg");
  engine::setVisible(panel_.get(), "REWORD_IMG", false);
  setGameState(GameState::end);
  updateUserInfo();
}

void ShuiHuMainScene::showGold(std::int64_t held) {
  engine::setNumber(panel_.get(), "GOLD_NUM_ATALS", std::max<std::int64_t>(ownGold() - held, 0));
}

void ShuiHuMainScene::updateUserInfo() {
  // During the count it is what remains that is held back, so an update from elsewhere doesn't
  // make the gold jump.
  if (panel_) showGold(round_.state == GameState::score ? count_.left() : round_.held());
}

// Automatic play, and the player who has gone.

void ShuiHuMainScene::setAuto(bool on) {
  // Setting the same value again changes nothing, so callers may turn it off without asking first.
  if (std::exchange(isAuto_, on) == on) return;
  engine::setVisible(panel_.get(), "AUTO_FLAG", on);
  engine::setVisible(panel_.get(), "START_TIPS", false);
  // Switched on in the middle of a spin, this schedules nothing yet; the next win or end state
  // does.
  on ? scheduleAuto() : engine::cancel(*this, kAuto);
}

void ShuiHuMainScene::scheduleAuto() {
  constexpr double kSpins = 1, kCollects = 2;
  // A win is left to be seen for two seconds before it is collected. The state score is not
  // included, so automatic play lets the count run out.
  if (isAuto_ && (round_.maySpin() || round_.state == GameState::win))
    engine::once(*this, kAuto, round_.maySpin() ? kSpins : kCollects, [this] { pressStart(); });
}

void ShuiHuMainScene::everySecond() {
  // No second question is put while one is open, and time spent in a running round does not count
  // as idle.
  if (round_.maySpin() && !isAsked_) checkIdle();
}

void ShuiHuMainScene::checkIdle() {
  constexpr int kPatience = 120;
  // The question comes at the 121st idle second in a row. The count then starts afresh, so a
  // player who stays has the full time again.
  if (++idleSeconds_ <= kPatience) return;
  idleSeconds_ = 0;
  isAsked_ = true;
  showQuestion(texts::get("SHZ_NO_OPTION"), leave, [this] { isAsked_ = false; });
}
