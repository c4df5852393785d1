// The web service on loopback: addresses of game servers, update checks, reports, files to download.
// Parameters and answers are scrambled on the way; here they are readable text.
//
//   peer::WebService web;
//   web.answer("/activity/fish/chk.jsp", R"({"type": 7, "result": 1, "updateres": []})");
//   web.file("/files/dragon.zip", archive);
//   … the client under test reads web.configuration() as its "reset_data.conf" …
//   EXPECT_EQ(peer::parameter(web.last("/activity/fish/chk.jsp"), "Type"), "7");
#pragma once

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace peer {

inline constexpr char kAddressPath[] = "/activity/fish/rt.jsp";   // which game server?
inline constexpr char kCheckPath[] = "/activity/fish/chk.jsp";    // are there updates?
inline constexpr char kReportPath[] = "/activity/fish/down.jsp";  // as named in `configuration`

// "7" for "Type" in "Platfom=android&Type=7"; empty when there is none.
std::string parameter(std::string_view query, std::string_view name);
// The same of what a browser sends, where "Tom%26Jo+2" stands for "Tom&Jo 2".
std::string field(std::string_view form, std::string_view name);

struct WebReply {
  std::string text;
  int status = 200;  // 0: the connection ends without a word
};

struct PageRequest {
  std::string method;  // "GET", "POST"
  std::string query;   // what stands behind the "?" of the address
  std::string origin;  // of the page that sends a form: "http://127.0.0.5:9080"
  std::string form;    // see `field`
};
struct Page {
  std::string html;
  int status = 200;     // 0: the connection ends without a word
  std::string headers;  // more of them: "Location: /help\r\n"
};

class WebService {
 public:
  // The client asks port 9080 only, and games and tests run side by side: each service takes a free address
  // of this machine ("127.0.0.5").
  WebService();
  ~WebService();
  WebService(const WebService&) = delete;
  WebService& operator=(const WebService&) = delete;

  const std::string& address() const { return address_; }
  std::string url(const std::string& path) const { return "http://" + address_ + ":9080" + path; }
  // A "reset_data.conf" that leads to this service, and to another one as its backup if wanted.
  std::string configuration(const std::string& backup = "") const;

  // Answers run on the service's thread, one at a time. A later one replaces an earlier one; a request
  // without one gets an empty page.
  using Answer = std::function<WebReply(const std::string& query)>;
  void on(const std::string& path, Answer answer);
  void answer(const std::string& path, const std::string& text, int status = 200);
  // For browsers: nothing is scrambled here.
  using PageAnswer = std::function<Page(const PageRequest&)>;
  void page(const std::string& path, PageAnswer answer);

  // Files are sent as they are, from the byte that the client asks for. Half of a file is sent when the
  // connection breaks or falls silent.
  enum class Sending { whole, breaks, fallsSilent };
  void file(const std::string& path, std::string bytes, Sending sending = Sending::whole);

  void keepNoRequests();  // for a service that runs long: what follows stays empty

  int received(const std::string& path) const;  // how many requests
  // The parameters of the last one; empty when none has come. Of a page its query alone: a form may hold a password.
  std::string last(const std::string& path) const;
  // One parameter of every request to a path, in the order in which they came.
  std::vector<std::string> parameters(const std::string& path, const std::string& name) const;
  // Waits until that many have come; false when they take longer than any test should.
  bool waitFor(const std::string& path, int count = 1) const;

 private:
  struct Connection;
  struct Request;
  struct File {
    std::string bytes;
    Sending sending;
  };

  bool listenAt(const std::string& address);
  void run();
  bool serve(Connection& connection);
  bool reply(Connection& connection, const Request& request);
  bool sendFile(Connection& connection, const Request& request, const File& file);

  std::string address_;
  int listener_ = -1;
  mutable std::recursive_mutex mutex_;  // guards everything below
  mutable std::condition_variable_any arrived_;
  bool ended_ = false, keepsRequests_ = true;
  std::map<std::string, Answer> answers_;
  std::map<std::string, PageAnswer> pages_;
  std::map<std::string, File> files_;
  std::map<std::string, std::vector<std::string>> received_;
  std::thread thread_;
};

}  // namespace peer
