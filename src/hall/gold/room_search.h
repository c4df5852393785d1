// The dialog in which the player types the number of a room that somebody else has opened.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>

#include "ui/kit/sub_dialog.h"

class RoomSearch {
 public:
  // `typed` hears every complete number.
  RoomSearch(RunningView& window, std::function<void(std::uint32_t number)> typed)
      : dialog_(window), typed_(std::move(typed)) {}

  void open();
  void close();
  bool isOpen() const { return dialog_.isOpen(); }

  void type(char digit);
  void removeLast();
  void clear();

 private:
  void showInputRoomNo();

  SubDialog dialog_;
  std::function<void(std::uint32_t)> typed_;
  std::string digits_;
};
