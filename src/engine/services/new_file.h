// A file that takes its name only when it is whole: written under another name beside it, synced, renamed.
// Until then, and after any failure, the old file stays as it was.
#pragma once

#include <string>
#include <string_view>

namespace engine {

class NewFile {
 public:
  enum class Readers { all, ownerAlone };

  explicit NewFile(const std::string& path, Readers readers = Readers::all);
  ~NewFile();
  NewFile(const NewFile&) = delete;
  NewFile& operator=(const NewFile&) = delete;

  bool write(std::string_view bytes);
  bool commit();  // false: there is no new file

 private:
  std::string path_, temporary_;
  int file_ = -1;
  bool good_ = false;
};

// Whether a file has a name that NewFile gives while it writes.
bool isUnfinished(std::string_view name);

// After a rename: without this the system may still forget the new name.
void syncFolderOf(const std::string& path);

// Writes all of it, however often the system stops in between.
bool writeAll(int file, std::string_view bytes);

}  // namespace engine
