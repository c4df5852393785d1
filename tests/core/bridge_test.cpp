// The game and its host: what the host is asked, and what it reports from threads of its own.
#include <gmock/gmock.h>

#include <thread>

#include "core/host/desktop_bridge.h"
#include "core/host/java_bridge.h"
#include "engine/files.h"
#include "engine/owner.h"
#include "engine/settings.h"
#include "engine/stage.h"
#include "net/transport/msg_pool.h"
#include "net/transport/msg_queue.h"
#include "tests/core/host_stand_in.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;
namespace settings = engine::settings;

class BridgeTest : public PlayerTest {
 protected:
  BridgeTest() { MsgQueue::getInstance().clearAtEndOfGame(); }

  // The messages that wait: "payment -1", "host 2".
  static std::vector<std::string> messages() {
    std::vector<std::string> messages;
    // Reading takes the messages out: get_RecvQue hands over an index until it returns -1. A
    // second call of messages() therefore shows just what has arrived since the first.
    for (int index; (index = MsgQueue::getInstance().get_RecvQue()) != -1;) {
      const HeldMsg msg(index);
      messages.push_back(msg->kind == MsgKind::payment
                             ? "payment " + std::to_string(msg->payment.result)
                             : "host " + std::to_string(static_cast<int>(msg->event)));
    }
    return messages;
  }

  const engine::Owner listener;
};

TEST_F(BridgeTest, WhatTheHostCannotTellHasAnAnswer) {
  EXPECT_EQ(CppCallJava::getVersionCode(), 1);
  EXPECT_EQ(CppCallJava::getConnectState(), 1);
  EXPECT_EQ(CppCallJava::isGameForThird(), 0);
  EXPECT_FALSE(CppCallJava::isHaveWXShare());
  // The joined text is empty only if each of the three parts is, so one comparison covers them.
  EXPECT_EQ(CppCallJava::getSDPath() + CppCallJava::getVtid() + CppCallJava::getChargeVer(), "");
  EXPECT_EQ(CppCallJava::getUiTag(), 0);
}

TEST_F(BridgeTest, TheLastAnswerIsKept) {
  // The first answers show how host texts are trimmed: 70 characters are cut to 63, and the
  // leading letter is dropped, so "V3" gives "3" and "T2" gives 2.
  host->texts = {{"getVtid", std::string(70, '7')}, {"getChargeVer", "V3"}, {"getUiTag", "T2"}};
  EXPECT_EQ(CppCallJava::getVtid(), std::string(63, '7'));
  EXPECT_EQ(CppCallJava::getChargeVer(), "3");
  EXPECT_EQ(CppCallJava::getUiTag(), 2);
  // Now getVtid is missing altogether and the other two have nothing behind their letter. None of
  // these replaces the value taken before.
  host->texts = {{"getChargeVer", "V"}, {"getUiTag", "T"}};
  EXPECT_EQ(CppCallJava::getVtid().size(), 63u);
  EXPECT_EQ(CppCallJava::getChargeVer(), "3");
  EXPECT_EQ(CppCallJava::getUiTag(), 2);
}

TEST_F(BridgeTest, TheHostsShopGetsAFreshChargeId) {
  user.userId = 7;
  CppCallJava::saveBreakPoint(37);
  EXPECT_EQ(settings::getInt("LOGIN_BREAK_POINT"), 37);
  CppCallJava::startThirdCharge();
  CppCallJava::startThirdCharge();
  ASSERT_EQ(host->calls.size(), 3u);
  EXPECT_EQ(host->calls[0], "saveBreakPoint 37");
  // The third field is the charge id, which may be negative but not zero. The other fields are
  // fixed by the pattern, so the two lines can differ in the id alone.
  EXPECT_THAT(host->calls[1], testing::MatchesRegex("pay 7 100 -?[1-9][0-9]* 1000 501 0"));
  EXPECT_NE(host->calls[1], host->calls[2]);
}

