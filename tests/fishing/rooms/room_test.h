// The fixture for tests of the fishing room: the real room with its own scene, in which the player sits at a
// desk. What the server says is handed in; what the client says to it is caught.
//
//   push(caught);                       a desk push; `reply` likewise
//   EXPECT_EQ(commands<mtDeskCIBulletAdd>().size(), 1);
#pragma once

#include <cstring>
#include <string>
#include <utility>
#include <vector>

#include "core/player/user_data.h"
#include "engine/scrolling.h"
#include "fishing/rooms/fish_alternate_normal.h"
#include "fishing/world/fish_scene.h"
#include "tests/fishing/rooms/desk_line.h"
#include "tests/fishing/world/sea_test.h"
#include "tests/peer/game_server.h"

class RoomTest : public SeaTest {
 protected:
  static constexpr int kGold = 1, kDiamond = 2;

  RoomTest() {
    sea.clear();
    UserData::reset();
    // A whole game may have run before.
    for (const RoomRules& each : kRoomRules) use<FishAlternateNormal>(each.type);
    windows::add(windows::kPopAwardExit, [](int) { return std::shared_ptr<engine::Node>(); });
    scenes::add(kFishingRoom, FishScene::createScene);
    for (const int tag : {kLoginScene, kMainHall})
      scenes::add(tag, [] { return BaseScene::create(engine::make<BaseView>()); });
    server.acceptLogins();
    server.on(kDesk, [this](peer::Client&, const Message& said) {
      commands_.push_back(said.as<mtPtclFLDesk_All>());
    });
    go(1);
  }
  ~RoomTest() override {
    SocketThread::getInstance().net_error(-1);
    MsgQueue::getInstance().clearAtEndOfGame();
    UserData::reset();
    for (const int tag : {kFishingRoom, kLoginScene, kMainHall}) scenes::add(tag, [] { return nullptr; });
    for (const RoomRules& each : kRoomRules)
      rooms::add(each.type, [] { return rooms::make(RoomType::normal); });
    rooms::add(RoomType::normal, [] { return nullptr; });
  }

  // For tests of another kind of room; `go` leads into it.
  template <class T>
  void use(RoomType type) {
    rooms::add(type, [this] {
      auto made = engine::make<T>();
      room_ = made;
      return made;
    });
  }
  template <class T>
  T& room() {
    return dynamic_cast<T&>(room());
  }

  // Until the room asks to be let in.
  void go(int roomId) {
    const int before = server.received(mtPtclLoginRoom_body::kId);
    approach(roomId);
    session().g_enterRoomProgress = kConnected;
    load();
    ASSERT_TRUE(server.waitFor(mtPtclLoginRoom_body::kId, before + 1));
  }
  // The scene is there; the room's server is not connected yet, and nothing is loaded.
  void approach(int roomId) {
    if (ServerSocket <= 0) connect();
    session() = {};
    UserData::getInstance().roomId = roomId;
    SceneMgr::getInstance().UISwitchTo(kFishingRoom);
    stage.frames();
  }
  void load() {
    for (int frame = 0; frame < 100 && !room().isReadyToLogin(); ++frame) stage.settle();
  }
  // The server lets the player in, alone at the desk: cannon level 10, 5000 gold, 100 diamonds. The sea is
  // calm: it has no fish but those that the test puts in.
  void login(int seat = 0) {
    receive(welcome(seat));
    mtDeskSIFishCur calm{};
    calm.ucState = 1;
    calm.usRefreshNorId = 999;  // a timeline that there is not
    push(calm);
    push(player(seat));
    stage.seconds(1.2);
    commands();
  }
  static mtPtclLoginRoom_resp welcome(int seat = 0) { return desk_line::welcome(seat); }
  static mtDeskSIUserInfo player(int seat, int gold = 5000) { return desk_line::player(seat, gold); }

  void hear(const std::vector<char>& message) {
    desk_line::hear(message);
    stage.frames();
  }

  // As if it had come from the server.
  template <HasId Record>
  void receive(const Record& record) {
    hear(messageOf(record));
  }
  // From the desk: a record, or the command and its record when that has several.
  template <class... What>
  void push(const What&... what) {
    say(desk_line::kPush, what...);
  }
  template <class... What>
  void reply(const What&... what) {
    say(desk_line::kReply, what...);
  }

  // What the client has said since the last look: to its desk, or of one kind.
  std::vector<mtPtclFLDesk_All> commands() {
    wait();
    return server.whileWaiting([this] { return std::exchange(commands_, {}); });
  }
  template <class Record>
  std::vector<Record> commands() {
    std::vector<Record> found;
    for (const mtPtclFLDesk_All& all : commands())
      if (all.ucCMDId == Record::kId) std::memcpy(&found.emplace_back(), all.pucRecord, sizeof(Record));
    return found;
  }
  // How many requests of this id have come since the room was entered; the last one is server.last<Record>.
  int requests(int id) {
    wait();
    return server.received(id);
  }

  FishAlternateNormal& room() { return *room_.lock(); }
  engine::Node& layout() { return room(); }
  UserData& user() { return UserData::getInstance(); }
  int ownedGold() { return static_cast<int>(user().getPropNum(kGold)); }
  // The text of the notice or question on top; empty when there is none.
  std::string dialog() {
    auto* scroll = room().find<engine::ScrollView>("Text_ScrollView");
    return scroll ? dynamic_cast<engine::Text&>(*scroll->inner().children().front()).text() : "";
  }
  std::string text(const std::string& path) {
    const engine::Node* found = room().find(path);
    if (const auto* label = dynamic_cast<const engine::Text*>(found)) return label->text();
    if (const auto* number = dynamic_cast<const engine::NumberLabel*>(found)) return number->text();
    return "(missing)";
  }

 private:
  std::vector<mtPtclFLDesk_All> commands_;  // written by the server, which ends before it

 protected:
  peer::GameServer server;

 private:
  static constexpr int kDesk = 25, kMark = static_cast<int>(Request::prixInfo);

  void connect() {
    ASSERT_TRUE(desk_line::connect(stage, server));
    ASSERT_TRUE(server.waitFor(kMark));
  }
  // Until the server has heard all that was sent before.
  void wait() {
    const int before = server.received(kMark);
    SceneMgr::getInstance().send(Request::prixInfo);
    EXPECT_TRUE(server.waitFor(kMark, before + 1));
  }

  template <class Record>
  void say(int id, const Record& record) {
    say(id, Record::kId, record);
  }
  template <class Record>
  void say(int id, mteCmdDeskId command, const Record& record) {
    hear(desk_line::said(id, command, record));
  }

  std::weak_ptr<FishAlternateNormal> room_;
};
