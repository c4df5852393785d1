// A browser without a window, in processes of its own. It speaks JSON: commands with their answers, and events. All
// of it ends with this object and with the game, however that ends, and leaves nothing on the disk.
#pragma once

#include <sys/types.h>

#include <functional>
#include <initializer_list>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/geometry.h"
#include "engine/json.h"
#include "engine/owner.h"

namespace engine {

class Browser : public Owner {
 public:
  using Argument = std::pair<const char*, std::variant<bool, int, double, std::string, std::vector<Vec2>>>;
  using Answer = std::function<void(const Json& result)>;  // nothing when the command was refused

  static constexpr char kEmptyPage[] = "about:blank";  // with which it starts

  // Null when no process can be started. Without such a program it ends at once.
  static std::unique_ptr<Browser> start(const std::string& program);
  Browser(const Browser&) = delete;
  Browser& operator=(const Browser&) = delete;
  ~Browser() override;

  // Before its page is there ("Target.attachedToTarget") it hears no other command.
  void tell(const char* command, std::initializer_list<Argument> arguments = {}, Answer answer = {});
  // What it has said since the last call, event by event; to be called in every frame with its time. False when it
  // has ended, or doesn't answer any more. The functions may end this object.
  using Hearer = std::function<void(const std::string& event, const Json& details)>;
  bool hear(double seconds, const Hearer& f);

 private:
  struct Question {
    double time;
    Answer answer;
  };

  Browser(int line, pid_t process);
  void send();
  bool receive();
  void take(const Json& message, const Hearer& f);
  bool isStuck() const;

  const int line_;
  const pid_t process_;
  std::string outbox_, inbox_, page_;
  std::map<int, Question> questions_;  // by number
  int asked_ = 0;
  double time_ = 0;  // in which it was heard, in seconds: a game in the background hears nobody
};

}  // namespace engine
