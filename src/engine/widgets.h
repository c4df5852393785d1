// Images, buttons, check boxes, loading bars, sliders, panels and menus.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/sprite.h"
#include "engine/text.h"
#include "engine/widget.h"

namespace engine {

// A picture that can be pressed. One from a layout keeps the size given there
// until it is told to follow its picture.
class Image : public Widget {
 public:
  Image();
  bool init() override { return true; }
  bool init(const std::string& picture);
  bool setPicture(const std::string& name);  // "": none; false: no such picture, the old one stays
  void setFollowsPicture(bool on);
  void setNineSlice(bool on, const Rect& middle = {});  // no middle given: thirds
  void setFlip(bool x, bool y);
  void setGrey(bool on);
  void setBlend(Blend blend);
  const FramePtr& frame() const;
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  std::shared_ptr<Sprite> picture_;  // not a child: drawn by the image itself
  bool followsPicture_ = true;
};

// Three pictures and a title. Without a pressed picture it grows by its press scale.
class Button : public Widget {
 public:
  enum State { kPlain, kPressed, kDisabled };

  Button();
  bool init() override { return true; }
  bool init(const std::string& normal, const std::string& pressed = "", const std::string& disabled = "");
  bool setPictures(const std::string& normal, const std::string& pressed = "",
                   const std::string& disabled = "");
  bool setPicture(State state, const std::string& name);  // false: no such picture, the old one stays
  void setNineSlice(bool on, const Rect& middle = {});
  void setFollowsPicture(bool on);
  void setPressScale(float scale);  // 1: none
  void setTitle(const std::string& text);
  std::string title() const;
  Text& titleText();  // made at the first call
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  State state() const;

  std::array<std::shared_ptr<Sprite>, 3> pictures_;  // by state
  std::weak_ptr<Text> title_;
  float pressScale_ = 1;
  bool followsPicture_ = true;
};

// On and off by a press; reports 0 for on and 1 for off.
class CheckBox : public Widget {
 public:
  CheckBox();
  bool init() override { return true; }
  bool init(const std::string& off, const std::string& mark);
  bool setPictures(const std::string& off, const std::string& mark, const std::string& disabled = "",
                   const std::string& disabledMark = "");
  bool isOn() const { return on_; }
  void setOn(bool on);
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void pressEnded(const Touch& touch, bool inside) override;

 private:
  std::shared_ptr<Sprite> box_ = std::make_shared<Sprite>(), mark_ = std::make_shared<Sprite>(),
                          disabledBox_ = std::make_shared<Sprite>(),
                          disabledMark_ = std::make_shared<Sprite>();
  bool on_ = false;
};

// Shows the left part of its picture: 0 to 100, clamped; not-a-number counts as 0.
class LoadingBar : public Widget {
 public:
  LoadingBar() { setAnchor(0.5f, 0.5f); }
  bool init() override { return true; }
  bool init(const std::string& picture, float percentage = 0);
  bool setPicture(const std::string& name);
  void setNineSlice(bool on, const Rect& middle = {});
  void setFromRight(bool on);
  float percentage() const { return percentage_; }
  void setPercentage(float percentage);
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  std::shared_ptr<Sprite> picture_ = std::make_shared<Sprite>();
  float percentage_ = 100;
  bool fromRight_ = false;
};

// A ball on a bar, 0 to 100; reports 0 when the player moved it.
class Slider : public Widget {
 public:
  Slider();
  bool init() override { return true; }
  bool init(const std::string& bar, const std::string& ball, const std::string& progress = "");
  bool setPictures(const std::string& bar, const std::string& ball, const std::string& progress = "",
                   const std::string& pressedBall = "", const std::string& disabledBall = "");
  void setNineSlice(bool on);  // bar and progress
  int percentage() const { return percentage_; }
  void setPercentage(int percentage);
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;
  void pressBegan(const Touch& touch) override;
  void pressMoved(const Touch& touch) override;

 private:
  void follow(const Touch& touch);

  const Sprite& ball() const;

  std::shared_ptr<Sprite> bar_ = std::make_shared<Sprite>(), progress_ = std::make_shared<Sprite>();
  std::array<std::shared_ptr<Sprite>, 3> balls_;  // plain, pressed, disabled
  int percentage_ = 0;
};

// A touch area, with a colour or picture behind its children if wanted,
// that may hide what hangs over its edges.
class Panel : public Widget {
 public:
  Panel();
  bool init() override { return true; }
  bool isClipping() const { return clipping_; }
  void setClipping(bool on) { clipping_ = on; }
  void setBackground(Color color, int opacity);
  bool setBackground(const std::string& picture, bool nineSlice = true, const Rect& middle = {});
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;
  void beginChildren(Canvas& canvas, const Look& look) override;
  void endChildren(Canvas& canvas) override;
  bool showsChildrenAt(Vec2 local) const override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  std::shared_ptr<Sprite> background_;
  Color fill_;
  uint8_t fillOpacity_ = 0;
  bool clipping_ = false;
};

// A node whose items are buttons; their touches can be switched off as a whole.
class Menu : public Layer {
 public:
  bool isTouchable() const { return touchable_; }
  void setTouchable(bool on) { touchable_ = on; }
  bool showsChildrenAt(Vec2) const override { return touchable_; }
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  bool touchable_ = true;
};

}  // namespace engine
