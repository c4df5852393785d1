// What a fishing room costs when everybody is busy: four seats fire, 100 bullets fly through 200 fish, the
// server tells of every shot and of many catches, at least 500 coins are on their way, all panels are there.
// Promised are at most 1.5 ms of our own work a frame and fewer than 200 draw calls.
// With ROOM=25 in the environment it is a dragon fight with ten groups of twenty.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <array>
#include <cstdlib>

#include "app/start_up.h"
#include "app/tables.h"
#include "bench/full_sea.h"
#include "core/scene/fishing_room.h"
#include "core/session.h"
#include "core/tables/fish_data.h"
#include "engine/clock.h"
#include "engine/display.h"
#include "engine/drawing/canvas_lists.h"
#include "engine/files.h"
#include "engine/graph/scene_graph.h"
#include "engine/picture.h"
#include "engine/stage.h"
#include "tests/fishing/rooms/desk_line.h"
#include "tests/stage/in_source.h"

using namespace engine;

namespace {

constexpr std::uint8_t kTimeline = 1, kFight = 8;  // states of the sea
constexpr int kRoom = 2, kNest = 25, kOwnSeat = 0, kBulletsOfSeat = 40;

// Enters a fishing room and keeps it full. The constructor loads the tables, connects and enters,
// then runs 720 steps, 12 seconds of play, so that bullets and coins have gathered before the
// timing. From then on each step tops up fish and coins, speaks for the server and moves the game
// on by a frame.
class BusyRoom {
 public:
  explicit BusyRoom(int roomId) : roomId_(roomId) {
    files::setPackagedRoot(inSource("pack"));
    start_up::setSearchPaths();
    FishData::getInstance().loadGameConfig();
    FishData::getInstance().loadFishConfig();
    tables::fill();
    server_.acceptLogins();
    desk_line::connect(stage_, server_);
    enter();
    for (int i = 0; i < 720; ++i) step();
  }
  ~BusyRoom() {
    // The socket thread and the scenes are shared by the whole program and would outlive this
    // room, so they are reset by hand.
    stage_.end();
    SocketThread::getInstance().net_error(-1);
    SceneMgr::getInstance().reset();
  }

  // Everybody is there, and the player shoots.
  bool isBusy() const {
    constexpr int kDeskCommand = 25, kSome = 20;
    // Looks at both directions: another seat has been filled here, and more than 20 desk commands
    // have reached the server. Otherwise busyRoom gives up rather than time an idle room.
    return sea_.room() && sea_.room()->getPaoByUserSeat(kTopLeft) && server_.received(kDeskCommand) > kSome;
  }

  // One frame without its drawing.
  void step() {
    ++frame_;
    roomId_ == kNest ? addDragons() : full_sea::addFish();
    full_sea::addCoins();
    for (int seat = 0; seat < kSeats; ++seat) {
      // The offsets spread the seats over the frames: seat 0 fires in frames 15 and 30, seat 1 in
      // 11 and 26. Catches of different seats lie 30 frames apart.
      constexpr int kBetweenShots = 15, kBetweenCatches = 120;
      if ((frame_ + seat * 4) % kBetweenShots == 0) tellOfShot(seat);
      if ((frame_ + seat * 30) % kBetweenCatches == 0) tellOfCatch(seat, bulletIds_[seat], 1);
    }
    answerHits();
    // One sixtieth of a second in microseconds, cut to 16,666, and set before the step that it
    // belongs to.
    setWallClock(wallClock() + 1'000'000 / 60);
    stage::step(stage::kFrame);
    stage::release();
  }

 private:
  template <class Record>
  static void push(const Record& record) {
    desk_line::hear(desk_line::said(desk_line::kPush, Record::kId, record));
  }

  void enter() {
    UserData::getInstance().roomId = roomId_;
    SceneMgr::getInstance().UISwitchTo(kFishingRoom);
    session().g_enterRoomProgress = kConnected;
    // At most 1,000 tries, so that a room which does not get ready ends in isBusy being false and
    // not in a hang.
    for (int i = 0; i < 1000 && !(sea_.room() && SceneMgr::getInstance().fishingRoom()->isReadyToLogin());
         ++i)
      stage_.settle();
    desk_line::hear(messageOf(desk_line::welcome(kOwnSeat)));
    constexpr int kNoTimeline = 999;
    mtDeskSIFishCur calm{};
    calm.ucState = roomId_ == kNest ? kFight : kTimeline;
    calm.usRefreshNorId = kNoTimeline;
    push(calm);
    for (int seat = 0; seat < kSeats; ++seat) push(desk_line::player(seat, 5'000'000));
    stage_.seconds(2);
    stage_.press(Vec2{568, 320});
  }

