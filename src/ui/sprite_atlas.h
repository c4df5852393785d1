// A number drawn from a strip of equally large cells, one sprite for each character.
#pragma once

#include <memory>
#include <string>

#include "engine/sprite.h"

class SpriteAtlas : public engine::Sprite {
 public:
  // `startChar` is the character of the first cell. Null when there is no such picture.
  static std::shared_ptr<SpriteAtlas> create(const std::string& string, const std::string& pictureFile,
                                             int glyphWidth, int glyphHeight, char startChar);
  static std::shared_ptr<SpriteAtlas> createWithSpriteFrame(const std::string& string, engine::FramePtr frame,
                                                            int glyphWidth, int glyphHeight, char startChar);

  // A character outside the strip leaves no gap, but counts in the width.
  void setString(const std::string& string);
  const std::string& getString() const { return string_; }

 private:
  std::string string_;
  engine::FramePtr strip_;
  engine::Size glyph_;
  char startChar_ = '0';
};
