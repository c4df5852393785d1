/*
 * Sends an HttpRequest as a POST through libcurl. post checks the address and headers, then gives
 * start a shared Request, which owns the body, the header list and the reply. begin sets up the
 * handle, receive gathers the answer, end records the outcome and tell passes it to the caller's
 * function.
 */
#include "engine/http.h"

#include <algorithm>
#include <memory>

#include "engine/services/report.h"
#include "engine/services/transfers.h"

namespace engine {
namespace {

constexpr size_t kLongestReply = 64u << 20;

struct EndList {
  void operator()(curl_slist* list) const { curl_slist_free_all(list); }
};
using List = std::unique_ptr<curl_slist, EndList>;

// The list is released first because append gives back the same head once there is one; a plain
// reset would free it.
void add(List& list, const std::string& line) {
  list.reset(curl_slist_append(list.release(), line.c_str()));
}

bool hasControls(const std::string& text) {
  return std::any_of(text.begin(), text.end(), [](unsigned char c) { return c < ' ' || c == 0x7F; });
}

long milliseconds(double seconds, double otherwise) {
  return std::max(1L, static_cast<long>((seconds > 0 ? seconds : otherwise) * 1000));
}

class Request : public Transfer {
 public:
  Request(HttpRequest request, std::function<void(const HttpReply&)> reply)
      : Transfer(request.atOnce ? "" : "requests"), request_(std::move(request)), told_(std::move(reply)) {
    reply_.tag = request_.tag;
  }

  void begin(CURL* handle) override {
    add(headers_, "Expect:");  // the body follows at once
    // libcurl sends "Name;" as a header without a value, while "Name:" would drop that header.
    for (const auto& [name, value] : request_.headers)
      add(headers_, value.empty() ? name + ";" : name + ": " + value);
    const HttpRequest usual;
    curl_easy_setopt(handle, CURLOPT_URL, request_.url.c_str());
    curl_easy_setopt(handle, CURLOPT_POST, 1L);
    // libcurl does not copy these bytes, so request_ must stay unchanged until the transfer is
    // over.
    curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request_.body.data());
    curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request_.body.size()));
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, headers_.get());
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS,
                     milliseconds(request_.connectTimeout, usual.connectTimeout));
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, milliseconds(request_.timeout, usual.timeout));
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Request::receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
  }

  void end(CURLcode result, int status) override {
    if (result != CURLE_OK) {
      report("no answer from " + request_.url.substr(0, request_.url.find('?')) + ": " +
             curl_easy_strerror(result));
      // A broken transfer may have left part of a body, which must not pass for an answer.
      reply_.body.clear();
      return;
    }
    reply_.status = status;
    reply_.success = status >= 200 && status < 300;
  }

  void tell() override { told_(reply_); }

 private:
  static size_t receive(const char* bytes, size_t, size_t count, void* self) {
    std::string& body = static_cast<Request*>(self)->reply_.body;
    // Taking fewer bytes than offered makes libcurl break off with an error, so end then clears
    // the body.
    if (body.size() + count > kLongestReply) return 0;
    body.append(bytes, count);
    return count;
  }

  HttpRequest request_;
  std::function<void(const HttpReply&)> told_;
  HttpReply reply_;
  List headers_;
};

}  // namespace

bool post(const Owner& owner, HttpRequest request, std::function<void(const HttpReply&)> reply) {
  request.url = wireAddress(request.url);
  // A line break within a value would start another header.
  const bool badHeader = std::any_of(request.headers.begin(), request.headers.end(), [](const auto& header) {
    return header.first.empty() || hasControls(header.first) || hasControls(header.second);
  });
  // When this returns false, nothing was started and reply is never called.
  if (request.url.empty() || badHeader) {
    report("no request can be made of this address and these headers");
    return false;
  }
  start(std::make_shared<Request>(std::move(request), bound(owner, std::move(reply))));
  return true;
}

}  // namespace engine
