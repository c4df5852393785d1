// A text in several colours and sizes, in one row or wrapped. Servers and text files write it as
// "[red|green|blue|opacity|size|text]", with plain text around the brackets.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/widget.h"
#include "ui/ui_rich_element.h"

class UIRichText : public engine::Widget {
 public:
  static std::shared_ptr<UIRichText> create();
  UIRichText();

  // Replaces everything. What a bracket leaves out at its end is taken from these values.
  void pushElements(const std::string& text, int fontSize = 24, int red = 255, int green = 255,
                    int blue = 255, int opacity = 255);

  using Element = std::shared_ptr<const UIRichElement>;
  const std::vector<Element>& elements() const { return elements_; }
  void pushBackElement(Element element);
  void insertElement(Element element, size_t index);
  void removeElement(size_t index);
  void removeElement(const UIRichElement& element);
  void removeAllElement();

  // On, as at the start: one row, and the size is that of the row. Off: wrapped at the width that was set,
  // from the top of the height that was set.
  void ignoreContentAdaptWithSize(bool ignore);
  void setSize(engine::Size size) override;
  void setVerticalSpace(float space);  // between lines
  // Of all lines of a wrapped text, whatever height was set.
  float neededHeight() const { return neededHeight_; }

 private:
  void formatText();
  engine::Size placeLine(const RichLines::Line& line, float y);

  std::vector<Element> elements_;
  RichLines::Line renderers_;  // what shows the elements now
  engine::Size customSize_;
  float verticalSpace_ = 0, neededHeight_ = 0;
  bool isOneRow_ = true;
};
