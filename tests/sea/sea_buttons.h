// A small named button for everything that a room sets off in the sea. They lie on a board that a tap on
// "board" opens; a choice closes it, so that its effect is seen.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/widgets.h"

class SeaRoom;

class SeaButtons {
 public:
  explicit SeaButtons(SeaRoom& room) : room_(room) {}

  void add();
  static std::vector<std::string> names();  // of all that happens

  struct Entry {
    const char* name;
    void (*act)(SeaRoom& room, int seat);  // `seat`: of the server, whom it happens to
  };

 private:
  std::shared_ptr<engine::Panel> addButton(engine::Node& parent, const std::string& name, engine::Vec2 place,
                                           std::function<void()> act);
  void nextSeat();
  int seat() const;

  SeaRoom& room_;
  std::weak_ptr<engine::Node> board_;
  std::weak_ptr<engine::Text> seatText_;
  int seat_ = 0;  // counted from the local player's
};
