// Scenes, the messages on their way to them, and the background.
#include "core/host/java_bridge.h"
#include "core/host/leave_marks.h"
#include "core/scene/windows.h"
#include "engine/settings.h"
#include "tests/core/scene/scene_test.h"

namespace {

// Drives the scene manager through scene changes and checks what survives them: the connection,
// waiting messages, the guild button and an account that is still to be written. The tests usually
// enter a scene, then switch, receive a message or go to the background, and let frames pass
// before they look at the result. The fixture's listener gathers the ids of the messages that are
// passed on as events, which shows what the manager has kept to itself.
constexpr int kNotice = 0x9011, kCheckRoomReply = 0x8031;

class Switching : public SceneTest {
 protected:
  // The subscription stands for the whole test, so heard adds up over all scenes that a test
  // enters.
  Switching() {
    engine::subscribe(listener, events::kMessage, [this](const engine::Event& event) {
      heard.push_back(event.as<FishMsg>()->network.message().id());
    });
  }

  engine::Owner listener;
  std::vector<int> heard;  // by the views
};

}  // namespace

TEST_F(Switching, LeavingAGameForAHallEndsItsConnection) {
  peer::GameServer server;
  // The line is cut on the way from a game to a hall or to the login. It stays between halls, from
  // a hall to the login or into a game, and when the fishing room follows itself.
  struct {
    int from, to;
    bool staysConnected;
  } const cases[] = {
      {kBullPoker, kMainHall, false},        {kFishingRoom, kDragonNestHall, false},
      {kDrawPoker, kLoginScene, false},      {kMainHall, kGoldDiamondHall, true},
      {kFishingRoom, kFishingRoom, true},    {kMainHall, kHoldem, true},
      {kGoldDiamondHall, kLoginScene, true},
  };
  for (const auto& [from, to, staysConnected] : cases) {
    enter(from);
    // Cuts what the round before has left and connects anew, so that no case depends on the one
    // before it.
    connectTo(server);
    manager.UISwitchTo(to);
    EXPECT_EQ(ServerSocket > 0, staysConnected) << from << " to " << to;
  }
}

TEST_F(Switching, AMessageMaySwitchTheScene) {
  enter(kMainHall);
  // Weak, so that the test can watch the hall go without keeping it alive.
  const std::weak_ptr<StandInScene> hall = engine::weak(&scene());
  receive(kCheckRoomReply, mtPtclCheckRoom_resp{.sResult = OK, .sRoomId = 12, .uiDeskId = 5});
  EXPECT_EQ(manager.getCurSceneType(), kFishingRoom);
  EXPECT_EQ(manager.getlastSceneType(), kMainHall);
  EXPECT_TRUE(scene().isRunning());
  EXPECT_EQ(UserData::getInstance().roomId, 12);
  EXPECT_EQ(UserData::getInstance().deskId, 5);
  EXPECT_EQ(manager.getUISwitchToServerType(), 2);
  // The switch came while a message was being handled, so the old hall is only required to be gone
  // after further frames.
  stage.frames();
  EXPECT_TRUE(hall.expired());
}

TEST_F(Switching, ASceneThatCannotBeMadeLeavesTheOldOne) {
  enter(kMainHall);
  // A maker may return null, and the hall then stays. The fixture registers the makers again for
  // the next test.
  scenes::add(kHoldem, [] { return nullptr; });
  manager.UISwitchTo(kHoldem);
  manager.UISwitchTo(99);
  EXPECT_EQ(manager.getCurSceneType(), kMainHall);
}

TEST_F(Switching, ViewsHearWhatTheManagerDoesNotHandleAndTheRoomCheck) {
  enter(kMainHall);
  receive(kNotice);
  // The manager uses these up itself, so none of them may turn up in heard.
  for (const int handled : {0x8014, 0x9014, 0x8098, 0x801C, 0x806D, 0x806E, 0x9034, 0x8095, 0x8096, 0x80A0})
    receive(handled);
  // The manager acts on this one as well but still passes it on, which makes it the exception.
  receive(kCheckRoomReply);
  EXPECT_EQ(heard, (Ids{kNotice, kCheckRoomReply}));
}

