/*
 * Keeps a picture's frame and draws it in one piece or in nine, tinted, mirrored or greyed. Two
 * frames are held: the one last set, and the one drawn, which is the same or a part cut from it.
 * Setting either also sets the node's size, so a size of one's own has to be set afterwards.
 * Drawing without a frame does nothing.
 */
#include "engine/sprite.h"

#include <algorithm>
#include <array>

#include "engine/drawing/canvas.h"
#include "engine/drawing/frame_painter.h"

namespace engine {
namespace {

// Borders and middle of one side, in the picture and in the stretched sprite.
struct Slices {
  std::array<float, 4> source, target;
};

// Borders keep their size while the middle takes up the rest. With length 90 and a middle of 30
// from 30, a stretch to 200 puts the cuts at 0, 30, 170, 200; at 40 the borders shrink by 40/60
// and the middle vanishes: 0, 20, 20, 40.
Slices slice(float start, float middle, float length, float stretched) {
  // A middle that is empty or reaches beyond the picture is replaced by its middle third.
  if (!(middle > 0) || start < 0 || start + middle > length) {
    start = length / 3;
    middle = length / 3;
  }
  const float end = length - start - middle;
  // The 1 avoids a division by zero when there are no borders.
  const float shrink = std::min(1.0f, stretched / std::max(start + end, 1.0f));
  return {{0, start, start + middle, length}, {0, start * shrink, stretched - end * shrink, stretched}};
}

}  // namespace

Sprite::Sprite() {
  setAnchor(0.5f, 0.5f);
}

bool Sprite::init(const std::string& picture) {
  return setPicture(picture);
}

bool Sprite::init(FramePtr frame) {
  if (!frame) return false;
  setFrame(std::move(frame));
  return true;
}

bool Sprite::setPicture(const std::string& name) {
  FramePtr frame = pictures::frame(name);
  if (!frame) return false;
  setFrame(std::move(frame));
  return true;
}

void Sprite::setFrame(FramePtr frame) {
  whole_ = frame;
  frame_ = std::move(frame);
  if (frame_) setSize(frame_->size);
}

// The area is cut from the whole frame, not from the part shown so far, so that repeated calls do
// not narrow it further.
void Sprite::setPart(const Rect& area) {
  if (!whole_) return;
  frame_ = partOf(*whole_, area);
  setSize(frame_->size);
}

void Sprite::setFlip(bool x, bool y) {
  flipX_ = x;
  flipY_ = y;
}

void Sprite::setGrey(bool on, GreyWeights weights) {
  mode_.grey = on;
  mode_.weights = weights;
}

void Sprite::setNineSlice(const Rect& middle) {
  middle_ = middle;
  nineSlice_ = true;
}

// The emptied middle makes slice() fall back to thirds.
void Sprite::setNineSlice(bool on) {
  middle_ = {};
  nineSlice_ = on;
}

void Sprite::draw(Canvas& canvas, const Look& look) {
  if (!frame_) return;
  const FramePainter painter(frame_, look.place, packColor(look.color, look.opacity), size(), flipX_, flipY_);
  if (nineSlice_)
    drawNineSlice(canvas, painter);
  else
    painter.draw(canvas, mode_);
}

void Sprite::drawNineSlice(Canvas& canvas, const FramePainter& painter) const {
  const Size full = painter.size(), box = painter.box();
  const Slices across = slice(middle_.x, middle_.width, full.width, box.width);
  const Slices down = slice(middle_.y, middle_.height, full.height, box.height);
  for (size_t y = 0; y < 3; ++y)
    for (size_t x = 0; x < 3; ++x) {
      const Rect source{across.source[x], down.source[y], across.source[x + 1] - across.source[x],
                        down.source[y + 1] - down.source[y]};
      // Cuts are counted from the top, but places in the box from the bottom: in a box 100 high
      // with a top border of 10, the first row starts at 90.
      const Rect target{across.target[x], box.height - down.target[y + 1],
                        across.target[x + 1] - across.target[x], down.target[y + 1] - down.target[y]};
      painter.draw(canvas, source, target, mode_);
    }
}

std::shared_ptr<Node> Sprite::blank() const {
  return std::make_shared<Sprite>();
}

void Sprite::copyFrom(const Node& source) {
  Node::copyFrom(source);
  const auto* sprite = dynamic_cast<const Sprite*>(&source);
  if (!sprite) return;
  frame_ = sprite->frame_;
  whole_ = sprite->whole_;
  middle_ = sprite->middle_;
  mode_ = sprite->mode_;
  flipX_ = sprite->flipX_;
  flipY_ = sprite->flipY_;
  nineSlice_ = sprite->nineSlice_;
}

}  // namespace engine
