// Letters and invitations.
#include "tests/peer/letters.h"

#include "core/host/host_bridge.h"
#include "core/texts.h"
#include "engine/scrolling.h"
#include "hall/main/game_main.h"
#include "net/protocol/tasks.h"
#include "net/transport/net_state.h"
#include "popups/social/mail/letter_list.h"
#include "tests/peer/of_each.h"
#include "tests/popups/popups_test.h"

namespace {

// Letters of one day each, numbered from 1; every third has been read.
std::vector<mtPtclMailListV2_resp> pages(int count) {
  peer::World world;
  peer::Letters box(world);
  // The last page carries the total, so the box itself tells how many letters it holds. list() has
  // to give a page even for an empty box, as back() is taken before anything is written.
  while (box.list().back().ucTotal < count) {
    const int next = box.list().back().ucTotal + 1;
    // With five letters in the box next is 6: the letter is called "No. 6", comes on 6 December
    // and counts as read, since 6 % 3 is 0.
    box.write({.from = "Marina",
               .title = "No. " + std::to_string(next),
               .day = std::chrono::year(2026) / 12 / next,
               .isRead = next % 3 == 0});
  }
  return box.list();
}

}  // namespace

TEST(PeerWorld, WhoeverLogsInFindsNothingOfTheLastPlayer) {
  peer::World world;
  const peer::OfEach letters(world, peer::Letters(world));
  const int unread = world.unreadLetters, first = world.accounts.add("first", {}),
            second = world.accounts.add("second", {});
  world.welcome(first);
  letters->read(1);
  EXPECT_EQ(world.unreadLetters, unread - 1);
  world.welcome(second);
  EXPECT_EQ(world.unreadLetters, unread);
  EXPECT_FALSE(letters->list().front().kMail[0].ucRead);
  // His return must bring back his own state and not a fresh one, both the counter and the mark on
  // the letter.
  world.welcome(first);
  EXPECT_EQ(world.unreadLetters, unread - 1);
  EXPECT_TRUE(letters->list().front().kMail[0].ucRead);
}

TEST(PeerWorld, TheFirstPlayerBeginsWithNoMoreThanTheNext) {
  peer::World world;
  peer::GameServer server;
  peer::answerEverything(server, world);
  EXPECT_EQ(world.goods, peer::Belongings::firstGoods());
}

TEST(LetterList, IsWholeWithItsLastPageAndHasUnreadOnesFirst) {
  const auto all = pages(23);
  ASSERT_EQ(all.size(), 3u);
  LetterList list;
  EXPECT_FALSE(list.add(all[0]));
  EXPECT_FALSE(list.add(all[0])) << "a page that comes twice counts once";
  EXPECT_FALSE(list.add(all[1]));
  // Two pages of three are there, but nothing is handed out before the list is whole, which is
  // also when add() first returns true.
  EXPECT_TRUE(list.letters().empty());
  EXPECT_TRUE(list.add(all[2]));
  ASSERT_EQ(list.letters().size(), 23u);
  const auto& letters = list.letters();
  // The first read letter is the border between two orders: before it the newest day stands first,
  // after it the highest id.
  const auto firstRead = std::ranges::find(letters, 1, &mtMailListItemV2::ucRead);
  const auto date = [](const mtMailListItemV2& letter) {
    return std::tuple(letter.usYear, letter.ucMonth, letter.ucDay);
  };
  EXPECT_TRUE(std::ranges::is_sorted(letters.begin(), firstRead, std::greater(), date));
  EXPECT_TRUE(std::ranges::is_sorted(firstRead, letters.end(), std::greater(), &mtMailListItemV2::uiMailId));

  // A page with a total of 0 is a whole list by itself, and it replaces the 23 letters of before.
  EXPECT_TRUE(list.add({})) << "nobody has written";
  EXPECT_TRUE(list.letters().empty());
}

