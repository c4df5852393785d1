/*
 * Emits particles as a property list describes and moves them every frame. init() reads the list
 * into a ParticleStyle, which copies of the node share. From it, born() picks the values of each
 * particle at random, with rates that carry size, spin and colour to their end values within its
 * life. Once the node has entered, advance() runs each frame: it moves the living, emits new ones
 * and may at last remove the node. Each particle remembers where the emitter was at its birth, so
 * draw() can leave it behind when the emitter moves.
 */
#include "engine/particles.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <random>

#include "engine/drawing/canvas.h"
#include "engine/drawing/frame_painter.h"
#include "engine/services/property_list.h"
#include "engine/services/report.h"
#include "engine/timers.h"

namespace engine {
namespace {

constexpr float kMostParticles = 2000;
// Lifespans are divisors, for the rate of emission and for the rates of change, so they are kept
// above 0.
constexpr float kShortestLife = 0.01f;  // seconds
constexpr float kRadians = std::numbers::pi_v<float> / 180;

using Channels = std::array<float, 4>;  // red, green, blue, alpha: 0 to 1

// A value with what it may differ by, either way.
struct Spread {
  float middle = 0, most = 0;
  // Evenly spread: a middle of 10 and a most of 3 give values from 7 to 13. All spreads share one
  // generator, seeded at the first pick.
  float pick() const {
    static std::minstd_rand random(std::random_device{}());
    return middle + most * std::uniform_real_distribution<float>(-1, 1)(random);
  }
};

struct SpreadColor {
  std::array<Spread, 4> channels;
  Channels pick() const {
    Channels color;
    for (size_t i = 0; i < color.size(); ++i) color[i] = std::clamp(channels[i].pick(), 0.0f, 1.0f);
    return color;
  }
};

}  // namespace

struct ParticleStyle {
  FramePtr frame;
  DrawMode mode;
  float most = 0;       // at once
  double duration = 0;  // below 0: for ever
  Spread life, angle, speed, x, y, radial, tangential;
  Spread startSize, endSize, startSpin, endSpin;
  SpreadColor startColor, endColor;
  Vec2 gravity;
};

struct Particles::Particle {
  Vec2 origin;               // where the emitter was at its birth, in design space
  Vec2 place, velocity;      // from there, in local points
  float radial, tangential;  // accelerations away from the emitter and across
  // The rates here and below are changes a second.
  float size, sizeRate, spin, spinRate;
  Channels color, colorRate;
  float left;  // seconds to live
};

namespace {

// Reads a pair of keys, such as "angle" and "angleVariance".
Spread readSpread(const Property& list, const std::string& key, const std::string& variance = "Variance") {
  return {list[key].number(), list[key + variance].number()};
}

// Reads a pair of keys for each channel, such as "startColorRed" and "startColorVarianceRed".
SpreadColor readColor(const Property& list, const std::string& key) {
  SpreadColor color;
  constexpr const char* kNames[] = {"Red", "Green", "Blue", "Alpha"};
  for (size_t i = 0; i < 4; ++i)
    color.channels[i] = {list[key + "Color" + kNames[i]].number(),
                         list[key + "ColorVariance" + kNames[i]].number()};
  return color;
}

std::shared_ptr<const ParticleStyle> readStyle(const std::string& plist) {
  constexpr float kAddsToTheScreen = 1;
  const PropertyList file(plist);
  if (!file) return nullptr;
  const Property list = file.root();
  auto style = std::make_shared<ParticleStyle>();
  style->frame = pictures::frame(list["textureFileName"].text());
  style->most = std::clamp(list["maxParticles"].number(), 0.0f, kMostParticles);
  style->life = readSpread(list, "particleLifespan");
  // Refused before the rest is read: emit() divides by the lifespan, draw() needs the frame, and
  // with less than one particle at once none would be born.
  if (!style->frame || style->most < 1 || !(style->life.middle > 0)) {
    report("nothing to emit in " + plist);
    return nullptr;
  }
  // Of the blend settings only the destination is read; any value but 1 means normal blending.
  style->mode.blend =
      list["blendFuncDestination"].number() == kAddsToTheScreen ? Blend::additive : Blend::normal;
  style->life.middle = std::max(style->life.middle, kShortestLife);
  style->duration = list["duration"].number(-1);
  style->angle = readSpread(list, "angle");
  style->speed = readSpread(list, "speed");
  // The middle is 0, so particles are born around the node itself: a variance of 10 scatters them
  // from -10 to 10.
  style->x = {0, list["sourcePositionVariancex"].number()};
  style->y = {0, list["sourcePositionVariancey"].number()};
  style->gravity = {list["gravityx"].number(), list["gravityy"].number()};
  style->radial = {list["radialAcceleration"].number(), list["radialAccelVariance"].number()};
  style->tangential = {list["tangentialAcceleration"].number(), list["tangentialAccelVariance"].number()};
  style->startSize = readSpread(list, "startParticleSize");
  style->endSize = readSpread(list, "finishParticleSize");
  // A negative end size stands for the start size. Both then have the same spread, but each is
  // still picked on its own.
  if (style->endSize.middle < 0) style->endSize = style->startSize;
  style->startSpin = readSpread(list, "rotationStart");
  style->endSpin = readSpread(list, "rotationEnd");
  style->startColor = readColor(list, "start");
  style->endColor = readColor(list, "finish");
  return style;
}

}  // namespace

// Defined here, as is the destructor, because Particle is complete only in this file and the list
// of particles needs that.
Particles::Particles() = default;
Particles::~Particles() = default;

bool Particles::init(const std::string& plist) {
  style_ = readStyle(plist);
  if (style_) start();
  return style_ != nullptr;
}

// Begins the emission anew. Particles already in the air fly on, and without a style nothing
// starts.
void Particles::start() {
  emitting_ = style_ != nullptr;
  age_ = 0;
  owed_ = 0;
}

int Particles::count() const {
  return static_cast<int>(particles_.size());
}

void Particles::onEnter() {
  Node::onEnter();
  everyFrame(*this, 0, [this](double seconds) { advance(seconds); });
}

void Particles::advance(double seconds) {
  if (!style_) return;
  // Moving comes before emitting, so that newborn particles are first drawn at their birthplace
  // with their whole life ahead.
  move(static_cast<float>(seconds));
  if (emitting_) emit(seconds);
  // Waits for the last particle to die after the emission has ended. It comes last, as the node
  // may not outlive it.
  if (!emitting_ && particles_.empty() && removesItself_) removeSelf();
}

void Particles::move(float seconds) {
  // The test also does the ageing, once for each particle, so the loop below meets only the
  // living.
  std::erase_if(particles_, [seconds](Particle& particle) { return (particle.left -= seconds) <= 0; });
  for (Particle& particle : particles_) {
    const float distance = particle.place.length();
    // Right at the emitter there is no direction away from it, so only gravity pulls there.
    const Vec2 away = distance > 0 ? particle.place * (1 / distance) : Vec2{};
    // The tangential pull is the direction away turned by a quarter against the clock: (1, 0)
    // becomes (0, 1).
    const Vec2 pull = away * particle.radial + Vec2{-away.y, away.x} * particle.tangential + style_->gravity;
    particle.velocity = particle.velocity + pull * seconds;
    // Uses the velocity just changed, so the order of these two steps matters.
    particle.place = particle.place + particle.velocity * seconds;
    particle.size = std::max(0.0f, particle.size + particle.sizeRate * seconds);
    particle.spin += particle.spinRate * seconds;
    for (size_t i = 0; i < particle.color.size(); ++i) particle.color[i] += particle.colorRate[i] * seconds;
  }
}

// As many a second as keep the largest number in the air.
void Particles::emit(double seconds) {
  age_ += seconds;
  // With 100 at most and a life of 2 seconds, 50 are due each second. A frame of 0.01 seconds owes
  // half a particle, and the fraction is carried over to the next frame.
  owed_ += seconds * style_->most / style_->life.middle;
  const Vec2 origin = toDesign(Vec2{});
  for (; owed_ >= 1; --owed_)
    if (static_cast<float>(particles_.size()) < style_->most) particles_.push_back(born(origin));
  // Checked after the births, so a duration of 0 still emits what the first frame owes.
  if (style_->duration >= 0 && age_ >= style_->duration) emitting_ = false;
}

Particles::Particle Particles::born(Vec2 origin) const {
  const ParticleStyle& style = *style_;
  Particle particle{};
  particle.origin = origin;
  // The spread can reach 0 or less, and the rates below are divided by this.
  particle.left = std::max(style.life.pick(), kShortestLife);
  particle.place = {style.x.pick(), style.y.pick()};
  const float angle = style.angle.pick() * kRadians;
  // An angle of 0 points right and 90 points up.
  particle.velocity = Vec2{std::cos(angle), std::sin(angle)} * style.speed.pick();
  particle.radial = style.radial.pick();
  particle.tangential = style.tangential.pick();
  particle.size = std::max(0.0f, style.startSize.pick());
  // From size 10 to size 30 in 2 seconds makes 10 a second. Negative picks count as 0 at both
  // ends.
  particle.sizeRate = (std::max(0.0f, style.endSize.pick()) - particle.size) / particle.left;
  particle.spin = style.startSpin.pick();
  particle.spinRate = (style.endSpin.pick() - particle.spin) / particle.left;
  particle.color = style.startColor.pick();
  const Channels end = style.endColor.pick();
  for (size_t i = 0; i < end.size(); ++i)
    particle.colorRate[i] = (end[i] - particle.color[i]) / particle.left;
  return particle;
}

void Particles::draw(Canvas& canvas, const Look& look) {
  if (!style_) return;
  const Vec2 now = look.place({});
  for (const Particle& particle : particles_) {
    const float half = particle.size / 2, angle = particle.spin * kRadians;
    // Axes of the turned picture. Spin runs with the clock: at 90 its right side points down and
    // its top points right.
    const Vec2 across{std::cos(angle), -std::sin(angle)}, up{-across.y, across.x};
    // The lower left corner, placed so that the picture's centre lies on the particle and it turns
    // about its middle.
    const Vec2 corner = particle.place - (across + up) * half;
    Transform place = look.place * Transform{across.x, across.y, up.x, up.y, corner.x, corner.y};
    // If the emitter was at x = 100 at the birth and is now at 130, the particle is shifted by
    // -30.
    place.tx += particle.origin.x - now.x;  // those that fly stay in the scene while the emitter moves
    place.ty += particle.origin.y - now.y;
    const auto byte = [&](size_t channel, int above) {
      // Summed rates can carry a channel slightly past its range, hence the clamp. The result is
      // scaled by the node's own value: 0.5 under an opacity of 200 gives 100.
      return std::lround(std::clamp(particle.color[channel], 0.0f, 1.0f) * static_cast<float>(above));
    };
    const Color color{static_cast<uint8_t>(byte(0, look.color.r)),
                      static_cast<uint8_t>(byte(1, look.color.g)),
                      static_cast<uint8_t>(byte(2, look.color.b))};
    FramePainter(style_->frame, place, packColor(color, static_cast<int>(byte(3, look.opacity))),
                 {particle.size, particle.size})
        .draw(canvas, style_->mode);
  }
}

std::shared_ptr<Node> Particles::blank() const {
  return std::make_shared<Particles>();
}

void Particles::copyFrom(const Node& source) {
  Node::copyFrom(source);
  const auto* particles = dynamic_cast<const Particles*>(&source);
  if (!particles) return;
  // The style is shared, but the particles in the air are not taken over: the copy starts its
  // emission from the beginning.
  style_ = particles->style_;
  removesItself_ = particles->removesItself_;
  start();
}

}  // namespace engine
