// Letters and what they bring; invitations and their rewards.
#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <memory>
#include <ranges>

#include "core/field_text.h"
#include "core/goods.h"
#include "tests/peer/answers.h"
#include "tests/peer/codes.h"
#include "tests/peer/letters.h"
#include "tests/peer/of_each.h"
#include "tests/peer/others.h"

namespace peer {
namespace {

constexpr std::uint16_t kMapPiece = 28;
// The size of a full set, from which read() works out how many pieces are lacking.
constexpr std::uint32_t kMapPieces = 8;

std::string codeOf(int userId) {
  return "SEA" + std::to_string(userId);
}

// 0: nobody's.
int ownerOf(std::string code) {
  std::erase(code, ' ');
  const auto userId =
      static_cast<int>(std::atoll(code.c_str() + std::min(code.find_first_of("123456789"), code.size())));
  return isCode(code, codeOf(userId)) ? userId : 0;
}

}  // namespace

// Fills the box of a new player. The order here is the order of ids and of the list.
Letters::Letters(World& world) : world_(world) {
  write({"The Harbour", "Welcome aboard",
         "A good catch to you! Whatever you win is yours; come back every day."});
  write({"The Harbour",
         "For your patience",
         "The school of fish was late. Please take this.",
         {{kGold, 3000}, {kDiamond, 10}, {3, 2}}});
  write({others()[6].name, written("A word of advice", "[255|0|0]A red letter %s%n"),
         written("Big fish come late. Save some gold for them.",
                 "It is about %s and %n, and nobody knows why.")});
  // The number 0 is a place holder; read() replaces it.
  write({"The Chart Room",
         "Pieces of a map",
         "They lay in an old bottle. All eight of them open the Treasure Cave.",
         {{kMapPiece, 0}}});
  write({others()[kOldAnchors.leader].name, "Fish with us",
         "Our guild " + std::string(kOldAnchors.name) + " is looking for somebody who can aim."});
}

// The id is given before the letter is stored, and ids are not used again after a letter is taken.
void Letters::write(Letter letter) {
  letter.id = nextId_++;
  letters_.push_back(std::move(letter));
  count();
}

// Counts anew instead of adding and subtracting. It has to be called after each change of letters_
// or of isRead, since the hall shows this number.
void Letters::count() {
  world_.unreadLetters = static_cast<int>(std::ranges::count(letters_, false, &Letter::isRead));
}

std::vector<mtPtclMailListV2_resp> Letters::list() const {
  // Begins with one page, so that an empty box is answered too.
  std::vector<mtPtclMailListV2_resp> pages(1);
  for (const Letter& letter : letters_) {
    // A new page is opened only when another letter needs it, so a last page that is exactly full
    // is not followed by an empty one.
    if (pages.back().ucNum == std::size(pages.back().kMail)) pages.emplace_back();
    mtMailListItemV2& item = pages.back().kMail[pages.back().ucNum++];
    // This assignment clears the item, so date and texts must come after it.
    item = {.uiMailId = letter.id, .ucRead = letter.isRead};
    putDate(item, letter.day);
    putText(item.pcFrom, letter.from);
    putText(item.pcType, letter.title);
  }
  // A second pass, because a page's beginning depends on the pages before it. With room for 10 in
  // a page, 23 letters would begin at 0, 10 and 20.
  std::uint8_t first = 0;
  for (auto& page : pages) {
    page.ucTotal = static_cast<std::uint8_t>(letters_.size());
    page.ucBeginIdx = first;
    first = static_cast<std::uint8_t>(first + page.ucNum);
  }
  return pages;
}

// The pointer leads into letters_; use it up before a letter is added or removed.
Letters::Letter* Letters::find(std::uint32_t id) {
  const auto found = std::ranges::find(letters_, id, &Letter::id);
  return found == letters_.end() ? nullptr : &*found;
}

// The map pieces that he lacks are counted when he opens their letter.
mtPtclMailDetailV2_resp Letters::read(std::uint32_t id) {
  Letter* const letter = find(id);
  mtPtclMailDetailV2_resp reply{.uiMailId = id, .sResult = letter ? OK : FAIL_INVALID_MAIL_ID};
  if (!letter) return reply;
  for (mtGoodsVal& goods : letter->goods)
    if (goods.usType == kMapPiece)
      goods.uiNum = kMapPieces - std::min(world_.goods[kMapPiece], kMapPieces - 1);
  putText(reply.pcFrom, letter->from);
  putText(reply.pcType, letter->title);
  putText(reply.pcMsg, letter->text);
  std::ranges::copy(letter->goods, reply.kAttachment);
  reply.ucAttachment = static_cast<std::uint8_t>(letter->goods.size());
  // A letter with goods stays unread until they are taken, and take() removes it altogether.
  if (letter->goods.empty()) letter->isRead = true;
  count();
  return reply;
}

// Pays each attachment and removes the letter, so a second request finds nothing and fails. A
// letter without goods is refused and stays.
mtPtclGetMailDetail_resp Letters::take(std::uint32_t id) {
  const Letter* const letter = find(id);
  if (!letter || letter->goods.empty()) return {.sResult = FAIL_INVALID_MAIL_ID};
  mtPtclGetMailDetail_resp reply{.sResult = OK};
  for (const mtGoodsVal& goods : letter->goods) {
    world_.earn(goods);
    // Each attachment has its own entry, so the same id is repeated for each of them.
    reply.puiMailId[reply.ucNum] = id;
    reply.kAttachment[reply.ucNum++] = goods;
  }
  // Only after the loop, which still reads the goods through the pointer.
  std::erase_if(letters_, [&](const Letter& taken) { return taken.id == id; });
  count();
  return reply;
}

// The reward is set here alone; enter() takes it from this reply, so what is promised is what is
// paid.
mtPtclInviteInfo_resp Invitations::info() const {
  mtPtclInviteInfo_resp reply{
      .sResult = OK, .ucCanBeInvated = !world_.wasInvited, .kBeInvitedReward = {kGold, 2000}};
  putText(reply.pcInviteCode, codeOf(world_.userId));
  putText(reply.pcUrl, "fish.example/invite");
  return reply;
}

// The friend may play in another game with the same accounts, or not at all.
std::string Invitations::invite(const std::string& code) {
  if (world_.wasInvited) return "You have told us already.";
  if (isCode(code, kForAll)) return "";
  const int owner = ownerOf(code);
  if (owner == world_.userId) return "This is your own code. Give it to a friend.";
  const Result result = world_.accounts.addFriend(owner, world_.userId);
  if (const char* const trouble = troubleOf(result)) return trouble;
  return result == OK ? "" : "Nobody has this code. Try " + std::string(kForAll) + ".";
}

mtPtclBeInvited_resp Invitations::enter(const std::string& code) {
  // Comes before wasInvited is looked at in invite(). If it fails, neither code nor reward is
  // touched.
  mtPtclBeInvited_resp reply{.sResult = world_.keep()};  // he may have just logged in to another game
  putText(reply.pcInviteCode, code);
  if (reply.sResult != OK) return reply;
  if (const std::string problem = invite(code); !problem.empty()) {
    // This result tells the client that the reason stands in pcResult.
    reply.sResult = FAIL_ERRORCODE_STRING;
    putText(reply.pcResult, problem);
    return reply;
  }
  reply.kReward = info().kBeInvitedReward;
  world_.earn(reply.kReward);
  world_.wasInvited = true;
  // After the reward and the mark, so that both are written together and the code cannot be used
  // again later.
  world_.write();  // as his friend's is already
  return reply;
}

mtPtclInviteTaskList_resp Invitations::tasks() {
  world_.keep();  // somebody may have come just now
  mtPtclInviteTaskList_resp reply{.sResult = OK};
  // Friends beyond the room in the reply are left out. They move up once earlier ones have been
  // claimed and erased.
  for (const int id : world_.friends | std::views::take(std::size(reply.kTask))) {
    mtInviteTask& item = reply.kTask[reply.sTaskNum++];
    const std::string name = world_.accounts.nameOf(id);
    // The friend's user id serves as the task's id; claim() gets it back and looks for it among
    // the friends.
    item.llTaskId = id;
    putText(item.pcStr, (name.empty() ? "A friend" : name) + " has come with your code.");
  }
  return reply;
}

// A friend is worth one reward: erasing him from the list is what marks it as paid. Any id that is
// not in the list, even one that never was, gets the answer that it was taken.
mtPtclInviteTaskRw_resp Invitations::claim(std::int64_t id) {
  constexpr mtGoodsVal kThanks{kGold, 5000};
  mtPtclInviteTaskRw_resp reply{.sResult = FAIL_ERRORCODE_STRING, .llTaskId = id};
  const auto found = std::ranges::find(world_.friends, id);
  if (found == world_.friends.end()) {
    putText(reply.pcResult, "You have already taken this reward.");
    return reply;
  }
  world_.friends.erase(found);
  world_.earn(kThanks);
  reply.sResult = OK;
  reply.kRewards[reply.sRwNum++] = kThanks;
  return reply;
}

// Connects the requests with two objects: the letters, which have a state of their own, and the
// invitations, which work on the world alone. The handlers hold both, so neither needs an owner
// elsewhere.
void answerLetters(GameServer& server, World& world) {
  const OfEach letters(world, Letters(world));
  server.on(Request::mailList, [letters](Client& client, const Message&) {
    // Each page goes out as a message of its own.
    for (const auto& page : letters->list()) client.send(page);
  });
  server.on<mtPtclMailDetailV2_invoke>(
      [letters](Client& client, const auto& request) { client.send(letters->read(request.uiMailId)); });
  // Only the first id of the request is used, so each request takes one letter.
  server.on<mtPtclGetMailDetail_body>(
      [letters](Client& client, const auto& request) { client.send(letters->take(request.puiMailId[0])); });
  const auto invitations = std::make_shared<Invitations>(world);
  server.on(Request::inviteInfo,
            [invitations](Client& client, const Message&) { client.send(invitations->info()); });
  server.on<mtPtclBeInvited_invoke>([invitations](Client& client, const auto& request) {
    client.send(invitations->enter(request.pcInviteCode));
  });
  server.on(Request::inviteTaskList,
            [invitations](Client& client, const Message&) { client.send(invitations->tasks()); });
  server.on<mtPtclInviteTaskRw_invoke>([invitations](Client& client, const auto& request) {
    client.send(invitations->claim(request.llTaskId));
  });
}

}  // namespace peer
