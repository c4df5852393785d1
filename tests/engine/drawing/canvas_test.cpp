// What is drawn, looked at pixel by pixel.
#include "engine/drawing/canvas.h"

#include <cmath>

#include "engine/text.h"
#include "tests/engine/drawing/drawing_test.h"

using namespace engine;

namespace {

// Builds small scenes of boxes, sprites, clips and texts, has the stage draw them, and compares
// chosen pixels with colours worked out by hand. The fixture has the offscreen window open and
// `scene` shown before a test body starts; a test then adds nodes, calls stage.frames() so that
// they are drawn, and reads places back through colorAt. Places are in design units with y
// pointing up, and a pixel reads as "red green blue". Black means that nothing was drawn there.
// Two tests also count draw calls, because joining neighbours must save calls without changing
// what is seen.
constexpr Color kRed{255, 0, 0}, kGreen{0, 255, 0}, kBlue{0, 0, 255};
const std::string kRedPixel = "255 0 0", kGreenPixel = "0 255 0", kBluePixel = "0 0 255", kNothing = "0 0 0";

// The area's x and y are the lower left corner of the box, whereas a sprite is placed by its
// middle unless its anchor is changed.
std::shared_ptr<ColorLayer> box(Color color, Rect area) {
  auto layer = make<ColorLayer>(color, 255, Size{area.width, area.height});
  layer->setPosition(area.x, area.y);
  return layer;
}

}  // namespace

class Drawing : public DrawingTest {};

TEST_F(Drawing, BlendsPicturesMultipliedByTheirAlpha) {
  // Alpha 128 of 255 is about a half, so the picture adds 100 50 0 and lets half of the blue 100
  // behind it through: 100 50 50.
  write("half.png", pngBytes(10, 10, [](int, int) -> Rgba { return {200, 100, 0, 128}; }));
  scene->add(box({0, 0, 100}, {0, 0, 500, 100}));
  const auto sprites = [&] {
    std::vector<std::shared_ptr<Sprite>> sprites;
    for (int i = 0; i < 5; ++i)
      sprites.push_back(add(make<Sprite>("half.png"), {20.0f + 20 * static_cast<float>(i), 50}));
    return sprites;
  }();
  // Additive keeps the whole background and puts the same 100 50 0 on top, hence 100 50 100 at x =
  // 40.
  sprites[1]->setBlend(Blend::additive);
  // Grey weighs the channels by brightness: 0.299 × 100 + 0.587 × 50 is about 59, and the blue
  // also gets the 50 from behind, giving 59 59 109.
  sprites[2]->setGrey(true);
  // The second argument sets the weights of the channels. Here just blue counts, which the picture
  // has none of, so it turns black and leaves 0 0 50 of the background.
  sprites[3]->setGrey(true, {0, 0, 1});
  sprites[4]->setOpacity(0);
  stage.frames();
  EXPECT_EQ(colorAt({20, 50}), "100 50 50");
  EXPECT_EQ(colorAt({40, 50}), "100 50 100");
  EXPECT_EQ(colorAt({60, 50}), "59 59 109");
  EXPECT_EQ(colorAt({80, 50}), "0 0 50");
  EXPECT_EQ(colorAt({100, 50}), "0 0 100");
}

TEST_F(Drawing, ClipsWithinEachOtherInStretchedTurnedAndMirroredPlaces) {
  struct Case {
    float scaleX, scaleY, rotation;
    std::vector<Vec2> inside, outside;
  };
  // The outer clip is 100 × 100 at (300, 300); the inner one leaves its left half.
  const Case cases[] = {{1, 1, 0, {{310, 310}, {345, 395}}, {{355, 350}, {295, 350}, {320, 405}}},
                        {2, 0.5f, 0, {{310, 310}, {395, 345}}, {{405, 320}, {350, 355}, {295, 320}}},
                        {-1, 1, 0, {{295, 310}, {255, 390}}, {{305, 350}, {245, 350}}},
                        {1, 1, 45, {{305, 300}, {330, 320}}, {{300, 320}, {400, 305}, {330, 350}}}};
  for (const Case& one : cases) {
    auto outer = add(make<Clip>(), {300, 300});
    outer->setSize({100, 100});
    outer->setScale(one.scaleX, one.scaleY);
    outer->setRotation(one.rotation);
    auto inner = make<Clip>();
    inner->setSize({100, 300});
    // Seen from the outer clip the inner one spans x from -50 to 50, and is taller than it. What
    // both leave is x from 0 to 50, so neither may replace the other.
    inner->setPosition(-50, -100);
    // The box reaches far past both clips, so each edge that is seen comes from clipping and not
    // from the end of the content.
    inner->add(box(kGreen, {-500, -500, 1000, 1000}));
    outer->add(inner);
    stage.frames();
    for (const Vec2 place : one.inside) EXPECT_EQ(colorAt(place), kGreenPixel) << place.x << " " << place.y;
    for (const Vec2 place : one.outside) EXPECT_EQ(colorAt(place), kNothing) << place.x << " " << place.y;
    // Without this the green of one case would still be there when the next case looks for black.
    outer->removeSelf();
  }
}

