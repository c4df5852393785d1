/*
 * Runs one player's visits to the game server: it takes his connection, his choice of room and his
 * commands, and passes them to the desk where he sits. Connecting comes first, since a login or a
 * leave is heard only over the newest connection. A desk is held in desk_ while he sits there, in
 * others_ while a contest goes on without him, and in missed_ once such a contest has ended.
 * Passing time moves desks between these places and gives up a seat that he has stopped using.
 */
#include "tests/peer/fishing/fishing.h"

#include <algorithm>
#include <cstring>
#include <iterator>
#include <utility>

#include "net/protocol/gifts.h"
#include "net/protocol/hall.h"
#include "tests/peer/fishing/sea_visit.h"
#include "tests/peer/games/game_tables.h"
#include "tests/peer/listed_desks.h"

namespace peer {
namespace {

bool isAt(const std::unique_ptr<Desk>& desk, int roomId) {
  return desk->roomId() == roomId;
}

// Private tables, one of them in a dragon nest.
bool isOfGuild(int roomId) {
  return roomId == 26 || roomId == 27;
}

}  // namespace

void Fishing::answer() {
  const auto self = shared_from_this();  // lives as long as the server's answers
  server_.on<mtGetGameAddr_invoke>([self](Client& client, const mtGetGameAddr_invoke& request) {
    if (request.iRoomId == 0 && !GameTables::serves(request.iGameType))  // a side game that isn't there yet
      return client.send(mtGetGameAddr_resp{.sResult = FAIL_INVALID_ROOMID, .iGameType = request.iGameType});
    client.send(mtGetGameAddr_resp{.sResult = OK,
                                   .usPort = self->server_.port(),
                                   .pcHost = "127.0.0.1",
                                   .pcAddr = "127.0.0.1",
                                   .iDeskId = request.iDeskId,
                                   .iGameType = request.iGameType,
                                   .iRoomId = request.iRoomId});
  });
  server_.on<mtConnectGame_invoke>(
      [self](Client& client, const mtConnectGame_invoke& request) { self->connect(client, request); });
  server_.on<mtPtclLoginRoom_body>(
      [self](Client& client, const mtPtclLoginRoom_body& request) { self->login(client, request); });
  server_.on<mtPtclLeaveRoom_body>(
      [self](Client& client, const mtPtclLeaveRoom_body& request) { self->leave(client, request); });
  server_.on(25, [self](Client& client, const Message& request) {
    self->command(client, request.as<mtPtclFLDesk_All>());
  });
  // Only the connection that holds the desk can put it in the background, so a late word from an
  // older one doesn't disturb a player who is back.
  server_.on(Request::enterBack, [self](Client& client, const Message&) {
    if (self->client_ == &client && self->desk_) self->desk_->leaveToBackground();
  });
  server_.onEnd([self](Client& client) { self->lose(client); });
  answerTasks();
}

void Fishing::answerTasks() {
  const auto self = shared_from_this();
  server_.on<mtPtclHallTaskList_invoke>([self](Client& client, const mtPtclHallTaskList_invoke& request) {
    client.send(self->tasks_->list(request));
  });
  server_.on<mtPtclHallTaskRewards_invoke>(
      [self](Client& client, const mtPtclHallTaskRewards_invoke& request) {
        client.send(self->tasks_->reward(request.iId));
      });
  server_.on<mtPtclHallActivityRewards_invoke>(
      [self](Client& client, const mtPtclHallActivityRewards_invoke& request) {
        client.send(self->tasks_->open(request.iId));
      });
  server_.on(Request::activityInfo,
             [self](Client& client, const Message&) { client.send(self->tasks_->activity()); });
  server_.answer(mtPtclGetTimedGift_resp{});  // none is on offer
  // The hooks in the world hold weak pointers, unlike the server's handlers, so they don't keep
  // this object alive. Once it is gone they answer as if there were no desk: no stakes, no nest,
  // nothing to go on with.
  world_.endGames.emplace_back([weak = weak_from_this()] {
    if (const auto fishing = weak.lock()) fishing->endGames();
  });
  world_.stakes.emplace_back([weak = weak_from_this()] {
    const auto fishing = weak.lock();
    return fishing ? fishing->stakes() : std::vector<mtGoodsVal>();
  });
  world_.isInNest = [weak = weak_from_this()] {
    const auto fishing = weak.lock();
    return fishing && fishing->desk_ && fishing->desk_->fightsDragons();
  };
  // Looks only among the contests that he has left, not at the desk where he sits.
  world_.goesOnIn = [weak = weak_from_this()](int roomId) {
    const auto fishing = weak.lock();
    return fishing && std::ranges::any_of(fishing->others_, [=](const auto& desk) {
             return isAt(desk, roomId) &&
                    desk->player(desk->own()).bullets > 0;  // else it is as good as over
           });
  };
  world_.hasSpun = [weak = weak_from_this()] {
    if (const auto fishing = weak.lock()) fishing->tasks_->count(PlayerTasks::kSpinWheel);
  };
}

// The constructor calls this while tasks_ is still being built, so it may use only server_ and
// world_, which are declared before it.
PlayerTasks Fishing::tasks() {
  PlayerTasks tasks(world_);
  tasks.progressed = [this](const mtPtclHallTaskSchedule_bc& push) { server_.push(push); };
  tasks.finished = [this](const mtPtclHallTaskFinished_bc& push) { server_.push(push); };
  return tasks;
}

void Fishing::plan(const DeskPlan& plan) {
  server_.whileWaiting([&] { plan_ = plan; });
}

bool Fishing::hasDesk() const {
  return server_.whileWaiting([&] { return desk_ != nullptr; });
}

bool Fishing::isLeftAlone() const {
  return server_.whileWaiting([&] { return client_ == nullptr; });
}

// A game server doesn't hear those who have not come to it.
void Fishing::connect(Client& client, const mtConnectGame_invoke& request) {
  const Result result = world_.recognise(request.iUserId, request.iSessionKey);
  // Connections are numbered, and an older one can't take over from a newer. If number 7 has been
  // recognised, a late request from number 5 still gets its reply but changes nothing here.
  if (result == OK && client.number >= newestNumber_) {
    newest_ = &client;
    newestNumber_ = client.number;
    // Over a new connection he doesn't count as playing until he logs in to the same room or sends
    // a command. Until then his time away runs, from zero.
    if (client_ != &client && std::exchange(plays_, false)) away_ = 0;  // his old connection may end later
    if (desk_) client_ = &client;  // he is back; his client restores the room
  }
  client.send(mtConnectGame_resp{.iResult = result,
                                 .iUserId = request.iUserId,
                                 .iSessionKey = request.iSessionKey,
                                 .iDeskId = request.iDeskId,
                                 .iUnionId = request.iUnionId});
}

// Reads the tables if they aren't there yet. Login and open use tables_ without a check, so this
// has to run before them.
bool Fishing::knowsFiles(const mtPtclLoginRoom_body& request) {
  if (!tables_) tables_.emplace();
  const auto digests = tables_->digests(request.sRoomId);
  static_assert(sizeof digests == sizeof request.pcDataMd5);
  return std::memcmp(digests.data(), request.pcDataMd5, sizeof digests) == 0;
}

// The order matters: a seat that he still has, a contest that goes on and a result that he missed
// are all tried before mayEnter, so coming back costs him nothing. Only a new desk is paid for and
// counted in his tasks.
void Fishing::login(Client& client, const mtPtclLoginRoom_body& request) {
  if (!hears(client)) return;
  const auto refuse = [&](std::int16_t result) {
    client.send(mtPtclLoginRoom_resp{.sResult = result, .sRoomId = request.sRoomId});
  };
  if (!knowsFiles(request)) return refuse(FAIL_ROOM_CFG);
  if (tables_->rows().getRoomName(request.sRoomId).empty()) return refuse(FAIL_INVALID_ROOMID);
  // Set before the desk is told of the login, because its messages go out through client_ and are
  // dropped while that is null.
  client_ = &client;
  const auto other =
      std::ranges::find_if(others_, [&](const auto& desk) { return isAt(desk, request.sRoomId); });
  if (!desk_ && other != others_.end()) {
    desk_ = std::move(*other);
    others_.erase(other);
  }
  if (!desk_ && comesTooLate(request.sRoomId)) {  // he is told how it ended
    desk_ = std::move(missed_);
    return desk_->login(FAIL_ENTER_ROOM_ALREADY);
  }
  // He gets the desk that he already has, even if he asked for another room. In that case plays_
  // stays as it was: after a new connection it is false, and the old seat can run out in move.
  if (desk_ && !desk_->isOver()) {
    plays_ = plays_ || isAt(desk_, request.sRoomId);
    return desk_->login(FAIL_ENTER_ROOM_ALREADY);
  }
  // A desk that is over falls through to here, and open puts the new one in its place.
  if (const std::int16_t result = mayEnter(request.sRoomId); result != OK) return refuse(result);
  open(request.sRoomId, request.uiDeskId);
  desk_->login();
  if (roomTypeOf(request.sRoomId) == RoomType::prix) tasks_->count(PlayerTasks::kPlayPrix);
  if (roomTypeOf(request.sRoomId) == RoomType::challenge) tasks_->count(PlayerTasks::kPlayChallenge);
}

// A result is kept for him only while no new match is on in the world; if one is, he enters that
// instead.
bool Fishing::comesTooLate(int roomId) const {
  const RoomType type = roomTypeOf(roomId);
  const bool isMatch = type == RoomType::duel || type == RoomType::poker;
  const bool hasNewMatch = world_.matchSeconds && world_.matchSeconds() > 0;
  return isMatch && !hasNewMatch && missed_ && isAt(missed_, roomId);
}

// Checks and charges in one go, so call it once for each entry, and only when a desk is sure to be
// opened on OK. A refusal takes nothing.
std::int16_t Fishing::mayEnter(int roomId) {
  constexpr std::size_t kMapPiece = 28;
  constexpr std::uint32_t kWholeMap = 8;
  if (roomTypeOf(roomId) == RoomType::challenge) {
    int& entries = world_.challengeEntries[roomId];
    if (world_.challengeSeconds(roomId) == 0) return FAIL_ROOM_NO_OPEN;
    if (entries == World::kChallengeEntries) return FAIL_CHALLENGE_NO_TIMES;
    ++entries;
  }
  // While a visit still has seconds left he comes back for free. Otherwise a map is used up: with
  // 11 pieces he enters and keeps 3, with 7 he is refused and keeps them all.
  if (roomId == kHiddenSea && world_.seaMapVisit.seconds == 0) {
    if (world_.goods[kMapPiece] < kWholeMap) return FAIL_GOODS_NOT_ENOUGH;
    world_.goods[kMapPiece] -= kWholeMap;
  }
  return OK;
}

void Fishing::open(int roomId, std::uint32_t deskId) {
  DeskPlan plan = plan_;
  plan.roomId = roomId;
  plan.chosenDesk = placeOf(roomId, deskId);
  if (isOfGuild(roomId)) inviteGuild(plan, deskId);
  ++plan_.seed;  // another one next time
  // Looks up client_ at each message, so a desk that outlives a connection speaks to the next one.
  const auto send = [this](const std::vector<char>& message) {
    if (client_) client_->sendBytes(packetOf(message));
  };
  desk_ = std::make_unique<Desk>(*tables_, world_, send, plan);
  // Holds the desk itself rather than going through desk_: the desk may have moved to others_ by
  // the time something is caught, but its address stays the same.
  desk_->caught = [this, &desk = *desk_](int seat, const std::vector<Catch>& fish) {
    if (seat != desk.own()) return;
    tasks_->count(fish);
    // Where bullets are counted, fish advance the tasks but add nothing to the day's catches.
    if (rulesOf(roomTypeOf(desk.roomId())).countsBullets) return;
    int worth = 0;
    for (const Catch& each : fish) worth += tables_->species(each.fish.fishId).value;
    world_.catches[today()] += worth;
    desk.learn(worth);
  };
  // Whoever opens a new desk gives up the result that was kept for him.
  missed_.reset();
  plays_ = true;
}

// Its members, but for those who sit at another of its tables.
void Fishing::inviteGuild(DeskPlan& plan, std::uint32_t deskId) const {
  // The list is set even without a guild, and is then empty. With members 1, 2 and 3, where 2 sits
  // at this table and 3 at another, the friends are whoever sits here and the guests are 1 and 2.
  std::vector<int>& guests = plan.guests.emplace();
  if (!world_.guild) return;
  for (const OwnGuild::Member& member : world_.guild->members) guests.push_back(member.userId);
  for (const OwnGuild::Table& table : world_.guild->tables())
    if (table.roomId == plan.roomId && table.deskId == deskId)
      plan.friends = table.players;
    else
      std::erase_if(guests, [&](int userId) { return std::ranges::count(table.players, userId) > 0; });
}

void Fishing::command(Client& client, const mtPtclFLDesk_All& command) {
  if (desk_ && client_ == &client) {
    // Any command shows that he plays here, which stops the count of his time away.
    plays_ = true;
    desk_->command(command);
  }
  const bool comesBack = hears(client) && command.ucCMDId == E_CMD_FL_DESK_RESTORE;
  if (desk_ || !comesBack) return;
  constexpr int kReply = 0x8019;  // he comes too late, and has lost his seat
  mtPtclFLDesk_All refusal{};
  refusal.kCRRestore = {.ucCMDId = E_CMD_FL_DESK_RESTORE, .sResult = FAIL_NOT_ON_DESK};
  client.send(kReply, refusal);
}

void Fishing::leave(Client& client, const mtPtclLeaveRoom_body& request) {
  if (!hears(client)) return;
  if (client_ == &client) {
    if (desk_) desk_->leave();
    // Asked after the desk has heard that he leaves. A contest that is still under way moves to
    // others_ and goes on; any other desk ends with the reset below.
    if (desk_ && desk_->isUnderWay()) others_.push_back(std::move(desk_));
    desk_.reset();
    client_ = nullptr;
  }
  client.send(mtPtclLeaveRoom_resp{OK, request.sRoomId});
}

void Fishing::lose(Client& client) {
  // newestNumber_ stays, so after the newest connection has ended an older one still can't take
  // its place.
  if (hears(client)) newest_ = nullptr;
  if (client_ != &client) return;
  client_ = nullptr;
  if (std::exchange(plays_, false)) away_ = 0;
  // The desk is kept, so that he can connect again and find his seat.
  if (desk_) desk_->leaveToBackground();
}

// Time.

void Fishing::advance(double seconds) {
  server_.whileWaiting([&] { move(seconds); });
}

// A seat is kept for a minute; in a contest until the player has heard how it ended, or goes elsewhere.
void Fishing::move(double seconds) {
  constexpr double kKept = 60;  // named by DN_LROOM_OTHER_TIP and E_RESULT_FAIL_145
  for (const auto& desk : others_) desk->advance(seconds);
  // One contest is taken out at each call. If two end together, the second follows at the next
  // call and replaces the first in missed_.
  const auto over = std::ranges::find_if(others_, [](const auto& desk) { return desk->isOver(); });
  if (over != others_.end()) {
    missed_ = std::move(*over);
    others_.erase(over);
  }
  if (!desk_) return;
  desk_->advance(seconds);
  // Time adds up only at a desk that is neither a contest under way nor one that is over. In steps
  // of one second the seat is still his at 60 and gone at 61.
  away_ = plays_ || desk_->isUnderWay() || desk_->isOver() ? 0 : away_ + seconds;
  // desk_ is emptied before the desk hears of it, so whatever leaving sets off finds no desk here;
  // the desk itself lives until the end of the statement.
  if (away_ > kKept) std::exchange(desk_, {})->leave();
}

// Adds up what is at stake at his desk, in the contests he has left, and in a match that he has
// paid for but not joined.
std::vector<mtGoodsVal> Fishing::stakes() const {
  std::vector<mtGoodsVal> all = desk_ ? desk_->stakes() : std::vector<mtGoodsVal>();
  for (const auto& desk : others_) std::ranges::copy(desk->stakes(), std::back_inserter(all));
  if (world_.matchFee) all.push_back(world_.matchFee());
  return all;
}

// The next player finds none of it, and is paid nothing.
void Fishing::endGames() {
  // He leaves first, then the desk is played to its end; the desks are destroyed only after all of
  // them have been played out.
  if (desk_) desk_->leave();
  if (desk_) desk_->playOut();
  for (const auto& desk : others_) desk->playOut();
  if (world_.matchFee) {  // for one to which he has not come
    world_.earn(world_.matchFee());
    world_.contestOver();
  }
  // From here on nothing is heard over the old connection until a new connect is recognised.
  newest_ = nullptr;
  desk_.reset();
  missed_.reset();
  others_.clear();
}

}  // namespace peer
