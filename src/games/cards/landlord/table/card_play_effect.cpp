/*
 * Plays the voice and the animation that go with a play or a call. Both are chosen by the same
 * effect number: it indexes kVoices for the sound and selects a show or a row of kBanners for the
 * picture. A new show clears the layer first, then starts all its pictures at once, each with its
 * own timed sequence. One of them ends the show by clearing the layer, except for the bomb, whose
 * pieces see to themselves, so the frame counts have to be kept in step.
 */
#include "games/cards/landlord/table/card_play_effect.h"

#include <iterator>
#include <span>
#include <string>

#include "core/format.h"
#include "core/music_mgr.h"
#include "core/resource_mgr.h"
#include "ui/kit/effects.h"

namespace act = engine::act;
using engine::Vec2;

namespace {

// Lengths are counted in frames of 1/24 second; 12 frames last half a second.
constexpr double kFrame = 1 / 24.0;

// The values are row numbers of kVoices, so they must follow its order. kSpring, 27, lies just
// past the 27 rows: it has a picture but no voice.
enum Effect : int {
  kGrab = 3,
  kSingle = 5,
  kPair = 6,
  kRocket = 7,
  kBomb = 8,
  kPlaneBanner = 15,
  kFourTwo = 16,
  kPlaneWings = 17,
  kFourPairs = 18,
  kShowCards = 26,
  kSpring = 27,
};

// Those that say more than one thing say it in turn.
constexpr const char* kVoices[][3] = {
    {"call_bujiao_0.ogg", "call_bujiao_1.ogg", "call_bujiao_0.ogg"},
    {"call_jiaodizhu.ogg"},
    {"call_buqiang_0.ogg"},
    {"call_qiangdizhu_0.ogg", "call_qiangdizhu_1.ogg"},
    {"play_guo_0.ogg", "play_guo_1.ogg", "play_guo_0.ogg"},
    {},
    {},
    {"play_rocket.ogg"},
    {"play_bomb.ogg"},
    {"play_3zhang.ogg"},
    {"play_3dai1.ogg"},
    {"play_3dai2.ogg"},
    {"play_shunzi.ogg"},
    {"play_liandui.ogg"},
    {"play_feiji.ogg"},
    {"play_feiji.ogg"},
    {"play_4dai2.ogg"},
    {"play_feiji.ogg"},
    {"play_4dai2.ogg"},
    {"card_guanshang.ogg"},
    {"card_yasi.ogg"},
    {"card_dani.ogg"},
    {"play_onlyonecard_0.ogg", "play_onlyonecard_1.ogg", "play_onlyonecard_0.ogg"},
    {"play_onlytwocard_0.ogg"},
    {"win.ogg"},
    {"fail.ogg"},
    {"call_mingpai_0.ogg", "call_mingpai_1.ogg"},
};

// A star that pops up and fades; times in frames.
struct Pop {
  // Waits `delay`, grows to `first` in `grow` frames, settles at `second` in two more, then stays
  // and fades.
  int delay, grow;
  float first, second;
  int stays, fades;
  bool endsShow;
};
// The star that ends the show must not finish before the others. kB takes 1 + 4 + 2 + 12 + 4 = 23
// frames, and none of the stars beside it takes longer; kI, also 23, does the same for the plane.
constexpr Pop kA{2, 4, 1.2f, 0.9f, 12, 3, false}, kB{1, 4, 1.3f, 0.8f, 12, 4, true},
    kC{0, 4, 1.3f, 1.1f, 14, 3, false}, kD{2, 4, 1.6f, 1.4f, 12, 3, false},
    kE{0, 4, 0.7f, 0.4f, 13, 3, false}, kF{0, 3, 1.8f, 1.4f, 10, 4, false}, kG{2, 4, 1.1f, 0.7f, 6, 3, false},
    kH{1, 4, 1.5f, 1.1f, 7, 4, false}, kI{2, 4, 1.2f, 0.9f, 10, 5, true};

struct Star {
  Vec2 offset;
  Pop pop;
};
struct Banner {
  int effect;
  const char* picture;
  bool slides;  // through the middle; else it pops up there
  // Only the first `count` are used; a row with three leaves the last one at its defaults.
  std::array<Star, 4> stars;
  int count;
};
constexpr Banner kBanners[] = {
    {10, "ddz_img_3with1.png", false, {{{{185, -71}, kB}, {{136, 70}, kC}, {{-60, 108}, kA}}}, 3},
    {11, "ddz_img_3with2.png", false, {{{{-62, -106}, kA}, {{191, -14}, kB}, {{-162, 66}, kC}}}, 3},
    {12, "ddz_img_progression.png", true, {{{{-110, -19}, kC}, {{155, -11}, kB}, {{4, 85}, kD}}}, 3},
    {13, "ddz_img_pair.png", true, {{{{-136, -82}, kA}, {{121, -35}, kB}, {{-59, 35}, kC}}}, 3},
    {kPlaneBanner, "", false, {{{{18, -146}, kF}, {{283, -97}, kG}, {{166, 73}, kH}, {{-157, 17}, kI}}}, 4},
    {kFourTwo,
     "ddz_img_4with2.png",
     false,
     {{{{-129, -46}, kA}, {{154, -111}, kB}, {{62, 65}, kC}, {{-239, 42}, kE}}},
     4},
};
// Taken by a star's place in its banner, so a banner can't have more stars than there are turns.
constexpr std::array<float, 4> kStarTurns{-19, 16, -16, -13};

struct Flower {
  Vec2 offset;
  float from;
  int delay, grows;
  float to;
  bool endsShow = false;
};
// The flower that ends the show is one of the two slowest, full after 5 + 10 = 15 frames; just one
// may have the flag.
constexpr Flower kFlowers[] = {
    {{-115, 3}, 0.25f, 4, 8, 1},    {{-65, 28}, 0.25f, 2, 6, 1},        {{-89, -40}, 0.16f, 6, 5, 0.6f},
    {{123, 11}, 0.16f, 9, 5, 0.6f}, {{76, -38}, 0.25f, 5, 10, 1, true}, {{46, 40}, 0.16f, 3, 5, 0.6f},
    {{14, -11}, 0.25f, 5, 10, 1},
};

// Null for an effect without a banner. execCommonEffect and addStars use the result unchecked, so
// they may run only for effects that playEffect has tested.
const Banner* bannerOf(int effect) {
  for (const Banner& banner : kBanners)
    if (banner.effect == effect) return &banner;
  return nullptr;
}

engine::Action scale(int frames, float factor) {
  return act::scaleTo(frames * kFrame, factor);
}

engine::Action wait(int frames) {
  return act::wait(frames * kFrame);
}

std::string voiceOf(int effect, int value, int heard, Random& random) {
  if (effect == kSingle) return formatText("one_poker_%d.ogg", value % 15);
  if (effect == kPair) return formatText("two_poker_%d.ogg", value % 13);
  const auto& voices = kVoices[effect];
  // Needs its own rule to alternate strictly: taken by three, the empty third place would fall
  // back to the first voice, which would then be heard twice in a row.
  if (effect == kGrab) return voices[heard % 2];
  if (effect == kShowCards) return voices[random.below(2)];
  // A missing voice falls back to the first, so rows with a single file repeat it each time.
  return voices[heard % 3] ? voices[heard % 3] : voices[0];
}

}  // namespace

