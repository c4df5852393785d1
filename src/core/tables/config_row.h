// Configuration tables as they stand in their files: sections of keys and values.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/tables/config_value.h"

class ConfigRow {
 public:
  ConfigValue operator[](const std::string& key) const;
  bool has(const std::string& key) const { return values_.contains(key); }
  bool empty() const { return values_.empty(); }
  // The first value of a key stays.
  void add(std::string key, std::string value) { values_.try_emplace(std::move(key), std::move(value)); }

 private:
  std::unordered_map<std::string, std::string> values_;
};

class ConfigFile {
 public:
  using Sections = std::map<std::string, ConfigRow, std::less<>>;  // "10" comes before "2"

  const ConfigRow& operator[](std::string_view section) const;  // an empty row when it is absent
  ConfigValue find(const std::string& key) const;               // in the first section that has the key

  void set(std::string section, ConfigRow row) { sections_[std::move(section)] = std::move(row); }
  bool empty() const { return sections_.empty(); }
  size_t size() const { return sections_.size(); }
  Sections::const_iterator begin() const { return sections_.begin(); }
  Sections::const_iterator end() const { return sections_.end(); }

 private:
  Sections sections_;
};
