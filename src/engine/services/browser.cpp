/*
 * Runs a browser as a child process and exchanges JSON messages with it over one socket pair, a
 * zero byte ending each. `tell` numbers a command, files its answer function under that number and
 * puts the text in `outbox_`. `hear` sends what is left there, reads into `inbox_` and hands whole
 * messages to `take`, which calls the filed answer or the hearer. Neither sending nor reading
 * blocks: what can't be sent or completed now stays in the two buffers for the next call.
 */
#include "engine/services/browser.h"

#include <fcntl.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <sched.h>
#include <signal.h>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/post.h"
#include "engine/text.h"

namespace engine {
namespace {

constexpr double kPatience = 30;                                                // seconds, for an answer
constexpr size_t kPart = 1 << 16, kMostInAFrame = 1 << 20, kLongest = 1 << 26;  // bytes
constexpr char kEndOfMessage = '\0';

// The user's own, but for his folders: the browser would keep certificates there, and begin downloads.
std::vector<std::string> environmentWithoutFolders() {
  constexpr std::string_view kFolders[] = {
      "HOME=", "XDG_DATA_HOME=", "XDG_CONFIG_HOME=", "XDG_CACHE_HOME=", "TMPDIR="};
  // The names are compared with their equals sign, so HOME= is replaced while HOMEPAGE= is kept.
  // The XDG folders need no substitute: their defaults lie below HOME, and nothing can be created
  // below /dev/null.
  std::vector<std::string> environment{"HOME=/dev/null", "TMPDIR=/dev/null"};
  for (char** variable = environ; *variable; ++variable) {
    const std::string_view text = *variable;
    if (std::ranges::none_of(kFolders, [text](std::string_view folder) { return text.starts_with(folder); }))
      environment.emplace_back(text);
  }
  return environment;
}

// Whatever a page does, it takes one core at most, and on the only one the game goes first.
std::vector<std::string> behindTheGame() {
  cpu_set_t cores;
  if (sched_getaffinity(0, sizeof cores, &cores) != 0 || CPU_COUNT(&cores) < 2) return {"nice"};
  // At least two cores are set here, so the search ends; for cores 0 to 3 it gives 3.
  int last = CPU_SETSIZE - 1;
  while (!CPU_ISSET(last, &cores)) --last;
  return {"taskset", "--cpu-list", std::to_string(last)};
}

// The system kills it with the game, also when it stands still.
std::vector<std::string> commandFor(const std::string& program) {
  const bool isRoot = geteuid() == 0;
  std::vector<std::string> command;
  const auto add = [&command](const std::vector<std::string>& more) {
    command.insert(command.end(), more.begin(), more.end());
  };
  // Each tool replaces itself with the command after it, so the process number that `spawn`
  // returns ends up as the browser's own.
  add({"setpriv", "--pdeathsig", "KILL"});
  if (isRoot) add({"--bounding-set", "-sys_nice"});  // it would take its turns before the game
  add(behindTheGame());
  add({program, "--remote-debugging-pipe", "--block-new-web-contents", "--no-first-run",
       "--disable-background-networking", "--disable-gpu"});
  if (isRoot) add({"--no-sandbox"});  // it refuses to protect root
  add({Browser::kEmptyPage});
  return command;
}

// The result points into `texts`, which must outlive it unchanged; the null at the end is where
// exec stops reading.
std::vector<char*> pointers(std::vector<std::string>& texts) {
  std::vector<char*> pointers;
  for (std::string& text : texts) pointers.push_back(text.data());
  pointers.push_back(nullptr);
  return pointers;
}

// It reads from file 3 and writes to file 4, and knows no other of the game's. −1: not started.
pid_t spawn(const std::string& program, int line) {
  constexpr int kReads = 3, kWrites = 4;
  posix_spawn_file_actions_t files;
  posix_spawn_file_actions_init(&files);
  for (const int unheard : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
    posix_spawn_file_actions_addopen(&files, unheard, "/dev/null", O_RDWR, 0);
  // The copies lose the socket's close-on-exec mark. Going by way of 3 also works when `line` is
  // itself 4: it is copied to 3 before 4 is overwritten.
  posix_spawn_file_actions_adddup2(&files, line, kReads);
  posix_spawn_file_actions_adddup2(&files, kReads, kWrites);
  posix_spawn_file_actions_addclosefrom_np(&files, kWrites + 1);
  posix_spawnattr_t manner;
  posix_spawnattr_init(&manner);
  // The child leads a process group of its own, which the destructor kills as a whole, and starts
  // with no signal blocked, whatever the calling thread blocks.
  posix_spawnattr_setflags(&manner, POSIX_SPAWN_SETPGROUP | POSIX_SPAWN_SETSIGMASK);
  std::vector<std::string> command = commandFor(program), environment = environmentWithoutFolders();
  pid_t process = -1;
  if (posix_spawnp(&process, command[0].c_str(), &files, &manner, pointers(command).data(),
                   pointers(environment).data()) != 0)
    process = -1;
  posix_spawnattr_destroy(&manner);
  posix_spawn_file_actions_destroy(&files);
  return process;
}

using Writer = rapidjson::Writer<rapidjson::StringBuffer>;

// The type held in the argument picks the overload; for places, `write` is called again for each
// coordinate.
struct Values {
  Writer& json;
  void operator()(bool value) const { json.Bool(value); }
  void operator()(int value) const { json.Int(value); }
  void operator()(double value) const { json.Double(value); }
  void operator()(const std::string& value) const {
    const std::string whole = wholeCharacters(value);  // it doesn't answer to others
    json.String(whole.data(), static_cast<rapidjson::SizeType>(whole.size()));
  }
  void operator()(const std::vector<Vec2>& places) const {
    json.StartArray();
    for (const Vec2 place : places) {
      json.StartObject();
      write(json, {"x", double{place.x}});
      write(json, {"y", double{place.y}});
      json.EndObject();
    }
    json.EndArray();
  }
  static void write(Writer& json, const Browser::Argument& argument) {
    json.Key(argument.first);
    std::visit(Values{json}, argument.second);
  }
};

}  // namespace

std::unique_ptr<Browser> Browser::start(const std::string& program) {
  int ends[2];
  if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return nullptr;
  const pid_t process = spawn(program, ends[1]);
  // Were this copy left open, `recv` would never report the browser's end, as the game itself
  // would still hold the other side.
  close(ends[1]);
  if (process > 0) return std::unique_ptr<Browser>(new Browser(ends[0], process));
  close(ends[0]);
  return nullptr;
}

Browser::Browser(int line, pid_t process) : line_(line), process_(process) {
  tell("Target.setAutoAttach", {{"autoAttach", true}, {"waitForDebuggerOnStart", false}, {"flatten", true}});
}

Browser::~Browser() {
  close(line_);
  // The minus sign addresses the whole group. `waitpid` then collects the ended process, which
  // would otherwise stay as a zombie; it gets a copy of the number because this object is going
  // away.
  kill(-process_, SIGKILL);
  inBackground(*this, [process = process_] { waitpid(process, nullptr, 0); }, [] {});
}

void Browser::tell(const char* command, std::initializer_list<Argument> arguments, Answer answer) {
  rapidjson::StringBuffer text;
  Writer json(text);
  json.StartObject();
  Values::write(json, {"id", ++asked_});
  Values::write(json, {"method", command});
  // Without a page the command goes to the browser itself, as the one from the constructor must.
  if (!page_.empty()) Values::write(json, {"sessionId", page_});
  json.Key("params");
  json.StartObject();
  for (const Argument& argument : arguments) Values::write(json, argument);
  json.EndObject();
  json.EndObject();
  questions_[asked_] = {time_, std::move(answer)};
  outbox_.append(text.GetString(), text.GetSize()) += kEndOfMessage;
  send();
}

// As much as it takes now. A browser that has ended is noticed by `receive`.
void Browser::send() {
  const ssize_t sent = ::send(line_, outbox_.data(), outbox_.size(), MSG_DONTWAIT | MSG_NOSIGNAL);
  if (sent > 0) outbox_.erase(0, static_cast<size_t>(sent));
}

// False at the end. A page that never stops talking doesn't hold the frame up.
bool Browser::receive() {
  const size_t before = inbox_.size();
  while (inbox_.size() - before < kMostInAFrame) {
    char part[kPart];
    const ssize_t count = recv(line_, part, sizeof part, MSG_DONTWAIT);
    if (count < 0) break;
    if (count == 0) return false;
    inbox_.append(part, static_cast<size_t>(count));
  }
  return inbox_.size() < kLongest;
}

bool Browser::isStuck() const {
  // Numbers rise, so the first question is the oldest, and `tell` files commands without an answer
  // function too. One asked at 10 s is overdue once `time_` passes 40 s.
  return !questions_.empty() && time_ - questions_.begin()->second.time > kPatience;
}

bool Browser::hear(double seconds, const Hearer& f) {
  time_ += seconds;
  const std::weak_ptr<LifeMark> alive = life();
  send();
  const bool goesOn = receive();
  // A local copy, since a function called below may end this object. An unfinished message waits
  // in `inbox_` for its rest; with no zero byte at all, `rfind` gives npos, npos + 1 is 0, and
  // nothing is taken.
  const std::string said = inbox_.substr(0, inbox_.rfind(kEndOfMessage) + 1);
  inbox_.erase(0, said.size());
  for (size_t begin = 0, end = 0; begin < said.size() && !alive.expired(); begin = end + 1) {
    end = said.find(kEndOfMessage, begin);
    const JsonDocument document(std::string_view(said).substr(begin, end - begin));
    take(document.root(), f);
  }
  // `alive` is asked first: once the object is gone, `isStuck` would read freed memory.
  return alive.expired() || (goesOn && !isStuck());
}

void Browser::take(const Json& message, const Hearer& f) {
  // Taken out of the map before the call, so the answer function stays valid even if it asks anew
  // or ends this object.
  if (const auto question = questions_.extract(message["id"].integer())) {
    if (const Answer& answer = question.mapped().answer) answer(message["result"]);
    return;
  }
  const std::string event = message["method"].text();
  const Json details = message["params"];
  if (event == "Target.detachedFromTarget" && details["sessionId"].text() != page_) return;  // a worker
  if (event != "Target.attachedToTarget") return f(event, details);
  if (!page_.empty() || details["targetInfo"]["type"].text() != "page") return;
  // Set before `f` is told, so that the commands it sends at once already carry the session.
  page_ = details["sessionId"].text();
  f(event, details);
}

}  // namespace engine