void CardPlayEffect::play(eCardEffect effect, int value) {
  // Ranks come in counted from 1 and the files count from 0: a single of value 3 plays
  // one_poker_2.ogg.
  playSound(static_cast<int>(effect), value - 1);
  playEffect(static_cast<int>(effect));
}

void CardPlayEffect::playSound(int effect, int value) {
  // Must precede the access to heard_, since numbers without a row, such as kSpring, come here
  // too.
  if (effect < 0 || effect >= static_cast<int>(std::size(kVoices))) return;
  int& heard = heard_[static_cast<std::size_t>(effect)];
  MusicMgr::getInstance().playSoundEffet(voiceOf(effect, std::max(value, 0), heard++, random_), false,
                                         kSoundLandlord, true);
}

void CardPlayEffect::playEffect(int effect) {
  // Four with two pairs borrows the banner of four with two; its voice was already chosen by its
  // own row.
  if (effect == kFourPairs) effect = kFourTwo;
  const bool isShow =
      effect == kRocket || effect == kBomb || effect == kPlaneWings || effect == kSpring || bannerOf(effect);
  // Leaving before the layer is cleared lets a running show go on when something without a
  // picture, such as a pass, comes in between.
  if (!isShow) return;
  removeChildren();
  if (effect == kRocket) return execRocketEffect();
  if (effect == kBomb) return bombEffect();
  if (effect == kPlaneWings) return execPlaneWingsEffect();
  if (effect == kSpring) return execSpringEffect();
  execCommonEffect(effect);
}

