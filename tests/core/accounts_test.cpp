// The files of the player's device: accounts, payments not yet confirmed, tips, versions.
#include <gmock/gmock.h>

#include <filesystem>
#include <functional>

#include "core/host/java_bridge.h"
#include "core/player/password_notes.h"
#include "core/scramble.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/host.h"
#include "engine/services/desktop_host.h"
#include "tests/core/host_stand_in.h"

using testing::ElementsAre;
using testing::IsEmpty;
namespace files = engine::files;

namespace {

stAccoutInfoNew account(const char* name, int userId) {
  return makeAccout(name, userId, CMD5("password").digest());
}

std::string bytesOf(std::initializer_list<stAccoutInfoNew> accounts) {
  return {reinterpret_cast<const char*>(accounts.begin()), accounts.size() * sizeof(stAccoutInfoNew)};
}

std::string digestOf(const std::string& text) {
  const CMD5 sum(text);
  return {sum.digest().begin(), sum.digest().end()};
}

stChargeNote payment(int chargeId, unsigned amount = 600) {
  stChargeNote note{};
  note.chargeId = chargeId;
  note.amount = amount;
  note.payPoint = 7;
  return note;
}

mtTipsInfo tip(unsigned id, int button, const char* text = "news") {
  mtTipsInfo tip{.uiId = id, .sBtnTag = static_cast<std::int16_t>(button)};
  std::snprintf(tip.pcTips, sizeof tip.pcTips, "%s", text);
  return tip;
}

// A secure storage that fails.
struct Storage : engine::DesktopHost {
  Storage(bool opens, bool seals) : opens(opens), seals(seals) {}
  std::optional<std::string> open(const std::string& bytes) override {
    return opens ? DesktopHost::open(bytes) : std::nullopt;
  }
  std::string seal(const std::string& bytes) override { return seals ? DesktopHost::seal(bytes) : ""; }

  const bool opens, seals;
};

}  // namespace

class AccountsTest : public PlayerTest {
 protected:
  AccountsTest() { host->texts["getSDPath"] = card; }

  void put(const std::string& file, const std::string& bytes) { ASSERT_TRUE(files::write(file, bytes)); }

  // As after a new start of the program.
  std::vector<std::string> namesAfterRestart() {
    UserData::reset();
    user.transformAccountFile();
    user.initUserInfo();
    return names();
  }
  std::vector<std::string> names() const {
    std::vector<std::string> names;
    for (const auto& account : user.getAccouts()) names.push_back(account.name);
    return names;
  }

  const std::string folder = stage.folder(), card = folder + "card";
  const std::string usual = folder + "secaccout.data", copy = card + "/secaccout.data";
  const std::string brought = folder + "newaccout.data";
};

TEST_F(AccountsTest, BothCopiesHoldTheAccountsMostRecentFirst) {
  user.setFirstAccout(account("ann", 1));
  user.setFirstAccout(account("bob", 2));
  user.setFirstAccout(account("anna", 1));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("anna", "bob"));
  EXPECT_EQ(user.getUserInfo(1).userId, 2u);
  EXPECT_EQ(user.getUserInfo(2).userId, 0u);

  const std::string content = bytesOf({account("anna", 1), account("bob", 2)}) + digestOf("device");
  EXPECT_EQ(content.size(), 184u);
  EXPECT_EQ(files::read(copy), scramble(content));
  EXPECT_EQ(files::read(usual).find("bob"), std::string::npos) << "protected";
  EXPECT_EQ(scramble(files::read(usual)).find("bob"), std::string::npos);
}

TEST_F(AccountsTest, TwoGamesThatShareTheFileKeepEachOthersAccounts) {
  user.setFirstAccout(account("ann", 1));
  SavedAccounts other;
  other.readUserAccountInfo();
  other.setFirstAccout(account("bob", 2));
  user.setFirstAccout(account("eve", 3));
  EXPECT_THAT(names(), ElementsAre("eve", "ann", "bob"));
  user.deleteAccout(account("bob", 2));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("eve", "ann"));
}

