// The players whom the server of ./play keeps from one run to the next, and shares with other games.
#include <gtest/gtest.h>

#include "core/md5.h"
#include "engine/files.h"
#include "tests/engine/stage_test.h"
#include "tests/peer/accounts.h"

namespace files = engine::files;
using peer::Accounts;
using peer::Belongings;

namespace {

// Saves players into a folder through one Accounts object, opens the folder again through another
// and compares what comes back. Two objects alive together stand for two games at once; one after
// the other they stand for two runs. Several tests also rewrite a player's record, a JSON file
// named by his number, between two openings, so the change must be on disk before the open() that
// is to read it. The answers, such as OK and FAIL_REPLACE, tell which game may hold and save a
// player at the moment.
class KeptAccounts : public StageTest {
 protected:
  // Another game, or another run.
  std::unique_ptr<Accounts> open() const {
    auto accounts = std::make_unique<Accounts>();
    // EXPECT_TRUE, as ASSERT_TRUE leaves by a plain return and would not compile in a function
    // that gives a result.
    EXPECT_TRUE(accounts->keepIn(folder));
    return accounts;
  }

  // Ends without a slash, so tests that build a record's path add one. The base class is built
  // first, so stage can already be asked for its folder.
  const std::string folder = stage.folder() + "players";
  const CMD5::Digest password = CMD5("abcd1357").digest();
};

}  // namespace

