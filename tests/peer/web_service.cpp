/*
 * Serves HTTP on a loopback address from a single thread, which waits on the listening socket and
 * the open connections in one poll. Bytes gather in a connection until a whole request is there;
 * serve then records it, and reply looks for its path among the files, then the pages, then the
 * plain answers. Tests fill and read the same maps from their own threads, so both sides hold the
 * mutex. It is recursive because answers run with it held and may call back into the service.
 */
#include "tests/peer/web_service.h"

#include <arpa/inet.h>
#include <netinet/in.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <sstream>

#include "tests/peer/patience.h"

namespace peer {
namespace {

constexpr std::uint16_t kPort = 9080;
constexpr std::size_t kLongest = 1'000'000;  // of all requests

// XOR with the low byte of the position, so a second pass restores the text and one function
// serves both directions: "Type" becomes "Txrf", and "Txrf" becomes "Type".
std::string scrambled(std::string bytes) {
  for (std::size_t i = 0; i < bytes.size(); ++i) bytes[i] = static_cast<char>(bytes[i] ^ (i & 0xFF));
  return bytes;
}

// The value of a header line; names are compared without regard to case.
std::string headerOf(const std::string& head, std::string_view name) {
  const auto same = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
  // The line break in front makes the name match at the start of a line only, not in the middle of
  // another header's name or value.
  const std::string wanted = "\r\n" + std::string(name) + ": ";
  const auto found = std::search(head.begin(), head.end(), wanted.begin(), wanted.end(), same);
  if (found == head.end()) return {};
  const auto begin = found + static_cast<std::ptrdiff_t>(wanted.size());
  return std::string(begin, std::find(begin, head.end(), '\r'));
}

}  // namespace

// The first match wins. The name must reach right up to the "=", so "Type" does not find
// "Types=7".
std::string parameter(std::string_view query, std::string_view name) {
  while (!query.empty()) {
    const std::string_view one = query.substr(0, query.find('&'));
    // The last pair has no "&" behind it; without the limit this would remove more than is left.
    query.remove_prefix(std::min(one.size() + 1, query.size()));
    if (one.starts_with(name) && one.substr(name.size()).starts_with('='))
      return std::string(one.substr(name.size() + 1));
  }
  return {};
}

// Splits before it decodes, so that "%26" within a value does not end it. Plus signs are replaced
// first, or a "%2B" would end up as a blank.
std::string field(std::string_view form, std::string_view name) {
  std::string value = parameter(form, name);
  std::ranges::replace(value, '+', ' ');
  // The search goes on behind the decoded character, so nothing is decoded twice: "%2541" gives
  // "%41", not "A".
  for (std::size_t i = value.find('%'); i < value.size(); i = value.find('%', i + 1)) {
    const std::string_view code = std::string_view(value).substr(i + 1, 2);
    unsigned char byte = 0;
    const auto [end, problem] = std::from_chars(code.data(), code.data() + code.size(), byte, 16);
    // Both digits must have been read; "%4" at the end or "%zz" stays as it is.
    if (problem == std::errc() && end == code.data() + 2) value.replace(i, 3, 1, static_cast<char>(byte));
  }
  return value;
}

struct WebService::Request {
  std::string method, path, query, head, body;
};

// Owns its socket and closes it when run drops it; a copy would close it a second time.
struct WebService::Connection {
  int fd;
  bool silent = false;
  std::string inbox;

  explicit Connection(int fd) : fd(fd) {}
  Connection(const Connection&) = delete;
  Connection& operator=(const Connection&) = delete;
  ~Connection() { close(fd); }

  bool receive() {
    char bytes[65536];
    // One read for each time that poll reports the socket, so the thread does not block here. Zero
    // means that the client has closed, less than zero an error; both end the connection, as does
    // too long an inbox.
    const ssize_t count = recv(fd, bytes, sizeof bytes, 0);
    if (count > 0) inbox.append(bytes, count);
    return count > 0 && inbox.size() <= kLongest;
  }

