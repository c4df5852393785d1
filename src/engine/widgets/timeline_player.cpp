/*
 * Moves nodes along the keyed tracks of a timeline. The player is a hidden child of the node it
 * animates, and track paths are looked up from that parent. Playing sets a range of frames, shows
 * its first one and starts a frame function; advance then moves the frame on, tells the events
 * passed and applies the tracks. Callbacks may start or stop playing, so run_ is raised by both,
 * and a step under way gives up once it has changed. init must have set the data before playing.
 */
#include "engine/widgets/timeline_player.h"

#include <algorithm>
#include <cmath>

#include "engine/sprite.h"
#include "engine/timers.h"
#include "engine/widgets.h"

namespace engine {
namespace {

// The colour is one number, red in the high byte: 16744448 is 0xFF8000, so 255, 128, 0. A float
// holds 24 bits exactly.
Color unpacked(float value) {
  const auto whole = static_cast<uint32_t>(value);
  return {static_cast<uint8_t>(whole >> 16), static_cast<uint8_t>(whole >> 8), static_cast<uint8_t>(whole)};
}

uint8_t between(uint8_t from, uint8_t to, float part) {
  // The difference is taken as int, so it may be negative: from 200 to 100, a quarter of the way
  // is 175.
  return static_cast<uint8_t>(std::lround(static_cast<float>(from) + static_cast<float>(to - from) * part));
}

Color between(Color from, Color to, float part) {
  return {between(from.r, to.r, part), between(from.g, to.g, part), between(from.b, to.b, part)};
}

void showPicture(Node& node, const std::string& picture) {
  if (auto* sprite = dynamic_cast<Sprite*>(&node)) sprite->setPicture(picture);
  if (auto* image = dynamic_cast<Image*>(&node)) image->setPicture(picture);
}

// `shown` is the picture that the track has shown last: a game may show another until the next key.
void set(Node& node, TimelineProperty property, const TimelineKey& from, const TimelineKey& to, float part,
         std::string& shown) {
  const float x = std::lerp(from.x, to.x, part), y = std::lerp(from.y, to.y, part);
  switch (property) {
    case TimelineProperty::position:
      return node.setPosition(x, y);
    case TimelineProperty::x:
      // The other axis is kept, so that an x track and a y track can move one node together.
      return node.setPosition(x, node.position().y);
    case TimelineProperty::y:
      return node.setPosition(node.position().x, y);
    case TimelineProperty::scale:
      return node.setScale(x, y);
    case TimelineProperty::rotation:
      return node.setRotation(x);
    case TimelineProperty::skew:
      return node.setSkew({x, y});
    case TimelineProperty::opacity:
      return node.setOpacity(static_cast<int>(std::lround(x)));
    case TimelineProperty::color:
      return node.setColor(between(unpacked(from.x), unpacked(to.x), part));
    // Visibility, picture and z have nothing in between: they hold the earlier key's value until
    // the next key.
    case TimelineProperty::visible:
      return node.setVisible(from.x != 0);
    case TimelineProperty::picture:
      if (std::exchange(shown, from.text) != from.text) showPicture(node, from.text);
      return;
    case TimelineProperty::z:
      return node.setZ(static_cast<int>(from.x));
  }
}

void applyTrack(Node& node, const TimelineTrack& track, double frame, std::string& shown) {
  // Finds the first key after the frame, so a key exactly at the frame counts as reached. The keys
  // must be in order of frames, with at least one. Before the first and after the last key, that
  // key's value holds.
  const auto next = std::upper_bound(track.keys.begin(), track.keys.end(), frame,
                                     [](double at, const TimelineKey& key) { return at < key.frame; });
  if (next == track.keys.begin()) return set(node, track.property, *next, *next, 0, shown);
  const TimelineKey& from = *(next - 1);
  if (next == track.keys.end()) return set(node, track.property, from, from, 0, shown);
  // Keys at 10 and 20 give 0.5 at frame 15. The divisor is above zero, as the next key lies beyond
  // the frame and the earlier one does not.
  const auto part = static_cast<float>((frame - from.frame) / (next->frame - from.frame));
  set(node, track.property, from, *next, from.way(part), shown);
}

}  // namespace

Timeline* Timeline::of(Node* root) {
  if (!root) return nullptr;
  for (const auto& child : root->children())
    if (auto* player = dynamic_cast<TimelinePlayer*>(child.get())) return player;
  return nullptr;
}

bool TimelinePlayer::init(std::shared_ptr<const TimelineData> data) {
  if (!data) return false;
  data_ = std::move(data);
  last_ = data_->last;
  setVisible(false);
  return true;
}

void TimelinePlayer::play(bool loop) {
  playFrames(0, data_->last, loop);
}

bool TimelinePlayer::play(const std::string& name, bool loop) {
  const TimelinePart* part = data_->part(name);
  // An unknown name leaves what is playing as it is.
  if (part) playFrames(part->first, part->last, loop);
  return part;
}

void TimelinePlayer::playFrames(int first, int last, bool loop) {
  first_ = std::clamp(first, 0, data_->last);
  last_ = std::clamp(last, first_, data_->last);
  frame_ = first_;
  loop_ = loop;
  // Lets the first step tell events that lie on the first frame itself.
  atStart_ = true;
  ++run_;
  // Forgets nodes and shown pictures, so the tracks look up their nodes again and set their
  // pictures anew.
  targets_.clear();
  apply();
  playing_ = true;
  paused_ = false;
  goOn();
}

void TimelinePlayer::showFrame(int frame) {
  stop();
  frame_ = std::clamp(frame, 0, data_->last);
  apply();
}

void TimelinePlayer::pause() {
  if (!playing_) return;
  halt();
  // Must follow halt, which clears both flags.
  paused_ = true;
}

void TimelinePlayer::resume() {
  if (!std::exchange(paused_, false)) return;
  playing_ = true;
  goOn();
}

void TimelinePlayer::stop() {
  ++run_;
  halt();
}

void TimelinePlayer::halt() {
  playing_ = paused_ = false;
  cancelEveryFrame(*this);
}

void TimelinePlayer::goOn() {
  everyFrame(*this, 0, [this](double seconds) { advance(seconds); });
}

void TimelinePlayer::onEnter() {
  Node::onEnter();
  if (playing_) goOn();  // a removal took its frame function away
}

double TimelinePlayer::seconds() const {
  return (last_ - first_) / data_->framesPerSecond;
}
void TimelinePlayer::setSpeed(float factor) {
  // At 0 the timeline stands still; a negative factor counts as 0, so it does not run backwards.
  speed_ = std::max(factor, 0.0f);
}

void TimelinePlayer::advance(double seconds) {
  // Keeps the player alive if a callback removes it.
  const auto self = shared_from_this();
  const unsigned run = run_;
  double target = frame_ + seconds * speed_ * data_->framesPerSecond;
  const double length = last_ - first_;
  // In a loop from 0 to 10, a step from 8 to 13 tells the events up to 10, ends the round and goes
  // on from 0 to 3. A step to 33 also lands on 3, and its rounds are told as one.
  while (target >= last_ && run == run_) {
    pass(frame_, last_, std::exchange(atStart_, false));
    if (run != run_) return;
    frame_ = last_;
    if (!loop_) {
      // Halted before the end is told, so the listener can play again without being stopped
      // afterwards.
      halt();
      apply();
      const auto ended = onEnd_;
      if (ended) ended();
      return;
    }
    target = length > 0 ? first_ + std::fmod(target - last_, length) : first_;
    frame_ = first_;
    atStart_ = true;
    const auto round = onRound_;
    if (round) round();
    // A range of one frame would otherwise stay in this loop for good.
    if (length <= 0) break;
  }
  if (run != run_) return;
  pass(frame_, target, std::exchange(atStart_, false));
  if (run != run_) return;
  frame_ = target;
  apply();
}

// Tells the events after `from` up to and including `to`; `from` itself was told by the step
// before, unless a round starts there. The events must be in order of frames, as the first one
// beyond ends the search.
void TimelinePlayer::pass(double from, double to, bool withFirst) {
  const unsigned run = run_;
  const auto data = data_;
  for (const auto& event : data->events) {
    if (event.frame > to || run != run_) return;
    if (event.frame < from || (event.frame == from && !withFirst)) continue;
    const auto heard = onFrameEvent_;
    if (heard) heard(event);
  }
}

Node* TimelinePlayer::target(size_t track) {
  // A node that is gone is looked up again; an empty path means the parent itself.
  const auto known = targets_[track].node.lock();
  if (known) return known.get();
  Node* root = parent();
  const std::string& path = data_->tracks[track].node;
  Node* found = !root || path.empty() ? root : root->find(path);
  targets_[track].node = weak(found);
  return found;
}

void TimelinePlayer::apply() {
  targets_.resize(data_->tracks.size());
  for (size_t i = 0; i < data_->tracks.size(); ++i)
    if (Node* node = target(i)) applyTrack(*node, data_->tracks[i], frame_, targets_[i].picture);
}

std::shared_ptr<Node> TimelinePlayer::blank() const {
  return std::make_shared<TimelinePlayer>();
}

// Callbacks and found nodes are not copied: the copy looks up nodes from its own parent. If the
// source was playing, the copy starts when it enters the stage.
void TimelinePlayer::copyFrom(const Node& source) {
  Node::copyFrom(source);
  const auto* player = dynamic_cast<const TimelinePlayer*>(&source);
  if (!player) return;
  data_ = player->data_;
  frame_ = player->frame_;
  first_ = player->first_;
  last_ = player->last_;
  speed_ = player->speed_;
  loop_ = player->loop_;
  playing_ = player->playing_;
  paused_ = player->paused_;
}

}  // namespace engine
