// Names that the pack has as pictures. Who adds goods or cannons may have drawn none: then the words stand there.
#pragma once

#include <string>

#include "engine/node.h"

namespace drawn_words {

bool isDrawn(const std::string& picture);

// On an image or a sprite, which becomes as large as the words. Those that are wider than `widest` take more lines.
void show(engine::Node* widget, const std::string& drawn, const std::string& words, float widest = 150);
void showGoodsName(engine::Node* widget, int goodsId, float widest = 150);

}  // namespace drawn_words