  // False until all of it has arrived.
  bool takeRequest(Request& request) {
    const std::size_t headEnd = inbox.find("\r\n\r\n");
    if (headEnd == std::string::npos) return false;
    // The head keeps the break of its last line, where headerOf finds the end of the value. For
    // "GET / HTTP/1.1" without headers, headEnd is 14, the head has 16 bytes and the body begins
    // at 18.
    request.head = inbox.substr(0, headEnd + 2);
    // Without this header the text is empty and the length 0, so the request is complete with its
    // head.
    const std::size_t length = std::strtoul(headerOf(request.head, "Content-Length").c_str(), nullptr, 10);
    if (inbox.size() < headEnd + 4 + length) return false;
    request.body = inbox.substr(headEnd + 4, length);
    std::istringstream line(request.head.substr(0, request.head.find('\r')));
    line >> request.method >> request.path;
    // Without a "?" pathEnd is the whole length and the query empty; "/a?b=1" is cut at 2 into
    // "/a" and "b=1".
    const std::size_t pathEnd = std::min(request.path.find('?'), request.path.size());
    request.query = request.path.substr(std::min(pathEnd + 1, request.path.size()));
    request.path.resize(pathEnd);
    return true;
  }

  void send(std::string_view bytes) {
    while (!bytes.empty()) {
      // May take only a part, hence the loop. MSG_NOSIGNAL turns the signal that would end the
      // test process into an error when the client has gone.
      const ssize_t sent = ::send(fd, bytes.data(), bytes.size(), MSG_NOSIGNAL);
      if (sent <= 0) return;
      bytes.remove_prefix(sent);
    }
  }

