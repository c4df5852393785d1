/*
 * Reads files of [section] headers and key=value lines, and looks values up in them.
 * parseConfigFile cuts the text into lines and hands them to a Reader, which gathers keys in one
 * row and stores that when the next header or the end comes. Looking up what isn't there gives a
 * default value or an empty row.
 */
#include "core/tables/config_row.h"

#include <algorithm>

#include "core/util.h"
#include "engine/files.h"

ConfigValue ConfigRow::operator[](const std::string& key) const {
  const auto found = values_.find(key);
  return found == values_.end() ? ConfigValue() : ConfigValue(found->second);
}

const ConfigRow& ConfigFile::operator[](std::string_view section) const {
  // Static, so that the reference returned for an unknown section stays valid.
  static const ConfigRow kNone;
  const auto found = sections_.find(section);
  return found == sections_.end() ? kNone : found->second;
}

ConfigValue ConfigFile::find(const std::string& key) const {
  const auto found =
      std::ranges::find_if(*this, [&](const auto& section) { return section.second.has(key); });
  return found == end() ? ConfigValue() : found->second[key];
}

namespace {

std::string trimmed(std::string_view text, std::string_view atEnd) {
  // For nothing but blanks the search gives npos: min turns that into the whole length, and below
  // npos + 1 is 0, so the result is empty.
  text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
  return std::string(text.substr(0, text.find_last_not_of(atEnd) + 1));
}

// Takes the lines of a file one by one.
class Reader {
 public:
  void line(std::string_view line) {
    if (line.starts_with('#')) return;
    if (line.starts_with('[')) return header(line);
    const size_t equals = line.find('=');
    if (line.size() < 2 || equals == line.npos) return;
    row_.add(trimmed(line.substr(0, equals), " "), trimmed(line.substr(equals + 1), " \r\n"));
  }

  ConfigFile finish() {
    if (!row_.empty()) file_.set(std::move(name_), std::move(row_));
    return std::move(file_);
  }

 private:
  // A section counts once it has a key; one that comes again replaces the earlier.
  void header(std::string_view line) {
    if (!row_.empty()) {
      // Keys without a section name are dropped when a header follows; at the end of the file
      // finish stores them under the empty name.
      if (!name_.empty()) file_.set(std::move(name_), std::move(row_));
      name_.clear();
      row_ = {};
    }
    const size_t end = line.rfind(']');
    if (end != line.npos) name_ = line.substr(1, end - 1);
  }

  ConfigFile file_;
  std::string name_;
  ConfigRow row_;
};

}  // namespace

ConfigFile Util::parseConfigFile(const std::string& name) {
  const std::string path = engine::files::find(name), bytes = engine::files::read(path);
  std::string_view rest = bytes;
  // The UTF-8 byte order mark would hide a '#' or '[' at the start of the first line.
  if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3);
  const bool mayBeEmpty = rest.starts_with('#');  // of all but its head
  Reader reader;
  while (!rest.empty()) {
    const size_t end = std::min(rest.find('\n'), rest.size());
    reader.line(rest.substr(0, end));
    // A last line without a newline has end at the size, and min keeps end + 1 from going past it.
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
  ConfigFile file = reader.finish();
  const bool isDamaged = file.empty() && !mayBeEmpty;
  return isDamaged && engine::files::passOver(path, name) ? parseConfigFile(name) : file;
}
