/*
 * Turns lines of text into touches, keys and checks on the running stage. run() goes through the
 * script and stops at the first problem; perform() looks up the first word and passes the rest of
 * the line to its method, which answers with an empty text for success. Game time passes only in
 * run(double), and until() uses it to ask a question again frame by frame until it is satisfied or
 * the patience is used up. The touch commands share the current finger and the places of those
 * that are down, so a press must precede a move or lift.
 */
#include "tests/drive/script.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <optional>
#include <sstream>
#include <vector>

#include "core/scene/scene_mgr.h"
#include "engine/display.h"
#include "engine/stage.h"
#include "engine/text_field.h"
#include "engine/touch.h"
#include "engine/widgets.h"
#include "net/protocol/hall.h"
#include "tests/stage/stepped_stage.h"

namespace drive {
namespace {

using namespace engine;

constexpr const char *kNotUnderstood = "not understood", *kNotDown = "the finger is not down",
                     *kNoNumber = "it shows no number", *kEnded = "the game has ended";

std::vector<float> numbers(const std::string& text) {
  std::istringstream in(text);
  std::vector<float> result;
  for (float number; in >> number;) result.push_back(number);
  // Reading stops at the first thing that is no number. Only when that is the end of the text does
  // the result count, so "568 320" gives two numbers and "window/ok" none, which is how a place is
  // told from a widget.
  return in.eof() ? result : std::vector<float>();
}

// The first match may be hidden while another of the same name is shown, so the search goes on
// below each visible child. Hidden branches are left out as a whole.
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

// A node with a text of its own answers with just that; others join the texts of their visible
// children with blanks, leaving out empty ones.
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

// The first number of a text, which may have commas between its thousands.
std::optional<double> numberIn(std::string text) {
  std::erase(text, ',');
  const size_t digit = text.find_first_of("0123456789");
  if (digit == std::string::npos) return std::nullopt;
  // A minus counts only directly before the first digit: "-1,250 gold" gives -1250, "- 30" gives
  // 30.
  return std::strtod(text.c_str() + (digit > 0 && text[digit - 1] == '-' ? digit - 1 : digit), nullptr);
}

Key keyNamed(const std::string& name) {
  static const std::map<std::string, Key> keys = {
      {"back", Key::back}, {"enter", Key::enter}, {"backspace", Key::backspace},
      {"left", Key::left}, {"right", Key::right}, {"up", Key::up},
      {"down", Key::down}, {"tab", Key::tab},     {"select", Key::selectAll},
      {"copy", Key::copy}, {"paste", Key::paste}, {"shift", Key::shift}};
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
    // Only leading blanks are dropped. Those at the end stay part of the line, and so of a
    // widget's name or an expected text.
    const size_t start = line.find_first_not_of(" \t");
    if (start == std::string::npos || line[start] == '#') continue;
    const std::string problem = perform(line.substr(start));
    if (!problem.empty()) return "line " + std::to_string(number) + " \"" + line + "\": " + problem;
  }
  return "";
}

std::string Script::perform(const std::string& line) {
  static const std::map<std::string, Command> commands = {
      {"tap", &Script::tap},       {"drag", &Script::drag},        {"press", &Script::press},
      {"move", &Script::move},     {"lift", &Script::lift},        {"finger", &Script::finger},
      {"type", &Script::type},     {"room", &Script::room},        {"key", &Script::key},
      {"expect", &Script::expect}, {"note", &Script::note},        {"picture", &Script::picture},
      {"wait", &Script::wait},     {"patience", &Script::patience}};
  // Without a blank the whole line is the command, as with "lift", and the method gets an empty
  // text.
  const size_t space = line.find(' ');
  const auto command = commands.find(line.substr(0, space));
  if (command == commands.end()) return kNotUnderstood;
  return (this->*command->second)(space == std::string::npos ? "" : line.substr(space + 1));
}

bool Script::run(double seconds) {
  // At least one frame is run, so run(0) means exactly one. Once the game has ended, frame_ is not
  // called again.
  const long frames = std::max(1L, std::lround(seconds / stage::kFrame));
  for (long i = 0; i < frames && !ended_; ++i) ended_ = !frame_();
  return !ended_;
}

std::string Script::until(const std::function<std::string()>& objection) {
  // The question comes before the first frame, so what already holds costs no time. Patience is
  // counted in frames of the game, not by a clock.
  for (double waited = 0;; waited += stage::kFrame) {
    const std::string problem = objection();
    if (problem.empty() || waited >= patience_) return problem;
    if (!run(0)) return kEnded;
  }
}

std::string Script::press(const std::string& target) {
  const auto place = numbers(target);
  Vec2 point;
  if (place.size() == 2) {
    point = {place[0], place[1]};
  } else {
    // A window that pops in carries its buttons away from under the finger; some things never rest.
    constexpr int kAtRest = 3, kLongest = 60;  // frames
    // The count of frames at rest starts again whenever the target moves or cannot be reached. A
    // still widget usually gives 0, 1, 2, 3 and is pressed on the fourth look; one that keeps
    // moving is pressed wherever it is at the sixtieth look that finds it.
    int resting = 0, seen = 0;
    const std::string problem = until([&] {
      const auto found = testing::findTarget(target);
      resting = found.problem.empty() && found.place == point ? resting + 1 : 0;
      point = found.place;
      if (!found.problem.empty()) return found.problem;
      return std::string(resting < kAtRest && ++seen < kLongest ? "it moves" : "");
    });
    if (!problem.empty()) return problem;
  }
  // Remembered so that move() knows where to start and lift() where to end the touch.
  down_[finger_] = point;
  touchBegan(finger_, point);
  run(0);
  return "";
}

std::string Script::move(const std::string& place) {
  const auto to = numbers(place);
  if (to.size() != 2) return "wants a place";
  if (!down_.contains(finger_)) return kNotDown;
  // The start is copied because the loop overwrites the stored place. From x 900 to 200, step 3 of
  // 15 is at 760; each step gets its own frame, so the game sees a drag and not a jump.
  const Vec2 from = down_[finger_], way = Vec2{to[0], to[1]} - from;
  constexpr int kMoves = 15;
  for (int i = 1; i <= kMoves; ++i) {
    touchMoved(finger_, down_[finger_] = from + way * (static_cast<float>(i) / kMoves));
    run(0);
  }
  return "";
}

std::string Script::lift(const std::string&) {
  // Takes the finger out of the map, so a second lift without a press is reported.
  const auto finger = down_.extract(finger_);
  if (!finger) return kNotDown;
  touchEnded(finger_, finger.mapped());
  run(0.3);  // windows ignore a second press that comes too soon
  return "";
}

std::string Script::tap(const std::string& target) {
  const std::string problem = press(target);
  if (!problem.empty()) return problem;
  run(0.1);
  return lift("");
}

std::string Script::drag(const std::string& places) {
  const auto way = numbers(places);
  if (way.size() != 4) return "wants two places";
  const auto place = [&](size_t at) { return std::to_string(way[at]) + " " + std::to_string(way[at + 1]); };
  // Two numbers need no search, so this press has no objection and puts the finger down, which is
  // all that move() asks for besides a place. Their answers can therefore be passed over.
  press(place(0));
  move(place(2));
  return lift("");
}

std::string Script::finger(const std::string& number) {
  const auto finger = numbers(number);
  if (finger.size() != 1) return kNotUnderstood;
  finger_ = static_cast<int>(finger[0]);
  return "";
}

std::string Script::type(const std::string& text) {
  textTyped(text);
  return run(0) ? "" : kEnded;
}

std::string Script::room(const std::string& number) {
  const auto room = numbers(number);
  if (room.size() != 1) return kNotUnderstood;
  SceneMgr::getInstance().send(mtPtclCheckRoom_invoke{.sRoomId = static_cast<std::int16_t>(room[0])});
  return run(0) ? "" : kEnded;
}

std::string Script::key(const std::string& names) {
  std::istringstream in(names);
  std::vector<Key> keys;
  for (std::string name; in >> name;) keys.push_back(keyNamed(name));
  // One unknown name refuses the whole line before any key has gone down.
  if (keys.empty() || std::ranges::count(keys, Key::none) > 0) return "no such key";
  // All keys go down before the first comes up, so in "shift tab" shift is still held when tab
  // arrives.
  std::ranges::for_each(keys, keyPressed);
  std::ranges::for_each(keys, keyReleased);
  run(0);
  return "";
}

std::string Script::picture(const std::string& file) {
  return run(0) && window::savePicture(std::filesystem::absolute(file)) ? "" : "no picture could be saved";
}

std::string Script::wait(const std::string& seconds) {
  const auto time = numbers(seconds);
  if (time.size() != 1) return kNotUnderstood;
  return run(time[0]) ? "" : kEnded;
}

std::string Script::patience(const std::string& seconds) {
  const auto time = numbers(seconds);
  if (time.size() != 1) return kNotUnderstood;
  patience_ = time[0];
  return "";
}

std::string Script::note(const std::string& widget) {
  return until([&] {
    // A widget that is not shown gives an empty text, so the wait goes on. The full text is kept,
    // and its number is taken only when it is compared.
    noted_[widget] = shownText(widget);
    return numberIn(noted_[widget]) ? "" : kNoNumber;
  });
}

std::string Script::compare(const std::string& widget, char sign, const std::string& wanted) const {
  if (!findShown(widget)) return "it is not shown";
  const std::string text = shownText(widget);
  const bool isNoted = wanted == "noted";
  // Equality with a given text compares characters, so "1,000" is not "1000". Against the noted
  // value, and for larger and smaller, the first numbers of both texts are compared.
  if (sign == '=' && !isNoted) return text == wanted ? "" : "it says \"" + text + "\"";

  const auto noted = noted_.find(widget);
  if (isNoted && noted == noted_.end()) return "its number was not noted";
  const auto number = numberIn(text), other = numberIn(isNoted ? noted->second : wanted);
  if (!number || !other) return kNoNumber;
  const bool isTrue = sign == '>' ? *number > *other : sign == '<' ? *number < *other : *number == *other;
  return isTrue ? "" : "it says \"" + text + "\"" + (isNoted ? ", noted was \"" + noted->second + "\"" : "");
}

std::string Script::expect(const std::string& what) {
  // A sign counts only with blanks on both sides. In "gold > 500" it is found at 4, so the widget
  // is the four characters before it and the wanted value starts three further on, at 7.
  for (const char sign : {'=', '>', '<'})
    if (const size_t place = what.find(std::string(" ") + sign + " "); place != std::string::npos)
      return until([&] { return compare(what.substr(0, place), sign, what.substr(place + 3)); });
  for (const char* ending : {" hidden", " gone"})
    if (what.ends_with(ending)) {
      const std::string name = what.substr(0, what.size() - std::string(ending).size());
      // Here being shown is the objection, so the wait lasts until the widget has gone.
      return until([&] { return findShown(name) ? "it is shown" : ""; });
    }
  return until([&] { return findShown(what) ? "" : "it is not shown"; });
}

}  // namespace drive
