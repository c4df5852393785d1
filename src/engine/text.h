// Texts and number labels. Their sizes are right at once after a change, before any drawing.
#pragma once

#include <string>

#include "engine/picture.h"
#include "engine/widget.h"

namespace engine {

enum class Align : uint8_t { start, middle, end };  // left or top, centre, right or bottom

inline constexpr float kDefaultFontSize = 20;
inline constexpr Color kDarkEdge{6, 24, 42};

// The size of a text without a node; wrapped at `width` unless that is 0.
// Without a window it is measured by rule.
Size measureText(const std::string& text, const std::string& font, float fontSize, float width = 0);
// What of a UTF-8 text is whole: half a character at its end or a foreign byte is left out.
std::string wholeCharacters(const std::string& text);

class Text : public Widget {
 public:
  Text();
  bool init() override { return true; }
  bool init(const std::string& text, float fontSize = kDefaultFontSize, const std::string& font = "");

  const std::string& text() const { return text_; }
  virtual void setText(const std::string& text);
  const std::string& font() const { return font_; }
  void setFont(const std::string& file);  // a file, a family, or "" for the standard one
  float fontSize() const { return fontSize_; }
  void setFontSize(float size);
  void setTextColor(Color color) { setColor(color); }
  // A width of 0: one line for each line break. A height of 0: as high as the text; else lines that don't fit
  // are not drawn.
  void setBox(Size box);
  Size box() const { return box_; }
  void setAlign(Align across, Align down = Align::start);
  void setOutline(Color color, int width);  // 0: none
  // In the round, fat letters of the pictures, with an edge: for light texts on a button, a bar or the open sea. One
  // with a font of its own gets the edge alone.
  void setBold(Color edge = kDarkEdge);
  void setShadow(Color color, Vec2 offset, int opacity = 255);
  // Behind the last character that is drawn: how far from the left, and in which line, counted from 1.
  struct End {
    float x;
    int line;
  };
  End end() const;

  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  // Of a text that is too long for its fixed box the end is seen, not the beginning.
  void setShowsEnd(bool on);
  float startOf(float lineWidth) const;  // from the left

 private:
  void measure();
  template <class F>
  void forEachLine(const class Font& font, F f) const;

  std::string text_, font_;
  float fontSize_ = kDefaultFontSize;
  Size box_;
  Align across_ = Align::start, down_ = Align::start;
  Color outline_, shadow_;
  Vec2 shadowOffset_;
  uint8_t outlineWidth_ = 0, shadowOpacity_ = 0;
  bool showsEnd_ = false;
  Vec2 lastScale_{1, 1};                      // at which it was drawn
  std::shared_ptr<struct TextLayout> lines_;  // placed glyphs, made when first drawn
};

// A text drawn from a strip of equally large cells; the picture may lie in a sheet. A character outside the
// strip draws nothing and still counts in the width.
class NumberLabel : public Widget {
 public:
  NumberLabel();
  bool init() override { return true; }
  bool init(const std::string& text, const std::string& picture, Size cell, char first);
  const std::string& text() const { return text_; }
  void setText(const std::string& text);
  bool setPicture(const std::string& picture, Size cell, char first);
  Size cell() const { return cell_; }

  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  void measure();

  std::string text_;
  FramePtr strip_;
  Size cell_;
  char first_ = '0';
};

}  // namespace engine
