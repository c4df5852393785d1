// The pieces that a UIRichText is made of.
#pragma once

#include <memory>
#include <string>

#include "engine/geometry.h"
#include "engine/node.h"
#include "ui/rich_lines.h"

// One piece of a rich text. Its values are set when it is created and have no setters, so a change
// of look means a new element in place of the old one.
class UIRichElement {
 public:
  virtual ~UIRichElement() = default;
  // Called again for each new layout of the text, hence const: an element must be able to show
  // itself any number of times.
  virtual void layOut(RichLines& lines) const = 0;  // puts what shows it into the lines

  int tag() const { return tag_; }
  engine::Color color() const { return color_; }
  int opacity() const { return opacity_; }

 protected:
  // Protected, as the pieces are made by the `create` functions of the classes below.
  UIRichElement(int tag, engine::Color color, int opacity) : tag_(tag), color_(color), opacity_(opacity) {}
  // Pictures and nodes keep their own colours in a wrapped text.
  void putNode(RichLines& lines, std::shared_ptr<engine::Node> node) const;

 private:
  int tag_;
  engine::Color color_;
  int opacity_;
};

// A text that can spread over several lines, and so give several labels. `wrap` asks `cut` for the
// bytes of the next label, `cut` asks `headWithin` what fits, and that one compares widths from
// `widthOf`.
class UIRichElementText : public UIRichElement {
 public:
  // `fontName`: a font file, a family, or "" for the standard one.
  static std::shared_ptr<UIRichElementText> create(int tag, engine::Color color, int opacity,
                                                   const std::string& text, const std::string& fontName,
                                                   float fontSize);
  const std::string& text() const { return text_; }
  float fontSize() const { return fontSize_; }
  void layOut(RichLines& lines) const override;

 private:
  using UIRichElement::UIRichElement;
  std::shared_ptr<engine::Node> label(const std::string& text) const;
  float widthOf(const std::string& text) const;
  // Looks at the width alone and may end inside a word; `cut` then corrects that.
  size_t headWithin(const std::string& text, float width) const;
  size_t cut(const std::string& text, const RichLines& lines) const;
  void wrap(std::string line, RichLines& lines) const;

  std::string text_, fontName_;
  // Set by `create`, like the strings above, before anybody else sees the element.
  float fontSize_ = 0;
};

class UIRichElementImage : public UIRichElement {
 public:
  static std::shared_ptr<UIRichElementImage> create(int tag, engine::Color color, int opacity,
                                                    const std::string& picture);
  void layOut(RichLines& lines) const override;

 private:
  using UIRichElement::UIRichElement;
  std::string picture_;
};

class UIRichElementCustomNode : public UIRichElement {
 public:
  static std::shared_ptr<UIRichElementCustomNode> create(int tag, engine::Color color, int opacity,
                                                         std::shared_ptr<engine::Node> node);
  void layOut(RichLines& lines) const override;

 private:
  using UIRichElement::UIRichElement;
  // Shared with whoever created it, and the very node that is shown, not a copy. It may be null.
  std::shared_ptr<engine::Node> node_;
};

class UIRichElementNewLine : public UIRichElement {
 public:
  static std::shared_ptr<UIRichElementNewLine> create(int tag, engine::Color color, int opacity);
  void layOut(RichLines& lines) const override { lines.breakLine(); }

 private:
  using UIRichElement::UIRichElement;
};
