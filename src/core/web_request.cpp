/*
 * Builds the POST requests to the web service and makes the replies readable again. Both entry
 * points share one builder. ask passes the reply to its callback, while report goes out at once,
 * with an empty owner and no callback.
 */
#include "core/web_request.h"

#include <utility>

#include "core/host/java_bridge.h"
#include "core/scramble.h"

namespace {

constexpr double kConnectTimeout = 10, kTimeout = 15;  // seconds

engine::HttpRequest makeRequest(const std::string& address, const std::string& tag,
                                const std::string& query) {
  engine::HttpRequest request;
  request.url = address;
  // The host's parameters follow the query directly, and the joined text is scrambled as a whole.
  request.body = scramble(query + CppCallJava::getAppPramas());
  request.connectTimeout = kConnectTimeout;
  request.timeout = kTimeout;
  request.tag = tag;
  return request;
}

}  // namespace

bool web::ask(const engine::Owner& owner, const std::string& address, const std::string& tag,
              const std::string& query, Answered answered) {
  engine::HttpRequest request = makeRequest(address, tag, query);
  request.headers = {{"CacheControl", "no-cache"}, {"Pragma", "no-cache"}, {"Expires", "-1"}};
  return engine::post(owner, std::move(request), [answered = std::move(answered)](engine::HttpReply reply) {
    // The function that scrambled the request also turns the reply back, before the callback sees
    // it.
    reply.body = scramble(std::move(reply.body));
    answered(reply);
  });
}

void web::report(const std::string& address, const std::string& tag, const std::string& query) {
  if (address.empty()) return;
  engine::HttpRequest request = makeRequest(address, tag, query);
  request.atOnce = true;
  engine::post(engine::Owner(), std::move(request), {});
}
