// What a web page asks of the game. It leads to an address such as
//
//   fishjscall://go?btntype=1&switchpop=3&
//
// in which every value ends with "&", the last one too.
#pragma once

#include <string>
#include <string_view>

struct PageCommand {
  enum Kind { kOpenWindow = 1, kSwitchScene = 2, kCharge = 3 };  // the second one is not in use

  int btntype;                      // a Kind
  int switchpop;                    // the window: see numbered_windows.h
  int money, chargetype, entrance;  // amount, pay point, and where the player came from
};

PageCommand pageCommand(std::string_view address);

// The text behind the first place where the key stands, be it inside another word. The character between them
// is not looked at. Empty when there is no such key, or no "&" behind it.
std::string_view valueOf(std::string_view address, std::string_view key);
