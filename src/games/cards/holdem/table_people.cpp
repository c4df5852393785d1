/*
 * Keeps what is seen and heard of the people at the table. Everything hangs on the node given to
 * createManSprite(), which has to come first; the other methods work on the sprites made there.
 * For the clocks, setClock() loads the countdown, setClockStartAuto() shows them and starts a
 * repeating tick, and setClockStop() ends that tick with the last visible clock. Within this class
 * a visible clock is the mark of a seat that has yet to decide.
 */
#include "games/cards/holdem/table_people.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "engine/animation.h"
#include "engine/timers.h"
#include "games/cards/holdem/table_places.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using table_places::at;
using table_places::turnOf;

namespace {

constexpr int kSeats = HoldemRound::kSeats, kBanker = HoldemRound::kBanker, kFaces = 8;
constexpr int kBesideTable = 3, kAboveBar = 4, kAboveTable = 10;
constexpr float kFigureScale = 1.1f;
constexpr char kTick[] = "updateClockTime";

std::string frameOf(int face) {  // the pattern of its frames; the banker's face is 0
  // The face is the first of five digits: face 3 gives "3%04d.png", whose frame 0 is "30000.png",
  // and the banker's frame 0 is "00000.png". So a frame number has to stay below 10000.
  return face == 0 ? "%05d.png" : std::to_string(face) + "%04d.png";
}

}  // namespace

void TablePeople::createManSprite(std::shared_ptr<engine::Node> table) {
  constexpr float kFont = 20, kResultFont = 24;
  table_ = std::move(table);
  const auto mark = [this](int seat, const table_places::Places& places, const char* picture, int z) {
    const auto sprite = effects::addPicture(*table_, at(places, seat), picture);
    sprite->setZ(z);
    sprite->setVisible(false);
    return sprite;
  };
  for (int seat = 0; seat < kSeats; ++seat) {
    Person& each = person(seat);
    createOnePlayerSprite(seat);
    each.looksOn = mark(seat, table_places::kMarks, "dz_look_on.png", kAboveTable);
    each.ready = mark(seat, table_places::kMarks, "dz_ready_icon.png", kBesideTable);
    each.clock = mark(seat, table_places::kClocks, "dz_clock_bg.png", kAboveBar);
    each.looksOn->setRotation(turnOf(seat));
    each.ready->setRotation(turnOf(seat));
    each.seconds = engine::make<engine::Text>("", kFont);
    each.seconds->setPosition(each.clock->size().width / 2, each.clock->size().height / 2);
    // As a child of the clock the text appears and vanishes with it.
    each.clock->add(each.seconds);
    each.result = engine::make<engine::Text>("", kResultFont);
    each.result->setBold();
    each.result->setName(formatText("result %d", seat));
    each.result->setPosition(at(table_places::kResults, seat));
    each.result->setRotation(turnOf(seat));
    each.result->setVisible(false);
    table_->add(each.result, kAboveTable);
  }
  // The banker gets no marks, clock or texts. Those pointers stay null, so rest() leaves its loop
  // before touching them and setClockStop() turns this seat away.
  createOnePlayerSprite(kBanker);
}

// As long as there are enough faces nobody looks like his neighbour.
int TablePeople::createNewSkinForPlayer() {
  // Draws again while somebody has the face, at most 201 times, and then takes the last draw even
  // if it is a double. On a replacement the old face still stands in people_, so the newcomer is
  // kept from looking like the one who left, too.
  constexpr int kTries = 201;
  int face = 1;
  for (int i = 0; i < kTries; ++i) {
    face = random_.below(kFaces) + 1;
    if (std::ranges::count(people_, face, &Person::face) == 0) break;
  }
  return face;
}

void TablePeople::createOnePlayerSprite(int seat) {
  Person& each = person(seat);
  if (each.figure) each.figure->removeSelf();
  each.face = seat == kBanker ? 0 : createNewSkinForPlayer();
  each.figure =
      effects::addPicture(*table_, at(table_places::kFigures, seat), formatText(frameOf(each.face), 0));
  each.figure->setScale(kFigureScale);
  each.figure->setRotation(turnOf(seat));
  each.figure->setZ(kBesideTable);
  each.figure->setVisible(false);
}

void TablePeople::showFigure(int seat, bool shown) {
  person(seat).figure->setVisible(shown);
}

void TablePeople::replaceFigure(int seat) {
  createOnePlayerSprite(seat);
}

void TablePeople::play(int seat, int first, int last, double each, double pause) {
  const auto frames = engine::makeAnimation(frameOf(person(seat).face), first, last, each);
  person(seat).figure->run(act::sequence({act::wait(pause), act::animate(frames)}));
}

void TablePeople::turnBanker(float degrees, double pause) {
  constexpr double kTurns = 0.05;
  person(kBanker).figure->run(act::sequence({act::wait(pause), act::rotateTo(kTurns, degrees)}));
}