// Nobody waits before each page to see whether it comes by itself.
TEST(LetterList, KnowsAServerThatSendsAPageForEachQuestion) {
  const auto all = pages(33);
  LetterList list;
  list.askedAnew();
  list.add(all[0]);
  EXPECT_FALSE(list.isNextPageDue()) << "it may come by itself";
  EXPECT_TRUE(list.shallAskForRest());
  EXPECT_FALSE(list.isNextPageDue());
  list.add(all[1]);
  // The second page came only after a question, so the server counts as one that sends a page for
  // each, and the next can be asked for without waiting.
  EXPECT_TRUE(list.isNextPageDue());
  list.askedAnew();
  list.add(all[0]);
  EXPECT_TRUE(list.isNextPageDue()) << "the same in the next list";
  EXPECT_TRUE(list.shallAskForRest());
  // The answer to the second question is the first page once more. As it brings nothing new,
  // asking further could go on without end.
  list.add(all[0]);
  EXPECT_FALSE(list.isNextPageDue()) << "it has no more";
  for (size_t page = 1; page < all.size(); ++page) list.add(all[page]);
  // Since the last askedAnew() there were two questions and, with this one, six pages. That is
  // more than one for each, so in the next list the client waits again.
  list.add(all[0]);
  list.askedAnew();
  list.add(all[0]);
  EXPECT_FALSE(list.isNextPageDue()) << "it sends more than it is asked for";
}

// The three heights fit 60 plus 30 for each line: an empty letter still has one line (90), 136
// bytes need three lines of 60 (150), and a line break starts a new line however short the one
// before is (120).
TEST(LetterText, HasALineForSixtyBytes) {
  EXPECT_EQ(heightOfLetter(""), 90);
  EXPECT_EQ(heightOfLetter(std::string(136, 'x')), 150);
  EXPECT_EQ(heightOfLetter("a\nb"), 120);
}

using LettersWalk = PopupsTest;

TEST_F(LettersWalk, AListThatBreaksOffComesWholeAfterTheLoss) {
  const auto all = pages(23);
  // isFirst lives in the handler and is kept between its calls, so only the first question is cut
  // off after one page.
  game.server->on(Request::mailList, [&, isFirst = true](peer::Client& client, const Message&) mutable {
    for (const auto& page : all) {
      client.send(page);
      if (std::exchange(isFirst, false)) return client.close();
    }
  });
  open(windows::kMailShow);
  play("tap tips_confirm");
  ASSERT_TRUE(arrives(73, 2));
  calmDown();
  const auto* const list = SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_mail");
  ASSERT_TRUE(list);
  // The 10 letters from before the loss may not be counted again, which would give 33.
  EXPECT_EQ(list->count(), 23);
}

// Some servers send a page for each question, or only the first one.
TEST_F(LettersWalk, WhatDoesNotComeByItselfIsAskedFor) {
  const auto all = pages(23);
  for (const auto& [sent, shown, questions] : {std::tuple(3u, 23, 3), {1u, 10, 2}}) {
    SCOPED_TRACE(sent);
    const int before = game.server->received(73);
    game.server->on(Request::mailList, [&, next = 0u](peer::Client& client, const Message&) mutable {
      // With three pages sent the answers are pages 0, 1 and 2. With one it is page 0 each time,
      // so the second question brings nothing new and the client stops at 10 letters.
      client.send(all[next++ % sent]);
    });
    open(windows::kMailShow);
    const auto* const list = SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_mail");
    ASSERT_TRUE(list);
    EXPECT_TRUE(until([&] { return list->count() == shown; }));
    calmDown();
    EXPECT_EQ(game.server->received(73), before + questions);
    play("tap Image_mail_close\n expect Image_mail_close gone");
  }
}

