// The people around the hold'em table: their figures and voices,
// and the marks, clocks and results beside them.
#pragma once

#include <array>
#include <memory>
#include <string>

#include "core/countdown.h"
#include "core/random.h"
#include "engine/sprite.h"
#include "engine/text.h"
#include "games/cards/holdem/holdem_round.h"

class TablePeople {
 public:
  explicit TablePeople(const HoldemRound& round) : round_(round) {}
  void createManSprite(std::shared_ptr<engine::Node> table);  // all hidden

  std::function<void(bool own)> timeOut;  // the player was among those who had not decided

  void showFigure(int seat, bool shown);
  void replaceFigure(int seat);  // somebody else will come, hidden as yet
  // Frames of the figure, after a pause.
  void play(int seat, int first, int last, double each, double pause = 0);
  void turnBanker(float degrees, double pause);
  void rest();  // nobody moves, and nothing stands beside them

  void setUserAudience(int seat, bool on);
  void showReady(int seat, bool on);
  void setResult(int seat, std::int64_t won);  // it stays hidden
  void showResult(int seat, bool on);

  // `total` seconds in all, `left` of them still there.
  void setClock(int total, int left);
  void setClockStartAuto();
  void setClockStop(int seat);
  void stopAllClocks();
  int getClockLeftTime();

  enum class Voice { ready, startWager, stopWager, addWager, bankerWins, bankerPays, cardType, chat };
  void playMp3Sound(Voice voice, int seat = HoldemRound::kBanker, int value = 0);

 private:
  struct Person {
    std::shared_ptr<engine::Sprite> figure, looksOn, ready, clock;
    std::shared_ptr<engine::Text> seconds, result;
    int face = 0;  // 1 to 8
  };
  void createOnePlayerSprite(int seat);
  int createNewSkinForPlayer();
  void updateClockTime();
  bool hasClock(int seat) const { return person(seat).clock->isVisible(); }
  const Person& person(int seat) const { return people_[static_cast<std::size_t>(seat)]; }
  Person& person(int seat) { return people_[static_cast<std::size_t>(seat)]; }

  const HoldemRound& round_;
  std::shared_ptr<engine::Node> table_;
  std::array<Person, 6> people_;  // the banker has only a figure
  Countdown countdown_;
  int lastShown_ = 0;
  Random random_;
};
