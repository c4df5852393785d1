// From the tap on a room to its desk, with a server that takes its time or forgets to answer, and a player
// who answers a call on the way.
#include "net/protocol/account.h"
#include "tests/fishing/rooms/room_test.h"

namespace {

enum : int { kGetAddress = mtGetGameAddr_invoke::kId, kConnectGame = mtConnectGame_invoke::kId };

class WayIn : public RoomTest {
 protected:
  // One server is the hall's and the room's.
  WayIn() {
    server.on<mtGetGameAddr_invoke>([this](peer::Client& client, const auto& asked) {
      client.send(mtGetGameAddr_resp{.sResult = OK,
                                     .usPort = server.port(),
                                     .pcHost = "127.0.0.1",
                                     .iGameType = asked.iGameType,
                                     .iRoomId = asked.iRoomId});
    });
    server.on(mtPtclLoginRoom_body::kId,
              [login = welcome(), sea = desk_line::said(desk_line::kPush, mtDeskSIFishCur::kId,
                                                        mtDeskSIFishCur{})](auto& client, const Message&) {
                client.send(login);
                client.sendBytes(peer::packetOf(sea));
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
    std::this_thread::sleep_for(std::chrono::microseconds(200));  // the server answers in its own time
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

TEST_F(WayIn, WhoeverWasAwayGoesOnFromTheStepThatHeHadReached) {
  constexpr int kMoments = 50;
  for (const bool isCutOff : {false, true})
    for (int moment = 0; moment < kMoments; ++moment) {
      setOut();
      for (int i = 0; i < moment; ++i) frame();
      manager.enterBackGroud();
      if (isCutOff) server.closeAll();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));  // what is said meanwhile is lost
      manager.enterForeGroud();
      EXPECT_TRUE(arrives()) << "after " << moment << " frames" << (isCutOff ? ", cut off" : "");
    }
}

TEST_F(WayIn, WhenTheServerForgetsToAnswerThePlayerIsAskedWhetherToTryAgain) {
  for (const int forgotten : {kGetAddress, kConnectGame}) {
    server.keepBack(forgotten);
    setOut();
    load();
    stage.seconds(61);
    EXPECT_EQ(dialog(), texts::get("WARN_NET_RETRY")) << forgotten;
    server.keepBack(0);
    EXPECT_TRUE(arrives()) << forgotten;
  }
}
