// The dialog in which the player types the number of a room that somebody else has opened.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "ui/kit/sub_dialog.h"

class BaseView;

class RoomSearch {
 public:
  // `typed` hears every complete number.
  RoomSearch(BaseView& window, std::function<void(std::uint32_t number)> typed);

  bool isOpen() const { return dialog_.isOpen(); }
  void clear();

 private:
  void open();
  void close();
  void type(char digit);
  void removeLast();
  void showInputRoomNo();

  SubDialog dialog_;
  std::function<void(std::uint32_t)> typed_;
  std::string digits_;
};
