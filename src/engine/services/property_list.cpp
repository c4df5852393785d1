/*
 * Looks up values in a property list that pugixml has parsed. PropertyList loads the file and
 * keeps the document, and a Property is a light handle on one of its nodes. A failed lookup gives
 * an empty Property, on which further lookups find nothing, so callers can chain them.
 */
#include "engine/services/property_list.h"

#include <charconv>
#include <cmath>

#include "engine/files.h"
#include "engine/name_list.h"
#include "engine/services/report.h"

namespace engine {
namespace {

// The number at the head of the text, which is taken off; false when there is none.
bool takeNumber(std::string_view& text, float& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // from_chars also accepts "inf" and "nan", which are refused here. The text is then left as it
  // was.
  if (error != std::errc() || !std::isfinite(number)) return false;
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  return true;
}

}  // namespace

Property Property::operator[](std::string_view key) const {
  // A value is the element right after its key, not a child of it. Of two equal keys the first
  // counts.
  if (isDictionary())
    for (pugi::xml_node child = node_.child("key"); child; child = child.next_sibling("key"))
      if (child.child_value() == key) return Property(child.next_sibling());
  return {};
}

std::vector<Property> Property::items() const {
  std::vector<Property> items;
  if (std::string_view(node_.name()) == "array")
    for (const pugi::xml_node child : node_.children())
      if (child.type() == pugi::node_element) items.emplace_back(child);
  return items;
}

float Property::number(float otherwise) const {
  std::string_view text = node_.child_value();
  // from_chars does not skip spaces itself. For a text of spaces alone, min turns npos into the
  // size and nothing is left.
  text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
  float number = 0;
  return takeNumber(text, number) ? number : otherwise;
}

std::vector<float> Property::numbers(size_t count) const {
  std::vector<float> numbers;
  std::string_view text = node_.child_value();
  // In "{2,4}" the brace is stepped over, 2 is taken, the comma is stepped over, then 4 is taken.
  while (!text.empty()) {
    float number = 0;
    if (takeNumber(text, number))
      numbers.push_back(number);
    else
      text.remove_prefix(1);
  }
  if (numbers.size() != count) numbers.clear();
  return numbers;
}

PropertyList::PropertyList(const std::string& file) {
  std::string path, bytes;
  // A file without a main dictionary is given up for another as long as passOver allows it.
  do {
    path = files::find(file);
    bytes = files::read(path);
    if (document_.load_buffer(bytes.data(), bytes.size()))
      root_ = Property(document_.child("plist").child("dict"));
  } while (!root_ && files::passOver(path, file));
  if (!root_) report((bytes.empty() ? "no property list " : "not a property list: ") + file);
}

// A missing file or key gives no names. The texts are copied, so they outlive the list.
std::vector<std::string> nameList(const std::string& plist, const std::string& key) {
  const PropertyList list(plist);
  std::vector<std::string> names;
  for (const Property& name : list[key].items()) names.push_back(name.text());
  return names;
}

}  // namespace engine
