/*
 * Runs a marquee frame by frame and reads the message in its clip, to check the order in which
 * waiting texts, pushed texts and official notices go by. The tests count in whole messages of 69
 * frames, so their texts must keep to one character wherever they step that way.
 */
#include <gmock/gmock.h>

#include <cstring>

#include "tests/engine/stage_test.h"
#include "ui/mar_queue_node.h"

using ::testing::ElementsAre;

class MarqueeTest : public StageTest {
 protected:
  MarqueeTest() { stage.show(scene); }

  void start(const std::vector<std::string>& texts) {
    marquee = MarQueueNode::create(MarQueueNode::kMainHall, background.get(), texts, 90, 40);
    scene->add(marquee);
  }

  std::string running() const {
    const auto* text = marquee->isVisible() ? dynamic_cast<UIRichText*>(text_()) : nullptr;
    return text ? dynamic_cast<const UIRichElementText&>(*text->elements().at(0)).text() : "";
  }
  // A message of one character is 12 wide: it has gone by after 102 points, 1.5 in a frame.
  void oneMessage() { stage.frames(69); }
  // Reads first and waits afterwards: the first entry is what runs at the call, and an empty one
  // means a hidden marquee or an empty clip.
  std::vector<std::string> nextMessages(int count) {
    std::vector<std::string> messages;
    for (; count > 0; --count, oneMessage()) messages.push_back(running());
    return messages;
  }

  static mtPtclNoticeItem notice(const char* text) {
    mtPtclNoticeItem item{};
    std::strcpy(item.pcText, text);
    return item;
  }

  const std::shared_ptr<engine::Node> scene = std::make_shared<engine::Layer>();
  const std::shared_ptr<engine::Node> background = std::make_shared<engine::Node>();
  std::shared_ptr<MarQueueNode> marquee;

 private:
  engine::Node* text_() const {
    const auto& texts = marquee->child("cliper")->children();
    return texts.empty() ? nullptr : texts[0].get();
  }
};

TEST_F(MarqueeTest, ShowsEachBroadcastOnceAndHidesUntilTheNext) {
  EXPECT_EQ(MarQueueNode::create(MarQueueNode::kMainHall, nullptr, {}, 90, 40), nullptr);
  start({"a"});
  stage.frames(10);
  marquee->pushMessageIn("b");
  marquee->pushMessageIn("c");
  // With the 10 frames above this makes 69, so "a" has just gone by. Of the two that wait, the one
  // pushed last runs first.
  stage.frames(59);
  EXPECT_THAT(nextMessages(3), ElementsAre("c", "b", ""));
  EXPECT_FALSE(background->isVisible());
  marquee->pushMessageIn("d");
  EXPECT_TRUE(background->isVisible());
  EXPECT_THAT(nextMessages(2), ElementsAre("d", ""));
}

TEST_F(MarqueeTest, ALineBreakIsABlankInItsOneRow) {
  start({"won\r\n5000"});
  EXPECT_EQ(running(), "won 5000");
}

TEST_F(MarqueeTest, OfficialNoticesReturnWheneverNothingElseWaits) {
  start({"a"});
  const mtPtclNoticeItem notices[] = {notice("1"), notice("2")};
  marquee->pushComMessageIn(notices);
  EXPECT_THAT(nextMessages(4), ElementsAre("a", "1", "2", "1"));
  marquee->pushMessageIn("b");
  // "2" is already running when "b" is pushed, so "b" waits for its end, goes before the notices,
  // and their round goes on with "1".
  EXPECT_THAT(nextMessages(4), ElementsAre("2", "b", "1", "2"));

  marquee->clearMessage();
  oneMessage();
  marquee->pushMessageIn("c");
  // Clearing doesn't forget the official notices: they come back behind "c".
  EXPECT_THAT(nextMessages(2), ElementsAre("c", "1"));
}
