// Menu item, digits, shake and caret.
#include <gmock/gmock.h>

#include "engine/stage.h"
#include "tests/engine/stage_test.h"
#include "ui/dd_menu_item.h"
#include "ui/shake.h"
#include "ui/sprite_atlas.h"
#include "ui/text_caret.h"

using engine::Vec2;
using ::testing::ElementsAre;

namespace {

// The frame's size stays 40 by 10 for a turned strip too; only its area in the picture then has
// width and height exchanged.
engine::FramePtr strip(engine::Rect area, bool rotated) {
  auto frame = std::make_shared<engine::Frame>();
  frame->picture = engine::pictures::make("strip", 64, 64, std::string(64 * 64 * 4, '\xFF'));
  frame->area = area;
  frame->rotated = rotated;
  frame->size = {40, 10};
  return frame;
}

DDMenuItem::Sprite sprite() {
  return engine::make<engine::Sprite>(strip({0, 0, 40, 10}, false));
}

class PiecesTest : public StageTest {
 protected:
  PiecesTest() { stage.show(scene); }
  const std::shared_ptr<engine::Node> scene = std::make_shared<engine::Layer>();
};

}  // namespace

TEST_F(PiecesTest, AMenuItemShowsThatItIsPressedAndActsOnRelease) {
  // The places belong to a sprite of 40 by 10: {20, 5} is its middle, {20, 0} the middle of its
  // edge at y = 0, and {0, 0} means that it hasn't moved.
  const struct {
    MenuSelectedMode mode;
    float scaleX, scaleY;
    int opacity;
    Vec2 place;
  } cases[] = {{MenuSelectedMode::picture, 1, 1, 255, {0, 0}},
               {MenuSelectedMode::fade, 1, 1, 100, {0, 0}},
               {MenuSelectedMode::shrink, 0.95f, 0.95f, 255, {20, 5}},
               {MenuSelectedMode::shrinkAndFade, 0.95f, 0.95f, 100, {20, 5}},
               {MenuSelectedMode::squash, 1, 0.95f, 255, {20, 0}},
               {MenuSelectedMode::squashAndFade, 1, 0.95f, 100, {20, 0}}};
  for (const auto& one : cases) {
    int activated = 0;
    const auto item = DDMenuItem::create({sprite()}, [&](DDMenuItem&) { ++activated; }, one.mode);
    item->setPosition(100, 100);
    scene->add(item);
    const auto& normal = *item->getNormalSprite();
    stage.press(Vec2{100, 100});
    EXPECT_EQ(normal.scaleX(), one.scaleX);
    EXPECT_EQ(normal.scaleY(), one.scaleY);
    EXPECT_EQ(normal.opacity(), one.opacity);
    EXPECT_EQ(normal.position(), one.place);
    EXPECT_EQ(activated, 0);
    stage.release();
    EXPECT_EQ(normal.scaleY(), 1);
    EXPECT_EQ(normal.opacity(), 255);
    EXPECT_EQ(activated, 1);
    // Otherwise the item of the next case would lie on top of this one at the same place.
    item->removeSelf();
  }
}

TEST_F(PiecesTest, AMenuItemShowsThePictureOfItsState) {
  const auto item = DDMenuItem::create({sprite(), sprite(), sprite()});
  item->setPosition(100, 100);
  scene->add(item);
  const auto shown = [&] {
    return std::vector<bool>{item->getNormalSprite()->isVisible(), item->getSelectedSprite()->isVisible(),
                             item->getDisabledSprite()->isVisible()};
  };
  EXPECT_THAT(shown(), ElementsAre(true, false, false));
  stage.press(Vec2{100, 100});
  EXPECT_THAT(shown(), ElementsAre(false, true, false));
  // The press hasn't been released yet, so the disabled picture has to replace the selected one,
  // not just the normal one.
  item->setEnabled(false);
  EXPECT_THAT(shown(), ElementsAre(false, false, true));

  // With a single picture there is nothing to change to, and the item must not vanish when it is
  // disabled.
  const auto plain = DDMenuItem::create({sprite()});
  plain->setEnabled(false);
  EXPECT_TRUE(plain->getNormalSprite()->isVisible());
}

