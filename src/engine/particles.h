// Particles as a property list describes them. They end by themselves when the duration is over
// and the last one is gone.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/sprite.h"

namespace engine {

struct ParticleStyle;  // particles.cpp

class Particles : public Node {
 public:
  Particles();
  ~Particles() override;
  bool init() override { return true; }
  bool init(const std::string& plist);  // false for a missing or damaged description
  void start();
  void setRemovesItself(bool on) { removesItself_ = on; }
  int count() const;
  void copyFrom(const Node& source) override;
  void draw(Canvas& canvas, const Look& look) override;

 protected:
  void onEnter() override;
  std::shared_ptr<Node> blank() const override;

 private:
  struct Particle;
  void advance(double seconds);
  void move(float seconds);
  void emit(double seconds);
  Particle born(Vec2 origin) const;

  std::shared_ptr<const ParticleStyle> style_;
  std::vector<Particle> particles_;
  double age_ = 0, owed_ = 0;
  bool emitting_ = false, removesItself_ = false;
};

}  // namespace engine