TEST_F(BridgeTest, AReportedPaymentIsNotedBeforeTheCallReturns) {
  // The fields start with result, user, amount and charge id. The first report succeeds with an
  // amount of 600, the second has the amount 0 and the third the result -3. The first is the one
  // found as a note, but each of them queues a message.
  std::thread([] {
    JavaCallCpp::payEntryCb({1, 7, 600, -5, 3, 501, 0});
    JavaCallCpp::payEntryCb({1, 7, 0, 6, 3, 501, 0});
    JavaCallCpp::payEntryCb({-3, 7, 600, 8, 3, 501, 0});
  }).join();
  // The reset drops what memory holds, so the note below has to come from the file. The user id is
  // set before reading because the file name contains it, as in User7_chargenote.data.
  UserData::reset();  // the program was killed
  user.userId = 7;
  user.readChargeNode();
  const stChargeNote note = user.getChargeNoteByFirstPos();
  EXPECT_EQ(note.chargeId, -5);
  EXPECT_EQ(note.amount, 600u);
  EXPECT_EQ(note.payPoint, 3);
  EXPECT_EQ(engine::files::size(stage.folder() + "User7_chargenote.data"), 20);
  EXPECT_THAT(messages(), ElementsAre("payment 1", "payment 1", "payment -3"));
}

TEST_F(BridgeTest, WhatTheHostChangesIsDoneOnTheMainThreadInOrder) {
  std::vector<std::string> shown;
  hostSignals().accountsBrought.connect(listener, [&] { shown.push_back(user.getUserInfo(0).name); });
  std::thread([] {
    JavaCallCpp::insertUser("ann", 1, "");
    JavaCallCpp::onThirdLoginCallback(1);
    JavaCallCpp::insertUserHeader("bob", 2, "");
    JavaCallCpp::onThirdLoginCallback(0);
    JavaCallCpp::onThirdLoginCallback(1);
    JavaCallCpp::onThirdLoginBndCallback(std::string(40, 'a'), std::string(200, 'b'));
    JavaCallCpp::onSwitchToLogin();
  }).join();
  // The thread has finished, yet no account and no message is visible. The changes wait until
  // stage.frames() runs them.
  EXPECT_THAT(user.getAccouts(), IsEmpty());
  EXPECT_THAT(messages(), IsEmpty());
  stage.frames();
  // Each handler looks at the first account when it is called. Had both insertions run before the
  // first signal, "bob" would stand here twice. The login result 0 between them adds no entry.
  EXPECT_THAT(shown, ElementsAre("ann", "bob"));
  // Long texts are cut rather than refused: 40 characters become 31, and 200 become 127.
  EXPECT_EQ(user.bindAccount, std::string(31, 'a'));
  EXPECT_EQ(user.bindInfo, std::string(127, 'b'));
  EXPECT_THAT(messages(), ElementsAre("host 2", "host 1"));
}

TEST_F(BridgeTest, TheExitIsMarkedThoughTheLoopStandsStill) {
  bool wanted = false;
  hostSignals().exitWanted.connect(listener, [&] { wanted = true; });
  engine::stage::enterBackground();
  std::thread(JavaCallCpp::exitGame).join();
  stage.frames();
  // Frames run in the background do not deliver the signal, but the two settings are already
  // written. They must not depend on the loop, which may never run again before the program ends.
  EXPECT_FALSE(wanted);
  EXPECT_EQ(settings::getInt("GANE_STATE_CODE"), 100);
  EXPECT_THAT(settings::getText("GANE_STATE_OUT_TIME"), StartsWith("20240315"));
  EXPECT_EQ(settings::getText("GANE_STATE_OUT_TIME").size(), 14u);
  engine::stage::enterForeground();
  stage.frames();
  EXPECT_TRUE(wanted);
}

