// For messages whose first byte, the command, chooses the record that follows.
#pragma once

#include <cstddef>

//   const OnCommand on(wire, r.ucCMDId);
//   on(E_CMD_FL_DESK_FISHING, r.kCIFishing);
//   …
template <class Wire>
class OnCommand {
 public:
  OnCommand(Wire& wire, int cmd) : wire_(wire), cmd_(cmd) {}

  template <class Record>
  void operator()(int cmd, Record& record) const {
    if (cmd == cmd_) fields(wire_, record);
  }

 private:
  Wire& wire_;
  int cmd_;
};

// The name of a command for a log line.
template <std::size_t N>
const char* commandName(int cmd, const char* const (&names)[N]) {
  const bool named = cmd >= 0 && cmd < static_cast<int>(N) && names[cmd];
  return named ? names[cmd] : "null";
}
