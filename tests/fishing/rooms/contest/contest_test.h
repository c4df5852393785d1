// The fixture for rooms in which bullets and points count.
#pragma once

#include <string>

#include "net/protocol/contest.h"
#include "tests/fishing/rooms/room_test.h"

class ContestTest : public RoomTest {
 protected:
  // What the server says of who sits there.
  void stand(int seat, unsigned points, unsigned bullets, bool isIn = true) {
    mtDeskSIUserInfo user = player(seat);
    user.ucComp = isIn;
    user.uiCompScore = points;
    user.uiCompBullet = bullets;
    push(user);
  }
  void shoot(int bulletsLeft, int seat = 0, int gold = 5000) {
    mtDeskCIBulletAdd shot{};
    shot.ucSeatId = static_cast<std::uint8_t>(seat);
    shot.ucBulletId = 1;
    shot.usCompBulletCnt = static_cast<std::uint16_t>(bulletsLeft);
    shot.iGold = gold;
    push(shot);
  }
  void catchFish(unsigned points, bool bulletBack, int seat = 0) {
    mtDeskSIFishing caught{};
    caught.ucSeatId = static_cast<std::uint8_t>(seat);
    caught.ucNumKilled = 1;
    caught.puiIdKilled[0] = 7;
    caught.puiGold[1][0] = points;
    caught.ucFishingFlag = bulletBack;
    push(caught);
  }
  // He was away for a moment, then the line breaks. The server would know nothing of a contest that is over.
  void loseTouch() {
    SceneMgr::getInstance().enterBackGroud();
    SceneMgr::getInstance().enterForeGroud();
    FishMsg loss{MsgKind::network};
    loss.network.status = -1;
    MsgQueue::getInstance().put_RecvQue(loss);
    stage.frames(2);
    EXPECT_FALSE(room().isHeldUp());
  }
  // A line in a list of ranks or results.
  template <class Item>
  static Item item(const std::string& name, int score) {
    Item item{};
    name.copy(item.pcNickName, sizeof item.pcNickName - 1);
    item.iScore = score;
    return item;
  }
};