void TablePeople::rest() {
  stopAllClocks();
  for (int seat = 0; seat <= kBanker; ++seat) {
    engine::Sprite& figure = *person(seat).figure;
    // Stopping an animation leaves the figure at the frame it had reached, so picture and turn are
    // set back as well.
    figure.stopActions();
    figure.setPicture(ResourceMgr::getInstance().getTexSprName(formatText(frameOf(person(seat).face), 0)));
    figure.setRotation(turnOf(seat));
    if (seat == kBanker) break;
    setUserAudience(seat, false);
    showReady(seat, false);
    showResult(seat, false);
  }
}

// Marks.

void TablePeople::setUserAudience(int seat, bool on) {
  person(seat).looksOn->setVisible(on);
}

void TablePeople::showReady(int seat, bool on) {
  person(seat).ready->setVisible(on);
}

void TablePeople::setResult(int seat, std::int64_t won) {
  constexpr engine::Color kGain{255, 224, 96}, kLoss{200, 214, 230};
  // to_string brings the minus itself: 500 becomes "+500", -200 becomes "-200", and 0 stays "0" in
  // the colour of a loss.
  person(seat).result->setText((won > 0 ? "+" : "") + std::to_string(won));
  person(seat).result->setTextColor(won > 0 ? kGain : kLoss);
}

void TablePeople::showResult(int seat, bool on) {
  person(seat).result->setVisible(on);
}

// The clock. What it shows runs out two seconds before the server's.

void TablePeople::setClock(int total, int left) {
  // A left time above the total is cut to it, 20 of 15 becoming 15. The inner max keeps the upper
  // bound from falling below 0, which clamp does not allow.
  countdown_.start(std::clamp(left, 0, std::max(total, 0)));
}

int TablePeople::getClockLeftTime() {
  countdown_.tick();
  return countdown_.seconds();
}

void TablePeople::setClockStartAuto() {
  constexpr double kInterval = 0.1;
  for (int seat = 0; seat < kSeats; ++seat) person(seat).clock->setVisible(round_.showsClock(seat));
  engine::every(*table_, kTick, kInterval, [this](double) { updateClockTime(); });
  // Without this call the clocks would keep old or empty text until the first tick. With 2 seconds
  // or fewer left it leads straight to timeOut.
  updateClockTime();
}

void TablePeople::updateClockTime() {
  constexpr int kReserve = 2, kHurry = 3;
  constexpr engine::Color kCalm{0, 0, 0}, kRed{255, 0, 0};
  // 5 seconds left show as 3, in red; 2 left give 0 and end the time.
  const int shown = getClockLeftTime() - kReserve;
  if (shown <= 0) {
    // Asked before stopAllClocks(), which hides the clocks that hasClock() looks at. timeOut has
    // to be set by now, as calling an empty std::function throws.
    const bool own = hasClock(HoldemRound::kOwn);
    stopAllClocks();
    return timeOut(own);
  }
  for (int seat = 0; seat < kSeats; ++seat) {
    person(seat).seconds->setText(std::to_string(shown));
    person(seat).seconds->setTextColor(shown <= kHurry ? kRed : kCalm);
  }
  // The tick comes ten times a second, but the sound is due once for each number, at 3, 2 and 1.
  // The exchange stands first so that lastShown_ follows the clock even while no sound is due.
  if (std::exchange(lastShown_, shown) != shown && shown <= kHurry)
    MusicMgr::getInstance().playSoundEffet("dz_sound_clock_warning.ogg", false, kSoundDeZhou, true);
}

void TablePeople::setClockStop(int seat) {
  if (seat >= kSeats) return;
  person(seat).clock->setVisible(false);
  // One tick serves all seats, so it goes on while one of them still has a clock.
  for (int each = 0; each < kSeats; ++each)
    if (hasClock(each)) return;
  engine::cancel(*table_, kTick);
}

void TablePeople::stopAllClocks() {
  for (int seat = 0; seat < kSeats; ++seat) setClockStop(seat);
}

// Voices: the faces above 5 are men.

void TablePeople::playMp3Sound(Voice voice, int seat, int value) {
  constexpr int kLastWoman = 5;
  // The banker's face is 0, so it falls on the women's side.
  const bool isMan = person(seat).face > kLastWoman;
  const std::string who = isMan ? "dz_man_" : "dz_women_", whoAdds = isMan ? "dz_man_" : "dz_woman_";
  std::string file;
  switch (voice) {
    case Voice::ready:
      file = who + "ready";
      break;
    case Voice::startWager:
      file = "start_bet";
      break;
    case Voice::stopWager:
      file = "stop_bet";
      break;
    case Voice::addWager:
      // In the third round of raising, the value 0 has a file of its own, addwager_00 instead of
      // addwager_0.
      file =
          whoAdds + (value == 0 && round_.state == GAME_STATE_ADDWAGER_3 ? "addwager_00"
                                                                         : formatText("addwager_%d", value));
      break;
    case Voice::bankerWins:
      file = "dz_banker_tongchi";
      break;
    case Voice::bankerPays:
      file = "dz_banker_tongpei";
      break;
    case Voice::cardType:
      // The value counts from 0 and the file names from 1: value 0 plays card_type_1.
      file = who + formatText("card_type_%d", value + 1);
      break;
    case Voice::chat:
      file = who + formatText("chat_%d", value);
      break;
  }
  MusicMgr::getInstance().playSoundEffet(file + ".ogg", false, kSoundDeZhou, true);
}