std::shared_ptr<engine::Sprite> CardPlayEffect::addPicture(Vec2 at, const char* file) {
  return effects::addPicture(*this, at, file);
}

engine::Action CardPlayEffect::clearLayer() {
  // Takes away all pictures, the one whose sequence runs it included, so it belongs at the end of
  // the longest sequence.
  return act::call([this] { removeChildren(); });
}

// Up to the middle, a moment of rest, and away.
void CardPlayEffect::execRocketEffect() {
  const float middle = size().width / 2;
  const auto flame = addPicture({middle, -37}, "ddz_img_rocket_fire.png");
  const auto rocket = addPicture({middle, 100}, "ddz_img_rocket.png");
  // Rocket and flame part in between but both climb 873 in 29 frames: 393 + 60 + 420 here, 393 -
  // 16 - 19 + 515 for the flame. A change to one needs its match in the other.
  rocket->run(act::sequence({act::moveBy(10 * kFrame, {0, 393}), wait(8), act::moveBy(6 * kFrame, {0, 60}),
                             act::moveBy(5 * kFrame, {0, 420}), clearLayer()}));
  flame->run(act::sequence({act::moveBy(10 * kFrame, {0, 393}), wait(5), act::moveBy(3 * kFrame, {0, -16}),
                            act::moveBy(3 * kFrame, {0, -19}), act::moveBy(8 * kFrame, {0, 515})}));
  // Runs alongside the flame's movement: seven flickers of two frames, then a flare while the
  // rocket gathers speed.
  flame->run(act::sequence({act::repeat(act::sequence({scale(1, 0.9f), scale(1, 1)}), 7), scale(3, 2),
                            act::scaleTo(3 * kFrame, 1, 1.7f), scale(8, 1)}));
}

void CardPlayEffect::bombEffect() {
  static constexpr Vec2 kLands{640, 360};
  constexpr double kShake = 2 * kFrame, kFalls = 14 * kFrame;
  const auto bomb = addPicture({640, 532}, "ddz_bomb.png");
  bomb->setScale(5);
  bomb->setRotation(-40);
  bomb->setOpacity(120);
  // Ends where it began, so that repeating it doesn't shift the bomb from where it landed.
  const auto shake = act::sequence({act::moveBy(kShake, {0, 40}), act::moveBy(kShake, {0, -40})});
  const auto explode = [this] {
    constexpr int kFrames = 13;
    const auto fire = effects::playFrames(
        *this, kLands, engine::makeAnimation("building_boom_%d.png", 0, kFrames - 1, 1 / 12.0));
    fire->setBlend(engine::Blend::additive);
  };
  // The bomb lands after 4 + 14 frames and shakes for 8. It then removes only itself, since
  // clearing the layer would take the explosion with it.
  bomb->run(act::sequence({wait(4),
                           act::together({act::scaleTo(kFalls, 1), act::fadeTo(kFalls, 255),
                                          act::moveTo(kFalls, kLands), act::rotateTo(kFalls, 0)}),
                           act::repeat(shake, 2), act::hide(), act::call(explode), act::removeSelf()}));
}

void CardPlayEffect::execPlaneWingsEffect() {
  const Vec2 middle{size().width / 2, size().height / 2};
  const auto plane = addPicture({}, "ddz_img_plane.png");
  const float width = plane->size().width;
  // Starts outside the right edge; the moves below have negative x and carry it to the left.
  plane->setPosition(size().width + width / 2, middle.y + 72);
  // A child of the plane, so it follows the plane's moves and scaling without steps of its own.
  const auto flame = effects::addPicture(*plane, {width / 2 + width / 5, plane->size().height / 2 + 30},
                                         "ddz_img_plane_fire.png");
  flame->setZ(-1);
  // Anchored at its left end, the flame grows to the right, away from the direction of flight.
  flame->setAnchor(0, 0.5f);
  flame->setScale(0.15f, 1);
  flame->setVisible(false);
  // Lights at frame 19 and is full at 23, just as the plane's slow 22 frames give way to the fast
  // last 8.
  flame->run(act::sequence({wait(19), act::show(), act::scaleTo(4 * kFrame, 1, 1)}));
  plane->run(act::sequence({act::together({act::moveBy(22 * kFrame, {-579, -60}), scale(22, 1.4f)}),
                            act::together({act::moveBy(8 * kFrame, {-969, -12}), scale(8, 1)})}));
  const auto text = addPicture({middle.x, middle.y - 60}, "ddz_img_plane_wings_text.png");
  text->setScale(0.2f);
  text->setVisible(false);
  // 9 + 5 + 2 + 10 + 4 = 30 frames, the same as the plane's 22 + 8, so the layer is cleared when
  // the plane is through.
  text->run(act::sequence(
      {wait(9), act::show(), scale(5, 1.1f), scale(2, 1), wait(10), act::fadeOut(4 * kFrame), clearLayer()}));
}

