/*
 * Plays the named movements of a figure that is loaded from a layout file and added as a child.
 * The figure carries a timeline player among its direct children, and playing, pausing and speed
 * are passed on to it. Its ends and rounds come back through tell to one listener. Without a
 * figure or player these calls do nothing. Files loaded beforehand are remembered by bare name, so
 * that init can find them by it.
 */
#include "engine/skeleton.h"

#include <unordered_map>

#include "engine/files.h"
#include "engine/lasting.h"
#include "engine/layout.h"
#include "engine/widgets/layout_file.h"
#include "engine/widgets/timeline_player.h"

namespace engine {
namespace {

const std::string kEnding = ".ExportJson";

struct Loaded {
  std::unordered_map<std::string, std::string> files;  // by name
};

// "a/b/hero.ExportJson" becomes "hero"; a name without a dot stays whole.
std::string nameOf(const std::string& file) {
  const size_t folder = file.find_last_of('/');
  const std::string bare = folder == std::string::npos ? file : file.substr(folder + 1);
  return bare.substr(0, bare.find_last_of('.'));
}

// A remembered file comes first; otherwise the name itself is the file, with the ending added if
// it lacks one.
std::string fileOf(const std::string& name) {
  const auto& files = lasting<Loaded>().files;
  const auto found = files.find(name);
  if (found != files.end()) return found->second;
  return name.ends_with(kEnding) ? name : name + kEnding;
}

TimelinePlayer* player(const std::shared_ptr<Node>& figure) {
  // The cast holds because Timeline::of picks out nothing but a TimelinePlayer; it gives null for
  // a missing figure.
  return static_cast<TimelinePlayer*>(Timeline::of(figure.get()));
}

}  // namespace

Skeleton::Skeleton() {
  setPassesOpacity(true);
  setPassesColor(true);
}

bool Skeleton::init(const std::string& name) {
  name_ = name;
  figure_ = name.empty() ? nullptr : layouts::load(fileOf(name));
  if (!figure_) return true;
  figure_->setPosition(0, 0);
  setSize(figure_->size());
  add(figure_);
  listenToPlayer();
  return true;
}

void Skeleton::listenToPlayer() {
  TimelinePlayer* timeline = player(figure_);
  if (!timeline) return;
  // The player is a child of this node and ends before it.
  timeline->onEnd([this] { tell(Moment::ended); });
  timeline->onRound([this] { tell(Moment::roundEnded); });
}

void Skeleton::tell(Moment moment) {
  // Both the listener and the name are copied, as the listener may set another one or play another
  // movement while it runs.
  const auto heard = onMovement_;
  if (heard) heard(*this, moment, std::string(movement_));
}

bool Skeleton::play(const std::string& movement, Loop loop) {
  TimelinePlayer* timeline = player(figure_);
  const TimelinePart* part = timeline ? timeline->data().part(movement) : nullptr;
  if (!part) return false;
  movement_ = movement;
  // The player runs before the start is told, so a listener that asks finds the movement playing.
  timeline->play(movement, loop == Loop::asFile ? part->loop : loop == Loop::forever);
  tell(Moment::started);
  return true;
}

void Skeleton::pause() {
  if (auto* timeline = player(figure_)) timeline->pause();
}

void Skeleton::resume() {
  if (auto* timeline = player(figure_)) timeline->resume();
}

void Skeleton::setSpeed(float factor) {
  if (auto* timeline = player(figure_)) timeline->setSpeed(factor);
}

bool Skeleton::isPlaying() const {
  const auto* timeline = player(figure_);
  return timeline && timeline->isPlaying();
}

std::string Skeleton::movement() const {
  return movement_;
}
Node* Skeleton::part(const std::string& name) const {
  return figure_ ? figure_->find(name) : nullptr;
}

void Skeleton::onMovement(std::function<void(Skeleton&, Moment, const std::string&)> f) {
  onMovement_ = std::move(f);
}

std::shared_ptr<Node> Skeleton::blank() const {
  return std::make_shared<Skeleton>();
}

void Skeleton::copyFrom(const Node& source) {
  const auto* other = dynamic_cast<const Skeleton*>(&source);
  // The copies of the children are added behind those already here, so the figure's copy is found
  // by its place: with 1 child before, original 0 is child 1.
  const size_t own = children().size();
  Node::copyFrom(source);
  if (!other || !other->figure_) return;
  name_ = other->name_;
  movement_ = other->movement_;
  const auto& originals = other->children();
  for (size_t i = 0; i < originals.size(); ++i)
    if (originals[i] == other->figure_) figure_ = children()[own + i];
  // The player's copy comes without callbacks, so this node has to set its own.
  listenToPlayer();
}

namespace skeletons {

bool load(const std::string& file) {
  // The name is noted before loading, whether or not the file can be read.
  lasting<Loaded>().files[nameOf(file)] = file;
  return LayoutFile::get(file) != nullptr;
}

void load(const Owner& owner, const std::string& file, std::function<void(float part)> done) {
  load(file);
  layouts::prepare(owner, file, [done = std::move(done)] {
    if (done) done(1);
  });
}

}  // namespace skeletons
}  // namespace engine