TEST_F(AccountsTest, TheCardBringsThemBack) {
  user.setFirstAccout(account("ann", 1));
  files::remove(usual);
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann"));
  files::remove(copy);
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann")) << "the protected copy was written again";
}

TEST_F(AccountsTest, ACardThatComesAfterTheFirstLoginBringsThemBack) {
  user.setFirstAccout(account("ann", 1));
  files::remove(usual);
  host->texts["getSDPath"] = "";
  EXPECT_THAT(namesAfterRestart(), IsEmpty());
  user.setFirstAccout(account("guest", 9));
  host->texts["getSDPath"] = card;
  user.setFirstAccout(account("guest", 9));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("guest", "ann"));
}

TEST_F(AccountsTest, WhatOnlyTheCardHasHeardOfCounts) {
  user.setFirstAccout(account("ann", 1));
  engine::setHost(std::make_unique<Storage>(true, false));
  user.setFirstAccout(account("guest", 9));
  user.deleteAccout(account("ann", 1));
  engine::setHost(nullptr);
  EXPECT_THAT(namesAfterRestart(), ElementsAre("guest"));
}

// At two starts, and there is no card.
TEST_F(AccountsTest, WhatTheStorageDoesNotOpenComesBackWhenItDoes) {
  host->texts["getSDPath"] = "";
  user.setFirstAccout(account("ann", 1));
  for (const int guest : {8, 9}) {
    engine::setHost(std::make_unique<Storage>(false, true));
    EXPECT_THAT(namesAfterRestart(), IsEmpty());
    user.setFirstAccout(account(guest == 8 ? "first" : "second", guest));
  }
  engine::setHost(nullptr);
  EXPECT_THAT(namesAfterRestart(), ElementsAre("second", "first", "ann"));
  user.deleteAccout(account("ann", 1));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("second", "first"));
}

TEST_F(AccountsTest, ADeletedAccountStaysDeleted) {
  user.setFirstAccout(account("ann", 1));
  user.deleteAccout(account("ann", 1));
  EXPECT_THAT(namesAfterRestart(), IsEmpty());
  files::remove(usual);
  EXPECT_THAT(namesAfterRestart(), IsEmpty());
}

TEST_F(AccountsTest, WhoIsNotRegisteredYetIsKnownByHisName) {
  put(brought, bytesOf({account("ann", 0), account("bob", 0), account("eve", 0)}));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann", "bob", "eve"));
  user.setFirstAccout(account("bob", 0));
  EXPECT_THAT(names(), ElementsAre("bob", "ann", "eve"));
  user.deleteAccout(account("ann", 0));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("bob", "eve"));
}

TEST_F(AccountsTest, UnansweredPasswordsAreProtectedAndGoWithTheirAccount) {
  const auto noted = CMD5("first").digest(), again = CMD5("second").digest();
  const std::string file = folder + "User1_newpassword.data";
  user.setFirstAccout(account("ann", 1));
  ASSERT_TRUE(password_notes::add(1, noted) && password_notes::add(1, noted) &&
              password_notes::add(1, again));
  ASSERT_TRUE(password_notes::add(2, again));
  password_notes::takeBack(1);
  EXPECT_THAT(password_notes::of(1), ElementsAre(noted, noted));
  password_notes::takeBack(1);
  EXPECT_THAT(password_notes::of(1), ElementsAre(noted)) << "the first one may have been booked";
  EXPECT_EQ(files::read(file).find(std::string(noted.begin(), noted.end())), std::string::npos);

  user.deleteAccout(account("ann", 1));
  EXPECT_FALSE(files::exists(file));
  EXPECT_THAT(password_notes::of(2), ElementsAre(again));
}

TEST_F(AccountsTest, AFullDiskDoesNotLetUnansweredPasswordsBeTriedForEver) {
  const auto saved = CMD5("saved").digest(), first = CMD5("first").digest(), last = CMD5("last").digest();
  ASSERT_TRUE(password_notes::add(1, first) && password_notes::add(1, last));
  engine::setHost(std::make_unique<Storage>(true, false));
  EXPECT_EQ(password_notes::next(1, saved), last);
  EXPECT_EQ(password_notes::next(1, last), std::nullopt);
  engine::setHost(nullptr);
  EXPECT_EQ(password_notes::next(1, last), first) << "there is room again";
}