void CardPlayEffect::execSpringEffect() {
  constexpr int kStays = 14;
  const Vec2 middle{size().width / 2, size().height / 2};
  const auto word = addPicture(middle, "ddz_img_spring.png");
  // Keeps the word above the flowers, which are added after it.
  word->setZ(1);
  word->setScale(2.5f);
  word->setOpacity(0);
  word->run(act::together({act::fadeIn(5 * kFrame), scale(5, 1)}));
  for (const Flower& each : kFlowers) {
    const auto flower = addPicture(middle + each.offset, "ddz_img_flower.png");
    flower->setScale(each.from);
    flower->setOpacity(0);
    // The flower with endsShow clears the layer at 5 + 10 + 14 = 29 frames; the others end on an
    // empty action and stay until then.
    flower->run(act::sequence(
        {wait(each.delay), act::together({act::fadeIn(each.grows * kFrame), scale(each.grows, each.to)}),
         each.endsShow ? act::sequence({wait(kStays), clearLayer()}) : engine::Action()}));
  }
}

void CardPlayEffect::execCommonEffect(int effect) {
  const Banner& banner = *bannerOf(effect);
  const Vec2 middle{size().width / 2, size().height / 2};
  const bool isPlane = effect == kPlaneBanner;
  const auto picture = addPicture(middle, isPlane ? "ddz_img_plane.png" : banner.picture);
  // The plane's text is a child of the picture; without this it wouldn't fade along with it.
  picture->setPassesOpacity(true);
  if (isPlane) {
    const engine::Size plane = picture->size();
    effects::addPicture(*picture, {plane.width, plane.height / 2 - plane.width / 5},
                        "ddz_img_plane_text.png");
  }
  // The stars also clear the layer at the end, so a banner without them would stay.
  addStars(effect);
  if (banner.slides) {
    constexpr float kWay = 300;
    picture->setPosition(middle - Vec2{kWay, 0});
    picture->setOpacity(0);
    // In, rest and out take 3 + 17 + 3 = 23 frames, as long as the star that ends the show.
    picture->run(
        act::sequence({act::together({act::moveBy(3 * kFrame, {kWay, 0}), act::fadeIn(3 * kFrame)}), wait(17),
                       act::together({act::moveBy(3 * kFrame, {kWay + 10, 0}), act::fadeOut(3 * kFrame)})}));
  } else {
    picture->setScale(0.2f);
    // Popping up takes 1 + 6 + 2 + 11 + 3 = 23 frames as well; the plane grows faster and fades
    // more slowly.
    picture->run(act::sequence({wait(1), scale(isPlane ? 4 : 6, 1.3f), scale(2, 1), wait(isPlane ? 12 : 11),
                                act::fadeOut((isPlane ? 5 : 3) * kFrame)}));
  }
}

void CardPlayEffect::addStars(int effect) {
  const Banner& banner = *bannerOf(effect);
  const Vec2 middle{size().width / 2, size().height / 2};
  for (int i = 0; i < banner.count; ++i) {
    const auto& [offset, pop] = banner.stars[static_cast<std::size_t>(i)];
    const auto star = addPicture(middle + offset, "ddz_img_comm_star.png");
    // Hidden until its delay is over, or the small star would be seen waiting.
    star->setVisible(false);
    star->setScale(0.2f);
    star->setRotation(kStarTurns[static_cast<std::size_t>(i)]);
    star->run(act::sequence({wait(pop.delay), act::show(), scale(pop.grow, pop.first), scale(2, pop.second),
                             wait(pop.stays), act::fadeOut(pop.fades * kFrame),
                             pop.endsShow ? clearLayer() : engine::Action()}));
  }
}
