/*
 * Plays frame animations on sprites and builds them from numbered picture names. Each start of the
 * action makes a fresh FrameRun with its own step, round and due time, so one shared animation can
 * run on several nodes at once. Every update shows the steps that have come due since the last
 * one.
 */
#include "engine/animation.h"

#include <algorithm>
#include <charconv>

#include "engine/event.h"
#include "engine/graph/loop.h"
#include "engine/graph/motion.h"
#include "engine/sprite.h"

namespace engine {
namespace {

// The pattern with the number in place of "%d" or, filled up with zeros, "%03d".
std::string numbered(const std::string& pattern, int number) {
  // For "fish_%02d.png" and 7 the width read is 2, so "7" becomes "07" and the result
  // "fish_07.png". Plain "%d" leaves the width at 0.
  const size_t start = pattern.find('%'), end = pattern.find('d', start);
  if (start == std::string::npos || end == std::string::npos) return pattern;
  size_t width = 0;
  std::from_chars(pattern.data() + start + 1, pattern.data() + end, width);
  std::string digits = std::to_string(number);
  if (digits.size() < width && width < 10) digits.insert(0, width - digits.size(), '0');
  return pattern.substr(0, start) + digits + pattern.substr(end + 1);
}

class FrameRun final : public Motion {
 public:
  FrameRun(std::shared_ptr<const Animation> animation, double seconds)
      : Motion(seconds), animation_(std::move(animation)) {}

  void update(Node& node, float part) override {
    auto* sprite = dynamic_cast<Sprite*>(&node);
    if (!sprite || animation_->steps.empty()) return;
    // The earlier picture is noted once, before the first step replaces it.
    if (!begun_) before_ = sprite->frame();
    begun_ = true;
    // A long frame can bring several steps due; the loop shows them in turn. At part 1 all that
    // remain are shown, whatever rounding did to the times.
    const double now = part * seconds() + loop::kInstant;
    while (!stopped_ && round_ < animation_->rounds && (next_ <= now || part == 1)) showNext(*sprite);
  }
  void finished(Node& node) override {
    auto* sprite = dynamic_cast<Sprite*>(&node);
    if (sprite && begun_ && animation_->restoresFirst) sprite->setFrame(before_);
  }
  void stopped(Node&) override { stopped_ = true; }

 private:
  // Whoever hears of the frame may stop the animation.
  void showNext(Sprite& sprite) {
    const AnimationStep& step = animation_->steps[step_];
    // The counters move on before the event is sent, so a listener finds the run already past this
    // step.
    next_ += step.units * animation_->delay;
    if (++step_ == animation_->steps.size()) {
      step_ = 0;
      ++round_;
    }
    if (step.frame) sprite.setFrame(step.frame);
    if (!step.values.empty()) send("animation_frame", FrameShown{&sprite, &step});
  }

  std::shared_ptr<const Animation> animation_;
  FramePtr before_;
  size_t step_ = 0;
  int round_ = 0;
  double next_ = 0;  // when the next step begins
  bool begun_ = false, stopped_ = false;
};

}  // namespace

double Animation::seconds() const {
  double units = 0;
  for (const AnimationStep& step : steps) units += step.units;
  // Three steps of one unit at 0.1 s, played for 2 rounds, make 0.6 s.
  return usableSeconds(units * delay * rounds);
}

std::shared_ptr<Animation> makeAnimation(const std::string& pattern, int first, int last, double delay) {
  auto animation = std::make_shared<Animation>();
  animation->delay = delay;
  constexpr int64_t kMostFrames = 1000;  // a pattern without files is looked up that often
  // Counted in 64 bits, so that a range near the largest int cannot overflow. From 1 to 5000 the
  // search ends at 1000.
  const int64_t end = std::min<int64_t>(last, first + kMostFrames - 1);
  for (int64_t number = first; number <= end; ++number)
    if (FramePtr frame = pictures::frame(numbered(pattern, static_cast<int>(number))))
      animation->steps.push_back({std::move(frame), 1, {}});
  return animation;
}

Action act::animate(std::shared_ptr<const Animation> frames) {
  if (!frames) return {};
  const double seconds = frames->seconds();
  return Action(seconds, [=](Node&) { return std::make_unique<FrameRun>(frames, seconds); });
}

}  // namespace engine
