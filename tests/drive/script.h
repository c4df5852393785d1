// Plays the game from a small script, one command a line ("#" begins a comment):
//
//   wait 1.5                      seconds
//   tap login                     a widget by name or path ("window/ok"), as soon as a finger can reach it
//   tap 568 320                   a place in design space, origin bottom left
//   drag 900 300 200 300          from one place to another
//   press cannon                  holds a finger down on a widget or a place, until "lift"
//   move 900 300                  moves that finger there
//   lift
//   finger 1                      the one of what follows, 0 until told: so two can be down
//   type Hello                    into the field that has the keyboard
//   room 25                       asks the server to be let into a room, as the hall's windows do
//   key back                      back, enter, backspace, left, right, up, down, tab, select (all), copy or paste;
//                                 "key shift tab" presses both
//   expect gold                   shown, within the patience of 10 s
//   expect gold = 1000            shown, with this text
//   note gold                     keeps the number that it shows now
//   expect gold > noted           a larger number than then; also "<" and "="
//   expect gold > 500             the same against a number
//   expect notice hidden          neither shown nor about to be; also "gone"
//   picture hall.png              of what is drawn now
//   patience 30                   seconds for the taps and expectations that follow
#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/geometry.h"

namespace drive {

class Script {
 public:
  // `frame` runs one frame of the game and returns false when it has ended.
  explicit Script(std::function<bool()> frame) : frame_(std::move(frame)) {}

  // "" when every line could be done, else the first that could not, and why.
  std::string run(const std::string& text);

 private:
  // The commands: each gets the rest of its line and answers what went wrong.
  using Command = std::string (Script::*)(const std::string& rest);
  std::string perform(const std::string& line);
  std::string tap(const std::string& target);
  std::string drag(const std::string& places);
  std::string press(const std::string& target);
  std::string move(const std::string& place);
  std::string lift(const std::string& nothing);
  std::string finger(const std::string& number);
  std::string type(const std::string& text);
  std::string room(const std::string& number);
  std::string key(const std::string& names);
  std::string expect(const std::string& what);
  std::string note(const std::string& widget);
  std::string picture(const std::string& file);
  std::string wait(const std::string& seconds);
  std::string patience(const std::string& seconds);

  std::string compare(const std::string& widget, char sign, const std::string& wanted) const;
  bool run(double seconds);  // false when the game has ended
  // Runs frames until the question has no more objection; the last one otherwise.
  std::string until(const std::function<std::string()>& objection);

  std::function<bool()> frame_;
  int finger_ = 0;
  std::map<int, engine::Vec2> down_;          // where each finger is
  std::map<std::string, std::string> noted_;  // texts by widget
  double patience_ = 10;
  bool ended_ = false;
};

// What a person could read on the node: its text, or those below it.
std::string shownText(const std::string& widget);

}  // namespace drive
