/*
 * Passes work between the main thread and a few workers. inBackground wraps work and done in a
 * Job, a worker runs the work, and done goes through post into the queue that runPosted empties.
 * Each BackgroundWork object adds one to a shared count while it lives, and finishBackgroundWork
 * waits for that count to reach zero.
 */
#include "engine/post.h"

#include <chrono>
#include <condition_variable>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/lasting.h"

namespace engine {
namespace {

struct Posted {
  std::mutex mutex;
  std::deque<std::function<void()>> queue;
};

struct UnderWay {
  std::mutex mutex;
  std::condition_variable none;
  int count = 0;
};

struct Job {
  BackgroundWork underWay;
  std::function<void()> work, done;
};

// A few threads for short jobs. They are never joined; at exit the jobs that run are waited for, so that
// nothing is destroyed under them, and the others are left.
class Workers {
 public:
  Workers() {
    std::atexit([] { lasting<Workers>().end(); });
  }

  void add(std::unique_ptr<Job> job) {
    const std::lock_guard lock(mutex_);
    jobs_.push_back(std::move(job));
    // A thread is added only when fewer are idle than jobs wait: with one idle and two jobs a
    // second starts, up to kMostThreads.
    if (idle_ < jobs_.size() && threads_ < kMostThreads) {
      ++threads_;
      std::thread([this] { run(); }).detach();
    }
    wake_.notify_one();
  }

 private:
  static constexpr int kMostThreads = 3;
  static constexpr auto kLongestWaitAtExit = std::chrono::seconds(10);

  void run() {
    for (;;) {
      std::unique_ptr<Job> job = next();
      job->work();
      // Both functions are destroyed where they were made: on the main thread.
      post([work = std::move(job->work), done = std::move(job->done)] { done(); });
      // The job is counted until here, after done was queued, so whoever returns from
      // finishBackgroundWork finds done already posted.
      job.reset();
      const std::lock_guard lock(mutex_);
      --running_;
      ended_.notify_all();
    }
  }

  std::unique_ptr<Job> next() {
    std::unique_lock lock(mutex_);
    ++idle_;
    // Once ending_ is set this never holds, so no further job is taken.
    wake_.wait(lock, [this] { return !jobs_.empty() && !ending_; });
    --idle_;
    ++running_;
    std::unique_ptr<Job> job = std::move(jobs_.front());
    jobs_.pop_front();
    return job;
  }

  void end() {
    std::unique_lock lock(mutex_);
    ending_ = true;
    // The limit keeps a job that hangs from holding up the exit forever.
    ended_.wait_for(lock, kLongestWaitAtExit, [this] { return running_ == 0; });
  }

  std::mutex mutex_;
  std::condition_variable wake_, ended_;
  std::deque<std::unique_ptr<Job>> jobs_;
  size_t idle_ = 0;
  int threads_ = 0, running_ = 0;
  bool ending_ = false;
};

}  // namespace

void post(std::function<void()> f) {
  Posted& posted = lasting<Posted>();
  const std::lock_guard lock(posted.mutex);
  posted.queue.push_back(std::move(f));
}

void runPosted() {
  Posted& posted = lasting<Posted>();
  std::unique_lock lock(posted.mutex);
  // The count is taken once: with two queued, a third posted by the first waits for the next call.
  // The queue is checked as well, since f may call forgetPosted.
  for (size_t count = posted.queue.size(); count > 0 && !posted.queue.empty(); --count) {
    std::function<void()> f = std::move(posted.queue.front());
    posted.queue.pop_front();
    lock.unlock();  // f posts more, and so does what it destroys
    f();
    f = nullptr;
    lock.lock();
  }
}

void forgetPosted() {
  Posted& posted = lasting<Posted>();
  // Declared before the lock, so the functions are destroyed after it is released; one that posts
  // as it goes would otherwise lock the mutex twice.
  std::deque<std::function<void()>> forgotten;
  const std::lock_guard lock(posted.mutex);
  forgotten.swap(posted.queue);
}

void inBackground(const Owner& owner, std::function<void()> work, std::function<void()> done) {
  auto job = std::make_unique<Job>();
  job->work = std::move(work);
  job->done = bound(owner, std::move(done));
  lasting<Workers>().add(std::move(job));
}

BackgroundWork::BackgroundWork() {
  UnderWay& underWay = lasting<UnderWay>();
  const std::lock_guard lock(underWay.mutex);
  ++underWay.count;
}

BackgroundWork::~BackgroundWork() {
  UnderWay& underWay = lasting<UnderWay>();
  const std::lock_guard lock(underWay.mutex);
  if (--underWay.count == 0) underWay.none.notify_all();
}

void finishBackgroundWork() {
  UnderWay& underWay = lasting<UnderWay>();
  std::unique_lock lock(underWay.mutex);
  // Jobs still queued count too. Called from within a job's work, this would wait for itself.
  underWay.none.wait(lock, [&] { return underWay.count == 0; });
}

}  // namespace engine
