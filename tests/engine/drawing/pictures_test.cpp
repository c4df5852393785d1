// Pictures and sheets: where they come from, when they come, and what happens when they are no good.
#include "engine/animation.h"
#include "engine/drawing/pixels.h"
#include "engine/event.h"
#include "engine/name_list.h"
#include "engine/particles.h"
#include "tests/engine/drawing/drawing_test.h"

using namespace engine;

namespace {

// The picture in the sheet: 4 × 2 pixels, each in a colour of its own.
Rgba packed(int x, int y) {
  // Red tells the column and green the row, so a pixel read back names its place: "200 200 7" is
  // column 3 of row 1.
  return {50 + x * 50, 100 + y * 100, 7, 255};
}

// Packed at (2, 3): as it is, and turned clockwise.
std::string sheetPicture(bool turned) {
  return pngBytes(16, 16, [=](int x, int y) -> Rgba {
    const int left = x - 2, top = y - 3;
    // Turned, the picture takes up 2 × 4 pixels of the sheet instead of 4 × 2.
    const bool isInside = left >= 0 && top >= 0 && left < (turned ? 2 : 4) && top < (turned ? 4 : 2);
    // At the top right of the turned area left is 1 and top is 0, which gives packed(0, 0): the
    // picture's top left corner has gone to the top right, as a clockwise turn does.
    return !isInside ? Rgba{0, 0, 0, 0} : turned ? packed(top, 1 - left) : packed(left, top);
  });
}

// Up to its size: a comment and an empty table come first.
std::string jpegHead(size_t width, size_t height) {
  // Height comes before width, each as the low two bytes of the four that bigEndian gives, so
  // sides up to 65535 fit. The lengths are given because the pieces hold zero bytes.
  return std::string("\xFF\xD8\xFF\xFE\0\x04\xFF\xC0\xFF\xC4\0\x02\xFF\xC2\0\x0B\x08", 17) +
         bigEndian(height).substr(2) + bigEndian(width).substr(2) + std::string("\x01\x01\x11\0", 4);
}

std::string plist(const std::string& content) {
  return R"(<?xml version="1.0" encoding="UTF-8"?><!DOCTYPE plist><plist version="1.0"><dict>)" + content +
         "</dict></plist>";
}

// A sheet with the single frame "fish.png". Without `picture` it names no file, and the picture is
// then looked for under the sheet's own name: a.png for a.plist.
std::string sheet(const std::string& frame, const std::string& picture = "") {
  const std::string about = picture.empty() ? ""
                                            : "<key>metadata</key><dict><key>textureFileName</key><string>" +
                                                  picture + "</string></dict>";
  return plist("<key>frames</key><dict><key>fish.png</key><dict>" + frame + "</dict></dict>" + about);
}

std::string entry(const std::string& key, const std::string& value) {
  return "<key>" + key + "</key><string>" + value + "</string>";
}

}  // namespace

class Sheets : public DrawingTest {};