TEST_F(LettersWalk, PagesThatComeTwiceAreNoReasonToAskAgain) {
  const auto all = pages(23);
  game.server->on(Request::mailList, [&](peer::Client& client, const Message&) {
    for (const auto& page : all)
      for (int time = 0; time < 2; ++time) client.send(page);
  });
  open(windows::kMailShow);
  seconds(5);
  EXPECT_EQ(SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_mail")->count(), 23);
  EXPECT_EQ(game.server->received(73), 1);
}

TEST_F(LettersWalk, ALetterThatIsGoneCanBeClosed) {
  play("tap Image_btn_mail\n expect Text_title_con\n tap 500 376\n expect Image_mailconextd_get");
  game.server->on(Request::mailList,
                  [](peer::Client& client, const Message&) { client.send(mtPtclMailListV2_resp{}); });
  // The list is fetched anew under the open letter and comes back empty, so the letter's button
  // has nothing left to ask for and only closes it. Message 13, which would ask for the goods,
  // stays unsent.
  SceneMgr::getInstance().send(Request::mailList);
  play("expect Text_none\n tap Image_mailconextd_get\n expect Image_mailconextd_get gone");
  EXPECT_EQ(game.server->received(13), 0);
}

TEST_F(LettersWalk, ALetterWhoseGoodsAreRefusedCanBeClosed) {
  game.server->answer(mtPtclGetMailDetail_resp{.sResult = FAIL_INVALID_MAIL_ID});
  // The confirm button is hidden while there are goods to take and appears after the refusal, as
  // the way out of a letter whose goods cannot be had.
  play(R"(
      tap Image_btn_mail
      expect Text_title_con
      tap 500 376
      expect Image_mailconextd_get
      expect Image_mailcon_confirm hidden
      tap Image_mailconextd_get
      tap tips_confirm
      tap Image_mailcon_confirm
      expect Image_mailconextd_get gone)");
}

// The server may count a letter as read as soon as it has shown it.
TEST_F(LettersWalk, GoodsThatWereRefusedOnceCanStillBeTaken) {
  game.server->on(Request::mailList, [reads = 0](peer::Client& client, const Message&) mutable {
    // The first answer shows the letter as unread, each later one as read, because reads goes up
    // after it is compared.
    client.send(mtPtclMailListV2_resp{
        .ucTotal = 1, .ucNum = 1, .kMail = {{.uiMailId = 2, .ucRead = std::uint8_t{reads++ > 0}}}});
  });
  game.server->answer(mtPtclGetMailDetail_resp{.sResult = FAIL_SYSTEM});
  play(R"(
      tap Image_btn_mail
      expect Text_title_con
      tap Text_title_con
      tap Image_mailconextd_get
      tap tips_confirm
      tap Image_mailcon_confirm
      expect Text_has_read
      tap Text_title_con
      tap Image_mailconextd_get)");
  // Twice, because the refused attempt was the first; a read mark alone may not keep the goods
  // from being asked for.
  EXPECT_TRUE(arrives(13, 2));
}

// He may have left the game before he took them.
TEST_F(LettersWalk, GoodsThatWereOnlySeenCanBeTakenLater) {
  game.server->on(Request::mailList, [reads = 0](peer::Client& client, const Message&) mutable {
    client.send(mtPtclMailListV2_resp{
        .ucTotal = 1, .ucNum = 1, .kMail = {{.uiMailId = 4, .ucRead = std::uint8_t{reads++ > 0}}}});
  });
  play("tap Image_btn_mail\n expect Text_title_con\n tap Text_title_con\n expect Image_mailconextd_get");
  GameMain::current()->removeAllFirstPop(false);
  play(R"(
      tap Image_btn_mail
      expect Text_has_read
      tap Text_title_con
      tap Image_mailconextd_get)");
  EXPECT_TRUE(arrives(13));
}

TEST_F(LettersWalk, AllGoodsOfALetterAreBookedWhateverTheAnswerNames) {
  for (const std::uint8_t named : {0, 1}) {
    SCOPED_TRACE(named);
    // Only ucNum changes between the rounds. The id and the gold are filled in both times, though
    // with ucNum 0 the answer claims to name no letter.
    game.server->answer(mtPtclGetMailDetail_resp{
        .sResult = OK, .ucNum = named, .puiMailId = {2}, .kAttachment = {{kGold, 1}}});
    open(windows::kMailShow);
    play("expect Text_title_con\n tap 500 376\n expect Image_mailconextd_get");
    const int before = game.server->received(4);
    play("tap Image_mailconextd_get\n expect Image_mailconextd_get gone");
    EXPECT_TRUE(arrives(4, before + 1));
    if (!named) play("tap Image_mail_close\n expect Image_mail_close gone");
  }
}

TEST_F(LettersWalk, ALetterThatComesWhileHeReadsIsOnTheList) {
  play("tap Image_btn_mail\n expect Text_title_con");
  game.server->push(mtPtclAutoMail_bc{});
  EXPECT_TRUE(arrives(73, 2));
}

TEST_F(LettersWalk, ALetterThatComesBetweenTwoPagesHidesNone) {
  const auto all = pages(13);
  game.server->on(Request::mailList, [&, question = 0u](peer::Client& client, const Message&) mutable {
    // The handler goes on counting when the client starts a new list: the second question gets the
    // last page, and the first page comes again only with the third.
    client.send(all[question++ % all.size()]);
  });
  // Not open() of the fixture, which lets 0.6 seconds pass: the new letter has to be announced as
  // soon as the first question has arrived.
  ASSERT_TRUE(windows::open(windows::kMailShow));
  ASSERT_TRUE(arrives(73));
  game.server->push(mtPtclAutoMail_bc{});
  game.server->keepBack(static_cast<int>(Request::mailList));
  ASSERT_TRUE(arrives(73, 2));
  seconds(2);
  game.server->release();
  const auto* const list = SceneMgr::getInstance().getCurScene()->find<engine::List>("ListView_mail");
  ASSERT_TRUE(list);
  EXPECT_TRUE(until([&] { return list->count() == 13; }));
}

TEST_F(LettersWalk, WhoeverIsToldThatThereAreNoInvitationsIsInTheHallAgain) {
  game.server->answer(static_cast<int>(Request::inviteInfo),
                      mtPtclInviteInfo_resp{.sResult = FAIL_ERRORCODE_STRING,
                                            .pcCannotBeInvitedStr = "They begin on Monday."});
  open(windows::kInviteMain);
  // The server's own text is shown word for word. That the hall's button can be tapped afterwards
  // shows that no window is left above it.
  play(
      "expect Text_ScrollView = They begin on Monday.\n tap tips_confirm\n tap Image_btn_mail\n expect "
      "Text_title_con");
}

TEST_F(LettersWalk, ACodeIsSeenToBeEnteredWhateverItBrings) {
  for (const mtGoodsVal& reward : {mtGoodsVal{}, {kGold, 10}}) {
    SCOPED_TRACE(reward.uiNum);
    // The handler below sets this, so each round has to clear it to begin with a player who has
    // entered no code.
    game.world.wasInvited = false;
    game.server->on<mtPtclBeInvited_invoke>([this, reward](peer::Client& client, const auto&) {
      game.world.wasInvited = true;
      client.send(mtPtclBeInvited_resp{.sResult = OK, .kReward = reward});
    });
    open(windows::kInviteMain);
    play("tap TextField_input_friend_invitecode\n type SEA1\n tap Image_invitecode_get");
    if (reward.uiNum) play("expect getgoods_confirm\n wait 2\n tap getgoods_confirm");
    play("expect Text_input_tips\n tap Image_invitemain_close\n expect Image_invitemain_close gone");
  }
}

TEST_F(LettersWalk, TheRewardsForManyFriendsComeOneListAfterTheOther) {
  game.server->on(Request::inviteTaskList, [list = 0](peer::Client& client, const Message&) mutable {
    // sTaskNum is 1 for the first two lists and 0 from the third on, where the task that is filled
    // in below no longer counts.
    mtPtclInviteTaskList_resp friends{.sResult = OK, .sTaskNum = std::int16_t{++list <= 2}};
    friends.kTask[0].llTaskId = list;
    client.send(friends);
  });
  game.server->on<mtPtclInviteTaskRw_invoke>([](peer::Client& client, const auto& request) {
    client.send(mtPtclInviteTaskRw_resp{
        .sResult = OK, .sRwNum = 1, .llTaskId = request.llTaskId, .kRewards = {{kGold, 10}}});
  });
  open(windows::kInviteMain);
  play("tap Image_invite_getreward");
  for (int list = 1; list <= 2; ++list)
    play(
        "expect Image_item_invite_get\n wait 0.5\n tap Image_item_invite_get\n expect getgoods_confirm\n "
        "wait 2\n tap getgoods_confirm");
  play("expect Image_noreward");
}

TEST_F(LettersWalk, AFriendGetsTheCodeThroughTheHost) {
  // Stands in for the device: it knows no texts, answers the two questions about the messenger
  // with hasMessenger and notes only the names of the calls.
  struct Phone : HostBridge {
    std::optional<std::string> text(const std::string&) override { return {}; }
    std::optional<int> number(const std::string& method) override {
      return method == "isHaveWXShare" || method == "getWXVersion" ? std::optional(hasMessenger)
                                                                   : std::nullopt;
    }
    void call(const std::string& method, const Arguments&) override { calls.push_back(method); }
    int hasMessenger = 1;
    std::vector<std::string> calls;
  };
  auto owned = std::make_unique<Phone>();
  // The bridge owns the phone from the next line on. Moving the pointer leaves the object in
  // place, so this reference can be used until setHostBridge(nullptr) at the end.
  Phone& phone = *owned;
  setHostBridge(std::move(owned));
  open(windows::kInviteMain);
  play(R"(
      expect Text_mycode = SEA1001
      tap Panel_CopyMyCode
      tap Image_weixin_share
      tap Image_btn_share_wxfriend
      tap Image_share_close)");
  EXPECT_EQ(phone.calls, (std::vector<std::string>{"copyToClipboard", "callWXChatOrFriend"}));
  phone.hasMessenger = 0;
  play("tap Image_weixin_share\n expect Text_my_invitecode = SEA1001\n tap Image_share_close");
  setHostBridge(nullptr);
}
