// The thread that moves bytes between the game and web servers.
#pragma once

#include <curl/curl.h>

#include <memory>
#include <string>

namespace engine {

// One exchange with a server. `begin`, `isWanted` and `end` run on the transfer thread, `tell` afterwards on
// the main thread, where the object is destroyed too.
class Transfer {
 public:
  explicit Transfer(std::string lane) : lane(std::move(lane)) {}
  virtual ~Transfer() = default;
  virtual void begin(CURL* handle) = 0;
  virtual bool isWanted() const { return true; }  // false: it is broken off
  virtual void end(CURLcode result, int status) = 0;
  virtual void tell() = 0;

  const std::string lane;  // those of one lane go one after the other; empty: at once
};

// The address as it goes over the wire: blanks and letters of other scripts are encoded, the rest stays as it
// is. Empty when it is none of the web.
std::string wireAddress(const std::string& address);

void start(std::shared_ptr<Transfer> transfer);
void dropUnwantedTransfers();  // soon, without waiting for the next look around

}  // namespace engine
