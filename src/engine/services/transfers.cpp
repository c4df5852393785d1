/*
 * Runs exchanges with web servers through curl on one thread. A transfer comes in through
 * arrived_, waits in waiting_ until its lane is free, moves to running_ and leaves through
 * finish(), which ends it on this thread and posts its tell(). Callers share just arrived_, under
 * the mutex, the stop flag and curl's wake-up; the other lists and the handles belong to the
 * thread. wireAddress() is separate from this and works on the caller's thread.
 */
#include "engine/services/transfers.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <list>
#include <mutex>
#include <string_view>
#include <thread>
#include <vector>

#include "engine/lasting.h"
#include "engine/post.h"

namespace engine {
namespace {

// What no proxy is asked for: this machine, and whatever the player names. In a list curl passes over his "*", which
// stands for everything.
std::string reachedDirectly() {
  const char* named = std::getenv("no_proxy");
  // A variable that is set but empty counts as unset, so the upper-case name gets its turn.
  if (!named || !*named) named = std::getenv("NO_PROXY");
  const std::string own = named ? named : "";
  return own == "*" ? own : "localhost,127.0.0.0/8," + own;
}

struct EndHandle {
  void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
};

struct Active {
  BackgroundWork underWay;
  std::shared_ptr<Transfer> transfer;
  std::unique_ptr<CURL, EndHandle> handle;
};
using ActivePtr = std::unique_ptr<Active>;

class Transfers {
 public:
  Transfers() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    // Both must be ready before the thread starts, since run() uses multi_ from its first round
    // on.
    multi_ = curl_multi_init();
    thread_ = std::thread([this] { run(); });
    // Comes before what the libraries below have registered: they are not taken away from the thread.
    std::atexit([] { lasting<Transfers>().stop(); });
  }

  void add(std::shared_ptr<Transfer> transfer) {
    auto active = std::make_unique<Active>();
    active->transfer = std::move(transfer);
    {
      const std::lock_guard lock(mutex_);
      arrived_.push_back(std::move(active));
    }
    wake();
  }

  // Of curl's calls on a multi handle this is the one that other threads may make while the thread
  // works or polls. A wake-up that comes before the poll is not lost: the next poll returns at
  // once.
  void wake() { curl_multi_wakeup(multi_); }

 private:
  static constexpr int kLookAroundMilliseconds = 200;  // for transfers whose owner has gone

  void run() {
    while (!stopping_) {
      takeArrived();
      beginWaiting();
      dropUnwanted();
      int count = 0;
      curl_multi_perform(multi_, &count);
      // After an end there is no poll, so the next round starts at once and whoever waited for
      // that lane can begin.
      if (!finishEnded()) curl_multi_poll(multi_, nullptr, 0, kLookAroundMilliseconds, nullptr);
    }
  }

  void stop() {
    // Set before the wake-up; the other way round the thread could look at the old value and poll
    // once more.
    stopping_ = true;
    wake();
    thread_.join();
  }

  void takeArrived() {
    const std::lock_guard lock(mutex_);
    std::move(arrived_.begin(), arrived_.end(), std::back_inserter(waiting_));
    arrived_.clear();
  }

  void beginWaiting() {
    for (auto next = waiting_.begin(); next != waiting_.end();) {
      // The iterator moves on before the splice, which carries the element into running_; stepping
      // on from there would walk the wrong list.
      const auto waiting = next++;
      if (isTaken((*waiting)->transfer->lane)) continue;
      // Entered in running_ before the next one is looked at, so of two waiting transfers of one
      // lane the earlier begins and the later finds the lane taken.
      running_.splice(running_.end(), waiting_, waiting);
      begin(*running_.back());
    }
  }

  bool isTaken(const std::string& lane) const {
    return !lane.empty() && std::any_of(running_.begin(), running_.end(), [&](const ActivePtr& active) {
      return active->transfer->lane == lane;
    });
  }

  void begin(Active& active) {
    active.handle.reset(curl_easy_init());
    CURL* handle = active.handle.get();
    // Lets finishEnded() get from curl's handle back to this object. The address holds because the
    // lists move the pointer, not the Active itself.
    curl_easy_setopt(handle, CURLOPT_PRIVATE, &active);
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L);  // a slow look-up of a name holds nobody up
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 5L);
    // curl copies the text, so the temporary string may go after this call.
    curl_easy_setopt(handle, CURLOPT_NOPROXY, reachedDirectly().c_str());
    // Comes after the settings above, so the transfer has the last word on its handle.
    active.transfer->begin(handle);
    curl_multi_add_handle(multi_, handle);
  }

  void dropUnwanted() {
    dropUnwanted(waiting_);
    dropUnwanted(running_);
  }

  void dropUnwanted(std::list<ActivePtr>& transfers) {
    for (auto next = transfers.begin(); next != transfers.end();) {
      const auto active = next++;
      if ((*active)->transfer->isWanted()) continue;
      // One that still waits has no handle yet: it ends with status 0, without ever having had its
      // begin().
      finish(**active, CURLE_ABORTED_BY_CALLBACK);
      transfers.erase(active);
    }
  }

  bool finishEnded() {
    bool any = false;
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      // Copied out now, because the message is no longer valid once finish() has removed the
      // handle.
      const CURLcode result = message->data.result;
      Active* active = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &active);
      finish(*active, result);
      running_.remove_if([&](const ActivePtr& other) { return other.get() == active; });
      any = true;
    }
    return any;
  }

  void finish(Active& active, CURLcode result) {
    long status = 0;
    // Read while the handle lives; it stays 0 when no answer came.
    if (active.handle) curl_easy_getinfo(active.handle.get(), CURLINFO_RESPONSE_CODE, &status);
    active.transfer->end(result, static_cast<int>(status));
    if (active.handle) curl_multi_remove_handle(multi_, active.handle.get());
    active.handle.reset();
    // Leaves active.transfer null, so the caller must take the Active off its list before
    // isTaken() or isWanted() is asked again.
    post([transfer = std::move(active.transfer)] { transfer->tell(); });
  }

  CURLM* multi_ = nullptr;
  std::atomic<bool> stopping_{false};
  std::mutex mutex_;
  std::vector<ActivePtr> arrived_;
  std::list<ActivePtr> waiting_, running_;  // of the thread alone
  std::thread thread_;
};

}  // namespace

std::string wireAddress(const std::string& address) {
  std::string encoded;
  for (const unsigned char c : address) {
    char code[4];
    // Room for the percent sign, two digits and the closing zero: a blank becomes "%20". A "%"
    // already there is not touched, so an encoded address is not encoded twice.
    std::snprintf(code, sizeof code, "%%%02X", c);
    if (c == ' ' || c >= 0x80)
      encoded += code;
    else
      encoded += static_cast<char>(c);
  }
  const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> url(curl_url(), curl_url_cleanup);
  // Without flags curl guesses no scheme, so an address that names none fails here and gives the
  // empty answer.
  if (curl_url_set(url.get(), CURLUPART_URL, encoded.c_str(), 0) != CURLUE_OK) return {};
  char* scheme = nullptr;
  curl_url_get(url.get(), CURLUPART_SCHEME, &scheme, 0);
  const bool known = scheme && (std::string_view(scheme) == "http" || std::string_view(scheme) == "https");
  curl_free(scheme);
  return known ? encoded : std::string();
}

void start(std::shared_ptr<Transfer> transfer) {
  lasting<Transfers>().add(std::move(transfer));
}

void dropUnwantedTransfers() {
  // The wake-up ends the poll, and the next round of run() asks each transfer whether it is still
  // wanted.
  lasting<Transfers>().wake();
}

}  // namespace engine
