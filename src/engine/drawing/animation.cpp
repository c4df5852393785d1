#include "engine/animation.h"

#include <algorithm>
#include <charconv>
#include <unordered_map>

#include "engine/event.h"
#include "engine/graph/loop.h"
#include "engine/graph/motion.h"
#include "engine/lasting.h"
#include "engine/services/property_list.h"
#include "engine/services/report.h"
#include "engine/sprite.h"

namespace engine {
namespace {

using Animations = std::unordered_map<std::string, std::shared_ptr<const Animation>>;

Animations& all() {
  return lasting<Animations>();
}

// The pattern with the number in place of "%d" or, filled up with zeros, "%03d".
std::string numbered(const std::string& pattern, int number) {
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
    if (!begun_) before_ = sprite->frame();
    begun_ = true;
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

AnimationStep readStep(const Property& entry) {
  if (!entry.isDictionary()) return {pictures::frame(entry.text()), 1, {}};
  AnimationStep step{pictures::frame(entry["spriteframe"].text()), entry["delayUnits"].number(1), {}};
  entry["notification"].forEach(
      [&](const std::string& name, const Property& value) { step.values[name] = value.number(); });
  return step;
}

std::shared_ptr<const Animation> readAnimation(const Property& entry) {
  auto animation = std::make_shared<Animation>();
  for (const Property& item : entry["frames"].items()) {
    AnimationStep step = readStep(item);
    if (step.frame) animation->steps.push_back(std::move(step));
  }
  animation->delay = entry["delayPerUnit"].number(entry["delay"].number(0.1f));
  animation->rounds = static_cast<int>(std::clamp(entry["loops"].number(1), 0.0f, 1e6f));
  if (animation->seconds() < loop::kInstant)  // a million rounds at once would show no more than one
    animation->rounds = std::min(animation->rounds, 1);
  animation->restoresFirst = entry["restoreOriginalFrame"].isOn();
  return animation;
}

}  // namespace

double Animation::seconds() const {
  double units = 0;
  for (const AnimationStep& step : steps) units += step.units;
  return usableSeconds(units * delay * rounds);
}

std::shared_ptr<Animation> makeAnimation(const std::string& pattern, int first, int last, double delay) {
  auto animation = std::make_shared<Animation>();
  animation->delay = delay;
  constexpr int64_t kMostFrames = 1000;  // a pattern without files is looked up that often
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

namespace animations {

void add(const std::string& name, std::shared_ptr<const Animation> animation) {
  all()[name] = std::move(animation);
}

std::shared_ptr<const Animation> get(const std::string& name) {
  const auto found = all().find(name);
  return found == all().end() ? nullptr : found->second;
}

void remove(const std::string& name) {
  all().erase(name);
}

bool addFile(const std::string& plist) {
  const PropertyList list(plist);
  if (!list) return false;
  for (const Property& sheet : list["properties"]["spritesheets"].items()) pictures::addSheet(sheet.text());
  const Property entries = list["animations"];
  if (!entries.isDictionary()) report("no animations in " + plist);
  entries.forEach([](const std::string& name, const Property& entry) { add(name, readAnimation(entry)); });
  return entries.isDictionary();
}

}  // namespace animations
}  // namespace engine
