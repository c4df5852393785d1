// Nodes that draw: pictures, colours, lines, clipping, sweeps and particles.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/node.h"
#include "engine/picture.h"

namespace engine {

enum class Blend : uint8_t { normal, additive };

// How much each colour counts for grey.
struct GreyWeights {
  float r = 0.299f, g = 0.587f, b = 0.114f;
  friend bool operator==(GreyWeights, GreyWeights) = default;
};

struct DrawMode {
  Blend blend = Blend::normal;
  bool grey = false;
  GreyWeights weights;
  friend bool operator==(const DrawMode&, const DrawMode&) = default;
};

class FramePainter;  // frame_painter.h

// A picture with its ways to be drawn; anchored at its centre and as large as its picture.
class Sprite : public Node {
 public:
  Sprite();
  bool init() override { return true; }
  bool init(const std::string& picture);  // false when there is no such picture
  bool init(FramePtr frame);

  // The old picture stays when there is no such one, and the answer is false.
  bool setPicture(const std::string& name);
  void setFrame(FramePtr frame);  // null: nothing is drawn
  const FramePtr& frame() const { return frame_; }
  void setPart(const Rect& area);  // of the frame set last, in pixels from its top left
  void setFlip(bool x, bool y);
  bool flipX() const { return flipX_; }
  bool flipY() const { return flipY_; }
  void setBlend(Blend blend) { mode_.blend = blend; }
  void setGrey(bool on, GreyWeights weights = {});
  // The middle is what is stretched: the borders around it keep their size. In pixels from the top left.
  void setNineSlice(const Rect& middle);
  void setNineSlice(bool on);  // thirds
  bool isNineSlice() const { return nineSlice_; }

  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;

  const DrawMode& mode() const { return mode_; }

 private:
  void drawNineSlice(Canvas& canvas, const FramePainter& painter) const;

  FramePtr frame_, whole_;  // what is drawn, and the frame of which that may be a part
  Rect middle_;             // of no size: thirds
  DrawMode mode_;
  bool flipX_ = false, flipY_ = false, nineSlice_ = false;
};

// A rectangle of one colour.
class ColorLayer : public Layer {
 public:
  bool init() override { return true; }
  bool init(Color color, int opacity, Size size = kDesign);
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  std::shared_ptr<Node> blank() const override;
};

// Shows its children only inside its own area, or inside a circle or the opaque part of a picture,
// or outside of it.
class Clip : public Node {
 public:
  enum class Shape { rectangle, circle, picture };
  void setRectangle();  // its own size
  void setCircle(Vec2 centre, float radius);
  float radius() const { return radius_; }
  void setStencil(FramePtr frame, Vec2 centre, float threshold = 0.5f);  // opaque where alpha is above
  void setInverted(bool on) { inverted_ = on; }
  void beginChildren(Canvas& canvas, const Look& look) override;
  void endChildren(Canvas& canvas) override;
  bool showsChildrenAt(Vec2 local) const override;
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  Rect area() const;

  Shape shape_ = Shape::rectangle;
  Vec2 centre_;
  float radius_ = 0, threshold_ = 0.5f;
  bool inverted_ = false;
  FramePtr stencil_;
};

// Line segments and filled shapes in local points.
class Lines : public Node {
 public:
  void segment(Vec2 from, Vec2 to, float width, Color color, int opacity = 255);
  void polygon(std::vector<Vec2> corners, Color color, int opacity = 255);  // convex
  void dot(Vec2 centre, float radius, Color color, int opacity = 255);
  void clear();
  void draw(Canvas& canvas, const Look& look) override;
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  struct Shape {
    std::vector<Vec2> corners;
    Color color;
    uint8_t opacity;
  };
  std::vector<Shape> shapes_;
};

// Shows a part of a picture: a radial sweep clockwise from the top.
class Sweep : public Sprite {
 public:
  void setReversed(bool on) { reversed_ = on; }
  float percentage() const { return percentage_; }
  void setPercentage(float percentage);  // cut to 0…100; not-a-number counts as 0
  void draw(Canvas& canvas, const Look& look) override;
  void copyFrom(const Node& source) override;

 protected:
  std::shared_ptr<Node> blank() const override;

 private:
  void drawPart(Canvas& canvas, const FramePainter& painter) const;

  bool reversed_ = false;
  float percentage_ = 0;
};

}  // namespace engine
