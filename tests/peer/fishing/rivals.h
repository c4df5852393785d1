// Up to three others come to the desk, shoot, catch, freeze, chat and go.
#pragma once

#include <functional>

#include "tests/peer/fishing/desk_core.h"
#include "tests/peer/fishing/shots.h"
#include "tests/peer/fishing/skills.h"
#include "tests/peer/others.h"

namespace peer {

class Rivals {
 public:
  Rivals(DeskCore& desk, Shots& shots, Skills& skills) : desk_(desk), shots_(shots), skills_(skills) {}

  void start();                                // some are there already
  void sitDown(const Other* known = nullptr);  // the next one, if a seat is free
  void leave(int seat);
  void chat(int seat, const std::string& text);

  std::function<void(int seat)> seatChanged;

 private:
  int alreadyThere() const;
  bool allCome() const;
  void comeSoon();
  void comeAndGo();
  void play(int seat);
  void act(int seat);
  void speak(int seat);
  int seated() const;
  const Other* newcomer(const Other* expected);  // null: there is nobody left

  DeskCore& desk_;
  Shots& shots_;
  Skills& skills_;
  int lastSaying_ = 0;
};

}  // namespace peer
