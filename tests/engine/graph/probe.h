// A node that writes down what happens to it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"

using Log = std::vector<std::string>;

// The hooks let a test act in the middle of entering, exiting or being released. In each case the
// line is logged before the hook runs, so what the hook causes comes after it.
class Probe : public engine::Node {
 public:
  bool init(Log& log, const std::string& name) {
    log_ = &log;
    setName(name);
    setSize({100, 100});
    return true;
  }
  ~Probe() override {
    write("released");
    if (atRelease) atRelease();
  }

  std::function<void()> atEnter, atExit, atRelease;

 protected:
  void onEnter() override {
    Node::onEnter();
    write("enters");
    if (atEnter) atEnter();
  }
  void onExit() override {
    // A node that had a parent must still have it while it exits. A scene's root has had none and
    // exits plainly.
    write(parent() || !hadParent_ ? "exits" : "exits without its parent");
    if (atExit) atExit();
    Node::onExit();
  }

 private:
  void write(const std::string& what) {
    // Remembered from the moment of entering, so that the exit can tell a lost parent from one
    // that was never there.
    hadParent_ = hadParent_ || parent();
    if (log_) log_->push_back(name() + " " + what);
  }
  Log* log_ = nullptr;
  bool hadParent_ = false;
};

inline std::shared_ptr<Probe> probe(Log& log, const std::string& name) {
  return engine::make<Probe>(log, name);
}
