// What the whole game shares: time, rules for texts and names, downloaded files and their manifest.
#pragma once

#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/tables/config_row.h"

class Util {
 public:
  // Time that passes, in microseconds (engine/clock.h).
  static int64_t getTime();
  // A negative time becomes 0, and the answer is true. core/countdown.h does this for whole countdowns.
  static bool correctTimeFp(float& seconds);

  // "\n" written as two characters becomes a line break.
  static std::string converString(std::string text);
  // Columns on the screen: one for an ASCII character, two for any other.
  static int getStringLengthInUTF8(std::string_view text);
  // Whole characters until `limit` columns are reached; the last one may stand out by one column.
  static std::string subStringLengthInUTF8(std::string_view text, int limit);
  // As many whole characters as these bytes hold.
  static std::string_view wholeCharacters(std::string_view text, size_t bytes);
  // Answers the number of units stored, the closing zero included when the room was used up.
  static int stringUTF8ToUCS2(const char* bytes, size_t length, uint16_t* out, size_t capacity);
  static bool isUniCodeValid(uint16_t unit);                    // may stand in a name
  static bool pwdIsNumberAndLetter(std::string_view password);  // both, and nothing else
  static bool pwdIsWithInRuleRange(std::string_view password);  // false for a run such as 1234
  static bool nickHasBlankOrEt(std::string_view name);
  static std::string UrlEncode(std::string_view text);
  static std::string UrlDecode(std::string_view text);
  static std::string ipLongToChar(uint32_t address);  // in network order
  static uint32_t ipCharToLong(const std::string& text);

  // Sections of keys and values; empty when there is no such file.
  static ConfigFile parseConfigFile(const std::string& name);

  // Removes the files of that ending ("*.*": all) from a folder and those in it; the folder itself stays.
  static bool deletedir(const std::string& folder, const std::string& pattern);
  // Unpacks an archive, on any thread. `names` gets the files written, also when it fails in the middle.
  [[nodiscard]] static bool uncompress(const std::string& zipPath, const std::string& folder,
                                       std::vector<std::string>& names);
  // 32 lower-case hex digits; empty when the file cannot be read. Any thread.
  static std::string getMd5OfFile(const std::string& path);
  // The manifest holds version and digests of what was unpacked into a folder, but for the version files, which
  // the game writes itself. False when it says otherwise than the files; true when there is none. The folder's
  // name ends in "/".
  static bool checkResMainfest(const std::string& folder, const std::string& manifestName, int version);
  [[nodiscard]] static bool addResMainfest(const std::string& folder, const std::string& manifestName,
                                           const std::vector<std::string>& fileNames, int version);
  // For files that were unpacked over those of others: lists none that isn't listed yet.
  [[nodiscard]] static bool renewResMainfest(const std::string& folder, const std::string& manifestName,
                                             std::vector<std::string> fileNames);
};
