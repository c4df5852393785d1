// Reads property lists ("*.plist"): dictionaries, lists, texts and numbers as XML.
#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A value within a property list; valid as long as the list.
class Property {
 public:
  Property() = default;
  explicit Property(pugi::xml_node node) : node_(node) {}
  explicit operator bool() const { return static_cast<bool>(node_); }

  // Of a dictionary; a missing key gives a value that is false, and reads as empty.
  Property operator[](std::string_view key) const;
  // f(key, value) for each entry.
  template <class F>
  void forEach(F f) const {
    if (isDictionary())
      for (pugi::xml_node key = node_.child("key"); key; key = key.next_sibling("key"))
        f(std::string(key.child_value()), Property(key.next_sibling()));
  }

  bool isDictionary() const { return std::string_view(node_.name()) == "dict"; }
  std::vector<Property> items() const;  // of a list
  std::string text() const { return node_.child_value(); }
  float number(float otherwise = 0) const;
  bool isOn() const { return std::string_view(node_.name()) == "true"; }
  // Every number of a text like "{{2,4},{30,40}}"; not as many as asked for: none.
  std::vector<float> numbers(size_t count) const;

 private:
  pugi::xml_node node_;
};

class PropertyList {
 public:
  // The main dictionary of a file is false when the file is missing or damaged, which is reported.
  explicit PropertyList(const std::string& file);
  Property operator[](std::string_view key) const { return root_[key]; }
  Property root() const { return root_; }
  explicit operator bool() const { return static_cast<bool>(root_); }

 private:
  pugi::xml_document document_;
  Property root_;
};

}  // namespace engine
