// A button of the card and arcade games:
// a picture that changes, fades, shrinks or is squashed while it is pressed.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "engine/sprite.h"
#include "engine/widget.h"

enum class MenuSelectedMode { picture, fade, shrink, shrinkAndFade, squash, squashAndFade };

class DDMenuItem : public engine::Widget {
 public:
  using Sprite = std::shared_ptr<engine::Sprite>;

  // A sprite, or the name of a frame or file; a missing one counts as not given.
  struct Picture {
    Picture() = default;
    Picture(Sprite sprite) : sprite(std::move(sprite)) {}
    Picture(const std::string& name) : sprite(engine::make<engine::Sprite>(name)) {}
    Picture(const char* name) : Picture(std::string(name)) {}
    Sprite sprite;
  };
  struct Pictures {
    Picture normal;
    Picture selected{};  // for MenuSelectedMode::picture
    Picture disabled{};  // else the normal one
  };
  using Activated = std::function<void(DDMenuItem& item)>;
  // create({"ok.png"}, activated, MenuSelectedMode::shrink)
  static std::shared_ptr<DDMenuItem> create(const Pictures& pictures, Activated activated = {},
                                            MenuSelectedMode mode = MenuSelectedMode::picture);
  DDMenuItem();

  // The item is as large as its normal sprite. Null changes nothing.
  void setNormalSprite(Sprite sprite);
  void setSelectedSprite(Sprite sprite);
  void setDisabledSprite(Sprite sprite);
  const Sprite& getNormalSprite() const { return normal_; }
  const Sprite& getSelectedSprite() const { return selected_; }
  const Sprite& getDisabledSprite() const { return disabled_; }

  // What pressing does to the normal sprite.
  void setMenuMode(MenuSelectedMode mode);
  void setSelectedOpacity(int opacity) { selectedOpacity_ = opacity; }
  void setSelectedScale(float scale) { selectedScale_ = scale; }
  void setSelectedSquash(float scale) { selectedSquash_ = scale; }

 protected:
  void showState() override;

 private:
  bool replace(Sprite& old, Sprite sprite, int tag);
  void placeNormalSprite();
  void showPress();

  Sprite normal_, selected_, disabled_;
  MenuSelectedMode mode_ = MenuSelectedMode::picture;
  int selectedOpacity_ = 100;
  float selectedScale_ = 0.95f, selectedSquash_ = 0.95f;
};
