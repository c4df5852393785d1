// Files that hold records of one kind, one after the other, as they lie in memory. Short ends are ignored.
#pragma once

#include <bit>
#include <cstring>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/files.h"

namespace record_file {

static_assert(std::endian::native == std::endian::little);

template <class Record>
std::vector<Record> recordsOf(std::string_view bytes) {
  static_assert(std::is_trivially_copyable_v<Record>);
  std::vector<Record> records(bytes.size() / sizeof(Record));
  if (!records.empty()) std::memcpy(records.data(), bytes.data(), records.size() * sizeof(Record));
  return records;
}

template <class Record>
std::string bytesOf(const std::vector<Record>& records) {
  static_assert(std::is_trivially_copyable_v<Record>);
  return {reinterpret_cast<const char*>(records.data()), records.size() * sizeof(Record)};
}

// A file of the writable folder that belongs to one player.
inline std::string ofUser(int userId, std::string_view name) {
  return engine::files::writablePath() + "User" + std::to_string(userId) + "_" + std::string(name);
}

}  // namespace record_file
