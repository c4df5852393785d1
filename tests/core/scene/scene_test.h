// A fixture for the scene manager: stand-ins for every scene, the texts of the pack, no connection, and a
// game server that can be connected to.
#pragma once

#include <functional>

#include "core/player/user_data.h"
#include "core/scene/events.h"
#include "core/scene/scene_mgr.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "core/texts.h"
#include "engine/files.h"
#include "engine/stage.h"
#include "net/protocol/account.h"
#include "net/transport/msg_queue.h"
#include "net/transport/net_state.h"
#include "net/transport/socket_thread.h"
#include "tests/core/scene/stand_ins.h"
#include "tests/engine/stage_test.h"
#include "tests/peer/game_server.h"
#include "tests/peer/patience.h"
#include "tests/stage/in_source.h"

class SceneTest : public StageTest {
 protected:
  SceneTest() {
    engine::files::setPackagedRoot(inSource("pack"));
    engine::files::setSearchPaths({"", "config"});
    FishData::getInstance().loadGameConfig();
    forgetEverything();
    for (int tag = kLoginScene; tag <= kLastScene; ++tag)
      scenes::add(tag, [] { return engine::make<StandInScene>(); });
    LoginStatus = 2;  // what is sent is kept; nothing connects
  }

  ~SceneTest() override {
    for (int tag = kLoginScene; tag <= kLastScene; ++tag) scenes::add(tag, [] { return nullptr; });
    forgetEverything();
  }

  // What the end of the process leaves: files and settings.
  void forgetEverything() {
    SocketThread::getInstance().net_error(-1);
    MsgQueue::getInstance().clearAtEndOfGame();
    UserData::reset();
    session() = {};
    manager.reset();
  }

  // A player who is in this scene. He came from the login unless said otherwise.
  void enter(int tag, int from = kLoginScene) {
    manager.UISwitchTo(from);
    manager.UISwitchTo(tag);
    stage.frames();
  }

  // The request that opens the connection has arrived, too.
  void connectTo(peer::GameServer& server, int serverType = 0) {
    server.acceptLogins();
    manager.setConnectInfo(serverType, "127.0.0.1", "", server.port());
    UserData::getInstance().sessionKey = 7;
    SocketThread::getInstance().net_error(-1);
    const int before = server.received(kAnyRequest);
    manager.send(Request{kAnyRequest});
    EXPECT_TRUE(until([&] { return ServerSocket > 0 && server.received(kAnyRequest) > before; }));
  }

  bool until(const std::function<bool()>& condition) {
    return peer::await(condition, [this] { stage.frames(); });
  }

  // Until the game knows that its line has broken. No frame passes meanwhile: it could bring the next line at once.
  static bool awaitLoss() {
    return peer::await([] { return ServerSocket == 0; }, [] {});
  }

  // As if it had come from the server.
  template <class Record = peer::Nothing>
  void receive(int id, const Record& record = {}) {
    queue(id, record);
    stage.frames();
  }
  // Handled in the next frame.
  template <class Record>
  void queue(int id, const Record& record) {
    queue(1, messageOf(id, record));
  }
  void loseConnection() {
    const int before = LoginStatus.exchange(1);
    hearOfLoss();
    LoginStatus = before;
  }
  // The news alone. Whoever has asked for something since has started a new attempt.
  void hearOfLoss() {
    queue(-1, {});
    stage.frames();
  }
  // The news comes with the next frame.
  void breakConnection() {
    SocketThread::getInstance().net_error(-1);
    queue(-1, {});
  }
  template <HasId Record>
  void receive(const Record& record) {
    receive(Record::kId, record);
  }

  StandInScene& scene() { return dynamic_cast<StandInScene&>(*manager.getCurScene()); }
  StandInView& view() { return *scene().shown; }

  static constexpr int kAnyRequest = 133;  // a header alone, which no scene sends by itself
  SceneMgr& manager = SceneMgr::getInstance();

 private:
  static void queue(int status, const std::vector<char>& message) {
    FishMsg msg{MsgKind::network};
    msg.network.status = status;
    std::copy(message.begin(), message.end(), msg.network.packet);
    MsgQueue::getInstance().put_RecvQue(msg);
  }
};
