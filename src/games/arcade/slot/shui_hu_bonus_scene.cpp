/*
 * Plays out bonus games whose results all came with the reply, so game_ and spinIndex_ merely walk
 * through spin_. A spin goes from startScroll through updateRuning, until the light arrives, to
 * runEnd, which schedules the next one. A corner or the end of the data leads to showWinGoldAction
 * and showWinGoldActionEnd, which open the next game or, after the last, showReordGold. There the
 * total is counted into the gold by countGold, and gameEnd hands control back to the machine.
 * Named timers tie these steps together.
 */
#include "games/arcade/slot/shui_hu_bonus_scene.h"

#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/stage.h"
#include "engine/timers.h"
#include "engine/touch.h"
#include "ui/base_scene.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

constexpr char kRuns[] = "updateRuning", kCounts[] = "addMoney.ogg", kScoreTimer[] = "UPDATE_SCORE";

void play(const std::string& sound, bool loop = false) {
  MusicMgr::getInstance().playSoundEffet(sound, loop, kSoundShuiHu);
}

// From the top left corner, clockwise.
Vec2 ringPlace(int place) {
  // Each side has six places, its first corner included. Place 8 is two steps down the right side:
  // x = 215 + 126 * 6 = 971, y = 610 - 93 * 2 = 424.
  constexpr int kSide = 6;
  constexpr float kX = 126, kY = 93;
  static constexpr Vec2 kCorner{215, 610};
  const int side = place / kSide;
  const auto along = static_cast<float>(place % kSide);
  constexpr float kLength = kSide;
  const float x = side == 0 ? along : side == 1 ? kLength : side == 2 ? kLength - along : 0;
  const float y = side == 0 ? 0 : side == 1 ? along : side == 2 ? kLength : kLength - along;
  return kCorner + Vec2{kX * x, -kY * y};
}

void blink(engine::Node& node) {
  node.setVisible(true);
  node.run(act::forever(act::sequence({act::fadeIn(0.2), act::fadeOut(0.3)})));
}

// The blinking may be stopped halfway through a fade, so the opacity is put back for the next time
// the picture is shown.
void hide(engine::Node& node) {
  node.stopActions();
  node.setOpacity(255);
  node.setVisible(false);
}

}  // namespace

std::shared_ptr<engine::Node> ShuiHuBonusScene::createScene(std::int64_t bet, std::int64_t gold,
                                                            const mtPtclSHZ_resp& spin,
                                                            std::function<void()> ended) {
  const auto view = engine::make<ShuiHuBonusScene>(bet, gold, spin, std::move(ended));
  view->setAnchor(0, 0);
  view->fit(1184, 666);
  return BaseScene::create(view);
}

bool ShuiHuBonusScene::init(std::int64_t bet, std::int64_t gold, const mtPtclSHZ_resp& spin,
                            std::function<void()> ended) {
  if (!BaseView::init()) return false;
  spin_ = spin;
  gold_ = gold;
  // The sum starts from what the reply says was earned and grows with each winning spin, so the
  // final count covers both.
  totalWin_ = spin.ucMoneyEarn;
  ended_ = std::move(ended);
  effects::addPicture(*this, {592, 333}, "bonus_game_bg.png");
  initContent(bet);
  addRing();
  // Before total_ exists a touch does nothing; during the final count it ends the scene at once.
  engine::blockTouches(*this, {.began = [this](const engine::Touch&) {
    if (total_) gameEnd();
    return true;
  }});
  showNumbers();
  return true;
}

void ShuiHuBonusScene::onEnter() {
  constexpr double kPause = 1;
  BaseView::onEnter();
  play("enterBonus.ogg");
  engine::once(*this, "startScroll", kPause, [this] { startScroll(); });
}

// The label starts empty. The bet is written once, as it stays the same; showNumbers fills the
// others again and again.
std::shared_ptr<engine::NumberLabel> ShuiHuBonusScene::addNumber(Vec2 at) {
  constexpr engine::Size kCell{14, 18};
  auto number = engine::make<engine::NumberLabel>(
      "", ResourceMgr::getInstance().getTexSprName("num_paoup.png"), kCell, '/');
  number->setPosition(at);
  add(number, 1);
  return number;
}

