// Remembers what a file was when it was read, so that what is kept of it is read again only after a change.
#pragma once

#include <cstdint>
#include <string>

namespace engine {

class FileVersion {
 public:
  FileVersion() = default;                 // of no file: never current
  explicit FileVersion(std::string path);  // full; made before the file is read
  bool isCurrent();                        // asks the disk only after a change of files
  const std::string& path() const { return path_; }

 private:
  struct Stamp {
    uint64_t number = 0;
    int64_t size = -1, seconds = 0, nanoseconds = 0;
    friend bool operator==(const Stamp&, const Stamp&) = default;
  };
  static Stamp stamp(const std::string& path);

  std::string path_;
  uint64_t changes_ = 0;
  Stamp stamp_;
};

}  // namespace engine
