// A skeletal animation: a layout with several timelines called by name.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/node.h"
#include "engine/timeline.h"

namespace engine {

class Skeleton : public Node {
 public:
  enum class Loop { once, forever, asFile };
  enum class Moment { started, ended, roundEnded };

  Skeleton();
  bool init() override { return true; }
  // By the name of a loaded skeleton, else as a file of that name;
  // an unknown one gives a harmless empty node.
  bool init(const std::string& name);

  bool play(const std::string& movement, Loop loop = Loop::asFile);
  void pause();
  void resume();
  void setSpeed(float factor);
  bool isPlaying() const;
  std::string movement() const;  // the one that plays or played last
  Node* part(const std::string& name) const;
  void onMovement(std::function<void(Skeleton&, Moment, const std::string& movement)> f);
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  void listenToPlayer();
  void tell(Moment moment);

  std::string name_, movement_;
  std::shared_ptr<Node> figure_;
  std::function<void(Skeleton&, Moment, const std::string&)> onMovement_;
};

namespace skeletons {
bool load(const std::string& file);  // the name is the file's without folder and ending
// With the pictures that no sheet has brought, so that none is decoded when the skeleton is first shown.
// Tells of the end in a later frame.
void load(const Owner& owner, const std::string& file, std::function<void(float part)> done);
}  // namespace skeletons

}  // namespace engine
