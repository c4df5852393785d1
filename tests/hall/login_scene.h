// The fixture for tests of the login scene: both servers, a player whom nobody knows yet, and plain views in
// place of the halls.
#pragma once

#include <algorithm>
#include <functional>

#include "core/host/java_bridge.h"
#include "core/scene/scenes.h"
#include "core/session.h"
#include "hall/login/fish_login.h"
#include "net/protocol/account.h"
#include "net/transport/msg_queue.h"
#include "net/transport/socket_thread.h"
#include "tests/hall/web_test.h"
#include "tests/peer/answers.h"
#include "tests/peer/patience.h"

class LoginScene : public WebTest {
 protected:
  LoginScene() {
    layer.reset();
    peer::answerLogin(server, world);
    peer::answerWeb(web, server, world);
    scenes::add(kLoginScene, FishLogin::createScene);
    scenes::add(kMainHall, [] { return BaseScene::create(engine::make<BaseView>()); });
    host->marked = [this](int mark) { marks.push_back(mark); };
    session() = {};
    SceneMgr::getInstance().reset();
    showScene(kMainHall, engine::make<BaseView>());
  }
  ~LoginScene() override {
    SocketThread::getInstance().net_error(-1);
    MsgQueue::getInstance().clearAtEndOfGame();
    session() = {};
  }

  // As the first scene of the program, or after the main hall.
  void start() {
    SceneMgr::getInstance().reset();
    comeBack();
  }
  void comeBack() {
    SceneMgr::getInstance().UISwitchTo(kLoginScene);
    run();
    stage.seconds(0.6);
  }

  // The servers answer on threads of their own.
  bool until(const std::function<bool()>& condition) {
    return peer::await(condition, [this] { stage.settle(); });
  }
  bool untilHall() {
    return until([] { return SceneMgr::getInstance().getCurSceneType() == kMainHall; });
  }

  // What the message box says, once there is one.
  std::string notice() {
    until([this] { return !boxText(scene()).empty(); });
    return boxText(scene());
  }

  AccountLogin& accountLogin() { return dynamic_cast<FishLogin&>(view()).login(); }

  void type(const std::string& field, const std::string& text) {
    stage.tap(field);
    stage.type(text);
  }

  // On the device, and known to the server.
  stAccoutInfoNew save(const std::string& name, unsigned userId) {
    const stAccoutInfoNew account = makeAccout(name, userId, CMD5(name).digest());
    world.accounts.recall(static_cast<int>(userId), name, account.digest);
    UserData::getInstance().setFirstAccout(account);
    return account;
  }

  static Texts savedNames() {
    Texts names;
    for (const auto& account : UserData::getInstance().getAccouts()) names.emplace_back(account.name);
    return names;
  }

  peer::World world;
  peer::GameServer server;
  std::vector<int> marks;  // "LOGIN_BREAK_POINT"
};