  // Ten groups of twenty.
  void addDragons() {
    constexpr int kKinds[] = {401, 402, 403, 405}, kGroup = 20;
    // A group comes whole or not at all: with 180 fish it fits, with 181 it waits, so no group
    // lifts the sea above 200.
    if (sea_.fishLayer()->getFishNum() + kGroup > full_sea::kFish) return;
    // groups_ is still the old number here and the new one from the next line on: the first group
    // has sParam 2, then id 1, track 2 and kind 402.
    mtDeskSIDragonFishAdd group{.sParam = static_cast<std::int16_t>(groups_ % 4 ? 0 : 2)};
    group.kFish = {.usDragonId = ++groups_, .ucNumTrack = 1, .ucNumSingle = kGroup};
    group.kFish.stTrack[0] = {FishTrack::kLoop, static_cast<std::uint16_t>(1 + groups_ % 30), 0, 0};
    // The group number fills the upper half of the id, so that groups do not clash: the fifth fish
    // of group 3 is 3 * 65536 + 5 = 196613. They are offset in rows of five, the eighth by 120 and
    // 50.
    for (int i = 0; i < kGroup; ++i)
      group.kFish.stSingle[i] = {.uiId = std::uint32_t{groups_} << 16 | static_cast<std::uint32_t>(i + 1),
                                 .usFishId = static_cast<std::uint16_t>(kKinds[groups_ % 4]),
                                 .sOffX = static_cast<std::int16_t>(i % 5 * 60),
                                 .sOffY = static_cast<std::int16_t>(i / 5 * 50)};
    push(group);
  }

  // The bullets of the others come with it; one of the same number makes way.
  void tellOfShot(int seat) {
    std::uint8_t& id = bulletIds_[seat];
    // Runs from 1 to 40 and then again from 1; 0 is kept for the own seat below.
    id = static_cast<std::uint8_t>(id % kBulletsOfSeat + 1);
    mtDeskCIBulletAdd shot{};
    shot.ucBulletId = seat == kOwnSeat ? 0 : id;  // he has numbers of his own: it answers his oldest shot
    shot.ucSeatId = static_cast<std::uint8_t>(seat);
    shot.cAngle = static_cast<std::int8_t>(frame_ * 37 % 160 - 80);
    shot.iGold = 5'000'000;
    push(shot);
  }
  // With fish = 0 the message reports a shot that caught nothing, which is how answerHits uses it.
  // An empty sea gives the same.
  void tellOfCatch(int seat, std::uint8_t bullet, int fish) {
    mtDeskSIFishing caught{};
    caught.ucSeatId = static_cast<std::uint8_t>(seat);
    caught.ucBulletId = bullet;
    caught.ucGunLevel = 10;
    const auto& all = sea_.fishLayer()->fishes();
    for (int i = 0; i < fish && !all.empty(); ++i) {
      caught.puiIdKilled[caught.ucNumKilled] = all[static_cast<std::size_t>(frame_) % all.size()]->uid();
      caught.puiGold[0][caught.ucNumKilled++] = 100;
    }
    push(caught);
  }
  void answerHits() {
    // A bullet of ours that cannot hurt any more is taken as one that has hit and still waits for
    // its answer.
    for (const auto& bullet : sea_.fishLayer()->bullets())
      if (bullet->isSelf() && !bullet->canHurt()) tellOfCatch(kOwnSeat, bullet->getId(), 0);
  }

  testing::Stage stage_;
  peer::GameServer server_;
  FishMgr& sea_ = FishMgr::getInstance();
  const int roomId_;
  int frame_ = 0;
  std::uint16_t groups_ = 0;
  std::array<std::uint8_t, kSeats> bulletIds_{};
};

void busyRoom(benchmark::State& state) {
  if (!window::open("bench", 1136, 640, window::Kind::offscreen)) return state.SkipWithError("no window");
  {
    const char* const chosen = std::getenv("ROOM");
    BusyRoom room(chosen ? std::atoi(chosen) : kRoom);
    if (!room.isBusy()) return state.SkipWithError("nobody plays");
    Canvas canvas;
    std::size_t most = 0;
    for (auto _ : state) {
      room.step();
      canvas.begin();
      SceneGraph::draw(canvas);
      // The promise is for each frame, so the fullest one counts and not the last.
      most = std::max(most, canvas.lists().batches.size());
    }
    state.counters["draw_calls"] = static_cast<double>(most);
    state.counters["fish"] = FishMgr::getInstance().fishLayer()->getFishNum();
    state.counters["bullets"] = static_cast<double>(FishMgr::getInstance().fishLayer()->bullets().size());
    state.counters["coins"] =
        static_cast<double>(FishMgr::getInstance().effectLayer()->coinBatch().children().size());
  }
  window::close();
  pictures::forgetAll();
}

}  // namespace

// A fixed number, 30 seconds of play, keeps the load alike between runs.
BENCHMARK(busyRoom)->Unit(benchmark::kMillisecond)->Iterations(1800);
