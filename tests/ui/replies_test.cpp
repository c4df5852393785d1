// What a view hears of the server: by message, and by the command inside a game's message.
#include "net/protocol/desk.h"
#include "net/protocol/holdem.h"
#include "tests/ui/window_test.h"

namespace {

// Records that know their message.
struct Offer {
  static constexpr int kId = 0x8099;
  std::int16_t sResult;
};
// Here kId is a command and not a message number. It travels in ucCMDId, inside message 0x8048 for
// a reply to this player and 0x9048 for news of others.
struct Raise {
  static constexpr auto kId = E_CMD_DZ_DESK_ADDWAGER;
  std::uint8_t ucCMDId;
  std::int16_t sResult;
};

class Table : public BaseView {
 public:
  bool init() override {
    // Makes a handler that adds a fixed text. The text is captured by value because the handler
    // outlives this call.
    const auto note = [this](const std::string& what) { return [this, what] { heard += what; }; };
    onSuccess<Offer>([this](const Offer& offer) { heard += "offer " + std::to_string(offer.sResult) + ";"; });
    // The second handler gets the result when it is no success: 1 leads to "raised;", -97 to
    // "-97;".
    onSuccess<Raise>(note("raised;"), [this](int result) { heard += std::to_string(result) + ";"; });
    onPush<Raise>(note("somebody raises;"));
    onReply<mtDeskCRGunSwitch>(E_CMD_FL_DESK_GUN_SWITCH, [this](const mtDeskCRGunSwitch& gun) {
      heard += "gun " + std::to_string(gun.ucCurGunId) + ";";
    });
    onPush(E_CMD_FL_DESK_GUN_SWITCH, note("their gun;"));
    onPush(0x9011, note("notice;"));
    return BaseView::init();
  }

  std::string heard;
};

class RepliesTest : public WindowTest {
 protected:
  RepliesTest() { showScene(kHoldem, table); }

  const std::shared_ptr<Table> table = engine::make<Table>();
};

}  // namespace

TEST_F(RepliesTest, ACommandIsToldFromOthersOfItsMessageAndFromTheSameOneElsewhere) {
  mtPtclFLDesk_All desk{};
  desk.kCRGunSwitch = {E_CMD_FL_DESK_GUN_SWITCH, 3, 12, 1, 3, 12};
  answer(0x8019, desk);
  answer(0x9019, desk);
  // The message number stays the same and only the command changes, so the handlers of the gun
  // must keep silent.
  desk.ucCMDId = E_CMD_FL_DESK_CHAT;
  answer(0x8019, desk);
  EXPECT_EQ(table->heard, "gun 12;their gun;");

  table->heard.clear();
  answer(0x8048, Raise{E_CMD_DZ_DESK_ADDWAGER, 1});
  answer(0x8048, Raise{E_CMD_DZ_DESK_ADDWAGER, -97});
  answer(0x8048, Raise{E_CMD_DZ_DESK_LEAVE, 1});
  // A push is heard whatever its result says: 0 would be no success in a reply.
  answer(0x9048, Raise{E_CMD_DZ_DESK_ADDWAGER, 0});
  answer(0x9011, NoRecord{});
  answer(0x8099, Offer{1});
  EXPECT_EQ(table->heard, "raised;-97;somebody raises;notice;offer 1;");
}

TEST_F(RepliesTest, SeveralPartsHearTheSameOneAfterTheOther) {
  table->onReply<Offer>([this] {
    table->heard += "asks on;";
    table->request(7);
    // Registered while the reply is being handed round, so it must neither disturb the handlers
    // still to come nor be called for this reply: "last;" follows and "new;" doesn't.
    table->onReply<Offer>([this] { table->heard += "new;"; });
  });
  table->onReply<Offer>([this] { table->heard += "last;"; });
  answer(0x8099, Offer{1});
  EXPECT_EQ(table->heard, "offer 1;asks on;last;");
  // The request was sent from within a handler. The reply that is just being handled must not end
  // the wait that this request began.
  EXPECT_TRUE(scene().isShowWait()) << "the wait for the next reply";
}

TEST_F(RepliesTest, AWaitEndsWithItsReplyWhoeverHandlesThat) {
  table->request(7);
  // Request 7 is answered by 0x8007; a push that arrives in the meantime leaves the wait alone.
  answer(0x9011, NoRecord{});
  EXPECT_TRUE(scene().isShowWait());
  answer(0x8007, NoRecord{});
  EXPECT_FALSE(scene().isShowWait());

  table->request(7);
  engine::send(events::kNetState, -1);  // news of an old loss: the request goes out over the new connection
  answer(0x8007, NoRecord{});
  EXPECT_FALSE(scene().isShowWait());

  scene().showait(true);
  answer(0x8099, Offer{1});
  EXPECT_FALSE(scene().isShowWait()) << "somebody else has asked";

  scene().showait(true);
  answer(0x8048, Raise{E_CMD_DZ_DESK_ADDWAGER, 1});
  EXPECT_TRUE(scene().isShowWait()) << "games answer all the time";
  // Now the wait belongs to one command. Another command in the same message 0x8048 doesn't end
  // it, the right one does.
  table->request(Raise{});
  answer(0x8048, Raise{E_CMD_DZ_DESK_LEAVE, 1});
  EXPECT_TRUE(scene().isShowWait());
  answer(0x8048, Raise{E_CMD_DZ_DESK_ADDWAGER, 1});
  EXPECT_FALSE(scene().isShowWait());
}
