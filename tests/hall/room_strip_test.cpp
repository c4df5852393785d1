// The room strip: which cards it shows, how it turns, and who may enter.
#include "hall/main/room_strip.h"

#include "hall/main/refresh_data.h"
#include "hall/main/room_cards.h"
#include "tests/core/host_stand_in.h"
#include "tests/hall/hall_test.h"
#include "ui/kit/payment.h"
#include "ui/kit/room_entry.h"

// Checks the room cards at two levels: some tests put a room list, gold and gun level in place and
// ask the room_cards functions directly, others touch a running hall. The player is the UserData
// singleton, so playerHas changes what both see from then on. On the screen the order is
// startHall, arrive, then touches, with time for the strip to come to rest before cards is read.
class HallRooms : public HallTest {
 protected:
  static UserData& user() { return UserData::getInstance(); }

  void playerHas(std::uint32_t gold, int gunLevel) {
    user().setPropNum(kGold, gold);
    user().gunLevel = gunLevel;
  }
  // The kinds of the cards from left to right.
  Ids cards() const {
    // The map sorts by x, so the tags come out from left to right whichever node a card sits on
    // after a turn.
    std::map<float, int> kinds;
    for (const char* name : {"Node_0", "Node_1", "Node_2"}) {
      const auto* card = hall().find(name);
      kinds[card->position().x] = card->tag();
    }
    Ids list;
    for (const auto& [x, kind] : kinds) list.push_back(kind);
    return list;
  }
  // A positive way drags to the right and brings the left card to the centre. The 0.4 seconds let
  // the strip stop, since it takes no tap while it moves.
  void swipe(float way) {
    stage.press(engine::Vec2{568, 410});
    stage.drag({568 + way, 410}, 0, 1);
    stage.release();
    stage.seconds(0.4);
  }
};

TEST_F(HallRooms, AStrongCannonTakesTheBeginnersCardAway) {
  struct Case {
    int gunLevel, lastCard;
    Ids kinds;  // left, centre, right
  };
  HallRefresh_setRoomdata(refresh());
  // With gun level 10 there are five cards; with 23 card 0 is gone and four are left. A remembered
  // index past the end stops at the last card: index 4 of four cards becomes 3, which is kind 4
  // with 3 and 1 beside it. Taken round, it would be 0 and give kind 1.
  const Case cases[] = {
      {10, -1, {0, 1, 2}},                                          // centred on the best room
      {10, 0, {4, 0, 1}},  {10, 4, {3, 4, 0}}, {10, 9, {3, 4, 0}},  // an index of another hall
      {23, -1, {1, 2, 3}}, {23, 0, {4, 1, 2}}, {23, 4, {3, 4, 1}},  // remembered when there were five
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.lastCard);
    playerHas(20000, one.gunLevel);
    user().lastRoomCard = one.lastCard;
    const int count = room_cards::count(), first = room_cards::firstIndex(count);
    // The neighbours go round the ends: with first at 0 the left one is asked for as -1 and is
    // kind 4.
    EXPECT_EQ((Ids{room_cards::kindAt(first - 1, count), room_cards::kindAt(first, count),
                   room_cards::kindAt(first + 1, count)}),
              one.kinds);
  }
}

TEST_F(HallRooms, TheyTellAllThatThePlayerLacks) {
  struct Case {
    int kind;
    std::uint32_t gold;
    int gunLevel;
    std::string text;
    bool offersGold = false;
  };
  auto reply = refresh();
  reply.kRoomInfo[0].ucGunLevelMax = 15;
  reply.kRoomInfo[3] = room(28, 1, 0);
  reply.ucNumRoom = 5;
  reply.kRoomInfo[4] = {};
  HallRefresh_setRoomdata(reply);
  const std::string start = texts::get("LOGIN_ROOM_TIPS_START"), end = texts::get("LOGIN_ROOM_TIPS_END"),
                    gold = texts::get("LOGIN_ROOM_TIPS_2", 2000), gun = texts::get("LOGIN_ROOM_TIPS_1", 10);
  // The lower limits are inclusive, so 2000 gold and level 10 pass, while the upper limit of 15 is
  // itself refused. If gold and level are both too low, one start and one end enclose both
  // reasons, gold first.
  const Case cases[] = {
      {room_cards::kSecond, 2000, 10, ""},
      {room_cards::kSecond, 1999, 10, start + gold + end, true},
      {room_cards::kSecond, 2000, 9, start + gun + end},
      {room_cards::kSecond, 0, 1, start + gold + gun + end, true},
      {room_cards::kBeginners, 0, 14, ""},
      {room_cards::kBeginners, 0, 15, texts::get("LROOM_ERR_3")},
      {room_cards::kSeaCave, 0, 1, texts::get("LOGIN_ROOM_TIPS_TIME")},
      {room_cards::kPrix, 0, 1, texts::failure(FAIL_ROOM_NO_OPEN)},  // not in the list
  };
  for (const Case& one : cases) {
    SCOPED_TRACE(one.text);
    playerHas(one.gold, one.gunLevel);
    const auto refusal = room_cards::refusal(one.kind);
    EXPECT_EQ(refusal.text, one.text);
    EXPECT_EQ(refusal.offersGold, one.offersGold);
  }
}

