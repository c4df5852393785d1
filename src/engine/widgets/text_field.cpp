/*
 * Takes text from the keyboard and shows it, stars in its place, or a placeholder. typed_ holds
 * the real text, and showTyped derives from it what the Text base displays. attach makes a field
 * the holder of the keyboard and starts its listeners; detach ends them. A tap elsewhere, hiding,
 * leaving the stage or being blocked detaches it. Enter and passKeyboard move the keyboard among
 * the fields of the scene.
 */
#include "engine/text_field.h"

#include <algorithm>
#include <cctype>
#include <utility>
#include <vector>

#include "engine/desktop.h"
#include "engine/display.h"
#include "engine/event.h"
#include "engine/host.h"
#include "engine/lasting.h"
#include "engine/stage.h"
#include "engine/timers.h"

namespace engine {
namespace {

// Where the last character begins.
size_t lastCharacter(const std::string& text) {
  // Steps back over UTF-8 continuation bytes, which look like 10xxxxxx: in "aé", 3 bytes long, it
  // passes byte 2 and stops at byte 1. An empty text gives 0.
  size_t start = text.size();
  while (start > 0 && (text[--start] & 0xC0) == 0x80) {
  }
  return start;
}

size_t countCharacters(const std::string& text) {
  size_t count = 0;
  // Counts the bytes that begin a character, so "aé" gives 2 and a password shows 2 stars, not 3.
  for (const char byte : text) count += (byte & 0xC0) != 0x80;
  return count;
}

// The field that has the keyboard, or had it last.
std::weak_ptr<TextField>& holder() {
  return lasting<std::weak_ptr<TextField>>();
}

// In the order of their layouts.
void collect(const Node& branch, std::vector<TextField*>& fields) {
  for (const auto& child : branch.children()) {
    auto* const field = dynamic_cast<TextField*>(child.get());
    if (field && field->canBeTapped()) fields.push_back(field);
    collect(*child, fields);
  }
}

std::vector<TextField*> fieldsInReach() {
  std::vector<TextField*> fields;
  if (const auto scene = stage::scene()) collect(*scene, fields);
  return fields;
}

// Climbs from the parent upwards, so among several widgets of that name the one in the closest
// surroundings wins.
Widget* nearest(const Node& node, const std::string& name) {
  for (const Node* above = node.parent(); above; above = above->parent())
    if (auto* const found = above->find<Widget>(name)) return found;
  return nullptr;
}

}  // namespace

TextField::TextField() {
  constexpr Size kFrame{21, 15};
  setTouchable(true);
  setTouchMargin(kFrame);
}

bool TextField::init(const std::string& placeholder, float fontSize, const std::string& font) {
  placeholder_ = placeholder;
  return Text::init(placeholder, fontSize, font);
}

void TextField::setText(const std::string& text) {
  typed_ = text;
  showTyped();
}

void TextField::setPlaceholder(const std::string& text) {
  placeholder_ = text;
  showTyped();
}

void TextField::setPlaceholderColor(Color color) {
  placeholderColor_ = color;
}

void TextField::setPassword(bool on) {
  password_ = on;
  showTyped();
}

void TextField::showTyped() {
  setShowsEnd(!typed_.empty());
  Text::setText(typed_.empty() ? placeholder_
                : password_    ? std::string(countCharacters(typed_), '*')
                               : typed_);
}

Text::End TextField::caret() const {
  // With nothing typed the caret stands at the start, not behind the placeholder.
  return typed_.empty() ? End{startOf(0), 1} : end();
}

void TextField::attach() {
  if (attached_) return;
  // The new holder is entered before the other field detaches: that one then sees a successor and
  // leaves the keyboard open.
  if (const auto other = std::exchange(holder(), weak(this)).lock()) other->detach();
  attached_ = true;
  hearText(*this, [this](const std::string& utf8) { insert(utf8); });
  listenKeys(*this, [this](Key key, bool pressed) {
    if (pressed && attached_) press(key);
  });
  subscribe(*this, kTouchBegan, [this](const Event& event) {
    const auto* touch = event.as<Touch>();
    if (touch && !covers(touch->position)) detach();
  });
  // Asked in each frame, because setVisible of this field does not hear when a node above it is
  // hidden.
  every(*this, "keyboard", 0, [this](double) {
    if (isBlocked(*this) || !isShown()) detach();
  });
  host().showKeyboard(true, window::points(toDesign().bounds({0, 0, size().width, size().height})));
  report(WidgetEventKind::textField, kAttached);
}

void TextField::detach() {
  // The flag falls first, so a second call does nothing and a listener of the report may attach
  // the field again.
  if (!std::exchange(attached_, false)) return;
  stopHearingText(*this);
  stopListeningKeys(*this);
  unsubscribe(*this, kTouchBegan);
  engine::cancel(*this, "keyboard");
  const auto next = holder().lock();  // keeps it open: the window would lose what is typed already
  if (!next || next.get() == this) host().showKeyboard(false, {});
  report(WidgetEventKind::textField, kDetached);
}

void TextField::press(Key key) {
  if (key == Key::backspace) deleteBackward();
  if (key == Key::enter) enter();
  if (key == Key::paste) paste();
}

// A named button is tapped after detaching, so the end of typing is reported before the button
// acts. Without a name the next field gets the keyboard, and the last one gives it up.
void TextField::enter() {
  if (!enters_.empty()) {
    detach();
    if (Widget* const button = nearest(*this, enters_)) button->tap();
    return;
  }
  const auto fields = fieldsInReach();
  const auto own = std::ranges::find(fields, this);
  own != fields.end() && own + 1 != fields.end() ? own[1]->attach() : detach();
}

// As one line, and not a whole book by mistake.
void TextField::paste() {
  constexpr size_t kLongest = 1000;  // bytes
  std::string line = desktop::copied().substr(0, kLongest);
  // Taken out before line breaks turn into spaces, or "\r\n" would leave two.
  std::erase(line, '\r');
  std::ranges::replace_if(line, [](unsigned char c) { return std::iscntrl(c) != 0; }, ' ');
  // In a line of blanks nothing is found, and npos + 1 is 0, so the whole line goes. The limit in
  // the next step keeps substr within the empty line.
  line.erase(line.find_last_not_of(' ') + 1);
  insert(line.substr(std::min(line.find_first_not_of(' '), line.size())));
}

void TextField::passKeyboard(bool back) {
  const auto fields = fieldsInReach();
  if (fields.empty()) return;
  const auto last = holder().lock();
  const auto found = std::ranges::find(fields, last.get());
  if (found == fields.end()) return fields.front()->attach();
  // One step back is written as size - 1 steps forward, since the index is unsigned: of 3 fields,
  // back from 0 is (0 + 2) % 3 = 2. A holder that has let go gets the keyboard back itself.
  const auto step = !last->attached_ ? 0 : back ? fields.size() - 1 : 1;
  fields[(static_cast<size_t>(found - fields.begin()) + step) % fields.size()]->attach();
}

void TextField::insert(const std::string& utf8) {
  const std::string whole = wholeCharacters(utf8);
  if (whole.empty()) return;
  setText(typed_ + whole);
  report(WidgetEventKind::textField, kInserted);
}

void TextField::deleteBackward() {
  if (typed_.empty()) return;
  setText(typed_.substr(0, lastCharacter(typed_)));
  report(WidgetEventKind::textField, kDeleted);
}

void TextField::pressEnded(const Touch&, bool inside) {
  if (inside) attach();
}

void TextField::setVisible(bool visible) {
  if (!visible) detach();
  Text::setVisible(visible);
}

void TextField::onExit() {
  // Detached first, so that a removed field does not keep the keyboard and its listeners.
  detach();
  Text::onExit();
}

// The placeholder is fainter than what is typed: it must not look like an answer.
void TextField::draw(Canvas& canvas, const Look& look) {
  constexpr double kFaint = 0.65;
  // Changed in a copy: the placeholder has its own colour, and an opacity of 100 becomes 65.
  Look shown = look;
  if (typed_.empty()) {
    shown.color = placeholderColor_;
    shown.opacity = static_cast<uint8_t>(look.opacity * kFaint);
  }
  Text::draw(canvas, shown);
}

std::shared_ptr<Node> TextField::blank() const {
  return std::make_shared<TextField>();
}

void TextField::copyFrom(const Node& source) {
  Text::copyFrom(source);
  const auto* field = dynamic_cast<const TextField*>(&source);
  if (!field) return;
  placeholder_ = field->placeholder_;
  placeholderColor_ = field->placeholderColor_;
  password_ = field->password_;
  enters_ = field->enters_;
  // Comes last, as what is shown depends on the placeholder and the password flag. The keyboard
  // stays with the source.
  setText(field->typed_);
}

}  // namespace engine