TEST_F(Drawing, ClipsByCirclesAndPicturesAndTheirOutside) {
  // The right half is not transparent but has alpha 100, and is still expected to count as outside
  // the stencil.
  write("left.png", pngBytes(40, 40, [](int x, int) -> Rgba { return {9, 9, 9, x < 20 ? 255 : 100}; }));
  const auto clip = [&](float x, const std::function<void(Clip&)>& shape, bool inverted) {
    auto node = add(make<Clip>(), {x, 100});
    shape(*node);
    // Inverted, a clip shows its content where the shape is not. The corner (102, 102) lies about
    // 25 from the centre of a circle of radius 20, so it is green there and black in the plain
    // clip.
    node->setInverted(inverted);
    node->add(box(kGreen, {0, 0, 40, 40}));
    return node;
  };
  const auto circle = [](Clip& node) { node.setCircle({20, 20}, 20); };
  const auto picture = [](Clip& node) { node.setStencil(pictures::frame("left.png"), {20, 20}); };
  clip(0, circle, false);
  clip(100, circle, true);
  clip(200, picture, false);
  auto last = clip(300, picture, true);
  auto within = make<Clip>();  // of what the picture leaves, only the lower half
  within->setSize({100, 20});
  within->setInverted(true);
  within->add(box(kRed, {0, 0, 40, 40}));
  // An inverted clip inside an inverted clip: the picture leaves x from 320 to 340, and the inner
  // clip takes away y from 100 to 120. So (330, 130) is red while (330, 110) keeps the green
  // beneath.
  last->add(within);
  // Drawn after the clips and outside them, this box would be missing if a clip stayed in force
  // after its node.
  scene->add(box(kBlue, {400, 100, 40, 40}));
  stage.frames();

  const std::pair<Vec2, std::string> expected[] = {
      {{20, 120}, kGreenPixel},  {{2, 102}, kNothing},    {{120, 120}, kNothing}, {{102, 102}, kGreenPixel},
      {{210, 120}, kGreenPixel}, {{230, 120}, kNothing},  {{310, 130}, kNothing}, {{330, 110}, kGreenPixel},
      {{330, 130}, kRedPixel},   {{420, 120}, kBluePixel}};
  for (const auto& [place, color] : expected) EXPECT_EQ(colorAt(place), color) << place.x << " " << place.y;
}

TEST_F(Drawing, JoinsNeighboursAndKeepsTheirOrder) {
  write("red.png", pngBytes(20, 20, [](int, int) -> Rgba { return {255, 0, 0, 255}; }));
  write("green.png", pngBytes(20, 20, [](int, int) -> Rgba { return {0, 255, 0, 255}; }));
  write("blue.png", pngBytes(300, 20, [](int, int) -> Rgba { return {0, 0, 255, 255}; }));
  // The first three sprites go in one call, additive blending included, the blue one needs its
  // own, and the last red one a third.
  add(make<Sprite>("green.png"), {100, 100});
  add(make<Sprite>("red.png"), {100, 100});
  add(make<Sprite>("red.png"), {115, 100})->setBlend(Blend::additive);
  add(make<Sprite>("blue.png"), {110, 100})->setSize({20, 20});  // too large to share its texture
  // It spans x from 115 to 135, over the blue one's 100 to 120. Joined to the earlier reds to save
  // a call, it would be drawn too soon and (117, 100) would be blue.
  add(make<Sprite>("red.png"), {125, 100});
  stage.frames();
  EXPECT_EQ(window::drawCalls(), 3u);
  EXPECT_EQ(colorAt({105, 100}), kBluePixel);
  EXPECT_EQ(colorAt({117, 100}), kRedPixel);
}

// Places of pictures that have gone are used again, else a second texture would be needed soon.
TEST_F(Drawing, SmallPicturesShareATextureAndShowNothingOfEachOther) {
  const Color colors[] = {kRed, kGreen, kBlue};
  const std::string expected[] = {kRedPixel, kGreenPixel, kBluePixel};
  constexpr int kPictures = 44;
  for (int round = 0; round < 40; ++round) {
    for (int i = 0; i < kPictures; ++i) {
      // Sizes run from 1 to 256 and differ from round to round, so that freed places rarely fit
      // the next picture exactly. In round 0 picture 1 is 68 × 92.
      const int width = 1 + (i * 67 + round * 31) % 256, height = 1 + (i * 91 + round * 57) % 256;
      const Color color = colors[i % 3];
      std::string rgba;
      for (int pixel = 0; pixel < width * height; ++pixel)
        rgba.append(
            {static_cast<char>(color.r), static_cast<char>(color.g), static_cast<char>(color.b), '\xFF'});
      // All pictures are made under the same name, and still each sprite must show its own colour.
      const auto sprite = add(make<Sprite>(pictures::wholeFrame(pictures::make("one", width, height, rgba))),
                              {20.0f + static_cast<float>(i) * 25, 100});
      sprite->setSize({20, 20});
    }
    stage.frames();
    ASSERT_EQ(window::drawCalls(), 1u) << round;
    // Both corners are the outermost pixels of the 20 × 20 sprite. A neighbour in the shared
    // texture would bleed in there first.
    for (int i = 0; i < kPictures; ++i)
      for (const Vec2 corner : {Vec2{10, 90}, {29, 109}})
        ASSERT_EQ(colorAt(corner + Vec2{static_cast<float>(i) * 25, 0}), expected[i % 3])
            << round << " " << i;
    // Dropping the sprites lets go of their pictures, and a frame passes with the scene empty
    // before the next round asks for room.
    scene->removeChildren();
    stage.frames();
  }
}