// Trimmed from 10 × 10, the middle of what is left 2 to the right of and 3 above that of the whole.
TEST_F(Sheets, HoldTurnedAndTrimmedFramesInEveryForm) {
  const std::string numbers =
      "<key>x</key><integer>2</integer><key>y</key><integer>3</integer><key>width</key><integer>4</integer>"
      "<key>height</key><integer>2</integer><key>offsetX</key><real>2</real><key>offsetY</key><real>3</real>"
      "<key>originalWidth</key><integer>10</integer><key>originalHeight</key><integer>10</integer>";
  const std::string texts =
      entry("frame", "{{2,3},{4,2}}") + entry("offset", "{2,3}") + entry("sourceSize", "{10,10}");
  const std::string newest = entry("textureRect", "{{2,3},{4,2}}") + entry("spriteOffset", "{2,3}") +
                             entry("spriteSourceSize", "{10,10}") + "<key>textureRotated</key><true/>";
  // The same frame in the different ways of writing it down. The turned forms still give the size
  // as 4 × 2, the size before turning, though the picture stores it as 2 × 4.
  const std::pair<std::string, bool> forms[] = {
      {numbers, false}, {texts, false}, {texts + "<key>rotated</key><true/>", true}, {newest, true}};
  for (const auto& [form, turned] : forms) {
    write("a.png", sheetPicture(turned));
    write("a.plist", sheet(form));
    ASSERT_TRUE(pictures::addSheet("a.plist")) << form;
    // The whole is 10 × 10 and spans 100 to 110. The trimmed part has its middle at (107, 108), so
    // it fills x from 105 to 109 and y from 107 to 109, and its top left pixel is (105, 108).
    const auto fish = add(make<Sprite>("fish.png"), {105, 105});
    ASSERT_EQ(fish->size(), (Size{10, 10}));
    stage.frames();
    EXPECT_EQ(colorAt({105, 108}), "50 100 7") << form;
    EXPECT_EQ(colorAt({108, 107}), "200 200 7") << form;
    EXPECT_EQ(colorAt({104, 108}), "0 0 0") << form;
    // The part is counted from the top left of the untrimmed whole, and its top row is one that
    // was trimmed away. The first colour therefore shows one pixel below the top, at y = 201.
    fish->setPart({5, 0, 5, 3});
    // A part of 5 × 3 has its middle on a half, so these halves put its edges on whole pixels.
    fish->setPosition(202.5f, 201.5f);
    stage.frames();
    EXPECT_EQ(fish->size(), (Size{5, 3}));
    EXPECT_EQ(colorAt({200, 201}), "50 100 7") << form;
    // The files are written anew for the next form, and the old fish must not be seen beneath the
    // new one.
    fish->removeSelf();
  }
}

TEST_F(Sheets, ComeBackWhenTheyAreAddedAgain) {
  write("a.png", sheetPicture(false));
  write("a.plist", sheet(entry("frame", "{{2,3},{4,2}}")));
  EXPECT_FALSE(pictures::hasSheet("a.plist"));
  ASSERT_TRUE(pictures::addSheet("a.plist"));
  // Holding the frame is what makes it used: the drop that follows must keep it, and adding the
  // unchanged sheet again must give the same object.
  const FramePtr used = pictures::sheetFrame("fish.png");
  pictures::dropUnusedFrames();
  EXPECT_EQ(pictures::sheetFrame("fish.png"), used);
  EXPECT_TRUE(pictures::addSheet("a.plist"));
  EXPECT_EQ(pictures::sheetFrame("fish.png"), used);

  // Removing by name works even though `used` still holds a frame: the name is no longer found,
  // while the frame itself lives on with its holder.
  pictures::removeSheet("a.plist");
  EXPECT_FALSE(pictures::sheetFrame("fish.png"));
  ASSERT_TRUE(pictures::addSheet("a.plist"));
  // This time nobody holds a frame of the sheet just added, so the sheet goes too, and hasSheet
  // must say so or it would not be loaded again.
  pictures::dropUnusedFrames();
  EXPECT_FALSE(pictures::hasSheet("a.plist"));
  EXPECT_TRUE(pictures::addSheet("a.plist"));
  EXPECT_TRUE(pictures::hasSheet("a.plist"));

  write("a.png", pngBytes(32, 32, [](int, int) -> Rgba { return {}; }));  // an update replaced the picture
  // The sheet is still there, but its picture has changed on disk. Returning early because the
  // name is known would leave frames of the old 16 × 16 picture.
  EXPECT_TRUE(pictures::addSheet("a.plist"));
  EXPECT_EQ(pictures::sheetFrame("fish.png")->picture->size(), (Size{32, 32}));
}

