// For messages whose first byte, the command, chooses the record that follows.
#pragma once

#include <concepts>
#include <cstddef>

// Takes the place of the stream to find out whether the list below has a line for a command.
class CommandSearch {
 public:
  explicit CommandSearch(int messageId) : id_(messageId) {}

  int id() const { return id_; }
  static constexpr int version() { return 1; }
  template <class... Field>
  void operator()(Field&...) {}  // of the envelope

  bool found = false;

 private:
  int id_;
};

//   const OnCommand on(wire, r.ucCMDId);
//   on(E_CMD_FL_DESK_FISHING, r.kCIFishing);
//   …
//   on.bare(E_CMD_FL_DESK_RESTORE, …);  // those that say all by themselves
template <class Wire>
class OnCommand {
 public:
  OnCommand(Wire& wire, int cmd) : wire_(wire), cmd_(cmd) {}

  template <class Record>
  void operator()(int cmd, Record& record) const {
    if (cmd != cmd_) return;
    if constexpr (std::same_as<Wire, CommandSearch>)
      wire_.found = true;
    else
      fields(wire_, record);
  }
  template <class... Cmd>
  void bare(Cmd... cmd) const {
    if constexpr (std::same_as<Wire, CommandSearch>) wire_.found |= ((cmd == cmd_) || ...);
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
