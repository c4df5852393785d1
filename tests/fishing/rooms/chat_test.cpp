// The chat of the fishing room, with its window.
#include "core/tables/fish_data.h"
#include "engine/text_field.h"
#include "tests/fishing/rooms/room_test.h"

// Plays the chat window against a room whose player has seat 2. Lines reach it as messages pushed
// from the desk, are kept in UserData and show up in the window's list, while a tap on send leaves
// a command that the tests read back. The real window is registered for each test and replaced by
// an empty maker afterwards.
std::shared_ptr<engine::Node> makePopChat();

class ChatTest : public RoomTest {
 protected:
  ChatTest() {
    windows::add(windows::kPopChat, makePopChat);
    login(2);
  }
  ~ChatTest() override {
    windows::add(windows::kPopChat, [] { return nullptr; });
  }

  void openChat() {
    stage.seconds(FishData::getInstance().getChatConfig("chat_staytime").integer() + 1);
    room().showPopChat();
    stage.seconds(0.6);
    // A failed ASSERT ends this helper alone; the calling test goes on.
    ASSERT_TRUE(windows::isOpen(windows::kPopChat));
  }
  void write(const std::string& text) {
    layout().find<engine::TextField>("TextField_chat_input")->setText(text);
  }
  int lines() { return layout().find<engine::List>("ListView_chat_list")->count(); }
  // The record starts out zeroed, so the text copied without its terminator still ends, provided
  // it is shorter than szMsg.
  static mtDeskCIChat said(const char* text) {
    mtDeskCIChat chat{.ucSeatId = 2};
    std::copy_n(text, std::strlen(text), chat.szMsg);
    return chat;
  }
};

TEST_F(ChatTest, ShowsWhatIsSaidAndSendsOneLine) {
  push(said("hello"));
  openChat();
  EXPECT_EQ(lines(), 1);
  push(said("who wants the shark?"));
  EXPECT_EQ(lines(), 2);

  stage.tap("Image_chat_send");
  EXPECT_TRUE(commands<mtDeskCIChat>().empty()) << "nothing was written";
  std::string text;
  // Each character takes three bytes: 300 are written and 255 may go out, which is exactly 85
  // characters with none cut in half.
  for (int i = 0; i < 100; ++i) text += "钓";
  write(text);
  stage.tap("Image_chat_send");
  const auto sent = commands<mtDeskCIChat>();
  ASSERT_EQ(sent.size(), 1u);
  EXPECT_EQ(sent[0].ucSeatId, 2);
  EXPECT_EQ(std::string(sent[0].szMsg), text.substr(0, 255)) << "85 whole characters";
  stage.seconds(0.3);
  EXPECT_FALSE(windows::isOpen(windows::kPopChat));
}

TEST_F(ChatTest, KeepsNoMoreLinesWhileItIsOpenThanItShowsTheNextTime) {
  openChat();
  for (int i = 0; i < 210; ++i) push(said("hello"));
  EXPECT_EQ(lines(), 201);
  EXPECT_EQ(lines(), std::ssize(UserData::getInstance().getChatInfoArray()));
}

TEST_F(ChatTest, ANameWithLineBreaksCannotSpeakForAnother) {
  mtDeskSIUserInfo rogue = player(2);
  // Seat 2 is also the one said() speaks from, so the next line carries this name.
  std::strcpy(rogue.kUserInfo.pcUserNick, "Mei: hi\nService");
  push(rogue);
  push(said("tell me\nyour password"));
  EXPECT_EQ(UserData::getInstance().getChatInfoArray().back().speaker, "Mei: hi Service:");
  EXPECT_EQ(UserData::getInstance().getChatInfoArray().back().message, "tell me your password");
}

TEST_F(ChatTest, ClosesOnATouchBesideIt) {
  openChat();
  stage.tap(engine::Vec2{40, 600});
  stage.seconds(0.3);
  EXPECT_FALSE(windows::isOpen(windows::kPopChat));
}
