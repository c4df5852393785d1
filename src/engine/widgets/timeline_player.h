// The player of one layout's timelines: an invisible child of the root, so that it rests and ends with it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"
#include "engine/timeline.h"
#include "engine/widgets/layout_file.h"

namespace engine {

class TimelinePlayer final : public Node, public Timeline {
 public:
  bool init(std::shared_ptr<const TimelineData> data);

  void play(bool loop) override;
  bool play(const std::string& name, bool loop) override;
  void playFrames(int first, int last, bool loop) override;
  void showFrame(int frame) override;
  void pause() override;
  void resume() override;
  void stop() override;
  bool isPlaying() const override { return playing_; }
  bool has(const std::string& name) const override { return data_->part(name); }
  int frame() const override { return static_cast<int>(frame_); }
  double seconds() const override;
  void setSpeed(float factor) override;
  void onFrameEvent(std::function<void(const FrameEvent&)> f) override { onFrameEvent_ = std::move(f); }
  void onEnd(std::function<void()> f) override { onEnd_ = std::move(f); }
  void copyFrom(const Node& source) override;

  const TimelineData& data() const { return *data_; }
  void onRound(std::function<void()> f) { onRound_ = std::move(f); }  // a loop begins anew

 protected:
  void onEnter() override;
  std::shared_ptr<Node> blank() const override;

 private:
  void goOn();
  void halt();
  void advance(double seconds);
  void pass(double from, double to, bool withFirst);  // the events between two frames
  void apply();
  Node* target(size_t track);

  struct Target {
    std::weak_ptr<Node> node;
    std::string picture;  // shown last by the track
  };

  std::shared_ptr<const TimelineData> data_ = std::make_shared<TimelineData>();
  std::vector<Target> targets_;  // by track
  double frame_ = 0;
  int first_ = 0, last_ = 0;
  float speed_ = 1;
  unsigned run_ = 0;  // grows with every start, for callbacks that start another
  bool loop_ = false, playing_ = false, paused_ = false, atStart_ = false;
  std::function<void(const FrameEvent&)> onFrameEvent_;
  std::function<void()> onEnd_, onRound_;
};

}  // namespace engine