  void sendHead(int status, std::size_t length, const std::string& more = "") {
    send("HTTP/1.1 " + std::to_string(status) +
         " .\r\nConnection: close\r\nContent-Length: " + std::to_string(length) + "\r\n" + more + "\r\n");
  }
};

WebService::WebService() {
  bool listening = false;
  for (int i = 2; !listening && i < 255; ++i) {
    address_ = "127.0.0." + std::to_string(i);
    listening = listenAt(address_);
  }
  if (!listening) {
    std::perror("the web service cannot listen");
    std::abort();
  }
  thread_ = std::thread([this] { run(); });
}

WebService::~WebService() {
  {
    const std::lock_guard lock(mutex_);
    ended_ = true;
    shutdown(listener_, SHUT_RDWR);  // wakes the thread
  }
  // The listener is closed only after the thread has ended, as the thread still polls it until
  // then.
  thread_.join();
  close(listener_);
}

bool WebService::listenAt(const std::string& address) {
  listener_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  const int on = 1;
  // Lets a new service bind while old connections of an earlier one linger in the system.
  setsockopt(listener_, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
  sockaddr_in place{};
  place.sin_family = AF_INET;
  place.sin_port = htons(kPort);
  inet_pton(AF_INET, address.c_str(), &place.sin_addr);
  if (bind(listener_, reinterpret_cast<sockaddr*>(&place), sizeof place) == 0 && listen(listener_, 16) == 0)
    return true;
  close(listener_);
  return false;
}

std::string WebService::configuration(const std::string& backup) const {
  return "[config]\ntest = 0\nweb_host = " + address_ +
         "\nweb_host_backup = " + (backup.empty() ? address_ : backup) + "\nweb_host_test = " + address_ +
         "\n[url_fromal]\nURL_POSTDOWN = " + url(kReportPath) + "?\n";
}

void WebService::on(const std::string& path, Answer answer) {
  const std::lock_guard lock(mutex_);
  answers_[path] = std::move(answer);
}

void WebService::answer(const std::string& path, const std::string& text, int status) {
  on(path, [=](const std::string&) { return WebReply{text, status}; });
}

void WebService::page(const std::string& path, PageAnswer answer) {
  const std::lock_guard lock(mutex_);
  pages_[path] = std::move(answer);
}

void WebService::file(const std::string& path, std::string bytes, Sending sending) {
  const std::lock_guard lock(mutex_);
  files_[path] = {std::move(bytes), sending};
}

void WebService::keepNoRequests() {
  const std::lock_guard lock(mutex_);
  keepsRequests_ = false;
}

int WebService::received(const std::string& path) const {
  const std::lock_guard lock(mutex_);
  const auto found = received_.find(path);
  return found == received_.end() ? 0 : static_cast<int>(found->second.size());
}

std::string WebService::last(const std::string& path) const {
  const std::lock_guard lock(mutex_);
  const auto found = received_.find(path);
  // An entry comes into being only when serve appends to it, so it is never empty and back() is
  // valid.
  return found == received_.end() ? "" : found->second.back();
}

std::vector<std::string> WebService::parameters(const std::string& path, const std::string& name) const {
  const std::lock_guard lock(mutex_);
  std::vector<std::string> values;
  const auto found = received_.find(path);
  if (found == received_.end()) return values;
  // A request without the parameter adds an empty string, so values and requests keep the same
  // positions.
  for (const auto& query : found->second) values.push_back(parameter(query, name));
  return values;
}

bool WebService::waitFor(const std::string& path, int count) const {
  std::unique_lock lock(mutex_);
  // The wait gives the mutex up, so that the service's thread can record; received locks it once
  // more within the check.
  return arrived_.wait_for(lock, kLongestWait, [&] { return received(path) >= count; });
}

void WebService::run() {
  std::vector<std::unique_ptr<Connection>> connections;
  for (;;) {
    std::vector<pollfd> watched{{listener_, POLLIN, 0}};
    for (const auto& connection : connections) watched.push_back({connection->fd, POLLIN, 0});
    // Waits without the mutex, or tests could not register answers while nothing arrives.
    poll(watched.data(), watched.size(), -1);

    const std::lock_guard lock(mutex_);
    if (ended_) return;
    // Entry i of watched belongs to connection i - 1, as the listener comes first. Going
    // backwards, an erased connection shifts only those already served; new ones are accepted
    // after the loop because they have no entry yet.
    for (std::size_t i = connections.size(); i > 0; --i)
      if (watched[i].revents && !serve(*connections[i - 1])) connections.erase(connections.begin() + i - 1);
    if (!watched[0].revents) continue;
    const int fd = accept4(listener_, nullptr, nullptr, SOCK_CLOEXEC);
    if (fd != -1) connections.push_back(std::make_unique<Connection>(fd));
  }
}

// False when the connection has ended. Each brings one request.
bool WebService::serve(Connection& connection) {
  if (!connection.receive()) return false;
  Request request;
  // The request stays in the inbox, so a silent connection must stop here or it would be answered
  // again. It is still read from, to notice when the client closes.
  if (connection.silent || !connection.takeRequest(request)) return true;
  if (keepsRequests_)
    received_[request.path].push_back(pages_.contains(request.path) ? request.query
                                                                    : scrambled(request.body));
  arrived_.notify_all();
  return reply(connection, request);
}

bool WebService::reply(Connection& connection, const Request& request) {
  const auto file = files_.find(request.path);
  if (file != files_.end()) return sendFile(connection, request, file->second);
  if (const auto page = pages_.find(request.path); page != pages_.end()) {
    const Page reply =
        page->second({request.method, request.query, headerOf(request.head, "Origin"), request.body});
    if (reply.status == 0) return false;
    connection.sendHead(reply.status, reply.html.size(),
                        "Content-Type: text/html; charset=utf-8\r\n" + reply.headers);
    connection.send(reply.html);
    return false;
  }
  const auto answer = answers_.find(request.path);
  // A path that nobody has registered gets status 200 and no text.
  const WebReply reply = answer == answers_.end() ? WebReply{} : answer->second(scrambled(request.body));
  if (reply.status == 0) return false;
  connection.sendHead(reply.status, reply.text.size());
  connection.send(scrambled(reply.text));
  return false;
}

bool WebService::sendFile(Connection& connection, const Request& request, const File& file) {
  const std::size_t all = file.bytes.size();
  const std::string range = headerOf(request.head, "Range");
  // Only the start of the range counts: "bytes=500-" of 1000 bytes gives 500, and the reply names
  // "500-999/1000".
  const std::size_t from = range.empty() ? 0 : std::strtoul(range.c_str() + range.find('=') + 1, nullptr, 10);
  if (!range.empty() && from >= all) {
    connection.sendHead(416, 0, "Content-Range: bytes */" + std::to_string(all) + "\r\n");
    return false;
  }
  const std::string place = "Content-Range: bytes " + std::to_string(from) + "-" + std::to_string(all - 1) +
                            "/" + std::to_string(all) + "\r\n";
  connection.sendHead(range.empty() ? 200 : 206, all - from, range.empty() ? "" : place);
  // The head has promised everything from the start on, so the client can tell that half of it is
  // lacking.
  const std::size_t count = file.sending == Sending::whole ? all - from : (all - from) / 2;
  connection.send(std::string_view(file.bytes).substr(from, count));
  connection.silent = file.sending == Sending::fallsSilent;
  return connection.silent;
}

}  // namespace peer