// The later folder's have another size.
TEST_F(Sheets, AndPicturesThatAreDamagedGiveWayTogetherToThoseOfALaterFolder) {
  // Folders are searched in order, so "new" wins over "old" as long as its files are good.
  files::setSearchPaths({stage.folder() + "new", stage.folder() + "old"});
  const auto picture = [](int size) { return pngBytes(size, size, [](int, int) -> Rgba { return {}; }); };
  const std::string area = entry("frame", "{{2,3},{4,2}}");
  write("old/a.png", picture(32));
  write("old/a.plist", sheet(area));
  // A bad file on either side rules out the pair in "new". Mixing a sheet from one folder with a
  // picture from the other would cut frames out of the wrong places.
  const std::pair<std::string, std::string> cases[] = {
      {"damaged", sheet(area)}, {picture(16), "damaged"}, {"", ""}, {picture(16), sheet(area)}};
  for (const auto& [png, plist] : cases) {
    // Both files in "new" have to be good for its size of 16; in the other cases the pair of 32 in
    // "old" is expected.
    const float size = plist == sheet(area) && png == picture(16) ? 16 : 32;
    write("new/a.png", png);
    write("new/a.plist", plist);
    pictures::removeAllSheets();
    Size loaded;
    pictures::load(*scene, "a.png", [&](const std::string& name, const auto& whole) {
      ASSERT_TRUE(whole);
      // The sheet is added from within the callback and given the picture's name, so it has to
      // settle on the folder that the picture came from.
      ASSERT_TRUE(pictures::addSheet("a.plist", name));
      loaded = pictures::sheetFrame("fish.png")->picture->size();
    });
    // Once for each folder: when the first one's picture is no good, the later one's has still to
    // be loaded.
    for (int folder = 0; folder < 2; ++folder) stage.settle();
    EXPECT_EQ(loaded, (Size{size, size})) << png.size() << " " << plist;
    EXPECT_EQ(pictures::picture("a.png")->size(), loaded);
    // Without loading ahead, the sheet must come to the same folder as before.
    pictures::removeAllSheets();
    EXPECT_TRUE(pictures::addSheet("a.plist"));
    EXPECT_EQ(pictures::sheetFrame("fish.png")->picture->size(), loaded);
  }
}

TEST_F(Sheets, AndPicturesThatAreNoGoodChangeNothing) {
  const std::string good = sheetPicture(false);
  write("good.png", good);
  write("cut.png", good.substr(0, good.size() / 2));
  write("text.png", "no picture");
  write("empty.png", "");
  std::string damaged = good;
  // The end chunk takes the last 12 bytes and the checksum of the data the 4 before it, so this
  // byte lies in the packed pixels. The file keeps its length and its header, and the damage shows
  // up on decoding.
  damaged[damaged.size() - 30] ^= 0x55;
  write("damaged.png", damaged);
  // It claims enormous sides and has no pixels, so it has to be refused by its header, before
  // memory is set aside.
  write("vast.png", "\x89PNG\r\n\x1a\n" +
                        pngChunk("IHDR", std::string("\x7F\0\0\0\x7F\0\0\0\x08\x06\0\0\0", 13)) +
                        pngChunk("IEND", ""));
  // These sides make about 2.76 billion pixels, more than a signed 32-bit number can hold.
  write("vast.jpg", jpegHead(43376, 63610) + std::string(400, '\0'));
  // Begins with a good picture, so that the check after the loop can tell that the failed changes
  // left it in place.
  const auto sprite = make<Sprite>("good.png");
  for (const std::string name :
       {"cut.png", "text.png", "empty.png", "damaged.png", "vast.png", "vast.jpg", "none.png", "", "../"}) {
    EXPECT_FALSE(sprite->setPicture(name)) << name;
    // Making a sprite from a bad name gives null, so callers can test the pointer instead of
    // getting an empty sprite.
    EXPECT_FALSE(make<Sprite>(name)) << name;
  }
  EXPECT_EQ(sprite->frame()->picture->size(), (Size{16, 16}));

  const std::string area = entry("frame", "{{2,3},{4,2}}");
  // From no content at all, through broken or empty structure, to sound sheets whose picture is
  // missing or cut.
  const std::string sheets[] = {"",
                                "<plist>",
                                "<plist><dict><key>frames</key></dict></plist>",
                                plist(""),
                                sheet(area).substr(0, 120),
                                sheet(area, "none.png"),
                                sheet(area, "cut.png")};
  for (const std::string& bytes : sheets) {
    write("bad.plist", bytes);
    EXPECT_FALSE(pictures::addSheet("bad.plist")) << bytes;
  }
  EXPECT_FALSE(pictures::addSheet("none.plist"));
  // The picture is 16 × 16. The first area runs to x = 42, the second begins left of the picture,
  // and the rest lack a number, hold one that is none, or are no area.
  for (const char* outside : {"{{2,3},{40,2}}", "{{-2,3},{4,2}}", "{{2,3},{4}}", "{{2,3},{nan,2}}", "fish"}) {
    write("bad.plist", sheet(entry("frame", outside), "good.png"));
    // The result is left open, because a sheet may load without its bad frame. What matters is
    // that the frame can't be had.
    pictures::addSheet("bad.plist");
    EXPECT_FALSE(pictures::sheetFrame("fish.png")) << outside;
  }
  EXPECT_FALSE(make<Particles>("bad.plist"));
}