TEST_F(AccountsTest, FilesOfAnotherDeviceAreDropped) {
  user.setFirstAccout(account("ann", 1));
  host->texts["getDeviceID"] = "another";
  EXPECT_THAT(namesAfterRestart(), IsEmpty());
  EXPECT_FALSE(files::exists(usual) || files::exists(copy));
  put(usual, "too short");
  EXPECT_THAT(namesAfterRestart(), IsEmpty());
  EXPECT_FALSE(files::exists(usual));
}

TEST_F(AccountsTest, AStartWithoutDeviceIdLosesNothing) {
  user.setFirstAccout(account("ann", 1));
  host->texts["getDeviceID"] = "";
  EXPECT_THAT(namesAfterRestart(), IsEmpty());
  EXPECT_THAT(namesAfterRestart(), IsEmpty()) << "twice";
  user.setFirstAccout(account("guest", 9));
  host->texts["getDeviceID"] = "device";
  EXPECT_THAT(namesAfterRestart(), ElementsAre("guest", "ann"));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("guest", "ann"));
  files::remove(usual);
  EXPECT_THAT(namesAfterRestart(), ElementsAre("guest", "ann")) << "the copy knows the device now";
}

TEST_F(AccountsTest, OlderFilesAreTakenOver) {
  put(brought, bytesOf({account("ann", 1), account("bob", 2)}) + "short end");
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann", "bob"));
  EXPECT_FALSE(files::exists(brought));
  EXPECT_EQ(scramble(files::read(usual)).find("ann"), std::string::npos) << "protected from now on";

  put(brought, bytesOf({account("eve", 3)}));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann", "bob")) << "there is a current file";
  EXPECT_FALSE(files::exists(brought));
}

