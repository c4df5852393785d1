// Who waits for an answer of the server. The wait layer lies over the screen as long as anybody does.
#pragma once

#include <functional>
#include <string>
#include <vector>

class RunningView;
class Screen;

class Waits {
 public:
  explicit Waits(const Screen& screen) : screen_(screen) {}

  // A view waits until it has heard an answer or has left.
  void begin(const RunningView& view) { begin({.view = &view}); }
  void heard(const RunningView& view);
  void left(const RunningView& view);

  // The core waits until this message has come.
  void beginFor(int message) { begin({.message = message}); }
  void arrived(int message);

  // Nobody in particular: until any view has heard an answer.
  void beginForAny(const std::string& text) { begin({}, text); }

  void endAll();
  bool isShown() const;

  // Who has asked before the loss gets no answer. The layer stays until the player is told or a new connection is
  // there. True when somebody has asked since: that one will bring the answer.
  bool connectionLost(bool connectsAgain);
  void connected();
  void sceneSwitched() { waiting_.clear(); }  // the layer has gone with the last scene

 private:
  struct Waiting {
    const RunningView* view = nullptr;  // known by its address
    int message = 0;
    bool sinceLoss = false;  // what it waits for goes out with the next connection

    bool isSame(const Waiting& other) const { return view == other.view && message == other.message; }
  };
  void begin(Waiting waiting, const std::string& text = "");
  void end(const std::function<bool(const Waiting&)>& isOver);

  const Screen& screen_;
  std::vector<Waiting> waiting_;  // who waits longest comes first
};
