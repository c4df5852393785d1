// The fixture for services that need no frames: a writable folder of its own,
// and what was posted run on demand.
#pragma once

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <cstdlib>
#include <string>

#include "engine/files.h"
#include "engine/post.h"

// As long as it lives, no file can grow beyond this size.
class FullDisk {
 public:
  explicit FullDisk(rlim_t size) {
    getrlimit(RLIMIT_FSIZE, &usual_);
    const rlimit full{size, usual_.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &usual_);
    std::signal(SIGXFSZ, usualSignal_);
  }
  FullDisk(const FullDisk&) = delete;
  FullDisk& operator=(const FullDisk&) = delete;

 private:
  rlimit usual_{};
  void (*usualSignal_)(int) = std::signal(SIGXFSZ, SIG_IGN);
};

class ServicesTest : public ::testing::Test {
 protected:
  ServicesTest() {
    char name[] = "/tmp/engine-services-XXXXXX";
    folder = std::string(mkdtemp(name)) + "/";
    engine::files::setWritablePath(folder + "writable");
    engine::files::setPackagedRoot(folder + "packaged");
    engine::files::setSearchPaths({""});
    engine::files::makeFolder(engine::files::writablePath());
  }
  ~ServicesTest() override {
    settle();
    engine::files::removeFolder(folder);
  }

  // The frames in which the results of background work arrive.
  static void settle() {
    engine::finishBackgroundWork();
    engine::runPosted();
  }

  static std::string writable(const std::string& name) { return engine::files::writablePath() + name; }

  std::string folder;
  engine::Owner owner;
};