void ShuiHuBonusScene::initContent(std::int64_t bet) {
  constexpr engine::Size kReel{152, 137};
  // The strips begin with icon 1, so a reel's target is the icon less one; startScroll and
  // showMatches both convert by this.
  constexpr int kFirstIcon = 1, kIcons = 8, kLightZ = 5;
  gamesLeft_ = addNumber({620, 485});
  addNumber({846, 126})->setText(std::to_string(bet));
  winLabel_ = addNumber({655, 126});
  goldLabel_ = addNumber({360, 126});
  goldLabel_->setAnchor(0, 0.5f);
  for (std::size_t i = 0; i < reels_.size(); ++i) {
    const Vec2 at{284 + 155 * static_cast<float>(i), 162};
    reels_[i] = engine::make<ScrollBox>(kFirstIcon, kIcons, kReel);
    reels_[i]->setPosition(at);
    add(reels_[i], 1);
    lights_[i] = engine::make<SelectLight>();
    lights_[i]->setPosition(at + Vec2{kReel.width / 2, kReel.height / 2});
    add(lights_[i], kLightZ);
  }
  // In the order of BonusSpinResult::combo less one: the first three, the last three, all four.
  static constexpr Vec2 kCombos[] = {{368, 436}, {810, 436}, {584, 436}};
  for (int i = 0; i < 3; ++i) {
    combos_[static_cast<std::size_t>(i)] =
        effects::addPicture(*this, kCombos[i], formatText("bonus_line_%d.png", i + 1));
    combos_[static_cast<std::size_t>(i)]->setVisible(false);
  }
  for (int i = 0; i < kIcons; ++i) {
    const Vec2 at{324 + 76.5f * static_cast<float>(i), 354};
    multiples_[static_cast<std::size_t>(i)] =
        effects::addPicture(*this, at, formatText("bonus_mul_%d.png", i + 1));
    multiples_[static_cast<std::size_t>(i)]->setVisible(false);
  }
}

void ShuiHuBonusScene::addRing() {
  for (int place = 0; place < kRingPlaces; ++place) {
    auto& lamp = ring_[static_cast<std::size_t>(place)];
    lamp = effects::addPicture(*this, ringPlace(place),
                               formatText("bonus_roll_%d.png", ShuiHuAI::ringIcon(place)));
    // Just the lamp under the light is visible. The light seems to run because updateRuning hides
    // one lamp and shows another.
    lamp->setVisible(place == light_.place);
  }
}

void ShuiHuBonusScene::showNumbers() {
  // The game being played still counts as left: of two games it shows 2, then 1, and 0 after the
  // last.
  gamesLeft_->setText(std::to_string(spin_.usBonusCnt - game_));
  goldLabel_->setText(std::to_string(gold_));
  winLabel_->setText(std::to_string(totalWin_));
}

void ShuiHuBonusScene::hideMatches() {
  for (const auto& combo : combos_) hide(*combo);
  for (const auto& multiple : multiples_) hide(*multiple);
  // These are made clear and not hidden, since showMatches only fades them in.
  for (const auto& light : lights_) {
    light->stopActions();
    light->setOpacity(0);
  }
}

// A spin.

void ShuiHuBonusScene::startScroll() {
  // The reels get 2, 2.25, 2.5 and 2.75 seconds, so they come to rest from left to right. In the
  // test below hasSpin comes first, because it keeps the index inside the data.
  constexpr double kFirst = 2, kNext = 0.25;
  constexpr int kIcons = 8;
  // The last spin was no corner, or the light can't stand there.
  if (!hasSpin() || spinIndex_ >= game().ucBonusNum || game().aucBonusData[spinIndex_][0] >= kRingPlaces)
    return showWinGoldAction();
  const auto& data = game().aucBonusData[spinIndex_];
  hideMatches();
  // The lamp may still blink from the last win. It is steadied but stays visible, as the light
  // sets off from here.
  auto& lamp = ring_[static_cast<std::size_t>(light_.place)];
  lamp->stopActions();
  lamp->setOpacity(255);
  // Icon 1 becomes target 0 and icon 8 target 7. Adding 7 instead of taking 1 away keeps an icon 0
  // from giving a negative target.
  for (std::size_t i = 0; i < reels_.size(); ++i)
    reels_[i]->startScroll(kFirst + kNext * static_cast<double>(i), (data[i + 1] + kIcons - 1) % kIcons);
  // Worked out before anything moves; runEnd and showMatches read it once the light has arrived.
  result_ = ShuiHuAI::calculationBonusResult(data);
  light_.start(data[0]);
  engine::every(*this, kRuns, 0, [this](double) { updateRuning(); });
}

void ShuiHuBonusScene::updateRuning() {
  constexpr const char* kSounds[] = {"", "runing_0.ogg", "runing_1.ogg", "runing_2.ogg"};
  // Taken before frame(), which may move the light on; otherwise the old lamp would stay lit.
  const int before = light_.place;
  const RunningLight::Frame frame = light_.frame();
  if (frame.sound != RunningLight::Sound::none) play(kSounds[static_cast<int>(frame.sound)]);
  if (frame.moves) {
    ring_[static_cast<std::size_t>(before)]->setVisible(false);
    ring_[static_cast<std::size_t>(light_.place)]->setVisible(true);
  }
  if (!frame.arrives) return;
  // Without this the timer would go on and runEnd would take the same spin more than once.
  engine::cancel(*this, kRuns);
  play("selected.ogg");
  runEnd();
}

void ShuiHuBonusScene::runEnd() {
  constexpr double kLost = 2, kWon = 3, kSeen = 1;
  if (result_.ends) return showWinGoldAction();
  // The money comes from the reply; result_ merely decides what lights up. The index moves on
  // here, so what follows must not look up this spin's data through it.
  const std::int64_t won = game().auiBonusWin[spinIndex_++];
  engine::once(*this, "startScroll", won > 0 ? kWon : kLost, [this] { startScroll(); });
  if (won == 0) return;
  showMatches();
  totalWin_ += won;
  gameWin_ += won;
  play("bonusInner.ogg");
  // One second is when the lights of showMatches are fully in: half a second of waiting and half a
  // second of fading.
  engine::once(*this, "showNumbers", kSeen, [this] { showNumbers(); });
}

