/*
 * Keeps a list of digests, oldest first, in one sealed file. Adding or dropping a digest reads the
 * whole list, alters it and writes it back; an empty list removes the file.
 */
#include "core/player/password_notes.h"

#include "core/tables/record_file.h"
#include "engine/host.h"

namespace files = engine::files;

namespace password_notes {
namespace {

using Digests = std::vector<CMD5::Digest>;

std::string filePath(int userId) {
  return record_file::ofUser(userId, "newpassword.data");
}

bool write(int userId, const Digests& digests) {
  if (digests.empty()) return files::remove(filePath(userId));
  const std::string sealed = engine::host().seal(record_file::bytesOf(digests));
  // An empty result means that sealing failed; the file is then left as it was.
  return !sealed.empty() && files::writePrivate(filePath(userId), sealed);
}

}  // namespace

bool add(int userId, const CMD5::Digest& digest) {
  Digests digests = of(userId);
  digests.push_back(digest);
  return write(userId, digests);
}

void takeBack(int userId) {
  Digests digests = of(userId);
  if (digests.empty()) return;
  digests.pop_back();
  write(userId, digests);
}

void clear(int userId) {
  files::remove(filePath(userId));
}

Digests of(int userId) {
  const std::string sealed = files::read(filePath(userId));
  if (sealed.empty()) return {};
  return record_file::recordsOf<CMD5::Digest>(engine::host().open(sealed).value_or(""));
}

// On a full disk nothing can be forgotten, and two of them would be tried in turns for ever.
std::optional<CMD5::Digest> next(int userId, const CMD5::Digest& refused) {
  Digests digests = of(userId);
  // With A and B noted, refusing B leaves A in the file and returns A; refusing A then removes the
  // file and returns nothing. A digest that is not noted changes nothing, and the latest note is
  // returned.
  if (std::erase(digests, refused) > 0 && !write(userId, digests)) return std::nullopt;
  return digests.empty() ? std::nullopt : std::optional(digests.back());
}

}  // namespace password_notes