TEST_F(Switching, MessagesWaitWhileTheProgramIsInTheBackground) {
  UserData::getInstance().sessionKey = 7;
  enter(kMainHall);
  manager.enterBackGroud();
  // Frames do pass here, but the message is kept and reaches the views only in the frames after
  // the return.
  receive(kNotice);
  EXPECT_TRUE(heard.empty());
  manager.enterForeGroud();
  stage.frames();
  EXPECT_EQ(heard, Ids{kNotice});
  EXPECT_EQ(view().calls, Calls{"backInForeground"});
}

TEST_F(Switching, ARoomThatComesBackIsRestoredOrEnteredAnew) {
  // A room that was entered is restored if it asks for it and is otherwise left alone. One that
  // was not yet entered begins with its loading layer, even though needsRestore is set.
  struct {
    bool entered, needsRestore;
    Calls calls;
  } const cases[] = {{true, true, {"restore"}}, {true, false, {}}, {false, true, {"showLoadingLayer"}}};
  for (const auto& [entered, needsRestore, calls] : cases) {
    enter(kFishingRoom);
    const auto room = std::make_shared<StandInRoom>(view());
    room->entered = entered;
    room->needsRestore = needsRestore;
    manager.setFishingRoom(room);
    manager.enterBackGroud();
    receive(kNotice);  // outdated by then
    manager.enterForeGroud();
    stage.frames();
    EXPECT_EQ(room->calls, calls);
  }
  // Unlike the hall in the test before, a fishing room does not get what came in the background:
  // the notices of all three rounds are thrown away.
  EXPECT_TRUE(heard.empty());
}

TEST_F(Switching, TheHostSendsThePlayerBackToTheLoginOnce) {
  enter(kMainHall);
  MsgQueue::getInstance().putHostEvent(HostEvent::returnToLogin);
  stage.frames();
  EXPECT_EQ(manager.getCurSceneType(), kLoginScene);
  // Comparing addresses shows that the second request builds no new login scene. The tag alone
  // would be the same either way.
  const RunningScene* login = manager.getCurScene();
  MsgQueue::getInstance().putHostEvent(HostEvent::returnToLogin);
  stage.frames();
  EXPECT_EQ(manager.getCurScene(), login);
}

// He has been in another program for it, and his connection may have ended.
TEST_F(Switching, TheAccountThatTheHostHasBoundReachesTheServer) {
  constexpr int kBinding = mtPtclBindSDK_invoke::kId;
  peer::GameServer server;
  enter(kMainHall);
  connectTo(server);
  // The first request is answered by closing the line and the next one with OK, so the binding has
  // to be sent a second time over a new connection.
  server.on(kBinding, [&](peer::Client& client, const Message&) {
    server.received(kBinding) == 1 ? client.close() : client.send(mtPtclBindSDK_resp{.sResult = OK});
  });
  JavaCallCpp::onThirdLoginBndCallback("ann", "of another service");
  EXPECT_TRUE(until([&] { return server.received(kBinding) == 2; }));
  EXPECT_STREQ(server.last<mtPtclBindSDK_invoke>(kBinding).pcBindAccount, "ann");
}

TEST_F(Switching, AnAccountThatTheDiskRefusedIsWrittenOnTheWay) {
  const std::string file = stage.folder() + "secaccout.data";
  // The end has to come last: after it the manager makes no more scenes, and the other ways could
  // not be tried.
  const std::function<void()> ways[] = {[&] { enter(kMainHall); }, [&] { manager.enterBackGroud(); },
                                        [] { SceneMgr::end(); }};
  for (const auto& way : ways) {
    engine::files::remove(file);
    // A file below this name turns the name itself into a folder, so the account cannot be written
    // there.
    ASSERT_TRUE(engine::files::write(file + "/in the way", ""));
    UserData::getInstance().setFirstAccout(makeAccout("ann", 1, {}));
    // Now the disk would take the file again, but nothing is written until one of the ways makes
    // up for it.
    engine::files::removeFolder(file);
    way();
    EXPECT_TRUE(engine::files::exists(file));
  }
}

TEST_F(Switching, TheEndLeavesItsMarkAndNoWayBack) {
  UserData::getInstance().inGuild = true;
  enter(kMainHall);
  manager.setNotificationNode(std::make_shared<engine::Node>());
  SceneMgr::end();
  stage.frames();
  EXPECT_TRUE(engine::stage::hasEnded());
  EXPECT_EQ(engine::settings::getInt("GANE_STATE_CODE"), 100);
  EXPECT_EQ(engine::settings::getText("GANE_STATE_OUT_TIME").size(), 14u);
  // A switch that comes after the end, for instance from a late message, builds no scene.
  manager.UISwitchTo(kDragonNestHall);
  EXPECT_FALSE(manager.getCurScene());
}

