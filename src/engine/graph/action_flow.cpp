// Actions made of others: one after the other, side by side, again and again; and those that take no time.
#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/graph/loop.h"
#include "engine/graph/motion.h"
#include "engine/node.h"

namespace engine {

// Turns time into a share of the length. It returns -1 while it goes on, and otherwise the seconds
// it did not need: at 0.9 of 1 second, a step of 0.25 leaves 0.15 for whatever follows.
double Motion::step(Node& node, double seconds) {
  passed_ += seconds;
  const double left = passed_ - seconds_;
  // Frame times rarely add up to the exact length, so a sum that falls short by no more than
  // kInstant counts as the end.
  if (left < -loop::kInstant) {
    update(node, static_cast<float>(passed_ / seconds_));
    return -1;
  }
  // The last update gets exactly 1, whatever the frame times were, and comes before finished.
  update(node, 1);
  finished(node);
  return std::max(0.0, left);
}

namespace act {
namespace {

constexpr double kNotFinished = -1;

using Parts = std::shared_ptr<const std::vector<Action>>;

// The parts are shared and never changed; only the place in them and the current run belong to
// this one.
class Sequence final : public ActionRun {
 public:
  explicit Sequence(Parts parts) : parts_(std::move(parts)) {}

  double step(Node& node, double seconds) override {
    // What a part leaves over goes to the next in the same step, so no time is lost between them.
    // With parts of 0.1 and 0.2 seconds, a step of 0.25 ends the first and gives 0.15 to the
    // second.
    for (; next_ < parts_->size(); ++next_) {
      if (!part_) part_ = (*parts_)[next_].begin(node);
      // Beginning or stepping a part can stop this very action through the node. The part is then
      // kept rather than reset, and no later part begins.
      if (stopped_) return kNotFinished;
      // A part without a run takes no time, and the seconds pass on untouched.
      if (!part_) continue;
      seconds = part_->step(node, seconds);
      if (stopped_ || seconds < 0) return kNotFinished;
      part_.reset();
    }
    return seconds;
  }
  void stopped(Node& node) override {
    stopped_ = true;
    if (part_) part_->stopped(node);
  }

 private:
  Parts parts_;
  size_t next_ = 0;
  std::unique_ptr<ActionRun> part_;
  bool stopped_ = false;
};

// Can be driven in two ways: by step, where each part keeps its own time, or by update from an
// easing, which is open only when followsUpdates holds for each part.
class Together final : public Motion {
 public:
  Together(const Parts& parts, double seconds, Node& node) : Motion(seconds) {
    // All parts begin before the first of them is stepped, so none starts from what another's
    // first step did to the node.
    for (const Action& part : *parts)
      if (auto run = part.begin(node)) parts_.push_back({std::move(run)});
  }

  // Each part by its own step; what is left over is what the last of them leaves.
  double step(Node& node, double seconds) override {
    double left = seconds;
    bool finished = true;
    for (size_t i = 0; i < parts_.size() && !stopped_; ++i) {
      Part& part = parts_[i];
      if (part.done) continue;
      const double unused = part.run->step(node, seconds);
      part.done = unused >= 0;
      finished = finished && part.done;
      // The part that ends last leaves the least. Parts of 0.1 and 0.2 seconds in a step of 0.25
      // leave 0.15 and 0.05, so 0.05 is passed on.
      if (part.done) left = std::min(left, unused);
    }
    return finished && !stopped_ ? left : kNotFinished;
  }

  // One part that is no motion, such as a sequence or a repeat, makes this false, and an easing
  // then hands out time instead of shares.
  bool followsUpdates() const override {
    return std::all_of(parts_.begin(), parts_.end(), [](const Part& part) {
      const auto* motion = dynamic_cast<const Motion*>(part.run.get());
      return motion && motion->followsUpdates();
    });
  }
  void update(Node& node, float part) override {
    for (size_t i = 0; i < parts_.size() && !stopped_; ++i) {
      // The cast is unchecked: it relies on followsUpdates having been true before update is used.
      auto& motion = static_cast<Motion&>(*parts_[i].run);
      const bool isShorter = motion.seconds() < seconds();
      // A shorter part must arrive early. With 1 second beside a whole of 2, the share 0.25
      // becomes 0.5 for it, and from 0.5 on it stays at 1.
      const double own = isShorter
                             ? std::min(1.0, part * seconds() / std::max(motion.seconds(), loop::kInstant))
                             : static_cast<double>(part);
      // A part that has arrived is not updated again, unless an eased share swings back and takes
      // it below 1.
      if (own == 1 && parts_[i].done) continue;
      parts_[i].done = own == 1;
      motion.update(node, static_cast<float>(own));
    }
  }
  void finished(Node& node) override {
    for (size_t i = 0; i < parts_.size() && !stopped_; ++i)
      static_cast<Motion&>(*parts_[i].run).finished(node);
  }
  void stopped(Node& node) override {
    stopped_ = true;
    for (const Part& part : parts_)
      if (!part.done) part.run->stopped(node);
  }

