// The web service: which servers and updates there are, and where failures are reported. Parameters and
// answers travel scrambled.
#pragma once

#include <functional>
#include <string>

#include "engine/http.h"

namespace web {

// `query` holds the parameters ("Userid=7&Type=0"); those of the host are added to it. A reply that came is
// readable text. False when no request could be made; then no reply comes.
using Answered = std::function<void(const engine::HttpReply&)>;
bool ask(const engine::Owner& owner, const std::string& address, const std::string& tag,
         const std::string& query, Answered answered);

// Sent at once, past the requests that wait; nobody hears whether it arrived.
// Without an address (none is configured) nothing is sent.
void report(const std::string& address, const std::string& tag, const std::string& query);

}  // namespace web