TEST_F(Switching, WindowsAreOpenedByNameWithWhatTheyNeed) {
  enter(kMainHall);
  static constexpr windows::Name<int> kMail{"Mail"}, kUnknown{"Unknown"};
  int closed = 0;
  windows::onClosed(view(), kMail, [&closed] { ++closed; });
  // The mark lives as long as its window, so isOpen and onClosed follow from the window's lifetime
  // and nobody has to report the closing.
  struct Window : engine::Layer {
    windows::OpenMark mark{kMail};
    int mail = 0;
  };
  windows::add(kMail, [](int mail) {
    auto window = engine::make<Window>();
    window->mail = mail;
    // The listener holds a plain pointer. A shared one could let the window keep itself alive
    // through its own listener, and it would never count as closed.
    windows::listen<int>(*window, kMail, [window = window.get()](int next) { window->mail = next; });
    return window;
  });
  EXPECT_FALSE(windows::open(kUnknown, 3));
  EXPECT_FALSE(windows::isOpen(kMail));
  ASSERT_TRUE(windows::open(kMail, 3));
  EXPECT_TRUE(windows::isOpen(kMail));
  // This reaches the window that is already open: its mail goes from 3 to 4.
  windows::hand(kMail, 4);
  EXPECT_EQ(std::static_pointer_cast<Window>(view().pops[0])->mail, 4);
  EXPECT_EQ(closed, 0);
  // The list held the last reference, so clearing it destroys the window.
  view().pops.clear();
  EXPECT_FALSE(windows::isOpen(kMail));
  EXPECT_EQ(closed, 1);
}

TEST_F(Switching, TheGuildButtonFollowsIntoTheHallsOnly) {
  UserData::getInstance().inGuild = true;
  enter(kMainHall);
  manager.setNotificationNode(std::make_shared<engine::Node>());
  manager.UISwitchTo(kDragonNestHall);
  stage.frames();
  ASSERT_TRUE(manager.getNotificationNode());
  EXPECT_EQ(manager.getNotificationNode()->parent(), scene().buttons.get());
  manager.UISwitchTo(kFishingRoom);
  stage.frames();
  EXPECT_FALSE(manager.getNotificationNode());
  manager.UISwitchTo(kDragonNestHall);
  stage.frames();
  // The fishing room took the button away, but the next hall shows one again without the test
  // setting it, as the player is still in the guild.
  EXPECT_TRUE(manager.getNotificationNode());
}

TEST_F(Switching, TheGuildButtonStaysOffBetsAndDesksWhereverItIsInTheHall) {
  UserData::getInstance().inGuild = true;
  enter(kMainHall);
  manager.setNotificationNode(std::make_shared<engine::Node>());
  const auto placeIn = [&](int tag) {
    manager.UISwitchTo(tag);
    stage.frames();
    return manager.getNotificationNode()->position();
  };
  EXPECT_EQ(placeIn(kDragonNestHall), (engine::Vec2{150, 602}));
  EXPECT_EQ(placeIn(kGoldDiamondHall), (engine::Vec2{1087, 271}));
  constexpr engine::Vec2 kInHall{1096, 271}, kInGame{970, 600};  // where a tap stores them
  manager.setGuildIconPosition(kInHall);
  EXPECT_EQ(placeIn(kBullPoker), (engine::Vec2{1012, 566}));
  manager.setGuildIconPosition(kInGame);
  EXPECT_EQ(placeIn(kDogRace), (engine::Vec2{815, 600}));
  // Halls and games keep separate places. The hall still has (1096, 271), and bull poker gets the
  // stored (970, 600), although the dog race had moved the button aside to (815, 600): such a
  // shift is not stored.
  EXPECT_EQ(placeIn(kMainHall), kInHall);
  EXPECT_EQ(placeIn(kBullPoker), kInGame);
  // Written straight into the settings, past the manager. Holdem does not take (920, 600) as it
  // stands but puts the button at (240, 592).
  engine::settings::setFloat("0_guico_posx_7", 920);  // of an older game
  engine::settings::setFloat("0_guico_posy_7", 600);
  EXPECT_EQ(placeIn(kHoldem), (engine::Vec2{240, 592}));
}