TEST_F(Drawing, KeepsBordersAndMirrorsPictures) {
  write("frame.png", pngBytes(9, 9, [](int x, int y) -> Rgba {
          return x < 3 && y < 3 ? Rgba{255, 0, 0, 255} : x > 5 ? Rgba{0, 0, 255, 255} : Rgba{0, 255, 0, 255};
        }));
  const auto sprite = add(make<Sprite>("frame.png"), {100, 100});
  sprite->setNineSlice(true);
  // The sprite spans 55 to 145 both ways and its borders stay 3 wide. Plainly stretched, the red
  // corner would be 30 wide and cover (80, 120), which must be green.
  sprite->setSize({90, 90});
  stage.frames();
  EXPECT_EQ(colorAt({56, 143}), kRedPixel);
  EXPECT_EQ(colorAt({80, 120}), kGreenPixel);
  EXPECT_EQ(colorAt({143, 100}), kBluePixel);
  // Flipped both ways, the red corner moves from the top left to the bottom right, and the blue
  // side from right to left.
  sprite->setFlip(true, true);
  stage.frames();
  EXPECT_EQ(colorAt({143, 56}), kRedPixel);
  EXPECT_EQ(colorAt({56, 100}), kBluePixel);
}

TEST_F(Drawing, SweepsClockwiseFromTheTop) {
  write("green.png", pngBytes(40, 40, [](int, int) -> Rgba { return {0, 255, 0, 255}; }));
  const auto sweep = add(make<Sweep>(), {100, 100});
  ASSERT_TRUE(sweep->setPicture("green.png"));
  // NaN passes through ordinary range checks, since comparisons with it are false, so it has to
  // end up as 0.
  sweep->setPercentage(NAN);
  EXPECT_EQ(sweep->percentage(), 0);
  // 30 percent is 108° from the top. (117, 95) lies at about 106° and is just inside, (110, 85) at
  // about 146° is outside.
  sweep->setPercentage(30);
  stage.frames();
  EXPECT_EQ(colorAt({110, 110}), kGreenPixel);
  EXPECT_EQ(colorAt({117, 95}), kGreenPixel);
  EXPECT_EQ(colorAt({110, 85}), kNothing);
  EXPECT_EQ(colorAt({90, 110}), kNothing);
}

TEST_F(Drawing, ShowsTheSameAfterALostContext) {
  write("red.png", pngBytes(20, 20, [](int, int) -> Rgba { return {255, 0, 0, 255}; }));
  add(make<Sprite>("red.png"), {100, 100});
  // The length is given because the bytes begin with a zero, at which a plain literal would end.
  const std::string green{"\0\xFF\0\xFF", 4};
  add(make<Sprite>(pictures::wholeFrame(pictures::make("green", 1, 1, green))), {200, 100})
      ->setSize({20, 20});
  // Together the three nodes cover a picture from a file, one from memory and letters. Full blocks
  // are used so that the middle of the text is solid white.
  const auto label = add(make<Text>("████", 20.0f), {300, 100});
  // Drawn once before the loss, so that there is something on the graphics side to lose.
  stage.frames();
  window::loseContext();
  stage.frames();
  EXPECT_EQ(colorAt({100, 100}), kRedPixel);
  EXPECT_EQ(colorAt({200, 100}), kGreenPixel);
  EXPECT_EQ(colorAt({300, 100}), "255 255 255");
}

TEST_F(Drawing, SavesWhatIsShown) {
  scene->add(box({10, 20, 30}, {0, 0, 1136, 320}));
  stage.frames();
  ASSERT_TRUE(window::savePicture(stage.folder() + "shots/one.png"));
  const auto shot = add(make<Sprite>("shots/one.png"), {568, 320});
  EXPECT_EQ(shot->size(), kDesign);
  // The box fills the lower half, so the turned shot has it in the upper half. The shot also
  // covers the real box, still in the scene, and (500, 100) is black just because the saved black
  // is opaque.
  shot->setFlip(false, true);
  stage.frames();
  EXPECT_EQ(colorAt({500, 600}), "10 20 30");
  EXPECT_EQ(colorAt({500, 100}), kNothing);
}