TEST(PictureFiles, TellTheirSizeBeforeTheyAreDecoded) {
  EXPECT_EQ(measure(jpegHead(40, 30)).width, 40);
  EXPECT_EQ(measure(jpegHead(40, 30)).height, 30);
  EXPECT_EQ(measure(jpegHead(43376, 63610)).width, 0);
  // 64 million pixels fit into any count but are still refused; a width of 0 is how measure says
  // no.
  EXPECT_EQ(measure(jpegHead(8000, 8000)).width, 0);
  std::string hidden = jpegHead(40, 30);
  hidden[3] = '\xD0';  // has no length: to a decoder the size is what looks like the content of this one
  EXPECT_EQ(measure(hidden).width, 0);
  std::string scans, texts;  // of a picture that is gone through, or unpacked, a thousand times
  for (int i = 0; i < 1000; ++i) scans += "\xFF\xDA", texts += pngChunk("zTXt", "x");
  EXPECT_EQ(measure(jpegHead(40, 30) + scans).width, 0);
  const std::string png = pngBytes(4, 4, [](int, int) -> Rgba { return {}; });
  EXPECT_EQ(measure(png).width, 4);
  // The first 8 bytes are the signature, so the text chunks stand between it and the header.
  EXPECT_EQ(measure(png.substr(0, 8) + texts + png.substr(8)).width, 0);
  EXPECT_EQ(measure("GIF89a\x10\0\x10\0").width, 0);
}

// Opens no window, as these tests ask about sizes and counts instead of pixels. Pictures are 5
// high and differ in width, so the width tells which file was read.
class Pictures : public StageTest {
 protected:
  Pictures() { files::setSearchPaths({stage.folder()}); }
  // Pictures are kept beyond a test, and other tests use the same names.
  ~Pictures() override { pictures::forgetAll(); }
  void write(const std::string& name, int width) {
    ASSERT_TRUE(files::write(stage.folder() + name, pngBytes(width, 5, [](int, int) -> Rgba { return {}; })));
  }
};

TEST_F(Pictures, LoadWithOneCallbackEachInALaterFrame) {
  write("a.png", 10);
  write("b.png", 20);
  std::string heard;
  Owner owner;
  auto gone = std::make_unique<Owner>();
  const auto hear = [&](const std::string& name, const std::shared_ptr<const Picture>& picture) {
    heard += name + ":" + (picture ? std::to_string(static_cast<int>(picture->size().width)) : "null") + " ";
  };
  pictures::load(owner, "a.png", hear);
  // The callback must not run inside load, so that a caller can finish its own setup first.
  EXPECT_EQ(heard, "");
  stage.settle();
  EXPECT_EQ(heard, "a.png:10 ");

  heard.clear();
  pictures::load(*gone, "b.png", hear);
  // a.png has been loaded before, and its callback still waits for a later frame like the others.
  pictures::load(owner, "a.png", hear);
  pictures::load(owner, "none.png", hear);
  // The owner goes while its request is pending. Its callback is dropped, so b.png is not heard
  // of, while the missing none.png is told as null.
  gone.reset();
  EXPECT_EQ(heard, "");
  stage.settle();
  EXPECT_EQ(heard, "a.png:10 none.png:null ");
}

TEST_F(Pictures, AreReadAgainOnlyAfterAChangeAndDroppedOnlyWhenUnused) {
  write("a.png", 10);
  const auto first = pictures::picture("a.png");
  // Forgetting where files lie is no change to them, so the same object has to come back.
  files::forgetLookUps();
  EXPECT_EQ(pictures::picture("a.png"), first);
  pictures::dropUnusedPictures();
  EXPECT_EQ(pictures::picture("a.png"), first);
  // The rewritten file gives a new picture, while the holder of the old one keeps its width of 10.
  write("a.png", 12);
  EXPECT_EQ(pictures::picture("a.png")->size().width, 12);
  EXPECT_EQ(first->size().width, 10);
  // A weak pointer doesn't count as a use, so it can watch the picture go.
  const std::weak_ptr<const Picture> unused = pictures::picture("a.png");
  pictures::dropUnusedPictures();
  EXPECT_TRUE(unused.expired());
}

