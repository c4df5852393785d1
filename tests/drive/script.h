// Plays the game from a small script, one command a line ("#" begins a comment):
//
//   wait 1.5                      seconds
//   tap login                     a widget by name or path ("window/ok"), as soon as a finger can reach it
//   tap 568 320                   a place in design space, origin bottom left
//   drag 900 300 200 300          from one place to another
//   type Hello                    into the field that has the keyboard
//   key back                      back, enter, backspace, left, right, up or down
//   expect gold                   shown, within the patience of 10 s
//   expect gold = 1000            shown, with this text
//   expect notice hidden          neither shown nor about to be; also "gone"
//   picture hall.png              of what is drawn now
//   patience 30                   seconds for the taps and expectations that follow
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace drive {

class Script {
 public:
  // `frame` runs one frame of the game and returns false when it has ended.
  explicit Script(std::function<bool()> frame) : frame_(std::move(frame)) {}

  // "" when every line could be done, else the first that could not, and why.
  std::string run(const std::string& text);

 private:
  std::string perform(const std::string& line);
  std::string tap(const std::string& target);
  std::string drag(const std::vector<float>& places);
  std::string expect(const std::string& what);
  bool wait(double seconds);
  // Runs frames until the question has no more objection; the last one otherwise.
  std::string until(const std::function<std::string()>& objection);

  std::function<bool()> frame_;
  double patience_ = 10;
  bool ended_ = false;
};

// What a person could read on the node: its text, or those below it.
std::string shownText(const std::string& widget);

}  // namespace drive
