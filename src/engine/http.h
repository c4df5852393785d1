// Web requests and file downloads. Every answer comes on the main thread in a later frame,
// to an owner still alive.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/owner.h"

namespace engine {

struct HttpRequest {
  std::string url;
  std::string body;                                          // may hold zeros
  std::vector<std::pair<std::string, std::string>> headers;  // sent in this order
  double connectTimeout = 30;                                // seconds
  double timeout = 60;
  bool atOnce = false;  // not behind the requests that are queued
  std::string tag;      // comes back with the reply
};

struct HttpReply {
  int status = 0;        // 0: no answer came (refused, timed out, cut)
  bool success = false;  // a status of 200 to 299 and a whole body
  std::string body;
  std::string tag;
};

// False when no request could be made of it (no or a foreign address); then no reply comes.
bool post(const Owner& owner, HttpRequest request, std::function<void(const HttpReply&)> reply);

struct DownloadFailure {
  enum class Kind { network, status, disk, cancelled } kind;
  int status = 0;  // HTTP status when the server answered, else 0
  std::string message;
};

struct Download {
  std::string url;
  std::string path;  // written as "PATH.tmp", resumed from there, renamed when complete
  std::string id;
  std::function<void(const std::string& id, int64_t received, int64_t total)> progress;  // total 0: not known
  std::function<void(const std::string& id)> done;
  std::function<void(const std::string& id, const DownloadFailure&)> failed;
};

// One of `done` and `failed` comes for each download, unless its owner ends or it is cancelled.
void download(const Owner& owner, Download job);
void cancelDownloads(const Owner& owner);

}  // namespace engine
