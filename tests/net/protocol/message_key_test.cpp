/*
 * Checks how a command or record finds its message id and envelope, and what the client's tables
 * say about each direction. requestOf builds whole messages, look wraps them for reading, and the
 * envelope is read back through the codec. The second test asks the tables whether a key is sent,
 * comes as a reply or comes as a push.
 */
#include "net/protocol/message_key.h"

#include <gtest/gtest.h>

#include "net/protocol/desk.h"
#include "net/protocol/landlord.h"
#include "net/protocol/request.h"

namespace {

// A vector made by requestOf inside the call lives until the end of the full expression, which is
// long enough for the comparisons made here.
Message look(const std::vector<char>& message) {
  return {message.data(), static_cast<int>(message.size())};
}

}  // namespace

// The codec reads the whole envelope.
TEST(MessageKey, ACommandIsSentInTheEnvelopeOfItsGame) {
  // The record goes in with 0 as its first member, yet the envelope read back names the command
  // that was passed beside it.
  const auto bid = requestOf(E_CMD_FL_DDZ_CARD_GRAB, mtCmdDDZCICardGrab{0, 2, 5});
  EXPECT_EQ(look(bid).id(), 77);
  EXPECT_EQ(look(bid).as<mtPtclDDZ_All>().ucCmdId, E_CMD_FL_DDZ_CARD_GRAB);
  EXPECT_EQ(look(bid).as<mtPtclDDZ_All>().kCICardGrab.iTimes, 5);

  mtDeskCIGunSwitch gun{};
  gun.ucDestGunId = 12;
  const auto shot = requestOf(E_CMD_FL_DESK_GUN_SWITCH, gun);
  EXPECT_EQ(look(shot).id(), 25);
  EXPECT_EQ(look(shot).as<mtPtclFLDesk_All>().ucCMDId, E_CMD_FL_DESK_GUN_SWITCH);
  EXPECT_EQ(look(shot).as<mtPtclFLDesk_All>().kCIGunSwitch.ucDestGunId, 12);

  const auto restore = requestOf(E_CMD_FL_DESK_RESTORE);
  EXPECT_EQ(look(restore).as<mtPtclFLDesk_All>().ucCMDId, E_CMD_FL_DESK_RESTORE);
  EXPECT_EQ(requestOf(MessageKey(154)).size(), sizeof(mtPtclHeader)) << "no body";
}

TEST(MessageKey, TellsWhatTheTablesKnowInEachDirection) {
  // Takes whatever requestOf takes: a request, a bare key, a command, or a record whose type alone
  // tells the command.
  const auto isSent = [](const auto&... what) { return isSentByClient(look(requestOf(what...))); };
  const auto isReply = [](MessageKey key) { return isHeardByClient(key.going(MessageKey::kReply)); };
  const auto isPush = [](MessageKey key) { return isHeardByClient(key.going(MessageKey::kPush)); };

  EXPECT_TRUE(isSent(Request::mailList));
  EXPECT_FALSE(isSent(MessageKey(1000)));
  EXPECT_TRUE(isHeardByClient(0x8049)) << "the mails";
  EXPECT_FALSE(isHeardByClient(static_cast<int>(Request::mailList))) << "only sent";

  EXPECT_TRUE(isSent(mtDeskCIGunSwitch{}));
  EXPECT_TRUE(isSent(E_CMD_FL_DESK_RESTORE)) << "a command without a record";
  EXPECT_FALSE(isSent(E_CMD_FL_DESK_BOSS_COMING)) << "only heard";
  EXPECT_TRUE(isPush(E_CMD_FL_DESK_BOSS_COMING));
  EXPECT_FALSE(isReply(E_CMD_FL_DESK_BOSS_COMING)) << "comes by itself";
  EXPECT_TRUE(isPush(E_CMD_FL_DESK_TASK_COMING)) << "a push without a record";
  // The reverse of the boss: this one is known as an answer and not as a push.
  EXPECT_TRUE(isReply(E_CMD_FL_DDZ_REM_CARD));
  EXPECT_FALSE(isPush(E_CMD_FL_DDZ_REM_CARD));
}
