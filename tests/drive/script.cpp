#include "tests/drive/script.h"

#include <cmath>
#include <filesystem>
#include <map>
#include <sstream>

#include "engine/display.h"
#include "engine/stage.h"
#include "engine/text_field.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "tests/stage/stepped_stage.h"

namespace drive {
namespace {

using namespace engine;

std::vector<float> numbers(const std::string& text) {
  std::istringstream in(text);
  std::vector<float> result;
  for (float number; in >> number;) result.push_back(number);
  return in.eof() ? result : std::vector<float>();
}

Node* findShown(const Node& from, const std::string& path) {
  Node* node = from.find(path);
  if (node && node->isShown()) return node;
  for (const auto& child : from.children())  // of several with that name any shown one counts
    if (Node* below = child->isVisible() ? findShown(*child, path) : nullptr) return below;
  return nullptr;
}

Node* findShown(const std::string& path) {
  const auto scene = stage::scene();
  return scene ? findShown(*scene, path) : nullptr;
}

std::string textOf(const Node& node) {
  if (const auto* field = dynamic_cast<const TextField*>(&node)) return field->typed();
  if (const auto* text = dynamic_cast<const Text*>(&node)) return text->text();
  if (const auto* number = dynamic_cast<const NumberLabel*>(&node)) return number->text();
  std::string all;
  for (const auto& child : node.children()) {
    const std::string text = child->isVisible() ? textOf(*child) : "";
    if (!text.empty()) all += (all.empty() ? "" : " ") + text;
  }
  return all;
}

Key keyNamed(const std::string& name) {
  static const std::map<std::string, Key> keys = {
      {"back", Key::back}, {"enter", Key::enter}, {"backspace", Key::backspace},
      {"left", Key::left}, {"right", Key::right}, {"up", Key::up},
      {"down", Key::down}};
  const auto found = keys.find(name);
  return found == keys.end() ? Key::none : found->second;
}

}  // namespace

std::string shownText(const std::string& widget) {
  const Node* node = findShown(widget);
  return node ? textOf(*node) : "";
}

std::string Script::run(const std::string& text) {
  std::istringstream lines(text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    ++number;
    const size_t start = line.find_first_not_of(" \t");
    if (start == std::string::npos || line[start] == '#') continue;
    const std::string problem = perform(line.substr(start));
    if (!problem.empty()) return "line " + std::to_string(number) + " \"" + line + "\": " + problem;
  }
  return "";
}

std::string Script::perform(const std::string& line) {
  const size_t space = line.find(' ');
  const std::string command = line.substr(0, space);
  const std::string rest = space == std::string::npos ? "" : line.substr(space + 1);
  if (command == "tap") return tap(rest);
  if (command == "drag") return drag(numbers(rest));
  if (command == "expect") return expect(rest);
  if (command == "picture")
    return wait(0) && window::savePicture(std::filesystem::absolute(rest)) ? "" : "no picture could be saved";
  if (command == "type") return textTyped(rest), wait(0) ? "" : "the game has ended";
  if (command == "key") {
    const Key key = keyNamed(rest);
    if (key == Key::none) return "no such key";
    keyPressed(key);
    keyReleased(key);
    return wait(0), "";
  }
  const auto amount = numbers(rest);
  if (amount.size() != 1) return "not understood";
  if (command == "wait") return wait(amount[0]) ? "" : "the game has ended";
  if (command == "patience") return patience_ = amount[0], "";
  return "not understood";
}

bool Script::wait(double seconds) {
  const long frames = std::max(1L, std::lround(seconds / stage::kFrame));
  for (long i = 0; i < frames && !ended_; ++i) ended_ = !frame_();
  return !ended_;
}

std::string Script::until(const std::function<std::string()>& objection) {
  for (double waited = 0;; waited += stage::kFrame) {
    const std::string problem = objection();
    if (problem.empty() || waited >= patience_) return problem;
    if (!wait(0)) return "the game has ended";
  }
}

std::string Script::tap(const std::string& target) {
  const auto place = numbers(target);
  Vec2 point;
  if (place.size() == 2) {
    point = {place[0], place[1]};
  } else {
    const std::string problem = until([&] {
      const auto found = testing::findTarget(target);
      point = found.place;
      return found.problem;
    });
    if (!problem.empty()) return problem;
  }
  touchBegan(0, point);
  wait(0.1);
  touchEnded(0, point);
  wait(0.3);  // windows ignore a second press that comes too soon
  return "";
}

std::string Script::drag(const std::vector<float>& places) {
  if (places.size() != 4) return "wants two places";
  const Vec2 from{places[0], places[1]}, way = Vec2{places[2], places[3]} - from;
  constexpr int kMoves = 15;
  touchBegan(0, from);
  for (int i = 1; i <= kMoves && wait(0); ++i) touchMoved(0, from + way * (static_cast<float>(i) / kMoves));
  touchEnded(0, from + way);
  wait(0.3);
  return "";
}

std::string Script::expect(const std::string& what) {
  if (const size_t sign = what.find(" = "); sign != std::string::npos) {
    const std::string name = what.substr(0, sign), wanted = what.substr(sign + 3);
    return until([&] {
      const std::string text = shownText(name);
      return text == wanted ? "" : findShown(name) ? "it says \"" + text + "\"" : "it is not shown";
    });
  }
  for (const char* ending : {" hidden", " gone"})
    if (what.ends_with(ending)) {
      const std::string name = what.substr(0, what.size() - std::string(ending).size());
      return until([&] { return findShown(name) ? "it is shown" : ""; });
    }
  return until([&] { return findShown(what) ? "" : "it is not shown"; });
}

}  // namespace drive