// Two starts with each, and a login after the first.
TEST_F(AccountsTest, WhateverAnybodyLaysOnTheCardTheOwnAccountsStay) {
  const std::string older = card + "/newaccout.data";
  std::string strangers;
  for (int i = 0; i < 12'400; ++i) strangers += bytesOf({account("stranger", 1000 + i)});
  const auto layVast = [](const std::string& file) {
    ASSERT_TRUE(files::write(file, ""));
    std::filesystem::resize_file(file, std::uintmax_t{1} << 32);
  };
  struct Case {
    const char* what;
    std::function<void()> lay;
    size_t accounts = 2;
  };
  const Case cases[] = {
      {"an older file", [&] { files::remove(copy), put(older, strangers); }},
      {"a forged copy", [&] { put(copy, scramble(strangers + digestOf("device"))); }, 1000},
      {"4 GiB", [&] { layVast(copy), layVast(older); }},
      {"an older file of 4 GiB", [&] { files::remove(copy), layVast(older); }},
      {"a cut copy", [&] { put(copy, scramble(bytesOf({account("ann", 1)}))); }},
      {"folders", [&] { files::remove(copy), put(copy + "/full", ""), put(older + "/full", ""); }},
  };
  for (const auto& [what, lay, accounts] : cases) {
    SCOPED_TRACE(what);
    user.setFirstAccout(account("ann", 1));
    user.setFirstAccout(account("bob", 2));
    for (const char* first : {"bob", "ann"}) {
      lay();
      const auto names = namesAfterRestart();
      ASSERT_EQ(names.size(), accounts);
      EXPECT_EQ(names[0], first);
      user.setFirstAccout(account("ann", 1));
    }
    files::removeFolder(copy);
    files::removeFolder(older);
    user.writeUserAccountInfo();
    files::remove(usual);
    EXPECT_EQ(namesAfterRestart().at(1), "bob") << "the copy can still be read";
    files::emptyFolder(folder);
    UserData::reset();
  }
}

TEST_F(AccountsTest, TheOwnFileIsReadHoweverLargeAndTheCopyWhenItIsDamaged) {
  std::string content;
  for (int i = 0; i < 12'500; ++i) content += bytesOf({account("ann", 1)});
  content += bytesOf({account("bob", 2)}) + digestOf("device");
  put(usual, std::string("\0safe", 5) + engine::host().seal(content));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann", "bob"));
  for (const size_t left : {3, 40}) {
    user.writeUserAccountInfo();
    put(usual, files::read(usual).substr(0, left));
    EXPECT_THAT(namesAfterRestart(), ElementsAre("ann", "bob")) << left;
  }
}

TEST_F(AccountsTest, OlderFilesOutliveAFullDisk) {
  put(usual + "/full", "");
  put(copy + "/full", "");
  put(brought, bytesOf({account("ann", 1)}));
  put(card + "/newaccout.data", bytesOf({account("bob", 2)}));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann", "bob"));
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann", "bob")) << "still full";
  user.setFirstAccout(account("guest", 9));
  files::removeFolder(usual);
  user.writeUnsaved();
  EXPECT_THAT(namesAfterRestart(), ElementsAre("guest", "ann", "bob"));
}

TEST_F(AccountsTest, WhatCannotBeWrittenIsNotDeleted) {
  files::makeFolder(usual);  // stands in the way of the file
  put(usual + "/full", "");
  put(brought, bytesOf({account("ann", 1)}));
  user.thirdLoginHandleAccount();
  EXPECT_EQ(files::read(brought), bytesOf({account("ann", 1)}));
  EXPECT_THAT(names(), ElementsAre("ann"));
}

TEST_F(AccountsTest, WhatTheDiskRefusedIsWrittenLater) {
  put(usual + "/in the way", "");
  put(folder + "User8_chargenote.data/in the way", "");
  user.setFirstAccout(account("ann", 1));
  user.addChargeNote(payment(2), 8);
  user.writeUnsaved();
  files::removeFolder(usual);
  files::removeFolder(folder + "User8_chargenote.data");
  files::remove(copy);
  user.writeUnsaved();
  EXPECT_THAT(namesAfterRestart(), ElementsAre("ann"));
  EXPECT_EQ(files::size(folder + "User8_chargenote.data"), 20);

  files::remove(usual);
  user.writeUnsaved();
  EXPECT_FALSE(files::exists(usual)) << "nothing was refused since";
}

TEST_F(AccountsTest, AnOutsideLoginKeepsTheAccountsThatOnlyTheCardHad) {
  user.setFirstAccout(account("ann", 1));
  files::remove(usual);
  user.thirdLoginHandleAccount();
  EXPECT_THAT(names(), ElementsAre("ann"));
  EXPECT_FALSE(files::exists(usual)) << "nothing was brought";
  put(brought, bytesOf({account("eve", 3)}));
  user.thirdLoginHandleAccount();
  EXPECT_THAT(namesAfterRestart(), ElementsAre("eve", "ann"));
}

TEST_F(AccountsTest, OutsideLoginsMergeTheirAccounts) {
  user.setFirstAccout(account("ann", 1));
  user.setFirstAccout(account("bob", 2));
  put(brought, bytesOf({account("eve", 3), account("anna", 1), account("eve", 3)}));
  user.thirdLoginHandleAccount();
  EXPECT_THAT(names(), ElementsAre("eve", "anna", "bob"));
  EXPECT_FALSE(files::exists(brought));

  const std::string digest = "00ff1234567890abcdefABCDEFxx0102";
  user.thirdLoginInsertUser("ana", 1, digest);
  EXPECT_THAT(names(), ElementsAre("eve", "ana", "bob")) << "in its place";
  EXPECT_THAT(user.getUserInfo(1).digest, ElementsAre(0, 0xFF, 0x12, 0x34, 0x56, 0x78, 0x90, 0xAB, 0xCD, 0xEF,
                                                      0xAB, 0xCD, 0xEF, 0, 1, 2));
  user.thirdLoginInsertUserHeader("bobby", 2, digest);
  user.thirdLoginInsertUser(std::string(80, 'x'), 4, "");
  EXPECT_THAT(namesAfterRestart(), ElementsAre("bobby", "eve", "ana", std::string(63, 'x')));
}

TEST_F(AccountsTest, ReceiversAreRememberedOnceForEachSender) {
  const auto sent = [](const char* name, unsigned sender) {
    stAccoutInfo account{.senderId = sender};
    std::snprintf(account.name, sizeof account.name, "%s", name);
    return account;
  };
  for (const auto& account : {sent("ann", 1), sent("ann", 2), sent("bob", 1), sent("ann", 1)})
    user.addSendAccout(account);
  EXPECT_EQ(files::size(folder + "sendaccout.data"), 3 * 132);
  namesAfterRestart();
  ASSERT_EQ(user.getSendAccouts(1).size(), 2u);
  EXPECT_STREQ(user.getSendAccouts(1)[0].name, "bob");
}

TEST_F(AccountsTest, PaymentsAreRememberedUntilTheyAreConfirmedOrGivenUp) {
  const std::string file = folder + "User7_chargenote.data";
  user.userId = 7;
  user.readChargeNode();
  user.addChargeNote(payment(-5));
  user.addChargeNote(payment(-5, 9));
  user.addChargeNote(payment(6));
  user.addChargeNote(payment(0));
  user.addChargeNote(payment(8, 0));
  EXPECT_EQ(files::read(file), std::string("\xFB\xFF\xFF\xFF\x58\x02\0\0\x07\0\0\0\0\0\0\0\0\0\0\0"
                                           "\x06\0\0\0\x58\x02\0\0\x07\0\0\0\0\0\0\0\0\0\0\0",
                                           40));
  UserData::reset();
  user.userId = 7;
  user.readChargeNode();
  EXPECT_EQ(user.getChargeNoteByFirstPos().chargeId, -5);
  user.deleteChargeNote(-5);
  user.deleteChargeNote(6);
  EXPECT_FALSE(files::exists(file));
}

TEST_F(AccountsTest, APaymentIsGivenUpAfterSixReportsAndAWeek) {
  constexpr std::int64_t kDay = 86'400'000'000;
  const std::int64_t now = engine::timeOfDay();
  const auto isNotedAfter = [&](int reports, int days, stChargeNote note) {
    UserData::reset();
    user.userId = 7;
    user.readChargeNode();
    user.addChargeNote(note);
    engine::setWallClock(now);
    user.updateSendChargeCnt(note.chargeId);
    engine::setWallClock(now + days * kDay);
    for (int i = 1; i < reports; ++i) user.updateSendChargeCnt(note.chargeId);
    const bool isNoted = user.getChargeNoteByFirstPos().chargeId == note.chargeId;
    user.deleteChargeNote(note.chargeId);
    return isNoted;
  };
  EXPECT_TRUE(isNotedAfter(40, 6, payment(1)));
  EXPECT_TRUE(isNotedAfter(5, 30, payment(2)));
  EXPECT_FALSE(isNotedAfter(6, 7, payment(3)));
  stChargeNote ofOlderVersion = payment(4);
  ofOlderVersion.sendCount = 5;
  EXPECT_TRUE(isNotedAfter(2, 6, ofOlderVersion));
  stChargeNote ofWrongClock = payment(5);
  ofWrongClock.firstDay = static_cast<std::uint16_t>(now / kDay + 900);
  EXPECT_TRUE(isNotedAfter(40, 6, ofWrongClock));
  EXPECT_FALSE(isNotedAfter(6, 7, ofWrongClock));
}

TEST_F(AccountsTest, PaymentsBelongToThePlayerWhoMadeThem) {
  user.userId = 7;
  user.readChargeNode();
  user.addChargeNote(payment(1));
  user.addChargeNote(payment(2), 8);
  EXPECT_EQ(user.getChargeNoteByChargeId(2).chargeId, 0);
  user.userId = 8;
  user.readChargeNode();
  EXPECT_EQ(user.getChargeNoteByFirstPos().chargeId, 2);
}

TEST_F(AccountsTest, PaymentsToldBeforeTheGameHasItsFolderJoinTheOlderOnes) {
  const std::string file = folder + "User7_chargenote.data";
  user.addChargeNote(payment(1), 7);
  UserData::reset();
  files::setWritablePath("");
  user.addChargeNote(payment(2), 7);
  user.writeUnsaved();
  user.addChargeNote(payment(3), 7);
  files::setWritablePath(folder);
  user.initUserInfo();
  EXPECT_EQ(files::size(file), 60);
  user.userId = 7;
  user.readChargeNode();
  for (const int id : {1, 2, 3}) EXPECT_EQ(user.getChargeNoteByChargeId(id).chargeId, id);
  user.deleteChargeNote(2);
  user.readChargeNode();
  EXPECT_EQ(files::size(file), 40) << "told once";
}

TEST_F(AccountsTest, PaymentsOutliveAFullDisk) {
  const auto fileOf = [&](int player) {
    return folder + "User" + std::to_string(player) + "_chargenote.data";
  };
  user.userId = 7;
  user.readChargeNode();
  for (const int player : {7, 8}) put(fileOf(player) + "/full", "");
  user.addChargeNote(payment(1));
  user.addChargeNote(payment(2), 8);
  for (const int player : {8, 7}) {
    files::removeFolder(fileOf(player));
    user.userId = player;
    user.readChargeNode();
    EXPECT_EQ(user.getChargeNoteByFirstPos().chargeId, player == 7 ? 1 : 2);
    EXPECT_EQ(files::size(fileOf(player)), 20);
  }
}

TEST_F(AccountsTest, TipsAreOfferedUntilTheyWereSeen) {
  const std::string file = folder + "User7_btntips.data";
  const mtTipsInfo first[] = {tip(9, 3), tip(4, 18), tip(5, 23), tip(6, 2, "")};
  user.initBtnTips(7);
  user.addBtnTips(first, 4, 7);
  EXPECT_EQ(user.getMaxTipsId(), 9u);
  EXPECT_EQ(user.getNextBtnTips(true).tip.uiId, 4u);
  const mtTipsInfo changed = tip(9, 1, "sale");
  user.addBtnTips(&changed, 1, 7);
  EXPECT_STREQ(user.getNextBtnTips(false).tip.pcTips, "sale");
  user.updateBtnTips(user.getNextBtnTips(false));
  EXPECT_EQ(user.getNextBtnTips(false).tip.uiId, 0u);

  EXPECT_EQ(files::size(file), 4 + 152);
  EXPECT_EQ(files::read(file).substr(0, 12), std::string("\x09\0\0\0\x07\0\0\0\0\0\0\0", 12));
  UserData::reset();
  user.initBtnTips(7);
  EXPECT_EQ(user.getSaveMaxTipsId(), 9u) << "seen tips are not sent again";
  EXPECT_EQ(user.getMaxTipsId(), 4u);
}

TEST_F(AccountsTest, OlderTipsAreConvertedOnce) {
  const std::string file = folder + "User7_btntips.data", maxId = folder + "User7_tipsmaxid.data";
  const stTipsInfo older{7, 0, tip(4, 3)};
  put(file, std::string(reinterpret_cast<const char*>(&older), sizeof older));
  put(maxId, std::string("\x0C\0\0\0", 4));
  user.initBtnTips(7);
  EXPECT_FALSE(files::exists(maxId));
  put(maxId, "left");  // as if the program had ended before it was removed
  user.initBtnTips(7);
  EXPECT_EQ(user.getSaveMaxTipsId(), 12u);
  EXPECT_EQ(user.getNextBtnTips(false).tip.uiId, 4u);
}

TEST_F(AccountsTest, EachModuleHasItsVersion) {
  EXPECT_TRUE(user.setVersionInfo({kHoldemRes, 31}));
  EXPECT_FALSE(user.setVersionInfo({10, 1}));
  EXPECT_EQ(files::read(folder + "downresoure/DeZhouPuke/version_dzpk.data"),
            std::string("\x05\0\0\0\x1F\0\0\0", 8));
  put(folder + "downresoure/version.data", "short");
  namesAfterRestart();
  EXPECT_EQ(user.getVersion(kHoldemRes), 31);
  EXPECT_EQ(user.getVersion(kHallRes), 0);

  put(folder + "hall_31.csb", "");
  EXPECT_EQ(user.getResName(folder + "hall.csb", kHoldemRes), folder + "hall_31.csb");
  EXPECT_EQ(user.getResName(folder + "room.csb", kHoldemRes), folder + "room.csb");
}