TEST_F(KeptAccounts, ASecondRunGoesOnWhereTheFirstEnded) {
  Belongings own;
  own.goods = {};
  // Above the signed 32-bit limit of 2,147,483,647 but within the unsigned one of 4,294,967,295,
  // so an amount that went through a signed int would fail the comparison.
  own.goods[kGold] = 4'000'000'000;
  own.known = {kGold, kDiamond};  // these are used up
  own.worn = 41;
  own.level = 12;
  own.experience = 9000;
  own.gunLevel = 37;
  own.guns = {13, 1, 14};
  own.headIcon = 4;
  own.hasOwnName = true;
  own.givePassword = CMD5("gift").digest();
  // The line break in the message, like the quotes in the exchange and in the player's name, has
  // to be escaped in the JSON text and come back unchanged.
  own.guild = {"Seagulls", "Fish\nwith us",         1002,      2, 25, 310, 30, 1,
               true,       {{1002, 700}, {503, 0}}, {504, 506}};
  own.guild->refused = {{507, peer::today()}};
  // The 5'000'000'000 in the last list is past 32 bits and must not be cut on its way through the
  // file.
  own.nest = {{6, 4, 3, 10}, {70, 30, 0, 99}, 3, {52, 0, 51}, {5'000'000'000, 0, 1}};
  own.prix = {{{peer::today(), {4200, false}}, {peer::dateOf(20'000), {900, true}}}, 59, 1230};
  own.greatestDragon = 2;
  own.wasInvited = true;
  own.friends = {1003, 1004};
  own.seaMapVisit = {95, 12};
  own.signIns = {31, peer::today()};
  own.firstDays = {7, peer::dateOf(20'000)};
  own.monthGifts = {30, peer::today()};
  own.fishCode = {1, peer::today()};
  own.cardsCode = {2, peer::dateOf(20'000)};
  own.poolWish = {3, peer::today()};
  own.goldHour = 480'012;
  own.challenges.finishRace(700);
  own.exchanges = {{peer::today(), "5 \"Lamps\"", 15}, {peer::dateOf(20'000), "冻结", 4'000'000'000}};

  auto accounts = open();
  const int guest = accounts->add("", password);
  const int player = accounts->add("钓鱼人 \"Ann\"\n", password);
  ASSERT_GT(player, guest);
  EXPECT_EQ(accounts->keep(player, own), OK);

  // open() runs before the assignment frees the old object, so for a moment both have the folder,
  // and the new one must already find what keep() wrote.
  accounts = open();
  EXPECT_EQ(accounts->find("钓鱼人 \"Ann\"\n"), player);
  EXPECT_EQ(accounts->belongingsOf(player), own);
  // The guest was added without belongings and never kept, so he still has the first goods.
  EXPECT_EQ(accounts->belongingsOf(guest).goods, Belongings::firstGoods());
  EXPECT_EQ(accounts->admit(player, password), OK);
  EXPECT_EQ(accounts->admit(player, CMD5("other").digest()), FAIL_PWD);
  EXPECT_EQ(accounts->admit(guest + 5, password), FAIL_USER_NOT_RECORD);
  EXPECT_EQ(accounts->add("钓鱼人 \"Ann\"\n", password), FAIL_NAME_REPEATING);
  EXPECT_EQ(accounts->rename(player, accounts->nameOf(guest)), FAIL_NAME_REPEATING);
  EXPECT_EQ(accounts->rename(player, "Marina"), FAIL_NAME_REPEATING) << "whom he meets in duels";
  // An empty name is no repeat: add() takes it a second time and gives a number above the
  // player's.
  EXPECT_GT(accounts->add("", password), player);
}

TEST_F(KeptAccounts, ARecordOfAnEarlierGameLosesNothingAndGetsTheCannonOfItsNewLevel) {
  const int player = open()->add("fisherman", password);
  // The temporary that added the player is gone by now and cannot write over this text. Its
  // lasting gift is the number, which names the file.
  ASSERT_TRUE(files::write(folder + "/" + std::to_string(player) + ".json", R"({
    "name": "fisherman", "password": "00000000000000000000000000000000", "game": 0, "own name": 1, "picture": 2,
    "cannon": 36, "skins": [12, 1, 2, 11, 13], "worn": 41, "goods": {"1": 32200, "41": 1},
    "guild": {"name": "Seagulls", "message": "", "leader": 1001, "level": 1, "places": 20, "activity": 520,
              "least cannon": 0, "least vip": 0, "open to all": 0, "members": {"1001": 520}, "applicants": [533]},
    "nest": {"levels": [5, 5, 3, 2], "points": [30, 10, 30, 30], "open slots": 3, "chests": [0, 51, 0, 0],
             "open from": [0, 1798620819, 0, 0]},
    "grand prix": {"bullets": 0, "points": 0, "days": {}}, "treasure cave": [0, 0], "gold hour": 0,
    "exchanges": [{"date": 20817, "goods": "5 Lamps", "tickets": 15}], "level": 6, "experience": 2600,
    "sign-ins": {"taken": 1, "last": 20817}
  })"));
  // What the text does not mention, such as friends, stays here as a new Belongings has it, and
  // the reader must leave it so too.
  Belongings own;
  own.goods = {};
  own.goods[kGold] = 32'200;
  own.goods[41] = 1;
  // The text has no list of known goods; they follow from the keys under goods.
  own.known = {kGold, 41};
  own.worn = 41;
  own.hasOwnName = true;
  own.headIcon = 2;
  own.level = 6;
  own.experience = 2600;
  own.gunLevel = 36;
  // The skins in the text end at 13; the 14 is added on reading.
  own.guns = {12, 1, 2, 11, 13, 14};
  own.guild = {"Seagulls", "", 1001, 1, 20, 520, 0, 0, false, {{1001, 520}}, {533}};
  own.nest = {{5, 5, 3, 2}, {30, 10, 30, 30}, 3, {0, 51, 0, 0}, {0, 1'798'620'819, 0, 0}};
  own.exchanges = {{peer::dateOf(20'817), "5 Lamps", 15}};
  own.signIns = {1, peer::dateOf(20'817)};
  EXPECT_EQ(open()->belongingsOf(player), own);
}

TEST_F(KeptAccounts, BooksThatAnEarlierGameKeptWithTheDragonLieInTheBag) {
  Belongings own;
  own.goods = {};
  // The record needs a nest, as the books are inserted in front of its levels.
  own.nest.emplace();
  const int player = open()->add("captain", password, own);
  const std::string file = folder + "/" + std::to_string(player) + ".json";
  std::string text = files::read(file);
  const std::string dragon = "\"levels\"";
  text.insert(text.find(dragon), "\"books\": [9, 12, 0, 3], ");
  ASSERT_TRUE(files::write(file, text));
  // The second run reads what the first one kept. Were the books counted again on each reading,
  // the 9 would come back as 18.
  for (int run = 0; run < 2; ++run) {
    const auto accounts = open();
    ASSERT_EQ(accounts->admit(player, password), OK);
    own = accounts->belongingsOf(player);
    // The outer parentheses keep the commas inside the braces from splitting the macro's
    // arguments.
    EXPECT_EQ((std::array{own.goods[23], own.goods[24], own.goods[25], own.goods[26]}),
              (std::array{9u, 12u, 0u, 3u}));
    EXPECT_EQ(accounts->keep(player, own), OK);
  }
}

TEST_F(KeptAccounts, WhoPlayedBeforeLevelsWereKeptHasTheFirstOne) {
  Belongings own;
  own.level = 12;
  own.experience = 9000;
  const int player = open()->add("captain", password, own);
  const std::string file = folder + "/" + std::to_string(player) + ".json";
  std::string text = files::read(file);
  // Two characters of each key give way to four, so "level" becomes "no evel": the text is still
  // good JSON, but the reader no longer finds the key.
  for (const char* const key : {"\"level\"", "\"experience\""}) text.replace(text.find(key), 2, "\"no ");
  ASSERT_TRUE(files::write(file, text));
  const Belongings read = open()->belongingsOf(player);
  // Neither the 12 nor the 9000 set above may show, since their keys are gone.
  EXPECT_EQ(read.level, 5);
  EXPECT_EQ(read.experience, 1850);
}

TEST_F(KeptAccounts, ARecordThatCannotBeReadIsPutAsideAndItsNumberStaysTaken) {
  const int other = open()->add("marina", password), player = open()->add("captain", password);
  const std::string file = folder + "/" + std::to_string(player) + ".json", whole = files::read(file);
  // Nothing at all, a text cut in half, an object without fields, a list, and a negative number
  // where the first 20000 stood.
  const std::string wrong[] = {"", whole.substr(0, whole.size() / 2), "{}", "[1, 2]",
                               std::string(whole).replace(whole.find("20000"), 5, "-1")};
  for (const std::string& text : wrong) {
    SCOPED_TRACE(text);
    // Each pass writes the file anew, as the opening before it has moved the bad one away.
    ASSERT_TRUE(files::write(file, text));
    const auto accounts = open();
    EXPECT_EQ(accounts->admit(player, password), FAIL_SERVER_MAINTENACE);
    EXPECT_EQ(accounts->admit(other, password), OK);
    // The newcomer's number lies above the player's although that record could not be read, so
    // nobody inherits it.
    EXPECT_GT(accounts->add("", password), player);
    EXPECT_FALSE(files::exists(file));
  }
  std::vector<std::string> aside;
  for (const std::string& name : files::list(folder))
    if (name.find("aside") != std::string::npos) aside.push_back(files::read(folder + "/" + name));
  EXPECT_EQ(aside.size(), std::size(wrong)) << "none takes the place of another";
  ASSERT_TRUE(files::write(file, whole));  // repaired
  EXPECT_EQ(open()->admit(player, password), OK);
}

TEST_F(KeptAccounts, PresentsThatAnOlderRecordLacksOrADamagedOneGarblesBeginAnew) {
  Belongings own;
  own.goods[kGold] = 31'415;
  own.signIns = own.firstDays = {3, peer::today()};
  own.prix.finishRace(900);
  own.exchanges = {{peer::today(), "5 Lamps", 15}};
  const int player = open()->add("captain", password, own);
  const std::string file = folder + "/" + std::to_string(player) + ".json", whole = files::read(file);
  const std::size_t prix = whole.find("\"grand prix\"");
  // The first text loses everything from the grand prix on, the second has a list where the 900
  // stood, and the other two have a negative number.
  for (const std::string& text : {whole.substr(0, whole.rfind(',', prix)) + "}",
                                  std::string(whole).replace(whole.find("900", prix), 3, "[]"),
                                  std::string(whole).replace(whole.rfind(": 3"), 3, ": -3"),
                                  std::string(whole).replace(whole.find(": 15", prix), 4, ": -1")}) {
    SCOPED_TRACE(text);
    ASSERT_TRUE(files::write(file, text));
    const auto accounts = open();
    EXPECT_EQ(accounts->admit(player, password), OK);
    const Belongings read = accounts->belongingsOf(player);
    EXPECT_EQ(read.goods, own.goods);
    // Which part begins anew depends on the text, so one of the three is enough, while the goods
    // must be whole in every pass.
    EXPECT_TRUE(read.prix == peer::OwnPrix{} || read.firstDays == peer::Presents{} || read.exchanges.empty());
  }
}

TEST_F(KeptAccounts, TwoGamesAtOnceDoEachOtherNoHarm) {
  const auto first = open(), second = open();
  const int player = first->add("captain", password), guest = second->add("", password);
  EXPECT_NE(player, guest);
  EXPECT_EQ(second->add("captain", password), FAIL_NAME_REPEATING);

  Belongings own;
  own.goods[kGold] = 7;
  EXPECT_EQ(first->keep(player, own), OK);
  // A wrong password leaves no claim on the player: the first game can still keep him afterwards.
  EXPECT_EQ(second->admit(player, CMD5("other").digest()), FAIL_PWD);
  EXPECT_EQ(first->keep(player, own), OK);
  // The right password does leave a claim. The first game learns of it when its next keep() is
  // refused, and hands the player over with letGo(); after that admit() succeeds.
  EXPECT_EQ(second->admit(player, password), FAIL_REPLACE) << "he still has something under way";
  Belongings old;
  EXPECT_EQ(first->keep(player, old), FAIL_REPLACE) << "he wants to play there";
  own.goods[kGold] = 8;
  EXPECT_EQ(first->letGo(player, own), OK);
  ASSERT_EQ(second->admit(player, password), OK);
  EXPECT_EQ(second->belongingsOf(player).goods[kGold], 8u);
  EXPECT_EQ(first->letGo(player, old), FAIL_REPLACE);
  EXPECT_EQ(second->keep(player, own), OK);

  EXPECT_EQ(first->give(player, {kTorpedo, 3}), OK);
  EXPECT_EQ(first->keep(player, old), FAIL_REPLACE);
  // The gift waits for the game that holds the player. Its keep() adds the 3 to own itself, on the
  // first of the two calls and not on the second.
  const std::uint32_t before = own.goods[kTorpedo];
  for (int i = 0; i < 2; ++i) EXPECT_EQ(second->keep(player, own), OK);
  EXPECT_EQ(own.goods[kTorpedo], before + 3) << "it has come, and once";
  EXPECT_EQ(open()->belongingsOf(player).goods, own.goods);

  // The 500 chips are noted as a stake apart from the goods, and come back into own when the next
  // game keeps the player.
  EXPECT_EQ(second->keep(player, own, {{kChips, 500}}), OK);
  constexpr bool kWaits = false;  // for a game that stands still
  // Without waiting, the player changes hands at once, and the second game's letGo() comes too
  // late.
  ASSERT_EQ(first->admit(player, password, kWaits), OK);
  EXPECT_EQ(second->letGo(player, own), FAIL_REPLACE);
  const std::uint32_t chips = own.goods[kChips];
  for (int i = 0; i < 2; ++i) EXPECT_EQ(first->keep(player, own), OK);
  EXPECT_EQ(own.goods[kChips], chips + 500) << "his stake is his again";

  // Together 6,000,000,000, more than 32 unsigned bits hold; the sum must stop at the limit and
  // not wrap round to a small amount.
  for (int i = 0; i < 2; ++i) EXPECT_EQ(first->give(player, {kGold, 3'000'000'000}), OK);
  EXPECT_EQ(first->keep(player, own), OK);
  EXPECT_EQ(own.goods[kGold], 4'294'967'295) << "as much as the book holds";
}
