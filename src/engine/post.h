// Work for the main thread, and short jobs for the threads behind it.
#pragma once

#include <functional>

#include "engine/owner.h"

namespace engine {

// Runs f on the main thread in a later frame, in order of posting. Any thread may call.
void post(std::function<void()> f);

// Runs `work` on another thread, then `done` on the main thread if the owner still lives.
// `work` holds copies only.
void inBackground(const Owner& owner, std::function<void()> work, std::function<void()> done);

// For the frame loop: runs what was posted before the call.
void runPosted();
void forgetPosted();  // the end of a test
// For tests: waits until no job, request, download or picture load is under way;
// their results are posted then.
void finishBackgroundWork();
// Work that runs elsewhere (requests, downloads) says so, for finishBackgroundWork.
class BackgroundWork {
 public:
  BackgroundWork();
  ~BackgroundWork();
  BackgroundWork(const BackgroundWork&) = delete;
  BackgroundWork& operator=(const BackgroundWork&) = delete;
};

}  // namespace engine
