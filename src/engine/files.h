// Files of the game: looked up by bare name along an ordered list of folders, read whole, written whole.
// Every function may be called from any thread.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine::files {

// Where the game writes; ends in exactly one slash.
// Set by the program before anything else (tests: a fresh folder); until then empty, which a host's threads may
// find.
std::string writablePath();
void setWritablePath(std::string folder);
// The folder that holds the packaged resources; relative search paths and names start there.
void setPackagedRoot(std::string folder);
// The full path of a packaged file by its path below that root, whatever lies before it on the search paths.
std::string packaged(const std::string& path);

// Folders are asked in order; "" is the packaged root itself.
void setSearchPaths(std::vector<std::string> folders);
std::vector<std::string> searchPaths();

// Folder and name with exactly one slash between them.
std::string join(std::string_view folder, std::string_view name);

// The full path of a file given by bare name, relative path or full path; empty when there is none.
// Answers are kept, misses too, until a file of that name is written or removed or the search paths change;
// only full paths are asked anew.
std::string find(const std::string& name);
bool exists(const std::string& name);
bool isFolder(const std::string& path);
int64_t size(const std::string& name);  // −1 when there is no such file
void forgetLookUps();
// For whoever finds that the file behind a name is damaged. `path` is what `find` gave for it; true: the name now
// leads to the file of a later folder, and stays with it until the damaged one changes.
bool passOver(const std::string& path, const std::string& name);
// Another number as soon as what `read` gives for this name may have changed. Whoever keeps what a file held
// (pictures, layouts, sounds) keeps this with it and reads again when it differs.
uint64_t changes(const std::string& name);
void changed(const std::string& path);  // for what writes or removes a file past the functions below

// The whole file; a missing one reads as empty. What was read is kept only by the caller.
std::string read(const std::string& name);

// From here on paths are full; a relative one counts from the writable folder, an empty one is refused.
std::string fullPath(const std::string& path);

// Whole-file write: makes missing folders, goes to a temporary file that is synced and then takes the name.
[[nodiscard]] bool write(const std::string& path, std::string_view bytes);
[[nodiscard]] bool writePrivate(const std::string& path,
                                std::string_view bytes);  // readable by its owner alone
bool makeFolder(const std::string& path);    // with its parents; true when it is there afterwards
bool remove(const std::string& path);        // a file; true when it is gone afterwards
bool removeFolder(const std::string& path);  // with all that it holds
bool emptyFolder(const std::string& path);   // keeps the folder itself
// What writes of a killed process have left, in the folder and all below it.
// At the start, before anybody writes.
void removeUnfinished(const std::string& folder);
bool rename(const std::string& from, const std::string& to);
// All that one folder holds goes into another, over what has its names there. Can be begun again after a kill.
bool moveInto(const std::string& from, const std::string& to);
std::vector<std::string> list(const std::string& folder);  // names of its files and folders, sorted

// Unpacks an archive into a folder. False when it is damaged, cannot be written, holds more than there is
// room for, or a name that leads out of the folder; nothing outside the folder is ever touched. `unpacked`
// hears of each file by its name in the archive.
[[nodiscard]] bool unzip(const std::string& archive, const std::string& folder,
                         const std::function<void(const std::string& name)>& unpacked = {});

}  // namespace engine::files
