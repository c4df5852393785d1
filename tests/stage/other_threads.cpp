#include "tests/stage/other_threads.h"

#include <fcntl.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <chrono>
#include <filesystem>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

namespace {

constexpr char kThreads[] = "/proc/self/task";

// What the system says of each of them. Its files stay open, for tests ask after every frame.
class OtherThreads {
 public:
  // One that is asked late can have woken one that was asked before, and have fallen asleep itself since. It seems so
  // a moment before that counts: hence the second look.
  bool sleep() {
    const long before = timesFallenAsleep();
    return seemAsleep() && seemAsleep() && timesFallenAsleep() == before;
  }

 private:
  static constexpr char kEnded = '\0';

  static long timesFallenAsleep() {
    rusage usage{};
    getrusage(RUSAGE_SELF, &usage);
    return usage.ru_nvcsw;
  }
  bool seemAsleep() {
    if (files_.size() + 1 != count()) list();
    for (const int file : files_) {
      const char state = stateOf(file);
      if (state == kEnded) list();  // another may have begun
      if (state != 'S') return false;
    }
    return true;
  }
  static std::size_t count() {
    struct stat folder{};
    stat(kThreads, &folder);
    return folder.st_nlink - 2;
  }
  void list() {
    for (const int file : files_) close(file);
    files_.clear();
    const std::string own = std::to_string(gettid());
    for (const auto& thread : std::filesystem::directory_iterator(kThreads))
      if (thread.path().filename() != own)
        files_.push_back(open((thread.path() / "stat").c_str(), O_RDONLY | O_CLOEXEC));
  }
  // It stands behind the name: "4711 (fishing) S …".
  static char stateOf(int file) {
    std::array<char, 64> said{};
    const ssize_t length = pread(file, said.data(), said.size(), 0);
    if (length <= 0) return kEnded;
    const std::string_view line(said.data(), static_cast<std::size_t>(length));
    return line[line.rfind(") ") + 2];
  }

  std::vector<int> files_;
};

}  // namespace

void awaitOtherThreads() {
  static OtherThreads others;
  while (!others.sleep()) std::this_thread::sleep_for(std::chrono::microseconds(20));
}
