// A field for typed text. The game cuts the text itself, in its handler of kInserted.
#pragma once

#include <string>
#include <utility>

#include "engine/text.h"

namespace engine {

// Lets the keyboard go on a tap beside it and the frame around it, on Enter, when hidden or removed, when a modal
// window covers it, and from code. Reports 0 attached, 1 detached, 2 inserted, 3 deleted.
class TextField : public Text {
 public:
  TextField();
  bool init() override { return true; }
  bool init(const std::string& placeholder, float fontSize = kDefaultFontSize, const std::string& font = "");

  void setText(const std::string& text) override;
  const std::string& typed() const { return typed_; }  // what the player wrote, never the placeholder
  void setPlaceholder(const std::string& text);
  void setPlaceholderColor(Color color);
  void setPassword(bool on);
  // The widget that Enter taps on, the nearest of this name. Without one Enter leads to the field behind this one.
  void setEnters(std::string widget) { enters_ = std::move(widget); }
  End caret() const;  // where the next character will stand
  bool hasKeyboard() const { return attached_; }
  void attach();
  void detach();
  void insert(const std::string& utf8);
  void deleteBackward();  // one whole character
  // From the field that has the keyboard to the next one that a finger could reach, or to the one before. When none
  // has it, the last one that had gets it back, else the first.
  static void passKeyboard(bool back);

  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;
  void setVisible(bool visible) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void onExit() override;
  void pressEnded(const Touch& touch, bool inside) override;

 private:
  void showTyped();
  void press(Key key);
  void enter();
  void paste();

  std::string typed_, placeholder_, enters_;
  Color placeholderColor_{255, 255, 255};
  bool password_ = false, attached_ = false;
};

}  // namespace engine