TEST_F(BridgeTest, TheDesktopKeepsItsIdWhateverBecomesOfTheSettings) {
  const std::string file = stage.folder() + "device.key", older(32, 'a');
  // A new bridge stands for a restart: what the old object held is gone, while files and settings
  // stay.
  const auto idAfterRestart = [] {
    setHostBridge(std::make_unique<DesktopBridge>());
    return CppCallJava::getDeviceID();
  };
  // Writing below device.key turns that name into a folder, so no id can be stored there. The
  // bridge then answers with an empty id instead of one that would not last.
  ASSERT_TRUE(engine::files::write(file + "/in the way", ""));
  EXPECT_EQ(idAfterRestart(), "") << "none that would be another one next time";
  engine::files::removeFolder(file);
  const std::string drawn = idAfterRestart();
  EXPECT_EQ(drawn.size(), 32u);
  settings::remove("DEVICE_ID");
  EXPECT_EQ(idAfterRestart(), drawn);

  // The file has the wrong length, then the right length but only zero bytes, and is then missing,
  // which the empty content stands for. Each time the id from the settings is used and written
  // back to the file.
  for (const std::string& content : {std::string("damaged"), std::string(32, '\0'), std::string()}) {
    ASSERT_TRUE(content.empty() ? engine::files::remove(file) : engine::files::write(file, content));
    settings::setText("DEVICE_ID", older);
    EXPECT_EQ(idAfterRestart(), older);
    EXPECT_EQ(engine::files::read(file), older);
  }
}

TEST_F(BridgeTest, ADesktopWhoseIdIsLostDrawsANewOneAndKeepsTheOldAccountsAside) {
  const std::string accounts = stage.folder() + "secaccout.data";
  setHostBridge(std::make_unique<DesktopBridge>());
  const std::string lost = CppCallJava::getDeviceID();
  user.setFirstAccout(makeAccout("ann", 1, {}));
  const std::string saved = engine::files::read(accounts);
  // Both places that keep the id are spoiled, the file here and the setting below, so the old id
  // cannot be recovered.
  ASSERT_TRUE(engine::files::write(stage.folder() + "device.key", "damaged"));
  settings::remove("DEVICE_ID");
  // The second round shows that another start neither brings the accounts back nor overwrites the
  // copy that was set aside.
  for (int i = 0; i < 2; ++i) {
    setHostBridge(std::make_unique<DesktopBridge>());
    user.readUserAccountInfo();
    EXPECT_THAT(user.getAccouts(), IsEmpty());
    EXPECT_EQ(engine::files::read(accounts + ".aside"), saved);
  }
  EXPECT_EQ(CppCallJava::getDeviceID().size(), 32u);
  EXPECT_NE(CppCallJava::getDeviceID(), lost);
}

TEST_F(BridgeTest, TheDesktopDoesWhatItCan) {
  setHostBridge(std::make_unique<DesktopBridge>());
  EXPECT_EQ(settings::getInt("FS_AUTO_REGISTER"), 1);
  const std::string device = CppCallJava::getDeviceID();
  EXPECT_EQ(device.size(), 32u);
  EXPECT_EQ(CppCallJava::getVersionCode(), 1);
  CppCallJava::PayEntryJNI(7, 600, 5, 3, 501, 0);
  CppCallJava::callWXChatOrFriend(1, "a", "b", "c");
  // The desktop cannot take payments and reports the result -1 at once, so that the game is not
  // left waiting. The share call queues nothing.
  EXPECT_THAT(messages(), ElementsAre("payment -1"));

  bool brought = false;
  hostSignals().accountsBrought.connect(listener, [&] { brought = true; });
  CppCallJava::thirdAccountLogin();
  stage.frames();
  EXPECT_TRUE(brought);
  EXPECT_EQ(settings::getInt("FS_AUTO_LOGIN"), 1);

  user.setFirstAccout(makeAccout("ann", 1, {}));
  settings::remove("FS_AUTO_REGISTER");
  setHostBridge(std::make_unique<DesktopBridge>());
  // With an account stored, a new bridge leaves the removed setting at 0. On the empty device
  // above, it set it to 1.
  EXPECT_EQ(settings::getInt("FS_AUTO_REGISTER"), 0);
  EXPECT_EQ(CppCallJava::getDeviceID(), device);
}
