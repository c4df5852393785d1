// Code and layouts find each other by names, and one that is misspelled is a dead button or a picture that stays
// away.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <regex>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

#include "tests/stage/in_source.h"

namespace {

namespace fs = std::filesystem;

std::vector<fs::path> filesIn(const char* folder, const std::set<fs::path>& endings) {
  std::vector<fs::path> files;
  for (const auto& entry : fs::recursive_directory_iterator(inSource(folder)))
    if (entry.is_regular_file() && (endings.empty() || endings.contains(entry.path().extension())))
      files.push_back(entry.path());
  return files;
}

using Names = std::set<std::string>;

// Whatever stands between quotes in a layout, or between tags in a property list.
Names namesIn(const fs::path& file) {
  const bool isList = file.extension() == ".plist";
  const std::string text = contentOf(file);
  Names names;
  for (size_t open = 0, close = 0; (open = text.find(isList ? '>' : '"', close)) != text.npos; ++close) {
    close = std::min(text.find(isList ? '<' : '"', open + 1), text.size());
    names.insert(text.substr(open + 1, close - open - 1));
  }
  return names;
}

// Of the entries of a table `{{"name", sound, action}, …}`, which begins the code.
std::vector<std::string> namesInTable(std::string_view code) {
  std::vector<std::string> names;
  int depth = 0;
  do {
    const char first = code.front();
    code.remove_prefix(1);
    if (first == '{' && depth == 1) {
      constexpr std::string_view kMember = ".name = ";
      const std::string_view entry = code.substr(code.starts_with(kMember) ? kMember.size() : 0);
      if (entry.starts_with('"')) names.emplace_back(entry.substr(1, entry.find('"', 1) - 1));
    }
    if (first == '"') code.remove_prefix(code.find('"') + 1);
    depth += (first == '{' || first == '(') - (first == '}' || first == ')');
  } while (depth > 0 && !code.empty());
  return names;
}

// What can be named: files of the pack, and the frames of its sheets.
Names filesOfPack() {
  Names files;
  for (const fs::path& file : filesIn("pack", {})) {
    files.insert(file.filename());
    if (file.extension() == ".plist") files.merge(namesIn(file));
  }
  return files;
}

// A name with places to be filled in, like "dog%d_run_%%d.png", needs one file that fits.
bool isThere(const Names& files, const std::string& name) {
  const size_t place = name.find('%');
  if (place == name.npos) return files.contains(name);
  const std::string begin = name.substr(0, place),
                    end = name.substr(name.find_first_of("ds", name.rfind('%')) + 1);
  return std::any_of(files.lower_bound(begin), files.end(),
                     [&](const std::string& file) { return file.starts_with(begin) && file.ends_with(end); });
}

// Between quotes, with this ending; comments don't count.
std::vector<std::string> filesNamedIn(const std::string& code, const std::string& ending) {
  std::vector<std::string> names;
  for (size_t end = 0; (end = code.find(ending + '"', end)) != code.npos; end += ending.size()) {
    const size_t line = code.rfind('\n', end) + 1, quote = code.rfind('"', end) + 1;
    if (code.compare(code.find_first_not_of(' ', line), 2, "//") != 0)
      names.push_back(code.substr(quote, end - quote) + ending);
  }
  return names;
}

}  // namespace

TEST(Names, EveryButtonHasAWidgetInALayout) {
  // Those that code makes, or that only some hosts' screens have.
  Names widgets{"game_exit",          "Image_notice",         "first_start_game", "BTN_RECORD",
                "Image_share_wxchat", "Image_share_wxfriend", "Image_more",       "sixth card"};
  for (const fs::path& layout : filesIn("pack", {".csb"})) widgets.merge(namesIn(layout));
  const std::string table = "buttons(";
  size_t buttons = 0;
  for (const fs::path& file : filesIn("src", {".cpp", ".h"})) {
    const std::string code = contentOf(file);
    for (size_t at = 0; (at = code.find(table, at)) != code.npos;) {
      at = code.find_first_not_of(" \n", at + table.size());
      if (code[at] != '{') continue;
      for (const std::string& name : namesInTable(std::string_view(code).substr(at))) {
        ++buttons;
        EXPECT_TRUE(widgets.contains(name)) << name << " in " << file;
      }
    }
  }
  EXPECT_GT(buttons, 400u);
}

TEST(Names, EveryWidgetThatCodeFillsIsInALayout) {
  // Those that code makes, or that only some hosts' screens have.
  Names widgets{"TIPS_BG", "TIPS_CONTENT", "activity_dot_1", "get_checkcode_btn", "get_checkcode_time"};
  for (const fs::path& layout : filesIn("pack", {".csb"})) widgets.merge(namesIn(layout));
  // The paths in setText(root, "path", …), rows.take(root, "path") and find<Text>("path"); "+" when more is added.
  const std::regex call(
      R"re((?:(?:::(?:set|find|takePattern)[\w:<>]*|\.take)\((?:[^",()]|\(\))*,\s*|find<[\w:]+>\()"([^".]+)"( \+)?)re");
  size_t filled = 0;
  for (const fs::path& file : filesIn("src", {".cpp", ".h"})) {
    const std::string code = contentOf(file);
    for (std::sregex_iterator found(code.begin(), code.end(), call), end; found != end; ++found, ++filled) {
      std::istringstream path((*found)[1].str() + ((*found)[2].matched ? "%d" : ""));
      for (std::string name; std::getline(path, name, '/');)
        EXPECT_TRUE(name.empty() || isThere(widgets, name)) << name << " in " << file;
    }
  }
  EXPECT_GT(filled, 900u);
}

TEST(Names, EveryFileThatALayoutNamesIsThere) {
  const Names there = filesOfPack();
  const Names endings{".png", ".jpg", ".csb", ".ExportJson", ".plist", ".ttf"};
  for (const fs::path& layout : filesIn("pack", {".csb", ".ExportJson"}))
    for (const std::string& name : namesIn(layout))
      EXPECT_TRUE(there.contains(name) || !endings.contains(fs::path(name).extension()))
          << name << " in " << layout;
}

TEST(Names, EveryFileThatCodeNamesIsThere) {
  const Names there = filesOfPack();
  size_t named = 0;
  for (const fs::path& file : filesIn("src", {".cpp", ".h"})) {
    if (file.filename() == "resource_names.h") continue;  // the screens of other hosts, too
    const std::string code = contentOf(file);
    for (const char* const ending : {".ogg", ".mp3", ".png", ".jpg", ".csb", ".ExportJson", ".plist"})
      for (const std::string& name : filesNamedIn(code, ending)) {
        const bool isPart = name.starts_with('.') || name.starts_with('_') || name.ends_with("_ios.png");
        EXPECT_TRUE(isPart || isThere(there, fs::path(name).filename())) << name << " in " << file;
        ++named;
      }
  }
  EXPECT_GT(named, 1000u);
}