 private:
  struct Part {
    std::unique_ptr<ActionRun> run;
    bool done = false;
  };
  std::vector<Part> parts_;
  bool stopped_ = false;
};

class Repeat final : public ActionRun {
 public:
  Repeat(Action action, int times) : action_(std::move(action)), times_(times) {}

  double step(Node& node, double seconds) override {
    while (times_ != 0) {
      if (!round_) round_ = action_.begin(node);
      if (stopped_) return kNotFinished;
      const double left = round_ ? round_->step(node, seconds) : seconds;
      if (stopped_) return kNotFinished;
      // A round can last many steps, so its time is summed: the whole step while it goes on, and
      // only the used portion in the step that ends it.
      taken_ += left < 0 ? seconds : seconds - left;
      if (left < 0) return kNotFinished;
      const bool tookTime = taken_ > loop::kInstant;
      round_.reset();
      taken_ = 0;
      seconds = left;
      if (times_ > 0) --times_;
      // Without this, an endless repeat of parts that take no time, such as calls, would never
      // leave the loop.
      if (times_ != 0 && !tookTime) return kNotFinished;  // one round a frame
    }
    return seconds;
  }
  void stopped(Node& node) override {
    stopped_ = true;
    if (round_) round_->stopped(node);
  }

 private:
  Action action_;
  int times_;  // below 0: for ever
  std::unique_ptr<ActionRun> round_;
  double taken_ = 0;
  bool stopped_ = false;
};

class Call final : public ActionRun {
 public:
  using Function = std::shared_ptr<const std::function<void(Node&)>>;
  explicit Call(Function f) : f_(std::move(f)) {}
  double step(Node& node, double seconds) override {
    if (*f_) (*f_)(node);
    return seconds;
  }

 private:
  Function f_;
};

// Its stop function runs once, whether the action ends by itself or is stopped early.
class CustomRun final : public Motion {
 public:
  CustomRun(double seconds, Custom custom) : Motion(seconds), custom_(std::move(custom)) {}
  void update(Node& node, float part) override {
    if (custom_.update) custom_.update(node, part);
  }
  void finished(Node& node) override { stopped(node); }
  void stopped(Node& node) override {
    if (stopped_) return;
    // Set before the call, so a stop function that stops the action again does not run twice.
    stopped_ = true;
    if (custom_.stop) custom_.stop(node);
  }

 private:
  Custom custom_;
  bool stopped_ = false;
};

}  // namespace

// Each start makes a new Sequence over the same shared parts, so one action can run on several
// nodes at once.
Action sequence(std::vector<Action> parts) {
  double seconds = 0;
  for (const Action& part : parts) seconds += part.seconds();
  return Action(seconds, [parts = std::make_shared<const std::vector<Action>>(std::move(parts))](Node&) {
    return std::make_unique<Sequence>(parts);
  });
}

Action together(std::vector<Action> parts) {
  double seconds = 0;
  for (const Action& part : parts) seconds = std::max(seconds, part.seconds());
  return Action(seconds, [parts = std::make_shared<const std::vector<Action>>(std::move(parts)),
                          seconds](Node& node) { return std::make_unique<Together>(parts, seconds, node); });
}

Action repeat(Action action, int times) {
  // Repeat takes a count below 0 as endless, so a negative one must become 0 here.
  const int rounds = std::max(times, 0);
  // Zero rounds of an endless action would multiply infinity by 0, which gives no number.
  const double seconds = rounds == 0 ? 0 : action.seconds() * rounds;
  return Action(seconds, [=](Node&) { return std::make_unique<Repeat>(action, rounds); });
}

Action forever(Action action) {
  return Action(std::numeric_limits<double>::infinity(),
                [=](Node&) { return std::make_unique<Repeat>(action, -1); });
}

// A motion whose update does nothing: it only uses up its time.
Action wait(double seconds) {
  return motion(seconds, [](Node&) { return [](Node&, float) {}; });
}

Action callWith(std::function<void(Node&)> f) {
  return Action(0, [f = std::make_shared<const std::function<void(Node&)>>(std::move(f))](Node&) {
    return std::make_unique<Call>(f);
  });
}

Action call(std::function<void()> f) {
  // Wrapped below, an empty function would no longer look empty to Call and would throw when
  // called.
  if (!f) return {};
  return callWith([f = std::move(f)](Node&) { f(); });
}

Action place(Vec2 position) {
  return callWith([position](Node& node) { node.setPosition(position); });
}

Action show() {
  return callWith([](Node& node) { node.setVisible(true); });
}

Action hide() {
  return callWith([](Node& node) { node.setVisible(false); });
}

Action removeSelf() {
  return callWith([](Node& node) { node.removeSelf(); });
}

Action custom(double seconds, std::function<Custom(Node&)> begin) {
  // The action and its run get the same corrected length, so what a sequence adds up is what the
  // run takes.
  const double length = usableSeconds(seconds);
  return Action(length, [=](Node& node) {
    return std::make_unique<CustomRun>(length, begin ? begin(node) : Custom{});
  });
}

}  // namespace act
}  // namespace engine