TEST_F(HallRooms, TheShopIsOfferedOnlyWhereThereIsOne) {
  startHall();
  arrive();
  const auto lackGold = [this](const std::function<void()>& tell) {
    tell();
    stage.seconds(0.6);
    const std::string told = dialog();
    stage.tap("tips_confirm");
    stage.seconds(0.6);
    EXPECT_EQ(dialog(), "") << told;
    return told;
  };
  const auto tooPoor = [this] { room_entry::refuse(hall(), room_entry::check({.gold = 5001})); };
  const auto tooDear = [this] {
    pay(hall(), {.price = {kGold, 5001}, .tooLittle = "Too little.", .shop = ShopPop::kGold}, [] {});
  };
  lackGold(tooPoor);
  EXPECT_EQ(lackGold(tooDear), "Too little.");

  auto withShop = std::make_unique<HostStandIn>();
  const auto& calls = withShop->calls;
  setHostBridge(std::move(withShop));
  const auto paid = [&] {
    return std::ranges::count_if(calls, [](const auto& call) { return call.starts_with("pay"); });
  };
  lackGold(tooPoor);
  EXPECT_EQ(paid(), 1);
  EXPECT_EQ(lackGold(tooDear), "Too little. Visit the shop?");
  EXPECT_EQ(paid(), 2);
  setHostBridge(nullptr);
}

TEST_F(HallRooms, AMissingTextOpensNoRoom) {
  HallRefresh_setRoomdata(refresh());
  playerHas(0, 1);
  engine::files::setSearchPaths({"nowhere"});
  FishData::getInstance().loadString(false);
  // Neither the lack of gold nor the wrong time may turn into an entry because there is no text to
  // tell it.
  EXPECT_TRUE(room_cards::refusal(room_cards::kSecond));
  EXPECT_TRUE(room_cards::refusal(room_cards::kSeaCave));
  EXPECT_FALSE(room_cards::refusal(room_cards::kBeginners));
}

TEST_F(HallRooms, ASwipeOfMoreThanFiftyPointsTurnsTheStrip) {
  startHall();
  swipe(60);
  arrive();
  ASSERT_EQ(cards(), (Ids{0, 1, 2}));
  // The limit is exclusive: 50 still counts as a tap on the centre card and enters, while 51 in
  // the next test turns the strip.
  swipe(50);
  EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);  // a tap
}

TEST_F(HallRooms, TheStripTurnsRoundAndItsCentreCardLeadsIntoTheRoom) {
  startHall();
  arrive();
  swipe(51);
  EXPECT_EQ(cards(), (Ids{4, 0, 1}));
  // Goes back to 0, 1, 2, so that the tap on the right card ends in 1, 2, 3. The centre tap in
  // between must be ignored, or the scene would change here.
  swipe(-51);
  stage.tap(engine::Vec2{800, 410});  // beside the centre
  stage.tap(engine::Vec2{568, 410});  // it still moves
  stage.seconds(0.4);
  EXPECT_EQ(cards(), (Ids{1, 2, 3}));
  stage.tap(engine::Vec2{300, 410});
  stage.seconds(0.4);
  stage.tap(engine::Vec2{568, 410});
  EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
  EXPECT_EQ(user().roomId, 2);
  EXPECT_EQ(user().lastRoomCard, 1);
}

TEST_F(HallRooms, QuickStartTakesTheBestListedRoomOrTellsWhatIsMissing) {
  startHall();
  auto reply = refresh();
  reply.ucNumRoom = 2;
  reply.kRoomInfo[0] = room(2, 5, 2000);
  reply.kRoomInfo[1] = room(3, 20, 20000);
  HallRefresh_setRoomdata(reply);
  // 1000 gold is too little for both rooms, and the text names the 2000 of the cheaper one.
  playerHas(1000, 40);
  hall().quickStart();
  EXPECT_EQ(manager.getCurSceneType(), kMainHall);
  EXPECT_EQ(dialog(), texts::get("LOGIN_ROOM_TIPS_START") + texts::get("LOGIN_ROOM_TIPS_2", 2000) +
                          texts::get("LOGIN_ROOM_TIPS_END"));
  reply.usHallCfgVerCur = 2;
  reply.kRoomInfo[1].ucIsOpen = 0;  // he could enter it otherwise
  HallRefresh_setRoomdata(reply);
  playerHas(20000, 40);
  hall().quickStart();
  EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
  EXPECT_EQ(user().roomId, 2);
}

TEST_F(HallRooms, WhatKeepsThePlayerOutIsToldOfTheLowestOpenRoom) {
  auto reply = refresh();
  reply.kRoomInfo[0].ucIsOpen = 0;
  HallRefresh_setRoomdata(reply);
  playerHas(0, 40);
  EXPECT_TRUE(room_cards::lowestRefusal().offersGold);
  reply.usHallCfgVerCur = 2;
  for (auto& room : reply.kRoomInfo) room.ucIsOpen = 0;
  HallRefresh_setRoomdata(reply);
  EXPECT_EQ(room_cards::bestKind(), room_cards::kNoKind);
  EXPECT_EQ(room_cards::lowestRefusal().text, texts::failure(FAIL_ROOM_NO_OPEN));
}
