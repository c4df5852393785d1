// From the tap on a room to its desk, with a server that takes its time or forgets to answer, and a player
// who answers a call on the way.
#include "net/protocol/account.h"
#include "tests/fishing/rooms/room_test.h"
#include "tests/stage/other_threads.h"

namespace {

enum : int { kGetAddress = mtGetGameAddr_invoke::kId, kConnectGame = mtConnectGame_invoke::kId };

class WayIn : public RoomTest {
 protected:
  // One server is the hall's and the room's.
  WayIn() {
    mtDeskCRRestore granted{};
    granted.sResult = OK;
    const auto login = messageOf(welcome());
    const auto restored = desk_line::said(desk_line::kReply, granted.kId, granted);
    const auto sea = desk_line::said(desk_line::kPush, mtDeskSIFishCur::kId, mtDeskSIFishCur{});
    const auto say = [](peer::Client& client, const auto&... messages) {
      (client.sendBytes(peer::packetOf(messages)), ...);
    };
    server.on<mtGetGameAddr_invoke>([this](peer::Client& client, const auto& asked) {
      client.send(mtGetGameAddr_resp{.sResult = OK,
                                     .usPort = server.port(),
                                     .pcHost = "127.0.0.1",
                                     .iGameType = asked.iGameType,
                                     .iRoomId = asked.iRoomId});
    });
    server.on(mtPtclLoginRoom_body::kId, [=](auto& client, const auto&) { say(client, login, sea); });
    server.on(kRequestId<mteCmdDeskId>, [=](auto& client, const Message& said) {
      if (said.as<mtPtclFLDesk_All>().ucCMDId == E_CMD_FL_DESK_RESTORE) say(client, restored, sea);
    });
  }

  void setOut() {
    manager.UISwitchTo(kMainHall);
    stage.frames(2);
    manager.enterRoom(1);
    stage.frames();
  }
  void frame() {
    stage.settle();
    awaitOtherThreads();  // the server has answered
  }
  // He wants to go on, whatever he is asked.
  bool arrives() {
    for (int i = 0; i < 600 && !isIn(); ++i) {
      const auto button = engine::testing::findTarget("tips_confirm");
      if (button.problem.empty()) stage.tap(button.place);
      frame();
    }
    return isIn();
  }
  bool isIn() { return manager.fishingRoom() && room().hasEntered() && !room().isHeldUp(); }

  SceneMgr& manager = SceneMgr::getInstance();
};

}  // namespace

// Each moment in which something is under way: before all is loaded, and after that.
TEST_F(WayIn, WhoeverWasAwayGoesOnFromTheStepThatHeHadReached) {
  constexpr int kFrames = 8;
  for (const bool isLoaded : {false, true})
    for (const bool isCutOff : {false, true})
      for (int frames = 0; frames < kFrames; ++frames) {
        setOut();
        if (isLoaded) load();
        for (int i = 0; i < frames; ++i) frame();
        manager.enterBackGroud();
        if (isCutOff) server.closeAll();
        awaitOtherThreads();  // what is said meanwhile is lost
        manager.enterForeGroud();
        EXPECT_TRUE(arrives()) << (isLoaded ? "loaded, " : "") << (isCutOff ? "cut off, " : "") << frames;
      }
}

TEST_F(WayIn, WhenTheServerForgetsToAnswerThePlayerIsAskedWhetherToTryAgain) {
  for (const int forgotten : {kGetAddress, kConnectGame}) {
    server.keepBack(forgotten);
    setOut();
    load();
    stage.seconds(59);
    EXPECT_EQ(dialog(), "") << forgotten;
    stage.seconds(2);
    EXPECT_EQ(dialog(), texts::get("WARN_NET_RETRY")) << forgotten;
    server.keepBack(0);
    EXPECT_TRUE(arrives()) << forgotten;
  }
}