void ShuiHuBonusScene::showMatches() {
  constexpr double kPause = 0.5;
  constexpr int kFirstThree = 1, kLastThree = 2, kAll = 3;
  for (std::size_t i = 0; i < reels_.size(); ++i) {
    // Three in a row leave out the reel at the other end: the fourth for the first three, the
    // first for the last three.
    const bool isInCombo = result_.combo == kAll || (result_.combo == kFirstThree && i != 3) ||
                           (result_.combo == kLastThree && i != 0);
    if (!isInCombo && reels_[i]->getSelectId() + 1 != result_.matchedIcon) continue;
    lights_[i]->run(act::sequence({act::wait(kPause), act::fadeIn(kPause)}));
    reels_[i]->run(
        act::sequence({act::wait(kPause), act::call([reel = reels_[i].get()] { reel->runCellAction(); })}));
  }
  if (result_.combo > 0) blink(*combos_[result_.combo - 1U]);
  // A row of equal icons can win without matching the ring, and then the ring and the multiples
  // stay as they are.
  if (result_.matchedIcon == 0) return;
  blink(*ring_[static_cast<std::size_t>(light_.place)]);
  blink(*multiples_[result_.matchedIcon - 1U]);
}

// The end of a game, and of the last one.

void ShuiHuBonusScene::showWinGoldAction() {
  constexpr engine::Size kCell{20, 28};
  constexpr int kAbove = 100;
  constexpr double kPause = 1;
  // A game without a win goes on after a short pause, with no number to show.
  if (gameWin_ == 0) return engine::once(*this, "end of a game", kPause, [this] { showWinGoldActionEnd(); });
  // The exchange empties gameWin_ as it is read, so that the next game starts from zero.
  const auto number =
      engine::make<engine::NumberLabel>(std::to_string(std::exchange(gameWin_, 0)),
                                        ResourceMgr::getInstance().getTexSprName("shz_gold.png"), kCell, '0');
  number->setPosition(592, 383);
  number->setScale(0.2f);
  number->setOpacity(0);
  add(number, kAbove);
  showNumbers();
  // The next step hangs on this sequence, which lasts 0.5 + 1 + 0.8 + 0.2 = 2.5 seconds. The call
  // stands before removeSelf because the number itself runs the sequence.
  number->run(
      act::sequence({act::wait(0.5), act::together({act::fadeIn(0.5), act::scaleTo(1, 2)}), act::wait(0.8),
                     act::fadeOut(0.2), act::call([this] { showWinGoldActionEnd(); }), act::removeSelf()}));
}

void ShuiHuBonusScene::showWinGoldActionEnd() {
  constexpr double kNext = 0.2, kEnds = 1;
  // Raised before showNumbers, so that the count of games left falls, and before the test, so that
  // game() is not asked for one past the last.
  ++game_;
  spinIndex_ = 0;
  showNumbers();
  if (game_ < spin_.usBonusCnt) return engine::once(*this, "startScroll", kNext, [this] { startScroll(); });
  play("bonusOut.ogg");
  engine::once(*this, "showReordGold", kEnds, [this] { showReordGold(); });
}

void ShuiHuBonusScene::showReordGold() {
  constexpr int kAbove = 50;
  total_ = effects::addPicture(*this, {592, 370}, "sh_bkd_font.png");
  total_->setZ(kAbove);
  count_ = CoinCount::withoutLimit(totalWin_);
  const auto number = engine::make<engine::NumberLabel>(
      std::to_string(totalWin_), ResourceMgr::getInstance().getTexSprName("sh_pkd_num.png"),
      engine::Size{90, 92}, '0');
  // countGold finds the label by this name, as no member holds it.
  number->setName("number");
  number->setPosition(total_->size().width / 2, -number->size().height / 2);
  total_->add(number);
  play(kCounts, true);
  engine::every(*this, kScoreTimer, CoinCount::kEach, [this](double) { countGold(); });
}

void ShuiHuBonusScene::countGold() {
  // Each step leaves the total and enters the gold; a step of 0 means that all is counted.
  const std::int64_t step = count_.next();
  if (step == 0) return gameEnd();
  gold_ += step;
  goldLabel_->setText(std::to_string(gold_));
  if (auto* const number = total_->child<engine::NumberLabel>("number"))
    number->setText(std::to_string(count_.left()));
}

// Once: at the end of the count or at a touch.
void ShuiHuBonusScene::gameEnd() {
  // The timer and a touch can both lead here. Whichever comes first clears total_, and the other
  // finds nothing to do. The timer must go as well, since countGold reads total_.
  if (!std::exchange(total_, nullptr)) return;
  engine::cancel(*this, kScoreTimer);
  MusicMgr::getInstance().stopAllEffet();
  // Called while this scene is still on top, so the machine is already in its new state when it
  // appears.
  if (ended_) ended_();
  engine::stage::popScene();
}