TEST_F(Pictures, RunThroughAnimationsThatTellOfTheirFrames) {
  for (const int number : {1, 2, 4}) write("step_0" + std::to_string(number) + ".png", number);
  write("before.png", 50);
  // Number 3 has no file and is skipped, leaving 3 steps. Twice 3 steps of 0.1 seconds make 0.6.
  auto steps = makeAnimation("step_%02d.png", 1, 4, 0.1);
  ASSERT_EQ(steps->steps.size(), 3u);
  // This is above the signed limit of 2147483647, and a float would round it to 4000000000.
  steps->steps[1].values["hit"] = 4000000001;  // ids have 32 bits
  steps->rounds = 2;
  steps->restoresFirst = true;
  EXPECT_NEAR(steps->seconds(), 0.6, 1e-6);

  auto scene = make<Layer>();
  auto sprite = make<Sprite>("before.png");
  scene->add(sprite);
  stage.show(scene);
  double hits = 0;
  // Heard at the scene although the sprite runs the animation. `at` throws for a missing key, so
  // an event for a step without values would fail the test.
  subscribe(*scene, "animation_frame", [&](const Event& event) {
    const auto* shown = event.as<FrameShown>();
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->node, sprite.get());
    hits += shown->step->values.at("hit");
  });
  sprite->run(act::animate(steps));
  sprite->run(act::forever(act::animate(std::make_shared<Animation>())));  // without pictures: harmless
  std::string widths;
  for (int i = 0; i < 7; ++i) {
    // One frame shows the first step and every 6 more the next one. After two rounds restoresFirst
    // brings back before.png, 50 wide.
    stage.frames(i == 0 ? 1 : 6);
    widths += std::to_string(static_cast<int>(sprite->size().width)) + " ";
  }
  EXPECT_EQ(widths, "1 2 4 1 2 4 50 ");
  EXPECT_EQ(hits, 2 * 4000000001.0);
}

TEST_F(Pictures, FlyAsParticlesUntilTheLastIsGone) {
  write("spark.png", 8);
  ASSERT_TRUE(files::write(stage.folder() + "burst.plist",
                           plist(entry("textureFileName", "spark.png") + entry("maxParticles", "20") +
                                 entry("particleLifespan", "0.5") + entry("duration", "0.2"))));
  auto scene = make<Layer>();
  auto burst = make<Particles>("burst.plist");
  ASSERT_TRUE(burst);
  burst->setRemovesItself(true);
  scene->add(burst);
  stage.show(scene);
  // Sparks come for 0.2 seconds and live for 0.5, so at 0.4 none has died yet. By 0.9 the last is
  // gone and the node has left its parent.
  stage.seconds(0.4);
  EXPECT_GT(burst->count(), 5);
  EXPECT_LE(burst->count(), 20);
  stage.seconds(0.5);
  EXPECT_EQ(burst->parent(), nullptr);

  // With next to no lifespan, any rate worked out by dividing by it is vast, and the maximum still
  // has to hold.
  ASSERT_TRUE(files::write(stage.folder() + "flash.plist",
                           plist(entry("textureFileName", "spark.png") + entry("maxParticles", "20") +
                                 entry("particleLifespan", "1e-30"))));
  const auto flash = make<Particles>("flash.plist");
  ASSERT_TRUE(flash);
  scene->add(flash);
  stage.frames(2);
  EXPECT_LE(flash->count(), 20);
}

TEST_F(Pictures, AreListedByKey) {
  ASSERT_TRUE(
      files::write(stage.folder() + "load.plist",
                   plist("<key>hall</key><array><string>a.plist</string><string>b.plist</string></array>")));
  EXPECT_EQ(nameList("load.plist", "hall"), (std::vector<std::string>{"a.plist", "b.plist"}));
  // A missing key and a missing file both give an empty list, so callers can loop over the result
  // unchecked.
  EXPECT_TRUE(nameList("load.plist", "room").empty());
  EXPECT_TRUE(nameList("none.plist", "hall").empty());
}
