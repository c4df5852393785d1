/*
 * Draws a string by cutting a cell for each character out of a picture strip and setting the cells
 * side by side. Creation stores the strip, the cell size and the first character before it calls
 * setString, which relies on all three.
 */
#include "ui/sprite_atlas.h"

#include <utility>

std::shared_ptr<SpriteAtlas> SpriteAtlas::create(const std::string& string, const std::string& pictureFile,
                                                 int glyphWidth, int glyphHeight, char startChar) {
  return createWithSpriteFrame(string, engine::pictures::frame(pictureFile), glyphWidth, glyphHeight,
                               startChar);
}

std::shared_ptr<SpriteAtlas> SpriteAtlas::createWithSpriteFrame(const std::string& string,
                                                                engine::FramePtr frame, int glyphWidth,
                                                                int glyphHeight, char startChar) {
  if (!frame) return nullptr;
  auto atlas = engine::make<SpriteAtlas>();
  atlas->setPassesOpacity(true);
  atlas->setPassesColor(true);
  atlas->strip_ = std::move(frame);
  atlas->glyph_ = {static_cast<float>(glyphWidth), static_cast<float>(glyphHeight)};
  atlas->startChar_ = startChar;
  // An empty string equals the initial string_, so setString would return at once and leave the
  // size unset.
  atlas->setSize({0, atlas->glyph_.height});
  atlas->setString(string);
  return atlas;
}

void SpriteAtlas::setString(const std::string& string) {
  if (string == string_) return;
  string_ = string;
  removeChildren();
  setSize({glyph_.width * static_cast<float>(string.size()), glyph_.height});
  float left = 0;
  for (const char character : string) {
    // With '0' first and cells 20 wide, '3' is cut at 60. In a strip 200 wide, ':' would begin at
    // 200 and '/' at -20, so both are skipped.
    const float cell = static_cast<float>(character - startChar_) * glyph_.width;
    if (cell < 0 || cell >= strip_->size.width) continue;
    auto glyph = engine::make<engine::Sprite>(strip_);
    glyph->setPart({cell, 0, glyph_.width, glyph_.height});
    glyph->setAnchor(0, 0);
    glyph->setPosition(left, 0);
    add(std::move(glyph), 0, character);
    left += glyph_.width;
  }
}