TEST(SpriteAtlas, CutsItsCellsOutOfThePackedStrip) {
  // The digit '2' is the third cell and begins 2 * 10 = 20 along the strip. Upright that is x = 10
  // + 20 = 30; in a rotated strip the length runs along y, which gives y = 20 + 20 = 40.
  const struct {
    bool rotated;
    engine::Rect packed, third;
  } cases[] = {{false, {10, 20, 40, 10}, {30, 20, 10, 10}}, {true, {10, 20, 10, 40}, {10, 40, 10, 10}}};
  for (const auto& one : cases) {
    const auto atlas = SpriteAtlas::createWithSpriteFrame("02", strip(one.packed, one.rotated), 10, 10, '0');
    ASSERT_EQ(atlas->children().size(), 2u);
    const auto& digit = dynamic_cast<const engine::Sprite&>(*atlas->children()[1]);
    EXPECT_EQ(digit.frame()->area, one.third);
    EXPECT_EQ(digit.position(), (Vec2{10, 0}));
  }
}

TEST(SpriteAtlas, ACharacterOutsideTheStripShowsNothing) {
  const auto atlas = SpriteAtlas::createWithSpriteFrame("", strip({0, 0, 40, 10}, false), 10, 10, '0');
  EXPECT_EQ(atlas->size(), (engine::Size{0, 10}));
  // The literal is in two parts because \xC3 would otherwise take the 9 and the 3 behind it for
  // further hex digits. The strip has four cells, '0' to '3', so of these five characters only '1'
  // and '3' have a picture. The width still counts all five: 5 * 10 = 50.
  atlas->setString(
      "-1\xC3"
      "93");
  ASSERT_EQ(atlas->children().size(), 2u);
  EXPECT_EQ(atlas->children()[1]->position(), (Vec2{10, 0}));
  EXPECT_EQ(atlas->size(), (engine::Size{50, 10}));
  EXPECT_EQ(SpriteAtlas::createWithSpriteFrame("1", nullptr, 10, 10, '0'), nullptr);
}

TEST_F(PiecesTest, AShakenSceneAlwaysComesBackToItsPlace) {
  scene->setPosition(3, 4);
  Shake::runToSceneShake(1, 7);
  stage.frames(5);
  EXPECT_NE(scene->position(), (Vec2{3, 4}));
  // This one begins while the first has the scene out of place. If it took that place for the
  // scene's own, it would bring the scene back to the wrong spot in the end.
  Shake::runToSceneShake(1);
  EXPECT_EQ(scene->position(), (Vec2{3, 4})) << "the first ends before the second begins";
  // The shake still runs after 0.8 s and is over after 0.9 s; in between the scene may stray 1.5 *
  // 1.5 = 2.25 at the most.
  stage.seconds(0.8);
  EXPECT_NE(scene->position(), (Vec2{3, 4}));
  EXPECT_LE(scene->position().distance({3, 4}), 1.5f * 1.5f);
  stage.seconds(0.1);
  EXPECT_EQ(scene->position(), (Vec2{3, 4}));
}

TEST_F(PiecesTest, TheCaretStandsBehindTheText) {
  const struct {
    const char* what;
    std::string text;
    engine::Size box;
    bool password;
    Vec2 caret;
  } cases[] = {
      {"in the first line", "abc", {100, 60}, false, {30, 37}},
      {"at the end of a full line", "0123456789", {100, 60}, false, {100, 37}},
      {"in the second line", "0123456789ab", {100, 60}, false, {20, 14}},
      {"behind a word that the first line had no room for", "012345 6789", {100, 60}, false, {40, 14}},
      {"at the end of the only line, however long its text", "012 3456789ab", {100, 30}, false, {100, 7}},
      {"in the last line that the field has", "0123 012345 012345 abcd ab", {100, 60}, false, {70, 14}},
      {"behind the stars of a password", "\u4e00bcd", {100, 60}, true, {40, 37}},
      {"in a field as wide as its text", "abc", {0, 30}, false, {30, 7}},
      {"in a field of no width", "", {0, 30}, false, {0, 7}}};
  for (const auto& one : cases) {
    const auto field = engine::make<engine::TextField>("", 20.0f);
    field->setBox(one.box);
    field->setPassword(one.password);
    addPointer(*field);
    // A second call must not add a second caret; the count of children below checks it.
    addPointer(*field);
    field->setText(one.text);
    // The text was changed after the caret was added, so the caret has to be moved before its
    // place is read.
    updatePointer(*field);
    ASSERT_EQ(field->children().size(), 1u);
    EXPECT_EQ(field->children()[0]->position(), one.caret) << one.what;
    removePointer(*field);
    // An update after the removal must not bring the caret back.
    updatePointer(*field);
    EXPECT_TRUE(field->children().empty());
  }
}
